/*
 * Carries out the steps of the start. A step's Do begins the work, and the step ends when Resolve
 * runs or when a service calls the action from WhenDone(); waits that span frames are routines
 * started with Run. Some steps leave something behind for later ones: ShowLoaderPopupOperation
 * makes the loader that LoadInitialBundlesOperation runs, and LoadOffersOperation creates the
 * IapController that InitializePaymentSystemOperation waits for. Those pairs have to keep their
 * order.
 */
#include "core/startup/load_operations.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "analytics/privacy/analytics_consent.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "core/scenes/scene_facade.h"
#include "core/scenes/scene_loader.h"
#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "data/privacy/privacy_policy_utils.h"
#include "engine/app/app.h"
#include "engine/assets/pictures.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "events/cache/cached_events.h"
#include "events/special_events/special_event_settings.h"
#include "network/backend/server.h"
#include "network/features/feature_interfaces.h"
#include "network/server/game_server.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/initial_bundles_loader.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_initializer.h"
#include "sdk/core/core_sdk.h"
#include "sdk/support/support.h"
#include "services/native_dialog/native_dialog.h"
#include "shop/offers/offer_manager.h"
#include "shop/purchases/iap_controller.h"
#include "social/friends/friends_platform.h"
#include "ui/loading/loading_screens.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

constexpr float LOGIN_TIME_OUT = 10, PAYMENT_TIME_OUT = 5; // seconds

void DebugWarning(std::string_view text) {
    if (ResourceManager::GetGeneralSettings()->DebugMode) Log::Warning(text);
}

} // namespace

// Looks at the preferences first and at the save only if those are fine, so the message names one
// file. An unreachable file offers another run of Do, a damaged save offers to go on, and anything
// else resolves at once. The step stays pending while a dialog is open.
void ReadSaveOperation::Do() {
    using Found = engine::SafeFile::Found;
    LocalStorage& storage = GlobalStorageController::Storage();
    const auto word = [](std::string_view key) { return Language::Get(key, "Predefined"); };
    // The first argument is the stem of the text keys: "SaveDamaged" gives the title
    // "SaveDamaged.Title". The inner action copies goOn, because the answer may come when Do has
    // long returned.
    const auto ask = [&](const std::string& what, const std::string& text, std::string_view first, Action<> goOn) {
        NativeDialog::Show(word(what + ".Title"), text, word(first), word("StartFailed.Quit"),
                           Action<bool>([goOn](bool isFirst) {
                               if (isFirst)
                                   goOn();
                               else
                                   engine::App::Quit();
                           }));
    };
    if (!engine::Preferences::Problem().empty()) engine::Preferences::Reload(); // it may be over by now
    std::string problem = engine::Preferences::Problem();
    if (!problem.empty())
        problem = "preferences.json: " + problem;
    else if (storage.Look() == Found::Unreachable)
        problem = "datamp.json: " + storage.Problem();
    if (!problem.empty()) {
        Log::Warning(engine::Files::DataFolder() + "/" + problem);
        // Trying again runs the whole of Do, so the preferences are reloaded and both files are
        // looked at anew.
        ask("SaveUnreachable", engine::Format(word("SaveUnreachable.Text"), problem), "StartFailed.TryAgain",
            Action<>(this, &ReadSaveOperation::Do));
    } else if (storage.Look() == Found::Damaged) {
        // Going on merely ends the step; nothing is repaired or deleted here.
        ask("SaveDamaged", word("SaveDamaged.Text"), "SaveDamaged.GoOn", WhenDone());
    } else {
        Resolve();
    }
}

// The bundle bears the scene's name in lower case, as in LoadSceneOperation. If it can't be
// opened, Prepare runs without it.
static void ReadGarden() {
    const std::string garden = engine::ToLower(GameConstants::GARDEN_SCENE);
    engine::Pictures soon;
    if (engine::AssetStore::Open(garden)) soon.AddBundle(garden);
    soon.Prepare({});
}

