/*
 * Holds the injector's shared registry, guards against types that need each other, and fills the
 * injected fields of an object through its class description.
 */
#include "core/composition/dependency_injector.h"

std::unordered_map<std::type_index, DependencyInjector::Entry> DependencyInjector::components;
static std::vector<std::type_index> beingMade;

DependencyInjector::Making::Making(std::type_index type, const std::string& name) : type(type) {
    // If A needs B and B needs A, the second Making of A throws. Its destructor then doesn't run,
    // so the outer A stays listed until its own Making ends.
    if (std::ranges::count(beingMade, type)) throw std::logic_error("Cyclic dependency detected in " + name);
    beingMade.push_back(type);
}
DependencyInjector::Making::~Making() { std::erase(beingMade, type); }

// Without `wanted`, all injected fields are filled; with it, only those that want exactly that
// type.
void DependencyInjector::EachField(void* whole, const engine::Class& itsClass, const std::type_info* wanted) {
    if (!whole) return;
    const engine::Class& marked = engine::ClassOf<Field>();
    itsClass.ForEachField(whole, [&](const engine::Field& field, void* part) {
        if (field.type->kind != engine::Kind::Record || !field.type->record().IsA(marked)) return;
        engine::FieldValue value(field, part);
        auto& injected = *static_cast<Field*>(engine::ConvertToBase(value.Data(), field.type->record(), marked));
        if (!wanted || injected.Wants() == *wanted) injected.Fill();
    });
}
