#pragma once
#include "analytics/records/event_records.h"
#include "analytics/records/level_records.h"

#include <string_view>

enum class BoosterType;
enum class M3TournamentType : int;

// The text of the story that is being read.
struct QuestAnalyticsData {
    int blockId = 0, skip = 0;
    bool isDialogShowing = false;
    float startTime = 0; // unscaled

    void Init();                   // a quest starts
    void SetStartTime(float time); // only the first text of a block counts
    void NextBlock();
};

// Fills the records of analytics from the player's state. Without a save everything reads 0. Builders that need a
// feature's own types lie in analytics/builders/, a file for each feature, in this namespace too.
namespace AnalyticsUtils {

// ---- The player
int BundleVersion();
int GameDay();
int LastCompletedQuest();
int TotalEarnedKeys();
int TotalSuccessfulAttempts();
int TotalSuccessfulAttemptsCoinMode();
int KeysBalance();
int CoinsBalance();
int StarsBalance();
int BoosterBalance(BoosterType type);
int IsUnlimitedEnergyActive();
double MaxPayment();
double MaxPaymentBeforePurchase();
std::string ABTestId();
std::string ABGroup();

// ---- Special events: 1 while they run, tournaments only once they are joined
int IsTopScoreActive();
int IsTopKeyKeeperActive();
int IsTopStarScoreActive();
int IsDiceActive();
int IsTopTeamActive();
int IsBonusTimeActive();
int IsStarTeamActive();
int IsRoyalRushActive();
int IsBuddyEventActive();
int IsToyShopEventActive();
int IsRevuzuZavidavivActive();
int ActiveLineEventId();
std::string GetTournamentName(M3TournamentType type);
// Into any record that has these six.
template <class Record> void SetTournamentFlags(Record& record) {
    record.topTeam = IsTopTeamActive();
    record.topScore = IsTopScoreActive();
    record.topKeyKeeper = IsTopKeyKeeperActive();
    record.topStarScore = IsTopStarScoreActive();
    record.diceEvent = IsDiceActive();
    record.starTeam = IsStarTeamActive();
}

// ---- The hidden-object level: counted from Init on, and readable until the next
void Init(int starsEarned);
inline int StarsBeforeAttempt = 0;
inline int SequenceNumber = 0; // how often the time ran out
inline int HOCoinsSpent = 0;
inline int ClockPrefail = 0, OutOfTimeWatchAds = 0; // how often time was bought, and earned by an ad
inline int GoldValue = 0;                           // of everything that was used, in coins
inline float MissTapTime = 0;
inline bool IsTutorialLevel = false;
inline int BuddyEventAttempt = 0; // set by the entry window of that event
inline void IncreaseSequenceNumber() { ++SequenceNumber; }
inline void AddMissTapTime(float seconds) { MissTapTime += seconds; }
inline void AddHOCoinsSpent(int coins) { HOCoinsSpent += coins; }
inline void AddGoldValue(int coins) { GoldValue += coins; }
inline int OutOfTimeAddSteps() { return ClockPrefail + OutOfTimeWatchAds; }
void UseBooster(BoosterType type);
int GetUsedBoosterCount(BoosterType type);
int GetHOBoosterPrice(BoosterType type);
// How a level ended, as a number.
int GetCompleteType(std::string_view result);

inline QuestAnalyticsData questAnalyticsData;

// ---- Records. What a builder doesn't know is left to its caller.
void FillCommon(DTOBase& record);
template <class Record> Record Common() {
    Record record;
    FillCommon(record);
    return record;
}
DTOSession GetSessionData();
DTOLoadingStage GetLoadingStage();
DTOTutorial GetDTOTutorial(int tutorialId);
DTOWindowOpen GetWindowOpen();
DTOOpenHO GetOpenHOData(std::string hoName);
DTODialogShow GetDialogShowData(int questId);
DTORenovationGet GetRenovationData(int buildingSaveId);
DTOBoostersSpend GetDTOBoostersSpend();
DTOEventAvailable GetEventAvailableData(int eventId, M3TournamentType type);
void GetData(DTOReward& record);
DTOReward GetDTOReward(); // of nothing yet

} // namespace AnalyticsUtils
