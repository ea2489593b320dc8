/*
 * Shows a building in the scene by keeping one of its skins active, and loads a skin's layout when
 * it is first asked for. UpdateSkin notes the wanted name in `currentSkin` and loads if need be;
 * SwitchSkins then activates that skin, hides the others and plays the transition. Because loads
 * end later and in any order, each arrival is compared with `currentSkin` before it is shown. The
 * state comes from the linked Building, while this class holds the scene objects, places and
 * materials.
 */
#include "location/buildings/building_scenelet.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_settings.h"
#include "engine/draw/renderer.h"
#include "location/buildings/building.h"
#include "location/changes/building_transitions.h"
#include "location/location_asset_manager.h"
#include "location/skins/building_skin_components.h"
#include "persistence/bundles/location/location_asset.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void BuildingScenelet::Describe(ClassInfo<BuildingScenelet>& c) {
    c.Base<Component>();
    FIELDS(c, buildingName, skins, iconAttachPoint, isInteractable, whoInteract, buildingInProgressView,
           skinsContainer);
    METHODS(c, OnBuildingPress, OnBuildingClick);
}

void BuildingScenelet::OnCreated() {
    // A layout may leave the name out; the object's own name then serves.
    if (buildingName.empty()) buildingName = Object().Name();
}

int BuildingScenelet::LocationIndex() const {
    const auto location = GetInParents<LocationStateController>();
    return location ? location->LocationIndex() : 0;
}

// Without a linked Building the view acts as one in its default state.
BuildingState BuildingScenelet::State() const { return building ? building->CurrentState() : BuildingState::Default; }

// ---- Skins

Skin* BuildingScenelet::FindSkin(const std::string& id) {
    const auto found = std::ranges::find(skins, id, &Skin::id);
    return found == skins.end() ? nullptr : &*found;
}

Ref<SceneObject> BuildingScenelet::GetSkin(const std::string& id) const {
    const auto found = std::ranges::find(skins, id, &Skin::id);
    return found == skins.end() ? nullptr : found->skin;
}

void BuildingScenelet::UpdateSkin(const std::string& skinName, BuildingTransitionType transition, const std::string&) {
    Skin* skin = FindSkin(skinName);
    const bool isThere = skin && skin->skin;
    // The wish is noted even if the skin has yet to load. Asking again for one that is there does
    // nothing, not even its transition; one that failed to load goes on and is tried again.
    if (std::exchange(currentSkin, skinName) == skinName && isThere) return;
    // A name that isn't among the skins counts as ready: there is nothing to load, and SwitchSkins
    // hides them all.
    isReady = isThere || !skin;
    if (isReady) return SwitchSkins(transition);
    // One load per skin. If A, B and again A are asked for while A loads, the first load serves
    // the last wish.
    if (std::exchange(skin->isLoading, true)) return;
    skin->assetReference.GetSourceAsync({this, [this, id = skinName, transition](Ref<engine::Layout> loaded) {
                                             // Looked up anew by its id, so the callback holds no
                                             // pointer into the list while it waits.
                                             Skin& arrived = *FindSkin(id);
                                             arrived.isLoading = false;
                                             if (loaded)
                                                 Instantiate(arrived, *loaded);
                                             else
                                                 DebugLog("[" + buildingName + "_" + id + "] not loaded");
                                             // If A is asked for and then B, a late A is still
                                             // made but stays hidden, ready for the next time.
                                             if (id != currentSkin) return; // another was asked for meanwhile
                                             isReady = true;
                                             SwitchSkins(transition);
                                         }});
}

void BuildingScenelet::Instantiate(Skin& skin, const engine::Layout& loaded) {
    // SetSkin may have made this skin while its load was running; a second object would stand
    // beside the first.
    if (skin.skin) return;
    skin.skin = loaded.Make(skinsContainer ? skinsContainer.Get() : &Object());
    // Hidden until SwitchSkins picks it, because another skin may be wanted by now.
    skin.skin->SetActive(false);
}

// For a layout that is already loaded, with no wait. The name of its template has to be the id of
// a skin; otherwise none is shown.
void BuildingScenelet::SetSkin(const engine::Layout& loaded) {
    currentSkin = loaded.Template()->Name();
    if (Skin* skin = FindSkin(currentSkin)) Instantiate(*skin, loaded);
    isReady = true;
    SwitchSkins(BuildingTransitionType::None);
}

