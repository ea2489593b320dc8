#pragma once

// Makes this subsystem's classes known by name, for layouts and settings.
void AddShopClasses();

// For journeys:
//     store paid           how the next purchase goes: also declined, failed, late 20
//     wait store asks      its stage is there
//     expect store settled each payment in its books was granted once, and it knows
//     offer ysolde         hers is the parcel that stands there now
// and the numbers `money`, the cents of play money, and `savings`, the cat's coins.
void AddShopSteps();
