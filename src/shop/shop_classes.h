#pragma once

// Makes this subsystem's classes known by name, for layouts and settings.
void AddShopClasses();

// For journeys: `store paid` (declined, failed, late 20) says how the next purchase goes; the questions `store asks`,
// and `store settled`, whether its books and the save agree; the numbers `money`, the cents of play money, and `savings`, the cat's coins.
void AddShopSteps();
