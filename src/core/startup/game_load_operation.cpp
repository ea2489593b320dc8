/*
 * Runs a step of the start so that an exception becomes a reported failure with a way to try
 * again, and links steps so that resolving one starts the next.
 */
#include "core/startup/game_load_operation.h"

#include "core/startup/start_failure.h"
#include "core/timing/invoke_helper.h"
#include "engine/app/app.h"

void GameLoadOperation::Start() {
    Attempt([this] { Do(); });
}

void GameLoadOperation::Attempt(const std::function<void()>& part) {
    try {
        part();
    } catch (...) {
        if (!IsPending()) return engine::LogCaught(LogName()); // the step was already done: the start has gone on
        // The retry is Start, not the part that failed: a failure in a late answer runs Do again
        // from its beginning.
        StartFailure::Report(LogName(), TextOf(std::current_exception()), Action<>(this, &GameLoadOperation::Start));
    }
}

void GameLoadOperation::Resolve() {
    // Timed only while pending, so a second call adds no second entry.
    if (IsPending()) engine::App::Timing(LogName());
    Settle();
}

void GameLoadOperation::Run(std::function<Routine()> make) {
    InvokeHelper::Invoke(StartFailure::AttemptRoutine(LogName(), std::move(make)));
}

Shared<GameLoadOperation> NextOp(const Shared<engine::Promise>& promise, Shared<GameLoadOperation> nextOperation) {
    // The callback shares ownership of the next step, and returning that step lets the caller
    // chain on from it.
    promise->Done([nextOperation] { nextOperation->Start(); });
    return nextOperation;
}
