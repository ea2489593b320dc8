#pragma once
#include "prelude.h"

struct InvitationHistory {
    int friendsInvited = 0;
    std::string inviterSocialId;
    int64_t rewardDayStartTime = 0;
    int rewardDayCount = 0;
    bool allFriendsInvited = false;

    // Asks the social network who invited the player, unless that is known.
    void UpdateFBInviterId() {}

    static void Describe(ClassInfo<InvitationHistory>& c) {
        c.Field("FriendsInvited", &InvitationHistory::friendsInvited).Key("f");
        c.Field("InviterSocialId", &InvitationHistory::inviterSocialId).Key("si");
        c.Field("RewardDayStartTime", &InvitationHistory::rewardDayStartTime).Key("rdst");
        c.Field("RewardDayCount", &InvitationHistory::rewardDayCount).Key("rdc");
        c.Field("AllFriendsInvited", &InvitationHistory::allFriendsInvited).Key("afi");
    }
};
