/*
 * Speaks the account server's protocol: each method fills a request struct, and Ask sends it to a
 * v1 path and gives back a typed answer. The Describe methods tie members to the short names on
 * the wire, which must be those the server knows. Application, platform and locale go along where
 * a request has room for them, the last two filled from CoreSDK by default. Init, LogOut and the
 * link methods send the server object's own token; the sign-in methods take the previous player's
 * as a parameter.
 */
#include "sdk/account/quillon_id_server.h"

#include "sdk/core/core_sdk.h"

namespace QuillonSDK {

using engine::Secret;
using engine::Write;

// ---- Answers

void GuestUserResponseData::Describe(ClassInfo<GuestUserResponseData>& c) {
    // Two separate ids: uid is the internal one and can't be exchanged for id.
    c.Field("id", &GuestUserResponseData::id);
    c.Field("uid", &GuestUserResponseData::internalUserId);
    c.Field("tk", &GuestUserResponseData::token).As<Secret>();
    // Continue sends this token back under the same name.
    c.Field("ctk", &GuestUserResponseData::continueToken).As<Secret>();
    c.Field("cdate", &GuestUserResponseData::createTimestamp);
    c.Field("ldate", &GuestUserResponseData::loginTimestamp);
    c.Field("ms", &GuestUserResponseData::mediaSource);
    c.Field("mc", &GuestUserResponseData::mediaCampaign);
    c.Field("ses", &GuestUserResponseData::averageSessionTime);
}

// The guest's fields come in through the base, so the answers below that build on this one carry
// tk and ctk as well.
void UserResponseData::Describe(ClassInfo<UserResponseData>& c) {
    c.Base<GuestUserResponseData>();
    c.Field("app", &UserResponseData::applicationId);
    c.Field("email", &UserResponseData::email).As<Secret>();
    c.Field("apps", &UserResponseData::applications);
    c.Field("links", &UserResponseData::links);
    c.Field("c", &UserResponseData::cached);
}

// A user's answer with four more fields, so whatever takes a UserResponseData can take this one
// too.
void InitResponseData::Describe(ClassInfo<InitResponseData>& c) {
    c.Base<UserResponseData>();
    c.Field("on", &InitResponseData::isRegistered);
    c.Field("geo", &InitResponseData::countryCode);
    c.Field("out", &InitResponseData::isSignedOut);
    c.Field("locked", &InitResponseData::isLockedOut);
}

void ServiceAuthResponseData::Describe(ClassInfo<ServiceAuthResponseData>& c) {
    c.Base<UserResponseData>();
    // Auth accepts such a token and sends it under the same name, so a sign-in by mail can take
    // along the social login that had no account.
    c.Field("ltk", &ServiceAuthResponseData::linkToken).As<Secret>();
}

void LogOutResponseData::Describe(ClassInfo<LogOutResponseData>& c) {
    c.Base<UserResponseData>();
    c.Field("rtk", &LogOutResponseData::recoveryToken).As<Secret>();
}

// Not built on a user's answer, as nobody is signed in at this step. The request id is what
// ResendCode and SubmitCode need to go on.
void AuthResponseData::Describe(ClassInfo<AuthResponseData>& c) {
    c.Field("req", &AuthResponseData::requestId).As<Secret>();
    c.Field("resend", &AuthResponseData::resendTime);
    FIELDS(c, digits);
    c.Field("byHost", &AuthResponseData::byHost);
}

// No token comes back here, so this answer can't take the place of a user's.
void SaveSessionResponseData::Describe(ClassInfo<SaveSessionResponseData>& c) {
    c.Field("id", &SaveSessionResponseData::id);
    c.Field("uid", &SaveSessionResponseData::internalUserId);
    c.Field("ses", &SaveSessionResponseData::averageSessionTime);
}

// ---- Requests. A field with a key is left out when it is empty, unless it is always written.

void SaveSessionRequestData::Describe(ClassInfo<SaveSessionRequestData>& c) {
    // Without a key, so the token is written even when it is empty.
    c.Field("tk", &SaveSessionRequestData::token).As<Secret>();
    FIELDS(c, time, count);
}

// What Game Center gives to prove who plays. The signature is made over the player's id, the salt
// and the timestamp among others, so all of these must come from one and the same answer and go on
// unchanged.
void GameCenterSignature::Describe(ClassInfo<GameCenterSignature>& c) {
    c.Field("id", &GameCenterSignature::playerId).As<Secret>();
    c.Field("key", &GameCenterSignature::publicKey);
    c.Field("sign", &GameCenterSignature::signature).As<Secret>();
    c.Field("salt", &GameCenterSignature::salt).As<Secret>();
    c.Field("ts", &GameCenterSignature::timestamp);
}

// Two proofs for one player, by the team's id and by the older player id. The second has a key and
// is left out when there is none; the first is written even then.
void GameCenterCredentials::Describe(ClassInfo<GameCenterCredentials>& c) {
    c.Field("name", &GameCenterCredentials::displayName).As<Secret>();
    c.Field("tid", &GameCenterCredentials::teamPlayerSignature);
    c.Field("playerSignatureDeprecated", &GameCenterCredentials::playerSignatureDeprecated).Key("pid");
}

namespace {

constexpr size_t LOCALE_MAX_LENGTH = 16;

// Cuts, never pads: "en_US" stays as it is, while a locale of 20 characters loses its last 4.
std::string Locale() { return CoreSDK::GetLocal().substr(0, LOCALE_MAX_LENGTH); }

// The defaults are evaluated each time a request is made, so they show the device as it is at that
// moment. Designated initializers must keep the order of the members, so moving one here means
// changing Init too.
struct InitRequestData {
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    // An empty device id becomes null and is still written, as its field has no key. The
    // advertising id below has one and is left out when empty.
    TextOrNull deviceId = OrNull(CoreSDK::GetDeviceId());
    std::string advertisingId = CoreSDK::GetAdvertiseId(), locale = Locale(), token;
    std::string googlePlayToken, gameCenterToken; // nobody has them at the start
    std::string guestToken; // of the guest who gets the device back, should somebody have locked out the one who plays
    bool forceReturn = false;
    static void Describe(ClassInfo<InitRequestData>& c) {
        c.Field("app", &InitRequestData::applicationId);
        c.Field("p", &InitRequestData::platformId);
        c.Field("id", &InitRequestData::deviceId).As<Secret>();
        c.Field("advertisingId", &InitRequestData::advertisingId).Key("adid").As<Secret>();
        c.Field("locale", &InitRequestData::locale).Key("locale");
        c.Field("token", &InitRequestData::token).Key("tk").As<Secret>();
        c.Field("googlePlayToken", &InitRequestData::googlePlayToken).Key("gp").As<Secret>();
        c.Field("gameCenterToken", &InitRequestData::gameCenterToken).Key("gc").As<Secret>();
        c.Field("guestToken", &InitRequestData::guestToken).Key("guest").As<Secret>();
        c.Field("f", &InitRequestData::forceReturn);
    }
};

// The previous player's token is a plain text with a key here, so it is left out when there is
// none; the social logins send null in its place.
struct AuthRequestData {
    std::string email;
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    std::string locale = Locale(), token, linkToken;
    bool ownGarden = false;
    static void Describe(ClassInfo<AuthRequestData>& c) {
        c.Field("email", &AuthRequestData::email).As<Secret>();
        c.Field("app", &AuthRequestData::applicationId);
        c.Field("p", &AuthRequestData::platformId);
        c.Field("locale", &AuthRequestData::locale).Key("locale");
        c.Field("token", &AuthRequestData::token).Key("tk").As<Secret>();
        c.Field("linkToken", &AuthRequestData::linkToken).Key("ltk").As<Secret>();
        c.Field("ownGarden", &AuthRequestData::ownGarden).Key("own");
    }
};

// The address isn't repeated: the request id from the answer to Auth stands for it.
struct ResendCodeRequestData {
    std::string requestId;
    static void Describe(ClassInfo<ResendCodeRequestData>& c) {
        c.Field("req", &ResendCodeRequestData::requestId).As<Secret>();
    }
};

struct SubmitCodeRequestData {
    std::string requestId;
    // A number, so leading zeros are lost on the way: 004217 is sent as 4217.
    int64_t code = 0;
    bool useTwoStepRegistration = false;
    static void Describe(ClassInfo<SubmitCodeRequestData>& c) {
        c.Field("req", &SubmitCodeRequestData::requestId).As<Secret>();
        c.Field("code", &SubmitCodeRequestData::code).As<Secret>();
        c.Field("useTwoStepRegistration", &SubmitCodeRequestData::useTwoStepRegistration).Key("step");
    }
};

// GetMyUser fills this by position, so the token has to stay ahead of the flag.
struct UserRequestData {
    TextOrNull token;
    bool forceReturn = false;
    static void Describe(ClassInfo<UserRequestData>& c) {
        c.Field("tk", &UserRequestData::token).As<Secret>();
        c.Field("f", &UserRequestData::forceReturn);
    }
};

// The token goes alone, without application, platform or locale.
struct ContinueRequestData {
    std::string continueToken;
    static void Describe(ClassInfo<ContinueRequestData>& c) {
        c.Field("ctk", &ContinueRequestData::continueToken).As<Secret>();
    }
};

struct SharedAuthRequestData {
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    // The shared token that the caller was given, not the one of the server object.
    TextOrNull token;
    static void Describe(ClassInfo<SharedAuthRequestData>& c) {
        c.Field("app", &SharedAuthRequestData::applicationId);
        c.Field("p", &SharedAuthRequestData::platformId);
        c.Field("tk", &SharedAuthRequestData::token).As<Secret>();
    }
};

// LogOut fills the first three members by position and leaves the rest to their defaults. A new
// member belongs after those three, or the values would land in the wrong ones.
struct LogOutRequestData {
    TextOrNull token, guestToken; // of the player who leaves, and of the guest who comes back
    bool logOutFromAllDevices = false;
    TextOrNull deviceId = OrNull(CoreSDK::GetDeviceId());
    std::string advertisingId = CoreSDK::GetAdvertiseId(), locale = Locale();
    static void Describe(ClassInfo<LogOutRequestData>& c) {
        c.Field("tk", &LogOutRequestData::token).As<Secret>();
        c.Field("guest", &LogOutRequestData::guestToken).As<Secret>();
        c.Field("logOutFromAllDevices", &LogOutRequestData::logOutFromAllDevices).Key("all");
        c.Field("id", &LogOutRequestData::deviceId).As<Secret>();
        c.Field("advertisingId", &LogOutRequestData::advertisingId).Key("adid").As<Secret>();
        c.Field("locale", &LogOutRequestData::locale).Key("locale");
    }
};

struct FacebookAuthRequestData {
    // Facebook's token is always written, under fb; the player's own goes under tk and may be
    // null.
    std::string facebookToken;
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    std::string locale = Locale();
    TextOrNull token;
    bool useTwoStepRegistration = false;
    static void Describe(ClassInfo<FacebookAuthRequestData>& c) {
        c.Field("fb", &FacebookAuthRequestData::facebookToken).As<Secret>();
        c.Field("app", &FacebookAuthRequestData::applicationId);
        c.Field("p", &FacebookAuthRequestData::platformId);
        c.Field("locale", &FacebookAuthRequestData::locale).Key("locale");
        c.Field("tk", &FacebookAuthRequestData::token).As<Secret>();
        c.Field("useTwoStepRegistration", &FacebookAuthRequestData::useTwoStepRegistration).Key("step");
    }
};

// Of the services that give a code in place of a token.
struct ServiceAuthRequestData {
    std::string code;
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    std::string locale = Locale();
    // Null when nobody played before, and still written, as the field has no key.
    TextOrNull token;
    bool useTwoStepRegistration = false;
    static void Describe(ClassInfo<ServiceAuthRequestData>& c) {
        c.Field("code", &ServiceAuthRequestData::code).As<Secret>();
        c.Field("app", &ServiceAuthRequestData::applicationId);
        c.Field("p", &ServiceAuthRequestData::platformId);
        c.Field("locale", &ServiceAuthRequestData::locale).Key("locale");
        c.Field("tk", &ServiceAuthRequestData::token).As<Secret>();
        c.Field("useTwoStepRegistration", &ServiceAuthRequestData::useTwoStepRegistration).Key("step");
    }
};

// The credentials are spread over the request itself, not nested, under the names they have in
// GameCenterCredentials: name, tid and pid.
struct GameCenterAuthRequestData {
    int16_t applicationId = 0;
    uint8_t platformId = CoreSDK::GetOsPlatform();
    std::string locale = Locale();
    TextOrNull token;
    std::string displayName;
    // Either may be null: tid is then written as null, and pid is left out.
    Shared<GameCenterSignature> teamPlayerSignature, playerSignatureDeprecated;
    bool useTwoStepRegistration = false;
    static void Describe(ClassInfo<GameCenterAuthRequestData>& c) {
        c.Field("app", &GameCenterAuthRequestData::applicationId);
        c.Field("p", &GameCenterAuthRequestData::platformId);
        c.Field("locale", &GameCenterAuthRequestData::locale).Key("locale");
        c.Field("tk", &GameCenterAuthRequestData::token).As<Secret>();
        c.Field("name", &GameCenterAuthRequestData::displayName).As<Secret>();
        c.Field("tid", &GameCenterAuthRequestData::teamPlayerSignature);
        c.Field("playerSignatureDeprecated", &GameCenterAuthRequestData::playerSignatureDeprecated).Key("pid");
        c.Field("useTwoStepRegistration", &GameCenterAuthRequestData::useTwoStepRegistration).Key("step");
    }
};

// Links need no application, platform or locale: the token names the account that takes the login.
struct LinkFacebookRequestData {
    TextOrNull token;
    std::string facebookToken;
    static void Describe(ClassInfo<LinkFacebookRequestData>& c) {
        c.Field("tk", &LinkFacebookRequestData::token).As<Secret>();
        c.Field("fb", &LinkFacebookRequestData::facebookToken).As<Secret>();
    }
};

// One shape for Apple, Google and Google Play; the path tells the server which of them the code is
// from.
struct LinkServiceRequestData {
    TextOrNull token;
    std::string code;
    static void Describe(ClassInfo<LinkServiceRequestData>& c) {
        c.Field("tk", &LinkServiceRequestData::token).As<Secret>();
        c.Field("code", &LinkServiceRequestData::code).As<Secret>();
    }
};

// The same four values as in the sign-in by Game Center, but the token is that of the account that
// takes the login, not of a previous player.
struct LinkGameCenterRequestData {
    TextOrNull token;
    std::string displayName;
    Shared<GameCenterSignature> teamPlayerSignature, playerSignatureDeprecated;
    static void Describe(ClassInfo<LinkGameCenterRequestData>& c) {
        c.Field("tk", &LinkGameCenterRequestData::token).As<Secret>();
        c.Field("name", &LinkGameCenterRequestData::displayName).As<Secret>();
        c.Field("tid", &LinkGameCenterRequestData::teamPlayerSignature);
        c.Field("playerSignatureDeprecated", &LinkGameCenterRequestData::playerSignatureDeprecated).Key("pid");
    }
};

// Names the linked login by its id and its type together; this id is the service's, not the
// player's.
struct UnlinkServiceRequestData {
    TextOrNull token;
    std::string serviceId, type;
    static void Describe(ClassInfo<UnlinkServiceRequestData>& c) {
        c.Field("tk", &UnlinkServiceRequestData::token).As<Secret>();
        c.Field("id", &UnlinkServiceRequestData::serviceId);
        c.Field("type", &UnlinkServiceRequestData::type);
    }
};

} // namespace

// Within the initializers baseUrl and applicationId mean the parameters, so nothing may read
// baseUrl there once it has been moved. The factory gets the User-Agent here once, for the
// requests it makes.
QuillonIdServer::QuillonIdServer(std::string baseUrl, int16_t applicationId)
    : baseUrl(std::move(baseUrl)),
      applicationId(applicationId), requestFactory{{{"User-Agent", ServerUtils::GetDefaultUserAgentString()}},
                                                   QuillonIdConstants::LOG_TYPE} {}

// A return type stands before the class's scope is entered, so the short name needs this alias.
// For the same reason Anything is written in full in the return types below.
template <class T> using Request = QuillonIdServer::Request<T>;

Request<InitResponseData> QuillonIdServer::Init(bool forceReturn, const std::string& guestToken) const {
    // The Google Play and Game Center tokens aren't set, so they stay empty and, having keys, are
    // left out. An empty guest token is left out in the same way.
    return Ask<InitResponseData>("v1/init", InitRequestData{.applicationId = applicationId,
                                                            .token = token,
                                                            .guestToken = guestToken,
                                                            .forceReturn = forceReturn});
}

Request<UserResponseData> QuillonIdServer::GetMyUser(const std::string& token, bool forceReturn) const {
    // The parameter hides the object's own token, so an account can be asked about before it
    // becomes the current one.
    return Ask<UserResponseData>("v1/me", UserRequestData{OrNull(token), forceReturn});
}

Request<LogOutResponseData> QuillonIdServer::LogOut(bool logOutFromAllDevices, const std::string& guestToken) const {
    // Sends the object's own token, so it must still be that of the player who leaves; a new token
    // may be set only after this. The guest's is null when no guest comes back.
    return Ask<LogOutResponseData>("v1/logout",
                                   LogOutRequestData{OrNull(token), OrNull(guestToken), logOutFromAllDevices});
}

Request<UserResponseData> QuillonIdServer::AuthBySharedToken(const std::string& sharedToken) const {
    // The object's own token isn't sent, so this request doesn't tell the server who played
    // before.
    return Ask<UserResponseData>("v1/shared",
                                 SharedAuthRequestData{.applicationId = applicationId, .token = OrNull(sharedToken)});
}

Request<UserResponseData> QuillonIdServer::Continue(const std::string& continueToken) const {
    // The continue token alone decides which account answers; neither the own token nor the
    // application goes along.
    return Ask<UserResponseData>("v1/continue", ContinueRequestData{continueToken});
}

Request<SaveSessionResponseData> QuillonIdServer::SaveSession(const std::string& token, int64_t time,
                                                              int64_t count) const {
    // The token is the caller's choice here too, not the object's. Time and count have the same
    // type and are filled by position, so exchanging them would still compile.
    return Ask<SaveSessionResponseData>("v1/session", SaveSessionRequestData{token, time, count});
}

// ---- By a code that is sent by mail

Request<AuthResponseData> QuillonIdServer::Auth(const std::string& email, const std::string& linkToken,
                                                const std::string& previousToken, bool ownGarden) const {
    // The link token comes before the previous player's among the parameters and after it among
    // the members. Both are texts, and only the names in the initializer keep them apart.
    return Ask<AuthResponseData>("v1/auth", AuthRequestData{.email = email,
                                                            .applicationId = applicationId,
                                                            .token = previousToken,
                                                            .linkToken = linkToken,
                                                            .ownGarden = ownGarden});
}

Request<QuillonIdServer::Anything> QuillonIdServer::ResendCode(const std::string& requestId) const {
    // The answer has no typed request id, so the caller goes on with the one it has.
    return Ask<Anything>("v1/resend", ResendCodeRequestData{requestId});
}

Request<UserResponseData> QuillonIdServer::SubmitCode(const std::string& requestId, int64_t code,
                                                      bool useTwoStepRegistration) const {
    // Answers with a plain user, unlike the social logins below, whose answer has room for a link
    // token.
    return Ask<UserResponseData>("v1/code", SubmitCodeRequestData{requestId, code, useTwoStepRegistration});
}

// ---- By a social login

Request<ServiceAuthResponseData> QuillonIdServer::FacebookAuth(const std::string& facebookToken,
                                                               const std::string& previousToken,
                                                               bool useTwoStepRegistration) const {
    // Has a struct of its own because the login goes under fb, where the other services use code.
    return Ask<ServiceAuthResponseData>("v1/facebook",
                                        FacebookAuthRequestData{.facebookToken = facebookToken,
                                                                .applicationId = applicationId,
                                                                .token = OrNull(previousToken),
                                                                .useTwoStepRegistration = useTwoStepRegistration});
}

// Builds the one body that Apple, Google and Google Play share, so a new field for them is added
// here once. An empty previous token becomes null.
static ServiceAuthRequestData ByCode(const std::string& code, int16_t applicationId, const std::string& previousToken,
                                     bool useTwoStepRegistration) {
    return {.code = code,
            .applicationId = applicationId,
            .token = OrNull(previousToken),
            .useTwoStepRegistration = useTwoStepRegistration};
}

Request<ServiceAuthResponseData> QuillonIdServer::AppleAuth(const std::string& appleToken,
                                                            const std::string& previousToken, bool twoSteps) const {
    // Apple's token travels in the field named code.
    return Ask<ServiceAuthResponseData>("v1/apple", ByCode(appleToken, applicationId, previousToken, twoSteps));
}

Request<ServiceAuthResponseData> QuillonIdServer::GoogleAuth(const std::string& googleToken,
                                                             const std::string& previousToken, bool twoSteps) const {
    return Ask<ServiceAuthResponseData>("v1/google", ByCode(googleToken, applicationId, previousToken, twoSteps));
}

Request<ServiceAuthResponseData>
QuillonIdServer::GooglePlayAuth(const std::string& authCode, const std::string& previousToken, bool twoSteps) const {
    // A path apart from v1/google: the auth code of Google Play and the token of a Google login
    // aren't interchangeable, though both go as code.
    return Ask<ServiceAuthResponseData>("v1/googleplay", ByCode(authCode, applicationId, previousToken, twoSteps));
}

Request<ServiceAuthResponseData> QuillonIdServer::GameCenterAuth(const GameCenterCredentials& credentials,
                                                                 const std::string& previousToken,
                                                                 bool twoSteps) const {
    // The signatures are passed on as shared pointers, so a missing one stays null in the request.
    return Ask<ServiceAuthResponseData>(
        "v1/gamecenter", GameCenterAuthRequestData{.applicationId = applicationId,
                                                   .token = OrNull(previousToken),
                                                   .displayName = credentials.displayName,
                                                   .teamPlayerSignature = credentials.teamPlayerSignature,
                                                   .playerSignatureDeprecated = credentials.playerSignatureDeprecated,
                                                   .useTwoStepRegistration = twoSteps});
}

// Adds a login to the account whose token the object holds, so that token must be set before. The
// answer describes the linked service and brings no new user or token.
Request<UserServiceData> QuillonIdServer::LinkFacebook(const std::string& facebookToken) const {
    return Ask<UserServiceData>("v1/facebook-link", LinkFacebookRequestData{OrNull(token), facebookToken});
}

Request<UserServiceData> QuillonIdServer::LinkApple(const std::string& appleToken) const {
    // The object's token comes first and the service's second; as the struct is filled by
    // position, the order of its members counts.
    return Ask<UserServiceData>("v1/apple-link", LinkServiceRequestData{OrNull(token), appleToken});
}

Request<UserServiceData> QuillonIdServer::LinkGoogle(const std::string& googleToken) const {
    return Ask<UserServiceData>("v1/google-link", LinkServiceRequestData{OrNull(token), googleToken});
}

Request<UserServiceData> QuillonIdServer::LinkGooglePlay(const std::string& authCode) const {
    return Ask<UserServiceData>("v1/googleplay-link", LinkServiceRequestData{OrNull(token), authCode});
}

Request<UserServiceData> QuillonIdServer::LinkGameCenter(const GameCenterCredentials& credentials) const {
    // Filled by position, and the two signatures have the same type: the team's must come before
    // the older one, as in the struct, or each would go under the other's name.
    return Ask<UserServiceData>("v1/gamecenter-link", LinkGameCenterRequestData{OrNull(token), credentials.displayName,
                                                                                credentials.teamPlayerSignature,
                                                                                credentials.playerSignatureDeprecated});
}

Request<QuillonIdServer::Anything> QuillonIdServer::UnlinkService(const std::string& serviceId,
                                                                  const std::string& type) const {
    // Both arguments are texts filled by position, the id before the type. As with the links, the
    // object's own token says whose login is taken away.
    return Ask<Anything>("v1/service-unlink", UnlinkServiceRequestData{OrNull(token), serviceId, type});
}

} // namespace QuillonSDK
