#pragma once

// Steps of a journey round a level.
//     wait open EndLevelDialog     that window has come to rest
//     expect books streak 2        the save holds so much: energy, coins, keys, stars, wins, starts, match3 or streak
//     coins 0                      the player has so many
//     books                        prints all of these but the streak in one line
//     books owed                   the same in the stall's finale, as they will be once that win is paid
void AddRoundSteps();
