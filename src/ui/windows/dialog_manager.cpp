/*
 * Keeps each window it has made in `dialogs` until the window reports that it has closed
 * completely, and feeds a queue from the same set. GetDialog is the one way in: it hooks
 * RemoveDialog to the window's closing event, and RemoveDialog starts the next in the queue. The
 * front entry stays in the queue while it waits or shows, and goes when its window closes or the
 * queue is cleared.
 */
#include "ui/windows/dialog_manager.h"

#include "story/scenarios/action_manager.h"
#include "ui/windows/ui_main_controller.h"

Ref<BaseDialog> DialogManager::GetDialog(const std::string& dialogId) {
    const Ref<BaseDialog> dialog = Windows()->GetWindow(dialogId);
    // A window that is known already returns here, so the parent, the handler and OnCreateDialog
    // are handled once for each.
    if (!dialog || std::ranges::find(dialogs, dialog) != dialogs.end()) return dialog;
    if (dialogsParent) dialog->Object().SetParent(dialogsParent.Get(), engine::Keep::Local);
    dialogs.push_back(dialog);
    // The lambda holds its own copy, as the local is gone when the event comes.
    dialog->OnDialogCompletelyClose.Add(this, [this, dialog] { RemoveDialog(dialog); });
    OnCreateDialog.Raise(dialog);
    return dialog;
}

Ref<BaseDialog> DialogManager::GetLastDialog(const std::function<bool(const BaseDialog&)>& predicate) const {
    // Without a predicate any window that isn't closed fits.
    const auto fits = [&](const Ref<BaseDialog>& d) { return d && !d->IsClosed() && (!predicate || predicate(*d)); };
    const auto last = std::find_if(dialogs.rbegin(), dialogs.rend(), fits);
    return last == dialogs.rend() ? Ref<BaseDialog>() : *last;
}

void DialogManager::Open(const std::string& dialogId, PopupCallback onClose, Params param) {
    const Ref<BaseDialog> dialog = GetDialog(dialogId);
    if (!dialog || dialog->IsOpened()) return;
    // Moving it to the end keeps the order that GetLastDialog reads backwards: with [A, B],
    // opening A gives [B, A].
    std::erase(dialogs, dialog);
    dialogs.push_back(dialog);
    dialog->Open(std::move(onClose), std::move(param));
}

void DialogManager::CloseAllOpenedDialogs(const Action<>& onClose) {
    // Goes through a copy, because a close may reach RemoveDialog, which erases from `dialogs`.
    for (const Ref<BaseDialog>& dialog : std::vector(dialogs))
        if (dialog && dialog->IsOpened()) engine::Guard(dialog.Get(), [&] { dialog->Close(); });
    // Runs right after the loop and doesn't wait for the windows to report
    // OnDialogCompletelyClose.
    onClose();
}

void DialogManager::RemoveDialog(const Ref<BaseDialog>& dialog) {
    std::erase(dialogs, dialog);
    std::erase_if(queue, [&](const DialogInQueue& next) { return next.dialog == dialog; });
    Windows()->RemoveWindow(dialog);
    OpenNextDialogInQueue();
}

// ---- The queue

void DialogManager::OpenInQueue(const std::string& dialogId, PopupCallback onClose, Params param) {
    const Ref<BaseDialog> dialog = GetDialog(dialogId);
    // A second request for a waiting window is dropped with its callback and parameters; the first
    // ones stay.
    if (!dialog || std::ranges::find(queue, dialog, &DialogInQueue::dialog) != queue.end()) return;
    queue.push_back({dialog, std::move(onClose), std::move(param)});
    OpenNextDialogInQueue();
}

void DialogManager::OpenNextDialogInQueue() {
    std::erase_if(queue, [](const DialogInQueue& next) { return !next.dialog; });
    if (stopShowQueue || queue.empty() || HasOpenedDialogs()) return;
    // During a scene it only subscribes; the later call checks all conditions anew.
    if (ActionManager::IsPlaying())
        return ActionManager::Instance()->OnQuestFinish.Add(this, &DialogManager::OpenNextDialogInQueue);
    // A copy, so that the callback and parameters stay valid if opening changes the queue.
    const DialogInQueue next = queue.front();
    next.dialog->OpenInQueue(next.onClose, next.param);
}

void DialogManager::SetStopShowQueue(bool stop) {
    stopShowQueue = stop;
    if (!stop) return OpenNextDialogInQueue();
    // Only the front was ever handed on to all windows. It keeps its place here, so lifting the
    // stop offers it again.
    if (!queue.empty()) Windows()->RemoveWindowFromQueue(queue.front().dialog);
}

void DialogManager::ClearDialogsQueue() {
    if (!queue.empty()) Windows()->RemoveWindowFromQueue(queue.front().dialog);
    queue.clear();
}
