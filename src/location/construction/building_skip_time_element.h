#pragma once
#include "analytics/ads/ads_controller.h"
#include "location/construction/building_elements_controller.h"
#include "location/construction/timer_element.h"

namespace engine {
class Image;
class Sprite;
class Text;
} // namespace engine

// Counts down the time of a build and offers to end it now: for coins by the whole minutes that are left, so that the
// last one is free, or for watching an ad. It takes the price; the building does the rest.
class UIBuildingSkipTimeElement : public UIBuildingBaseElement {
public:
    static void Describe(ClassInfo<UIBuildingSkipTimeElement>& c);
    void Init(const BuildingSkipTimeElementData& value);

    // Both with the skin and the price: it is paid; and the coins have flown.
    Event<std::string, int> OnSkipSuccessButtonClick, OnSkipViewComplete;

    int64_t EndTime() const { return endTime; }
    int TimeLeft() const;
    int CurrentSkipPrice() const;
    const std::string& BuildingName() const { return buildingName; }
    Ref<engine::Sprite> GetCurrentSprite() const;
    bool CanViewAd() const { return adUnit && adUnit->IsAvailable(); }

    void OnLateFrame() override;
    void Show() override;
    void ShowAlways(); // for the tutorial, until it is skipped
    void ButtonClick() override;
    void WatchButtonClick();

private:
    void UpdateSkipPrice();
    void AdsUpdate();
    void OnAdViewed();
    void OnAdOver();
    void Complete(int price);

    Ref<engine::Text> priceText, rewardText;
    Ref<UITimerElement> timer;
    Ref<engine::Image> mainSprite;
    Ref<SceneObject> priceBlock, freeBlock, starCounterGO, flyPosition, watchAdBlock;
    AdLocation adLocation = AdLocation::BuildingTimer;

    int skipPricePerMinute = 0;
    int64_t endTime = 0;
    std::string buildingName;
    Ref<IAdUnit> adUnit;
    bool isSkipped = false;
};
