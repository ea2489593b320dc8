#pragma once
#include "engine/animation/animated.h"
#include "engine/animation/animated_field.h"
#include "engine/animation/curve.h"
#include "engine/assets/asset.h"

namespace pugi {
class xml_node;
}

namespace engine {

// A recorded movement: fields of an object and of those below it, by time, and operations that are called on the way.
//     <clip length="0.4" loops="false">
//         <track field="scale" keys="0: 0; 0.25: 1.1 OutBack; 0.4: 1"/>
//         <track of="art/eyes" field="sprite" keys="0: girl/open; 0.3: girl/closed"/>
//         <event time="0.4" call="OnShown"/>
//     </clip>
// An ease tells how a key is reached from the one before it; without one it is Linear. `Switch` in its place jumps at
// the key's time, as texts and what is on or off always do.
class AnimationClip : public Asset {
public:
    struct Key {
        float time = 0;
        int count = 0; // of its numbers; 0: a text
        std::array<float, AnimatedField::MostNumbers> numbers{};
        std::string text;
        Ease ease = Ease::Linear;
        bool switches = false;
    };
    struct Track {
        std::string of, field; // the path of the object, empty for the player's own
        std::vector<Key> keys;
        // What it moves: `of` from here on, or anywhere below.
        Ref<SceneObject> Find(SceneObject& root) const;
    };

    // Null (and an error line) if it is broken.
    static std::unique_ptr<AnimationClip> Read(std::string_view xml, std::string_view file);
    static std::unique_ptr<AnimationClip> Read(const pugi::xml_node& element, std::string_view file);

    std::string name; // where it is a part of something; else its asset's name counts
    float length = 0;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<AnimationCall> calls; // by time

    std::string_view Name() const;
};

// A clip that moves the objects below a component's own.
class ClipRun {
public:
    ClipRun() = default;
    // `own` calls are those that name the clip, or what it is played as.
    ClipRun(const Ref<AnimationClip>& clip, const Component& player, std::string_view playedAs = {});
    const Ref<AnimationClip>& GetClip() const { return clip; }

    // For runs that nobody looks at: clips take their time and make their calls, but move nothing.
    static inline bool unseen = false;

    float time = 0;
    bool ended = false;
    bool once = false; // also if its clip loops

    // Looks up the objects again, since they may be others by now; then it stands at its start.
    void Restart();
    // Somewhere in its clip; what it would have called up to there is left out.
    void SkipAtRandom();
    // Moves on and shows where it is. The player's `own` calls are added to the clip's. A looping clip never ends
    // unless this is its `lastRound`.
    void Advance(float seconds, std::span<const AnimationCall> own = {}, bool lastRound = false);
    void Show() const;
    // To its end at once; what it would still call is called.
    void Finish(std::span<const AnimationCall> own = {});

private:
    friend class Blend;
    void CallBetween(float from, float to, std::span<const AnimationCall> own) const;

    Ref<AnimationClip> clip;
    const Component* player = nullptr; // owns this
    std::string playedAs;
    struct Target {
        AnimatedField field;
        mutable const AnimationClip::Key* shown = nullptr; // of texts: they are only set when they change
    };
    std::vector<Target> targets; // one for each track
    bool fresh = true;           // what is called at 0 is still to come
};

// Lets one clip pass into the next. It knows where the fields that clips have moved lie at rest, so that what only the
// clip before moved goes back there.
class Blend {
public:
    // From the pose as it is now, before `next` has shown anything.
    void Begin(const ClipRun& next, float seconds);
    bool IsOver() const { return passed >= length; }
    // Goes on and shows the pose; later runs lie over earlier ones.
    void Show(float seconds, const ClipRun& run, std::span<const ClipRun> over = {});

private:
    using Numbers = std::array<float, AnimatedField::MostNumbers>;
    struct Value {
        AnimatedField field;
        Numbers rest{}, leaving{};
    };
    void ToRest(size_t count) const;

    std::vector<Value> values;
    float passed = 0, length = 0;
};

} // namespace engine
