#include "events/special_events/parts/reward_parts.h"

void RewardEventData::Describe(ClassInfo<RewardEventData>& c) {
    FIELDS(c, level, pack, rewardIcon, rewardIconSprite);
}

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
    if (const Ref<Products::ProductsPack> pack = reward.Pack()) pack->Use();
    reward.Received = true;
}

std::string RewardPart::GetUIText() const { return EventItem ? EventItem->id : std::string(); }

void RewardEventPart::Describe(ClassInfo<RewardEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, packs, sourceId);
}

Shared<RewardsList> RewardEventPart::GetRewardsList() {
    if (rewardList) return rewardList;
    rewardList = MakeShared<RewardsList>();
    for (const Shared<BaseRewardPack>& pack : packs)
        for (Shared<BaseReward>& reward : pack->GetRewards()) rewardList->Rewards.push_back(std::move(reward));
    return rewardList;
}

Shared<RewardsList> RewardEventPart::TakeReward() {
    const Shared<RewardsList> taken = GetRewardsList();
    rewardList = nullptr;
    taken->ReceiveAllRewards(sourceId, RewardSourceType::Default);
    return taken;
}
