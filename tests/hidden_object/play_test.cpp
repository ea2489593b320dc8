/*
 * Plays levels of a started game and checks what a player gets to see: finds, misses, boosters,
 * the clock, the camera and the panels on the screen. A test enters a level, either by the usual
 * steps or with a configuration of its own, then acts by touches, button clicks or direct calls to
 * the room, and steps frames so that flights, camera moves and dialogs can take their time. The
 * static accessors look up the running level at each call, so they need an entered level and
 * follow along when the next one starts.
 */
#include "engine/animation/clip_player.h"
#include "engine/draw/screen.h"
#include "engine/input/pointer_events.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/context/scene_context.h"
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/hud/hud_dialog.h"
#include "hidden_object/hud/hud_outline.h"
#include "hidden_object/hud/tray/task_panels.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/interactive_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/rules/score.h"
#include "hidden_object/rules/time_restriction.h"
#include "support/started_game.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using Finger = engine::Touch::Phase;

// A player with two wins behind them and three of each booster, in the gatehouse.
struct Level : StartedGame {
    Level() : StartedGame("seeker") {}

    void Run(Routine routine) {
        // The routine has no owner and is run to its end. A failed assertion here leaves only this
        // function, and the test goes on.
        const RoutineHandle running = world.routines.Start(nullptr, std::move(routine));
        ASSERT_TRUE(FramesUntil([&] { return !running.IsRunning(); }));
    }
    void Enter(HOModeType mode) { Run(LevelSteps::Enter({"ho_1_gates", mode})); }
    // With rules of the test's own; as the first visit, unless the room has paid a key.
    void Enter(const std::function<void(GameConfiguration::Configuration&)>& change,
               std::function<Shared<IHiddenObjectSceneContext>()> context = {}) {
        AssetBundlesLoader::Instance()->LoadAssetBundle("ho_1_gates", false, {}, BundleLoadType::Resources);
        FramesUntil([] { return AssetBundlesLoader::Instance()->IsAssetBundleLoaded("ho_1_gates"); });
        const auto level = game->HOSelectorController()->Select(MakeShared<DefaultProvider>(1));
        GameConfiguration::Configuration step = level->helper->Configuration();
        // These defaults come before the call to change, so that a test can overrule each of them.
        step.tasks = {{HOModeType::words, 5}};
        step.timeBonus.times = {{HOModeType::words, 90}};
        step.availableItems = {};
        change(step);
        level->hoMode = HOModeType::words;
        level->helper = MakeShared<GameDataHelper>(GameConfiguration::HOConfigurations{1, {step}}, 0);
        if (context) level->sceneContext = context;
        HOEnter().StartHO(level);
        Frame(3);
        // Ends also where a failed entry leads, in the garden. Room() dereferences the controller,
        // so the level must be known to run before it is asked.
        FramesUntil([this] { return IsIn("GardenScene") || (HOEnter().IsLevelRunning() && Room().Enabled()); });
    }
    void GoHome() { Run(LevelSteps::GoHome()); }

    static IHiddenObjectController& Room() { return *HOEnter().HiddenObjectController; }
    static IHiddenObjectProgressData& Task() { return *Room().Progress(); }
    // Needs a context that offers a RestrictionController, because the result of the cast is used
    // at once.
    static TimeRestrictionController& LevelClock() {
        return *HOEnter()
                    .SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>()
                    ->RestrictionController;
    }
    static engine::Camera& View() { return *CameraManager::Instance()->MainCamera(); }
    static void Press(BoosterType type) { IGameHudView::Current()->GetBoosterView(type)->GetButton()->Click(); }
    void Touch(int finger, Finger phase, Vector2 at) { engine::Input::FeedTouch(finger, phase, at); }
    // Press and release each get a frame of their own, so a tap takes two.
    void Tap(Vector2 at) {
        Touch(1, Finger::Began, at);
        Frame();
        Touch(1, Finger::Ended, at);
        Frame();
    }
    // On the screen, after the view was moved to it.
    Vector2 Reach(const SceneObject& object) {
        CameraManager::Instance()->SetMove(object.Position());
        // Waits for the camera to arrive, or the returned place would no longer match the screen.
        FramesUntil([] { return !CameraManager::Instance()->HintInput(); });
        return LevelScene::OnScreen(object);
    }
    // Counts for the level now running. Called twice in one level it would count each miss twice.
    int& CountMisses() {
        HOEnter().SceneContextReadyData->MissClickController->OnMissClicked.Add(
            [this](const MissClickedData&) { ++misses; });
        return misses;
    }
    int misses = 0;
};

} // namespace

