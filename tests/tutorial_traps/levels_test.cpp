// No lesson inside a level keeps the player, whatever becomes of it. Each one that ships is tried.
#include "devtools/match3/machine_player.h"
#include "engine/draw/camera.h"
#include "hidden_object/hud/game_hud_view.h"
#include "match3/hud/energy_bar.h"
#include "match3/kinds/chip.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/stall_steps.h"
#include "match3/windows/losing_dialogs.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/stall/stall_step.h"
#include "tutorial/steps/step_window.h"
#include "tutorial_steps/level_lessons.h"

#include <set>

namespace {

// A fixture that tests make as an ordinary object, which is why TestBody is there but empty. A
// test can so have a new player for each round, or hand its player over to be started again.
struct Player : LevelLessons {
    explicit Player(const char* name = "regular") : LevelLessons(name) {}
    void TestBody() override {}

    static Ref<Match3FUEDialog> Popup() { return Windows()->GetWindow<Match3FUEDialog>("Match3FUEDialog"); }
    static const Ref<FUEItem> Lesson(const std::string& key) {
        for (const auto& item : All())
            if (item->key == key) return item.get();
        // A misspelt or removed key ends the test with its name in the message, and callers
        // needn't check for null.
        throw std::runtime_error("there is no lesson " + key);
    }
    // Also before its time. It doesn't come again by itself.
    void Begin(const std::string& key) {
        // A key that is marked as seen would be refused by StartTutor, so the mark goes first.
        Forget(key);
        ASSERT_TRUE(Session()->Object().Add<Tutor>()->StartTutor(key, Lesson(key)->GetFirstMechanic()));
        Save()->SavesData()->AddShowedFUE(key);
        ASSERT_TRUE(Comes(IsShown, 6)); // the vase waits up to four seconds for its rainbow
    }
    // Somebody who doesn't understand what it wants.
    void TapBesideIt() {
        // Taps near the corner of a 1280 by 720 screen until the lesson gives up by itself. The 40
        // seconds leave room for several steps to lose their patience one after the other, where
        // Follow makes do with 12.
        for (const double end = Clock::Now() + 40; IsTutorialRunning() && Clock::Now() < end; Frame(6))
            Do(TapAt({1275, 715}));
        EXPECT_FALSE(IsTutorialRunning());
        Frame(10);
    }
    void ClosePopup() {
        // A lesson with several steps can open the window again for the next one, so the window is
        // closed as often as it appears until the lesson is over.
        while (IsTutorialRunning()) {
            if (Popup()->IsOpened()) Popup()->CloseImmediately();
            Frame();
        }
        Frame(10);
    }
};

// ---- At the stall

bool IsAboutRooms(const FUEItem& lesson) {
    // The class of the first step decides. The lesson must have a first mechanic with at least one
    // step.
    return dynamic_cast<FueHiddenObjectAction*>(lesson.GetFirstMechanic()->actions.front().get());
}

bool IsDueAtStall(const FUEItem& lesson) {
    const Ref<FUEMechanic> mechanic = lesson.GetFirstMechanic();
    // One step that is due is enough, even if the others have nothing to show on this board. A
    // lesson without a mechanic isn't due.
    return mechanic && std::ranges::any_of(mechanic->actions, [](const auto& step) { return step->IsDue(); });
}

} // namespace

