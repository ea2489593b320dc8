#pragma once
#include "engine/base/promise.h"
#include "prelude.h"

// One step of the start: a promise that begins its work when the step before it is done, and resolves itself at the end
// of it. A step that fails stays pending; when the player tries again, it begins anew. Whoever makes the step keeps it.
class GameLoadOperation : public engine::Promise {
public:
    virtual void Do() = 0;
    void Start();
    void Resolve();

protected:
    // For services to call back.
    Action<> WhenDone() { return Action<>(this, &GameLoadOperation::Resolve); }
    // The same for more than that: Answer<bool>([](bool success) { ... }). A failure of it is one of the step.
    template <class... Args, class F> Action<Args...> Answer(F part) {
        return Action<Args...>(this, [this, part](Args... args) { Attempt([&] { part(args...); }); });
    }
    // Goes on over frames. A failure of the routine is one of the step.
    void Run(std::function<Routine()> make);

private:
    void Attempt(const std::function<void()>& part);
};

// The next step, which starts once the promise is resolved.
Shared<GameLoadOperation> NextOp(const Shared<engine::Promise>& promise, Shared<GameLoadOperation> nextOperation);
