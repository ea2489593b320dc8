/*
 * Turns the tweens written in a layout into live ones and steers them by id. OnCreated makes one
 * for each entry, in the same order, so an index into made also finds the entry in tweens; the
 * lookups by id rest on that. A change to the entries reaches the live tweens through Renew.
 */
#include "engine/animation/tweens.h"

#include "engine/animation/animated_field.h"
#include "engine/base/log.h"

namespace engine {

void AuthoredTween::Describe(ClassInfo<AuthoredTween>& c) {
    FIELDS(c, id, target, field, from, to, seconds, delay, ease, curve, loops, loop, relative, unscaled, plays, onStart,
           onEnd);
}

Tween AuthoredTween::Make(const Component& owner) const {
    SceneObject& object = target ? *target : owner.Object();
    const AnimatedField changed(object, field);
    float end[4], start[4];
    int given = ParseNumbers(to, end);
    // The empty tween returned here still takes its place in made, which keeps the indexes
    // matching.
    if (!changed.Count() || !given) {
        Log::Error(owner.LogName() + ": can't tween " + field + " to " + to);
        return {};
    }
    if (given == 1) std::fill_n(end + 1, 3, end[0]); // one number serves for all
    // For a field of three parts, "2" sets all three to 2, while "2 5" drives the first two alone.
    const int count = given == 1 ? changed.Count() : std::min(given, changed.Count());
    const Tween tween = Tween::Make(
        &object, count, [changed](float* into) { changed.Get(into); },
        [changed, count](const float* now) { changed.Set(now, count); }, end, seconds);
    // The target is the owner's object even if another object is changed, so the tween is found
    // where it was written.
    tween.Id(id).Target(&owner.Object()).Delay(delay).Loops(loops, loop).Keep().Paused();
    if (curve.IsEmpty())
        tween.Ease(ease);
    else
        tween.Ease(curve);
    if (relative) tween.Relative();
    if (unscaled) tween.Unscaled();
    if (given = ParseNumbers(from, start); given) {
        if (given == 1) std::fill_n(start + 1, 3, start[0]);
        tween.StartAt(start);
    }
    const Ref<const Component> caller = &owner;
    // The wire is copied, so the callback doesn't depend on this entry staying in place.
    if (onStart.IsSet()) tween.OnStart([caller, call = onStart] { call.Call(*caller); });
    if (onEnd.IsSet()) tween.Then([caller, call = onEnd] { call.Call(*caller); });
    return tween;
}

void Tweens::Describe(ClassInfo<Tweens>& c) {
    c.Base<Component>();
    FIELDS(c, tweens);
    METHODS(c, Restart, PlayBackwards, Complete, Stop);
}

void Tweens::OnCreated() {
    for (const AuthoredTween& one : tweens) {
        made.push_back(one.Make(*this));
        if (one.plays) made.back().Play();
    }
}

void Tweens::OnDestroyed() {
    for (const Tween& tween : made) tween.Kill();
}

void Tweens::Renew() {
    // Emptied before OnCreated fills it again, or the old tweens would shift the indexes. Entries
    // with plays set start anew.
    for (const Tween& tween : std::exchange(made, {})) tween.Kill();
    OnCreated();
}

std::vector<Tween> Tweens::All(std::string_view id) const {
    std::vector<Tween> some;
    for (size_t i = 0; i < made.size(); ++i)
        if (id.empty() || tweens[i].id == id) some.push_back(made[i]);
    // A list of its own: made may change while a caller walks it, as when a callback leads to
    // Renew.
    return some;
}

void Tweens::Restart(std::string id) {
    for (const Tween& tween : All(id)) tween.Restart();
}
void Tweens::PlayBackwards(std::string id) {
    for (const Tween& tween : All(id)) tween.PlayBackwards();
}
void Tweens::Complete(std::string id) {
    for (const Tween& tween : All(id)) tween.Complete();
}
void Tweens::Stop(std::string id) {
    for (const Tween& tween : All(id)) tween.Stop();
}

bool Tweens::Has(std::string_view id) const {
    return std::any_of(tweens.begin(), tweens.end(), [&](const AuthoredTween& t) { return t.id == id; });
}

bool Tweens::IsPlaying(std::string_view id) const {
    for (size_t i = 0; i < made.size(); ++i)
        if ((id.empty() || tweens[i].id == id) && made[i].IsPlaying() && !made[i].IsEndless()) return true;
    return false;
}

// They are taken as running side by side, and the delay counts once: 0.5 with 3 loops of 2 seconds
// gives 6.5. Endless ones are left out, and 0 means that none matched.
float Tweens::Duration(std::string_view id) const {
    float longest = 0;
    for (const AuthoredTween& tween : tweens)
        if ((id.empty() || tween.id == id) && tween.loops > 0)
            longest = std::max(longest, tween.delay + tween.seconds * float(tween.loops));
    return longest;
}

} // namespace engine
