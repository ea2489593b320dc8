// Wishes are counted from real rooms, end once, and pay once.
#include "core/scenes/scene_loader.h"
#include "events/bus/event_manager.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_event_item.h"
#include "events/wishes/global_logics.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/results/rows/event_reward_element.h"
#include "journal/journal_controller.h"
#include "support/started_game.h"
#include "tutorial/fue_controller.h"
#include "ui/windows/game_waits.h"

namespace {

using DailyTasks::DailyTaskEventItem, DailyTasks::DailyTaskSubEventItem, DailyTasks::DailyTaskType;
using enum DailyTaskType;

// This comes to 172800 + 21600 = 194400 seconds. Tests that need a wish to run out move the clock
// by this and one second more.
constexpr int ShortWish = 2 * 86400 + 6 * 3600; // seconds, with those that it hangs on

// Starts a game and replaces what the board has by a DailyTask event that runs for a year from
// now. A test body begins only once three wishes hang there, so indexes 0 to 2 of
// RuntimeActiveTasks can be used at once.
struct Wishes : StartedGame {
    Wishes() : StartedGame("regular") {
        Board().conditions.clear();
        Board().parts.clear();
        game->SpecialEvents()->RunNow("DailyTask", 365 * 86400);
        // gtest's fatal ASSERT macros can't be used in a constructor, so an exception stops the
        // test when the board stays empty.
        if (!FramesUntil([&] { return Board().RuntimeActiveTasks.size() == 3; }))
            throw std::runtime_error("nobody wishes anything");
    }
    // Looked up by its id on every call, so the tests that call game->Reset() go on with the board
    // that the game has then.
    DailyTaskEventItem& Board() const {
        return *game->SpecialEvents()->GetSpecialItemById<DailyTaskEventItem>("DailyTask");
    }
    // Finds the template that wishes of this kind are made from. The result of the search is
    // dereferenced unchecked, so the kind has to be among the board's tasks. What a test changes
    // here has to be changed before Hang.
    DailyTaskSubEventItem& Pattern(DailyTaskType type) const {
        return **std::ranges::find(Board().tasks, type, [](const auto& task) { return task->taskType; });
    }
    // Has the board hang up a wish made from the pattern, then returns the first active one of
    // that kind. The shared handle keeps the wish readable after the board has let go of it, which
    // the tests about ending rely on.
    Shared<DailyTaskSubEventItem> Hang(DailyTaskType type) const {
        Board().Wish(Pattern(type));
        return *std::ranges::find(Board().RuntimeActiveTasks, type, [](const auto& task) { return task->taskType; });
    }
    // Moves the calendar by a number of seconds from where it stands and doesn't set it to a given
    // time. Calls add up, and a negative number goes back.
    static void SetClock(int64_t by) { Clock::SetCalendar(Clock::CalendarNow() + double(by)); }
    // Waits for the whole entering routine, not just for the level. False means that the routine
    // didn't end in the frames allowed, or that it ended without a running level.
    bool Enters(HOModeType mode) {
        const RoutineHandle way = game->StartRoutine(LevelSteps::Enter({.bundle = "ho_1_gates", .mode = mode}));
        return FramesUntil([&] { return !way.IsRunning(); }) && HOEnter().IsLevelRunning();
    }
};

} // namespace

