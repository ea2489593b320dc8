#pragma once

// Steps of journeys in the garden:
//     garden spring_3_fountain   every building as it is after that quest, whatever the story says; `garden bloom`: all
//     change spring_3_fountain   what that quest builds comes before the player's eyes
//     aim fountain               the camera is there at once
//     come Maud fountain_left    somebody stands at a point of the ways
//     light evening              or night, or morning
//     looks house                the choice of its looks opens
//     renovate                   the next step towards owning all looks: buying, hurrying or collecting
//     expect look house tower    also to wait for
//     expect purse 19200 23      coins and stars
//     expect accounts 20000 20   the looks explain all that was spent and earned since the player had so much
void AddGardenSteps();
