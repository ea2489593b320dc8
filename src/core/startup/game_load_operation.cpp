#include "core/startup/game_load_operation.h"

#include "core/startup/start_failure.h"
#include "core/timing/invoke_helper.h"
#include "engine/app/app.h"

void GameLoadOperation::Start() { StartFailure::Attempt(LogName(), Action<>(this, &GameLoadOperation::Do)); }

void GameLoadOperation::Resolve() {
    if (IsPending()) engine::App::Timing(LogName());
    Settle();
}

void GameLoadOperation::Run(std::function<Routine()> make) {
    InvokeHelper::Invoke(StartFailure::AttemptRoutine(LogName(), std::move(make)));
}

Shared<GameLoadOperation> NextOp(const Shared<engine::Promise>& promise, Shared<GameLoadOperation> nextOperation) {
    promise->Done([nextOperation] { nextOperation->Start(); });
    return nextOperation;
}
