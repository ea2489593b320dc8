/*
 * Moves the started game between the garden, a second garden, a level and the buddy's place, and
 * checks what each change keeps, drops and reports. The loader's scene event and the tests' own
 * callbacks write into strings, so that order and number of calls can be compared at once. Other
 * cases make a change fail, through a scene that can't be made or a controller taken away for a
 * while, and expect the game to end up in the garden again. Resets in the middle of a change or a
 * level must leave no characters of the former session behind.
 */
#include "core/game/game_events_queue.h"
#include "core/scenes/scene_facade.h"
#include "devtools/whole_game.h"
#include "economy/lives/lives_controller.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/saves_data.h"
#include "support/started_game.h"

namespace {

// A second garden, and a level with nothing in it.
struct SceneChange : StartedGame {
    SceneChange() {
        // Both gardens are built from the same scene but go by different names, so a change
        // between them is a real one for the loader.
        world.makeScene = [](const std::string& name) -> std::unique_ptr<SceneObject> {
            if (name == "GardenScene1") return engine::MakeScene("GardenScene");
            return name == "HiddenObject" ? SceneObject::CreateTemplate(name) : engine::MakeScene(name);
        };
        loader->OnSceneChanged.Add(&note,
                                   [this](std::string from, std::string to) { changes += from + ">" + to + " "; });
    }
    // Takes the text and empties it, so each check sees only what came since the last one.
    std::string Changes() { return std::exchange(changes, {}); }
    // Waits for the "in " that its own callback adds. Take Changes() before entering a second
    // time, or the old "in " ends the wait at once.
    void EnterLevel() {
        loader->TryStartHO([this] { changes += "in "; });
        ASSERT_TRUE(FramesUntil([&] { return changes.ends_with("in "); }));
        loader->HideLoadingScreen(); // as the level does when it is ready
        Frame(20);
    }
    // The building states of this scene's save are those that the location shows.
    bool Shows(const char* scene) {
        return game->Locations()->saveData == Save()->SavesData()->GetSceneSave(scene)->lb;
    }
    // Who stands in the garden without belonging to the session.
    std::string Strangers() {
        std::string names;
        for (const Ref<BaseCharacter>& c : world.FindAll<BaseCharacter>())
            if (game->Characters()->GetCharacterByName(c->characterName) != c) names += c->characterName + " ";
        return names;
    }
    bool IsCameraOn() { return game->GetMainCamera()->MainCamera()->IsEnabled(); }
    void ComeToTheBuddy() {
        loader->LoadBuddyScene();
        ASSERT_TRUE(ComesInto("BuddyScene"));
        // Found at position 0, so the description has to begin with these words.
        EXPECT_EQ(Surroundings().find("BuddyEventHUD, pink energy"), 0u);
    }

    const Ref<SceneLoader> loader = SceneLoader::Instance();
    std::string changes;
    Watched note;
};

} // namespace

// The first request is still under way while others are made in each frame. None of their
// callbacks may run, so the story ends as "before after ".
TEST_F(SceneChange, OnlyOneAtATime) {
    std::string story;
    loader->LoadGardenScene(
        "GardenScene1", [&] { story += "before "; }, [&] { story += "after "; });
    // Neither another location nor a level gets in between, and a level that doesn't start leaves nothing behind.
    ASSERT_TRUE(FramesUntil([&] {
        // Asked first, so that no further request is made once the change has been announced;
        // returning false otherwise keeps the frames running.
        if (!changes.empty()) return true;
        loader->LoadGardenScene(
            "GardenScene", [&] { story += "second! "; }, [&] { story += "second! "; });
        loader->TryStartHO([&] { story += "level! "; });
        EXPECT_FALSE(game->isHOMode);
        return false;
    }));
    ASSERT_TRUE(ComesInto("GardenScene1"));
    EXPECT_EQ(story, "before after ");
    EXPECT_EQ(Changes(), "GardenScene>GardenScene1 ");
    EXPECT_TRUE(Shows("GardenScene1"));
    EXPECT_EQ(progress->sceneName, "GardenScene1");
}

