#pragma once
#include "engine/base/log.h"

#include <pugixml.hpp>

namespace engine {

// False (and an error line) if it is broken.
inline bool ReadXml(pugi::xml_document& document, std::string_view xml, std::string_view file) {
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result)
        Log::Error(std::string(file) + ": " + result.description() + " at byte " + std::to_string(result.offset));
    return bool(result);
}

} // namespace engine
