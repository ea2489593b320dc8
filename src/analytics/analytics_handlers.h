/*
 * Declares what can be told to an outlet, one interface for each topic, with empty bodies as
 * defaults. The controller holds outlets as IAnalyticsHandler and finds the wanted interface by
 * dynamic_cast, so an outlet hears a topic just by deriving from its interface. Most events come
 * as one record by const reference, which fits the controller's short form of Call. Operations
 * with another shape are reached by passing Call a lambda.
 */
#pragma once
#include "analytics/ab_group.h"
#include "analytics/records/event_records.h"
#include "analytics/records/level_records.h"

#include <cstdint>

// Declarations are enough here, since these types appear only behind pointers and references. An
// outlet that reads them includes their headers itself.
struct IAPParameters;
struct LevelAttemptInfo;
struct StoreProduct;

// What outlets may care for. An outlet implements the interfaces, and of those the operations, that it wants to hear;
// it reads a record and doesn't keep it.
struct IAnalyticsHandler {
    // Besides allowing deletion through the base, a virtual member makes the type polymorphic,
    // without which the controller's dynamic_cast wouldn't compile. The interfaces derive
    // virtually, so an outlet with several of them still has one IAnalyticsHandler inside and
    // converts to it without ambiguity.
    virtual ~IAnalyticsHandler() = default;
};

// An outlet's own life.
struct IBaseAnalyticsHandler : virtual IAnalyticsHandler {
    bool AccountCreated = false, LogEnable = false, IsNewUser = false;
    // The controller's ForEach doesn't ask this: it goes by DisableStatus and by class.
    virtual bool AnalyticsEnabled() const { return true; } // in this build
    // Reaches the outlets that are in the list when the controller starts. One that is added later
    // isn't told afterwards.
    virtual void OnStart() {}
    virtual void OnPause(bool pause) {}
    // Comes once a frame from the controller's OnFrame, so work done here has to be short.
    virtual void OnUpdate() {}
    virtual void OnQuit() {}
    virtual void OnSceneChanged(const std::string& prevScene, const std::string& newScene) {}
};

// Who plays.
struct IEnterAnalyticsHandler : virtual IAnalyticsHandler {
    // A const string reference fits the short form of Call just as a record does, while Login
    // takes nothing and needs a lambda.
    virtual void SetPushToken(const std::string& token) {}
    virtual void SetUserID(const std::string& userID) {}
    virtual void Login() {}
};

// An outlet should mark its versions with `override`. If a parameter type differs slightly, the
// outlet otherwise declares a new function, and the empty one here goes on being called without an
// error.
struct IGeneralAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void LoadingStage(const DTOLoadingStage& record) {}
    virtual void Tutorial(const DTOTutorial& record) {}
    virtual void TutorialNew(const DTOTutorial& record) {}
    virtual void WindowOpen(const DTOWindowOpen& record) {}
    virtual void HillClimbWindowOpen(const DTOVXWindowOpen& record) {}
    virtual void RoyalRushWindowOpen(const DTORoyalRushWindowOpen& record) {}
    // Seven window operations share this record type. Which window was opened is told by the
    // operation that is called, so an outlet that forwards them to one function has to pass the
    // event's name along.
    virtual void TopScoreWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void BonusTimeWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void TopTeamWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void TopKeyKeeperWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void TopStarScoreWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void StarTeamWindowOpen(const DTOTeamStarsWindowOpen& record) {}
    virtual void DiceEventWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void DiceAlpacasEventWindowOpen(const DTOTopScoreWindowOpen& record) {}
    virtual void VorudUruzadeWindowOpen(const DTOVorudUruzadeWindowOpen& record) {}
    virtual void DialogShow(const DTODialogShow& record) {}
    virtual void RewardCollect(const DTOReward& record) {}
    // Both ends of a session carry the same kind of record, so comparing the two shows what
    // changed in between.
    virtual void SessionOn(const DTOSession& record) {}
    virtual void SessionOff(const DTOSession& record) {}
    virtual void FireflyGet(const DTOFireflyGet& record) {}
    virtual void DiceRollCandy(const DTODiceRollCandy& record) {}
    virtual void TicketGet(const DTOTicketGet& record) {}
    virtual void TicketGetAlpacas(const DTOTicketGet& record) {}
    virtual void DiceRoll(const DTODiceRoll& record) {}
    virtual void DiceRollAlpacas(const DTODiceRoll& record) {}
    virtual void ToyGet(const DTOToyGet& record) {}
    virtual void AlpacaGet(const DTOToyGet& record) {}
    virtual void MoneyBoxProgress(const DTOPiggyBankProgress& record) {}
    // Getting and spending use one record type. The direction lies in the operation, not in the
    // type.
    virtual void StarGet(const DTOStar& record) {}
    virtual void StarSpend(const DTOStar& record) {}
};

