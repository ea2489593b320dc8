/*
 * Adds the steps and questions with which a journey script drives the SDK: changing the account,
 * entering a code, showing the keyboard, naming a device and counting ad views. Changing the
 * account is the long one. PlayAs loops, letting TapTowards press one button at a time in
 * whichever account window is open, until PlaysNow confirms the player and the overlay is closed.
 * Nothing is remembered between taps, so each one is chosen afresh from what is on screen.
 */
#include "sdk/sdk_steps.h"

#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/text/pieces.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/profile_windows.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "sdk/overlays/account/service_windows.h"
#include "services/mail/letters.h"
#include "services/native_dialog/native_dialog.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <thread>

using namespace QuillonSDK;

static int64_t AdViews() {
    // Lets a journey ask before the configs are there.
    if (!RemoteConfigs::IsInitialized()) return 0;
    return RemoteConfigs::Service()->Advertising()->GetImpressionCounters("Journey").GetMediatorCounter("journey");
}

// ---- Who plays

static bool PlaysNow(const std::string& who) {
    const auto& account = QuillonId::CurrentAccount();
    // An account that is not registered goes by "guest". With no account at all nobody plays, not
    // even the guest.
    return account && (account->IsRegistered() ? account->internalAccount.email : "guest") == who;
}

// A valley of its own leaves letters in files.
static std::string DigitsIn(const std::string& letter) {
    const std::string text = engine::Files::Read(letter).value_or("");
    constexpr std::string_view Before = "digits: ";
    const size_t at = text.find(Before);
    // Reads the number after the marker and stops at the first other character: "digits: 4271" and
    // a line break give "4271". A missing file or marker gives an empty text.
    return at == text.npos ? "" : std::to_string(std::atoll(text.c_str() + at + Before.size()));
}

// One tap towards that player, in whatever window is open.
static void TapTowards(const std::string& who, const std::string& letters, const SceneObject& canvas) {
    // Clicks the first button of that name. If there is none nothing happens, and the loop in
    // PlayAs tries again.
    const auto tap = [&](std::string_view name) {
        for (const auto& button : canvas.GetAllInChildren<engine::Button>())
            if (button->Object().Name() == name) return button->Click();
    };
    // A window that is not on the canvas counts as closed.
    const auto isOpen = []<class T>(const Ref<T>& window) { return window && window->IsOpen(); };
    if (isOpen(canvas.GetInChildren<NoConnectionWindow>())) {
        // A valley counts its calls by its own clock. In a journey's time this hand would never let it answer again.
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        return tap("retryButton");
    }
    if (const auto error = canvas.GetInChildren<ErrorWindow>(); isOpen(error)) return error->OnEscape();
    // Checked after the connection and error windows, which have to be cleared first, and before
    // the sign-in windows, so that a finished change closes the overlay.
    if (PlaysNow(who)) return tap("quitButton");
    if (isOpen(canvas.GetInChildren<EmailOrFacebookWindow>())) return tap("connectViaEmailButton");
    if (const auto window = canvas.GetInChildren<LoginWithEmailWindow>(); isOpen(window)) {
        window->UpdateEmail(who);
        return tap("submitEmailButton");
    }
    if (isOpen(canvas.GetInChildren<CodeEnteringWindow>())) {
        if (!letters.empty())
            canvas.GetInChildren<CodeInputField>()->SetCode(DigitsIn(letters + "/" + who + ".txt"));
        else if (const auto letter = canvas.GetInChildren<CodeLetter>())
            letter->TypeCode();
        return tap("submitCodeButton");
    }
    if (isOpen(canvas.GetInChildren<SuccessfulConnectionWindow>())) return tap("acceptButton");
    if (isOpen(canvas.GetInChildren<MainWindow>())) return tap("signOutButton");
    if (isOpen(canvas.GetInChildren<SignOutWindow>())) return tap("switchAccountButton");
    if (!isOpen(canvas.GetInChildren<AccountSelectionWindow>())) return;
    for (const auto& view : canvas.GetAllInChildren<AccountView>())
        if (view->Email() == who) return view->Object().FindBelow("selectButton")->Get<engine::Button>()->Click();
    // Reached when no listed account matches. A guest who is to become somebody else keeps the
    // garden; anyone else connects an account.
    tap(who == "guest" ? "playGuestButton" : PlaysNow("guest") ? "keepGardenButton" : "connectAccountButton");
}

// "greta@home.example LETTERS", where the valley keeps its letters in that folder.
static Routine PlayAs(std::string words) {
    // A view into words, which is taken by value so that it lives as long as the routine does.
    std::string_view letters = words;
    const std::string who(engine::TakeUntil(letters, ' '));
    const auto& overlay = QuillonId::Service()->Overlay();
    const auto& before = QuillonId::CurrentAccount();
    // Copied now, because the account may be gone by the time the name is needed to sign in again.
    const std::string leaving = before ? before->internalAccount.email : "";
    // A new garden asks first whether he has another one.
    if (const auto welcome = engine::World::Get().FindFirst<NativeDialog>(); welcome && !PlaysNow(who))
        welcome->OnSecond();
    // Both must hold: the right player with the overlay still open needs one more tap, on
    // quitButton.
    while (!PlaysNow(who) || overlay->IsShown()) {
        if (!overlay->IsShown()) {
            co_await Seconds(1); // the account's windows may have closed for a question
            if (Windows()->IsOpened(UIConstants::DIALOG_SAVES_RESOLVER))
                throw std::runtime_error("the game asks first which garden goes on");
            QuillonIdOverlayManager::ShowOverlay({});
        }
        // Gives the windows time to react between two taps.
        co_await Seconds(0.3);
        const auto canvas = overlay->IsShown() ? overlay->CurrentOverlay->Canvas() : nullptr;
        // Only he can let a guest play, so he signs in again if his account has ended.
        const bool isOut = who == "guest" && !QuillonId::CurrentAccount();
        if (canvas && canvas->IsOpen()) TapTowards(isOut ? leaving : who, std::string(letters), canvas->Object());
    }
}

static Routine ChangeAccount(std::string how) {
    if (how != "renewed") {
        co_await PlayAs(how);
        co_return;
    }
    // Copied, so the text does not depend on the account while the service updates it.
    const std::string token = QuillonId::CurrentAccount()->Token();
    QuillonId::Service()->UpdateToken(token);
    QuillonConfigManager::Instance()->ForceUpdateConfigs();
}

void AddSdkSteps() {
    using engine::Journey;
    // An empty name asks only whether the SDK is initialised.
    Journey::AddQuestion(
        "account", [](const std::string& who) { return CoreSDK::IsInitialized() && (who.empty() || PlaysNow(who)); });
    Journey::AddLongStep("account", ChangeAccount);
    // Those of the last letter.
    Journey::AddStep("code", [](const std::string& file) {
        engine::Input::FeedText(file.empty() ? Letters::LastDigits() : DigitsIn(file));
    });
    Journey::AddStep("keyboard", [](const std::string&) { engine::Device::SetScreenKeyboard(true); });
    Journey::AddStep("device", [](const std::string& name) {
        engine::App::nextOptions["--device"] = name;
        std::printf("device %s\n", name.c_str()); // for kill runs
    });
    // Setting it only ever adds: from 3 to a wanted 5 it adds impressions until the counter reads
    // 5, and a wanted 2 changes nothing.
    Journey::AddNumber("adviews", AdViews, [](int64_t wanted) {
        while (AdViews() < wanted) RemoteConfigs::AddImpression("Journey", "journey");
    });
}
