/*
 * Turns the controller's events into one answer. StartAds signs up and notes whether the ad was
 * seen; the close then ends it, or the reward window does if one follows.
 */
#include "analytics/ads/ads_helper.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "network/server/game_server.h"

bool AdsHelper::IsAvailable() {
    if (!GameServer::Instance().ReachableAndOnline()) return false;
    adUnit = Game()->Ads()->GetAvailableUnit(location);
    return bool(adUnit);
}

void AdsHelper::StartAds() {
    needReward = false;
    if (!IsAvailable()) return OnAdsFailed.Raise();
    AdsController& ads = *Game()->Ads();
    ads.OnAdsViewed.Add(this, [this] {
        needReward = true;
        OnCounted.Raise();
    });
    ads.OnAdsClosed.Add(this, [this, unit = adUnit] {
        adUnit = unit; // the ad that closes; another may have been asked for since
        OnAdsClosedHandler();
    });
    ads.OnAdsFailed.Add(this, [this] { End(false); });
    // Set before ShowAd, which can fail at once and run End inside the call.
    shown = this;
    ads.ShowAd(adUnit);
}

void AdsHelper::OnAdsClosedHandler() {
    if (!needReward || !adUnit->IsShowRewardDialog()) return End(needReward);
    // The window that shows the reward comes now; however it ends, that is the end.
    AdsController& ads = *Game()->Ads();
    // This drops the failure listener too, so from here the window decides.
    ads.RemoveListener(this);
    ads.OnRewardProcessDone.Add(this, &AdsHelper::OnRewardProcessDoneHandler);
    ads.OnRewardWindowClose.Add(this, &AdsHelper::OnRewardProcessDoneHandler);
}

void AdsHelper::End(bool viewed) {
    shown = nullptr;
    // Listeners go before the answer is raised, so whoever hears it may call StartAds again.
    Game()->Ads()->RemoveListener(this);
    (viewed ? OnAdsViewed : OnAdsFailed).Raise();
}

void AdsHelper::Dispose() {
    OnCounted.Clear();
    OnAdsViewed.Clear();
    OnAdsFailed.Clear();
}
