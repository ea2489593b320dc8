#pragma once
#include "core/pools/orbis_pool.h"
#include "engine/animation/particles.h"

namespace Match3Engine {

class Slot;

// Something that is seen for a while and then goes back to its pool. As it comes, it stays until it is sent there.
class EffectBase : public Component, public IOrbisPoolable {
public:
    static void Describe(ClassInfo<EffectBase>& c) { c.Base<Component>(); }

    // Upright and at its own size. Without a parent it becomes a part of the board.
    EffectBase& Spawn(SceneObject* parent, Vector3 pos);
    // Home, or gone if it has none. Nothing while it is at home.
    virtual void Despawn() { DespawnNow(); }
    void DespawnNow();
    virtual float GetDuration() const { return 0; }
    virtual float GetActualDuration() const { return 0; }

    void OnPoolEnter() override {}
    void OnPoolExit() override {}
    SceneObject& PooledObject() override { return Object(); }
};

// Particles, which go home by themselves when they have played.
class ParticleEffectBase : public EffectBase {
public:
    static void Describe(ClassInfo<ParticleEffectBase>& c);

    // No new ones come; it goes after `despawnDelay`.
    void Despawn() override;
    float GetDuration() const override { return duration; }
    float GetActualDuration() const override { return duration - endDuration; }

    void OnCreated() override;
    void OnEnabled() override;

private:
    Routine After(float seconds, void (EffectBase::*end)());

    float duration = 0; // left out: that of its longest particles
    float endDuration = 0, despawnDelay = 0;
    bool killAfterLifetime = true;
    std::vector<Ref<engine::ParticleSystem>> allPs;
};

// Parts of an effect that lie over one cell near it.
struct SlotEffect {
    static void Describe(ClassInfo<SlotEffect>& c) { FIELDS(c, OffsetX, OffsetY, Scenelets); }
    int OffsetX = 0, OffsetY = 0;
    std::vector<Ref<SceneObject>> Scenelets;
};

// An effect over several cells, which can leave out those that the board doesn't have.
class SlotsParticleEffect : public ParticleEffectBase {
public:
    static void Describe(ClassInfo<SlotsParticleEffect>& c);
    void TurnOffChilds(const Ref<Slot>& slot);
    void OnPoolExit() override;

private:
    std::vector<SlotEffect> childs;
};

// A wavy line of light that grows from where it is spawned to `end`.
class SmoothLightning : public EffectBase {
public:
    static void Describe(ClassInfo<SmoothLightning>& c);

    // It fades after `lifeTime`.
    void Strike(Vector3 to, float lifeTime);
    void FadeOut() { life = 0; }

    void OnFrame() override;

private:
    std::vector<Ref<engine::LineRenderer>> lines; // the same line in several widths
    int bend = 10;                                // its points
    engine::Curve lineCurve, factorCurve;         // the wave, and how high it is along the line
    float speed = 10, minLength = 2, fadeSpeed = 1, moveSpeed = 5;

    Vector3 end;
    std::vector<Vector3> bendPoint;
    std::vector<float> opacities; // of the lines, at their brightest
    float distance = 1, shift = 0, alpha = 0, life = 0;
};

} // namespace Match3Engine
