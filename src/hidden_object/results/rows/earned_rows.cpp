/*
 * Plays the rows of a level's result: score, star, products, chest, stamp and the points of
 * events. The rows share one EndLevelData, which has to be set before they are set up. After that
 * their steps are started from outside, and many take an onComplete that lets the next one begin.
 * Timed movement goes through Glide, which jumps to its end once the row is hurried. Products and
 * crowns start out divided by the multiplier, and the stamp counts the numbers of its dependent
 * rows up to the full amount.
 */
#include "hidden_object/results/rows/earned_rows.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/views/product_view.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/results/end_level_data.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/text/score_text_view.h"
#include "ui/windows/ui_main_controller.h"

using engine::Ease;
using engine::Tween;

template <class T> static std::vector<Ref<IAnimatedNumericTextItem>> NumbersOf(const std::vector<Ref<T>>& views) {
    return {views.begin(), views.end()};
}

static void PlayRowSound(const std::string& name) {
    if (const auto& audio = AudioManager::Instance()) audio->PlayUISound(name, 1);
}

static void PopUp(const Ref<SceneObject>& object, float delay = 0) {
    // A scaling still under way is stopped first, so that two tweens don't drive the same scale.
    Tween::Kill(object);
    Tween::Scale(object, 1, 0.25f).From(Vector3(0, 0, 1)).Ease(Ease::OutBack).Delay(delay);
}

// ---- All rows

void UIBaseEarnedHOItem::SetData(Shared<EndLevelData> data) {
    endLevelData = std::move(data);
    // Haste belongs to one result. Left on, it would make each Glide of the next one jump straight
    // to its end.
    isHurried = false;
}

const HiddenObjectFinishData& UIBaseEarnedHOItem::FinishData() const { return *endLevelData->finishData; }
int UIBaseEarnedHOItem::Multiplier() const { return FinishData().MultiplierValue; }

// Calls step once a frame with the part of the time gone by, starting at 0, and ends with exactly
// 1 even when hurried, so the final state is reached either way. With zero or negative seconds the
// loop is skipped and only the 1 is sent.
Routine UIBaseEarnedHOItem::Glide(float seconds, std::function<void(float)> step) {
    for (float time = 0; time < seconds && !isHurried; time += Clock::Delta()) {
        if (step) step(time / seconds);
        co_await NextFrame();
    }
    if (step) step(1);
}

// The queue goes on whatever becomes of the step.
static Routine RunRowStep(Routine steps, Action<> onComplete) {
    try {
        co_await steps;
    } catch (...) {
        engine::LogCaught("row of the result");
    }
    // It stands outside the try, so an exception from onComplete itself isn't logged as one of the
    // row.
    onComplete();
}

void UIBaseEarnedHOItem::Run(Routine steps, Action<> onComplete) {
    // An inactive row completes within this very call, so onComplete may run before Run returns.
    if (!IsActive()) return onComplete();
    StartRoutine(RunRowStep(std::move(steps), std::move(onComplete)));
}

void UIEarnedItemsHOController::InitElements() {
    for (const auto& row : Rows()) row->InitElement();
}
void UIEarnedItemsHOController::SetData(const Shared<EndLevelData>& data) {
    for (const auto& row : Rows()) row->SetData(data);
}
void UIEarnedItemsHOController::SetupElements() {
    // Several rows read endLevelData in SetupItem, so SetData must have run before.
    for (const auto& row : Rows()) engine::Guard(row.Get(), [&] { row->SetupItem(); });
}
void UIEarnedItemsHOController::Hurry() {
    for (const auto& row : Rows()) row->Hurry();
}

// ---- The score

void UIScoresEarnedHOItem::Describe(ClassInfo<UIScoresEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, scoreTextView);
}

