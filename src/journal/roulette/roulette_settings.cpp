/*
 * Works out what a roulette's sectors give and how much weight they carry. A sector turns its
 * plain reward data and its items into one list, and that same list decides whether its weight
 * counts. An item has its own conditions and can start a quest, both at the caller's asking.
 */
#include "journal/roulette/roulette_settings.h"

#include "economy/rewards/reward_kinds.h"
#include "engine/draw/sprite.h"
#include "story/quests/quest_system.h"

void RouletteItem::Describe(ClassInfo<RouletteItem>& c) {
    c.Base<Asset>();
    FIELDS(c, type, objectId, skinId, rouletteSprite, textKey, questIdToStart, conditions);
}

// An item without conditions passes.
bool RouletteItem::CheckConditions() const {
    return std::ranges::all_of(conditions, [](const auto& condition) { return condition->Ask(); });
}

void RouletteItem::DoPostAction() const {
    if (questIdToStart.empty()) return;
    if (const auto quest = Assets::Scripts::Quests::QuestSystem::Instance()->GetQuestByName(questIdToStart))
        quest->Start(false, true, false, false, Quest::QuestType::NONE);
}

void RouletteItemsCollection::Describe(ClassInfo<RouletteItemsCollection>& c) {
    c.Base<Asset>();
    FIELDS(c, items);
}

Ref<RouletteItem> RouletteItemsCollection::GetItemById(std::string_view id) const {
    // The name is what follows the last slash: "looks/cat" is found as "cat". A path without a
    // slash is compared whole, since adding 1 to npos wraps to 0.
    for (const Ref<RouletteItem>& item : items)
        if (const std::string& path = item->AssetPath(); std::string_view(path).substr(path.rfind('/') + 1) == id)
            return item;
    return {};
}

RewardsList RouletteSectorData::Rewards() const {
    RewardsList rewards(rewardsData);
    for (const Ref<RouletteItem>& item : items)
        rewards.Rewards.push_back(MakeShared<RouletteItemReward>(item, item->CreateChildReward()));
    return rewards;
}

int RouletteSectorData::GetActualWeight() const {
    // One reward that can't be received takes the whole sector out: weight 5 becomes 0. An empty
    // list passes, and a negative weight counts as 0.
    const bool canBeWon = std::ranges::all_of(
        Rewards().Rewards, [](const Shared<BaseReward>& reward) { return reward->IsReceivableFromRoulette(); });
    return canBeWon ? std::max(weight, 0) : 0;
}

void RouletteSectorsSet::Describe(ClassInfo<RouletteSectorsSet>& c) {
    c.Base<Asset>();
    FIELDS(c, sectors);
}

void RouletteSettingsAsset::Describe(ClassInfo<RouletteSettingsAsset>& c) {
    c.Base<Asset>();
    FIELDS(c, minMatch3Level, list);
}