TEST_F(Level, AFindIsAnsweredInItsFrameAndTheWinWaitsForTheLastLanding) {
    // The unknown name is passed over and the task consists of the other two.
    Enter([](auto& step) { step.startItems = {"guitar", "no such thing", "teapot"}; });
    ASSERT_THAT(Task().GetAllItems(), ElementsAre("guitar", "teapot"));
    std::vector<std::string> heard;
    Room().OnItemFound.Add([&](std::string id) { heard.push_back("found " + id); });
    Room().OnItemCollectFinish.Add([&](std::string id) { heard.push_back("landed " + id); });
    Room().OnHiddenObjectCompleted.Add([&](HiddenObjectResult) { heard.push_back("won"); });

    Tap(Reach(*Task().GetHiddenObject("teapot")->GetScenelet()));
    EXPECT_THAT(heard, ElementsAre("found teapot"));
    Room().CollectHiddenObject("guitar");
    Room().CollectHiddenObject("guitar");
    // Taken right after the last find, because the clock stops there and not only at the win.
    const float left = LevelClock().ActiveTime();
    Frame(30);
    // The win is told as the last thing lands, just ahead of that landing's own notice.
    EXPECT_THAT(heard, ElementsAre("found teapot", "found guitar", "landed teapot", "won", "landed guitar"));
    EXPECT_EQ(LevelClock().ActiveTime(), left);
    EXPECT_FALSE(HOEnter().IsLevelRunning());
}

TEST_F(Level, IsWonOnceAlsoByWhoeverIsCalledAwayWhileTheLastThingFlies) {
    Enter([](auto& step) { step.startItems = {"guitar", "teapot"}; });
    const int wins = HOEnter().GlobalSuccessfulEnterenceCount(), inARow = Save()->Progress()->trueStreak;
    const int coins = Save()->Progress()->Coins();
    for (const std::string id : {"guitar", "teapot"}) Room().CollectHiddenObject(id);
    int paid = 0;
    // The first pause comes while the last thing still flies, the second long after. The coins are
    // read before the game resumes, so the win has to be booked by the pause itself, and the
    // second round shows that it isn't booked again.
    for (int call = 0; call < 2; ++call) {
        world.Pause(true);
        paid = Save()->Progress()->Coins() - coins;
        EXPECT_GT(paid, 0);
        world.Pause(false);
        Frame(60);
    }
    EXPECT_EQ(Save()->Progress()->Coins() - coins, paid);
    EXPECT_EQ(HOEnter().GlobalSuccessfulEnterenceCount(), wins + 1);
    EXPECT_EQ(Save()->Progress()->trueStreak, inARow + 1);
    EXPECT_TRUE(Windows()->IsOpened("EndLevelDialog"));
    // The end dialog must not be joined by the one a pause usually opens.
    EXPECT_FALSE(Windows()->IsOpened(UIConstants::DIALOG_PAUSE));
}

