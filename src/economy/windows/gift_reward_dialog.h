#pragma once
#include "economy/windows/reward_dialog.h"

class GiftBox;

// Rewards in a gift box, which opens at a tap, when they are collected, or by itself.
class GiftRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<GiftRewardDialog>& c);
    void OnOpenGiftBox();
    void ProcessReward() override;

protected:
    void Present() override;

private:
    Ref<GiftBox> giftBox;
};

// The garden's buttons make room for it.
class BoxRewardDialog : public GiftRewardDialog {
public:
    void OnOpen(const Params& param) override;
};
