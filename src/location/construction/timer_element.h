#pragma once
#include "prelude.h"

// The text on its object counts down to a moment of the server's clock.
class UITimerElement : public Component {
public:
    void RunTimer(int64_t until);
    void StopTimer() { endTime.reset(); }
    Event<> OnUpdate, OnTimeIsOut; // with each new second; after the last
    void OnFrame() override;

private:
    std::optional<int64_t> endTime;
    std::optional<int> shown;
};
