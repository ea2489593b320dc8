/*
 * Turns each analytics call into one named back office event, except a purchase, which makes two.
 * A handler passes its record and a line of parameter names to the private Send, which puts the
 * values into the shared EventWriter and sends them under the event's name. Handlers that add
 * values by hand do the same in steps: Put, then the extras, then events.Send. As there is one
 * writer for all handlers, an event has to be finished before another is begun. User ids, level
 * attempts and the store's view of a purchase skip the writer and go straight to CoreSDK.
 */
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/builders/purchases.h"
#include "analytics/outlets/event_writer.h"
#include "analytics/outlets/outlets.h"
#include "analytics/records/record_fields.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/preferences.h"
#include "engine/formats/tokens.h"
#include "engine/text/format.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/event_records.h"
#include "services/store/store_product.h"

namespace {

// ---- Parameters that several events share (see EventWriter)

constexpr const char* Ad =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Placement AdsProvider UserSegment Depositor "
    "AdsID +AB";
// Shared by Tutorial and TutorialNew, so a change here alters both events.
constexpr const char* TutorialStep = "BundleVersion TutorialId LastCompletedQuest GameDay TotalKeys TotalAttempt +AB";
// An entry with an equals sign has the event's name on the left and the record's field on the
// right: the value of abTestId goes out as ABTest.
constexpr const char* Assignment = "BundleVersion GameDay ABTest=abTestId ABGroup";
// Used by the TopScore, BonusTime, TopKeyKeeper and TopStarScore windows. The team windows write
// their own lines because they add the player's share and the team.
constexpr const char* LeagueWindow =
    "BundleVersion GameDay LastCompletedQuest Name GroupId LeagueId LeaderboardPlace EventTime PCEventId ItemsCount "
    "TotalKeys TotalAttempt EventFinished +AB";
// Holds the same values as LeagueWindow from the same record type, but the two dice windows report
// itemsCount as PointsCount: a record with 40 items gives PointsCount 40.
constexpr const char* BoardWindow =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Name GroupId LeagueId LeaderboardPlace EventTime "
    "PCEventId PointsCount=itemsCount EventFinished +AB";
// For TicketGet and TicketGetAlpacas. The record's field is ticketsCount, while the event has
// TicketCount without the s, so the entry has to name both.
constexpr const char* Tickets =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt PCEventId TicketCount=ticketsCount Source +AB";
// Serves both dice events. DiceRollCandy has its own line, since it reports a BoardNumber and no
// CellResult.
constexpr const char* Throw =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt PCEventId Points CellResult CellNumber +AB";
// The alpaca event goes out with these toy names too, so its count of alpacas is found under
// ToysCount.
constexpr const char* Toy =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt PCEventId ToysCount RowComplete RowID ToyID +AB";
// For getting and completing a daily task. DailyTaskProgress repeats these names in its own line
// to add the progress.
constexpr const char* Wish = "BundleVersion GameDay TotalKeys TotalAttempt DailyTaskID DailyTaskDifficulty +AB";
// For joining a team and asking to join one. PrivateJoin has a line of its own because it also
// reports Acception.
constexpr const char* Joining =
    "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt TeamId TeamItems Members +AB";
// For asking, being able to ask, and sending. EnergyCollect doesn't use it: that event leaves out
// TotalKeys, TotalAttempt and +AB.
constexpr const char* TeamEnergy = "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt TeamId Members +AB";

// Reports the game to the maker's back office: each operation is one event, and its line says what the event holds. The
// names are the back office's, whatever one may think of them.
class BackOffice : public Component,
                   public IBaseAnalyticsHandler,
                   public QuillonBackOfficeController,
                   public IEnterAnalyticsHandler,
                   public IGeneralAnalyticsHandler,
                   public IHOAnalyticsHandler,
                   public IPurchaseAnalyticsHandler,
                   public IIngameSpendingsAnalyticsHandler,
                   public ILevelAnalyticsHandler,
                   public IQuestAnalyticsHandler,
                   public ITeamAnalyticsHandler,
                   public ISocialAnalyticsHandler,
                   public ISpecialAnalyticsEventHandler,
                   public IAdsAnalyticsHandler,
                   public IABTestAnalyticsHandler {
public:
    static void Describe(ClassInfo<BackOffice>& c) { c.Base<Component>(); }

    void OnCreated() override {
        // The setting is looked at once, here. An outlet that is off at this moment is not added
        // to the controller by this class later on.
        if (AnalyticsEnabled()) AnalyticsController::Instance()->AddHandler(this);
        // Only the value 1 turns logging on. It is read at creation, so a changed preference has
        // no effect on an outlet that already exists. Purchase looks at the same flag for its own
        // log line.
        events.logs = engine::Preferences::GetInt("QuillonLogs") == 1;
    }
    bool AnalyticsEnabled() const override { return IsOutletEnabled(&PlatformSettings::enabledBackOfficeAnalytics); }
    // The id goes to CoreSDK directly and isn't put into the events by this class.
    void SetUserID(const std::string& userID) override { CoreSDK::SetGameUserId(userID); }
    // The record is handed over whole, so there is no parameter line to keep in step with its
    // fields.
    void EventLevelAttempts(const LevelAttemptInfo& record) override { CoreSDK::SendLevelAttemptEvent(record); }
    void Purchase(const StoreProduct* product, const IAPParameters& r) override;

    // ---- The session, windows and what events give
    void LoadingStage(const DTOLoadingStage& r) override {
        Send("LoadingStage", r, "BundleVersion Stage LastCompletedQuest GameDay");
    }
    void Tutorial(const DTOTutorial& r) override { Send("Tutorial", r, TutorialStep); }
    // Same record and same parameters as Tutorial; the event name alone tells the two apart.
    void TutorialNew(const DTOTutorial& r) override { Send("TutorialNew", r, TutorialStep); }
    void WindowOpen(const DTOWindowOpen& r) override {
        Send("WindowOpen", r,
             "BundleVersion Name GameDay LastCompletedQuest TotalKeys TotalAttempt SegmentId PackId PreviousLocation "
             "MaxPayment PCEventId +AB");
    }
    void HillClimbWindowOpen(const DTOVXWindowOpen& r) override {
        Send("HillClimbWindowOpen", r, "BundleVersion Name GameDay EventTime PCEventId +AB");
    }
    void RoyalRushWindowOpen(const DTORoyalRushWindowOpen& r) override {
        Send("RoyalRushWindowOpen", r,
             "BundleVersion Name LeaderboardPlace GameDay PCEventId CrownCount=crownsCount TotalAttempt EventFinished "
             "+AB");
    }
    void TopScoreWindowOpen(const DTOTopScoreWindowOpen& r) override { Send("TopScoreWindowOpen", r, LeagueWindow); }
    void BonusTimeWindowOpen(const DTOTopScoreWindowOpen& r) override { Send("BonusTimeWindowOpen", r, LeagueWindow); }
    // Takes the same record type as the league windows, but also reports the player's own items
    // beside the team's count, and the team with its members.
    void TopTeamWindowOpen(const DTOTopScoreWindowOpen& r) override {
        Send("TopTeamWindowOpen", r,
             "BundleVersion Name LeagueId GroupId LeaderboardPlace LastCompletedQuest GameDay EventTime PCEventId "
             "ItemsCount PlayerItemsCount TeamId Members TotalKeys TotalAttempt EventFinished +AB");
    }
    void TopKeyKeeperWindowOpen(const DTOTopScoreWindowOpen& r) override {
        Send("TopKeyKeeperWindowOpen", r, LeagueWindow);
    }
    void TopStarScoreWindowOpen(const DTOTopScoreWindowOpen& r) override {
        Send("TopStarScoreWindowOpen", r, LeagueWindow);
    }
    void StarTeamWindowOpen(const DTOTeamStarsWindowOpen& r) override {
        Send("StarTeamWindowOpen", r,
             "BundleVersion Name LeagueId GroupId LeaderboardPlace LastCompletedQuest GameDay TotalKeys TotalAttempt "
             "EventTime PCEventId ItemsCount PlayerItemsCount TeamId TeamChest Members EventFinished +AB");
    }
    void DiceEventWindowOpen(const DTOTopScoreWindowOpen& r) override { Send("DiceEventWindowOpen", r, BoardWindow); }
    // The event name is shorter than the method's. Here and in the other alpaca handlers the
    // string is what the back office receives, so renaming a method must not change it.
    void DiceAlpacasEventWindowOpen(const DTOTopScoreWindowOpen& r) override {
        Send("AlpacaEventWindowOpen", r, BoardWindow);
    }
    void VorudUruzadeWindowOpen(const DTOVorudUruzadeWindowOpen& r) override {
        Send("VorudUruzadeWindowOpen", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Name EventTime PCEventId BoardNumber "
             "EventFinished +AB");
    }
    void DialogShow(const DTODialogShow& r) override {
        Send("DialogShow", r, "BundleVersion GameDay TotalKeys TotalAttempt QuestId BlockId Skip Time +AB");
    }
    // One event covers rewards from many sources, and Source tells which. The energy drinks are
    // energy1 to energy3 in this record but go out as EnergyDrink_1 to EnergyDrink_3.
    void RewardCollect(const DTOReward& r) override {
        Send("RewardCollect", r,
             "BundleVersion KeysBalance StarsBalance Source PCEventId Coins Energy Magnet Radar MaxCombo Stamp Clock "
             "Flashlight EnergyDrink_1=energy1 EnergyDrink_2=energy2 EnergyDrink_3=energy3 UnlimitedEnergy GameDay "
             "TotalKeys TotalAttempt QuestId HOName DailyTaskID DailyTaskDifficulty LastCompletedQuest DailyRewardDay "
             "ToyShopRowID TeamId Members +AB StageNumber Keys Stars MaxPayment");
    }
    // This record calls the drinks energyDrink1 to energyDrink3, unlike DTOReward and DTOLevelUp.
    // The event names on the left are the same in all three, so a line can't be copied between
    // them without changing the right-hand sides.
    void SessionOn(const DTOSession& r) override {
        Send("SessionOn", r,
             "BundleVersion MaxPayment GameDay TotalKeys TotalAttempt CoinsBalance EnergyBalance MagnetBalance "
             "RadarBalance MaxComboBalance StampBalance ClockBalance FlashlightBalance UnlimitedEnergy "
             "EnergyDrink_1=energyDrink1 EnergyDrink_2=energyDrink2 EnergyDrink_3=energyDrink3 KeysBalance "
             "StarsBalance +AB");
    }
    // Takes the same record as SessionOn but reports less: MaxComboBalance, StampBalance and
    // StarsBalance are left out.
    void SessionOff(const DTOSession& r) override {
        Send("SessionOff", r,
             "BundleVersion MaxPayment GameDay TotalKeys TotalAttempt CoinsBalance EnergyBalance MagnetBalance "
             "RadarBalance ClockBalance FlashlightBalance UnlimitedEnergy EnergyDrink_1=energyDrink1 "
             "EnergyDrink_2=energyDrink2 EnergyDrink_3=energyDrink3 KeysBalance +AB");
    }
    void FireflyGet(const DTOFireflyGet& r) override {
        Send("FireflyGet", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt PCEventId FireflyCount BoardNumber "
             "Source +AB");
    }
    void DiceRollCandy(const DTODiceRollCandy& r) override {
        Send("DiceRollCandy", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt PCEventId Points CellNumber BoardNumber "
             "+AB");
    }
    void TicketGet(const DTOTicketGet& r) override { Send("TicketGet", r, Tickets); }
    void TicketGetAlpacas(const DTOTicketGet& r) override { Send("TicketAlpacaGet", r, Tickets); }
    void DiceRoll(const DTODiceRoll& r) override { Send("DiceRoll", r, Throw); }
    void DiceRollAlpacas(const DTODiceRoll& r) override { Send("DiceRollAlpaca", r, Throw); }
    void ToyGet(const DTOToyGet& r) override { Send("ToyGet", r, Toy); }
    void AlpacaGet(const DTOToyGet& r) override { Send("AlpacaGet", r, Toy); }
    void MoneyBoxProgress(const DTOPiggyBankProgress& r) override {
        Send("MoneyBoxProgress", r,
             "BundleVersion GameDay TotalKeys TotalAttempt Coins ChestId CoinsCollected MoneyBoxId SegmentId TimeLeft "
             "PCEventId +AB");
    }
    // StarGet and StarSpend share a record type but use different parts of it: stars are got in a
    // level, so HOName is sent, and spent on a quest, so QuestId and the remaining StarsBalance
    // are.
    void StarGet(const DTOStar& r) override {
        Send("StarGet", r, "BundleVersion HOName GameDay Stars Attempt StarTeam +AB");
    }
    void StarSpend(const DTOStar& r) override {
        Send("StarSpend", r, "BundleVersion GameDay QuestId Stars StarsBalance +AB");
    }

    // ---- Hidden-object levels
    void HOStart(const DTOStartHO& r) override {
        Send("HOStart", r,
             "BundleVersion HOName GameDay Mode KeysHO Placement UnlimitedEnergyPack TopTeam TopScore CoinsBalance "
             "KeysBalance LastCompletedQuest HardModes=hardMode Bet MaxBet Energy FlashlightBalance MagnetBalance "
             "RadarBalance ClockBalance");
    }
    // Adds to HOStart the key and attempt totals, more contests, the test group and the level's
    // version, which the record keeps as levelVer.
    void HOStartNew(const DTOStartHO& r) override {
        Send("HOStart_New", r,
             "BundleVersion HOName Stars GameDay TotalKeys TotalAttempt AttemptHO Mode KeysHO Placement "
             "UnlimitedEnergyPack TopTeam TopScore TopKeyKeeper TopStarScore StarTeam DiceEvent CoinsBalance "
             "KeysBalance StarsBalance LastCompletedQuest HardModes=hardMode Bet MaxBet Energy FlashlightBalance "
             "MagnetBalance RadarBalance ClockBalance ABTest ABGroup MaxPayment LevelVersion=levelVer");
    }
    void HOOpen(const DTOOpenHO& r) override {
        Send("HOOpen", r, "BundleVersion HOName GameDay LastCompletedQuest TotalKeys TotalAttempt +AB");
    }
    // Can't use the private Send, because the goals that weren't found have to join the event
    // after the record's values and before it is sent.
    void HOComplete(const DTOCompleteHO& r) override {
        events.Put(r,
                   "BundleVersion HOName Result GameDay LastCompletedQuest Mode TimeLeft Attempt KeysHO Keys Closeness "
                   "Flashlight Magnet Radar Clock CoinsCollect CoinsSpent EnergySpent Placement MissTap "
                   "UnlimitedEnergyPack TopTeam TopScore BonusTime TopScoreItems BonusTimeItems TopTeamItems "
                   "HardModes=hardMode Range Bet ItemsNotFound");
        PutGoals(r);
        events.Send("HOComplete");
    }
    // The event is built in four steps that must all come before events.Send: the main values, the
    // missed goals, the payment and test values, and the level's version.
    void HOCompleteNew(const DTOCompleteHO& r) override {
        events.Put(
            r, "BundleVersion HOName Result GameDay Stars LastCompletedQuest TotalKeys TotalAttempt Difficulty "
               "WinStreak ChestId AttemptHO Mode TimeLeft PointsCollect Attempt KeysHO Keys Closeness Flashlight "
               "Magnet Radar Clock ClockPrefail CoinsCollect CoinsBalance KeysCollect StarsCollect EnergyCollect "
               "CoinsSpent EnergySpent Placement MissTap UnlimitedEnergyPack StampUsed MaxComboUsed TopTeam TopScore "
               "TopKeyKeeper TopStarScore StarTeam DiceEvent TopScoreItems BonusTime BonusTimeItems TopTeamItems "
               "HardModes=hardMode Range Bet GoldValue ItemsNotFound");
        PutGoals(r);
        events.Put(r, "MaxPayment ABTest ABGroup");
        // The version is put in as text, so 3 goes out as "3". The other level events that report
        // it leave the conversion to the writer.
        events.event.PutString("LevelVersion", std::to_string(r.levelVer));
        events.Send("HOComplete_New");
    }
    void OutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& r) override {
        Send("OutOfTimeWindowOpen", r, "BundleVersion HOName TotalAttempt Closeness Attempt Mode +AB");
    }
    // Crowns take the place of keys in these events, though the record is the ordinary one: the
    // value of keysHO goes out as CrownHO.
    void RROutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& r) override {
        Send("RR_OutOfTimeWindowOpen", r,
             "BundleVersion HOName Difficulty TotalAttempt WinStreak_RR=winStreak ChestId SequenceNumber Closeness "
             "Attempt Mode Range CrownHO=keysHO +AB");
    }
    void RRHOStart(const DTOStartHO& r) override {
        Send("RR_HOStart", r,
             "BundleVersion HOName GameDay TotalAttempt AttemptHO_RR=attemptHO Mode CrownHO=keysHO Placement "
             "UnlimitedEnergyPack TopTeam TopScore TopKeyKeeper TopStarScore StarTeam DiceEvent CoinsBalance "
             "CrownBalance=keysBalance Energy MaxPayment LevelVersion=levelVer ABTest ABGroup");
    }
    // Uses the same record as the ordinary levels under other names. With keysCollect 5 and
    // keysBalance 20 the event holds CrownsCollect 5 and CrownBalance 20, and stampUsed goes out
    // as Stamp.
    void RRHOComplete(const DTOCompleteHO& r) override {
        events.Put(
            r, "BundleVersion HOName Result GameDay TotalAttempt Difficulty WinStreak_RR=winStreak ChestId "
               "AttemptHO_RR=attemptHO SuccessHO_RR=successHO Mode TimeLeft PointsCollect Attempt CrownHO=keysHO "
               "Closeness Flashlight Magnet Radar Stamp=stampUsed MaxCombo=maxComboUsed Clock ClockPrefail "
               "CoinsCollect CrownsCollect=keysCollect EnergyCollect CoinsSpent EnergySpent CrownBalance=keysBalance "
               "Placement MissTap UnlimitedEnergyPack TopTeam TopScore DiceEvent TopKeyKeeper TopStarScore StarTeam "
               "TopScoreItems BonusTime BonusTimeItems TopTeamItems Range ItemsNotFound");
        PutGoals(r);
        // These values are put after the goals, which is why the record is read in two parts.
        events.Put(r, "GoldValue LevelVersion=levelVer MaxPayment ABTest ABGroup");
        events.Send("RR_HOComplete");
    }
    void VXHOStart(const DTOStartHOVX& r) override {
        Send("VX_HOStart", r,
             "BundleVersion Level HOName Mode PCEventId Try GameDay CoinsBalance Placement PinkEnergy "
             "PinkUnlimitedEnergy ABTest ABGroup");
    }
    // Sends no list of missed goals, so a single parameter line is enough here.
    void VXHOComplete(const DTOCompleteHOVX& r) override {
        Send("VX_HOComplete", r,
             "BundleVersion Level HOName Result GameDay Try CollectedItems EnergySpent Placement Mode PCEventId "
             "EventTime TimeLeft Closeness MissTap CoinsBalance PinkUnlimitedEnergy Flashlight Magnet Radar Clock "
             "ClockPrefail GoldSpent GoldValue ABTest ABGroup");
    }
    void CMOutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& r) override {
        Send("CM_OutOfTimeWindowOpen", r,
             "BundleVersion HOName Difficulty TotalAttempt WinStreak ChestId SequenceNumber Closeness Attempt Mode "
             "+AB");
    }

    // ---- Purchases
    void PromoAvailable(const DTOPromoAvailable& r) override {
        Send("PromoAvailable", r,
             "BundleVersion Name GameDay LastCompletedQuest TotalKeys TotalAttempt CoinsBalance MaxPayment SegmentId "
             "PackId +AB");
    }
    // The right-hand names are spelled as the record spells its fields and have to stay in step
    // with it; the back office sees only the left-hand ones.
    void MaxPaymentChange(const DTOMaxPaymentChange& r) override {
        Send("MaxPaymentChange", r,
             "BundleVersion GameDay MaxPaymentBefore=maxPaymanetBefore MaxPayment=maxPaymanet +AB");
    }

    // ---- Spending
    void CoinsSpend(const DTOCoinsSpend& r) override {
        Send("CoinsSpend", r,
             "Name GameDay LastCompletedQuest TotalKeys TotalAttempt Amount CoinsSpend RenovationId "
             "RenovationLocation TopTeam TopScore TopKeyKeeper TopStarScore StarTeam BonusTime DiceEvent "
             "BundleVersion PreviousLocation +AB");
    }
    void BoostersSpend(const DTOBoostersSpend& r) override {
        Send("BoostersSpend", r,
             "BundleVersion Name HOName KeysHO SequenceNumber AttemptHO GameDay LastCompletedQuest TotalKeys "
             "TotalAttempt TopTeam TopScore TopKeyKeeper TopStarScore StarTeam DiceEvent +AB");
    }

    // ---- Days of the story
    void LevelUp(const DTOLevelUp& r) override {
        Send("LevelUp", r,
             "BundleVersion GameDay TotalKeys TotalAttempt Coins Energy Magnet Radar MaxCombo Stamp Clock Flashlight "
             "UnlimitedEnergyPack EnergyDrink_1=energy1 EnergyDrink_2=energy2 EnergyDrink_3=energy3 "
             "PinkEnergyDrink_1=pinkEnergy1 PinkEnergyDrink_2=pinkEnergy2 PinkEnergyDrink_3=pinkEnergy3 KeysBalance "
             "StarsBalance=starBalance +AB");
    }

    // ---- Quests and the garden
    void QuestGet(const DTOQuest& r) override {
        Send("QuestGet", r, "BundleVersion QuestId TotalKeys TotalAttempt KeysBalance StarsBalance GameDay +AB");
    }
    // The quest record calls the place location, while DTORenovationGet has it under the event's
    // name. Both events therefore show the same RenovationLocation.
    void QuestComplete(const DTOQuest& r) override {
        Send("QuestComplete", r,
             "BundleVersion QuestId GameDay TotalKeys KeysBalance StarsBalance TotalAttempt RenovationId "
             "RenovationLocation=location +AB");
    }
    void RenovationGet(const DTORenovationGet& r) override {
        Send("RenovationGet", r,
             "BundleVersion TotalKeys TotalAttempt RenovationId RenovationLocation GameDay +AB PCEventId");
    }
    void RenovationBuild(const DTORenovationBuild& r) override {
        Send("RenovationBuild", r,
             "BundleVersion RenovationId RenovationLocation GameDay StarsGet CoinsSpend StarTeam +AB");
    }

    // ---- Teams
    void CreateTeam(const DTOCreateTeam& r) override {
        Send("CreateTeam", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt TeamName Type TeamId NeededGameDay +AB");
    }
    void JoinTeam(const DTOJoinTeam& r) override { Send("JoinTeam", r, Joining); }
    // The event is called RequestToJoin and has the same values as JoinTeam, so a request and a
    // completed joining differ only by name.
    void RequestJoinTeam(const DTOJoinTeam& r) override { Send("RequestToJoin", r, Joining); }
    // The event name is PrivatJoin, without the e. It is part of what is sent, so correcting the
    // spelling would start a different event.
    void PrivateJoin(const DTOJoinTeam& r) override {
        Send("PrivatJoin", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Acception TeamId TeamItems Members +AB");
    }
    void LeaveTeam(const DTOLeaveTeam& r) override {
        Send("LeaveTeam", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Type TeamId TeamItems Members Exclude "
             "+AB");
    }
    void EnergyAsk(const DTOEnergy& r) override { Send("EnergyAsk", r, TeamEnergy); }
    void EnergyAskAvailable(const DTOEnergy& r) override { Send("EnergyAskAvailable", r, TeamEnergy); }
    void EnergySend(const DTOEnergy& r) override { Send("EnergySend", r, TeamEnergy); }
    void EnergyCollect(const DTOEnergy& r) override {
        Send("EnergyCollect", r, "BundleVersion GameDay LastCompletedQuest TeamId Members");
    }

    // ---- The account
    void QuillonLogin(const DTOQuillonLogin& r) override {
        Send("Quillon_Login", r, "BundleVersion GameDay Status Facebook Action +AB");
    }
    // Sends both GameDay and NewGameDay, so the two days can be told apart in one event.
    void SyncProgress(const DTOSyncProgress& r) override {
        Send("SyncProgress", r, "BundleVersion GameDay NewGameDay Progress ABTest ABGroup");
    }

    // ---- Special events
    void EventAvailable(const DTOEventAvailable& r) override {
        Send("EventAvailable", r, "BundleVersion GameDay TotalKeys TotalAttempt Name PCEventId +AB");
    }
    void DailyTaskGet(const DTODailyTask& r) override { Send("DailyTaskGet", r, Wish); }
    void DailyTaskComplete(const DTODailyTask& r) override { Send("DailyTaskComplete", r, Wish); }
    void DailyTaskProgress(const DTODailyTask& r) override {
        Send("DailyTaskProgress", r,
             "BundleVersion GameDay TotalKeys TotalAttempt DailyTaskID DailyTaskDifficulty DailyTaskProgress +AB");
    }

    // ---- Ads
    void AdsStarted(const DTOAds& r) override { Send("AdsStarted", r, Ad); }
    // The event is AdsComplete, without the d of the method's name.
    void AdsCompleted(const DTOAds& r) override { Send("AdsComplete", r, Ad); }
    // Doesn't use the shared Ad line, because AdsID is left out of this event.
    void AdsAvailable(const DTOAds& r) override {
        Send("AdsAvailable", r,
             "BundleVersion GameDay LastCompletedQuest TotalKeys TotalAttempt Placement AdsProvider UserSegment "
             "Depositor +AB");
    }
    void AdsSegmentation(const DTOAdsSegmentation& r) override {
        Send("AdsSegmentation", r, "BundleVersion GameDay LastCompletedQuest Group UserSegment Depositor +AB");
    }

    // ---- Tests
    void ABStart(const ABChangeDTO& r) override { Send("AB_Start", r, Assignment); }
    void ABFinish(const ABChangeDTO& r) override { Send("AB_Finish", r, Assignment); }

private:
    // The record's type is deduced, so one body serves all record types. It puts and sends in one
    // go; a handler that needs anything in between must use events directly.
    template <class Record> void Send(const char* eventName, const Record& record, const char* parameters) {
        events.Put(record, parameters);
        events.Send(eventName);
    }
    void PutGoals(const DTOCompleteHO& r);

    // Values gather here between Put and Send. A handler that returns halfway would leave its
    // values behind in the shared writer, so early exits belong before the first Put.
    EventWriter events;
};

// What wasn't found, always six of them.
void BackOffice::PutGoals(const DTOCompleteHO& r) {
    // The names count from 1 and the list from 0. With scene 12 and missed goals 3 and 7,
    // NotFoundGoal1 is "Hidden_object.12_item_3", NotFoundGoal2 is "Hidden_object.12_item_7", and
    // numbers 3 to 6 get an empty text. Goals beyond the sixth are dropped.
    for (size_t i = 0; i < 6; ++i)
        events.PutText("NotFoundGoal" + std::to_string(i + 1),
                       i < r.notFoundGoals.size()
                           ? engine::Format("Hidden_object.{0}_item_{1}", r.HOSceneId, r.notFoundGoals[i])
                           : "");
}

// Two events: the game's view of it, and the store's.
void BackOffice::Purchase(const StoreProduct* product, const IAPParameters& r) {
    // Leaves before anything is put, so a missing product sends neither event and the writer stays
    // as it was.
    if (!product) return;
    events.Put(r, "BundleVersion KeysBalance StarsBalance");
    events.PutText("ProductId", product->storeSpecificId);
    // Price is the record's usdPrice, while SendPurchase below gets the local price with its
    // currency. An item at 4.99 dollars that costs 5.49 euros appears as 4.99 here and as 5.49
    // with EUR there.
    events.Put(r, "Price=usdPrice SequenceNumber PreviousLocation GameDay LastCompletedQuest TotalKeys TotalAttempt "
                  "TopScore TopTeam TopKeyKeeper TopStarScore StarTeam DiceEvent Energy UnlimitedEnergyPack "
                  "CoinsBalance MaxPayment SegmentId PackId");
    // The booster balances come from values kept in AnalyticsUtils, not from the record, so they
    // must already be right for this purchase when the method is called.
    events.event.PutInt("Magnet", AnalyticsUtils::PreEventBoosterMagnetBalance);
    events.event.PutInt("Radar", AnalyticsUtils::PreEventBoosterRadarBalance);
    events.event.PutInt("MaxCombo", AnalyticsUtils::PreEventBoosterMaxComboBalance);
    events.event.PutInt("Stamp", AnalyticsUtils::PreEventBoosterStampBalance);
    events.event.PutInt("Clock", AnalyticsUtils::PreEventBoosterClockBalance);
    events.event.PutInt("Flashlight", AnalyticsUtils::PreEventBoosterFlashlightBalance);
    events.Put(r, "+AB PromoTrigger");
    events.Send("Purchases");

    // The order id from the receipt is preferred. If the receipt can't be read, the assignment
    // doesn't happen, the error is logged and the product's own transactionId stays. The first
    // event has already been sent by then, so a bad receipt doesn't hold it back.
    std::string transaction = product->transactionId;
    try {
        transaction = StoreReceipt::Read(product->receipt).orderId;
    } catch (const engine::FormatError& e) {
        Log::Error("Parse receipt error: " + std::string(e.what()));
    }
    // The log shows the product's transactionId, which can differ from the order id sent on the
    // next line.
    if (events.logs)
        Log::Info(engine::Format("Backoffice purchase: price {0} currency {1} key {2} transaction {3}",
                                 product->localizedPrice, product->isoCurrencyCode, product->storeSpecificId,
                                 product->transactionId));
    CoreSDK::SendPurchase({product->localizedPrice, product->isoCurrencyCode, product->storeSpecificId, transaction});
}

} // namespace

// Registers the outlet under the controller's name, so it can be found without its class being
// visible outside this file.
void AddBackOfficeOutlet() { Classes::Add<BackOffice>("QuillonBackOfficeController"); }
