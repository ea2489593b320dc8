#pragma once

// Steps of a journey round a hidden-object level.
//     wait open EndLevelDialog     that window has come to rest
//     expect books streak 2        the save holds so much: energy, coins, keys, stars, wins, starts or streak
//     books                        prints all of these but the streak in one line
void AddRoundSteps();
