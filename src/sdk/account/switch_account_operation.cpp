#include "sdk/account/switch_account_operation.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"

namespace QuillonSDK {

Shared<SwitchAccountOperation> SwitchAccountOperation::Start(OverlayController& overlay,
                                                             const UserResponseData& reply) {
    const Shared<SwitchAccountOperation> operation(new SwitchAccountOperation(overlay, reply));
    operation->Run();
    return operation;
}

Shared<SignOutOperation> SignOutOperation::Start(OverlayController& overlay, const LogOutResponseData& reply) {
    const Shared<SignOutOperation> operation(new SignOutOperation(overlay, reply));
    operation->Run();
    return operation;
}

void SwitchAccountOperation::Run() {
    if (overlay->IsTwoStepRegistrationEnabled()) return AskForProgress();
    LoadingPromise->Resolve();
    Complete(reply);
}

void SwitchAccountOperation::Complete(const UserResponseData& data) {
    CompleteSwitch(data);
    ApprovePromise->Resolve();
}

void SwitchAccountOperation::AskForProgress() {
    const Shared<Account>& account = QuillonId::CurrentAccount();
    const std::string token = !reply.token.empty() || !account ? reply.token : account->Token();
    overlay->CreateCustomUserProgressRequest().Send(token)->Done(
        [self = shared_from_this()](const CustomUserProgressResponse& response) { self->OnProgress(response); });
}

void SwitchAccountOperation::OnProgress(const CustomUserProgressResponse& response) {
    const auto self = shared_from_this();
    const Shared<IQuillonIdOverlay> shown = overlay ? overlay->CurrentOverlay : nullptr;
    if (response.status == CustomUserProgressResponse::Status::NetworkError) {
        const auto giveUp = [self] {
            self->LoadingPromise->Resolve();
            self->ErrorPromise->Resolve();
        };
        return shown ? shown->OpenNoConnectionWindow([self] { self->AskForProgress(); }, giveUp) : giveUp();
    }
    LoadingPromise->Resolve();
    if (!shown) return RejectPromise->Resolve();
    shown->OpenSyncWindow({reply.email, response.progress, reply.token.empty()},
                          Action<bool>([self](bool isApproved) { self->OnAnswer(isApproved); }));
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
