#pragma once
#include "journal/belongings/shop_element.h"

// Sells what is in the box of belongings. What is paid, what it brings and the save are one step; only then it is
// shown.
class MyShopController {
public:
    struct ShopStatus {
        bool canBuy = false, visibleInMyShop = false;
        friend bool operator==(ShopStatus, ShopStatus) = default;
    };
    using Items = OrderedMap<std::string, Shared<ShopElement>>;

    // Lights the shop's badge when there is something new to see or to buy since the last time.
    void UpdateShopElementsStatus(const Items& items);
    int GetShowedItemsCount() const { return showedItemsCount; }
    static bool CanShowInMyShop(const ShopElement& item);

    // With the price that was pressed. Whoever can't afford it is shown where coins or keys are to be had.
    static void Buy(const Price& price, const Shared<ShopElement>& item);
    static bool TryUnlockElementFromCustomization(const Shared<ShopElement>& item);

private:
    static void PurchaseShopElement(const Shared<ShopElement>& item, const Price& price);
    static void Give(const Shared<ShopElement>& item);
    static void PurchaseBuilding(const BuildingCollectionElementBase& item);
    static void UnlockElement(const Shared<ShopElement>& item);

    OrderedMap<std::string, ShopStatus> shopElementsStatus;
    int showedItemsCount = 0;
};
