#pragma once
#include "engine/animation/clip.h"

namespace engine {

// A figure made of pictures that move on each other, and its clips.
//     <figure>
//         <body><SpriteRenderer name="torso" sprite="heroine/torso">...</SpriteRenderer></body>
//         <clip name="idle" loops="true">...</clip>
//         <clips of="gardenscene/walker"/>
//     </figure>
// `clips` takes those of another figure, or a single one that has a file of its own; its own go before them.
class FigureData : public Asset {
public:
    // Null (and an error line) if it is broken.
    static std::unique_ptr<FigureData> Read(std::string_view xml, std::string_view file);

    std::unique_ptr<SceneObject> body;
    std::vector<std::unique_ptr<AnimationClip>> clips;
    std::vector<Ref<AnimationClip>> sharedClips;

    Ref<AnimationClip> Find(std::string_view name) const;
    // Of a clip; 1 if it has none of that name, so that nobody who waits for it waits too short.
    float Duration(std::string_view name) const;
};

// Shows a figure below its object, in a scene or on a canvas. An animation that the figure doesn't have leaves it at
// rest.
class Figure : public Animated {
public:
    static void Describe(ClassInfo<Figure>& c);

    Ref<FigureData> data;
    std::string animation; // that it starts with; empty = at rest
    bool loops = true;
    float mix = 0.15f;             // seconds in which one animation passes into the next
    std::vector<std::string> over; // loop over the others from the start: "blink"
    bool startsAnywhere = false;   // looping animations do, so that a crowd doesn't move in step

    // Another figure, from the start. None unloads it.
    void SetData(const Ref<FigureData>& newData, std::string startWith = {}, bool itLoops = true);
    // Builds it anew, at rest, and starts its first animation.
    void Initialize();

    void SetAnimation(std::string_view name, bool itLoops);
    // After the current one, or after its current round.
    void AddAnimation(std::string_view name, bool itLoops);
    void Rest();
    // Beside the current animation and whichever follow it; where both move the same, this one counts. One that doesn't
    // loop leaves by itself.
    void PlayOver(std::string_view name, bool itLoops);
    void StopOver(std::string_view name);
    bool IsPlayingOver(std::string_view name) const;
    const std::string& Current() const { return current; }
    bool IsPlaying() const { return !run.ended; }
    float Duration(std::string_view name) const { return data ? data->Duration(name) : 1; }

    Color GetColor() const { return color; }
    void SetColor(Color tint); // over the colours of its pictures

    // One step now, outside the frame's own.
    void Update(float seconds) { Animate(seconds); }
    void Animate(float seconds) override;
    void OnCreated() override;

private:
    struct OwnColor {
        AnimatedField field;
        Color color;
    };
    ClipRun Begin(std::string_view name, bool itLoops);
    void Tint() const;

    Color color;
    Ref<SceneObject> body;
    std::vector<OwnColor> colors;
    std::vector<std::pair<std::string, bool>> queue;
    std::string current;
    bool currentLoops = false;
    ClipRun run;
    std::vector<ClipRun> overRuns;
    Blend blend;
};

} // namespace engine
