/*
 * Stores callbacks until the outcome of a promise is known, then runs those that fit it. Attach
 * and Settle share the state and the three handler lists, and state leaves Pending once only.
 * WhenAllPromise uses the same handlers to count several promises down into one.
 */
#include "sdk/requests/promise.h"

namespace QuillonSDK {

// Once settled, a handler for the other outcome is dropped without being called.
void IPromise::Attach(Handlers& handlers, PromiseState when, Action<> handler) {
    if (state == PromiseState::Pending)
        handlers.push_back(std::move(handler));
    else if (state == when)
        engine::Guard(nullptr, [&] { handler(); });
}

void IPromise::Done(Action<> onResolved) { Attach(resolveHandlers, PromiseState::Resolved, std::move(onResolved)); }
void IPromise::DoneFirst(Action<> onResolved) { Attach(firstHandlers, PromiseState::Resolved, std::move(onResolved)); }
void IPromise::Rejected(Action<> onRejected) { Attach(rejectHandlers, PromiseState::Rejected, std::move(onRejected)); }

void IPromise::ClearHandlers() {
    firstHandlers.clear();
    resolveHandlers.clear();
    rejectHandlers.clear();
}

void IPromise::Settle(PromiseState outcome) {
    if (state != PromiseState::Pending) return;
    // Set before any handler runs, so that one attached from within a handler runs at once instead
    // of waiting in a list.
    state = outcome;
    // Taken out first, since a handler may let go of this promise.
    const Handlers first = std::move(firstHandlers), resolved = std::move(resolveHandlers),
                   rejected = std::move(rejectHandlers);
    ClearHandlers();
    const auto run = [](const Handlers& handlers) {
        for (const Action<>& handler : handlers) engine::Guard(nullptr, [&] { handler(); });
    };
    if (outcome == PromiseState::Rejected) return run(rejected);
    run(first);
    run(resolved);
}

Shared<Promise<>> WhenAllPromise(const std::vector<Shared<IPromise>>& promises) {
    const auto all = MakeShared<Promise<>>();
    if (promises.empty()) all->Resolve();
    const auto left = std::make_shared<size_t>(promises.size());
    for (const Shared<IPromise>& promise : promises) {
        // With three promises the count goes 3, 2, 1, 0 and the last one resolves. A rejected
        // promise never counts down, and Settle ignores further rejections.
        promise->Done([all, left] {
            if (--*left == 0) all->Resolve();
        });
        promise->Rejected([all] { all->Reject(); });
    }
    return all;
}

} // namespace QuillonSDK
