#pragma once

// Steps of a journey among neighbours:
//     wait team Moonowls       the player is in the team of that name; "none": in none
//     expect notes 3           so many notes hang on the wall, as this player sees it
//     wait note Welcome!       one of them says that
//     row Moonowls / join      taps `join` on the row in sight that says "Moonowls"; without a button, the row
void AddTeamsClasses();
