/*
 * Gives the desk's pages their common life: entering, showing a header, waiting for the server,
 * going back and leaving. What a state subscribes to or loads is tied to its Visit, which
 * OnExitState ends, so nothing late reaches a state that was left. A request hangs on `waiting` in
 * the same way, and the loading screen is part of that wait.
 */
#include "sdk/overlays/support/support_state.h"

#include "sdk/overlays/support/ticket_states.h"

namespace QuillonSDK {

// A board that came and went at once would only flicker.
static constexpr double SecondsUntilLoadingScreen = 0.3;

void SupportOverlayState::OnEnterState(SupportOverlayController& controller) {
    BaseOverlayState::OnEnterState(controller);
    CanvasWindow& canvas = *controller.CurrentOverlay->Canvas();
    // A state can be entered again by way of back, so the header of its last visit is dropped.
    // Until ShowHeader runs, escape goes straight to OnBackButtonClick.
    header = nullptr;
    canvas.EcsapeButtonClickEvent.Add(Visit(), [this] {
        if (header)
            header->BackButtonClick();
        else
            OnBackButtonClick();
    });
    canvas.QuitButtonClickEvent().Add(Visit(), [this] { OnQuitButtonClick(); });
}

void SupportOverlayState::OnExitState() {
    StopWaiting();
    EndVisit();
    const Ref<Window> left = std::exchange(page, {});
    // With no open page there is no closing to wait for, so the promise is resolved at once.
    if (!left || !left->IsOpen()) return exitPromise->Resolve();
    left->Close();
    exitPromise = left->GetDisablePromise(); // awaited, as the next state may need the same page
}

void SupportOverlayState::OnBackButtonClick() {
    if (previousState)
        Transition(previousState);
    else
        OnQuitButtonClick();
}

void SupportOverlayState::ShowHeader(const Ref<BaseSupportHeaderWindow>& loaded) {
    header = loaded;
    CanvasWindow& canvas = *overlayController->CurrentOverlay->Canvas();
    // The one before stays until this one is there.
    for (const auto& other : canvas.Object().GetAllInChildren<BaseSupportHeaderWindow>())
        if (other != header) other->Close();
    header->Open();
    header->BackButtonClickEvent.Add(Visit(), [this] { OnBackButtonClick(); });
    header->QuitButtonClickEvent().Add(Visit(), [this] { OnQuitButtonClick(); });
    canvas.RebuildByHeader(header->Height());
}

void SupportOverlayState::StartWaiting() {
    waiting = std::make_unique<Watched>();
    const Action<const Ref<FaqLoadingWindow>&> show(waiting.get(), [this](const Ref<FaqLoadingWindow>& window) {
        loadingScreen = window;
        window->Open();
        window->CancelEvent().Add(waiting.get(), [this] {
            StopWaiting();
            OnGivenUp();
        });
    });
    // Both steps are bound to `waiting`. If the answer comes within the 0.3 seconds, StopWaiting
    // destroys it and the screen is never loaded.
    const Action<> load(waiting.get(), [this, show] {
        overlayController->CurrentOverlay->LoadWindow<FaqLoadingWindow>("LoadingScreen")->Done(show);
    });
    overlayController->CurrentOverlay->Canvas()->CallLater(SecondsUntilLoadingScreen, [load] { load(); });
}

void SupportOverlayState::StopWaiting() {
    // Also drops the handler of a request still under way, since Ask binds it to this object. An
    // empty `waiting` is what lets the next Ask through.
    waiting.reset();
    if (const Ref<FaqLoadingWindow> window = std::exchange(loadingScreen, {})) window->Close();
}

void SupportOverlayState::TicketsListTransition(Shared<SupportOverlayState> state) {
    // The new state is made only after a valid response, so on failure the player stays where he
    // is and the old letters are kept.
    Ask<std::vector<Ticket>>(Server().GetTickets(), [this, state](const ServerResponse<std::vector<Ticket>>& response) {
        overlayController->tickets = response.data;
        overlayController->TicketsCount = int(response.data.size());
        Transition(MakeShared<TicketsListState>(state));
    });
}

} // namespace QuillonSDK
