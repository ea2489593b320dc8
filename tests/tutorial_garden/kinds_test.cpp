// The kinds of tutorial that wait for their features, each with a layout as small as it may be.
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/mail/mail_system.h"
#include "economy/windows/reward_dialog.h"
#include "engine/text/format.h"
#include "events/challenge/daily_challenge_system.h"
#include "events/special_events/parts/currency_parts.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/buildings/building.h"
#include "match3/levels/level_load_controller.h"
#include "match3/windows/level_dialog.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/saves_data.h"
#include "shop/bank/bank_parameters.h"
#include "social/friends/friends_platform.h"
#include "story/quests/quest.h"
#include "story/story_steps.h"
#include "tutorial/fue_conditions.h"
#include "tutorial_garden/garden_lessons.h"

#include <fstream>
#include <set>

namespace {

// A row of the table: the lesson's class, what its stages ask, how the game is made ready and what
// has to hold at the end. A row may leave out prepare and outcome, which then do nothing and agree
// to everything.
struct Kind {
    // The fields are pasted as they are into the opening tag of the lesson, so they have to be
    // well-formed attributes.
    std::string name, itsClass, fields;
    std::vector<std::string> stages; // what each asks
    std::function<void()> prepare = [] {};
    std::function<bool()> outcome = [] { return true; };
    bool hasItsTarget = true; // otherwise it has to give up
};

bool IsOpen(const char* window) { return bool(FueTargets::Window(window)); }
// A quest has to be available, as the result is used unchecked. It comes back by reference, so
// that a row changes the quest itself and not a copy.
Quest& NextQuest() { return *QuestSystem::Instance()->GetAnyAvailableQuest(); }
void OpenJournal() { Windows()->HUDManager->ForceOpenJournal(); }
void OpenDesk() { Game()->ShowHOEnterWindow(); }

// As it will be when boosters can be taken along to the stall.
void PutBoostersBeforeLevels() {
    // The shipped level dialog with one booster button added. All four attributes that begin with
    // "go" name the same child, which keeps the layout small.
    const auto layout = engine::Layout::Read(R"(<layout>
        <Match3LevelDialog name="Match3LevelDialog" nameId="Match3LevelDialog" like="base_ui/windows/Match3LevelDialog" buyBoostersPanel="boosters">
            <UIBuyBoostersPanel name="boosters" boosterElements="radar">
                <Button name="radar" size="100" with="UIBoosterElement" boosterType="Radar" boosterButton="radar" countTextElement="count"
                        goLocked="state" goPlus="state" goCounter="state" goMark="state">
                    <Object name="state"/><Text name="count"/>
                </Button>
            </UIBuyBoostersPanel>
        </Match3LevelDialog></layout>)",
                                             "test");
    // This has to happen before the stall opens, so that the dialog shown there is the one with
    // the button.
    Windows()->LoadWindowByPrefab(*layout->Template()->Get<BaseDialog>(), true);
    // One radar in stock gives the lesson something to select.
    Game()->AddBooster(BoosterType::Radar, 1);
}

// Read anew at each call, from whichever look comes first in skinOptions. WholeCustomization is
// done when this has become 0.
int GateBuildTime() { return Game()->Locations()->GetBuildingByName("gate")->skinOptions.begin()->second->buildTime; }

