#pragma once
#include "prelude.h"

// Services of phones and their stores through which a player may sign in. This machine has none of them, so each stays
// none; whoever brings the game to a phone sets it.
namespace SignIn {

struct Google {
    enum Status : int { SuccessCached = -1, Success = 0, Canceled = 2, NetworkError = 8 };
    struct Answer {
        int status = Success;
        std::string displayName, serverAuthCode;
    };
    virtual ~Google() = default;
    virtual bool IsConfigured() const = 0;
    // It then gives codes by which a server can ask for the player's mail address.
    virtual void Configure(const std::string& webClientId) = 0;
    virtual void SignOut() = 0;
    virtual void Start(Action<Answer> answer) = 0;
    virtual void Dispose() = 0; // the answer isn't wanted any more
    static inline Shared<Google> Instance;
};

enum class GooglePlaySignInStatus {
    Success,
    UiSignInRequired,
    DeveloperError,
    NetworkError,
    InternalError,
    Canceled,
    AlreadyInProgress,
    Failed,
    NotAuthenticated,
};
struct IGooglePlayGamesCommunicator {
    virtual ~IGooglePlayGamesCommunicator() = default;
    virtual bool IsAuthenticated() const = 0;
    virtual void SignOut() = 0;
    virtual void Authenticate(Action<GooglePlaySignInStatus> callback) = 0;
    virtual std::string GetServerAuthCode() const = 0;
    virtual std::string GetUserId() const = 0;
    static inline Shared<IGooglePlayGamesCommunicator> Instance;
};

struct Apple {
    struct Answer {
        std::string authorizationCode; // of a credential; empty when it has none
        int64_t errorCode = 0;         // else 0
        std::string failureReason, description;
    };
    virtual ~Apple() = default;
    virtual void LoginWithAppleId(Action<Answer> answer) = 0; // with the mail address
    static inline Shared<Apple> Instance;
};

struct GameCenter {
    struct Identity {
        std::string playerId, publicKey, signature, salt; // signed by the platform
        int64_t timestamp = 0;
        int64_t errorCode = 0; // not 0: there is no identity
        std::string error;
        bool isNetworkError = false;
        bool HasSignature() const { return !signature.empty(); }
    };
    virtual ~GameCenter() = default;
    virtual bool IsSignedIn() const = 0;
    virtual std::string UserName() const = 0;
    virtual void GenerateIdentity(bool deprecatedMethod, Action<Identity> answer) = 0;
    static inline Shared<GameCenter> Instance;
};

} // namespace SignIn
