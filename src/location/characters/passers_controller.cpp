/*
 * Keeps a round going for each passer: a delay, a walk from a random spawn point to the point of a
 * random action, removal on arrival, and another delay. An entry in outside stands for a passer
 * from the moment its delay starts until it has left, so an empty list means that nobody is
 * walking or due.
 */
#include "location/characters/passers_controller.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/collections/enumerable.h"
#include "location/characters/characters_controller.h"
#include "location/characters/movement_controller.h"
#include "location/waypoints/wp_controller.h"

using Passers::MinMaxValue;
using Passers::PassersData;

void PassersController::Initialize() {
    paused = false;
    outside.clear();
    // Counted up before the early returns, so that calls still pending from the previous scene
    // lapse even if no passers are started in this one.
    ++session;
    const auto settings = ResourceManager::GetSceneSettings();
    const auto game = ResourceManager::GetGameSettings();
    if (!game || !game->activatePassSystem) return;
    const Ref<Passers::PassersDataBase> all = settings ? settings->CurrentSceneData().passersData : nullptr;
    if (!all) return;
    for (const auto& entry : all->data.Collection())
        if (entry.passer) SpawnCharacterWithDelay(entry.passer, all->delay);
}

void PassersController::PauseSystem(bool status) {
    paused = status;
    // Only an empty list starts everything anew; otherwise those who are still listed simply carry
    // on.
    if (!paused && outside.empty()) Initialize();
}

void PassersController::SpawnCharacterWithDelay(const Ref<PassersData>& passer, const MinMaxValue& delay) {
    // The entry is made before the delay begins, because SpawnCharacter looks it up and
    // PauseSystem must see that somebody is due.
    outside.push_back({passer, {}});
    CallLater(delay.GetRandom(), [this, passer, now = session] {
        if (now == session) SpawnCharacter(passer);
    });
}

void PassersController::SpawnCharacter(const Ref<PassersData>& passer) {
    const auto place = std::ranges::find(outside, passer, &Outside::passer);
    const Ref<IWaypointSystem>& ways = Game()->WayPoints()->WaypointSystem();
    const Passers::SpawnData* from = passer->GetRandomSpawnPosition(&passer->spamPointIndex);
    // Until the passers are started again, it stays away.
    if (paused || !ways || !from || !passer->CanGetRandomAction()) {
        outside.erase(place);
        return;
    }
    const std::optional<Vector3> start = ways->GetNamedPoint(passer->zoneOfPoints, from->name);
    place->character =
        Game()->Characters()->CreateCharacterInScene(passer->characterName, start.value_or(Vector3()), {}, true, {});
    if (!place->character) return;
    place->character->ignoreSave = true;
    // So far all that they do is to walk to the point that their action names.
    const std::optional<Vector3> end = ways->GetNamedPoint(passer->zoneOfPoints, passer->GetRandomAction()->name);
    const auto movement = place->character->MovementController();
    // The zone has to be set first, as MoveToTarget hands it to the search for a way. The last
    // argument removes the character on arrival.
    movement->Zone = passer->zoneOfPoints;
    movement->MoveToTarget(end.value_or(Vector3()), movement->Speed, -1, true);
}

void PassersController::OnRemoveOutsideCharacter(const Ref<BaseCharacter>& character) {
    const auto place = std::ranges::find(outside, character, &Outside::character);
    if (place == outside.end()) return;
    // Copied out because the erasure ends the entry. A passer without delays of its own comes only
    // once.
    const Ref<PassersData> passer = place->passer;
    outside.erase(place);
    if (paused || passer->delays.empty()) return;
    SpawnCharacterWithDelay(passer, IEnumerableExtentions::PickRandom(passer->delays));
}
