/*
 * Walks from the root of the stored save down a dotted path and prints what stands at its end.
 * PrintAt takes one name off the path at each record, list or map and calls itself with the rest,
 * while a Shared is looked through without using up a name. A missing object or item prints
 * "none", an unknown field "(no ...)" with its name.
 */
#include "persistence/saved_value.h"

#include "persistence/local_storage.h"
#include "persistence/saves_data.h"

using engine::Kind;

namespace {

std::string PrintAt(const engine::Type& type, void* value, std::string_view path) {
    const std::string_view name = path.substr(0, path.find('.'));
    // For "SB.Fixes.0" this leaves "Fixes.0". The min keeps the start within the path when no dot
    // is left, where substr would throw.
    const std::string_view rest = path.substr(std::min(path.size(), name.size() + 1));
    const auto printMember = [&](const engine::Class& itsClass, void* whole) -> std::string {
        const engine::Class::Found member = itsClass.FindField(whole, name);
        if (!member) return "(no " + std::string(name) + ")";
        engine::FieldValue memberValue(*member.field, member.part);
        return PrintAt(*member.field->type, memberValue.Data(), rest);
    };
    switch (type.kind) {
    case Kind::Shared: {
        void* inside = type.inside(value);
        if (!inside) return "none";
        return type.item ? PrintAt(*type.item, inside, path) : printMember(type.record(), inside);
    }
    case Kind::Record:
        return printMember(type.record(), value);
    case Kind::List:
    case Kind::Map:
        if (name.empty()) return std::to_string(type.count(value));
        for (size_t i = 0; i < type.count(value); ++i) {
            const bool isMap = type.kind == Kind::Map;
            // Map keys are compared in their printed form, so a key that isn't text can be named
            // too.
            if (name == (isMap ? PrintValue(*type.key, type.keyAt(value, i)) : std::to_string(i)))
                return PrintAt(*type.item, isMap ? type.valueAt(value, i) : type.at(value, i), rest);
        }
        return "none";
    default:
        return PrintValue(type, value);
    }
}

} // namespace

std::string SavedValue(std::string_view path) {
    Shared<SavesData> save = LocalStorage().GetLocalSaves();
    return PrintAt(engine::TypeOf<Shared<SavesData>>(), &save, path);
}
