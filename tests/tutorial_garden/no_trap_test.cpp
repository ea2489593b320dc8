// No lesson of the garden keeps the player, whatever becomes of it. Each one that ships has a row here.
#include "economy/mail/mail_system.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/toggle.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_event_item.h"
#include "journal/journal_dialog.h"
#include "location/buildings/building.h"
#include "shop/bank/bank_parameters.h"
#include "story/story_steps.h"
#include "tutorial_garden/garden_lessons.h"

#include <set>

namespace {

// A row of the table: a shipped layout, the target to take away from it, and the way to the point
// in the game where the lesson makes sense.
struct Lesson {
    std::string layout;
    std::string target; // what it points at first, "Window/part"; or a building
    std::function<void(TouchedGame&)> prepare = [](TouchedGame&) {};
};

Building& Named(const std::string& name) { return *Game()->Locations()->GetBuildingByName(name); }
void OpenLevels(TouchedGame&) { Game()->ShowHOEnterWindow(); }
void OpenLevelsWithBoosters(TouchedGame& player) {
    // Unlocked before the dialog opens, one for each of the lessons that take a booster.
    for (const BoosterType type : {BoosterType::Clock, BoosterType::MaxCombo, BoosterType::Stamp})
        if (Game()->BoosterLocked(type)) Game()->UnlockBooster(type);
    OpenLevels(player);
}
void OpenLooksOfGate(TouchedGame&) {
    GoToQuest("training_1_lamp");
    Windows()->HUDManager->OpenCustomizeBuildingWindow(&Named("gate"), {}, false, "", {}, {});
}
void OpenJournalAtLastQuest(TouchedGame& player) {
    GoToQuest("training_2_fountain");
    Windows()->HUDManager->ForceOpenJournal();
    // The day's gift comes first.
    const auto gift = [] { return FueTargets::Part("JournalDialog/collect"); };
    // A gift that doesn't come within two seconds is no failure; the journal is then used as it
    // stands.
    if (player.Comes([&] { return gift() && gift()->IsActive(); }, 2)) player.Do(TapAt(AreaOnScreen(gift())->Center()));
}
void BuildBridge(TouchedGame&) {
    GoToQuest("bells_1_clocks");
    // The return leaves after the first look that takes time, so only one build is started.
    for (const auto& [name, look] : Named("bridge").skinOptions)
        if (look->buildTime > 0) return Named("bridge").BuildSkin(name);
}

// Below those of the story.
void OpenOldPhotos(TouchedGame& player) {
    Windows()->HUDManager->ForceOpenJournal();
    player.Frame(30);
    FueTargets::Part("JournalDialog/photosTab")->Get<engine::Toggle>()->SetOn(true);
    player.Frame(60); // its pictures come
    const auto isSeen = [] { return FueTargets::AreaOf(FueTargets::Part("JournalDialog/oldPhoto")).has_value(); };
    // Scrolls from 1 towards 0 in steps of 0.05 until the photo is on the screen, about twenty
    // steps at most. The two frames after each step let the list move before the photo is looked
    // for again.
    for (float place = 1; place > 0 && !isSeen(); place -= 0.05f, player.Frame(2))
        FueTargets::Part("JournalDialog/photos")->Get<engine::ScrollRect>()->SetVerticalPosition(place);
}

// Three wishes, the first of them fulfilled, and an icon on the HUD.
void PutUpWishes(TouchedGame& player) {
    IconHud::PutUp();
    const auto board = Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>("DailyTask");
    // Emptied before the event runs, so that the run depends on neither its conditions nor its
    // parts.
    board->conditions.clear();
    board->parts.clear();
    Game()->SpecialEvents()->RunNow("DailyTask", 86400);
    // Taking the first task below needs a list that isn't empty.
    ASSERT_TRUE(player.Comes([&] { return !board->RuntimeActiveTasks.empty(); }));
    const auto first = board->RuntimeActiveTasks.front();
    if (!first->IsDone()) first->IncreaseTaskProgress(first->maxProgress);
}

// A layout's name also becomes the name of its test, so it may hold only letters, digits and
// underscores and can't appear twice. A new tutorial file needs a row here, or NoTrapTable fails.
const std::vector<Lesson> lessons = {
    {"FirstQuest", "GameUI/journal", [](TouchedGame&) { GoToQuest("training_1_gate"); }},
    {"Play", "GameUI/play"},
    {"FirstLook", "CustomizeBuildingDialog/list", OpenLooksOfGate},
    {"TimedBuild", "GameUI/bubble", BuildBridge},
    {"AnotherLook", "gate"},
    {"Stall", "stall"},
    {"LastQuest", "JournalDialog/row", OpenJournalAtLastQuest},
    {"FirstStar", "GameUI/stars"},
    {"Stars", "GameUI/stars"},
    {"Energy", "GameUI/energy", OpenLevels},
    {"NoEnergy", "GameUI/energy"},
    {"NoEnergyForRoom", "GameUI/energy"},
    {"Rooms", "EnterDialog/fueOldUserHOSelectArea", OpenLevels},
    {"Streak", "EnterDialog/chest", OpenLevels},
    {"TakeClock", "EnterDialog/Clock", OpenLevelsWithBoosters},
    {"TakeCombo", "EnterDialog/MaxCombo", OpenLevelsWithBoosters},
    {"TakeStamp", "EnterDialog/Stamp", OpenLevelsWithBoosters},
    {"SwitchScene", "IconHud/icon", [](TouchedGame&) { IconHud::PutUp(); }},
    {"Dice", "IconHud/icon", [](TouchedGame&) { PutUpBoard<TournamentEventItemDice>(); }},
    {"DiceAlpacas", "IconHud/icon", [](TouchedGame&) { PutUpBoard<TournamentEventItemDiceAlpacas>(); }},
    {"CandyBoard", "IconHud/icon", [](TouchedGame&) { PutUpBoard<VorudUruzadeEventItem>(); }},
    {"DiceForCoins", ""},
    {"Wishes", "IconHud/icon", PutUpWishes},
    {"WishBoard", "", PutUpWishes},
    {"WishFulfilled", "IconHud/icon", PutUpWishes},
    {"NewMail", "GameUI/mailTemplate", [](TouchedGame&) { Game()->MailSystem()->AddMail("MissingFor3Days"); }},
    {"OpenBank", "GameUI/coins"},
    {"EventIcon", ""},
    {"infinite_lives", "GameUI/energy"},
    {"dc_daily_bonus", "DailyBonusDialog/simpleRewardsRoot",
     [](TouchedGame&) { Windows()->GetWindow("DailyBonusDialog")->Open(); }},
    {"StoryPhotos", "JournalDialog/photosTab"},
    {"JournalFriends", "JournalDialog/friendsTab"},
    {"HistoryPhotos", "JournalDialog/photos", OpenOldPhotos},
};

// A game that a test makes and destroys itself, instead of being its fixture. That is what lets a
// test kill it halfway and go on with another.
struct Player : GardenLessons {
    using GardenLessons::GardenLessons;
    // Only there so that the class can be instantiated, as testing::Test leaves it abstract.
    void TestBody() override {}

