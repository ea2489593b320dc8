/*
 * Plays both the ad network and the player to check how the ads controller pays, counts and
 * reports. A test opens an ad with ShowAd, then calls OnAdViewed, OnAdClosed or OnAdFailed itself
 * with the network's number, because the fake network answers yes or no and never calls back. What
 * the controller announces is written into one string, so order and repeats are checked together.
 * Further tests cover what is built on it, the choice among several networks and the messages of
 * Tavrix.
 */
#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_helper.h"
#include "analytics/ads/ads_history.h"
#include "analytics/ads/ads_settings.h"
#include "analytics/ads/banner_placement.h"
#include "analytics/ads/networks/multi_broadcaster.h"
#include "analytics/ads/networks/test_ads.h"
#include "analytics/ads/scriptable_ad_unit.h"
#include "analytics/ads/ui_ads_element.h"
#include "core/audio/audio_manager.h"
#include "core/settings/game_settings.h"
#include "engine/draw/camera.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/text.h"
#include "events/boards/throws/currency_logic.h"
#include "events/special_events/special_event_item.h"
#include "journal/journal_dialog.h"
#include "services/ads/notice_board.h"
#include "services/ads/tavrix.h"
#include "story/story_steps.h"
#include "support/started_game.h"
#include "ui/hud/hud_manager.h"

namespace {

// The number 7 is what the tests pass to the controller's OnAd calls. Switching hasAd off makes
// the network run dry.
struct FakeNetwork : Watched, IAdsBroadcaster {
    explicit FakeNetwork(int id = 7) : id(id) {}
    int GetId() const override { return id; }
    bool IsAdAvailable() override { return hasAd; }
    // Without an ad the && stops before the increment, so refused shows aren't counted. The raised
    // count is above zero and serves as true.
    bool ShowAdvertising() override { return hasAd && ++shown; }
    const int id;
    bool hasAd = true;
    int shown = 0;
};

// The shipped places on any day, with a network that does as it is told.
struct AdsTest : StartedGame {
    // Replaces the condition and the network of each shipped place but leaves its caps, which the
    // tests count on. The units are loaded after the loop, when the fake network is in place.
    AdsTest() : StartedGame("regular") {
        AdsController::UseSettings(ResourceManager::GetAdsSettings());
        for (const Ref<IAdUnit>& unit : AdsController::AdsSettings()->GetUnits()) {
            ScriptableAdUnitSettings& place = *unit.As<ScriptableAdUnit>()->defaultSettings;
            place.condition = nullptr;
            place.broadcaster = &network;
        }
        AdsController::LoadActiveAdUnits();
        engine::Web::SetReachable(true);
        GameServer::Instance().SetOnline(true);
        ads.OnAdsViewed.Add(&network, [this] { heard += "viewed "; });
        ads.OnAdsClosed.Add(&network, [this] { heard += "closed "; });
        ads.OnAdsFailed.Add(&network, [this] { heard += "failed "; });
    }
    // Goes the whole way of a rewarded ad. The place must have a unit ready, since the one found
    // is handed on unchecked.
    void Read(AdLocation location) {
        ads.ShowAd(ads.GetAvailableUnit(location));
        ads.OnAdViewed(7);
        ads.OnAdClosed(7);
    }
    // At a place that no shipped setting has.
    void OfferAt(AdLocation location) {
        const Ref<AdsSettings> settings = AdsController::AdsSettings();
        const auto unit = MakeShared<ScriptableAdUnit>();
        unit->location = location;
        unit->defaultSettings->broadcaster = &network;
        unit->defaultSettings->caps = {{900, 1, 0, 2}};
        settings->units.push_back(unit);
        AdsController::UseSettings(settings);
        AdsController::LoadActiveAdUnits();
    }
    AdsController& ads = *game->Ads();
    FakeNetwork network;
    std::string heard;
};

// Magnet, Flashlight and Clock share a cap of two: one read at Magnet leaves Flashlight open, the
// second uses the cap up, and Clock must wait though nothing was read there. EndLevel isn't bound
// by it.
TEST_F(AdsTest, WhatWasReadIsPaidOnceAndCountsForAllPlacesOfItsCap) {
    const int magnets = game->GetBoosterCount(BoosterType::Magnet), views = progress->adsViews;
    ads.ShowAd(ads.GetAvailableUnit(AdLocation::Magnet));
    EXPECT_TRUE(ads.IsWatchingAd());
    // The reward comes with the viewing and doesn't wait for the card to close.
    ads.OnAdViewed(7);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), magnets + 1);
    ads.OnAdViewed(7); // again
    ads.OnAdClosed(7);
    EXPECT_EQ(heard, "viewed closed ");
    EXPECT_FALSE(ads.IsWatchingAd());
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), magnets + 1);
    EXPECT_EQ(progress->adsViews, views + 1);

    ASSERT_TRUE(ads.IsAdAvailable(AdLocation::Flashlight));
    Read(AdLocation::Flashlight);
    for (const AdLocation place : {AdLocation::Magnet, AdLocation::Clock}) {
        EXPECT_FALSE(ads.IsAdAvailable(place));
        const Ref<IAdUnit> waiting = ads.GetWaitingUnit(place);
        ASSERT_TRUE(waiting);
        EXPECT_GT(waiting->GetTimeLeft(), 23 * 3600);
    }
    EXPECT_TRUE(ads.IsAdAvailable(AdLocation::EndLevel));
    Clock::Advance(24 * 3600 + 60);
    EXPECT_TRUE(ads.IsAdAvailable(AdLocation::Magnet));
}

