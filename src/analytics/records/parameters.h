/*
 * Groups the values that callers hand over with an event, from balances and purchases to friends
 * and tournaments. BalanceParams is the shared piece: FillParams takes it from a save, and other
 * bundles hold one or two of them. The rest are plain values that the caller sets.
 */
#pragma once
#include "events/fair/tournament_type.h"
#include "prelude.h"
#include "shop/bank/bank_parameters.h"

class RewardsList;
class SavesData;
// An enum class declared without its values still has a known size, so the bundles below can hold
// one. Initialised with {}, it is 0, whether or not a value with that number exists.
enum class BundleLoadType;
enum class InvitationType;
enum class RewardSourceType : int;
enum class ShopElementType;

// Small bundles of values that go with an event.

// What the player owns at one moment.
struct BalanceParams {
    // Read by position. Currencies are coins, friendies, keys, stars; booster i is the count of
    // AnalyticsConstants::boosterAnalyticsIds[i]. A change of either order changes what each place
    // means.
    std::vector<int> CurrencyBalance, BoosterBalance;

    void FillParams(const SavesData& save);
    // The getters rely on the order FillParams writes. On an object that was never filled, at()
    // throws std::out_of_range instead of giving 0.
    int GetCoins() const { return CurrencyBalance.at(0); }
    int GetFriendies() const { return CurrencyBalance.at(1); }
    int GetKeys() const { return CurrencyBalance.at(2); }
    int GetStars() const { return CurrencyBalance.at(3); }
};

// ---- A/B tests

struct ABInitDTO {
    int userId = 0;
    std::string ab;
};
struct ABLevelDTO {
    int userId = 0, levelId = 0;
    bool won = false;
    int duration = 0, movesTotal = 0, movesSpent = 0, movesAdd = 0;
    bool nwa = false;
    std::string ab;
    int ab_v = 0;
    std::string levelKey;
};
struct ABPaymentDTO {
    int userId = 0, levelId = 0;
    std::string orderId, itemName;
    float itemPrice = 0;
    std::string ab;
    int ab_v = 0;
};

// ---- Loading and saves

struct BundlesLoadingParams {
    std::string bundleName;
    BundleLoadType loadType{};
    int64_t startTime = 0, endTime = 0;
};
struct SyncResultParams {
    int levelOld = 0, levelNew = 0;
    // Both begin empty, so fill each before using its getters.
    BalanceParams balanceOld, balanceNew;
    bool isDepositor = false, isServer = false, isPopup = false;
};

// ---- Getting and spending

struct CurrencyParams {
    int amount = 0;
    std::string currencyName;
};
struct ShopParams {
    std::string itemId;
    CurrencyParams currencyParams;
    ShopElementType itemType{};
};
struct ChestParams {
    std::string roulette; // its id
    RewardSourceType sourceType{};
    float gross = 0;
    int sector = 0, spinsUsed = 0;
};
struct CustomizeLocationParams {
    SourceParameters sourceParams;
    std::string customType, itemId, selectedItemId;
    int coinsSpent = 0, friendiesSpent = 0, keysSpent = 0;
};
struct QuestParams {
    std::string questId, questType, actionId, skinId;
    int coinsSpent = 0, friendiesSpent = 0, currencysSpent = 0, keysSpent = 0;
    bool locationUnlocked = false;
    BalanceParams balance;
};

// ---- Friends

struct FriendiesActionParams {
    bool isReceived = false;
    int amount = 0;
    SourceParameters sourceParams;
};
struct InvitationFriendsParams {
    std::string userIdInvitationSender, referalId, invitationSendBy;
};
struct InvitationActionParams {
    enum class InvitationActionType : int;
    // Only declared here, so giving it a named value needs the enum's definition.
    InvitationActionType actionId{};
    std::string invitationSendBy;
};
struct InviteParams {
    InvitationType type{};
    int amount = 0, lives = 0;
    BalanceParams balanceParams;
    bool isDepositor = false;
};
struct LivesRequestParams {
    BalanceParams balance;
    bool isDepositor = false;
    int livesBalance = 0, selected = 0, friends = 0;
};

// ---- Tournaments

struct TournamentIntermediateResultData {
    M3TournamentType type{};
    std::string groupId;
    int score = 0, rank = 0;
    bool isWinner = false;
    Shared<RewardsList> rewardsList;
};
// Adds to the standing the player's level and depositor flag; TournamentScoreData keeps that flag
// once for its three standings.
struct TournamentResultData : TournamentIntermediateResultData {
    int level = 0;
    bool isDepositor = false;
};
struct TournamentScoreData {
    // Three separate standings, each with its own group, score, rank and rewards.
    TournamentIntermediateResultData DayIntermediateRD, WeekIntermediateRD, MonthIntermediateRD;
    int scoreReceived = 0;
    bool isDepositor = false;
};
