#pragma once
#include "engine/physics/collider.h"

namespace engine {

class World;

void AddPhysicsClasses();
// Watches the trigger areas in each frame.
void StartPhysics(World& world);

struct RayHit {
    Ref<Collider3D> collider;
    Vector3 point;
    float distance = 0;
    explicit operator bool() const { return bool(collider); }
};

// What lies where. Layers are bits of object layers.
class Physics {
public:
    // All flat colliders under a point of the world; of those made alike, the later lies on top and comes first.
    static std::vector<Ref<Collider2D>> At(Vector2 point, int layers = -1);
    // The first solid collider on the way, not counting those that the ray starts in.
    static RayHit Ray(Vector3 from, Vector3 direction, float length = 1e6f, int layers = -1);
    // All of them, the nearest first.
    static std::vector<RayHit> RayAll(Vector3 from, Vector3 direction, float length = 1e6f, int layers = -1);

    static void WatchTriggers();

private:
    friend class Collider;
    struct Inside {
        Collider *trigger, *other;
        uint32_t first = trigger->number, second = other->number;
        friend bool operator==(const Inside& a, const Inside& b) { return a.first == b.first && a.second == b.second; }
        friend bool operator<(const Inside& a, const Inside& b) {
            return a.first != b.first ? a.first < b.first : a.second < b.second;
        }
    };
    static void Forget(Collider& collider);
    static void Tell(const Inside& inside, bool enters);
    static std::vector<Collider*> colliders; // active ones in the order in which they came
    static std::vector<Inside> inside;       // sorted
};

} // namespace engine
