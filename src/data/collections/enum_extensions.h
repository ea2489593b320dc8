#pragma once
#include "engine/text/format.h"
#include "prelude.h"

namespace EnumExtensions {

// The value of exactly this name, for enums that describe their names. Throws for anything else, numbers included.
template <class T>
requires std::is_enum_v<T> T ToEnum(std::string_view value) {
    if (value.empty()) throw std::invalid_argument("Value cant be null!");
    if (const auto found = engine::TypeOf<T>().names().ValueOf(value)) return T(*found);
    throw std::invalid_argument(engine::Format("Value ({0}) not found in {1}!", value, typeid(T).name()));
}

} // namespace EnumExtensions
