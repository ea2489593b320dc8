#pragma once
#include "shop/ui_shop_data.h"
#include "story/conditions/condition_node.h"

// It lies in a chest of this kind.
struct ChestUnlockerNode : EventUnlockerNodeBase {
    ChestType chestType = ChestType::Bronze;
    static void Describe(ClassInfo<ChestUnlockerNode>& c);
    std::string GetInfoText() const override;
    Ref<engine::Sprite> GetSprite() const override;
};
