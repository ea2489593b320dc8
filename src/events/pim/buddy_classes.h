#pragma once

// Also what journeys say about Pim's rooms:
//     pim won        as if the next one had been won, and he were back in his valley; also: pim lost
//     expect pim 3   won in a row
void AddBuddyClasses();
