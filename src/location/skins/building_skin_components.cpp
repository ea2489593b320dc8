/*
 * Switches the looks of a building. BuildingSmartScenelet tells each of its skin components
 * whether it is the wanted one: through SetSkin when the transition is to be seen, through
 * ForceSetSkin when it is None. Components that take their time hold a single tween, which a new
 * change kills first, so that an old step can't overwrite the new state. The helpers at the end
 * follow the building's state, its skin or the clock.
 */
#include "location/skins/building_skin_components.h"

#include "engine/draw/renderer.h"
#include "location/location_asset_manager.h"

void BuildingSmartScenelet::Describe(ClassInfo<BuildingSmartScenelet>& c) {
    c.Base<BuildingScenelet>();
    FIELDS(c, buildingSkinComponents);
}

void BuildingSmartScenelet::UpdateSkin(const std::string& skinName, BuildingTransitionType transition,
                                       const std::string&) {
    const bool isSeen = transition != BuildingTransitionType::None;
    for (const Ref<BuildingSkinComponent>& skin : buildingSkinComponents) {
        if (!skin) continue;
        // Every component gets an answer, so a name that fits none of them turns all of them off.
        const bool match = skin->Object().Name() == skinName;
        if (isSeen)
            skin->SetSkin(match);
        else
            skin->ForceSetSkin(match);
        // Only the matching skin gets the state. The others keep what they last showed.
        if (const auto byState = skin->Get<BuildingSkinScenelet>(); byState && match) byState->UpdateByState(State());
    }
    if (isSeen) AnimateBuildingTransition(transition, State(), skinName, {});
    if (iconAttachPoint) UpdateIcon();
}

void BuildingSkinComponent::Describe(ClassInfo<BuildingSkinComponent>& c) {
    c.Base<Component>();
    FIELDS(c, revert);
}

// ---- Over time

void BuildingSkinTweenComponent::Describe(ClassInfo<BuildingSkinTweenComponent>& c) {
    c.Base<BuildingSkinComponent>();
    FIELDS(c, duration, ease, easeCurve);
}

void BuildingSkinTweenComponent::ForceSetSkin(bool on) {
    tween.Kill();
    Object().SetActive(on);
}

// The new tween is kept in the member and the reference returned is to that member, so callers can
// add a delay or a follow-up to it.
const engine::Tween& BuildingSkinTweenComponent::Run(std::function<void(float)> step) {
    tween.Kill();
    return tween = engine::Tween::Number(0, 1, duration, std::move(step)).Ease(ease, easeCurve).Target(this);
}

// Only leaving takes time; coming, or leaving while already off, happens at once. With a duration
// of 0.5 and linear ease, t is 0.25 after 0.125 seconds and the alpha 0.75.
void BuildingSkinFadeComponent::SetSkin(bool on) {
    if (on || !Object().IsActiveSelf()) return ForceSetSkin(on);
    Run([this](float t) { Object().GetOrAdd<engine::FadeGroup>()->SetAlpha(1 - t); }).Then(this, [this] {
        ForceSetSkin(false);
    });
}

void BuildingSkinFadeComponent::ForceSetSkin(bool on) {
    BuildingSkinTweenComponent::ForceSetSkin(on);
    // A finished or broken fade leaves a lowered alpha behind, and the object would be faint when
    // it shows next. One that never faded may have no group, and none is added for this.
    if (const auto group = Get<engine::FadeGroup>()) group->SetAlpha(1);
}

void BuildingLocationComponent::Describe(ClassInfo<BuildingLocationComponent>& c) {
    c.Base<BuildingSkinTweenComponent>();
    FIELDS(c, renderers, fromColor, toColor, delayDuration);
}

void BuildingLocationComponent::SetColor(Color color) {
    for (const Ref<engine::SpriteRenderer>& picture : renderers)
        if (picture) picture->SetColor(color);
}

void BuildingLocationComponent::SetSkin(bool on) {
    const Color start = on ? toColor : fromColor;
    SetColor(start);
    Run([this, start](float t) { SetColor(engine::Lerp(start, toColor, t)); }).Delay(delayDuration);
    Object().SetActive(on);
}

void BuildingLocationComponent::ForceSetSkin(bool on) {
    // Must come first: it kills the tween, whose next step would paint over the colour set below.
    BuildingSkinTweenComponent::ForceSetSkin(on);
    SetColor(on ? fromColor : toColor);
}

