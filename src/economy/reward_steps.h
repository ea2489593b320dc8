#pragma once

// Steps of a journey about what the player has and earns:
//     coins 500                            also keys, stars, energy, and boosters by their names: Radar 2
//     reward 300 Coins, 2 Keys             in the reward window; also: present ..., as for a new version
//     gift BoxRewardDialog 2 Keys          the same in that relative of it
//     grant 1 Dress, 90 UnlimEnergy        as a server sends them, and listed in a bubble at the journal
//     chest 2 Keys                         in the gift of an event; also: prize 50 Coins, as for a quest
//     received 5                           says that so much energy has come, and grants nothing
//     letter springDay1Reward              shown when the screen is free; letter MissingFor3Days inbox: in the mailbox
void AddRewardSteps();
