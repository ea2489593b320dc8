/*
 * Turns the player's state into the numbers and records that analytics sends. Small getters read
 * the save and the controllers and fall back to 0 or empty when one isn't there; the record
 * builders start from Common, which fills the shared base, and add what they know. Two sets of
 * counters live here between calls: those of the current level, reset by Init and raised during
 * play, and those of the story text in questAnalyticsData. Their values are right only if the
 * resets come before the counting.
 */
#include "analytics/analytics_utils.h"

#include "analytics/analytics_constants.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/settings/resource_manager.h"
#include "data/experiments/ab_controller.h"
#include "economy/lives/lives_controller.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_type.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "shop/bank/soft_bank_items.h"
#include "story/quests/quest_system.h"

#include <map>

void QuestAnalyticsData::Init() {
    blockId = 1;
    isDialogShowing = false;
}

void QuestAnalyticsData::SetStartTime(float time) {
    // exchange sets the flag and returns its old value, so the time is stored just when no text
    // was showing. Calls at 10 and 14 seconds leave startTime at 10 until NextBlock clears the
    // flag.
    if (!std::exchange(isDialogShowing, true)) startTime = time;
}

// Build the record of the finished block before this call: afterwards blockId is the next one and
// skip is 0 again.
void QuestAnalyticsData::NextBlock() {
    isDialogShowing = false;
    ++blockId;
    skip = 0;
}

