/*
 * Ends a build early for coins or for an ad, and keeps the price and the ad offer up to date until
 * then. Both ways have two steps: OnSkipSuccessButtonClick is raised once the skip is earned, and
 * Complete raises OnSkipViewComplete when the coins have arrived or the ad is over. They share
 * isSkipped, which is never reset, so one button can't be skipped twice. Timer updates drive
 * UpdateSkipPrice, and the ads controller drives AdsUpdate.
 */
#include "location/construction/building_skip_time_element.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/screen.h"
#include "engine/input/hasty_taps.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "location/construction/payments.h"
#include "location/location_controller.h"
#include "tutorial/fue_controller.h"

void UIBuildingSkipTimeElement::Describe(ClassInfo<UIBuildingSkipTimeElement>& c) {
    c.Base<UIBuildingBaseElement>();
    FIELDS(c, priceText, rewardText, timer, mainSprite, priceBlock, freeBlock, starCounterGO, flyPosition);
    FIELDS(c, watchAdBlock, adLocation);
    METHODS(c, WatchButtonClick);
}

void UIBuildingSkipTimeElement::Init(const BuildingSkipTimeElementData& value) {
    UIBuildingBaseElement::Init(value);
    skipPricePerMinute = value.skipPrice;
    endTime = value.endTime;
    buildingName = value.buildingName;
    timer->RunTimer(endTime);
    timer->OnUpdate.Add(this, &UIBuildingSkipTimeElement::UpdateSkipPrice);
    rewardText->SetText(engine::AmountText(value.rewardCount));
    starCounterGO->SetActive(value.rewardCount > 0);
    mainSprite->SetSprite(engine::AssetStore::Get<engine::Sprite>("gardenscene", value.skinPreviewSpriteName));
    if (const Shared<AdsController>& ads = Game()->Ads()) {
        // Taken off first so that another Init doesn't make AdsUpdate run twice for one event.
        ads->OnAdsUpdated.RemoveAll(this);
        ads->OnAdsUpdated.Add(this, &UIBuildingSkipTimeElement::AdsUpdate);
    }
}

// Turns negative once the end has passed, which CurrentSkipPrice evens out to zero.
int UIBuildingSkipTimeElement::TimeLeft() const { return Saturated(endTime - DateTimeUtils::GetServerTime()); }
Ref<engine::Sprite> UIBuildingSkipTimeElement::GetCurrentSprite() const { return mainSprite->GetSprite(); }

// Whoever stops the gliding garden with a tap doesn't pay for what comes below his finger.
void UIBuildingSkipTimeElement::OnLateFrame() {
    const Vector3 before = Object().Position();
    UIBuildingBaseElement::OnLateFrame();
    // The limit is scaled to the frame below: a screen 1200 high allows 300 pixels a second, so 6
    // in a frame of 0.02 seconds.
    const float fast = float(engine::Screen::Height()) / 4; // pixels a second
    if ((Object().Position() - before).Length() > fast * Clock::UnscaledDelta())
        engine::HastyTaps::GlidesBy(*priceBlock);
}

void UIBuildingSkipTimeElement::Show() {
    UIBuildingBaseElement::Show();
    UpdateSkipPrice();
    // Forgetting the unit makes AdsUpdate report it as available again for this showing.
    adUnit = nullptr;
    AdsUpdate();
}

void UIBuildingSkipTimeElement::ShowAlways() {
    Show();
    LockHide = true;
}

int UIBuildingSkipTimeElement::CurrentSkipPrice() const {
    // At 10 coins a minute, 150 seconds count as 2 minutes and cost 20, while 59 seconds cost
    // nothing.
    return Game()->FUE()->IsHurryFree() ? 0 : skipPricePerMinute * (std::max(TimeLeft(), 0) / 60);
}

void UIBuildingSkipTimeElement::UpdateSkipPrice() {
    const int price = CurrentSkipPrice();
    priceText->SetText(engine::AmountText(price));
    priceBlock->SetActive(price > 0);
    if (freeBlock) freeBlock->SetActive(price == 0);
}

// ---- For coins

void UIBuildingSkipTimeElement::ButtonClick() {
    if (isSkipped) return;
    // Both are read once, before paying: the flight needs the old balance, and the price must stay
    // the same for the events while time runs on.
    const int price = CurrentSkipPrice(), before = Payments::Coins();
    // Too few coins leave isSkipped false, so the button can be tapped again after the bank.
    if (!Payments::TakeCoins(price)) return Payments::OpenBank({}, true, true);
    isSkipped = true;
    Game()->FUE()->OnHurried();
    timer->StopTimer();
    const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(BuildingId());
    const auto skin = building ? building->GetBuildingSkinOptionById(SkinId()) : nullptr;
    // A skin that isn't found is recorded with zeros for both skin and building.
    Payments::TrackCoinsSpend("RenovationBoost", TimeLeft(), price, skin ? skin->index : 0, skin ? BuildingId() : 0);
    OnSkipSuccessButtonClick.Raise(SkinId(), price);
    if (price == 0) return Complete(0);
    Payments::FlyCoins(flyPosition->Position(), before, {this, [this, price] { Complete(price); }});
}

void UIBuildingSkipTimeElement::Complete(int price) {
    // Unlocked first, or Hide would leave a button that ShowAlways has locked.
    LockHide = false;
    Hide();
    OnSkipViewComplete.Raise(SkinId(), price);
}

// ---- For an ad

void UIBuildingSkipTimeElement::AdsUpdate() {
    const Shared<AdsController>& ads = Game()->Ads();
    const Ref<IAdUnit> before = std::exchange(adUnit, ads ? ads->GetAvailableUnit(adLocation) : nullptr);
    // Only a unit that differs from the last one is reported, so repeated updates don't count it
    // again.
    if (adUnit && adUnit != before) ads->TrackAdAvailable(adUnit);
    watchAdBlock->SetActive(CanViewAd());
}

void UIBuildingSkipTimeElement::WatchButtonClick() {
    if (isSkipped || !CanViewAd()) return;
    const Shared<AdsController>& ads = Game()->Ads();
    ads->OnAdsViewed.Add(this, &UIBuildingSkipTimeElement::OnAdViewed);
    ads->OnAdsClosed.Add(this, &UIBuildingSkipTimeElement::OnAdOver);
    ads->OnAdsFailed.Add(this, &UIBuildingSkipTimeElement::OnAdOver);
    watchAdBlock->SetActive(false);
    ads->ShowAd(adUnit);
}

void UIBuildingSkipTimeElement::OnAdViewed() {
    // The skip is earned here at no price, but Complete waits for OnAdOver.
    if (!std::exchange(isSkipped, true)) OnSkipSuccessButtonClick.Raise(SkinId(), 0);
}

// What was built shows once the ad doesn't cover it any more.
void UIBuildingSkipTimeElement::OnAdOver() {
    Game()->Ads()->RemoveListener(this);
    // Closing and failing both lead here, so isSkipped tells whether the skip was earned; if not,
    // the offer returns while the unit is still available.
    if (isSkipped)
        Complete(0);
    else
        watchAdBlock->SetActive(CanViewAd());
}
