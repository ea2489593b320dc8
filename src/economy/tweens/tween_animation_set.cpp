/*
 * Plays movements that are stored as curves. Play builds the path, sets the target on its first
 * point and starts a tween along the rest, while Update ties size, angles and opacity to the
 * progress of that tween. TweenHelper finds such a set by its id and passes the call on.
 */
#include "economy/tweens/tween_animation_set.h"

#include "engine/draw/renderer.h"
#include "engine/ui/graphic.h"

Vector3 TweenCurveSet::At(float time, Vector3 otherwise) const {
    const auto at = [time](const engine::Curve& curve, float value) {
        return curve.IsEmpty() ? value : curve.At(time);
    };
    return {at(curveX, otherwise.x), at(curveY, otherwise.y), at(curveZ, otherwise.z)};
}

std::vector<Vector3> TweenMoveCurveSet::BuildPathByAnimationCurves(Vector3 start, Vector3 end) const {
    if (curve.keys.size() < 2) return {start, end};
    const Vector3 way = end - start;
    const Vector2 along = way.XY(), left{-way.y, way.x};
    // On a plane that rises towards the back, depth follows height.
    const float slope = way.y * way.z > 0 ? way.z / way.y : 0;
    std::vector<Vector3> points;
    for (const engine::CurveKey& key : curve.keys) {
        // For a way of (10, 0), a key at time 0.5 with value 0.2 gives an offset of (5, 2). The
        // path meets start and end only if its first key is (0, 0) and its last is (1, 0).
        const Vector2 offset = along * key.time + left * key.value;
        points.push_back(start + Vector3(offset, offset.y * slope));
    }
    return points;
}

engine::Tween TweenAnimationSet::Play(const Ref<SceneObject>& target, Vector3 start, Vector3 end, const Faded& faded,
                                      float seconds) const {
    std::vector<Vector3> points = move.BuildPathByAnimationCurves(start, end);
    // The path has at least two points, so one is left for the tween when the first is taken out.
    // The target is set there at once, even if the set has a delay.
    target->SetPosition(points.front()); // where a path begins
    points.erase(points.begin());
    const engine::Tween tween = engine::Tween::Path(target, points, seconds == -1 ? duration : seconds, pathType);
    Update(tween.Ease(easeType).Delay(delay), target, faded);
    return tween;
}

void TweenAnimationSet::Update(const engine::Tween& tween, const Ref<SceneObject>& target, const Faded& faded) const {
    // The curves are copied, so the tween doesn't need this set any longer; it may be a temporary
    // one from GetTweenSet.
    tween.OnUpdate([tween, target, faded, scale = scale, rotation = rotation, alpha = alpha] {
        const float time = tween.Progress();
        if (target) {
            target->SetLocalScale(scale.At(time, target->LocalScale()));
            target->SetLocalAngles(rotation.At(time, target->LocalAngles()));
        }
        if (alpha.IsEmpty()) return;
        const float opacity = alpha.At(time);
        if (faded.graphic) faded.graphic->SetAlpha(opacity);
        if (faded.group) faded.group->SetAlpha(opacity);
        if (faded.sprite) faded.sprite->SetColor(faded.sprite->Color().WithAlpha(opacity));
    });
}

void TweenHelper::Describe(ClassInfo<TweenHelper>& c) {
    c.Base<Asset>();
    FIELDS(c, sets);
}

TweenAnimationSet TweenHelper::GetTweenSet(std::string_view id) const {
    const auto found = std::ranges::find(sets, id, &TweenAnimationSet::id);
    return found == sets.end() ? TweenAnimationSet() : *found;
}

engine::Tween TweenHelper::Play(const Ref<SceneObject>& target, Vector3 start, Vector3 end, std::string_view id,
                                const TweenAnimationSet::Faded& faded, float seconds) const {
    const auto found = std::ranges::find(sets, id, &TweenAnimationSet::id);
    // An unknown id also leaves the target where it stands.
    return found == sets.end() ? engine::Tween() : found->Play(target, start, end, faded, seconds);
}
