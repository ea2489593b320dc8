#pragma once
#include "sdk/overlays/account/overlay_state.h"

namespace QuillonSDK {

// Something has to be asked before any window makes sense. If that takes a moment the snail walks; a tap on the close
// button or the back key leaves.
class WaitingState : public OverlayState {
public:
    void OnEnterState(OverlayController& controller) override;
    void OnExitState() override;

private:
    Ref<Window> loadingScreen; // none until it is shown
};

// The first one: who plays?
class LoadingScreenState : public WaitingState {
public:
    void OnEnterState(OverlayController& controller) override;

protected:
    virtual void MoveNextState();

private:
    void WaitForInit();
    void AskForAccount();
};

// The player leaves, but has no account any more: he gets a new one.
class ReinitState : public WaitingState {
public:
    void OnEnterState(OverlayController& controller) override;
};

// The first one when a social login is to get an account.
class FastAuthLoadingScreenState : public LoadingScreenState {
public:
    explicit FastAuthLoadingScreenState(AuthLinkToken linkToken) : linkToken(std::move(linkToken)) {}

protected:
    void MoveNextState() override;

private:
    const AuthLinkToken linkToken;
};

} // namespace QuillonSDK
