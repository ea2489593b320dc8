#pragma once
#include "sdk/account/quillon_id_server.h"
#include "sdk/overlays/account/overlay_controller.h"

namespace QuillonSDK {

// Changes to the account of a reply, for the account's windows. A game that wants it lets the player compare the two
// first. It begins when it is made; the promises tell what became of it, and the last two exclude each other.
class SwitchAccountOperation : public Watched, public std::enable_shared_from_this<SwitchAccountOperation> {
public:
    static Shared<SwitchAccountOperation> Start(OverlayController& overlay, const UserResponseData& reply);

    const Shared<Promise<>> LoadingPromise = MakeShared<Promise<>>(); // nobody is waited for any more
    const Shared<Promise<>> ErrorPromise = MakeShared<Promise<>>();   // the other player's progress couldn't be had
    const Shared<Promise<>> ApprovePromise = MakeShared<Promise<>>(), RejectPromise = MakeShared<Promise<>>();

protected:
    SwitchAccountOperation(OverlayController& overlay, const UserResponseData& reply)
        : overlay(&overlay), reply(reply) {}
    void Run();
    virtual void CompleteSwitch(const UserResponseData& data) { overlay->SwitchAccount(data); }

    const Ref<OverlayController> overlay;

private:
    void AskForProgress();
    void OnProgress(const CustomUserProgressResponse& response);
    void OnAnswer(bool isApproved);
    void Complete(const UserResponseData& data);

    const UserResponseData reply;
};

// Leaves the account for the guest of a reply.
class SignOutOperation : public SwitchAccountOperation {
public:
    static Shared<SignOutOperation> Start(OverlayController& overlay, const LogOutResponseData& reply);

protected:
    SignOutOperation(OverlayController& overlay, const UserResponseData& reply)
        : SwitchAccountOperation(overlay, reply) {}
    void CompleteSwitch(const UserResponseData& data) override { overlay->SignOut(data); }
};

} // namespace QuillonSDK
