#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/animation/particles.h"

#include <map>

namespace engine {
class Animator;
}

// Single particles in a fixed rhythm, again and again while its object is active.
class ParticleSequence : public Component {
public:
    struct EmitParams {
        static void Describe(ClassInfo<EmitParams>& c) { FIELDS(c, position, color); }
        Vector3 position; // from its object
        Color color;
    };
    struct SequencePart {
        static void Describe(ClassInfo<SequencePart>& c) { FIELDS(c, delay, emitParams); }
        float delay = 0; // before it
        std::vector<EmitParams> emitParams;
    };
    static void Describe(ClassInfo<ParticleSequence>& c);
    void OnEnabled() override { StartRoutine(Play()); }
    void OnDisabled() override { StopRoutines(); }

private:
    Routine Play();
    Ref<engine::ParticleSystem> particleSystem;
    std::vector<SequencePart> sequence;
};

struct PSEmitParams {
    Vector3 position;
    float radius = 0; // round it
    Color startColor;
};

// Lets many things puff particles without each having its own: one copy of each effect serves all.
class ParticleSystemsHolder : public MonoSingleton<ParticleSystemsHolder> {
public:
    // As many as its first burst has, or one.
    void Emit(const Ref<engine::Layout>& ps, const PSEmitParams& emitParams);

private:
    std::map<std::string, Ref<engine::ParticleSystem>> psInstances;
};

// For an event in a clip: shows the effects that belong to the clip which is playing.
class ParticleCreaterFromEvent : public Component {
public:
    struct ParticleParam {
        static void Describe(ClassInfo<ParticleParam>& c) { FIELDS(c, animationName, ps, particlesAnchor); }
        std::string animationName;
        Ref<engine::Layout> ps;
        Ref<SceneObject> particlesAnchor;
    };
    static void Describe(ClassInfo<ParticleCreaterFromEvent>& c);
    void CreateParticle();
    void CreateEffect(int index);

private:
    Ref<engine::Animator> animator;
    std::vector<ParticleParam> particleParam;
};
