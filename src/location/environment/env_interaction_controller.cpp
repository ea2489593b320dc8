/*
 * Turns a tap on a finished building into a remark by the characters assigned to it.
 * TryInteractWithObj filters by building, waiting time and chance, then InteractWithObj looks the
 * remark up and hands it to each character's AI.
 */
#include "location/environment/env_interaction_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "engine/assets/asset_store.h"
#include "location/buildings/building.h"
#include "location/buildings/building_interact.h"
#include "location/buildings/building_scenelet.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"

// Without settings both values stay 0.
void EnvInteractionController::OnGameStart() {
    if (const auto settings = ResourceManager::GetGameSettings()) {
        perForInteract = settings->perForInteract;
        timeStep = settings->interactTimeStep;
    }
}

void EnvInteractionController::TryInteractWithObj(const BuildingInteract& buildingInteract) {
    const Ref<BuildingScenelet> view = buildingInteract.TargetBuilding();
    if (view->buildingName == "Pony_coming_soon" || Clock::Now() - clickTime <= timeStep) return;
    if (!view->building || !view->building->IsCustomizable()) return; // the remarks are about the finished building
    // The wait starts before the dice are thrown, so a tap that draws no answer also holds off the
    // next ones for timeStep seconds.
    clickTime = Clock::Now();
    if (perForInteract >= Random::Range(0, 101)) InteractWithObj(*view);
}

void EnvInteractionController::InteractWithObj(const BuildingScenelet& buildingObj) {
    const std::string remark = ACTIONS_ENVINT + buildingObj.buildingName;
    // Without a remark, nobody is called away from what he is doing.
    if (!engine::AssetStore::Get<StageNode>("settings", remark)) return;
    const std::vector<std::string> heroine{CharactersController::Heroine};
    // A building that names nobody is answered by the heroine. Characters who aren't found or have
    // no AI are skipped.
    for (const std::string& name : buildingObj.whoInteract.empty() ? heroine : buildingObj.whoInteract)
        if (const auto character = Game()->Characters()->GetCharacterByName(name);
            character && character->CharacterAI())
            character->CharacterAI()->RunRandomSpecialAction(remark, false);
}
