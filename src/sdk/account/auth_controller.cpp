/*
 * Takes a tap on a social login's button through to a changed account. The tap fetches a token
 * from the network, OnToken sends it to the server, OnReply sorts the answer, and Switch follows
 * the change of accounts until it is approved or rejected. isBusy spans these steps and lets one
 * sign-in run at a time, whichever button began it. The steps after the tap run in callbacks, so
 * they check what may have gone in the meantime: the overlay, the view or the listener.
 */
#include "sdk/account/auth_controller.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_analytics.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/account/switch_account_operation.h"

namespace QuillonSDK {

static IQuillonIdAnalytics& Analytics() { return *QuillonId::Service()->AnalyticsService(); }

// The buttons are chosen and the handler is attached before the view is shown, so the player never
// sees a button that doesn't fit or doesn't answer.
void AuthController::Enable() {
    view->UpdateServiceButtonVisibility(overlay->GetSupportedLoginServices());
    view->ConnectViaServiceButtonClickEvent.Add(this, &AuthController::OnButtonClick);
    view->UpdateVisibility(true);
}

// Stops new taps only: a sign-in under way goes on, and the view's visibility stays as it is.
void AuthController::Disable() { view->ConnectViaServiceButtonClickEvent.Remove(this, &AuthController::OnButtonClick); }

void AuthController::OnButtonClick(std::string serviceType) {
    if (isBusy) return;
    const Shared<ILoginServiceController> controller = overlay->GetLoginServiceControllerByType(serviceType);
    // This has to come before isBusy is set. Nothing would clear the flag for a service without a
    // controller, and every later tap would be ignored.
    if (!controller) return;
    Analytics().OnConnectWindowAction(serviceType);
    isBusy = true;
    view->StartServiceAuthLoading(serviceType);
    listener->StartAuthLoading();
    controller->GetLinkToken()->Done(
        {this, [this, serviceType](const SocialTokenResponse& response) { OnToken(serviceType, response); }});
}

void AuthController::OnToken(const std::string& serviceType, const SocialTokenResponse& response) {
    // Once the overlay is closed the token is dropped: it isn't sent to the server, and no result
    // is reported.
    if (!overlay->IsShown()) return;
    AnalyticsExtensions::Track(response, Analytics(), "auth", serviceType);
    const Shared<ILoginServiceController> controller = overlay->GetLoginServiceControllerByType(serviceType);
    if (response.status != SocialTokenResponseStatus::Success) {
        FinishLoading(serviceType);
        return Report(serviceType, false);
    }
    const auto request = overlay->CreateServerRequestController(controller->Auth(response.token), "auth", serviceType);
    // The player is signed out of the network again when the request fails. This callback holds
    // the login controller itself and doesn't use this object, while the one below is bound to it.
    request.ErrorPromise->Done([controller] { controller->SignOut(); });
    request.ResultPromise->Done({this, [this, serviceType](const ServerResponse<ServiceAuthResponseData>& reply) {
                                     OnReply(serviceType, reply);
                                 }});
}

// A reply without an error has three outcomes. With a token or a continueToken it goes on to
// Switch; with only a linkToken the login belongs to nobody, and the listener is offered that
// token; with none of them it is a plain failure, as an error is.
void AuthController::OnReply(const std::string& serviceType, const ServerResponse<ServiceAuthResponseData>& response) {
    if (!overlay->IsShown()) return;
    const ServiceAuthResponseData& reply = response.data;
    if (!response.isError && (!reply.token.empty() || !reply.continueToken.empty())) return Switch(serviceType, reply);
    Report(serviceType, false);
    const bool isNobodys = !response.isError && !reply.linkToken.empty();
    if (isNobodys)
        Analytics().OnError(
            ErrorEvent::CreateErrorEvent("auth", ErrorEventType::ServiceNotLinkedToAnyAccount, serviceType));
    // Loading ends before the listener hears of the linkToken, so isBusy is already false if it
    // starts something new from there.
    FinishLoading(serviceType);
    if (isNobodys && listener) listener->ServiceNotLinked({serviceType, reply.linkToken});
}

// The end of loading and the outcome are separate promises. LoadingPromise alone clears isBusy;
// the others only report, and tell the listener of approval or rejection. A sign-in counts as a
// success only once the change is approved, so a player who is let in by the server but rejects
// the change is reported as a failure.
void AuthController::Switch(const std::string& serviceType, const UserResponseData& reply) {
    const auto operation = SwitchAccountOperation::Start(*overlay, reply);
    operation->LoadingPromise->Done({this, [this, serviceType] { FinishLoading(serviceType); }});
    operation->ErrorPromise->Done({this, [this, serviceType] { Report(serviceType, false); }});
    operation->ApprovePromise->Done({this, [this, serviceType] {
                                         if (listener) listener->AuthSuccess();
                                         Report(serviceType, true);
                                     }});
    operation->RejectPromise->Done({this, [this, serviceType] {
                                        if (listener) listener->SwitchRejected();
                                        Report(serviceType, false);
                                    }});
}

void AuthController::FinishLoading(const std::string& serviceType) {
    // Cleared before the calls below, so that a view or listener that asks IsBusy during them gets
    // false.
    isBusy = false;
    if (view) view->FinishServiceAuthLoading(serviceType);
    if (listener) listener->FinishAuthLoading();
}

void AuthController::Report(const std::string& serviceType, bool success) {
    Analytics().OnSignInCompleted(serviceType, success);
}

} // namespace QuillonSDK
