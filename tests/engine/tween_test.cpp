/*
 * Plays tweens on a hand-set clock, a tenth of a second per frame, and checks where the target
 * stands and in what order the hooks fire. The fixture starts the animation in its own world; a
 * test makes tweens, steps on with Frames and compares. Hooks made by Tell add words to one shared
 * string, which Frames hands over and empties, so a check sees just the words since the last
 * handover. Curves and easing functions are checked without a world.
 */
#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string moves;
// The hook keeps its own copy of the word, because a tween calls it long after Tell has returned.
auto Tell(std::string what) {
    return [what] { moves += what + " "; };
}

struct TweenTest : testing::Test {
    TweenTest() {
        Clock::SetByHand(0.1);
        StartAnimation(world);
        thing = SceneObject::Create("thing");
        // The string is global and outlives the fixture, so words left by an earlier test would
        // spoil the first comparison.
        moves.clear();
    }
    // This body runs before the members are destroyed, so the tweens are cleared while the world
    // and the thing still exist.
    ~TweenTest() override {
        Tween::Clear();
        Clock::Reset();
    }
    std::string Frames(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
        // Takes the words and leaves the string empty in one step. A test that completes a tween
        // outside a frame does the same exchange itself.
        return std::exchange(moves, {});
    }
    float X() { return thing->LocalPosition().x; }
    World world;
    Ref<SceneObject> thing;
};

} // namespace

TEST(Curve, GoesThroughItsKeysAndStaysLevelOutside) {
    Curve curve;
    // The keys are time and value. The last one also has an infinite slope on its way in, which
    // makes a step: the curve holds 3 at time 1.5 and drops to 0 at time 2.
    ASSERT_TRUE(ParseValue(TypeOf<Curve>(), &curve, "0,1; 1,3; 2,0,-inf,0"));
    const struct { float time, value; } cases[] = {{-1, 1}, {0, 1}, {1, 3}, {1.5f, 3}, {2, 0}, {9, 0}};
    for (const auto& [time, value] : cases) EXPECT_FLOAT_EQ(curve.At(time), value) << time;
    EXPECT_FLOAT_EQ(Curve::Line().At(0.3f), 0.3f);
    EXPECT_EQ(Curve().At(1), 0);
    Curve again;
    ASSERT_TRUE(ParseValue(TypeOf<Curve>(), &again, PrintValue(TypeOf<Curve>(), &curve)));
    EXPECT_EQ(again.keys, curve.keys);
    // Refused are a key that is no number, a key without a value and keys whose times run
    // backwards.
    for (const char* wrong : {"0,1; x", "1", "1,0; 0,0"}) EXPECT_FALSE(ParseValue(TypeOf<Curve>(), &again, wrong));
}

TEST(Ease, StartsAndEndsWhereItShould) {
    for (int e = 0; e <= int(Ease::InOutBounce); ++e) {
        EXPECT_NEAR(Eased(Ease(e), 0), 0, 1e-5) << e;
        EXPECT_NEAR(Eased(Ease(e), 1), 1, 1e-5) << e;
        // Ways in start slowly, ways out end slowly; ways in and out are half done at half time.
        if (e < int(Ease::InSine)) continue;
        const float half = Eased(Ease(e), 0.5f);
        // From InSine on the kinds come in threes: in, out, then both. The remainder relies on
        // that order, so a kind added out of turn would be held to the wrong rule.
        const int way = (e - int(Ease::InSine)) % 3;
        if (way == 0)
            EXPECT_LT(half, 0.5f) << e;
        else if (way == 1)
            EXPECT_GT(half, 0.5f) << e;
        else
            EXPECT_NEAR(half, 0.5f, 1e-5) << e;
    }
    // This kind shoots past its goal before settling, so eased values aren't confined to 0 to 1.
    EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
    EXPECT_EQ(int(Ease::Custom), 37);
}

