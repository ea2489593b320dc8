#pragma once
#include "core/singletons/mono_singleton.h"

// The sounds of the game by their names. So far it knows none.
class AudioAssistant : public MonoSingleton<AudioAssistant> {
public:
    void LoadSouds() {} // anew, also from the bundle "audioresources"
    // Once, after `delay` seconds.
    void Shot(const std::string& clip, float delay = 0) {}
    void SetMusicMute(bool mute) {}
    void SetSoundMute(bool mute) {}
};
