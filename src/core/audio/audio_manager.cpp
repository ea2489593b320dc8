/*
 * Plays the music of the garden and the sounds of the interface, under two switches that are kept
 * in the preferences. OnStarted brings the switches back, hooks the sounds of the controls and
 * loads the clips; UseSounds then picks the list in which FindClip looks up names, and sets the
 * first tune. The switch methods change a flag first and then call the update methods, which read
 * it. A sound asked for by name is dropped while sound is off or if that name was already asked
 * for in the same frame. Mute works beside all this and leaves the flags alone.
 */
#include "core/audio/audio_manager.h"

#include "core/audio/ambient_sound_player.h"
#include "core/audio/audio_resources.h"
#include "core/audio/place_music.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "engine/assets/asset_store.h"
#include "engine/files/preferences.h"
#include "engine/ui/control.h"
#include "match3/sound/audio_assistant.h"

using engine::AssetStore;
using engine::SoundClip;
using engine::SoundSource;

namespace {

// 1 = muted.
constexpr const char *MUTE_MUSIC = "PlayerPrefs.MuteMusic", *MUTE_SOUND = "PlayerPrefs.MuteSound";

constexpr std::string_view BUILT_IN = "builtin", AUDIO_BUNDLE = "audioresources";
constexpr float MUSIC_FADE = 0.6f; // seconds

struct DefaultSound {
    AudioClipType type;
    const char* clipName;
    float volumeScale = 1, delay = 0;
};
// Custom and None have no row, so PlayDefaultUISound plays nothing for them. A row that gives no
// numbers means full volume at once.
constexpr DefaultSound DefaultSounds[] = {
    {AudioClipType::DefaultButton, "ui_button_click"},
    {AudioClipType::DefaultClick, "ui_click"},
    {AudioClipType::DefaultCloseButton, "ui_button_shut"},
    {AudioClipType::DefaultWindowOpen, "ui_window_open", 2},
    {AudioClipType::DefaultWindowClose, "ui_window_close", 2},
    {AudioClipType::AppearObject, "appear_objects"},
    {AudioClipType::AppearRoads, "appear_roads"},
    {AudioClipType::ApprearPlants, "appear_plants"},
    {AudioClipType::LoadingWindowOpen, "ui_window_in", 2, 0.3f},
    {AudioClipType::LoadingWindowClose, "ui_window_out", 2, 1.3f},
    {AudioClipType::GirlLose, "girl_lose"},
    {AudioClipType::GirlWin, "girl_win", 1, 1}, // on the last chord of the fanfare
    {AudioClipType::GirlMinusLife, "girl_minuslife"},
    {AudioClipType::GirlHey, "girl_hey"},
};

// The controls of the engine name their sounds plainly.
void PlayControlSound(const std::string& sound) {
    if (!AudioManager::HasInstance()) return;
    const Ref<AudioManager>& audio = AudioManager::Instance();
    // Three plain names lead to default sounds; any other is taken for the name of a clip.
    if (sound == "click")
        audio->PlayDefaultUISound(AudioClipType::DefaultButton);
    else if (sound == "close")
        audio->PlayDefaultUISound(AudioClipType::DefaultCloseButton);
    else if (sound == "tick")
        audio->PlayDefaultUISound(AudioClipType::DefaultClick);
    else
        audio->PlayUISound(sound, 1);
}

} // namespace

void AudioManager::Describe(ClassInfo<AudioManager>& c) {
    c.Base<Component>();
    FIELDS(c, gameMusic, uiAudioSource, uiAudioSourceWithPitch, ambientPlayers, audioAssistant, _audioResources);
    FIELDS(c, dayMusic, eveningMusic);
}

void AudioManager::OnStarted() {
    const auto settings = ResourceManager::GetGeneralSettings();
    if (settings->DebugMode) Mute(settings->disableAudio);
    if (const auto& scenes = SceneLoader::Instance()) scenes->OnSceneChanged.Add(this, &AudioManager::OnSceneChanged);

    // _musicOn starts as false. If music is muted, SwitchMusic(false) therefore finds nothing to
    // change and returns before it reaches the assistant, which is why the assistant is told
    // separately. If it isn't muted, SwitchMusic(true) does the whole work. The sound switch below
    // follows the same pattern.
    const bool muteMusic = engine::Preferences::GetInt(MUTE_MUSIC) != 0;
    SwitchMusic(!muteMusic, false);
    if (muteMusic) audioAssistant->SetMusicMute(true);
    UpdateMusicPlayers();
    const bool muteSound = engine::Preferences::GetInt(MUTE_SOUND) != 0;
    SwitchSound(!muteSound, false);
    if (muteSound) audioAssistant->SetSoundMute(true);
    UpdateUISource();
    UpdateSoundSources();

    engine::Control::playSound = PlayControlSound;
    LoadSounds(std::string(BUILT_IN));
    if (const auto& bundles = AssetBundlesLoader::Instance()) {
        bundles->OnAssetBundleLoad.Add(this, &AudioManager::OnBundleLoaded);
        // The bundle may have come before this object started; the event covers the case that it
        // comes later.
        if (bundles->IsAssetBundleLoaded(AUDIO_BUNDLE)) LoadSounds(std::string(AUDIO_BUNDLE));
    }
}

