/*
 * Takes an ad from offer to reward. Units and networks sit in one static store that outlives the
 * session, while the controller keeps the current unit, its source and the reward window still to
 * open. ShowAd saves, mutes and hands over to the unit's broadcaster. The network then reports
 * back: OnAdViewed pays and prepares the window, OnAdClosed or OnAdFailed brings back the sound
 * and opens it, so the view has to be reported before the close.
 */
#include "analytics/ads/ads_controller.h"

#include "analytics/ads/ads_settings.h"
#include "analytics/builders/ads.h"
#include "analytics/builders/rewards.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_loader.h"
#include "economy/gifts.h"
#include "economy/products/products_pack.h"
#include "events/bus/event_manager.h"
#include "events/bus/handlers.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_events.h"
#include "ui/windows/ui_main_controller.h"

void Describe(EnumNames<AdsController::AdsType>& names) {
    names.Add("IRON_SOURCE", AdsController::AdsType::IRON_SOURCE).Add("TAVRIX", AdsController::AdsType::TAVRIX);
}

// ---- Units and networks: those of the settings, for as long as those exist

static struct {
    Ref<AdsSettings> settings;
    std::vector<Ref<IAdsProvider>> providers;
    std::vector<Ref<IAdUnit>> units;
    bool unitsLoaded = false;
} shipped;

Ref<::AdsSettings> AdsController::AdsSettings() {
    // Loaded on first use. While there are none, each call asks again.
    if (!shipped.settings) UseSettings(ResourceManager::GetAdsSettings());
    return shipped.settings;
}

void AdsController::UseSettings(const Ref<::AdsSettings>& settings) {
    // The old networks are shut down first, since OnAppQuit walks the list that the next line
    // empties. Emptying also lowers unitsLoaded, so the next LoadActiveAdUnits fetches the new
    // settings' units.
    OnAppQuit();
    shipped = {};
    shipped.settings = settings;
    if (settings) shipped.providers = settings->GetProviders();
}

bool AdsController::Initialized() { return AdsSettings() && shipped.unitsLoaded; }

void AdsController::LoadActiveAdUnits() {
    // The exchange runs only once there are settings and a network, so a call that comes too early
    // leaves the flag down and a later one can still load. After that, further calls return here.
    if (!AdsSettings() || shipped.providers.empty() || std::exchange(shipped.unitsLoaded, true)) return;
    shipped.units = shipped.settings->GetUnits();
    // Without units no network is started, yet the flag stays up.
    if (!shipped.units.empty())
        for (const Ref<IAdsProvider>& provider : shipped.providers) provider->Initialize();
    Log::Info("AdsController: ads providers initialized.");
}

void AdsController::SetCustomerUserId(std::string userId) {
    // The id goes out before the load, so if nothing was loaded yet, the networks have it by the
    // time Initialize runs.
    if (AdsSettings())
        for (const Ref<IAdsProvider>& provider : shipped.providers) provider->SetCustomerUserId(userId);
    LoadActiveAdUnits();
}

void AdsController::OnAppPause(bool paused) {
    // Reads the store directly, so a pause before the first use doesn't load the settings.
    for (const Ref<IAdsProvider>& provider : shipped.providers)
        if (provider) provider->OnApplicationPause(paused);
}

void AdsController::OnAppQuit() {
    for (const Ref<IAdsProvider>& provider : shipped.providers)
        if (provider) provider->Unitialize();
}

const Shared<AdsHistory>& AdsController::SaveData() { return Save()->AdsHistory(); }

// ---- The session

void AdsController::OnGameStart() {
    LoadActiveAdUnits();
    SceneLoader::Instance()->OnSceneChanged.Add(this, &AdsController::OnSceneChanged);
}

void AdsController::OnGameReset() {
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.RemoveAll(this);
}

void AdsController::OnSceneChanged(std::string, std::string current) {
    // Another chance to load, if the settings or networks weren't there when the game started.
    LoadActiveAdUnits();
    if (!AdsSettings()) return;
    // One report for a listed place, however many of its units are available, as GetAvailableUnit
    // stops at the first.
    for (const AdLocation location : AdsSettings()->GetAdsLocationsOnScene(current))
        if (const Ref<IAdUnit> unit = GetAvailableUnit(location)) TrackAdAvailable(unit);
}

