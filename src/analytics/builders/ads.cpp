/*
 * Starts from the common fields and adds the segment and the depositor flag only if there is a
 * save, since both are read from it.
 */
#include "analytics/builders/ads.h"

#include "analytics/ads/ads_history.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

DTOAds AnalyticsUtils::GetAdsData() {
    auto record = Common<DTOAds>();
    if (!HasSave()) return record;
    record.userSegment = Save()->AdsHistory()->isValuableUser ? 1 : 2;
    record.depositor = Save()->IAPHistory()->IsDepositor();
    return record;
}
