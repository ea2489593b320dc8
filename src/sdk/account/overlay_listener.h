#pragma once
#include "sdk/account/account.h"
#include "sdk/requests/promise.h"

// What the account's windows tell and ask the game.
namespace QuillonSDK {

// The game's answer, once it has logged in to the social network.
struct IFacebookTokenCallback {
    virtual ~IFacebookTokenCallback() = default;
    virtual void SendToken(const std::string& token) = 0;
    virtual void SendCancelled() = 0;
    virtual void SendError() = 0; // the network couldn't be reached
};

struct IQuillonIdOverlayListener {
    virtual ~IQuillonIdOverlayListener() = default;
    virtual void OnOverlayClosed(bool isAccountSwitched) = 0;
    virtual void OnOverlayError(const std::string& reason) = 0; // it couldn't open, or had to close
    // Somebody else is about to play, in the account that this token opens; a guest has no address. Answers whether the
    // game can change to it; if not, the account stays.
    virtual void OnAccountSwitching(const std::string& token, const std::string& email, Action<bool> ready) {
        ready(true);
    }
    virtual void OnFacebookLoginRequired(Shared<IFacebookTokenCallback> facebookTokenCallback) = 0;
    virtual void OnFacebookUnlinked() = 0;
    virtual void OnGooglePlayGamesUnlinked() = 0;
};

// For the SDK's own listeners.
struct IInternalOverlayListener : IQuillonIdOverlayListener {
    virtual void OnOverlayOpen() = 0;
    virtual void OnSwitchAccount(const Shared<Account>& account) = 0;
};

// ---- How far another account's player is, for whoever must choose between two

struct CustomUserProperty {
    std::string localizedName, value;
};

struct CustomUserProgress {
    std::string userName;
    bool newUser = false;
    std::vector<CustomUserProperty> properties;
};

struct CustomUserProgressResponse {
    enum class Status { Success, NetworkError };
    Shared<CustomUserProgress> progress;
    Status status = Status::Success;
};

struct ICustomUserProgressCallback {
    virtual ~ICustomUserProgressCallback() = default;
    virtual void SendProgress(const CustomUserProgress& progress) = 0;
    virtual void SendNetworkError() = 0;
};

// A game that wants its players to confirm a change of accounts implements this; ours doesn't ask.
struct ITwoStepRegistrationListener {
    virtual ~ITwoStepRegistrationListener() = default;
    virtual void OnUserProgressRequired(const std::string& token,
                                        Shared<ICustomUserProgressCallback> customUserProgressCallback) = 0;
};

class CustomUserProgressPromise : public Promise<CustomUserProgressResponse>, public ICustomUserProgressCallback {
public:
    void SendProgress(const CustomUserProgress& progress) override {
        Resolve({MakeShared<CustomUserProgress>(progress), CustomUserProgressResponse::Status::Success});
    }
    void SendNetworkError() override { Resolve({{}, CustomUserProgressResponse::Status::NetworkError}); }
};

struct CustomUserProgressRequest {
    Shared<ITwoStepRegistrationListener> twoStepRegistrationListener;
    Shared<Promise<CustomUserProgressResponse>> Send(const std::string& token) const {
        const auto promise = MakeShared<CustomUserProgressPromise>();
        twoStepRegistrationListener->OnUserProgressRequired(token, promise);
        return promise;
    }
};

} // namespace QuillonSDK
