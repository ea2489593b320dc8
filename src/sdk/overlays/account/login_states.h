/*
 * Declares the states of the sign-in overlay, one for each window: the choice between address and
 * social login, the address, the digits, the success and the comparison of two gardens. The two
 * that offer social logins share SocialLoginState, which owns the AuthController and hears from it
 * how the login went. The path through the states hangs on virtual methods, and the FastAuth
 * classes override these to run the same steps without social logins and to close the overlay at
 * the end.
 */
#pragma once
#include "sdk/account/auth_controller.h"
#include "sdk/account/switch_account_operation.h"
#include "sdk/overlays/account/overlay_state.h"

namespace QuillonSDK {

// A window with buttons for social logins.
template <class T> class SocialLoginState : public WindowState<T>, public IAuthControllerListener {
public:
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::LoginWindow; }
    // The controller is null if no social login was ever offered. It is only disabled here and not
    // destroyed, as it may still be at work.
    void OnExitState() override {
        if (authController) authController->Disable();
        WindowState<T>::OnExitState();
    }
    // T must have EnableButtons. The closure that ends the operation holds the window and not the
    // state, so the buttons come back even if the state is gone.
    void StartAuthLoading() override {
        this->window->EnableButtons(false);
        this->StartAsyncOperation([window = this->window] { window->EnableButtons(true); });
    }
    void FinishAuthLoading() override { this->StopCurrentAsyncOperation(); }
    // A social login goes straight to the main window; the success window belongs to the way by
    // digits.
    void AuthSuccess() override { this->TransitionToMainWindow(); }
    void SwitchRejected() override { this->ReturnToCurrentState(); }

protected:
    using WindowState<T>::WindowState;
    // Needs an open window, since the controller is built on its AuthView. It is made on the first
    // call and only enabled again on later ones.
    void OfferSocialLogins() {
        if (!authController)
            authController = std::make_unique<AuthController>(*this->overlayController, this->window->AuthView(), this);
        authController->Enable();
    }

private:
    std::unique_ptr<AuthController> authController; // it goes on for a moment when the state was left
};

class EmailOrFacebookWindowState : public SocialLoginState<EmailOrFacebookWindow> {
public:
    EmailOrFacebookWindowState() : SocialLoginState(ViewNames::EMAIL_OR_FB_CONNECTION) {}
    void OnEnterState(OverlayController& controller) override;
    // The choice of accounts is the only place to which this window goes back, so without it there
    // is no button.
    bool IsBackButtonVisible() const override { return overlayController->IsAccountSelectionScreenAvailable(); }
    void OnBackButtonClick() override;
    void ServiceNotLinked(const AuthLinkToken& linkToken) override;

protected:
    void OnWindowOpen() override;
    void OnConnectViaEmailButtonClick();
};

// Where the digits are to be sent. With a social login that belongs to nobody, the account will take that too.
class LoginWithEmailWindowState : public SocialLoginState<LoginWithEmailWindow> {
public:
    // Both may be left out. The address only fills the field, while the token is sent along with
    // whatever address is submitted.
    explicit LoginWithEmailWindowState(std::string email = {}, std::optional<AuthLinkToken> linkToken = {})
        : SocialLoginState(ViewNames::LOGIN_WITH_EMAIL), initialEmail(std::move(email)),
          linkToken(std::move(linkToken)) {}
    void OnEnterState(OverlayController& controller) override;
    bool IsBackButtonVisible() const override;
    void OnBackButtonClick() override;
    void ServiceNotLinked(const AuthLinkToken& linkToken) override;

protected:
    void OnWindowOpen() override;
    // On a split screen the social logins have had a window of their own before this one, so they
    // aren't offered again.
    virtual bool IsSocialLoginAvailable() const { return !overlayController->ShouldLoginScreenBeSplitted(); }
    virtual void TransitionToCodeEnteringState(AuthCodeRequest request);

private:
    void OnSubmitEmailButtonClick(const std::string& typed);
    void OnSubmitEmailCompleted(const std::string& email, const ServerResponse<AuthResponseData>& response);

