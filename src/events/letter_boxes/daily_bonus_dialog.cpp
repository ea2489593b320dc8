/*
 * Draws the week's letter boxes and the month's bar, and hands over the present of the day. On
 * opening, the dialog makes or reuses one element for each door of the week, and each element
 * works out its look from the controller. A click notes the presents, lets the controller save
 * them and only then shows them. In a shop the container draws today's door with the same kind of
 * element, opens the dialog on a tap and updates itself when that window calls back.
 */
#include "events/letter_boxes/daily_bonus_dialog.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "economy/gifts.h"
#include "economy/products/product_sources.h"
#include "economy/windows/animated_item_reward_dialog.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "network/server/game_server.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- A letter box

void UIDailyBonusElement::Describe(ClassInfo<UIDailyBonusElement>& c) {
    c.Base<Component>();
    FIELDS(c, dayText, defaultPassed, defaultCurrent, defaultLocked, lockedDoors, passedDoors, rewardsRoot, checkMark,
           gift, rewardBoxIdleAnimationName);
    METHODS(c, TellReward);
}

static void Tell(const std::vector<Products::Product>& presents, const Component& place) {
    Windows()->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)->Open({}, {presents, place.Get<engine::RectTransform>()});
}

// Tells what the last Show stored, so Show must have run before.
void UIDailyBonusElement::TellReward() { Tell(presents, *dayText); } // written on the element's own door

void UIDailyBonusElement::Show(int day) {
    const DailyBonusController& boxes = *Game()->DailyBonus();
    presents = boxes.Behind(day);
    // Taken is asked first, so a door opened today doesn't count as Current again. With day 3
    // opened last and day 4 waiting, 3 is Taken, 4 is Current and 5 is Locked; if no door is
    // waiting, 4 is Locked as well.
    state = day <= boxes.LastRewardDay()                         ? ElementState::Taken
            : day == boxes.CurrentDay() && boxes.IsDoorWaiting() ? ElementState::Current
                                                                 : ElementState::Locked;
    defaultPassed->SetActive(state == ElementState::Taken);
    defaultCurrent->SetActive(state == ElementState::Current);
    defaultLocked->SetActive(state == ElementState::Locked);
    // The place in the week, from 0: with weeks of 7, day 8 gives 0 and day 12 gives 4. If there
    // are only three pictures, they start over, and place 4 gets picture 1. An empty list leaves
    // the sprite as it is.
    const int place = (day - 1) % boxes.SettingsData()->rewardsPoolRange;
    for (const auto& [door, looks] : {std::pair(defaultLocked, &lockedDoors), {defaultPassed, &passedDoors}})
        if (!looks->empty()) door->Get<engine::Image>()->SetSprite((*looks)[size_t(place) % looks->size()]);
    checkMark->SetActive(state == ElementState::Taken);
    dayText->SetText(state == ElementState::Current ? Language::Get("DailyBonus.Today", "Daily")
                                                    : engine::Format(Language::Get("DailyBonus.Day", "Daily"), day));
    while (rewardsRoot->ChildCount()) rewardsRoot->Child(0).DestroyNow();
    // Only the first present is drawn; TellReward tells the whole list. The root was emptied just
    // before, since Show runs again on the same element and the views would pile up.
    if (state == ElementState::Taken) presents.front().MakeView(rewardsRoot.Get());
    gift->Object().SetActive(state == ElementState::Current);
    if (state == ElementState::Current) gift->PlayAnimation(rewardBoxIdleAnimationName);
}

// ---- The porch

void DailyBonusDialog::Describe(ClassInfo<DailyBonusDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, simpleElementTemplate, advancedElementTemplate, simpleRewardsRoot, advancedRewardRoot, rewardProgressBar,
           tapToCollectButtonGo);
    METHODS(c, ButtonClick);
}

void DailyBonusDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    FillRewards();
    SetupProgressBar();
    // The porch can also be visited when nothing is waiting; then there is no button to collect
    // with.
    tapToCollectButtonGo->SetActive(Game()->DailyBonus()->IsDoorWaiting());
}

void DailyBonusDialog::FillRewards() {
    const int before = Game()->DailyBonus()->CurrentPoolStartIndex();
    const size_t week = size_t(Game()->DailyBonus()->CurrentPoolSize());
    for (size_t i = 0; i < week; ++i) {
        const bool isLast = i + 1 == week;
        // Elements are kept for later openings, and only missing ones are cloned. While the
        // settings stay the same, CurrentPoolSize gives the same number for each week, so the
        // element cloned from the advanced template remains the last.
        if (i == elements.size()) {
            elements.push_back(Clone(*(isLast ? advancedElementTemplate : simpleElementTemplate),
                                     (isLast ? advancedRewardRoot : simpleRewardsRoot).Get()));
            elements.back()->Object().SetActive(true);
        }
        // Days count from 1 and i from 0: with 7 doors before this week, the first element shows
        // day 8.
        elements[i]->Show(before + int(i) + 1);
    }
}

