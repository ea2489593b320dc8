#pragma once
#include "prelude.h"

// Measures how long the player stays. So far nobody asks.
class SessionTimeHandler {
public:
    void OnAppPause() {}
    void OnAppContinue() {}
};