TEST_F(Wishes, CountFromARealRoomWhatTheyAreAbout) {
    // All at once, which the board itself never does.
    for (int type = 0; type < 16; ++type) {
        // Each kind gets a complexity of its own, from 1000 for type 0 to 1015 for type 15, so no
        // two of the sixteen share one.
        Pattern(DailyTaskType(type)).complexity = 1000 + type;
        // A goal far above what one room brings keeps the wishes from being fulfilled halfway
        // through the counting.
        Hang(DailyTaskType(type))->maxProgress = 1000;
    }
    // A copy of the list, so progressOf finds each of the sixteen even if the board changes its
    // own list meanwhile.
    const auto all = Board().RuntimeActiveTasks;
    const auto progressOf = [&](DailyTaskType type) {
        return (*std::ranges::find(all, type, [](const auto& task) { return task->taskType; }))->Progress;
    };
    constexpr int Chest = 5; // the streak's, which isn't what the room pays
    // The chest's coins reach the purse but not the wish, so they are put into the starting value.
    // With 2000 coins before, the base is 2005, and a purse of 2055 afterwards means that the wish
    // has to stand at 50.
    const int coins = progress->Coins() + Chest, keys = progress->Keys();
    ASSERT_TRUE(Enters(HOModeType::silhouette));
    // While a silhouette room is open, only wishes that this room can bring forward are to be
    // listed. Other modes, quests and ads aren't among them.
    std::set<DailyTaskType> shown;
    for (const auto& task : DailyTasksToShow()) shown.insert(task->taskType);
    EXPECT_TRUE(shown.contains(COMPLETE_LEVELS_SILHOETTE_MODE) && shown.contains(COLLECT_KEYS));
    for (const DailyTaskType other : {COMPLETE_LEVELS_WORDS_MODE, COMPLETE_LEVELS_MIRROR_MODE,
                                      COMPLETE_LEVELS_HARD_MODE, COMPLETE_QUESTS, WATCH_ADS_COUNT})
        EXPECT_FALSE(shown.contains(other)) << int(other);

    // The wishes hear of boosters through these analytics calls, so no booster has to be used in
    // the room itself. The clock is reported twice, to tell a count of uses from a mere mark.
    AnalyticsUtils::UseBooster(BoosterType::FlashLight);
    AnalyticsUtils::UseBooster(BoosterType::Magnet);
    AnalyticsUtils::UseBooster(BoosterType::Clock);
    AnalyticsUtils::UseBooster(BoosterType::Clock);
    game->StartRoutine(LevelSteps::Find(-1));
    ASSERT_TRUE(FramesUntil([] { return !HOEnter().IsLevelRunning(); }));

    for (const DailyTaskType once :
         {COMPLETE_LEVELS_ALL_MODE, COMPLETE_LEVELS_SILHOETTE_MODE, COMPLETE_LEVELS_FIRST_ATTEMPT,
          COMPLETE_LEVELS_COUNT_EXTRA_TIME, SPEND_BOOSTER_FLASHLIGHT, SPEND_BOODTER_MAGNET})
        EXPECT_EQ(progressOf(once), 1) << int(once);
    for (const DailyTaskType never : {COMPLETE_LEVELS_WORDS_MODE, COMPLETE_LEVELS_MIRROR_MODE,
                                      COMPLETE_LEVELS_HARD_MODE, COMPLETE_QUESTS, WATCH_ADS_COUNT})
        EXPECT_EQ(progressOf(never), 0) << int(never);
    EXPECT_EQ(progressOf(SPEND_BOODTER_CLOCK), 2);
    EXPECT_EQ(progressOf(COLLECT_ITEMS), 8);
    EXPECT_EQ(progressOf(COLLECT_KEYS), progress->Keys() - keys);
    EXPECT_EQ(progressOf(COLLECT_COINS), progress->Coins() - coins);
    EXPECT_GT(progressOf(COLLECT_EXTRA_TIME), 30);

    EventManager::Call<IQuestCompleteHandler>([](auto& handler) { handler.JournalQuestCompleted({}); });
    EventManager::Call<IAdsWatchTrackHandler>([](auto& handler) { handler.AdsSuccessfullyWatched(); });
    // This only tells the handlers of 50 coins and puts nothing into the purse. The wish therefore
    // has to run 50 ahead of what the purse shows, which the last expectation adds by hand.
    EventManager::Call<IAdsRewardHandler>([](auto& handler) { handler.GotAdsReward(50, RewardType::Coins); });
    EXPECT_EQ(progressOf(COMPLETE_QUESTS), 1);
    EXPECT_EQ(progressOf(WATCH_ADS_COUNT), 1);
    EXPECT_EQ(progressOf(COLLECT_COINS), progress->Coins() - coins + 50);
}

TEST_F(Wishes, ShowWhatACardBroughtOnceItNoLongerCoversTheGarden) {
    const Shared<DailyTaskSubEventItem> wish = Hang(WATCH_ADS_COUNT);
    wish->maxProgress = 99;
    const Ref<BaseDialog> flights = Windows()->GetWindow("FlyObjectDialog");
    Watched note;
    bool wasShown = false; // without an icon to fly to it is over at once
    // A dialog that opens and closes at once could be missed by asking for its state between
    // frames, so the listener remembers that it changed at all.
    flights->OnStateChanged.Add(&note, [&](DialogState) { wasShown = true; });
    GameWaits card;
    card.Begin();
    EventManager::Call<IAdsWatchTrackHandler>([](auto& handler) { handler.AdsSuccessfullyWatched(); });
    // Five frames in which the flight could start if the card didn't hold it back. The progress
    // itself is counted without waiting.
    Frame(5);
    EXPECT_EQ(wish->Progress, 1);
    // The flight mustn't even stand in the window queue, so it is held back before it gets there.
    EXPECT_FALSE(wasShown || Windows()->IsInQueue(flights));
    card.End();
    EXPECT_TRUE(FramesUntil([&] { return wasShown; }));
}

