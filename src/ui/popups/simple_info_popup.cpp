/*
 * Shows a short text over a running match-3 level and locks the board's input until the window
 * closes. SetData has to come before OpenWindow, which builds the text from its key and level.
 */
#include "ui/popups/simple_info_popup.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"

void UISimpleInfoPopUp::Describe(ClassInfo<UISimpleInfoPopUp>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, infoText);
}

void UISimpleInfoPopUp::OpenWindow() {
    const auto& level = Match3Engine::Logic();
    if (!level || level->IsComplete() || level->IsFinished()) return;
    UIBaseWindow::OpenWindow();
    Match3Engine::Control()->LockInput();
    infoText->SetText(engine::Format(Language::Get(overviewKey, "Match3"), minLevel));
}

void UISimpleInfoPopUp::CloseWindow() {
    UIBaseWindow::CloseWindow();
    // Without a level logic there is no lock to give back.
    if (Match3Engine::Logic()) Match3Engine::Control()->UnlockInput();
}
