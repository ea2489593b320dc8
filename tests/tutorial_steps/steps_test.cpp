/*
 * Teaches small lessons written as JSON, and a few shipped ones, on a board and in a hidden object
 * room. Teach turns the text of the steps into a mechanic and starts it under the key "Test",
 * after which the tests follow it, stop it or leave it alone. What they compare is the saved mark
 * of the lesson, the moves and the clock of the level, and the locks on slots, windows and input.
 * Tests that run several lessons call Forget between them, because a lesson that was shown doesn't
 * start a second time.
 */
#include "engine/draw/screen.h"
#include "engine/formats/records.h"
#include "events/special_events/event_task_logics.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "match3/hud/booster_buttons.h"
#include "match3/powerups/bomb_rocket.h"
#include "tutorial/steps/room/hidden_object_fue_controllers.h"
#include "tutorial/steps/stall/stall_step.h"
#include "tutorial/steps/step_window.h"
#include "tutorial_steps/level_lessons.h"

namespace {

// Starts from the save of the "regular" player, who has already seen the shipped lessons. The key
// "Test" isn't one of those, so Teach can use it without a Forget the first time.
struct Lessons : LevelLessons {
    Lessons() : LevelLessons("regular") {}

    // The text is one step or several with commas between them, as it becomes the inside of the
    // "actions" array. The result is that of StartTutor: false while another lesson runs or when
    // "Test" already counts as shown.
    bool Teach(const std::string& steps) {
        const auto& mechanic = mechanics.emplace_back(MakeShared<FUEMechanic>());
        engine::FromJson(R"({"actions": [)" + steps + "]}", *mechanic, engine::RecordStyle::Content);
        return Session()->Object().Add<Tutor>()->StartTutor("Test", mechanic.get());
    }
    // Where the shipped one has none.
    static void PutBoostersOnHud() {
        // A test may call this once for each step it tries, so buttons that are already there are
        // kept and no second panel is made.
        if (Hud()->HammerBoosterButton) return;
        const auto panel = engine::Layout::Read(R"(<layout>
            <Object name="boosters" size="200,100" with="RectTransform UITweenMoveAnimation">
                <Button name="hammer" size="90" at="-50,0" with="UIBoosterButton HammerBoosterButton"/>
                <Button name="swap" size="90" at="50,0" with="UIBoosterButton SwapBoosterButton"/>
            </Object></layout>)",
                                                "test")
                               ->Make(&Hud()->Object());
        // The HUD is given the new buttons by hand, since they are made after the HUD itself and
        // the steps about boosters look for them there.
        Hud()->HammerBoosterButton = panel->Find("hammer")->Get<BoosterButton>();
        Hud()->SwapBoosterButton = panel->Find("swap")->Get<BoosterButton>();
    }
    // StartTutor gets a bare pointer, so the mechanics are held here until the test is over.
    // Growing the vector moves the shared pointers but not the mechanics they point to.
    std::vector<Shared<FUEMechanic>> mechanics;
};

// A step that shows something and goes away by itself after two seconds, without a gesture.
const std::string look = R"({"class": "FUEMovesCountAction", "condition": {"time": 2}})";

TEST_F(Lessons, TheTestsPlayersHaveSeenThemAll) {
    for (const char* player : {"settled", "regular", "veteran"}) {
        const std::string save = *engine::Files::Read(SOURCE_DIR "/tests/players/" + std::string(player) + ".json");
        // The key is searched with its quotes, so that a longer key which merely contains it
        // doesn't count as a match.
        for (const auto& item : All()) EXPECT_NE(save.find('"' + item->key + '"'), save.npos) << item->key;
    }
}

TEST_F(Lessons, OneComesOnceAndAloneAndOnlyCountsIfItShowedSomething) {
    EnterStall(1);
    // Level 1 has nothing for these two steps to show, so the lesson runs out within a second. It
    // leaves no mark, which is why the next Teach with the same key succeeds.
    ASSERT_TRUE(Teach(R"({"class": "FUEShowItemsStoneAction"}, {"class": "FUERakeBoosterAction"})"));
    EXPECT_TRUE(Comes([] { return !IsTutorialRunning(); }, 1));
    ASSERT_TRUE(Teach(look));
    // Refused because the first one is still running. The refusal at the end of the test has
    // another reason: by then the lesson has been shown and counts.
    EXPECT_FALSE(Teach(look));
    // The two waits enclose the two seconds of the step: it still runs after 1.5 and is over by
    // 2.5.
    EXPECT_FALSE(Comes([] { return !IsTutorialRunning(); }, 1.5f));
    EXPECT_TRUE(Comes([] { return !IsTutorialRunning(); }, 1));
    EXPECT_FALSE(Teach(look));
}

