/*
 * Tells whether an object is seen turned over, and turns pictures, points and whole objects back.
 * Switching it on is not enough: At also wants a root canvas with a negative x scale and no
 * enabled AsDrawn on the object or above it.
 */
#include "engine/ui/mirroring.h"

#include "engine/ui/canvas.h"

namespace engine {

static bool isOn = false;

bool Mirroring::IsOn() { return isOn; }
void Mirroring::Switch(bool on) { isOn = on; }

bool Mirroring::At(const SceneObject& object) {
    if (!isOn) return false;
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (AsDrawn::Holds(*o)) return false;
    const Canvas* canvas = Canvas::RootOf(object);
    return canvas && canvas->Object().LocalScale().x < 0;
}

Matrix Mirroring::TurnedBack(const SceneObject& object, const Rect& area, const Matrix& placement) {
    if (!At(object)) return placement;
    Matrix back = placement;
    // Puts 2 * centre - x in place of x: in an area from 0 to 100, 10 lands where 90 was.
    back.right = placement.right * -1;
    back.origin = placement.origin + placement.right * (2 * area.Center().x);
    return back;
}

Vector2 Mirroring::TurnedBack(const RectTransform& element, Vector2 point) {
    return At(element.Object()) ? Vector2{2 * element.LocalRect().Center().x - point.x, point.y} : point;
}

void AsDrawn::Describe(ClassInfo<AsDrawn>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, isTurned);
}

bool AsDrawn::Holds(const SceneObject& object) {
    const Ref<AsDrawn> found = object.Get<AsDrawn>();
    return found && found->IsEnabled();
}

// Asks about the parent, as At would find this component on the object itself and say no.
void AsDrawn::OnLateFrame() { Turn(Object().Parent() && Mirroring::At(*Object().Parent())); }

void AsDrawn::Turn(bool over) {
    const Vector3 scale = Object().LocalScale();
    if ((scale.x < 0) != over) Object().SetLocalScale({-scale.x, scale.y, scale.z});
    // The pivot moves only when the state changes, or 0.2 would jump to 0.8 and back.
    if (std::exchange(isTurned, over) == over) return;
    RectTransform& rect = *RectTransform::Of(&Object()); // the object turns where it stands
    rect.SetPivot({1 - rect.Pivot().x, rect.Pivot().y});
}

} // namespace engine
