#pragma once
#include "engine/assets/asset_store.h"

namespace engine {

// How the engine's own assets are read.
std::vector<AssetKind> EngineKinds();

} // namespace engine
