#include "ui/widgets/switches.h"

#include "core/conditions/condition.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/input/input.h"
#include "engine/ui/input_field.h"
#include "ui/windows/ui_main_controller.h"

void UISwitcher::Describe(ClassInfo<UISwitcher>& c) {
    c.Base<Component>();
    c.Field("controlledScenelets", &UISwitcher::controlledScenelets);
    c.Field("isActive", &UISwitcher::isActive);
    c.Method("ToggleUI", &UISwitcher::ToggleUI);
    c.Method("SetUI", &UISwitcher::SetUI);
}

void UISwitcher::SetUI(bool active) {
    isActive = active;
    for (const Ref<SceneObject>& object : controlledScenelets) object->SetActive(active);
}

void UICanvasGroupAlpha::Describe(ClassInfo<UICanvasGroupAlpha>& c) {
    c.Base<Component>();
    c.Needs<engine::CanvasGroup>();
    c.Method("Show", &UICanvasGroupAlpha::Show);
    c.Method("Hide", &UICanvasGroupAlpha::Hide);
    c.Method("SetInteractable", &UICanvasGroupAlpha::SetInteractable);
    c.Method("SetActive", &UICanvasGroupAlpha::SetActive);
}

void SceneletActivator::Describe(ClassInfo<SceneletActivator>& c) {
    c.Base<Component>();
    c.Field("conditionReference", &SceneletActivator::conditionReference);
}

void SceneletActivator::OnEnabled() {
    Object().SetActive(conditionReference.bundlePath.empty() || Holds(conditionReference.GetSource()));
}

void UIDragHandler::Describe(ClassInfo<UIDragHandler>& c) {
    c.Base<Component>();
    c.Field("dragChecker", &UIDragHandler::dragChecker);
    c.Field("onDragged", &UIDragHandler::onDragged);
}

void UIDragHandler::OnDrag(engine::PointerEvent& e) {
    const Vector2 way = e.pressPosition - e.position;
    if (told || (way.x <= dragChecker.x && way.y <= dragChecker.y)) return;
    told = true;
    onDragged.Call(*this);
}

void UIDisabler::OnFrame() {
    const size_t touches = engine::Input::Touches().size();
    const bool three = std::exchange(prevTouchCount, touches) != touches && touches == 3;
    if (!three && !engine::Input::KeyDown(engine::Key('u'))) return;
    const auto selected = engine::Pointers::Selected();
    const bool typing = selected && selected->Get<engine::InputField>();
    const auto settings = ResourceManager::GetGeneralSettings();
    if (typing || !settings || !settings->DebugMode) return;
    uiDisabled = !uiDisabled;
    UIMainController::Instance()->GetUICanvas().SetEnabled(!uiDisabled);
}