TEST_F(Level, OnlyATapOnTheRoomThatFindsNothingIsAMiss) {
    Enter([](auto& step) {
        // Nine things, more than are named at a time, so that one can be wanted but not yet named
        // at the end.
        step.startItems = {"teapot", "guitar", "backpack",   "top-hat",   "drum",
                           "bucket", "broom",  "binoculars", "basketball"};
    });
    CountMisses();
    Tap({640, 50}); // the tray
    const Ref<InteractiveObjectMB> door = world.FindFirst<InteractiveObjectMB>();
    Tap(Reach(*door->Object().Find("Closed_item")));
    EXPECT_EQ(door->state, InteractiveObjectMB::State::open);
    const Ref<SceneObject> lids = world.FindFirst<PurringCat>()->Object().Find("marmalade_lids");
    Tap(Reach(*lids));
    // A low clip time means that the tap has just started the blink from its beginning.
    EXPECT_LT(lids->Get<engine::ClipPlayer>()->Time(), 0.2f) << "she blinks";

    Touch(1, Finger::Began, {640, 200}); // the thumb of a pinch rests
    Frame();
    Touch(2, Finger::Began, {700, 300});
    Frame();
    Touch(2, Finger::Ended, {700, 300});
    Frame();
    Touch(1, Finger::Ended, {640, 200});
    Frame();
    Touch(1, Finger::Began, {640, 200}); // a look to the side
    // There and back again: the finger is lifted where it came down, so the distance between both
    // says nothing about the drag.
    for (const float x : {700.f, 640.f}) {
        Frame();
        Touch(1, Finger::Moved, {x, 200});
    }
    Frame();
    Touch(1, Finger::Ended, {640, 200});
    Frame();
    Tap({640, 200}); // holds the gliding room
    EXPECT_EQ(misses, 0);
    Touch(1, Finger::Began, {640, 200}); // a push upwards, where there is no more room
    Frame();
    Touch(1, Finger::Moved, {640, 300});
    Frame();
    Touch(1, Finger::Ended, {640, 300});
    Frame(2);
    // The push could not move the room, so nothing glides and this tap counts.
    Tap({640, 200});
    EXPECT_EQ(std::exchange(misses, 0), 1);

    std::string last;
    for (const std::string id :
         {"teapot", "guitar", "backpack", "top-hat", "drum", "bucket", "broom", "binoculars", "basketball"})
        if (const auto thing = Task().GetHiddenObject(id)) {
            // Only the last one found in the room stays touchable, so no other thing on the list
            // can catch the tap meant for it.
            if (!last.empty()) Task().GetHiddenObject(last)->DisableInteract();
            last = id;
        }
    Tap(Reach(*Task().GetHiddenObject(last)->GetScenelet())); // wanted, but not named yet
    EXPECT_EQ(misses, 1);
    Room().Enable(false);
    Tap({640, 200});
    EXPECT_EQ(misses, 1);
}

TEST_F(Level, TappingAFindTwiceIsNoMiss) {
    Enter([](auto& step) { step.startItems = {"teapot", "guitar"}; });
    CountMisses();
    const Vector2 place = Reach(*Task().GetHiddenObject("teapot")->GetScenelet());
    Tap(place);
    // The teapot is still flying, and the tap meant for it is forgiven; after 60 frames the same
    // spot is plain room.
    Tap(place);
    EXPECT_EQ(misses, 0);
    Frame(60);
    Tap(place);
    EXPECT_EQ(misses, 1);
}

TEST_F(Level, DrummingCostsMoreAndMore) {
    Enter(HOModeType::words);
    std::vector<float> costs;
    HOEnter().SceneContextReadyData->MissClickController->OnMissClicked.Add(
        [&](const MissClickedData& miss) { costs.push_back(miss.Penalty); });
    Run(LevelSteps::Miss(7));
    // The first three are free, the next three cost 3 seconds each and the seventh 5.
    EXPECT_THAT(costs, ElementsAre(0, 0, 0, 3, 3, 3, 5));
}

TEST_F(Level, AShareOfTheLastTaskComesAgainAndItsRestStaysOut) {
    const auto room = HOEnter().GetStandardHOEnterData(1);
    // Without a key the room would be entered as on a first visit.
    room->keysEarnedCount = 1;
    room->attempt = 1000; // that late no layout says what it doesn't ask for
    Enter([](auto& step) { step.tasks = {{HOModeType::words, 12}}; });
    const std::vector<std::string> last = Task().GetAllItems();
    // Leaving closes the first task, so that the next entry can take it as the last one.
    HOEnter().ProcessLeave();
    Enter([](auto& step) {
        // Half of the new five comes from the last task: 2.5 is cut to the 2 counted below.
        step.newTaskItems = 50;
        step.sceneItems = 30;
    });
    const auto task = Task().GetAllItems();
    ASSERT_EQ(task.size(), 5u);
    const auto isLookAlike = [](const std::string& id) { // which may come all the same
        const auto& things = HOEnter().SceneContextReadyData->Configurations->SceneConfig->GetObjects();
        const auto thing = std::ranges::find(things, id, &HOItemConfigNoSprite::hoObjectId);
        const std::string& shown = Room().GetHiddenObject(id)->GetHiddenObject()->GetItemSprite()->Name();
        return std::ranges::any_of(thing->positionConfig, [&](const PositionConfigNoSprite& place) {
            return place.isLookAlike && place.itemImage.spriteName == shown;
        });
    };
    int again = 0;
    for (const std::string& id : last) {
        const bool wanted = std::ranges::count(task, id) > 0;
        again += wanted;
        // The order matters: isLookAlike reads the object in the room, so its absence is ruled out
        // first.
        EXPECT_TRUE(wanted || !Room().GetHiddenObject(id) || isLookAlike(id)) << id;
    }
    EXPECT_EQ(again, 2);
    EXPECT_EQ(world.FindAll<HiddenObjectMB>().size(), 30u);
}

