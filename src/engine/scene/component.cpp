/*
 * Keeps a component's state in step with what the engine calls on it. Awake creates it at most
 * once until TearDown; UpdateActivity works out whether it should be active and, on a change,
 * updates the world's hook lists and calls OnEnabled or OnDisabled. Destroy takes the same path
 * before the component vanishes, so one that was active still gets its OnDisabled.
 */
#include "engine/scene/component.h"

#include "engine/scene/world.h"

namespace engine {

void Component::Describe(ClassInfo<Component>& c) {
    c.Property("enabled", &Component::IsEnabled, &Component::SetEnabled);
}

Component::~Component() = default;

std::string Component::LogName() const { return (object ? object->Path() : std::string()) + "/" + Watched::LogName(); }

void Component::SetEnabled(bool value) {
    enabled = value;
    if (object) UpdateActivity();
}

void Component::Awake() {
    if (created || !IsPresent()) return;
    created = true;
    Guard(this, [this] { OnCreated(); });
}

void Component::UpdateActivity() {
    const bool should = enabled && created && object->active && IsPresent();
    if (should == active) return;
    // Set before the hooks run, so that a hook which changes `enabled` is compared with the new
    // state.
    active = should;
    World& world = World::Get();
    // In the order of the Hook bits: i = 2 tests bit 4, LateFrame, and picks lateHooks.
    World::HookList* const lists[] = {&world.physicsHooks, &world.frameHooks, &world.lateHooks, &world.guiHooks};
    for (int i = 0; i < 4; ++i)
        if (itsClass->hooks & 1u << i) {
            if (should)
                lists[i]->Add(this);
            else
                lists[i]->Remove(this);
        }
    if (should) {
        if (!started && itsClass->hooks & Started) world.fresh.push_back(this);
        Guard(this, [this] { OnEnabled(); });
    } else {
        Guard(this, [this] { OnDisabled(); });
    }
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!object->active || !IsPresent()) return {}; // a routine of an inactive object would have ended already
    hasRoutines = true;
    return World::Get().routines.Start(this, std::move(routine));
}

void Component::StopRoutines() {
    // The flag spares the call when no routine was ever started.
    if (hasRoutines) World::Get().routines.StopAllOf(this);
    hasRoutines = false;
}

void Component::CallLater(double seconds, std::function<void()> operation) {
    World::Get().CallLater(seconds, Action<>(this, std::move(operation)));
}

void Component::Destroy() {
    if (!IsPresent()) return;
    enabled = false;
    UpdateActivity();
    StopRoutines();
    if (!IsPresent()) return; // one of its hooks has destroyed it already
    if (object->placer == this) object->placer = nullptr;
    Vanish();
    World::Get().dyingComponents.push_back(this);
}

void Component::TearDown() {
    // What never had OnCreated gets no OnDestroyed either.
    if (created) Guard(this, [this] { OnDestroyed(); });
    created = false;
}

template const Class& ClassOf<Component>();

} // namespace engine
