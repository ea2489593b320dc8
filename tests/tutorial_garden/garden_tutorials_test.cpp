/*
 * Checks how the controller takes lessons in turn, what it remembers within a session and across
 * starts, and that a lesson gives back the camera and the back key however it ends. Some lessons
 * start through ShowFue, others by opening the tutorial window directly with the name of a layout.
 * A second FUEController made within a test plays the part of the next start, as it knows only
 * what was kept.
 */
#include "location/buildings/building.h"
#include "location/construction/building_skip_time_element.h"
#include "story/story_steps.h"
#include "tutorial_garden/garden_lessons.h"

namespace {

struct GardenTutorials : GardenLessons {
    FUEController& Tutorials() const { return *game->FUE(); }
    Shared<FUEConfig> Queued(FUEId id) const {
        const Shared<FUEConfig> config = Tutorials().CreateFUEConfig(id);
        config->QueueFUE = true;
        return config;
    }
};

} // namespace

TEST_F(GardenTutorials, OneRunsAtATimeAndOnlyQueuedOnesWait) {
    Window()->Open({}, {"Energy"});
    // Not queued while Energy runs, so it is dropped; the end of the test finds that it can still
    // be shown.
    Tutorials().ShowFue(FUEId::ENERGY_SHOP);
    // Queued twice, yet shown once: when FirstStar closes, no second one follows.
    Tutorials().ShowFue(Queued(FUEId::STARS_FIRST_EARN));
    Tutorials().ShowFue(Queued(FUEId::STARS_FIRST_EARN));
    // Made with no parameters, so it has no event to show when its turn comes. It is passed over
    // and doesn't count as shown.
    const auto lapsed = Tutorials().CreateEventFUEConfig(FUEId::DICE_START, {});
    lapsed->QueueFUE = true;
    Tutorials().ShowFue(lapsed);
    EXPECT_EQ(Running(), "Energy");
    // Waiting in the queue doesn't count as having been shown; only its turn does that.
    EXPECT_TRUE(Tutorials().CanShowFUE(FUEId::STARS_FIRST_EARN));

    Window()->Close();
    Frame(10);
    EXPECT_EQ(Running(), "FirstStar");
    EXPECT_TRUE(Tutorials().IsFUEShowed(FUEId::STARS_FIRST_EARN));

    Window()->Close();
    Frame(30);
    ExpectAllIsFree();
    EXPECT_TRUE(Tutorials().CanShowFUE(FUEId::ENERGY_SHOP));
    EXPECT_TRUE(Tutorials().CanShowFUE(FUEId::DICE_START));
}

TEST_F(GardenTutorials, OneThatCantBeShownEndsAndSaysSo) {
    // Without a layout; without an event; without their windows; without the element that it points at.
    Windows()->GetWindow("GameUI")->Object().FindBelow("energy")->SetActive(false);
    for (const FUEId id : {FUEId::DAILY_TASK_FUE, FUEId::DICE_START, FUEId::CUSTOMIZATION,
                           FUEId::JOURNAL_UNLOCK_STAR_QUEST, FUEId::ENTER_DIALOG_BOOSTER_CLOCK, FUEId::ENERGY_SHOP}) {
        SCOPED_TRACE(int(id));
        // Gathers the callbacks in the order in which they come, so that a missing, repeated or
        // swapped one changes the text.
        std::string heard;
        const Shared<FUEConfig> config = Tutorials().CreateFUEConfig(id);
        config->OnFUEStarted.Add([&](const Ref<FUEConfig>&) { heard += "started "; });
        config->OnFUEWindowClosed.Add([&] { heard += "closed "; });
        config->OnFUECompleted.Add([&](const Ref<FUEConfig>&) { heard += "completed"; });
        Tutorials().ShowFue(config);
        Frame(35);
        EXPECT_EQ(heard, "started closed completed");
        EXPECT_TRUE(Window()->IsClosed());
        ExpectAllIsFree();
    }
}

