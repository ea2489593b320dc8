#pragma once
// The older game's windows, lessons, league and second camera, with what journeys say of them:
//     league                the week's window, as testers open it
//     expect league Done    how far the player was led in
//     expect finds 12       his best plays in the present set of rooms
//     lesson HOTutorial     goes on in the next level of the older game
void AddOlderGameWindows();