// Follow() has to count as many stages as a row lists, so NewCurrency with "Read" and "Tap" must
// give 2, while a row without its target must give 0. Follow() doesn't count a stage that asks
// "Nothing", so such a stage can't stand in a row here.
const std::vector<Kind> kinds = {
    {"JournalPage",
     "UIFUEJournalPage",
     "bookmark='photosTab'",
     {"Read", "Read"},
     [] {},
     [] { return bool(FueTargets::Part("JournalDialog/album")); }},
    {"QuestByCoins",
     "UIFUEQuestByCoins",
     "",
     {"Tap"},
     [] {
         // Set before the journal opens, so that it opens on a quest that can be bought already.
         NextQuest().canBuy = true;
         OpenJournal();
     }},
    {"QuestByFrendies",
     "UIFUEQuestByFrendies",
     "",
     {"Tap"},
     [] {
         NextQuest().frendies = 1;
         OpenJournal();
     }},
    {"NewCurrency",
     "UIFueNewCurrencyAvailable",
     "",
     {"Read", "Tap"},
     [] { NextQuest().typeCurrency = CrossCurrency::Frendies; },
     [] { return IsOpen("JournalDialog"); }},
    {"NewMail",
     "UIFUEObjectNewMail",
     "",
     {"Tap"},
     [] { Game()->MailSystem()->AddMail("MissingFor3Days"); },
     [] { return IsOpen("MailPopup"); }},
    {"OpenBank",
     "UIFUEObjectOpenBank",
     "",
     {"Read"},
     [] {},
     [] { return Save()->SavesData()->iapHistoryBlock->isBankFUEShowed; }},
    {"Renovation", "UIFUEObjectRenovation", "", {"Read"}},
    {"BetHO", "UIFUEBetHO", "", {"Read", "Tap"}, OpenDesk, [] { return HOEnter().IsLevelRunning(); }},
    {"ChestClosed", "UIFUEChestClosed", "text='keysLeft'", {"Read"}, OpenDesk},
    {"EventWithoutAnIcon", "UIFueEventIconAvailable", "", {"Read"}},
    {"WholeCustomization",
     "UIFUEObjectCustomization",
     "buildingName='gate'",
     {"Touch", "Free", "Touch", "Touch", "Read"},
     [] {
         GoToQuest("training_1_lamp");
         const Shared<Building> gate = Game()->Locations()->GetBuildingByName("gate");
         for (const auto& [name, look] : gate->skinOptions) look->starsReward = 1;
         Windows()->HUDManager->OpenCustomizeBuildingWindow(gate, {}, false, "", {}, {});
     },
     [] { return GateBuildTime() == 0; }},

    {"UnlockBooster",
     "UIFUEObjectUnlockBooster",
     "boosterType='Radar'",
     {"Tap", "Read"},
     [] {
         // Without this the same stall has no booster to point at, which is the case of
         // UnlockBoosterWithoutBoosters below.
         PutBoostersBeforeLevels();
         LevelLoadController::OpenStall();
     },
     [] { return Game()->IsBoosterSelected(BoosterType::Radar); }},
    {"SwitchScene",
     "UIFUESwitchScene",
     "",
     {"Tap"},
     [] { IconHud::PutUp(); },
     [] { return SceneLoader::Instance()->LoadingSceneName() == GameConstants::MYSTERY_HOTEL_SCENE; }},
    {"InteriorIcon",
     "UIFUEObjectInteriorIcon",
     "buildingId='house' questId='training_1_lamp'",
     {"Tap", "Tap"},
     [] {
         GoToQuest("training_1_lamp");
         IconHud::PutUp();
     },
     [] { return IsOpen("JournalDialog"); }},
    {"EventIcon", "UIFueEventIconAvailable", "", {"Tap"}, [] { IconHud::PutUp(); }},
    {"CraftBeforeALevel",
     "UIFUEDCCraft",
     "boosterType='Radar'",
     {"Tap"},
     [] {
         PutBoostersBeforeLevels();
         LevelLoadController::OpenStall();
     }},
    {"WonDog",
     "UIFUEDCDogWin",
     "",
     {"Read"},
     [] {},
     [] { return DailyChallengeSystem::GetFUEStep() == DailyChallengeSystem::FUEsStep::Done; }},
    {"EnterChallenge",
     "UIFUEDCEnterMatch3",
     "",
     {"Read", "Read"},
     [] {},
     [] { return DailyChallengeSystem::GetFUEStep() == DailyChallengeSystem::FUEsStep::PreWin; }},

    {.name = "UnlockBoosterWithoutBoosters",
     .itsClass = "UIFUEObjectUnlockBooster",
     .stages = {"Tap", "Read"},
     .prepare = LevelLoadController::OpenStall,
     .hasItsTarget = false},
    {.name = "SwitchSceneWithoutASecondOne",
     .itsClass = "UIFUESwitchScene",
     .stages = {"Tap"},
     .outcome = [] { return SceneLoader::Instance()->CurrentSceneName() == "GardenScene"; },
     .hasItsTarget = false},
    {.name = "InteriorIconWithoutAnInterior",
     .itsClass = "UIFUEObjectInteriorIcon",
     .fields = "buildingId='house'",
     .stages = {"Tap", "Read"},
     .hasItsTarget = false},
    {.name = "ChestWithoutAMagicBox", .itsClass = "UIFUEDCChest", .stages = {"Tap"}, .hasItsTarget = false},
};

// Serves both the plain tests and those that run once for each row. GetParam() has a value only in
// the latter, so a TEST_F passes its own Kind to Open.
struct TutorialKinds : GardenLessons, testing::WithParamInterface<Kind> {
    TutorialKinds() : GardenLessons("settled") {}