// Its marks are the ends of the weeks.
void DailyBonusDialog::SetupProgressBar() {
    const Ref<DailyBonusData> settings = Game()->DailyBonus()->SettingsData();
    const int taken = std::max(Game()->DailyBonus()->LastRewardDay(), 0), week = settings->rewardsPoolRange;
    const int bar = settings->rewardsBigPoolRange;
    // The bar moves on by whole weeks, but not past the last door. With 42 doors and a bar of 28,
    // 15 taken doors start it at 14; 30 would start it at 28 and are held at 14. The inner max
    // keeps the upper bound from falling below 0, as std::clamp requires.
    const int start = std::clamp(taken / week * week, 0, std::max(settings->maxDayCount - bar, 0));
    rewardProgressBar->MaxValue = bar;
    rewardProgressBar->SetData(float(bar), float(taken - start), 0, false);
    // A mark is a position on the bar, and start + mark is its day: with a start of 14, the first
    // mark stands at 7 and means day 21.
    for (int mark = week; mark <= bar; mark += week) {
        const auto part = rewardProgressBar->GetPart(size_t(mark / week - 1), mark, start + mark,
                                                     Language::Get("DailyBonus.Mark", "Daily"));
        part->SetCheckMarkState(start + mark <= taken);
        const Ref<engine::Button> present = part->GetInChildren<engine::Button>();
        // Cleared first, so that a part which comes back at a later opening has one handler and
        // not one for each opening.
        present->onClick.Clear();
        // The day is captured by value, as mark moves on with the loop. A mark beyond maxDayCount
        // has no door, so a tap on it tells nothing.
        present->onClick.Add(this, [part, last = start + mark] {
            if (last <= Game()->DailyBonus()->SettingsData()->maxDayCount)
                Tell(Game()->DailyBonus()->Behind(last), *part);
        });
    }
}

void DailyBonusDialog::ButtonClick() {
    DailyBonusController& boxes = *Game()->DailyBonus();
    if (!IsOpened() || !boxes.IsDoorWaiting()) return;
    // Read before ReceiveReward, which raises LastRewardDay: after that, Behind would answer from
    // the saved coins or the plain settings and could differ from what was given.
    const std::vector<Products::Product> presents = boxes.GetRewardList();
    const bool isSeenInGarden = boxes.IsCurrentAdvancedReward();
    const auto today = std::ranges::find_if(elements, [](const auto& one) { return one->IsCurrentDayElement(); });
    // From here on the presents are the player's; what follows only shows them, and is left out if
    // no element stands for today.
    boxes.ReceiveReward();
    if (!isSeenInGarden && today != elements.end())
        Gifts::Present(presents, {.window = UIConstants::DIALOG_DAILY_BONUS_REWARD,
                                  .data = MakeShared<AnimatedItemRewardDialogData>(*(*today)->Gift())});
    Close();
}

// ---- In a shop

void UIDailyBonusContainer::Describe(ClassInfo<UIDailyBonusContainer>& c) {
    c.Base<Component>();
    FIELDS(c, today, free, noConnection);
    METHODS(c, OnClick);
}

void UIDailyBonusContainer::UpdateContainer() {
    const DailyBonusController& boxes = *Game()->DailyBonus();
    const bool isReachable = GameServer::Instance().ReachableAndOnline() && !SceneLoader::IsInBuddyScene();
    const bool isThere = isReachable && boxes.IsDoorWaiting();
    noConnection->SetActive(!isReachable);
    today->Object().SetActive(isThere);
    free->SetActive(isThere);
    // Show needs a day of at least 1, because Behind uses day - 1 as an index. IsDoorWaiting has
    // made sure of that.
    if (isThere) today->Show(boxes.CurrentDay());
    Object().SetActive(isThere || !isReachable); // without a door to open there is nothing to offer here
}

// Over the shop, which shows afterwards that today's door is open.
void UIDailyBonusContainer::OnClick() {
    // The door may have been opened elsewhere since the container was last updated.
    if (!Game()->DailyBonus()->IsDoorWaiting()) return;
    Windows()
        ->GetWindow(UIConstants::DIALOG_DAILY_BONUS)
        ->Open({this, [this](PopupCallbackParameters) { UpdateContainer(); }}, {});
}
