/*
 * Runs promises on two private operations: Attach keeps a pair of handlers or calls one at once,
 * and Finish moves the state on and calls those that were kept. Then, ThenAwait, Catch, All and
 * Race each make a new promise and attach handlers that settle or reject it, so a result travels
 * down a chain inside the first Settle or Reject. Nothing here locks or switches threads.
 */
#include "engine/base/promise.h"

#include <stdexcept>

namespace engine {

// An exception_ptr can only be looked into by throwing it again. A null one, or one that isn't a
// std::exception, ends at the general text below.
std::string Promise::TextOf(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
    }
    return "unknown failure";
}

void Promise::Attach(std::function<void()> settled, std::function<void(std::exception_ptr)> rejected) {
    if (state == State::Pending)
        handlers.push_back({std::move(settled), std::move(rejected)});
    else if (state == State::Resolved)
        settled();
    else
        rejected(failure);
}

void Promise::Finish(State newState, std::exception_ptr reason) {
    // The first result wins. All and Race rely on this, as their parts go on reporting after the
    // outcome is fixed.
    if (state != State::Pending) return;
    const auto self = weak_from_this().lock(); // a handler may drop the last owner
    // The state changes before any handler runs, so one that attaches another finds the promise
    // settled and has it called at once.
    state = newState;
    failure = std::move(reason);
    progressHandlers.clear();
    // The list is moved out first, so the loop walks one that no handler can change, and what the
    // handlers hold is let go after it.
    for (const Handler& handler : std::exchange(handlers, {})) {
        if (state == State::Resolved)
            handler.settled();
        else
            handler.rejected(failure);
    }
}

void Promise::Settle() { Finish(State::Resolved, nullptr); }
void Promise::Reject(std::exception_ptr reason) { Finish(State::Rejected, std::move(reason)); }
void Promise::Reject(const std::string& reason) { Reject(std::make_exception_ptr(std::runtime_error(reason))); }

void Promise::ReportProgress(float value) {
    if (state != State::Pending) return;
    const auto self = weak_from_this().lock();
    progress = value;
    // Handlers may settle the promise, or add others.
    const auto told = progressHandlers;
    // The state is checked on each turn, so once a handler settles the promise the rest hear no
    // more progress.
    for (size_t i = 0; i < told.size() && state == State::Pending; ++i) told[i](value);
}

void Promise::OnProgress(std::function<void(float)> handler) {
    // A late handler isn't told of progress made before; LastProgress has that. On a settled
    // promise it is dropped.
    if (state == State::Pending) progressHandlers.push_back(std::move(handler));
}

void Promise::Done(std::function<void()> handler) {
    // Plain `this` is enough, as the promise itself keeps these handlers; a shared pointer in them
    // would make it own itself while pending.
    Attach(
        [this, handler = std::move(handler)] {
            // Caught here because an exception that left the handler would break off the loop in
            // Finish and skip the handlers after it.
            try {
                if (handler) handler();
            } catch (...) {
                unhandled.Raise(this, TextOf(std::current_exception()));
            }
        },
        [this](const std::exception_ptr& reason) { unhandled.Raise(this, TextOf(reason)); });
}

// The handler is given `next` and has to settle it, at once or later; this only passes on
// failures, its own or the handler's.
template <class F> Shared<Promise> Promise::Chain(F handler) {
    const Shared<Promise> next = Make();
    Attach(
        [next, handler = std::move(handler)] {
            try {
                handler(next);
            } catch (...) {
                next->Reject(std::current_exception());
            }
        },
        [next](const std::exception_ptr& reason) { next->Reject(reason); });
    return next;
}

Shared<Promise> Promise::Then(std::function<void()> handler) {
    return Chain([handler = std::move(handler)](const Shared<Promise>& next) {
        handler();
        next->Settle();
    });
}

Shared<Promise> Promise::ThenAwait(std::function<Shared<Promise>()> handler) {
    return Chain([handler = std::move(handler)](const Shared<Promise>& next) {
        // The lambdas keep `next` alive until the inner promise settles. Only the outcome is
        // passed on, not the progress.
        handler()->Attach([next] { next->Settle(); },
                          [next](const std::exception_ptr& reason) { next->Reject(reason); });
    });
}

// Doesn't use Chain, since the ways are swapped: success goes past the handler, and a failure that
// it deals with counts as success. Throwing from it rejects the new promise.
Shared<Promise> Promise::Catch(std::function<void(std::exception_ptr)> handler) {
    const Shared<Promise> next = Make();
    Attach([next] { next->Settle(); },
           [next, handler = std::move(handler)](const std::exception_ptr& reason) {
               try {
                   handler(reason);
                   next->Settle();
               } catch (...) {
                   next->Reject(std::current_exception());
               }
           });
    return next;
}

Shared<Promise> Promise::All(const std::vector<Shared<Promise>>& promises) {
    const Shared<Promise> all = Make();
    // With no parts nothing would ever count down to 0.
    if (promises.empty()) all->Settle();
    const auto left = std::make_shared<size_t>(promises.size());
    const auto parts = std::make_shared<std::vector<float>>(promises.size());
    const auto report = [all, parts](size_t i, float progress) {
        (*parts)[i] = progress;
        float sum = 0;
        for (float part : *parts) sum += part;
        // Parts that haven't reported count as 0: with two promises, 0.5 from one alone makes
        // 0.25.
        all->ReportProgress(sum / float(parts->size()));
    };
    for (size_t i = 0; i < promises.size(); ++i) {
        promises[i]->OnProgress([report, i](float progress) { report(i, progress); });
        promises[i]->Attach(
            [all, left] {
                // A part that fails doesn't count down, so 0 is reached only when all have
                // resolved.
                if (--*left == 0) all->Settle();
            },
            [all](const std::exception_ptr& reason) { all->Reject(reason); });
    }
    return all;
}

// The first result decides, a failure as much as a success. For an empty list the promise stays
// pending.
Shared<Promise> Promise::Race(const std::vector<Shared<Promise>>& promises) {
    const Shared<Promise> first = Make();
    for (const Shared<Promise>& promise : promises)
        promise->Attach([first] { first->Settle(); },
                        [first](const std::exception_ptr& reason) { first->Reject(reason); });
    return first;
}

} // namespace engine
