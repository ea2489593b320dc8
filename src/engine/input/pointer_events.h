#pragma once
#include "engine/scene/component.h"

namespace engine {

// One finger from its touch to its release, or the mouse as it wanders. It is the same record all the way, so a handler
// may change it for those that come after.
struct PointerEvent {
    int finger = 0;
    Vector2 position, delta, pressPosition; // screen pixels
    double pressTime = 0;                   // unscaled seconds
    Vector2 wheel;
    Ref<SceneObject> over;    // what lies under it now
    Ref<SceneObject> touched; // what lay under it when it came down
    Ref<SceneObject> pressed; // who takes the press (and may get the click)
    Ref<SceneObject> dragged; // who takes the drag
    Vector3 worldPosition;    // where it hits `over`
    bool dragging = false, mayClick = false;
    float dragThreshold = 0; // pixels; OnPotentialDrag may set it to 0
};

// What components may do about fingers. Each event goes to the object that was hit or the first one above it that has a
// handler; all handlers on that object get it.
struct IPointerDown {
    virtual void OnPointerDown(PointerEvent& e) = 0;
};
struct IPointerUp { // also after a drag, wherever the finger is by then
    virtual void OnPointerUp(PointerEvent& e) = 0;
};
struct IPointerClick { // down and up on the same object, without a drag
    virtual void OnPointerClick(PointerEvent& e) = 0;
};
struct IPointerEnter { // every object from the one that was hit upwards
    virtual void OnPointerEnter(PointerEvent& e) = 0;
};
struct IPointerExit {
    virtual void OnPointerExit(PointerEvent& e) = 0;
};
struct IPotentialDrag { // with the press, before anybody knows whether it becomes a drag
    virtual void OnPotentialDrag(PointerEvent& e) = 0;
};
struct IBeginDrag {
    virtual void OnBeginDrag(PointerEvent& e) = 0;
};
struct IDrag { // only who has this can be dragged
    virtual void OnDrag(PointerEvent& e) = 0;
};
struct IEndDrag {
    virtual void OnEndDrag(PointerEvent& e) = 0;
};
struct IWheel {
    virtual void OnWheel(PointerEvent& e) = 0;
};
struct ISelect { // the control that was pressed last; pressing anything else ends it
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

// Turns fingers into those events.
namespace Pointers {

// Once for the app's world, after Input::Start.
void Start(World& world);

// Something that fingers can hit. Finders are asked by their order, and the first answer counts: the interface
// (0), flat colliders (10), solid ones (20).
struct Hit {
    SceneObject* object = nullptr; // none: nothing there
    Vector3 position;
};
using Finder = std::function<Hit(Vector2 screen)>;
void AddFinder(int order, Finder finder);
Hit HitAt(Vector2 screen);

// Whether a finger, or the mouse, is over the interface (and not over the scene behind it).
bool IsOverInterface(Vector2 screen);
bool IsOverInterface();

Ref<SceneObject> Selected();
void Select(const Ref<SceneObject>& object);

// Pixels that a finger may stray before a press becomes a drag. Never less than 2 mm, however many those are: no finger
// is steadier.
float DragThreshold();
void SetDragThreshold(float pixels);

// Gives an event to the object or the first one above it that handles it, and tells who that was.
template <class I, class... Args>
SceneObject* Send(SceneObject* object, void (I::*operation)(Args...), std::type_identity_t<Args>... args);
// The first object from here upwards that has such a handler.
template <class I> SceneObject* FindHandler(SceneObject* object);

// ----

template <class I> SceneObject* FindHandler(SceneObject* object) {
    for (; object; object = object->Parent())
        for (Component* c : object->Components())
            if (c->IsActive() && dynamic_cast<I*>(c)) return object;
    return nullptr;
}

// To this object's own handlers only.
template <class I, class... Args>
void Tell(SceneObject* object, void (I::*operation)(Args...), std::type_identity_t<Args>... args) {
    if (!object || !object->IsPresent()) return;
    // Handlers may add or remove components; their memory stays until the frame ends.
    const std::vector<Component*> components(object->Components().begin(), object->Components().end());
    for (Component* c : components)
        if (I* handler = c->IsActive() ? dynamic_cast<I*>(c) : nullptr)
            Guard(c, [&] { (handler->*operation)(args...); });
}

template <class I, class... Args>
SceneObject* Send(SceneObject* object, void (I::*operation)(Args...), std::type_identity_t<Args>... args) {
    SceneObject* taker = FindHandler<I>(object);
    Tell(taker, operation, args...);
    return taker;
}

} // namespace Pointers
} // namespace engine
