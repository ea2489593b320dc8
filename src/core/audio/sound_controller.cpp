/*
 * Plays sounds and music by name. A call to SoundController passes CheckProtection, goes on to the
 * one SoundManager, and there the name is looked up in SoundManagerData, which gives the clip and
 * its volume. Sounds then take a source from the list of their type, while music has a single
 * source whose changes go through a fade. The manager must have been created before anything is
 * heard, as its OnCreated registers it with Init and loads the clips. The on and off switches are
 * read from the older game's settings at each call, not kept here.
 */
#include "core/audio/sound_controller.h"

#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"

static constexpr const char* AudioConfigPath = "GameConfiguration/Audio/AudioConfig";

// Values are counted up from 0, so this list must keep the order of the enum: Tap_button is 0,
// Coins_refill 1, and `none` 21. A name added to one must be added at the same place in the other.
void Describe(EnumNames<SoundsUIName>& names) {
    int value = 0;
    for (const char* name : {"Tap_button",
                             "Coins_refill",
                             "Coins_use",
                             "Energy_refill",
                             "Energy_use",
                             "Heavy_ren_item_set",
                             "Medium_ren_item_set",
                             "Small_ren_item_set",
                             "New_task_screen",
                             "Star_refill",
                             "Star_used",
                             "Tap_character",
                             "Tap_map_item",
                             "Tap_map_item_long_available",
                             "Tap_map_item_long_notavailable",
                             "Tap_renovation_variant",
                             "Task_manager_quest_done",
                             "Task_manager_quest_new",
                             "Tooltip_appear",
                             "Use_energy_item",
                             "Open_popup",
                             "none"})
        names.Add(name, SoundsUIName(value++));
}
void Describe(EnumNames<SoundsSFXName>& names) {
    int value = 0;
    for (const char* name :
         {"Item_found", "Wrong_ho_tap", "HO_clock", "Item_task_found", "Time_penalty", "HO_time_is_up",
          "Booster_lantern_charged", "Use_booster_clock", "Use_booster_radar", "Use_booster_radar_items",
          "Use_booster_three_keys", "Use_booster_lantern", "HO_win_score", "HO_win_score_unite", "HO_win_star_filling",
          "HO_win_star_full", "HO_lose", "HO_win", "none"})
        names.Add(name, SoundsSFXName(value++));
}
void Describe(EnumNames<MusicName>& names) {
    using enum MusicName;
    names.Add("none", none).Add("Music_Renovation", Music_Renovation).Add("Music_HO", Music_HO);
}

// ---- What there is

void SoundManagerData::LoadAudioClips() {
    // A config that is already set stays, and only the index by name is built anew.
    if (!_config) _config = ResourceManager::GetResource<AudioConfig>(AudioConfigPath);
    InitConfigDict();
}

void SoundManagerData::InitConfigDict() {
    byName.clear();
    if (!_config) return;
    for (const AudioConfigItem& item : _config->audio)
        if (item.audioClip) byName[item.Id()] = item;
}

// The pointer leads into `byName` and holds only until InitConfigDict clears it, which
// AddAudioData causes. Copy the item to keep it longer.
const AudioConfigItem* SoundManagerData::GetAudioData(const std::string& clipName) const {
    const auto found = byName.find(clipName);
    if (found != byName.end()) return &found->second;
    Log::Error(_config ? "No clip ID " + clipName : "AudioConfig is null");
    return nullptr;
}

// The items go into the config object itself, and the index is then rebuilt from the whole list,
// so a new item replaces an earlier one of the same name. Without a config they are dropped.
void SoundManagerData::AddAudioData(const std::vector<AudioConfigItem>& configItems) {
    if (!_config) return;
    _config->audio.insert(_config->audio.end(), configItems.begin(), configItems.end());
    InitConfigDict();
}

// ---- Sounds

static GameSettingsData& OlderSettings() { return DataHanler::Data().gameSettings.GetGameSettings(); }

void SoundManager::Describe(ClassInfo<SoundManager>& c) {
    c.Base<Component>();
    FIELDS(c, musicTimeFading, maxCountSourceInList, _soundData);
}

void SoundManager::OnCreated() {
    // This comes before Init, so that the first manager stays the registered one.
    if (SoundController::Manager()) return Destroy(); // its scene was loaded again
    Object().KeepAcrossScenes();
    SoundController::Init(this);
    _soundData.LoadAudioClips();
    // Both lists are still empty, so this makes the first source of each.
    for (Sources* list : {&uiSources, &sfxSources}) GetAudioSource(*list);
    musicSource = Object().Add<engine::SoundSource>();
}

