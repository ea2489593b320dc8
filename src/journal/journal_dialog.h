#pragma once
#include "ui/windows/ui_main_controller.h"

// The player's journal: quests, photos, friends. So far its pages are empty.
class JournalDialog : public BaseDialog {
public:
    void OpenDialog() {
        Open();
        Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalOpened));
    }
    void Close() override {
        BaseDialog::Close();
        Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::JournalClosed));
        ShowHUD();
    }
};
