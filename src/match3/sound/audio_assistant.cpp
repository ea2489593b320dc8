/*
 * Plays sounds by name and the music of two tracks. LoadSouds and AddTileAudioFXSound fill `data`,
 * which ties each name to clip names, and ShotHigher and ShotForced look a name up there, let Pick
 * choose and load a clip, and play it at once or from a routine after the delay. Until a name has
 * been added, asking for it plays nothing. Music goes through a source of its own: PlayMusic hands
 * it a list of clips, while FadeMusic, Mute and SwitchMusic work on its volume or stop and resume
 * it.
 */
#include "match3/sound/audio_assistant.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "match3/sound/tile_audio_fx_data.h"

using engine::SoundClip;

namespace {

namespace Names = Match3Engine::Constants;

constexpr std::string_view SOUNDS_BUNDLE = "audioresources";
constexpr int ITEM_FOUND_SOUNDS = 6;
constexpr float MUSIC_FADE = 0.6f; // seconds
// Heard so often that each time is a little different. They have no note of their own.
constexpr std::string_view COMMONEST[] = {Names::TILE_APPEAR_SOUND, Names::TILE_TAP_SOUND, Names::HO_TASK_CROSSOUT};

// One of its clips is played; without any, the clip of its own name.
struct GameSound {
    const char* name;
    std::vector<std::string> clips;
};
const GameSound GameSounds[] = {
    {Names::COINS_ADD_SOUND, {"CoinsAdd", "CoinsAdd2"}},
    {Names::COIN_ADD_SOUND, {"CoinAdd", "CoinAdd2", "CoinAdd3"}},
    {Names::KEY_ADD_SOUND},
    {Names::KEY_ADD_SOUND_2},
    {Names::SWAP_SUCCESS_SOUND},
    {Names::TILE_FALL_SOUND},
    {Names::TILE_TAP_SOUND},
    {Names::MATCH_FLY},
    {Names::YOU_WIN_SOUND, {"level_won"}},
    {Names::YOU_LOSE_SOUND, {"level_lost"}},
    {Names::SHUFFLE_SOUND},
    {Names::CANT_MOVE_SOUND},
    {Names::TILE_APPEAR_SOUND},
    {Names::AMAZING_SOUND},
    {Names::STEPS_OVER_SOUND},
    {Names::LEVEL_COMPLETE_SOUND},
    {Names::TILES_COLLECTED},
    {Names::RAINBOW_COLLECT_TILES_SOUND},
    {Names::RAINBOW_COLLECT_ENERGY_SOUND},
    {Names::TRANSPORTER_MOVE_SOUND},
    {Names::BROOM_USE_SOUND},
    {Names::HO_LOCKED_TAP},
    {Names::HO_UNLOCKED},
    {Names::HO_USE_BOOSTER_CLOCK},
    {Names::HO_USE_BOOSTER_FLASHLIGHT},
    {Names::HO_USE_BOOSTER_MAGNET},
    {Names::HO_USE_BOOSTER_RADAR},
    {Names::HO_TASK_CROSSOUT, {"HO_task_crossout", "HO_task_crossout2", "HO_task_crossout3"}},
    {Names::HO_WIN_COINS_COUNT},
    {Names::HO_MISSCLICK},
    {Names::HO_TIME_PENALTY},
    {Names::HO_CLOCK_RUNNING_OUT},
    {Names::DAY_FINISHED, {"day_done"}},
    {Names::NEW_DAY},
};

// An unknown name is logged in debug mode only; otherwise, or without settings, the request just
// ends.
void ComplainOf(const std::string& clip) {
    if (const auto settings = ResourceManager::GetGeneralSettings(); settings && settings->DebugMode)
        Log::Error("Clip do not preloaded from bundle: " + clip);
}

} // namespace

void AudioAssistant::Describe(ClassInfo<AudioAssistant>& c) {
    c.Base<Component>();
    FIELDS(c, music, sfx, menuMusicNames, fieldMusicNames, menuMusic, fieldMusic);
}

// Clearing the data drops the sounds of the pieces too, so LoadSouds and AddTileAudioFXSound must
// both run again before names are found.
void AudioAssistant::OnDisabled() {
    StopRoutines();
    data.clear();
}

// ---- What it knows

