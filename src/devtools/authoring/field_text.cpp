/*
 * Turns a component's field into text for the bench and typed text back into the field. Plain
 * values go straight to the engine's own printing and parsing; references, alone or in a list, are
 * handled here by name. Print picks names that Parse can find again, and Parse looks among the
 * assets first and then among the objects of the world.
 */
#include "devtools/authoring/field_text.h"

#include "engine/assets/asset.h"
#include "engine/scene/world.h"
#include "engine/text/pieces.h"

namespace FieldText {

using engine::Kind;

static bool IsListOfReferences(const engine::Type& type) {
    return type.kind == Kind::List && type.item->kind == Kind::Ref;
}

bool CanBeTyped(const engine::Type& type) {
    // A list within a list is refused, as one kind of separator couldn't tell the two levels
    // apart.
    if (type.kind == Kind::List) return type.item->kind != Kind::List && CanBeTyped(*type.item);
    // This relies on the order of Kind: whatever stands before Record counts as plain. A record
    // must bring its own print.
    return type.kind < Kind::Record || type.kind == Kind::Ref || (type.kind == Kind::Record && type.record().print);
}

static std::string NameOfTarget(const engine::Watched* target) {
    if (const auto* asset = dynamic_cast<const engine::Asset*>(target)) return asset->AssetPath();
    const auto* object = dynamic_cast<const SceneObject*>(target);
    if (const auto* component = dynamic_cast<const Component*>(target)) object = &component->Object();
    if (!object) return "";
    // The short name serves only if a search for it leads back to this very object.
    return engine::World::Get().Find(object->Name()) == object ? object->Name()
                                                               : object->Path(); // several objects have this name
}

std::string Print(const engine::Type& type, const void* value) {
    if (type.kind == Kind::Ref) return NameOfTarget(type.target(value));
    if (!IsListOfReferences(type)) return engine::PrintValue(type, value);
    std::string names;
    for (size_t i = 0; i < type.count(value); ++i)
        names += (i ? ";" : "") + Print(*type.item, type.at(const_cast<void*>(value), i));
    return names;
}

static bool Point(const engine::Type& type, void* reference, std::string_view name) {
    const engine::Class* wanted = type.record ? &type.record() : nullptr;
    // An asset with that name decides the matter: if the reference doesn't take it, objects are
    // not tried. Where no findAsset is set, only objects are searched.
    if (engine::Asset* asset = engine::findAsset ? engine::findAsset(wanted, name) : nullptr)
        return type.point(reference, asset);
    const Ref<SceneObject> object = engine::World::Get().Find(name);
    if (!object) return false;
    // The object itself is tried first, then its components in their order. So an object's name
    // typed into a field for a component picks the first component that fits.
    return type.point(reference, object.Get()) ||
           std::ranges::any_of(object->Components(), [&](Component* each) { return type.point(reference, each); });
}

bool Parse(const engine::Type& type, void* value, std::string_view text) {
    if (type.kind != Kind::Ref && !IsListOfReferences(type)) return engine::ParseValue(type, value, text);
    // Reading goes into a value of its own, so that a name that fails halfway through a list
    // leaves the field as it was.
    engine::Value read(type); // stays none, or empty, without a text
    if (type.kind == Kind::Ref) {
        if (!text.empty() && !Point(type, read.Data(), text)) return false;
    } else {
        while (!text.empty())
            if (!Point(*type.item, type.add(read.Data()), engine::TakeUntil(text, ';'))) return false;
    }
    type.copy(value, read.Data());
    return true;
}

} // namespace FieldText
