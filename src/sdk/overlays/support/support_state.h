#pragma once
#include "sdk/overlays/support/support_overlay_controller.h"
#include "sdk/overlays/support/support_windows.h"
#include "sdk/support/support.h"
#include "sdk/support/support_server.h"

namespace QuillonSDK {

// A step on the way through the help desk: a page below a header. Back leads to the step before, or out.
class SupportOverlayState : public BaseOverlayState<SupportOverlayController> {
public:
    explicit SupportOverlayState(Shared<SupportOverlayState> previousState = {})
        : previousState(std::move(previousState)) {}
    void OnEnterState(SupportOverlayController& controller) override;
    void OnExitState() override;
    const Shared<SupportOverlayState>& PreviousState() const { return previousState; }
    virtual bool IsTicketsList() const { return false; }

protected:
    virtual void OnBackButtonClick();
    virtual void OnGivenUp() {} // the player doesn't want to wait for what was asked
    void OnQuitButtonClick() { overlayController->Close(); }
    void Transition(Shared<SupportOverlayState> next) { overlayController->Transition(std::move(next)); }
    Shared<SupportOverlayState> This() {
        return Shared<BaseOverlayState>(shared_from_this()).As<SupportOverlayState>();
    }
    const SupportServer& Server() const { return *overlayController->Service().Server(); }
    const Shared<EmojiService>& Emoji() const { return overlayController->emojiService; }
    // With the letters as they are now; back from there leads to `state`.
    void TicketsListTransition(Shared<SupportOverlayState> state);

    // Both open when they are there, unless the state was left meanwhile.
    template <class T> void OpenHeader(const char* name, std::function<void(const Ref<T>&)> fill) {
        overlayController->CurrentOverlay->LoadWindow<T>(name)->Done({Visit(), [this, fill](const Ref<T>& loaded) {
                                                                          ShowHeader(loaded);
                                                                          fill(loaded);
                                                                      }});
    }
    template <class T> void OpenPage(const char* name, std::function<void(const Ref<T>&)> fill) {
        overlayController->CurrentOverlay->LoadWindow<T>(name)->Done({Visit(), [this, fill](const Ref<T>& loaded) {
                                                                          page = loaded;
                                                                          loaded->Open();
                                                                          fill(loaded);
                                                                      }});
    }

    // Asks the desk one thing at a time. If that takes a moment the snail walks, until the player closes her. A failure
    // is told to him, and `failed` called when he has read it.
    template <class T>
    void Ask(const Shared<IServerRequest<T>>& request, std::function<void(const ServerResponse<T>&)> then,
             Action<> failed = {}) {
        if (waiting) return;
        StartWaiting();
        request->Send()->Done({waiting.get(), [this, then, failed](const ServerResponse<T>& response) {
                                   StopWaiting();
                                   if (overlayController->IsResponseValid(response, failed)) then(response);
                               }});
    }

    void StartWaiting();
    void StopWaiting();
    bool IsWaiting() const { return bool(waiting); }

private:
    void ShowHeader(const Ref<BaseSupportHeaderWindow>& header);

    const Shared<SupportOverlayState> previousState;
    Ref<BaseSupportHeaderWindow> header;
    Ref<Window> page;
    std::unique_ptr<Watched> waiting; // owns what is asked
    Ref<FaqLoadingWindow> loadingScreen;
};

} // namespace QuillonSDK
