/*
 * Paints a window in the colours of the current level's complexity and shows the extra reward for
 * a harder one; windows built on it call Reskin and can go by the complexity it returns.
 */
#include "match3/windows/complexity.h"

#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/levels/level_load_controller.h"

void ComplexityReskin::Describe(ClassInfo<ComplexityReskin>& c) {
    c.Base<Asset>();
    FIELDS(c, WinNormal, WinMid, WinHard, BoostNormal, BoostMid, BoostHard);
}

void ComplexityDialog::Describe(ClassInfo<ComplexityDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, reskinData, windowsElementsToReskin, boostElementsToReskin, rewardImage, rewardText);
}

Complexity ComplexityDialog::Reskin() {
    const auto level = LevelLoadController::Instance()->currLevelBalance.value_or(Match3Level::LevelBalance());
    // The number is taken over as it is: 0 is Normal, 1 Middle, 2 Hard, and the colours for
    // anything else are the normal ones.
    const Complexity complexity = Complexity(level.complexity);
    for (const Ref<engine::Image>& image : windowsElementsToReskin)
        image->SetColor(reskinData->GetColorWindow(complexity));
    for (const Ref<engine::Image>& image : boostElementsToReskin)
        image->SetColor(reskinData->GetColorBoost(complexity));
    rewardImage->SetActive(level.complexity > 0);
    rewardText->SetText("+" + engine::AmountText(level.complexityReward));
    return complexity;
}
