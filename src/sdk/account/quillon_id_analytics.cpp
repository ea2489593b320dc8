/*
 * Turns what happens in the account's windows into two kinds of event, funnel steps and errors,
 * and tells CoreInteractor under which token the SDK's events go. The funnel methods fill a
 * FunnelEvent and end in Send, which logs the parameters and passes them on. UpdateAccount keeps
 * the account that plays, and that account supplies the registered flag of most steps.
 * OnOperationStart and OnOperationEnd bracket a change of account, and UpdateAccount must run
 * between them for the old token to be kept.
 */
#include "sdk/account/quillon_id_analytics.h"

#include "engine/text/format.h"
#include "sdk/account/sign_in/social_token.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

static constexpr const char *FUNNEL_EVENT_NAME = "KAVfunnel", *ERROR_EVENT_NAME = "KAVError";

// The table follows the order of AnalyticsWindowType, so SettingsWindow, which is 3, gives
// "settingsWindow". GameWindow and LoginWindow share one name, and ApproveWindow has an empty one.
// A new window type needs its entry at the same position here.
static const char* PlaceOf(AnalyticsWindowType type) {
    static constexpr const char* places[] = {"loginWindow",    "loginWindow",   "profileWindow",
                                             "settingsWindow", "signOutWindow", ""};
    return places[int(type)];
}

void QuillonIdAnalyticsImpl::UpdateAccount(const Shared<Account>& newAccount) {
    // Both accounts must exist for this, so the first account after none is new but not other, and
    // no data is cleared for it. The same user with a fresh token is neither, and only the token
    // changes.
    const bool isOther =
        newAccount && currentAccount && currentAccount->InternalUserId() != newAccount->InternalUserId();
    const bool isNew = newAccount && (!currentAccount || isOther);
    currentAccount = newAccount;
    // Set before the session and AppOpen below, which then run with the new account's token.
    // Without an account the token becomes empty.
    CoreInteractor::SetCurrentToken(newAccount ? newAccount->Token() : "");
    if (isNew) {
        CoreInteractor::RestartSessionIfNecessary();
        if (isOther) CoreInteractor::ClearAccountData();
        CoreInteractor::AppOpen();
    }
    // What happened before the change can still be told under the old token.
    if (prevAccount && newAccount && prevAccount->InternalUserId() != newAccount->InternalUserId())
        CoreInteractor::SetPreviousToken(prevAccount->Token());
}

void QuillonIdAnalyticsImpl::OnOperationStart() {
    // Only the outermost operation notes the account. If a nested one did so too, after A had
    // already given way to B, prevAccount would be B and A's token would be lost.
    if (operations.empty()) prevAccount = currentAccount;
    operations.push_back(CoreInteractor::BlockEvents());
}

void QuillonIdAnalyticsImpl::OnOperationEnd() {
    // An end without a start changes nothing. After two starts the first end releases one hold,
    // and prevAccount stays until the second.
    if (!operations.empty()) operations.pop_back();
    if (operations.empty()) prevAccount = nullptr;
}

void QuillonIdAnalyticsImpl::OnClick() { SendFunnel("gameWindow", "click", "KAV"); }
void QuillonIdAnalyticsImpl::OnOverlayOpen() { SendFunnel("gameWindow", "open", "window"); }

void QuillonIdAnalyticsImpl::OnConnectWindowAction(const std::string& triggerId) {
    SendFunnel("loginWindow", "click", triggerId);
}

void QuillonIdAnalyticsImpl::OnSignInCompleted(const std::string& triggerId, bool success) {
    // Success counts as registered by itself, so the step is right even if the new account hasn't
    // reached UpdateAccount yet.
    Send(FUNNEL_EVENT_NAME,
         FunnelEvent{"loginWindow", "signIn", triggerId, success || IsRegistered(), {}, success}.ToCustomParams());
}

void QuillonIdAnalyticsImpl::OnWindowClickAction(AnalyticsWindowType windowType, const std::string& triggerId,
                                                 const std::string& gameName) {
    Send(FUNNEL_EVENT_NAME,
         FunnelEvent{PlaceOf(windowType), "click", triggerId, IsRegistered(), gameName}.ToCustomParams());
}

