#pragma once
#include "sdk/account/account.h"
#include "sdk/requests/server_request.h"

// What the account's server is asked, and what it answers.
namespace QuillonSDK {

// ---- Answers

struct GuestUserResponseData {
    int64_t id = 0, internalUserId = 0;
    std::string token;         // of the account to play on
    std::string continueToken; // in its place: that account first wants to be asked for
    int64_t createTimestamp = 0;
    std::optional<int> loginTimestamp;
    std::string mediaSource, mediaCampaign;
    std::optional<int64_t> averageSessionTime;
    static void Describe(ClassInfo<GuestUserResponseData>& c);
};

struct UserResponseData : GuestUserResponseData {
    int16_t applicationId = 0;
    std::string email;
    SavedList<UserApplicationData> applications;
    SavedList<UserServiceData> links;
    bool cached = false; // what the client has is right; only the token is new
    static void Describe(ClassInfo<UserResponseData>& c);
};

struct InitResponseData : UserResponseData {
    bool isRegistered = false;
    std::string countryCode;
    bool isSignedOut = false; // the account that asked has ended: the device is its guest's
    bool isLockedOut = false; // because another device has said so
    static void Describe(ClassInfo<InitResponseData>& c);
};

struct ServiceAuthResponseData : UserResponseData {
    std::string linkToken; // nobody has this social login yet; an account that is made now can take it
    static void Describe(ClassInfo<ServiceAuthResponseData>& c);
};

struct LogOutResponseData : UserResponseData { // a guest's
    std::string recoveryToken;                 // opens the account again that was left
    static void Describe(ClassInfo<LogOutResponseData>& c);
};

struct AuthResponseData {
    std::string requestId;
    int64_t resendTime = 0; // seconds before another code may be asked for
    int digits = 6;         // that the code has
    bool byHost = false;    // nobody brings the letter: whoever runs the server has it
    static void Describe(ClassInfo<AuthResponseData>& c);
};

struct SaveSessionResponseData {
    int64_t id = 0, internalUserId = 0, averageSessionTime = 0;
    static void Describe(ClassInfo<SaveSessionResponseData>& c);
};

// ---- What some of the requests carry

struct SaveSessionRequestData {
    std::string token;           // under which it was played
    int64_t time = 0, count = 0; // seconds, and in how many sessions
    static void Describe(ClassInfo<SaveSessionRequestData>& c);
};

// Signed by the platform.
struct GameCenterSignature {
    std::string playerId, publicKey, signature, salt;
    int64_t timestamp = 0;
    static void Describe(ClassInfo<GameCenterSignature>& c);
};

struct GameCenterCredentials {
    std::string displayName;
    Shared<GameCenterSignature> teamPlayerSignature, playerSignatureDeprecated; // the second may be missing
    static void Describe(ClassInfo<GameCenterCredentials>& c);
};

// Each operation builds a request; whoever wants the answer sends it.
class QuillonIdServer {
public:
    template <class T> using Request = Shared<IServerRequest<T>>;
    using Anything = engine::JsonValue; // an answer that nobody reads

    QuillonIdServer(std::string baseUrl, int16_t applicationId);
    virtual ~QuillonIdServer() = default;
    void SetToken(const std::string& value) { token = value; }

    virtual Request<InitResponseData> Init(bool forceReturn, const std::string& guestToken = {}) const;
    Request<UserResponseData> GetMyUser(const std::string& token, bool forceReturn) const;
    Request<LogOutResponseData> LogOut(bool logOutFromAllDevices, const std::string& guestToken = {}) const;
    Request<UserResponseData> AuthBySharedToken(const std::string& sharedToken) const;
    Request<UserResponseData> Continue(const std::string& continueToken) const;
    Request<SaveSessionResponseData> SaveSession(const std::string& token, int64_t time, int64_t count) const;

    // ---- By a code that is sent by mail
    // An address that nobody has yet gets the garden of the guest who has the previous token, or one of its own.
    Request<AuthResponseData> Auth(const std::string& email, const std::string& linkToken,
                                   const std::string& previousToken, bool ownGarden) const;
    Request<Anything> ResendCode(const std::string& requestId) const;
    Request<UserResponseData> SubmitCode(const std::string& requestId, int64_t code, bool useTwoStepRegistration) const;

    // ---- By a social login
    Request<ServiceAuthResponseData> FacebookAuth(const std::string& facebookToken, const std::string& previousToken,
                                                  bool useTwoStepRegistration) const;
    Request<ServiceAuthResponseData> AppleAuth(const std::string& appleToken, const std::string& previousToken,
                                               bool useTwoStepRegistration) const;
    Request<ServiceAuthResponseData> GoogleAuth(const std::string& googleToken, const std::string& previousToken,
                                                bool useTwoStepRegistration) const;
    Request<ServiceAuthResponseData> GooglePlayAuth(const std::string& authCode, const std::string& previousToken,
                                                    bool useTwoStepRegistration) const;
    Request<ServiceAuthResponseData> GameCenterAuth(const GameCenterCredentials& credentials,
                                                    const std::string& previousToken,
                                                    bool useTwoStepRegistration) const;
    Request<UserServiceData> LinkFacebook(const std::string& facebookToken) const;
    Request<UserServiceData> LinkApple(const std::string& appleToken) const;
    Request<UserServiceData> LinkGoogle(const std::string& googleToken) const;
    Request<UserServiceData> LinkGooglePlay(const std::string& authCode) const;
    Request<UserServiceData> LinkGameCenter(const GameCenterCredentials& credentials) const;
    Request<Anything> UnlinkService(const std::string& serviceId, const std::string& type) const;

private:
    template <class T, class Post> Request<T> Ask(const char* path, Post postData) const {
        return requestFactory.CreatePostRequest<T>(baseUrl + path, std::move(postData));
    }

    const std::string baseUrl;
    const int16_t applicationId;
    const ServerRequestFactory requestFactory;
    std::string token; // of the current account
};

} // namespace QuillonSDK