TEST_F(Level, NothingIsAskedForThatTheLastTwoAskedFor) {
    HOEnter().GetStandardHOEnterData(1)->keysEarnedCount = 1;
    std::vector<std::string> asked;
    for (int i = 0; i < 3; ++i) {
        Enter([](auto& step) {
            step.tasks = {{HOModeType::words, 10}};
            step.sceneItems = 45;
        });
        const std::vector<std::string> task = Task().GetAllItems();
        ASSERT_EQ(task.size(), 10u);
        // asked grows by ten with each round, so the third task is held against both earlier ones.
        for (const std::string& id : task) EXPECT_THAT(asked, testing::Not(testing::Contains(id)));
        asked.insert(asked.end(), task.begin(), task.end());
        HOEnter().ProcessLeave();
    }
}

TEST_F(Level, NothingIsAskedForThatASideButtonCovers) {
    HOEnter().GetStandardHOEnterData(1)->keysEarnedCount = 1;
    Enter([](auto& step) {
        step.tasks = {{HOModeType::words, 30}};
        step.sceneItems = 45;
    });
    ASSERT_EQ(Task().GetItemsCount(), 30);
    for (const std::string& id : Task().GetAllItems()) {
        const Vector2 at = LevelScene::OnScreen(*Task().GetHiddenObject(id)->GetScenelet());
        // A thing beyond the left or right edge is left out, since no button covers it until the
        // view moves there.
        const bool isSeen = at.x > 0 && at.x < float(engine::Screen::Width());
        EXPECT_FALSE(isSeen && LevelScene::IsBesideSideButtons(at)) << id;
    }
}

TEST_F(Level, OneThatCannotBeBuiltLeadsHomeAndCostsNothing) {
    // Either fault makes the level impossible: the first leaves no thing to look for, the second
    // no time for the mode.
    const std::function<void(GameConfiguration::Configuration&)> faults[] = {
        [](auto& step) { step.startItems = {"no such thing"}; },
        [](auto& step) { step.timeBonus.times = {}; },
    };
    for (const auto& fault : faults) {
        const int energy = progress->hearts;
        engine::ExpectedErrors errors;
        Enter(fault);
        EXPECT_TRUE(errors.Contains("can't be built"));
        EXPECT_TRUE(IsIn("GardenScene"));
        EXPECT_EQ(progress->hearts, energy);
        Frame(10);
        EXPECT_TRUE(Windows()->GetWindow("RoomShutDialog")->IsOpened());
        Windows()->AutoCloseAllWindow();
        Frame(10);
    }
}

TEST_F(Level, WhereOneIsAskedForAtATimeTheNextStandsThereAtOnce) {
    Enter(HOModeType::singleItem);
    const std::vector<std::string> all = Task().GetAllItems();
    for (const std::string& id : all) {
        ASSERT_THAT(Task().GetAvailableItems(), ElementsAre(id));
        // No frame has passed since the last find, so the panel must already have a place for the
        // next thing.
        EXPECT_TRUE(IGameHudView::Current()->PanelView()->GetItemPosition(id));
        Room().CollectHiddenObject(id);
    }
    EXPECT_TRUE(Task().IsComplete());
    EXPECT_TRUE(FramesUntil([] { return !HOEnter().IsLevelRunning(); }));
}

