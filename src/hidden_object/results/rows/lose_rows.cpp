/*
 * Shows what leaving the level would cost, one row for each sort of loss. UpdateElements clears
 * each row, asks CanShow, then hides or fills it, and at last shrinks the panel if it is too wide.
 * The rows look up the streak, the reward, the events and the wishes anew on each call. CanShow
 * and UpdateElement must therefore judge by the same test, or a row could stand there empty.
 */
#include "hidden_object/results/rows/lose_rows.h"

#include "economy/products/products_pack.h"
#include "engine/ui/layout_group.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

bool UILoseItemsHOController::UpdateElements() {
    bool isAnyShown = false;
    for (const Ref<UIBaseLoseHOItem>& row : Object().GetAllInChildren<UIBaseLoseHOItem>(true)) {
        // Comes before the question, so a row that is now hidden lets go of its old cells too, and
        // a refilled one doesn't show them twice.
        row->ClearElement();
        const bool isShown = row->CanShow();
        row->Object().SetActive(isShown);
        if (isShown) row->UpdateElement();
        isAnyShown |= isShown;
    }
    FitIntoPanel();
    return isAnyShown;
}

// With a chest, a helper, events and wishes at stake, all stand smaller.
void UILoseItemsHOController::FitIntoPanel() {
    const Ref<engine::LayoutGroup> layout = Get<engine::LayoutGroup>();
    if (!layout) return;
    // The rows were just filled, so they are laid out again before the panel's preferred width is
    // read.
    for (const Ref<engine::LayoutGroup>& row : Object().GetAllInChildren<engine::LayoutGroup>()) row->Rebuild();
    const float now = Object().LocalScale().x, room = engine::RectTransform::Of(&Object())->Width();
    if (now != fittedScale) usualScale = now; // the screen was turned
    // A panel 1000 wide in room for 800 stands at 0.8 of its usual scale, and a narrow one isn't
    // enlarged. The usual scale is kept apart from the fitted one, else a second call would shrink
    // 0.8 to 0.64.
    fittedScale = usualScale * std::min(1.f, room / std::max(layout->PreferredSize(0).x, 1.f));
    Object().SetLocalScale({fittedScale, fittedScale, 1});
}

void UIChestLoseHOItem::Describe(ClassInfo<UIChestLoseHOItem>& c) {
    c.Base<Component>();
    FIELDS(c, giftChestRect, giftFirstChestRect);
}

bool UIChestLoseHOItem::CanShow() { return HOEnter().Streak() > 0; }

// Needs no ClearElement, since Spawn removes the chest that stood in the place before.
void UIChestLoseHOItem::UpdateElement() {
    UIStreakRewardChest::Spawn(HOEnter().Streak(), giftChestRect)->PlayIdleWithoutEffectAnim();
    if (giftFirstChestRect) UIStreakRewardChest::Spawn(0, giftFirstChestRect)->PlayIdleWithoutEffectAnim();
}

static std::vector<Products::Product> ProductsAtStake() {
    const Shared<HiddenObjectCompleteData> complete = HOEnter().GetCompleteData();
    // Without complete data or without a reward the list is empty, which hides the row.
    return complete && complete->reward ? complete->reward->Products() : std::vector<Products::Product>();
}

void UIProductsLoseHOItem::Describe(ClassInfo<UIProductsLoseHOItem>& c) {
    c.Base<Component>();
    FIELDS(c, layoutContainer);
}

bool UIProductsLoseHOItem::CanShow() { return !ProductsAtStake().empty(); }
void UIProductsLoseHOItem::ClearElement() { DestroyChildren(*layoutContainer); }

void UIProductsLoseHOItem::UpdateElement() {
    for (const Products::Product& product : ProductsAtStake()) product.MakeView(layoutContainer.Get());
}

void UIEventPointsLoseHOItem::Describe(ClassInfo<UIEventPointsLoseHOItem>& c) {
    c.Base<Component>();
    FIELDS(c, eventPointsLayout, eventItemsLoseKey);
}

bool UIEventPointsLoseHOItem::CanShow() {
    return std::ranges::any_of(EventLogicsToShow(), [](const auto& logic) { return logic->PointsToLose() > 0; });
}

void UIEventPointsLoseHOItem::UpdateElement() {
    eventPointsLayout.SetLabel(eventItemsLoseKey);
    for (const Ref<EventPartHOTaskLogic>& logic : EventLogicsToShow())
        if (const int points = logic->PointsToLose(); points > 0)
            eventPointsLayout.SpawnEventRewardElement()->UpdateInfo(points, logic->UIPointsData()->earnedItemSprite);
}

void UIDailyTaskLoseHOItem::Describe(ClassInfo<UIDailyTaskLoseHOItem>& c) {
    c.Base<Component>();
    FIELDS(c, layout);
}

// What was earned beside the room's own things, as by a card, stays.
static bool IsLostWithRoom(const Shared<DailyTasks::DailyTaskSubEventItem>& task) {
    // DailyTasksToShow also returns tasks that made progress without being displayed in the room;
    // these drop out here, as do tasks already done.
    return task->NeedDisplayTaskProgressHO && !task->IsDone();
}

bool UIDailyTaskLoseHOItem::CanShow() { return std::ranges::any_of(DailyTasksToShow(), IsLostWithRoom); }

void UIDailyTaskLoseHOItem::UpdateElement() {
    for (const auto& task : DailyTasksToShow())
        if (IsLostWithRoom(task)) layout.SpawnEventRewardElement()->ShowCrossedOut(task->TaskSprite());
}