// Neither an early close nor a failure uses up the cap, so the same unit can be shown again after
// each.
TEST_F(AdsTest, WhatFailsOrIsClosedEarlyCostsNothingAndPaysNothing) {
    const int magnets = game->GetBoosterCount(BoosterType::Magnet);
    const Ref<IAdUnit> unit = ads.GetAvailableUnit(AdLocation::Magnet);
    ads.ShowAd(unit);
    ads.OnAdClosed(7);
    ads.ShowAd(unit);
    ads.OnAdFailed(7);
    network.hasAd = false;
    // A network that has run dry is no reason to count down: the place has no waiting unit either.
    EXPECT_FALSE(ads.IsAdAvailable(AdLocation::Magnet) || ads.GetWaitingUnit(AdLocation::Magnet));
    // The network refuses, so ShowAd reports the failure itself; that is the last "failed" in
    // heard.
    ads.ShowAd(unit);
    EXPECT_EQ(heard, "closed failed failed ");
    EXPECT_FALSE(ads.IsWatchingAd());
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), magnets);
    network.hasAd = true;
    EXPECT_EQ(ads.GetAvailableUnit(AdLocation::Magnet), unit);
}

// The helper folds the controller's signals into one answer for each StartAds. Closed alone means
// no, and a close after viewed or failed adds nothing.
TEST_F(AdsTest, WhoOnlyWantsToKnowIsAnsweredOnce) {
    std::string answers;
    AdsHelper helper(AdLocation::EndLevel);
    helper.OnAdsViewed.Add(&network, [&] { answers += "yes "; });
    helper.OnAdsFailed.Add(&network, [&] { answers += "no "; });
    helper.StartAds();
    ads.OnAdFailed(7);
    ads.OnAdClosed(7);
    EXPECT_EQ(answers, "no ");
    helper.StartAds();
    ads.OnAdClosed(7);
    EXPECT_EQ(answers, "no no ");
    helper.StartAds();
    ads.OnAdViewed(7);
    ads.OnAdClosed(7);
    EXPECT_EQ(answers, "no no yes ");
    helper.StartAds(); // its cap is used up
    EXPECT_EQ(answers, "no no yes no ");
}

// The callback must have run before the save is written. Otherwise a game that ended here would
// come back with the view counted and the 777 coins missing.
TEST_F(AdsTest, WhatACardPaysForIsInTheSaveThatCountsIt) {
    Currency::RewardedVideoCurrency card;
    card.adLocation = AdLocation::EndLevel;
    std::string answers;
    card.TrySpend(1, {&network, [&](bool isPaid) {
                          answers += isPaid ? "yes " : "no ";
                          progress->SetCoins(isPaid ? 777 : 0);
                      }});
    const int before = progress->adsViews;
    ads.OnAdViewed(7);
    // Read before OnAdClosed, so that a save made at closing can't stand in for the one due at
    // viewing.
    const Shared<SavesData> saved = LocalStorage().GetLocalSaves(); // the game ends here
    EXPECT_EQ((std::vector{saved->progress->adsViews, saved->progress->Coins()}), (std::vector{before + 1, 777}));
    ads.OnAdClosed(7);
    EXPECT_EQ(answers, "yes ");
}

