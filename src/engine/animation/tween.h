#pragma once
#include "engine/animation/curve.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/scene/routine.h"

#include <cstring>

namespace engine {

class CanvasGroup;
class FadeGroup;
class Figure;
class Graphic;
class Image;
class RectTransform;
class SceneObject;
class ScrollRect;
class Slider;
class SpriteRenderer;
class Text;

enum class Axis : uint8_t { X = 1, Y = 2, Z = 4, XY = 3, Alpha = 8, All = 15 };
enum class Turn : uint8_t {
    Shortest, // to these angles by the nearer way
    Full,     // as written: 720 are two turns
    Added,    // by these angles
};
enum class Loop : uint8_t {
    Again,
    BackAndForth,
    Onwards, // each run starts where the last one ended
};
enum class PathKind : uint8_t { Curved, Straight };
void Describe(EnumNames<Axis>& e);
void Describe(EnumNames<Turn>& e);
void Describe(EnumNames<Loop>& e);
void Describe(EnumNames<PathKind>& e);

// What a tween can change: one to four numbers.
template <class T>
concept Tweened =
    std::same_as<T, float> || std::same_as<T, Vector2> || std::same_as<T, Vector3> || std::same_as<T, Color>;

// A change over time, and a handle on it:
//     Tween::Scale(icon, 1.2f, 0.3f).Ease(Ease::OutBack).Then(this, &Badge::OnGrown);
// It starts by itself, from the values that it finds then. Where two change the same thing, the one made later wins. It
// ends quietly when its target is destroyed. A tween that has ended is dead, unless Keep was asked for: its handle may
// still be used, and does nothing.
class Tween {
public:
    Tween() = default;

    // ---- Placement. These belong to the object: Tween::Kill(object) ends them.
    static Tween Move(const Ref<SceneObject>& object, Vector3 to, float seconds); // in the world
    static Tween MoveLocal(const Ref<SceneObject>& object, Vector3 to, float seconds);
    static Tween Scale(const Ref<SceneObject>& object, Vector3 to, float seconds);
    static Tween Scale(const Ref<SceneObject>& object, float to, float seconds) {
        return Scale(object, Vector3(to, to, to), seconds);
    }
    static Tween Rotate(const Ref<SceneObject>& object, Vector3 to, float seconds, Turn turn = Turn::Shortest);
    static Tween RotateLocal(const Ref<SceneObject>& object, Vector3 to, float seconds, Turn turn = Turn::Shortest);
    // Through all points, starting where the object is, at an even speed before easing.
    static Tween Path(const Ref<SceneObject>& object, std::vector<Vector3> points, float seconds,
                      PathKind kind = PathKind::Curved, bool local = false);
    // Out and back again, swinging less and less. `elasticity` 0 never swings to the other side.
    // `vibrato` counts the swings of a second.
    static Tween PunchPosition(const Ref<SceneObject>& object, Vector3 by, float seconds, int vibrato = 10,
                               float elasticity = 1) {
        return Punch(MoveLocal(object, by, seconds), seconds, vibrato, elasticity);
    }
    static Tween PunchScale(const Ref<SceneObject>& object, Vector3 by, float seconds, int vibrato = 10,
                            float elasticity = 1) {
        return Punch(Scale(object, by, seconds), seconds, vibrato, elasticity);
    }
    static Tween PunchRotation(const Ref<SceneObject>& object, Vector3 by, float seconds, int vibrato = 10,
                               float elasticity = 1) {
        return Punch(RotateLocal(object, by, seconds, Turn::Full), seconds, vibrato, elasticity);
    }

    // ---- Rectangles. These belong to the object too.
    static Tween MoveAnchored(const Ref<RectTransform>& rect, Vector2 to, float seconds);
    static Tween Resize(const Ref<RectTransform>& rect, Vector2 to, float seconds);

