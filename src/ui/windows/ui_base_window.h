/*
 * Declares a window that holds its own state and its child windows, and a popup built on it that
 * reports its result. Subclasses change behaviour by overriding the open, close and state hooks,
 * while outsiders follow the events. A popup routes accept, deny and the back key through one
 * close with parameters, which ends in the plain close.
 */
#pragma once
#include "ui/widgets/looks.h"
#include "ui/windows/base_dialog.h"

class UIAssetReferences;

// The older kind of window: it lies in a scene or in another window, isn't known to the registry, and shows and hides
// itself. New windows derive from BaseDialog.
class UIBaseWindow : public Component {
public:
    enum class WindowState { Open, Closed, CloseAnimation, OpenAnimation };
    static void Describe(ClassInfo<UIBaseWindow>& c);
    // Children are gathered and the starting state applied as soon as the component is created.
    void OnCreated() override { CreateWindow(); }
    virtual void CreateWindow();

    virtual void OpenWindow();
    // Does nothing by default; a window that takes parameters overrides it.
    virtual void OpenWindow(const Params& paramsData) {}
    // Closing without an argument leaves the HUD as it is.
    virtual void CloseWindow() { CloseWindow(false); }
    virtual void CloseWindow(bool showHUD);
    virtual void TryCloseWindowByEscapeButton();
    virtual void HideWindowImmediately();
    virtual void ShowWindowImmediately();
    // Holds off only the back key; CloseWindow still works.
    void BlockWindowEscape(bool value) { blockWindowEscape = value; }
    void BringToTheForeground() { Object().SetLastSibling(); }

    void SwitchState(WindowState state);
    WindowState CurrentWindowState() const { return CurrentState; }
    bool IsWindowCompletelyOpen() const { return CurrentState == WindowState::Open; }
    bool IsWindowCompletelyClosed() const { return CurrentState == WindowState::Closed; }
    virtual bool IsWindowVisible() const {
        // A window that is closing already counts as not visible.
        return CurrentState == WindowState::Open || CurrentState == WindowState::OpenAnimation;
    }
    virtual void OnWindowStateChanged() {}
    virtual void ReceiveUIEvents(const UIEventsArgs& args) {}

    // ---- The windows inside it: opens the one of this id and closes the others.
    Ref<UIBaseWindow> SwitchAndGetChildWindow(const std::string& childId);
    Ref<UIBaseWindow> SwitchAndGetWindow(const std::string& id) {
        // A child passes the request to its parent, so it can switch to a sibling; a window
        // without a parent switches among its own children.
        return ParentWindow ? ParentWindow->SwitchAndGetChildWindow(id) : SwitchAndGetChildWindow(id);
    }
    bool IsAnyChildWindowOpened() const;

    // The key under which the parent finds this window.
    std::string nameId;
    // Set by the parent's CreateWindow; none for a window outside any container.
    Ref<UIBaseWindow> ParentWindow;
    Event<WindowState> OnCurrentWindowState;
    Event<> OnWindowOpen, OnWindowClosed;

protected:
    // Also a described field, so a layout can have the window start open.
    WindowState CurrentState = WindowState::Closed;
    bool blockWindowEscape = false;

private:
    Ref<SceneObject> ContainerForChilds;
    Ref<UIAssetReferences> assetReferences;
    std::vector<Ref<UISpriteLoader>> spritesToPreload;
    // Filled once in CreateWindow; children added to the container later aren't in it.
    OrderedMap<std::string, Ref<UIBaseWindow>> childWindows;
};
void Describe(EnumNames<UIBaseWindow::WindowState>& names);

// One that tells whoever opened it how it was closed, once.
class UIPopupWindow : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UIPopupWindow>& c);
    virtual void OpenPopup(PopupCallback onClose = {});
    void CloseWindow(PopupCallbackParameters parameters);
    using UIBaseWindow::CloseWindow;
    // The last step of each way to close a popup, with or without a result.
    void CloseWindow() override;
    virtual void ClosePopupAccepted() { CloseWindow(PopupCallbackParameters{PopupCallbackType::Accepted, {}}); }
    virtual void ClosePopupDenied() { CloseWindow(PopupCallbackParameters{PopupCallbackType::Denied, {}}); }
    void TryCloseWindowByEscapeButton() override {
        // The back key counts as a refusal, so the opener gets Denied, where the base would close
        // without a word.
        if (!blockWindowEscape) ClosePopupDenied();
    }

private:
    // Empty while the popup isn't open and after it has been called.
    PopupCallback callback;
};