void UIScoresEarnedHOItem::InitElement() { scoreTextView->InitScoreTextElement(); }
void UIScoresEarnedHOItem::SetupItem() {
    scoreTextView->UpdateScoreTextElement(FinishData().ScoresEarned, FinishData().TimeBonusScoresEarned, Multiplier());
}
void UIScoresEarnedHOItem::ProcessBonusScores(Action<> onComplete) { scoreTextView->ProcessBonusScores(onComplete); }
void UIScoresEarnedHOItem::ProcessBonusScoresSkip(Action<> onComplete) { scoreTextView->SkipScoreAnim(onComplete); }
std::vector<Ref<IAnimatedNumericTextItem>> UIScoresEarnedHOItem::GetAnimatedNumericTextItems() {
    return {scoreTextView};
}

// ---- The star

void UIStarEarnedHOItem::Describe(ClassInfo<UIStarEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, starRewardFill, starPercentText, soFar, masteredStarEffectGOList, starFillBaseTime);
}

// Null when the level brought no star data. The row then shows 0 percent, and its steps complete
// at once.
const StarProgressData* UIStarEarnedHOItem::Stars() const { return FinishData().StarData.get(); }

void UIStarEarnedHOItem::SetupItem() {
    ShowProgress(Stars() ? Stars()->prevStarProgress : 0);
    StarsCollected(Stars() && Stars()->starProgressFull);
}

void UIStarEarnedHOItem::ShowProgress(float progress) {
    starRewardFill->SetFillAmount(progress);
    // The percentage is cut, not rounded: 0.999 still reads as 99, so 100 doesn't appear before
    // the bar is full.
    starPercentText->SetText(engine::PercentText(int(progress * 100)));
    soFar->SetActive(true);
}

void UIStarEarnedHOItem::StarsCollected(bool collected) {
    for (const Ref<SceneObject>& effect : masteredStarEffectGOList) effect->SetActive(collected);
    // With false only the effects are switched off, and the bar and its text stay as they were.
    // With true the text is replaced, so this has to come after ShowProgress, which would write
    // the percentage back.
    if (!collected) return;
    starRewardFill->SetFillAmount(1);
    starPercentText->SetText(Language::Get("Complete.HOStars", "Common"));
    soFar->SetActive(false);
}

void UIStarEarnedHOItem::ProcessStarReward(Action<> onComplete) {
    if (!IsActive() || !Stars() || Stars()->starProgressFull) return onComplete();
    filling.Stop();
    // The handle is kept, unlike in Run, so that a skip can stop the filling halfway and start
    // Finish in its place.
    filling = StartRoutine(RunRowStep(Fill(), std::move(onComplete)));
}

void UIStarEarnedHOItem::ProcessStarRewardSkip(Action<> onComplete) {
    if (!IsActive() || !Stars() || Stars()->starProgressFull) return onComplete();
    filling.Stop();
    // Fill raises the counter star by star as they fly. A skip leaves those flights out, so the
    // count is brought up to date in one go.
    Windows()->HUDManager->UpdateStarsCount();
    filling = StartRoutine(RunRowStep(Finish(), std::move(onComplete)));
}

Routine UIStarEarnedHOItem::FillTo(float from, float to, float seconds) {
    // The bounds are captured by value because the routine outlives this call.
    return Glide(seconds, [=, this](float part) { ShowProgress(std::lerp(from, to, part)); });
}

Routine UIStarEarnedHOItem::Fill() {
    const StarProgressData stars = *Stars();
    float from = stars.prevStarProgress;
    // Each star won fills the bar to the top once, at an even speed. From 0.75 with a base time of
    // 4 seconds the first star takes 1 second, and a second one, starting from 0, takes the full
    // 4.
    for (int left = stars.starRewardCount; left > 0; --left) {
        Routine toFull = FillTo(from, 1, starFillBaseTime * (1 - from));
        co_await toFull;
        from = 0;
        // The total already includes the new stars. With 12 in all and 2 of them new, the flights
        // count from 10 to 11 and then from 11 to 12.
        const int counted = Game()->GetStars() - left;
        MainScreenEffects::Instance()->IncreaseStar(starRewardFill->Object().Position(), counted, counted + 1);
        PlayRowSound("get_star");
        Tween::PunchScale(&Object(), {0.25f, 0.25f, 0}, 0.4f, 4, 0.4f);
        Routine savour = Glide(0.35f);
        co_await savour;
    }
    // Only a level that won no star moves on to its new progress here. After a star the bar is
    // left to Finish, which shows it full.
    if (stars.starRewardCount < 1) {
        Routine rest = FillTo(from, stars.starProgress, starFillBaseTime * std::abs(stars.starProgress - from));
        co_await rest;
    }
    Routine finish = Finish();
    co_await finish;
}