    // Builds a layout for the row, mounts its folder under the name "feature" and opens it from
    // there. For JournalPage, {0} becomes UIFUEJournalPage, {1} the bookmark attribute and {2} two
    // stages that ask to read.
    void Open(const Kind& kind) {
        std::string stages;
        for (const std::string& asks : kind.stages)
            stages += "<stage localizationTextKey='Energy.0' textPanelPosition='left' asks='" + asks + "'/>";
        std::filesystem::create_directories(folder + "/feature");
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before the store below opens its folder.
        std::ofstream(folder + "/feature/lesson.xml")
            << engine::Format("<layout><{0} name='lesson' like='base_ui/tutorials/lesson' {1}><stages>{2}</stages>"
                              "<Text name='keysLeft'/><Image name='round' raycastTarget='false' with='FUECircleMask' "
                              "targetImage='round' circleRect='hole'/></{0}></layout>",
                              kind.itsClass, kind.fields, stages);
        // A failure here leaves only Open, not the test, which then goes on without this lesson.
        ASSERT_TRUE(engine::AssetStore::Open("feature", folder + "/feature"));

        // Whatever its class, a lesson gets an event with one currency part. Assigning the parts
        // replaces those of an earlier call, since the event lives as long as the test.
        const auto currency = MakeShared<CurrencyPart>();
        currency->currencyType = CrossCurrency::Frendies;
        event->parts = {currency};
        const auto told = MakeShared<EventFueParams>();
        told->EventItem = event;
        Window()->Open({}, {"feature/lesson", Shared<FUEParams>(told)});
    }

    // Does what it asks for, and tells how many of its stages have asked.
    size_t Follow() {
        // A set, because a stage may want several touches: touches in stages 0, 0 and 1 count as
        // 2. A stage that never wants a touch isn't counted, so five stages of which one asks
        // "Nothing" give 4.
        std::set<int> asked;
        // The limit of 1500 rounds keeps a stuck lesson from hanging the test; the checks that
        // follow then find it still running. Frame() stands in the loop's step, so time also
        // passes in rounds that end with "continue".
        for (int frame = 0; frame < 1500 && GameFUEDialog::Running(); ++frame, Frame()) {
            const Ref<UIRichFUEObject> lesson = GameFUEDialog::Running()->CurrentFUEObject();
            const std::optional<Vector2> place = lesson->WantedTouch();
            // A prize that opens during the lesson is taken at once. This comes before the check
            // of the place, as the lesson may want no touch while the prize is up.
            if (const auto prize = Windows()->GetWindowFromActive<RewardDialog>(); prize && prize->IsOpened())
                prize->ProcessReward();
            if (!place) continue;
            // Noted before the touch, which may already move the lesson on to its next stage.
            asked.insert(lesson->GetCurrentStageIndex());
            engine::Input::FeedTouch(1, engine::Touch::Phase::Began, *place);
            // The finger stays down for a frame, so that the game sees it before it lifts at the
            // same place.
            Frame();
            engine::Input::FeedTouch(1, engine::Touch::Phase::Ended, *place);
        }
        return asked.size();
    }

    const Shared<SpecialEventItem> event = MakeShared<SpecialEventItem>();
};

// Those of the games on boards have their layouts already.
struct BoardTutorials : TutorialKinds {
    using TutorialKinds::Open;
    // Opens a shipped layout without parameters. The using line above is needed, as this overload
    // would otherwise hide the one that takes a Kind.
    void Open(const char* lesson) {
        Frame(2);
        Window()->Open({}, {lesson});
    }
};

} // namespace

TEST_F(BoardTutorials, SteerOneThrowOntoAPrize) {
    const std::pair<std::string_view, bool> cases[] = {{GameConstants::ID_EVENT_DICE, false},
                                                       {GameConstants::ID_EVENT_DICE_CHRISTMAS, false},
                                                       {GameConstants::ID_EVENT_DICE_CHRISTMAS, true}};
    // All cases share one game, so each ends by closing its windows. The count is 4 even for the
    // lesson with five stages, because the fourth of them asks nothing.
    for (const auto& [id, hasItsOwn] : cases) {
        SCOPED_TRACE(id);
        const auto race = PutUpBoard<TournamentEventItemDice>(id);
        if (hasItsOwn)
            Open({.itsClass = "UIFUEDiceChristmas", .stages = {"Tap", "Read", "Tap", "Nothing", "Read"}});
        else
            Open("Dice");
        EXPECT_EQ(Follow(), 4u);
        ExpectAllIsFree();
        EXPECT_EQ(race->RollCount(), 1);
        EXPECT_FALSE(race->DiceEventPart()->LastThrow().prizes.empty());
        EXPECT_TRUE(race->DiceEventPart()->RollController()->GetMoveLogic().As<RollSystem::MoveLogic>());
        Windows()->AutoCloseAllWindow();
        Frame(5);
    }
}

TEST_F(BoardTutorials, HoldAThrowWhileItsPointsAreExplained) {
    const auto round = PutUpBoard<TournamentEventItemDiceAlpacas>();
    Open("DiceAlpacas");
    EXPECT_EQ(Follow(), 6u);
    ExpectAllIsFree();
    // Six touched stages, and still exactly one item: explaining the points must neither lose the
    // throw's gain nor give it twice.
    EXPECT_EQ(round->ReceivedItems().size(), 1u);
}