    const std::string initialEmail;
    // Not const like the address: a social login tried in this very window may turn out to belong
    // to nobody and sets it.
    std::optional<AuthLinkToken> linkToken;
};

class CodeEnteringWindowState : public WindowState<CodeEnteringWindow> {
public:
    explicit CodeEnteringWindowState(AuthCodeRequest request)
        : WindowState(ViewNames::CODE_ENTERING), authCodeRequest(std::move(request)) {}
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::LoginWindow; }
    // There is always a way back from the digits, at least to the window for the address.
    bool IsBackButtonVisible() const override { return true; }
    void OnBackButtonClick() override;

protected:
    void OnWindowOpen() override;
    virtual void TransitionToSuccessWindow();
    virtual void TranistionToPreviousWindowState();
    // Protected, since the override that goes back needs its address and token. It never changes:
    // a resend keeps the same requestId and the same resendTime.
    const AuthCodeRequest authCodeRequest;

private:
    static constexpr int64_t DEFAULT_RESEND_CODE_COOLDOWN = 60; // seconds
    void StartCodeResendCooldown();
    void GiveUpCode();
    void OnSubmitCodeButtonClick(int64_t code);
    void OnSubmitCodeRequestCompleted(const ServerResponse<UserResponseData>& response);
    void OnResendCodeButtonClick();
    void OnResendCodeCompleted(const ServerOutcome& outcome);
};

class SuccessfulConnectionWindowState : public WindowState<SuccessfulConnectionWindow> {
public:
    explicit SuccessfulConnectionWindowState(bool hasLockedOut = false)
        : WindowState(ViewNames::SUCCESSFUL_CONNECTION), hasLockedOut(hasLockedOut) {}
    void OnEnterState(OverlayController& controller) override;
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::ProfileWindow; }

protected:
    void OnWindowOpen() override;
    // Goes to the main window unless overridden.
    virtual void OnAcceptButtonClick();

private:
    const bool hasLockedOut; // all others
};

// The player compares the two gardens first, where the game wants that. Left without an answer, nothing changes.
class SyncAccountWindowState : public WindowState<SyncAccountWindow> {
public:
    explicit SyncAccountWindowState(SyncAccountData data)
        : WindowState(ViewNames::SYNC_ACCOUNT), syncAccountData(std::move(data)) {}
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::ApproveWindow; }
    // Made together with the state, so whoever creates it can listen before the window is seen.
    // True means the player approves, false that he refuses.
    const Shared<Promise<bool>> ApprovePromise = MakeShared<Promise<bool>>();

protected:
    void OnWindowOpen() override;

private:
    const SyncAccountData syncAccountData;
};

// ---- When a social login is to get an account: the same, with no other way than on

class FastAuthLoginWithEmailWindowState : public LoginWithEmailWindowState {
public:
    using LoginWithEmailWindowState::LoginWithEmailWindowState;
    // Hiding the button isn't enough, since the window's cancel button calls OnBackButtonClick as
    // well; so that does nothing either.
    bool IsBackButtonVisible() const override { return false; }
    void OnBackButtonClick() override {}

protected:
    bool IsSocialLoginAvailable() const override { return false; }
    void TransitionToCodeEnteringState(AuthCodeRequest request) override;
};

// Keeps its back button, but that leads to the FastAuth window for the address, from which there
// is no way further back.
class FastAuthCodeEnteringWindowState : public CodeEnteringWindowState {
public:
    using CodeEnteringWindowState::CodeEnteringWindowState;

protected:
    void TransitionToSuccessWindow() override;
    void TranistionToPreviousWindowState() override;
};

class FastAuthSuccessfulConnectionWindowState : public SuccessfulConnectionWindowState {
protected:
    // This sign-in has no main window to return to, so the whole overlay closes.
    void OnAcceptButtonClick() override { overlayController->Close(); }
};

} // namespace QuillonSDK
