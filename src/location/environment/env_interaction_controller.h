#pragma once
#include "core/game/game_unit.h"
#include "prelude.h"

// Lets characters answer now and then when the player taps a building. So far none does.
class EnvInteractionController : public Watched, public IGameUnit {
public:
    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}
};
