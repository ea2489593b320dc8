/*
 * Switches objects by a flag, a condition, the name of a skin or a key, and tells a wire about a
 * drag. Objects are shown and hidden through SetActive, while UIDisabler turns off the whole
 * canvas and leaves the objects' own states alone.
 */
#include "ui/widgets/switches.h"

#include "core/conditions/condition.h"
#include "core/input/input_controller.h"
#include "core/settings/game_settings.h"
#include "ui/windows/ui_main_controller.h"

void UISwitcher::Describe(ClassInfo<UISwitcher>& c) {
    c.Base<Component>();
    FIELDS(c, controlledScenelets, isActive);
    METHODS(c, ToggleUI, SetUI);
}

void UISwitcher::SetUI(bool active) {
    isActive = active;
    for (const Ref<SceneObject>& object : controlledScenelets) object->SetActive(active);
}

void UICanvasGroupAlpha::Describe(ClassInfo<UICanvasGroupAlpha>& c) {
    c.Base<Component>();
    c.Needs<engine::CanvasGroup>();
    METHODS(c, Show, Hide, SetInteractable, SetActive);
}

void SceneletActivator::Describe(ClassInfo<SceneletActivator>& c) {
    c.Base<Component>();
    FIELDS(c, conditionReference);
}

void SceneletActivator::OnEnabled() {
    // Without a bundlePath there is no condition and the object stays. A condition that isn't met
    // deactivates this very object, so it is asked again only after something else has activated
    // it.
    Object().SetActive(conditionReference.bundlePath.empty() || IsMet(conditionReference.GetSource()));
}

void UIThematicWindowStyle::ThematicSkinObject::Describe(ClassInfo<ThematicSkinObject>& c) { FIELDS(c, name, objects); }

void UIThematicWindowStyle::Describe(ClassInfo<UIThematicWindowStyle>& c) {
    c.Base<Component>();
    FIELDS(c, skinObjects);
}

void UIThematicWindowStyle::ApplyStyle() {
    const std::string skin = ResourceManager::GetGameSettings()->GetCurrentTematicSkinName();
    for (const ThematicSkinObject& look : skinObjects)
        for (const Ref<SceneObject>& object : look.objects)
            object->SetActive(look.name == (skin.empty() ? "default" : skin));
}

void UIDragHandler::Describe(ClassInfo<UIDragHandler>& c) {
    c.Base<Component>();
    FIELDS(c, dragChecker, onDragged);
}

void UIDragHandler::OnDrag(engine::PointerEvent& e) {
    // Measured from the press, with the sign turned round: from x 300 to 190 way.x is 110, more
    // than the default 100, so it is told. A move to the right is negative and doesn't count.
    const Vector2 way = e.pressPosition - e.position;
    if (told || (way.x <= dragChecker.x && way.y <= dragChecker.y)) return;
    told = true;
    onDragged.Call(*this);
}

void UIDisabler::OnFrame() {
    const size_t touches = engine::Input::Touches().size();
    // The exchange comes first, so the count is remembered in each frame, whatever follows. Three
    // fingers held down thus switch once, in the frame where the count becomes 3.
    const bool three = std::exchange(prevTouchCount, touches) != touches && touches == 3;
    if ((!three && !engine::Input::KeyDown(engine::Key('u'))) || !DeveloperKeysWork()) return;
    uiDisabled = !uiDisabled;
    Windows()->GetUICanvas().SetEnabled(!uiDisabled);
}
