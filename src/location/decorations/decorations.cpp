/*
 * Moves, lights and tints objects of a scene in answer to the engine's own calls. Triggers work
 * the door, the animators and the clips, a routine runs the garlands, and frame updates drive the
 * swing, the shadow and the animated material. The swing also waits for StartMove. The components
 * share no state with each other and take their settings from the fields listed in Describe.
 */
#include "location/decorations/decorations.h"

#include "data/device/app_utils.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tweens.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"

void GarlandAnimation::Describe(ClassInfo<GarlandAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, garlandData);
}

void GarlandAnimation::Fade(const GarlandData& group, float alpha, float seconds) {
    for (const Ref<SceneObject>& object : group.garlandObjects) {
        const auto light = object->GetOrAdd<engine::FadeGroup>();
        // An older tween would go on changing the same alpha against the new value.
        engine::Tween::Kill(light);
        if (seconds > 0)
            engine::Tween::Fade(light, alpha, seconds);
        else
            light->SetAlpha(alpha);
    }
}

void GarlandAnimation::OnEnabled() {
    // Disabling can stop the cycle while a group glows, so each start begins in darkness.
    for (const GarlandData& group : garlandData) Fade(group, 0, 0);
    StartRoutine(Cycle());
}

Routine GarlandAnimation::Cycle() {
    while (!garlandData.empty())
        for (const GarlandData& group : garlandData) {
            Fade(group, 1, group.colorShowSeconds);
            // The wait covers the fade in as well as the glow: with all three times at 1, a group
            // has two seconds here and one to fade out, so the next begins after three.
            co_await Seconds(group.colorShowSeconds + group.lifeTimeSeconds);
            Fade(group, 0, group.colorFadeSeconds);
            co_await Seconds(group.colorFadeSeconds);
        }
}

// ---- What notices somebody

void DoorController::Describe(ClassInfo<DoorController>& c) {
    c.Base<Component>();
    FIELDS(c, closeDelay);
}

void DoorController::OnTriggerEnter(Component& other) {
    // The tag is tested first, so other things can't mark the door as opened. While it is open,
    // more characters neither restart the tweens nor put off the closing.
    if (other.Object().tag != "Character" || std::exchange(isOpened, true)) return;
    for (const auto& tweens : Object().GetAllInChildren<engine::Tweens>()) tweens->Restart({});
    CallLater(closeDelay, [this] { BackwardsAnim(); });
}

void DoorController::BackwardsAnim() {
    for (const auto& tweens : Object().GetAllInChildren<engine::Tweens>()) tweens->PlayBackwards({});
    isOpened = false;
}

void AnimatedTriggeredObject::Describe(ClassInfo<AnimatedTriggeredObject>& c) {
    c.Base<Component>();
    FIELDS(c, animators, boolValue, mask);
}

void AnimatedTriggeredObject::OnTriggerEnter(Component& other) {
    // Bit n of the mask stands for layer n: a mask of 5 lets in layers 0 and 2, and the default of
    // -1 lets in all.
    if (!(mask >> (other.Object().layer & 31) & 1)) return;
    for (const Ref<engine::Animator>& animator : animators)
        if (animator && animator->IsInitialized()) animator->SetBool(boolValue, true);
}

void OnTriggerAnimatedObjectControll::Describe(ClassInfo<OnTriggerAnimatedObjectControll>& c) {
    c.Base<Component>();
    c.Needs<engine::ClipPlayer>();
    FIELDS(c, clipDataOnEnter, clipDataOnExit);
}

void OnTriggerAnimatedObjectControll::OnTriggerEnter(Component&) {
    // Only the step from 0 to 1 plays this clip. If two come in and one leaves, the count goes 1,
    // 2, 1, and the exit clip waits for the other.
    if (inside++ == 0) PlayAnimation(clipDataOnEnter);
}

void OnTriggerAnimatedObjectControll::OnTriggerLeave(Component&) {
    if (--inside == 0) PlayAnimation(clipDataOnExit);
}

void OnTriggerAnimatedObjectControll::PlayAnimation(const std::string& clip) {
    if (!Get<engine::ClipPlayer>()->Play(clip)) Log::Warning("Source null, " + Object().Name());
}

// ---- Movements

void OscillatingMove::Describe(ClassInfo<OscillatingMove>& c) {
    c.Base<Component>();
    FIELDS(c, amplitude, decay, frequence, minVelocity, maxMVTimes);
}

