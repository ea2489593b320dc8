/*
 * Checks which milestones of a player reach the outside services, and with what data. A test puts
 * events of its own into the settings, changes the saved statistics, tells the handlers and
 * compares the names that were sent. News returns those names and empties the list, so each check
 * sees what happened since the last one. The last two tests call the tracker and the product
 * movements directly.
 */
#include "analytics/analytics_settings.h"
#include "analytics/outlets/apps_flyer_analytics.h"
#include "analytics/outlets/game_server_tracker.h"
#include "analytics/outlets/milestones.h"
#include "analytics/product_movement.h"
#include "analytics/records/purchase_record.h"
#include "analytics/tracker_data_handler.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "persistence/purchases/iap_history.h"
#include "services/attribution/attribution.h"
#include "services/store/store_product.h"
#include "told.h"

namespace {

constexpr const char* RealReceipt =
    R"({"Payload":"{\"json\":\"{\\\"orderId\\\":\\\"GPA.7\\\"}\",\"signature\":\"s\"}"})";

// With an empty id the saveId is still save_, which the first test looks for at its end.
template <class Kind> Shared<Kind> NewMilestone(const char* id, bool once) {
    const auto event = MakeShared<Kind>();
    event->id = id;
    event->saveId = std::string("save_") + id;
    event->shouldBeSaved = once;
    return event;
}

struct MilestonesTest : ToldGame {
    template <class Handler, class F> static void Tell(F&& what) { AnalyticsController::Call<Handler>(what); }
    // The purchase is added to the statistics before the handlers are told, because the milestones
    // compare a count that includes it: the first Buy after a reset must be seen as 1.
    static void Buy(const StoreProduct* product = nullptr) {
        Save()->SavesData()->adjustData->AddPurchase();
        IAPParameters purchase;
        purchase.coins = 500;
        Tell<IPurchaseAnalyticsHandler>([&](auto& outlet) { outlet.Purchase(product, purchase); });
    }
    // Sets the day and then sends a level-up as the occasion to look at it, so LevelUp stands in
    // News too.
    static void ReachDay(int day) {
        Save()->SavesData()->adjustData->SetReachDay(day);
        AnalyticsController::Call(&ILevelAnalyticsHandler::LevelUp, DTOLevelUp());
    }
    const Ref<AnalyticsSettings> settings = ResourceManager::GetAnalyticsSettings();
};

TEST_F(MilestonesTest, ReachTheSocialNetworkAsOftenAsTheyWant) {
    const auto first = NewMilestone<FacebookPurchaseEvent>("first_buy", true);
    const auto third = NewMilestone<FacebookPurchaseEvent>("third_buy", false);
    const auto silent = NewMilestone<FacebookPurchaseEvent>("", true);
    const auto day = NewMilestone<FacebookGameDayReachEvent>("day_9", true);
    first->purchases = 1;
    third->purchases = 3;
    third->comparer = silent->comparer = ComparerType::GreaterEqual;
    day->days = 9;
    settings->facebookEventSettings = MakeShared<FacebookEventSettings>();
    settings->facebookEventSettings->events = {first, third, silent, day};
    // The events are in the settings before the start. What the start itself sends is thrown away
    // by the News() after it.
    Tell<IBaseAnalyticsHandler>([](auto& outlet) { outlet.OnStart(); });
    News();
    Save()->SavesData()->adjustData->adjustStats->purchases = 0;
    Buy();
    EXPECT_EQ(News(), "AppEvent_first_buy ");
    // The count reaches 1 a second time, but first_buy is kept in the save as done and isn't sent
    // again.
    Save()->SavesData()->adjustData->adjustStats->purchases = 0;
    Buy(); // as after another save was chosen
    EXPECT_EQ(News(), "");
    // The count goes on to 2, 3 and 4. Third_buy wants at least 3 and isn't saved, so it goes out
    // at 3 and again at 4.
    Buy();
    Buy();
    Buy();
    EXPECT_EQ(News(), "AppEvent_third_buy AppEvent_third_buy ");
    ReachDay(9);
    EXPECT_EQ(News(), "LevelUp AppEvent_day_9 ");
    // The event without an id was neither sent nor marked as tracked.
    EXPECT_FALSE(Save()->SavesData()->adjustData->IsEventTracked("save_"));
}

