/*
 * Puts the questions that come before any window to the server and picks the first window from the
 * answers. The shared waiting state offers a way out at once and shows its loading window only
 * after a delay. The states built on it enter it first, then send their request. Its answer leads
 * to another state, to an error window or to closing the overlay. Callbacks are registered under
 * Visit(), which the exit ends.
 */
#include "sdk/overlays/account/opening_states.h"

#include "network/home_valley.h"
#include "sdk/overlays/account/login_states.h"
#include "sdk/overlays/account/profile_states.h"
#include "services/mail/letters.h"

namespace QuillonSDK {

// A window that came and went at once would only flicker.
static constexpr double SecondsUntilSnail = 0.3;

void WaitingState::OnEnterState(OverlayController& controller) {
    OverlayState::OnEnterState(controller);
    const Action<> leave(Visit(), [this] { overlayController->Close(); });
    CanvasWindow& canvas = *controller.CurrentOverlay->Canvas();
    canvas.QuitButtonClickEvent().Add(leave);
    canvas.EcsapeButtonClickEvent.Add(leave);
    const Action<const Ref<Window>&> show(Visit(), [this](const Ref<Window>& window) {
        loadingScreen = window;
        window->Open();
    });
    // The window is requested only after the delay, so it appears at 0.3 seconds plus its own
    // loading time.
    const Action<> load(Visit(), [this, show] {
        overlayController->CurrentOverlay->LoadWindow(ViewNames::LOADING_SCREEN)->Done(show);
    });
    canvas.CallLater(SecondsUntilSnail, [load] { load(); });
}

void WaitingState::OnExitState() {
    EndVisit();
    // The exchange leaves the member empty, so entering this state again starts without a window.
    const Ref<Window> window = std::exchange(loadingScreen, {});
    if (!window || !window->IsOpen()) return exitPromise->Resolve();
    window->Close();
    // The exit is complete only when the window is disabled. The callback holds the promise
    // itself, not this state.
    window->GetDisablePromise()->Done([exit = exitPromise] { exit->Resolve(); });
}

void LoadingScreenState::OnEnterState(OverlayController& controller) {
    WaitingState::OnEnterState(controller);
    WaitForInit();
}

// An internal client error offers only quitting. Other failures also offer a retry, which runs
// this method again.
void LoadingScreenState::WaitForInit() {
    const auto onInit = [this](const ServerResponse<InitResponseData>& response) {
        if (!response.isError) return MoveNextState();
        QuillonIdOverlay& overlay = *overlayController->CurrentOverlay;
        const Action<> quit(Visit(), [this] { overlayController->CloseDueNetworkError(); });
        if (response.internalClientError) return overlay.OpenErrorWindow(*response.internalClientError, quit);
        overlay.OpenNoConnectionWindow({Visit(), [this] { WaitForInit(); }}, quit);
    };
    Service().GetInitServerPromise()->Done({Visit(), onInit});
}

// The game's own valley keeps its letters only as long as the game runs.
static bool IsLetterGone(const Shared<SavedCodeRequest>& request) {
    return request && HomeValley::IsRunning() && !Letters::DigitsFor(request->email);
}

void LoadingScreenState::MoveNextState() {
    // This comes before the two reads below, so a dropped request no longer leads to the code
    // window. While one remains, it takes precedence even for a registered account.
    if (IsLetterGone(LocalStorage().GetCodeRequest())) LocalStorage().RemoveCodeRequest();
    if (IsRegistered() && !LocalStorage().GetCodeRequest()) return AskForAccount();
    if (const Shared<SavedCodeRequest>& saved = LocalStorage().GetCodeRequest()) {
        // Every opening sets keepsGarden to true, so the choice saved with the request is restored
        // here: ownGarden true gives false.
        overlayController->keepsGarden = !saved->ownGarden;
        Transition(MakeShared<CodeEnteringWindowState>(AuthCodeRequest(*saved)));
    } else {
        TransitionToNotRegisteredState();
    }
    Analytics().OnOverlayOpen();
}

void LoadingScreenState::AskForAccount() {
    const auto onUser = [this](const ServerResponse<UserResponseData>& response) {
        // Tested before the general error, which would close the overlay instead of offering
        // another way in.
        if (response.IsTokenExpiredError()) return ProcessExpiredTokenCase();
        if (response.isError) return overlayController->CloseDueNetworkError();
        if (response.data.cached)
            Service().UpdateToken(response.data.token);
        else
            Service().UpdateRegisteredAccount(response.data);
        TransitionToMainWindow();
        Analytics().OnOverlayOpen();
    };
    const auto request =
        Service().Server()->GetMyUser(Service().Account()->Token(), Service().ShouldForceAccountRequest());
    overlayController->CreateServerRequestController(request, "open").ResultPromise->Done({Visit(), onUser});
}

// Runs only after a successful init, because WaitForInit calls it. The base's checks for a saved
// code and an account are skipped.
void FastAuthLoadingScreenState::MoveNextState() {
    Transition(MakeShared<FastAuthLoginWithEmailWindowState>("", linkToken));
}

void ReinitState::OnEnterState(OverlayController& controller) {
    WaitingState::OnEnterState(controller);
    // He wants to leave, so no failure keeps him: then it comes with the next start, or when these windows open again.
    const auto onInit = [this](const ServerResponse<InitResponseData>& response) {
        // Where the server has lost the account, its garden goes on without an address, and the guest's still waits.
        if (!response.isError) {
            if (response.data.isRegistered)
                overlayController->SwitchAccount(response.data);
            else
                overlayController->SignOut(response.data, !response.data.isSignedOut);
        }
        // Has to follow the account change, since closing reports whether the account was
        // switched.
        overlayController->Close();
    };
    Service().Server()->Init(true, LocalStorage().GetGuestToken())->Send()->Done({Visit(), onInit});
}

} // namespace QuillonSDK
