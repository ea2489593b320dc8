/*
 * Builds the analytics records for the start and end of a level and hands them to the handlers. At
 * an end, MakeEnding fills the shared fields, the kind of level adjusts them in Fill and makes the
 * attempt record there, and Send picks the handler call. UpdateHOLastSessionData takes the same
 * path but stores the result in the save instead of sending it. Most values are read from the
 * enter controller, the save and the analytics counters, so these must still describe the level
 * that was played.
 */
#include "hidden_object/tasks/analytics_task_logics.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/builders/levels.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/lives/lives_controller.h"
#include "economy/products/products_pack.h"
#include "events/fair/tournament_event_item.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/i_ho_save_data.h"
#include "hidden_object/rules/time_restriction.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

namespace {

namespace Utils = AnalyticsUtils;

// This and the next helper dereference without a check, so they may be used only while the enter
// controller holds a level.
const HOEnterData& PlayedRoom() { return *HOEnter().CurrentHOEnterData(); }
const IGameDataHelper& PlayedRules() { return *HOEnter().HoInitializationData->helper; }
// Adds the price of entry back to the lives that remain: 15 left after a cost of 5 gives 20.
int EnergyBeforeLevel() { return LivesController::Instance()->GetLivesAmount() + HOEnter().MultipliedEnergyCost(); }

// What start and end both say.
template <class Record> Record LevelRecord() {
    auto record = Utils::Common<Record>();
    record.HOName = HOEnter().CurrentEnterSO()->Name();
    record.mode = engine::PrintValue(engine::TypeOf<HOModeType>(), &HOEnter().CurrentMode);
    // The index counts from 0 and the record from 1.
    record.placement = HOEnter().LastPositionConfigIndex() + 1;
    record.coinsBalance = Utils::CoinsBalance();
    // Levels whose rules don't come from a test configuration report "0" for both test and group.
    record.abTest = PlayedRules().IsConfigAB() ? Utils::ABTestId() : "0";
    record.abGroup = PlayedRules().IsConfigAB() ? Utils::ABGroup() : "0";
    return record;
}

Shared<TimeRestrictionController> LevelClock() {
    // Null for a scene without a time restriction, so callers have to check.
    const auto timed = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    return timed ? timed->RestrictionController : nullptr;
}

int Collected(const HiddenObjectCompleteData* complete, RewardType type) {
    int count = 0;
    // A lost level or a closed app may bring no completion or no reward, and then the count is 0.
    // Several products of one type add up: 50 and 30 coins give 80.
    if (complete && complete->reward)
        for (const Products::Product& product : complete->reward->Products())
            if (product.Type() == type) count += product.Count();
    return count;
}

// What the levels of events say of an end in another way than the others.
void FillAsEvent(DTOCompleteHO& record, const HiddenObjectFinishData& finish) {
    record.chestId = HOEnter().ChestIndex() + 1;
    // Replaces the TimeSpent that MakeEnding has put into this field.
    record.timeLeft = finish.TimeObtained;
    record.attempt = PlayedRoom().failAttempt;
    record.range = HOEnter().LastHOSessionRange;
    // Set only for a completed level with a clock while bonus time is active, in whole seconds:
    // 12.9 left is reported as 12.
    if (LevelClock() && Utils::IsBonusTimeActive() && finish.Result == HiddenObjectResult::Complete)
        record.bonusTimeItems = int(LevelClock()->ActiveTime());
}

// The member pointer chooses between the start and the finish data, so one search serves both. The
// first entry for the mode is used; without settings or an entry nothing is sent.
void SendModeStep(HOModeType mode, DTOAnalyticsTutorial AnalyticsTutorialTrackData::*step) {
    if (const auto settings = ResourceManager::GetAnalyticsSettings())
        for (const AnalyticsTutorialHOModeData& entry : settings->GetAnalyticsTutorialSettingsData().hoModeData)
            if (entry.hoMode == mode) {
                AnalyticsTutorialController::SendTutorialModeData((entry.trackData.*step).boId, mode);
                return;
            }
}

} // namespace

void AnalyticsHOTaskLogic::OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData& data) {
    SendModeStep(data.ModeType, &AnalyticsTutorialTrackData::startData);
}

void AnalyticsHOTaskLogic::OnSuccessComplete(const FinishData&, const CompleteData&) {
    SendModeStep(HOEnter().CurrentMode, &AnalyticsTutorialTrackData::finishData);
}

// ---- What all kinds share

