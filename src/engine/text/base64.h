#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
// Blanks and line breaks are skipped; anything else that isn't Base64 gives nothing.
std::optional<std::string> FromBase64(std::string_view text);

} // namespace engine