TEST_F(Level, OneOfThreeEndsTheRoundAndTheClockWaitsForTheNext) {
    Enter(HOModeType::threeItems);
    const std::vector<std::string> round = Task().GetAvailableItems();
    std::vector<std::string> found;
    Room().OnItemFound.Add([&](std::string id) { found.push_back(id); });
    Frame(50);
    Room().CollectHiddenObject(round[1]);
    // The two others go first and the collected one is told last, but only that one counts and
    // scores.
    EXPECT_THAT(found, ElementsAre(round[0], round[2], round[1]));
    EXPECT_EQ(HOEnter().GetFinishData()->CollectedItemsCount, 1);
    EXPECT_EQ(HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextScoreController>()->ScoreController->Score(),
              100);

    Press(BoosterType::Magnet);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), 3); // there is nothing to fetch between rounds
    Frame(15);
    // Between rounds the clock stands above its full time; after 25 more frames the next round is
    // on and it has run below it.
    EXPECT_GT(LevelClock().ActiveTime(), LevelClock().TotalTime());
    Frame(25);
    EXPECT_EQ(Task().GetAvailableItems().size(), 3u);
    EXPECT_LT(LevelClock().ActiveTime(), LevelClock().TotalTime());

    Press(BoosterType::Clock);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Clock), 3) << "it would only fill up what is nearly full";
    Frame(60);
    Press(BoosterType::Clock);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Clock), 2);
    EXPECT_GE(LevelClock().ActiveTime(), LevelClock().TotalTime());
}

TEST_F(Level, OneBoosterWorksAtATimeButForTheClockAndTheRadarEnds) {
    Enter(HOModeType::words);
    const float before = LevelClock().ActiveTime();
    Press(BoosterType::Radar);
    Press(BoosterType::Clock);
    Press(BoosterType::Magnet);
    // No frame lies between, so the 45 seconds come from the booster alone, while the magnet is
    // refused because the radar still works.
    EXPECT_EQ(LevelClock().ActiveTime(), before + 45);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), 3);

    const Ref<SceneObject> mark = Task().GetHiddenObject(Task().GetAvailableItems()[0])->GetScenelet()->Find("mark");
    EXPECT_TRUE(FramesUntil([&] { return mark->IsActive(); }));
    Frame(90);
    Press(BoosterType::Magnet);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), 2);
    EXPECT_EQ(Task().GetCollectedItemsCount(), 3);
}

TEST_F(Level, TheRadarPointsAlsoAtWhatLiesBesideTheView) {
    // An upright screen shows less of the room's width, so there is something beside the view.
    engine::Screen::Resize(720, 1280);
    Enter(HOModeType::words);
    const Shared<IHiddenObject> item = Task().GetHiddenObject(Task().GetAvailableItems()[0]);
    const SceneObject &thing = *item->GetScenelet(), &ring = *thing.Find("mark");
    const auto across = [&](const SceneObject& object) { return View().WorldToViewport(object.Position()).x; };
    for (const float x : {-12.f, 12.f}) {
        item->GetScenelet()->SetPosition({x, 7, 0});
        item->RadarHint();
        Frame(3);
        // In the viewport 0 is the left edge and 1 the right one, where the ring stays for a thing
        // further out.
        EXPECT_NEAR(across(ring), x < 0 ? 0 : 1, 0.01f);
        Reach(thing);
        item->RadarHint();
        Frame(3);
        EXPECT_NEAR((ring.Position() - thing.Position()).Length(), 0, 0.01f);
    }
}

TEST_F(Level, NothingIsSpentOnALookAtTheRoomWhenTimeIsUp) {
    Enter(HOModeType::words);
    LevelClock().RemoveTime(LevelClock().ActiveTime());
    Frame();
    for (const BoosterType type : {BoosterType::Radar, BoosterType::FlashLight, BoosterType::Magnet}) Press(type);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Radar), 3);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::FlashLight), 3);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Magnet), 2); // it still fetches something
}

