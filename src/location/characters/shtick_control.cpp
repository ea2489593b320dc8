/*
 * Moves a flat figure about the interface and plays random animations while it stands. A walk
 * stops the idle routine, turns the figure, slides it to its place and starts the routine again on
 * arrival, so the two don't compete for the animator.
 */
#include "location/characters/shtick_control.h"

#include "data/collections/enumerable.h"
#include "engine/animation/animator.h"
#include "engine/ui/rect_transform.h"

void ShtickControl::Describe(ClassInfo<ShtickControl>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    FIELDS(c, animator, animsToPlay, boolAnimsToPlay, rotDuration);
}

engine::RectTransform& ShtickControl::GetRectTr() const { return *engine::RectTransform::Of(&Object()); }

void ShtickControl::MoveShtickImmediately(Vector2 pos) { GetRectTr().SetAnchoredPosition(pos); }

// It is flat: it looks to the right unless it goes to the left.
engine::Tween ShtickControl::Face(float side) {
    // The size is taken from Y because X changes during a turn. Even if one is cut short, a Y of
    // 1.2 still leads to an X of 1.2 or -1.2.
    return engine::Tween::Scale(&Object(), side * std::abs(Object().LocalScale().y), rotDuration).Only(engine::Axis::X);
}

void ShtickControl::MoveShtick(Vector2 pos, float duration) {
    StopShtickAI();
    // Without this, an unfinished walk would go on pulling the figure to its old goal.
    walk.Kill();
    walk = engine::Tween::Sequence()
               .Append(Face(pos.x < GetRectTr().AnchoredPosition().x ? -1 : 1))
               .Call(this, [this] { animator->SetFloat(FORWARD, 2); })
               .Append(engine::Tween::MoveAnchored(&GetRectTr(), pos, duration))
               .Call(this,
                     [this] {
                         animator->SetFloat(FORWARD, 0);
                         PlayShtickAI();
                     })
               .Append(Face(1))
               .Target(&Object());
}

void ShtickControl::PlayShtickAI() {
    // Stopped first, so that calling this twice doesn't leave two routines running.
    StopShtickAI();
    if (IsActive()) StartRoutine(Fidget());
}

Routine ShtickControl::Fidget() {
    for (;;) {
        // A draw above 3 plays a trigger for its own length; otherwise a flag is held on for 5
        // seconds.
        const bool once = Random::Range(0, 10) > 3;
        co_await Seconds(Random::Range(2, 7));
        const std::vector<std::string>& names = once ? animsToPlay : boolAnimsToPlay;
        const std::string name = names.empty() ? std::string() : IEnumerableExtentions::PickRandom(names);
        if (once) {
            const float length = PlayTriggerAnimation(name);
            co_await Seconds(length);
        } else {
            PlayBoolAnimation(name, true);
            co_await Seconds(5);
            PlayBoolAnimation(name, false);
        }
        co_await Seconds(Random::Range(2, 5));
    }
}

void ShtickControl::PlayBoolAnimation(const std::string& name, bool isPlay) { animator->SetBool(name, isPlay); }

float ShtickControl::PlayTriggerAnimation(const std::string& name) {
    // An unknown name yields a length of 0, so the routine goes straight on to its next pause.
    if (!animator->HasParameter(name)) return 0;
    animator->SetTrigger(name);
    return animator->StateLength();
}
