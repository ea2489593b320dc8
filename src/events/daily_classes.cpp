/*
 * Makes the daily classes known by name and teaches journeys to hang and fulfil wishes, to ask
 * about them, and to open letter boxes. AddDailyClasses is the way in. It only registers; the
 * steps look up the wish board or the letter boxes when a journey plays them, and then change the
 * running game. The entries for the testers' panel likewise do their work when they are tapped.
 */
#include "events/daily_classes.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "events/challenge/challenge_windows.h"
#include "events/letter_boxes/daily_bonus_dialog.h"
#include "events/special_events/special_events_controller.h"
#include "events/wheel/fortune_wheel_dialog.h"
#include "events/wishes/daily_task_dialog.h"
#include "events/wishes/daily_task_event_item.h"
#include "events/wishes/daily_task_resources.h"
#include "events/wishes/global_logics.h"
#include "events/wishes/level_logics.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace DailyTasks {

static void AddClasses() {
    Classes::Add<DailyTaskDialog>("DailyTasks.DailyTaskDialog");
    Classes::Add<DailyTaskEventItem>("DailyTasks.DailyTaskEventItem");
    Classes::Add<DailyTaskSubEventItem>("DailyTasks.DailyTaskSubEventItem");
    Classes::Add<UIDailySubTaskItem>("DailyTasks.UIDailySubTaskItem");
    Classes::Add<UIDailyTaskResources>("DailyTasks.UIDailyTaskResources");

    Classes::Add<DailyTaskCollectCoinsHOTaskLogic>("DailyTasks.DailyTaskCollectCoinsHOTaskLogic");
    Classes::Add<DailyTaskCollectItemsHOTaskLogic>("DailyTasks.DailyTaskCollectItemsHOTaskLogic");
    Classes::Add<DailyTaskCollectKeysHOTaskLogic>("DailyTasks.DailyTaskCollectKeysHOTaskLogic");
    Classes::Add<DailyTaskCollectTimeLeftHOTaskLogic>("DailyTasks.DailyTaskCollectTimeLeftHOTaskLogic");
    Classes::Add<DailyTaskCompleteLevelAttemptHOTaskLogic>("DailyTasks.DailyTaskCompleteLevelAttemptHOTaskLogic");
    Classes::Add<DailyTaskCompleteLevelTimeLeftHOTaskLogic>("DailyTasks.DailyTaskCompleteLevelTimeLeftHOTaskLogic");
    Classes::Add<DailyTaskCompleteModeHOTaskLogic>("DailyTasks.DailyTaskCompleteModeHOTaskLogic");
    Classes::Add<DailyTaskQuestCompleteTaskLogic>("DailyTasks.DailyTaskQuestCompleteTaskLogic");
    Classes::Add<DailyTaskUseBoosterHOTaskLogic>("DailyTasks.DailyTaskUseBoosterHOTaskLogic");
    Classes::Add<DailyTaskWatchAdsTaskLogic>("DailyTasks.DailyTaskWatchAdsTaskLogic");
}

static Shared<DailyTaskEventItem> Board() {
    return Game()->SpecialEvents()->GetSpecialItemById<DailyTaskEventItem>(GameConstants::ID_EVENT_DAILY_TASK);
}

static DailyTaskType TypeNamed(const std::string& name) {
    DailyTaskType type{};
    // ParseValue tells by its result whether the name is one of the type's. An unknown one throws,
    // as going on would leave the zero value and act on the wrong wish.
    if (!engine::ParseValue(engine::TypeOf<DailyTaskType>(), &type, name))
        throw std::runtime_error("there is no wish " + name);
    return type;
}

// "COLLECT_KEYS" hangs on the board now; "begun" and "done" bring the first that isn't done on its way, or to its end.
static void PutWish(const std::string& what) {
    const Shared<DailyTaskEventItem> board = Board();
    if (what == "done" || what == "begun") {
        // The first active task whose IsDone is false gets the progress. With maxProgress 5 and
        // Progress 2, "begun" adds 1 and "done" adds the missing 3.
        const auto open =
            std::ranges::find(board->RuntimeActiveTasks, false, [](const auto& task) { return task->IsDone(); });
        (*open)->IncreaseTaskProgress(what == "begun" ? 1 : (*open)->maxProgress - (*open)->Progress);
    } else {
        // Here the word is a type's name. The search goes through tasks and not through
        // RuntimeActiveTasks, since the wish needn't hang yet.
        board->Wish(
            **std::ranges::find(board->tasks, TypeNamed(what), [](const auto& task) { return task->taskType; }));
    }
    Save()->SaveAll(false);
}

