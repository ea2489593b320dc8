#pragma once
// What single events make of a level, as far as its result window asks.
#include "events/pond/dice_ticket_ho_task_logic.h"
#include "events/roofs/firefly_ho_task_logic.h"
#include "events/savings/piggy_bank_ho_task_logic.h"
