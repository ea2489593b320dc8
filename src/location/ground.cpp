/*
 * Derives an object's drawing order and, if it resizes, its scale from its local position, late in
 * the frame and only after a move.
 */
#include "location/ground.h"

#include "engine/draw/renderer.h"

void OnGround::Describe(ClassInfo<OnGround>& c) {
    c.Base<Component>();
    c.Needs<engine::SortingGroup>();
    FIELDS(c, resizes);
}

void OnGround::OnCreated() { SetScale(Object().LocalScale()); }

void OnGround::SetScale(Vector3 value) {
    scale = value;
    // NAN equals nothing, so OnLateFrame applies the new scale even to an object that hasn't
    // moved.
    place.x = NAN;
    OnLateFrame();
}

void OnGround::OnLateFrame() {
    const Vector3 now = Object().LocalPosition();
    if (now == place) return;
    place = now;
    Get<engine::SortingGroup>()->SetSortingOrder(Ground::SortingOrder(place));
    if (resizes) Object().SetLocalScale(scale * Ground::Size(place));
}
