#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

enum class HOBoosterType;
namespace engine {
class Sprite;
}

// One offer of a booster, for coins.
struct ShopItemData {
    static void Describe(ClassInfo<ShopItemData>& c) { FIELDS(c, count, cost, salePercent); }
    int count = 0, cost = 0, salePercent = 0;
};

// A booster as the shop of the classic loop presents it.
struct HOBoosterConfig {
    static void Describe(ClassInfo<HOBoosterConfig>& c);
    HOBoosterType type{};
    std::string boosterName, description;
    std::vector<ShopItemData> shopItemData;
};

class HOBoosterConfigSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOBoosterConfigSO>& c);
    const HOBoosterConfig& GetConfig() const { return config; }
    HOBoosterConfig config;
};

namespace HOPreviewData {
// The picture of a classic level; none, with an error line, when there is no such.
Ref<engine::Sprite> GetPreview(const std::string& name);
} // namespace HOPreviewData