void AudioAssistant::LoadSouds() {
    // Loaded clips are dropped for the pieces' sounds as well, so that the next Pick looks in the
    // bundle again; their clip names stay.
    for (auto& [name, sound] : data) sound.clips.clear();
    for (const GameSound& sound : GameSounds)
        data[sound.name] = {sound.clips.empty() ? std::vector<std::string>{sound.name} : sound.clips};
    // Adds the names "ITEM_FOUND_0" to "ITEM_FOUND_5", each with a single clip of the same name.
    for (int i = 0; i < ITEM_FOUND_SOUNDS; ++i) {
        const std::string name = engine::Format(Names::ITEM_FOUND_GENERIC, i);
        data[name] = {{name}};
    }
}

void AudioAssistant::AddTileAudioFXSound(const TileAudioFXData& fxData) {
    // A name that is already known keeps its entry, so a piece that uses "CoinAdd" still gets its
    // three clips.
    for (const std::string* name :
         {&fxData.appear, &fxData.click, &fxData.match, &fxData.move, &fxData.crush, &fxData.collect})
        if (!name->empty() && !data.contains(*name)) data[*name] = {{*name}};
}

void AudioAssistant::LoadAudioClips() {
    // Only an empty list is filled, so the single tune that SetMenuMusic chose survives the call
    // from PlayMusic.
    if (menuMusic.empty()) menuMusic = LoadAudioClipsFromBundles(menuMusicNames);
    if (fieldMusic.empty()) fieldMusic = LoadAudioClipsFromBundles(fieldMusicNames);
}

Ref<SoundClip> AudioAssistant::LoadAudioClipFromBundle(const std::string& clipName) {
    const Ref<SoundClip> clip = engine::AssetStore::Get<SoundClip>(SOUNDS_BUNDLE, clipName);
    return clip ? clip : ResourceManager::GetResource<SoundClip>("Audio/Match3/" + clipName);
}

std::vector<Ref<SoundClip>> AudioAssistant::LoadAudioClipsFromBundles(const std::vector<std::string>& clipNames) {
    std::vector<Ref<SoundClip>> clips;
    // The result has one place for each name, in the same order; a clip found nowhere leaves a
    // null in its place.
    for (const std::string& name : clipNames) clips.push_back(LoadAudioClipFromBundle(name));
    return clips;
}

// ---- Sounds

AudioAssistant::Sound* AudioAssistant::Find(const std::string& name) {
    // The pointer holds while other names are added, but not after data.clear().
    const auto found = data.find(name);
    return found == data.end() ? nullptr : &found->second;
}

Ref<SoundClip> AudioAssistant::Pick(Sound& sound) {
    // Steps a small random generator that wraps at 32 bits. The index comes from the upper half,
    // since the low bits of such a sequence repeat quickly. From the initial 1 the first step
    // gives 1015568748, its upper half is 15496, and with three clips that picks index 1. The list
    // of names must not be empty; both methods that fill `data` put at least one in.
    chance = chance * 1664525u + 1013904223u;
    const size_t i = (chance >> 16) % sound.assetNames.size();
    sound.clips.resize(sound.assetNames.size());
    // A clip is kept once found; an empty place is looked up again whenever it is picked.
    if (!sound.clips[i]) sound.clips[i] = LoadAudioClipFromBundle(sound.assetNames[i]);
    return sound.clips[i];
}

void AudioAssistant::ShotHigher(const std::string& clip, float semitones, float delay) {
    if (sfx->muted || clip.empty()) return;
    Sound* const sound = Find(clip);
    if (!sound) return ComplainOf(clip);
    // The quiet time runs from the request, not from the delayed start, and on the unscaled clock.
    // After a request at 10.00 one at 10.03 is dropped, whatever its delay or pitch, and one at
    // 10.06 is played.
    if (Clock::UnscaledNow() < sound->quietUntil) return;
    sound->quietUntil = Clock::UnscaledNow() + mixBufferClearDelay;
    const float variety = std::ranges::count(COMMONEST, clip) ? engine::SoundSource::Variety() : 1;
    // Pitch is raised through playing speed: 12 semitones double it, -12 halve it, and 0 leaves it
    // at 1.
    Play(Pick(*sound), delay, std::exp2(semitones / 12) * variety);
}

void AudioAssistant::Shot(const std::string& clipName, const std::string& bundleName, float delay) {
    if (sfx->muted || clipName.empty()) return;
    // Looks in the given bundle only, without the built-in clips to fall back on.
    if (const Ref<SoundClip> clip = engine::AssetStore::Get<SoundClip>(bundleName, clipName))
        Play(clip, delay, 1);
    else
        ComplainOf(clipName);
}

