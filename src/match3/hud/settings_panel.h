#pragma once
#include "prelude.h"

namespace engine {
class Toggle;
}

// What unfolds below the pause button: sound, music, and the way out.
class UIMatch3SettingsPanel : public Component {
public:
    static void Describe(ClassInfo<UIMatch3SettingsPanel>& c);
    void OnEnabled() override;
    void OnDisabled() override { isPaused = false; }

    void OnButtonMuteEffectAudioClick(bool value);
    void OnButtonMuteMusicClick(bool value);
    // Once the board is at rest: asks, or just leaves when no move was made yet.
    void OnButtonCloseMatch3Click();

private:
    Routine Pause();

    Ref<engine::Toggle> MuteSoundButton, MuteMusicButton;
    bool isPaused = false;
};