DTOStartHO BaseAnalyticsHOTaskLogic::GetHOStartData() {
    auto record = LevelRecord<DTOStartHO>();
    Utils::SetTournamentFlags(record);
    // Counts the star being played for: two earned are reported as 3.
    record.stars = PlayedRoom().starsEarned + 1;
    // The total over the room; ordinary levels replace it with their own attempt number.
    record.attemptHO = PlayedRoom().totalAttempt;
    record.keysHO = PlayedRoom().keysEarnedCount;
    record.unlimitedEnergyPack = Utils::IsUnlimitedEnergyActive();
    record.keysBalance = Utils::KeysBalance();
    record.starsBalance = Utils::StarsBalance();
    record.energy = EnergyBeforeLevel();
    record.maxPayment = Utils::MaxPayment();
    record.levelVer = PlayedRules().LevelVer();
    return record;
}

BaseAnalyticsHOTaskLogic::Ending BaseAnalyticsHOTaskLogic::MakeEnding(const FinishData& finishData,
                                                                      const std::string& result,
                                                                      const CompleteData& completeData) {
    const HOEnterController& level = HOEnter();
    const HiddenObjectFinishData& finish = *finishData;
    // The completion is held as a plain pointer, so the ending must not outlive the caller's
    // completeData. The record has the larger type for all kinds, so that the buddy event can add
    // its fields to the same object.
    Ending ending{finish, completeData.get(), LevelRecord<DTOCompleteHOVX>()};
    DTOCompleteHO& record = ending.record;
    Utils::SetTournamentFlags(record);
    record.lineEvent = Utils::ActiveLineEventId();
    record.HOSceneId = level.CurrentEnterSO()->sceneId;
    // Has to be set before the first call of IsWon, which reads it back from the record.
    record.result = result;
    record.stars = Utils::StarsBeforeAttempt;
    record.attemptHO = PlayedRoom().attempt - ending.IsWon(); // without this attempt, which a win has counted already
    record.attempt = PlayedRoom().getStarAttempt;
    record.keysHO = PlayedRoom().keysEarnedCount;
    record.maxPayment = Utils::MaxPayment();
    record.levelVer = 1;

    record.timeLeft = finish.TimeSpent;
    // Finds and time bonus together; levels for coins later replace this with the finds alone.
    record.pointsCollect = finish.ScoresEarned + finish.TimeBonusScoresEarned;
    // A whole percentage, rounded down: 7 of 9 items give 77. The check avoids dividing by zero
    // when there are no items.
    record.closeness = finish.TotalItemsCount ? finish.CollectedItemsCount * 100 / finish.TotalItemsCount : 0;
    record.itemsNotFound = finish.TotalItemsCount - finish.CollectedItemsCount;
    record.notFoundGoals = finish.NotFoundGoals;
    // The share of the whole time, boosters included, that misses have cost: 30 of 120 seconds
    // give 25. Without a clock the field is left as it was.
    if (const auto clock = LevelClock(); clock && clock->TotalTimeWithBoosters() > 0)
        record.missTap = int(Utils::MissTapTime / clock->TotalTimeWithBoosters() * 100);

    record.flashlight = Utils::GetUsedBoosterCount(BoosterType::FlashLight);
    record.magnet = Utils::GetUsedBoosterCount(BoosterType::Magnet);
    record.radar = Utils::GetUsedBoosterCount(BoosterType::Radar);
    record.clock = Utils::GetUsedBoosterCount(BoosterType::Clock);
    record.stampUsed = Utils::GetUsedBoosterCount(BoosterType::Stamp);
    record.maxComboUsed = Utils::GetUsedBoosterCount(BoosterType::MaxCombo);
    record.clockPrefail = Utils::OutOfTimeAddSteps();
    record.coinsSpent = Utils::HOCoinsSpent;
    record.goldValue = Utils::GoldValue;
    record.unlimitedEnergyPack = level.StartedWithUnlimLives;
    // An entry under unlimited lives cost nothing, whatever the level's price is.
    record.energySpent = level.StartedWithUnlimLives ? 0 : level.MultipliedEnergyCost();

    record.coinsCollect = Collected(ending.complete, RewardType::Coins);
    record.keysCollect = Collected(ending.complete, RewardType::Keys);
    record.starsCollect = finish.StarData ? finish.StarData->starRewardCount : 0;
    // Goes by the finish data, not by the result text that IsWon reads. Ten finds with a
    // multiplier of 2 count as 20, and a level that wasn't completed counts as 0.
    const int items =
        finish.Result == HiddenObjectResult::Complete ? finish.CollectedItemsCount * finish.MultiplierValue : 0;
    // The two flags have to be on the record by now, since each decides whether its tournament
    // gets the items.
    record.topScoreItems = record.topScore ? items : 0;
    record.topTeamItems = record.topTeam ? items : 0;
    // Comes last, because the kinds read and overwrite the shared fields set above.
    Fill(ending);
    return ending;
}

// An ending made for a closed app is thus not a win, and the attempt numbers aren't lowered for
// it.
bool BaseAnalyticsHOTaskLogic::Ending::IsWon() const { return record.result == AnalyticsConstants::HO_RESULT_COMPLETE; }

