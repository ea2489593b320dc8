#pragma once
#include "engine/ui/text.h"
#include "ui/windows/ui_base_window.h"

// Tells in a match-3 level from which level on something is there. The board waits meanwhile.
class UISimpleInfoPopUp : public UIBaseWindow {
public:
    static void Describe(ClassInfo<UISimpleInfoPopUp>& c);
    void SetData(int level, std::string key) {
        minLevel = level;
        overviewKey = std::move(key);
    }
    using UIBaseWindow::CloseWindow;
    using UIBaseWindow::OpenWindow;
    void OpenWindow() override;
    void CloseWindow() override;

private:
    Ref<engine::Text> infoText;
    int minLevel = 0;
    std::string overviewKey; // of the sheet "Match3"
};
