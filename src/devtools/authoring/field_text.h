#pragma once
#include "engine/classes/type.h"

// A field of a component as makers read and type it on the bench. What it refers to goes by the name of an asset
// ("gardenscene/oak") or of an object; several are separated by ";".
namespace FieldText {

bool CanBeTyped(const engine::Type& type);
std::string Print(const engine::Type& type, const void* value);
// False when the text doesn't fit; the value is then unchanged.
bool Parse(const engine::Type& type, void* value, std::string_view text);

} // namespace FieldText
