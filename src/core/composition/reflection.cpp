/*
 * Copies fields between two records whose classes are known only at run time, walking the source's
 * described fields and looking up each name in the target.
 */
#include "core/composition/reflection.h"

void FieldsCopy::Copy(const void* source, const engine::Class& sourceClass, void* target,
                      const engine::Class& targetClass) {
    const auto fail = [&](const std::string& field, const char* why) {
        throw std::invalid_argument("Property " + field + why + targetClass.Name());
    };
    sourceClass.ForEachField(const_cast<void*>(source), [&](const engine::Field& from, void* part) {
        const engine::Class::Found to = targetClass.FindField(target, from.name);
        if (!to) fail(from.name, " is not present and accessible in ");
        // Nothing is converted, as one type's copy serves both sides. Fields copied before a throw
        // stay copied.
        if (to.field->type != from.type) fail(from.name, " has an incompatible type in ");
        engine::FieldValue value(*to.field, to.part);
        from.type->copy(value.Data(), engine::FieldValue(from, part).Data());
        value.Store();
    });
}
