#pragma once
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"

namespace Products {
class ProductsPack;
}

// Small windows around the social network.

// Offers to say hello over the fence, and what there is for it.
class FacebookSignInDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FacebookSignInDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    void FbLoginButtonAction();
    void ClickCloseButton();                     // whoever waits for the log-in doesn't go on
    static Ref<Products::ProductsPack> Reward(); // for the first log-in ever

private:
    Ref<engine::Text> amountText;
    Ref<SceneObject> reward;
    bool closeFue = true; // the lesson that pointed here ends with it
};

// Lies behind the network's own log-in, until that has an answer.
class FacebookBackgroundDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
    void Close() override;

private:
    void CloseFbNativeLoginWindowCallBack(bool success) { Close(); }
};

// Leads to our page there, and pays for the way.
class FollowUsDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<FollowUsDialog>& c);
    void OnOpen(const Params& param) override;
    void ActionButtonOkClick();

private:
    Ref<engine::Text> rewardLabel;
    int rewardCoins = 0;
};

// Coins for a new version; opened with how many.
class GameUpdateDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<GameUpdateDialog>& c);
    void OnOpen(const Params& param) override;
    void GetRewardForUpdateGame();
    void TryCloseWindowByEscapeButton() override { GetRewardForUpdateGame(); }

private:
    Ref<engine::Text> rewardLabel;
    int coinRewardCount = 0;
    bool canClickButRew = false;
};

// A strip that says where the link is now.
class SimplePopupInviteLinkCopiedDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override {}
};

// After a hard level at the stall: tell somebody?
class ShareMotivationDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ShareMotivationDialog>& c);
    void OnShareButtonClick();
    void ReceiveUIEvents(const UIEventsArgs& args) override;
};
