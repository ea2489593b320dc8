/*
 * Plays flights to the counters, streams of icons, a flight along a curve and the show at the end
 * of a level, and checks what they report and where they end. Callbacks append words to the string
 * story, so one comparison covers both the order and the number of the reports. Time moves only
 * when a test passes frames, which lets it look at a flight half way. The balance is changed apart
 * from the flight, which merely shows the change.
 */
#include "economy/end_level/animations_processor.h"
#include "economy/flights/flight_space.h"
#include "economy/flights/fly_to_target_curve_anim.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy_test.h"
#include "ui/hud/hud_manager.h"

namespace {

struct Flights : Economy {
    MainScreenEffects& effects = *MainScreenEffects::Instance();
    const Vector3 middle{640, 360};
    std::string story;
    // The callback holds the fixture by pointer and the word by value, so it may be called after
    // Note has returned but not after the test has ended.
    Action<> Note(std::string word) {
        return [this, word] { story += word + " "; };
    }
    std::vector<Ref<FlyEffectView>> Icons() { return effects.Object().GetAllInChildren<FlyEffectView>(); }
    UIFlyingAnimParams Stream(int total) {
        return {.startPoint = middle,
                .endPoint = {100, 700},
                .totalRewardCount = total,
                .flyingSettings = RewardAnimController::Instance()->GetFlyingSettingById("Coins"),
                .onElementFlyingFinished = [this](int amount) { story += std::to_string(amount) + " "; },
                .onFlyingFinished = Note("done")};
    }
};

} // namespace

TEST_F(Flights, TheCounterWaitsForTheLandingAndThenRuns) {
    progress->SetCoins(1300);
    const auto flight = effects.IncreaseCoin(middle, 1000, 1300);
    flight->OnFlyEnd.Add(Note("landed"));
    flight->OnEndAction.Add([&] { story += TextOf("coinsCount"); });
    Pass(0.4);
    // A refresh in mid-flight must not give the new balance away: progress already holds 1300, the
    // counter still says 1000.
    Windows()->HUDManager->UpdateElements();
    EXPECT_EQ(Shown("coins"), 1000);
    EXPECT_FALSE(flight->IsComplete());
    Pass(0.3);
    EXPECT_EQ(Icons().at(0)->Object().Position(), FlightSpace::PlaceOf(FlightSpace::Anchor("coins")));
    Pass(1.5);
    EXPECT_EQ(story, "landed 1300");
    EXPECT_TRUE(Icons().empty());
}

TEST_F(Flights, GainsAreLabelledWithAPlusAndSpendsWithAMinus) {
    // The label is the difference of the two amounts, 20 - 13 = 7. The sign comes from the method
    // called, which is why a gain of nothing reads +0.
    effects.IncreaseEnergy(middle, 13, 20);
    effects.DecreaseEnergy(middle, 25, 20);
    effects.IncreaseCoin(middle, 1000, 1000);
    effects.DecreaseCoin(middle, 1007, 1000);
    for (const Ref<FlyEffectView>& icon : Icons()) story += icon->countText->GetText() + " ";
    EXPECT_EQ(story, "+7 -5 +0 -7 ");
    Frame(300); // a flight keeps itself until it has landed
}

TEST_F(Flights, WhoeverWaitsIsToldHoweverItEndsButForKill) {
    // A spend of no keys is over before the call returns, yet a listener added afterwards is still
    // told, and at once.
    effects.DecreaseKey(middle, 10, 10)->OnEndAction.Add(Note("empty"));
    EXPECT_EQ(story, "empty ");
    effects.IncreaseStar(middle, 4, 5)->OnEndAction.Add(Note("lost"));
    effects.DecreaseKey(middle, 13, 10)->OnEndAction.Add(Note("unstarted"));
    // Losing its icon ends a flight as landing does, so both listeners are told.
    for (const auto& icon : effects.Object().GetAllInChildren<FlyEffectView>(true)) icon->Object().Destroy();
    Pass(1);
    const auto killed = effects.DecreaseStar(middle, 10, 5);
    killed->OnEndAction.Add(Note("killed"));
    Pass(0.3);
    // Kill takes the icons away without calling OnEndAction, so the word "killed" must not appear.
    killed->Kill();
    Pass(3);
    EXPECT_EQ(story, "empty unstarted lost ");
    EXPECT_TRUE(Icons().empty());
}

TEST_F(Flights, ACounterEndsOnTheBalanceWhateverHappenedMeanwhile) {
    progress->SetCoins(1300);
    effects.IncreaseCoin(middle, 1000, 1300);
    progress->SetKeys(12);
    effects.IncreaseKey(middle, 10, 12)->Kill();
    // Spent while the coins are in the air. The flight was told to end on 1300, but the counter
    // has to end on 1300 - 50 = 1250.
    Currencies().FindForCoins()->TrySpendCoins(50, false, true);
    Pass(3);
    EXPECT_EQ(Shown("coins"), 1250);
    EXPECT_EQ(Shown("keys"), 12);
}

TEST_F(Flights, ATapHurriesThem) {
    effects.IncreaseCoin(middle, 900, 1000)->OnEndAction.Add(Note("over"));
    Tap();
    // Without the tap a flight of coins is still under way after 0.4 seconds, as the first test
    // shows.
    Pass(0.4);
    EXPECT_EQ(story, "over ");
}

// ---- Streams