TEST_F(TweenTest, MovesFromWhereItIsInItsTime) {
    const Tween tween = Tween::MoveLocal(thing, {10, 4}, 0.4f).Ease(Ease::Linear).Delay(0.2f);
    tween.OnStart(Tell("start")).OnUpdate(Tell("step")).Then(Tell("done")).Finally(Tell("end"));
    EXPECT_EQ(Frames(), "");
    // Set during the delay. The start is read when the delay ends, not when the tween is made, so
    // the move runs from 2 to 10 and stands at 6 when half its 0.4 seconds are over.
    thing->SetLocalPosition({2, 0});
    EXPECT_TRUE(tween.IsPlaying());
    EXPECT_EQ(Frames(), "start step ");
    EXPECT_FLOAT_EQ(X(), 2);
    Frames(2);
    EXPECT_FLOAT_EQ(X(), 6);
    EXPECT_FLOAT_EQ(tween.Progress(), 0.5f);
    EXPECT_EQ(Frames(2), "step step done end ");
    EXPECT_EQ(thing->LocalPosition(), Vector3(10, 4));
    EXPECT_FALSE(tween.IsAlive());
    // A handle may outlive its tween; it then answers 0, and restarting it does nothing.
    EXPECT_EQ(tween.Elapsed(), 0);
    tween.Restart(); // the dead stay dead
    thing->SetLocalPosition({});
    EXPECT_EQ(Frames(3), "");
    EXPECT_EQ(X(), 0);
}

TEST_F(TweenTest, LoopsAndVariants) {
    const struct {
        const char* name;
        std::function<Tween()> make;
        std::vector<float> x; // after each tenth of a second
    } cases[] = {
        {"again",
         [&] {
             // Where one run ends and the next begins, the start is shown: 0 after 0.2 seconds.
             // The last run has no successor and stays at 2.
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Loops(2);
         },
         {1, 0, 1, 2, 2}},
        {"back and forth",
         [&] {
             // Minus one repeats without end, so this row relies on the Kill after its checks.
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Loops(-1, Loop::BackAndForth);
         },
         {1, 2, 1, 0, 1, 2}},
        {"onwards",
         [&] {
             // The second run starts where the first ended, so it goes from 2 to 4.
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Loops(2, Loop::Onwards);
         },
         {1, 2, 3, 4, 4}},
        {"relative",
         [&] {
             // The goal counts from the given start: 5 plus 2 is 7, with 6 half way.
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Relative().From(Vector3(5, 0));
         },
         {6, 7}},
        {"from",
         [&] {
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).From(Vector3(4, 0));
         },
         {3, 2}},
        {"at once",
         [&] {
             return Tween::MoveLocal(thing, {2, 0}, 0);
         },
         {2}},
        {"whole steps",
         [&] {
             // The plain values would be 0.5, 1, 1.5 and 2; halves go up to the next whole number.
             return Tween::MoveLocal(thing, {2, 0}, 0.4f).WholeSteps();
         },
         {1, 1, 2, 2}},
        {"faster",
         [&] {
             return Tween::MoveLocal(thing, {2, 0}, 0.4f).Speed(2);
         },
         {1, 2}},
        {"only y",
         [&] {
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Only(Axis::Y);
         },
         {0, 0}},
        {"curve",
         [&] {
             // The curve falls from 1 to 0, so the thing first jumps towards its goal and ends
             // back at its start.
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).Ease(Curve::Line({0, 1}, {1, 0}));
         },
         {1, 0}},
        {"later wins",
         [&] {
             // Both tweens write the same position in a frame, and the one made later has the last
             // word.
             Tween::MoveLocal(thing, {-9, 0}, 0.2f);
             return Tween::MoveLocal(thing, {2, 0}, 0.2f).From(Vector3());
         },
         {1, 2}},
    };
    for (const auto& [name, make, expected] : cases) {
        thing->SetLocalPosition({});
        const Tween tween = make();
        // Setting an ease here would replace the curve that this row is about.
        if (std::string_view(name) != "curve") tween.Ease(Ease::Linear);
        for (float x : expected) {
            Frames();
            EXPECT_NEAR(X(), x, 1e-4) << name;
        }
        Tween::Kill(thing);
    }
}

TEST_F(TweenTest, TurnsTheNearWayOrAsManyTimesAsAsked) {
    const struct {
        // From 0, the shortest way to 350 is 10 degrees backwards, hence -5 and -10. A full turn
        // keeps its 720, which shows that the angles aren't wrapped.
        Turn turn;
        float to, half, end;
    } cases[] = {{Turn::Shortest, 350, -5, -10}, {Turn::Full, 720, 360, 720}, {Turn::Added, 90, 45, 90}};
    for (const auto& [turn, to, half, end] : cases) {
        thing->SetLocalAngles({});
        Tween::RotateLocal(thing, {0, 0, to}, 0.2f, turn).Ease(Ease::Linear);
        Frames();
        EXPECT_NEAR(thing->LocalAngles().z, half, 1e-3);
        Frames();
        EXPECT_NEAR(thing->LocalAngles().z, end, 1e-3);
    }
}

