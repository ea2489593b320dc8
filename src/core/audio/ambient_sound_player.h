#pragma once
#include "engine/sound/mixer.h"
#include "engine/sound/sound_source.h"
#include "prelude.h"

class DayController;

enum class AmbientType { None, Music, AmbientSound };

// A source, and what the mixer does to hear it and not the other one.
struct AmbientSoundPlayer {
    static void Describe(ClassInfo<AmbientSoundPlayer>& c);
    Ref<engine::SoundSource> source;
    engine::MixerSnapshot snaphot;
};

// What the garden sounds like: one recording after another, chosen at random from those of the day or of the night,
// each on the other of two players, between which the mixer fades. Only works in the garden and with sounds on.
class AmbientSoundPlayerController : public Component {
public:
    static void Describe(ClassInfo<AmbientSoundPlayerController>& c);

    void PlayAmbient();
    void StopAmbient();
    void Mute(bool value);

    void InitPlayers();
    void SwapPlayers();
    // Starts the next recording when it is due; whether it did.
    bool TrySwitchAmbient();
    // Nightfall and daybreak don't wait for the end of the current one.
    bool ShouldSwitchClip();
    AmbientType GetNewAmbientType() const;

    bool IsNight() const;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override { TrySwitchAmbient(); }

private:
    void OnSceneChanged(std::string previousScene, std::string newScene);

    AmbientSoundPlayer player1, player2;
    std::vector<std::string> _ambientSoundNames, _ambientNightSoundNames;
    float transitionDuration = 0; // seconds
    std::string _activeSceneName;
    double _nextSwapTime = 0; // game time
    AmbientSoundPlayer *_primaryPlayer = nullptr, *_waitingPlayer = nullptr;
    Ref<DayController> dayController;
    bool forseSwitch = false; // it was night
};