TEST_F(SceneChange, ALevelLiesAboveTheLocation) {
    const Shared<GameEventsQueue>& events = game->GardenSceneGameEventsQueue();
    // This reference tells later whether the garden's object outlived the level.
    const Ref<SceneObject> garden = world.Find("SceneFacade");
    EnterLevel();
    EXPECT_EQ(Changes(), "GardenScene>HiddenObject in ");
    EXPECT_TRUE(game->isHOMode);
    EXPECT_TRUE(garden);
    EXPECT_FALSE(IsCameraOn());
    EXPECT_EQ(progress->sceneName, "GardenScene");

    int ran = 0;
    // Queued during the level, it has to wait there and run exactly once after the return.
    events->Enqueue(MakeShared<MakeActionGameEvent>([&] { ++ran; }, nullptr, GameEventsPriority::Normal));
    Frame(3);
    EXPECT_EQ(ran, 0) << "the location's events wait";

    EnterLevel();
    EXPECT_EQ(Changes(), "HiddenObject>HiddenObject in ");
    // The garden and one level: the second level took the place of the first instead of lying on
    // top of it.
    EXPECT_EQ(world.SceneCount(), 2);

    loader->LoadGardenScene();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Changes(), "HiddenObject>GardenScene ");
    EXPECT_FALSE(game->isHOMode);
    EXPECT_TRUE(garden) << "it was not loaded again";
    EXPECT_TRUE(IsCameraOn());
    Frame(5);
    EXPECT_EQ(ran, 1);
}

// The only scene left at the end is the new garden, so both the level and the garden below it are
// gone.
TEST_F(SceneChange, FromALevelToAnotherLocation) {
    EnterLevel();
    loader->LoadGardenScene("GardenScene1");
    ASSERT_TRUE(ComesInto("GardenScene1"));
    EXPECT_TRUE(Shows("GardenScene1"));
    EXPECT_TRUE(game->Locations()->GetBuildingByName("house"));
    EXPECT_EQ(world.SceneCount(), 1);
}

// As when the player chose the save of another device while in a level.
TEST_F(SceneChange, AnotherSessionBuildsTheLocationAnew) {
    EnterLevel();
    // The reset empties the buildings although the garden's scene still lies below the level.
    // Coming back must therefore build them again and not just uncover what is there.
    game->Reset();
    EXPECT_TRUE(game->Locations()->GetBuildings().empty());
    loader->LoadGardenScene();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_FALSE(game->Locations()->GetBuildings().empty());
    EXPECT_EQ(Strangers(), "");
}

TEST_F(SceneChange, AnotherSessionInTheSameGarden) {
    // No frame runs between the request and the reset, so the session changes while the load is
    // still under way.
    loader->LoadGardenScene();
    game->Reset();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_TRUE(game->Characters()->mainCharacter);
    EXPECT_EQ(Strangers(), "");
}

TEST_F(SceneChange, ALevelRightAfterAChangeKeepsTheLoadingScreen) {
    loader->LoadGardenScene("GardenScene1");
    ASSERT_TRUE(FramesUntil([&] { return !changes.empty(); }));
    // Asked for as soon as the change is announced. Unlike EnterLevel, nothing here calls
    // HideLoadingScreen, so the screen must still be covered after 200 frames.
    loader->TryStartHO({});
    Frame(200);
    EXPECT_EQ(loader->CurrentSceneName(), "HiddenObject");
    EXPECT_TRUE(IsCovered()) << "the level opens it when it is ready";
}

TEST_F(SceneChange, TheBuddyStaysAsItIsBelowALevel) {
    const Ref<SceneBuilder::BuddySceneFacade> facade =
        SceneObject::Create("buddy")->Add<SceneBuilder::BuddySceneFacade>();
    EXPECT_TRUE(facade->Enter());
    EnterLevel();
    // Enter succeeded a moment ago, and the level above is what makes it refuse now.
    EXPECT_FALSE(facade->Enter());
}

