#pragma once
#include "story/conditions/condition_node.h"

enum class ChestType { Bronze, Silver, Gold };
inline void Describe(EnumNames<ChestType>& names) {
    names.Add("Bronze", ChestType::Bronze).Add("Silver", ChestType::Silver).Add("Gold", ChestType::Gold);
}

// It lies in a chest of this kind.
struct ChestUnlockerNode : EventUnlockerNodeBase {
    ChestType chestType = ChestType::Bronze;
    static void Describe(ClassInfo<ChestUnlockerNode>& c);
    std::string GetInfoText() const override;
    Ref<engine::Sprite> GetSprite() const override;
    void ShowHint(const Ref<engine::Sprite>& content) const; // tells the player what it lies in
};
