#pragma once
#include "engine/assets/asset.h"

namespace engine {

// A file of a bundle as it stands.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string t) : text(std::move(t)) {}
    const std::string& Text() const { return text; }

private:
    std::string text;
};

} // namespace engine
