#pragma once

// What journeys can do with the maker's services:
//     wait account              the game knows who plays
//     account renewed           its files are written anew: account and settings from afar
//     adviews +1                ads that were seen at a place of the journey's own; the third file
void AddSdkSteps();