TEST_F(Wishes, AreHeldByARoomAndThenEndOnce) {
    const Shared<DailyTaskSubEventItem> wish = Hang(COLLECT_KEYS);
    wish->maxProgress = 99;
    int ended = 0;
    // Counts only the ends of this very wish, since the clock is about to run out for others on
    // the board as well.
    Board().OnSubTaskEnd.Add(&Board(), [&](const Shared<DailyTaskSubEventItem>& task) { ended += task == wish; });
    ASSERT_TRUE(Enters(HOModeType::words));
    SetClock(ShortWish + 1);
    // The time is over by now, and a hundred frames give the board ample chance to notice it. The
    // running level is what keeps the wish hanging.
    Frame(100);
    EXPECT_EQ(ended, 0);
    // Leaving ends the wish within this call, as no frame passes before the next check.
    HOEnter().ProcessLeave();
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(Board().RuntimeActiveTasks.size(), 3u) << "another one came";
    EXPECT_EQ(std::ranges::count(Board().RuntimeActiveTasks, COLLECT_KEYS, [](const auto& t) { return t->taskType; }),
              0);
    // The handle outlives the wish's place on the board, so late progress and a second end of time
    // still reach it. Neither may change anything, and the end mustn't be reported twice.
    wish->IncreaseTaskProgress(5);
    EXPECT_EQ(wish->Progress, 0) << "an ended wish takes nothing";
    wish->TimeEnded();
    EXPECT_EQ(ended, 1);
}

TEST_F(Wishes, CountFromTheMomentInWhichTheRoomIsPaid) {
    const Shared<DailyTaskSubEventItem> wish = Hang(COLLECT_KEYS);
    wish->maxProgress = 99;
    const RoutineHandle way =
        game->StartRoutine(LevelSteps::Enter({.bundle = "ho_1_gates", .mode = HOModeType::words}));
    // Waits for the level and not for the routine, to catch the span in which the level already
    // runs but the screen is still covered. The next line makes sure that it was caught.
    ASSERT_TRUE(FramesUntil([] { return HOEnter().IsLevelRunning(); }));
    ASSERT_TRUE(IsCovered());
    SetClock(ShortWish + 1);
    // The time ends within that span. The wish has to stay until the room is over, just as it
    // would with the room in full view.
    wish->TimeEnded();
    EXPECT_TRUE(wish->Started());
    ASSERT_TRUE(FramesUntil([&] { return !way.IsRunning(); }));
    game->StartRoutine(LevelSteps::Find(-1));
    ASSERT_TRUE(FramesUntil([] { return !HOEnter().IsLevelRunning(); }));
    // Both together fix the order at the end of a room: its keys are counted first, and only then
    // does the overdue wish end. The other way round, the progress would be 0.
    EXPECT_GT(wish->Progress, 0);
    EXPECT_FALSE(wish->Started());
}

TEST_F(Wishes, MayEndOnTheWayIntoARoom) {
    Hang(COLLECT_COINS);
    const RoutineHandle way =
        game->StartRoutine(LevelSteps::Enter({.bundle = "ho_1_gates", .mode = HOModeType::words}));
    ASSERT_TRUE(FramesUntil([] { return SceneLoader::Instance()->IsSceneLoading(); }));
    // Two frames into the loading, the routine is under way but there is no level yet that could
    // hold the wishes.
    Frame(2);
    SetClock(ShortWish + 1);
    // The loop runs over a copy, because a wish that ends is taken off the board's list and
    // replaced, which would invalidate the iterators.
    for (const auto& task : std::vector(Board().RuntimeActiveTasks)) task->TimeEnded();
    ASSERT_TRUE(FramesUntil([&] { return !way.IsRunning(); }));
    EXPECT_TRUE(HOEnter().IsLevelRunning());
    HOEnter().ProcessLeave();
}

