#pragma once
#include "ui/windows/base_dialog.h"

#include <deque>

// The windows of one feature. They are made when they are asked for and gone when they have closed. Those in its queue
// come one after the other, never during a scene, and each takes its turn among all windows; the feature may hold them
// back. Windows that stay, and single ones, need only the registry (UIMainController).
class DialogManager : public Watched {
public:
    explicit DialogManager(Ref<SceneObject> dialogsParent = {}) : dialogsParent(std::move(dialogsParent)) {}

    // Over what is on the screen; one that is open already stays as it is.
    void Open(const std::string& dialogId, PopupCallback onClose = {}, Params param = {});
    template <class T> void Close() {
        if (const Ref<BaseDialog> dialog =
                GetLastDialog([](const BaseDialog& d) { return dynamic_cast<const T*>(&d); }))
            dialog->Close();
    }
    void CloseAllOpenedDialogs(const Action<>& onClose = {});

    // ---- The queue. One that waits in it already keeps its place.
    void OpenInQueue(const std::string& dialogId, PopupCallback onClose = {}, Params param = {});
    void ClearDialogsQueue();
    void SetStopShowQueue(bool stop);

    // ---- Its windows
    // Makes it; none when there is no such window.
    Ref<BaseDialog> GetDialog(const std::string& dialogId);
    // The topmost open one, or none.
    Ref<BaseDialog> GetLastDialog(const std::function<bool(const BaseDialog&)>& predicate = {}) const;
    bool HasOpenedDialogs() const { return bool(GetLastDialog()); }
    Event<Ref<BaseDialog>> OnCreateDialog;

private:
    struct DialogInQueue {
        Ref<BaseDialog> dialog;
        PopupCallback onClose;
        Params param;
    };
    void OpenNextDialogInQueue();
    void RemoveDialog(const Ref<BaseDialog>& dialog);

    Ref<SceneObject> dialogsParent;       // none: where all windows lie
    std::vector<Ref<BaseDialog>> dialogs; // the last opened one last
    std::deque<DialogInQueue> queue;      // the first may wait among all windows
    bool stopShowQueue = false;
};
