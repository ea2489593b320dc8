#pragma once

// Bit sets that the progress keeps.

struct ProgressFlags {
    enum : int {
        None = 0,
        Match3LevelStarted = 1,  // and not yet finished
        InfM3LevelCompleted = 2, // the next endless level has to be drawn
        WaitingForNextHeart = 4, // lives are recovering
        UsedMessegesEver = 8,    // messages of the social network
        GetRewardForUpdate = 16, // a reward for an update is pending
        UpdRewardRecieved = 32,
        EverLoginToFacebook = 64,
        EverClickFollowUs = 128,
        EverClickRateUs = 256,
        FbRewardReceived = 512,
        InvitingFriendConnected = 1024,
    };
};

// One-time conditions of tutorials.
struct FUEFlags {
    enum : int {
        None = 0,
        FirstEnableStar = 1,
        FirstEnableCoin = 2,
        FirstEnableFrendies = 4,
        FrendiesPart1 = 8,
        FrendiesPart2 = 16,
        FreeRouletteSpin = 32,
        InfiniteLives = 64,
        DailyBonus = 128,
        OutOfMoves = 256,
        TournamentFue = 512,
        TournamentLevelCompleted = 1024,
        CompletedLevelWindow = 2048,
        TournamentStarted = 4096,
        FreeHammerReceived = 8192,
        FreeSwapReceived = 16384,
        InteriorIcon = 32768,
        InfiniteLivesInbox = 65536,
        All = 2147483647,
    };
};

// Badges for what the player hasn't looked at yet.
struct UINotificationsFlags {
    enum : int {
        NewQuest = 1,
        NewStoryPhoto = 2,
        NewHistoricalPhoto = 4,
        NewFriend = 8,
        NewShopItem = 16,
        NewWardrobeItem = 32,
    };
};
