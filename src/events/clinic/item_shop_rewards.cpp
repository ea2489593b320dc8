/*
 * Finds, records and pays the rewards for full rows of collected things. A row is known as
 * received by its place in the asset's list, so the part's own list and the saved one hold such
 * places, not row ids. Paying during a run notes the row there, while PayOwed goes by an earlier
 * run's saved data and leaves the part's list alone.
 */
#include "events/clinic/item_shop_rewards.h"

#include "analytics/builders/rewards.h"
#include "economy/products/product_sources.h"
#include "events/clinic/i_item_shop_data.h"
#include "events/special_events/event_record.h"

namespace ItemShop {

std::vector<Products::Product> ItemShopRewardData::Worth() const { return Products::PayForPlenty(products); }

// A list that the save doesn't have counts as empty.
static bool IsIn(const SavedList<int>& list, int value) { return list && std::ranges::count(*list, value) > 0; }

bool ItemShopRewardData::IsFull(IItemShopData& data) const {
    return std::ranges::all_of(relatedItemIds, [&](int item) { return IsIn(data.ReceivedToys(), item); });
}

std::vector<ItemShopRewardData> ItemShopRewards::NotReceived(IItemShopData& data) const {
    std::vector<ItemShopRewardData> left;
    // The index moves on for received rows too, so it stays the row's place.
    for (int index = 0; const ItemShopRewardData& row : rewards)
        if (!IsIn(data.ReceivedRewards(), index++)) left.push_back(row);
    return left;
}

void ItemShopRewardPart::Describe(ClassInfo<ItemShopRewardPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, rewards);
}

const ItemShopRewardData* ItemShopRewardPart::GetRewardData(const std::vector<int>& relatedItemIds) const {
    // Compares whole lists, order included: {0, 1, 2} doesn't find a row kept as {2, 1, 0}.
    const auto row = std::ranges::find(rewards->rewards, relatedItemIds, &ItemShopRewardData::relatedItemIds);
    return row == rewards->rewards.end() ? nullptr : &*row;
}

const ItemShopRewardData* ItemShopRewardPart::GetRewardData(int relatedItem) const {
    for (const ItemShopRewardData& row : rewards->rewards)
        if (std::ranges::count(row.relatedItemIds, relatedItem)) return &row;
    return nullptr;
}

bool ItemShopRewardPart::IsRewardReceived(const std::vector<int>& relatedItemIds) const {
    const ItemShopRewardData* row = GetRewardData(relatedItemIds);
    // The pointer leads into the shared list itself, so the subtraction gives the row's place; a
    // copy of the row wouldn't do.
    return row && std::ranges::count(received, int(row - rewards->rewards.data()));
}

void ItemShopRewardPart::ReceiveReward(const std::vector<int>& relatedItemIds, const std::string& source) {
    const ItemShopRewardData* row = GetRewardData(relatedItemIds);
    if (!row || IsRewardReceived(relatedItemIds)) return;
    received.push_back(int(row - rewards->rewards.data()));
    Pay(*row, source);
}

void ItemShopRewardPart::Pay(const ItemShopRewardData& row, const std::string& source) {
    const std::vector<Products::Product> products = row.Worth();
    Products::UseAll(products);
    AnalyticsUtils::TrackRewards(products, {source, [&row](DTOReward& record) {
                                                record.HOName = "none";
                                                record.toyShopRowId = row.id;
                                            }});
}

void ItemShopRewardPart::PayOwed(IItemShopData& earlier, const std::string& source) const {
    const std::vector<ItemShopRewardData> left = rewards->NotReceived(earlier);
    // One full row releases everything that is left: with row 0 received and 1 full, both 1 and 2
    // are paid, though 2 isn't full.
    if (std::ranges::any_of(left, [&](const auto& row) { return row.IsFull(earlier); }))
        for (const ItemShopRewardData& row : left) Pay(row, source);
}

void ItemShopRewardPart::Keep(EventRecord& record) {
    auto* data = dynamic_cast<IItemShopData*>(record.item.universalSave.get());
    if (!data) return;
    // Loading without a saved list keeps what is there.
    if (!record.Reads())
        data->ReceivedRewards() = MakeShared<std::vector<int>>(received);
    else if (data->ReceivedRewards())
        received = *data->ReceivedRewards();
}

} // namespace ItemShop
