/*
 * Registers the SDK's windows, views and components under text names, so that they can be referred
 * to by name, and offers some account, promo and support calls as entries of Asleep. AddSdkClasses
 * is the way in: it adds the overlay classes, then the sleeping services, then the remaining SDK
 * classes, and finally the journey steps of sdk_steps.cpp. BringGarden is a hook for the account
 * operations and is put in place only when Asleep is listed. Results of the sleeping entries are
 * reported as numbers in the log.
 */
#include "sdk/sdk_classes.h"

#include "devtools/cheats/asleep.h"
#include "engine/text/format.h"
#include "network/server/game_server.h"
#include "network/server/garden_exchange.h"
#include "persistence/storage_controller.h"
#include "sdk/account/account_operations.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_event_item.h"
#include "sdk/account/quillon_id_icon.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/configs/json_schema_generator.h"
#include "sdk/configs/quillon_ad_unit.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/overlays/account/login_windows.h"
#include "sdk/overlays/account/profile_windows.h"
#include "sdk/overlays/account/service_windows.h"
#include "sdk/overlays/framework/canvas_window.h"
#include "sdk/overlays/framework/orientation_locker.h"
#include "sdk/overlays/framework/overlay_components.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "sdk/overlays/framework/screen_keyboard_animator.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/overlays/support/support_windows.h"
#include "sdk/promo/promo.h"
#include "sdk/sdk_steps.h"
#include "sdk/support/support.h"

// Their names are everyday words, so they go by the whole name: <QuillonSDK.MainWindow>.
static void AddOverlayClasses() {
    using namespace QuillonSDK;
    // The text is written out on each line and does not follow the C++ name, so renaming a class
    // leaves its registered name as it was.
    Classes::Add<LocalizationAsset>("LocalizationAsset");
    // What both overlays are made of.
    Classes::Add<Window>("QuillonSDK.Window");
    Classes::Add<CanvasWindow>("QuillonSDK.CanvasWindow");
    Classes::Add<WindowAnimatorController>("QuillonSDK.WindowAnimatorController");
    Classes::Add<ScreenKeyboardAnimator>("QuillonSDK.ScreenKeyboardAnimator");
    Classes::Add<GroupSwitcher>("QuillonSDK.GroupSwitcher");
    // From here to UiTextLocalizer the names are bare. Add is given no prefix of its own, so a
    // prefix counts only where the text spells it out.
    Classes::Add<PreBuildSettings>("PreBuildSettings");
    Classes::Add<ScreenSizeEventManager>("ScreenSizeEventManager");
    Classes::Add<ScrollRectNested>("ScrollRectNested");
    Classes::Add<UiTextLocalizer>("UiTextLocalizer");
    Classes::Add<HyperlinkText>("QuillonSDK.HyperlinkText");
    Classes::Add<ActionText>("QuillonSDK.ActionText");
    // The help desk's.
    Classes::Add<ActionTextHelper>("QuillonSDK.ActionTextHelper");
    Classes::Add<BaseSupportHeaderWindow>("QuillonSDK.BaseSupportHeaderWindow");
    Classes::Add<FaqHeaderWindow>("QuillonSDK.FaqHeaderWindow");
    Classes::Add<FaqListWindow>("QuillonSDK.FaqListWindow");
    Classes::Add<FaqLoadingWindow>("QuillonSDK.FaqLoadingWindow");
    Classes::Add<ImagesScrollHelper>("QuillonSDK.ImagesScrollHelper");
    Classes::Add<ImageWindow>("QuillonSDK.ImageWindow");
    Classes::Add<InputFieldManager>("QuillonSDK.InputFieldManager");
    Classes::Add<MessageButton>("QuillonSDK.MessageButton");
    Classes::Add<NotificationWindow>("QuillonSDK.NotificationWindow");
    Classes::Add<QuestionWindow>("QuillonSDK.QuestionWindow");
    Classes::Add<SupportButton>("QuillonSDK.SupportButton");
    Classes::Add<TextManager>("QuillonSDK.TextManager");
    Classes::Add<TicketButton>("QuillonSDK.TicketButton");
    Classes::Add<TicketConfirmWindow>("QuillonSDK.TicketConfirmWindow");
    // TicketFormState keeps a Ref to this window, and TicketState one to TicketWindow.
    Classes::Add<TicketFormWindow>("QuillonSDK.TicketFormWindow");
    Classes::Add<TicketHeaderWindow>("QuillonSDK.TicketHeaderWindow");
    Classes::Add<TicketsListWindow>("QuillonSDK.TicketsListWindow");
    Classes::Add<TicketWindow>("QuillonSDK.TicketWindow");
    Classes::Add<TopicWindow>("QuillonSDK.TopicWindow");
    // The account's.
    Classes::Add<AccountSelectionWindow>("QuillonSDK.AccountSelectionWindow");
    // The journey steps find several of these by C++ type, among them AccountView, CodeLetter and
    // MainWindow, and not by the text given here.
    Classes::Add<AccountView>("QuillonSDK.AccountView");
    Classes::Add<ApplicationIconView>("QuillonSDK.ApplicationIconView");
    Classes::Add<ApplicationView>("QuillonSDK.ApplicationView");
    Classes::Add<AuthButtonView>("QuillonSDK.AuthButtonView");
    Classes::Add<AuthView>("QuillonSDK.AuthView");
    Classes::Add<ButtonView>("QuillonSDK.ButtonView");
    Classes::Add<ButtonWithCooldown>("QuillonSDK.ButtonWithCooldown");
    Classes::Add<CodeEnteringWindow>("QuillonSDK.CodeEnteringWindow");
    Classes::Add<CodeInputField>("QuillonSDK.CodeInputField");
    Classes::Add<CodeLetter>("QuillonSDK.CodeLetter");
    Classes::Add<EmailInputField>("QuillonSDK.EmailInputField");
    Classes::Add<EmailOrFacebookWindow>("QuillonSDK.EmailOrFacebookWindow");
    Classes::Add<ErrorWindow>("QuillonSDK.ErrorWindow");
    Classes::Add<HeaderLogo>("QuillonSDK.HeaderLogo");
    Classes::Add<HeaderWindow>("QuillonSDK.HeaderWindow");
    Classes::Add<LoginWithEmailWindow>("QuillonSDK.LoginWithEmailWindow");
    Classes::Add<MainWindow>("QuillonSDK.MainWindow");
    Classes::Add<NoConnectionWindow>("QuillonSDK.NoConnectionWindow");
    Classes::Add<ServiceButtonView>("QuillonSDK.ServiceButtonView");
    Classes::Add<SettingsWindow>("QuillonSDK.SettingsWindow");
    Classes::Add<SignOutWindow>("QuillonSDK.SignOutWindow");
    Classes::Add<SuccessfulConnectionWindow>("QuillonSDK.SuccessfulConnectionWindow");
    Classes::Add<SyncAccountWindow>("QuillonSDK.SyncAccountWindow");
}

