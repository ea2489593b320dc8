#pragma once
#include "prelude.h"

// Windows that belong together, shown one after the other. CutSceneDialog waits until they have all they need.
class CustomWindowQueue {
public:
    virtual ~CustomWindowQueue() = default;
    virtual void Init(Action<> onCompleted) { onInitCompleted = std::move(onCompleted); }
    bool Completed() const { return completed; }
    void Complete() {
        completed = true;
        onInitCompleted();
    }

private:
    Action<> onInitCompleted;
    bool completed = false;
};