Routine UIStarEarnedHOItem::Finish() {
    // Filling and skipping both lead here, so the counter is released and the row looks the same
    // at the end of either.
    endLevelData->starCounter.Release();
    ShowProgress(Stars()->starProgress);
    // Full, though the next star may have begun: that is shown another time.
    if (const int won = Stars()->starRewardCount; won > 0) {
        starRewardFill->SetFillAmount(1);
        starPercentText->SetText("+" + engine::AmountText(won));
        soFar->SetActive(false);
    }
    // If this wasn't the last star, the full bar and the "+1" set above stay. Otherwise the text
    // for a complete set takes their place.
    StarsCollected(Stars()->lastEarnedStar);
    FUEController& tutorials = *Game()->FUE();
    if (Stars()->starRewardCount < 1 || !tutorials.CanShowFUE(FUEId::STARS_FIRST_EARN)) co_return;
    // After the first win there is a lesson about its key.
    if (HOEnter().GlobalSuccessfulEnterenceCount() < 2) co_return;
    // The step lasts until the lesson is closed, which holds back onComplete and whatever waits
    // for it.
    tutorials.ShowFue(FUEId::STARS_FIRST_EARN);
    while (Game()->FUE()->IsFUEDialogOpened()) co_await NextFrame();
}

// ---- The rewards

void UIProductsShelf::Describe(ClassInfo<UIProductsShelf>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, layoutContainer, slot);
}

void UIProductsShelf::Spawn(const std::vector<Products::Product>& products, int multiplier) {
    // The slot must not lie inside layoutContainer, since the children are destroyed before it is
    // cloned.
    DestroyChildren(*layoutContainer);
    views.clear();
    for (const Products::Product& product : products) {
        const Ref<SceneObject> place = Clone(*slot, layoutContainer.Get());
        place->SetActive(true);
        const Ref<UIBaseProduct> view = product.MakeView(place->Find("place").Get());
        if (!view) {
            // A product without a view leaves no empty place behind, which would take up room and
            // a turn in the staggered pop-up.
            place->DestroyNow();
            continue;
        }
        views.push_back(view);
        if (multiplier == 1) continue;
        view->InitAnimatedNumericText();
        // The count already includes the multiplier. 30 coins at a multiplier of 3 start as 10,
        // and the stamp brings them back to 30.
        view->AnimatedNumericText()->SetDividedStartValue(product.Count(), multiplier);
        view->AnimatedNumericText()->SetDefaultText();
    }
}

Routine UIProductsShelf::Send() {
    // The counter is shared with the callbacks because a product may land after this routine has
    // gone.
    const auto flying = MakeShared<int>(0);
    for (const Ref<UIBaseProduct>& view : views) {
        ++*flying;
        view->Fly([flying] { --*flying; });
    }
    while (*flying > 0) co_await NextFrame();
}

void UIProductsEarnedHOItem::Describe(ClassInfo<UIProductsEarnedHOItem>& c) {
    c.Base<UIProductsShelf>();
    FIELDS(c, chest, waitSendProducts);
}

void UIProductsEarnedHOItem::SetupItem() { Spawn(endLevelData->mainReward, Multiplier()); }
std::vector<Ref<IAnimatedNumericTextItem>> UIProductsEarnedHOItem::GetAnimatedNumericTextItems() {
    return NumbersOf(views);
}

void UIProductsEarnedHOItem::OnEnabled() {
    // The products appear one after another, the third 0.18 seconds after the first. When hurried
    // they come together.
    for (size_t i = 0; i < layoutContainer->ChildCount(); ++i)
        PopUp(&layoutContainer->Child(i), isHurried ? 0 : 0.09f * float(i));
}

void UIProductsEarnedHOItem::SendRewards(Action<> onSendComplete) { Run(SendAll(), std::move(onSendComplete)); }

