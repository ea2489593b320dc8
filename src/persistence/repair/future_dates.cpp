/*
 * Pulls dates in a save that lie too far ahead back to the latest moment they can rightly have.
 * Dates of past events are limited to now, and those of waits to now plus the longest wait.
 * Earlier dates stay as they are.
 */
#include "persistence/repair/future_dates.h"

#include "analytics/ads/ads_history.h"
#include "data/feedback/user_feedback_block.h"
#include "data/time/date_time_utils.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/saves_data.h"
#include "persistence/teams/team_data.h"
#include "social/invites/invitation_history.h"

void ForgetFuture(SavesData& save) {
    // Neighbours send parcels for so long at most, and a team's answer takes 7 days.
    constexpr int64_t Day = 86400, LongestRest = 14 * Day;
    // The later clock counts, so that a date set by either one isn't cut merely because the other
    // is behind.
    const int64_t now = std::max(DateTimeUtils::GetCurrentTime(), DateTimeUtils::GetServerTime());
    const auto keepWithin = [now](int64_t& date, int64_t longest = 0) { date = std::min(date, now + longest); };
    for (const auto& [place, card] : save.ah->items) {
        keepWithin(card->dayStartTime);
        keepWithin(card->lastShowTime);
    }
    TeamData& team = *save.teamData;
    // This time is in milliseconds. The extra second spares a request of the current one: at 100
    // seconds, 100500 stays below the limit of 101000.
    team.livesRequestTime = std::min(team.livesRequestTime, (now + 1) * 1000);
    if (team.requestData)
        for (TeamData::TeamRequestData& request : *team.requestData) keepWithin(request.requestTime, 7 * Day);
    // The field is private, so it goes through its setter.
    save.iapHistoryBlock->SetFirstLaunchUnixTime(std::min(save.iapHistoryBlock->FirstLaunchUnixTime(), now));
    keepWithin(save.ih->rewardDayStartTime);
    keepWithin(save.uf->lastLevelFeedbackTime);
    OffersBlock& offers = *save.offersBlock;
    keepWithin(offers.progressionOffer->activeLaunchUnixTime);
    keepWithin(offers.progressionOffer->cooldownEndUnixTime, LongestRest);
    keepWithin(offers.softBankPromo->nextUpdateTime, Day);
    keepWithin(save.iapHistoryBlock->maxPayment->nextUpdateTime, Day);
}
