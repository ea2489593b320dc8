#pragma once
#include "sdk/account/quillon_id_server.h"
#include "sdk/account/sign_in/social_token.h"
#include "sdk/overlays/account/overlay_controller.h"

namespace QuillonSDK {

// The buttons of the social logins.
struct IAuthView {
    virtual ~IAuthView() = default;
    Event<std::string> ConnectViaServiceButtonClickEvent; // which one
    virtual void UpdateVisibility(bool visible) = 0;
    virtual void UpdateServiceButtonVisibility(const std::vector<std::string>& supportedServices) = 0;
    virtual void StartServiceAuthLoading(const std::string& serviceType) = 0;
    virtual void FinishServiceAuthLoading(const std::string& serviceType) = 0;
};

// The window that they are in.
struct IAuthControllerListener {
    virtual ~IAuthControllerListener() = default;
    virtual void StartAuthLoading() = 0;
    virtual void FinishAuthLoading() = 0;
    virtual void AuthSuccess() = 0;
    virtual void SwitchRejected() = 0;
    virtual void ServiceNotLinked(const AuthLinkToken& linkToken) = 0; // no account has it; one can be made
};

// Signs the player in when one of the buttons is tapped, one at a time. The window may be gone before that is through.
class AuthController : public Watched {
public:
    AuthController(OverlayController& overlay, Ref<IAuthView> view, Ref<IAuthControllerListener> listener)
        : overlay(&overlay), view(std::move(view)), listener(std::move(listener)) {}
    void Enable();
    void Disable();
    bool IsBusy() const { return isBusy; }

private:
    void OnButtonClick(std::string serviceType);
    void OnToken(const std::string& serviceType, const SocialTokenResponse& response);
    void OnReply(const std::string& serviceType, const ServerResponse<ServiceAuthResponseData>& response);
    void Switch(const std::string& serviceType, const UserResponseData& reply);
    void FinishLoading(const std::string& serviceType);
    void Report(const std::string& serviceType, bool success);

    const Ref<OverlayController> overlay;
    const Ref<IAuthView> view;
    const Ref<IAuthControllerListener> listener;
    bool isBusy = false;
};

} // namespace QuillonSDK