    // ---- Everything else. These belong to the component that they change.
    static Tween Tint(const Ref<Graphic>& graphic, Color to, float seconds);
    static Tween Tint(const Ref<SpriteRenderer>& sprite, Color to, float seconds);
    static Tween Tint(const Ref<Figure>& figure, Color to, float seconds);
    // Only how opaque it is.
    static Tween Fade(const Ref<Graphic>& graphic, float to, float seconds);
    static Tween Fade(const Ref<SpriteRenderer>& sprite, float to, float seconds);
    static Tween Fade(const Ref<Figure>& figure, float to, float seconds);
    static Tween Fade(const Ref<CanvasGroup>& group, float to, float seconds);
    static Tween Fade(const Ref<FadeGroup>& group, float to, float seconds);
    static Tween Fill(const Ref<Image>& image, float to, float seconds);
    static Tween Slide(const Ref<Slider>& slider, float to, float seconds);
    static Tween Scroll(const Ref<ScrollRect>& list, Vector2 to, float seconds); // see NormalizedPosition
    // Writes the text letter by letter, without moving those that are there.
    static Tween Reveal(const Ref<Text>& text, float seconds);
    // Tween::Property(bar, &Slider::Value, &Slider::SetValue, 1.f, 0.5f)
    template <class P, class G, class S, Tweened V>
    static Tween Property(const P& of, G getter, S setter, V to, float seconds) {
        auto* target = &*of;
        return Make<V>(
            target, [target, getter] { return V(std::invoke(getter, *target)); },
            [target, setter](V value) { std::invoke(setter, *target, value); }, to, seconds);
    }
    // Anything that can be read and written; it lives as long as `target`, or for ever with none.
    template <Tweened V>
    static Tween Make(const Watched* target, std::function<V()> get, std::function<void(V)> set, V to, float seconds) {
        constexpr int count = sizeof(V) / sizeof(float);
        return Make(
            target, count,
            [get = std::move(get)](float* into) {
                const V value = get();
                std::memcpy(into, &value, sizeof value);
            },
            [set = std::move(set)](const float* from) {
                V value;
                std::memcpy(static_cast<void*>(&value), from, sizeof value);
                set(value);
            },
            reinterpret_cast<const float*>(&to), seconds);
    }
    // A number on its way; `step` is told each value.
    static Tween Number(float from, float to, float seconds, std::function<void(float)> step);

    // ---- How it goes. Each gives the tween back, so that they can be written in a row.
    const Tween& Delay(float seconds) const;
    const Tween& Ease(engine::Ease ease) const;
    const Tween& Ease(Curve curve) const;
    const Tween& Ease(engine::Ease ease, const Curve& custom) const; // the curve only counts for Ease::Custom
    const Tween& Loops(int count, Loop kind = Loop::Again) const;    // -1: for ever
    const Tween& Relative() const;                                   // the values are added to where it starts
    template <Tweened V> const Tween& From(V start) const {          // and puts it there at once
        return From(reinterpret_cast<const float*>(&start), sizeof(V) / sizeof(float));
    }
    const Tween& Only(Axis axes) const; // leaves the others to whoever moves them
    const Tween& WholeSteps() const;    // only whole numbers
    const Tween& Speed(float factor) const;
    const Tween& Unscaled() const; // by the clock that no game speed changes
    const Tween& Paused() const;   // until Play
    const Tween& Keep() const;     // can be restarted after its end
    const Tween& Id(std::string id) const;
    const Tween& Target(const Watched* target) const;

    // ---- Hooks. Setting one again replaces it.
    const Tween& OnStart(Action<> call) const;       // after the delay
    const Tween& OnUpdate(Action<> call) const;      // after each step
    const Tween& OnWaypoint(Action<int> call) const; // of a path: 0 when it departs, then each point reached
    const Tween& Then(Action<> call) const;          // when it has come to its end; not when it was killed
    const Tween& Finally(Action<> call) const;       // once, however it ends: for what somebody waits for
    template <class T, class F> const Tween& OnStart(T* object, F call) const {
        return OnStart(Action<>(object, call));
    }
    template <class T, class F> const Tween& OnUpdate(T* object, F call) const {
        return OnUpdate(Action<>(object, call));
    }
    template <class T, class F> const Tween& Then(T* object, F call) const { return Then(Action<>(object, call)); }
    template <class T, class F> const Tween& Finally(T* object, F call) const {
        return Finally(Action<>(object, call));
    }

