/*
 * Turns reusable animation assets into plays on single parts. A CachedScenelet holds a part's look
 * at one moment; AddAnimation resets the part, has the subclass build a paused player and starts
 * it, at once or after a global delay. Tween types map time onto a way between two looks and apply
 * it at each step, while the moment types wait and then do one thing, such as a sound or a burst
 * of particles. Moves, scales and turns are reckoned from the cached look, so repeated plays don't
 * add up.
 */
#include "location/changes/scriptable_animations.h"

#include "core/timing/invoke_helper.h"
#include "location/decorations/particle_sequences.h"
#include "location/location_sound.h"

using engine::Tween;

namespace {

class BuildingTweener : public IBuildingAnimation {
public:
    explicit BuildingTweener(Tween paused) : tween(std::move(paused)) {}
    void Play() override { tween.Play(); }
    void Kill() override { tween.Kill(); }

private:
    Tween tween;
};

// Paused, and gone with the part.
Shared<IBuildingAnimation> PlayerOf(const Tween& tween, const CachedScenelet& part, float delay) {
    // Linear, because the steps ease the value themselves and a second easing would distort it.
    // This delay comes on top of the global one in AddAnimation.
    return MakeShared<BuildingTweener>(
        tween.Delay(delay).Ease(engine::Ease::Linear).Target(part.scenelet.Get()).Paused());
}

} // namespace

CachedScenelet CachedScenelet::CreateCachedScenelet(const Ref<SceneObject>& object) {
    if (!object) {
        Log::Warning("CreateCachedScenelet have null input parameter");
        return {};
    }
    const auto picture = object->Get<engine::SpriteRenderer>();
    return {object,
            object->LocalPosition(),
            object->LocalScale(),
            object->LocalAngles(),
            picture,
            picture ? picture->Color() : Color(),
            object->GetInChildren<engine::ParticleSystem>(true)};
}

void ScriptableAnimation::Describe(ClassInfo<ScriptableAnimation>& c) {
    c.Base<Asset>();
    FIELDS(c, delay, duration);
}

void ScriptableAnimation::AddAnimation(const CachedScenelet& part, const ScriptableAnimationParams& params,
                                       float multiplier, float globalDelay) const {
    if (!part.scenelet) return;
    // Reset comes before the wait, so a part that starts late doesn't show its untouched look
    // meanwhile.
    Reset(part);
    const Shared<IBuildingAnimation> player = CreateAnimation(part, params, multiplier);
    if (globalDelay > 0)
        InvokeHelper::Invoke([player] { player->Play(); }, globalDelay);
    else
        player->Play();
}

void Describe(EnumNames<MovementType>& names) { names.Add("From", MovementType::From).Add("To", MovementType::To); }

// ---- Curves

void BuildingAnimationCurve::Describe(ClassInfo<BuildingAnimationCurve>& c) { FIELDS(c, curve, minValue, maxValue); }

engine::Curve BuildingAnimationCurve::GetAnimationCurveInRelative(float duration) const {
    engine::Curve relative = curve;
    // Time goes to 0..1 over duration and value to 0..1 between the bounds: with duration 2 and
    // bounds 10 and 30, the key (1, 15) becomes (0.5, 0.25). Equal bounds would divide by zero, so
    // they give 0; duration itself must not be 0.
    for (engine::CurveKey& key : relative.keys) {
        key.time /= duration;
        key.value = maxValue == minValue ? 0 : (key.value - minValue) / (maxValue - minValue);
    }
    return relative;
}

// Converts the curve in place, so neither direction may be applied twice in a row: a second
// toAbsolute multiplies the times again, and a second way back replaces the bounds by those of the
// relative curve.
void BuildingAnimationCurve::ToCoordinates(float duration, bool toAbsolute) {
    if (toAbsolute) {
        for (engine::CurveKey& key : curve.keys) {
            key.time *= duration;
            key.value = engine::Lerp(minValue, maxValue, key.value);
        }
    } else if (!curve.IsEmpty()) {
        const auto [low, high] = std::ranges::minmax(curve.keys, {}, &engine::CurveKey::value);
        minValue = low.value;
        maxValue = high.value;
        curve = GetAnimationCurveInRelative(duration);
    }
}