void BaseAnalyticsHOTaskLogic::Ending::MakeAttempt(int typeId, int levelId, int number) {
    // Reads the record as it stands, so a kind has to finish the fields this needs beforehand. The
    // assignment replaces the whole attempt, so extra attempt fields, like the type here, have to
    // be set after it.
    attempt = Utils::GetLevelAttemptData(record, finish, levelId, number);
    attempt.typeId = typeId;
}

void BaseAnalyticsHOTaskLogic::TrackHOComplete(const FinishData& finishData, const std::string& result,
                                               const CompleteData& completeData) {
    const Ending ending = MakeEnding(finishData, result, completeData);
    Send(ending.record);
    AnalyticsController::Call(&QuillonBackOfficeController::EventLevelAttempts, ending.attempt);
}

void BaseAnalyticsHOTaskLogic::Send(const DTOCompleteHOVX& record) {
    AnalyticsController::Call(&IHOAnalyticsHandler::HOCompleteNew, record);
}

void BaseAnalyticsHOTaskLogic::UpdateHOLastSessionData(const FinishData& finishData) {
    // Describes the level as if the app closed now, with no completion and therefore no collected
    // coins or keys.
    const Ending ending = MakeEnding(finishData, AnalyticsConstants::HO_RESULT_APP_CLOSE, {});
    HOLastSessionData& snapshot = *Save()->SavesData()->lastSessionHOData;
    snapshot.UpdateData(ending.record);
    snapshot.UpdateLevelAttemptData(ending.attempt);
    snapshot.hoId = PlayedRoom().id;
    // Lets a kind store fields that the common snapshot doesn't take.
    Keep(ending.record);
}

// ---- Ordinary levels

void StandardAnalyticsHOTaskLogic::TrackHOStart() {
    DTOStartHO record = GetHOStartData();
    // Replaces the total that GetHOStartData has filled in.
    record.attemptHO = PlayedRoom().attempt;
    record.hardMode = HOEnter().GetHardMode();
    record.flashlightBalance = Utils::BoosterBalance(BoosterType::FlashLight);
    record.magnetBalance = Utils::BoosterBalance(BoosterType::Magnet);
    record.radarBalance = Utils::BoosterBalance(BoosterType::Radar);
    record.clockBalance = Utils::BoosterBalance(BoosterType::Clock);
    AnalyticsController::Call(&IHOAnalyticsHandler::HOStartNew, record);
}

void StandardAnalyticsHOTaskLogic::Fill(Ending& ending) {
    ending.record.keys = ending.record.totalKeys;
    ending.record.hardMode = HOEnter().GetHardMode();
    // One is taken off after a win, as for attemptHO: a saved counter of 12 is sent as 11 after a
    // win and as 12 otherwise.
    ending.MakeAttempt(1, Save()->Progress()->attempt - ending.IsWon(), ending.record.attemptHO);
    // These two fields carry the failed attempts and the collected stars for this kind.
    ending.attempt.tilesRec3 = PlayedRoom().failAttempt;
    ending.attempt.tilesRec4 = int(ending.record.starsCollect);
    ending.attempt.levelVer = PlayedRules().LevelVer();
}

// ---- For coins

void CoinModeAnalyticsHOTaskLogic::TrackHOStart() {
    AnalyticsController::Call(&IHOAnalyticsHandler::HOStartNew, GetHOStartData());
}

void CoinModeAnalyticsHOTaskLogic::Fill(Ending& ending) {
    DTOCompleteHO& record = ending.record;
    // Puts the room's total into the record and keeps the number that was there for the attempt.
    // With 3 in the record and a total of 8, the record says 8 and the attempt 3.
    const int number = std::exchange(record.attemptHO, PlayedRoom().totalAttempt);
    record.totalAttempts = Utils::TotalSuccessfulAttemptsCoinMode();
    record.pointsCollect = ending.finish.ScoresEarned;
    record.coinMode = 1;
    // The counter holds successes, so a win is already in it and any other ending adds one: the
    // fifth win gives 5, a loss after it gives 6.
    ending.MakeAttempt(4, record.totalAttempts + !ending.IsWon(), number);
    ending.attempt.goal3 = 1;
}

// ---- The royal rush

static int RoyalRushScores() {
    const auto event = HOEnterController::AvailableRoyalRush().As<TournamentEventItem>();
    // Without a running event, or with one of another type, the score is 0.
    return event ? event->Scores() : 0;
}

void RoyalRushAnalyticsHOTaskLogic::TrackHOStart() {
    DTOStartHO record = GetHOStartData();
    if (const Ref<HOEventSavePart> event = HOEnter().CurrentEventHOData())
        record.totalAttempts = event->saveData->Attempt() - 1;
    // The event's score takes the place of the keys balance here, and again at the end.
    record.keysBalance = RoyalRushScores();
    AnalyticsController::Call(&IHOAnalyticsHandler::RRHOStart, record);
}

