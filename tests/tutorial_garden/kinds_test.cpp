// The kinds of tutorial that wait for their features, each with a layout as small as it may be.
#include "devtools/story_steps.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/mail/mail_system.h"
#include "engine/text/format.h"
#include "events/board/board_dialogs.h"
#include "events/board/board_events.h"
#include "events/board/roll_system.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "location/buildings/building.h"
#include "location/camera/camera_controller.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/saves_data.h"
#include "shop/bank/bank_parameters.h"
#include "story/quests/quest.h"
#include "support/started_game.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/fue_object.h"
#include "ui/hud/hud_manager.h"

#include <fstream>
#include <set>

namespace {

struct Kind {
    std::string name, itsClass, fields;
    std::vector<std::string> stages; // what each asks
    std::function<void()> prepare = [] {};
    std::function<bool()> outcome = [] { return true; };
    bool hasItsTarget = true; // otherwise it has to give up
};

bool IsOpen(const char* window) { return bool(FueTargets::Window(window)); }
Quest& NextQuest() { return *QuestSystem::Instance()->GetAnyAvailableQuest(); }
void OpenJournal() { Windows()->HUDManager->ForceOpenJournal(); }
void OpenDesk() { Game()->ShowHOEnterWindow(); }

int GateBuildTime() { return Game()->Locations()->GetBuildingByName("gate")->skinOptions.begin()->second->buildTime; }

const std::vector<Kind> kinds = {
    {"JournalPage",
     "UIFUEJournalPage",
     "bookmark='photosTab'",
     {"Read", "Read"},
     [] {},
     [] { return bool(FueTargets::Part("JournalDialog/album")); }},
    {"QuestByCoins", "UIFUEQuestByCoins", "", {"Tap"}, [] { NextQuest().canBuy = true, OpenJournal(); }},
    {"QuestByFrendies", "UIFUEQuestByFrendies", "", {"Tap"}, [] { NextQuest().frendies = 1, OpenJournal(); }},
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
    {"EventIcon", "UIFueEventIconAvailable", "", {"Read"}},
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

    {.name = "UnlockBooster",
     .itsClass = "UIFUEObjectUnlockBooster",
     .stages = {"Tap", "Read"},
     .prepare = LevelLoadController::OpenStall,
     .hasItsTarget = false},
    {.name = "SwitchScene",
     .itsClass = "UIFUESwitchScene",
     .stages = {"Tap"},
     .outcome = [] { return SceneLoader::Instance()->CurrentSceneName() == "GardenScene"; },
     .hasItsTarget = false},
    {.name = "InteriorIcon",
     .itsClass = "UIFUEObjectInteriorIcon",
     .fields = "buildingId='house'",
     .stages = {"Tap", "Read"},
     .hasItsTarget = false},
};

struct TutorialKinds : StartedGame, testing::WithParamInterface<Kind> {
    TutorialKinds() : StartedGame("settled") {}

    void Open(const Kind& kind) {
        std::string stages;
        for (const std::string& asks : kind.stages)
            stages += "<stage localizationTextKey='Energy.0' textPanelPosition='left' asks='" + asks + "'/>";
        std::filesystem::create_directories(folder + "/feature");
        std::ofstream(folder + "/feature/lesson.xml")
            << engine::Format("<layout><{0} name='lesson' like='base_ui/tutorials/lesson' {1}><stages>{2}</stages>"
                              "<Text name='keysLeft'/><Image name='round' raycastTarget='false' with='FUECircleMask' "
                              "targetImage='round' circleRect='hole'/></{0}></layout>",
                              kind.itsClass, kind.fields, stages);
        ASSERT_TRUE(engine::AssetStore::Open("feature", folder + "/feature"));

        const auto currency = MakeShared<CurrencyPart>();
        currency->currencyType = CrossCurrency::Frendies;
        event->parts = {currency};
        const auto told = MakeShared<EventFueParams>();
        told->EventItem = event;
        Windows()->GetWindow(UIConstants::DIALOG_GAME_FUE)->Open({}, {"feature/lesson", Shared<FUEParams>(told)});
    }

    // Does what it asks for, and tells how many of its stages have asked.
    size_t Follow() {
        std::set<int> asked;
        for (int frame = 0; frame < 300 && GameFUEDialog::Running(); ++frame, Frame()) {
            const Ref<UIRichFUEObject> lesson = GameFUEDialog::Running()->CurrentFUEObject();
            const std::optional<Vector2> place = lesson->WantedTouch();
            if (!place) continue;
            asked.insert(lesson->GetCurrentStageIndex());
            engine::Input::FeedTouch(1, engine::Touch::Phase::Began, *place);
            Frame();
            engine::Input::FeedTouch(1, engine::Touch::Phase::Ended, *place);
        }
        return asked.size();
    }