TEST_F(AdsTest, ABannerLiftsThePictureAndTheWindows) {
    const Ref<SceneObject> object = SceneObject::Create("camera");
    const Ref<engine::Camera> camera = object->Add<engine::Camera>();
    object->Add<CameraBannerSafeArea>();
    Frame();
    ads.OnBannerActiveChangedHandler(true);
    const float height = CameraBannerSafeArea::GetBannerHeightOffset();
    EXPECT_GT(height, 0);
    EXPECT_FLOAT_EQ(camera->viewport.y, height);
    EXPECT_FLOAT_EQ(engine::SafeArea::covered, height);
    ads.OnBannerActiveChangedHandler(false);
    EXPECT_EQ(camera->viewport.y + engine::SafeArea::covered, 0);
}

TEST_F(AdsTest, TheSoundComesBackHoweverACardEnds) {
    const auto muted = [] { return AudioManager::Instance()->IsMuted(); };
    const Ref<IAdUnit> unit = ads.GetAvailableUnit(AdLocation::Magnet);
    // Pointers to the two methods that end a card without a viewing; either must undo the mute
    // that ShowAd brings.
    for (void (AdsController::*end)(int) : {&AdsController::OnAdClosed, &AdsController::OnAdFailed}) {
        ads.ShowAd(unit);
        EXPECT_TRUE(muted());
        (ads.*end)(7);
        EXPECT_FALSE(muted());
    }
    // With nothing to show, no end will be reported later that could bring the sound back.
    network.hasAd = false;
    ads.ShowAd(unit);
    EXPECT_FALSE(muted());
}

// The button over the garden, for a place that no shipped setting has.
TEST_F(AdsTest, AButtonOffersAPlacesAdOrCountsDownToIt) {
    OfferAt(AdLocation::GameUI);
    // The :: is needed: within the fixture a plain Read is the method that reads an ad, which
    // hides the function that builds an element from markup.
    const auto element = ::Read<UIAdsElement>(
        R"(<UIAdsElement name="offer" with="RectTransform UIUpdater" _textElement="words" _updater="."><Text name="words"/></UIAdsElement>)");
    const auto words = element->Object().FindBelow("words")->Get<engine::Text>();
    element->UpdateElement();
    EXPECT_TRUE(element->Object().IsActive() && element->IsAdAvailable());
    EXPECT_EQ(words->GetText(), "Read a card");
    Read(AdLocation::GameUI);
    element->UpdateElement();
    Frame(25); // two seconds and a half
    EXPECT_EQ(words->GetText().substr(0, 3), "01:") << words->GetText();
    EXPECT_FALSE(element->IsAdAvailable());
    network.hasAd = false;
    element->UpdateElement();
    EXPECT_FALSE(element->Object().IsActive());
}

// So does the journal, as long as there is a quest to do.
TEST_F(AdsTest, TheJournalOffersItsPlacesAdAmongTheQuests) {
    GoToQuest("training_1_lamp");
    const Ref<BaseDialog> journal = Windows()->GetWindow(UIConstants::DIALOG_JOURNAL);
    // Closes and reopens the journal for each look, so that the card is judged by the settings of
    // the moment.
    const auto offer = [&] {
        journal->Close();
        Frame(10);
        Windows()->HUDManager->OpenJournal();
        Frame(10);
        return journal->Object().FindBelow("read");
    };
    EXPECT_FALSE(offer()->IsActive()) << "nobody has pinned anything for it";
    OfferAt(AdLocation::TaskManager);
    const Ref<SceneObject> card = offer();
    ASSERT_TRUE(card->IsActive());
    card->Get<UIJournalAdsElement>()->OnPlayButtonClick();
    EXPECT_TRUE(ads.IsWatchingAd());
    EXPECT_FALSE(journal->IsOpened());
    // A failure leaves the cap unused, so the place still has its ad, and the card is hidden below
    // for want of a quest.
    ads.OnAdFailed(7);

    ResourceManager::GetGameSettings()->maxQuestId = "training_1_hello";
    EXPECT_FALSE(offer()->IsActive());
}

