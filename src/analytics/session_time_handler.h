#pragma once
#include "prelude.h"

// Measures how long the player stays, from one pause to the next, and tells the attribution at the return.
class SessionTimeHandler {
public:
    void OnAppPause();
    void OnAppContinue();

private:
    int lastSessionTime = 0; // how long the game had run at the last pause, in seconds
};
