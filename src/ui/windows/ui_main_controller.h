#pragma once
#include "core/singletons/mono_singleton.h"
#include "ui/layout/anchors.h"
#include "ui/windows/base_dialog.h"
#include "ui/windows/ui_events.h"

class FpsCounterC;
class HUDManager;
class ReferenceDialog;
namespace engine {
class Camera;
class Canvas;
class RectTransform;
} // namespace engine

// Only windows of this kind may let others pass in the queue.
struct IConditionDialog {
    virtual ~IConditionDialog() = default;
    virtual bool GetCondition() = 0; // whether it may open now
};
// Windows that stay when all others are closed: the HUD, loading screens.
struct IUIDisableAutoClose {
    virtual ~IUIDisableAutoClose() = default;
};

// What the back key does; the hidden-object HUD puts its own here while it is open.
struct IProcessEscapeButton {
    virtual ~IProcessEscapeButton() = default;
    virtual void ProcessButton(const std::vector<Ref<BaseDialog>>& activeWindows) = 0;
};

// Knows every window by its id, makes each at the first request and keeps it. Queued windows open one at a time, while
// nothing but the main HUD is open. Lives as long as the game.
class UIMainController : public MonoSingleton<UIMainController> {
public:
    static void Describe(ClassInfo<UIMainController>& c);

    // ---- Windows by id
    // The window, or the one that replaces it during an event; none (and an error line) if there is no such window.
    template <class T> Ref<T> GetWindow(const std::string& nameId) { return GetWindowExplicitly<T>(Reskinned(nameId)); }
    Ref<BaseDialog> GetWindow(const std::string& nameId) { return GetWindow<BaseDialog>(nameId); }
    template <class T> Ref<T> GetWindowExplicitly(const std::string& nameId) {
        return FindOrMake(nameId, [](const BaseDialog* source) { return dynamic_cast<const T*>(source) != nullptr; })
            .template As<T>();
    }
    bool HasWindow(const std::string& nameId) const {
        const auto at = windows.find(nameId);
        return at != windows.end() && at->second;
    }
    bool IsOpened(const std::string& nameId) const; // asking doesn't make it
    template <class T> Ref<T> LoadWindowByPrefab(const T& source, bool attachToUIRoot) {
        return MakeWindow(source, attachToUIRoot).template As<T>();
    }
    // Another window registered under the same id is destroyed.
    void AddWindow(const Ref<BaseDialog>& window);
    void RemoveWindow(const Ref<BaseDialog>& window);
    OrderedMap<std::string, std::string> reskinWindowsDict; // id -> the id of its replacement

    // ---- Windows on the screen, the topmost last
    const std::vector<Ref<BaseDialog>>& GetActiveWindows() const { return active; }
    int GetActiveWindowsCount() const { return int(active.size()); }
    bool HasOpenedWindows() const { return active.size() > 1; }
    template <class T> Ref<T> GetWindowFromActive() const {
        for (const Ref<BaseDialog>& window : active)
            if (const Ref<T> found = window.As<T>()) return found;
        return {};
    }
    // The topmost of at least two dialogs, else none.
    Ref<BaseDialog> GetLastDialog() const;
    void AutoCloseAllWindow();
    template <class T> void AutoCloseAllWindow() {
        AutoClose([](const Ref<BaseDialog>& window) { return bool(window.As<T>()); });
    }
    void AddWindowToActive(const Ref<BaseDialog>& window);
    void RemoveWindowFromActive(const Ref<BaseDialog>& window);

    // ---- The queue (windows call these for themselves)
    void OpenInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param);
    void ForceOpenInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param);
    void ForceSetDataInQueue(const Ref<BaseDialog>& window, PopupCallback callback, Params param);
    void TryOpenWindowFromOpenQueue();
    void RemoveWindowFromQueue(const Ref<BaseDialog>& window);
    void RemoveWindowFromQueue(const std::string& nameId);
    void ClearToOpenQueue() { queue.clear(); }
    bool IsInQueue(const Ref<BaseDialog>& window) const {
        return std::any_of(queue.begin(), queue.end(), [&](const DialogData& data) { return data.dialog == window; });
    }
    void ClearToOpenQueueExcetpDialogs(const std::vector<std::string>& exceptIds);
    // Windows asked for on the location wait there while a hidden-object level is open.
    void OnSceneChanged(std::string previous, std::string current);

    // ---- Telling the open windows
    void NotifyActiveWindows(const UIEventsArgs& args);
    void NotifySelectFriend() { NotifyActiveWindows(selectFriend); }
    void DialogStateChanged(const std::string& nameId, DialogState state) { OnDialogStateChanged.Raise(nameId, state); }
    Event<std::string, DialogState> OnDialogStateChanged;
    Event<std::string> OnWindowAdded, OnWindowRemoved;
    Event<> OnShowCustomizationPopup, OnHideCustomizationPopup;
    void OpenCustomizationPopup() { OnShowCustomizationPopup.Raise(); }
    void HideCustomizationPopup() { OnHideCustomizationPopup.Raise(); }
    // While a cut scene plays, the HUD and what moves in the location make room for it.
    void OpenCutScene(bool isParentQuest);
    void HideCutScene();
    Event<> OnShowCutScene, OnHideCutScene;

    // ---- The back key
    Holds BlockEscapeButton; // it does nothing while there is one
    Shared<IProcessEscapeButton> ProcessEscapeButton;

    Shared<::HUDManager> HUDManager;
    void InitHUDManager();

    int GetLocalIndex(int index);

    // ---- The sheet that all windows lie on
    engine::Canvas& GetUICanvas() const;
    engine::RectTransform& GetCanvasRect() const;
    Ref<engine::Camera> GetUICamera() const; // none: it covers the whole screen
    AnchorsController anchorController;

    // ---- For testers
    void SetFPSTextActive(bool active);
    void SetFPSButtonActive(bool active);
    bool IsFPSButtonActive() const;

    void Init() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    struct DialogData {
        Ref<BaseDialog> dialog;
        PopupCallback callback;
        Params param;
        bool forced = false; // gets its own turn, whoever else opens the window
    };
    std::string Reskinned(const std::string& nameId) const;
    Ref<BaseDialog> FindOrMake(const std::string& nameId, bool (*fits)(const BaseDialog*));
    static const BaseDialog* FindSource(const std::string& nameId);
    Ref<BaseDialog> MakeWindow(const BaseDialog& source, bool attachToUIRoot, const std::string& nameId = {});
    void AutoClose(bool (*spares)(const Ref<BaseDialog>&));
    std::vector<DialogData>::iterator FindQueued(const Ref<BaseDialog>& window);

    std::vector<Ref<ReferenceDialog>> preloadedWindows;
    Ref<FpsCounterC> FPScounter;
    Ref<SceneObject> windowsRoot, sortedWindowsRoot, preloadedWindowsRoot;
    OrderedMap<std::string, Ref<BaseDialog>> windows;
    std::vector<Ref<BaseDialog>> active;
    std::vector<DialogData> queue, parked;
    std::vector<int> indexes;
    UIEventsArgs selectFriend{UIEventType::SelectFriend};
};

inline const Ref<UIMainController>& Windows() { return UIMainController::Instance(); }