void AudioManager::OnDestroyed() {
    // A second manager that goes away must not take the hook from the one in use.
    if (HasInstance() && Instance() == this) engine::Control::playSound = nullptr;
    MonoSingleton::OnDestroyed();
}

void AudioManager::OnSceneChanged(std::string previousScene, std::string newScene) {
    // In other scenes the music follows the switch again. This is also where a change made with
    // fromMatch3 reaches the garden's music, since SwitchMusic left it as it was.
    if (newScene == GameConstants::HO_SCENE)
        StopMusic();
    else
        UpdateMusicPlayers();
}

// ---- The sounds themselves. Each bundle has a list of those for the interface; the later one has them all.

void AudioManager::OnBundleLoaded(std::string bundleName) {
    if (bundleName == AUDIO_BUNDLE) LoadSounds(bundleName);
}

// Reads them beside the game, so that nobody waits for them later.
void AudioManager::LoadSounds(const std::string& bundleName) {
    // Counts the loads still open, plus one for this method itself, so that clips that arrive
    // during the loop can't bring it to zero early. With two .ogg files `loaded` is called three
    // times, and the third call runs UseSounds. With none, the call at the end does so at once.
    // The counter is shared because the calls may come after this method has returned.
    const auto left = std::make_shared<int>(1);
    const Action<Ref<SoundClip>> loaded(this, [this, left, bundleName](const Ref<SoundClip>&) {
        if (--*left == 0) UseSounds(bundleName);
    });
    for (const std::string& file : AssetStore::Files(bundleName)) {
        if (!file.ends_with(".ogg")) continue;
        ++*left;
        AssetStore::GetLater<SoundClip>(bundleName, file, loaded);
    }
    loaded({});
}

void AudioManager::UseSounds(const std::string& bundleName) {
    const auto resources = AssetStore::Get<AudioResources>(bundleName, "AudioResources");
    // The list of the audio bundle replaces whatever is there, while the built-in one is taken
    // only if there is none yet. So it doesn't matter which of the two finishes first.
    if (resources && (!_audioResources || bundleName == AUDIO_BUNDLE)) _audioResources = resources;
    // PlayMusic does nothing while gameMusic has no clip, so this first tune is what lets the
    // music begin. A clip that is set already stays.
    if (gameMusic->clip || dayMusic.empty() || bundleName != AUDIO_BUNDLE) return;
    gameMusic->clip = dayMusic[0].GetSource();
    UpdateMusicPlayers();
}

Ref<SoundClip> AudioManager::FindClip(const std::string& clipName) const {
    return _audioResources ? _audioResources->GetClipByName(clipName) : Ref<SoundClip>();
}

// ---- The player's switches

void AudioManager::SwitchMusic(bool value, bool fromMatch3) {
    // Without a change nothing is saved and no event is raised.
    if (value == _musicOn) return;
    _musicOn = value;
    audioAssistant->SetMusicMute(!value);
    engine::Preferences::SetInt(MUTE_MUSIC, value ? 0 : 1);
    engine::Preferences::Save();
    if (!fromMatch3) UpdateMusicPlayers();
    OnSwitchMusic.Raise(value);
}

// The birds of the garden are heard in its levels, too: whoever switches sounds off there means them as well.
void AudioManager::SwitchSound(bool value, bool) {
    if (value == _soundOn) return;
    // Has to be set before the updates below, which read it.
    _soundOn = value;
    audioAssistant->SetSoundMute(!value);
    engine::Preferences::SetInt(MUTE_SOUND, value ? 0 : 1);
    engine::Preferences::Save();
    UpdateUISource();
    UpdateSoundSources();
    OnSwitchSound.Raise(value);
}

void AudioManager::UpdateMusicPlayers() {
    if (_musicOn)
        PlayMusic();
    else
        StopMusic();
}

