/*
 * Places the board's effects, animates them and takes them away again. Spawn resets an effect that
 * may have been used before, and Despawn leads to DespawnNow, which hands it to DespawnAction or
 * destroys it. Particles can time their own end, while lightning is recomputed in each frame until
 * it has faded. Spawn has to come before Strike, which measures from the object's position.
 */
#include "match3/looks/effects.h"

#include "match3/board/field_assistant.h"

namespace Match3Engine {

EffectBase& EffectBase::Spawn(SceneObject* parent, Vector3 pos) {
    Object().SetLocalAngles({});
    Object().SetLocalScale({1, 1, 1});
    Object().SetParent(parent ? parent : Board()->slotFolder.Get(), engine::Keep::Local);
    // Set after the parent, so that `pos` holds in the world wherever the parent lies.
    Object().SetPosition(pos);
    return *this;
}

void EffectBase::DespawnNow() {
    if (!DespawnAction) return Object().Destroy();
    // An inactive object counts as put away already, so a second call doesn't return it twice.
    if (!Object().IsActive()) return;
    engine::Tween::Kill(&Object());
    DespawnAction();
}

// ---- Particles

void ParticleEffectBase::Describe(ClassInfo<ParticleEffectBase>& c) {
    c.Base<EffectBase>();
    FIELDS(c, duration, endDuration, despawnDelay, killAfterLifetime);
}

void ParticleEffectBase::OnCreated() {
    allPs = Object().GetAllInChildren<engine::ParticleSystem>(true);
    if (duration > 0) return;
    // A system with duration 2 and lifetime.y 1.5 needs 3.5 seconds; the longest one decides.
    for (const Ref<engine::ParticleSystem>& ps : allPs) duration = std::max(duration, ps->duration + ps->lifetime.y);
}

// Its routines end when it is put away, so it never goes home twice.
void ParticleEffectBase::OnEnabled() {
    // The call through a pointer to a virtual method still reaches the override, so the particles
    // are stopped first.
    if (killAfterLifetime) StartRoutine(After(duration, &EffectBase::Despawn));
}

void ParticleEffectBase::Despawn() {
    for (const Ref<engine::ParticleSystem>& ps : allPs)
        if (ps) ps->Stop();
    if (despawnDelay > 0)
        StartRoutine(After(despawnDelay, &EffectBase::DespawnNow));
    else
        DespawnNow();
}

Routine ParticleEffectBase::After(float seconds, void (EffectBase::*end)()) {
    co_await Seconds(seconds);
    (this->*end)();
}

void SlotsParticleEffect::Describe(ClassInfo<SlotsParticleEffect>& c) {
    c.Base<ParticleEffectBase>();
    FIELDS(c, childs);
}

void SlotsParticleEffect::OnPoolExit() {
    // Undoes what TurnOffChilds hid in an earlier use, so that has to be called anew for each
    // place.
    for (const SlotEffect& part : childs)
        for (const Ref<SceneObject>& object : part.Scenelets) object->SetActive(true);
}

void SlotsParticleEffect::TurnOffChilds(const Ref<Slot>& slot) {
    for (const SlotEffect& part : childs)
        if (!slot || !Board()->GetSlot(slot->x + part.OffsetX, slot->y + part.OffsetY))
            for (const Ref<SceneObject>& object : part.Scenelets) object->SetActive(false);
}

// ---- Lightning

void SmoothLightning::Describe(ClassInfo<SmoothLightning>& c) {
    c.Base<EffectBase>();
    FIELDS(c, lines, bend, lineCurve, factorCurve, speed, minLength, fadeSpeed, moveSpeed);
}

void SmoothLightning::Strike(Vector3 to, float lifeTime) {
    // Read once, before OnFrame writes faded colours into the lines; a later reading would take
    // those for full brightness.
    if (opacities.empty())
        for (const Ref<engine::LineRenderer>& line : lines) opacities.push_back(line->StartColor().a);
    end = to;
    life = lifeTime;
    alpha = 0;
    distance = std::min(1.f, (end - Object().Position()).Length());
    shift = Random::Value();
    OnFrame();
}

void SmoothLightning::OnFrame() {
    if (opacities.empty()) return;
    const float seconds = Clock::Delta();
    life -= seconds;
    alpha = std::clamp(alpha + seconds * (life > 0 ? fadeSpeed : -fadeSpeed), 0.f, 1.f);
    // Both are needed: a new strike is dark too, but still has life left.
    if (life <= 0 && alpha <= 0.01f) return Despawn();

    const Vector3 direction = end - Object().Position();
    Object().SetLocalAngles({0, 0, Utils::AngleOf(direction)});
    distance = engine::Lerp(distance, direction.Length(), std::min(1.f, seconds * moveSpeed));
    shift = std::fmod(shift + seconds * speed, 1.f);
    // Short lines wave less: with minLength 2, a distance of 0.5 gives a quarter of the height.
    const float height = std::min(distance / minLength, 1.f);
    bendPoint.resize(size_t(bend));
    for (int i = 0; i < bend; ++i) {
        // Runs from 0 to 1, both included, so `bend` must be at least 2; ten points lie a ninth
        // apart.
        const float t = float(i) / float(bend - 1);
        bendPoint[size_t(i)] = {height * lineCurve.At(std::fmod(t + shift, 1.f)) * factorCurve.At(t), t * distance};
    }
    for (size_t i = 0; i < lines.size(); ++i) {
        engine::LineRenderer& line = *lines[i];
        line.SetPoints(bendPoint);
        line.SetColors(line.StartColor().WithAlpha(alpha * opacities[i]),
                       line.EndColor().WithAlpha(alpha * opacities[i]));
    }
}

} // namespace Match3Engine
