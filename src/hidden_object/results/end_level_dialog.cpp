/*
 * Presents a won level's result and takes the player out of it. OnOpen fills the window from its
 * EndLevelData while the reward and button blocks are hidden, then starts the opening queue, which
 * works on this dialog. Home and play both pass through Leave, which runs the closing queue first
 * and the chosen handler after it. Flags for skipping and leaving hold for one opening, and the
 * held HUD counters are let go when the window reaches its closed state.
 */
#include "hidden_object/results/end_level_dialog.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/language/language.h"
#include "economy/end_level/animations_processor.h"
#include "economy/products/products_pack.h"
#include "economy/views/product_view.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "events/bus/handlers.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events/windows/progress_count_dialogs.h"
#include "events/sunflower/line_event.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/ad_item_multiply_reward.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/results/remark.h"
#include "location/story_state.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/dialogues/half_figure.h"
#include "story/quests/quest_system.h"
#include "tutorial/fue_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void EndLevelDialog::Describe(ClassInfo<EndLevelDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, skipButtonGO, completeButtonBlockGO, mainRewardRoot, playButton, onlyHomeButton, homeButtonRect,
           confettiObj);
    FIELDS(c, animationsProcessor, animationSettingsOpen, animationSettingsClose, uiEarnedItemsHOController, adUIItem);
    FIELDS(c, eventUIProgressCountManager, FUEItemRect, keysSuffice, remark, firstHOCompleteAnalyticsData);
    FIELDS(c, title, orvina, titleKeys, looks, firstKeyWords);
    METHODS(c, HomeButtonClick, PlayButtonClick, Skip);
}

void EndLevelDialog::OnCreateDialog() {
    LevelDialog::OnCreateDialog();
    // The rows are built once, with the window; OnOpen gives them new data for each result.
    uiEarnedItemsHOController->InitElements();
}

void EndLevelDialog::OnOpen(const Params& param) {
    LevelDialog::OnOpen(param);
    // Parameter 0 has to be there: the code below reads its completeData and finishData without a
    // check. The dialog keeps a share of it until the next opening, since the counters' holds
    // inside are let go at closing.
    endLevelData = param.SharedObject<EndLevelData>(0);
    // Both flags stay set after use, so without this reset a second result could neither be
    // skipped nor left.
    isLeaving = isSkipped = false;
    Game()->Ads()->HideAd(AdLocation::Banner);
    LevelHud().CloseImmediately();

    ActiveRewardBlock({}, false);
    // Hiding the buttons also shows the skip button, so the queue can be tapped through from the
    // start.
    ActiveButtonBlock({}, false);
    uiEarnedItemsHOController->SetData(endLevelData);
    uiEarnedItemsHOController->SetupElements();
    // Without a next level, home takes its place under the thumb.
    const bool isLast = HidePlayButton();
    // Either play and homeButtonRect show together, or onlyHomeButton alone. HomeButton() relies
    // on this to tell which one is in use.
    playButton->SetActive(!isLast);
    homeButtonRect->SetActive(!isLast);
    onlyHomeButton->SetActive(isLast);
    keysSuffice->SetActive(!StoryState::IsTold() && Game()->FUE()->HasKeysForQuest());
    firstKeyWords->SetActive(IsFirstCompletedLevel());
    Congratulate();
    // A level may have no main reward; the ad item then gets an empty list.
    const auto& reward = endLevelData->completeData->reward;
    adUIItem->UpdateAdItem(reward ? reward->Products() : std::vector<Products::Product>());
    eventUIProgressCountManager->OnOpen(GetChildWindows<BaseDialog>());
    ShowTopHUDElements();

    DuckMusic();
    if (const auto& audio = AudioManager::Instance()) audio->PlayDefaultUISound(AudioClipType::GirlWin);
    ShotSound("YouWin");
    confettiObj->SetActive(true);
    // Comes after the blocks are hidden and the rows are filled, because the steps of the queue
    // may show them again.
    Play(*animationSettingsOpen);

    if (IsFirstCompletedLevel()) Match3Engine::Session()->StartCustom("EarnKey");
    // A streak of 1 is nothing special yet; from 2 on it is celebrated.
    if (HORewardController::IsStreakOpen() && HOEnter().Streak() > 1) Match3Engine::Session()->StartCustom("StreakWin");
}