void AudioManager::UpdateUISource() {
    // The looping and the delayed sounds ask the source whether it is enabled instead of reading
    // _soundOn.
    uiAudioSource->SetEnabled(_soundOn);
    uiAudioSourceWithPitch->SetEnabled(_soundOn);
}

void AudioManager::UpdateSoundSources() {
    if (_soundOn)
        ambientPlayers->PlayAmbient();
    else
        ambientPlayers->StopAmbient();
}

// ---- Music and volume

void AudioManager::PlayMusic() {
    if (!_musicOn || !gameMusic->clip) return;
    // A tune of the place comes first and is then the only one; without it the list of the evening
    // or of the day is used. If the current clip is among the tunes and still playing, it goes on
    // undisturbed, so this may be called repeatedly.
    std::vector<Ref<SoundClip>> tunes{PlaceMusic::Here()};
    if (!tunes[0]) {
        tunes.clear();
        for (AssetBundleAudioClip& tune : ambientPlayers->IsNight() ? eveningMusic : dayMusic)
            tunes.push_back(tune.GetSource());
    }
    // It may have begun by day, before the evening was known.
    if (!gameMusic->IsPlaying() || !std::ranges::count(tunes, gameMusic->clip)) gameMusic->TakeTurns(tunes, MUSIC_FADE);
}

void AudioManager::StopMusic() { gameMusic->FadeOut(MUSIC_FADE); }

void AudioManager::Mute(bool value) {
    // IsMuted draws its line at 0.5, between these two values. Unmuting sets 1, whatever the
    // volume was before.
    for (const Ref<SoundSource>& source : {gameMusic, uiAudioSource, uiAudioSourceWithPitch})
        source->volume = value ? 0.01f : 1;
    ambientPlayers->Mute(value);
}

void AudioManager::SetPitch(float value) { uiAudioSourceWithPitch->pitch = value; }

// ---- Sounds of the interface

void AudioManager::PlayDefaultUISound(AudioClipType clipType) {
    for (const DefaultSound& sound : DefaultSounds) {
        if (sound.type != clipType) continue;
        // A delayed sound is played by its clip, so it gets neither the varied speed nor the check
        // for repeats in a frame. GirlWin, for example, waits one second and plays at its plain
        // speed.
        if (sound.delay > 0)
            PlayUISoundWithDelay(sound.clipName, sound.delay, sound.volumeScale);
        else
            PlayUISound(sound.clipName, sound.volumeScale, SoundSource::Variety());
    }
}

void AudioManager::PlayUISound(const std::string& clipName, float volumeScale, float speed) {
    if (!_soundOn || clipName.empty()) return;
    // The exchange stores the current frame and returns the one before; if they differ, the list
    // belongs to an old frame. Two calls for "ui_click" in frame 120 play it once, and a call in
    // frame 121 plays it again.
    if (std::exchange(lastClipFrame, Clock::Frame()) != Clock::Frame()) clipsOfFrame.clear();
    if (std::ranges::count(clipsOfFrame, clipName)) return;
    clipsOfFrame.push_back(clipName);
    uiAudioSource->PlayOnce(FindClip(clipName), volumeScale, speed);
}

// SetPitch touches only the source with pitch, so `useDeltaTime` decides whether the sound follows
// it.
void AudioManager::PlayUISound(const Ref<SoundClip>& clip, float volumeScale, bool useDeltaTime) {
    (useDeltaTime ? uiAudioSourceWithPitch : uiAudioSource)->PlayOnce(clip, volumeScale);
}

void AudioManager::PlayUISound(bool isLoop, const Ref<SoundClip>& clip, float volumeScale, bool useDeltaTime) {
    if (!isLoop || !(useDeltaTime ? uiAudioSourceWithPitch : uiAudioSource)->IsEnabled()) return;
    uiAudioSourceWithPitch->loops = true;
    uiAudioSourceWithPitch->Play(clip);
}

void AudioManager::PlayUISoundWithDelay(const std::string& clipName, float delay, float volumeScale) {
    if (!clipName.empty()) PlayUISoundWithDelay(FindClip(clipName), delay, volumeScale);
}

void AudioManager::PlayUISoundWithDelay(const Ref<SoundClip>& clip, float delay, float volumeScale) {
    if (clip && uiAudioSource->IsEnabled()) StartRoutine(PlayUISoundWithDelayRoutine(clip, delay, volumeScale));
}

// Takes the clip by value, because the routine outlives the call that started it and must hold the
// clip through the wait.
Routine AudioManager::PlayUISoundWithDelayRoutine(Ref<SoundClip> clip, float delay, float volumeScale) {
    co_await Seconds(delay);
    PlayUISound(clip, volumeScale, false);
}
