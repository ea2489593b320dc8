#pragma once
#include "engine/classes/class_info.h"
#include "engine/formats/tokens.h"

namespace engine {

// A member of a record that may be anything and is passed on unread.
struct JsonValue {
    std::string json = "null";
};
void Describe(ClassInfo<JsonValue>&);
// A member that is MessagePack already and goes into other MessagePack as it is; anywhere else it is null.
struct PackedValue {
    std::shared_ptr<const std::string> bytes;
};
void Describe(ClassInfo<PackedValue>&);

// Marks what no log may show: c.Field("token", &Account::token).Key("tk").As<Secret>();
struct Secret {};
void Describe(ClassInfo<Secret>&);

// How records look outside. In all of them a field with a key follows its write rule.
enum class RecordStyle : uint8_t {
    // The player's saves and what travels with them: fields by their keys, packed and tagged forms, enums as numbers.
    // Fields without a key aren't written, unless no field of the class has one. An absent or unfit value leaves what
    // the constructor set.
    Save,
    // Plain JSON: keys, or names where a field has none (those are always written, null included); enums as numbers but
    // as names where they are keys. Reading adds to the maps and records that the constructor made.
    Json,
    // The same by names only: everything is written.
    JsonByName,
    // JSON for the log: what is secret reads "(secret)". Only written.
    Log,
    // Settings assets: names, enums by name, "class" where a record may be of several, assets as "bundle/name". A value
    // that doesn't fit is an error.
    Content,
};

// Content that names its own class in its first member, "class". `make` gives the object to fill for that name (empty
// when the content has none), or throws FormatError.
struct Made {
    const Class* itsClass;
    void* whole;
};
void ReadContent(TokenReader& reader, const std::function<Made(const std::string& className)>& make);

// One value out of many: from its first token to its last.
void ReadValue(TokenReader& reader, const Type& type, void* value, RecordStyle style);
// Appends, so that a buffer can be used again.
void WriteMessagePack(std::string& out, const Type& type, const void* value);
void ReadMessagePack(std::string_view bytes, const Type& type, void* value);
std::string WriteJson(const Type& type, const void* value, RecordStyle style);
// False when something in it didn't fit and was passed over.
bool ReadJson(std::string_view json, const Type& type, void* value, RecordStyle style);

// For a record, a Shared one, a list or a map. Reading throws FormatError when the input is broken; what was read until
// then stays in `value`, so read into a fresh one.
template <class T> std::string ToMessagePack(const T& value) {
    std::string out;
    WriteMessagePack(out, TypeOf<T>(), &value);
    return out;
}
template <class T> void FromMessagePack(std::string_view bytes, T& value) {
    ReadMessagePack(bytes, TypeOf<T>(), &value);
}
template <class T> std::string ToJson(const T& value, RecordStyle style = RecordStyle::Json) {
    return WriteJson(TypeOf<T>(), &value, style);
}
template <class T> bool FromJson(std::string_view json, T& value, RecordStyle style = RecordStyle::Json) {
    return ReadJson(json, TypeOf<T>(), &value, style);
}

} // namespace engine
