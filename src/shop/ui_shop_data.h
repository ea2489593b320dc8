#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace engine {
class Sprite;
}

enum class ChestType { Bronze, Silver, Gold };
inline void Describe(EnumNames<ChestType>& names) {
    names.Add("Bronze", ChestType::Bronze).Add("Silver", ChestType::Silver).Add("Gold", ChestType::Gold);
}

// The pictures of the journal's shop. So far there are none.
class UIShopData : public engine::Asset {
public:
    Ref<engine::Sprite> GetSpriteForChest(ChestType type) const { return {}; }
};

// Something in the collection's shop.
class ShopElement : public Watched {
public:
    Ref<engine::Sprite> Sprite;
};