void ShowPrivacyPolicyOperation::Do() {
    // WhenDone() may already have been called when this returns, so IsPending() below tells
    // whether the player still has to answer. If so, the garden is read 0.4 seconds later, else
    // without a delay.
    PrivacyPolicyUtils::TryShowPrivacyPolicy(WhenDone(), true);
    if (IsPending() && UIMainController::HasInstance()) // the policy's window covers the loading screen's hint
        if (const auto screen =
                Windows()->GetWindow<UISceneLoadingScreen>(UIConstants::WINDOW_SCENE_LOADING_SCREEN))
            screen->HideRandomHintText();
    // Meanwhile: as soon as the window has come up, else while the game logs in.
    InvokeHelper::Invoke(ReadGarden, IsPending() ? 0.4f : 0);
}

void ShowIDFAOperationOnGameStart::Do() {
    // The question is skipped both where it isn't needed and where an earlier start has got the
    // answer.
    if (!AnalyticsConsent::IsNeeded() || AnalyticsConsent::IsAnswered()) return Resolve();
    AnalyticsConsent::Ask(WhenDone());
}

void InitFacebookSdkOperation::Do() {
    // Do returns at once and the SDK is only initialized at the end of the frame; the step stays
    // pending until InitFbSdk answers.
    InvokeHelper::Invoke(Answer<>([this] { OverTheFence().InitFbSdk(WhenDone()); }), EndOfFrame());
}

void BackOfficeInitOperation::Do() {
    const Action<> done = BackofficeInitializer::NoLongerThanThat(WhenDone());
    // The result is dropped: the step ends in the same way whether it is true or false.
    BackofficeInitializer().Init(Action<bool>([done](bool) { done(); }));
}

// ---- Login

void GameServerLoginOperation::Do() {
    // Subscribes before the login begins, so that a dialog which the login brings up is noticed.
    if (const auto window = Windows()->GetWindow(UIConstants::DIALOG_SAVES_RESOLVER))
        window->OnStateChanged.Add(this, &GameServerLoginOperation::OnSavesResolverDialogSateChanged);
    loginPromise = Make();
    timeOutPromise = Make();
    // Whichever promise settles first leads to OnLogin, which therefore runs after a time-out as
    // well and can't take a login for granted.
    Race({loginPromise, timeOutPromise})->Done(Answer<>([this] { OnLogin(); }));
    // The timer starts before the account is initialized, so the ten seconds cover both that and
    // the login itself.
    InvokeHelper::Invoke(Action<>(this, &GameServerLoginOperation::TimeOut), LOGIN_TIME_OUT);
    QuillonIdInitializer().InitQuillonId(Action<>(this, &GameServerLoginOperation::OnQuillonIdInitCompleted));
}

// The server login waits for the account. The action holds the promise itself, not the operation,
// so an answer that comes after the time-out still finds something to settle.
void GameServerLoginOperation::OnQuillonIdInitCompleted() {
    GameServer::Instance().TryLogin(Action<>([login = loginPromise] { login->Settle(); }));
}

// Runs once and isn't started again. If the dialog came up after 4 seconds, nothing happens at 10,
// and from then on only the login's answer ends the step. If it comes up after 12 seconds, the
// step has already ended.
void GameServerLoginOperation::TimeOut() {
    if (!savesResolverDialogOpened) timeOutPromise->Settle();
}

// Every change of state sets the flag, closing included, and nothing clears it: once the dialog
// has been seen, the time-out stays off. Closing also ends the subscription.
void GameServerLoginOperation::OnSavesResolverDialogSateChanged(DialogState state) {
    if (state == DialogState::Closed)
        Windows()->GetWindow(UIConstants::DIALOG_SAVES_RESOLVER)->OnStateChanged.RemoveAll(this);
    savesResolverDialogOpened = true;
}

void GameServerLoginOperation::OnLogin() {
    // This asks for the social platform's own login, which doesn't depend on which promise won the
    // race.
    if (OverTheFence().IsLoggedIn()) {
        OverTheFence().LoadFriends({});
        OverTheFence().FBCheckInvitee();
    }
    Resolve();
    GameServer::Instance().OnUserIdChanged();
    QuillonSDK::CoreSDK::SpeakLikeTheGame(); // or the answers come in English
    QuillonSDK::Support::InitFaq();
    SceneLoader::TrackLoadingStage("LoadingStarted");
    TrackTutorialStep();
}

