#pragma once
#include "engine/base/event.h"
#include "engine/draw/sprite.h"

namespace engine {

// Raised with the tag of an atlas that an image wants and that isn't in the build. Whoever can bring it calls back.
inline Event<const std::string&, const Action<Ref<Atlas>>&> OnAtlasWanted;

} // namespace engine