TEST_F(Lessons, OnlyTheSwapThatIsShownCanBeMade) {
    EnterStall(1);
    Teach(R"({"class": "FUEMatchSlotsAction"})");
    ASSERT_TRUE(Comes([] { return bool(TutorialWish()); }));
    const int changes = Session()->changes, moves = Session()->MovesCount();
    const Gesture wish = *TutorialWish();
    // Swapping the coordinates of a straight step turns it by a right angle: a way of (80, 0)
    // gives an across of (0, 80).
    const Vector2 way = wish.to - wish.from, across{way.y, way.x};
    // The three wrong swaps are the right chip moved sideways, its neighbour on the other side
    // moved into its place, and the pair of slots that lies next to the shown pair.
    for (const Gesture wrong : {Gesture{wish.from, wish.from + across}, Gesture{wish.from - across, wish.from},
                                Gesture{wish.to + across, wish.from + across}})
        Do(MakeGesture(wrong));
    // Wrong swaps must not even be tried on the board. The right one afterwards costs exactly one
    // move, which shows that the wrong ones cost none.
    EXPECT_EQ(Session()->changes, changes);
    EXPECT_TRUE(Follow());
    EXPECT_EQ(Session()->MovesCount(), moves - 1);
}

TEST_F(Lessons, AnotherFruitThatDoesAsWellIsTakenToo) {
    using namespace Match3Engine;
    FUESlotStepData shown;
    Ref<Match3Engine::Slot> other;
    // Each seed deals another board, and the search ends with the first one where a slot beside
    // the near slot isn't lit. If seeds 1 to 19 give none, the assertion after the loop fails.
    for (int seed = 1; !other && seed < 20; ++seed) { // until it isn't shown at the board's edge
        engine::Random::Seed(seed);
        EnterStall(1);
        ASSERT_TRUE(shown.Aim());
        // Looks around the slot into which the shown fruit is to be moved. If several neighbours
        // are unlit, the last one found is taken.
        for (const Side side : Utils::straightSides)
            if (const Ref<Match3Engine::Slot> beside = shown.near->Near(side);
                beside && !std::ranges::count(shown.lit, beside))
                other = beside;
    }
    ASSERT_TRUE(other);
    // The neighbour gets the same fruit as the shown one, so moving it into the near slot
    // completes the same match from another side.
    Board()->ReplaceChip(*other, shown.center->GetChip()->GetMechSettingsName());
    Teach(R"({"class": "FUEMatchSlotsAction"})");
    ASSERT_TRUE(Comes([] { return bool(TutorialWish()); }));
    const int moves = Session()->MovesCount();
    // Makes the swap that the lesson didn't point at. It has to end the lesson and to cost one
    // move like the shown one.
    Do(MakeGesture({StallTargets::Middle(*other), StallTargets::Middle(*shown.near)}));
    EXPECT_TRUE(Comes([] { return !IsTutorialRunning(); }));
    EXPECT_EQ(Session()->MovesCount(), moves - 1);
}

TEST_F(Lessons, EveryStepAtTheStallGivesTheBoardBackWhetherStoppedOrFollowed) {
    for (
        const char* step : {
            R"({"class": "FUEMatchSlotsAction"})",
            R"({"class": "FUETapBombAction", "data": {"centerSlot": "1,1"}})",
            R"({"class": "FUEFindBombAction", "data": {"idChip": 22}})",
            R"({"class": "FUEUseEnergyAction"})",
            R"({"class": "FUEUseRakeAction", "data": {"centerSlot": "3,1"}})",
            R"({"class": "FUEUseSwapAction", "data": {"centerSlot": "3,1", "nearSlot": "3,2"}})",
            R"({"class": "FUEShowItemsChipsAction", "data": {"idChip": 22, "additionalItems": ["fue_settings/parts/mark"]}})",
            R"({"class": "FUEShowItemAtPositionAction", "data": {"slotPosition": "3,1"}})",
            R"({"class": "FUEShowItemsWithoutAdditionalItemsAction", "condition": {"tapToContinue": true}})",
            R"({"class": "FUEChargeEnergyAction", "centerSlot": "3,1"})",
            R"({"class": "FUEShowItemsShellAction", "data": {"power": 2}})",
            R"({"class": "FUEShowItemsStoneAction"})",
            R"({"class": "FUEShowItemsWallsAction", "data": {"rightWall": true}})",
            R"({"class": "FUEMatch3UIElementAction", "data": {"match3UIElementType": "X3Score"}})",
            R"({"class": "FUEBoosterPanelAction"})",
            R"({"class": "FUERakeBoosterAction"})",
            R"({"class": "FUESwapBoosterAction"})",
        }) {
        SCOPED_TRACE(step);
        // A new board for each step, so that what one step used up or changed isn't missed by the
        // next.
        EnterStall(1);
        // Puts on the board what the steps point at, as a plain deal of level 1 can't be relied on
        // to have it. The powerup, for example, goes to slot 1,1, which the step about tapping a
        // bomb names as its centre.
        Board()->AddPowerup(1, 1, 1, false);
        Board()->ReplaceChip(*Board()->GetSlot(5, 2), "Rainbow");
        Board()->SetIce(*Board()->GetSlot(0, 3)->GetChip(), 2);
        Board()->GetNewAbility(Match3Engine::Constants::STONE, *Board()->GetSlot(6, 3));
        Board()->AddNewWall(*Board()->GetSlot(4, 0), Match3Engine::Side::Right);
        PutBoostersOnHud();
        // The stopped round comes first, because it leaves the things on the board unused for the
        // round that is followed.
        for (const bool isStopped : {true, false}) {
            Teach(step);
            ASSERT_TRUE(Comes(IsShown));
            if (isStopped) Tutor::fueInProgress->StopTutor();
            // After a stop there is nothing left to follow and this is true at once. Otherwise it
            // makes the gestures of the step or waits until it goes by itself.
            EXPECT_TRUE(Follow());
            // A stopped lesson isn't marked as shown and a followed one is. The call also clears
            // the mark, without which the next Teach would be refused.
            EXPECT_EQ(Forget(), !isStopped);
            ExpectFreeBoard();
            // The swap or the powerup may have set off matches, which have to settle before the
            // next round begins.
            EXPECT_TRUE(Comes([] { return !Session()->matching.Any(); }));
        }
    }
}

