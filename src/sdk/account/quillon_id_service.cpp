/*
 * Keeps track of who is playing and serves as the single point through which the rest of the
 * program starts, shows and changes the account. Static calls go to one shared service, whose Init
 * builds the server and local storage, reads the stored account and then asks the server who
 * plays. Answers end in SetAccount or UpdateToken, which pass the token to the server object and
 * tell analytics and listeners, while the record is written to storage. Init has to come first,
 * because the account changes use the server and storage it creates.
 */
#include "sdk/account/quillon_id_service.h"

#include "sdk/account/account_operations.h"
#include "sdk/account/overlay_listener.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_analytics.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/account/user_apps_service.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/overlays/account/overlay_controller.h"

namespace QuillonSDK {

// ---- The facade

static Shared<QuillonIdService> quillonIdService;

// Builds the service with the default factory on first use. The returned reference is to the
// static pointer itself, so one that a caller keeps will show a different service after
// OverrideService.
const Shared<QuillonIdService>& QuillonId::Service() {
    if (!quillonIdService) quillonIdService = MakeShared<QuillonIdService>(MakeShared<QuillonIdFactory>());
    return quillonIdService;
}

// Replaces the service for later calls. An empty pointer makes the next Service() call build a
// default one.
void QuillonId::OverrideService(Shared<QuillonIdService> service) { quillonIdService = std::move(service); }
const Shared<Account>& QuillonId::CurrentAccount() { return Service()->Account(); }
const std::string& QuillonId::CountryCode() { return Service()->CountryCode(); }

void QuillonId::Init(Action<bool> callback) {
    const QuillonSettings& settings = *QuillonSettings::Instance();
    Service()->Init(settings.ApplicationId, settings.IsProduction, std::move(callback));
}

void QuillonId::Show(Shared<IQuillonIdOverlayListener> overlayListener,
                     Shared<ITwoStepRegistrationListener> twoStepListener) {
    Service()->Show(std::move(overlayListener), std::move(twoStepListener));
}

void QuillonId::Close() { Service()->Close(); }

// ---- Results

QuillonIdResult QuillonIdResult::OfError(const ServerOutcome& outcome) {
    using enum QuillonIdResultType;
    // An outcome without a client error code counts as a network failure. Codes the switch doesn't
    // list become InternalServerError.
    if (!outcome.internalClientError) return {NetworkError};
    switch (outcome.internalClientError->code) {
    case QuillonIdConstants::ERROR_FACEBOOK_TOKEN_IS_NOT_VALID:
        return {FacebookTokenIsNotValid};
    case QuillonIdConstants::ERROR_INVALID_OR_EXPIRED_TOKEN:
        return {QuillonIdTokenExpired};
    case QuillonIdConstants::ERROR_SERVICE_ACCOUNT_ALREADY_LINKED_TO_ANOTHER_USER:
        return {ServiceAlreadyLinkedToAnotherUser};
    case QuillonIdConstants::ERROR_GOOGLE_TOKEN_IS_NOT_VALID:
        return {GooglePlayTokenIsNotValid};
    default:
        return {InternalServerError};
    }
}

// ---- What the service is made of

Shared<QuillonIdLocalStorage> QuillonIdFactory::CreateLocalStorage(bool isProduction) {
    return MakeShared<QuillonIdLocalStorage>(isProduction);
}

Shared<QuillonIdServer> QuillonIdFactory::CreateServer(int16_t applicationId, bool isProduction) {
    return MakeShared<QuillonIdServer>(QuillonSettings::AddressOf(&QuillonSettings::accountServer), applicationId);
}

Shared<QuillonIdOverlayFactory> QuillonIdFactory::CreateOverlayFactory() {
    return MakeShared<QuillonIdOverlayFactory>();
}
Shared<IUserAppsService> QuillonIdFactory::CreateUserAppsService() { return MakeShared<EditorUserAppsService>(); }

std::vector<Shared<ILoginServiceController>> QuillonIdFactory::CreateLoginControllers(OverlayController& overlay) {
    return EditorSocialLoginService::CreateLoginControllers(overlay);
}

Shared<IQuillonIdAnalytics> QuillonIdFactory::CreateAnalyticsService() { return MakeShared<QuillonIdAnalyticsImpl>(); }

// In the initialiser list, factory is the parameter and not the member, so the two services can be
// made whatever order the members are declared in. The server and storage wait for Init, which
// brings the arguments they need.
QuillonIdService::QuillonIdService(Shared<QuillonIdFactory> factory)
    : factory(factory), userAppsService(factory->CreateUserAppsService()),
      analyticsService(factory->CreateAnalyticsService()) {}

const Shared<OverlayController>& QuillonIdService::Overlay() {
    if (!overlay) overlay = MakeShared<OverlayController>(*this, factory->CreateOverlayFactory());
    return overlay;
}

// ---- The start

void QuillonIdService::Init(int16_t applicationId, bool isProduction, Action<bool> callback) {
    // From here on the callback runs before Init returns, and the arguments are ignored. They are
    // also ignored while a first request is pending, since the server already exists.
    if (isInitialized) return callback(true);
    // The start asks several times, and shares one answer.
    if (!server) {
        this->applicationId = applicationId;
        this->isProduction = isProduction;
        server = factory->CreateServer(applicationId, isProduction);
        localStorage = factory->CreateLocalStorage(isProduction);
        UpdateAccountByLocalStorage();
    }
    // Success means that there is an account, not that the server answered: with a stored account
    // the start succeeds even when the request fails.
    GetInitServerPromise()->Done({this, [this, callback] { callback(bool(account)); }});
}

bool QuillonIdService::ShouldForceAccountRequest() const {
    // A stored record counts only if it carries the current cache version, which
    // UpdateRegisteredAccount stamps on what it saves. After a change of CACHE_VERSION, older
    // records are therefore requested in full.
    return !account || account->internalAccount.cacheVersion != QuillonIdConstants::CACHE_VERSION;
}

Shared<ServerPromise<InitResponseData>> QuillonIdService::GetInitServerPromise() {
    if (!initPromise) {
        // Set once and kept through retries, so it marks the first attempt and not the latest.
        if (!firstRequestTime) firstRequestTime = Clock::RealNow();
        initPromise = server->Init(ShouldForceAccountRequest(), localStorage->GetGuestToken())->Send();
        // Attached as soon as the promise exists, before a caller can add its own handler, because
        // Init's callback reads the account that OnInitAnswer sets.
        initPromise->Done({this, &QuillonIdService::OnInitAnswer});
    }
    return initPromise;
}

void QuillonIdService::AskWhoPlays(Action<bool> callback) {
    // The account's windows find out by themselves.
    if (!server || (overlay && overlay->IsShown())) return callback(false);
    // Dropping the shared promise makes GetInitServerPromise send a new request. Unlike in Init,
    // the callback then reports whether the server answered, and a stored account doesn't count as
    // success.
    initPromise = nullptr;
    const auto onAnswer = [callback](const ServerResponse<InitResponseData>& reply) { callback(!reply.isError); };
    GetInitServerPromise()->Done({this, onAnswer});
}

void QuillonIdService::OnInitAnswer(const ServerResponse<InitResponseData>& response) {
    if (!response.isError) {
        // Must precede the update: SetAccountToAnalytics does nothing until this is set, so
        // analytics would miss the account from the first answer.
        isInitialized = true;
        return UpdateAccountByInitResponseData(response.data);
    }
    initPromise = nullptr; // the next call asks the server anew
    AnalyticsExtensions::Track(response, *analyticsService, "init");
    if (!account) return;
    isInitialized = true;
    // The stored account is enough to play on without an answer. Analytics is told here because
    // earlier calls were held back while isInitialized was false.
    SetAccountToAnalytics();
}

// ---- The account's windows

void QuillonIdService::Show(Shared<IQuillonIdOverlayListener> listener,
                            Shared<ITwoStepRegistrationListener> twoStepListener) {
    if (isInitialized) return Overlay()->Show(std::move(listener), std::move(twoStepListener));
    if (listener) listener->OnOverlayError("QuillonId init required");
    analyticsService->OnError(ErrorEvent::CreateErrorEvent("open", ErrorEventType::InitRequired));
}

void QuillonIdService::ShowFastAuth(Shared<IInternalOverlayListener> listener, AuthLinkToken linkToken) {
    Overlay()->ShowFastAuth(std::move(listener), std::move(linkToken));
}

void QuillonIdService::Close() {
    // Uses the member and not Overlay(), so closing never creates the windows.
    if (overlay) overlay->Close();
}

// ---- Changes of the account

void QuillonIdService::SetAccount(Shared<QuillonSDK::Account> newAccount) {
    account = std::move(newAccount);
    // The token goes to the server before AccountChanged is raised, so a listener that sends a
    // request already asks as the new account.
    if (account) server->SetToken(account->Token());
    SetAccountToAnalytics();
    AccountChanged.Raise();
}

void QuillonIdService::SetAccountToAnalytics() {
    if (isInitialized) analyticsService->UpdateAccount(account);
}

void QuillonIdService::UpdateToken(const std::string& token) {
    if (!account) return;
    // Changes the current record in place and raises TokenChanged, not AccountChanged, since the
    // player is still the same. Without an account the token is dropped.
    account->internalAccount.token = token;
    server->SetToken(token);
    SaveAccountToLocalStorage();
    SetAccountToAnalytics();
    TokenChanged.Raise();
}

void QuillonIdService::UpdateAccountByInitResponseData(const InitResponseData& reply) {
    countryCode = reply.countryCode;
    // Locked out by another device, or the server was put back from a copy that doesn't know his key: else he would go
    // on in a garden that his other devices never see.
    const bool hasLeft = reply.isSignedOut && !reply.isLockedOut;
    // Has to run before the account is replaced below, as it compares the old one with the reply.
    // With a registered account and a guest's reply, isSignedOut alone means the player left and
    // nothing is noted; with isLockedOut as well, or with neither flag, the address is saved.
    if (account && account->IsRegistered() && !reply.isRegistered && !hasLeft) {
        const std::string email = account->internalAccount.email;
        localStorage->SaveLockedOut(email);
        localStorage->AddSavedEmail(email, ""); // the player may come back from the list of saved addresses
    }
    // A cached reply confirms the stored record, so only its token is used; building a record from
    // it would overwrite what the client has.
    if (reply.cached)
        UpdateToken(reply.token);
    else if (reply.isRegistered)
        UpdateRegisteredAccount(reply);
    else
        UpdateGuestAccount(reply);
    if (reply.isSignedOut) localStorage->SaveGuestToken(""); // the guest doesn't wait any longer
}

static InternalAccount GuestOf(const GuestUserResponseData& reply) {
    // Copies just the fields that guests and registered users share. The rest keep their defaults,
    // and UpdateRegisteredAccount fills them in.
    return {.id = reply.id,
            .internalUserId = reply.internalUserId,
            .token = reply.token,
            .createTimestamp = reply.createTimestamp,
            .loginTimestamp = reply.loginTimestamp,
            .mediaSource = reply.mediaSource,
            .mediaCampaign = reply.mediaCampaign,
            .averageSessionTime = reply.averageSessionTime};
}

void QuillonIdService::UpdateRegisteredAccount(const UserResponseData& reply) {
    // A cached reply changes nothing here, not even the token; the init path sends such replies to
    // UpdateToken instead.
    if (reply.cached) return;
    InternalAccount record = GuestOf(reply);
    record.isRegistered = true;
    record.email = reply.email;
    record.applications = reply.applications;
    record.links = reply.links;
    record.cacheVersion = QuillonIdConstants::CACHE_VERSION;
    SetAccount(MakeShared<QuillonSDK::Account>(std::move(record)));
    // Comes after SetAccount because it saves the current account, not the record built here.
    SaveAccountToLocalStorage();
}

void QuillonIdService::UpdateGuestAccount(const GuestUserResponseData& reply) {
    SetAccount(MakeShared<QuillonSDK::Account>(GuestOf(reply)));
    SaveAccountToLocalStorage();
}

void QuillonIdService::SwitchAccount(const UserResponseData& reply, bool guestHasGarden) {
    localStorage->RemoveCodeRequest();
    // Worked out before the account is replaced. If guest 7 signs in and the reply is also for 7,
    // the guest has become that user and nobody is left behind; if the reply is for 9, guest 7's
    // token is kept, unless another guest already waits.
    const bool isGuestLeft = account && !account->IsRegistered() && account->InternalUserId() != reply.internalUserId;
    // Who waits already has a garden; whoever came after him played in that of somebody who had lost his account.
    if (isGuestLeft && localStorage->GetGuestToken().empty())
        localStorage->SaveGuestToken(account->Token(), guestHasGarden);
    UpdateRegisteredAccount(reply);
}

void QuillonIdService::RemoveAccount() {
    SetAccount({});
    // Storage is cleared explicitly, since SaveAccountToLocalStorage skips an empty account and
    // would leave the old record to be read at the next start.
    localStorage->RemoveAccount();
}

void QuillonIdService::SaveAccountToLocalStorage() {
    if (account) localStorage->SaveAccount(*account);
}

void QuillonIdService::AddServiceToAccount(const UserServiceData& service) {
    if (!account) return;
    // Alters the current record in place and saves it, without raising AccountChanged.
    account->AddSerice(service);
    SaveAccountToLocalStorage();
}

} // namespace QuillonSDK