// Once for each installation.
void GameServerLoginOperation::TrackTutorialStep() {
    const auto settings = ResourceManager::GetAnalyticsSettings();
    const int startId = settings ? settings->GetAnalyticsTutorialSettingsData().fueLoading.startData.boId : 0;
    // The id sent last is kept under "boId". With 0 stored and a startId of 10 the record goes out
    // and 10 is stored; the next start finds 10 >= 10 and returns. Without settings startId is 0,
    // so a stored 0 ends it here too.
    if (engine::Preferences::GetInt("boId") >= startId) return;
    DTOTutorial record;
    record.tutorialId = startId;
    // Without a local save the record still goes out, with only its tutorialId filled in here.
    if (const Shared<SavesData>& save = GlobalStorageController::Storage().GetLocalSaves()) {
        const DTOLoadingStage stage = SceneLoader::CreateLoadingStageData(save);
        record.bundleVersion = stage.bundleVersion;
        record.lastCompletedQuest = stage.lastCompletedQuest;
        record.gameDay = stage.gameDay;
        record.totalKeys = stage.totalKeys;
        record.totalAttempts = save->progress->attempt;
    }
    AnalyticsController::Call<IGeneralAnalyticsHandler>([&](auto& handler) { handler.TutorialNew(record); });
    // Stored after the handlers have been called: if one throws, the next start tries again.
    engine::Preferences::SetInt("boId", startId);
}

// ---- The save

void CreateStorageControllerOperation::Do() {
    const Ref<StorageController>& storage = StorageController::CreateInstance(true);
    // Has to come before SavesData() is passed on, so that what gets saved is what was read.
    storage->ReadAll();
    GlobalStorageController::Storage().SaveUserProgress(storage->SavesData());
    Resolve();
}

// ---- Bundles and the location

void GetBundlesListOperation::Do() {
    // The list is requested only after the version check has answered, and it is the list's answer
    // that ends the step.
    Server::Instance()->CheckVersion(Answer<>([this] { Server::Instance()->GetBundleList(WhenDone()); }));
}

void ShowLoaderPopupOperation::Do() {
    // The member has the same name as its class, hence the leading colons.
    // LoadInitialBundlesOperation reads this member, so it must be set by then.
    InitialBundlesLoader = MakeShared<::InitialBundlesLoader>();
    Resolve();
}

Routine LoadSceneOperation::Load() {
    co_await EndOfFrame();
    // A reference into the player's progress, not a copy: the exchange below changes the progress
    // itself.
    std::string& name = Save()->Progress()->sceneName;
    // The scene lies in the bundle of its name: a newer one than is shipped has to be there first.
    const Ref<AssetBundlesLoader> loader = AssetBundlesLoader::Instance();
    const std::string bundle = engine::ToLower(name);
    // A bundle that isn't listed, or is marked as a streaming asset, needs no loading here, and
    // the scene is opened straight away.
    if (loader->IsListed(bundle) && !loader->GetBundleParams(bundle).isStreamingAssets) {
        loader->LoadAssetBundle(bundle, true, {}, BundleLoadType::Resources);
        while (!loader->IsAssetBundleLoaded(bundle)) co_await NextFrame();
    }
    const Shared<engine::SceneLoad> load = engine::World::Get().LoadScene(name);
    while (!load->IsDone()) co_await NextFrame();
    // A scene without a facade is no location. The garden's name then goes into the progress,
    // while the old name is kept for the message. The exception skips Resolve.
    if (!engine::World::Get().FindFirst<SceneBuilder::ISceneFacade>()) {
        // The next try loads the garden.
        const std::string missing = std::exchange(name, std::string(GameConstants::GARDEN_SCENE));
        throw std::runtime_error("there is no location in " + missing);
    }
    Resolve();
}

void LoadSceneOperation::Do() {
    Run([this] { return Load(); });
}

void LoadInitialBundlesOperation::Do() {
    Run([this] { return Load(); });
}