Routine UIProductsEarnedHOItem::SendAll() {
    const RoutineHandle own = StartRoutine(Send()), others = chest ? StartRoutine(chest->Send()) : RoutineHandle();
    // waitSendProducts is a limit, not a pause: the step ends as soon as both shelves are done, or
    // at the limit if a landing isn't reported. Without a chest only the row's own products count.
    for (const double end = Clock::Now() + waitSendProducts;
         Clock::Now() < end && (own.IsRunning() || others.IsRunning());)
        co_await NextFrame();
}

// ---- The chest

void UIGiftBoxEarnedHOItem::Describe(ClassInfo<UIGiftBoxEarnedHOItem>& c) {
    c.Base<UIProductsShelf>();
    FIELDS(c, giftBoxRect, rewardBubble, moveBoxDuration);
}

void UIGiftBoxEarnedHOItem::SetupItem() {
    Spawn(endLevelData->chestReward, 1);
    rewardBubble->SetActive(false);
    giftBoxRect->SetActive(false);
    // Without the streak condition there is no box, and Land, Open and Upgrade end at once.
    currentBox = endLevelData->streakCondition
                     ? UIStreakRewardChest::Spawn(endLevelData->completeData->streak, giftBoxRect)
                     : nullptr;
}

Routine UIGiftBoxEarnedHOItem::Send() {
    Tween::Scale(rewardBubble, 0, 0.2f).Ease(Ease::InBack).Delay(0.15);
    return UIProductsShelf::Send();
}

Routine UIGiftBoxEarnedHOItem::PartOfClip(float part) {
    // Waits only for what remains up to that part of the current clip. At 0.4 seconds into a clip
    // of 2, a part of 0.5 leaves 0.6 seconds. Past that point the result is negative and Glide
    // ends at once. It needs a box, which its callers check for.
    return Glide(part * currentBox->GetCurrentAnimationLength() - currentBox->GetCurrentAnimationTime());
}

Routine UIGiftBoxEarnedHOItem::Land() {
    if (!currentBox) co_return;
    giftBoxRect->SetActive(true);
    const Ref<engine::RectTransform> box = currentBox->Get<engine::RectTransform>();
    const float height = engine::RectTransform::Of(giftBoxRect.Get())->Height() * 0.4f;
    PopUp(giftBoxRect);
    Routine fall = Glide(moveBoxDuration, [box, height](float part) {
        // The square makes the box speed up as it falls: at half the time it still has 75 percent
        // of the height to go. The last part is 1, so it lands exactly at 0.
        box->SetAnchoredPosition({0, height * (1 - part * part)});
    });
    co_await fall;
}

Routine UIGiftBoxEarnedHOItem::Open() {
    if (!currentBox) co_return;
    currentBox->PlayOpenAnim();
    PlayRowSound(engine::Format("chest_open_{0}",
                                HOEnter().RewardController->ClampChestIndex(endLevelData->completeData->streak)));
    // The bubble comes out in the middle of the opening clip, and the second wait covers the rest
    // of it.
    Routine opening = PartOfClip(0.5f);
    co_await opening;
    rewardBubble->SetActive(!views.empty());
    PopUp(rewardBubble);
    Routine open = PartOfClip(1);
    co_await open;
    currentBox->PlayStaticOpenAnim();
    Routine look = Glide(0.25f);
    co_await look;
}

// The largest chest stays open.
Routine UIGiftBoxEarnedHOItem::Upgrade() {
    const int next = endLevelData->completeData->streak + 1;
    const HORewardController& chests = *HOEnter().RewardController;
    if (!currentBox || !chests.CanIncreaseChest(next)) co_return;
    currentBox->PlayCloseAnim(1.5f);
    // The clip's length is read when PartOfClip is called, so each wait has to follow the Play
    // call it belongs to.
    Routine closing = PartOfClip(1);
    co_await closing;
    currentBox->PlayBeforeUpgradeAnim(1.4f);
    Routine vanishing = PartOfClip(1);
    co_await vanishing;
    currentBox = UIStreakRewardChest::Spawn(next, giftBoxRect);
    currentBox->PlayAfterUpgradeAnim();
    currentBox->QueueIdleAnim();
    if (chests.upgradeChestEffect) chests.upgradeChestEffect->Make(giftBoxRect.Get())->DestroyLater(2);
    PlayRowSound("amazing_pop");
}

