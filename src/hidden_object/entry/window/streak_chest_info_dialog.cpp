/*
 * Fills a window with one view for each chest of the win streak and marks the current one.
 * StreakChestInfoDialog clones its template per step, and UIStreakChestStep spawns the chest and
 * the rewards inside it. The reward controller supplies the contents, the count and the current
 * index.
 */
#include "hidden_object/entry/window/streak_chest_info_dialog.h"

#include "data/language/language.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/results/streak_reward_chest.h"

void UIStreakChestStep::Describe(ClassInfo<UIStreakChestStep>& c) {
    c.Base<Component>();
    FIELDS(c, chestRoot, rewardRoot, shine, currentBadge, bubble, wins, rewardNullWidth, rewardElementWidth);
}

void UIStreakChestStep::Show(int step, bool isCurrent) {
    const Ref<UIStreakRewardChest> chest = UIStreakRewardChest::Spawn(step, chestRoot);
    if (isCurrent)
        chest->PlayStaticOpenInfoDialogAnim();
    else
        chest->PlayIdleWithoutEffectAnim();
    if (isCurrent) chestRoot->SetLocalScale({1.2f, 1.2f, 1});
    shine->SetActive(isCurrent);
    currentBadge->SetActive(isCurrent);
    wins->SetText(std::to_string(step));
    for (const Products::Product& product : HOEnter().RewardController->Contents(step))
        product.MakeView(rewardRoot.Get());
    // Comes after the rewards were added, since it counts them as children: with the default
    // sizes, two rewards give 34 + 72 * 2 = 178.
    engine::RectTransform::Of(bubble.Get())
        ->SetHeight(rewardNullWidth + rewardElementWidth * float(rewardRoot->ChildCount()));
}

void StreakChestInfoDialog::Describe(ClassInfo<StreakChestInfoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, chestsRoot, stepTemplate, description);
}

void StreakChestInfoDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const bool isForCrowns = HOEnterController::IsRoyalRushRunning();
    description->SetText(Language::Get(isForCrowns ? "StreakChest.Crown" : "StreakChest.Text", "HiddenObject"));
    // Clears the views of an earlier opening, which would otherwise stand beside the new ones.
    DestroyChildren(*chestsRoot);
    const HORewardController& chests = *HOEnter().RewardController;
    for (int step = 0; step < chests.ChestCount(); ++step) {
        const Ref<UIStreakChestStep> view = Clone(*stepTemplate, chestsRoot.Get());
        view->Object().SetActive(true);
        // Steps count from 0, like ChestIndex, and the same number is shown as the wins needed.
        view->Show(step, step == chests.ChestIndex);
    }
}