    void Begin(const Lesson& lesson) {
        // Clears away what an earlier ending left, since several of them are tried in the same
        // game.
        Windows()->AutoCloseAllWindow();
        Frame(5);
        lesson.prepare(*this);
        Frame(15);
        Window()->Open({}, {lesson.layout});
        // The lesson has to want a touch before anything is done to it; otherwise an ending might
        // strike before it has taken hold.
        ASSERT_TRUE(Comes([] { return TutorialWish().has_value(); }, 6));
        ASSERT_EQ(Running(), lesson.layout);
    }

    void ExpectFreedom() {
        EXPECT_TRUE(Comes([] { return !GameFUEDialog::Running(); }, 5));
        ExpectAllIsFree();
        EXPECT_FALSE(Windows()->GetWindow<JournalDialog>(UIConstants::DIALOG_JOURNAL)->LockStartScrollByFUE);
        // Rows with an IconHud have replaced the HUD. The usual one has to be back first, as the
        // next check taps the journal button on GameUI.
        Windows()->HUDManager->SetDefaultHUD();
        ExpectGardenObeys();
    }
};

struct NoTrap : testing::TestWithParam<Lesson> {};

} // namespace

TEST(NoTrapTable, HasEachLessonThatShips) {
    std::set<std::string> shipped, tried;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_DIR "/content/base_ui/tutorials"))
        shipped.insert(file.path().stem());
    shipped.erase("lesson"); // what they begin as
    shipped.erase("asleep"); // those for testers
    for (const char* atTheStall : {"dc_levelStar", "dc_out_of_moves", "dc_level_completed"}) shipped.erase(atTheStall);
    for (const Lesson& lesson : lessons) tried.insert(lesson.layout);
    // Compares both ways: a shipped lesson without a row fails, and so does a row whose layout is
    // gone.
    EXPECT_EQ(shipped, tried);
}

