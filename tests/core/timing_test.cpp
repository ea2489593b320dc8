/*
 * Checks delayed calls and timers by running frames of a tenth of a second and comparing the text
 * that callbacks leave behind. Delayed calls follow game time and run from the newest to the
 * oldest within a frame. Timers belong to a kinetor, move only while they are playing and also
 * count time that passes between frames.
 */
#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"
#include "support/game_test.h"

namespace {

struct TimingTest : GameTest {
    std::string told;
    Action<> Tell(const char* what) {
        // The pointer is kept until the call runs, so it should be given a string literal.
        return [this, what] { told += what; };
    }
    // Reading also empties the text, so each check sees only what came since the last one.
    std::string Told() { return std::exchange(told, {}); }
};

using InvokeTest = TimingTest;

struct TimerTest : TimingTest {
    Ref<TimerKinetor> kinetor = TimerKinetor::CreateInstance(true);
    Shared<TimerListener> timer = MakeShared<TimerListener>();
};

} // namespace

TEST_F(InvokeTest, RunsTheNewestOfAFrameFirst) {
    EXPECT_EQ(InvokeHelper::Invoke(Tell("a"), 0.25f), 2);
    EXPECT_EQ(InvokeHelper::Invoke(Tell("b"), 0.25f), 3);
    const int cancelled = InvokeHelper::Invoke(Tell("c"), 0.25f);
    InvokeHelper::RemoveInvoke(cancelled);
    InvokeHelper::Invoke(Action<int>([this](int n) { told += std::to_string(n); }), 7, 0.25f);
    InvokeHelper::Invoke(Action<int>([this](int n) { told += std::to_string(n); }), 8, 0.25f);
    // Calls that carry a value have no id of their own and share 0. This removes the one with 7,
    // so 8, b and a are left, newest first.
    InvokeHelper::RemoveInvoke(0); // the oldest of those without an id
    Frame(2);
    EXPECT_EQ(Told(), "");
    Frame(2);
    EXPECT_EQ(Told(), "8ba");
    // Removing a call that has already run must do no harm.
    InvokeHelper::RemoveInvoke(2);
}

TEST_F(InvokeTest, RepeatsInGameTimeWithoutCatchingUp) {
    const int id = InvokeHelper::Invoke(Tell("r"), 2, true);
    Clock::SetScale(0);
    Frame(50);
    EXPECT_EQ(Told(), "");
    // Ten seconds hold five intervals, yet there is one call. The next is due two seconds after
    // it, so 18 frames, or 1.8 seconds, bring nothing.
    Clock::SetScale(100); // each frame is ten seconds
    Frame();
    EXPECT_EQ(Told(), "r");
    Clock::SetScale(1);
    Frame(18);
    EXPECT_EQ(Told(), "");
    // This ends the repeating but not the call that is already waiting, which still comes once.
    InvokeHelper::StopRepeatedInvoke(id);
    Frame(50);
    EXPECT_EQ(Told(), "r");
    EXPECT_FALSE(InvokeHelper::GetAction(id));
}

TEST_F(InvokeTest, CallsMayChangeTheListThatIsWalked) {
    int self = 0;
    const int old = InvokeHelper::Invoke(Tell("old"), 0.1f, true);
    InvokeHelper::Invoke(Tell("b"), 0.1f);
    // The call sits between d and b, and old is the last in line. It removes itself and old before
    // old has its turn, and what it adds has to wait for a later frame.
    self = InvokeHelper::Invoke(
        [&] {
            told += "self ";
            InvokeHelper::RemoveInvoke(self);
            InvokeHelper::RemoveInvoke(old);
            InvokeHelper::Invoke(Tell("new "), 0);
        },
        0.1f, true);
    InvokeHelper::Invoke(Tell("d "), 0.1f);
    Frame(2);
    EXPECT_EQ(Told(), "d self b");
    Frame(3);
    EXPECT_EQ(Told(), "new ");
}

TEST_F(InvokeTest, AFailureCostsOneCall) {
    engine::ExpectedErrors errors;
    InvokeHelper::Invoke(Tell("other"), 0);
    // The newest runs first, so this failure comes before "other", which must still run.
    InvokeHelper::Invoke([] { Ref<SceneObject>()->SetActive(true); }, 0);
    Frame();
    EXPECT_EQ(Told(), "other");
    EXPECT_TRUE(errors.Contains("none"));
}

TEST_F(InvokeTest, FollowsWaitsAndRoutines) {
    InvokeHelper::Invoke(Tell("end "), EndOfFrame());
    bool open = false;
    InvokeHelper::Invoke(Tell("open "), Until([&] { return open; }));
    // The text is passed as an argument because a routine doesn't keep its lambda's captures
    // alive.
    const auto twoFrames = [](std::string& out) -> Routine {
        out += "first ";
        co_await NextFrame();
        co_await NextFrame();
        out += "last ";
    };
    InvokeHelper::Invoke(Tell("after "), twoFrames(told));
    EXPECT_EQ(Told(), "first ");
    Frame();
    EXPECT_EQ(Told(), "end ");
    open = true;
    Frame(4);
    EXPECT_EQ(Told(), "open last after ");
}

