/*
 * Grants an event's prizes in two ways. One walks a table of levels and remembers in the event's
 * record how far it has paid; the other draws a list from packs, keeps it while a window shows it,
 * and grants it on request.
 */
#include "events/special_events/parts/reward_parts.h"

#include "events/special_events/event_record.h"
#include "persistence/storage_controller.h"

void RewardEventData::Describe(ClassInfo<RewardEventData>& c) { FIELDS(c, level, pack, rewardIcon, rewardIconSprite); }

void RewardNestedEventData::Describe(ClassInfo<RewardNestedEventData>& c) {
    c.Base<RewardEventData>();
    FIELDS(c, nestedPack);
}

Ref<Products::ProductsPack> RewardNestedEventData::Pack() const {
    Log::Error("Need to use GetPackByLeague() with param - league value");
    return {};
}

Ref<Products::ProductsPackWithLevel> RewardNestedEventData::GetPackByLeague(int league) const {
    return nestedPack ? nestedPack->PackOfLevel(league) : nullptr;
}

void RewardPart::Describe(ClassInfo<RewardPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, rewards);
}

void RewardPart::ApplyReward(int index) {
    RewardEventData& reward = *rewards.at(size_t(index));
    // A row without a pack is still marked as received. An index outside the table throws at the
    // lookup above.
    if (const Ref<Products::ProductsPack> pack = reward.Pack()) pack->Use();
    reward.Received = true;
}

bool RewardPart::OwesUpTo(int level) const {
    return std::ranges::any_of(
        rewards, [&](const auto& reward) { return reward->level > lastLevelGift && reward->level <= level; });
}

std::vector<Products::Product> RewardPart::PayUpTo(int level) {
    // Held until the function returns, so it spans all the grants and the new lastLevelGift.
    const Hold together = Save()->SaveTogether();
    std::vector<Products::Product> paid;
    for (size_t i = 0; i < rewards.size(); ++i) {
        // With lastLevelGift 2 and level 5, rows at 1, 3, 5 and 8 pay only 3 and 5; a second call
        // with 5 pays nothing.
        if (rewards[i]->level <= lastLevelGift || rewards[i]->level > level) continue;
        ApplyReward(int(i));
        if (const auto pack = rewards[i]->Pack()) std::ranges::copy(pack->Products(), std::back_inserter(paid));
    }
    // The maximum keeps a call with a lower level from moving the mark back, which would pay rows
    // twice.
    lastLevelGift = std::max(lastLevelGift, level);
    return paid;
}

void RewardPart::Keep(EventRecord& record) { record.Progress(lastLevelGift); }

std::string RewardPart::GetUIText() const { return EventItem ? EventItem->id : std::string(); }

void RewardEventPart::Describe(ClassInfo<RewardEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, packs, sourceId);
}

Shared<RewardsList> RewardEventPart::GetRewardsList() {
    // Drawn once and then kept, so that the player is granted the very prizes he was shown.
    if (rewardList) return rewardList;
    rewardList = MakeShared<RewardsList>();
    for (const Shared<BaseRewardPack>& pack : packs)
        for (Shared<BaseReward>& reward : pack->GetRewards()) rewardList->Rewards.push_back(std::move(reward));
    return rewardList;
}

Shared<RewardsList> RewardEventPart::TakeReward() {
    const Shared<RewardsList> taken = GetRewardsList();
    // Forgotten before the grant, so no reward is waiting while it goes on and the next
    // GetRewardsList draws afresh. `taken` keeps the list alive for the caller.
    rewardList = nullptr;
    taken->ReceiveAllRewards(sourceId, RewardSourceType::Default);
    return taken;
}
