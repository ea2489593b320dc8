#pragma once
#include "engine/animation/curve.h"
#include "engine/draw/renderer.h"
#include "engine/scene/layout.h"

namespace engine {

struct ParticleBurst {
    float time = 0; // after the start of each round
    int min = 10, max = 10;
    static void Describe(ClassInfo<ParticleBurst>& c);
};

enum class ParticleShape : uint8_t { Disc, Ring, Box };
void Describe(EnumNames<ParticleShape>& e);

// Many short-lived pictures: how they come, move and go, in units of a scene. Pairs of numbers are "from,to", and each
// particle takes one between. Effects are layouts, for example builtin/effects/confetti.
class ParticleEmitter {
public:
    static void Describe(ClassInfo<ParticleEmitter>& c);
    virtual ~ParticleEmitter() = default;

    // ---- When
    float duration = 1;               // of a round of bursts and rate
    bool loops = false, plays = true; // `plays`: by itself when it becomes active
    bool prepared = false;            // looks from the start as if it had played for a while
    bool unscaled = false;
    float rate = 0; // a second
    std::vector<ParticleBurst> bursts;
    int most = 500; // at a time

    // ---- Where and whither
    ParticleShape shape = ParticleShape::Disc;
    Vector2 area;                       // radius, or half the sides of a box
    float direction = 90, spread = 360; // degrees; 90 is up
    bool outwards = false;              // away from the middle instead
    Vector2 speed{1, 1};
    float gravity = 0;   // downwards, units a second in each second
    float drag = 0;      // share of the speed lost in a second
    Vector2 sway;        // how far to the sides, how often a second
    bool inWorld = true; // they stay behind when the object moves
    // With two points or more, "0,0; 1,0.5; 2,0", they run along this line at their speed, turned its way. Each comes
    // at some share of its length between the two of `pathStart`, and is gone at its end at the latest.
    std::vector<Vector2> path;
    Vector2 pathStart{0, 0};

    // ---- Looks
    std::vector<Ref<Sprite>> sprites;
    Vector2 lifetime{1, 1}, size{0.2f, 0.2f}; // size of the picture's longer side
    Vector2 turned{0, 0}, spin{0, 0};         // degrees, and degrees a second
    float tumble = 0;                         // turns over, as paper does, so often a second
    std::vector<Color> colors;                // one of these each
    std::vector<Color> fade;                  // times these, evenly over its life
    Curve sizeOverLife;
    Color tint;

    Event<> OnStopped; // the last particle is gone, and no more will come
    Wire onStopped;
    bool destroysObject = false; // then

    // ---- Control. Play starts from the beginning, with the next frame; particles that live go on.
    void Play() { starts = emitting = true; }
    void Stop() { starts = emitting = false; } // those that live go on
    void Clear();                              // at once
    bool IsPlaying() const { return emitting || !particles.empty(); }
    int Count() const { return int(particles.size()); }
    // Some now, elsewhere or in another colour, whether it plays or not.
    struct Emission {
        std::optional<Vector3> position; // in the world
        std::optional<Color> color;
        std::optional<ParticleShape> shape;
        std::optional<Vector2> area;
    };
    void Emit(int count, const Emission& how = {});

    // All of an object and below it.
    static void PlayAll(const SceneObject& object);
    static void StopAll(const SceneObject& object, bool clear = false);

protected:
    virtual Matrix Place() const = 0;
    // Goes on; true if there is something new to draw.
    bool Advance(float seconds);
    void Write(DrawItem& item, const Matrix& placement, Color color) const;
    virtual void Ended() = 0;

private:
    struct Particle {
        Vector3 position, velocity;
        float age, life, size, angle, spin, phase;
        Color color;
        uint8_t sprite;
        float along = 0, pace = 0, heading = 0; // on the path
    };
    void Start();
    void EmitDue(float seconds);
    float Between(Vector2 range);
    float PathLength() const;
    Vector3 OnPath(float along) const;
    void Follow(Particle& p, float seconds) const;

    std::vector<Particle> particles;
    float time = 0, owed = 0;
    uint32_t chance = 0; // its own, so that looks never change what happens in the game
    bool starts = false, emitting = false;
};

class CanvasParticles;

// Particles in a scene, or on a canvas in the place of its object (there give it a scale of 100, since a unit of a
// canvas is a hundredth of a scene's).
class ParticleSystem : public Renderer, public ParticleEmitter {
public:
    static void Describe(ClassInfo<ParticleSystem>& c);

    bool glows = false; // its light adds to what is behind

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override; // they are gone at once
    void OnLateFrame() override;

protected:
    friend class CanvasParticles;
    void Build(DrawItem& item, const Matrix& placement) override;
    Matrix Place() const override { return Object().WorldPlacement(); }
    void Ended() override;

private:
    Ref<CanvasParticles> onCanvas;
};

// Plays a ready effect at a place of the world: "sparkle" of builtin/effects, or any layout ("bundle/name"). It goes
// away by itself if it ends. None if there is no such effect.
Ref<SceneObject> ShowEffect(std::string_view name, const Ref<SceneObject>& parent, Vector3 position);

} // namespace engine
