#pragma once
#include "prelude.h"

namespace Bindings {

class ABinder;

// A component that tells its binders when something of it has changed.
class IBindersNotifier {
public:
    virtual ~IBindersNotifier() = default;
    virtual void AttachBinder(const Ref<ABinder>& binder) = 0;
    virtual void DetachBinder(const Ref<ABinder>& binder) = 0;
    virtual bool ReadyForBind() const = 0;
};

// Which fields a binder may read; a class says so beside its Describe:
//     AllowBinding<Purse>({"coins"});
void AllowBinding(const engine::Class& itsClass, std::initializer_list<const char*> fields);
template <class T> void AllowBinding(std::initializer_list<const char*> fields) {
    AllowBinding(engine::ClassOf<T>(), fields);
}

// Keeps something of its object like a member of another component, which a layout names. Derived classes say what:
//     void Bind(bool init) override {
//         if (init) coins = Getter<int>();
//         if (coins) Get<engine::Text>()->SetText(std::to_string(coins()));
//     }
// A window that is described fills its own fields and needs none of this.
class ABinder : public Component {
public:
    static void Describe(ClassInfo<ABinder>& c);
    static void Bind(const SceneObject& object);          // all that are on it
    static void BindBroadcast(const SceneObject& object); // ... and below it

    void Rebind() { SafeBind(false); }
    void SafeBind(bool init);
    void RebindOnPropertyChanged(const std::string& prop);
    void OnEnabled() override;
    void OnDisabled() override;
    std::string ToString() const;

    Ref<Component> Target;
    std::string MemberName, Params; // what a bound operation gets

protected:
    virtual void Bind(bool init) = 0;

    // ---- Ways to the member; none where the target doesn't have it, with an error line if it has to.
    template <class T> std::function<T()> Getter(bool required = true) const {
        const Found found = FindMember(typeid(T), true);
        if (!found) {
            NotFound("getter", required);
            return nullptr;
        }
        return [target = Target, found] {
            return target ? *static_cast<T*>(engine::FieldValue(*found.field, found.part).Data()) : T();
        };
    }
    template <class T> std::function<void(T)> Setter(bool required = true) const {
        const Found found = FindMember(typeid(T), false);
        if (!found) {
            NotFound("setter", required);
            return nullptr;
        }
        return [target = Target, found](T value) {
            if (!target) return;
            engine::FieldValue member(*found.field, found.part);
            *static_cast<T*>(member.Data()) = std::move(value);
            member.Store();
        };
    }
    // An operation of the target, with `Params` or an argument of the caller's.
    std::function<void(const Any& argument)> Operation(bool required = true) const;

private:
    using Found = engine::Class::Found;
    Found FindMember(const std::type_info& type, bool onlyAllowed) const;
    void NotFound(const char* what, bool required) const;
};

// What a component derives from that wants to be bound to.
class APropertyBindableBehaviour : public Component, public IBindersNotifier {
public:
    void AttachBinder(const Ref<ABinder>& binder) override;
    void DetachBinder(const Ref<ABinder>& binder) override { std::erase(attachedBinders, binder); }
    bool ReadyForBind() const override { return readyForBind; }
    void MakeBindReady() { readyForBind = true; }
    void MakeBindUnready() { readyForBind = false; }
    void MakeBindReadyAndRebindAll() {
        MakeBindReady();
        RebindAll();
    }
    void RebindAll() { RaisePropertyChanged("*"); }
    void RaisePropertyChanged(const std::string& propertyName);

private:
    bool readyForBind = false;
    std::vector<Ref<ABinder>> attachedBinders;
};

} // namespace Bindings