TEST_F(MilestonesTest, ReachTheAttributionWithWhatBelongsToThem) {
    const auto session = NewMilestone<AppsFlyerSessionTimeEvent>("stay", false);
    session->AddParameter("Duration", "as written");
    const auto soon = NewMilestone<AppsFlyerPurchaseWithinHoursEvent>("soon", false);
    soon->comparer = ComparerType::GreaterEqual;
    settings->appsFlyerSettings = MakeShared<AppsFlyerEventSettings>();
    settings->appsFlyerSettings->events = {session, soon, NewMilestone<AppsFlyerLevelPassEvent>("pass", false),
                                           NewMilestone<AppsFlyerBankPressEvent>("bank", true)};
    SceneObject::Create("outlet")->AddComponent(*Classes::Find("AppsFlyerController"));
    Tell<ITrackerDataAnalyticsHandler>(
        [](auto& outlet) { outlet.SetData(Save()->SavesData()->adjustData->adjustStats); });
    News();

    // The measured 71 takes the place of the text that was given for Duration.
    Tell<AppsFlyerController>([](auto& outlet) { outlet.SessionTime(71); });
    EXPECT_TRUE(told->events.at(0).Says(R"("Duration":"71")")) << told->events.at(0).data;
    EXPECT_EQ(News(), "Attribution_stay ");
    Tell<AppsFlyerController>([](auto& outlet) {
        outlet.BankPress();
        outlet.BankPress();
    });
    EXPECT_EQ(News(), "Attribution_bank ");
    DTOCompleteHO end;
    // The result is compared with its case: Complete passes the level, complete doesn't.
    for (const char* result : {"Complete", "complete", "Fail"}) {
        end.result = result;
        AnalyticsController::Call(&IHOAnalyticsHandler::RRHOComplete, end);
    }
    EXPECT_EQ(News(), "RR_HOComplete Attribution_pass RR_HOComplete RR_HOComplete ");

    const StoreProduct product{"coins_1", "shop.coins.1", 0.99, "EUR", "", RealReceipt};
    const int64_t now = int64_t(Clock::CalendarNow());
    Save()->IAPHistory()->SetFirstLaunchUnixTime(now);
    Buy(&product);
    // Looked up and read before the next News(), which would empty the list under the iterator.
    const auto purchase = std::ranges::find(told->events, "Attribution_af_purchase", &Told::Event::name);
    ASSERT_NE(purchase, told->events.end());
    // The quantity is the 500 coins that Buy puts in the record, not a number of purchases.
    for (const char* part : {R"("af_content_id":"coins_1")", R"("af_quantity":"500")", R"("af_order_id":"none")",
                             R"("af_content_type":"none")"})
        EXPECT_TRUE(purchase->Says(part)) << part << " in " << purchase->data;
    EXPECT_NE(News().find("Attribution_soon"), std::string::npos);
    // Four days are 96 hours, more than the event allows, while a first launch just now is within
    // its time.
    Save()->IAPHistory()->SetFirstLaunchUnixTime(now - 4 * 86400);
    Buy(&product);
    EXPECT_EQ(News().find("Attribution_soon"), std::string::npos);
}

TEST_F(MilestonesTest, TheOldAttributionOnlyTellsOfRealPurchasesInProduction) {
    const auto outlet = SceneObject::Create("old")->Add<AppsFlyerAnalytics>();
    // The order id inside the receipt decides: with GPA.7 the purchase is sent, with an empty json
    // it isn't.
    StoreProduct product{"coins_1", "", 0.99, "EUR", "", RealReceipt};
    outlet->TrackPurchase(product);
    EXPECT_TRUE(told->events.at(0).Says(R"("af_order_id":"GPA.7")")) << told->events.at(0).data;
    EXPECT_EQ(News(), "Attribution_af_purchase ");
    product.receipt = R"({"Payload":"{\"json\":\"{}\",\"signature\":\"s\"}"})"; // a test purchase
    outlet->TrackPurchase(product);
    const auto general = ResourceManager::GetGeneralSettings();
    const auto shipped = std::exchange(general->environment, GeneralSettings::Environment::Staging);
    // The environment counts at the start: it is put back before TrackCustomEvent, and still
    // nothing is sent.
    outlet->StartAppsFlyer();
    general->environment = shipped;
    outlet->TrackCustomEvent("anything", "");
    EXPECT_EQ(News(), "");
}