    // ---- Sequences: tweens one after another, or together, put in before it begins. They belong to the sequence from
    // then on; their delays count as a part of it.
    static Tween Sequence();
    const Tween& Append(const Tween& tween) const;
    const Tween& Join(const Tween& tween) const; // together with the one appended last
    const Tween& Insert(double at, const Tween& tween) const;
    const Tween& Wait(float seconds) const;
    const Tween& WaitFirst(float seconds) const; // moves all that is there back
    const Tween& Call(Action<> call) const;      // after what was appended so far
    const Tween& CallAt(double at, Action<> call) const;
    template <class T, class F> const Tween& Call(T* object, F call) const { return Call(Action<>(object, call)); }

    // ---- Control
    void Play() const;
    void PlayBackwards() const; // from where it is
    void Stop() const;          // until Play
    void Rewind() const;        // to the start, and stands there
    void Restart(bool withDelay = true) const;
    // To the end at once, without the calls inside a sequence. One that loops for ever stays as it is.
    void Complete() const { Finish(false); }
    void CompleteWithCalls() const { Finish(true); }
    void Kill() const;
    void GoTo(double seconds) const;
    // From where it is now to another end, in `seconds` or as long as before.
    template <Tweened V> void Retarget(V to, float seconds = -1) const {
        Retarget(reinterpret_cast<const float*>(&to), sizeof(V) / sizeof(float), seconds);
    }

    bool IsAlive() const;
    bool IsPlaying() const;  // also while it waits for its delay
    bool HasEnded() const;   // by itself or by others
    double Duration() const; // of all loops, without its own delay; infinite when endless
    double Elapsed() const;  // 0 when dead
    float Progress() const;  // 0 to 1 over all loops; of one that loops for ever: of this run
    bool IsEndless() const;
    explicit operator bool() const { return IsAlive(); }
    friend bool operator==(const Tween& a, const Tween& b) { return a.state == b.state; }

    // ---- All tweens of a target, or those with an id on an object and its components. They answer how many there
    // were.
    static int Kill(const Ref<Watched>& target);
    static int Complete(const Ref<Watched>& target);
    static int Kill(const Ref<SceneObject>& object, std::string_view id);
    static int Complete(const Ref<SceneObject>& object, std::string_view id);
    static int Restart(const Ref<SceneObject>& object, std::string_view id);
    static bool IsPlaying(const Ref<Watched>& target);
    static bool IsPlaying(const Ref<SceneObject>& object, std::string_view id);
    static int CountPlaying();

    // One step of all tweens by the clocks, in the frame's animation phase.
    static void AdvanceAll();
    // Forgets them all, between frames.
    static void Clear();

private:
    friend struct AuthoredTween;
    struct State;
    struct Values;
    struct Way;
    struct Row;
    explicit Tween(std::shared_ptr<State> s) : state(std::move(s)) {}
    static Tween Add(std::shared_ptr<State> s, const Watched* target, float seconds);
    static Tween Make(const Watched* target, int count, std::function<void(float*)> get,
                      std::function<void(const float*)> set, const float* to, float seconds);
    static Tween Punch(Tween tween, float seconds, int swings, float elasticity);
    template <class F> static int Each(const Ref<Watched>& target, F&& act);
    template <class F> static int Each(const Ref<SceneObject>& object, std::string_view id, F&& act);
    const Tween& From(const float* start, int count) const;
    void StartAt(const float* start) const; // puts nothing there yet
    void Finish(bool withInnerCalls) const;
    void Retarget(const float* to, int count, float seconds) const;
    const Tween& Put(double at, const std::shared_ptr<State>& tween, Action<> call) const;
    Values* AsValues() const;
    Row* AsRow() const;

    std::shared_ptr<State> state;
    static std::vector<std::shared_ptr<State>> all; // in the order in which they were made
};

// For routines: co_await Ended(Tween::Scale(icon, 1, 0.3f));
inline auto Ended(const Tween& tween) {
    const auto isOver = [tween] { return tween.HasEnded(); };
    return Until(isOver);
}

} // namespace engine
