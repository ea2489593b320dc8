/*
 * Runs the life of windows that manage themselves. CreateWindow gathers the child windows and
 * settles the starting state, and each change of state goes through SwitchState, which tells the
 * listeners. The base OpenWindow and CloseWindow leave the state alone; the immediate variants set
 * it, and popups hand themselves to the animation controller. A popup's callback is kept from
 * OpenPopup until the first close.
 */
#include "ui/windows/ui_base_window.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "location/camera/camera_controller.h"
#include "persistence/bundles/references/asset_reference.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"
#include "ui/windows/window_animation_controller.h"

void Describe(EnumNames<UIBaseWindow::WindowState>& names) {
    using State = UIBaseWindow::WindowState;
    names.Add("Open", State::Open).Add("Closed", State::Closed);
    names.Add("CloseAnimation", State::CloseAnimation).Add("OpenAnimation", State::OpenAnimation);
}

void UIBaseWindow::Describe(ClassInfo<UIBaseWindow>& c) {
    c.Base<Component>();
    FIELDS(c, nameId);
    // Named by hand, because the described names start with a small letter and the members don't.
    c.Field("currentState", &UIBaseWindow::CurrentState);
    c.Field("containerForChilds", &UIBaseWindow::ContainerForChilds);
    FIELDS(c, assetReferences, blockWindowEscape, spritesToPreload);
    // The cast picks the overload without arguments, as the name alone would be ambiguous.
    c.Method("CloseWindow", static_cast<void (UIBaseWindow::*)()>(&UIBaseWindow::CloseWindow));
}

void UIBaseWindow::CreateWindow() {
    // Looks at direct children only; windows nested deeper belong to the window that contains
    // them.
    if (ContainerForChilds)
        for (SceneObject* object : ContainerForChilds->Children())
            if (const Ref<UIBaseWindow> child = object->Get<UIBaseWindow>()) {
                // With two children of one nameId the later takes the entry, though both get this
                // parent.
                childWindows[child->nameId] = child;
                child->ParentWindow = this;
            }
    // The state set in the layout decides. Anything but Open ends hidden and Closed, and a window
    // that was Closed already raises no event.
    if (CurrentState == WindowState::Open)
        OpenWindow();
    else
        HideWindowImmediately();
    for (const Ref<UISpriteLoader>& sprite : spritesToPreload)
        if (sprite) sprite->LoadSprite();
}

void UIBaseWindow::OpenWindow() {
    if (assetReferences) assetReferences->LoadAssets();
}

void UIBaseWindow::CloseWindow(bool showHUD) {
    // A second close during the animation would raise OnWindowClosed again.
    if (CurrentState == WindowState::CloseAnimation) return;
    if (const auto& game = Game(); game && game->GetMainCamera()) game->GetMainCamera()->IsFreezed = false;
    const auto& scenes = SceneLoader::Instance();
    const bool inMatch3 = scenes && scenes->CurrentSceneName() == GameConstants::MATCH3_SCENE;
    // In the match-3 scene the HUD isn't shown even when the caller asks for it.
    if (showHUD && !inMatch3) Windows()->HUDManager->ShowHUD();
    // Raised when closing begins: a popup starts its animation only after this returns.
    OnWindowClosed.Raise();
}

void UIBaseWindow::TryCloseWindowByEscapeButton() {
    if (!blockWindowEscape) CloseWindow();
}

void UIBaseWindow::HideWindowImmediately() {
    Object().SetActive(false);
    SwitchState(WindowState::Closed);
}

void UIBaseWindow::ShowWindowImmediately() {
    Object().SetActive(true);
    SwitchState(WindowState::Open);
}

void UIBaseWindow::SwitchState(WindowState state) {
    // Stores the new state before comparing, so listeners already read it; setting the same state
    // again is silent.
    if (std::exchange(CurrentState, state) == state) return;
    OnCurrentWindowState.Raise(state);
    OnWindowStateChanged();
}

// An unknown id returns none, but the active children are closed all the same.
Ref<UIBaseWindow> UIBaseWindow::SwitchAndGetChildWindow(const std::string& childId) {
    Ref<UIBaseWindow> found;
    for (const auto& [id, child] : childWindows)
        if (id == childId) {
            found = child;
            child->OpenWindow();
        } else if (child->Object().IsActive()) {
            child->CloseWindow();
        }
    return found;
}

bool UIBaseWindow::IsAnyChildWindowOpened() const {
    return std::any_of(childWindows.begin(), childWindows.end(),
                       [](const auto& child) { return child.second && child.second->IsWindowVisible(); });
}

// ---- Popups

void UIPopupWindow::Describe(ClassInfo<UIPopupWindow>& c) {
    c.Base<UIBaseWindow>();
    METHODS(c, ClosePopupAccepted, ClosePopupDenied);
}

void UIPopupWindow::OpenPopup(PopupCallback onClose) {
    // Stored before the window opens, so that a close during opening finds it.
    callback = std::move(onClose);
    OpenWindow();
    UIWindowAnimationController::Made().PlayOpenAnimation(this);
}

void UIPopupWindow::CloseWindow(PopupCallbackParameters parameters) {
    // Emptied before the call, so a close from inside the callback can't call it a second time.
    std::exchange(callback, {})(std::move(parameters));
    CloseWindow();
}

void UIPopupWindow::CloseWindow() {
    // A close without parameters drops the callback uncalled; one with parameters has called it
    // before it gets here.
    callback = {};
    UIBaseWindow::CloseWindow();
    UIWindowAnimationController::Made().PlayCloseAnimation(this);
}
