#pragma once
#include "economy/currency/currency_types.h"
#include "economy/lives/pink_lives_save_data.h"
#include "hidden_object/entry/i_ho_save_data.h"
#include "persistence/progress/coin_mode_data.h"
#include "persistence/progress/progress_flags.h"
#include "tutorial/fue_id.h"

// The main record of the save: currencies, lives, levels, tutorials and counters. It only holds them; the features that
// they belong to decide when they change. Times are Unix seconds.
class ProgressData final : public HOSaveFields, public Watched {
public:
    ProgressData();

    // Soft currencies. Reading one that the player never had gives 0.
    int GetCurrency(SoftCurrencyType type);
    bool HasCurrency(SoftCurrencyType type) const;
    void SetCurrency(int value, SoftCurrencyType type);
    void AddCurrency(int value, SoftCurrencyType type);
    // Tells nobody when it is the currency's first value.
    void SetAndAddCurrency(int value, SoftCurrencyType type);
    int Coins() { return GetCurrency(SoftCurrencyType::Coins); }
    int Keys() { return GetCurrency(SoftCurrencyType::Keys); }
    int Stars() { return GetCurrency(SoftCurrencyType::Stars); }
    void SetCoins(int value) { SetCurrency(value, SoftCurrencyType::Coins); }
    void SetKeys(int value) { SetCurrency(value, SoftCurrencyType::Keys); }
    void SetStars(int value) { SetAndAddCurrency(value, SoftCurrencyType::Stars); }
    Event<SoftCurrencyType, int> OnCurrencyChange; // with the new balance

    // Bit sets. A check holds when all given bits are set.
    bool CheckProgressFlags(int flags) const { return (progressFlags & flags) == flags; }
    void SetProgressFlags(int flags, bool value) {
        progressFlags = value ? progressFlags | flags : progressFlags & ~flags;
    }
    void AddFUEFlags(int add) { fue |= add; }
    void RemoveFUEFlags(int remove) { fue &= ~remove; }
    bool CheckUINotificationFlags(int flags) const { return (uiNotificationsFlags & flags) == flags; }
    void AddUInotificationFlags(int flags) { uiNotificationsFlags |= flags; }
    void RemoveUINotificationflags(int flags) { uiNotificationsFlags &= ~flags; }

    // Days and sessions.
    void AddSignInCount() { ++signInCount; }
    bool IsRegistrationDayNow() const;
    void ResetCurrentDayValues() { coinsSpendCurrentDay = adsViewsCurrentDay = 0; }

    // Rewards that push notifications promised.
    void AddRewardToken(const std::string& token);
    void RemoveRewardToken(const std::string& token);
    std::string GetNextRewardToken() const; // empty when there is none

    // Hidden-object levels.
    int GetTotalEarnedKeys() const;

    // For the save: start currencies when there are none at all; the other values of a new game; what is refreshed
    // before each write; a new token to tell two saves apart.
    void Fix();
    void FillByStartValues();
    void UpdateBlock();
    void UpdateSyncValue();

    std::string sceneName; // where the game starts
    int hearts = 0, livesLimit = 0;
    int match3Level = 0;
    Shared<CoinModeData> coinMode;
    int hiddenObjectId = 0; // the highest scene that was unlocked
    bool attemptCalculated = false;
    int selectedHO = 0;
    int infM3Level = 0;
    int64_t nextHeartRecoveryTime = 0;
    Shared<::PinkLivesSaveData> pinkLivesSaveData;
    std::string currentPlayableChallenge;
    int64_t saveTime;
    int winningStreak = 0, losingStreak = 0;
    int inviteFriendsAttemtsCount = 0, lastLevelWithInviteFriends = 0;
    int lastLevelWithFacebookReminder = 0, facebookReminderAttemtsCount = 0;
    int lastLevelWithRateUs = 0, rateUsAttempts = 0;
    int lastLevelWithFollowUs = 0, followUsAttempts = 0;
    int currentAndroidVersion = 0, currentIOSVersion = 0; // the newest build that ran
    int fue = 0;                                          // FUEFlags
    int progressFlags = 0;                                // ProgressFlags
    int64_t createTime;
    int signInCount = 0;
    int adsViews = 0, adsViewsCurrentDay = 0;
    int m3LevelReached = 0;
    int retention = 0; // whole days since the save was created
    int coinsSpendCurrentDay = 0;
    double playDuration = 0; // seconds; saved as whole ones
    int infLeftDuration = 0;
    int64_t infEndTime = 0;
    int currentFriendsRewardCount = 0;
    int uiNotificationsFlags = 0; // UINotificationsFlags
    std::string sync;             // tells whether two saves have a common history
    int dailyBonusCounter = 0;
    int64_t lastTimeUpdatedDailyBonus = 0;
    std::string finishedLeaderBoardKey;
    int finishedLeaderBoardGid = 0;
    std::string userLanguage;
    int avatarId = 0;
    std::string deviceId, quillonId, mk;
    SavedList<std::string> pushNotificationRewardTokens;
    int totalCollectedItemsCount = 0;
    // Tutorials that were shown, as older versions marked them: 1 for shown.
    int energyShopFUEShowed = 0;
    int diceFUEShowed = 0, diceAlpacasFUEShowed = 0, diceCoinRollFUEShowed = 0, diceCoinRollFUEShowedAlpaca = 0;
    int diceCoinRollFUEShowedVorudUruzade = 0, vorudUruzadeFUEShowed = 0;
    int renovationFUEShowed = 0, buildingRenovationFUEShowed = 0;
    int dailyTaskFUEShowed = 0, dailyTaskFirstIconClickFUEShowed = 0, dailyTaskFirstCompleteFUEShowed = 0;
    int chestInfoDialogShowed = 0;
    int journalUnlockStarQuestFUEShowed = 0;
    int userHadPreviousVersion = 0;
    int starsFirstEarnFUEShowed = 0, starsInfoFUEOldUserShowed = 0;
    int enterDialogFUEArrowHOShowed = 0;
    SavedList<FUEId> fueViewedSave; // tutorials that were shown
    SavedMap<SoftCurrencyType, int> currency;
    int invitationDay = 0, invitationsToday = 0; // since 1970; how often the player was called over
    int lastInvitation = 0;                      // the seconds of play by then

    int64_t lastUpdateTime = 0; // of the check for a new session or day; not saved

    static void Describe(ClassInfo<ProgressData>& c);

private:
    int PlayDurationInt() const { return int(playDuration); }
    void SetPlayDurationInt(int seconds) { playDuration = seconds; }
    void OnRead() { lastUpdateTime = saveTime; }
};
