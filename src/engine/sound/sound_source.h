#pragma once
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"

#include <map>

namespace engine {

// Plays a clip, and any number of short sounds over it. While it is disabled or its object inactive it is silent and
// drops what it is asked for. It keeps time by the clock, with or without a sound card.
class SoundSource : public Component {
public:
    static void Describe(ClassInfo<SoundSource>& c);

    Ref<SoundClip> clip;
    float volume = 1, pitch = 1;
    bool loops = false;
    bool muted = false; // it plays on unheard
    bool plays = false; // by itself when it becomes active
    bool goesOn = false; // CrossFade takes a clip up again where it was left, and not from its start
    std::string group;  // of the Mixer

    // From the start.
    void Play();
    void Play(const Ref<SoundClip>& newClip);
    // Beside what is playing, `scale` (up to 2) times as loud as the source, and `speed` times as fast and high.
    void PlayOnce(const Ref<SoundClip>& sound, float scale = 1, float speed = 1);
    // A speed close to 1, never the same twice running: for what is heard a thousand times.
    static float Variety();
    // Fades the clip out while the new one fades in.
    void CrossFade(const Ref<SoundClip>& newClip, float seconds);
    // The same with one of these: the one that was left, or else the first. Each is heard to its end, then the next.
    void TakeTurns(const std::vector<Ref<SoundClip>>& clips, float seconds);
    void FadeTo(float newVolume, float seconds, bool thenStop = false);
    // Stops the clip without cutting it off: what is left of it dies away, while the source is free for the next.
    void FadeOut(float seconds);
    void Pause(); // keeps its place
    void Resume();
    void Stop();

    // What only dies away doesn't count.
    bool IsPlaying() const {
        return !paused && std::ranges::any_of(sounds, [](auto& s) { return s.fadeSpeed >= 0; });
    }
    bool IsPaused() const { return paused; }
    int CountPlaying() const { return int(sounds.size()); }
    // Of the clip.
    float Time() const;
    void SetTime(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void OnPause(bool inBackground) override;

private:
    struct Sound {
        std::shared_ptr<const SoundData> data;
        double time = 0;
        float scale = 1, speed = 1;
        float fade = 1, fadeSpeed = 0; // a second
        bool loops = false, isClip = false;
        uint32_t voice = 0;
        float gain = 0, pitch = 0; // as the card knows them
    };
    Sound* Clip();
    void Remember();
    bool TakesTurns() const;
    void NextTurn();
    void Start(const Ref<SoundClip>& what, Sound sound);
    void StopClip();
    static void Silence(Sound& sound);
    float GainOf(const Sound& sound) const;

    std::vector<Sound> sounds;
    std::map<std::string, double> leftAt; // clips that are to go on
    std::vector<Ref<SoundClip>> turns;
    float fadeTarget = 1, fadeSpeed = 0;
    bool stopsAfterFade = false, paused = false, inBackground = false;
};

} // namespace engine
