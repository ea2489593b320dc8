#include "core/startup/game_loader.h"

#include "core/startup/load_operations.h"
#include "core/startup/start_failure.h"
#include "data/device/app_utils.h"

using engine::Promise;

void GameLoader::Load(Action<> callback) {
    Promise::unhandled.Add(this, &GameLoader::OnUnhandledException);

    // First one after the other.
    const auto policy = MakeShared<ShowPrivacyPolicyOperation>();
    policy->Start();
    Shared<Promise> common = policy;
    common = NextOp(common, MakeShared<ShowIDFAOperationOnGameStart>());
    common = NextOp(common, MakeShared<InitFacebookSdkOperation>());
    common = NextOp(common, MakeShared<FacebookLoginOperation>());
    common = NextOp(common, MakeShared<BackOfficeInitOperation>());
    common = NextOp(common, MakeShared<GameServerLoginOperation>());
    common = NextOp(common, MakeShared<CreateStorageControllerOperation>());
    common = NextOp(common, MakeShared<ShowIDFAOperationOnRegDay>());

    // Then the location, and beside it the events.
    const auto loaderPopup = MakeShared<ShowLoaderPopupOperation>();
    Shared<Promise> bundles = NextOp(common, MakeShared<GetBundlesListOperation>());
    const Shared<Promise> events = NextOp(common, MakeShared<LoadSpecialEventsOperation>());
    bundles = NextOp(bundles, loaderPopup);
    bundles = NextOp(bundles, MakeShared<LoadSceneOperation>());
    bundles = NextOp(bundles, MakeShared<LoadInitialBundlesOperation>(loaderPopup));

    // Nobody waits for the ads.
    NextOp(bundles, MakeShared<LoadAdsOperation>());
    Shared<Promise> payment = NextOp(bundles, MakeShared<LoadOffersOperation>());
    payment = NextOp(payment, MakeShared<InitializePaymentSystemOperation>());

    Promise::All({bundles, payment, events})->Done([this, callback] {
        StartFailure::Attempt("GameLoader", callback);
        Promise::unhandled.RemoveAll(this);
    });
    Promise::All({bundles})->OnProgress([this](float progress) { progressValue = progress; });
}

void GameLoader::OnUnhandledException(Promise* sender, std::string failure) {
    AppUtils::LogToOrbisServer((sender ? sender->LogName() : std::string()) + "\n" + failure);
}
