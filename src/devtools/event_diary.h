#pragma once

// Writes down what a player has of the valley's events, a line each as it happens, for tests/whole_game/a_month:
//     diary            before the game starts: from now on
//     diary closed     how each running event stands now
// The lines: "event", the story's day, then
//     rings KIND NAME RUN PLAYED  it called the player over, who had played so many seconds
//     begins NAME RUN             of the outings and the fair: a run has begun for the player
//     met NAME RUN                the player knows it from now on
//     gave NAME 20 coins ...
//     wished 1 KIND, fulfilled 1 KIND     a small wish was pinned on or came true; 2 is a longer one, 3 the longest
//     hopes 1 KIND 2 of 3                 one that isn't fulfilled yet
//     stands NAME RUN PROGRESS known|unknown
//     window NAME                 opened in the garden though nobody had touched the screen; not scenes and lessons
void AddEventDiarySteps();
