#pragma once
#include "sdk/account/quillon_id_analytics.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/profile_windows.h"

namespace QuillonSDK {

// A step on the way through the account's windows.
class OverlayState : public BaseOverlayState<OverlayController> {
protected:
    QuillonIdService& Service() const { return overlayController->Service(); }
    IQuillonIdAnalytics& Analytics() const { return *Service().AnalyticsService(); }
    QuillonIdLocalStorage& LocalStorage() const { return *Service().LocalStorage(); }
    bool IsRegistered() const { return Service().Account() && Service().Account()->IsRegistered(); }

    void Transition(Shared<OverlayState> next) { overlayController->Transition(std::move(next)); }
    void ReturnToCurrentState() { Transition(Shared<BaseOverlayState>(shared_from_this()).As<OverlayState>()); }
    void TransitionToNotRegisteredState(); // who has played here, if anybody has
    void TransitionToLoginState();
    void TransitionToMainWindow();
    void ProcessExpiredTokenCase(); // the account can't be used any more
};

// A step with a window of its own below the common header. Back and quit do nothing while it waits for an answer.
class BaseWindowState : public OverlayState {
public:
    void OnEnterState(OverlayController& controller) override;
    void OnExitState() override;
    virtual AnalyticsWindowType GetAnalyticsWindowType() const = 0;
    virtual bool IsBackButtonVisible() const { return false; }
    virtual void OnBackButtonClick() {}

protected:
    // What it waits for, one thing at a time. `finished` ends how the window shows that.
    bool IsAsyncOperationInProgress() const { return bool(currentAsyncOperation); }
    void StartAsyncOperation(Action<> finished);
    void StopCurrentAsyncOperation();

    template <class F> void WithHeader(F change) {
        overlayController->CurrentOverlay->LoadWindow<HeaderWindow>(ViewNames::HEADER)
            ->Done({Visit(), [change](const Ref<HeaderWindow>& header) { change(*header); }});
    }
    void UpdateEmail(const std::string& email);
    void HideEmail();
    void Quit();

private:
    bool IsServiceWindowLeft() const;
    void OnEscapeButtonClick();
    void OnQuitButtonClick();
    Shared<Promise<>> currentAsyncOperation;
};

// Opens its window when it is there, and calls OnWindowOpen then.
template <class T> class WindowState : public BaseWindowState {
public:
    void OnEnterState(OverlayController& controller) override {
        BaseWindowState::OnEnterState(controller);
        controller.CurrentOverlay->LoadWindow<T>(windowName)->Done({Visit(), [this](const Ref<T>& loaded) {
                                                                        window = loaded;
                                                                        window->Open();
                                                                        OnWindowOpen();
                                                                    }});
    }
    void OnExitState() override {
        if (const Ref<T> left = std::exchange(window, {})) left->Close();
        BaseWindowState::OnExitState();
    }

protected:
    explicit WindowState(const char* windowName) : windowName(windowName) {}
    virtual void OnWindowOpen() = 0; // subscribe in the name of Visit()
    Ref<T> window;                   // none until it is there

private:
    const char* const windowName;
};

} // namespace QuillonSDK
