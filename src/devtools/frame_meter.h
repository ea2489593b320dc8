#pragma once

// Steps of a journey that is played with --window: how long whole frames take until they are on the screen, and how
// much memory the process holds.
//     measure                from here on
//     measured 16 33 450     prints the table. Fails if on any day more than one in twenty of a place's frames took
//     more
//                            milliseconds than the first number, if any frame took more than the second, but for the
//                            time that a processor stood still, or if the process ever held more megabytes
void AddFrameMeterSteps();
