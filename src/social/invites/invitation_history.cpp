/*
 * Keeps the inviter's id and counts invitation rewards within a day that begins at the first of
 * them.
 */
#include "social/invites/invitation_history.h"

#include "data/time/date_time_utils.h"
#include "social/friends/friends_platform.h"

void InvitationHistory::UpdateFBInviterId() {
    if (!inviterSocialId.empty() || !SocialController::HasInstance()) return;
    inviterSocialId = OverTheFence().GetFBInviterId();
}

// Doesn't end an old day itself; GetActualRewardDayCount does, so call that first, or the reward
// is added to a day that is over.
void InvitationHistory::StoreInvitationReward() {
    if (rewardDayCount++ == 0) rewardDayStartTime = DateTimeUtils::GetCurrentTime();
}

int InvitationHistory::GetActualRewardDayCount() {
    constexpr int64_t Day = 86400;
    // At exactly 86400 seconds the day still counts; one second later both fields return to zero.
    if (rewardDayStartTime + Day < DateTimeUtils::GetCurrentTime()) {
        rewardDayStartTime = 0;
        rewardDayCount = 0;
    }
    return rewardDayCount;
}
