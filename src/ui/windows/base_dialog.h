#pragma once
#include "prelude.h"

class UIBaseWindowAnimation;
struct UIEventsArgs;

enum class DialogState { Open, Closed, CloseAnimation, OpenAnimation };
enum class PopupCallbackType { None, Accepted, Denied, Skip };
enum class Sibling { SetAsFirstSibling, SetAsLastSibling };

// What a closing window hands back to whoever opened it.
struct PopupCallbackParameters {
    PopupCallbackType CallbackType = PopupCallbackType::None;
    Any CustomData;
};
using PopupCallback = Action<PopupCallbackParameters>;

// The base of every window: dialogs, popups, tooltips, HUDs, loading screens. A window is made once, asked for by its
// id (UIMainController::GetWindow) and then opened and closed many times. Opening puts it on top; OpenInQueue waits
// until no other dialog is on the screen. Whoever opened it hears of the close first, at its start; when the window is
// gone, OnDialogCompletelyClose follows, and only then does the next queued window open. Handlers of a close may open
// the window again; it then stays open.
class BaseDialog : public Component {
public:
    static void Describe(ClassInfo<BaseDialog>& c);
    ~BaseDialog() override;

    // ---- Opening
    virtual void Open(PopupCallback onClose, Params param = {});
    virtual void Open() { Open({}, {}); }
    virtual void OpenInQueue(PopupCallback onClose = {}, Params param = {});
    // Queued even if it waits there or is open already.
    virtual void ForceOpenInQueue(PopupCallback onClose = {}, Params param = {});
    // Replaces what the queued window will be opened with.
    virtual void ForceSetData(PopupCallback onClose, Params param);
    // Without animation; a callback from before is called too.
    virtual void OpenImmediately(PopupCallback onClose = {}, Params param = {});
    // Above everything that opens in the same frame.
    virtual void OpenAsLast(PopupCallback onClose = {}, Params param = {});

    // ---- Closing
    virtual void Close();
    virtual void CloseWindow(PopupCallbackParameters result);
    virtual void CloseImmediately(PopupCallbackType type);
    virtual void CloseImmediately() { CloseImmediately(PopupCallbackType::None); }
    virtual void OnAcceptButtonClick() { CloseWindow({PopupCallbackType::Accepted, {}}); }
    virtual void OnDeclineButtonClick() { CloseWindow({PopupCallbackType::Denied, {}}); }
    virtual void OnAcceptButtonClickImmediately() { CloseImmediately(PopupCallbackType::Accepted); }
    virtual void OnDeclineButtonClickImmediately() { CloseImmediately(PopupCallbackType::Denied); }
    virtual void TryCloseWindowByEscapeButton();
    void SetPreventWindowEscape(bool status) { blockWindowEscape = status; }

    // ---- What it is
    std::string nameId;
    DialogState State() const { return state; }
    bool IsClosed() const { return state == DialogState::Closed; }
    // From the start of an opening to the start of a close.
    bool IsOpened() const { return isOpened; }
    virtual int Priority() const;
    virtual int CompareTo(const BaseDialog* other) const;

    // Called once and forgotten.
    Event<> OnDialogCompletelyOpen, OnDialogCompletelyClose;
    Event<PopupCallbackParameters> OnClose; // the callback of whoever opened it
    Event<> OnWindowOpen, OnWindowClosed, OnWindowClosedImmediatly;
    Event<DialogState> OnStateChanged;

    // ---- Smaller windows inside this one
    Ref<BaseDialog> ParentDialog;
    std::vector<Ref<SceneObject>> AdditionalRoots;
    void AddChildWindow(const Ref<BaseDialog>& window) { childDialogues.push_back(window); }
    // A copy of the template below this window, unless a window of its id exists already.
    template <class T>
    Ref<T> AddChildWindow(const T& window, Sibling sibling = Sibling::SetAsLastSibling, bool active = true) {
        return AddChild(window, &Object(), sibling, active).template As<T>();
    }
    template <class T> Ref<T> AddChildWindow(const T& window, std::string_view rootId, Sibling sibling, bool active) {
        return AddChild(window, AdditionalRoot(rootId), sibling, active).template As<T>();
    }
    void RemoveChildWindow(const Ref<BaseDialog>& child);
    bool HasChildWindow(const Ref<BaseDialog>& child) const;
    template <class T> Ref<T> GetChildWindow(std::string_view id = {}) const {
        for (const Ref<BaseDialog>& child : childDialogues)
            if (child && (id.empty() || child->nameId == id))
                if (const Ref<T> found = child.As<T>()) return found;
        return {};
    }
    template <class T> std::vector<Ref<T>> GetChildWindows() const {
        std::vector<Ref<T>> found;
        for (const Ref<BaseDialog>& child : childDialogues)
            if (const Ref<T> one = child.As<T>()) found.push_back(one);
        return found;
    }

    // ---- For the registry and the windows themselves
    void OnCreated() override;
    void RemoveWindow();
    void DestroyDialog() { Object().Destroy(); }
    Routine DestroyUI(float time);
    Routine SetDefaultScaleAfterOpen(Ref<SceneObject> target);

    virtual void OnCreateDialog() {}
    virtual void OnOpen(const Params& param);
    virtual void RemovedFromActiveAction() {}
    virtual void ReceiveUIEvents(const UIEventsArgs& args) {}
    virtual void OnDialogStateChanged(DialogState newState);
    virtual void ActionOpenDialog();
    virtual void ActionCloseDialog();
    virtual void ActionCloseDialogImmediately();
    virtual void ShowHUD();
    virtual void HideHUD();
    virtual void SetChildDialogsSibling(const std::vector<Ref<BaseDialog>>& children);
    virtual void SetParentToChildDialogs(const std::vector<Ref<BaseDialog>>& children);

    virtual void TrackWindowOpen() { TrackSimpleWindowOpen(); }
    virtual void TrackSimpleWindowOpen();
    virtual std::string GetAnalyticsWindowName() const { return nameId; }
    virtual std::string GetPreviuosLocation() const { return "none"; }
    virtual int GetPCEventId() const { return 0; }

protected:
    void SetState(DialogState newState);

    bool isNeedToHideHUD = false;
    bool blockWindowEscape = false;
    bool preventQueue = false; // never counts as an active window
    std::string openAnimationName, closeAnimationName, idleAnimationName;
    Ref<UIBaseWindowAnimation> uiTweenWindowAnimation;

private:
    void Appear(); // on top, with its children
    void PlayOpen();
    void PlayClose();
    void Vanished(); // the close animation is over
    // Tells its listeners and whoever opened it; false when one of them opened the window again.
    bool ReportClose(void (BaseDialog::*action)(), PopupCallbackParameters result);
    void WhenAnimationEnds(void (BaseDialog::*then)());
    void Shown() { SetState(DialogState::Open); }
    Ref<BaseDialog> AddChild(const BaseDialog& window, SceneObject* root, Sibling sibling, bool active);
    SceneObject* AdditionalRoot(std::string_view id) const;

    DialogState state = DialogState::Closed;
    bool isOpened = false;
    int openings = 0;   // tells a close whether the window was opened again meanwhile
    int animations = 0; // tells a wait whether its animation is still the current one
    Params param;       // stored by ForceSetData
    std::vector<Ref<BaseDialog>> childDialogues;
};
extern template const engine::Class& engine::ClassOf<BaseDialog>();
