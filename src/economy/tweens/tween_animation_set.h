#pragma once
#include "engine/animation/tween.h"
#include "engine/assets/asset.h"
#include "prelude.h"

// Three numbers over the time of a movement, 0 to 1. One without a curve stays as it is.
struct TweenCurveSet {
    static void Describe(ClassInfo<TweenCurveSet>& c) { FIELDS(c, curveX, curveY, curveZ); }
    Vector3 At(float time, Vector3 otherwise) const;
    engine::Curve curveX, curveY, curveZ;
};

// The shape of a path between any two points: the keys' times run along the straight line, 0 to 1, and their values go
// to the left of it, both measured in its length.
struct TweenMoveCurveSet {
    static void Describe(ClassInfo<TweenMoveCurveSet>& c) { FIELDS(c, curve); }
    std::vector<Vector3> BuildPathByAnimationCurves(Vector3 start, Vector3 end) const;
    engine::Curve curve;
};

// A whole movement drawn as curves: its path, and size, angles and opacity on the way.
struct TweenAnimationSet {
    // What fades, if anything.
    struct Faded {
        Ref<engine::Graphic> graphic;
        Ref<engine::CanvasGroup> group;
        Ref<engine::SpriteRenderer> sprite;
    };
    static void Describe(ClassInfo<TweenAnimationSet>& c) {
        FIELDS(c, id, duration, delay, pathType, easeType, scale, rotation, move, alpha);
    }
    // -1 seconds: its own duration.
    engine::Tween Play(const Ref<SceneObject>& target, Vector3 start, Vector3 end, const Faded& faded,
                       float seconds = -1) const;
    // Lets its curves follow another tween.
    void Update(const engine::Tween& tween, const Ref<SceneObject>& target, const Faded& faded) const;

    std::string id;
    float duration = 0, delay = 0;
    engine::PathKind pathType = engine::PathKind::Curved;
    engine::Ease easeType = engine::Ease::Default;
    TweenCurveSet scale, rotation;
    TweenMoveCurveSet move;
    engine::Curve alpha;
};

// Such movements by their ids.
class TweenHelper : public engine::Asset {
public:
    static void Describe(ClassInfo<TweenHelper>& c);
    TweenAnimationSet GetTweenSet(std::string_view id) const; // an empty one if there is none
    // Nothing, if there is none.
    engine::Tween Play(const Ref<SceneObject>& target, Vector3 start, Vector3 end, std::string_view id,
                       const TweenAnimationSet::Faded& faded, float seconds = -1) const;
    std::vector<TweenAnimationSet> sets;
};
