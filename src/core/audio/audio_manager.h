#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/sound/sound_source.h"
#include "persistence/bundles/references/asset_kinds.h"

// The usual sounds of the interface.
enum class AudioClipType {
    Custom,
    DefaultButton,
    DefaultClick,
    DefaultCloseButton,
    DefaultWindowOpen,
    DefaultWindowClose,
    None,
    AppearObject,
    AppearRoads,
    ApprearPlants,
    LoadingWindowOpen,
    LoadingWindowClose,
    GirlLose,
    GirlWin,
    GirlMinusLife,
    GirlHey,
};
inline void Describe(EnumNames<AudioClipType>& names) {
    names.Add("Custom", AudioClipType::Custom)
        .Add("DefaultButton", AudioClipType::DefaultButton)
        .Add("DefaultClick", AudioClipType::DefaultClick)
        .Add("DefaultCloseButton", AudioClipType::DefaultCloseButton)
        .Add("DefaultWindowOpen", AudioClipType::DefaultWindowOpen)
        .Add("DefaultWindowClose", AudioClipType::DefaultWindowClose)
        .Add("None", AudioClipType::None)
        .Add("AppearObject", AudioClipType::AppearObject)
        .Add("AppearRoads", AudioClipType::AppearRoads)
        .Add("ApprearPlants", AudioClipType::ApprearPlants)
        .Add("LoadingWindowOpen", AudioClipType::LoadingWindowOpen)
        .Add("LoadingWindowClose", AudioClipType::LoadingWindowClose)
        .Add("GirlLose", AudioClipType::GirlLose)
        .Add("GirlWin", AudioClipType::GirlWin)
        .Add("GirlMinusLife", AudioClipType::GirlMinusLife)
        .Add("GirlHey", AudioClipType::GirlHey);
}

class AmbientSoundPlayerController;
class AudioAssistant;
class AudioResources;

// Everything that is heard outside the levels: the music of the garden, the sounds of the interface and, through its
// ambient player, birds and crickets. It keeps the player's two switches, music and sound, on the device, and tells the
// sounds of the levels about them.
class AudioManager : public MonoSingleton<AudioManager> {
public:
    static void Describe(ClassInfo<AudioManager>& c);

    // ---- The player's switches. A level that switches its own music leaves the garden's alone until the next scene.
    bool Music() const { return _musicOn; }
    bool Sound() const { return _soundOn; }
    bool IsMusicOn() const { return _musicOn; }
    bool IsSoundOn() const { return _soundOn; }
    void SwitchMusic(bool value, bool fromMatch3);
    void SwitchSound(bool value, bool fromMatch3);
    Event<bool> OnSwitchSound, OnSwitchMusic;

    // ---- Sounds of the interface. Those that use the delta time follow the speed of the game.
    void PlayDefaultUISound(AudioClipType clipType);
    void PlayUISound(const std::string& clipName, float volumeScale, float speed = 1);
    void PlayUISound(const Ref<engine::SoundClip>& clip, float volumeScale, bool useDeltaTime);
    // Goes on until the next one that loops; without `isLoop` nothing plays.
    void PlayUISound(bool isLoop, const Ref<engine::SoundClip>& clip, float volumeScale, bool useDeltaTime);
    // In game seconds.
    void PlayUISoundWithDelay(const std::string& clipName, float delay, float volumeScale);
    void PlayUISoundWithDelay(const Ref<engine::SoundClip>& clip, float delay, float volumeScale);
    void SetPitch(float value);

    // ---- The music of the garden
    void PlayMusic(); // unless it plays already
    void StopMusic();

    // Nearly silent, as while an advertisement plays. The switches stay as they are.
    void Mute(bool value);
    bool IsMuted() const { return uiAudioSource->volume < 0.5f; }

    // ---- Bring what plays in line with the switches.
    void UpdateMusicPlayers();
    void UpdateUISource();
    void UpdateSoundSources();

    void Init() override { Object().KeepAcrossScenes(); }
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnSceneChanged(std::string previousScene, std::string newScene);
    void OnBundleLoaded(std::string bundleName);
    void LoadSounds(const std::string& bundleName);
    void UseSounds(const std::string& bundleName);
    Ref<engine::SoundClip> FindClip(const std::string& clipName) const;
    Routine PlayUISoundWithDelayRoutine(Ref<engine::SoundClip> clip, float delay, float volumeScale);

    Ref<engine::SoundSource> gameMusic, uiAudioSource, uiAudioSourceWithPitch;
    Ref<AmbientSoundPlayerController> ambientPlayers;
    Ref<AudioAssistant> audioAssistant;
    Ref<AudioResources> _audioResources;
    std::vector<AssetBundleAudioClip> dayMusic, eveningMusic; // of gameMusic, once their bundle is there
    bool _musicOn = false, _soundOn = false;

    // What two windows ask for in the same frame sounds once, not twice as loud.
    std::vector<std::string> clipsOfFrame;
    int64_t lastClipFrame = -1;
};