namespace AnalyticsUtils {

// ---- The player

static ProgressData* Progress() { return HasSave() ? Save()->Progress().get() : nullptr; }
// The leading colons are needed because a function named MaxPayment in this namespace hides the
// type. Null when there is no save, no purchase history or no payment entry.
static ::MaxPayment* Payment() {
    return HasSave() && Save()->IAPHistory() ? Save()->IAPHistory()->maxPayment.get() : nullptr;
}

int BundleVersion() { return AssetBundlesLoader::HasInstance() ? AssetBundlesLoader::Instance()->BundleVersion() : 0; }
int GameDay() {
    using Assets::Scripts::Quests::QuestSystem;
    return QuestSystem::HasInstance() ? QuestSystem::Instance()->GetCurrentDayNumber() : 0;
}
// The block is tested apart from the save, as a save may lack it.
int LastCompletedQuest() { return HasSave() && Save()->QuestBlock() ? Save()->QuestBlock()->lastCompletedQuest : 0; }
int TotalEarnedKeys() { return Progress() ? Progress()->GetTotalEarnedKeys() : 0; }
// The stored attempt runs one ahead of what is reported: 1 gives 0, and 8 gives 7.
int TotalSuccessfulAttempts() { return Progress() ? Progress()->attempt - 1 : 0; }
int TotalSuccessfulAttemptsCoinMode() {
    // Coin mode counts its attempts separately and may be absent from the progress, which reads as
    // 0.
    return Progress() && Progress()->coinMode ? Progress()->coinMode->attempt - 1 : 0;
}
int KeysBalance() { return Progress() ? Progress()->Keys() : 0; }
int CoinsBalance() { return Progress() ? Progress()->Coins() : 0; }
int StarsBalance() { return Progress() ? Progress()->Stars() : 0; }
int BoosterBalance(BoosterType type) { return HasSave() ? Save()->SavesData()->GetBoosterCount(type) : 0; }

// Returns an int because records carry such flags as 0 or 1. The bool converts on return, and
// missing lives give 0.
int IsUnlimitedEnergyActive() {
    if (!LivesController::HasInstance()) return 0;
    const auto lives = LivesController::Instance()->GetLivesFromCollection<StandardLives>();
    return lives && lives->IsInfiniteLivesActive();
}

double MaxPayment() { return Payment() ? Payment()->AnaliticsValue() : 0; }
// Rounded to two decimals: 4.987 becomes 498.7, then 499, then 4.99.
double MaxPaymentBeforePurchase() { return Payment() ? std::round(Payment()->beforePurchaseValue * 100) / 100 : 0; }

// Needs both the game and the save. Otherwise a default assignment is returned, so the two getters
// below never touch a missing controller.
static ::ABGroup Assignment() {
    return GameController::HasInstance() && HasSave() ? Game()->AbController()->ABGroup : ::ABGroup();
}
std::string ABTestId() { return Assignment().TestId; }
std::string ABGroup() { return Assignment().Group; }

// ---- Special events

template <class Kind = SpecialEventItem> static Shared<Kind> Running(std::string_view id) {
    // Events may be asked about before the game is up, which counts as not running.
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return {};
    const Shared<Kind> event = Game()->SpecialEvents()->template GetSpecialItemById<Kind>(id);
    // An event that is known but not available counts as not running, too, so callers need just
    // the one test for null.
    return event && event->IsAvailable() ? event : nullptr;
}
// Kind has to be the class under which the event is stored and must offer IsJoined. Team and
// bonus-time tournaments therefore name their own class below.
template <class Kind = TournamentEventItem> static bool Joined(std::string_view id) {
    const Shared<Kind> tournament = Running<Kind>(id);
    return tournament && tournament->IsJoined();
}

int IsTopScoreActive() { return Joined(GameConstants::ID_EVENT_TOP_FINDER); }
int IsTopKeyKeeperActive() { return Joined(GameConstants::ID_EVENT_TOP_KEY_KEEPER); }
int IsTopStarScoreActive() { return Joined(GameConstants::ID_EVENT_TOP_STAR_SCORE); }
// Two event ids feed one flag; being joined to either is enough.
int IsDiceActive() { return Joined(GameConstants::ID_EVENT_DICE_CHRISTMAS) || Joined(GameConstants::ID_EVENT_DICE); }
int IsTopTeamActive() { return Joined<TeamsTournamentEventItem>(GameConstants::ID_EVENT_TOP_TEAM); }
int IsBonusTimeActive() { return Joined<BonusTimeTournamentEventItem>(GameConstants::ID_EVENT_BONUS_TIME); }
int IsStarTeamActive() { return Joined<TeamsTournamentEventItem>(GameConstants::ID_EVENT_TOP_TEAM_STARS); }
// From here on no joining is asked for. The explicit bool turns the pointer into a yes or no,
// which the int return then makes 1 or 0.
int IsRoyalRushActive() { return bool(Running(GameConstants::ID_EVENT_ROYAL_RUSH)); }
int IsBuddyEventActive() { return bool(Running(GameConstants::ID_EVENT_BUDDY)); }
int IsToyShopEventActive() { return bool(Running(GameConstants::ID_EVENT_TOY_SHOP)); }
int IsRevuzuZavidavivActive() { return bool(Running(GameConstants::ID_EVENT_RADIDU_NEIGHBORS)); }
// The toy shop is asked first, so with both events running the answer is 1, not 2.
int ActiveLineEventId() { return IsToyShopEventActive() ? 1 : IsRevuzuZavidavivActive() ? 2 : 0; }

// The names are those of the reports and don't always follow the enum: _day3 gives TopScore, while
// _topScore gives TopStarScore. Go by the case, not by likeness.
std::string GetTournamentName(M3TournamentType type) {
    switch (type) {
    case M3TournamentType::_day3:
        return "TopScore";
    case M3TournamentType::_team:
        return "TopTeam";
    case M3TournamentType::_royal:
        return "RoyalRush";
    case M3TournamentType::_bonusTime:
        return "BonusTime";
    case M3TournamentType::_topScore:
        return "TopStarScore";
    case M3TournamentType::_topPorter:
        return "TopKeyKeeper";
    case M3TournamentType::_teamStars:
        return "TeamStars";
    case M3TournamentType::_dice:
    // Shares its name with _dice, so reports don't tell the two apart.
    case M3TournamentType::_diceChristmas:
        return "DiceEvent";
    case M3TournamentType::_diceAlpacas:
        return "AlpacaEvent";
    // A type without a name gives an empty string, and a new tournament stays nameless until it
    // gets a case.
    default:
        return {};
    }
}

// ---- The hidden-object level

static std::map<BoosterType, int> boostersUsed;

// Call it before a level's first count and with a save loaded, since the purchase history is used
// without a test.
void Init(int starsEarned) {
    // Stored one higher than the argument: 4 stars earned give 5.
    StarsBeforeAttempt = starsEarned + 1;
    // BuddyEventAttempt isn't among these, because the event's entry window sets it and a reset
    // here would lose it.
    SequenceNumber = HOCoinsSpent = ClockPrefail = OutOfTimeWatchAds = GoldValue = 0;
    MissTapTime = 0;
    IsTutorialLevel = false;
    boostersUsed.clear();
    Save()->IAPHistory()->ClearBeforeLevels();
}

// Each use adds the booster's price to GoldValue, however the player came by it. Two uses at a
// lowest price of 30 give a count of 2 and add 60.
void UseBooster(BoosterType type) {
    ++boostersUsed[type];
    GoldValue += GetHOBoosterPrice(type);
}

// Tests first because reading a missing key with [] would insert it into the map.
int GetUsedBoosterCount(BoosterType type) { return boostersUsed.contains(type) ? boostersUsed[type] : 0; }

// Prices by the cheapest offer that holds the booster. Without offers it is worth 0, and its use
// still counts.
int GetHOBoosterPrice(BoosterType type) {
    const Ref<SoftBankItemsContainer> offers = ResourceManager::GetHiddenObjectBoosterOffers();
    return offers ? offers->GetLowestBoosterPrice(type) : 0;
}

int GetCompleteType(std::string_view result) {
    using namespace AnalyticsConstants;
    // The position makes the number: complete is 1, fail 2, quit 3 and app close 4. Reordering
    // would change the meaning of reported values. A new result goes to the end, and the loop's
    // bound of 4 has to grow with it.
    const std::string_view results[] = {HO_RESULT_COMPLETE, HO_RESULT_FAIL, HO_RESULT_QUIT, HO_RESULT_APP_CLOSE};
    for (int i = 0; i < 4; ++i)
        if (result == results[i]) return i + 1;
    // 0 stands for a text that is none of the four.
    return 0;
}

// ---- Records

void FillCommon(DTOBase& record) {
    // The values go in by position, so their order has to match the fields of DTOBase. All are
    // ints, and a swap would compile unnoticed. Through the reference only the base part is
    // assigned; fields of a derived record stay as they were.
    record = {BundleVersion(), GameDay(), LastCompletedQuest(), TotalEarnedKeys(), TotalSuccessfulAttempts()};
}

DTOSession GetSessionData() {
    auto record = Common<DTOSession>();
    // Leaves early with just the common part filled, because the lines below use the save
    // directly.
    if (!HasSave()) return record;
    const StringsBlock& counters = *Save()->SavesData()->sb;
    record.maxPayment = MaxPayment();
    record.coinsBalance = CoinsBalance();
    record.keysBalance = KeysBalance();
    record.starsBalance = StarsBalance();
    record.energyBalance = Save()->Progress()->hearts;
    record.unlimitedEnergy = IsUnlimitedEnergyActive();
    record.magnetBalance = BoosterBalance(BoosterType::Magnet);
    record.radarBalance = BoosterBalance(BoosterType::Radar);
    record.clockBalance = BoosterBalance(BoosterType::Clock);
    record.maxComboBalance = BoosterBalance(BoosterType::MaxCombo);
    record.stampBalance = BoosterBalance(BoosterType::Stamp);
    record.flashlightBalance = BoosterBalance(BoosterType::FlashLight);
    // The three energy drinks are counted under string keys in the save, unlike the boosters
    // above, which have a type.
    record.energyDrink1 = counters.GetValueByKey(AnalyticsConstants::PARAM_ENERGY_1);
    record.energyDrink2 = counters.GetValueByKey(AnalyticsConstants::PARAM_ENERGY_2);
    record.energyDrink3 = counters.GetValueByKey(AnalyticsConstants::PARAM_ENERGY_3);
    return record;
}

DTOLoadingStage GetLoadingStage() {
    auto record = Common<DTOLoadingStage>();
    record.coinsBalance = CoinsBalance();
    record.keyBalance = KeysBalance();
    return record;
}

// Aggregate initialization: the base comes first, then the record's own field. A field put before
// tutorialId in the struct would take its value.
DTOTutorial GetDTOTutorial(int tutorialId) { return {Common<DTOBase>(), tutorialId}; }
DTOOpenHO GetOpenHOData(std::string hoName) { return {Common<DTOBase>(), std::move(hoName)}; }

DTOWindowOpen GetWindowOpen() {
    auto record = Common<DTOWindowOpen>();
    // A placeholder, so that a caller who knows the previous place overwrites it and others still
    // send a text.
    record.previousLocation = AnalyticsConstants::PARAM_NONE;
    record.maxPayment = MaxPayment();
    return record;
}

DTODialogShow GetDialogShowData(int questId) {
    auto record = Common<DTODialogShow>();
    record.questId = questId;
    record.blockId = questAnalyticsData.blockId;
    record.skip = questAnalyticsData.skip;
    // Whole seconds, cut off and not rounded: begun at 100.0 and read at 107.9 gives 7. It uses
    // the unscaled clock, so the time given to SetStartTime has to come from the same clock.
    record.time = int(Clock::UnscaledNow() - questAnalyticsData.startTime);
    return record;
}

DTORenovationGet GetRenovationData(int buildingSaveId) {
    auto record = Common<DTORenovationGet>();
    record.renovationId = buildingSaveId;
    // The location is the save id without its last two digits: 1207 belongs to location 12.
    record.renovationLocation = buildingSaveId / 100;
    return record;
}

// Fills in what holds anywhere; a caller inside a level replaces hoName and adds what was spent.
DTOBoostersSpend GetDTOBoostersSpend() {
    auto record = Common<DTOBoostersSpend>();
    record.hoName = AnalyticsConstants::PARAM_NONE;
    record.bonusTime = IsBonusTimeActive();
    SetTournamentFlags(record);
    return record;
}

DTOEventAvailable GetEventAvailableData(int eventId, M3TournamentType type) {
    // An unnamed tournament type leaves the name empty, while the event id is still sent.
    return {Common<DTOBase>(), GetTournamentName(type), eventId};
}

void GetData(DTOReward& record) {
    FillCommon(record);
    record.keysBalance = KeysBalance();
    record.starsBalance = StarsBalance();
    // Written out so that a record used a second time doesn't carry these over from the reward
    // before. Callers therefore set them after this call, not before.
    record.pcEventId = record.unlimitedEnergy = record.questId = record.teamId = record.members = 0;
    record.source = record.HOName = "";
}

// Gives callers a record that they complete with the source and the reward itself.
DTOReward GetDTOReward() {
    DTOReward record;
    GetData(record);
    return record;
}

} // namespace AnalyticsUtils