// Goes through the levels and tries each lesson in the first one where it is due. There it is
// ended in four ways: its window is closed, the back key and taps beside it are all that comes,
// what it points at is destroyed, and the level is entered anew in the middle of it. After these
// the board has to obey again.
TEST(NoTrap, AnyLessonAtTheStall) {
    using namespace Match3Engine;
    Player player;
    std::set<std::string> untried;
    for (const auto& lesson : Player::All())
        if (!IsAboutRooms(*lesson)) untried.insert(lesson->key);
    // Levels above 1 are left as they are dealt. Level 1 also gets a powerup, a rainbow chip and a
    // half full energy bar, so that lessons about these can be due there.
    const auto enter = [&](int level) {
        player.EnterStall(level);
        if (level > 1) return;
        // What otherwise only comes in the course of a level.
        Board()->AddPowerup(1, 1, 1, false);
        Board()->ReplaceChip(*Board()->GetSlot(5, 2), "Rainbow");
        Hud()->GetEnergyBar()->Value = 0.5f;
        player.Frame(5);
    };
    // Whether a lesson is due depends on the deal: those that chance left out get others.
    const int levels = ResourceManager::GetGameSettings()->playableLevelsLimit;
    // The first round through the levels is always complete, and up to three more follow while
    // more than one lesson is untried. With 10 levels, i = 10 is level 1 again and i = 39 is the
    // last. One lesson is allowed to remain, as "Refill" isn't due on a board.
    for (int i = 0; i < 4 * levels && (i < levels || untried.size() > 1); ++i) {
        const int level = i % levels + 1;
        enter(level);
        for (const auto& lesson : Player::All()) {
            if (!untried.contains(lesson->key) || !IsDueAtStall(*lesson)) continue;
            SCOPED_TRACE(lesson->key + " in level " + std::to_string(level));
            // Taken out before it is tried, so that it isn't tried again in a later level where it
            // is due too.
            untried.erase(lesson->key);

            player.Begin(lesson->key);
            player.ClosePopup();
            player.ExpectFreeBoard();

            player.Begin(lesson->key);
            player.PressBack();
            // The back key must neither leave the level nor end the lesson.
            EXPECT_TRUE(HUDController::Current() && IsTutorialRunning());
            player.TapBesideIt();
            player.ExpectFreeBoard();

            player.Begin(lesson->key);
            // Destroys the chips whose middle lies in the hole of the mask, which are those the
            // lesson points at.
            for (const auto& slot : Board()->allSlots)
                if (slot->GetChip() && Player::Popup()->mask->Hole().Contains(StallTargets::Middle(*slot)))
                    slot->GetChip()->DestroyChip();
            player.TapBesideIt();
            // The destroyed chips can count towards the goals of the level. If that completes it,
            // the board needn't be free any more.
            if (!Logic()->IsCompleteNow()) player.ExpectFreeBoard();

            enter(level);
            // Entering deals a new board, on which the lesson may have nothing to point at. It is
            // then not begun, and the rest only checks a level that was entered twice.
            if (IsDueAtStall(*lesson)) player.Begin(lesson->key);
            enter(level); // left in the middle of it
            player.ExpectFreeBoard();
            // Unlocked slots alone don't prove that the board obeys, so a real move is made and
            // the count of moves has to change.
            MachinePlayer machine(1);
            const int moves = Session()->MovesCount();
            player.Do(TryToMove(machine));
            EXPECT_TRUE(player.Comes([&] { return Session()->MovesCount() != moves; })) << "the board doesn't obey";
        }
    }
    // The lesson about the gift of moves belongs to the window for running out of moves, and
    // TheGiftOfMoves below tries it there.
    EXPECT_EQ(untried, std::set<std::string>{"Refill"});
}

TEST(NoTrap, AStartAnewInTheMiddleOfWhatTheLadderTeaches) {
    auto player = std::make_unique<Player>();
    // With the marks gone the lessons come by themselves in their levels, as they do for a new
    // player. They are saved at once, because the new start reads the save.
    for (const auto& lesson : Player::All()) Player::Forget(lesson->key);
    Save()->SaveAll(true);
    const int levels = ResourceManager::GetGameSettings()->playableLevelsLimit;
    for (int level = 1; level <= levels; ++level) {
        player->EnterStall(level);
        // Many levels teach nothing, and a second without a lesson is taken as such.
        if (!player->Comes(Player::IsShown, 1)) continue;
        const std::string key = Tutor::fueInProgress->currentFUE;
        SCOPED_TRACE(key + " in level " + std::to_string(level));
        // Ends the game while the lesson is on the screen. The lesson wasn't finished, so the same
        // key has to come again when the level is entered once more.
        KillAndStartAgain(player);
        player->ExpectGardenObeys();
        player->EnterStall(level);
        EXPECT_TRUE(player->Comes(Player::IsShown, 1));
        EXPECT_EQ(Tutor::fueInProgress->currentFUE, key);
        // Followed to its end it is marked as seen, which keeps it from coming again in the levels
        // after this one.
        EXPECT_TRUE(player->Follow() && Save()->SavesData()->IsFUEShowed(key));
    }
}

