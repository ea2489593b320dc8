#pragma once
#include "engine/animation/clip.h"

namespace engine {

// Plays clips by name, one at a time. A name that it doesn't have is no failure: it plays nothing and has length 0, and
// what its `events` would call is called at once; so it is when the object is inactive.
//     <ClipPlayer name="card" clips="base_ui/card_open;base_ui/card_idle" start="card_idle">
//         <events><event of="card_open" time="0.3" call="OnOpened"/></events>
class ClipPlayer : public Animated {
public:
    static void Describe(ClassInfo<ClipPlayer>& c);

    std::vector<Ref<AnimationClip>> clips;
    std::vector<AnimationCall> events; // besides the clips' own
    std::string start;                 // plays each time the object becomes active
    // Seconds in which one clip passes into the next, while what only the one before moved goes back to rest. With 0
    // the next one begins at once, and what it doesn't move stays as it is.
    float mix = 0;
    bool startsAnywhere = false; // looping clips do, so that many of a kind don't move in step

    // Puts a clip under a name, in the place of the one that has it.
    void Add(std::string_view name, const Ref<AnimationClip>& clip);
    bool Has(std::string_view name) const { return bool(Find(name)); }
    float Length(std::string_view name) const;
    std::vector<std::string_view> Names() const;

    // At once; what was queued is forgotten. One that is playing already goes on. Without a name: `start`.
    bool Play(std::string_view name);
    bool Play() { return Play(start); }
    // After the current one, or after its current round.
    void Queue(std::string_view name);
    // The pose stays as it is.
    void Stop();
    void Stop(std::string_view name) {
        if (IsPlaying(name)) Stop();
    }
    // The current clip, at its first or last moment; it stops there.
    void Rewind();
    void Finish();

    bool IsPlaying() const { return playing; }
    bool IsPlaying(std::string_view name) const { return playing && (name.empty() || current == name); }
    const std::string& Current() const { return current; } // the one played last
    float Time() const { return run.time; }
    // Shows it as it is then, playing or not.
    void SetTime(float seconds);
    // The same for any of its clips, without playing it. Past its length: its end.
    void Show(std::string_view name, float seconds);
    // Of the current clip, until another one plays.
    void SetClipSpeed(float factor) { clipSpeed = factor; }

    void Animate(float seconds) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Named {
        std::string name;
        Ref<AnimationClip> clip;
    };
    Ref<AnimationClip> Find(std::string_view name) const;
    void PlayByName(std::string name) { Play(name); }
    void QueueByName(std::string name) { Queue(name); }

    std::vector<Named> added;
    std::vector<std::string> queue;
    std::string current;
    ClipRun run;
    Blend blend;
    float clipSpeed = 1;
    bool playing = false;
    int64_t since = -1; // the frame in which the clip began: time counts from the next one on
};
extern template const Class& ClassOf<ClipPlayer>();

} // namespace engine
