/*
 * Runs the small windows for logging in, following, updating and sharing. The log-in windows work
 * through OverTheFence, which does the log-in and tells its outcome by OnFbLogin. The windows that
 * pay share GiveCoins, which adds, saves and then shows the reward; each has its own guard against
 * paying twice.
 */
#include "social/account/social_dialogs.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/products/products_pack.h"
#include "economy/windows/small_reward_dialogs.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Those settings are there before any pack: one that they can't name lies among the gifts.
Ref<Products::ProductsPack> FacebookSignInDialog::Reward() {
    const Ref<Products::ProductsPack>& named = ResourceManager::GetGameSettings()->facebook_login_reward_settings;
    return named ? named : engine::FindAsset<Products::ProductsPack>("settings/Gifts/FenceGift");
}

// ---- Saying hello

void FacebookSignInDialog::Describe(ClassInfo<FacebookSignInDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, amountText, reward);
    METHODS(c, FbLoginButtonAction, ClickCloseButton);
}

void FacebookSignInDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const Ref<Products::ProductsPack> pack = Reward();
    // The present is owed only while the flag for it is unset and the pack holds something.
    // Otherwise the amount keeps its old text, hidden along with reward.
    const bool isOwed =
        pack && !pack->Products().empty() && !Save()->Progress()->CheckProgressFlags(ProgressFlags::FbRewardReceived);
    reward->SetActive(isOwed);
    if (isOwed) amountText->SetText(engine::Format("+{0:,}", pack->Products().front().Count()));
}

void FacebookSignInDialog::FbLoginButtonAction() {
    // Has to come before Close, which would otherwise end the lesson window too, though the player
    // is doing what it asked for.
    closeFue = false;
    Close();
    OverTheFence().LoginToFbWithInternetChecking(Reward(), {});
}

void FacebookSignInDialog::ClickCloseButton() {
    // Drops the waiting callback first, so nobody goes on as if the log-in were still under way.
    OverTheFence().ClearInternalFbCallBack();
    Close();
}

void FacebookSignInDialog::Close() {
    BaseDialog::Close();
    if (closeFue && Windows()->IsOpened(UIConstants::DIALOG_GAME_FUE))
        Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE)->Close();
}

void FacebookBackgroundDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // Added at each opening and removed in Close; without the removal a second opening would leave
    // two entries for this window.
    OverTheFence().OnFbLogin.Add(this, &FacebookBackgroundDialog::CloseFbNativeLoginWindowCallBack);
}

void FacebookBackgroundDialog::Close() {
    OverTheFence().OnFbLogin.RemoveAll(this);
    BaseDialog::Close();
}

// ---- Coins for something

static void GiveCoins(int coins) {
    if (coins > 0) Game()->CurrencyGetter()->FindForCoins()->AddCoins(coins, false, false, true);
    // Saves even for 0 coins, because FollowUsDialog has just set a flag that must be kept. Coins
    // and flag go into the same save, before the reward window opens.
    Save()->SaveAll(false);
    if (coins > 0) Windows()->GetWindow(UIConstants::DIALOG_REWARD_RECEIVED)->Open({}, {UIRewardType::Coins, coins, 0});
}

void FollowUsDialog::Describe(ClassInfo<FollowUsDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rewardLabel);
    METHODS(c, ActionButtonOkClick);
}

void FollowUsDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    rewardCoins = ResourceManager::GetGameSettings()->follow_us_reward_value;
    rewardLabel->SetText(engine::AmountText(rewardCoins));
}

void FollowUsDialog::ActionButtonOkClick() {
    // Close at the end makes this false, so a second click on a closing window pays nothing.
    if (!IsOpened()) return;
    Save()->Progress()->SetProgressFlags(ProgressFlags::EverClickFollowUs, true);
    // Without an address no page opens, but the coins are given all the same.
    if (const std::string page = OutsideAddresses::PageOf(&OutsideAddresses::socialAppPage); !page.empty())
        AppUtils::OpenLinkInNewTab(page, true);
    GiveCoins(rewardCoins);
    Close();
}

void GameUpdateDialog::Describe(ClassInfo<GameUpdateDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rewardLabel);
    METHODS(c, GetRewardForUpdateGame);
}

void GameUpdateDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    coinRewardCount = param.Or(0, 0);
    canClickButRew = true;
    rewardLabel->SetText(engine::AmountText(coinRewardCount));
}

void GameUpdateDialog::GetRewardForUpdateGame() {
    // The first call finds true and leaves false behind, so later ones return here. The escape
    // button leads here as well, so leaving that way also pays, and only once per opening.
    if (!std::exchange(canClickButRew, false)) return;
    GiveCoins(coinRewardCount);
    Close();
}

// ---- Sharing

void SimplePopupInviteLinkCopiedDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const Action<> close(this, [this] {
        // The player may have closed the strip before the delay of 2.4 is over.
        if (IsOpened()) Close();
    });
    CallLater(2.4, [close] { close(); });
}

void ShareMotivationDialog::Describe(ClassInfo<ShareMotivationDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, OnShareButtonClick);
}

// The clipboard has no answer: the link lies there.
void ShareMotivationDialog::OnShareButtonClick() {
    SocialController::ShareNative(SocialShareType::LevelCompleted, "");
    SocialController::OnShare(SocialShareType::LevelCompleted, "", SocialShareResult::Ok);
}

// The share button doesn't close the window itself; this does, when word comes that the post was
// shared.
void ShareMotivationDialog::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::SocialPostShared && IsOpened()) Close();
}
