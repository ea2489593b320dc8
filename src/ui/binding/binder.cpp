/*
 * Ties a binder to a named member of another component, found through the class descriptions at
 * run time. On enabling, a binder attaches itself to its target if that is a notifier, and binds
 * if the target is ready. After that RaisePropertyChanged reaches the attached binders, and those
 * with that member name bind again. Getters work only for fields listed through AllowBinding, so
 * the list has to be filled before a binder asks for one.
 */
#include "ui/binding/binder.h"

#include "engine/text/format.h"

#include <set>

namespace Bindings {

// The static inside the function is made on the first call, so it is there even for classes that
// register during static initialisation.
static std::set<const engine::Field*>& Allowed() {
    static std::set<const engine::Field*> fields;
    return fields;
}

void AllowBinding(const engine::Class& itsClass, std::initializer_list<const char*> fields) {
    for (const engine::Field& field : itsClass.Fields())
        if (std::ranges::find(fields, field.name) != fields.end()) Allowed().insert(&field);
}

void ABinder::Describe(ClassInfo<ABinder>& c) {
    c.Base<Component>();
    c.Field("target", &ABinder::Target);
    c.Field("memberName", &ABinder::MemberName);
    c.Field("params", &ABinder::Params);
}

void ABinder::Bind(const SceneObject& object) {
    for (const Ref<ABinder>& binder : object.GetAllInChildren<ABinder>())
        if (&binder->Object() == &object) binder->Rebind();
}

void ABinder::BindBroadcast(const SceneObject& object) {
    for (const Ref<ABinder>& binder : object.GetAllInChildren<ABinder>()) binder->Rebind();
}

void ABinder::SafeBind(bool init) {
    engine::Guard(this, [&] { Bind(init); });
}

void ABinder::RebindOnPropertyChanged(const std::string& prop) {
    if (prop == "*" || prop == MemberName) SafeBind(false);
}

void ABinder::OnEnabled() {
    if (!Target) return;
    const Ref<IBindersNotifier> notifier = Target.As<IBindersNotifier>();
    // Attaching comes before the ready check: a target that isn't ready yet can still reach this
    // binder later through RebindAll.
    if (notifier) notifier->AttachBinder(this);
    if (!notifier || notifier->ReadyForBind()) SafeBind(true);
}

void ABinder::OnDisabled() {
    if (const Ref<IBindersNotifier> notifier = Target.As<IBindersNotifier>()) notifier->DetachBinder(this);
}

std::string ABinder::ToString() const {
    const std::string self = LogName();
    return Target ? self + " On " + Target->LogName() + "." + MemberName : self;
}

ABinder::Found ABinder::FindMember(const std::type_info& type, bool onlyAllowed) const {
    if (!Target) return {};
    // The cast gives the address of the complete object, which may differ from the component
    // pointer under multiple inheritance.
    const Found found = Target->GetClass().FindField(dynamic_cast<void*>(Target.Get()), MemberName);
    // The type must match exactly, as Getter and Setter cast the raw data to it: an int field is
    // not found for a float.
    const bool fits = found && found.field->type->id == type && (!onlyAllowed || Allowed().contains(found.field));
    return fits ? found : Found();
}

void ABinder::NotFound(const char* what, bool required) const {
    const std::string member = (Target ? Target->LogName() : std::string()) + "." + MemberName;
    if (required)
        Log::Error("[ABinder] - Init Fail: " + member + " has no " + what);
    else
        Log::Info("[ABinder] - Property " + member + " has no " + what + ". Binder get logic will not work.");
}

std::function<void(const Any&)> ABinder::Operation(bool required) const {
    if (!Target || !Target->GetClass().HasMethod(MemberName)) {
        NotFound("getter", required);
        return nullptr;
    }
    // Target, name and params are captured now, so later changes to the binder's fields need a new
    // operation. An empty argument falls back to the params.
    return [target = Target, name = MemberName, own = Any(Params)](const Any& argument) {
        if (target)
            target->GetClass().Call(dynamic_cast<void*>(target.Get()), name, argument.HasValue() ? argument : own);
    };
}

// ---- Those who are bound to

void APropertyBindableBehaviour::AttachBinder(const Ref<ABinder>& binder) {
    if (std::ranges::find(attachedBinders, binder) == attachedBinders.end()) attachedBinders.push_back(binder);
}

void APropertyBindableBehaviour::RaisePropertyChanged(const std::string& propertyName) {
    // Goes over a copy, because a binder may attach or detach while it binds, and that would
    // invalidate a loop over the member.
    for (const Ref<ABinder>& binder : std::vector(attachedBinders))
        if (binder) binder->RebindOnPropertyChanged(propertyName);
}

} // namespace Bindings
