#pragma once
#include "economy/products/products_pack.h"
#include "events/special_events/special_event_item.h"

class IItemShopData;

// What full rows of collected things bring, whichever event gathers them.
namespace ItemShop {

struct ItemShopRewardData {
    static void Describe(ClassInfo<ItemShopRewardData>& c) { FIELDS(c, id, products, relatedItemIds); }
    int id = 0;
    std::vector<Products::Product> products;
    std::vector<int> relatedItemIds;              // the row; also how windows name it
    std::vector<Products::Product> Worth() const; // to this player
    bool IsFull(IItemShopData& data) const;
};

// All rows of an event. Its windows and its end share them.
class ItemShopRewards : public engine::Asset {
public:
    static void Describe(ClassInfo<ItemShopRewards>& c) {
        c.Base<Asset>();
        FIELDS(c, rewards);
    }
    std::vector<ItemShopRewardData> NotReceived(IItemShopData& data) const;
    std::vector<ItemShopRewardData> rewards;
};

// Pays each row once. The event's record in the save has to be an IItemShopData.
class ItemShopRewardPart : public EventPart {
public:
    static void Describe(ClassInfo<ItemShopRewardPart>& c);
    const ItemShopRewardData* GetRewardData(const std::vector<int>& relatedItemIds) const; // or null
    const ItemShopRewardData* GetRewardData(int relatedItem) const;                        // the row that it is in
    bool IsRewardReceived(const std::vector<int>& relatedItemIds) const;
    void ReceiveReward(const std::vector<int>& relatedItemIds, const std::string& source);
    const std::vector<int>& ReceivedRewards() const { return received; } // by their places in the list
    static void Pay(const ItemShopRewardData& row, const std::string& source);
    // What an earlier run's end would have brought, had anybody come: with a full row also all others that are left.
    void PayOwed(IItemShopData& earlier, const std::string& source) const;

    void StartEvent() override { received.clear(); }
    void EndEvent() override { received.clear(); }
    void ResetEvent() override { received.clear(); }
    void Keep(EventRecord& record) override;

private:
    Ref<ItemShopRewards> rewards;
    std::vector<int> received;
};

} // namespace ItemShop
