/*
 * Runs what the game asks of the account, from the first check to the one result it gets back.
 * Send checks that the service is initialized and hands over to Run, which asks the server and
 * ends in Fail, in Succeed or in Enter, the common way into another account. The operations share
 * the service's current account, and each reads it when a reply arrives, since it may have changed
 * while they waited.
 */
#include "sdk/account/account_operations.h"

#include "sdk/account/quillon_id_analytics.h"

namespace QuillonSDK {

void AccountOperation::Send(const Shared<AccountOperation>& self) {
    // The pointer in Start ends with that call, while replies may come much later, so the
    // operation holds itself. The second Done below breaks this circle once there is a result;
    // without it the operation would never be freed.
    keepsItself = self;
    service->AnalyticsService()->OnOperationStart();
    // Added before Run, so that an operation that fails at once still reports an end for its
    // start.
    Done([this](const QuillonIdResult&) { service->AnalyticsService()->OnOperationEnd(); });
    Done([this] { keepsItself = nullptr; });
    if (service->IsInitialized()) return Run();
    service->AnalyticsService()->OnError(
        ErrorEvent::CreateErrorEvent(action, ErrorEventType::InitRequired, serviceType));
    Fail(QuillonIdResultType::QuillonIdInitRequired);
}

void AccountOperation::Track(const ServerOutcome& outcome) const {
    AnalyticsExtensions::Track(outcome, *service->AnalyticsService(), action, serviceType);
}

// The garden comes first and the account second: if the garden can't be brought, the result is
// NetworkError and the current account hasn't been touched. Succeed must follow SwitchAccount,
// because it puts the service's account of that moment into the result. The reply is captured as a
// copy, since the answer about the garden may come after the caller's reference has ended.
void AccountOperation::Enter(const UserResponseData& reply) {
    const Action<bool> onGarden(this, [this, reply](bool isHere) {
        if (!isHere) return Fail(QuillonIdResultType::NetworkError);
        service->SwitchAccount(reply);
        Succeed();
    });
    if (bringGarden)
        bringGarden(reply.token, reply.email, onGarden);
    else
        onGarden(true);
}

// ---- Restore

RestoreAccountPromise::RestoreAccountPromise(std::string sharedToken)
    : AccountOperation("restore"), sharedToken(std::move(sharedToken)) {}

void RestoreAccountPromise::Run() {
    AwaitTracked(service->Server()->AuthBySharedToken(sharedToken)->Send(), [this](const UserResponseData& reply) {
        const Shared<Account>& now = service->Account();
        // A guest whose internalUserId equals the reply's is the same player, so his account is
        // updated in place and no garden is brought. A guest with 7 and a reply with 7 take this
        // way; a registered account with 7, or no account at all, goes through Enter.
        const bool isOwnGuest = now && !now->IsRegistered() && now->InternalUserId() == reply.internalUserId;
        if (!isOwnGuest) return Enter(reply);
        service->UpdateGuestAccount(reply);
        Succeed();
    });
}

// ---- Fast login

FastFacebookAuthPromise::FastFacebookAuthPromise(std::string facebookToken)
    : AccountOperation("fastAuth", QuillonIdConstants::FACEBOOK), facebookToken(std::move(facebookToken)) {}

void FastFacebookAuthPromise::Run() {
    Await(service->GetInitServerPromise(), [this](const InitResponseData&) {
        const auto request = service->Server()->FacebookAuth(facebookToken, Token(), false);
        Await(request->Send(), [this](const ServiceAuthResponseData& reply) {
            // An empty token means that no account has this login. The operation then becomes the
            // overlay's listener and stays unanswered until OnOverlayClosed or OnOverlayError
            // resolves it.
            if (reply.token.empty()) {
                const Shared<FastFacebookAuthPromise> self = keepsItself.As<FastFacebookAuthPromise>();
                return service->ShowFastAuth(self, {QuillonIdConstants::FACEBOOK, reply.linkToken});
            }
            Enter(reply);
        });
    });
}

void FastFacebookAuthPromise::OnOverlayClosed(bool isAccountSwitched) {
    // OnSwitchAccount sets this flag, so it has to be called before the overlay reports that it
    // closed.
    if (isUserLoggedInOverlay)
        Succeed();
    else
        Fail(QuillonIdResultType::ServiceNotLinkedToAnyAccount);
}

void FastFacebookAuthPromise::OnOverlayError(const std::string& reason) {
    Fail(QuillonIdResultType::ServiceNotLinkedToAnyAccount);
}

// ---- Links

void LinkServicePromise::Run() {
    // Whether the player is registered is looked up only after the server's init reply. A missing
    // account is treated like a guest. For either, an empty token ends the operation with no
    // window shown, unlike in the fast login.
    Await(service->GetInitServerPromise(), [this](const InitResponseData&) {
        if (service->Account() && service->Account()->IsRegistered())
            return AwaitTracked(GetLinkRequest()->Send(), [this](const UserServiceData& link) {
                service->AddServiceToAccount(link);
                Succeed();
            });
        Await(GetAuthRequest()->Send(), [this](const ServiceAuthResponseData& reply) {
            if (reply.token.empty()) return Fail(QuillonIdResultType::ServiceNotLinkedToAnyAccount);
            Enter(reply);
        });
    });
}

// Both kinds of link share the action "customLink"; in analytics only the service type tells them
// apart.
LinkFacebookPromise::LinkFacebookPromise(std::string facebookToken)
    : LinkServicePromise("customLink", QuillonIdConstants::FACEBOOK), facebookToken(std::move(facebookToken)) {}

Shared<IServerRequest<UserServiceData>> LinkFacebookPromise::GetLinkRequest() const {
    return service->Server()->LinkFacebook(facebookToken);
}

Shared<IServerRequest<ServiceAuthResponseData>> LinkFacebookPromise::GetAuthRequest() const {
    return service->Server()->FacebookAuth(facebookToken, Token(), false);
}

LinkGooglePlayPromise::LinkGooglePlayPromise(std::string authCode)
    : LinkServicePromise("customLink", QuillonIdConstants::GOOGLE_PLAY), authCode(std::move(authCode)) {}

Shared<IServerRequest<UserServiceData>> LinkGooglePlayPromise::GetLinkRequest() const {
    return service->Server()->LinkGooglePlay(authCode);
}

// Run sends either this request or the link request, so one operation uses its authCode once.
Shared<IServerRequest<ServiceAuthResponseData>> LinkGooglePlayPromise::GetAuthRequest() const {
    return service->Server()->GooglePlayAuth(authCode, Token(), false);
}

} // namespace QuillonSDK
