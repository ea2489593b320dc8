/*
 * Runs one showing of the account windows from opening to the final report, and carries out the
 * account changes made in between. Opening resets the state of the showing, loads the canvas and
 * then starts the navigation with a first state; later states arrive through Transition.
 * CurrentOverlay doubles as the sign that something is shown. Closing and failing both go through
 * Hide, which clears everything before the listener hears of it.
 */
#include "sdk/overlays/account/overlay_controller.h"

#include "sdk/account/quillon_id_analytics.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/overlays/account/opening_states.h"

namespace QuillonSDK {
namespace {

// The game's listener. While the windows are open, the SDK takes no events.
class InternalOverlayListener : public IInternalOverlayListener {
public:
    InternalOverlayListener(Shared<IQuillonIdOverlayListener> listener, Shared<IQuillonIdAnalytics> analytics)
        : listener(std::move(listener)), analytics(std::move(analytics)) {}
    void OnOverlayOpen() override { analytics->OnOperationStart(); }
    // Not passed on at this moment: the game learns of a switch from the flag in OnOverlayClosed.
    void OnSwitchAccount(const Shared<Account>&) override {}
    void OnOverlayClosed(bool isAccountSwitched) override {
        analytics->OnOperationEnd();
        if (listener) listener->OnOverlayClosed(isAccountSwitched);
    }
    void OnOverlayError(const std::string& reason) override {
        analytics->OnOperationEnd();
        if (listener) listener->OnOverlayError(reason);
    }
    // With a listener, the game decides when and how to answer `ready`. Without one there is
    // nothing to prepare, so the switch may go on at once.
    void OnAccountSwitching(const std::string& token, const std::string& email, Action<bool> ready) override {
        if (listener)
            listener->OnAccountSwitching(token, email, std::move(ready));
        else
            ready(true);
    }
    void OnFacebookLoginRequired(Shared<IFacebookTokenCallback> callback) override {
        if (listener) listener->OnFacebookLoginRequired(std::move(callback));
    }
    void OnFacebookUnlinked() override {
        if (listener) listener->OnFacebookUnlinked();
    }
    void OnGooglePlayGamesUnlinked() override {
        if (listener) listener->OnGooglePlayGamesUnlinked();
    }

private:
    const Shared<IQuillonIdOverlayListener> listener;
    const Shared<IQuillonIdAnalytics> analytics;
};

} // namespace

// The login controllers receive this object before its navigation and listeners are constructed,
// so their creation must not call back into it.
OverlayController::OverlayController(QuillonIdService& service, Shared<QuillonIdOverlayFactory> overlayFactory)
    : quillonIdService(service), overlayFactory(std::move(overlayFactory)),
      loginControllers(service.Factory()->CreateLoginControllers(*this)) {}

void OverlayController::Show(Shared<IQuillonIdOverlayListener> listener,
                             Shared<ITwoStepRegistrationListener> twoStepListener) {
    // A refused call tells only the new listener; the running showing and its analytics operation
    // stay untouched. The game's listener may be null here, because the wrapper checks it before
    // each use.
    if (IsShown()) {
        if (listener) listener->OnOverlayError("The overlay is open");
        return;
    }
    ShowWithInitialState(MakeShared<LoadingScreenState>(),
                         MakeShared<InternalOverlayListener>(std::move(listener), quillonIdService.AnalyticsService()),
                         std::move(twoStepListener));
}

void OverlayController::ShowFastAuth(Shared<IInternalOverlayListener> listener, AuthLinkToken linkToken) {
    // Unlike in Show, the listener is used without a check, so it must not be null.
    if (IsShown()) return listener->OnOverlayError("The overlay is open");
    ShowWithInitialState(MakeShared<FastAuthLoadingScreenState>(std::move(linkToken)), std::move(listener), {});
}

void OverlayController::ShowWithInitialState(Shared<OverlayState> initialState,
                                             Shared<IInternalOverlayListener> listener,
                                             Shared<ITwoStepRegistrationListener> twoStepListener) {
    quillonIdService.AnalyticsService()->OnClick();
    overlayListener = listener;
    overlayListener->OnOverlayOpen();
    // Kept for the whole showing, so that HasLeftGuest can later compare it with the account of
    // that moment.
    PreOpenningAccount = quillonIdService.Account();
    keepsGarden = true;
    isComingBack = false;
    isAccountSwitched = false;
    twoStepRegistrationListener = std::move(twoStepListener);
    // From here on IsShown() is true, so a second opening is refused even while the canvas is
    // still loading.
    CurrentOverlay = overlayFactory->GetCurrentOverlay();
    // The listener may keep the account's service, and with it this controller: nobody else must keep the listener.
    const std::weak_ptr<IInternalOverlayListener> opener = listener;
    const auto onCanvas = [this, opener, initialState](const Ref<CanvasWindow>& canvas) {
        // The windows were closed while their canvas was loading.
        if (!overlayListener || overlayListener != opener.lock()) return;
        if (!canvas) return CloseDueNetworkError();
        canvas->Open();
        navigation.Start(initialState);
    };
    CurrentOverlay->LoadCanvas()->Done({this, onCanvas});
}

void OverlayController::Transition(Shared<OverlayState> next) { navigation.Transition(std::move(next)); }

// Call only while shown, since the overlay is dereferenced unchecked. The navigation stops while
// CurrentOverlay is still set, so a state that is leaving can still reach it.
Shared<IInternalOverlayListener> OverlayController::Hide() {
    navigation.Stop();
    if (const Ref<CanvasWindow> canvas = std::exchange(CurrentOverlay, {})->Canvas()) canvas->Close();
    return std::exchange(overlayListener, {}); // whoever hears of it may open them again
}

void OverlayController::Close() {
    // isAccountSwitched is still valid after Hide, because only the next opening resets it.
    if (IsShown()) Hide()->OnOverlayClosed(isAccountSwitched);
}

void OverlayController::CloseDueNetworkError() {
    if (IsShown()) Hide()->OnOverlayError("No connection error");
}

// ---- What they do to the account

void OverlayController::PrepareSwitch(const UserResponseData& other, Action<bool> ready) const {
    // With nothing shown there is no listener to ask, so the answer is no and the switch must not
    // go on.
    if (IsShown())
        overlayListener->OnAccountSwitching(other.token, other.email, std::move(ready));
    else
        ready(false);
}

void OverlayController::SwitchAccount(const UserResponseData& reply) {
    const Shared<Account> account = quillonIdService.Account();
    // Compared before the service takes over the reply, while the old account is still at hand. No
    // account counts as other; id 7 answered by id 7 is the same player, so his social logins stay
    // signed in.
    const bool isOther = !account || account->InternalUserId() != reply.internalUserId;
    if (account && account->IsRegistered() && isOther) SignOutFromLinkedSocialServices(*account);
    // Accumulates over the showing: after a switch from 7 to 9, another reply for 9 adds false and
    // the flag stays true.
    isAccountSwitched |= isOther;
    quillonIdService.SwitchAccount(reply, guestHasGarden);
    if (overlayListener) overlayListener->OnSwitchAccount(quillonIdService.Account());
}

void OverlayController::SignOut(const GuestUserResponseData& reply, bool guestStillWaits) {
    const Shared<Account> account = quillonIdService.Account();
    // Has to come before the guest's data is stored, since the links are read from the account
    // being left.
    if (account && account->IsRegistered()) SignOutFromLinkedSocialServices(*account);
    isAccountSwitched = true;
    quillonIdService.UpdateGuestAccount(reply);
    if (!guestStillWaits) quillonIdService.LocalStorage()->SaveGuestToken("");
}

void OverlayController::SignOutFromLinkedSocialServices(const Account& account) {
    for (const Shared<ILoginServiceController>& controller : loginControllers)
        if (account.IsAnyAccountLinked(controller->GetServiceType())) controller->SignOut();
}

// Gives null for a type without a controller, so callers have to check.
Shared<ILoginServiceController> OverlayController::GetLoginServiceControllerByType(std::string_view type) const {
    const auto found = std::ranges::find(loginControllers, type, [](const auto& c) { return c->GetServiceType(); });
    return found == loginControllers.end() ? nullptr : *found;
}

std::vector<std::string> OverlayController::GetSupportedLoginServices() const {
    std::vector<std::string> types;
    for (const Shared<ILoginServiceController>& controller : loginControllers)
        if (controller->IsAvailable()) types.emplace_back(controller->GetServiceType());
    return types;
}

bool OverlayController::HasLeftGuest() const {
    const Shared<Account>&now = quillonIdService.Account(), &before = PreOpenningAccount;
    // True only if a guest opened the windows and someone else plays now: guest 5 and now 9 gives
    // true. It is false if 5 was registered, if 5 still plays, or if either account is missing.
    return now && before && !before->IsRegistered() && before->InternalUserId() != now->InternalUserId();
}

bool OverlayController::IsAccountSelectionScreenAvailable() const {
    const Shared<Account>& account = quillonIdService.Account();
    // One reason is enough: the opener asked for the choice, a registered account is present, or
    // at least one address is saved.
    return asksWhoPlays || (account && account->IsRegistered()) ||
           quillonIdService.LocalStorage()->GetSavedEmailsCount() > 0;
}

bool OverlayController::ShouldLoginScreenBeSplitted() const {
    return CurrentOverlay->ShouldLoginScreenBeSplitted(int(loginControllers.size()));
}

void OverlayController::OnFacebookUnlinked() {
    // Outside a showing there is no listener, and the news is dropped.
    if (overlayListener) overlayListener->OnFacebookUnlinked();
}

void OverlayController::OnGooglePlayGamesUnlinked() {
    if (overlayListener) overlayListener->OnGooglePlayGamesUnlinked();
}

void OverlayController::Track(const ServerOutcome& outcome, const std::string& action,
                              const std::string& serviceType) const {
    AnalyticsExtensions::Track(outcome, *quillonIdService.AnalyticsService(), action, serviceType);
}

} // namespace QuillonSDK
