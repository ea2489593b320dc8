/*
 * Writes a JSON schema for a type out of the engine's table of types and classes. GetSchema opens
 * the outermost object, and Members adds the keywords for one type to whichever object is open, so
 * its caller opens and closes that object. Lists and maps go on to their items through Part,
 * records to their fields through Object, and both come back to Members. They share one writer and
 * one list of the classes being written, which ends the descent when a class holds itself.
 */
#include "sdk/configs/json_schema_generator.h"

#include "engine/formats/json.h"
#include "engine/formats/records.h"

namespace QuillonSDK {
namespace {

using engine::Kind;

struct JSchema {
    // A value that may also be null says so, beside its type.
    static void Name(engine::JsonWriter& out, const char* type, bool mayBeNull) {
        out.Key("type");
        if (!mayBeNull) return out.Text(type);
        out.List(2);
        out.Text(type);
        out.Text("null");
        out.ListEnd();
    }

    static void Whole(engine::JsonWriter& out, const engine::Type& type, bool mayBeNull) {
        Name(out, "integer", mayBeNull);
        const int bits = int(type.size) * 8;
        const bool isSigned = type.kind != Kind::Byte;
        // The shift leaves as many one bits as the greatest value has, one fewer where a bit goes
        // to the sign. A Short has 16 bits: 64 - 16 + 1 is 49, which leaves 32767, and the minimum
        // is -32768. A Byte shifts by 56 and gets 0 to 255.
        const int64_t most = int64_t(~uint64_t(0) >> (64 - bits + isSigned));
        out.Key("minimum");
        out.Int(isSigned ? -most - 1 : 0);
        out.Key("maximum");
        out.Int(most);
    }

    static void Members(engine::JsonWriter& out, const engine::Type& type, std::vector<const engine::Class*>& around,
                        bool mayBeNull) {
        switch (type.kind) {
        case Kind::Bool:
            return Name(out, "boolean", mayBeNull);
        case Kind::Byte:
        case Kind::Short:
        case Kind::Int:
        case Kind::Long:
            return Whole(out, type, mayBeNull);
        case Kind::Enum:
            return Enum(out, type, mayBeNull);
        case Kind::Float:
        case Kind::Double:
            return Name(out, "number", mayBeNull);
        case Kind::Text:
            return Name(out, "string", true);
        case Kind::List:
            Name(out, "array", false);
            return Part(out, "items", *type.item, around);
        case Kind::Map:
            Name(out, "object", false);
            return Part(out, "additionalProperties", *type.item, around);
        case Kind::Nullable:
            // The inner type goes into the same object, where a whole number then reads "type":
            // ["integer", "null"].
            return Members(out, *type.item, around, true);
        case Kind::Shared:
            if (type.item) return Members(out, *type.item, around, true);
            return Object(out, type.record(), around);
        case Kind::Record:
            return Object(out, type.record(), around);
        case Kind::Ref:
            return Name(out, "null", false);
        }
    }

    static void Enum(engine::JsonWriter& out, const engine::Type& type, bool mayBeNull) {
        Whole(out, type, mayBeNull);
        if (!type.names) return;
        std::string names;
        out.Key("description");
        for (const auto& [name, value] : type.names().All()) names += (names.empty() ? "" : ";") + name;
        out.Text(names);
        out.Key("enum");
        out.List(type.names().All().size());
        for (const auto& [name, value] : type.names().All()) out.Int(value);
        out.ListEnd();
    }

    static void Part(engine::JsonWriter& out, const char* key, const engine::Type& type,
                     std::vector<const engine::Class*>& around) {
        // Has to come before the key: in a schema a missing keyword sets no limit, while a key
        // without a value would break the JSON.
        if (type.id == typeid(engine::JsonValue)) return; // anything
        out.Key(key);
        out.Map(0);
        Members(out, type, around, false);
        out.MapEnd();
    }

    static void Object(engine::JsonWriter& out, const engine::Class& itsClass,
                       std::vector<const engine::Class*>& around) {
        if (itsClass.Id() == typeid(engine::JsonValue)) return;
        Name(out, "object", false);
        // The inner one stays a plain object with its members unchecked. Classes are taken off the
        // list once written, so two fields of one class side by side are both written in full.
        if (std::ranges::find(around, &itsClass) != around.end()) return; // it may hold others of its kind
        around.push_back(&itsClass);
        out.Key("properties");
        out.Map(0);
        void* const probe = reinterpret_cast<void*>(uintptr_t(0x10000)); // only its fields are asked for
        itsClass.ForEachField(probe, [&](const engine::Field& field, void*) {
            out.Key(field.key.empty() ? field.name : field.key);
            out.Map(0);
            Members(out, *field.type, around, false);
            // A field userId with the key uid becomes the property uid with the title userId.
            if (!field.key.empty() && field.key != field.name) {
                out.Key("title");
                out.Text(field.name);
            }
            out.MapEnd();
        });
        out.MapEnd();
        out.Key("additionalProperties");
        out.Bool(false);
        around.pop_back();
    }
};

} // namespace

std::string JsonSchemaGenerator::GetSchema(const engine::Type& type) {
    std::string json;
    engine::JsonWriter out(json);
    std::vector<const engine::Class*> around;
    out.Map(0);
    JSchema::Members(out, type, around, false);
    out.MapEnd();
    return json;
}

} // namespace QuillonSDK
