/*
 * Imitates an ad network with a card on the screen whose two buttons decide the outcome.
 * TestAdsBroadcaster calls Show(), the card raises static events, and TestAdsProvider logs them
 * and reports to the ads controller under type 0, the id of that broadcaster. Initialize() has to
 * come before Show(), because it makes the canvas and sets the currentBehaviour on which Show()
 * works. Unitialize() drops the handlers and destroys the canvas.
 */
#include "analytics/ads/networks/test_ads.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_settings.h"
#include "analytics/ads/board/notice_card.h"
#include "analytics/ads/scriptable_ad_unit.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "engine/text/format.h"

// ---- The card

void TestAdsBehaviour::Describe(ClassInfo<TestAdsBehaviour>& c) {
    c.Base<Component>();
    FIELDS(c, isAvailable, root, card);
    METHODS(c, Success, Fail, OnRewardedVideoAdClosedEvent);
}

void TestAdsBehaviour::Show() {
    currentBehaviour->root->SetActive(true);
    // The notice is optional: without a card view or a next notice, root is shown as it is and the
    // events are raised all the same.
    if (const NoticeCard* next = currentBehaviour->card ? NoticeCards::Next() : nullptr)
        currentBehaviour->card->Show(*next);
    onRewardedVideoAdOpenedEvent.Raise();
    onRewardedVideoAdStartedEvent.Raise();
}

// The event is raised even if nothing changed, so with the provider started each call leads to
// UpdateAds().
void TestAdsBehaviour::CacheAdvertising() { onRewardedVideoAvailabilityChangedEvent.Raise(IsAvailable()); }

void TestAdsBehaviour::Success() {
    // The reward is raised before the close, so the controller gets OnAdViewed(0) first and
    // OnAdClosed(0) after it.
    onRewardedVideoAdRewardedEvent.Raise();
    onRewardedVideoAdEndedEvent.Raise();
    OnRewardedVideoAdClosedEvent();
}

void TestAdsBehaviour::Fail() {
    onRewardedVideoAdShowFailedEvent.Raise();
    OnRewardedVideoAdClosedEvent();
}

void TestAdsBehaviour::OnRewardedVideoAdClosedEvent() {
    // Switched off before the event: if a listener opens the next card at once, that one stays on
    // the screen.
    root->SetActive(false);
    onRewardedVideoAdClosedEvent.Raise();
}

// ---- The network

void TestAdsProvider::SetCustomerUserId(const std::string& userId) {
    DebugLog(engine::Format("TestAdsBehaviour::SetCustomerUserId {0}", userId));
}

void TestAdsProvider::Initialize() {
    if (std::exchange(initialized, true)) return;
    cachedCanvas = canvas->Make();
    // The canvas is made only here, so it must outlive a change of scene.
    cachedCanvas->KeepAcrossScenes();
    TestAdsBehaviour::currentBehaviour = cachedCanvas->GetInChildren<TestAdsBehaviour>(true);
    using Test = TestAdsBehaviour;
    const auto on = [this](Event<>& event, const char* line, void (*report)(AdsController&)) {
        event.Add(this, [line, report] {
            DebugLog(std::string("TestAdsBehaviour::") + line);
            if (report) report(*Game()->Ads());
        });
    };
    on(Test::onRewardedVideoAdOpenedEvent, "OnVideoRewardedVideoAdOpened",
       [](AdsController& ads) { ads.OnAdOpened(0); });
    on(Test::onRewardedVideoAdRewardedEvent, "OnVideoRewardedVideoAdRewarded",
       [](AdsController& ads) { ads.OnAdViewed(0); });
    on(Test::onRewardedVideoAdClosedEvent, "OnVideoRewardedVideoAdClosed", [](AdsController& ads) {
        ads.OnAdClosed(0);
        ads.UpdateAds();
    });
    on(Test::onRewardedVideoAdStartedEvent, "OnVideoStart", nullptr);
    on(Test::onRewardedVideoAdEndedEvent, "OnVideoEnd", nullptr);
    on(Test::onRewardedVideoAdShowFailedEvent, "OnVideoFailed", [](AdsController& ads) { ads.OnAdFailed(0); });
    Test::onRewardedVideoAvailabilityChangedEvent.Add(this, [](bool available) {
        DebugLog(std::string("TestAdsBehaviour::OnVideoAvailabilityChanged ") + (available ? "True" : "False"));
        Game()->Ads()->UpdateAds();
    });
}

void TestAdsProvider::Unitialize() {
    // There is nothing to undo unless Initialize() ran. The flag is cleared so that it can run
    // again.
    if (!std::exchange(initialized, false)) return;
    using Test = TestAdsBehaviour;
    for (Event<>* event : {&Test::onRewardedVideoAdOpenedEvent, &Test::onRewardedVideoAdRewardedEvent,
                           &Test::onRewardedVideoAdClosedEvent, &Test::onRewardedVideoAdStartedEvent,
                           &Test::onRewardedVideoAdEndedEvent, &Test::onRewardedVideoAdShowFailedEvent})
        event->RemoveAll(this);
    Test::onRewardedVideoAvailabilityChangedEvent.RemoveAll(this);
    if (cachedCanvas) cachedCanvas->Destroy();
    cachedCanvas = nullptr;
}

void TestAdsProvider::UseEverywhere() {
    // Started first, so that currentBehaviour is set when a place shows a card. Initialize()
    // ignores repeated calls.
    engine::FindAsset<TestAdsProvider>("settings/ads/TestProvider")->Initialize();
    // Units of another type are passed over. The broadcaster changes in the default settings,
    // which a unit uses when no entry of its own list applies.
    for (const Ref<IAdUnit>& unit : AdsController::AdsSettings()->GetUnits())
        if (const auto place = unit.As<ScriptableAdUnit>())
            place->defaultSettings->broadcaster = engine::FindAsset<TestAdsBroadcaster>("settings/ads/TestCards");
}

bool TestAdsBroadcaster::ShowAdvertising() {
    DebugLog("TestAds show ad");
    TestAdsBehaviour::Show();
    return true;
}
