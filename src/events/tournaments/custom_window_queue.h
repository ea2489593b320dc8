#pragma once
#include "prelude.h"

// Windows of an event that belong together, shown one after the other. So far no event has any.
class CustomWindowQueue {
public:
    virtual ~CustomWindowQueue() = default;
    void Init(Action<> onCompleted) { onInitCompleted = std::move(onCompleted); }
    bool Completed() const { return completed; }
    void Complete() {
        completed = true;
        onInitCompleted();
    }

private:
    Action<> onInitCompleted;
    bool completed = false;
};
