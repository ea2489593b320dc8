/*
 * Turns a typed event into one named set of parameters for the back office. A handler's
 * constructor fixes the event name and a text that lists the fields; Handle puts the revision
 * first, lets OnHandle add the rest, and sends it all under that name. Two handlers override
 * OnHandle to add the player's inventory as well. The adapter owns the handler it subscribes, and
 * joins it to the service in Initialize.
 */
#pragma once
#include "analytics/outlets/event_writer.h"
#include "analytics/typed/analytics_service.h"

// How the back office hears typed events: a line an event, as EventWriter reads it.
namespace Quillon::Services::AnalyticsService::Adapters::BackOffice {

using namespace Events;

template <class T> class BackOfficeHandler : public Watched {
public:
    // Keeps the two pointers and copies no text, so both must outlive the handler, as string
    // literals do.
    BackOfficeHandler(const char* eventName, const char* parameters) : eventName(eventName), parameters(parameters) {}
    virtual void Handle(const T& event) {
        // In these texts the name to send stands left of the sign and the field to read right of
        // it, so a Revision of 7 goes out as CDN 7. A word alone serves as both.
        writer.Put(event, "CDN=Revision");
        OnHandle(event);
        writer.Send(eventName);
    }

protected:
    // Overrides call this one for the listed parameters and then add their own. The sending stays
    // with Handle, which does it once they return.
    virtual void OnHandle(const T& event) { writer.Put(event, parameters); }
    void PutInventory(const UserInventoryModel& inventory) {
        writer.Put(inventory, "Coins=CoinsCount Energy=EnergyCount DestroyBooster=DestroyBoosterCount "
                              "RadarBooster=RadarBoosterCount TimeBooster=TimeBoosterCount "
                              "LanternBooster=LanternBoosterCount UnlimitedEnergyPack EnergyPack1=EnergyPack1Count "
                              "EnergyPack2=EnergyPack2Count EnergyPack3=EnergyPack3Count");
    }
    EventWriter writer;
    const char *eventName, *parameters;
};

// Makes a handler that needs nothing but a list of fields. One that also sends the inventory is
// written out by hand further down.
#define BACK_OFFICE_HANDLER(Name, Kind, eventName, parameters)                                                         \
    struct Name : BackOfficeHandler<Kind> {                                                                            \
        Name() : BackOfficeHandler(eventName, parameters) {}                                                           \
    }
BACK_OFFICE_HANDLER(BuyFurnitureHandler, BuyFurnitureEvent, "FurnitureBuy",
                    "FurnitureId CoinsSpend=SpendCoinCount Location Payer Cheater");
BACK_OFFICE_HANDLER(CompleteQuestHandler, CompleteQuestEvent, "QuestComplete",
                    "QuestId GameDay RenovationId Location Payer");
BACK_OFFICE_HANDLER(GetQuestHandler, GetQuestEvent, "QuestGet", "QuestId GameDay");
BACK_OFFICE_HANDLER(InAppPurchaseHandler, InAppPurchaseEvent, "InAppPurchase",
                    "PurchaseId PurchaseAmount GameDay SpendCoinsCount SpeedEventId Payer Cheater");
BACK_OFFICE_HANDLER(OpenClubTournamentWindowHandler, OpenClubTournamentWindowEvent, "ClubTournamentWindowOpen",
                    "Name LeagueId GroupId AliasId LeaderboardPlace GameDay EventTime EventId ItemsCount "
                    "PlayerItemsCount TeamId Members=MembersCount Payer Cheater");
BACK_OFFICE_HANDLER(OpenNewHiddenObjectHandler, OpenNewHiddenObjectEvent, "HOOpen",
                    "Name=HiddenObjectName GameDay Payer");
BACK_OFFICE_HANDLER(OpenTopScoreWindowHandler, OpenTopScoreWindowEvent, "TopScoreWindowOpen",
                    "GameDay Name GroupId LeagueId LeaderboardPlace EventTime EventId ItemsCount Payer Cheater");
BACK_OFFICE_HANDLER(OpenWindowHandler, OpenWindowEvent, "WindowOpen", "Name GameDay PromoVersion Payer");
BACK_OFFICE_HANDLER(SpendBoosterHandler, SpendBoosterEvent, "BoostersSpend",
                    "name amount honame=HiddenObjectName keys attempt sequencenumber=TimeSequenceNumber gameday Payer "
                    "Cheater");
#undef BACK_OFFICE_HANDLER

// The parameters go in by three steps: Source and GameDay, then the inventory, then QuestId, Payer
// and Cheater. RewardType and Amount of the event aren't sent.
struct CollectRewardHandler : BackOfficeHandler<CollectReardEvent> {
    CollectRewardHandler() : BackOfficeHandler("RewardCollect", "Source GameDay") {}
    void OnHandle(const CollectReardEvent& event) override {
        BackOfficeHandler::OnHandle(event);
        PutInventory(event.UserInventory);
        writer.Put(event, "QuestId Payer Cheater");
    }
};
// Same order as for a reward, with GameDay before the inventory; the event's LevelUps isn't among
// what is sent.
struct LevelUpHandler : BackOfficeHandler<LevelUpEvent> {
    LevelUpHandler() : BackOfficeHandler("LevelUp", "GameDay") {}
    void OnHandle(const LevelUpEvent& event) override {
        BackOfficeHandler::OnHandle(event);
        PutInventory(event.UserInventory);
        writer.Put(event, "Payer Cheater");
    }
};

// It only listens to quests.
class BackOfficeAdapter : public IAnalyticsAdapter {
public:
    explicit BackOfficeAdapter(BackOfficeSettings settings) : settings(std::move(settings)) {}
    void Initialize(IEventSubscriber& eventSubscriber) override;

private:
    const BackOfficeSettings settings;
    GetQuestHandler getQuest;
};

} // namespace Quillon::Services::AnalyticsService::Adapters::BackOffice
