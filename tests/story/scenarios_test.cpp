/*
 * Tests how the runner works through stages of actions, and how scenes start, stop and take turns.
 * Queue adds a stage with one Probe for each letter, and the probes write into a common log: a
 * small letter for a start, a capital for a forced finish, a dot for a normal one. After
 * runner->Start() a probe goes on until Ring raises its bell. Frames must pass after a start or a
 * ring before the log is read, because the runner moves on in them.
 */
#include "story/conditions/stage_conditions.h"
#include "story/scenarios/action_manager.h"
#include "support/started_game.h"

namespace {

// Writes down what happens to it, and runs until it is told.
struct Probe : ScActionBase {
    Probe(std::string& to, char itsName) : log(to), name(itsName) {}
    // The letter is written and the bell connected before onStart runs, so a probe that throws or
    // stops the runner there has already left its trace.
    void Start() override {
        ScActionBase::Start();
        log += name;
        bell.Add(ThenFinish());
        if (onStart) onStart();
    }
    void Finish() override {
        log += '.';
        ScActionBase::Finish();
    }
    void ForceFinish() override {
        log += char(std::toupper(name));
        ScActionBase::ForceFinish();
    }
    std::string& log;
    char name;
    Event<> bell;
    std::function<void()> onStart;
};

struct Scenarios : StartedGame {
    Scenarios() : StartedGame("settled") {}
    // The runner and the caller share the probes, so a test can still change or ring them once
    // they are queued. No names give an empty stage.
    std::vector<Shared<Probe>> Queue(std::string_view names) {
        std::vector<Shared<Probe>> probes;
        const auto stage = runner->stageQueue.emplace_back(MakeShared<ActionStage>());
        for (const char name : names) stage->actionQueue.push_back(probes.emplace_back(MakeShared<Probe>(log, name)));
        return probes;
    }
    void Ring(const Shared<Probe>& probe) {
        probe->bell.Raise();
        Frame(3);
    }
    const Ref<ActionManager> runner = ActionManager::Instance();
    std::string log;
};

} // namespace

TEST_F(Scenarios, ActionsWaitForEachOtherUnlessToldNotTo) {
    Queue(""); // an empty stage holds nothing up
    const auto probes = Queue("abc");
    probes[1]->doNotWaitForFinish = true;
    runner->Start();
    Frame(3);
    EXPECT_EQ(log, "a");
    Ring(probes[0]);
    // "b" isn't waited for, so "c" starts right behind it.
    EXPECT_EQ(log, "a.bc");
    Ring(probes[2]);
    // Not waiting for "b" only lets the next action begin. The stage itself ends when "b" has
    // finished too.
    EXPECT_TRUE(runner->isRunning);
    Ring(probes[1]);
    EXPECT_FALSE(runner->isRunning);
}

TEST_F(Scenarios, WhatIsSkippedHappensOnceAndStopsListening) {
    const auto probes = Queue("ab");
    Queue("c");
    runner->Start();
    Frame(3);
    runner->NextStage();
    Ring(probes[0]);
    // "a" was running and gets its normal finish, "b" hadn't begun and is forced, then the next
    // stage starts "c". The late bell of "a" adds no second dot.
    EXPECT_EQ(log, "a.Bc");
    runner->Stop(true);
}

TEST_F(Scenarios, ASceneThatIsStoppedLetsItsWindowGo) {
    const Ref<BaseDialog> window = Windows()->GetWindow("CutSceneDialog");
    bool isOver = false;
    window->OpenInQueue([&](PopupCallbackParameters) { isOver = true; }, {std::string("teams_begins")});
    Frame(20);
    ASSERT_TRUE(runner->isRunning && window->IsOpened());
    // Closing is refused while the scene plays. Only after the runner has stopped can the window
    // go and call back.
    window->Close();
    EXPECT_TRUE(window->IsOpened()) << "it still plays";
    runner->Stop(true);
    Windows()->HideCutScene();
    Frame(10);
    EXPECT_TRUE(window->IsClosed() && isOver);
}

TEST_F(Scenarios, AnActionMayFailOrStopTheRunner) {
    engine::ExpectedErrors errors;
    const auto probes = Queue("abc");
    probes[0]->onStart = [] { throw std::runtime_error("the rake broke"); };
    // Stops the runner from inside a start, while the runner is still busy with this very action.
    probes[1]->onStart = [&] { runner->Stop(true); };
    runner->Start();
    Frame(5);
    EXPECT_TRUE(errors.Contains("the rake broke"));
    EXPECT_NE(log.find('b'), log.npos);
    // Neither case may appear: "c" must not be started and not be forced to finish either.
    EXPECT_EQ(log.find_first_of("cC"), log.npos);
    EXPECT_FALSE(runner->isRunning);
}

TEST_F(Scenarios, AnUnknownOneCallsBackAtOnce) {
    engine::ExpectedErrors errors;
    int calls = 0;
    runner->TryPlayCutscene("no_such_scene", [&](Shared<Quest>) { ++calls; });
    // No frame has run since the call, so the callback came from within it. Otherwise whoever
    // waits for the scene would wait in vain.
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(errors.Contains("no_such_scene"));
}

TEST_F(Scenarios, TakeTurnsOnceEachIsOverAlsoInASaveReadAgain) {
    std::vector<std::string> told;
    const auto tell = [&](bool toTheEnd) {
        runner->TryPlayCutscene("clinic_begins");
        told.push_back(runner->stageQueue.front()->xmlName);
        // Stop(false) counts as played to the end, Stop(true) as broken off. Then the storage is
        // emptied and the save read again, so the turn has to be found there.
        runner->Stop(!toTheEnd);
        GlobalStorageController::Storage() = {};
        Save()->ReadAll();
    };
    tell(false); // the game was closed in the middle
    for (int run = 0; run < 5; ++run) tell(true);
    // The scene that was broken off keeps its turn and comes again. After the fourth the first
    // follows.
    EXPECT_EQ(told, (std::vector<std::string>{"clinic_begins", "clinic_begins", "clinic_begins_2", "clinic_begins_3",
                                              "clinic_begins_4", "clinic_begins"}));
}

TEST_F(Scenarios, ADateMayLieInTheTurnOfTheYear) {
    ConditionDatesAction newYear, harvest;
    // A date is month times 100 plus day: 1230 is the 30th of December, 102 the 2nd of January. As
    // first is greater than last, the span runs over the new year.
    newYear.first = 1230;
    newYear.last = 102;
    harvest.first = 920;
    harvest.last = 925;
    const auto holdsOn = [](ScConditionBase& condition, int month, int day) {
        Clock::SetCalendar(double(DateTimeUtils::DateTimeToUnixTime(DateTime::Of(2027, month, day, 12))));
        // The state is worked out in Update, so that has to come between setting the clock and
        // asking.
        condition.Update();
        return condition.GetState();
    };
    EXPECT_TRUE(holdsOn(newYear, 12, 30) && holdsOn(newYear, 1, 2));
    EXPECT_FALSE(holdsOn(newYear, 12, 29) || holdsOn(newYear, 1, 3) || holdsOn(newYear, 7, 1));
    EXPECT_TRUE(holdsOn(harvest, 9, 20) && holdsOn(harvest, 9, 25));
    EXPECT_FALSE(holdsOn(harvest, 9, 19) || holdsOn(harvest, 9, 26));
}
