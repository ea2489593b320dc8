#include "ui/popups/simple_info_popup.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "match3/levels/level_logic.h"

void UISimpleInfoPopUp::Describe(ClassInfo<UISimpleInfoPopUp>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, infoText);
}

void UISimpleInfoPopUp::OpenWindow() {
    const Shared<LevelLogic>& level = LevelLogic::current;
    if (!level || level->IsComplete() || level->IsFinished()) return;
    UIBaseWindow::OpenWindow();
    ControlAssistant::LockInput();
    infoText->SetText(engine::Format(Language::Get(overviewKey, "Match3"), minLevel));
}

void UISimpleInfoPopUp::CloseWindow() {
    UIBaseWindow::CloseWindow();
    ControlAssistant::UnlockInput();
}
