#pragma once
#include "prelude.h"

// Calls something again and again while its object is seen: first in the next frame, then every `delay` game seconds.
class UIUpdater : public Component {
public:
    void StartUpdater(Action<> action, float delay, bool invokeFirstTimeWithotDelay = false);
    void StopUpdater();
    void OnFrame() override;

private:
    Action<> updateAction;
    float startDelay = 0, delay = 0;
};
