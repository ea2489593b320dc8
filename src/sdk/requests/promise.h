#pragma once
#include "prelude.h"

namespace QuillonSDK {

enum class PromiseState { Pending, Resolved, Rejected };

// Something that will be there, or fail, later. What is attached runs inside the call that settles it, or at once when
// it is settled already. A handler that fails costs itself only. Settling it twice changes nothing.
//
// Whoever will settle it keeps it; handlers with an owner end with their owner. (The steps of the start have a promise
// of their own, engine::Promise, which makes chains.)
class IPromise : public Watched {
public:
    void Done(Action<> onResolved); // never runs after a rejection
    void Rejected(Action<> onRejected);
    void Reject() { Settle(PromiseState::Rejected); }
    void ClearHandlers();
    PromiseState State() const { return state; }

protected:
    // Who asks for the result is called before the others.
    void DoneFirst(Action<> onResolved);
    void Settle(PromiseState outcome);

private:
    using Handlers = std::vector<Action<>>;
    void Attach(Handlers& handlers, PromiseState when, Action<> handler);

    PromiseState state = PromiseState::Pending;
    Handlers firstHandlers, resolveHandlers, rejectHandlers;
};

// Promise<> has no result, Promise<T> one.
template <class... Result> class Promise;

template <> class Promise<> : public IPromise {
public:
    void Resolve() { Settle(PromiseState::Resolved); }
};

template <class T> class Promise<T> : public IPromise {
public:
    using IPromise::Done;
    void Done(Action<const T&> onResolved) {
        DoneFirst([this, onResolved = std::move(onResolved)] { onResolved(*result); });
    }
    void Resolve(T value) {
        if (State() != PromiseState::Pending) return;
        result = std::move(value);
        Settle(PromiseState::Resolved);
    }

private:
    std::optional<T> result;
};

// Resolved when all of them are, rejected with the first that is.
Shared<Promise<>> WhenAllPromise(const std::vector<Shared<IPromise>>& promises);

} // namespace QuillonSDK