TEST_F(TweenTest, PathsKeepAnEvenSpeedAndTellTheirPoints) {
    std::string points;
    for (PathKind kind : {PathKind::Straight, PathKind::Curved}) {
        thing->SetLocalPosition({});
        points.clear();
        // The path is 4 long and takes 0.4 seconds, so an even speed covers 1 a frame. The first
        // frame reaches the point at 1 and tells both the start, 0, and that point. A curved path
        // may be off by 0.02 on the way but must end exactly at 4.
        Tween::Path(thing, {{1, 0}, {4, 0}}, 0.4f, kind).Ease(Ease::Linear).OnWaypoint([&](int i) {
            points += std::to_string(i);
        });
        Frames();
        EXPECT_EQ(points, "01");
        EXPECT_NEAR(X(), 1, 0.02);
        Frames(2);
        EXPECT_NEAR(X(), 3, 0.02);
        Frames();
        EXPECT_EQ(X(), 4);
        EXPECT_EQ(points, "012");
    }
}

TEST_F(TweenTest, PunchesComeBack) {
    for (float elasticity : {0.f, 1.f}) {
        float least = 0, most = 0;
        Tween::PunchPosition(thing, {1, 0}, 1, 6, elasticity);
        // Eleven frames for a punch of one second: one more than it needs, so that it is surely
        // over.
        for (int i = 0; i < 11; ++i) {
            Frames();
            least = std::min(least, X());
            most = std::max(most, X());
        }
        EXPECT_GT(most, 0.4f);
        // Compares two truths: the thing swings to the far side of its start exactly when there is
        // elasticity.
        EXPECT_EQ(least<0, elasticity> 0);
        EXPECT_EQ(X(), 0);
    }
}

TEST_F(TweenTest, EndsQuietlyWithItsTargetButPaysWhatIsOwed) {
    Tween::MoveLocal(thing, {2, 0}, 1).Then(Tell("done")).Finally(Tell("end"));
    Tween::Sequence().Append(Tween::Scale(thing, 2, 0.1f).Then(Tell("scaled"))).Call(Tell("called"));
    // The move loses its target and ends with Finally but without Then. The scaling inside the
    // sequence goes quietly too, yet the sequence plays on and makes its call.
    thing->Destroy();
    EXPECT_EQ(Frames(3), "end called ");
    EXPECT_EQ(Tween::CountPlaying(), 0);
}

TEST_F(TweenTest, IsControlledByHandTargetAndId) {
    const Tween a =
        Tween::MoveLocal(thing, {4, 0}, 0.4f).Ease(Ease::Linear).Id("open").Keep().Delay(0.1f).Then(Tell("a"));
    Frames(3);
    // After three frames, one of them delay, x is 2; one frame back makes it 1. At the start the
    // tween stops playing, but Keep leaves it alive for the restart by id.
    a.PlayBackwards();
    Frames();
    EXPECT_NEAR(X(), 1, 1e-4);
    EXPECT_TRUE(a.IsPlaying());
    Frames(2);
    EXPECT_FALSE(a.IsPlaying());
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(Tween::Restart(thing, "open"), 1);
    Frames(2);
    EXPECT_NEAR(X(), 1, 1e-4); // after its delay again
    EXPECT_EQ(Tween::Complete(thing, "open"), 1);
    EXPECT_EQ(X(), 4);
    EXPECT_EQ(std::exchange(moves, {}), "a ");
    EXPECT_TRUE(a.IsAlive()); // kept
    // False leaves out the delay, so two frames bring x to 2. The new goal then starts from there:
    // half way from 2 to -2 is 0.
    a.Restart(false);
    Frames(2);
    a.Retarget(Vector3(-2, 0), 0.2f);
    Frames();
    EXPECT_NEAR(X(), 0, 1e-4);
    Tween::Scale(thing, 1, 1).Then(Tell("never"));
    // Two are killed, the kept move and the scaling, and killing doesn't fire Then.
    EXPECT_EQ(Tween::Kill(thing), 2);
    EXPECT_FALSE(Tween::IsPlaying(thing));
    EXPECT_EQ(Frames(3), "");
    const Tween endless = Tween::MoveLocal(thing, {2, 0}, 0.1f).Loops(-1);
    // An endless tween has no end to jump to, so completing it changes nothing.
    endless.Complete();
    EXPECT_TRUE(endless.IsPlaying());
    const Tween paused = Tween::MoveLocal(thing, {7, 0}, 0.1f).Paused();
    endless.Kill();
    const float x = X();
    Frames(2);
    EXPECT_EQ(X(), x);
    paused.Play();
    Frames(2);
    EXPECT_EQ(X(), 7);
}