// Here the test behaviour reports to the controller, so no OnAd call is made by hand. Fail
// announces failed and then closed, Success viewed and then closed.
TEST_F(AdsTest, ATesterChoosesHowACardEnds) {
    TestAdsProvider::UseEverywhere();
    const auto show = [this] { ads.ShowAd(ads.GetAvailableUnit(AdLocation::OutOfTime)); };
    show();
    TestAdsBehaviour::currentBehaviour->Fail();
    show();
    TestAdsBehaviour::currentBehaviour->Success();
    EXPECT_EQ(heard, "failed closed viewed closed ");
}

// IsAdAvailable makes the choice and GetId tells it. Market, listed with 3 and 9, wins at first
// over poor with 0 and 9. Once it runs dry the choice falls on board and stays there, even when
// market has ads again.
TEST(AdsMultiBroadcaster, StaysWithANetworkAsLongAsItHasAds) {
    FakeNetwork board(1), market(2), poor(3);
    AdsMultiBroadcaster all;
    all.childs = {{&board, 1, 5}, {&market, 3, 9}, {&poor, 0, 9}};
    EXPECT_TRUE(all.IsAdAvailable());
    EXPECT_EQ(all.GetId(), 2);
    market.hasAd = poor.hasAd = false;
    EXPECT_TRUE(all.IsAdAvailable());
    EXPECT_EQ(all.GetId(), 1);
    market.hasAd = true;
    EXPECT_TRUE(all.IsAdAvailable() && all.ShowAdvertising());
    EXPECT_EQ(all.GetId(), 1);
    board.hasAd = false; // between the question and the show
    // The show turns to another network by itself when the chosen one has run dry since the
    // question.
    EXPECT_TRUE(all.ShowAdvertising());
    // Board counts as ones and market as tens, so 11 means one show by each.
    EXPECT_EQ(board.shown + 10 * market.shown, 11);
    market.hasAd = false;
    EXPECT_FALSE(all.IsAdAvailable() || all.ShowAdvertising());
}

// ---- The network that answers with messages

TEST_F(GameTest, TavrixSpeaksInLinesOfText) {
    std::vector<std::string> calls;
    // Kept to be put back at the end, because the recorder refers to calls, which is gone after
    // the test.
    const auto library = Tavrix::java;
    Tavrix::java = [&calls](const std::string&, const std::string& method, const Params& arguments) {
        calls.push_back(method + "(" + (arguments.empty() ? "" : arguments[0].Or(std::string())) + ")");
        return Any();
    };
    // An id set before Initialize must reach the library afterwards: it is the last call recorded
    // once Initialize returns.
    Tavrix::SetAppUserId("77"); // the account is known first
    Tavrix::Initialize("key");
    EXPECT_EQ(calls.back(), "setAppUserId(77)");
    std::string heard;
    Watched listener;
    Tavrix::VideoDidFailToLoad.Add(&listener, [&](const std::string& placement, TavrixSDK::AdError error) {
        heard += placement + std::to_string(int(error)) + " ";
    });
    Tavrix::Receive("videoDidFailToLoadEvent", "cork\n3");
    // Without the second line there is no error code, and the message is dropped: heard has cork3
    // just once.
    Tavrix::Receive("videoDidFailToLoadEvent", "cork");
    Tavrix::ReceiveMotivatedRewards.Add(&listener, [&](const std::vector<TavrixSDK::MotivatedRewardInfo>& rewards) {
        for (const auto& reward : rewards) heard += reward.AppName + std::to_string(reward.AmountOfReward) + " ";
        return true;
    });
    // One reward a line, its parts split by &arg=. The ids of both are then sent back together,
    // joined by a line break, to be removed.
    Tavrix::Receive("receiveMotivatedRewardsEvent", "r1&arg=Frogs&arg=5\nr2&arg=Snails&arg=7\n");
    EXPECT_EQ(heard, "cork3 Frogs5 Snails7 ");
    EXPECT_EQ(calls.back(), "removeMotivatedRewards(r1\nr2)");
    const size_t before = calls.size();
    // The amount of r2 is no number, so nothing is removed, not even r1, which could be read.
    Tavrix::Receive("receiveMotivatedRewardsEvent", "r1&arg=Frogs&arg=5\nr2&arg=many");
    EXPECT_EQ(calls.size(), before); // none of them is forgotten
    Tavrix::java = library;
}

} // namespace