TEST_F(TimerTest, ACountdownEndsOnceAndLeaves) {
    std::vector<float> seen;
    timer->InitCountdown(0.25f, Tell("end"));
    timer->AddListenerUpdateTime([&](float time) { seen.push_back(time); });
    kinetor->AddTimer(timer);
    Frame(5);
    EXPECT_TRUE(seen.empty()); // it isn't playing
    timer->Play();
    Frame(5);
    EXPECT_EQ(Told(), "end");
    // From 0.25 seconds, steps of 0.1 leave about 0.15, then 0.05, and then 0 rather than a
    // negative time.
    ASSERT_EQ(seen.size(), 3u);
    EXPECT_EQ(seen.back(), 0);
    EXPECT_FALSE(kinetor->Contains(timer));
}

TEST_F(TimerTest, TheTimeInTheBackgroundCounts) {
    timer->InitCountdown(599, Tell("end"));
    kinetor->AddTimer(timer);
    timer->Play();
    // With the scale at 0 game time stands still, so only the 600 seconds passed by the clock can
    // end this timer.
    Clock::SetScale(0);
    Frame();
    Clock::Advance(600);
    Frame();
    EXPECT_EQ(Told(), "end");
}

TEST_F(TimerTest, ATimerThatLeavesCostsItsNeighbourNoTime) {
    const auto leaving = MakeShared<TimerListener>();
    // It leaves while the list is being walked. Were its neighbour skipped for that, the 600
    // seconds would be missing there.
    leaving->AddListenerUpdateTime([&](float) { kinetor->RemoveTimer(leaving); });
    for (const auto& t : {leaving, timer}) {
        kinetor->AddTimer(t);
        t->Play();
    }
    Clock::Advance(600);
    Frame();
    EXPECT_GE(timer->GetTime(), 600);
    EXPECT_FALSE(kinetor->Contains(leaving));
}

TEST_F(TimerTest, ATickerWaitsToBePlayedAgain) {
    timer->InitTicker(0.15f, Tell("tick "));
    kinetor->AddTimer(timer);
    timer->Play();
    Frame(10);
    EXPECT_EQ(Told(), "tick ");
    EXPECT_TRUE(kinetor->Contains(timer));
    timer->AddListenerToEndTime([&] { timer->Play(); });
    timer->Play();
    // A tick of 0.15 seconds needs two frames and the rest isn't carried over, so six frames give
    // three.
    Frame(6);
    EXPECT_EQ(Told(), "tick tick tick ");
    timer->ResetListener();
}

TEST_F(TimerTest, AFailingEndLeavesTheOthersAlone) {
    engine::ExpectedErrors errors;
    struct Broken : TimerListener {
        void OnTimeEnd() override { throw std::runtime_error("broken end"); }
    };
    const Shared<TimerListener> broken = MakeShared<Broken>();
    for (const auto& t : {broken, timer}) {
        t->InitCountdown(0.1f, Tell("end"));
        kinetor->AddTimer(t);
        t->Play();
    }
    Frame(2);
    EXPECT_EQ(Told(), "end");
    EXPECT_TRUE(errors.Contains("broken end"));
    EXPECT_FALSE(kinetor->Contains(broken));
}

TEST_F(TimerTest, AllArePausedAndResumedTogether) {
    const auto global = MakeShared<TimerListener>();
    global->SetGlobal();
    kinetor->AddTimer(timer);
    kinetor->AddTimer(global);
    kinetor->OnStopEvent().Add(Tell("stop "));
    kinetor->OnPlayEvent().Add(Tell("play "));
    kinetor->Stop();
    kinetor->Play();
    EXPECT_EQ(Told(), "stop play ");
    // Playing the kinetor starts timers that were never played themselves, but leaves out global
    // ones.
    EXPECT_TRUE(timer->IsCounting()); // though it had never been played
    EXPECT_FALSE(global->IsCounting());
}

TEST_F(TimerTest, ADirectTimerHasNoEnd) {
    timer->AddListenerToEndTime(Tell("never"));
    timer->InitCountdown(2, {});
    timer->AddTime(5);
    EXPECT_EQ(timer->GetTime(), 7);
    // Even when called directly the end tells nothing, as the countdown was given an empty action.
    timer->OnTimeEnd();
    EXPECT_EQ(Told(), "");
}

TEST_F(TimerTest, ATimerMayHandSomethingToItsEnd) {
    const auto building = MakeShared<TimerListenerWithData<std::string>>("cottage ");
    const Action<std::string> finish = [this](const std::string& id) { told += id; };
    building->AddListenerToEndTime(finish); // refused, as it has no end yet
    // Had the listener above been accepted, the name would be told twice.
    building->InitTicker(0.15f, finish);
    kinetor->AddTimer(building);
    building->Play();
    Frame(5);
    EXPECT_EQ(Told(), "cottage ");
    building->ResetListener();
    building->Play();
    Frame(5);
    EXPECT_EQ(Told(), "");
}