TEST(NoTrap, TheGiftOfMoves) {
    Player player;
    // 0 closes the window of the lesson, 1 waits until the lesson gives up, and 2 closes the
    // window for running out of moves from under it.
    for (const int ending : {0, 1, 2}) {
        player.EnterStall(1);
        Match3Engine::Logic()->SetMovesCount(0);
        const auto window = Windows()->GetWindow<OutOfMovesDialog>("OutOfMovesDialog");
        window->Open({}, {false, 0});
        player.Frame(10);
        player.Begin("Refill");
        if (ending == 0) player.ClosePopup();
        if (ending == 1) player.TapBesideIt();
        if (ending == 2) window->ButtonCloseAction();
        EXPECT_TRUE(player.Comes([] { return !IsTutorialRunning(); }, 2));
        // The window that offers more moves was closed in this case, so there is no game to go on
        // with.
        if (ending == 2) break;
        window->ButtonPlayAction();
        EXPECT_TRUE(player.Comes(Match3Engine::BoardTakesTouches));
        player.ExpectFreeBoard();
    }
}

namespace {

// ---- In a room

struct RoomLesson {
    std::string key;
    HOModeType mode = HOModeType::words;
    std::string target = "tray"; // of the HUD
};

// What a row leaves out keeps its default: {"Zoom"} is tried in the words mode with the tray as
// its target.
const std::vector<RoomLesson> roomLessons = {
    {"FirstSearch"},
    {"PushRoom"},
    {"MoveCamera"},
    {"Zoom"},
    {"Combo"},
    {"Restriction", HOModeType::words, "clock"},
    {"Miss", HOModeType::words, "clock"},
    {"GarbageMode", HOModeType::garbage},
    {"SilhouetteMode", HOModeType::silhouette},
    {"ReverseMode", HOModeType::reverse},
    {"MirrorMode", HOModeType::mirror},
    {"DifferenceMode", HOModeType::difference},
    {"SingleItem", HOModeType::singleItem},
    {"ThreeItems", HOModeType::threeItems},
    {"VorudUruzade"},
    {"UseLantern", HOModeType::words, "FreeFlashLight"},
    {"UseFlashlight", HOModeType::words, "FlashLight"},
    {"UseMagnet", HOModeType::words, "Magnet"},
    {"UseRadar", HOModeType::words, "Radar"},
    {"UseClock", HOModeType::words, "Clock"},
};

// Carries only the parameter. The players are made inside the tests, since one of them has to be
// started again halfway.
struct RoomTrap : testing::TestWithParam<RoomLesson> {};

struct Seeker : Player {
    using Player::Player;
    // Hides the Begin of Player, which takes a key. Where only a key is at hand, that one has to
    // be named as Player::Begin.
    void Begin(const RoomLesson& lesson) {
        if (lesson.key == "Combo") Do(LevelSteps::Find(1)); // it is about a thing on its way
        Player::Begin(lesson.key);
    }
    void ExpectFreedom() {
        ExpectFreeRoom();
        const auto view = [] { return CameraManager::Instance()->MainCamera()->size; };
        const float before = view();
        // Zooms one way and then the other, and a change in either is enough: a view that is
        // already as near as it can be only answers the second gesture.
        Do(MakeGesture({{640, 400}, {640, 400}, 300}));
        const float near = view();
        Do(MakeGesture({{640, 400}, {640, 400}, -300}));
        EXPECT_TRUE(before != near || view() != near) << "the view can't be zoomed";
        Do(LevelSteps::Find(1));
        // The first press has to open a window and the second to close it, which also leaves the
        // room as the next check expects it.
        PressBack();
        EXPECT_TRUE(Comes([] { return Windows()->HasOpenedWindows(); }, 2)) << "the back key does nothing";
        PressBack();
        EXPECT_TRUE(Comes([] { return !Windows()->HasOpenedWindows(); }, 2));
    }
};

} // namespace

