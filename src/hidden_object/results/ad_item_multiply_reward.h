#pragma once
#include "analytics/ads/ads_controller.h"
#include "economy/products/product.h"

namespace engine {
class Text;
}

// Offers to multiply one reward of a level for watching an ad, once. It is hidden while there is no ad.
class UIAdItemMultiplyReward : public Component {
public:
    static void Describe(ClassInfo<UIAdItemMultiplyReward>& c);

    // Picks its reward and looks for an ad, but doesn't show yet.
    void UpdateAdItem(const std::vector<Products::Product>& products);
    bool CanViewAd() const { return adUnit && adUnit->IsAvailable(); }
    void ShowElement();
    void HideAdsBlock() { watchAdBlock->SetActive(false); }
    void ResetElement();
    void WatchButtonClick();

    Event<int, RewardType> OnApplyReward; // with what was added
    Event<> OnAdsViewed;

private:
    void OnViewed();
    void OnEndedUnseen();

    Ref<engine::Text> rewardBeforeText, rewardAfterText; // either may be none
    Ref<SceneObject> watchAdBlock;
    AdLocation adLocation = AdLocation::EndLevel;
    RewardType rewardType = RewardType::Coins;
    int rewardMultiplier = 2;
    Ref<IAdUnit> adUnit;
    Products::Product rewardToMultiply;
};