void QuillonIdAnalyticsImpl::OnSignOutCompleted(AnalyticsWindowType windowType, bool success) {
    // The registered flag is the opposite of success: who has signed out is a guest, who failed to
    // is still registered. It doesn't ask currentAccount, which may or may not have changed by
    // now.
    Send(FUNNEL_EVENT_NAME,
         FunnelEvent{PlaceOf(windowType), "signOut", "KAV_off", !success, {}, success}.ToCustomParams());
}

void QuillonIdAnalyticsImpl::OnLinkClickAction(const std::string& triggerId) {
    SendFunnel("settingsWindow", "link", triggerId);
}

void QuillonIdAnalyticsImpl::OnUnlinkClickAction(const std::string& triggerId) {
    SendFunnel("settingsWindow", "unlink", triggerId);
}

void QuillonIdAnalyticsImpl::OnLinkCompleted(const std::string& triggerId, bool success) {
    SendFunnel("settingsWindow", "linked", triggerId, success);
}

void QuillonIdAnalyticsImpl::OnUnlinkCompleted(const std::string& triggerId, bool success) {
    SendFunnel("settingsWindow", "unlinked", triggerId, success);
}

void QuillonIdAnalyticsImpl::OnError(const ErrorEvent& errorEvent) {
    Send(ERROR_EVENT_NAME, errorEvent.ToCustomParams());
}

void QuillonIdAnalyticsImpl::SendFunnel(const char* place, const char* action, const std::string& triggerId,
                                        std::optional<bool> result) const {
    Send(FUNNEL_EVENT_NAME, FunnelEvent{place, action, triggerId, IsRegistered(), {}, result}.ToCustomParams());
}

void QuillonIdAnalyticsImpl::Send(const char* eventName, const CustomParams& parameters) {
    // The text is built inside the lambda, so LogDebug decides whether the three maps are
    // rendered.
    QuillonDebug::LogDebug(QuillonIdConstants::LOG_TYPE, [&] {
        const auto rendered = [](const auto& map) {
            std::string text;
            for (const auto& [key, value] : map) text += engine::Format("{0}={1} / ", key, value);
            return text;
        };
        return engine::Format("EVENT NAME: {0}\nDOUBLE MAP: {1}\nSTRING MAP: {2}\nLONG MAP: {3}", eventName,
                              rendered(parameters.MapDouble()), rendered(parameters.MapString()),
                              rendered(parameters.MapLong()));
    });
    // The pointer leads to a temporary of the caller, which lives until Send returns.
    CoreInteractor::SendEvent(eventName, &parameters, false);
}

// Only an error of the social SDK carries a code of its own; the other two failures are told by
// their type. Success and a player who cancels send nothing. There is no default case, so a new
// status has to be placed here by hand.
void AnalyticsExtensions::Track(const ISocialTokenResponse& response, IQuillonIdAnalytics& analytics,
                                const std::string& action, const std::string& serviceType) {
    switch (response.GetStatus()) {
    case SocialTokenResponseStatus::InternalSdkError:
        return analytics.OnError(ErrorEvent::CreateErrorEvent(action, ErrorEventType::InternalSdkError, serviceType));
    case SocialTokenResponseStatus::NetworkError:
        return analytics.OnError(ErrorEvent::CreateErrorEvent(action, ErrorEventType::NetworkError, serviceType));
    case SocialTokenResponseStatus::SocialSdkError:
        return analytics.OnError(ErrorEvent::CreateThirdPartyErrorEvent(action, response.GetErrorCode(), serviceType));
    case SocialTokenResponseStatus::Success:
    case SocialTokenResponseStatus::Canceled:
        return;
    }
}

void AnalyticsExtensions::Track(const ServerOutcome& response, IQuillonIdAnalytics& analytics,
                                const std::string& action, const std::string& serviceType) {
    if (!response.isError) return;
    // The server's own error code goes first, whatever errorType says. Without one, an answer that
    // can't be parsed is told apart and everything else counts as a network error.
    if (response.internalClientError)
        return analytics.OnError(
            ErrorEvent::CreateServerErrorEvent(action, response.internalClientError->code, serviceType));
    const bool isUnreadable = response.errorType == ServerResponseErrorType::ParseError;
    analytics.OnError(ErrorEvent::CreateErrorEvent(
        action, isUnreadable ? ErrorEventType::ResponseParseError : ErrorEventType::NetworkError, serviceType));
}

} // namespace QuillonSDK