void RoyalRushAnalyticsHOTaskLogic::Fill(Ending& ending) {
    DTOCompleteHO& record = ending.record;
    // Runs before the event's own fields are set, and overwrites the shared time and attempt
    // values.
    FillAsEvent(record, ending.finish);
    if (const Ref<HOEventSavePart> event = HOEnter().CurrentEventHOData()) {
        record.totalAttempts = event->saveData->Attempt() - 1;
        record.winStreak = event->TrueStreak();
        record.difficulty = event->saveData->HOSelectorSaveData()->presetDifficulty;
    }
    // Also becomes the number of the attempt below, where levels for coins keep the earlier one.
    record.attemptHO = PlayedRoom().totalAttempt;
    record.successHO = PlayedRoom().successfulEnterenceCount;
    // Crowns are reported in the field that holds keys for other levels.
    record.keysCollect = Collected(ending.complete, RewardType::RoyalRushCrown);
    record.energyCollect = Collected(ending.complete, RewardType::Energy);
    record.keysBalance = RoyalRushScores();
    record.royalRush = Utils::IsRoyalRushActive();
    // With Attempt() at 8 the record says 7; a win is sent as level 7, any other ending as level
    // 8.
    ending.MakeAttempt(3, record.totalAttempts + !ending.IsWon(), record.attemptHO);
}

void RoyalRushAnalyticsHOTaskLogic::Send(const DTOCompleteHOVX& record) {
    AnalyticsController::Call(&IHOAnalyticsHandler::RRHOComplete, record);
}

// ---- The buddy event

template <class Record> static Shared<BuddyEventItem> FillBuddyEvent(Record& record) {
    // A template because the start and the end use different record types that share these fields.
    record.pinkUnlimitedEnergy = LivesController::Instance()->IsInfiniteLivesActive<PinkLives>();
    const auto event =
        Game()->SpecialEvents()->template GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
    // One above the current streak, so 0 is left to mean that there is no event.
    record.level = event ? event->StreakValue + 1 : 0;
    record.pcEventId = event ? event->Order() : 0;
    return event;
}

void BuddyAnalyticsHOTaskLogic::TrackHOStart() {
    // GetHOStartData isn't used, so what it adds to other starts has to be set here if it is
    // wanted.
    auto record = LevelRecord<DTOStartHOVX>();
    FillBuddyEvent(record);
    record.Try = PlayedRoom().totalAttempt;
    record.pinkEnergy = EnergyBeforeLevel();
    AnalyticsController::Call(&IHOAnalyticsHandler::VXHOStart, record);
}

void BuddyAnalyticsHOTaskLogic::Fill(Ending& ending) {
    DTOCompleteHOVX& record = ending.record;
    FillAsEvent(record, ending.finish);
    const Shared<BuddyEventItem> event = FillBuddyEvent(record);
    // The end takes the room's attempt, while the start takes the total.
    record.Try = PlayedRoom().attempt;
    record.collectedItems = ending.finish.CollectedItemsCount;
    record.goldSpent = Utils::HOCoinsSpent;
    record.eventTime = event ? event->GetSecondsLeft() / 60 : 0;
    // The streak comes from the saved progress, whereas the level above comes from the event's own
    // streak.
    record.winStreak = Save()->Progress()->trueStreak;
    record.buddyEvent = Utils::IsBuddyEventActive();
    record.bonusTime = Utils::IsBonusTimeActive();
    // The level id is the event's own attempt counter; attemptHO is still the number from
    // MakeEnding, lowered by one after a win.
    ending.MakeAttempt(2, Utils::BuddyEventAttempt, record.attemptHO);
    // These follow MakeAttempt because it would overwrite them.
    ending.attempt.goal3 = 1;
    ending.attempt.crown = 0;
    ending.attempt.levelVer = PlayedRules().LevelVer();
    // Drops whatever follows the first ten characters before parsing; a shorter text is passed on
    // whole.
    ending.attempt.levelVerDate = DateTimeUtils::ParceDateString(PlayedRules().LevelVerDate().substr(0, 10));
}

void BuddyAnalyticsHOTaskLogic::Send(const DTOCompleteHOVX& record) {
    AnalyticsController::Call(&IHOAnalyticsHandler::VXHOComplete, record);
}

void BuddyAnalyticsHOTaskLogic::Keep(const DTOCompleteHOVX& record) {
    // Reached through UpdateHOLastSessionData after the common snapshot, it stores the full record
    // in the buddy event's part of the save.
    Save()->SavesData()->lastSessionHOData->BuddyEventData()->UpdateData(record);
}