void BuildingScenelet::SwitchSkins(BuildingTransitionType transition) {
    for (const Skin& skin : skins) {
        if (!skin.skin) continue;
        skin.skin->SetActive(skin.id == currentSkin);
        if (skin.id != currentSkin) continue;
        // Raised after the skin is active, so listeners find it in place. Skins whose object isn't
        // made yet are passed over, and so raise nothing.
        OnSkinChanged.Raise(skin.id);
        if (const auto byState = skin.skin->Get<BuildingSkinScenelet>()) byState->UpdateByState(State());
    }
    // Runs after the loop, when the new skin is active and the old one hidden. The previous skin
    // is passed as empty, so an animation can't choose by it here.
    if (transition != BuildingTransitionType::None) AnimateBuildingTransition(transition, State(), currentSkin, {});
}

// Asks the animations of each skin that has been made, not only of the active one; each decides by
// ShouldPlay whether it takes part.
void BuildingScenelet::AnimateBuildingTransition(BuildingTransitionType type, BuildingState newState,
                                                 const std::string& newSkin, const std::string& prevSkin) {
    for (const Skin& skin : skins)
        if (skin.skin)
            for (const auto& transition : skin.skin->GetAll<BuildingTransitionAnimation>())
                if (transition->ShouldPlay(type, newState, newSkin, prevSkin)) transition->PlayAnimation();
}

void BuildingScenelet::Unload() {
    for (Skin& skin : skins) {
        if (skin.skin) skin.skin->Destroy();
        skin.assetReference.Dispose();
    }
    // A load that arrives later no longer matches the wanted name and isn't shown, and the next
    // UpdateSkin starts afresh even for the same skin.
    currentSkin.clear();
}

// ---- Places

Vector3 BuildingScenelet::Middle() const {
    // The attach point is expected in each building, so its absence is logged; the object's own
    // position keeps icons and camera working.
    if (iconAttachPoint) return iconAttachPoint->Position();
    Log::Error("IconAttachPoint is null in building object: " + buildingName);
    return Object().Position();
}

Vector3 BuildingScenelet::TimedBuildButtonPosition() const {
    const auto points = Get<BuildingRewardPointContainer>();
    // The point for the button is optional, so the fallback is silent.
    return points && points->spawPoint ? points->spawPoint->Position() : Object().Position();
}

void BuildingScenelet::AimCamera(CommandPriority priority, Vector3 offset) const {
    if (const auto camera = Game()->GetMainCamera())
        camera->MoveCameraByTargetPosition(Middle() + offset, camera->CutsceneLerpValue, priority);
}

// ---- The rest

void BuildingScenelet::SetBuildingProgressActiveState(bool on) {
    if (buildingInProgressView) buildingInProgressView->SetActive(on);
}

void BuildingScenelet::SetGlowingEnabled(bool on) {
    // The former materials go back first, whatever `on` says. Switching on twice would otherwise
    // record the flash material as the original, and the building would never stop glowing.
    // Pictures that have vanished since, such as those of an unloaded skin, are passed over.
    for (const auto& [picture, material] : std::exchange(glowing, {}))
        if (picture) picture->SetMaterial(material);
    const auto settings = ResourceManager::GetSceneSettings();
    // Without scene settings there is no flash material, so the building stays as it was.
    if (!on || !settings) return;
    for (const auto& picture : Object().GetAllInChildren<engine::SpriteRenderer>(true)) {
        glowing.emplace_back(picture, picture->Material());
        picture->SetMaterial(settings->CurrentSceneData().SpriteFlashMat.GetSource());
    }
}

void BuildingScenelet::UpdateIcon() {
    if (State() == BuildingState::WaitingForButton)
        Log::Error("STATE WAITING FOR BUTTON NOT SUPPORTED ANYMORE !");
    else if (State() == BuildingState::Building)
        Log::Error("STATE BUILDING NOT SUPPORTED ANYMORE !");
    else if (building && UIMainController::HasInstance())
        Windows()->HUDManager->RemoveBuildingIcon(building);
}

void BuildingScenelet::UpdateWorkers() {
    if (!building) return Log::Error("Building is null " + Object().Name());
    // Workers come while it is being built, waits for its button or is built; a default or
    // customizable building gets none.
    if (!building->InBuilding() && State() != BuildingState::Built) return;
    for (const Ref<LocationAsset>& worker : Object().GetAllInChildren<LocationAsset>()) worker->InstantiateObj();
}

void BuildingScenelet::OnBuildingPress() { building->OpenCustomizationWindow(); }
void BuildingScenelet::OnBuildingClick() { building->OnBuildingClick(); }

void BuildingRewardPointContainer::Describe(ClassInfo<BuildingRewardPointContainer>& c) {
    c.Base<Component>();
    FIELDS(c, spawPoint);
}

// Takes the longest transition below this object, whether or not it would play: 0.5 s and 1.2 s
// give 1.2, and none at all gives 0.
float BuildingScenelet::TransitionDuration() const {
    float longest = 0;
    for (const auto& transition : Object().GetAllInChildren<BuildingTransitionAnimation>())
        longest = std::max(longest, transition->Duration());
    return longest;
}