TEST_F(TweenTest, ClocksAndNumbers) {
    Clock::SetScale(0);
    float scaled = 0, real = 0;
    Tween::Number(0, 1, 0.2f, [&](float v) { scaled = v; });
    Tween::Number(2, 4, 0.2f, [&](float v) { real = v; }).Ease(Ease::Linear).Unscaled();
    // At scale 0 the first number stands still, while the unscaled one gets from 2 to 3 in half
    // its time.
    Frames();
    EXPECT_EQ(scaled, 0);
    EXPECT_FLOAT_EQ(real, 3);
    Clock::SetScale(1);
}

TEST_F(TweenTest, SequencesPlayInOrderTogetherAndInLoops) {
    const Tween row = Tween::Sequence();
    row.Append(Tween::MoveLocal(thing, {2, 0}, 0.2f).OnStart(Tell("move")).Then(Tell("moved")));
    row.Join(Tween::Scale(thing, 2, 0.1f).Delay(0.1f).OnStart(Tell("grow")));
    row.Call(Tell("called")).Wait(0.1f).Append(Tween::MoveLocal(thing, {5, 0}, 0.1f).OnStart(Tell("on")));
    // The first wait pushes everything back by 0.1, so a run is 0.1 wait, 0.2 move, 0.1 wait and
    // 0.1 move: 0.5 seconds, and 1 for both runs. The joined scaling shares the first move's time
    // and ends with it after its own delay. Hooks due at one moment fire in the order they were
    // added, so move comes before first.
    row.CallAt(0, Tell("first")).WaitFirst(0.1f).Loops(2).Then(Tell("end"));
    EXPECT_NEAR(row.Duration(), 1, 1e-6);
    EXPECT_EQ(Frames(), "move first ");
    EXPECT_EQ(Frames(), "grow ");
    EXPECT_EQ(Frames(), "moved called ");
    EXPECT_EQ(X(), 2);
    EXPECT_EQ(Frames(), "on ");
    EXPECT_EQ(Frames(), ""); // the second run stands at its start
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(thing->LocalScale().x, 1);
    EXPECT_EQ(Frames(5), "move first grow moved called on end ");
    EXPECT_EQ(X(), 5);
}

TEST_F(TweenTest, SequencesGoBackAndHoldOthers) {
    const auto step = [&](float x) { return Tween::MoveLocal(thing, {x, 0}, 0.1f).Ease(Ease::Linear); };
    const struct {
        const char* name;
        Tween tween;
        // Going back retraces the steps, 3 to 1 to 0. In the second row the inner sequence plays
        // both its loops before the step to 5 begins.
        std::vector<float> x;
    } cases[] = {
        {"back and forth",
         Tween::Sequence().Append(step(1)).Append(step(3)).Loops(3, Loop::BackAndForth),
         {1, 3, 1, 0, 1, 3, 3}},
        {"in another",
         Tween::Sequence().Append(Tween::Sequence().Append(step(1)).Append(step(0)).Loops(2)).Append(step(5)),
         {1, 0, 1, 0, 5, 5}},
    };
    // Both tweens exist before the loop and move the same thing, so they are stopped first and
    // then played in turn.
    for (const auto& [name, tween, x] : cases) tween.Stop();
    for (const auto& [name, tween, x] : cases) {
        thing->SetLocalPosition({});
        tween.Play();
        for (size_t i = 0; i < x.size(); ++i) {
            Frames();
            EXPECT_NEAR(X(), x[i], 1e-3) << name << " " << i;
        }
    }
    const Tween kept = Tween::Sequence().Append(step(1)).Append(step(3)).Keep();
    // This is the middle of the second step. Coming back to that time after playing to the end and
    // backwards must give the same place.
    kept.GoTo(0.15);
    const float middle = X();
    Frames(2);
    kept.PlayBackwards();
    Frames();
    EXPECT_LT(X(), 3);
    kept.GoTo(0.15);
    EXPECT_FLOAT_EQ(X(), middle);
}