Ref<engine::SoundSource> SoundManager::GetAudioSource(Sources& list) {
    const auto free = std::ranges::find_if(list, [](const auto& source) { return !source->IsPlaying(); });
    if (free != list.end()) return *free;
    // With the limit at 3, a fourth sound while three play gets the first source, and PlaySound
    // then stops what was on it. A limit of 0 or less counts as 1, so the list is never empty
    // here.
    if (int(list.size()) >= std::max(maxCountSourceInList, 1)) return list.front();
    return list.emplace_back(Object().Add<engine::SoundSource>());
}

void SoundManager::PlaySound(const std::string& name, bool loop, TypeSounds type) {
    if (!IsSoundOn()) return;
    const AudioConfigItem* sound = _soundData.GetAudioData(name);
    if (!sound) return;
    const Ref<engine::SoundSource> source = GetAudioSource(SourcesOf(type));
    source->Stop();
    // A source is used again and again, so volume and looping are set anew for each sound.
    source->volume = sound->volume;
    source->loops = loop;
    source->Play(sound->audioClip);
}

// Finds the source by its clip, as sources don't know names. Only the first match in the list of
// this type is stopped.
void SoundManager::StopPlayingSound(const std::string& name, TypeSounds type) {
    const AudioConfigItem* sound = _soundData.GetAudioData(name);
    if (!sound) return;
    for (const auto& source : SourcesOf(type))
        if (source->clip == sound->audioClip) return source->Stop();
}

void SoundManager::StopAllPlayingSounds() {
    for (const Sources* list : {&sfxSources, &uiSources})
        for (const auto& source : *list) source->Stop();
}
void SoundManager::PauseAllPlayingSounds() {
    for (const Sources* list : {&sfxSources, &uiSources})
        for (const auto& source : *list) source->Pause();
}
void SoundManager::ResumeAllPlayingSounds() {
    for (const Sources* list : {&sfxSources, &uiSources})
        for (const auto& source : *list) source->Resume();
}

float SoundManager::GetLenght(const std::string& name) const {
    const AudioConfigItem* sound = _soundData.GetAudioData(name);
    return sound ? sound->audioClip->Length() : 0;
}

// ---- Music

void SoundManager::MakeMusicFade(float volumeTo, std::function<void()> complete) {
    // The earlier fade ends first, or two of them would write the same volume.
    musicFade.Kill();
    musicFade = engine::Tween::Make<float>(
        musicSource.Get(), [source = musicSource] { return source->volume; },
        [source = musicSource](float volume) { source->volume = volume; }, volumeTo, musicTimeFading);
    // Unscaled, so the fade doesn't depend on the game's time scale. `complete` runs at its end,
    // which is how a track is changed or paused only once it is silent.
    musicFade.Ease(engine::Ease::Linear).Unscaled().Then(this, [complete = std::move(complete)] {
        if (complete) complete();
    });
}

// Needs `currentMusic` to be set, which both callers see to. It starts from silence and fades up
// to the track's own volume, either from the beginning or from where it was paused.
void SoundManager::StartMusic(bool anew) {
    musicSource->volume = 0;
    if (anew)
        musicSource->Play(currentMusic->audioClip);
    else
        musicSource->Resume();
    MakeMusicFade(currentMusic->volume);
}

void SoundManager::PlayMusic(const std::string& name) {
    const AudioConfigItem* music = _soundData.GetAudioData(name);
    if (!music) return;
    // A copy, because the item in `byName` may be gone by the time a fade ends or the music is
    // switched on again.
    currentMusic = *music;
    musicSource->loops = music->loop;
    // While music is off, the track is only remembered; SwitchMusic starts it later. A playing
    // track fades out first, and StartMusic reads `currentMusic` when that is done: at the default
    // 0.5 seconds for each fade, the new track reaches its full volume after about a second.
    if (!IsMusicOn())
        musicSource->clip = music->audioClip;
    else if (musicSource->IsPlaying())
        MakeMusicFade(0, [this] { StartMusic(true); });
    else
        StartMusic(true);
}

void SoundManager::StopPlayingMusic() {
    if (musicSource->IsPlaying()) MakeMusicFade(0, [this] { musicSource->Pause(); });
}

void SoundManager::ResumePlaingMusic() {
    // A paused track goes on from its place. One that was chosen while music was off was never
    // started, so it begins anew.
    if (!musicSource->IsPlaying() && currentMusic && IsMusicOn()) StartMusic(!musicSource->IsPaused());
}

// ---- Switches, which the older game's next save keeps

bool SoundManager::IsSoundOn() const { return OlderSettings().sound; }
bool SoundManager::IsMusicOn() const { return OlderSettings().music; }

void SoundManager::SwitchSound(bool soundEnable) {
    if (!soundEnable) StopAllPlayingSounds();
    OlderSettings().sound = soundEnable;
}

void SoundManager::SwitchMusic(bool musicEnable) {
    Log::Info(engine::Format("Music Value Change {0}", musicEnable));
    // Set before PlayMusic, which asks IsMusicOn and would otherwise only remember the track.
    // Switching on starts the current track from its beginning.
    OlderSettings().music = musicEnable;
    if (!musicEnable)
        StopPlayingMusic();
    else if (currentMusic)
        PlayMusic(currentMusic->Id());
}

