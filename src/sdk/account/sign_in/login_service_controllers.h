#pragma once
#include "sdk/account/quillon_id_server.h"
#include "sdk/account/sign_in/social_token.h"
#include "sdk/overlays/account/overlay_controller.h"

namespace QuillonSDK {

// One social login: how the player signs in there, and what the account's server is told then.
struct ILoginServiceController {
    virtual ~ILoginServiceController() = default;
    virtual std::string_view GetServiceType() const = 0;
    // Asks the player, again if the connection failed and he wants to.
    virtual Shared<SocialTokenPromise> GetLinkToken() = 0;
    virtual Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) = 0;
    virtual Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) = 0;
    virtual Shared<IServerRequest<engine::JsonValue>> UnlinkService(const std::string& id) = 0;
    virtual void SignOut() {} // on this device
    virtual bool IsAvailable() const { return true; }
};

// Those that are offered, in the order of their buttons.
using LoginControllers = std::vector<Shared<ILoginServiceController>>;
struct AndroidSocialLoginService {
    static LoginControllers CreateLoginControllers(OverlayController& overlay);
};
struct IosSocialLoginService {
    static LoginControllers CreateLoginControllers(OverlayController& overlay);
};
struct EditorSocialLoginService {
    static LoginControllers CreateLoginControllers(OverlayController& overlay);
};

class BaseLoginServiceController : public ILoginServiceController {
public:
    BaseLoginServiceController(OverlayController& overlay, std::string_view serviceType)
        : overlay(overlay), serviceType(serviceType) {}
    std::string_view GetServiceType() const override { return serviceType; }
    Shared<SocialTokenPromise> GetLinkToken() override;
    Shared<IServerRequest<engine::JsonValue>> UnlinkService(const std::string& id) override;

protected:
    virtual Shared<SocialTokenPromise> Login() = 0; // one try
    const QuillonIdServer& Server() const;
    std::string PreviousToken() const; // of who played when the windows opened
    bool TwoSteps() const { return overlay.IsTwoStepRegistrationEnabled(); }
    // While another app asks, a tap anywhere gives up.
    void CancelByTap(const Shared<SocialTokenPromise>& promise) const;

    OverlayController& overlay; // which owns this

private:
    void Try(const Shared<SocialTokenPromise>& result);
    const std::string_view serviceType;
};

// The game itself signs in to the social network.
class FacebookLoginServiceController : public BaseLoginServiceController {
public:
    explicit FacebookLoginServiceController(OverlayController& overlay);
    Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) override;
    Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) override;
    void SignOut() override { overlay.OnFacebookUnlinked(); }

protected:
    Shared<SocialTokenPromise> Login() override;
};

class GoogleLoginServiceController : public BaseLoginServiceController {
public:
    GoogleLoginServiceController(OverlayController& overlay, const std::string& webClientId);
    Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) override;
    Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) override;

protected:
    Shared<SocialTokenPromise> Login() override;
};

class GooglePlayLoginServiceController : public BaseLoginServiceController {
public:
    explicit GooglePlayLoginServiceController(OverlayController& overlay);
    Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) override;
    Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) override;
    void SignOut() override;

protected:
    Shared<SocialTokenPromise> Login() override;
};

class AppleLoginServiceController : public BaseLoginServiceController {
public:
    explicit AppleLoginServiceController(OverlayController& overlay);
    Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) override;
    Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) override;

protected:
    Shared<SocialTokenPromise> Login() override;
};

// Its token is the JSON of the credentials. No system that the game runs on offers it.
class GameCenterLoginServiceController : public BaseLoginServiceController {
public:
    explicit GameCenterLoginServiceController(OverlayController& overlay);
    Shared<IServerRequest<ServiceAuthResponseData>> Auth(const std::string& linkToken) override;
    Shared<IServerRequest<UserServiceData>> LinkService(const std::string& linkToken) override;
    bool IsAvailable() const override;

protected:
    Shared<SocialTokenPromise> Login() override;
};

} // namespace QuillonSDK
