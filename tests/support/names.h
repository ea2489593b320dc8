#pragma once
#include "engine/classes/type.h"

#include <ostream>

// A failure calls an enum's value as content does, or by its number, in place of "4-byte object <03-00 00-00>".
template <class E>
requires std::is_enum_v<E>
void PrintTo(const E& value, std::ostream* out) {
    const std::string* name = nullptr;
    if constexpr (requires(engine::EnumNames<E> & names) { Describe(names); })
        name = engine::TypeOf<E>().names().NameOf(int64_t(value));
    *out << (name ? *name : std::to_string(int64_t(value)));
}
