/*
 * Fills the small cells of picture and number in the result rows and in the rows of what leaving
 * would cost, and picks which events and wishes get one. A row asks one of the two list functions
 * at the end, spawns a cell for an entry through its RewardLayout and fills it. The layout
 * remembers what it spawned, so that Clear can destroy it before the row is filled again.
 */
#include "hidden_object/results/rows/event_reward_element.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "data/language/language.h"
#include "engine/text/amount.h"
#include "engine/ui/image.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_event_item.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "ui/text/text_formatters.h"

void HOEventRewardElement::Describe(ClassInfo<HOEventRewardElement>& c) {
    c.Base<Component>();
    FIELDS(c, label, view, cross, scoreTextFormatter);
}

void HOEventRewardElement::UpdateInfo(int points, const Ref<engine::Sprite>& sprite) {
    SetText(scoreTextFormatter ? scoreTextFormatter->Format({points}) : engine::AmountText(points));
    view->SetSprite(sprite);
}

// A wish takes no more than it lacks, so what was earned needn't be a multiple: the stamp counts up no further.
struct EarnedNumber : DefaultAnimatedNumericText {
    explicit EarnedNumber(int earned) : earned(earned) {}
    // With 7 earned, a value of 9 is cut to 7 and a value of 3 stays.
    void SetStartValue(int value) override { DefaultAnimatedNumericText::SetStartValue(std::min(value, earned)); }
    const int earned;
};

void HOEventRewardElement::ShowEarned(int points, int multiplier, const Ref<engine::Sprite>& sprite) {
    view->SetSprite(sprite);
    number = MakeShared<EarnedNumber>(points);
    number->Init(label, "+{0}");
    // Rounded up, so a small gain doesn't begin at 0: 1 point at a multiplier of 3 gives (1 + 2) /
    // 3 = 1, and 7 points give 3. A multiplier of 1 or less begins at the full number, which also
    // keeps 0 out of the division.
    number->SetStartValue(multiplier > 1 ? (points + multiplier - 1) / multiplier : points);
    number->SetDefaultText();
}

void HOEventRewardElement::ShowCrossedOut(const Ref<engine::Sprite>& sprite) {
    view->SetSprite(sprite);
    cross->SetActive(true);
    label->Object().SetActive(false);
}

void HOEventRewardElement::InitAnimatedNumericText() {
    number = MakeShared<DefaultAnimatedNumericText>();
    number->Init(label, "+{0}");
}

void RewardLayout::Describe(ClassInfo<RewardLayout>& c) { FIELDS(c, container, eventRewardText, rewardElement); }

Ref<HOEventRewardElement> RewardLayout::SpawnEventRewardElement() {
    elements.push_back(Clone(*rewardElement, container.Get()));
    elements.back()->Object().SetActive(true);
    return elements.back();
}

void RewardLayout::Clear() {
    // The list is emptied before the first cell is destroyed, and cells that are already gone are
    // skipped.
    for (const Ref<HOEventRewardElement>& element : std::exchange(elements, {}))
        if (element) element->Object().Destroy();
}

void RewardLayout::SetLabel(const std::string& key) const {
    if (eventRewardText) eventRewardText->SetText(Language::Get(key, "Journal"));
}

std::vector<Ref<EventPartHOTaskLogic>> EventLogicsToShow() {
    std::vector<Ref<EventPartHOTaskLogic>> shown;
    const Ref<IMainHOTaskLogic> main = EventManager::GetHandler<IMainHOTaskLogic>();
    if (!main) return shown;
    const auto logics = EventManager::GetHandlersCollection<EventPartHOTaskLogic>();
    for (const Ref<EventUIPoints>& kind : main->EventPointsManager().PointsToShow) {
        // The first fitting logic wins. The test for points data has to stand before the type is
        // read, as a logic may have none.
        const auto its = std::find_if(logics.begin(), logics.end(), [&](const Ref<EventPartHOTaskLogic>& logic) {
            return !logic->IsMainTaskLogic() && logic->UIPointsData() &&
                   logic->UIPointsData()->pointsType == kind->pointsType;
        });
        if (its != logics.end()) shown.push_back(*its);
    }
    return shown;
}

std::vector<Shared<DailyTasks::DailyTaskSubEventItem>> DailyTasksToShow() {
    const auto event =
        Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>(GameConstants::ID_EVENT_DAILY_TASK);
    if (!event) return {};
    std::vector<Shared<DailyTasks::DailyTaskSubEventItem>> tasks = event->RuntimeActiveTasks;
    // Works on a copy of the list, so the event keeps its tasks. A task that isn't displayed in
    // the room stays if it last earned 2, say, and goes if it earned 0.
    std::erase_if(tasks,
                  [](const auto& task) { return !task->NeedDisplayTaskProgressHO && task->LastEarnedProgress == 0; });
    return tasks;
}
