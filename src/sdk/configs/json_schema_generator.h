#pragma once
#include "prelude.h"

namespace QuillonSDK {

// What a configuration of a class looks like, as a JSON schema for whoever writes one. It walks the class table;
// members have the names that they have in JSON.
struct JsonSchemaGenerator {
    template <class T> static std::string GetSchema() { return GetSchema(engine::TypeOf<T>()); }
    static std::string GetSchema(const engine::Type& type);
};

} // namespace QuillonSDK
