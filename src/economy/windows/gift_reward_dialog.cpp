/*
 * Puts the box before the base's reward flow: products drop only when it bursts, and collecting
 * opens it first.
 */
#include "economy/windows/gift_reward_dialog.h"

#include "economy/windows/gift_box.h"

void GiftRewardDialog::Describe(ClassInfo<GiftRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, giftBox);
    METHODS(c, OnOpenGiftBox);
}

void GiftRewardDialog::Present() {
    giftBox->Close({this, [this] {
                        DropProducts(0);
                        SetTime();
                    }});
}

void GiftRewardDialog::OnOpenGiftBox() { giftBox->Open(); }

void GiftRewardDialog::ProcessReward() {
    giftBox->OpenAtOnce();
    RewardDialog::ProcessReward();
}

void BoxRewardDialog::OnOpen(const Params& param) {
    GiftRewardDialog::OnOpen(param);
    // The base's OnOpen raises the counters; the buttons are hidden by a separate hold.
    counters.HideButtons();
}
