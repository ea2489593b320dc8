/*
 * Signs the player in to the social services and turns what they hand out into requests to the
 * account's server. GetLinkToken runs a controller's Login, repeating it after connection failures
 * if the player wishes, and resolves one promise with the token or the reason there is none. The
 * caller then passes that token to Auth or LinkService of the same controller, as its format
 * depends on the service. The functions at the end choose the controllers for each platform from
 * the settings and the sign-in instances that exist.
 */
#include "sdk/account/sign_in/login_service_controllers.h"

#include "engine/text/format.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/core/quillon_settings.h"
#include "services/sign_in/sign_in_services.h"

namespace QuillonSDK {

using SignIn::GooglePlaySignInStatus;
using SignIn::IGooglePlayGamesCommunicator;

static constexpr const char* IdPart = QuillonIdConstants::LOG_TYPE;

// ---- What all have in common

const QuillonIdServer& BaseLoginServiceController::Server() const { return *QuillonId::Service()->Server(); }

// Empty if nobody had an account when the windows opened. Each Auth below sends it along with the
// social token, while the LinkService requests go without it.
std::string BaseLoginServiceController::PreviousToken() const {
    return overlay.PreOpenningAccount ? overlay.PreOpenningAccount->Token() : "";
}

// One request serves all services, since only the type given to the constructor differs.
Shared<IServerRequest<engine::JsonValue>> BaseLoginServiceController::UnlinkService(const std::string& id) {
    return Server().UnlinkService(id, std::string(serviceType));
}

// The caller gets one promise for the whole sequence of tries. Each Login makes a promise of its
// own, and only the final response reaches this one.
Shared<SocialTokenPromise> BaseLoginServiceController::GetLinkToken() {
    const auto result = MakeShared<SocialTokenPromise>();
    Try(result);
    return result;
}

void BaseLoginServiceController::Try(const Shared<SocialTokenPromise>& result) {
    Login()->Done(
        [this, result, service = Ref<QuillonIdService>(QuillonId::Service())](const SocialTokenResponse& response) {
            const bool isOffline = response.status == SocialTokenResponseStatus::NetworkError;
            // The order of the tests matters. The service holds the overlay controller, which in
            // turn owns this object, so the service has to be alive before overlay is read.
            // Success, cancellation and other errors pass through unchanged, as does a network
            // error when no window is left to ask in.
            if (!isOffline || !service || !overlay.CurrentOverlay) return result->Resolve(response);
            // The first action starts a new Login for the same result. The second gives up, and
            // the caller receives the network error of the last try.
            overlay.CurrentOverlay->OpenNoConnectionWindow([this, result] { Try(result); },
                                                           [result, response] { result->Resolve(response); });
        });
}

// Shows the overlay button until the promise is resolved, by the tap or by the service, and makes
// a tap count as cancellation. Without an open overlay or canvas nothing is set up, and only the
// service can answer.
void BaseLoginServiceController::CancelByTap(const Shared<SocialTokenPromise>& promise) const {
    const Ref<CanvasWindow> canvas = overlay.CurrentOverlay ? overlay.CurrentOverlay->Canvas() : nullptr;
    if (!canvas) return;
    // The button keeps the promise, should the other side forget to answer. The promise keeps nothing of the button: a
    // window that goes first takes both along.
    const Ref<SocialTokenPromise> unanswered(promise);
    // The promise's address is the key of the handler, so the cleanup below removes just the one
    // that belongs to this login.
    canvas->OverlayButtonClickEvent().Add(
        promise.get(), [promise] { promise->Resolve(SocialTokenResponse::CreateCanceledResponse()); });
    canvas->UpdateOverlayButtonVisibility(true);
    promise->Done([canvas, unanswered] {
        if (!canvas) return;
        canvas->OverlayButtonClickEvent().RemoveAll(unanswered.Get());
        canvas->UpdateOverlayButtonVisibility(false);
    });
}

// ---- The social network

namespace {

// The game receives the promise itself as its callback. SendError always becomes a network error,
// so whatever went wrong there, Try offers the player another attempt.
class FacebookTokenPromise : public SocialTokenPromise, public IFacebookTokenCallback {
public:
    void SendToken(const std::string& token) override { Resolve(SocialTokenResponse::CreateSuccessfulResponse(token)); }
    void SendCancelled() override { Resolve(SocialTokenResponse::CreateCanceledResponse()); }
    void SendError() override { Resolve(SocialTokenResponse::CreateNetworkErrorResponse()); }
};

} // namespace

FacebookLoginServiceController::FacebookLoginServiceController(OverlayController& overlay)
    : BaseLoginServiceController(overlay, QuillonIdConstants::FACEBOOK) {}

Shared<SocialTokenPromise> FacebookLoginServiceController::Login() {
    const auto promise = MakeShared<FacebookTokenPromise>();
    // Set up before the listener is called, so the player can give up from the moment the game
    // starts its sign-in. Without a listener nobody could ever answer, and the promise is
    // cancelled right away.
    CancelByTap(promise);
    if (const Shared<IInternalOverlayListener>& listener = overlay.Listener())
        listener->OnFacebookLoginRequired(promise);
    else
        promise->SendCancelled();
    return promise;
}

Shared<IServerRequest<ServiceAuthResponseData>> FacebookLoginServiceController::Auth(const std::string& linkToken) {
    return Server().FacebookAuth(linkToken, PreviousToken(), TwoSteps());
}

Shared<IServerRequest<UserServiceData>> FacebookLoginServiceController::LinkService(const std::string& linkToken) {
    return Server().LinkFacebook(linkToken);
}

// ---- Google Sign-In

GoogleLoginServiceController::GoogleLoginServiceController(OverlayController& overlay, const std::string& webClientId)
    : BaseLoginServiceController(overlay, QuillonIdConstants::GOOGLE) {
    // The Google instance is shared and takes its configuration once. A later controller works
    // with the first client id, even if its own differs. The instance must exist here, which the
    // platform functions below check before they create this controller.
    if (SignIn::Google::Instance->IsConfigured())
        QuillonDebug::LogError(IdPart, "Ignoring new GoogleSignIn Configuration because it has been already set");
    else
        SignIn::Google::Instance->Configure(webClientId);
}

Shared<SocialTokenPromise> GoogleLoginServiceController::Login() {
    using SignIn::Google;
    const auto promise = MakeShared<SocialTokenPromise>();
    Google::Instance->SignOut(); // so that the player may choose among his accounts
    // Tells the two ways of ending apart. If the promise is resolved while this is still false,
    // the player has tapped to cancel, and the running Google sign-in is disposed of. The callback
    // sets it before it resolves, because resolving runs the handler that reads it.
    const auto isAnswered = std::make_shared<bool>(false);
    promise->Done([isAnswered] {
        if (!*isAnswered) Google::Instance->Dispose();
    });
    CancelByTap(promise);
    Google::Instance->Start(Action<Google::Answer>([promise, isAnswered](const Google::Answer& answer) {
        *isAnswered = true;
        switch (answer.status) {
        case Google::Canceled:
            QuillonDebug::LogDebug(IdPart, "GoogleSignIn Cancelled");
            return promise->Resolve(SocialTokenResponse::CreateCanceledResponse());
        case Google::Success:
        // A cached success counts like a fresh one, as both carry an auth code for the server.
        // Google is signed out again on the device, and only the code goes on.
        case Google::SuccessCached:
            Google::Instance->SignOut();
            return promise->Resolve(SocialTokenResponse::CreateSuccessfulResponse(answer.serverAuthCode));
        default:
            QuillonDebug::LogError(IdPart,
                                   [&] { return engine::Format("GoogleSignIn Failed Status: {0}", answer.status); });
            // The network error has to keep its own kind, since Try offers a repeat for no other.
            // The remaining statuses are passed on as numbers.
            return promise->Resolve(answer.status == Google::NetworkError
                                        ? SocialTokenResponse::CreateNetworkErrorResponse()
                                        : SocialTokenResponse::CreateSocialSdkErrorResponse(answer.status));
        }
    }));
    return promise;
}

Shared<IServerRequest<ServiceAuthResponseData>> GoogleLoginServiceController::Auth(const std::string& linkToken) {
    return Server().GoogleAuth(linkToken, PreviousToken(), TwoSteps());
}

Shared<IServerRequest<UserServiceData>> GoogleLoginServiceController::LinkService(const std::string& linkToken) {
    return Server().LinkGoogle(linkToken);
}

// ---- Google Play Games

GooglePlayLoginServiceController::GooglePlayLoginServiceController(OverlayController& overlay)
    : BaseLoginServiceController(overlay, QuillonIdConstants::GOOGLE_PLAY) {}

// There is no CancelByTap here, so once Authenticate has started, the promise waits for the answer
// of Google Play Games.
Shared<SocialTokenPromise> GooglePlayLoginServiceController::Login() {
    const auto promise = MakeShared<SocialTokenPromise>();
    const Shared<IGooglePlayGamesCommunicator>& games = IGooglePlayGamesCommunicator::Instance;
    // An existing session yields no token. The caller gets an internal error, which Try doesn't
    // repeat, and a later call finds the player signed out and reaches Authenticate.
    if (games->IsAuthenticated()) {
        games->SignOut(); // the next try asks the player
        promise->Resolve(SocialTokenResponse::CreateInternalSdkErrorResponse());
        return promise;
    }
    // The callback holds its own reference to the communicator, because it asks for the auth code
    // only when the answer comes.
    games->Authenticate(Action<GooglePlaySignInStatus>([promise, games](GooglePlaySignInStatus status) {
        QuillonDebug::LogDebug(IdPart, [&] {
            return engine::Format("Google Play Games authention result: {0} authenticated: {1}", int(status),
                                  games->IsAuthenticated());
        });
        if (status == GooglePlaySignInStatus::Success)
            promise->Resolve(SocialTokenResponse::CreateSuccessfulResponse(games->GetServerAuthCode()));
        else if (status == GooglePlaySignInStatus::NetworkError)
            promise->Resolve(SocialTokenResponse::CreateNetworkErrorResponse());
        else
            promise->Resolve(SocialTokenResponse::CreateSocialSdkErrorResponse(int(status)));
    }));
    return promise;
}

void GooglePlayLoginServiceController::SignOut() {
    const Shared<IGooglePlayGamesCommunicator>& games = IGooglePlayGamesCommunicator::Instance;
    if (games->IsAuthenticated()) games->SignOut();
    // The overlay is told even if the device was signed out already.
    overlay.OnGooglePlayGamesUnlinked();
}

Shared<IServerRequest<ServiceAuthResponseData>> GooglePlayLoginServiceController::Auth(const std::string& linkToken) {
    return Server().GooglePlayAuth(linkToken, PreviousToken(), TwoSteps());
}

Shared<IServerRequest<UserServiceData>> GooglePlayLoginServiceController::LinkService(const std::string& linkToken) {
    return Server().LinkGooglePlay(linkToken);
}

// ---- Sign in with Apple

AppleLoginServiceController::AppleLoginServiceController(OverlayController& overlay)
    : BaseLoginServiceController(overlay, QuillonIdConstants::APPLE) {}

// The error code decides first, and a code of 0 alone is not yet a success: without an
// authorization code the server would have nothing to check, so that case ends as an internal
// error. Connection failures aren't told apart from other nonzero codes.
Shared<SocialTokenPromise> AppleLoginServiceController::Login() {
    const auto promise = MakeShared<SocialTokenPromise>();
    SignIn::Apple::Instance->LoginWithAppleId(
        Action<SignIn::Apple::Answer>([promise](const SignIn::Apple::Answer& answer) {
            if (answer.errorCode != 0) {
                QuillonDebug::LogError(IdPart, [&] {
                    return engine::Format("AppleSignIn Error Code: {0} Reason: {1} Description: {2}", answer.errorCode,
                                          answer.failureReason, answer.description);
                });
                promise->Resolve(SocialTokenResponse::CreateSocialSdkErrorResponse(answer.errorCode));
            } else if (answer.authorizationCode.empty()) {
                promise->Resolve(SocialTokenResponse::CreateInternalSdkErrorResponse());
            } else {
                promise->Resolve(SocialTokenResponse::CreateSuccessfulResponse(answer.authorizationCode));
            }
        }));
    return promise;
}

Shared<IServerRequest<ServiceAuthResponseData>> AppleLoginServiceController::Auth(const std::string& linkToken) {
    return Server().AppleAuth(linkToken, PreviousToken(), TwoSteps());
}

Shared<IServerRequest<UserServiceData>> AppleLoginServiceController::LinkService(const std::string& linkToken) {
    return Server().LinkApple(linkToken);
}

// ---- Game Center

static Shared<GameCenterSignature> SignatureOf(const SignIn::GameCenter::Identity& identity) {
    // A null result stands for a missing signature. Login lets that happen only for the older one.
    if (!identity.HasSignature()) return {};
    return MakeShared<GameCenterSignature>(GameCenterSignature{identity.playerId, identity.publicKey,
                                                               identity.signature, identity.salt, identity.timestamp});
}

// Reverses the ToJson at the end of Login, so the token must come from there. FromJson throws
// engine::FormatError on text it can't read.
static GameCenterCredentials CredentialsOf(const std::string& token) {
    GameCenterCredentials credentials;
    engine::FromJson(token, credentials);
    return credentials;
}

GameCenterLoginServiceController::GameCenterLoginServiceController(OverlayController& overlay)
    : BaseLoginServiceController(overlay, QuillonIdConstants::GAME_CENTER) {}

// The instance is tested first, as it may be null. Login repeats this check before it uses the
// instance.
bool GameCenterLoginServiceController::IsAvailable() const {
    return SignIn::GameCenter::Instance && SignIn::GameCenter::Instance->IsSignedIn();
}

Shared<SocialTokenPromise> GameCenterLoginServiceController::Login() {
    using Identity = SignIn::GameCenter::Identity;
    const auto promise = MakeShared<SocialTokenPromise>();
    if (!IsAvailable()) {
        QuillonDebug::LogError(IdPart, "GCIdentity error: User is not logged in GameCenter");
        promise->Resolve(SocialTokenResponse::CreateInternalSdkErrorResponse());
        return promise;
    }
    const Shared<SignIn::GameCenter>& center = SignIn::GameCenter::Instance;
    // Two identities are asked for, one after the other, and the promise is resolved after the
    // second. Only the first one is required: if it has no signature, the login fails here and the
    // older one is never requested.
    center->GenerateIdentity(
        false, Action<Identity>([promise, center](const Identity& identity) {
            if (!identity.HasSignature()) {
                QuillonDebug::LogError(IdPart, [&] { return "GCIdentity error = " + identity.error; });
                return promise->Resolve(identity.isNetworkError
                                            ? SocialTokenResponse::CreateNetworkErrorResponse()
                                            : SocialTokenResponse::CreateSocialSdkErrorResponse(identity.errorCode));
            }
            // Older accounts know the player by the older signature, if there is one.
            const auto finish = [promise, center, identity](const Identity& older) {
                const GameCenterCredentials credentials{center->UserName(), SignatureOf(identity), SignatureOf(older)};
                promise->Resolve(SocialTokenResponse::CreateSuccessfulResponse(engine::ToJson(credentials)));
            };
            // A failure of this second request doesn't fail the login. The credentials then go out
            // with the current signature and a null older one.
            center->GenerateIdentity(true, Action<Identity>(finish));
        }));
    return promise;
}

Shared<IServerRequest<ServiceAuthResponseData>> GameCenterLoginServiceController::Auth(const std::string& linkToken) {
    return Server().GameCenterAuth(CredentialsOf(linkToken), PreviousToken(), TwoSteps());
}

Shared<IServerRequest<UserServiceData>> GameCenterLoginServiceController::LinkService(const std::string& linkToken) {
    return Server().LinkGameCenter(CredentialsOf(linkToken));
}

// ---- Which are offered

LoginControllers AndroidSocialLoginService::CreateLoginControllers(OverlayController& overlay) {
    const QuillonSettings& settings = *QuillonSettings::Instance();
    LoginControllers controllers;
    // A button needs both its setting and a sign-in instance on the device. The order of the
    // push_back calls is the order of the buttons: Google, Google Play, Facebook.
    if (settings.IsGoogleAuthAndroidEnabled && SignIn::Google::Instance)
        controllers.push_back(MakeShared<GoogleLoginServiceController>(overlay, settings.GoogleClientId));
    if (settings.IsGooglePlayAuthEnabled) {
        if (IGooglePlayGamesCommunicator::Instance)
            controllers.push_back(MakeShared<GooglePlayLoginServiceController>(overlay));
        else
            QuillonDebug::LogDebug(IdPart,
                                   "GooglePlayGamesCommunicator has not been found. Check QuillonSettings, please.");
    }
    // Added without a condition, since the game does this sign-in through the listener, so the
    // list is never empty.
    controllers.push_back(MakeShared<FacebookLoginServiceController>(overlay));
    return controllers;
}

// Apple comes first here and Google last, after Facebook. With Apple and Google switched off,
// Facebook alone remains.
LoginControllers IosSocialLoginService::CreateLoginControllers(OverlayController& overlay) {
    const QuillonSettings& settings = *QuillonSettings::Instance();
    LoginControllers controllers;
    if (settings.IsAppleAuthEnabled && SignIn::Apple::Instance)
        controllers.push_back(MakeShared<AppleLoginServiceController>(overlay));
    controllers.push_back(MakeShared<FacebookLoginServiceController>(overlay));
    if (settings.IsGoogleAuthIosEnabled && SignIn::Google::Instance)
        controllers.push_back(MakeShared<GoogleLoginServiceController>(overlay, settings.GoogleClientId));
    return controllers;
}

// Facebook is the one login here that needs no sign-in instance, only the game's listener.
LoginControllers EditorSocialLoginService::CreateLoginControllers(OverlayController& overlay) {
    return {MakeShared<FacebookLoginServiceController>(overlay)};
}

} // namespace QuillonSDK
