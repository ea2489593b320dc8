/*
 * Lets the player switch sound and music during a level, or leave it. The toggles take their state
 * from AudioManager when the panel is enabled, and a click passes the new value to both audio
 * services. Leaving is a routine that waits for the board before it acts, and isPaused keeps a
 * second one from starting meanwhile.
 */
#include "match3/hud/settings_panel.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "engine/ui/toggle.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/field_camera.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "ui/windows/ui_main_controller.h"

void UIMatch3SettingsPanel::Describe(ClassInfo<UIMatch3SettingsPanel>& c) {
    c.Base<Component>();
    FIELDS(c, MuteSoundButton, MuteMusicButton);
    METHODS(c, OnButtonMuteEffectAudioClick, OnButtonMuteMusicClick, OnButtonCloseMatch3Click);
}

void UIMatch3SettingsPanel::OnEnabled() {
    MuteSoundButton->SetOnQuietly(AudioManager::Instance()->IsSoundOn());
    MuteMusicButton->SetOnQuietly(AudioManager::Instance()->IsMusicOn());
}

// True means that sound is on, as OnEnabled sets the toggle from IsSoundOn.
void UIMatch3SettingsPanel::OnButtonMuteEffectAudioClick(bool value) {
    AudioManager::Instance()->SwitchSound(value, true);
    AudioAssistant::Instance()->SwitchSound(value);
}

void UIMatch3SettingsPanel::OnButtonMuteMusicClick(bool value) {
    AudioManager::Instance()->SwitchMusic(value, true);
    AudioAssistant::Instance()->SwitchMusic(value);
}

void UIMatch3SettingsPanel::OnButtonCloseMatch3Click() {
    if (!std::exchange(isPaused, true)) StartRoutine(Pause());
}

Routine UIMatch3SettingsPanel::Pause() {
    using namespace Match3Engine;
    // Input is locked before the wait, or new moves could keep the board from coming to rest.
    Control()->LockInput();
    while (!Session()->CanIFinish()) co_await NextFrame();
    // A level that ends by itself meanwhile is left to do so.
    if (Logic() && !Logic()->IsComplete() && Logic()->MovesCount() > 0) {
        Session()->PauseSession();
        co_await FieldCamera::Instance()->HideFieldRoutine();
        // After a first move the task logic hears of the quitting before the dialog opens; without
        // one, the level is left with no question.
        if (Logic()->IsFirstMoveMaked()) {
            EventManager::Call<IMatch3TaskLogicHandler>([](auto& logic) { logic.QuitLevel(); });
            Windows()->GetWindow("QuitMatch3Dialog")->Open();
        } else {
            Game()->CurrentMatch3Getter()->QuitMatch3Level();
        }
    }
    isPaused = false;
}
