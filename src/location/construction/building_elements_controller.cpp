/*
 * Keeps the buttons that float over buildings and decides when they can be seen. Create clones a
 * template, fills it with its data and puts it in uiElements, the list that lookups, mass hiding
 * and removal work on. Cut scenes, the choice of looks and scene changes hide or show the whole
 * list, while a single button can go through ShowIfAllowed, which reads the state those events
 * leave behind. Show and Hide are virtual, so a kind of button can add its own steps.
 */
#include "location/construction/building_elements_controller.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "engine/animation/tween.h"
#include "engine/ui/canvas.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/location_controller.h"
#include "location/story_state.h"
#include "ui/windows/ui_main_controller.h"

void UIBuildingBaseElement::Describe(ClassInfo<UIBuildingBaseElement>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, offset);
    METHODS(c, ButtonClick);
}

void UIBuildingBaseElement::Init(const BuildingElementData& value) {
    data = value;
    SetTarget(data.targetPosition);
}

void UIBuildingBaseElement::Show() {
    if (Active()) return;
    Object().SetActive(true);
    // Places it over its target at once instead of leaving it at its old place until the next late
    // frame.
    OnLateFrame();
    if (offset) engine::Tween::Scale(offset, 1, 0.25f).From(Vector3(0.2f, 0.2f, 1)).Ease(engine::Ease::OutBack);
}

void UIBuildingBaseElement::Hide() {
    if (!LockHide) Object().SetActive(false);
}

void UIBuildingBaseElement::OverrideCanvas(bool aboveWindows) {
    const auto canvas = Object().GetOrAdd<engine::Canvas>();
    canvas->SetOverrideSorting(aboveWindows);
    canvas->SetSortingLayer(aboveWindows ? "Particles" : "Default");
}

// ---- All of them

void UIBuildingElementsController::Describe(ClassInfo<UIBuildingElementsController>& c) {
    c.Base<Component>();
    FIELDS(c, skipTimeButtonTemplate, rewardButtonTemplate);
}

void UIBuildingElementsController::OnStarted() {
    if (UIMainController::HasInstance()) {
        Windows()->OnShowCutScene.Add(this, &UIBuildingElementsController::HideAllElements);
        Windows()->OnHideCutScene.Add(this, &UIBuildingElementsController::RefreshAllElements);
        Windows()->OnShowCustomizationPopup.Add(this, [this] {
            // Outlasts this one hiding: ShowIfAllowed keeps hiding buttons during the choice until
            // RefreshAllElements clears the flag.
            isChoosing = true;
            HideAllElements();
        });
        Windows()->OnHideCustomizationPopup.Add(this, &UIBuildingElementsController::RefreshAllElements);
    }
    if (SceneLoader::HasInstance())
        SceneLoader::Instance()->OnSceneChanged.Add(this, &UIBuildingElementsController::OnSceneChanged);
    // Builds that went on before there was a HUD.
    if (GameController::HasInstance() && Game()->Locations() && Game()->Locations()->IsLocationReady())
        for (const auto& [name, building] : Game()->Locations()->GetBuildings()) building->UpdateExecutableBuildings();
}

void UIBuildingElementsController::OnSceneChanged(std::string previous, std::string now) {
    // Entering the garden shows the buttons, leaving it or entering HO_SCENE hides them, and a
    // change between two other scenes alters nothing.
    if (now == GameConstants::GARDEN_SCENE)
        SetupShowElements();
    else if (previous == GameConstants::GARDEN_SCENE || now == GameConstants::HO_SCENE)
        SetupHideElements();
}

template <class T, class Data> Ref<T> UIBuildingElementsController::Create(const T& pattern, const Data& data) {
    const Ref<T> element = Clone(pattern, &Object());
    element->Object().SetName(pattern.Object().Name() + std::to_string(data.buildingId));
    element->Init(data);
    uiElements.push_back(element);
    return element;
}

Ref<UIBuildingSkipTimeElement>
UIBuildingElementsController::CreateSkipButtonElement(const BuildingSkipTimeElementData& data) {
    return Create(*skipTimeButtonTemplate, data);
}

Ref<UIBuildingRewardElement>
UIBuildingElementsController::CreateRewardButtonElement(const BuildingRewardElementData& data) {
    return Create(*rewardButtonTemplate, data);
}

void UIBuildingElementsController::Remove(const Ref<UIBuildingBaseElement>& element) {
    if (!element) return;
    // Taken off both lists before it is destroyed, so that no later pass over them meets a dead
    // button.
    std::erase(uiElementsToForceShow, element);
    std::erase(uiElements, element);
    element->DestroyElement();
}

// Each turn copies the last Ref, since Remove erases from the very list that a plain reference
// would point into.
void UIBuildingElementsController::Clear() {
    while (!uiElements.empty()) Remove(Ref(uiElements.back()));
}

// Timers with less than a second left are passed over, and among equal prices the one added first
// wins. The result is empty if no timer runs.
Ref<UIBuildingSkipTimeElement> UIBuildingElementsController::GetActiveBuildingSkipTimeElement() const {
    Ref<UIBuildingSkipTimeElement> dearest;
    for (const Ref<UIBuildingBaseElement>& element : uiElements)
        if (const auto timer = element.As<UIBuildingSkipTimeElement>(); timer && timer->TimeLeft() >= 1)
            if (!dearest || timer->CurrentSkipPrice() > dearest->CurrentSkipPrice()) dearest = timer;
    return dearest;
}

// ---- Showing and hiding

void UIBuildingElementsController::ShowIfAllowed(UIBuildingBaseElement& element) const {
    if (CanShowAnyElement && !isChoosing && !StoryState::IsCutSceneOpen())
        element.Show();
    else
        element.Hide();
}

void UIBuildingElementsController::HideAllElements() {
    // Goes over a copy, so a change to uiElements during Hide doesn't upset the loop.
    for (const Ref<UIBuildingBaseElement>& element : std::vector(uiElements)) element->Hide();
}

void UIBuildingElementsController::RefreshAllElements() {
    isChoosing = false;
    // After a refresh, ShowForceElementsToShow has nothing to show until more are added.
    uiElementsToForceShow.clear();
    for (const Ref<UIBuildingBaseElement>& element : uiElements) element->Show();
}

void UIBuildingElementsController::SetupShowElements() {
    CanShowAnyElement = true;
    RefreshAllElements();
}

void UIBuildingElementsController::SetupHideElements() {
    // From now on ShowIfAllowed hides instead of showing, so new buttons that ask it don't pop up
    // in other scenes.
    CanShowAnyElement = false;
    HideAllElements();
}

void UIBuildingElementsController::ShowForceElementsToShow() {
    for (const Ref<UIBuildingBaseElement>& element : uiElementsToForceShow) element->Show();
}
