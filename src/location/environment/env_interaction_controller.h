#pragma once
#include "core/game/game_unit.h"

// Lets characters answer now and then when the player taps a building. So far none does.
class EnvInteractionController : public BaseGameUnit {};
