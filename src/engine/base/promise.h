#pragma once
#include "engine/base/event.h"

namespace engine {

// Something that will be done, or fail, later. What is attached runs in its order, inside the call that settles the
// promise, or at once if it is settled already. Settling it twice changes nothing.
class Promise : public Watched, public std::enable_shared_from_this<Promise> {
public:
    enum class State { Pending, Resolved, Rejected };
    static Shared<Promise> Make() { return MakeShared<Promise>(); }

    State GetState() const { return state; }
    bool IsPending() const { return state == State::Pending; }
    void Settle(); // as resolved
    void Reject(std::exception_ptr reason);
    void Reject(const std::string& reason);
    // 0 to 1; only while it is pending.
    void ReportProgress(float progress);
    float LastProgress() const { return progress; }

    // The end of a chain: a failure of this promise, or of the handler, becomes unhandled.
    void Done(std::function<void()> handler = {});
    // The promise of what comes after: settled when the handler has run (with ThenAwait: when the promise that it
    // answers has settled), rejected when this one or the handler fails.
    Shared<Promise> Then(std::function<void()> handler);
    Shared<Promise> ThenAwait(std::function<Shared<Promise>()> handler);
    // Settled whether or not this one fails, after the handler has dealt with the failure.
    Shared<Promise> Catch(std::function<void(std::exception_ptr)> handler);
    void OnProgress(std::function<void(float)> handler);

    // Settled with the last of them, rejected with the first that fails; its progress is their mean.
    static Shared<Promise> All(const std::vector<Shared<Promise>>& promises);
    // As the first of them that settles.
    static Shared<Promise> Race(const std::vector<Shared<Promise>>& promises);

    // Failures that nobody took care of: whose, and what it says.
    static inline Event<Promise*, std::string> unhandled;
    static std::string TextOf(const std::exception_ptr& failure);

private:
    void Attach(std::function<void()> settled, std::function<void(std::exception_ptr)> rejected);
    void Finish(State newState, std::exception_ptr reason);
    template <class F> Shared<Promise> Chain(F handler);

    struct Handler {
        std::function<void()> settled;
        std::function<void(std::exception_ptr)> rejected;
    };
    State state = State::Pending;
    float progress = 0;
    std::exception_ptr failure;
    std::vector<Handler> handlers;
    std::vector<std::function<void(float)>> progressHandlers;
};

} // namespace engine
