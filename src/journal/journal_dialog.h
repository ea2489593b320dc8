#pragma once
#include "ui/windows/ui_main_controller.h"

// The player's journal: quests, photos, friends. So far its pages are empty.
class JournalDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<JournalDialog>& c) { c.Base<BaseDialog>(); }
    void OpenDialog() {
        Open();
        UIMainController::Instance()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalOpened));
    }
    void Close() override {
        BaseDialog::Close();
        UIMainController::Instance()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalClosed));
        ShowHUD();
    }
};