TEST_F(Level, TheLanternFillsUpOnlyAfterItsThingIsFoundAndWhileTheLevelRuns) {
    engine::Screen::Resize(720, 1280);
    Enter(HOModeType::words);
    const auto lantern =
        IGameHudView::Current()->GetBoosterView(BoosterType::FreeFlashLight).As<FreeFlashLightBoosterView>();
    // Enough time for the many frames below; the level must not end meanwhile.
    LevelClock().AddTime(500);
    Press(BoosterType::FreeFlashLight);
    Frame(320);
    EXPECT_FALSE(lantern->IsReady());
    const SceneObject& lit = *Room().HintItem->GetScenelet();
    // Goes to the side away from the thing, so that it is out of view.
    CameraManager::Instance()->SetMove({lit.Position().x > 0 ? -20.f : 20.f, 0, 0});
    FramesUntil([] { return !CameraManager::Instance()->HintInput(); });
    ASSERT_FALSE(View().Sees(lit.Position(), 0));
    Press(BoosterType::FreeFlashLight); // leads back to it
    FramesUntil([] { return !CameraManager::Instance()->HintInput(); });
    EXPECT_TRUE(View().Sees(lit.Position(), 0));
    Room().CollectHiddenObject(Room().HintItem->ID());
    Frame(200);
    // The first 200 frames fill the lantern, the 200 with the room disabled don't count, and 110
    // more complete it. If the disabled ones counted, it would be ready after 400.
    Room().Enable(false);
    Frame(200);
    EXPECT_FALSE(lantern->IsReady());
    Room().Enable(true);
    Frame(110);
    EXPECT_TRUE(lantern->IsReady());
}

TEST_F(Level, TimeInTheBackgroundIsNotTakenOffTheClock) {
    Enter(HOModeType::words);
    const float before = LevelClock().ActiveTime();
    world.Pause(true);
    Clock::Advance(600);
    world.Pause(false);
    Frame(5);
    Windows()->GetWindow(UIConstants::DIALOG_PAUSE)->Close();
    Frame(10);
    EXPECT_TRUE(Room().Enabled());
    // About a second passes in the frames around the dialog; the 600 seconds spent away are not
    // among them.
    EXPECT_NEAR(LevelClock().ActiveTime(), before - 1, 0.2);
}

TEST_F(Level, TheRoomStaysUnderTheFingersAndFillsEveryScreen) {
    Enter(HOModeType::words);
    const auto under = [](Vector2 at) { return View().ScreenToWorld(at).XY(); };
    // The midpoint between both fingers, 500 and 700. They part evenly to 450 and 750, so the same
    // spot of the room must stay below it while the view comes closer.
    const Vector2 held = under({600, 300});
    Touch(1, Finger::Began, {500, 300});
    Touch(2, Finger::Began, {700, 300});
    Frame();
    Touch(1, Finger::Moved, {450, 300});
    Touch(2, Finger::Moved, {750, 300});
    Frame();
    Touch(2, Finger::Ended, {750, 300});
    Frame();
    EXPECT_LT(View().size, 8);
    EXPECT_NEAR((under({600, 300}) - held).Length(), 0, 0.01);
    // The remaining finger moves by 30 and 20, and the held spot goes with it to 630, 320. Lifting
    // the other one must not make the room jump.
    Touch(1, Finger::Moved, {480, 320});
    Frame();
    EXPECT_NEAR((under({630, 320}) - held).Length(), 0, 0.01);

    Touch(1, Finger::Moved, {9000, 9000});
    for (const Vector2 screen : {Vector2{1280, 720}, {1024, 768}, {3000, 720}}) {
        engine::Screen::Resize(int(screen.x), int(screen.y));
        // The limits depend on the shape of the screen and are worked out anew after each change
        // of it.
        CameraManager::Instance()->UpdateCameraRestrictions();
        Frame(2);
        const Rect room{-19.21f, -8.21f, 38.42f, 16.42f};
        // Two opposite corners inside the room mean that the whole screen is filled.
        EXPECT_TRUE(room.Contains(under({0, 0})) && room.Contains(under(screen))) << screen.x;
    }
}

TEST_F(Level, AMissingThingIsFoundInEitherPictureOfTheDifferenceMode) {
    Enter(HOModeType::difference);
    const auto items = Task().GetAllItems();
    const auto onTheLeft = std::ranges::find_if(
        items, [&](auto& name) { return Task().GetHiddenObject(name)->GetLayer() == LevelScene::LeftLayer; });
    ASSERT_NE(onTheLeft, items.end());
    // 640 is half the screen's width and leads to the same place in the other picture.
    Tap(Reach(*Task().GetHiddenObject(*onTheLeft)->GetScenelet()) + Vector2{640, 0});
    EXPECT_EQ(Task().GetCollectedItemsCount(), 1);
}

