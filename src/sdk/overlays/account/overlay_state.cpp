/*
 * Holds what the window states share: choosing the next window, and wiring the common header and
 * canvas buttons. Clicks first go to a window lying over the current one, where that is checked,
 * and then to the state's own handlers. A pending operation is kept as a promise; leaving the
 * state resolves it.
 */
#include "sdk/overlays/account/overlay_state.h"

#include "sdk/overlays/account/login_states.h"
#include "sdk/overlays/account/opening_states.h"
#include "sdk/overlays/account/profile_states.h"

namespace QuillonSDK {

void OverlayState::TransitionToNotRegisteredState() {
    if (overlayController->IsAccountSelectionScreenAvailable())
        Transition(MakeShared<AccountSelectionWindowState>());
    else
        TransitionToLoginState();
}

void OverlayState::TransitionToLoginState() {
    if (overlayController->ShouldLoginScreenBeSplitted())
        Transition(MakeShared<EmailOrFacebookWindowState>());
    else
        Transition(MakeShared<LoginWithEmailWindowState>());
}

void OverlayState::TransitionToMainWindow() { Transition(MakeShared<MainWindowState>()); }

void OverlayState::ProcessExpiredTokenCase() {
    // The account goes first, because the choice of the next window looks at the current account.
    Service().RemoveAccount();
    TransitionToNotRegisteredState();
}

// ---- With a window

void BaseWindowState::OnEnterState(OverlayController& controller) {
    OverlayState::OnEnterState(controller);
    WithHeader([this](HeaderWindow& header) {
        header.Open();
        if (const Shared<Account>& account = Service().Account())
            header.UpdateUid(account->InternalUserId());
        else
            header.HideUid();
        header.BackButtonClickEvent().Add(Visit(), [this] {
            // A true answer means the click was used up by the window on top, so this state does
            // not go back as well.
            if (!IsServiceWindowLeft()) OnBackButtonClick();
        });
        header.QuitButtonClickEvent().Add(Visit(), [this] { OnQuitButtonClick(); });
        if (IsBackButtonVisible())
            header.ShowBackButton();
        else
            header.HideBackButton();
    });
    CanvasWindow& canvas = *controller.CurrentOverlay->Canvas();
    canvas.QuitButtonClickEvent().Add(Visit(), [this] { OnQuitButtonClick(); });
    canvas.EcsapeButtonClickEvent.Add(Visit(), [this] { OnEscapeButtonClick(); });
}

void BaseWindowState::OnExitState() {
    StopCurrentAsyncOperation();
    OverlayState::OnExitState();
}

void BaseWindowState::StartAsyncOperation(Action<> finished) {
    // Replaces an earlier promise without resolving it, so stop a running operation before
    // starting another.
    currentAsyncOperation = MakeShared<Promise<>>();
    currentAsyncOperation->Done(std::move(finished));
}

void BaseWindowState::StopCurrentAsyncOperation() {
    // The member is emptied before resolving, so `finished` already sees no operation in progress
    // and may start a new one. Calling this with nothing pending does nothing.
    if (const Shared<Promise<>> operation = std::exchange(currentAsyncOperation, {})) operation->Resolve();
}

void BaseWindowState::UpdateEmail(const std::string& email) {
    // The address is captured by value, as the header may arrive after the caller's string is
    // gone.
    WithHeader([email](HeaderWindow& header) { header.UpdateEmail(email); });
}

void BaseWindowState::HideEmail() {
    WithHeader([](HeaderWindow& header) { header.HideEmail(); });
}

void BaseWindowState::OnEscapeButtonClick() {
    if (IsBackButtonVisible())
        OnBackButtonClick();
    else
        OnQuitButtonClick();
}

// The header's buttons stay beside the windows that lie over this one, and then mean those.
bool BaseWindowState::IsServiceWindowLeft() const {
    return overlayController->CurrentOverlay->Canvas()->LeaveServiceWindow();
}

void BaseWindowState::OnQuitButtonClick() {
    // The order matters: a window on top can be left even during an operation, while quitting
    // itself has to wait.
    if (!IsServiceWindowLeft() && !IsAsyncOperationInProgress()) Quit();
}

void BaseWindowState::Quit() {
    WithHeader([](HeaderWindow& header) { header.Close(); });
    // Without an account the overlay can't just close: ReinitState asks the server for one and
    // closes it afterwards. The close click is reported only on the direct way out.
    if (!Service().Account()) return Transition(MakeShared<ReinitState>());
    Analytics().OnWindowClickAction(GetAnalyticsWindowType(), "close", "");
    overlayController->Close();
}

} // namespace QuillonSDK
