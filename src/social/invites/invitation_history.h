#pragma once
#include "prelude.h"

// Whom the player has invited, and by whom he came.
struct InvitationHistory {
    int friendsInvited = 0;
    std::string inviterSocialId;
    int64_t rewardDayStartTime = 0; // Unix seconds; the day begins with its first reward
    int rewardDayCount = 0;
    bool allFriendsInvited = false;

    void AddInviteFriends(int amount) { friendsInvited += amount; }
    void UpdateFBInviterId(); // asks the social network who it was, unless that is known
    void StoreInvitationReward();
    int GetActualRewardDayCount(); // 0 once the day is over

    static void Describe(ClassInfo<InvitationHistory>& c) {
        c.Field("FriendsInvited", &InvitationHistory::friendsInvited).Key("f");
        c.Field("InviterSocialId", &InvitationHistory::inviterSocialId).Key("si");
        c.Field("RewardDayStartTime", &InvitationHistory::rewardDayStartTime).Key("rdst");
        c.Field("RewardDayCount", &InvitationHistory::rewardDayCount).Key("rdc");
        c.Field("AllFriendsInvited", &InvitationHistory::allFriendsInvited).Key("afi");
    }
};
