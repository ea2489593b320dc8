#pragma once
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "prelude.h"

// Small animations that are assets, to be played on any part of a building: move, scale, turn, colour, particles, a
// sound. Each first puts the part into the look from which it starts, and plays later.

// A part, and how it looks at rest.
struct CachedScenelet {
    static CachedScenelet CreateCachedScenelet(const Ref<SceneObject>& object);

    Ref<SceneObject> scenelet;
    Vector3 startPosition, startScale, localRotation;
    Ref<engine::SpriteRenderer> spriteRenderer; // may be none
    Color startColor;
    Ref<engine::ParticleSystem> particleSystem; // the first one below it, which also tells where effects go
    int index = 0;                              // among those that are played together
};

struct ScriptableAnimationParams {
    Ref<engine::Layout> particle; // what particle animations make, instead of playing the part's own
};

class IBuildingAnimation {
public:
    virtual ~IBuildingAnimation() = default;
    virtual void Play() = 0;
    virtual void Kill() {}
};

class ScriptableAnimation : public engine::Asset {
public:
    static void Describe(ClassInfo<ScriptableAnimation>& c);
    virtual void Reset(const CachedScenelet& part) const {}
    // It waits to be played. Its own times are stretched by `multiplier`.
    virtual Shared<IBuildingAnimation>
    CreateAnimation(const CachedScenelet& part, const ScriptableAnimationParams& params, float multiplier) const = 0;
    virtual float CalculateDuration() const { return delay + duration; }
    // Resets the part now and plays after `globalDelay`.
    void AddAnimation(const CachedScenelet& part, const ScriptableAnimationParams& params, float multiplier,
                      float globalDelay) const;

protected:
    float delay = 0, duration = 0;
};

// `To` leads from the part's own look to the animation's value, `From` the other way.
enum class MovementType { From, To };
void Describe(EnumNames<MovementType>& names);

// A curve that can be looked at in seconds and real values, or between 0 and 1.
struct BuildingAnimationCurve {
    static void Describe(ClassInfo<BuildingAnimationCurve>& c);
    void ToCoordinates(float duration, bool toAbsolute);
    engine::Curve GetAnimationCurveInRelative(float duration) const;

    engine::Curve curve = engine::Curve::Line();
    float minValue = 0, maxValue = 1;
};

// Changes up to four numbers of the part, by one ease.
class TweenScriptableAnimation : public ScriptableAnimation {
public:
    static void Describe(ClassInfo<TweenScriptableAnimation>& c);
    void Reset(const CachedScenelet& part) const override { GetAction(part, 0); }
    Shared<IBuildingAnimation> CreateAnimation(const CachedScenelet& part, const ScriptableAnimationParams& params,
                                               float multiplier) const override;
    // Shows the part as it is when `t` of the time (0 to 1) has passed.
    void GetAction(const CachedScenelet& part, float t) const;

protected:
    // How far it is from the part's own look to the animation's value, along each axis.
    virtual void Apply(const CachedScenelet& part, Vector3 way) const = 0;
    virtual Vector3 Eased(float t) const;

    engine::Ease ease = engine::Ease::Linear;

private:
    engine::Curve easeCurve = engine::Curve::Line();
    MovementType movementType = MovementType::From;
};

class TweenMoveScriptableAnimation : public TweenScriptableAnimation {
public:
    static void Describe(ClassInfo<TweenMoveScriptableAnimation>& c);

private:
    void Apply(const CachedScenelet& part, Vector3 way) const override;
    Vector3 offset;
};

class TweenScaleScriptableAnimation : public TweenScriptableAnimation {
public:
    static void Describe(ClassInfo<TweenScaleScriptableAnimation>& c);

private:
    void Apply(const CachedScenelet& part, Vector3 way) const override;
    Vector3 scale{1, 1, 1};
    bool relative = false; // times the part's own
};

class TweenRotateScriptableAnimation : public TweenScriptableAnimation {
public:
    static void Describe(ClassInfo<TweenRotateScriptableAnimation>& c);

private:
    void Apply(const CachedScenelet& part, Vector3 way) const override;
    Vector3 rotation;
    engine::Turn rotateMode = engine::Turn::Shortest;
};

class TweenColorScriptableAnimation : public TweenScriptableAnimation {
public:
    static void Describe(ClassInfo<TweenColorScriptableAnimation>& c);
    void Reset(const CachedScenelet& part) const override;

protected:
    void Apply(const CachedScenelet& part, Vector3 way) const override;
    Color color;
};

// The same for all that is drawn on the part and below it, over their own colours.
class MultipleTweenColorScriptableAnimation : public TweenColorScriptableAnimation {
public:
    void Reset(const CachedScenelet& part) const override { TweenScriptableAnimation::Reset(part); }

private:
    void Apply(const CachedScenelet& part, Vector3 way) const override;
};

// With the ease Custom, each axis follows a curve of its own.
template <class Single> class TweenTripleScriptableAnimation : public Single {
public:
    static void Describe(ClassInfo<TweenTripleScriptableAnimation>& c) {
        c.template Base<Single>();
        FIELDS(c, easeCurveX, easeCurveY, easeCurveZ);
    }

private:
    Vector3 Eased(float t) const override {
        if (this->ease != engine::Ease::Custom) return Single::Eased(t);
        return {easeCurveX.curve.At(t), easeCurveY.curve.At(t), easeCurveZ.curve.At(t)};
    }
    BuildingAnimationCurve easeCurveX, easeCurveY, easeCurveZ;
};
using TweenMoveTripleScriptableAnimation = TweenTripleScriptableAnimation<TweenMoveScriptableAnimation>;
using TweenScaleTripleScriptableAnimation = TweenTripleScriptableAnimation<TweenScaleScriptableAnimation>;

// Does one thing when its delay is over.
class MomentScriptableAnimation : public ScriptableAnimation {
public:
    Shared<IBuildingAnimation> CreateAnimation(const CachedScenelet& part, const ScriptableAnimationParams& params,
                                               float multiplier) const override;

protected:
    virtual void Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const = 0;
};

// Plays the part's particles, or those that the transition brings.
class ScriptablePSAnimation : public MomentScriptableAnimation {
    void Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const override;
};

// One puff of particles that all buildings share.
class ScriptablePSMouldAnimation : public MomentScriptableAnimation {
public:
    static void Describe(ClassInfo<ScriptablePSMouldAnimation>& c);

private:
    void Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const override;
    Ref<engine::Layout> psMould;
    Color color;
    float radius = 0;
};

class AudioScriptableAnimation : public MomentScriptableAnimation {
public:
    static void Describe(ClassInfo<AudioScriptableAnimation>& c);
    float CalculateDuration() const override { return 0; }

private:
    void Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const override;
    std::string audioClip;
    float volumeScale = 1;
    int skipValue = 0; // so many parts are silent after each that sounds
};

// Gives the part a material and leads one of its numbers from one value to another.
class MaterialScriptableAnimation : public MomentScriptableAnimation {
public:
    static void Describe(ClassInfo<MaterialScriptableAnimation>& c);

private:
    void Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const override;
    Ref<engine::Material> material;
    std::string animParam;
    float startValue = 0, endValue = 1;
    bool setOriginalMat = false; // afterwards
};
