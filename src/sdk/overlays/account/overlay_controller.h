#pragma once
#include "sdk/account/overlay_listener.h"
#include "sdk/account/quillon_id_local_storage.h"
#include "sdk/overlays/account/quillon_id_overlay.h"
#include "sdk/overlays/framework/overlay_navigation.h"

namespace QuillonSDK {

class OverlayState;
class QuillonIdService;
struct GuestUserResponseData;
struct ILoginServiceController;
struct UserResponseData;

// Between which accounts the player is to choose.
struct SyncAccountData {
    std::string email;
    Shared<CustomUserProgress> progress;
    bool isUpgrade = false;
};

// One showing of the account's windows at a time, and what they do to the account.
class OverlayController : public Watched {
public:
    OverlayController(QuillonIdService& service, Shared<QuillonIdOverlayFactory> overlayFactory);

    // An error while they are shown.
    void Show(Shared<IQuillonIdOverlayListener> listener, Shared<ITwoStepRegistrationListener> twoStepListener);
    // To make an account for a social login that has none.
    void ShowFastAuth(Shared<IInternalOverlayListener> listener, AuthLinkToken linkToken);
    void Close();
    void CloseDueNetworkError();
    bool IsShown() const { return bool(CurrentOverlay); }
    void Transition(Shared<OverlayState> next);

    // Whether the game can change to that account. What it has to fetch for that is here then.
    void PrepareSwitch(const UserResponseData& other, Action<bool> ready) const;
    void SwitchAccount(const UserResponseData& reply);
    // For a guest: the one who has waited, unless he still does.
    void SignOut(const GuestUserResponseData& reply, bool guestStillWaits = false);

    Shared<ILoginServiceController> GetLoginServiceControllerByType(std::string_view serviceType) const;
    std::vector<std::string> GetSupportedLoginServices() const;
    bool IsTwoStepRegistrationEnabled() const { return bool(twoStepRegistrationListener); }
    CustomUserProgressRequest CreateCustomUserProgressRequest() const { return {twoStepRegistrationListener}; }
    const Shared<IInternalOverlayListener>& Listener() const { return overlayListener; }
    QuillonIdService& Service() const { return quillonIdService; }
    bool HasLeftGuest() const;                      // who played when it opened: his garden waits
    bool IsAccountSelectionScreenAvailable() const; // somebody has played here who may come back
    bool ShouldLoginScreenBeSplitted() const;
    void OnFacebookUnlinked();
    void OnGooglePlayGamesUnlinked();

    template <class T>
    ServerRequestController<T> CreateServerRequestController(const Shared<IServerRequest<T>>& request) const {
        return {CurrentOverlay, request, true};
    }
    // Its failures are also reported, under `action`.
    template <class T>
    ServerRequestController<T> CreateServerRequestController(const Shared<IServerRequest<T>>& request,
                                                             const std::string& action,
                                                             const std::string& serviceType = {}) const {
        const ServerRequestController<T> controller = CreateServerRequestController(request);
        controller.ErrorPromise->Done({this, [this, action, serviceType](const ServerResponse<T>& response) {
                                           Track(response, action, serviceType);
                                       }});
        return controller;
    }

    Shared<QuillonIdOverlay> CurrentOverlay; // none while nothing is shown
    Shared<Account> PreOpenningAccount;      // who played when it opened
    bool asksWhoPlays =
        false; // also where nobody is remembered; else the guest who opens them wants to keep or find a garden
    bool keepsGarden = true;    // an address that is new gets the garden of the guest who plays, not one of its own
    bool isComingBack = false;  // to a garden that was played here before
    bool guestHasGarden = true; // else whoever opened them hasn't begun one

private:
    void ShowWithInitialState(Shared<OverlayState> initialState, Shared<IInternalOverlayListener> listener,
                              Shared<ITwoStepRegistrationListener> twoStepListener);
    Shared<IInternalOverlayListener> Hide(); // answers who is to hear of it
    void SignOutFromLinkedSocialServices(const Account& account);
    void Track(const ServerOutcome& outcome, const std::string& action, const std::string& serviceType) const;

    QuillonIdService& quillonIdService; // which owns this
    const Shared<QuillonIdOverlayFactory> overlayFactory;
    const std::vector<Shared<ILoginServiceController>> loginControllers;
    OverlayNavigation<OverlayController> navigation{*this};
    Shared<IInternalOverlayListener> overlayListener;
    Shared<ITwoStepRegistrationListener> twoStepRegistrationListener;
    bool isAccountSwitched = false;
};

} // namespace QuillonSDK