TEST_F(GardenTutorials, OneThatShowedNothingComesAgainAfterTheNextStart) {
    Windows()->GetWindow("GameUI")->Object().FindBelow("energy")->SetActive(false);
    // The first has lost the element that it points at and shows nothing, the second is really
    // seen. This session refuses both afterwards, but the next controller refuses only the second.
    for (const FUEId id : {FUEId::ENERGY_SHOP, FUEId::RENOVATION}) {
        Tutorials().ShowFue(id);
        Frame(35);
        Window()->CloseImmediately();
        EXPECT_FALSE(Tutorials().CanShowFUE(id)) << "not twice in a session";
    }
    const FUEController next;
    EXPECT_TRUE(next.CanShowFUE(FUEId::ENERGY_SHOP));
    EXPECT_FALSE(next.CanShowFUE(FUEId::RENOVATION));
}

TEST_F(GardenTutorials, HoweverOneEndsItGivesBackWhatItTook) {
    const std::function<void()> endings[] = {
        [] { Windows()->AutoCloseAllWindow(); },
        [] { Window()->CloseImmediately(); },
        [] { GameFUEDialog::Running()->UnloadFUE(""); },
        [] { SceneLoader::Instance()->OnStartLoadScene.Raise("HiddenObject"); },
        [] { Game()->Reset(); },
    };
    for (const auto& end : endings) {
        // The same lesson is shown five times in one session: ShowFue doesn't turn down what
        // CanShowFUE would.
        Tutorials().ShowFue(FUEId::RENOVATION);
        Frame(12);
        ASSERT_EQ(Running(), "AnotherLook");
        EXPECT_TRUE(game->GetMainCamera()->IsFreezed && Windows()->BlockEscapeButton.Any());
        end();
        // No frame passes between the ending and this check, so the locks have to be released
        // within the call itself.
        ExpectAllIsFree();
        Frame(5);
    }
}

// Two frames after the opening a click is ignored; eight frames later the same click ends the
// lesson.
TEST_F(GardenTutorials, ATapMeantForWhatWasBeforeDoesntCount) {
    Window()->Open({}, {"Energy"});
    Frame(2);
    GameFUEDialog::Running()->OnPopupClick();
    ASSERT_EQ(Running(), "Energy");
    Frame(8);
    GameFUEDialog::Running()->OnPopupClick();
    ExpectAllIsFree();
}

TEST_F(GardenTutorials, AFreeBuildStaysFreeUntilItIsTaken) {
    // Starts the first look that takes time to build. Looks with a buildTime of 0 are passed over,
    // as they would leave no waiting to skip.
    const auto build = [this](const std::string& name) {
        Building& building = *game->Locations()->GetBuildingByName(name);
        for (const auto& [id, look] : building.skinOptions)
            if (look->buildTime > 0) return building.BuildSkin(id);
    };
    const auto button = [] { return UIBuildingElementsController::Current()->GetActiveBuildingSkipTimeElement(); };
    GoToQuest("bells_1_clocks");
    build("bridge");
    Window()->Open({}, {"TimedBuild"});
    Frame(40);
    ASSERT_EQ(Running(), "TimedBuild");
    // The lesson is left without a tap on the button, and the scene loads anew. The price has to
    // be 0 still, and only the click uses up the free skip, so the house built next costs
    // something.
    Window()->Close();
    SceneLoader::Instance()->LoadGardenScene("GardenScene");
    Frame(2);
    ASSERT_TRUE(ComesInto("GardenScene"));
    ASSERT_TRUE(button());
    EXPECT_EQ(button()->CurrentSkipPrice(), 0);
    button()->ButtonClick();
    build("house");
    ASSERT_TRUE(button());
    EXPECT_GT(button()->CurrentSkipPrice(), 0);
}

TEST_F(GardenTutorials, MarkersOfOlderSavesCountOnlyWhenTheyAreOne) {
    progress->energyShopFUEShowed = 1;
    progress->journalUnlockStarQuestFUEShowed = 2;
    // Made after the markers are set, since a new controller has to read them. The 1 counts for
    // two lessons, the 2 for none.
    const FUEController anew;
    EXPECT_TRUE(anew.IsFUEShowed(FUEId::ENERGY_SHOP) && anew.IsFUEShowed(FUEId::ENERGY_SHOP_ENTER_DIALOG));
    EXPECT_TRUE(anew.CanShowFUE(FUEId::JOURNAL_UNLOCK_STAR_QUEST));
    EXPECT_TRUE(anew.IsFUEShowed(FUEId::STARS_INFO_OLD_USER));
}
