/*
 * Shows how much of the level is done and what leaving would cost, then either ends the level and
 * loads the scene the player came from, or gives the level its HUD back.
 */
#include "hidden_object/results/ho_exit_dialog.h"

#include "engine/ui/slider.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/rows/lose_rows.h"

void HOExitDialog::Describe(ClassInfo<HOExitDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, itemsProgressBar, itemsProgressText, loseLabel, uiLoseItemsHOController);
    METHODS(c, LeaveButtonClick, ContinueButtonClick);
}

void HOExitDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    const Shared<HiddenObjectFinishData> finish = HOEnter().GetFinishData();
    itemsProgressBar->Object().SetActive(bool(finish));
    // Set before the early return, so the label is right even without finish data; in that case
    // the bar is hidden and keeps its old values.
    loseLabel->SetActive(ShowLosses());
    if (!finish) return;
    itemsProgressBar->SetRange(0, float(finish->TotalItemsCount));
    itemsProgressBar->SetValue(float(finish->CollectedItemsCount));
    itemsProgressText->SetText(FoundText(finish->CollectedItemsCount, finish->TotalItemsCount));
}

bool HOExitDialog::ShowLosses() { return uiLoseItemsHOController->UpdateElements(); }

void HOExitDialog::LeaveButtonClick() {
    // Taps count only while the window is fully open, so a second tap during closing can't leave
    // twice.
    if (!IsOpened()) return;
    BlockInput(true);
    // The leave is settled while the level is still loaded, before GoHome changes the scene.
    HOEnter().ProcessLeave();
    LevelHud().CloseImmediately();
    Close();
    GoHome();
}

void HOExitDialog::ContinueButtonClick() {
    if (!IsOpened()) return;
    LevelHud().ShowHOHUD();
    OnContinueButtonClick.Raise();
    Close();
}
