#pragma once

// Steps of a journey at the village fair:
//     points 300                      as a won level brings them
//     expect points 300               the player has joined, with so many
//     booth TournamentEvent joined    accepts its invitation by touch, wins a room and sees the slate
//     booth TournamentEvent slate     opens the slate; pictures while the own row travels, and once it has settled
//     booth TournamentEvent read out  the last slate, the parcel and the league
// And what testers see of it: windows that nobody opens, and those of teams, which are made up.
void AddTournamentSteps();
