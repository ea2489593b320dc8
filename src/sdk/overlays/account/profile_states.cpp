/*
 * Runs the windows for an account: its games, its social logins, signing out and choosing who
 * plays. When its window opens, a state subscribes to the window's events and fills it from the
 * account held by the service. A click that needs the server starts an async operation with a
 * cleanup that takes the loader away, and further clicks are refused while it runs. The main
 * window leads to the settings and to signing out, and from there to the choice of accounts. That
 * choice passes its outcome to the login states through keepsGarden and isComingBack on the
 * overlay controller.
 */
#include "sdk/overlays/account/profile_states.h"

#include "data/language/language.h"
#include "engine/text/unicode.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/account/switch_account_operation.h"
#include "sdk/account/user_apps_service.h"
#include "sdk/overlays/account/coming_home.h"
#include "sdk/overlays/account/login_states.h"

namespace QuillonSDK {

// ---- The account

void MainWindowState::OnEnterState(OverlayController& controller) {
    WindowState::OnEnterState(controller);
    UpdateEmail(Service().Account()->internalAccount.email);
}

// Shows the running game first, then the other applications of the account. The window hands back
// no more than an id from its buttons, so OnAppButtonClick looks the application up again.
void MainWindowState::OnWindowOpen() {
    window->SettingsButtonClickEvent.Add(Visit(), [this] {
        Transition(MakeShared<SettingsWindowState>());
        Analytics().OnWindowClickAction(AnalyticsWindowType::ProfileWindow, "settings", "");
    });
    window->SignOutButtonClickEvent.Add(Visit(), [this] {
        Transition(MakeShared<SignOutWindowState>());
        Analytics().OnWindowClickAction(AnalyticsWindowType::ProfileWindow, "KAV_off", "");
    });
    // Both buttons end in the same handler; the second argument only tells analytics which of them
    // was pressed.
    window->OpenAppButtonClickEvent.Add(Visit(), [this](int16_t id) { OnAppButtonClick(id, "play"); });
    window->InstallButtonClickEvent.Add(Visit(), [this](int16_t id) { OnAppButtonClick(id, "install"); });

    const SavedList<UserApplicationData>& apps = Service().Account()->internalAccount.applications;
    const UserApplicationData* const thisOne = FindItem(apps, &UserApplicationData::id, Service().ApplicationId());
    // An account that doesn't list it yet is here all the same.
    UserApplicationData here = thisOne ? *thisOne : UserApplicationData();
    // This changes a copy, so the title stored in the account stays as it was. The name comes from
    // the game's own texts and is there even when the account has no entry for this game.
    here.title = Language::Get("Game.Name", "Predefined");
    window->AddToMyApps(here, ApplicationType::Current);
    // This has to follow the line that adds the current game: the hint is written to views that
    // already exist, and on the first opening there are none before it.
    window->SayHowItIsKept(overlayController->HasLeftGuest() && overlayController->guestHasGarden);
    // The list itself may be missing, not just empty. The current game has been added by now, so
    // the window still shows one row.
    if (!apps) return;
    for (const UserApplicationData& app : *apps) {
        // The running game is in the window already as the current one and would appear twice
        // without this.
        if (app.id == Service().ApplicationId()) continue;
        // Two independent questions are settled here: whether the game is on the device picks the
        // look of the row, while isRegistered picks the group it goes into. A registered game that
        // isn't installed lands among the player's own games with the not-installed look.
        const ApplicationType type = Service().UserAppsService()->IsAppInstalled(app) ? ApplicationType::Installed
                                                                                      : ApplicationType::NotInstalled;
        if (app.isRegistered)
            window->AddToMyApps(app, type);
        else
            window->AddToOtherApps(app, type);
    }
}

void MainWindowState::OnAppButtonClick(int16_t appId, const char* trigger) {
    const auto* const app =
        FindItem(Service().Account()->internalAccount.applications, &UserApplicationData::id, appId);
    // An id that the account doesn't list is ignored, and then no click is reported either.
    if (!app) return;
    Service().UserAppsService()->OpenApp(*app);
    Analytics().OnWindowClickAction(AnalyticsWindowType::ProfileWindow, trigger, app->title);
}

// ---- Social logins

void SettingsWindowState::OnWindowOpen() {
    window->LinkServiceButtonClickEvent.Add(Visit(),
                                            [this](const std::string& type) { OnLinkServiceButtonClick(type); });
    window->UnlinkServiceButtonClickEvent.Add(
        Visit(), [this](const UserServiceData& service) { OnUnlinkServiceButtonClick(service); });
    // The supported types decide which buttons appear, and the account's links decide which of
    // those show a linked login.
    window->UpdateServices(Service().Account()->internalAccount.links, overlayController->GetSupportedLoginServices());
}

void SettingsWindowState::OnBackButtonClick() {
    // Going back waits for a running link or unlink, whose answer still has to update this window.
    if (!IsAsyncOperationInProgress()) TransitionToMainWindow();
}

// Linking takes two steps: the login service gives a token, then OnLinkTokenReceived sends it to
// the server. One async operation spans both, so the loader stays on between them.
void SettingsWindowState::OnLinkServiceButtonClick(const std::string& serviceType) {
    if (IsAsyncOperationInProgress()) return;
    Analytics().OnLinkClickAction(serviceType);
    window->StartLinkLoading(serviceType);
    // The cleanup holds its own reference to the window and a copy of the type, so it needs
    // nothing from this state when it runs.
    StartAsyncOperation([shown = window, serviceType] { shown->FinishLinkLoading(serviceType); });
    const auto onToken = [this, serviceType](const SocialTokenResponse& response) {
        OnLinkTokenReceived(serviceType, response);
    };
    overlayController->GetLoginServiceControllerByType(serviceType)->GetLinkToken()->Done({Visit(), onToken});
}

void SettingsWindowState::OnLinkTokenReceived(const std::string& serviceType, const SocialTokenResponse& response) {
    AnalyticsExtensions::Track(response, Analytics(), "link", serviceType);
    // Without a token there is nothing to send. The operation is ended here because the step that
    // normally ends it won't be reached.
    if (response.status != SocialTokenResponseStatus::Success) {
        StopCurrentAsyncOperation();
        return Analytics().OnLinkCompleted(serviceType, false);
    }
    const auto controller = overlayController->GetLoginServiceControllerByType(serviceType);
    const auto request =
        overlayController->CreateServerRequestController(controller->LinkService(response.token), "link", serviceType);
    // When the request fails, the login service is signed out again, so it doesn't stay signed in
    // to a login that the account didn't get. This handler holds the controller itself and isn't
    // tied to the visit.
    request.ErrorPromise->Done([controller] { controller->SignOut(); });
    const auto onAnswer = [this, serviceType](const ServerResponse<UserServiceData>& answer) {
        OnLinkServiceRequestCompleted(serviceType, answer);
    };
    request.ResultPromise->Done({Visit(), onAnswer});
}

void SettingsWindowState::OnLinkServiceRequestCompleted(const std::string& serviceType,
                                                        const ServerResponse<UserServiceData>& response) {
    // Stopped before AddService, because FinishLinkLoading looks for the button of this type that
    // has no service yet, and AddService gives it one.
    StopCurrentAsyncOperation();
    Analytics().OnLinkCompleted(serviceType, !response.isError);
    if (response.IsTokenExpiredError()) return ProcessExpiredTokenCase();
    if (response.isError) return;
    // The account is updated before the window, so a later UpdateServices builds its buttons from
    // a list that has the new link.
    Service().AddServiceToAccount(response.data);
    window->AddService(response.data);
}

void SettingsWindowState::OnUnlinkServiceButtonClick(const UserServiceData& service) {
    if (IsAsyncOperationInProgress()) return;
    Analytics().OnUnlinkClickAction(service.type);
    window->StartUnlinkLoading(service);
    // The service is copied here and into the answer handler below. The reference belongs to
    // whoever raised the event, and the button's own data is cleared or reused once the service is
    // removed.
    StartAsyncOperation([shown = window, service] { shown->FinishUnlinkLoading(service); });
    const auto controller = overlayController->GetLoginServiceControllerByType(service.type);
    const auto onAnswer = [this, service](const ServerResponse<QuillonIdServer::Anything>& answer) {
        OnUnlinkServiceRequestCompleted(service, answer);
    };
    overlayController->CreateServerRequestController(controller->UnlinkService(service.id), "unlink", service.type)
        .ResultPromise->Done({Visit(), onAnswer});
}

void SettingsWindowState::OnUnlinkServiceRequestCompleted(const UserServiceData& service,
                                                          const ServerOutcome& outcome) {
    // Stopped while the button still carries the service: FinishUnlinkLoading finds it by type and
    // id, and after RemoveService it would find nothing.
    StopCurrentAsyncOperation();
    Analytics().OnUnlinkCompleted(service.type, !outcome.isError);
    if (outcome.IsTokenExpiredError()) return ProcessExpiredTokenCase();
    if (outcome.isError) return;
    // Both type and id must match, as an account may have several links of one type and the others
    // have to stay.
    std::erase_if(*Service().Account()->internalAccount.links,
                  [&](const UserServiceData& link) { return link.type == service.type && link.id == service.id; });
    // The list was edited in place, so it has to be saved by hand, or the removed link would be
    // back when the stored account is read again.
    Service().SaveAccountToLocalStorage();
    window->RemoveService(service);
    overlayController->GetLoginServiceControllerByType(service.type)->SignOut();
}

// ---- Leaving

void SignOutWindowState::OnEnterState(OverlayController& controller) {
    WindowState::OnEnterState(controller);
    UpdateEmail(Service().Account()->internalAccount.email);
}

void SignOutWindowState::OnWindowOpen() {
    window->CancelButtonClickEvent().Add(Visit(), [this] { OnBackButtonClick(); });
    window->SwitchAccountButtonClickEvent().Add(Visit(), [this] { OnSwitchAccountButtonClick(); });
    window->LockOutButtonClickEvent().Add(Visit(), [this] { OnLockOutButtonClick(); });
    window->UpdateEmail(Service().Account()->internalAccount.email);
}

void SignOutWindowState::OnBackButtonClick() {
    if (!IsAsyncOperationInProgress()) TransitionToMainWindow();
}

// Asks nothing of the server. The current email is saved with its token, so that this account can
// be chosen from the list later, once another one is current; while it is current, the list leaves
// it out.
void SignOutWindowState::OnSwitchAccountButtonClick() {
    LocalStorage().AddSavedEmail(Service().Account()->internalAccount.email, Service().Account()->Token());
    Transition(MakeShared<AccountSelectionWindowState>());
}

// It signs out everywhere, here too, and comes back here at once.
void SignOutWindowState::OnLockOutButtonClick() {
    // The order matters: IsSure remembers that it was asked, so a click during a running request
    // must not reach it. The first click changes the caption and stops here, the second one goes
    // on.
    if (IsAsyncOperationInProgress() || !window->IsSure()) return;
    // There is no loader to take away, hence the empty cleanup. The operation still has to be
    // started, as it blocks the back button and a second request.
    StartAsyncOperation([] {});
    const auto onAnswer = [this](const ServerResponse<LogOutResponseData>& response) {
        StopCurrentAsyncOperation();
        if (response.IsTokenExpiredError()) return ProcessExpiredTokenCase();
        if (response.isError) return;
        // The recovery token takes the place of the old one twice, in the saved emails and in the
        // account. With just one of them changed, either this session or a later choice from the
        // list would go on with the old token.
        LocalStorage().AddSavedEmail(Service().Account()->internalAccount.email, response.data.recoveryToken);
        Service().UpdateToken(response.data.recoveryToken);
        Service().Account()->internalAccount.links = {}; // the devices that were locked out had these links, too
        Service().SaveAccountToLocalStorage();
        Transition(MakeShared<SuccessfulConnectionWindowState>(true));
    };
    overlayController->CreateServerRequestController(Service().Server()->LogOut(true), "signOut")
        .ResultPromise->Done({Visit(), onAnswer});
}

// ---- Who plays here

void AccountSelectionWindowState::OnEnterState(OverlayController& controller) {
    WindowState::OnEnterState(controller);
    HideEmail();
}

void AccountSelectionWindowState::OnWindowOpen() {
    window->SelectAccountButtonClickEvent.Add(Visit(), [this](const std::string& e) { OnSelectAccountButtonClick(e); });
    window->RemoveAccountButtonClickEvent.Add(Visit(), [this](const std::string& e) { OnRemoveAccountButtonClick(e); });
    // Connecting another account leaves keepsGarden false, as set on opening; the handler below
    // differs in setting it first.
    window->ConnectAccountButtonClickEvent().Add(Visit(), [this] {
        if (!IsAsyncOperationInProgress()) TransitionToLoginState();
    });
    window->KeepGardenButtonClickEvent().Add(Visit(), [this] {
        if (IsAsyncOperationInProgress()) return;
        // Set before the transition, so the login states find it in place. Opening this window
        // again clears it, and a choice that was given up doesn't last.
        overlayController->keepsGarden = true;
        TransitionToLoginState();
    });
    window->PlayGuestButtonClickEvent().Add(Visit(), [this] { OnPlayGuestButtonClick(); });
    window->SetCurrentAccount(Service().Account());
    // The guest's garden is mentioned to registered players alone; for a guest it would be the one
    // being played.
    window->SayWhoIsHere(IsRegistered() && LocalStorage().HasGuestGarden());
    overlayController->keepsGarden = false; // another account brings its own garden
    overlayController->isComingBack = false;
    // Saved emails are compared with the current one in lower case, so an address that was typed
    // with other capitals isn't offered as a second account. Without an account the current email
    // is empty, and every saved address that isn't empty is listed.
    for (int i = 0; i < LocalStorage().GetSavedEmailsCount(); ++i)
        if (const std::string& email = LocalStorage().GetSavedEmail(i); engine::ToLower(email) != CurrentEmail())
            window->AddSavedAccount(email);
}

std::string AccountSelectionWindowState::CurrentEmail() const {
    return Service().Account() ? engine::ToLower(Service().Account()->internalAccount.email) : "";
}

void AccountSelectionWindowState::OnBackButtonClick() {
    // Back leads to the sign-out window, which is about a registered account, so without one there
    // is no way back from here.
    if (IsRegistered() && !IsAsyncOperationInProgress()) Transition(MakeShared<SignOutWindowState>());
}

// Three ways on: the current account goes straight to the main window, an account without a saved
// token has to log in by email, and one with a token is asked for from the server.
void AccountSelectionWindowState::OnSelectAccountButtonClick(const std::string& email) {
    if (IsAsyncOperationInProgress()) return;
    if (engine::ToLower(email) == CurrentEmail()) return TransitionToMainWindow();
    // Looked up with the email as it was saved, not in lower case; the lower-case form serves the
    // comparison above.
    const std::string token = LocalStorage().GetSavedEmailToken(email);
    if (token.empty()) return ComeBackByDigits(email); // another device has ended it
    window->StartAccountLoading(email);
    StartAsyncOperation([shown = window, email] { shown->FinishAccountLoading(email); });
    const auto request = Service().Server()->GetMyUser(token, true);
    const auto onUser = [this, email](const ServerResponse<UserResponseData>& response) {
        OnMyUserRequestCompleted(email, response);
    };
    overlayController->CreateServerRequestController(request, "account").ResultPromise->Done({Visit(), onUser});
}

void AccountSelectionWindowState::OnMyUserRequestCompleted(const std::string& email,
                                                           const ServerResponse<UserResponseData>& response) {
    // An expired token is useless, so the saved entry goes and the player logs in by email. After
    // other errors, such as a failed connection, the entry stays and can be tried again.
    if (response.isError) {
        StopCurrentAsyncOperation();
        if (!response.IsTokenExpiredError()) return;
        LocalStorage().RemoveSavedEmail(email);
        return ComeBackByDigits(email);
    }
    // The async operation isn't stopped here: it runs on into the switch, and clicks stay blocked
    // until LoadingPromise is done. Then the switch is either approved, which opens the main
    // window, or rejected, which brings this state back.
    const auto operation = SwitchAccountOperation::Start(*overlayController, response.data);
    operation->LoadingPromise->Done({this, [this] { StopCurrentAsyncOperation(); }});
    operation->ApprovePromise->Done({this, [this] { TransitionToMainWindow(); }});
    operation->RejectPromise->Done({this, [this] { ReturnToCurrentState(); }});
}

void AccountSelectionWindowState::ComeBackByDigits(const std::string& email) {
    // Marked before the transition, because the login state that follows shares this controller.
    overlayController->isComingBack = true;
    Transition(MakeShared<LoginWithEmailWindowState>(email));
}

void AccountSelectionWindowState::OnRemoveAccountButtonClick(const std::string& email) {
    if (IsAsyncOperationInProgress()) return;
    LocalStorage().RemoveSavedEmail(email);
    // Asked after the removal, so the answer already counts without this email. If the screen has
    // no more reason to be shown, the player goes to the login instead of facing an empty list.
    if (overlayController->IsAccountSelectionScreenAvailable())
        window->RemoveSavedAccount(email);
    else
        TransitionToLoginState();
}

// Leaves the registered account in two steps: the server signs it out and returns a recovery
// token, then SignOutOperation carries out the change on the device.
void AccountSelectionWindowState::OnPlayGuestButtonClick() {
    if (IsAsyncOperationInProgress()) return;
    window->StartGuestLoading();
    StartAsyncOperation([shown = window] { shown->FinishGuestLoading(); });
    const auto onAnswer = [this](const ServerResponse<LogOutResponseData>& response) {
        OnSignOutRequestCompleted(response);
    };
    // The guest token kept on this device goes along with the request.
    const auto request = Service().Server()->LogOut(false, LocalStorage().GetGuestToken());
    overlayController->CreateServerRequestController(request, "signOut").ResultPromise->Done({Visit(), onAnswer});
    Analytics().OnWindowClickAction(AnalyticsWindowType::LoginWindow, "KAV_off", "");
}

void AccountSelectionWindowState::OnSignOutRequestCompleted(const ServerResponse<LogOutResponseData>& response) {
    // Shared by the endings below, so that failure, approval, rejection and error each report a
    // result. The handlers keep their own copy, as they run after this method has returned.
    const auto report = [this](bool success) {
        Analytics().OnSignOutCompleted(AnalyticsWindowType::LoginWindow, success);
    };
    if (response.isError) {
        StopCurrentAsyncOperation();
        if (response.IsTokenExpiredError()) ProcessExpiredTokenCase();
        return report(false);
    }
    const std::string email = Service().Account()->internalAccount.email;
    // From now on only the recovery token opens it, should the player stay or come back.
    const std::string& token = response.data.recoveryToken;
    // Stored before the operation starts: if it is rejected, the player stays with this account
    // and needs the new token at once.
    LocalStorage().AddSavedEmail(email, token);
    Service().UpdateToken(token);
    const auto operation = SignOutOperation::Start(*overlayController, response.data);
    operation->LoadingPromise->Done({this, [this] { StopCurrentAsyncOperation(); }});
    operation->ApprovePromise->Done({this, [this, report] {
                                         // Noted before quitting, because this state has no later
                                         // chance to leave word of how the player left.
                                         ComingHome::said = ComingHome::Said::PlaysAsGuest;
                                         Quit();
                                         report(true);
                                     }});
    operation->RejectPromise->Done({this, [this, report] {
                                        ReturnToCurrentState();
                                        report(false);
                                    }});
    operation->ErrorPromise->Done({this, [report] { report(false); }});
}

} // namespace QuillonSDK
