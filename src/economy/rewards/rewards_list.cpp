/*
 * Builds lists of rewards from settings, from the old data format or from a server's JSON, and
 * then acts on the list as a whole. The old format and JSON both pass through ToNewFormat, so
 * rewards are created from one kind of data. Granting and post actions are separate passes, which
 * the caller starts. The totals share Sum, and the analytics names share JoinedNames.
 */
#include "economy/rewards/rewards_list.h"

#include "economy/amounts.h"
#include "economy/rewards/reward_kinds.h"
#include "engine/formats/json.h"
#include "persistence/storage_controller.h"

namespace {

// From the first token of an element to its last.
std::optional<RewardDataOldFormat> ReadSentReward(engine::JsonReader& in, std::string_view typeField) {
    using engine::Token;
    // An element that isn't an object is passed over whole, so the next one is still read from its
    // beginning.
    if (in.Current() != Token::Map) {
        in.Skip();
        return std::nullopt;
    }
    RewardDataOldFormat sent;
    std::optional<RewardType> type;
    while (in.Next() == Token::Key) {
        const std::string key(in.Text());
        const Token value = in.Next();
        if (key == typeField && value == Token::Text) type = ParseRewardType(in.Text());
        if (key == "amount" && value == Token::Int) sent.amount = Saturated(in.Int());
        // The amount may come as a number or as text, "5" as well as 5.
        if (key == "amount" && value == Token::Text) engine::ParseValue(engine::TypeOf<int>(), &sent.amount, in.Text());
        if (key == "itemId" && value == Token::Text) sent.itemId = in.Text();
        // Runs for known and unknown fields alike, so that a nested value is left behind before
        // the next key is read.
        in.Skip();
    }
    // Judged after the loop, not within it: the reader must have reached the end of the object
    // before the element is given up.
    if (!type || sent.amount < 0) return {};
    sent.id = *type;
    return sent;
}

template <class F> std::string JoinedNames(const std::vector<Shared<BaseReward>>& rewards, F nameOf) {
    std::string joined;
    for (const Shared<BaseReward>& reward : rewards)
        joined += (&reward == rewards.data() ? "" : ",") + std::invoke(nameOf, *reward);
    return joined;
}

} // namespace

RewardsList::RewardsList(const std::vector<RewardData>& data) {
    for (const RewardData& each : data) Rewards.push_back(BaseReward::CreateRewardByRewardData(each));
}

RewardsList::RewardsList(const std::vector<RewardDataOldFormat>& data) {
    for (const RewardDataOldFormat& each : data)
        if (each.amount >= 0) Rewards.push_back(BaseReward::CreateRewardByRewardData(each.ToNewFormat()));
}

RewardsList::RewardsList(std::string_view json, std::string_view typeField) {
    engine::JsonReader in(json);
    if (in.Next() != engine::Token::List) in.Fail("expected a list of rewards");
    while (in.Next() != engine::Token::ListEnd)
        if (const auto sent = ReadSentReward(in, typeField))
            Rewards.push_back(BaseReward::CreateRewardByRewardData(sent->ToNewFormat()));
        else
            Log::Warning("A reward of an unknown type or a negative amount is left out");
}

void RewardsList::ReceiveAllRewards(const std::string& sourceTypeId, RewardSourceType type) {
    // Lives until the end of the method, so it spans the granting of all the rewards.
    const Hold together = Save()->SaveTogether();
    for (const Shared<BaseReward>& reward : Rewards) reward->ReceiveReward({type, false, true, sourceTypeId});
}

void RewardsList::InvokeAllPostActions() {
    for (const Shared<BaseReward>& reward : Rewards) reward->DoPostAction();
}

Shared<CoinsReward> RewardsList::GetCoinsReward() const { return GetRewardByType<CoinsReward>(); }
int RewardsList::GetCoinsValue() const { return GetCoinsReward() ? GetCoinsReward()->GetAmount() : 0; }
int RewardsList::GetTotalCoinsValue() const { return Sum(&BaseReward::GetCoinsValue); }
int RewardsList::GetReceivedCoinsValue() const { return Sum(&BaseReward::GetReceivedCoinsValue); }
std::string RewardsList::GetAnalyticsName() const { return JoinedNames(Rewards, &BaseReward::GetAnalyticsName); }
std::string RewardsList::GetFullAnalyticsName() const {
    return JoinedNames(Rewards, &BaseReward::GetFullAnalyticsName);
}

// Takes the getter to add up. The sum stays at the limit of int instead of wrapping round when
// amounts are huge.
int RewardsList::Sum(int (BaseReward::*value)() const) const {
    int sum = 0;
    for (const Shared<BaseReward>& reward : Rewards) sum = SaturatedSum(sum, (*reward.*value)());
    return sum;
}
