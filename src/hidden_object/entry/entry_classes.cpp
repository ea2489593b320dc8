/*
 * Registers by name the classes around entering and finishing a level: skins, settings, markers,
 * dialogs and their rows. AddEntryClasses is the one way in and calls AddLooks first, which also
 * adds two actions for testers. Nothing is created here; the actions look up their controllers
 * only when they run. The name is a literal apart from the type, so renaming a C++ class leaves
 * the registered name as it was. Each name occurs once in the two lists.
 */
#include "hidden_object/entry/entry_classes.h"

#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "hidden_object/entry/bet_controller.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/entry/markers/ho_enter_view.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/entry/window/energy_price.h"
#include "hidden_object/entry/window/enter_dialog_default.h"
#include "hidden_object/entry/window/next_wish.h"
#include "hidden_object/entry/window/pre_level_booster_selector.h"
#include "hidden_object/entry/window/streak_chest_info_dialog.h"
#include "hidden_object/looks/play_button_looks.h"
#include "hidden_object/looks/reskin_elements.h"
#include "hidden_object/results/ad_item_multiply_reward.h"
#include "hidden_object/results/banners.h"
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/results/ho_exit_dialog.h"
#include "hidden_object/results/lose_level_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "hidden_object/results/pause_dialog.h"
#include "hidden_object/results/remark.h"
#include "hidden_object/results/reward_dialogs.h"
#include "hidden_object/results/rows/earned_rows.h"
#include "hidden_object/results/rows/lose_rows.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "hidden_object/results/times_out_dialog.h"
#include "hidden_object/tasks/buddy_event_ho_task_logic.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The tester actions are added along with the skins, so every call of AddEntryClasses adds them
// too.
static void AddLooks() {
    Classes::Add<BgDialogSwitchSkin>("BgDialogSwitchSkin");
    Classes::Add<BgDialogRoyalRushSwitchSkin>("BgDialogRoyalRushSwitchSkin");
    Classes::Add<DefaultEnterDialogSwitchSkin>("DefaultEnterDialogSwitchSkin");
    Classes::Add<RoyalRushEnterDialogSwitchSkin>("RoyalRushEnterDialogSwitchSkin");
    Classes::Add<MagnifierEnterDialogSwitchSkin>("MagnifierEnterDialogSwitchSkin");
    Classes::Add<MagnifierRoyalRushEnterDialogSwitchSkin>("MagnifierRoyalRushEnterDialogSwitchSkin");
    Classes::Add<RibbonDialogSwitchSkin>("RibbonDialogSwitchSkin");
    Classes::Add<RibbonDialogRoyalRushSwitchPart>("RibbonDialogRoyalRushSwitchPart");
    Classes::Add<TextStyleSkinSwitch>("TextStyleSkinSwitch");
    Classes::Add<RoyalRushTextStyleSkinSwitch>("RoyalRushTextStyleSkinSwitch");
    Classes::Add<PlayButtonHOEventResources>("PlayButtonHOEventResources");
    Classes::Add<PlayButtonHOSkinSwitchUpdater>("PlayButtonHOSkinSwitchUpdater");
    Classes::Add<DefaultSwitchSkin>("DefaultSwitchSkin");
    Classes::Add<RoyalRushSwitchSkin>("RoyalRushSwitchSkin");
    Classes::Add<ToyShopSwitchSkin>("ToyShopSwitchSkin");
    Classes::Add<ToyShopRoyalRushSwitchSkin>("ToyShopRoyalRushSwitchSkin");
    Classes::Add<UIReskinElement>("UIReskinElement");
    Classes::Add<UIDifficultyModeElement>("UIDifficultyModeElement");
    // Flipping looksHard makes IsHardMode and IsAvailable answer yes, while IsAvailableRightNow
    // stays false and RewardMultiplier stays 1. The windows change, but neither the rewards nor
    // the offer of a bet does.
    Asleep::Add("Windows of a hard level, on and off", [] {
        HODifficultyController& difficulty = *Game()->HODifficultyController();
        difficulty.looksHard = !difficulty.looksHard;
        // The flag alone redraws nothing. Init selects the level again and notifies the open
        // windows, so it has to come after the flip.
        difficulty.Init();
    });
    // One step up, and from the highest back to none. No screen offers it.
    Asleep::Add("Bet more energy on a room", [] {
        // The lambda captures nothing and fetches the asset on each run. IsAvailable isn't asked,
        // so the step works even where betting is switched off or its conditions aren't met.
        const auto bets =
            AssetBundlesLoader::Instance()->GetBundleAssetByName<BetController>("settings", "BetController");
        // Init reads the saved index and the present energy again, so each run goes on from where
        // the last one stopped. With {1, 2, 5} on offer and index 0 saved, three runs give 2, 5
        // and then 1 again. If the energy has changed in between, the saved index is clamped to
        // the new list.
        bets->Init();
        // At the end of the list there is no next step, and the reset goes back to index 0 and a
        // value of 1. If only one multiple is on offer, each run ends in the reset.
        if (bets->CanIncreaseMultiplier())
            bets->IncreaseMultiplier();
        else
            bets->ResetMultiplier();
        // The energy counter's rectangle is where the tooltip is anchored. The text is put
        // together after the step, so it shows the new multiple and not the one before.
        const Ref<engine::Text> energy = Windows()->HUDManager->HeartsCountTextElement();
        Windows()
            ->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)
            ->Open({}, {energy->Get<engine::RectTransform>(), "Energy x " + std::to_string(bets->MultiplierValue())});
    });
}

