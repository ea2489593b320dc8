/*
 * Emits particles in three ways: in a timed loop, from copies shared between callers, and as
 * separate effects for the clip that is playing. The loop and the shared copies emit through
 * systems that stay, while CreateEffect makes a new object each time and has it destroyed when its
 * particles are over.
 */
#include "location/decorations/particle_sequences.h"

#include "engine/animation/animator.h"

void ParticleSequence::Describe(ClassInfo<ParticleSequence>& c) {
    c.Base<Component>();
    FIELDS(c, particleSystem, sequence);
}

Routine ParticleSequence::Play() {
    while (!sequence.empty())
        for (const SequencePart& part : sequence) {
            // The delay comes before its part, so the first one also waits after enabling.
            co_await Seconds(part.delay);
            for (const EmitParams& one : part.emitParams)
                particleSystem->Emit(1, {Object().WorldPlacement().Point(one.position), one.color, {}, Vector2()});
        }
}

void ParticleSystemsHolder::Emit(const Ref<engine::Layout>& ps, const PSEmitParams& emitParams) {
    Ref<engine::ParticleSystem>& shared = psInstances[ps->AssetPath()];
    if (!shared) {
        shared = ps->Make(&Object())->GetInChildren<engine::ParticleSystem>();
        // The copy has to outlast its particles and emit only on request, because later calls for
        // the same asset path use it again.
        shared->destroysObject = shared->plays = false;
        shared->Stop();
    }
    // The upper end of Range is left out, hence the 1: a burst of 3 to 5 gives 3, 4 or 5.
    const int count = shared->bursts.empty() ? 1 : Random::Range(shared->bursts[0].min, shared->bursts[0].max + 1);
    shared->Emit(count, {emitParams.position, emitParams.startColor, engine::ParticleShape::Disc,
                         Vector2{emitParams.radius, emitParams.radius}});
}

void ParticleCreaterFromEvent::Describe(ClassInfo<ParticleCreaterFromEvent>& c) {
    c.Base<Component>();
    FIELDS(c, animator, particleParam);
    METHODS(c, CreateParticle, CreateEffect);
}

void ParticleCreaterFromEvent::CreateParticle() {
    // Several entries may name the same clip, and each of them makes its effect.
    for (int index = 0; animator && index < int(particleParam.size()); ++index)
        if (particleParam[size_t(index)].animationName == animator->CurrentClip()) CreateEffect(index);
}

void ParticleCreaterFromEvent::CreateEffect(int index) {
    const ParticleParam& entry = particleParam.at(size_t(index));
    if (!entry.ps || !entry.particlesAnchor) return;
    const Ref<SceneObject> effect = entry.ps->Make();
    effect->SetPosition(entry.particlesAnchor->Position());
    const auto particles = effect->GetInChildren<engine::ParticleSystem>();
    // The last particle may start at the very end: a duration of 2 and a longest lifetime of 1.5
    // keep the object for 3.5 seconds.
    effect->DestroyLater(particles ? particles->duration + particles->lifetime.y : 0);
}
