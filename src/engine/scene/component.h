#pragma once
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/classes/class_info.h"
#include "engine/scene/routine.h"

namespace engine {

class SceneObject;
class World;

// A part of a scene object: what it shows, or what it does. Override the hooks that you need; they must be public. The
// engine calls them in this order and catches what they throw:
//     OnCreated     once, when the object is first active: inside the call that adds or clones it
//     OnEnabled     each time the component becomes active
//     OnStarted     once, before its first frame, when whoever made it has filled it
//     OnFrame, then routines and animation, then OnLateFrame
//     OnDisabled    each time it stops being active
//     OnDestroyed   once, at the end of the frame in which it was destroyed
class Component : public Watched {
public:
    static void Describe(ClassInfo<Component>& c);
    ~Component() override;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnGui() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    // The app goes to the background (true) or comes back, gains or loses the focus, is about to end.
    virtual void OnPause(bool paused) {}
    virtual void OnFocus(bool focused) {}
    virtual void OnQuit() {}
    // Another collider comes into this object's trigger area, or leaves it.
    virtual void OnTriggerEnter(Component& other) {}
    virtual void OnTriggerLeave(Component& other) {}
    // The object's picture comes into the view of any camera, or leaves the last one.
    virtual void OnVisible() {}
    virtual void OnInvisible() {}
    // The object's place among others, or the object list below it, changed.
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}
    // For the one component that decides where its object stands, as rectangles do: `position` is about to be used, and
    // something changed here or above; somebody moved the object by hand.
    virtual void OnPlacing(Vector3& position) {}
    virtual void OnMoved(Vector3 by) {}

    SceneObject& Object() const { return *object; }
    const Class& GetClass() const { return *itsClass; }
    // The object's name and the component's class, for the log.
    std::string LogName() const override;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    // Enabled, on an object that is active together with all its parents.
    bool IsActive() const { return active; }

    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();
    // Calls an operation after some game seconds, also while the object is inactive, unless the component is destroyed.
    void CallLater(double seconds, std::function<void()> operation);

    // From now on it reads as none; its memory goes at the end of the frame.
    void Destroy();

    // Short ways to Object()'s look-ups.
    template <class T> Ref<T> Get() const;
    template <class T> Ref<T> GetInChildren(bool alsoInactive = false) const;
    template <class T> Ref<T> GetInParents() const;

    // Which hooks a class overrides, so that nobody calls empty ones every frame.
    enum Hook : uint32_t { PhysicsStep = 1, Frame = 2, LateFrame = 4, Gui = 8, Started = 16, Placing = 32 };

private:
    friend class SceneObject;
    friend class World;
    friend class Cloner;
    void UpdateActivity();
    void Awake();
    void TearDown();

    SceneObject* object = nullptr;
    const Class* itsClass = nullptr;
    uint32_t age = 0;
    bool enabled = true, active = false, created = false, started = false, hasRoutines = false;
};
extern template const Class& ClassOf<Component>();

template <class T> uint32_t HooksOf() {
    // An operation that can't be named from here is a private override.
    uint32_t hooks = 0;
#define ENGINE_HOOK(hook, operation)                                                                                   \
    if constexpr (requires { &T::operation; }) {                                                                       \
        if (!std::same_as<decltype(&T::operation), decltype(&Component::operation)>) hooks |= Component::hook;         \
    } else {                                                                                                           \
        hooks |= Component::hook;                                                                                      \
    }
    ENGINE_HOOK(PhysicsStep, OnPhysicsStep)
    ENGINE_HOOK(Frame, OnFrame)
    ENGINE_HOOK(LateFrame, OnLateFrame)
    ENGINE_HOOK(Gui, OnGui)
    ENGINE_HOOK(Started, OnStarted)
    ENGINE_HOOK(Placing, OnPlacing)
#undef ENGINE_HOOK
    return hooks;
}

} // namespace engine

#include "engine/scene/scene_object.h"