TEST_F(Flights, AStreamSplitsItsAmountOverItsIcons) {
    // The reports are running totals, not shares. 25 over ten icons makes 2.5 each, and halves go
    // to the even number: 2.5 gives 2, 7.5 gives 8, 12.5 gives 12. Three coins need three icons,
    // and a total of nothing still reports 0 and its end.
    for (const auto& [total, reports] :
         {std::pair(25, "2 5 8 10 12 15 18 20 22 25 done "), {3, "1 2 3 done "}, {0, "0 done "}}) {
        story.clear();
        RewardAnimController::Instance()->PlayRewardAnimation(Stream(total));
        Pass(2);
        EXPECT_EQ(story, reports);
    }
}

TEST_F(Flights, EveryMovementArrives) {
    for (int kind = 0; kind <= 11; ++kind) {
        UIFlyingAnimParams params = Stream(1);
        params.flyingAnimType = FlyingElementAnimType(kind);
        Vector3 end;
        // The place is read inside the callback, while the icon can still be found. The four
        // seconds below let the stream finish before the variable it writes to goes out of scope.
        params.onFlyingFinished = [&] { end = effects.Object().Find("stream/coin")->Position(); };
        RewardAnimController::Instance()->PlayRewardAnimation(params);
        Pass(4);
        EXPECT_LT((end - params.endPoint).Length(), 0.1f) << kind;
    }
}

TEST_F(Flights, AStreamThatIsCutShortStillReportsItsTotalOnce) {
    RewardAnimController::Instance()->PlayRewardAnimation(Stream(10));
    Pass(0.2);
    RewardAnimController::KillRewardAnimation();
    Pass(2);
    // What is left comes as one jump to the total, 10 instead of 4 to 10, so a caller that follows
    // the running total ends on the right sum. The exchange also empties the story for the next
    // part.
    EXPECT_EQ(std::exchange(story, {}), "1 2 3 10 done ");

    RewardAnimController::Instance()->PlayRewardAnimation(Stream(10));
    RewardAnimController::KillRewardAnimation(); // before any has set off
    UIFlyingAnimParams inAWindow = Stream(7);
    inAWindow.elementsRoot = SceneObject::Create("window", &effects.Object());
    RewardAnimController::Instance()->PlayRewardAnimation(inAWindow);
    Frame();
    // The stream loses the parent of its icons, and still reports 7 and its end.
    inAWindow.elementsRoot->Destroy();
    Pass(2);
    EXPECT_EQ(story, "10 done 7 done ");
}

// ---- Along curves

TEST(CurvePath, IsTurnedAndScaledToItsEnds) {
    const TweenMoveCurveSet shape{engine::Curve({{0, 0}, {0.5f, 0.25f}, {1, 0}})};
    // The way is 8 long in the plane and leads straight up. The curve's 0.25 in the middle becomes
    // 8 * 0.25 = 2 to the left of the point half way, (1, 5), which gives x = -1. Depth isn't
    // bent: it runs evenly from 0 over 2 to 4.
    EXPECT_EQ(shape.BuildPathByAnimationCurves({1, 1, 0}, {1, 9, 4}),
              (std::vector<Vector3>{{1, 1, 0}, {-1, 5, 2}, {1, 9, 4}}));
}

TEST_F(Flights, ACurveFlightFollowsItsTargetAndEndsAtOnceWithoutAWay) {
    const auto flight =
        Read<FlyToTargetCurveAnim>(R"(<FlyToTargetCurveAnim activationCase="OnCall" useShift="true"/>)");
    flight->flyTarget = SceneObject::Create("target");
    flight->OnComplete.Add(Note("there"));
    flight->StartItemFly();
    EXPECT_EQ(std::exchange(story, {}), "there ");

    flight->flyTarget->SetPosition({10, 0});
    flight->StartItemFly();
    // A second start during the flight doesn't begin another one: "there" comes once.
    flight->StartItemFly();
    Pass(0.5);
    // The target is still at height 0, so this height comes from the bend of the curve alone.
    EXPECT_NEAR(flight->Object().Position().y, 2, 0.1);
    flight->flyTarget->SetPosition({20, 5});
    Pass(2);
    EXPECT_EQ(flight->Object().Position(), Vector3(20, 5));
    EXPECT_EQ(story, "there ");
}

// ---- The show at the end of a level

TEST_F(Flights, AShowPlaysStepByStepAndPassesOverWhatIsSkippedOrFails) {
    struct Step : AnimationProcess {
        // Start never completes a step by itself. The test does that from outside, or Skip does
        // where it is allowed.
        Step(Action<> starts, bool skippable) : starts(std::move(starts)), skippable(skippable) {}
        void Start() override { starts(); }
        void Skip() override {
            if (skippable) Complete();
        }
        Action<> starts;
        bool skippable;
    };
    const auto first = MakeShared<Step>(Note("first"), false), slow = MakeShared<Step>(Note("slow"), false);
    const auto together = MakeShared<AnimationProcessComposite>();
    together->AddCompositeAnimation(MakeShared<Step>([] { throw std::runtime_error("broken"); }, false));
    together->AddCompositeAnimation(slow);
    const Ref<AnimationsProcessor> show = SceneObject::Create("show")->Add<AnimationsProcessor>();
    show->AnimationsToProcess = {first, MakeShared<Step>(Note("skipped"), true), together};
    show->StartAnimations();
    show->OnAnimationsCompleted.Add(Note("end"));
    // Skipping reaches the steps that haven't begun as well: the second one never starts. The
    // first refuses, so the show waits for it.
    show->Skip();
    Frame(3);
    EXPECT_EQ(story, "first ");

    // Has to be in place before the first step completes, because that sets off the step that
    // throws. The broken step counts as over, and the composite waits just for the slow one.
    engine::ExpectedErrors errors;
    first->Complete();
    Frame(3);
    EXPECT_EQ(story, "first slow ");
    EXPECT_TRUE(errors.Contains("broken"));
    slow->Complete();
    Frame(3);
    EXPECT_EQ(story, "first slow end ");
}
