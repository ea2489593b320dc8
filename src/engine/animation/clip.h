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
// An ease tells how a key is reached from the one before it; without one it is Linear.
class AnimationClip : public Asset {
public:
    struct Key {
        float time = 0;
        int count = 0; // of its numbers; 0: a text
        std::array<float, AnimatedField::MostNumbers> numbers{};
        std::string text;
        Ease ease = Ease::Linear;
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

    float time = 0;
    bool ended = false;

    // Looks up the objects again, since they may be others by now; then it stands at its start.
    void Restart();
    // Moves on and shows where it is. The player's `own` calls are added to the clip's. A looping clip never ends
    // unless it is told to run `once`.
    void Advance(float seconds, std::span<const AnimationCall> own = {}, bool once = false);
    void Show() const;
    // To its end at once; what it would still call is called.
    void Finish(std::span<const AnimationCall> own = {});

private:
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

} // namespace engine
