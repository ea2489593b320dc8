#pragma once
#include "economy/booster_type.h"
#include "prelude.h"

class SavesData;

// Saves as the oldest versions wrote them: "data.json", enciphered JSON with the fields of today's save. The game
// itself neither reads nor writes one.
namespace OlderSaves {

// None when there is no such file. One that can't be read is set aside.
Shared<SavesData> ReadLocalSaves();
// False when the device refuses.
bool WriteLocalSaves(std::string_view json);

// ---- Boosters lay beside the rest, first by their names, later by their numbers.
struct BoostersSaveItem {
    BoosterType type = BoosterType::None;
    int count = 0;
    friend bool operator==(BoostersSaveItem, BoostersSaveItem) = default;
};
// As JSON of that version of the save, 1 to 3.
std::string SaveBoosters(const std::vector<BoostersSaveItem>& boosters, int version);
// In the way of the version that the JSON names.
std::vector<BoostersSaveItem> ReadBoosters(std::string_view json);

} // namespace OlderSaves

// The progress in a record of its own, under the names of its members.
struct ProgressBlock {
    int Hearts = 0, Coins = 0, Stars = 0, Match3Level = 0, NextHeartRecoveryTime = 0, SaveTime = 0, WinningStreak = 0,
        LosingStreak = 0, InviteFriendsAttemts = 0, LastLevelWithInviteFriends = 0, LastLevelWithFacebookReminder = 0,
        FacebookReminderAttemtsCount = 0, LevelsRow = 0, LastLevelCompleted = 0, FollowUsAttempts = 0,
        RateUsAttempts = 0, LastLevelWithFollowUs = 0, LastLevelWithRateUs = 0, CreateTime = 0, PlayDuration = 0,
        SignInCount = 0, AdsViews = 0, M3Reached = 0, Retention = 0, Invites = 0;
    bool Match3LevelStarted = false, WaitingForNextHeart = false, UsedMesseges = false, EverFbLogin = false,
         EverClickRateUs = false, EverClickFollowUs = false, InviteeChecked = false, FbRewardReceived = false;
    std::string InviterSocialId;

    static void Describe(ClassInfo<ProgressBlock>& c) {
        FIELDS(c, Hearts, Coins, Stars, Match3Level, Match3LevelStarted, WaitingForNextHeart, NextHeartRecoveryTime);
        FIELDS(c, SaveTime, WinningStreak, LosingStreak, UsedMesseges, InviteFriendsAttemts);
        FIELDS(c, LastLevelWithInviteFriends, LastLevelWithFacebookReminder, FacebookReminderAttemtsCount, LevelsRow);
        FIELDS(c, LastLevelCompleted, EverFbLogin, EverClickRateUs, EverClickFollowUs, InviteeChecked);
        FIELDS(c, FbRewardReceived, FollowUsAttempts, RateUsAttempts, LastLevelWithFollowUs, LastLevelWithRateUs);
        FIELDS(c, CreateTime, PlayDuration, SignInCount, AdsViews, M3Reached, Retention, Invites, InviterSocialId);
    }
};

// ... and the root that held it.
struct MainSavesData {
    Shared<ProgressBlock> progress;
    void Load() {
        if (!progress) progress = MakeShared<ProgressBlock>();
    }
    static void Describe(ClassInfo<MainSavesData>& c) { c.Field("Progress", &MainSavesData::progress).Key("Progress"); }
};
