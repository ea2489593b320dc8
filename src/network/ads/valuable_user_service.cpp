/*
 * Asks QuillonServerAPI for the player's ad segment, one request at a time, and copies a good
 * answer into the save's ads history. Analytics hear of it only when it is the first or differs
 * from what was stored.
 */
#include "network/ads/valuable_user_service.h"

#include "analytics/ads/ads_history.h"
#include "analytics/analytics_controller.h"
#include "network/ads/quillon_server_api.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

void ValuableUserService::CacheValuableUser() {
    if (waitResponce || !QuillonServerAPI::Instance()) return;
    waitResponce = true;
    QuillonServerAPI::Instance()->GetUserValue({this, &ValuableUserService::OnGetUserValue});
}

void ValuableUserService::OnGetUserValue(const QuillonServerResponse& response) {
    // Cleared before any check, so a failed answer leaves the next CacheValuableUser free to ask
    // again.
    waitResponce = false;
    if (response.status != GameServerResponseStatus::Ok || !HasSave()) return;
    const AdvertiseUserValueResponse& answer = response.responseData;
    AdsHistory& history = *Save()->AdsHistory();
    const bool isFirst = history.isAnalyticsSent == -1;
    // Compared before SetValuableUser overwrites the stored values; afterwards no change could be
    // seen.
    if (isFirst || history.isValuableUser != answer.inuse || history.group != answer.group) SendAnalytic(answer);
    history.SetValuableUser(answer.inuse, answer.group);
}

void ValuableUserService::SendAnalytic(const AdvertiseUserValueResponse& answer) {
    auto record = AnalyticsUtils::Common<DTOAdsSegmentation>();
    record.depositor = Save()->IAPHistory()->IsDepositor();
    record.group = answer.inuse || answer.group.empty() ? "C" : answer.group;
    record.userSegment = answer.inuse ? 1 : 2;
    AnalyticsController::Call(&IAdsAnalyticsHandler::AdsSegmentation, record);
}