// A stamp triples what counts, and each wish takes no more than it lacked.
TEST_F(Wishes, ShowNoMoreThanTheyTookOfAStampedRoom) {
    // With a goal of 4, the first 2 are taken whole. Of the next 3 only 2 fit, so the progress
    // stops at 4 and the last earned amount is 2, not 3.
    const Shared<DailyTaskSubEventItem> wish = Hang(COMPLETE_LEVELS_ALL_MODE);
    wish->maxProgress = 4;
    wish->IncreaseTaskProgress(2);
    wish->IncreaseTaskProgress(3);
    EXPECT_EQ(wish->MainUIDisplayingProgress, 4);
    ASSERT_EQ(wish->ClampedLastEarnedProgress(), 2);
    const auto line = Windows()->GetWindow("EndLevelDialog")->Object().GetInChildren<HOEventRewardElement>(true);
    // The line is given the 2 that were really taken and the stamp's factor of 3. Once the number
    // has been tripled below, it has to read +2 and not +6.
    line->ShowEarned(wish->ClampedLastEarnedProgress(), 3, wish->TaskSprite());
    const Shared<IAnimatedNumericText> number = line->AnimatedNumericText();
    number->SetStartValue(number->StartValue() * 3); // as the stamp counts it up
    number->SetDefaultText();
    EXPECT_EQ(line->GetInChildren<engine::Text>(true)->GetText(), "+2");
}

TEST_F(Wishes, PayOnceAndKeepThatOverARestart) {
    const Shared<DailyTaskSubEventItem> wish = Hang(COLLECT_ITEMS);
    wish->TakeReward();
    EXPECT_EQ(progress->Coins(), 2000) << "not before it is fulfilled";
    // Seven more than the goal, which mustn't raise the reward.
    wish->IncreaseTaskProgress(wish->maxProgress + 7);
    EXPECT_TRUE(Board().HasNotification());
    SetClock(86400);
    Frame(20);
    EXPECT_TRUE(wish->Started()) << "a fulfilled one waits for the player";
    // Makes the lesson count as not seen yet. Taking the reward has to mark it as seen.
    std::erase(*progress->fueViewedSave, FUEId::DAILY_TASK_FIRST_COMPLETE);
    wish->TakeReward();
    // The second call pays nothing: 2000 + 35 = 2035, not 2070.
    wish->TakeReward();
    EXPECT_EQ(progress->Coins(), 2035);
    EXPECT_TRUE(game->FUE()->IsFUEShowed(FUEId::DAILY_TASK_FIRST_COMPLETE)) << "no lesson on what he has done";

    // Declarators are initialised from left to right, so middle is read from the list as it stands
    // after the new wish was hung.
    const Shared<DailyTaskSubEventItem> other = Hang(COLLECT_KEYS), middle = Board().RuntimeActiveTasks[1];
    other->IncreaseTaskProgress(2);
    other->IncreaseTaskProgress(other->maxProgress - 2);
    other->TakeReward();
    middle->IncreaseTaskProgress(1);
    Save()->SaveAll(false);
    // The clock goes back a year after saving, so the saved times lie far ahead. Loading has to
    // cut the waiting time down to what a wish may have.
    SetClock(-365 * 86400);
    game->Reset();
    ASSERT_EQ(Board().RuntimeActiveTasks.size(), 3u);
    // The restart builds new objects, so they are compared with the old handles by their ids.
    const DailyTaskSubEventItem &taken = *Board().RuntimeActiveTasks[0], &begun = *Board().RuntimeActiveTasks[1];
    EXPECT_TRUE(taken.id == other->id && taken.rewarded);
    EXPECT_TRUE(begun.id == middle->id && begun.Progress == 1);
    EXPECT_LE(taken.GetSecondsLeft(), ShortWish) << "nobody waits for years";
    // The second wish paid 35 as well: 2035 + 35 = 2070.
    EXPECT_EQ(Save()->Progress()->Coins(), 2070);
    // With the earlier steps, the clock now stands one day after the start, still within the
    // event's year. For the wishes cut down above a whole year has passed, so all three have to be
    // replaced.
    SetClock(365 * 86400);
    game->Reset();
    Board().UpdatedPrepared();
    EXPECT_EQ(Board().RuntimeActiveTasks.size(), 3u) << "others came";
}

TEST_F(Wishes, StayFulfilledWhenANewVersionAsksForMore) {
    const Shared<DailyTaskSubEventItem> wish = Hang(COLLECT_ITEMS);
    // The goal is lowered for this wish only, while the pattern keeps its higher one. After
    // loading, 2 would be too few by the pattern, yet the wish has to remain one that can be
    // taken.
    wish->maxProgress = 2;
    wish->IncreaseTaskProgress(2);
    Save()->SaveAll(false);
    game->Reset();
    ASSERT_GT(Pattern(COLLECT_ITEMS).maxProgress, 2);
    EXPECT_TRUE(Board().IsAnyToBeTaken());
}

