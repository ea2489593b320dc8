#include "social/settings/quit_game_dialog.h"

#include "engine/app/app.h"

void QuitGameDialog::Describe(ClassInfo<QuitGameDialog>& c) {
    c.Base<BaseDialog>();
    c.Method("OnYesButtonClick", &QuitGameDialog::OnYesButtonClick);
    c.Method("OnNoButtonClick", &QuitGameDialog::OnNoButtonClick);
}

void QuitGameDialog::OnYesButtonClick() {
    engine::World::Get().Pause(true); // everybody saves
    OnAcceptButtonClick();
    engine::App::Quit();
}
