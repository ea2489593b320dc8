#include "core/scenes/location_rest.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "location/passers/passers_controller.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

static std::vector<Ref<SceneObject>> restingLocation;

static void RestLocation(bool rests) {
    for (const Ref<SceneObject>& part : restingLocation)
        if (part) part->SetActive(!rests);
    Windows()->HUDManager->SwitchBuildingIconsActiveState(!rests);
    Game()->GardenSceneGameEventsQueue()->SetActive(!rests);
    ActionManager::Instance()->Pause(rests);
    ActionManager::Instance()->isCutSceneOpen = rests;
}

void LocationRest::Begin() {
    Game()->Characters()->DisableCharacters();
    Windows()->HUDManager->HideHUD(UIAnimationMode::Immediate);
    Windows()->HUDManager->HideDialogueBubble();
    const engine::World& world = engine::World::Get();
    restingLocation = {&Game()->GetMainCamera()->MainCamera()->Object()};
    // The scene that follows the level lets them come again.
    if (const auto passers = world.FindFirst<PassersController>()) passers->PauseSystem(true);
    for (const Ref<Component>& part : {Ref<Component>(world.FindFirst<LocationAssetsHolder>()),
                                       Ref<Component>(world.FindFirst<HOEntersViewController>())})
        if (part) restingLocation.push_back(&part->Object());
    RestLocation(true);
}

void LocationRest::End() {
    Game()->Characters()->EnableCharacters();
    Windows()->HUDManager->ShowHUD();
    Windows()->HUDManager->UpdateElements();
    RestLocation(false);
}
