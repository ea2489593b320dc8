#pragma once

// What journeys say about events:
//     event ToyShop              runs from now for its usual time, whatever the calendar says
//     event ToyShop over
//     event ToyShop ends 5       its time is over in five seconds, wherever the player is then
//     wait event ToyShop         the player takes part in it
//     expect event ToyShop over  it doesn't run
//     expect event ToyShop known it has introduced itself
// `leaves` is a number: how far the player is with the sunflower.
void AddEventsSteps();
