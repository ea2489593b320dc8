#pragma once
// What single events make of a level, as far as its result window asks.
#include "events/board/fireflies/firefly_ho_task_logic.h"
#include "events/board/ring/dice_ticket_ho_task_logic.h"
#include "shop/piggy_bank/piggy_bank_ho_task_logic.h"