// ---- The stamp

void UIStampBoosterEarnedHOItem::Describe(ClassInfo<UIStampBoosterEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, dependentItems, stampGo, stampMarkGo, scoreTextView);
    FIELDS(c, delayFirstStampAnimated, durationCountingScoreX3, delayAfterCountingScoreX3);
}

void UIStampBoosterEarnedHOItem::SetupItem() {
    started = false;
    stampGo->SetActive(false);
    stampMarkGo->SetActive(false);
}

void UIStampBoosterEarnedHOItem::ProcessStampBoosterAnimation(Action<> onComplete) {
    // A second call starts nothing and drops its onComplete. A skip during the stamp therefore
    // only hurries it, and the callback of the first call reports the end.
    if (!std::exchange(started, true)) Run(Stamp(), std::move(onComplete));
}

void UIStampBoosterEarnedHOItem::ProcessStampBoosterAnimationSkip(Action<> onComplete) {
    Hurry();
    ProcessStampBoosterAnimation(std::move(onComplete));
}

Routine UIStampBoosterEarnedHOItem::Stamp() {
    stampGo->SetActive(true);
    Routine down = Glide(delayFirstStampAnimated, [this](float part) {
        // The stamp shrinks from 2.6 times its size to 1, faster and faster: at half the time it
        // is still at 2.2.
        const float size = 1 + 1.6f * (1 - part * part);
        stampGo->SetLocalScale({size, size, 1});
    });
    co_await down;
    stampGo->SetActive(false);
    stampMarkGo->SetActive(true);
    Tween::PunchScale(stampMarkGo, {0.3f, 0.3f, 0}, 0.3f, 6, 0.4f);
    PlayRowSound("build_hammer");

    std::vector<Shared<IAnimatedNumericText>> numbers;
    for (const Ref<UIBaseEarnedHOItem>& row : dependentItems)
        for (const Ref<IAnimatedNumericTextItem>& item : row->GetAnimatedNumericTextItems())
            if (item && item->AnimatedNumericText()) numbers.push_back(item->AnimatedNumericText());
    // A score that was skipped may still be on its way to the total.
    while (scoreTextView && !scoreTextView->AnimateCountCompleted()) co_await NextFrame();
    if (isHurried) co_await NextFrame();
    // The start values are noted before counting, because SetStartValue overwrites them and each
    // frame would otherwise multiply an already raised number.
    std::vector<int> starts;
    for (const auto& number : numbers) starts.push_back(number->StartValue());
    Routine count = Glide(durationCountingScoreX3, [&](float part) {
        for (size_t i = 0; i < numbers.size(); ++i) {
            // At a multiplier of 3, a 50 reads 100 at half the time and 150 at the end. Doubles
            // hold any int exactly, so large scores end on the right number too.
            numbers[i]->SetStartValue(
                int(std::lerp(double(starts[i]), double(starts[i]) * Multiplier(), double(part))));
            numbers[i]->SetDefaultText();
        }
    });
    co_await count;
    if (scoreTextView) scoreTextView->PlayDOTweenScaleAnim();
    Routine look = Glide(delayAfterCountingScoreX3);
    co_await look;
}

// ---- Of events

void UIEventPointsEarnedHOItem::Describe(ClassInfo<UIEventPointsEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, eventRewardLayout, root, eventCollectedItemKey, eventUIPoints);
}

void UIEventPointsEarnedHOItem::SetupItem() {
    eventRewardLayout.Clear();
    eventRewardLayout.SetLabel(eventCollectedItemKey);
    // The points stay hidden until SetActiveTournamentPointsRoot, which shows them only if there
    // are some.
    root->SetActive(false);
    for (const Ref<EventPartHOTaskLogic>& logic : EventLogicsToShow()) {
        // An empty eventUIPoints lets every event through. Otherwise only the listed ones get an
        // element.
        if (!eventUIPoints.empty() &&
            std::count(eventUIPoints.begin(), eventUIPoints.end(), logic->UIPointsData()) == 0)
            continue;
        const Ref<HOEventRewardElement> element = eventRewardLayout.SpawnEventRewardElement();
        element->ShowEarned(logic->LastEarnedScores, Multiplier(), logic->UIPointsData()->earnedItemSprite);
        element->PointsType = logic->UIPointsData()->pointsType;
    }
}

