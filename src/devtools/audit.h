#pragma once

// Steps of a journey that watch over a player who began as `newcomer`, through any number of starts. Both come before
// the game starts.
//     audit          from now on a warning is an error; keys and stars must be those earned less those spent;
//                    nothing that an earlier start has shown as won or done may be missing; and coins and energy are
//                    those that it showed last, but for what time has added to the bar
//     audit gifts    at the story's end: each letter and present was granted as often as the story promises it
//     doom 7         the process is killed after some seconds of play, which that seed draws
void AddAuditSteps();