void EndLevelDialog::ShowTopHUDElements() {
    using Counter = TopHUDConstraints;
    ShowCounters(Counter::ENERGY | Counter::COINS | Counter::KEYS | Counter::STARS);
}

// No two wins in a row look alike.
void EndLevelDialog::Congratulate() {
    // The first win has index 0, and max() keeps a count of 0 from turning into a huge unsigned
    // number. With three titles and two looks, wins 1 to 4 take titles 0, 1, 2, 0 and looks 0, 1,
    // 0, 1. An empty list is passed over, which also avoids a division by zero.
    const auto win = size_t(std::max(HOEnter().GlobalSuccessfulEnterenceCount() - 1, 0));
    if (!titleKeys.empty()) title->SetText(Language::Get(titleKeys[win % titleKeys.size()], "HiddenObject"));
    if (!looks.empty()) orvina->SetLook(looks[win % looks.size()]);
    remark->OnWon(*endLevelData->finishData);
}

Ref<SceneObject> EndLevelDialog::HomeButton() const {
    // Callers must expect an empty Ref: before the buttons are shown, and again once a way out has
    // been chosen.
    if (!completeButtonBlockGO->IsActiveSelf() || isLeaving) return {};
    return onlyHomeButton->IsActiveSelf() ? onlyHomeButton : homeButtonRect;
}

bool EndLevelDialog::IsFirstCompletedLevel() {
    // The win has to be counted before this is asked: the count is 1 after the first win on level
    // 1 and 2 after a repeat, which no longer qualifies.
    return HOEnter().CurrentEnterSO()->id == 1 && HOEnter().GetStandardHOEnterData(1)->successfulEnterenceCount == 1;
}

// Where something waits in the garden.
bool EndLevelDialog::HidePlayButton() const {
    const auto line =
        Game()->SpecialEvents()->GetSpecialItemById<LineEventItem>(GameConstants::ID_EVENT_RADIDU_NEIGHBORS);
    // Play goes after the very first win, during a royal rush, when the line event is available
    // and at its top level, and when the levels have given all the keys they can while coin mode
    // is off. The line event may be missing altogether, hence the null test.
    return IsFirstCompletedLevel() || HOEnterController::IsRoyalRushRunning() ||
           (line && line->IsAvailable() && line->IsMaxLevel()) ||
           (QuestSystem::Instance()->IsAllKeysEarnedFromHO() && !Save()->Progress()->coinMode->isActive);
}

// ---- The queues

void EndLevelDialog::Play(const AnimationQueuedSettings& queue) {
    animationsProcessor->SetupAnimations(queue);
    // The steps act on this dialog, so it must be set before the start. The same processor serves
    // the opening and the closing queue.
    animationsProcessor->SetEndLevelDialog(this);
    animationsProcessor->StartAnimations();
}

void EndLevelDialog::Skip() {
    // Later taps do nothing until OnOpen clears the flag.
    if (std::exchange(isSkipped, true)) return;
    uiEarnedItemsHOController->Hurry();
    animationsProcessor->Skip();
}

void EndLevelDialog::ActiveRewardBlock(Action<> onComplete, bool isEnable) {
    mainRewardRoot->SetActive(isEnable);
    // The switch takes no time, so the step reports its end within the same call; a step that
    // waits for onComplete goes on at once.
    onComplete();
}

void EndLevelDialog::ActiveButtonBlock(Action<> onComplete, bool isEnable) {
    completeButtonBlockGO->SetActive(isEnable);
    // Skip button and button block are opposites: once the buttons are there, nothing is left to
    // skip.
    skipButtonGO->SetActive(!isEnable);
    onComplete();
}

// ---- More for an ad

void EndLevelDialog::ShowAdItem() {
    adUIItem->ShowElement();
    adUIItem->OnApplyReward.Add(this, &EndLevelDialog::GotAdReward);
}

