#pragma once
#include "prelude.h"

// One object of each class in the class table that fits, in the table's order. An interface counts for a class that
// describes it as a base.
namespace ReflectionExtensions {

template <class T> using Instances = OrderedMap<const engine::Class*, Shared<T>>;

template <class T> Shared<T> Create(const engine::Class& itsClass) {
    Shared<T> made;
    engine::TypeOf<Shared<T>>().Adopt(&made, itsClass.Create(), itsClass);
    return made;
}

template <class T, std::predicate<const engine::Class&> F> Instances<T> CreateInstancesByPredicate(F fits) {
    Instances<T> made;
    for (const engine::Class* each : Classes::DerivedFrom(engine::ClassOf<T>()))
        if (each->CanCreate() && fits(*each)) made[each] = Create<T>(*each);
    return made;
}

// All that extend T, but not T itself.
template <class T> Instances<T> CreateAbstractClassImplementations() {
    return CreateInstancesByPredicate<T>([](const engine::Class&) { return true; });
}

// The same with T itself, if there can be one.
template <class T> Instances<T> CreateInterfaceImplementations() {
    Instances<T> made;
    if (const engine::Class& own = engine::ClassOf<T>(); own.CanCreate()) made[&own] = Create<T>(own);
    for (auto& [each, instance] : CreateAbstractClassImplementations<T>()) made[each] = instance;
    return made;
}

} // namespace ReflectionExtensions

// Copies every described field to the one of that name in a record of another kind. It throws when there is none, or
// when that has another type.
namespace FieldsCopy {
void Copy(const void* source, const engine::Class& sourceClass, void* target, const engine::Class& targetClass);
template <class TSource, class TTarget> void Copy(const TSource& source, TTarget& target) {
    Copy(&source, engine::ClassOf<TSource>(), &target, engine::ClassOf<TTarget>());
}
} // namespace FieldsCopy

template <class TTarget> struct PropertyCopy {
    template <class TSource> static TTarget CopyFrom(const TSource& source) {
        TTarget target;
        FieldsCopy::Copy(source, target);
        return target;
    }
};

// Takes the records out of the settings assets that carry them. The assets keep owning them.
template <class TSource, class TType> struct ConfigsValuesSetter {
    static void SetValues(const TSource& copy, const TType*& paste) { paste = &copy.GetConfig(); }
    static void SetValues(const std::vector<Ref<TSource>>& copy, std::vector<const TType*>& paste) {
        paste.clear();
        for (const Ref<TSource>& asset : copy) paste.push_back(&asset->GetConfig());
    }
};