// A class that is to be found by name needs a line here or in AddLooks; including its header isn't
// enough.
void AddEntryClasses() {
    AddLooks();
    Classes::Add<BetController>("BetController");
    Classes::Add<BetPairData>("BetPairData");
    Classes::Add<BuddyEventHOTaskLogic>("BuddyEventHOTaskLogic");
    Classes::Add<HODifficultyController>("HODifficultyController");
    Classes::Add<HOEnterSO>("HOEnterSO");
    Classes::Add<HOEnterContainerSO>("HOEnterContainerSO");
    Classes::Add<HOEntersViewController>("HOEntersViewController");
    Classes::Add<HORewardController>("HORewardController");
    Classes::Add<HORewardDataList>("HORewardDataList");
    Classes::Add<HORewardBaseData>("HORewardBaseData");
    Classes::Add<HORewardCoinModeData>("HORewardCoinModeData");
    Classes::Add<HORewardSpecialEventData>("HORewardSpecialEventData");
    // The one name that differs from the C++ spelling: the scopes are joined with dots instead of
    // double colons. Keep the dots, as the registered name is this string and not the type's.
    Classes::Add<HO::Rewards::CompleteRewardConfiguration>("HO.Rewards.CompleteRewardConfiguration");
    Classes::Add<HOEnterView>("HOEnterView");
    Classes::Add<PreLevelBoosterSettings>("PreLevelBoosterSettings");
    Classes::Add<UIEnergyPrice>("UIEnergyPrice");
    Classes::Add<UINextWish>("UINextWish");
    Classes::Add<EnterDialog>("EnterDialog");
    Classes::Add<EnterDialogDefault>("EnterDialogDefault");
    Classes::Add<UIPreLevelBoosterElement>("UIPreLevelBoosterElement");
    Classes::Add<UIPreLevelBoosterSelector>("UIPreLevelBoosterSelector");
    Classes::Add<StreakChestInfoDialog>("StreakChestInfoDialog");
    Classes::Add<UIStreakChestStep>("UIStreakChestStep");

    // The second block holds what the results headers declare: the dialogs of a win, a loss, a
    // pause and an exit, and the parts inside them.
    Classes::Add<UIAdItemMultiplyReward>("UIAdItemMultiplyReward");
    Classes::Add<SceneCompleteDialog>("SceneCompleteDialog");
    Classes::Add<CoolDownHoDialog>("CoolDownHoDialog");
    Classes::Add<ProgressRewardsHintDialog>("ProgressRewardsHintDialog");
    Classes::Add<OrvinaRemark>("OrvinaRemark");
    Classes::Add<EndLevelDialog>("EndLevelDialog");
    Classes::Add<HOExitDialog>("HOExitDialog");
    Classes::Add<LoseLevelDialog>("LoseLevelDialog");
    Classes::Add<OutOfTimeDialog>("OutOfTimeDialog");
    Classes::Add<PauseDialog>("PauseDialog");
    Classes::Add<HORewardDialog>("HORewardDialog");
    Classes::Add<CompleteHiddenObjectRewardDialog>("CompleteHiddenObjectRewardDialog");
    Classes::Add<HOEventRewardElement>("HOEventRewardElement");
    // The rows of a win and of a loss are separate classes even for the same thing, as with
    // UIProductsEarnedHOItem here and UIProductsLoseHOItem below. A new kind of row that is to
    // appear in both needs two entries.
    Classes::Add<UIEarnedItemsHOController>("UIEarnedItemsHOController");
    Classes::Add<UIScoresEarnedHOItem>("UIScoresEarnedHOItem");
    Classes::Add<UIStarEarnedHOItem>("UIStarEarnedHOItem");
    Classes::Add<UIProductsEarnedHOItem>("UIProductsEarnedHOItem");
    Classes::Add<UIGiftBoxEarnedHOItem>("UIGiftBoxEarnedHOItem");
    Classes::Add<UIStampBoosterEarnedHOItem>("UIStampBoosterEarnedHOItem");
    Classes::Add<UIEventPointsEarnedHOItem>("UIEventPointsEarnedHOItem");
    Classes::Add<UIDailyTaskPointsEarnedHOItem>("UIDailyTaskPointsEarnedHOItem");
    Classes::Add<UIRoyalRushCrownEarnedHOItem>("UIRoyalRushCrownEarnedHOItem");
    Classes::Add<UILoseItemsHOController>("UILoseItemsHOController");
    Classes::Add<UIChestLoseHOItem>("UIChestLoseHOItem");
    Classes::Add<UIProductsLoseHOItem>("UIProductsLoseHOItem");
    Classes::Add<UIEventPointsLoseHOItem>("UIEventPointsLoseHOItem");
    Classes::Add<UIDailyTaskLoseHOItem>("UIDailyTaskLoseHOItem");
    Classes::Add<UIStreakRewardChest>("UIStreakRewardChest");
    Classes::Add<TimesOutDialog>("TimesOutDialog");
}
