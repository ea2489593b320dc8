#pragma once
#include "analytics/outlets/adjust_settings.h"

// Turns milestones of the player into app events of the social network, as the settings name them. The game has
// no such network to tell, so nobody calls it.
class GameServerTracker {
public:
    void TrackBecomeDepositor() { Track(EventType::BecomeDepositor, 0); }
    void TrackBecomeDepositor(int count) { Track(EventType::BecomeDepositorX, count); }
    void TrackRetention(int days) { Track(EventType::DayXRetention, days); }
    void TrackLevelReached(int level);
    void TrackFriendsInvite(int prevValue, int nextValue);
    void TrackDailyEventAchieved() { Track(EventType::DailyEventAchieved, 0); }
    void TrackAllFriendsInvited() { Track(EventType::AllFriendsInvited, 0); }
    void TrackRewardedViedoWatched(int views) { Track(EventType::RewardedVideoX, views); }
    // These two count on the first day only.
    void TrackMilestoneSeconds(int value);
    void TrackNewSignIn(int signInCount);
    void TrackTotalMoneySpentChanged(float prevValue, float newValue);

    // The social network's own word for such a milestone; empty if it has none.
    static std::string GetAppEventNameByAdjustEventType(const EventSettings& settings);
    static std::string GetTrackEventPostData(int reason, int userLevel); // JSON

private:
    static void Track(EventType type, int value);
    static void Track(const EventSettings& settings);
};