TEST_F(TweenTest, ASequenceCompletedAtOnceKeepsItsInnerCallsQuiet) {
    for (bool inner : {false, true}) {
        thing->SetLocalPosition({});
        const Tween row =
            Tween::Sequence().Paused().Wait(0.3f).Append(Tween::MoveLocal(thing, {2, 0}, 0.2f).OnStart(Tell("shown")));
        row.Call(Tell("landed")).Then(Tell("end")).Target(thing.Get());
        row.Restart();
        // Two frames are still inside the wait of 0.3 seconds, so the move hasn't begun and its
        // start hook is still due when the row is completed.
        Frames(2);
        EXPECT_GT(row.Elapsed(), 0);
        if (inner)
            row.CompleteWithCalls();
        else
            row.Complete();
        // Complete puts the target at its end and fires the row's own Then, but skips the inner
        // start hook and the call. CompleteWithCalls fires those as well, in their order.
        EXPECT_EQ(std::exchange(moves, {}), inner ? "shown landed end " : "end ");
        EXPECT_EQ(X(), 2);
        EXPECT_EQ(row.Elapsed(), 0);
        EXPECT_FALSE(row.IsAlive());
    }
}

TEST_F(TweenTest, HooksMayEndRestartAndMakeTweens) {
    Tween tween = Tween::MoveLocal(thing, {2, 0}, 0.1f);
    int rounds = 0;
    // The hook restarts the very tween that is just ending, which must then not be cleared away.
    // The third round makes a new tween from inside the hook instead.
    tween.Then([&] {
        if (++rounds < 3)
            tween.Restart();
        else
            Tween::Scale(thing, 2, 0.1f).Then(Tell("scaled"));
    });
    EXPECT_EQ(Frames(7), "scaled ");
    EXPECT_EQ(rounds, 3);
    const Tween row = Tween::Sequence();
    row.Call([&] { row.Kill(); }).Call(Tell("never")).Then(Tell("never"));
    EXPECT_EQ(Frames(3), "");
}

TEST_F(TweenTest, ARoutineWaitsForTheEndWhateverItIs) {
    // Tween and name are taken by value, so they live in the coroutine itself; references could be
    // gone by the time the wait is over.
    const auto wait = [](Tween tween, std::string name) -> Routine {
        co_await Ended(tween);
        moves += name + " ";
    };
    const Ref<SceneObject> other = SceneObject::Create("other");
    const auto start = [&](Tween tween, const char* name) { world.routines.Start(nullptr, wait(tween, name)); };
    // Four ways to end: running out, running out while kept alive, being killed and losing the
    // target. Each must wake its routine once.
    const Tween killed = Tween::Scale(thing, 2, 5);
    start(Tween::MoveLocal(thing, {2, 0}, 0.15f), "done");
    start(Tween::Rotate(thing, {0, 0, 9}, 0.25f).Keep(), "kept");
    start(killed, "killed");
    start(Tween::Scale(other, 2, 5), "gone");
    EXPECT_EQ(Frames(5), "done kept ");
    killed.Kill();
    EXPECT_EQ(Frames(), "killed ");
    other->Destroy();
    EXPECT_EQ(Frames(3), "gone ");
}

TEST_F(TweenTest, AFailingTweenEndsAlone) {
    // Thrown errors must not leave the frame. A failing step ends its own tween, though Finally
    // still fires; a failing start hook doesn't stop the move; and a sequence goes on to its call
    // after an inner failure.
    ExpectedErrors errors;
    Tween::Number(0, 1, 1, [](float) { throw std::runtime_error("broken step"); }).Finally(Tell("end"));
    Tween::MoveLocal(thing, {2, 0}, 0.1f).OnStart([] { throw std::runtime_error("broken hook"); });
    Tween::Sequence()
        .Append(Tween::Number(0, 1, 0.1f, [](float) { throw std::runtime_error("inner"); }))
        .Call(Tell("owed"));
    EXPECT_EQ(Frames(2), "end owed ");
    EXPECT_EQ(X(), 2);
    const std::string all = errors.Take();
    EXPECT_NE(all.find("broken step"), std::string::npos);
    EXPECT_NE(all.find("broken hook"), std::string::npos);
}

TEST(TweenInTheAir, EndsWithTheWorldThoughItsHookKeepsItsOwner) {
    std::weak_ptr<Tween> owner;
    {
        World world;
        StartAnimation(world);
        const auto flight = std::make_shared<Tween>(Tween::Sequence().Wait(1));
        // The hook holds the handle and the tween holds the hook, so the handle lives as long as
        // the tween does. There is no fixture to clear tweens here: the end of the world has to
        // drop the hook, or the owner would not expire.
        flight->Finally([flight] {});
        owner = flight;
    }
    EXPECT_TRUE(owner.expired());
}
