#pragma once
#include "sdk/account/overlay_listener.h"
#include "sdk/account/quillon_id_local_storage.h"
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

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

// The account's windows on this screen. So far there are none, so it doesn't open, and whoever asks the player hears
// what one says who closes a window.
struct IQuillonIdOverlay {
    virtual ~IQuillonIdOverlay() = default;
    virtual bool Open() { return false; }
    virtual void Close() {}
    virtual void OpenNoConnectionWindow(Action<> retry, Action<> close) { close(); }
    virtual void OpenSyncWindow(const SyncAccountData& data, Action<bool> answer) { answer(false); }
    // A button over the whole screen, to cancel what another app is asked for.
    virtual void UpdateOverlayButtonVisibility(bool visible) {}
    Event<> OverlayButtonClickEvent;
};

struct IQuillonIdOverlayFactory {
    virtual ~IQuillonIdOverlayFactory() = default;
    virtual Shared<IQuillonIdOverlay> CreateOverlay() { return MakeShared<IQuillonIdOverlay>(); }
};

// A request whose failure the player sees. So far nobody asks whether to try again.
template <class T> struct ServerRequestController {
    Shared<ServerPromise<T>> ResultPromise = MakeShared<ServerPromise<T>>(),
                             ErrorPromise = MakeShared<ServerPromise<T>>();
};

// One showing of the account's windows at a time, and what they do to the account.
class OverlayController : public Watched {
public:
    OverlayController(QuillonIdService& service, Shared<IQuillonIdOverlayFactory> overlayFactory);

    // Ignored while they are shown.
    void Show(Shared<IQuillonIdOverlayListener> listener, Shared<ITwoStepRegistrationListener> twoStepListener);
    // To make an account for a social login that has none; an error while they are shown.
    void ShowFastAuth(Shared<IInternalOverlayListener> listener, AuthLinkToken linkToken);
    void Close();
    bool IsShown() const { return bool(CurrentOverlay); }

    void SwitchAccount(const UserResponseData& reply);
    void SignOut(const GuestUserResponseData& reply);

    Shared<ILoginServiceController> GetLoginServiceControllerByType(std::string_view serviceType) const;
    std::vector<std::string> GetSupportedLoginServices() const;
    bool IsTwoStepRegistrationEnabled() const { return bool(twoStepRegistrationListener); }
    CustomUserProgressRequest CreateCustomUserProgressRequest() const { return {twoStepRegistrationListener}; }
    const Shared<IInternalOverlayListener>& Listener() const { return overlayListener; }
    void OnFacebookUnlinked();
    void OnGooglePlayGamesUnlinked();

    // Its failures are reported under `action`.
    template <class T>
    ServerRequestController<T> CreateServerRequestController(const Shared<IServerRequest<T>>& request,
                                                             const std::string& action,
                                                             const std::string& serviceType) {
        const ServerRequestController<T> controller;
        request->Send()->Done([controller, action, serviceType, self = Ref(this)](const ServerResponse<T>& response) {
            if (response.isError) {
                if (self) self->Track(response, action, serviceType);
                controller.ErrorPromise->Resolve(response);
            }
            controller.ResultPromise->Resolve(response);
        });
        return controller;
    }

    Shared<IQuillonIdOverlay> CurrentOverlay; // none while nothing is shown
    Shared<Account> PreOpenningAccount;       // who played when it opened

private:
    void ShowWithInitialState(Shared<IInternalOverlayListener> listener,
                              Shared<ITwoStepRegistrationListener> twoStepListener);
    void SignOutFromLinkedSocialServices(const Account& account);
    void Track(const ServerOutcome& outcome, const std::string& action, const std::string& serviceType);

    QuillonIdService& quillonIdService; // which owns this
    const Shared<IQuillonIdOverlayFactory> overlayFactory;
    const std::vector<Shared<ILoginServiceController>> loginControllers;
    Shared<IInternalOverlayListener> overlayListener;
    Shared<ITwoStepRegistrationListener> twoStepRegistrationListener;
    bool isAccountSwitched = false;
};

} // namespace QuillonSDK
