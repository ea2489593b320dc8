/*
 * Presents a chest kind to the player as a line of text, a sprite and a hint window that joins the
 * two.
 */
#include "story/conditions/chest_unlocker_node.h"

#include "data/language/language.h"
#include "engine/text/format.h"
#include "journal/belongings/shop_data.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void ChestUnlockerNode::Describe(ClassInfo<ChestUnlockerNode>& c) {
    c.Base<EventUnlockerNodeBase>();
    FIELDS(c, chestType);
}

std::string ChestUnlockerNode::GetInfoText() const {
    // The kind's name ends the language key: Bronze gives ChestConditionInfo.Bronze. A new or
    // renamed kind needs its key in Collections too.
    const std::string kind = engine::PrintValue(engine::TypeOf<ChestType>(), &chestType);
    return engine::Format(Language::Get("ChestCondition.ChestPart", "Collections"),
                          Language::Get("ChestConditionInfo." + kind, "Collections"));
}

Ref<engine::Sprite> ChestUnlockerNode::GetSprite() const {
    const auto shop = UIShopData::Find();
    // Without shop data there is no picture, and the caller gets null.
    return shop ? shop->GetSpriteForChest(chestType) : nullptr;
}

void ChestUnlockerNode::ShowHint(const Ref<engine::Sprite>& content) const {
    Windows()->GetWindow(UIConstants::DIALOG_UNLOCK_CONDITION)->Open({}, {GetInfoText(), content, chestType});
}
