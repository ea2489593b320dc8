/*
 * Decides what the chests of the win streak hold and which layout shows each of them. The table of
 * contents is chosen anew on every request, from those available at that moment, so two requests
 * may differ when an event ends in between. What a running level pays must not change like that,
 * so its contents are copied into currentReward when it is prepared. The look of a chest comes
 * from a separate list and doesn't depend on the table.
 */
#include "hidden_object/entry/ho_reward_controller.h"

#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "economy/products/product_sources.h"
#include "engine/scene/layout.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"

// ---- The tables

void HORewardBaseData::Describe(ClassInfo<HORewardBaseData>& c) {
    c.Base<Asset>();
    FIELDS(c, priority, streakRewards, surprises);
}

bool HORewardCoinModeData::IsAvailable() const { return QuestSystem::Instance()->IsAllKeysEarnedFromHO(); }

void HORewardSpecialEventData::Describe(ClassInfo<HORewardSpecialEventData>& c) {
    c.Base<HORewardBaseData>();
    FIELDS(c, eventId);
}

// An id that the controller doesn't know counts as not available, so its table is passed over.
bool HORewardSpecialEventData::IsAvailable() const {
    const Shared<SpecialEventItem> event = Game()->SpecialEvents()->GetSpecialItemById(eventId);
    return event && event->IsAvailable();
}

void HORewardDataList::Describe(ClassInfo<HORewardDataList>& c) {
    c.Base<Asset>();
    FIELDS(c, hoRewardData);
}

// ---- The controller

void HORewardController::RewardChestObjectData::Describe(ClassInfo<RewardChestObjectData>& c) {
    FIELDS(c, chestIndex, chest);
}

// rewardData, ChestIndex and currentReward are left out here, since they are filled while the game
// runs.
void HORewardController::Describe(ClassInfo<HORewardController>& c) {
    c.Base<Asset>();
    FIELDS(c, rewardChestViewItems, upgradeChestEffect);
}

Ref<Condition> HORewardController::StreakCondition() {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<Condition>("settings", "StreakCondition");
}

bool HORewardController::IsStreakOpen() { return IsMet(StreakCondition()); }

// Null when the list can't be found or no table in it applies. Among tables of equal priority the
// one listed first wins, because a later one must be strictly higher.
Ref<HORewardBaseData> HORewardController::CurrentTable() {
    if (!rewardData) rewardData = AbHelper::GetAbConfigByName<HORewardDataList>("settings", "HORewardDataList");
    if (!rewardData) return {};
    Ref<HORewardBaseData> best;
    for (const Ref<HORewardBaseData>& table : rewardData->hoRewardData)
        if ((!best || table->priority > best->priority) && table->IsAvailable()) best = table;
    return best;
}

Ref<Products::ProductsPack> HORewardController::GetReward(int rewardIndex) {
    const auto current = CurrentTable();
    const auto table = current ? current->streakRewards : nullptr;
    if (!table) return {};
    // With 5 packs, step 7 gives level 4 and step -3 gives level 0. The size is cast to int before
    // the subtraction, so that an empty table gives -1, which is then raised to 0, and not a huge
    // unsigned number.
    const auto pack = table->PackOfLevel(std::max(0, std::min(rewardIndex, int(table->ChildPacks().size()) - 1)));
    // A gap in the levels falls back to the first pack.
    return pack ? pack : table->PackOfLevel(0);
}

std::vector<Products::Product> HORewardController::Contents(int rewardIndex) {
    const auto pack = GetReward(rewardIndex);
    return pack ? Products::PayForPlenty(pack->Products()) : std::vector<Products::Product>();
}

void HORewardController::PrepareCashedRewardByStreak() {
    currentReward = Contents(HOEnter().Streak());
    const auto table = CurrentTable();
    // Contents can only be there if a table was found, so the empty check has to stand before the
    // use of table.
    if (currentReward.empty() || table->surprises.empty()) return;
    // By what was found until now, so that only a won room brings another.
    Random::Stream chance{uint64_t(Save()->Progress()->totalCollectedItemsCount) * 7919};
    // The seed depends on the count alone, so starting again with the same count draws the same
    // numbers. A surprise comes only if the value drawn is 0.2 or less.
    chance.Bits();
    if (chance.Value() > 0.2f) return;
    const Ref<Products::ProductsPack>& surprise = table->surprises[chance.Bits() % table->surprises.size()];
    for (const Products::Product& product : Products::PayForPlenty(surprise->Products())) {
        // A type that is already in the chest is added to its entry: 50 of it and a surprise of 20
        // make one entry of 70.
        const auto same = std::ranges::find(currentReward, product.Type(), &Products::Product::Type);
        if (same == currentReward.end())
            currentReward.push_back(product);
        else
            same->count += product.Count();
    }
}

std::vector<Ref<Products::ProductsPackWithLevel>> HORewardController::GetAllAvailableRewards() {
    if (const auto table = CurrentTable()) return table->streakRewards->ChildPacks();
    return {};
}

// The pointer leads into rewardChestViewItems and holds only until that list changes.
const HORewardController::RewardChestObjectData* HORewardController::FindChest(int index) const {
    for (const RewardChestObjectData& item : rewardChestViewItems)
        if (item.chestIndex == index) return &item;
    return nullptr;
}

Ref<engine::Layout> HORewardController::GetChestObject(int chestIndex) const {
    // The index is clamped by the number of chests but looked up by chestIndex, so a number may be
    // missing; chest 0 then stands in.
    for (const int index : {ClampChestIndex(chestIndex), 0})
        if (const RewardChestObjectData* item = FindChest(index)) return item->chest;
    return {};
}

void HO::Rewards::CompleteRewardConfiguration::Describe(ClassInfo<CompleteRewardConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, rewards, sourceContainer);
}

// The first entry with the id counts, and an unknown id gives an empty list. Items for which the
// container has no source are left out, so the result may be shorter than the entry.
std::vector<Products::Product> HO::Rewards::CompleteRewardConfiguration::GetReward(int id) const {
    std::vector<Products::Product> products;
    const auto info = std::find_if(rewards.begin(), rewards.end(), [id](const auto& info) { return info.id == id; });
    if (info == rewards.end()) return products;
    for (const CompleteRewardItem& item : info->rewards)
        if (const auto source = sourceContainer->GetProductSource(item.rewardType))
            products.emplace_back(item.amount, source);
    return products;
}
