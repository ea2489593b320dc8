#pragma once
#include "core/game/game_controller.h"

// For tests and tours of single windows: the game's root with those controllers that saves, content and the HUD ask for,
// without the rest of a session.
GameController& MakeSmallSession();
