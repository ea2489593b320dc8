#pragma once
#include "core/singletons/mono_singleton.h"
#include "data/config/small_configs.h"
#include "engine/animation/tween.h"
#include "engine/sound/sound_source.h"

// The sounds of the older game, whose switches lie in its own settings. They go by the names of these values.

enum class TypeSounds { ui, sfx };
enum class SoundsUIName {
    Tap_button,
    Coins_refill,
    Coins_use,
    Energy_refill,
    Energy_use,
    Heavy_ren_item_set,
    Medium_ren_item_set,
    Small_ren_item_set,
    New_task_screen,
    Star_refill,
    Star_used,
    Tap_character,
    Tap_map_item,
    Tap_map_item_long_available,
    Tap_map_item_long_notavailable,
    Tap_renovation_variant,
    Task_manager_quest_done,
    Task_manager_quest_new,
    Tooltip_appear,
    Use_energy_item,
    Open_popup,
    none,
};
enum class SoundsSFXName {
    Item_found,
    Wrong_ho_tap,
    HO_clock,
    Item_task_found,
    Time_penalty,
    HO_time_is_up,
    Booster_lantern_charged,
    Use_booster_clock,
    Use_booster_radar,
    Use_booster_radar_items,
    Use_booster_three_keys,
    Use_booster_lantern,
    HO_win_score,
    HO_win_score_unite,
    HO_win_star_filling,
    HO_win_star_full,
    HO_lose,
    HO_win,
    none,
};
enum class MusicName { none, Music_Renovation, Music_HO };
void Describe(EnumNames<SoundsUIName>& names);
void Describe(EnumNames<SoundsSFXName>& names);
void Describe(EnumNames<MusicName>& names);

// Which clip a name stands for, and how loud it is.
class SoundManagerData {
public:
    static void Describe(ClassInfo<SoundManagerData>& c) { FIELDS(c, _config); }
    void LoadAudioClips(); // the built-in list, unless there is another
    const AudioConfigItem* GetAudioData(const std::string& clipName) const; // null, with an error line, when unknown
    void AddAudioData(const std::vector<AudioConfigItem>& configItems);

private:
    void InitConfigDict();
    Ref<AudioConfig> _config;
    OrderedMap<std::string, AudioConfigItem> byName; // the later of two counts
};

// Plays them: a few sources for each type, of which the first is cut off when all are busy, and one for the music,
// which fades. There is one, which outlives its scene; SoundController speaks to it.
class SoundManager : public Component {
public:
    static void Describe(ClassInfo<SoundManager>& c);
    SoundManagerData& Data() { return _soundData; }

    void PlaySound(const std::string& name, bool loop, TypeSounds type);
    void StopPlayingSound(const std::string& name, TypeSounds type);
    void StopAllPlayingSounds();
    void PauseAllPlayingSounds();
    void ResumeAllPlayingSounds();
    float GetLenght(const std::string& name) const; // seconds

    void PlayMusic(const std::string& name);
    void StopPlayingMusic(); // it keeps its place
    void ResumePlaingMusic();

    bool IsSoundOn() const;
    bool IsMusicOn() const;
    void SwitchSound(bool soundEnable);
    void SwitchMusic(bool musicEnable);

    void OnCreated() override;

private:
    using Sources = std::vector<Ref<engine::SoundSource>>;
    Sources& SourcesOf(TypeSounds type) { return type == TypeSounds::sfx ? sfxSources : uiSources; }
    Ref<engine::SoundSource> GetAudioSource(Sources& list);
    void MakeMusicFade(float volumeTo, std::function<void()> complete = {});
    void StartMusic(bool anew);

    float musicTimeFading = 0.5f;
    int maxCountSourceInList = 3;
    SoundManagerData _soundData;
    Sources uiSources, sfxSources;
    Ref<engine::SoundSource> musicSource;
    engine::Tween musicFade;
    std::optional<AudioConfigItem> currentMusic;
};

// What played music before it: a single source.
class SoundManagerOld : public MonoSingleton<SoundManagerOld> {
public:
    Ref<engine::SoundSource> BackAudio() const;
    bool IsBackMusicOn() const { return BackAudio()->IsPlaying(); }
    void PausedMusic(bool paused);
    void FadeMusic(bool enable) { BackAudio()->FadeTo(enable ? volume : 0, 0.7f); }
    void HalfVolumBackMusic(bool enable);
    void TurnMusic() { BackAudio()->volume = 0.5f; }
    void ResetVolumeMusic() { volume = 1; }
    void OnCreated() override;

private:
    float volume = 1;
};

// Where the older game asks for its sounds. Without a manager, and for the name `none`, nothing happens but a line in
// the log.
namespace SoundController {
void Init(const Ref<SoundManager>& soundManager);
const Ref<SoundManager>& Manager(); // or none
SoundManagerData* GetSoundData();   // or null

void PlaySound(const std::string& name, TypeSounds type, bool loop);
void PlaySound(SoundsUIName name, bool loop = false);
void PlaySound(SoundsSFXName name, bool loop = false);
void StopSound(SoundsUIName name);
void StopSound(SoundsSFXName name);
void PlayMusic(MusicName name);
void StopMusic(MusicName name);
float GetLenght(SoundsUIName name);
float GetLenght(SoundsSFXName name);
float GetLenght(MusicName name);
void StopAll();
void PauseAll();
void ResumeAll();
bool IsSoundOn(); // as its settings say
bool IsMusicOn();
void SwitchSound(bool on);
void SwitchMusic(bool on);
} // namespace SoundController