// ---- What there is

static int NetworkOf(const IAdUnit& unit) {
    const Ref<IAdsBroadcaster> broadcaster = unit.GetBroadcaster();
    // 0 means no broadcaster and matches neither network in HasAvailableUnit.
    return broadcaster ? broadcaster->GetId() : 0;
}

Ref<IAdUnit> AdsController::GetAvailableUnit(AdLocation location) const {
    for (const Ref<IAdUnit>& unit : shipped.units)
        if (unit && unit->Location() == location && unit->IsAvailable()) return unit;
    return {};
}

Ref<IAdUnit> AdsController::GetWaitingUnit(AdLocation location) const {
    Ref<IAdUnit> first;
    for (const Ref<IAdUnit>& unit : shipped.units)
        if (unit && unit->Location() == location && unit->IsWaiting() &&
            (!first || unit->GetTimeLeft() < first->GetTimeLeft()))
            first = unit;
    // The comparison is strict, so of equal waits the unit named first wins: with 30, 10 and 10
    // seconds it is the second unit.
    return first;
}

bool AdsController::HasAvailableUnit(std::optional<AdsType> network) const {
    return std::ranges::any_of(shipped.units, [network](const Ref<IAdUnit>& unit) {
        // TAVRIX is looked up as id 1 and IRON_SOURCE as id 2. Without a network, being available
        // is enough.
        return unit && unit->IsAvailable() && (!network || NetworkOf(*unit) == (*network == AdsType::TAVRIX ? 1 : 2));
    });
}

// ---- Showing

static bool IsInLevel() { return SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE; }

static void MuteGame(bool value) {
    if (AudioManager::HasInstance()) AudioManager::Instance()->Mute(value);
    if (AudioAssistant::HasInstance()) AudioAssistant::Instance()->Mute(value);
}

void AdsController::SetWatching(bool value) {
    isWatchingAd = value;
    DebugLog(value ? "isWatchingAd = True" : "isWatchingAd = False");
}

void AdsController::ShowAd(const Ref<IAdUnit>& unit) { ShowAd(unit, {"", NameOf(unit->Location())}); }

void AdsController::ShowAd(const Ref<IAdUnit>& unit, const SourceParameters& source) {
    Save()->SaveAll(IsInLevel());
    // A banner neither silences the game nor counts as watching.
    if (unit->Location() != AdLocation::Banner) {
        MuteGame(true);
        SetWatching(true);
    }
    // Unit and source are set before ShowAdvertising, because OnAdViewed needs both and a network
    // might report from inside that call.
    currentUnit = unit;
    sourceParams = source;
    const Ref<IAdsBroadcaster> broadcaster = unit->GetBroadcaster();
    Track(&IAdsAnalyticsHandler::AdsStarted, source.sourceId, NetworkOf(*unit));
    // After false no network reports, so the failure is raised here; otherwise those who wait for
    // an end would wait forever.
    if (!broadcaster || !broadcaster->ShowAdvertising()) OnAdFailed(0);
}

void AdsController::HideAd(AdLocation location) {
    const auto unit = std::ranges::find_if(
        shipped.units, [location](const Ref<IAdUnit>& each) { return each && each->Location() == location; });
    const Ref<IAdsBroadcaster> broadcaster = unit == shipped.units.end() ? nullptr : (*unit)->GetBroadcaster();
    if (!broadcaster) return;
    // Completion is recorded only while a banner is up, but Hide is called either way.
    if (IsBannerActive) Track(&IAdsAnalyticsHandler::AdsCompleted, NameOf(location), broadcaster->GetId());
    broadcaster->Hide();
}

// ---- How it went

