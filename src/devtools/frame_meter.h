#pragma once

// Steps of a journey that is played with --window: how long whole frames take until they are on the screen, and how
// much memory the process holds.
//     measure 30          from here on; only one frame in so many is timed and few more are drawn, so that hours can
//     pass measured 16 450     prints the table. Fails if a place's frames took more milliseconds on any day (the
//     middle one
//                         of them), or if the process ever held more megabytes
void AddFrameMeterSteps();