// Neither checks nor sets quietUntil, so it does not hold back a later ShotHigher of the same
// name.
void AudioAssistant::ShotForced(const std::string& clip, float delay) {
    if (Sound* const sound = sfx->muted ? nullptr : Find(clip)) PlayDelayed(Pick(*sound), delay);
}

void AudioAssistant::PlayDelayed(const Ref<SoundClip>& clip, float delay) { StartRoutine(PlayLater(clip, delay, 1)); }

void AudioAssistant::Play(const Ref<SoundClip>& clip, float delay, float speed) {
    if (delay > 0)
        StartRoutine(PlayLater(clip, delay, speed));
    else
        sfx->PlayOnce(clip, 1, speed);
}

// Takes the clip by value, because the routine outlives the call and a reference could dangle
// during the wait.
Routine AudioAssistant::PlayLater(Ref<SoundClip> clip, float delay, float speed) {
    co_await Seconds(delay);
    sfx->PlayOnce(clip, 1, speed);
}

// The delay comes before the semitones here, the other way round from ShotHigher.
void ShotSound(const std::string& clip, float delay, float semitones) {
    if (AudioAssistant::HasInstance()) AudioAssistant::Instance()->ShotHigher(clip, semitones, delay);
}

// ---- Music

void AudioAssistant::PlayMusic(const std::string& track) {
    LoadAudioClips();
    // A running Duck has to stop before the volume is reset, or it would go on changing it.
    fadeRoutine.Stop();
    music->volume = fullVolume = 1;
    music->TakeTurns(track == Names::MENU_MUSIC_SOUND    ? menuMusic
                     : track == Names::FIELD_MUSIC_SOUND ? fieldMusic
                                                         : std::vector<Ref<SoundClip>>(),
                     MUSIC_FADE);
    // The track is handed over even while music is switched off, then faded out in no time.
    if (music->muted) music->FadeOut(0);
}

// With three tunes, number 2 means the third; if that is already set, 3 wraps round to the first.
// The list of names must not be empty. The choice reaches the source with the next PlayMusic.
void AudioAssistant::SetMenuMusic(int number) {
    const auto tune = [&](int i) {
        return std::vector{LoadAudioClipFromBundle(menuMusicNames[size_t(i) % menuMusicNames.size()])};
    };
    menuMusic = tune(menuMusic == tune(number) ? number + 1 : number);
}

void AudioAssistant::StopMusic() { music->FadeOut(0.4f); }

void AudioAssistant::FadeMusic(float muteDuration, float muteSpeed, float unmuteSpeed) {
    if (music->muted) return;
    fadeRoutine.Stop();
    // A new fade replaces the running one and starts from the volume reached so far.
    fadeRoutine = StartRoutine(Duck(muteDuration, muteSpeed, unmuteSpeed));
}

// By the unscaled clock, since the windows that ask for it may halt the game.
Routine AudioAssistant::Duck(float muteDuration, float muteSpeed, float unmuteSpeed) {
    // The "speeds" are durations: at 0.5 a frame of 0.02 seconds takes away 0.04, so full volume
    // is gone after half a second. The lower bound of a millisecond avoids dividing by zero, and
    // the clamp lets the loop end at exactly 0.
    while (music->volume > 0) {
        co_await NextFrame();
        music->volume = std::max(0.f, music->volume - Clock::UnscaledDelta() / std::max(muteSpeed, 1e-3f));
    }
    co_await UnscaledSeconds(muteDuration);
    // fullVolume is read anew in each frame, so a Mute during the fade changes where the music
    // comes back to.
    while (music->volume < fullVolume) {
        co_await NextFrame();
        music->volume = std::min(fullVolume, music->volume + Clock::UnscaledDelta() / std::max(unmuteSpeed, 1e-3f));
    }
}

void AudioAssistant::SwitchMusic(bool enable) {
    SetMusicMute(!enable);
    if (!enable)
        music->FadeOut(MUSIC_FADE);
    else if (!music->IsPlaying())
        music->CrossFade(music->clip, MUSIC_FADE);
}

// fullVolume changes too; otherwise a running Duck would bring the music back to full.
void AudioAssistant::Mute(bool value) { music->volume = sfx->volume = fullVolume = value ? 0.01f : 1; }