void UIEventPointsEarnedHOItem::SetActiveTournamentPointsRoot(Action<> onComplete) {
    root->SetActive(!eventRewardLayout.elements.empty());
    onComplete();
}

std::vector<Ref<IAnimatedNumericTextItem>> UIEventPointsEarnedHOItem::GetAnimatedNumericTextItems() {
    return NumbersOf(eventRewardLayout.elements);
}

void UIDailyTaskPointsEarnedHOItem::Describe(ClassInfo<UIDailyTaskPointsEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, layout, root, targetFlyRect, dailyTaskItemFlyTime, dailyTaskItemFlyDelayTime);
}

void UIDailyTaskPointsEarnedHOItem::SetupItem() {
    layout.Clear();
    root->SetActive(false);
}

// The tasks get their elements here and not in SetupItem. Until then the row has no numbers to
// offer, so the stamp counts up only what was spawned before it gathers them.
void UIDailyTaskPointsEarnedHOItem::SpawnDailyTaskItems(Action<> onComplete) {
    layout.Clear();
    for (const auto& task : DailyTasksToShow()) {
        if (task->ClampedLastEarnedProgress() <= 0) continue;
        const Ref<HOEventRewardElement> element = layout.SpawnEventRewardElement();
        element->ShowEarned(task->ClampedLastEarnedProgress(), Multiplier(), task->TaskSprite());
        element->TaskType = task->taskType;
    }
    root->SetActive(!layout.elements.empty());
    onComplete();
}

void UIDailyTaskPointsEarnedHOItem::SendDailyTaskPoints(Action<> onComplete) {
    // Progress is marked as viewed even when there is nothing to fly, hence before the early
    // return.
    for (const auto& task : DailyTasksToShow()) task->TaskProgressViewedHO();
    if (layout.elements.empty()) return onComplete();
    const Tween flights = Tween::Sequence().Then(std::move(onComplete));
    for (size_t i = 0; i < layout.elements.size(); ++i) {
        const Ref<SceneObject> item = &layout.elements[i]->Object();
        // The flights overlap. With 3 items, a delay of 0.1 and a flight of 0.5 seconds, the last
        // starts at 0.2 and arrives at 0.7.
        const double start = double(i) * dailyTaskItemFlyDelayTime;
        flights.Insert(start, Tween::Move(item, targetFlyRect->Position(), dailyTaskItemFlyTime).Ease(Ease::InBack));
        flights.Insert(start, Tween::Scale(item, 0, dailyTaskItemFlyTime).Ease(Ease::InExpo));
    }
}

std::vector<Ref<IAnimatedNumericTextItem>> UIDailyTaskPointsEarnedHOItem::GetAnimatedNumericTextItems() {
    return NumbersOf(layout.elements);
}

void UIRoyalRushCrownEarnedHOItem::Describe(ClassInfo<UIRoyalRushCrownEarnedHOItem>& c) {
    c.Base<UIBaseEarnedHOItem>();
    FIELDS(c, crownMainText, scoreLocalizedText);
}

void UIRoyalRushCrownEarnedHOItem::InitAnimatedNumericText() {
    // SetupItem uses this number without a check, so it has to be made before the row is set up
    // with royal rush data.
    number = MakeShared<DefaultAnimatedNumericText>();
    number->Init(crownMainText, scoreLocalizedText);
}

void UIRoyalRushCrownEarnedHOItem::SetupItem() {
    const Shared<EndLevelDataRoyalRush> rush = endLevelData.As<EndLevelDataRoyalRush>();
    // For a result of another kind the cast gives null, and the row keeps the text it had.
    if (!rush) return;
    number->SetDividedStartValue(rush->rewardCrownAmount, Multiplier());
    number->SetDefaultText();
}
