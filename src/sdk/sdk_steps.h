#pragma once

// What journeys can do with the maker's services:
//     wait account              the game knows who plays
//     account renewed           its files are written anew: account and settings from afar
//     account tom@home.example  that one plays now, or `guest`: through the account's windows, whatever the way to the
//                               server does. After `expect`: he does
//     code                      types the digits that were sent last
//     keyboard                  from now on one writes on the screen itself, and the keyboard needs room
//     device tablet             at the next `restart` that device is played, on the same valley; without a name the
//     first adviews +1                ads that were seen at a place of the journey's own; the third file
void AddSdkSteps();