// ---- Tweens

void TweenScriptableAnimation::Describe(ClassInfo<TweenScriptableAnimation>& c) {
    c.Base<ScriptableAnimation>();
    FIELDS(c, ease, easeCurve, movementType);
}

Vector3 TweenScriptableAnimation::Eased(float t) const {
    return Vector3(1, 1, 1) * (ease == engine::Ease::Custom ? easeCurve.At(t) : engine::Eased(ease, t));
}

void TweenScriptableAnimation::GetAction(const CachedScenelet& part, float t) const {
    // A way of 0 is the cached look and 1 the other one. To runs from 0 to 1, From backwards, so
    // that it ends at the cached look: with a linear ease and an offset of 4 up, From at t = 0.25
    // is still 3 above its place.
    if (part.scenelet) Apply(part, movementType == MovementType::To ? Eased(t) : Vector3(1, 1, 1) - Eased(t));
}

Shared<IBuildingAnimation> TweenScriptableAnimation::CreateAnimation(const CachedScenelet& part,
                                                                     const ScriptableAnimationParams&,
                                                                     float multiplier) const {
    // The part is copied, so the tween keeps its snapshot even if the row's list is rebuilt
    // meanwhile.
    const auto step = [self = Ref<const TweenScriptableAnimation>(this), part](float t) {
        if (self) self->GetAction(part, t);
    };
    // The multiplier stretches the asset's own delay as well as its duration: 0.1 and 0.4 with 1.5
    // give 0.15 and 0.6.
    return PlayerOf(Tween::Number(0, 1, duration * multiplier, step), part, delay * multiplier);
}

void TweenMoveScriptableAnimation::Describe(ClassInfo<TweenMoveScriptableAnimation>& c) {
    c.Base<TweenScriptableAnimation>();
    FIELDS(c, offset);
}

void TweenMoveScriptableAnimation::Apply(const CachedScenelet& part, Vector3 way) const {
    part.scenelet->SetLocalPosition(part.startPosition + offset * way);
}

void TweenScaleScriptableAnimation::Describe(ClassInfo<TweenScaleScriptableAnimation>& c) {
    c.Base<TweenScriptableAnimation>();
    FIELDS(c, scale, relative);
}

void TweenScaleScriptableAnimation::Apply(const CachedScenelet& part, Vector3 way) const {
    // With a start of 2 and a scale of 0.5, relative aims at 1, otherwise at 0.5.
    const Vector3 other = relative ? part.startScale * scale : scale;
    part.scenelet->SetLocalScale(part.startScale + (other - part.startScale) * way);
}

void TweenRotateScriptableAnimation::Describe(ClassInfo<TweenRotateScriptableAnimation>& c) {
    c.Base<TweenScriptableAnimation>();
    FIELDS(c, rotation, rotateMode);
}

void TweenRotateScriptableAnimation::Apply(const CachedScenelet& part, Vector3 way) const {
    Vector3 by = rotateMode == engine::Turn::Added ? rotation : rotation - part.localRotation;
    // Brings each turn into -180..180: from 350 to 10 is -340, which becomes 20.
    if (rotateMode == engine::Turn::Shortest)
        by = {std::remainder(by.x, 360.f), std::remainder(by.y, 360.f), std::remainder(by.z, 360.f)};
    part.scenelet->SetLocalAngles(part.localRotation + by * way);
}

void TweenColorScriptableAnimation::Describe(ClassInfo<TweenColorScriptableAnimation>& c) {
    c.Base<TweenScriptableAnimation>();
    FIELDS(c, color);
}

void TweenColorScriptableAnimation::Reset(const CachedScenelet& part) const {
    if (!part.spriteRenderer) Log::Error("ERROR " + part.scenelet->Name());
    TweenScriptableAnimation::Reset(part);
}

void TweenColorScriptableAnimation::Apply(const CachedScenelet& part, Vector3 way) const {
    if (part.spriteRenderer) part.spriteRenderer->SetColor(engine::Lerp(part.startColor, color, way.x));
}

