#pragma once

// For journeys:
//     wait scene GardenScene     it is built, and no loading screen covers it any more
void AddSceneSteps();