TEST_F(Wishes, OfADayStillHangThereAtTheSameHourOfTheNext) {
    constexpr int ADay = 86400;
    Pattern(COLLECT_ITEMS).durationSeconds = ADay;
    // Hangs a fresh wish, fulfils it or brings it to 1, moves the clock and tells whether it still
    // hangs. TakeReward is called either way, as it does nothing for a wish that isn't fulfilled.
    const auto hangsAfter = [&](int seconds, bool isTaken) {
        const Shared<DailyTaskSubEventItem> wish = Hang(COLLECT_ITEMS);
        wish->IncreaseTaskProgress(isTaken ? wish->maxProgress : 1);
        wish->TakeReward();
        SetClock(seconds);
        Board().UpdatedPrepared();
        return wish->Started();
    };
    // An unfulfilled wish of 86400 seconds still hangs after 86460 but no longer after 111600. One
    // whose reward was taken gets no such extra time and is gone at 86460.
    EXPECT_TRUE(hangsAfter(ADay + 60, false));
    EXPECT_FALSE(hangsAfter(ADay + 7 * 3600, false));
    EXPECT_FALSE(hangsAfter(ADay + 60, true)) << "the next one is due";
}

TEST_F(Wishes, MayOpenTheBoardOnceTheyAreFulfilled) {
    const Shared<DailyTaskSubEventItem> wish = Hang(COMPLETE_QUESTS);
    wish->maxProgress = 2;
    // Set on this one wish's own logic, which opens the board when the goal is reached. The first
    // quest makes 1 of 2 and opens nothing, the second makes 2 of 2.
    wish->GetPart<DailyTasks::DailyTaskQuestCompleteTaskLogic>()->showPopupComplete = true;
    const auto opensAfterAQuest = [&] {
        EventManager::Call<IQuestCompleteHandler>([](auto& handler) { handler.JournalQuestCompleted({}); });
        Frame(40);
        return Windows()->GetWindow(Board().popupName)->IsOpened();
    };
    EXPECT_FALSE(opensAfterAQuest());
    EXPECT_TRUE(opensAfterAQuest());
}

TEST_F(Wishes, AreSwappedForAnotherKindAndNotAgainAtOnce) {
    for (int i = 0; i < 200; ++i) {
        const Shared<DailyTaskSubEventItem> wish = Board().RuntimeActiveTasks[size_t(i % 3)];
        // Asked before skipping, because the skip itself changes the answer. A wish that can't be
        // skipped has to stay where it hangs.
        const bool canSkip = Board().CanSkipTask(wish->complexity);
        Board().SkipTask(*wish);
        EXPECT_EQ(wish->Started(), !canSkip);
        EXPECT_EQ(Board().CanSkipTask(wish->complexity), false);
        // Ends whatever hangs in this place now, be it the swapped wish or the old one, so
        // skipping and ending are both tried on each round.
        Board().EndSubTask(*Board().RuntimeActiveTasks[size_t(i % 3)]);

        std::set<DailyTaskType> types;
        std::set<int> complexities;
        for (const auto& task : Board().RuntimeActiveTasks) {
            types.insert(task->taskType);
            complexities.insert(task->complexity);
            EXPECT_NE(task->taskType, WATCH_ADS_COUNT) << "there is no ad";
            EXPECT_NE(task->taskType, COMPLETE_LEVELS_MIRROR_MODE) << "the player never met one";
        }
        // Sets drop duplicates, so a size of 3 means that no two of the wishes share a kind or a
        // complexity.
        EXPECT_TRUE(types.size() == 3 && complexities.size() == 3);
    }
}

TEST_F(Wishes, ComeFromWhomOneHasMet) {
    // Orvina counts as met although the next line doesn't unlock her. The wishes write their
    // neighbours in small letters, unlike the journal's ids.
    const std::set<std::string> met{"orvina", "finch", "maud"};
    for (JournalFriend& one : game->Journal()->friends) one.unlocked = one.id == "Finch" || one.id == "Maud";
    for (int i = 0; i < 30; ++i) {
        Board().EndSubTask(*Board().RuntimeActiveTasks[size_t(i % 3)]);
        // The first three wishes were hung before the friends were changed. Rounds 0 and 1 replace
        // two of them, and from round 2 on all three are new.
        if (i < 2) continue; // others still hang there
        for (const auto& task : Board().RuntimeActiveTasks) EXPECT_TRUE(met.contains(task->neighbour)) << task->id;
    }
}
