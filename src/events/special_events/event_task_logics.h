#pragma once
#include "events/board/fireflies/firefly_ho_task_logic.h"
#include "events/board/ring/dice_ticket_ho_task_logic.h"

// What single events make of a level, as far as its result window asks.

// So far it takes no part.
class PiggyBankHOTaskLogic : public EventPartHOTaskLogic {
public:
    bool IsAvailable = false, IsFullByPrewValue = false;
    std::string ProgressCountDialogId; // empty: the usual one
};
