#pragma once
#include "persistence/bundles/additional_bundle_data.h"
#include "prelude.h"

// Everything that the game remembers of its player.
class SavesData : public Watched {
public:
    Shared<AdditionalBundleData> additionalBundleData;
    std::string AbGroup; // the last A/B assignment that the server told
};
