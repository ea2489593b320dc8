/*
 * Puts the location to sleep with the first hold that is taken and wakes it with the last one
 * given back. The shared count of holds calls BeginRest or EndRest on the change, and both use
 * RestLocation for the parts that are merely switched one way or the other. The objects switched
 * off are remembered, so that the end wakes the same ones.
 */
#include "core/scenes/location_rest.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/construction/building_elements_controller.h"
#include "location/passers/passers_controller.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

// An entry turns null when its object is destroyed with its scene, so each is tested before use.
static std::vector<Ref<SceneObject>> restingLocation;
static Hold hudAway;

static void RestLocation(bool rests) {
    for (const Ref<SceneObject>& part : restingLocation)
        if (part) part->SetActive(!rests);
    Windows()->HUDManager->SwitchBuildingIconsActiveState(!rests);
    if (const auto& buttons = UIBuildingElementsController::Current()) {
        if (rests)
            buttons->SetupHideElements();
        else
            buttons->SetupShowElements();
    }
    Game()->GardenSceneGameEventsQueue()->SetActive(!rests);
    ActionManager::Instance()->Pause(rests);
    ActionManager::Instance()->isCutSceneOpen = rests;
}

static void BeginRest() {
    Game()->Characters()->DisableCharacters();
    hudAway = HUDWindow::Away(TopHUDConstraints::NONE, BotHUDConstrains::NONE, UIAnimationMode::Immediate);
    Windows()->HUDManager->HideDialogueBubble();
    const engine::World& world = engine::World::Get();
    // The camera must stay the first entry: Take looks at it to learn whether the garden that was
    // put to rest still exists.
    restingLocation = {&Game()->GetMainCamera()->MainCamera()->Object()};
    if (const auto passers = world.FindFirst<PassersController>()) passers->PauseSystem(true);
    for (const Ref<Component>& part : {Ref<Component>(world.FindFirst<LocationAssetsHolder>()),
                                       Ref<Component>(world.FindFirst<HOEntersViewController>())})
        if (part) restingLocation.push_back(&part->Object());
    RestLocation(true);
}

static void EndRest() {
    // The game is closed in the middle of a level.
    if (!GameController::HasInstance() || !UIMainController::HasInstance()) return;
    Game()->Characters()->EnableCharacters();
    hudAway.Release();
    Windows()->HUDManager->UpdateElements();
    RestLocation(false);
    if (const auto passers = engine::World::Get().FindFirst<PassersController>()) passers->PauseSystem(false);
}

Hold LocationRest::Take() {
    static Holds resting;
    static const Action<bool> onChanged([](bool rests) {
        if (rests)
            BeginRest();
        else
            EndRest();
    });
    // Any() is asked first, because the list is empty until a rest has begun. The handler is
    // cleared before Reset, so that dropping the old holds can't run EndRest on a garden that is
    // gone; the next hold then counts as the first and puts the new garden to rest.
    if (resting.Any() && !restingLocation.front()) { // another garden has come in the middle of a level
        resting.onChanged.Clear();
        resting.Reset();
    }
    // Must come before Take, since the first hold already has to reach BeginRest.
    resting.onChanged.Add(onChanged);
    return resting.Take();
}
