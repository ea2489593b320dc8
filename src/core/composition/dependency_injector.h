#pragma once
#include "core/composition/reflection.h"

#include <unordered_map>

// Components that the speed league's classes share without knowing who made them. Each is made when it is first asked
// for: of the class itself, or for an interface the first class in the class table that has it.
//     Injected<SpeedEventModel> model; // a described field, filled by InjectObject
class DependencyInjector {
public:
    // None, with an error, for an interface that no class has. Throws when making it asks for it again.
    template <class T> static Shared<T> Resolve() {
        const std::type_index type = typeid(T);
        if (!components.contains(type)) {
            const Making guard(type, engine::ClassOf<T>().Name());
            Register<T>(Make<T>());
        }
        return Shared<T>(std::static_pointer_cast<T>(components.at(type).asked));
    }
    // From now on for all who ask for a T, and for the fields of those who have asked already.
    template <class T> static void ReplaceComponent(const Shared<T>& component) {
        Register<T>(component);
        for (const auto& [type, each] : components) EachField(each.whole, *each.itsClass, &typeid(T));
    }
    template <class T> static void InjectObject(T& object) { EachField(&object, engine::ClassOf<T>(), nullptr); }
    static void ClearCache() { components.clear(); }

    struct Field {
        static void Describe(ClassInfo<Field>& c) {}
        virtual ~Field() = default;
        virtual const std::type_info& Wants() const = 0;
        virtual void Fill() = 0;
    };

private:
    struct Entry {
        std::shared_ptr<void> asked; // as the class that was asked for
        void* whole;                 // as its own
        const engine::Class* itsClass;
    };
    struct Making { // while it is being made
        Making(std::type_index type, const std::string& name);
        ~Making();
        std::type_index type;
    };

    template <class T> static Shared<T> Make() {
        if (engine::ClassOf<T>().CanCreate()) return ReflectionExtensions::Create<T>(engine::ClassOf<T>());
        for (const engine::Class* each : Classes::DerivedFrom(engine::ClassOf<T>()))
            if (each->CanCreate()) return ReflectionExtensions::Create<T>(*each);
        Log::Error("No class is a " + engine::ClassOf<T>().Name());
        return {};
    }
    template <class T> static void Register(const Shared<T>& component) {
        const engine::Class* const own = component ? Classes::Of(*component) : nullptr;
        void* const whole = component ? engine::TypeOf<Shared<T>>().insideWhole(&component) : nullptr;
        components[typeid(T)] = {component, whole, own ? own : &engine::ClassOf<T>()};
    }
    // Those that want this type, or all.
    static void EachField(void* whole, const engine::Class& itsClass, const std::type_info* wanted);

    static std::unordered_map<std::type_index, Entry> components;
};

template <class T> struct Injected : Shared<T>, DependencyInjector::Field {
    static void Describe(ClassInfo<Injected>& c) { c.template Base<DependencyInjector::Field>(); }
    const std::type_info& Wants() const override { return typeid(T); }
    void Fill() override { Shared<T>::operator=(DependencyInjector::Resolve<T>()); }
};
