/*
 * Keeps a list of sounds, each with its own place, fade and voice, and moves them on by the clock
 * in OnLateFrame, which tells the card only what has changed. At most one of them is marked as the
 * clip. A fade-out takes that mark away, so the old clip dies away as an ordinary sound while a
 * new one holds the mark. With `goesOn`, places are kept in `leftAt` under the clip's path, so
 * they have to be noted before `clip` changes.
 */
#include "engine/sound/sound_source.h"

#include "engine/base/clock.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_card.h"

namespace engine {

// Seconds. What takes turns dies away at its very end, and the next begins within half a frame of it: on the beat.
constexpr float LAST_OF_TURN = 0.05f, HALF_A_FRAME = 1 / 120.f;

void SoundSource::Describe(ClassInfo<SoundSource>& c) {
    c.Base<Component>();
    FIELDS(c, clip, volume, pitch, loops, plays, goesOn, group);
    METHODS(c, Stop);
}

// Points into `sounds`: any push or erase there makes it invalid.
SoundSource::Sound* SoundSource::Clip() {
    const auto at = std::find_if(sounds.begin(), sounds.end(), [](const Sound& s) { return s.isClip; });
    return at == sounds.end() ? nullptr : &*at;
}

// Half way through a cross fade both stand at sin(45°), about 0.71, and the squares of the two add
// up to 1.
float SoundSource::GainOf(const Sound& sound) const {
    // Two that cross stay as loud together as one.
    const float fade = std::sin(std::clamp(sound.fade, 0.f, 1.f) * Pi / 2);
    return muted ? 0 : volume * sound.scale * fade * Mixer::Volume(group) * Mixer::MasterVolume();
}

// Playing a clip that isn't in the list ends the turns without clearing the list.
bool SoundSource::TakesTurns() const { return turns.size() > 1 && std::ranges::count(turns, clip); }

// `gain` and `pitch` are noted as they are sent, since OnLateFrame compares with them to see
// whether the card needs a Change.
void SoundSource::Start(const Ref<SoundClip>& what, Sound sound) {
    if (!what || !IsActive()) return;
    sound.data = what->Data();
    sound.gain = GainOf(sound);
    sound.pitch = pitch;
    if (SoundCard* card = SoundCard::Get())
        sound.voice = card->Start(sound.data, sound.loops, sound.time, sound.gain, sound.pitch * sound.speed);
    sounds.push_back(std::move(sound));
}

// Leaves the entry in the list; the caller removes it.
void SoundSource::Silence(Sound& sound) {
    if (SoundCard* card = SoundCard::Get(); card && sound.voice) card->Stop(sound.voice);
}

void SoundSource::Remember() {
    const Sound* playing = goesOn && clip ? Clip() : nullptr;
    if (playing) leftAt[clip->AssetPath()] = playing->time;
}

void SoundSource::StopClip() {
    Remember();
    if (Sound* playing = Clip()) {
        Silence(*playing);
        sounds.erase(sounds.begin() + (playing - sounds.data()));
    }
}

// Resume comes first, or the new clip would stand still under the old pause. A clip that takes
// turns never loops by itself, whatever `loops` says, so that the next gets its turn.
void SoundSource::Play() {
    Resume();
    StopClip();
    Start(clip, {.loops = loops && !TakesTurns(), .isClip = true});
}

// The old clip is stopped while `clip` still names it, so its place is stored under the right
// path.
void SoundSource::Play(const Ref<SoundClip>& newClip) {
    StopClip();
    clip = newClip;
    Play();
}

void SoundSource::PlayOnce(const Ref<SoundClip>& sound, float scale, float speed) {
    Start(sound, {.scale = std::clamp(scale, 0.f, 2.f), .speed = speed});
}

// The upper 24 bits become a fraction from 0 to 1, and so a speed from 0.96 to about 1.04. The low
// bits of such a generator repeat too soon to be of use.
float SoundSource::Variety() {
    static uint32_t chance = 1; // not the game's, which journeys repeat
    chance = chance * 1664525u + 1013904223u;
    return 0.96f + 0.08f * float(chance >> 8) / float(1 << 24);
}

void SoundSource::CrossFade(const Ref<SoundClip>& newClip, float seconds) {
    Remember();
    const auto left = newClip ? leftAt.find(newClip->AssetPath()) : leftAt.end();
    const double from = left == leftAt.end() ? 0 : left->second;
    const bool isFirstNote = goesOn && from == 0 && sounds.empty(); // the first tune after a silence needs no fade
    if (seconds <= 0 || isFirstNote) return Play(newClip);
    // FadeOut cuts off at once while paused, so Resume has to come before it. `clip` changes only
    // after it, as it notes the old clip's place.
    Resume();
    FadeOut(seconds);
    clip = newClip;
    Start(clip, {.time = from, .fade = 0, .fadeSpeed = 1 / seconds, .loops = loops && !TakesTurns(), .isClip = true});
}

// Remember runs first, so that a clip playing now counts as left and is found again. With several
// left, the first in the list wins. An empty list fades to silence.
void SoundSource::TakeTurns(const std::vector<Ref<SoundClip>>& clips, float seconds) {
    Remember();
    turns = clips;
    std::erase_if(turns, [](const Ref<SoundClip>& each) { return !each; });
    const auto left = std::ranges::find_if(turns, [&](auto& each) { return leftAt.contains(each->AssetPath()); });
    CrossFade(turns.empty() ? Ref<SoundClip>() : left == turns.end() ? turns.front() : *left, seconds);
}

void SoundSource::NextTurn() {
    const auto now = std::ranges::find(turns, clip);
    StopClip();
    // It was heard to its end: a place kept here would make TakeTurns choose it again over the one
    // that follows.
    leftAt.erase(clip->AssetPath());
    clip = now + 1 == turns.end() ? turns.front() : *(now + 1);
    Start(clip, {.isClip = true});
}

// While paused no fade moves on, so the clip is cut off instead. The fade starts from where it
// stands: one that is only half faded in is gone after half of `seconds`.
void SoundSource::FadeOut(float seconds) {
    if (seconds <= 0 || paused) return StopClip();
    Remember();
    if (Sound* leaving = Clip()) {
        leaving->isClip = false;
        leaving->fadeSpeed = -1 / seconds;
    }
}

void SoundSource::FadeTo(float newVolume, float seconds, bool thenStop) {
    fadeTarget = newVolume;
    // From 1 to 0.25 in 3 seconds is 0.25 a second. With no time or no way to go it is 0, and the
    // volume is set at once.
    fadeSpeed = seconds > 0 ? std::abs(newVolume - volume) / seconds : 0;
    stopsAfterFade = thenStop;
    if (fadeSpeed > 0) return;
    volume = newVolume;
    if (thenStop) Stop();
}

void SoundSource::Pause() {
    if (std::exchange(paused, true)) return;
    if (SoundCard* card = SoundCard::Get())
        for (const Sound& sound : sounds) card->Pause(sound.voice, true);
}

void SoundSource::Resume() {
    if (!std::exchange(paused, false)) return;
    if (SoundCard* card = SoundCard::Get())
        for (const Sound& sound : sounds) card->Pause(sound.voice, false);
}

void SoundSource::Stop() {
    // Before the list is cleared, while the clip's place can still be read.
    Remember();
    for (Sound& sound : sounds) Silence(sound);
    sounds.clear();
    paused = false;
    fadeSpeed = 0;
}

float SoundSource::Time() const {
    const Sound* playing = const_cast<SoundSource*>(this)->Clip();
    return playing ? float(playing->time) : 0;
}

void SoundSource::SetTime(float seconds) {
    Sound* playing = Clip();
    if (!playing) return;
    // A copy, since StopClip erases the entry that `playing` points to.
    Sound again = *playing;
    StopClip();
    again.time = std::clamp(double(seconds), 0.0, again.data->Length());
    if (SoundCard* card = SoundCard::Get()) {
        again.voice = card->Start(again.data, again.loops, again.time, again.gain, again.pitch);
        if (paused) card->Pause(again.voice, true);
    }
    sounds.push_back(std::move(again));
}

void SoundSource::OnEnabled() {
    if (plays) Play();
}

void SoundSource::OnDisabled() { Stop(); }

void SoundSource::OnPause(bool goesToBackground) {
    inBackground = goesToBackground;
    if (SoundCard* card = SoundCard::Get()) card->PauseAll(inBackground);
}

// The volume fade comes before the check for a pause, so it goes on while paused; places and fades
// of single sounds don't.
void SoundSource::OnLateFrame() {
    const float seconds = Clock::UnscaledDelta();
    if (fadeSpeed > 0) {
        const float step = fadeSpeed * seconds, left = fadeTarget - volume;
        // The last step lands exactly on the target, which the comparison below relies on.
        volume = std::abs(left) <= step ? fadeTarget : volume + std::copysign(step, left);
        if (volume == fadeTarget) {
            fadeSpeed = 0;
            if (stopsAfterFade) return Stop();
        }
    }
    if (paused || inBackground) return;
    SoundCard* const card = SoundCard::Get();
    const bool takesTurns = TakesTurns();
    bool isOver = false;
    for (Sound& sound : sounds) {
        sound.time += seconds * pitch * sound.speed;
        sound.fade = std::min(sound.fade + sound.fadeSpeed * seconds, 1.f);
        const double length = sound.data->Length();
        if (takesTurns && sound.isClip) {
            // With 0.025 seconds left, the fade is at most 0.5.
            sound.fade = std::min(sound.fade, float(length - sound.time) / LAST_OF_TURN);
            isOver = sound.time >= length - HALF_A_FRAME;
        }
        // A length of 0 would make fmod give NaN.
        if (sound.loops && length > 0) sound.time = std::fmod(sound.time, length);
        const float gain = GainOf(sound);
        if (card && card->IsLost(sound.voice))
            sound.voice = card->Start(sound.data, sound.loops, sound.time, gain, pitch * sound.speed);
        // Compared with what was last sent, not with the last frame, so a slow fade adds up until
        // it is worth a call.
        if (card && (std::abs(gain - sound.gain) > 1e-4f || sound.pitch != pitch)) {
            sound.gain = gain;
            sound.pitch = pitch;
            card->Change(sound.voice, gain, pitch * sound.speed);
        }
    }
    std::erase_if(sounds, [](Sound& sound) {
        // The sign matters: a sound that begins to fade in is at 0, too. One that ran out isn't
        // silenced, as its voice frees itself.
        const bool faded = sound.fadeSpeed < 0 && sound.fade <= 0;
        if (faded) Silence(sound);
        return faded || (!sound.loops && sound.time >= sound.data->Length() - 1e-6);
    });
    // Only after the loops, because it erases from `sounds` and adds to it.
    if (isOver) NextTurn();
}

} // namespace engine