TEST_F(Lessons, WhatUnseenStepsBlockStaysBlocked) {
    EnterStall(1);
    // Neither step shows anything, so the lesson ends without a gesture while its blocks remain.
    // The slot 2,1 is named twice and 40,1 isn't on the board: the list of blocked slots must
    // still hold 2,1 once and nothing else.
    Teach(R"({"class": "FUEBlockBombsAction", "lockDoubleTap": true, "bombs": ["1,1", "40,1"]},
             {"class": "FUEBlockSlotsAction", "blockedSlots": ["2,1", "2,1", "40,1"]})");
    ASSERT_TRUE(Follow());
    EXPECT_TRUE(Board()->GetSlot(1, 1)->locked);
    EXPECT_EQ(Match3Engine::BombRocket::fueBlockedSlots, std::vector{Board()->GetSlot(2, 1)});
}

TEST_F(Lessons, ANewPieceIsTaughtByTheFirstBoardThatHasIt) {
    for (const auto& [level, key] : {std::pair{6, "Grass"}, {11, "Butterfly"}, {16, "Candle"}, {61, "Wall"}}) {
        SCOPED_TRACE(key);
        // The player's save has the key marked as seen, so without this the lesson wouldn't come.
        // It isn't started by hand here: entering the level has to bring it.
        Forget(key);
        EnterStall(level - 1);
        // The level before must stay quiet for two seconds. Level 5, for example, teaches nothing
        // about "Grass", and level 6 does.
        EXPECT_FALSE(Comes(IsTutorialRunning, 2));
        EnterStall(level);
        ASSERT_TRUE(Comes(IsShown));
        EXPECT_EQ(Tutor::fueInProgress->currentFUE, key);
        EXPECT_TRUE(Follow());
    }
}

TEST_F(Lessons, EveryStepInARoomStopsTheClockAndGivesTheRoomBack) {
    // One visit serves all the steps, so each round also depends on the one before having given
    // the room back.
    Do(LevelSteps::Enter({.bundle = "ho_1_gates", .everything = true}));
    for (const char* step : {
             R"({"class": "FueCollectItemAction", "enableHOOnExit": false})",
             R"({"class": "FueCollectZoomItemAction"})",
             R"({"class": "FueZoomInAction"})",
             R"({"class": "FueScrollOneSideAction", "condition": {"comparerType": "Greater", "eitherWay": true}})",
             R"({"class": "FueZoomOutAction"})",
             R"({"class": "FueAutoZoomInAction"})",
             R"({"class": "FueScrollAction", "condition": {"tapToContinue": true}})",
             R"({"class": "FueWordsPanelAction"})",
             R"({"class": "FueUseClockBoosterAction"})",
             R"({"class": "FueUseRadarBoosterAction"})",
         })
        for (const bool isStopped : {true, false}) {
            SCOPED_TRACE(step);
            Teach(step);
            ASSERT_TRUE(Comes(IsShown));
            // Read only once the step is shown, as the clock may run until then. Three frames
            // later it must be exactly the same, while ExpectFreeRoom wants it to run again after
            // the lesson.
            const float left = TimeLeft();
            Frame(3);
            EXPECT_EQ(TimeLeft(), left);
            EXPECT_TRUE(Windows()->BlockEscapeButton.Any());
            if (isStopped) Tutor::fueInProgress->StopTutor();
            EXPECT_TRUE(Follow());
            EXPECT_EQ(Forget(), !isStopped);
            ExpectFreeRoom();
        }
}

