#pragma once
#include "hidden_object/tasks/task_logic.h"

struct EndLevelData;

// What the main logics of all rooms have in common: the ways out, and what follows a win.
class MainHOTaskLogic : public IMainHOTaskLogic {
public:
    void ProcessEscapeButton() override;
    void ProcessExitToMainScene() override;
    void ProcessOpenExitDialog() override;

protected:
    // The windows of the result; behind them the next room is chosen.
    void QueueResult(const Shared<EndLevelData>& result, int keys);
};
