/*
 * Carries the video events of Tavrix to the game's ads controller and offers a placement as a
 * broadcaster. Initialize() subscribes to the events, starts the SDK and then caches the listed
 * placements; Unitialize() takes the subscriptions back, after which Initialize() may run again.
 * Opening, reward and closing are reported with providerType, whose default of 1 equals the
 * broadcaster's GetId(). A video that was cached or closed also makes the controller update its
 * ads.
 */
#include "analytics/ads/networks/tavrix_ads.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "services/ads/tavrix.h"

void TavrixAdsProvider::Describe(ClassInfo<TavrixAdsProvider>& c) {
    c.Base<Asset>();
    FIELDS(c, androidAppKey, providerType, placements);
}

void TavrixAdsProvider::Initialize() {
    // A second call would subscribe twice, and one reward would be reported two times.
    if (std::exchange(initialized, true)) return;
    // Each line names what came; `report` may be none.
    const auto on = [this](Event<std::string>& event, const char* line, void (*report)(AdsController&, int)) {
        event.Add(this, [this, line, report](const std::string&) {
            DebugLog(std::string("TavrixAdsProvider::") + line);
            // While there is no game or no ads controller, the event is logged and goes no
            // further.
            if (report && GameController::HasInstance() && Game()->Ads()) report(*Game()->Ads(), providerType);
        });
    };
    on(Tavrix::VideoWindowWillDisplay, "OnVideoOpened", [](AdsController& ads, int type) { ads.OnAdOpened(type); });
    on(Tavrix::VideoDidCache, "OnVideoCached", [](AdsController& ads, int) { ads.UpdateAds(); });
    on(Tavrix::VideoWindowDidDisplay, "OnVideoStart", nullptr);
    on(Tavrix::VideoDidDismiss, "OnVideoEnd", nullptr);
    on(Tavrix::VideoWindowWillClose, "OnVideoClosed", [](AdsController& ads, int type) {
        ads.OnAdClosed(type);
        ads.UpdateAds();
    });
    on(Tavrix::VideoReceiveReward, "OnVideoRewarded", [](AdsController& ads, int type) { ads.OnAdViewed(type); });
    Tavrix::VideoDidFailToLoad.Add(this, [](const std::string&, TavrixSDK::AdError error) {
        DebugLog("TavrixAdsProvider::OnVideoFailedToLoad " +
                 engine::PrintValue(engine::TypeOf<TavrixSDK::AdError>(), &error));
    });
    const auto general = ResourceManager::GetGeneralSettings();
    if (general && general->DebugMode) Tavrix::SetLogEnable(true);
    // The handlers and the log switch are set by now, so they also cover what happens during the
    // start.
    Tavrix::Initialize(androidAppKey);
    for (const Ref<IAdsPlacement>& placement : placements) placement->CacheAdvertising();
}

void TavrixAdsProvider::Unitialize() {
    initialized = false;
    // These are the events that Initialize() passes to `on`. One that is added there belongs here
    // too, or its handler stays behind with a captured `this`.
    for (Event<std::string>* event :
         {&Tavrix::VideoWindowWillDisplay, &Tavrix::VideoDidCache, &Tavrix::VideoWindowDidDisplay,
          &Tavrix::VideoDidDismiss, &Tavrix::VideoWindowWillClose, &Tavrix::VideoReceiveReward})
        event->RemoveAll(this);
    Tavrix::VideoDidFailToLoad.RemoveAll(this);
}

void TavrixAdsProvider::Purchase(const StoreProduct* product, const IAPParameters&) { Tavrix::PurchaseEvent(product); }

void TavrixAdsBroadcaster::Describe(ClassInfo<TavrixAdsBroadcaster>& c) {
    c.Base<Asset>();
    FIELDS(c, androidPlacementId);
}

bool TavrixAdsBroadcaster::IsAdAvailable() { return Tavrix::IsReadyVideo(androidPlacementId); }
void TavrixAdsBroadcaster::CacheAdvertising() { Tavrix::CacheVideo(androidPlacementId); }

bool TavrixAdsBroadcaster::ShowAdvertising() {
    if (!IsAdAvailable()) return false; // this network doesn't say when it has nothing to show
    DebugLog("Tavrix show ad");
    Tavrix::ShowVideo(androidPlacementId);
    return true;
}
