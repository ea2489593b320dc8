#pragma once
#include "hidden_object/results/level_dialog.h"

class UIEnergyPrice;
class UIStreakRewardChest;

// A level that is lost for good: the streak's chest falls back to the first one. Both ways out fail the level.
class LoseLevelDialog : public LevelDialog {
public:
    static void Describe(ClassInfo<LoseLevelDialog>& c);
    virtual void HomeButtonClick();
    virtual void RestartButtonClick(); // by way of the entry window
    void RestartAction();              // at once

    void OnOpen(const Params& param) override;
    void TryCloseWindowByEscapeButton() override { HomeButtonClick(); }

private:
    void DowngradeGiftBox();
    void ProcessFailHO();

    Ref<SceneObject> giftBoxRect, streakText, dust;
    Ref<UIEnergyPrice> energyPrice;
};
