/*
 * Shows progress through two kinds of level challenges. The daily popup draws a row of circles,
 * one for each level, and refreshes its timer while open. The event dialog lets its base choose
 * the level, opens the window for owed rewards if there are any, and has ChallengeUIController lay
 * out the prizes. There LevelLoadController::CurrentLevel is the level to play next, so one less
 * than it has been passed.
 */
#include "events/challenge/challenge_windows.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "engine/ui/slider.h"
#include "events/special_events/parts/reward_parts.h"
#include "match3/levels/level_load_controller.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

// ---- The daily challenge

void UIChallengesProgressElement::Describe(ClassInfo<UIChallengesProgressElement>& c) {
    c.Base<Component>();
    FIELDS(c, textElement, completedView, defaultView, rewardObjRoot);
}

void UIChallengesProgressElement::Show(int levelNum, bool complete, bool hasReward) {
    textElement->SetText(std::to_string(levelNum));
    completedView->SetActive(complete);
    defaultView->SetActive(!complete);
    // The reward mark disappears once the level is passed.
    rewardObjRoot->SetActive(hasReward && !complete);
}

void UIChallengesProgressPopup::Describe(ClassInfo<UIChallengesProgressPopup>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleText, overviewText, timerText, circlesRoot, playButton, shtick, levelImagePrefab);
    METHODS(c, OpenStartMatch3Window);
}

void UIChallengesProgressPopup::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    challenge = Game()->DailyChallenges() ? Game()->DailyChallenges()->GetCurrentPlayingChallenge() : nullptr;
    // Leaves before the updater starts, since UpdateChTime uses the challenge without checking it.
    if (!challenge) {
        Log::Error("Error, no challenge!!!");
        return CloseImmediately();
    }
    titleText->SetText(Language::Get(challenge->DCSO->titleTextKey, "Daily"));
    overviewText->SetText(Language::Get(challenge->DCSO->descriptionTextKey, "Daily"));
    GenerateMap();
    Object().GetOrAdd<UIUpdater>()->StartUpdater({this, &UIChallengesProgressPopup::UpdateChTime}, 1);
    // Called once directly, so that timer and button are right from the start and don't depend on
    // the updater's first round.
    UpdateChTime();
}

void UIChallengesProgressPopup::GenerateMap() {
    // The marker sits inside a circle after an earlier call. It is moved out first, or it would be
    // destroyed together with the old circles.
    shtick->SetParent(&Object(), engine::Keep::Local);
    while (circlesRoot->ChildCount()) circlesRoot->Child(0).DestroyNow();
    const int passed = challenge->PassedLevels(), levels = challenge->Match3LevelListLength();
    for (int i = 0; i < levels; ++i) {
        const Ref<UIChallengesProgressElement> circle = Clone(*levelImagePrefab, circlesRoot.Get());
        circle->Object().SetActive(true);
        circle->Show(i + 1, i < passed, challenge->IsRewardLevel(i + 1));
        // Marks the next level to play, and stays on the last circle when all are passed. With 3
        // of 7 passed it goes to index 3, the circle labelled 4; with 7 of 7 the limit gives index
        // 6, labelled 7.
        if (i == std::min(passed, levels - 1)) shtick->SetParent(&circle->Object(), engine::Keep::Local);
    }
}

void UIChallengesProgressPopup::UpdateChTime() {
    // A challenge without a time limit is never over by time; its timer stays blank.
    const bool isOver = challenge->IsTimedOffer() && challenge->GetSecondsLeft() <= 0;
    timerText->SetText(isOver                      ? "---"
                       : challenge->IsTimedOffer() ? DateTimeUtils::GetFormattedString(challenge->GetSecondsLeft())
                                                   : "");
    playButton->SetActive(!isOver && challenge->PassedLevels() < challenge->Match3LevelListLength());
}

void UIChallengesProgressPopup::OpenStartMatch3Window() {
    // Ignores a tap that arrives when the window is no longer open, so the level isn't started
    // twice.
    if (!IsOpened()) return;
    Close();
    Game()->DailyChallenges()->StartNextLevel();
}

// ---- An event's levels

void ChallengeUIController::Prize::Describe(ClassInfo<Prize>& c) { FIELDS(c, Current, level, Shine, AnimationGift); }