Routine LoadInitialBundlesOperation::Load() {
    // This copy keeps the loader alive for as long as the routine runs.
    const Shared<InitialBundlesLoader> loader = loaderOp->InitialBundlesLoader;
    DebugWarning("Start load initial bundles");
    loader->LoadInitialBundles(Action<bool>(this, [this](bool result) {
        DebugWarning(std::string("Initial bundles loaded (result: ") + (result ? "True)" : "False)"));
        // A false result leaves the step pending, and the loop below goes on reporting progress.
        if (!result) return;
        // The session asks for them when it begins, and that frame is long enough.
        AssetBundlesLoader::Instance()->GetBundleAssetByName<SpecialEventSettings>("settings", "SpecialEventSettings");
        // The loop stops once the step is resolved, so the full value has to be reported before
        // that.
        ReportProgress(1);
        Resolve();
    }));
    // If the callback has already resolved the step, the loop doesn't run at all.
    while (IsPending()) {
        ReportProgress(loader->GetProgressValue());
        co_await NextFrame();
    }
}

// ---- Events, ads, offers, payments

LoadSpecialEventsOperation::LoadSpecialEventsOperation() : cachedEvents(MakeShared<CachedEvents>()) {}

void LoadSpecialEventsOperation::Do() {
    if (!GameServer::Instance().IsOnline()) return Resolve();
    Log::Info("Start get events from server.");
    GameServer::Instance().SpecialEvents->GetSpecialEvents(
        Answer<Shared<std::vector<SpecialEventDTO>>>([this](const auto& events) {
            // A null answer leaves the cached events as they were; the step ends in both cases.
            if (events) cachedEvents->Save(*events);
            Resolve();
        }));
}

void LoadAdsOperation::Do() {
    // Covers an account that is already there; the handler added below covers one that is
    // initialized later.
    if (const auto& account = QuillonId::CurrentAccount(); account && CoreSDK::IsInitialized())
        AdsController::SetCustomerUserId(std::to_string(account->Id()));
    // Static, so that the next start adds the same one again, which changes nothing.
    static const Action<std::string> onAccount(&AdsController::SetCustomerUserId);
    QuillonIdInitializer::OnQuillonIdSuccessInitialized.Add(onAccount);
    Resolve();
}

void LoadOffersOperation::Do() {
    // Comes before the early returns, since the payment step needs the instance even when there is
    // no manager or no connection.
    IapController::CreateInstance(true);
    const Ref<OfferManagerImpl> manager = Offers().As<OfferManagerImpl>();
    if (!manager) return Resolve();
    if (!GameServer::Instance().IsOnline()) {
        manager->RebuildFromCache();
        return Resolve();
    }
    Log::Info("Start get offers from server.");
    using Response = GameServerResponse<ServerOffersDto>;
    GameServer::Instance().Offers->GetOffers(
        Answer<Shared<Response>>([this, manager](const Shared<Response>& response) {
            Log::Info(response ? "Get offers from server done." : "Get offers from server failed.");
            // Called for a null response too, so the manager also learns of a failure.
            manager->OnGotOffers(response);
            Resolve();
        }));
}

// Polls once a frame. Begun at 100 seconds on the clock, it gives up after 105, and it resolves
// with or without the store.
Routine InitializePaymentSystemOperation::WaitForStore() {
    const double deadline = Clock::Now() + PAYMENT_TIME_OUT;
    while (!IapController::Instance()->IsInitialized() && Clock::Now() <= deadline) co_await NextFrame();
    Log::Info(std::string("Payment system initialized: ") +
              (IapController::Instance()->IsInitialized() ? "True" : "False"));
    Resolve();
}

void InitializePaymentSystemOperation::Do() {
    // Until the store does it: without answers the server's time would stand still.
    GameServer::Instance().EnableAutoChecker(ConstantsNetwork::AUTO_CHECKER_DEFAULT_INTERVAL);
    const Ref<IapController>& store = IapController::Instance();
    // A store that is ready isn't initialized a second time. The checker above has been enabled by
    // then in either case.
    if (store->IsInitialized()) return Resolve();
    Log::Info("Start initialize payment system.");
    IapController::Instance()->InitializePaymentSystem();
    Run([this] { return WaitForStore(); });
}