TEST_F(Level, TheOtherKindsTellWhatTheyHave) {
    // This kind keeps no score, the next one has no clock: the first reports 0 points, the second
    // 0 seconds left and doesn't spend the clock booster.
    Enter([](auto&) {}, [] { return MakeShared<HiddenObjectSceneContext>(); });
    Run(LevelSteps::Find(1));
    EXPECT_EQ(HOEnter().GetFinishData()->ScoresEarned, 0);
    EXPECT_GT(HOEnter().GetFinishData()->LeftTime, 80);
    GoHome();

    Enter([](auto&) {}, [] { return MakeShared<HiddenObjectSceneContextNoTime>(); });
    Run(LevelSteps::Find(1));
    Press(BoosterType::Clock);
    EXPECT_EQ(game->GetBoosterCount(BoosterType::Clock), 3);
    EXPECT_GE(HOEnter().GetFinishData()->ScoresEarned, 100);
    EXPECT_EQ(HOEnter().GetFinishData()->LeftTime, 0);

    // Held on to so that its opening and its closing can both be seen; it closes by itself and the
    // level goes on.
    const Ref<BaseDialog> coolDown = Windows()->GetWindow(UIConstants::DIALOG_COOLDOWN_HO);
    int& missed = CountMisses();
    Frame(60); // the room glides on after it was dragged
    Run(LevelSteps::Miss(7));
    EXPECT_EQ(missed, 7);
    EXPECT_TRUE(coolDown->IsOpened());
    EXPECT_TRUE(FramesUntil([&] { return coolDown->IsClosed(); }));
    Run(LevelSteps::Find(1));
}

TEST_F(Level, ItsHudKeepsToTheOutlineThatRoomsAreCookedFor) {
    Enter(HOModeType::words);
    for (const HudOutline::Screen& screen : HudOutline::Screens) {
        engine::Screen::Resize(screen.width, screen.height);
        Frame(4);
        int covered = 0;
        for (int y = 2; y < screen.height; y += 8)
            for (int x = 2; x < screen.width; x += 8) {
                // Pointers count y from below, the outline from above, hence height - y.
                if (!engine::Pointers::IsOverInterface({float(x), float(screen.height - y)})) continue;
                ++covered;
                const auto holds = [&](const HudOutline::Part& p) {
                    return x >= p.x && y >= p.y && x <= p.x + p.width && y <= p.y + p.height;
                };
                ASSERT_TRUE(std::ranges::any_of(HudOutline::On(screen), holds)) << screen.name << ": " << x << "," << y;
            }
        // Guards against passing for want of a HUD: every point counted stands for 8 by 8 pixels.
        EXPECT_GT(covered, 1500) << screen.name;
    }
}

TEST_F(Level, ItsHudLeavesComparedPicturesFree) {
    constexpr int Shadow = 8; // of the combo's ring
    Enter(HOModeType::difference);
    for (const HudOutline::Screen& screen : HudOutline::Screens) {
        engine::Screen::Resize(screen.width, screen.height);
        Frame(4);
        // The free band runs from the upper part, with the shadow added, to the lower part.
        const auto [above, below] = HudOutline::OnFrame(screen);
        for (int y = above.height + Shadow; y < below.y; y += 8)
            for (int x = 2; x < screen.width; x += 8)
                ASSERT_FALSE(engine::Pointers::IsOverInterface({float(x), float(screen.height - y)}))
                    << screen.name << ": " << x << "," << y;
    }
}

TEST_F(Level, NothingOfItOutlivesTheNext) {
    Enter(HOModeType::words);
    Press(BoosterType::FlashLight);
    // The level is left with a light switched on and a thing still flying, which is when something
    // could be left behind.
    Room().CollectHiddenObject(Task().GetAvailableItems()[0]);
    // These references don't keep their objects alive and turn empty once those are gone.
    const Ref<IHiddenObjectController> first = HOEnter().HiddenObjectController;
    const Ref<TimeRestrictionController> clock = &LevelClock();
    GoHome();
    Enter(HOModeType::reverse);
    EXPECT_FALSE(first);
    EXPECT_FALSE(clock);
    Run(LevelSteps::Find(-1));
}
