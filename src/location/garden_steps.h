#pragma once

// Steps of journeys in the garden:
//     garden spring_3_fountain   every building as it is after that quest, whatever the story says; `garden bloom`: all
//     change spring_3_fountain   what that quest builds comes before the player's eyes
//     camera fountain            is there at once
//     person Maud fountain_left  stands at that point of the ways
//     light evening              or night, or morning
//     look house                 the choice of its looks opens
//     look next                  the next step towards owning all looks: buying, hurrying or collecting
//     expect look house tower    also to wait for
//     expect looks 3             bought by the player
void AddGardenSteps();
