#pragma once
#include "engine/base/promise.h"
#include "prelude.h"

// One step of the start: a promise that begins its work when the step before it is done, and resolves itself at the end
// of it. A step that fails stays pending; when the player tries again, it begins anew.
class GameLoadOperation : public engine::Promise {
public:
    virtual void Do() = 0;
    void Start();
    void Resolve();

protected:
    Shared<GameLoadOperation> Self() { return std::static_pointer_cast<GameLoadOperation>(shared_from_this()); }
    // For services to call back; keeps the step alive until they do.
    Action<> WhenDone() {
        return Action<>([self = Self()] { self->Resolve(); });
    }
    // Goes on over frames. A failure of it is one of the step.
    void Run(std::function<Routine()> make);
};

// The next step, which starts once the promise is resolved.
Shared<GameLoadOperation> NextOp(const Shared<engine::Promise>& promise, Shared<GameLoadOperation> nextOperation);