TEST_F(SceneChange, AFailedWayHomeFromTheBuddyEndsAtHome) {
    const std::string usual = Surroundings();
    engine::ExpectedErrors errors;
    ComeToTheBuddy();
    // The way home fails because there is no such scene, and the loader falls back to the garden.
    loader->LoadGardenScene("Nowhere");
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Surroundings(), usual);

    // The garden fails at first; meanwhile nobody pays with the buddy's energy.
    ComeToTheBuddy();
    Shared<LocationController> locations;
    // The first callback runs before the change, as "before " shows in OnlyOneAtATime. Without the
    // locations the load fails and a dialog comes up.
    loader->LoadGardenScene({}, [&] {
        locations = game->Locations();
        game->Locations = nullptr;
    });
    ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
    // While the dialog waits, the sprite is already that of the standard lives.
    EXPECT_EQ(LivesController::Instance()->GetLoseLifeSprite(),
              LivesController::Instance()->GetLoseLifeSprite<StandardLives>());
    // Put back before the dialog's first button is pressed, so that the new attempt can succeed.
    game->Locations = locations;
    world.FindFirst<NativeDialog>()->OnFirst();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Surroundings(), usual);
}

TEST_F(SceneChange, ABuddyWhoseSceneIsMissingIsNotVisited) {
    const std::string usual = Surroundings();
    engine::ExpectedErrors errors;
    const auto make = world.makeScene;
    // The former function is captured by value. Calling world.makeScene from in here would call
    // this same function without end.
    world.makeScene = [make](const std::string& name) { return name == "BuddyScene" ? nullptr : make(name); };
    loader->LoadBuddyScene();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Surroundings(), usual);
    EXPECT_EQ(progress->sceneName, "GardenScene");
}

TEST_F(SceneChange, ALocationThatIsMissingLeadsBack) {
    engine::ExpectedErrors errors;
    loader->LoadGardenScene("Nowhere");
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_TRUE(errors.Contains("there is no scene Nowhere"));
    EXPECT_EQ(progress->sceneName, "GardenScene");
    EXPECT_TRUE(IsCameraOn());
}

TEST_F(SceneChange, AReturnThatIsTriedAgainIsStillOneFromALevel) {
    EnterLevel();
    // Drops the note of entering the level, so that only the return is compared below.
    Changes();
    engine::ExpectedErrors errors;
    Shared<LocationController> locations;
    loader->LoadGardenScene({}, [&] {
        locations = game->Locations();
        game->Locations = nullptr;
    });
    ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
    game->Locations = locations;
    world.FindFirst<NativeDialog>()->OnFirst();
    ASSERT_TRUE(ComesInto("GardenScene"));
    // One entry, still counted from the level: neither the failed attempt nor the second one adds
    // a change of its own.
    EXPECT_EQ(Changes(), "HiddenObject>GardenScene ");
}

TEST_F(StartedGame, AUnitThatFailsInAFrameDoesntStopTheOthers) {
    // Throws in each update. The event queued below must run all the same, so one unit's exception
    // may not end the frame for the others.
    struct Failing : Watched, IGameUnit, IUpdateableUnit {
        void OnGameStart() override {}
        void OnGameReset() override {}
        void OnGameEvent(const GameEventArgs&) override {}
        void Update() override { throw std::runtime_error("stumbled"); }
    } unit;
    game->AddGameUnit(&unit);
    int ran = 0;
    game->GardenSceneGameEventsQueue()->Enqueue(
        MakeShared<MakeActionGameEvent>([&] { ++ran; }, nullptr, GameEventsPriority::Normal));
    engine::ExpectedErrors errors;
    EXPECT_TRUE(FramesUntil([&] { return ran == 1; }));
}