// A child without a SpriteRenderer takes no colour, but ShowAt still switches it on and off.
void BuildingSkinHideChildItem::Apply(SceneObject& child, Color color) const {
    if (const auto picture = child.Get<engine::SpriteRenderer>()) picture->SetColor(color);
}

// ---- At once

void BuildingSkinMeshMaterialComponent::Describe(ClassInfo<BuildingSkinMeshMaterialComponent>& c) {
    c.Base<BuildingSkinComponent>();
    FIELDS(c, material, targetSkinnedMeshRenderer);
}

void BuildingSkinMeshMaterialComponent::SetSkin(bool on) {
    ForceSetSkin(on);
    // The base is named outright, because a plain call would land in the override below, which
    // never touches the object's active state.
    BuildingSkinComponent::ForceSetSkin(on);
}

void BuildingSkinMeshMaterialComponent::ForceSetSkin(bool on) {
    // Turning off takes nothing back: the renderer keeps this material until something else sets
    // another.
    if (on && targetSkinnedMeshRenderer) targetSkinnedMeshRenderer->SetMaterial(material);
}

void BuildingSkinWithChildsComponent::Describe(ClassInfo<BuildingSkinWithChildsComponent>& c) {
    c.Base<BuildingSkinComponent>();
    FIELDS(c, onlyActivate, buildingSkinChildItems);
}

// With onlyActivate a change to off is ignored as a whole. Otherwise the object is on for either
// value, and the items decide what is seen.
void BuildingSkinWithChildsComponent::SetSkin(bool on) {
    if (onlyActivate && !on) return;
    Object().SetActive(true);
    for (const Ref<BuildingSkinComponent>& item : buildingSkinChildItems) item->SetSkin(on);
}

// ---- Beside the skins

void BuildingSkinScenelet::Describe(ClassInfo<BuildingSkinScenelet>& c) {
    c.Base<Component>();
    FIELDS(c, goBuildingState, goWaitingForButtonState, goBuildState);
}

// Exactly one of the three conditions holds. Any state besides Building and WaitingForButton, also
// one added later, falls to goBuildState.
void BuildingSkinScenelet::UpdateByState(BuildingState state) {
    const bool builds = state == BuildingState::Building, waits = state == BuildingState::WaitingForButton;
    if (goBuildingState) goBuildingState->SetActive(builds);
    if (goWaitingForButtonState) goWaitingForButtonState->SetActive(waits);
    if (goBuildState) goBuildState->SetActive(!builds && !waits);
}

void BuildingNonChildObjectEnabler::Describe(ClassInfo<BuildingNonChildObjectEnabler>& c) {
    c.Base<Component>();
    FIELDS(c, targetBuiding, targetSkin, enable, targets);
}

void BuildingNonChildObjectEnabler::OnStarted() {
    const auto& location = LocationAssetManager::Instance();
    const auto view = location && !targetSkin.empty() ? location->GetBuildingScenelet(targetBuiding) : nullptr;
    if (!view) return;
    // The children are listed once, here; those added later are not switched.
    if (targets.empty()) targets.assign(Object().Children().begin(), Object().Children().end());
    view->OnSkinChanged.Add(this, &BuildingNonChildObjectEnabler::OnSkinChanged);
    // Sets the targets by the present skin, without waiting for a change.
    OnSkinChanged(view->CurrentSkin());
}

void BuildingNonChildObjectEnabler::OnSkinChanged(std::string skin) {
    // With `enable` off the test turns round: the target skin gives true == false, so the targets
    // hide, and another gives false == false, so they show.
    for (const Ref<SceneObject>& target : targets)
        if (target) target->SetActive((skin == targetSkin) == enable);
}

void BuildingUpdater::Describe(ClassInfo<BuildingUpdater>& c) {
    c.Base<Component>();
    FIELDS(c, duration, event);
}

void BuildingUpdater::OnFrame() {
    // More than `duration` must have passed. With 1 second and a last call at 5.0, a frame at 6.0
    // still waits and one at 6.02 calls. The next wait counts from 6.02, so lateness isn't made
    // up.
    if (!event.IsSet() || lastUpdateTime >= Clock::Now() - duration) return;
    lastUpdateTime = Clock::Now();
    event.Call(*this);
}