void AdsController::OnAdViewed(int providerType) {
    SetWatching(false);
    if (const Ref<IAdUnit> unit = currentUnit) {
        // Fetched before ProcessView, so the pack that is paid is the one on offer when the ad was
        // seen. It is null where the place grants its reward itself: then nothing is paid here and
        // no window follows.
        const Shared<Products::ProductsPackAds> reward = unit->IsShowRewardDialog() ? unit->GetReward() : nullptr;
        // What it earned and that it was seen are one save, whatever the place does with it.
        Hold together = Save()->SaveTogether();
        ++Save()->Progress()->adsViews;
        ++Save()->Progress()->adsViewsCurrentDay;
        unit->ProcessView();
        if (reward) Products::UseAll(reward->products);
        OnAdsViewed.Raise();
        EventManager::Call<IAdsWatchTrackHandler>([](auto& handler) { handler.AdsSuccessfullyWatched(); });
        // By now the counters, the pack and whatever listeners gave in OnAdsViewed are all in, so
        // the hold can end and SaveAll can write them.
        together.Release();
        Save()->SaveAll(IsInLevel());

        // A real film would hide the window that shows the reward, and stop its time.
        if (reward)
            showReward = {this, [this, reward, id = unit->GetRewardDialogId()] { ShowUIRewardWindow(id, reward); }};
        // Each unit of this place prepares its next ad, not just the one shown, since another of
        // them may be picked next time.
        for (const Ref<IAdUnit>& each : shipped.units)
            if (each && each->Location() == unit->Location())
                if (const Ref<IAdsBroadcaster> broadcaster = each->GetBroadcaster()) broadcaster->CacheAdvertising();
        // A repeated report for the same ad finds no unit here, so it neither counts nor pays
        // again.
        currentUnit = nullptr;
        Track(&IAdsAnalyticsHandler::AdsCompleted, sourceParams.sourceId, providerType);
    }
    UpdateAds();
}

void AdsController::ShowUIRewardWindow(const std::string& windowId, const Shared<Products::ProductsPackAds>& reward) {
    Gifts::Present(reward->products,
                   {.window = windowId.empty() ? "RewardDialog" : windowId,
                    .closed = {this, [this](PopupCallbackParameters) { OnRewardWindowClose.Raise(); }},
                    .done = {this, [this] { OnRewardProcessDone.Raise(); }}});
    // Rewards are recorded when the window is presented, not when the products are granted in
    // OnAdViewed.
    AnalyticsUtils::TrackRewards(reward->products, "RewardedVideo");
}

void AdsController::OnAdClosed(int) {
    SetWatching(false);
    MuteGame(false);
    // Raised before the window opens: AdsHelper signs up for the window's events during this call
    // and could miss them in the other order.
    OnAdsClosed.Raise();
    // The member is emptied before the action runs, so a prepared window opens once, even if the
    // action leads to another ad.
    std::exchange(showReward, {})();
}

void AdsController::OnAdFailed(int) {
    SetWatching(false);
    MuteGame(false);
    OnAdsFailed.Raise();
    std::exchange(showReward, {})(); // an ad that fails after it was seen still pays
}

void AdsController::OnBannerActiveChangedHandler(bool value) {
    // Set before the event, so listeners that read the flag see the new value.
    IsBannerActive = value;
    OnBannerActiveChanged.Raise(value);
}

void AdsController::UpdateAds() {
    static const UIEventsArgs adsUpdated(UIEventType::AdsUpdated);
    if (Windows()) Windows()->NotifyActiveWindows(adsUpdated);
    OnAdsUpdated.Raise();
}

void AdsController::RemoveListener(const Watched* listener) {
    // OnAdsOpened, OnAdsUpdated and OnBannerActiveChanged aren't among these; whoever listens to
    // them has to leave by himself.
    for (Event<>* event : {&OnAdsViewed, &OnAdsClosed, &OnAdsFailed, &OnRewardWindowClose, &OnRewardProcessDone})
        event->RemoveAll(listener);
}

// ---- Analytics

void AdsController::Track(void (IAdsAnalyticsHandler::*operation)(const DTOAds&), const std::string& placement,
                          int network) const {
    DTOAds record = AnalyticsUtils::GetAdsData();
    record.placement = placement;
    record.adsProvider = network;
    AnalyticsController::Call(operation, record);
}

void AdsController::TrackAdAvailable(const Ref<IAdUnit>& unit) {
    Track(&IAdsAnalyticsHandler::AdsAvailable, NameOf(unit->Location()), NetworkOf(*unit));
}