void ChallengeUIController::Describe(ClassInfo<ChallengeUIController>& c) {
    c.Base<Component>();
    FIELDS(c, progressText, prizeComponents, progressBar, GiftAnimations, ShineSlider, ButtonPlay, sliderAnimSpeed);
}

// Can run again on the same view, so it first stops routines from the last opening; a delayed
// shine could otherwise light an old prize. With CurrentLevel at 5, four levels are passed: the
// prize of level 4 can't be pressed any more, and that of level 5 will shine.
void ChallengeUIController::InitView(SpecialEventItem& eventItem) {
    StopRoutines();
    rewards = eventItem.GetPart<RewardPart>();
    const int passed = LevelLoadController::CurrentLevel - 1, last = rewards->GetLastEventLevel();
    for (size_t i = 0; i < prizeComponents.size(); ++i) {
        Prize& prize = prizeComponents[i];
        // Places beyond the number of rewards are hidden and left otherwise untouched.
        prize.Current->Object().SetActive(i < rewards->rewards.size());
        if (i >= rewards->rewards.size()) continue;
        prize.LevelNumber = rewards->rewards[i]->level;
        UpdatePrizeView(prize);
        // Started after UpdatePrizeView, which switches the shine off.
        if (prize.LevelNumber == passed + 1) StartRoutine(ShineGift(i));
    }
    progressText->SetText(engine::Format("{0} {1}/{2}", Language::Get("Challenge.Progress", "Daily"), passed, last));
    progressBar->SetRange(0, float(last));
    engine::Tween::Slide(progressBar, float(passed), sliderAnimSpeed);
    ShineSlider->SetActive(true);
    // Once all rewards are used up there is nothing left to play for.
    ButtonPlay->SetInteractable(!rewards->IsUsedUp());
}

void ChallengeUIController::UpdatePrizeView(Prize& prize) {
    const bool isPassed = LevelLoadController::CurrentLevel > prize.LevelNumber;
    prize.Current->SetInteractable(!isPassed);
    prize.level->SetText(std::to_string(prize.LevelNumber));
    prize.Shine->SetActive(false);
    // Emptied before adding, or each opening would leave one more handler on the button. The
    // handler refers to the prize in place, so prizeComponents must not be resized while the view
    // is in use.
    prize.Current->onClick = {};
    prize.Current->onClick.Add(this, [this, &prize] { ShowRewardTooltip(prize); });
}

// The one that the next level brings.
Routine ChallengeUIController::ShineGift(size_t prize) {
    co_await Seconds(2);
    prizeComponents[prize].Shine->SetActive(true);
    if (GiftAnimations) GiftAnimations->SetBool(prizeComponents[prize].AnimationGift, true);
}

void ChallengeUIController::SetShine(bool status) {
    for (const Prize& prize : prizeComponents) prize.Shine->SetActive(status);
    ShineSlider->SetActive(status);
}

// Looks the reward up by its level number; when no row matches or the row has no pack, no window
// opens.
void ChallengeUIController::ShowRewardTooltip(const Prize& prize) const {
    const auto row = std::ranges::find(rewards->rewards, prize.LevelNumber, [](const auto& one) { return one->level; });
    if (row != rewards->rewards.end() && (*row)->Pack())
        Windows()
            ->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)
            ->Open({}, {(*row)->Pack()->Products(), prize.Current->Get<engine::RectTransform>()});
}

void ChallengeDialog::Describe(ClassInfo<ChallengeDialog>& c) {
    c.Base<UILevelsEventPopup>();
    FIELDS(c, uiController);
}

void ChallengeDialog::OnOpen(const Params& param) {
    UILevelsEventPopup::OnOpen(param); // the base chooses the level
    if (!m_SpecialEvent) return;
    // Asks about passed levels only, and only after the base has chosen the level, as CurrentLevel
    // may still belong to something else before that. The view behind the reward window is set up
    // either way.
    if (m_SpecialEvent->GetPart<RewardPart>()->OwesUpTo(LevelLoadController::CurrentLevel - 1))
        Windows()->GetWindow("RewardForNLevelsExtendedDialog")->Open({}, {m_SpecialEvent});
    uiController->InitView(*m_SpecialEvent);
}

void ChallengeDialog::Close() {
    // Also turns the slider's shine off; InitView turns it on again at the next opening.
    uiController->SetShine(false);
    UILevelsEventPopup::Close();
}
