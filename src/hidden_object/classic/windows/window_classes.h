#pragma once
// The older game's windows, lessons, league and second camera, with what journeys say of them:
//     league                the week's window, as testers open it
//     expect league Done    how far the player was led in
//     finds 90              in his best play of the first room; "expect finds 95" asks for all rooms together
//     lesson HOTutorial     goes on in the next level of the older game
void AddOlderGameWindows();
