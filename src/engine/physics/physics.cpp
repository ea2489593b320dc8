/*
 * Answers what lies at a point or along a ray, and tells trigger areas who comes and goes. All of
 * it works on `colliders`, which the colliders themselves join and leave as they are switched on
 * and off. WatchTriggers compares the pairs that touch in this frame with those in `inside` and
 * tells the difference; Forget ends the pairs of a collider that leaves in between.
 */
#include "engine/physics/physics.h"

#include "engine/scene/world.h"

namespace engine {

std::vector<Collider*> Physics::colliders;
std::vector<Physics::Inside> Physics::inside;

void AddPhysicsClasses() {
    Classes::Add<BoxCollider2D>("BoxCollider2D");
    Classes::Add<CircleCollider2D>("CircleCollider2D");
    Classes::Add<PolygonCollider2D>("PolygonCollider2D");
    Classes::Add<BoxCollider>("BoxCollider");
    Classes::Add<SphereCollider>("SphereCollider");
    Classes::Add<CapsuleCollider>("CapsuleCollider");
}

void StartPhysics(World& world) { world.Each(Phase::Physics, Action<>(&Physics::WatchTriggers)); }

std::vector<Ref<Collider2D>> Physics::At(Vector2 point, int layers) {
    std::vector<Ref<Collider2D>> found;
    // Goes backwards, so the collider that became active last comes first.
    for (size_t i = colliders.size(); i-- > 0;)
        if (colliders[i]->isFlat && colliders[i]->IsIn(layers))
            if (auto* flat = static_cast<Collider2D*>(colliders[i]); flat->Contains(point)) found.push_back(flat);
    return found;
}

std::vector<RayHit> Physics::RayAll(Vector3 from, Vector3 direction, float length, int layers) {
    std::vector<RayHit> hits;
    const float size = direction.Length();
    if (size == 0) return hits;
    direction = direction / size;
    for (Collider* collider : colliders) {
        if (collider->isFlat || !collider->IsIn(layers)) continue;
        auto* const solid = static_cast<Collider3D*>(collider);
        // Past the whole of it?
        const Vector3 way = solid->Middle() - from;
        const float along = Dot(way, direction), reach = solid->Reach();
        // Skips a solid whose surrounding ball is behind the start, beyond the end or beside the
        // ray.
        if (along < -reach || along > length + reach || (way - direction * along).Length() > reach) continue;
        // A step as long as the distance can't miss anything; the steps get shorter until it is there.
        constexpr float there = 1e-4f;
        float at = 0, distance = solid->Distance(from);
        // A ray that starts inside a solid, or on its surface, doesn't hit that one.
        if (distance <= there) continue;
        // From 5 away, a ball of radius 0.5 straight ahead is 4.5 off: one step of 4.5 arrives.
        // Rays that graze a surface take many small steps, hence the limit of 100 and the wider
        // tolerance below.
        for (int step = 0; step < 100 && distance > there && at <= length; ++step) {
            at += distance;
            distance = solid->Distance(from + direction * at);
        }
        if (distance <= 10 * there && at <= length) hits.push_back({solid, from + direction * at, at});
    }
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

RayHit Physics::Ray(Vector3 from, Vector3 direction, float length, int layers) {
    std::vector<RayHit> hits = RayAll(from, direction, length, layers);
    return hits.empty() ? RayHit() : hits.front();
}

// ---- Trigger areas

void Physics::Tell(const Inside& pair, bool enters) {
    SceneObject* receiver = pair.trigger->receiver ? pair.trigger->receiver.Get() : &pair.trigger->Object();
    // Asks for the size and the component anew each time, as a hook that adds one may move the
    // list.
    for (size_t i = 0; i < receiver->Components().size(); ++i) { // a hook may add some
        Component* c = receiver->Components()[i];
        if (!c->IsPresent()) continue;
        Guard(c, [&] {
            if (enters)
                c->OnTriggerEnter(*pair.other);
            else
                c->OnTriggerLeave(*pair.other);
        });
    }
}

void Physics::Forget(Collider& collider) {
    std::erase(colliders, &collider);
    // Searches from the start after each hook, because hooks may change `inside` themselves. The
    // pair is copied and removed before it is told, so a nested call can't tell the same leave
    // twice.
    for (;;) {
        const auto at = std::find_if(inside.begin(), inside.end(), [&](const Inside& pair) {
            return pair.trigger == &collider || pair.other == &collider;
        });
        if (at == inside.end()) return;
        const Inside pair = *at;
        inside.erase(at);
        Tell(pair, false);
    }
}

void Physics::WatchTriggers() {
    static std::vector<Inside> now, changes;
    now.clear();
    for (Collider* trigger : colliders) {
        if (!trigger->isTrigger) continue;
        for (Collider* other : colliders) {
            // Flat and solid shapes never meet, nor do two colliders of one object. The other may
            // be a trigger itself; then each can report the other.
            if (other->isFlat != trigger->isFlat || &other->Object() == &trigger->Object()) continue;
            if (!other->IsIn(trigger->onlyLayers)) continue;
            if (!trigger->onlyTag.empty() && other->Object().tag != trigger->onlyTag) continue;
            if (trigger->Touches(*other)) now.push_back({trigger, other});
        }
    }
    // Comparing with `inside`, set_difference and lower_bound all need the same sorted order.
    std::sort(now.begin(), now.end());
    if (now == inside) return;
    const auto tell = [&](const std::vector<Inside>& these, const std::vector<Inside>& without, bool enters) {
        changes.clear();
        std::set_difference(these.begin(), these.end(), without.begin(), without.end(), std::back_inserter(changes));
        for (size_t i = 0; i < changes.size(); ++i) {
            const Inside pair = changes[i];
            // A hook before may have switched one of them off.
            if (!pair.trigger->IsActive() || !pair.other->IsActive()) continue;
            const auto at = std::lower_bound(inside.begin(), inside.end(), pair);
            // Skips what a hook has settled meanwhile: an enter whose pair is already inside, or a
            // leave that Forget has told.
            if ((at != inside.end() && *at == pair) == enters) continue;
            if (enters)
                inside.insert(at, pair);
            else
                inside.erase(at);
            // Told only once `inside` is up to date: if the hook switches a collider off, Forget
            // finds the new pair and tells its leave.
            Tell(pair, enters);
        }
    };
    static std::vector<Inside> before;
    // Hooks change `inside` while the changes are told, so both rounds compare with this copy.
    // Leaves come before enters.
    before = inside;
    tell(before, now, false);
    tell(now, before, true);
}

} // namespace engine