// ---- The oldest one

void SoundManagerOld::OnCreated() {
    MonoSingleton::OnCreated();
    const Ref<engine::SoundSource> source = Object().GetOrAdd<engine::SoundSource>();
    // Silent at first; the fades raise it to `volume`.
    source->volume = 0;
    source->loops = true;
}
Ref<engine::SoundSource> SoundManagerOld::BackAudio() const { return Get<engine::SoundSource>(); }

void SoundManagerOld::PausedMusic(bool paused) {
    // Playing starts before the fade, so that the rise from silence can be heard.
    if (!paused) BackAudio()->Play();
    BackAudio()->FadeTo(paused ? 0 : volume, 0.5f, paused);
}
void SoundManagerOld::HalfVolumBackMusic(bool enable) {
    // `volume` is the level that later fades head for, so music paused after this comes back at
    // half as well.
    volume = enable ? 0.5f : 1;
    FadeMusic(true);
}

// ---- The front

namespace SoundController {

static Ref<SoundManager> manager;

void Init(const Ref<SoundManager>& soundManager) { manager = soundManager; }
const Ref<SoundManager>& Manager() { return manager; }
SoundManagerData* GetSoundData() { return manager ? &manager->Data() : nullptr; }

// Tells whether a call may go on to the manager. Calls without a name leave `checkInfo` empty and
// are stopped only by a missing manager.
static bool CheckProtection(const char* message, std::string_view checkInfo = {}) {
    if (!manager) Log::Info(std::string("SoundManager is null, call from ") + message);
    const bool isNone = manager && checkInfo == "none";
    if (isNone) Log::Info(std::string(message) + " none!");
    return manager && !isNone;
}
template <class T> static const std::string& NameOfSound(T value) {
    // The result is used without a check, so each value of the enum needs its name in Describe. It
    // runs even when there is no manager, as the name is an argument of CheckProtection.
    return *engine::TypeOf<T>().names().NameOf(int64_t(value));
}

void PlaySound(const std::string& name, TypeSounds type, bool loop) {
    if (CheckProtection("PlaySound", name)) manager->PlaySound(name, loop, type);
}
void PlaySound(SoundsUIName name, bool loop) {
    if (CheckProtection("PlaySound_ui", NameOfSound(name))) manager->PlaySound(NameOfSound(name), loop, TypeSounds::ui);
}
void PlaySound(SoundsSFXName name, bool loop) {
    if (CheckProtection("PlaySound_sfx", NameOfSound(name)))
        manager->PlaySound(NameOfSound(name), loop, TypeSounds::sfx);
}
void StopSound(SoundsUIName name) {
    if (CheckProtection("StopSound_ui", NameOfSound(name)))
        manager->StopPlayingSound(NameOfSound(name), TypeSounds::ui);
}
void StopSound(SoundsSFXName name) {
    if (CheckProtection("StopSound_sfx", NameOfSound(name)))
        manager->StopPlayingSound(NameOfSound(name), TypeSounds::sfx);
}
void PlayMusic(MusicName name) {
    if (CheckProtection("PlayMusic", NameOfSound(name))) manager->PlayMusic(NameOfSound(name));
}
// The name only matters when it is `none`; any other stops whatever music is playing.
void StopMusic(MusicName name) {
    if (CheckProtection("StopMusic", NameOfSound(name))) manager->StopPlayingMusic();
}

float GetLenght(SoundsUIName name) {
    return CheckProtection("GetLenght_ui", NameOfSound(name)) ? manager->GetLenght(NameOfSound(name)) : 0;
}
float GetLenght(SoundsSFXName name) {
    return CheckProtection("GetLenght_sfx", NameOfSound(name)) ? manager->GetLenght(NameOfSound(name)) : 0;
}
float GetLenght(MusicName name) {
    return CheckProtection("GetLenght_music", NameOfSound(name)) ? manager->GetLenght(NameOfSound(name)) : 0;
}

void StopAll() {
    if (CheckProtection("StopAll")) manager->StopAllPlayingSounds();
}
void PauseAll() {
    if (CheckProtection("PauseAll")) manager->PauseAllPlayingSounds();
}
void ResumeAll() {
    if (CheckProtection("ResumeAll")) manager->ResumeAllPlayingSounds();
}

// These two read the settings directly and so answer without a manager, while the switches below
// need one.
bool IsSoundOn() { return OlderSettings().sound; }
bool IsMusicOn() { return OlderSettings().music; }
void SwitchSound(bool on) {
    if (CheckProtection("SwitchSound")) manager->SwitchSound(on);
}
void SwitchMusic(bool on) {
    if (CheckProtection("SwitchMusic")) manager->SwitchMusic(on);
}

} // namespace SoundController
