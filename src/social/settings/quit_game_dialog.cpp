/*
 * On a yes, pauses the world, passes on the acceptance and quits, in that order; a no declines.
 */
#include "social/settings/quit_game_dialog.h"

#include "engine/app/app.h"

void QuitGameDialog::Describe(ClassInfo<QuitGameDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, OnYesButtonClick, OnNoButtonClick);
}

void QuitGameDialog::OnYesButtonClick() {
    engine::World::Get().Pause(true); // everybody saves
    OnAcceptButtonClick();
    engine::App::Quit();
}
