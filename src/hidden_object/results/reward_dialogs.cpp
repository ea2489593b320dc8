/*
 * Adds two things to the shared reward windows: one hides the level's HUD while it is open, if its
 * setting asks for it, and the other reports the reward it shows to analytics.
 */
#include "hidden_object/results/reward_dialogs.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "analytics/builders/rewards.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"

void HORewardDialog::Describe(ClassInfo<HORewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, isNeedToHideHOHUD);
}

void HORewardDialog::OnOpen(const Params& param) {
    if (isNeedToHideHOHUD && HOEnter().IsLevelRunning()) HOEnter().SceneContextReadyData->GameHud->HideHOHUD();
    RewardDialog::OnOpen(param);
}

void HORewardDialog::OnLeaving() {
    RewardDialog::OnLeaving();
    // The level may have ended meanwhile, so it is checked again before its HUD is touched.
    if (isNeedToHideHOHUD && HOEnter().IsLevelRunning()) HOEnter().SceneContextReadyData->GameHud->ShowHOHUD();
}

void CompleteHiddenObjectRewardDialog::OnOpen(const Params& param) {
    GiftRewardDialog::OnOpen(param);
    DTOReward record = AnalyticsUtils::GetDTOReward(rewardDialogData->products);
    record.source = AnalyticsConstants::REWARD_COLLECT_SOURCE_HO_FINISHED;
    // Without a current room the record goes out with HOName untouched.
    if (const Ref<HOEnterSO> room = HOEnter().CurrentEnterSO()) record.HOName = room->Name();
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, record);
}
