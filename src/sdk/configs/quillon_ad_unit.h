#pragma once
#include "analytics/ads/ads_controller.h"
#include "economy/products/products_pack.h"
#include "sdk/configs/advertising_config.h"

// A network as the maker's rules call it.
struct IQuillonBroadcaster : Watched, IAdsBroadcaster {
    virtual const char* GetMediatorId() const = 0;
};

// A place whose ads follow the maker's rules: whether there is one now, from which network, and what it pays.
class QuillonAdUnit : public engine::Asset, public IAdUnit {
public:
    static void Describe(ClassInfo<QuillonAdUnit>& c);

    AdLocation Location() const override { return location; }
    // Each of these looks anew.
    bool IsAvailable() const override;
    bool IsWaiting() const override;
    int GetTimeLeft() const override;
    // Of the last look.
    Ref<IAdsBroadcaster> GetBroadcaster() const override { return currentBroadcaster; }
    void ProcessView() override;
    Shared<Products::ProductsPackAds> GetReward() const override { return productsPack; }
    bool IsShowRewardDialog() const override { return showRewardDialog; }

    AdLocation location = AdLocation::None;
    std::string placement; // under which the rules know it
    Ref<Products::ProductsPackAds> productsPackPrototype;
    Ref<Products::ProductSourceGetter> productSourceGetter;
    bool showRewardDialog = true;

private:
    using Status = QuillonSDK::AdvertisingAvailabilityStatus;
    Status UpdateAvailabilityStatus() const;
    Shared<IQuillonBroadcaster> FindBroadcaster(const std::vector<std::string>& mediatorPriority) const;
    void UpdateRewards(const OrderedMap<std::string, int>& rewards) const;

    mutable Shared<IQuillonBroadcaster> currentBroadcaster;
    mutable Shared<Products::ProductsPackAds> productsPack;
    mutable int secondsLeft = 0;
};