TEST_F(BoardTutorials, LetTheThrowGoWhenTheyAreLeftEarly) {
    const auto round = PutUpBoard<TournamentEventItemDiceAlpacas>();
    const auto board = Windows()->GetWindow<DiceDialog>(round->popupName);
    Open("DiceAlpacas");
    // Jumps ahead without touches, to the stage by which the lesson has put its handler on the
    // board. Closing the window has to take that handler off again, or it would outlive the
    // lesson.
    for (const int stage : {1, 2}) GameFUEDialog::Running()->CurrentFUEObject()->SwitchStage(stage);
    EXPECT_TRUE(board->OnPostRoutineCompleted.Any());
    Window()->Close();
    EXPECT_FALSE(board->OnPostRoutineCompleted.Any());
}

TEST_F(BoardTutorials, FollowTheCatOntoTheRoofs) {
    const auto roofs = PutUpBoard<VorudUruzadeEventItem>();
    const auto board = Windows()->GetWindow<VorudUruzadeDialog>(roofs->popupName);
    Open("CandyBoard");
    // Begins at the second stage, so Follow() counts only the stages from there on. The board's
    // flag has to be up meanwhile and down once the lesson is over.
    GameFUEDialog::Running()->CurrentFUEObject()->SwitchStage(1);
    EXPECT_TRUE(board->IsFueActive);
    EXPECT_EQ(Follow(), 2u);
    EXPECT_EQ(roofs->RollCount(), 1);
    EXPECT_FALSE(board->IsFueActive);
}

TEST_F(BoardTutorials, EndWithTheirEvent) {
    PutUpBoard<VorudUruzadeEventItem>();
    Open("CandyBoard");
    // The event goes after the lesson has opened. One stage still asks for its touch, and then the
    // lesson has to end by itself.
    game->SpecialEvents()->events.clear();
    EXPECT_EQ(Follow(), 1u);
    ExpectAllIsFree();
}

TEST_F(TutorialKinds, ForFriendPointsGoOnWhenNobodySignsIn) {
    Open({.itsClass = "UIFUEFrendies", .stages = {"Read", "Nothing", "Read"}});
    // Goes straight to the stage that waits for the login. A refused login has to move it on,
    // which leaves only the last "Read" to be counted.
    GameFUEDialog::Running()->CurrentFUEObject()->SwitchStage(1);
    OverTheFence().OnFbLogin.Raise(false);
    EXPECT_EQ(Follow(), 1u);
}

TEST_F(TutorialKinds, ForFriendPointsGoOnWhenFriendsCanBeInvited) {
    Open({.itsClass = "UIFUEFrendiesPart2", .stages = {"Read", "Read", "Nothing", "Read"}});
    // Lets the third stage, which asks nothing, go on. The flag has to be lowered again by the
    // end, and the other three stages are counted.
    OverTheFence().canFrendiesFueCheckWindows = true;
    EXPECT_EQ(Follow(), 3u);
    EXPECT_FALSE(OverTheFence().canFrendiesFueCheckWindows);
    ExpectAllIsFree();
}

TEST_P(TutorialKinds, EndsAndGivesEveryLockBack) {
    const Kind& kind = GetParam();
    kind.prepare();
    // Gives the windows that the row has opened some frames before the lesson looks for its
    // target.
    Frame(20);
    Open(kind);
    EXPECT_EQ(Follow(), kind.hasItsTarget ? kind.stages.size() : 0);
    ExpectAllIsFree();
    // Waits for the outcome, as a scene or a level may start loading only after the lesson has
    // ended.
    EXPECT_TRUE(FramesUntil(kind.outcome));
}

INSTANTIATE_TEST_SUITE_P(, TutorialKinds, testing::ValuesIn(kinds), [](const auto& info) { return info.param.name; });

TEST_F(TutorialKinds, ThoseWithAFlagInTheSaveComeOnce) {
    SavesData& save = *Save()->SavesData();
    const std::optional<FUEConditions> forCoins = FUEConditionsLoader::Find(FUEConstants::FUE_QUEST_BY_COINS);
    // The same condition is asked twice: it has to look at the quests each time and not keep its
    // first answer.
    EXPECT_FALSE(forCoins->Condition(save));
    NextQuest().canBuy = true;
    EXPECT_TRUE(forCoins->Condition(save));
    // All of them go through one save in turn. If two shared a flag, the action of the first would
    // make the second no longer due, and its check fails unless it is marked as a test.
    for (const FUEConditions& each : FUEConditionsLoader::LoadFUEConditions()) {
        const bool wasDue = each.Condition(save);
        EXPECT_TRUE(wasDue || each.test) << each.FUEName << " shares its flag";
        each.PostAction(save);
        EXPECT_FALSE(each.Condition(save)) << each.FUEName;
    }
}