// Hidden-object levels.
struct IHOAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void HOStart(const DTOStartHO& record) {}
    virtual void HOStartNew(const DTOStartHO& record) {}
    virtual void HOOpen(const DTOOpenHO& record) {}
    virtual void HOComplete(const DTOCompleteHO& record) {}
    virtual void HOCompleteNew(const DTOCompleteHO& record) {}
    virtual void OutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& record) {}
    virtual void RROutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& record) {}
    virtual void RRHOStart(const DTOStartHO& record) {}
    virtual void RRHOComplete(const DTOCompleteHO& record) {}
    // The VX pair has record types of its own, while the RR and CM operations reuse those of the
    // plain level. An outlet can therefore share code between plain, RR and CM, but not directly
    // with VX.
    virtual void VXHOStart(const DTOStartHOVX& record) {}
    virtual void VXHOComplete(const DTOCompleteHOVX& record) {}
    virtual void CMHOStart(const DTOStartHO& record) {}
    virtual void CMHOComplete(const DTOCompleteHO& record) {}
    virtual void CMOutOfTimeWindowOpen(const DTOOutOfTimeWindowOpen& record) {}
};

// Purchase takes two arguments, which the short form of Call can't pass. It needs the lambda form,
// such as Call<IPurchaseAnalyticsHandler>([&](auto& handler) { handler.Purchase(product, data);
// }).
struct IPurchaseAnalyticsHandler : virtual IAnalyticsHandler {
    // `product` as the store has sold it.
    virtual void Purchase(const StoreProduct* product, const IAPParameters& data) {}
    virtual void PromoAvailable(const DTOPromoAvailable& record) {}
    virtual void MaxPaymentChange(const DTOMaxPaymentChange& record) {}
};

struct IIngameSpendingsAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void CoinsSpend(const DTOCoinsSpend& record) {}
    virtual void BoostersSpend(const DTOBoostersSpend& record) {}
};

// Days of the story.
struct ILevelAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void LevelUp(const DTOLevelUp& record) {}
};

struct IQuestAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void QuestGet(const DTOQuest& record) {}
    virtual void QuestComplete(const DTOQuest& record) {}
    virtual void RenovationGet(const DTORenovationGet& record) {}
    virtual void RenovationBuild(const DTORenovationBuild& record) {}
};

// The three ways of joining share DTOJoinTeam, and the four energy operations share DTOEnergy, so
// here too the operation carries the meaning.
struct ITeamAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void CreateTeam(const DTOCreateTeam& record) {}
    virtual void JoinTeam(const DTOJoinTeam& record) {}
    virtual void RequestJoinTeam(const DTOJoinTeam& record) {}
    virtual void PrivateJoin(const DTOJoinTeam& record) {}
    virtual void LeaveTeam(const DTOLeaveTeam& record) {}
    virtual void EnergyAsk(const DTOEnergy& record) {}
    virtual void EnergyAskAvailable(const DTOEnergy& record) {}
    virtual void EnergySend(const DTOEnergy& record) {}
    virtual void EnergyCollect(const DTOEnergy& record) {}
};

struct ISocialAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void QuillonLogin(const DTOQuillonLogin& record) {}
    virtual void SyncProgress(const DTOSyncProgress& record) {}
};

struct ISpecialAnalyticsEventHandler : virtual IAnalyticsHandler {
    virtual void EventAvailable(const DTOEventAvailable& record) {}
    virtual void DailyTaskGet(const DTODailyTask& record) {}
    virtual void DailyTaskComplete(const DTODailyTask& record) {}
    virtual void DailyTaskProgress(const DTODailyTask& record) {}
};

// The first three operations follow an ad by the same record type; segmentation has its own.
struct IAdsAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void AdsStarted(const DTOAds& record) {}
    virtual void AdsCompleted(const DTOAds& record) {}
    virtual void AdsAvailable(const DTOAds& record) {}
    virtual void AdsSegmentation(const DTOAdsSegmentation& record) {}
};

// The player's assignment to a test begins and ends.
struct IABTestAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void ABStart(const ABChangeDTO& record) {}
    virtual void ABFinish(const ABChangeDTO& record) {}
};

struct IFurnitureAnalyticsHandler : virtual IAnalyticsHandler {
    virtual void FurnitureBuy(const DTOFurniture& record) {}
};

// ---- Outlets that are also asked for by their class

// Tells advertisers what their players do.
struct AppsFlyerController : virtual IAnalyticsHandler {
    // Call<AppsFlyerController> reaches just the outlets of this class. BankPress has no argument
    // and SessionTime takes its number by value, so both need the lambda form.
    virtual void BankPress() {}
    virtual void SessionTime(int seconds) {}
    virtual void SetCustomerUserId(const std::string& userId) {}
};

// The maker's back office.
struct QuillonBackOfficeController : virtual IAnalyticsHandler {
    // Has the same signature as IGeneralAnalyticsHandler::TutorialNew but is a separate operation.
    // A call through one interface doesn't reach an outlet that derives only from the other; a
    // class that derives from both and overrides TutorialNew answers to both.
    virtual void TutorialNew(const DTOTutorial& record) {}
    virtual void EventLevelAttempts(const LevelAttemptInfo& record) {}
};