void MultipleTweenColorScriptableAnimation::Apply(const CachedScenelet& part, Vector3 way) const {
    // Starts from the default Color(), not from startColor, since the tint belongs to the
    // FadeGroup and not to a picture.
    part.scenelet->GetOrAdd<engine::FadeGroup>()->SetTint(engine::Lerp(Color(), color, way.x));
}

// ---- Moments

Shared<IBuildingAnimation> MomentScriptableAnimation::CreateAnimation(const CachedScenelet& part,
                                                                      const ScriptableAnimationParams& params,
                                                                      float multiplier) const {
    // A tween of no length whose end calls Happen: the delay from PlayerOf is all that passes, and
    // the play can be killed like the others.
    const Tween wait =
        Tween::Number(0, 1, 0, [](float) {}).Then(const_cast<MomentScriptableAnimation*>(this), [this, part, params] {
            Happen(part, params);
        });
    return PlayerOf(wait, part, delay * multiplier);
}

static Vector3 EffectPlaceOf(const CachedScenelet& part) {
    return part.particleSystem ? part.particleSystem->Object().Position() : part.scenelet->Position();
}

void ScriptablePSAnimation::Happen(const CachedScenelet& part, const ScriptableAnimationParams& params) const {
    if (!params.particle) {
        if (part.particleSystem) part.particleSystem->Play();
        return;
    }
    // Made below the part's parent, so scaling or hiding the part doesn't touch the effect.
    const Ref<SceneObject> effect = params.particle->Make(part.scenelet->Parent());
    effect->SetPosition(EffectPlaceOf(part));
    const auto particles = effect->GetInChildren<engine::ParticleSystem>();
    if (particles) particles->Play();
    // A particle born at the end of duration can still live for lifetime.y: 1 and 0.5 s keep the
    // copy for 1.5 s.
    effect->DestroyLater(particles ? particles->duration + particles->lifetime.y : 0);
}

void ScriptablePSMouldAnimation::Describe(ClassInfo<ScriptablePSMouldAnimation>& c) {
    c.Base<ScriptableAnimation>();
    FIELDS(c, psMould, color, radius);
}

void ScriptablePSMouldAnimation::Happen(const CachedScenelet& part, const ScriptableAnimationParams&) const {
    if (const auto& holder = ParticleSystemsHolder::Instance(); holder && psMould)
        holder->Emit(psMould, {EffectPlaceOf(part), radius, color});
}

void AudioScriptableAnimation::Describe(ClassInfo<AudioScriptableAnimation>& c) {
    c.Base<ScriptableAnimation>();
    FIELDS(c, audioClip, volumeScale, skipValue);
}

void AudioScriptableAnimation::Happen(const CachedScenelet& part, const ScriptableAnimationParams&) const {
    // Thins out the sounds of a row: a skipValue of 2 lets the parts 0, 3 and 6 sound, while 0 or
    // less lets each one.
    if (skipValue <= 0 || part.index % (skipValue + 1) == 0) PlayLocationSound(audioClip, volumeScale);
}

void MaterialScriptableAnimation::Describe(ClassInfo<MaterialScriptableAnimation>& c) {
    c.Base<ScriptableAnimation>();
    FIELDS(c, material, animParam, startValue, endValue, setOriginalMat);
}

void MaterialScriptableAnimation::Happen(const CachedScenelet& part, const ScriptableAnimationParams&) const {
    const Ref<engine::SpriteRenderer> picture = part.spriteRenderer;
    if (!picture || !material) return;
    const Ref<engine::Material> before = picture->Material();
    picture->SetMaterial(material);
    // OwnMaterial is asked for after SetMaterial, so the ramp works on the new material;
    // startValue is shown at once, ahead of the tween's first step.
    const auto show = [own = picture->OwnMaterial(), name = animParam](float value) {
        if (own) own->SetFloat(name, value);
    };
    show(startValue);
    const Tween ramp =
        Tween::Number(startValue, endValue, duration, show).Ease(engine::Ease::Linear).Target(picture.Get());
    if (setOriginalMat) ramp.Then([picture, before] { picture->SetMaterial(before); });
}