// The account's windows see to that themselves.
static void BringGarden(const std::string& token, const std::string& email, Action<bool> ready) {
    // Static, so it outlives this call and the answer can use it without capturing it. Every call
    // shares the one exchange.
    static GardenExchange exchange;
    // Taken before the fetch and released in the answer, so it spans the whole wait. It is shared
    // because the callback has to keep it alive after this function returns.
    const auto savesWait = MakeShared<Hold>(Save()->SaveTogether());
    exchange.Fetch(token, email, [savesWait, ready](bool isHere) {
        // The caller hears the result before the garden is entered, and hears false when none
        // came.
        ready(isHere);
        // Enter is tried only when the garden is here. With isHere false the hold is just
        // released; with Enter true nothing follows the release; with Enter false the account data
        // is updated instead.
        const bool goesElsewhere = isHere && exchange.Enter();
        // Comes after Enter, so the hold still covers it, and on every path, so a failed fetch
        // does not keep it.
        savesWait->Release();
        if (isHere && !goesElsewhere) GameServer::Instance().UpdateAccountData({});
    });
}

// What the maker's services can do and no window asks for. Whatever comes of it stands in the log.
static void AddSleepingServices() {
    // When Asleep is not listed, bringGarden keeps whatever value it had.
    if (Asleep::isListed) QuillonSDK::AccountOperation::bringGarden = BringGarden;
    using namespace QuillonSDK;
    // Static, as is onAccount, so that the lambdas below can use both without capturing them, even
    // when an answer comes long after this function has ended.
    static const auto tell = [](const char* what, int result) {
        Log::Info(engine::Format("{0}: result {1}", what, result));
    };
    static const Action<QuillonIdResult> onAccount([](const QuillonIdResult& r) { tell("Account", int(r.type)); });
    Asleep::Add("Promo code FROG", [] {
        // The number is the position in PromoResultType: an invalid code logs "Promo code: result
        // 2", and trying it with no account logs result 6.
        Promo::UsePromoCode("FROG", PromoCallback([](const PromoResult& r) { tell("Promo code", int(r.type)); }));
    });
    Asleep::Add("Account from a shared token", [] {
        // With nobody signed in this does nothing and logs nothing.
        if (const auto& account = QuillonId::CurrentAccount()) QuillonId::RestoreAccount(account->Token(), onAccount);
    });
    Asleep::Add("Sign in over the fence at once", [] { QuillonId::FastFacebookAuth("tester", onAccount); });
    Asleep::Add("Link the fence to the account", [] { QuillonId::LinkFacebook("tester", onAccount); });
    Asleep::Add("Link the prize shelf to the account", [] { QuillonId::LinkGooglePlay("tester", onAccount); });
    // Handed over as a plain function, so no result line is written for it here.
    Asleep::Add("A new letter to Finch", &Support::ShowCreateTicket);
    // The schema is built when the entry is run, not when it is added.
    Asleep::Add("Schema of the adverts' rules", [] { Log::Info(JsonSchemaGenerator::GetSchema<AdvertisingConfig>()); });
}

void AddSdkClasses() {
    AddOverlayClasses();
    AddSleepingServices();
    Classes::Add<QuillonIdEventItem>("QuillonIdEventItem");
    Classes::Add<UIQuillonIdSpecialEventIcon>("UIQuillonIdSpecialEventIcon");
    Classes::Add<QuillonAdUnit>("QuillonAdUnit");
    Classes::Add<QuillonConfigManager>("QuillonConfigManager");
    // Written with its namespace because this function has no using directive, yet registered
    // under the bare name.
    Classes::Add<QuillonSDK::CoreInteractor>("CoreInteractor");
    Classes::Add<QuillonSDK::QuillonSettings>("QuillonSettings");
    AddSdkSteps();
}
