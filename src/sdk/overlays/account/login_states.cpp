/*
 * These states run the sign-in overlay: each reacts to the clicks of its window, sends requests to
 * the server and moves on by Transition. An address goes to the server, whose answer becomes an
 * AuthCodeRequest that is saved and handed to the state for the digits; an accepted code starts a
 * SwitchAccountOperation, and its approval leads to the success window. Handlers that reach the
 * server or leave a login window first ask IsAsyncOperationInProgress, so a second click does
 * nothing while an answer is awaited. Listeners are added with Visit() and belong to one stay in
 * the state.
 */
#include "sdk/overlays/account/login_states.h"

#include "engine/text/unicode.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/overlays/account/profile_states.h"

namespace QuillonSDK {

// ---- Address or social login

void EmailOrFacebookWindowState::OnEnterState(OverlayController& controller) {
    SocialLoginState::OnEnterState(controller);
    HideEmail();
}

void EmailOrFacebookWindowState::OnWindowOpen() {
    window->ConnectViaEmailButtonClickEvent().Add(Visit(), [this] { OnConnectViaEmailButtonClick(); });
    window->SayWhatHappens(overlayController->keepsGarden, overlayController->guestHasGarden);
    OfferSocialLogins();
}

// While a login is on its way the click is dropped, so the state isn't left in the middle of it.
void EmailOrFacebookWindowState::OnBackButtonClick() {
    if (!IsAsyncOperationInProgress()) Transition(MakeShared<AccountSelectionWindowState>());
}

void EmailOrFacebookWindowState::OnConnectViaEmailButtonClick() {
    if (IsAsyncOperationInProgress()) return;
    Transition(MakeShared<LoginWithEmailWindowState>());
    Analytics().OnConnectWindowAction("email");
}

// The social login is known but no account has it, so the player is asked for an address. The
// empty string leaves the field unfilled, and the token travels on to be sent with that address.
void EmailOrFacebookWindowState::ServiceNotLinked(const AuthLinkToken& linkToken) {
    Transition(MakeShared<LoginWithEmailWindowState>("", linkToken));
}

// ---- The address

void LoginWithEmailWindowState::OnEnterState(OverlayController& controller) {
    SocialLoginState::OnEnterState(controller);
    HideEmail();
}

void LoginWithEmailWindowState::OnWindowOpen() {
    window->CancelButtonClickEvent().Add(Visit(), [this] { OnBackButtonClick(); });
    window->SubmitEmailButtonClickEvent.Add(Visit(),
                                            [this](const std::string& email) { OnSubmitEmailButtonClick(email); });
    // Only filled when the player comes back from the digits, so he needn't type the address
    // again. Opening the window has emptied the field.
    if (!initialEmail.empty()) window->UpdateEmail(initialEmail);
    window->UpdateLinkTokenErrorStatus(linkToken);
    if (IsSocialLoginAvailable()) {
        // Without a guest's garden the hint that the window chose when it opened stays. With one,
        // whoever is coming back reads the same hint as whoever keeps his garden.
        if (overlayController->guestHasGarden)
            window->SayWhatHappens(overlayController->keepsGarden || overlayController->isComingBack);
        OfferSocialLogins();
    } else {
        window->AuthView()->UpdateVisibility(false);
    }
    // Comes last, since the window looks at whether the view of the social logins is active, and
    // the branches above settle that.
    window->UpdateBackButtonVisibility(IsBackButtonVisible());
}

bool LoginWithEmailWindowState::IsBackButtonVisible() const {
    return overlayController->ShouldLoginScreenBeSplitted() || overlayController->IsAccountSelectionScreenAvailable();
}

// Goes to the split login screen if there is one, else to the choice of accounts.
// IsBackButtonVisible asks for the same two places, so a visible button leads somewhere.
void LoginWithEmailWindowState::OnBackButtonClick() {
    if (IsAsyncOperationInProgress()) return;
    // Going back gives up the social login for which the address was asked, so that service is
    // signed out too.
    if (linkToken)
        if (const auto controller = overlayController->GetLoginServiceControllerByType(linkToken->serviceType))
            controller->SignOut();
    if (overlayController->ShouldLoginScreenBeSplitted())
        Transition(MakeShared<EmailOrFacebookWindowState>());
    else
        Transition(MakeShared<AccountSelectionWindowState>());
}

// Here the address is being asked for already, so the window stays and only changes its title. The
// token is kept for the next submit and replaces an earlier one.
void LoginWithEmailWindowState::ServiceNotLinked(const AuthLinkToken& newLinkToken) {
    linkToken = newLinkToken;
    window->UpdateLinkTokenErrorStatus(linkToken);
}

void LoginWithEmailWindowState::OnSubmitEmailButtonClick(const std::string& typed) {
    if (IsAsyncOperationInProgress()) return;
    window->StartEmailSubmitLoading();
    // Holds the window itself and not this state, so the loader can be taken away whatever has
    // become of the state.
    StartAsyncOperation([shown = window] { shown->FinishEmailSubmitLoading(); });
    const std::string email = engine::ToLower(typed);
    // May be null when no account was there before; then an empty token is sent.
    const Shared<Account>& previous = overlayController->PreOpenningAccount;
    const auto request = Service().Server()->Auth(email, linkToken ? linkToken->value : "",
                                                  previous ? previous->Token() : "", !overlayController->keepsGarden);
    const auto onAnswer = [this, email](const ServerResponse<AuthResponseData>& response) {
        OnSubmitEmailCompleted(email, response);
    };
    overlayController->CreateServerRequestController(request, "auth", "email").ResultPromise->Done({Visit(), onAnswer});
    Analytics().OnConnectWindowAction("submitEmail");
}

void LoginWithEmailWindowState::OnSubmitEmailCompleted(const std::string& email,
                                                       const ServerResponse<AuthResponseData>& response) {
    // Before anything else, so that the window can be used again whether an error follows or the
    // digits.
    StopCurrentAsyncOperation();
    if (response.IsTooEarlyResendError()) // other errors were told already
        overlayController->CurrentOverlay->OpenErrorWindow(*response.internalClientError, {});
    if (response.isError) return;
    AuthCodeRequest request(email, response.data.requestId, linkToken, response.data.resendTime);
    request.digits = response.data.digits;
    request.byHost = response.data.byHost;
    // The same value that went out with Auth, kept with the request so that both steps agree on
    // it.
    request.ownGarden = !overlayController->keepsGarden;
    // Stays in local storage until GiveUpCode or an approved sign-in removes it.
    LocalStorage().SaveCodeRequest(request.ToSavedCodeRequest());
    TransitionToCodeEnteringState(request);
}

void LoginWithEmailWindowState::TransitionToCodeEnteringState(AuthCodeRequest request) {
    Transition(MakeShared<CodeEnteringWindowState>(std::move(request)));
}

// ---- The digits

void CodeEnteringWindowState::OnWindowOpen() {
    window->CancelButtonClickEvent().Add(Visit(), [this] { OnBackButtonClick(); });
    window->SubmitCodeButtonClickEvent.Add(Visit(), [this](int64_t code) { OnSubmitCodeButtonClick(code); });
    window->ResendCodeButtonClickEvent().Add(Visit(), [this] { OnResendCodeButtonClick(); });
    window->UpdateEmail(authCodeRequest.email, authCodeRequest.byHost);
    // The window draws as many stamps as the server has asked for, between 6 and 18.
    window->SetLength(size_t(authCodeRequest.digits));
    StartCodeResendCooldown();
}

// Runs when the window opens and after each resend. A resendTime of 25 gives 25 seconds; 0 or less
// gives the default of 60.
void CodeEnteringWindowState::StartCodeResendCooldown() {
    const int64_t seconds = authCodeRequest.resendTime;
    window->SetCodeResendCooldown(seconds > 0 ? seconds : DEFAULT_RESEND_CODE_COOLDOWN);
}

void CodeEnteringWindowState::OnBackButtonClick() {
    if (!IsAsyncOperationInProgress()) GiveUpCode();
}

// Both the back button and an expired code end here. The window before gets the address and the
// token back, and the saved request goes, since its digits are no longer of use.
void CodeEnteringWindowState::GiveUpCode() {
    TranistionToPreviousWindowState();
    LocalStorage().RemoveCodeRequest();
}

void CodeEnteringWindowState::TranistionToPreviousWindowState() {
    Transition(MakeShared<LoginWithEmailWindowState>(authCodeRequest.email, authCodeRequest.linkToken));
}

void CodeEnteringWindowState::TransitionToSuccessWindow() { Transition(MakeShared<SuccessfulConnectionWindowState>()); }

void CodeEnteringWindowState::OnSubmitCodeButtonClick(int64_t code) {
    if (IsAsyncOperationInProgress()) return;
    window->StartCodeSubmitLoading();
    StartAsyncOperation([shown = window] { shown->FinishCodeSubmitLoading(); });
    const auto request = Service().Server()->SubmitCode(authCodeRequest.requestId, code,
                                                        overlayController->IsTwoStepRegistrationEnabled());
    const auto onAnswer = [this](const ServerResponse<UserResponseData>& response) {
        OnSubmitCodeRequestCompleted(response);
    };
    overlayController->CreateServerRequestController(request, "submitCode").ResultPromise->Done({Visit(), onAnswer});
    Analytics().OnConnectWindowAction("submitCode");
}

void CodeEnteringWindowState::OnSubmitCodeRequestCompleted(const ServerResponse<UserResponseData>& response) {
    const auto report = [this](bool success) { Analytics().OnSignInCompleted("email", success); };
    if (response.isError) {
        StopCurrentAsyncOperation();
        // An expired code can't be saved by typing it again, so the player goes back to the
        // address. After other answers he stays here.
        if (response.IsCodeExpiredError())
            GiveUpCode();
        else if (response.internalClientError) // without a connection the digits may be right
            window->ClearCode();
        return report(false);
    }
    // It may go on when the player is asked something in a window of its own, so it doesn't end with this visit.
    const auto operation = SwitchAccountOperation::Start(*overlayController, response.data);
    // After a good answer the loader goes on through the switch of accounts, and only this promise
    // ends it.
    operation->LoadingPromise->Done({this, [this] { StopCurrentAsyncOperation(); }});
    // Only an approved switch counts as a sign-in, so the saved request is kept until now.
    operation->ApprovePromise->Done({this, [this, report] {
                                         TransitionToSuccessWindow();
                                         LocalStorage().RemoveCodeRequest();
                                         report(true);
                                     }});
    // The player has refused the other garden: he is back at the digits, and the saved request
    // stays.
    operation->RejectPromise->Done({this, [this, report] {
                                        ReturnToCurrentState();
                                        report(false);
                                    }});
    operation->ErrorPromise->Done({this, [report] { report(false); }});
}

void CodeEnteringWindowState::OnResendCodeButtonClick() {
    if (IsAsyncOperationInProgress()) return;
    window->StartCodeResendLoading();
    StartAsyncOperation([shown = window] { shown->FinishCodeResendLoading(); });
    const auto request = Service().Server()->ResendCode(authCodeRequest.requestId);
    const auto onAnswer = [this](const ServerResponse<QuillonIdServer::Anything>& response) {
        OnResendCodeCompleted(response);
    };
    overlayController->CreateServerRequestController(request, "resendCode").ResultPromise->Done({Visit(), onAnswer});
}

void CodeEnteringWindowState::OnResendCodeCompleted(const ServerOutcome& outcome) {
    StopCurrentAsyncOperation();
    // An answer that it was too early starts the countdown as well, since the player has to wait
    // either way. After other errors the button stays as it was and can be pressed again.
    if (!outcome.isError || outcome.IsTooEarlyResendError()) StartCodeResendCooldown();
    if (outcome.IsCodeExpiredError()) GiveUpCode();
}

// ---- The end

void SuccessfulConnectionWindowState::OnEnterState(OverlayController& controller) {
    WindowState::OnEnterState(controller);
    // Reads whichever account the service holds on entering, so the switch must be done before
    // this state is shown.
    UpdateEmail(Service().Account()->internalAccount.email);
}

void SuccessfulConnectionWindowState::OnWindowOpen() {
    window->AcceptButtonClickEvent().Add(Visit(), [this] { OnAcceptButtonClick(); });
    // The same window serves two ends: all other devices were signed out, or somebody has signed
    // in.
    if (hasLockedOut)
        window->SayWhoIsOut();
    else
        window->SayWhereOneIs(overlayController->HasLeftGuest(), overlayController->guestHasGarden);
}

void SuccessfulConnectionWindowState::OnAcceptButtonClick() { TransitionToMainWindow(); }

// Both buttons only answer the promise and the state moves nowhere by itself; whoever made it
// decides what follows.
void SyncAccountWindowState::OnWindowOpen() {
    window->ApproveButtonClickEvent().Add(Visit(), [this] { ApprovePromise->Resolve(true); });
    window->RejectButtonClickEvent().Add(Visit(), [this] { ApprovePromise->Resolve(false); });
    window->SetSyncAccountData(syncAccountData);
}

// This and the next two overrides keep the player among the FastAuth states. Without them he would
// land in the ordinary windows, with their social logins and their way back.
void FastAuthLoginWithEmailWindowState::TransitionToCodeEnteringState(AuthCodeRequest request) {
    Transition(MakeShared<FastAuthCodeEnteringWindowState>(std::move(request)));
}

void FastAuthCodeEnteringWindowState::TransitionToSuccessWindow() {
    Transition(MakeShared<FastAuthSuccessfulConnectionWindowState>());
}

void FastAuthCodeEnteringWindowState::TranistionToPreviousWindowState() {
    Transition(MakeShared<FastAuthLoginWithEmailWindowState>(authCodeRequest.email, authCodeRequest.linkToken));
}

} // namespace QuillonSDK