void OscillatingMove::StartMove(Side side) {
    t = value = 0;
    mvt = 0;
    moveSide = side;
    canMove = !canMove;
}

void OscillatingMove::OnFrame() {
    if (!canMove || moveSide == Side::None) return;
    t += Clock::Delta();
    const float before =
        std::exchange(value, amplitude * std::sin(t * frequence * 2 * engine::Pi) / std::exp(t * decay));
    // This compares two frames, not a speed per second. Slow frames needn't be in a row, as only
    // StartMove resets the count; with 60 allowed, the 62nd ends the swing.
    if (std::abs(value - before) < minVelocity && mvt++ > maxMVTimes) canMove = false;
    const Vector3 place = Object().LocalPosition();
    const float swing = moveSide == Side::Top || moveSide == Side::Right ? value : -value;
    const bool isUpright = moveSide == Side::Top || moveSide == Side::Bottom;
    Object().SetLocalPosition(isUpright ? Vector3(place.x, swing) : Vector3(swing, place.y));
}

void ShadowController::Describe(ClassInfo<ShadowController>& c) {
    c.Base<Component>();
    FIELDS(c, hips);
}

void ShadowController::OnFrame() {
    if (hips) Object().SetLocalPosition({0, hips->LocalPosition().y, hips->LocalPosition().z});
}

void TweenDisabler::OnStarted() { Run(AppUtils::GetAssetBundleVariant() != AssetBundlesVariant::GraphicsSD); }

// Tweens that end by themselves are left alone.
void TweenDisabler::Run(bool on) {
    for (const auto& tweens : Object().GetAllInChildren<engine::Tweens>(true))
        for (const engine::Tween& tween : tweens->All())
            if (tween.IsEndless()) {
                if (on)
                    tween.Restart();
                else
                    tween.Stop();
            }
}

// ---- Materials

void AnimatedMaterial::Describe(ClassInfo<AnimatedMaterial>& c) {
    c.Base<Component>();
    FIELDS(c, paramName, from, to, duration, delay, setParams);
}

void AnimatedMaterial::OnStarted() {
    const auto picture = Get<engine::Renderer>();
    // An object without a renderer must have a Graphic, whose material is used instead.
    material = picture ? picture->OwnMaterial() : Get<engine::Graphic>()->GetMaterial();
    for (const auto& [name, number] : setParams) material->SetFloat(name, number);
}

void AnimatedMaterial::OnFrame() {
    if (!material || duration <= 0) return;
    // With a duration of 1 and a delay of 2, second 3.25 gives 0.25, a quarter of the way, while
    // second 4.25 gives 1.25 and rests at the first value. Objects with equal times keep step,
    // since they read the same clock.
    const float time = float(std::fmod(Clock::Now(), delay + duration));
    material->SetFloat(paramName, time < duration ? engine::Lerp(from, to, time / duration) : from);
}

void SetMaterialState::Describe(ClassInfo<SetMaterialState>& c) {
    c.Base<Component>();
    FIELDS(c, targetObj, materialAlphaValue, materialAlphaDisableValue);
}

void SetMaterialState::Darken(float alpha) {
    if (targetObj) targetObj->OwnMaterial()->SetColor("_ColorTint", {0, 0, 0, alpha});
}

// ---- Others

void OnStartEvent::Describe(ClassInfo<OnStartEvent>& c) {
    c.Base<Component>();
    FIELDS(c, onStart);
}

void BGSizeFix::Describe(ClassInfo<BGSizeFix>& c) {
    c.Base<Component>();
    FIELDS(c, dontFixOnAwake);
    METHODS(c, FixSize);
}

void BGSizeFix::FixSize() {
    const auto image = Get<engine::Image>();
    const engine::Canvas* canvas = engine::Canvas::RootOf(Object());
    if (!image || !canvas) return;
    const Vector2 room = canvas->Transform().Size(), own = image->NativeSize();
    // The larger ratio fills both directions: 1000 by 1000 on a canvas of 1920 by 1080 grows by
    // 1.92 to 1920 by 1920 and sticks out in height. A picture without a size takes the canvas's.
    image->Transform().SetSize(own.x > 0 && own.y > 0 ? own * std::max(room.x / own.x, room.y / own.y) : room);
}
