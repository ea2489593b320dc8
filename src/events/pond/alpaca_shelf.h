#pragma once
#include "economy/products/product.h"
#include "events/clinic/toy_shop_views.h"

class TournamentEventItemDiceAlpacas;

// A pigeon-hole of the shelf: the knitted one, or the slip that waits for it.
class UIDiceAlpacaItem : public UIToyShopItem {
public:
    static void Describe(ClassInfo<UIDiceAlpacaItem>& c);
    bool NeedShowReceiveAnim = false; // nobody has seen it there yet
    void SetCollectedView() override;
    void SetNotCollectedView() override;

private:
    Ref<SceneObject> inactiveView;
};

// Finch's sorting shelf, in front of the alpaca's board: what was found, and a parcel for each full row.
class DiceAlpacaToysSubDialog : public Component {
public:
    static void Describe(ClassInfo<DiceAlpacaToysSubDialog>& c);
    void Initialize(TournamentEventItemDiceAlpacas& event); // of a run
    void Rest();                                            // out of sight, at once
    void Open(TournamentEventItemDiceAlpacas& event);
    void Close();
    bool IsOpen() const { return isOpen; }
    bool IsReadyToReward() const; // a full row waits to be taken
    // Who fills a row stands beside its parcel.
    void SeatRow(const std::vector<int>& row, const SceneObject& seats) const;

private:
    void UpdateGifts();
    void UpdateToys();
    void ReceiveReward(const std::vector<int>& relatedItems);
    Routine ShowParcel(std::vector<int> row, std::vector<Products::Product> parcel);
    void ShopRewardInfoTooltip(const std::vector<int>& relatedItems, const Ref<engine::RectTransform>& anchor);
    void Play(const char* clip);

    std::vector<Ref<UIDiceAlpacaItem>> uiToyShopItems;
    std::vector<Ref<UIItemShopAnimatedGift>> uiToyShopGifts;
    Ref<ItemShop::UIItemShopResources> itemShopResources;
    Ref<TournamentEventItemDiceAlpacas> eventItemDiceAlpacas;
    bool isOpen = false;
};
