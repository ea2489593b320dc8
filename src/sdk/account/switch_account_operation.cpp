/*
 * Moves the player to the account of a reply, or to a guest, in steps that hand over to each other
 * through callbacks. Run either goes straight to Complete or first fetches progress, shows the
 * comparison and waits for the answer. The callbacks hold a shared pointer to the operation, which
 * keeps it alive while a step is pending. The overlay may go away meanwhile, so the handlers of
 * replies test it before they use it.
 */
#include "sdk/account/switch_account_operation.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/overlays/account/login_states.h"

namespace QuillonSDK {

Shared<SwitchAccountOperation> SwitchAccountOperation::Start(OverlayController& overlay,
                                                             const UserResponseData& reply) {
    const Shared<SwitchAccountOperation> operation(new SwitchAccountOperation(overlay, reply));
    // Run can't be called from the constructor: shared_from_this needs a shared pointer that
    // already owns the operation.
    operation->Run();
    return operation;
}

Shared<SignOutOperation> SignOutOperation::Start(OverlayController& overlay, const LogOutResponseData& reply) {
    // The steps are the same as for a switch; the virtual CompleteSwitch makes this one end in
    // SignOut.
    const Shared<SignOutOperation> operation(new SignOutOperation(overlay, reply));
    operation->Run();
    return operation;
}

void SwitchAccountOperation::Run() {
    if (overlay->IsTwoStepRegistrationEnabled()) return AskForProgress();
    Complete(reply);
}

// The account changes only once the game can go on in it.
void SwitchAccountOperation::Complete(const UserResponseData& data) {
    // The data is captured by copy, since the reference may belong to a response that is gone when
    // the callback runs.
    const auto onReady = [self = shared_from_this(), data](bool isReady) {
        if (isReady && self->overlay && self->overlay->IsShown()) {
            self->LoadingPromise->Resolve();
            self->CompleteSwitch(data);
            return self->ApprovePromise->Resolve();
        }
        const auto giveUp = [self] {
            self->LoadingPromise->Resolve();
            self->RejectPromise->Resolve();
        };
        // Without a visible overlay there is nowhere to ask for a retry, so the switch is given
        // up. A retry runs Complete again with the same data, and LoadingPromise stays open until
        // then.
        if (!self->overlay || !self->overlay->IsShown()) return giveUp();
        self->overlay->CurrentOverlay->OpenNoConnectionWindow([self, data] { self->Complete(data); }, giveUp);
    };
    overlay->PrepareSwitch(data, onReady);
}

void SwitchAccountOperation::AskForProgress() {
    const Shared<Account>& account = QuillonId::CurrentAccount();
    // The reply's own token wins; the current account's token is used only when the reply has
    // none.
    const std::string token = !reply.token.empty() || !account ? reply.token : account->Token();
    overlay->CreateCustomUserProgressRequest().Send(token)->Done(
        [self = shared_from_this()](const CustomUserProgressResponse& response) { self->OnProgress(response); });
}

void SwitchAccountOperation::OnProgress(const CustomUserProgressResponse& response) {
    const auto self = shared_from_this();
    const Shared<QuillonIdOverlay> shown = overlay ? overlay->CurrentOverlay : nullptr;
    if (response.status == CustomUserProgressResponse::Status::NetworkError) {
        const auto giveUp = [self] {
            self->LoadingPromise->Resolve();
            self->ErrorPromise->Resolve();
        };
        return shown ? shown->OpenNoConnectionWindow([self] { self->AskForProgress(); }, giveUp) : giveUp();
    }
    LoadingPromise->Resolve();
    if (!shown) return RejectPromise->Resolve();
    // The last value is true when the reply has no token, the case in which OnAnswer must first
    // ask the server to continue.
    const SyncAccountData data{reply.email, response.progress, reply.token.empty()};
    const auto comparing = MakeShared<SyncAccountWindowState>(data);
    comparing->ApprovePromise->Done([self](const bool& isApproved) { self->OnAnswer(isApproved); });
    overlay->Transition(comparing);
}

void SwitchAccountOperation::OnAnswer(bool isApproved) {
    if (!isApproved || !overlay) return RejectPromise->Resolve();
    if (!reply.token.empty()) return Complete(reply);
    const auto request = QuillonId::Service()->Server()->Continue(reply.continueToken);
    overlay->CreateServerRequestController(request, "continue", "")
        .ResultPromise->Done([self = shared_from_this()](const ServerResponse<UserResponseData>& response) {
            if (response.isError || !self->overlay)
                self->RejectPromise->Resolve();
            else
                self->Complete(response.data);
        });
}

} // namespace QuillonSDK