TEST_F(Lessons, AFireflyAsksForItsLessonOnceAndWaitsForIt) {
    // Stands in for the controller of the firefly and counts how often the timers are told to
    // pause.
    struct Firefly : IVorudUruzadeFireflyController {
        void PauseTimerListeners() override { ++pauses; }
        int pauses = 0;
    } firefly;
    IFireflyView view;
    const auto candy = MakeShared<VorudUruzadeHOTaskLogic>();
    candy->FireflyView = &view;
    candy->FireflyController = &firefly;
    Do(LevelSteps::Enter({.bundle = "ho_1_gates"}));
    EventManager::AddHandler(candy);
    HiddenObjectFueControllerNoTime asker(HOEnter().HiddenObjectController,
                                          HOEnter().SceneContextReadyData->InitializationData);
    Forget("VorudUruzade");
    // The firefly shows itself twice, but only the first time may ask for the lesson and pause the
    // timers.
    view.OnShowFirefly.Raise();
    view.OnShowFirefly.Raise();
    EXPECT_EQ(firefly.pauses, 1);
    ASSERT_TRUE(Comes(IsShown));
    EXPECT_TRUE(Follow() && Forget("VorudUruzade"));
    // The handler points to the view and the controller on this stack, so it has to be taken out
    // of the EventManager before they are gone.
    EventManager::RemoveHandler(candy.get());
}

TEST_F(Lessons, AThingThatNobodyTapsIsPickedUpAndLeavingTheRoomEndsTheLesson) {
    Do(LevelSteps::Enter({.bundle = "ho_1_gates"}));
    // The first step names an object that doesn't exist and has to be passed over. The second
    // gives the player one second and then picks the thing up itself, and the third is on the
    // screen when the room is left.
    Teach(R"({"class": "PanelAction", "data": {"_targetObjectName": "nothing"}},
             {"class": "FueCollectItemAction", "condition": {"time": 1}}, {"class": "FueWordsPanelAction"})");
    // No gesture is made here, so the one collected item can only come from the step that ran out
    // of time.
    EXPECT_TRUE(Comes([] { return HOEnter().HiddenObjectController->Progress()->GetCollectedItemsCount() == 1; }));
    ASSERT_TRUE(Comes(IsShown));
    HOEnter().ProcessLeave();
    Frame(10);
    EXPECT_FALSE(IsTutorialRunning());
    EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
    EXPECT_FALSE(Windows()->GetWindow("Match3FUEDialog")->IsOpened());
}

TEST_F(Lessons, WhatOneSaysAndShowsStaysOnAScreenThatIsTurned) {
    // Begins upright, so that each round of the loop below really turns the screen: first to 1280
    // by 720, then back to 720 by 1600.
    engine::Screen::Resize(720, 1600);
    Do(LevelSteps::Enter({.bundle = "ho_1_gates"}));
    // StartTutor refuses a lesson that counts as seen, and this player has seen it.
    Forget("FirstSearch");
    const auto lesson = std::ranges::find_if(All(), [](const auto& item) { return item->key == "FirstSearch"; });
    ASSERT_TRUE(Session()->Object().Add<Tutor>()->StartTutor("FirstSearch", (*lesson)->GetFirstMechanic()));
    const auto popup = Windows()->GetWindow<Match3FUEDialog>("Match3FUEDialog");
    // Beside the list, and then beside a thing in the room.
    for (const Rect screen : {Rect{0, 0, 1280, 720}, Rect{0, 0, 720, 1600}}) {
        ASSERT_TRUE(Comes(IsShown));
        // Turned while the step is shown, so the hole in the mask and the text box have to move to
        // places on the new screen.
        engine::Screen::Resize(int(screen.width), int(screen.height));
        Frame(70);
        EXPECT_TRUE(screen.Contains(popup->mask->Hole().Center()));
        EXPECT_TRUE(screen.Contains(AreaOnScreen(popup->Object().FindBelow("centerBox"))->Center()));
        // Does what the step asks for, which brings up the next step for the second round.
        Do(MakeGesture(*TutorialWish()));
        Frame(5);
    }
    // The size belongs to the whole program and not to this test, so it is put back for those that
    // follow.
    engine::Screen::Resize(1280, 720);
}

} // namespace
