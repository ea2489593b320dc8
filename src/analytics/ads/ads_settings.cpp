/*
 * Looks up a scene's ad places, with an empty list for an unlisted name, and compares the age of
 * the saved lastCachedTime with cacheExpireTime; an equal age is not yet expired.
 */
#include "analytics/ads/ads_settings.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_history.h"
#include "data/time/date_time_utils.h"

std::vector<AdLocation> AdsSettings::GetAdsLocationsOnScene(std::string_view sceneName) const {
    const auto scene = std::ranges::find(sceneAdsDatas, sceneName, &SceneAdsData::sceneName);
    return scene == sceneAdsDatas.end() ? std::vector<AdLocation>() : scene->locations;
}

bool AdsSettings::IsValuableUserCacheExpired() const {
    return cacheExpireTime < DateTimeUtils::GetCurrentTime() - AdsController::SaveData()->lastCachedTime;
}
