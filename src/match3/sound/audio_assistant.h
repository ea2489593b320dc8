#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/sound/sound_source.h"
#include "match3/sound/sound_names.h"

class TileAudioFXData;

// The music of the levels, and the sounds of the game by their names. However many ask for a name at once, it sounds
// once in a twentieth of a second. Nobody learns whether anything was heard.
class AudioAssistant : public MonoSingleton<AudioAssistant> {
public:
    static void Describe(ClassInfo<AudioAssistant>& c);

    // ---- What it knows
    // The game's own sounds anew, once the bundle "audioresources" is there. Those of the pieces stay.
    void LoadSouds();
    void AddTileAudioFXSound(const TileAudioFXData& fxData);
    void LoadAudioClips(); // the music
    // From the bundle, else built in, else none.
    static Ref<engine::SoundClip> LoadAudioClipFromBundle(const std::string& clipName);
    static std::vector<Ref<engine::SoundClip>> LoadAudioClipsFromBundles(const std::vector<std::string>& clipNames);

    // ---- Sounds. Each plays once, after `delay` game seconds.
    void Shot(const std::string& clip, float delay = 0) { ShotHigher(clip, 0, delay); }
    void ShotHigher(const std::string& clip, float semitones, float delay = 0);
    // These three sound however often they are asked for.
    void Shot(const std::string& clipName, const std::string& bundleName, float delay);
    void ShotForced(const std::string& clip, float delay);
    void PlayDelayed(const Ref<engine::SoundClip>& clip, float delay);

    // ---- Music
    void PlayMusic(const std::string& track); // MENU_MUSIC_SOUND or FIELD_MUSIC_SOUND
    // Which tune MENU_MUSIC_SOUND plays: they go round, and where one would be heard twice running, the next begins.
    void SetMenuMusic(int number);
    void StopMusic();
    // Makes room for a jingle: out in `muteSpeed` seconds, silent for `muteDuration`, back in `unmuteSpeed`.
    void FadeMusic(float muteDuration, float muteSpeed, float unmuteSpeed);

    // ---- The player's switches, which the AudioManager keeps
    void SwitchSound(bool enable) { SetSoundMute(!enable); }
    void SwitchMusic(bool enable); // also goes on or pauses
    void SetMusicMute(bool mute) { music->muted = mute; }
    void SetSoundMute(bool mute) { sfx->muted = mute; }
    // Nearly silent, as while an advertisement plays.
    void Mute(bool value);

    void OnDisabled() override;

private:
    // Its clips are looked for when it is first played: by then they have been read beside the game.
    struct Sound {
        std::vector<std::string> assetNames;
        std::vector<Ref<engine::SoundClip>> clips;
        double quietUntil = 0;
    };
    Sound* Find(const std::string& name);
    Ref<engine::SoundClip> Pick(Sound& sound);
    void Play(const Ref<engine::SoundClip>& clip, float delay, float speed);
    Routine PlayLater(Ref<engine::SoundClip> clip, float delay, float speed);
    Routine Duck(float muteDuration, float muteSpeed, float unmuteSpeed);

    Ref<engine::SoundSource> music, sfx;
    std::vector<std::string> menuMusicNames, fieldMusicNames;
    std::vector<Ref<engine::SoundClip>> menuMusic, fieldMusic; // each takes turns
    std::unordered_map<std::string, Sound> data;
    float mixBufferClearDelay = 0.05f;
    float fullVolume = 1; // to which the music comes back
    uint32_t chance = 1;  // its own, so that a game goes the same way with and without sound
    RoutineHandle fadeRoutine;
};

// Shot, where there is an AudioAssistant; boards in tests have none.
void ShotSound(const std::string& clip, float delay = 0, float semitones = 0);
