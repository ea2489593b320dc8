#pragma once
#include "core/game/game_unit.h"

class BuildingInteract;
class BuildingScenelet;

// Lets characters answer now and then when the player taps a building, by their special idle "EnvInt" and its name.
class EnvInteractionController : public BaseGameUnit {
public:
    static constexpr const char* ACTIONS_ENVINT = "EnvInt";
    void TryInteractWithObj(const BuildingInteract& buildingInteract);
    void InteractWithObj(const BuildingScenelet& buildingObj);
    void OnGameStart() override;

private:
    int perForInteract = 0; // percent
    int timeStep = 0;       // seconds between two answers, at least
    double clickTime = 0;
};
