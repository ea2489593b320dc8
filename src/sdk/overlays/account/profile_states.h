/*
 * Declares the four states behind the account windows, each bound to its window type by the
 * WindowState template and to a view by the name given in its constructor. The public overrides
 * tell the overlay how to treat the state, OnWindowOpen connects the buttons, and the private
 * handlers come in chains, where a click starts a request and a method named for its completion
 * takes the answer.
 */
#pragma once
#include "sdk/account/sign_in/social_token.h"
#include "sdk/overlays/account/overlay_state.h"

namespace QuillonSDK {

// The account and the maker's games.
class MainWindowState : public WindowState<MainWindow> {
public:
    MainWindowState() : WindowState(ViewNames::MAIN_WINDOW) {}
    void OnEnterState(OverlayController& controller) override;
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::ProfileWindow; }

protected:
    void OnWindowOpen() override;

private:
    // The trigger goes to analytics and has no influence on what is opened.
    void OnAppButtonClick(int16_t appId, const char* trigger);
};

// The social logins that open it.
class SettingsWindowState : public WindowState<SettingsWindow> {
public:
    SettingsWindowState() : WindowState(ViewNames::SETTINGS) {}
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::SettingsWindow; }
    bool IsBackButtonVisible() const override { return true; }
    void OnBackButtonClick() override;

protected:
    void OnWindowOpen() override;

private:
    void OnLinkServiceButtonClick(const std::string& serviceType);
    // Second step of linking, between the click and the server's answer; it may end the chain when
    // no token came.
    void OnLinkTokenReceived(const std::string& serviceType, const SocialTokenResponse& response);
    void OnLinkServiceRequestCompleted(const std::string& serviceType, const ServerResponse<UserServiceData>& response);
    void OnUnlinkServiceButtonClick(const UserServiceData& service);
    // Takes the plain outcome, since an unlink answer carries no data that is used.
    void OnUnlinkServiceRequestCompleted(const UserServiceData& service, const ServerOutcome& outcome);
};

// Offers a change of account, or locking out the other devices while staying signed in here.
class SignOutWindowState : public WindowState<SignOutWindow> {
public:
    SignOutWindowState() : WindowState(ViewNames::SIGN_OUT) {}
    void OnEnterState(OverlayController& controller) override;
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::SignOutWindow; }
    bool IsBackButtonVisible() const override { return true; }
    void OnBackButtonClick() override;

protected:
    void OnWindowOpen() override;

private:
    void OnSwitchAccountButtonClick();
    void OnLockOutButtonClick(); // everybody who is signed in elsewhere
};

// Who has played on this device: one of them goes on, or somebody new, or a guest.
class AccountSelectionWindowState : public WindowState<AccountSelectionWindow> {
public:
    AccountSelectionWindowState() : WindowState(ViewNames::CONNECTED_ACCOUNT) {}
    void OnEnterState(OverlayController& controller) override;
    AnalyticsWindowType GetAnalyticsWindowType() const override { return AnalyticsWindowType::LoginWindow; }
    // Must agree with OnBackButtonClick, which does nothing without a registered account; a
    // visible button would then be dead.
    bool IsBackButtonVisible() const override { return IsRegistered(); }
    void OnBackButtonClick() override;

protected:
    void OnWindowOpen() override;

private:
    // In lower case, or empty without an account, so whatever is compared with it has to be
    // lowered first.
    std::string CurrentEmail() const;
    void OnSelectAccountButtonClick(const std::string& email);
    void OnMyUserRequestCompleted(const std::string& email, const ServerResponse<UserResponseData>& response);
    // For accounts whose saved token is missing or has expired: they log in by email again.
    void ComeBackByDigits(const std::string& email);
    void OnRemoveAccountButtonClick(const std::string& email);
    void OnPlayGuestButtonClick();
    void OnSignOutRequestCompleted(const ServerResponse<LogOutResponseData>& response);
};

} // namespace QuillonSDK