// "COLLECT_KEYS" or "COLLECT_KEYS over"
static bool IsWishSo(const std::string& text) {
    std::string_view how = text;
    // TakeUntil cuts the first word off and leaves the rest in how: nothing for "COLLECT_KEYS",
    // "over" for "COLLECT_KEYS over".
    const DailyTaskType type = TypeNamed(std::string(engine::TakeUntil(how, ' ')));
    // A fulfilled wish still hangs until it is rewarded, so "over" means more than done.
    const auto hangs = [type](const auto& task) { return task->taskType == type && !task->rewarded; };
    // The comparison turns the answer round for "over": it is then true when no such wish hangs.
    return std::ranges::any_of(Board()->RuntimeActiveTasks, hangs) == (how != "over");
}

static int64_t PresentsToTake() {
    const Shared<DailyTaskEventItem> board = Board();
    // No board counts as no presents, so a journey can ask before there is one.
    return board
               ? std::ranges::count_if(board->RuntimeActiveTasks, [](const auto& task) { return task->IsToBeTaken(); })
               : 0;
}

static void AddSteps() {
    engine::Journey::AddStep("wish", PutWish);
    engine::Journey::AddQuestion("wish", IsWishSo);
    engine::Journey::AddNumber("presents", PresentsToTake);
}

} // namespace DailyTasks

// A finger opens today's letter box, and takes what lies there or sees it in the garden; also when nobody has called
// the player over.
static Routine OpenDoor(std::string) {
    // The list is made up before Open, so both questions are about the box that is to be opened
    // and not about what opening may change.
    std::vector<const char*> steps;
    if (Game()->DailyBonus()->LastRewardDay() < 1)
        steps = {"wait window CutSceneDialog", "advance 2", "tap CharacterDialog/corner/skip"};
    steps.insert(steps.end(), {"wait window DailyBonusDialog", "tap DailyBonusDialog/tapToCollectButtonGo"});
    // An advanced reward is followed by a scene, another one by the reward window; waiting for the
    // wrong one would hold the journey up.
    if (Game()->DailyBonus()->IsCurrentAdvancedReward())
        steps.insert(steps.end(), {"wait window CutSceneDialog", "advance 6", "tap CharacterDialog/anywhere",
                                   "wait window CutSceneDialog closed"});
    else
        steps.insert(steps.end(), {"wait window DailyBonusRewardDialog", "advance 1.5",
                                   "tap DailyBonusRewardDialog/collect", "wait window DailyBonusRewardDialog closed"});
    Game()->DailyBonus()->Open();
    for (const char* step : steps) {
        // Awaited one by one, as a tap needs the window that an earlier step waits for.
        Routine doing = engine::Journey::Play(step);
        co_await doing;
    }
}

// What only the testers' panel opens.
static void AddAsleepClasses() {
    Classes::Add<ChallengeDialog>("ChallengeDialog");
    Classes::Add<StPatrickChallengeDialog>("StPatrickChallengeDialog");
    Classes::Add<ChallengeUIController>("ChallengeUIController");
    Classes::Add<DailyChallengeSO>("DailyChallengeSO");
    Classes::Add<UIChallengesProgressElement>("UIChallengesProgressElement");
    Classes::Add<UIChallengesProgressPopup>("UIChallengesProgressPopup");
    Asleep::Add("Daily challenge", [] {
        // A system that is there already is kept. It gets its list before the window opens, so
        // that there is a challenge to show.
        if (!Game()->DailyChallenges()) Game()->DailyChallenges = MakeShared<DailyChallengeSystem>();
        Game()->DailyChallenges()->OnGotDailyChallenges(true, R"({"data": [{"id": "MaudsRow", "type": "holiday"}]})");
        Windows()->GetWindow("UIChallengesProgressPopup")->Open();
    });

    Classes::Add<FortuneWheel::FortuneWheelConfigData>("FortuneWheel.FortuneWheelConfigData");
    Classes::Add<FortuneWheel::WheelComponent>("FortuneWheel.WheelComponent");
    Classes::Add<FortuneWheelBankItem>("FortuneWheelBankItem");
    Classes::Add<FortuneWheelDialog>("FortuneWheelDialog");
    Asleep::Add("Fortune wheel", [] { Windows()->HUDManager->OpenFortuneWheelWindow({}); });
    Asleep::Add("The wheel's place in the bank", "FortuneWheelBankDialog");
}

void AddDailyClasses() {
    DailyTasks::AddClasses();
    DailyTasks::AddSteps();
    AddAsleepClasses();
    Classes::Add<DailyBonusData>("DailyBonusData");
    Classes::Add<DailyBonusDialog>("DailyBonusDialog");
    Classes::Add<UIDailyBonusContainer>("UIDailyBonusContainer");
    Classes::Add<UIDailyBonusElement>("UIDailyBonusElement");
    // A long step gives back a routine, so the journey can wait while windows come and go.
    engine::Journey::AddLongStep("door", OpenDoor);
    // Reading turns a negative day into 0. Setting goes the other way and names the next day:
    // "doors 6" makes day 7 the current one.
    engine::Journey::AddNumber(
        "doors", [] { return std::max(Game()->DailyBonus()->LastRewardDay(), 0); },
        [](int64_t opened) { Game()->DailyBonus()->ForceSetCurrentDay(int(opened) + 1); });
}
