/*
 * Checks what the back office receives when the game calls its analytics handlers. Calls go
 * through AnalyticsController, and the events that come out are read from told. The first test
 * tries the operations with empty records; others look at the text of single events, at the
 * consent that can hold them back and at tutorial steps, which aren't repeated unless forced. The
 * last one needs no game and lets a processor turn a described record into an event.
 */
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/builders/purchases.h"
#include "analytics/outlets/event_processor.h"
#include "analytics/privacy/analytics_consent.h"
#include "analytics/records/purchase_record.h"
#include "analytics/tutorials/tutorial_analytics.h"
#include "core/settings/general_settings.h"
#include "services/store/store_product.h"
#include "told.h"

namespace {

struct BackOfficeTest : ToldGame {
    // Each operation with an empty record, and how its event is called.
    template <class Handler, class Record>
    void Sends(void (Handler::*operation)(const Record&), const char* eventName) {
        // The list isn't cleared, so growth by exactly one is what counts. ASSERT leaves before
        // back() is read from a list that may be empty, but it leaves this call alone: the test
        // goes on with the next operation.
        const size_t before = told->events.size();
        // Default values must be enough for an event, so no operation may rely on a filled field.
        AnalyticsController::Call(operation, Record());
        ASSERT_EQ(told->events.size(), before + 1) << eventName;
        EXPECT_EQ(told->events.back().name, eventName);
        EXPECT_TRUE(told->events.back().Says("BundleVersion")) << eventName;
    }
};

// The type of the record is deduced from the operation, so a line needs just the method and the
// name. Names are compared letter by letter, and renaming a method must not change what is sent.
TEST_F(BackOfficeTest, HearsEveryEventOfTheCatalogue) {
    using General = IGeneralAnalyticsHandler;
    Sends(&General::LoadingStage, "LoadingStage");
    Sends(&General::Tutorial, "Tutorial");
    Sends(&General::TutorialNew, "TutorialNew");
    Sends(&General::WindowOpen, "WindowOpen");
    Sends(&General::HillClimbWindowOpen, "HillClimbWindowOpen");
    Sends(&General::RoyalRushWindowOpen, "RoyalRushWindowOpen");
    Sends(&General::TopScoreWindowOpen, "TopScoreWindowOpen");
    Sends(&General::BonusTimeWindowOpen, "BonusTimeWindowOpen");
    Sends(&General::TopTeamWindowOpen, "TopTeamWindowOpen");
    Sends(&General::TopKeyKeeperWindowOpen, "TopKeyKeeperWindowOpen");
    Sends(&General::TopStarScoreWindowOpen, "TopStarScoreWindowOpen");
    Sends(&General::StarTeamWindowOpen, "StarTeamWindowOpen");
    Sends(&General::DiceEventWindowOpen, "DiceEventWindowOpen");
    // From here on the event may be called otherwise than its method: TicketGetAlpacas sends
    // TicketAlpacaGet, DiceRollAlpacas sends DiceRollAlpaca.
    Sends(&General::DiceAlpacasEventWindowOpen, "AlpacaEventWindowOpen");
    Sends(&General::VorudUruzadeWindowOpen, "VorudUruzadeWindowOpen");
    Sends(&General::DialogShow, "DialogShow");
    Sends(&General::RewardCollect, "RewardCollect");
    Sends(&General::SessionOn, "SessionOn");
    Sends(&General::SessionOff, "SessionOff");
    Sends(&General::FireflyGet, "FireflyGet");
    Sends(&General::DiceRollCandy, "DiceRollCandy");
    Sends(&General::TicketGet, "TicketGet");
    Sends(&General::TicketGetAlpacas, "TicketAlpacaGet");
    Sends(&General::DiceRoll, "DiceRoll");
    Sends(&General::DiceRollAlpacas, "DiceRollAlpaca");
    Sends(&General::ToyGet, "ToyGet");
    Sends(&General::AlpacaGet, "AlpacaGet");
    Sends(&General::MoneyBoxProgress, "MoneyBoxProgress");
    Sends(&General::StarGet, "StarGet");
    Sends(&General::StarSpend, "StarSpend");
    using Rooms = IHOAnalyticsHandler;
    // HOStart and HOStartNew are separate operations with an event each, as are HOComplete and
    // HOCompleteNew below.
    Sends(&Rooms::HOStart, "HOStart");
    Sends(&Rooms::HOStartNew, "HOStart_New");
    Sends(&Rooms::HOOpen, "HOOpen");
    Sends(&Rooms::HOComplete, "HOComplete");
    Sends(&Rooms::HOCompleteNew, "HOComplete_New");
    Sends(&Rooms::OutOfTimeWindowOpen, "OutOfTimeWindowOpen");
    Sends(&Rooms::RROutOfTimeWindowOpen, "RR_OutOfTimeWindowOpen");
    Sends(&Rooms::RRHOStart, "RR_HOStart");
    Sends(&Rooms::RRHOComplete, "RR_HOComplete");
    Sends(&Rooms::VXHOStart, "VX_HOStart");
    Sends(&Rooms::VXHOComplete, "VX_HOComplete");
    Sends(&Rooms::CMOutOfTimeWindowOpen, "CM_OutOfTimeWindowOpen");
    Sends(&IPurchaseAnalyticsHandler::PromoAvailable, "PromoAvailable");
    Sends(&IPurchaseAnalyticsHandler::MaxPaymentChange, "MaxPaymentChange");
    Sends(&IIngameSpendingsAnalyticsHandler::CoinsSpend, "CoinsSpend");
    Sends(&IIngameSpendingsAnalyticsHandler::BoostersSpend, "BoostersSpend");
    Sends(&ILevelAnalyticsHandler::LevelUp, "LevelUp");
    using Quests = IQuestAnalyticsHandler;
    Sends(&Quests::QuestGet, "QuestGet");
    Sends(&Quests::QuestComplete, "QuestComplete");
    Sends(&Quests::RenovationGet, "RenovationGet");
    Sends(&Quests::RenovationBuild, "RenovationBuild");
    using Teams = ITeamAnalyticsHandler;
    Sends(&Teams::CreateTeam, "CreateTeam");
    Sends(&Teams::JoinTeam, "JoinTeam");
    // RequestJoinTeam sends RequestToJoin, and PrivateJoin in the next line sends PrivatJoin.
    Sends(&Teams::RequestJoinTeam, "RequestToJoin");
    Sends(&Teams::PrivateJoin, "PrivatJoin");
    Sends(&Teams::LeaveTeam, "LeaveTeam");
    Sends(&Teams::EnergyAsk, "EnergyAsk");
    Sends(&Teams::EnergyAskAvailable, "EnergyAskAvailable");
    Sends(&Teams::EnergySend, "EnergySend");
    Sends(&Teams::EnergyCollect, "EnergyCollect");
    Sends(&ISocialAnalyticsHandler::QuillonLogin, "Quillon_Login");
    Sends(&ISocialAnalyticsHandler::SyncProgress, "SyncProgress");
    using Wishes = ISpecialAnalyticsEventHandler;
    Sends(&Wishes::EventAvailable, "EventAvailable");
    Sends(&Wishes::DailyTaskGet, "DailyTaskGet");
    Sends(&Wishes::DailyTaskComplete, "DailyTaskComplete");
    Sends(&Wishes::DailyTaskProgress, "DailyTaskProgress");
    Sends(&IAdsAnalyticsHandler::AdsStarted, "AdsStarted");
    Sends(&IAdsAnalyticsHandler::AdsCompleted, "AdsComplete");
    Sends(&IAdsAnalyticsHandler::AdsAvailable, "AdsAvailable");
    Sends(&IAdsAnalyticsHandler::AdsSegmentation, "AdsSegmentation");
    Sends(&IABTestAnalyticsHandler::ABStart, "AB_Start");
    Sends(&IABTestAnalyticsHandler::ABFinish, "AB_Finish");
}

// Scene 3 and goal 7 are put together as Hidden_object.3_item_7. Though one goal is given, the
// sixth place is sent too, filled with none.
TEST_F(BackOfficeTest, HearsWhatWasntFoundAndTheLevelsVersionAsText) {
    DTOCompleteHO record;
    record.HOSceneId = 3;
    record.notFoundGoals = {"7"};
    record.levelVer = 12;
    AnalyticsController::Call(&IHOAnalyticsHandler::HOCompleteNew, record);
    // Refers into the recorded list, so no other event may be sent while it is in use.
    const Told::Event& event = told->events.back();
    EXPECT_TRUE(event.Says(R"("NotFoundGoal1":"Hidden_object.3_item_7")")) << event.data;
    EXPECT_TRUE(event.Says(R"("NotFoundGoal6":"none")"));
    EXPECT_TRUE(event.Says(R"("LevelVersion":"12")"));
}

TEST_F(BackOfficeTest, HearsOfAPurchaseTwiceAndNeverSeesItsReceipt) {
    // The receipt is nested: Payload is a text holding json and signature, and json is again a
    // text, holding the order id. The word signed is the signature's value and stands nowhere else
    // in the product.
    StoreProduct product{
        "coins_1",     "shop.coins.1",
        0.99,          "EUR",
        "transaction", R"({"Payload":"{\"json\":\"{\\\"orderId\\\":\\\"GPA.7\\\"}\",\"signature\":\"signed\"}"})"};
    IAPParameters purchase;
    purchase.usdPrice = 1;
    // Purchase takes a product besides the record, so it is called from a lambda instead of being
    // passed with one record.
    AnalyticsController::Call<IPurchaseAnalyticsHandler>([&](auto& outlet) { outlet.Purchase(&product, purchase); });
    std::string all;
    // Names and data of all events are joined, so a signature that slips into any of them is
    // found. The order id is let through.
    for (const Told::Event& event : told->events) all += event.name + event.data;
    EXPECT_NE(all.find(R"("ProductId":"shop.coins.1")"), all.npos) << all;
    EXPECT_NE(all.find("GPA.7"), all.npos);
    EXPECT_EQ(all.find("signed"), all.npos);
    EXPECT_EQ(std::ranges::count(told->Names(), "Purchases"), 1);
}

TEST_F(BackOfficeTest, HearsNothingUntilThePlayerAgreesToAServerElsewhere) {
    // A reference, so that assigning to it changes the settings themselves; the last assignment
    // puts the old address back.
    std::string& server = ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl;
    const std::string ours = std::exchange(server, "https://valley.example");
    // Hides the member of the same name, hence this->told inside. The list is cleared first, so
    // the result is for one QuestGet alone: 0 if it is held back, 1 if it is sent.
    const auto told = [this] {
        this->told->events.clear();
        AnalyticsController::Call(&IQuestAnalyticsHandler::QuestGet, DTOQuest());
        return this->told->events.size();
    };
    // As long as there is no answer, nothing is sent, just as after a no.
    AnalyticsConsent::Apply();
    EXPECT_EQ(told(), 0u);
    AnalyticsConsent::Answer(false);
    EXPECT_EQ(told(), 0u);
    struct : Watched, IBaseAnalyticsHandler {
        void OnStart() override { ++begun; }
        int begun = 0;
    } outlet;
    // Added while the answer is no; its OnStart has to be made up for when the answer turns to
    // yes.
    AnalyticsController::Instance()->AddHandler(&outlet);
    AnalyticsConsent::Answer(true);
    EXPECT_EQ(outlet.begun, 1) << "it wasn't called when the game began";
    EXPECT_EQ(told(), 1u);
    // The no stands when the address changes back, so the event at the end passes because of the
    // address and not of an earlier yes.
    AnalyticsConsent::Answer(false);
    server = ours; // where the records never leave the machine
    AnalyticsConsent::Apply();
    EXPECT_EQ(told(), 1u);
}

// ---- Tutorials

TEST_F(BackOfficeTest, HearsOfATutorialsStepOnce) {
    using Steps = AnalyticsTutorialController;
    const auto settings = ResourceManager::GetAnalyticsSettings();
    // A copy, because the next line writes into the shared settings. The checks before it is put
    // back are EXPECT, which don't leave the test early.
    const auto shipped = settings->tutorial;
    settings->tutorial.tutorialBlockSettings.tutorials = {{9012, {9010, 9011, 9012}}, {9020, {9020}}};
    std::string reported;
    const auto report = [&](int step, bool force = false) {
        const size_t before = told->events.size();
        Steps::SendTutorialBOAnalytics(step, force);
        reported += told->events.size() > before ? '+' : '-';
    };
    // Gives +-++--: 9010 goes out and its repeat doesn't, 9011 and 9012 go out, and going back to
    // 9010 and 9011 sends nothing.
    for (const int step : {9010, 9010, 9011, 9012, 9010, 9011}) report(step);
    // Force sends a step that was sent before: the seventh sign is a +.
    report(9011, true);
    // 9020 goes out once. 9099 is in no block and is dropped, as are -1 and NotSet.
    for (const int step : {9020, 9020, 9099, -1, DTOAnalyticsTutorial::NotSet}) report(step);
    EXPECT_EQ(reported, "+-++--++----");
    settings->tutorial = shipped;

    using QZ::HO::HOModeType;
    // The clock's report doesn't hold back the mode's. Within each kind the first one stands, so 4
    // after 5 and words after garbage are refused.
    EXPECT_TRUE(Steps::SendTutorialBoosterClockData(5));
    EXPECT_FALSE(Steps::SendTutorialBoosterClockData(5) || Steps::SendTutorialBoosterClockData(4));
    EXPECT_TRUE(Steps::SendTutorialModeData(7, HOModeType::garbage));
    EXPECT_FALSE(Steps::SendTutorialModeData(7, HOModeType::garbage) ||
                 Steps::SendTutorialModeData(7, HOModeType::words));
}

// ---- Records that name themselves

struct NamedRecord {
    static constexpr const char* EventName = "Named";
    std::string text = "a";
    int number = 2, unnamed = 3;
    bool flag = true;
    std::vector<int> list{4, 5};
    // Key names a field in the event; unnamed has none and stays out. In a list {0} becomes the
    // place counted from 1, so 4 and 5 are sent as Item1 and Item2.
    static void Describe(ClassInfo<NamedRecord>& c) {
        c.Field("text", &NamedRecord::text).Key("Text");
        c.Field("number", &NamedRecord::number).Key("Number");
        c.Field("unnamed", &NamedRecord::unnamed);
        c.Field("flag", &NamedRecord::flag).Key("Flag");
        c.Field("list", &NamedRecord::list).Key("Item{0}");
    }
};

TEST(NamedRecords, BecomeAnEventByTheKindsOfTheirValues) {
    std::vector<AnalyticsDelayedEvent> events;
    AnalyticsDelayedEventSender sender(
        Action<AnalyticsDelayedEvent>([&events](const AnalyticsDelayedEvent& event) { events.push_back(event); }));
    DtdAnalyticsEventProcessor().ProcessEvent(sender, NamedRecord());
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].EventName, "Named");
    EXPECT_EQ(events[0].DictStrings, (AnalyticsDelayedEvent::Pairs<std::string>{{"Text", "a"}}));
    std::string names;
    // The flag is sent as the number 1 and comes before Number, though it is described after it:
    // the values are gathered by kind, not in the order of Describe.
    for (const auto& [name, value] : events[0].DictInts) names += name + "=" + std::to_string(value) + " ";
    EXPECT_EQ(names, "Flag=1 Number=2 Item1=4 Item2=5 ");
}

} // namespace