TEST_P(NoTrap, WhateverEndsTheLesson) {
    const Lesson& lesson = GetParam();
    Player player("settled");
    {
        SCOPED_TRACE("its target is gone");
        player.Begin(lesson);
        if (const Ref<SceneObject> target = FueTargets::Part(lesson.target)) {
            target->SetActive(false);
            player.ExpectFreedom();
            // Shown again for the endings that follow in the same game. It is checked once more,
            // as the object may have gone while the lesson ended.
            if (target) target->SetActive(true);
        } else if (!lesson.target.empty()) { // a building never goes, but may leave the screen
            const Ref<CameraController> camera = player.game->GetMainCamera();
            // The camera could not go so far within its limits, and the lesson may hold back
            // commands of low priority, hence High. The limits return before the camera is tried
            // with a finger.
            camera->DisableCameraConstraints(true);
            camera->MoveCameraByTargetPositionImmediately({-100, 73}, CommandPriority::High);
            EXPECT_TRUE(player.Comes([] { return !GameFUEDialog::Running(); }, 5));
            camera->DisableCameraConstraints(false);
            player.ExpectFreedom();
        }
    }
    {
        SCOPED_TRACE("all windows close");
        player.Begin(lesson);
        Windows()->AutoCloseAllWindow();
        player.ExpectFreedom();
    }
    {
        SCOPED_TRACE("the window that it is about closes");
        player.Begin(lesson);
        // "GameUI/journal" gives "GameUI". Without a slash the whole name is kept, and a
        // building's name finds no window, so nothing is closed.
        if (const Ref<BaseDialog> below = FueTargets::Window(lesson.target.substr(0, lesson.target.find('/'))))
            if (!below.As<IUIDisableAutoClose>()) {
                below->Close();
                player.ExpectFreedom();
            }
    }
    {
        SCOPED_TRACE("the back key, and taps beside it");
        player.Begin(lesson);
        player.PressBack();
        // The back key alone needn't end the lesson. Up to twenty taps at the same spot follow,
        // with seven frames between them, because a tap right after a stage appears may not count.
        for (int i = 0; i < 20 && GameFUEDialog::Running(); ++i, player.Frame(7)) player.Do(TapAt({640, 712}));
        player.ExpectFreedom();
    }
    {
        SCOPED_TRACE("the scene changes");
        player.Begin(lesson);
        SceneLoader::Instance()->LoadGardenScene("GardenScene");
        player.Frame(2);
        ASSERT_TRUE(player.ComesInto("GardenScene"));
        player.ExpectFreedom();
    }
}

TEST_P(NoTrap, AStartAnewInTheMiddleOfIt) {
    auto player = std::make_unique<Player>("settled");
    player->Begin(GetParam());
    // The folder is copied while the game still runs, so whatever is written on the way out is
    // lost, as in a real kill. The new game has to be free although the old one never ended its
    // lesson.
    KillAndStartAgain(player);
    player->ExpectFreedom();
}

INSTANTIATE_TEST_SUITE_P(, NoTrap, testing::ValuesIn(lessons), [](const auto& info) { return info.param.layout; });
