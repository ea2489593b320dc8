#pragma once
#include "economy/windows/gift_reward_dialog.h"

// Shows boosters that were bought in a level.
class HORewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<HORewardDialog>& c);
    void OnOpen(const Params& param) override;

protected:
    void OnLeaving() override;

private:
    bool isNeedToHideHOHUD = false;
};

// It is reported as the reward of the last level.
class CompleteHiddenObjectRewardDialog : public GiftRewardDialog {
public:
    void OnOpen(const Params& param) override;
};