TEST_F(MilestonesTest, AreFoundByKindAndValue) {
    // Both names stand for one object, so what is added to names is found in the settings.
    const auto names = settings->adjust = MakeShared<AdjustAnalyticsSettings>();
    for (const int friends : {2, 3, 4, 6}) {
        const std::string name = "friends_" + std::to_string(friends);
        names->events.push_back({EventType::InvitedXFriends, friends, "", name, "", ""});
    }
    names->events.push_back({EventType::ReachLevelX, 5, "", "level_5", "", ""});
    names->events.push_back({EventType::ReachLevelX, 5, "", "again", "", ""}); // a slip: the first one counts
    // Has the value of level_5 but another kind, so TrackLevelReached(5) passes it by. The entry
    // after it has no name, and TrackRetention(5) therefore sends nothing.
    names->events.push_back({EventType::ActiveDepositorUpToLevelX, 5, "", "payer_5", "", ""});
    names->events.push_back({EventType::DayXRetention, 5, "", "", "", ""});
    names->rangeEvents = {{RangeEventType::DepositFromXToY, 0, 9, "few", ""},
                          {RangeEventType::DepositFromXToY, 10, 49, "some", ""}};
    GameServerTracker tracker;
    {
        engine::ExpectedErrors errors;
        tracker.TrackLevelReached(5);
        EXPECT_NE(errors.Take().find("ReachLevelX 5"), std::string::npos);
    }
    EXPECT_EQ(News(), "AppEvent_level_5 ");
    // Going from 2 friends to 5 passes 3 and 4. The old count 2 isn't sent, 6 isn't reached, and 5
    // has no event.
    tracker.TrackFriendsInvite(2, 5);
    EXPECT_EQ(News(), "AppEvent_friends_3 AppEvent_friends_4 ");
    // From 4 to 12 the sum enters the range 10 to 49 and some is sent; from 12 to 20 it stays
    // there and nothing is.
    tracker.TrackTotalMoneySpentChanged(4, 12);
    tracker.TrackTotalMoneySpentChanged(12, 20);
    tracker.TrackRetention(5);
    tracker.TrackRewardedViedoWatched(5);
    EXPECT_EQ(News(), "AppEvent_some ");
}

TEST_F(MilestonesTest, WhatMovesIsToldWithItsWorth) {
    ProductMovementAnalyticsImpl movements;
    // Keys aren't listed, so their movement is dropped. The list doesn't hold back boosters: the
    // flashlight below is sent without being in it.
    movements.crossCurrenciesEnabled = {CrossCurrency::Coins};
    movements.TrackCurrencyMovement(CrossCurrency::Keys, 3, {});
    EXPECT_EQ(News(), "");
    const int before = ProductMovementAnalyticsImpl::UserCost();
    // A coin weighs 1 in UserCost. The coins are added here because the movement reports the
    // balance as it stands.
    progress->SetCoins(progress->Coins() + 30);
    EXPECT_EQ(ProductMovementAnalyticsImpl::UserCost(), before + 30);
    movements.TrackCurrencyMovement(CrossCurrency::Coins, 30, {ProductAction::Rewarded, "frog", "pond"});
    // A copy, because News() in the next line empties the list.
    const Told::Event event = told->events.at(0);
    EXPECT_EQ(News(), "EventsProductMovement ");
    // The plain literals are made std::string explicitly, as a braced list in a range-for needs
    // one type for its elements.
    for (const std::string& part :
         {std::string(R"("ProductType":"coins")"), std::string(R"("Action":"rewarded")"),
          std::string(R"("TriggerId":"frog")"), "\"ProductBalance\":" + std::to_string(progress->Coins()),
          "\"UserCost\":" + std::to_string(before + 30)})
        EXPECT_TRUE(event.Says(part)) << part << " in " << event.data;
    movements.TrackBoosterMovement(BoosterType::FlashLight, -1, {ProductAction::Spend, "", ""});
    EXPECT_TRUE(told->events.at(0).Says(R"("ProductType":"flashlight")")) << told->events.at(0).data;
}

} // namespace
