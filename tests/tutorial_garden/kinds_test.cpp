// The kinds of tutorial that wait for their features, each with a layout as small as it may be.
#include "devtools/story_steps.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/mail/mail_system.h"
#include "engine/text/format.h"
#include "events/special_events/special_events_controller.h"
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

} // namespace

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