// The four endings follow each other with one player. The first three share a single visit to the
// room, so each relies on the one before having left it free.
TEST_P(RoomTrap, WhateverEndsTheLesson) {
    const RoomLesson& lesson = GetParam();
    Seeker player;
    const LevelSteps::Choice room{.bundle = "ho_1_gates", .mode = lesson.mode, .everything = true};
    player.Do(LevelSteps::Enter(room));
    {
        SCOPED_TRACE("its window closes");
        player.Begin(lesson);
        player.ClosePopup();
        player.ExpectFreedom();
    }
    {
        SCOPED_TRACE("the back key, and taps beside it");
        player.Begin(lesson);
        player.PressBack();
        // The back key must not end the lesson, nor open a window over it.
        EXPECT_TRUE(IsTutorialRunning() && !Windows()->HasOpenedWindows());
        player.TapBesideIt();
        player.ExpectFreedom();
    }
    {
        SCOPED_TRACE("its target is gone");
        player.Begin(lesson);
        const Ref<SceneObject> target = IGameHudView::Current().As<Component>()->Object().FindBelow(lesson.target);
        ASSERT_TRUE(target);
        // Hidden while the lesson is pointing at it. It comes back before the room is checked, as
        // the room needs its whole HUD again.
        target->SetActive(false);
        player.TapBesideIt();
        target->SetActive(true);
        player.ExpectFreedom();
    }
    {
        SCOPED_TRACE("the level is left");
        player.Begin(lesson);
        player.Do(LevelSteps::GoHome());
        EXPECT_FALSE(IsTutorialRunning());
        EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
        // The same room is entered once more to see that the lesson left nothing behind that would
        // hold up the next visit.
        player.Do(LevelSteps::Enter(room));
        player.ExpectFreedom();
    }
}

TEST_P(RoomTrap, AStartAnewInTheMiddleOfIt) {
    auto player = std::make_unique<Seeker>();
    player->Do(LevelSteps::Enter({.bundle = "ho_1_gates", .mode = GetParam().mode, .everything = true}));
    player->Begin(GetParam());
    // The lesson is still running at this point, and after the new start the garden has to take
    // touches.
    KillAndStartAgain(player);
    player->ExpectGardenObeys();
}

// The keys become the names of the tests, so they have to be unique and made of letters and
// digits.
INSTANTIATE_TEST_SUITE_P(, RoomTrap, testing::ValuesIn(roomLessons), [](const auto& info) { return info.param.key; });

// ---- On the windows with which a search ends

TEST(NoTrap, TheLessonsOnTheResultsWindows) {
    for (const std::string key : {"EarnKey", "StreakWin", "StreakLost"}) {
        SCOPED_TRACE(key);
        // "StreakLost" comes when the time runs out and the other two when the search is won, so
        // the window they wait for differs.
        const bool isLost = key == "StreakLost";
        const char* window = isLost ? "OutOfTimeDialog" : "EndLevelDialog";
        for (const bool byTaps : {true, false}) {
            // A new player for each way of ending the lesson, as the level is over once its
            // results are shown.
            Seeker player;
            player.Do(LevelSteps::Enter({.bundle = "ho_1_gates", .mode = HOModeType::singleItem}));
            if (isLost)
                HOEnter()
                    .SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>()
                    ->RestrictionController->RemoveTime(1000);
            else
                player.Do(LevelSteps::Find(-1));
            ASSERT_TRUE(player.Comes([&] { return Windows()->GetWindow(window)->State() == DialogState::Open; }));
            player.Frame(80); // the rewards are counted
            // The Begin of Seeker wants a RoomLesson, so the one that takes a key is called by its
            // full name.
            player.Player::Begin(key);
            if (byTaps)
                player.TapBesideIt();
            else
                player.ClosePopup();
            // The taps can already have led out of the level, in which case a press of the back
            // key would reach the garden instead.
            if (SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE) player.PressBack();
            if (isLost) player.Do(LevelSteps::GoHome());
            EXPECT_TRUE(player.ComesInto("GardenScene"));
            EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
        }
    }
}

TEST(NoTrap, EachLessonOfARoomIsTried) {
    const Player player;
    // These three are tried on the windows with results above. A shipped room lesson that is
    // neither here nor in roomLessons fails with its key, so a new one can't be forgotten.
    std::set<std::string> tried{"EarnKey", "StreakWin", "StreakLost"};
    for (const RoomLesson& lesson : roomLessons) tried.insert(lesson.key);
    for (const auto& lesson : Player::All())
        EXPECT_TRUE(!IsAboutRooms(*lesson) || tried.contains(lesson->key)) << lesson->key;
}