void EndLevelDialog::GotAdReward(int rewardCount, RewardType rewardType) {
    // Set before the search for a matching row, so it holds even when the result shows no reward
    // of this type.
    IsRewardedVideoShowed = true;
    const auto& views = GetUIEarnedHOItem<UIProductsEarnedHOItem>()->UIProductRewards();
    const auto its = std::ranges::find_if(views, [&](const auto& view) { return view->Origin().Type() == rewardType; });
    if (its == views.end()) return;
    // rewardCount is the extra, not the new sum: 50 coins on show and 100 from the ad make 150.
    // The row gets a clone with that count, and the task for collecting coins, if it is listed,
    // shows the same sum with a plus.
    const int total = (*its)->Origin().Count() + rewardCount;
    (*its)->SetOrigin((*its)->Origin().Clone(total));
    if (const auto tasks = GetUIEarnedHOItem<UIDailyTaskPointsEarnedHOItem>())
        for (const Ref<HOEventRewardElement>& task : tasks->UIDailyTaskProgressRewards())
            if (task->TaskType == DailyTasks::DailyTaskType::COLLECT_COINS)
                task->SetText("+" + engine::AmountText(total));
    // The handlers get the extra alone, so they must add it to what they already know.
    EventManager::Call<IAdsRewardHandler>([&](auto& handler) { handler.GotAdsReward(rewardCount, rewardType); });
}

// ---- Leaving

void EndLevelDialog::TryCloseWindowByEscapeButton() {
    // The back key does what a tap would: it hurries the reveal while that lasts, and goes home
    // once the buttons are there.
    if (completeButtonBlockGO->IsActiveSelf())
        HomeButtonClick();
    else
        Skip();
}

void EndLevelDialog::Leave(void (EndLevelDialog::*where)()) {
    // The first choice wins. The flag is not taken back here, so home and play can't both run for
    // one result.
    if (std::exchange(isLeaving, true)) return;
    // Stays blocked through the closing queue; the next LevelDialog::OnOpen lifts it.
    BlockInput(true);
    adUIItem->HideAdsBlock();
    adUIItem->ResetElement();
    Play(*animationSettingsClose);
    // The handler is a pointer to a virtual method, so a derived window's own version is the one
    // that runs after the last animation.
    animationsProcessor->OnAnimationsCompleted.Add(this, where);
}

void EndLevelDialog::ProcessHomeButtonClick() {
    OnDeclineButtonClick();
    GoHome();
    // Comes after GoHome, as the second step waits for the loading screen to close.
    TrackTutorialSteps();
}

void EndLevelDialog::ProcessPlayButtonClick() {
    OnAcceptButtonClickImmediately();
    OpenEnterDialog();
}

void EndLevelDialog::OnDialogStateChanged(DialogState newState) {
    LevelDialog::OnDialogStateChanged(newState);
    if (newState != DialogState::Closed) return;
    IsRewardedVideoShowed = false;
    confettiObj->SetActive(false);
    // The window may reach this state without ever having had a result.
    if (!endLevelData) return;
    // Whatever counter is still held is let go here, even if the rewards never flew, as when
    // HomeButtonClickSimple leaves without the closing queue. Otherwise the HUD would go on
    // showing old amounts.
    endLevelData->counters.clear();
    endLevelData->starCounter.Release();
}

// The first way home counts as two steps of the tutorial; the second ends with the loading screen.
void EndLevelDialog::TrackTutorialSteps() {
    using Tutorial = AnalyticsTutorialController;
    const auto& steps = firstHOCompleteAnalyticsData;
    if (steps.empty() || !IsFirstCompletedLevel()) return;
    Tutorial::SendTutorialBOAnalytics(steps[0].startData.boId, false);
    if (steps.size() < 2) return;
    // The result decides whether the finish of the second step is still to be reported; its start
    // is sent either way.
    const bool isNew = Tutorial::ReplaceId("BOAnalyticsId", steps[1].finishData.boId);
    Tutorial::SendTutorialBOAnalytics(steps[1].startData.boId, false);
    if (!isNew) return;
    // The lambda has its own copy of the id and doesn't touch the dialog, which has been left by
    // the time the loading screen closes.
    Windows()
        ->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN)
        ->OnDialogCompletelyClose.Add(
            [id = steps[1].finishData.boId] { Tutorial::SendTutorialBOAnalytics(id, false); });
}
