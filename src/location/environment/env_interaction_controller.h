#pragma once
#include "core/game/game_unit.h"

// Things in the location that answer to a touch. So far none do.
class EnvInteractionController : public BaseGameUnit {};
