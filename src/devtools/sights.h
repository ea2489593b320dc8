#pragma once

// What a player sees, for tests/whole_game/a_year:
//     sights          before the game starts: from now on
//     sights told     each thing that was seen, and how the garden stands
// The lines: "sight", how often it came, then
//     text Win # rooms with a list.    with # for its numbers
//     picture base_ui/coin, window JournalDialog, room ho_3_greenhouse silhouette 2
// and one "garden save 8688 ms 1.5 coins 300 ...", each word before its number.
void AddSightsSteps();
