#pragma once

// Steps of a journey that the game adds to the engine's (see engine/app/journey.h), for looking at windows and counters
// without playing up to them:
//     player settled                       as the first step: the game starts for that one of tests/players/
//     open ShopDialog                      also: queue, close
//     tooltip leftBottom/journal           says something about that element
//     energy 38                            the player has so much of it
//     earn                                 one more coin, saved; prints how many there are now. Also: earn 500
//     news Quests                          something new waits
//     conflict 12                          the server has a save of that day
//     language DE
//     shapes shop                          a picture on each of the four screen shapes; ends on the usual one
void AddJourneySteps();