    const Shared<SpecialEventItem> event = MakeShared<SpecialEventItem>();
};

// A board's window that rolls for half a second, posts its points and finishes when nothing holds it.
template <class Window> struct RollingBoard : Window {
    static void Describe(ClassInfo<RollingBoard>& c) { c.template Base<BaseDialog>(); }
    void OnCreateDialog() override {
        this->fueRollButton = SceneObject::Create("roll", &this->Object());
        this->fueRollButton->template Add<engine::RectTransform>()->SetSize({100, 100});
        this->CurrencyButton = this->fueRollButton->template Add<engine::Button>();
        this->CurrencyButton->onClick.Add(this, [this] {
            rolledBy = part->RollController.moveLogic;
            this->StartRoutine(Roll());
        });
        if constexpr (std::is_same_v<Window, VorudUruzadeDialog>)
            this->fueFirefly = this->fueRollButton;
        else
            this->fueTickets = this->AlpacaToyShopButton = this->fueRollButton;
    }
    Routine Roll() {
        co_await Seconds(0.5);
        if constexpr (!std::is_same_v<Window, VorudUruzadeDialog>) {
            this->OnPostPointsFinish.Raise(10);
            while (this->OnPostRoutineCompleted.Any()) co_await NextFrame();
        }
        this->OnFinishRollEvent.Raise();
    }
    Ref<BoardEventPart> part;
    Shared<RollSystem::IMoveLogic> rolledBy;
};

struct BoardTutorials : TutorialKinds {
    // No event has an icon yet, so it begins behind that stage.
    template <class Item, class Part, class Window>
    Ref<RollingBoard<Window>> Begin(std::string_view id, const char* itsClass, std::vector<std::string> stages) {
        const auto item = MakeShared<Item>();
        item->id = id;
        item->popupName = std::string("Test") + itsClass;
        item->parts = {MakeShared<Part>()};
        game->SpecialEvents()->events = {item};
        const auto board = Windows()->GetWindow<RollingBoard<Window>>(item->popupName);
        board->part = item->template GetPart<Part>();
        Open({.itsClass = itsClass, .stages = std::move(stages)});
        GameFUEDialog::Running()->CurrentFUEObject()->SwitchStage(1);
        return board;
    }
    Ref<RollingBoard<DiceDialogAlpacas>> BeginAlpacas() {
        return Begin<TournamentEventItemDiceAlpacas, DiceEventPart, DiceDialogAlpacas>(
            GameConstants::ID_EVENT_DICE_ALPACAS, "UIFUEDiceAlpacas",
            {"Tap", "Read", "Tap", "Nothing", "Read", "Nothing", "Tap"});
    }
    static void SetUpTestSuite() {
        Classes::Add<RollingBoard<DiceDialogAlpacas>>("TestUIFUEDiceAlpacas");
        Classes::Add<RollingBoard<VorudUruzadeDialog>>("TestUIFUEVorudUruzade");
    }
};

} // namespace

TEST_F(BoardTutorials, SteerOneRollAndHoldItWhileItsPointsAreExplained) {
    const auto board = BeginAlpacas();
    EXPECT_EQ(Follow(), 4u);
    EXPECT_FALSE(GameFUEDialog::Running());
    EXPECT_TRUE(board->rolledBy.As<RollSystem::FUEMoveLogicAlpaca>());
    EXPECT_TRUE(board->part->RollController.moveLogic.As<RollSystem::MoveLogic>());
}

TEST_F(BoardTutorials, LetTheRollGoWhenTheyAreLeftEarly) {
    const auto board = BeginAlpacas();
    GameFUEDialog::Running()->CurrentFUEObject()->SwitchStage(2);
    EXPECT_TRUE(board->OnPostRoutineCompleted.Any());
    GameFUEDialog::Running()->Close();
    EXPECT_FALSE(board->OnPostRoutineCompleted.Any());
}

TEST_F(BoardTutorials, KeepTheCandyBoardsOfferBackOnlyMeanwhile) {
    const auto board = Begin<VorudUruzadeEventItem, VorudUruzadeEventPart, VorudUruzadeDialog>(
        GameConstants::ID_EVENT_CANDY_KINGDOM, "UIFUEVorudUruzade", {"Tap", "Read", "Tap"});
    EXPECT_TRUE(board->IsFueActive);
    EXPECT_EQ(Follow(), 2u);
    EXPECT_TRUE(board->rolledBy.As<RollSystem::FUEMoveLogic>());
    EXPECT_FALSE(board->IsFueActive);
}

TEST_P(TutorialKinds, EndsAndGivesEveryLockBack) {
    const Kind& kind = GetParam();
    kind.prepare();
    Frame(20);
    Open(kind);
    EXPECT_EQ(Follow(), kind.hasItsTarget ? kind.stages.size() : 0);
    EXPECT_FALSE(GameFUEDialog::Running());
    EXPECT_FALSE(Windows()->BlockEscapeButton);
    EXPECT_FALSE(game->GetMainCamera()->IsFreezed);
    EXPECT_EQ(game->GetMainCamera()->MinCommandPriority, CommandPriority::Default);
    EXPECT_TRUE(FramesUntil(kind.outcome));
}

INSTANTIATE_TEST_SUITE_P(, TutorialKinds, testing::ValuesIn(kinds), [](const auto& info) { return info.param.name; });

TEST_F(TutorialKinds, ThoseWithAFlagInTheSaveComeOnce) {
    SavesData& save = *Save()->SavesData();
    const std::optional<FUEConditions> forCoins = FUEConditionsLoader::Find(FUEConstants::FUE_QUEST_BY_COINS);
    EXPECT_FALSE(forCoins->Condition(save));
    NextQuest().canBuy = true;
    EXPECT_TRUE(forCoins->Condition(save));
    for (const FUEConditions& each : FUEConditionsLoader::LoadFUEConditions()) {
        const bool wasDue = each.Condition(save);
        EXPECT_TRUE(wasDue || each.test) << each.FUEName << " shares its flag";
        each.PostAction(save);
        EXPECT_FALSE(each.Condition(save)) << each.FUEName;
    }
}
