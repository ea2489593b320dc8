/*
 * Sends passers through the scene and keeps each one coming back. Initialize schedules every
 * passer of the scene's data, a delayed call creates the character and starts it walking, and
 * OnRemoveOutsideCharacter schedules the next turn. The list outside holds one place per passer,
 * with an empty character while its delay runs. PassersStopSystem works apart from this, holding
 * characters back at narrow places while the heroine is inside.
 */
#include "location/passers/passers_controller.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/collections/enumerable.h"
#include "engine/draw/renderer.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/waypoints/wp_controller.h"

using Passers::PassersData;

void PassersController::Initialize() {
    paused = false;
    // Places still waiting for their character are given up here, and the new session number makes
    // their pending calls do nothing. Both steps are needed: without the second, an old call could
    // spawn a passer twice.
    std::erase_if(outside, [](const Outside& one) { return !one.character; });
    ++session;
    const auto settings = ResourceManager::GetSceneSettings();
    const auto game = ResourceManager::GetGameSettings();
    const Ref<Passers::PassersDataBase> all = settings ? settings->CurrentSceneData().passersData : nullptr;
    if (!game || !game->activatePassSystem || !all) return;
    for (const auto& entry : all->data.Collection())
        if (entry.passer) SpawnCharacterWithDelay(entry.passer, all->delay.GetRandom());
}

void PassersController::PauseSystem(bool status) {
    // Those who were turned away meanwhile get another turn.
    if (std::exchange(paused, status) && !status) Initialize();
}

void PassersController::SendAway() {
    // Goes over a copy, since OnRemoveOutsideCharacter erases from the list and may be reached
    // during the removal.
    for (const Outside& one : std::vector(outside))
        if (one.character) Game()->Characters()->RemoveCharacterFromScene(one.character->characterName);
}

void PassersController::SpawnCharacterWithDelay(const Ref<PassersData>& passer, float wait) {
    if (std::ranges::count(outside, passer, &Outside::passer)) return;
    // The place is taken before the delay starts, so a second request for the same passer is
    // refused above.
    outside.push_back({passer, {}});
    // The passer's own delay comes on top: a wait of 3 and a drawn 2 give 5.
    if (!passer->delays.empty()) wait += IEnumerableExtentions::PickRandom(passer->delays).GetRandom();
    CallLater(wait, [this, passer, now = session] {
        if (now != session) return;
        const Ref<BaseCharacter> character = paused ? nullptr : SpawnCharacter(*passer);
        // The place is freed even if nothing was spawned; otherwise the passer could not be
        // scheduled again.
        std::erase_if(outside, [&](const Outside& one) { return one.passer == passer; });
        if (character) outside.push_back({passer, character});
    });
}

Ref<BaseCharacter> PassersController::SpawnCharacter(PassersData& passer) {
    const Ref<IWaypointSystem>& ways = Game()->WayPoints()->WaypointSystem();
    const Passers::SpawnData* from = passer.GetRandomSpawnPosition(&passer.spamPointIndex);
    if (!ways || !from || !passer.CanGetRandomAction()) return {};
    const std::optional<Vector3> start = ways->GetNamedPoint(passer.zoneOfPoints, from->name);
    if (!start) {
        Log::Error("Point in zone " + std::to_string(int(passer.zoneOfPoints)) + ", for " + from->name + " not found");
        return {};
    }
    const auto character = Game()->Characters()->CreateCharacterInScene(passer.characterName, *start, {}, true, {});
    if (!character) return {};
    character->ignoreSave = true;
    if (const auto paint = character->GetActiveSkinMesh().As<engine::SpriteRenderer>();
        paint && character->GetPrefabName() == "BeetleCar")
        paint->SetColor(IEnumerableExtentions::PickRandom(
            std::vector<Color>{{0, 1, 1}, {0, 1, 0}, {1, 0.92f, 0.016f}, {1, 1, 1}, {1, 0, 1}}));

    const std::string idle = passer.GetRandomAction()->name;
    // A missing end point is no error: the character then appears but gets no order to walk.
    const std::optional<Vector3> end = ways->GetNamedPoint(passer.zoneOfPoints, idle);
    if (const auto ai = character->CharacterAI()) {
        ai->isOutsideCharacter = true;
        ai->passerIdles = idle;
    }
    if (const auto movement = character->MovementController()) {
        movement->Zone = passer.zoneOfPoints;
        if (end) movement->MoveToTarget(*end, movement->Speed, -1, true);
    }
    return character;
}

void PassersController::OnRemoveOutsideCharacter(const Ref<BaseCharacter>& character) {
    const auto place = std::ranges::find(outside, character, &Outside::character);
    if (place == outside.end()) return;
    const Ref<PassersData> passer = place->passer;
    outside.erase(place);
    if (!paused) {
        // When the last one has left, all are scheduled anew; otherwise only this passer, with
        // just its own delays. While paused nobody is, and PauseSystem makes up for it.
        if (outside.empty())
            Initialize();
        else
            SpawnCharacterWithDelay(passer, 0);
    }
}

// ---- Narrow places

static bool IsHeroine(const Ref<BaseCharacter>& character) {
    return character && character->characterName == CharactersController::Heroine;
}

static void LetMove(const Ref<BaseCharacter>& character, bool canMove) {
    if (character && character->MovementController()) character->MovementController()->CanMove = canMove;
}

void PassersStopSystem::OnTriggerEnter(Component& other) {
    const Ref<BaseCharacter> character = other.Get<BaseCharacter>();
    if (!character || std::ranges::count(charsIn, character)) return;
    // Checked before the newcomer is added, so the heroine never stops herself, and those who were
    // inside before her walk on.
    if (std::ranges::any_of(charsIn, &IsHeroine)) LetMove(character, false);
    charsIn.push_back(character);
}

void PassersStopSystem::OnTriggerLeave(Component& other) {
    const Ref<BaseCharacter> character = other.Get<BaseCharacter>();
    std::erase_if(charsIn, [&](const Ref<BaseCharacter>& one) { return !one || one == character; });
    LetMove(character, true);
    // While she remains, the others keep waiting; once she is out, all who are still inside may
    // move.
    if (std::ranges::any_of(charsIn, &IsHeroine)) return;
    for (const Ref<BaseCharacter>& waiting : charsIn) LetMove(waiting, true);
}
