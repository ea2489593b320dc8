/*
 * Shows the state of sound and music from AudioManager and passes a flipped switch back to it,
 * music to AudioAssistant as well. Leaving accepts the dialog and asks the task logic for the exit
 * dialog.
 */
#include "hidden_object/results/pause_dialog.h"

#include "core/audio/audio_manager.h"
#include "engine/ui/toggle.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/tasks/task_logic.h"
#include "match3/sound/audio_assistant.h"

void PauseDialog::Describe(ClassInfo<PauseDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, soundToggle, musicToggle);
    METHODS(c, ContinueButtonClick, LeaveButtonClick, OnSwitchSound, OnSwitchMusic);
}

void PauseDialog::Open(PopupCallback onClose, Params param) {
    // When the opening is refused, onClose is dropped without being called.
    if (!HOEnter().AllItemsCollected()) BaseDialog::Open(std::move(onClose), std::move(param));
}

void PauseDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    soundToggle->SetOnQuietly(AudioManager::Instance()->Sound());
    musicToggle->SetOnQuietly(AudioManager::Instance()->Music());
}

void PauseDialog::OnSwitchSound(bool on) { AudioManager::Instance()->SwitchSound(on, false); }

void PauseDialog::OnSwitchMusic(bool on) {
    AudioManager::Instance()->SwitchMusic(on, true);
    AudioAssistant::Instance()->SwitchMusic(on);
}

void PauseDialog::LeaveButtonClick() {
    const auto room = MakeShared<Hold>(StandStill()); // the level stands still until the next window opens
    // The handler is empty but its capture isn't: it shares the hold, which would otherwise end
    // with this method.
    OnDialogCompletelyClose.Add([room] {});
    OnAcceptButtonClick();
    EventManager::GetHandler<IMainHOTaskLogic>()->ProcessOpenExitDialog();
}
