/*
 * Builds the start of the game as a graph of steps, each beginning when the one before it is
 * resolved. Save, consent, logins and storage run in one line; then the special events part from
 * the bundles and the scene, and after the initial bundles the ads part from offers and payment.
 * The callback runs once all but the ads are done. A failed step stays pending, so whatever
 * follows it waits until a retry succeeds.
 */
#include "core/startup/game_loader.h"

#include "core/startup/load_operations.h"
#include "core/startup/start_failure.h"
#include "data/device/app_utils.h"

using engine::Promise;

void GameLoader::Load(Action<> callback) {
    Promise::unhandled.Add(this, &GameLoader::OnUnhandledException);

    // First one after the other.
    const auto save = MakeShared<ReadSaveOperation>();
    // Assigning drops the steps of an earlier Load. The first step has no predecessor, so it is
    // stored and started by hand; Next stores the others.
    steps = {save};
    save->Start();
    Shared<Promise> common = Next(save, MakeShared<ShowPrivacyPolicyOperation>());
    common = Next(common, MakeShared<ShowIDFAOperationOnGameStart>());
    common = Next(common, MakeShared<InitFacebookSdkOperation>());
    common = Next(common, MakeShared<FacebookLoginOperation>());
    common = Next(common, MakeShared<BackOfficeInitOperation>());
    common = Next(common, MakeShared<GameServerLoginOperation>());
    common = Next(common, MakeShared<CreateStorageControllerOperation>());
    common = Next(common, MakeShared<ShowIDFAOperationOnRegDay>());

    // Then the location, and beside it the events.
    const auto loaderPopup = MakeShared<ShowLoaderPopupOperation>();
    // This step and the events hang on the same promise, so neither waits for the other.
    Shared<Promise> bundles = Next(common, MakeShared<GetBundlesListOperation>());
    const Shared<Promise> events = Next(common, MakeShared<LoadSpecialEventsOperation>());
    bundles = Next(bundles, loaderPopup);
    bundles = Next(bundles, MakeShared<LoadSceneOperation>());
    bundles = Next(bundles, MakeShared<LoadInitialBundlesOperation>(loaderPopup));

    // Nobody waits for the ads.
    Next(bundles, MakeShared<LoadAdsOperation>());
    Shared<Promise> payment = Next(bundles, MakeShared<LoadOffersOperation>());
    payment = Next(payment, MakeShared<InitializePaymentSystemOperation>());

    // The handler for unhandled failures is removed only after the callback, so it is still in
    // place while that runs.
    Promise::All({bundles, payment, events})->Done([this, callback] {
        StartFailure::Attempt("GameLoader", callback);
        Promise::unhandled.RemoveAll(this);
    });
    // By now bundles is the last step of its branch, the initial bundles, so progressValue follows
    // that step and not the whole start.
    bundles->OnProgress([this](float progress) { progressValue = progress; });
}

// Keeps the step in steps and returns it as the promise for the following one to wait on.
Shared<Promise> GameLoader::Next(const Shared<Promise>& after, const Shared<GameLoadOperation>& step) {
    steps.push_back(step);
    return NextOp(after, step);
}

void GameLoader::OnUnhandledException(Promise* sender, std::string failure) {
    // Without a sender the name is left empty and the text begins with the line break.
    AppUtils::LogToOrbisServer((sender ? sender->LogName() : std::string()) + "\n" + failure);
}
