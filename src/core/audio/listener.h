#pragma once

// Steps of a journey that hears what a player would, played without a window:
//     listen                from here on
//     listen FILE.wav       and keeps it in that file
//     heard garden          prints how loud it was since the last such line
//     heard all -24 -22 -3  the same for all that was heard. Fails if that is softer or louder than these two (LUFS),
//     or
//                           if any sample was above the third (dB)
void AddListenerSteps();
