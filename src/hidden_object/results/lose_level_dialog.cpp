/*
 * Shows a lost level, the energy for another try and the fall of the streak's chest. Opening
 * doesn't fail the level yet: each way out does so through ProcessFailHO, before the window closes
 * and the next one or the main scene follows.
 */
#include "hidden_object/results/lose_level_dialog.h"

#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/window/energy_price.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "hidden_object/tasks/task_logic.h"
#include "match3/sound/audio_assistant.h"

void LoseLevelDialog::Describe(ClassInfo<LoseLevelDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, giftBoxRect, streakText, dust, energyPrice);
    METHODS(c, HomeButtonClick, RestartButtonClick, RestartAction);
}

void LoseLevelDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    HOEnterController& level = HOEnter();
    LevelHud().CloseImmediately();
    DuckMusic();
    ShotSound("YouLose");
    energyPrice->Show(level.MultipliedEnergyCost());
    ShowCounters(TopHUDConstraints::ENERGY | TopHUDConstraints::COINS);

    // Still the streak from before the loss, because the fail is processed on the way out.
    const int streak = level.Streak();
    streakText->SetActive(streak > 0);
    dust->SetActive(false);
    const Ref<UIStreakRewardChest> chest = UIStreakRewardChest::Spawn(streak, giftBoxRect);
    // Without a streak there is nothing to lose, so the chest just stands there. With a streak of
    // 3, its chest plays the first half, and OnSwitchChest then puts the chest for 0 in the same
    // place.
    if (streak < 1) return chest->PlayIdleWithoutEffectAnim();
    chest->OnSwitchChest.Add(this, &LoseLevelDialog::DowngradeGiftBox);
    chest->PlayBeforeUpgradeAnim(0.6f);
}

void LoseLevelDialog::DowngradeGiftBox() {
    dust->SetActive(true);
    UIStreakRewardChest::Spawn(0, giftBoxRect)->PlayAfterUpgradeAnim();
}

void LoseLevelDialog::ProcessFailHO() {
    BlockInput(true);
    HOEnter().ProcessFailLeave();
}

void LoseLevelDialog::HomeButtonClick() {
    if (!IsOpened()) return;
    ProcessFailHO();
    OnDeclineButtonClick();
    // The way home is left to the task logic here, not to GoHome.
    EventManager::GetHandler<IMainHOTaskLogic>()->ProcessExitToMainScene();
}

void LoseLevelDialog::RestartButtonClick() {
    ProcessFailHO();
    OnAcceptButtonClickImmediately();
    OpenEnterDialog();
}

void LoseLevelDialog::RestartAction() {
    ProcessFailHO();
    OnAcceptButtonClickImmediately();
    // When the level can't be restarted directly, the entry window takes over; the fail has been
    // processed by then.
    if (!HOEnter().RestartHO()) OpenEnterDialog();
}
