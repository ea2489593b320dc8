/*
 * Plays the game once as a tester and once as a player. TestersGame turns the cheats on before the
 * game starts and can run a recorded journey, which wakes things listed with Asleep. PlayersGame
 * starts without them and checks that the list takes nothing new, the tools are missing from the
 * scene, and the cheat window stays empty even when opened.
 */
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "devtools/cheats/asleep.h"
#include "devtools/cheats/game_speed_control.h"
#include "devtools/cheats/iap_values_cheat_controll.h"
#include "engine/app/journey.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "persistence/purchases/iap_history.h"
#include "support/started_game.h"

namespace {

struct TestersGame : GameStart {
    TestersGame() {
        // This flag outlives the fixture, so the destructor turns it off again; otherwise the
        // player's tests would start with it on.
        Asleep::isListed = true;
        const auto settings = ResourceManager::GetGeneralSettings();
        settings->CheatMode = settings->QACheatMode = true;
        BecomePlayer("settled");
        Start();
        if (!ComesInto("GardenScene")) throw std::runtime_error("the game doesn't start");
    }
    ~TestersGame() override { Asleep::isListed = false; }
    // Steps through the journey with a frame after each step. An empty result means success, and
    // an error in the log counts before the journey's own failure.
    std::string Play(const std::string& journey) {
        engine::Journey played;
        played.Read(SOURCE_DIR "/tests/devtools/" + journey + ".journey");
        while (played.Step()) Frame();
        return played.SawError() ? "an error in the log" : played.Failure();
    }
};

int mothsSeen = 0;

} // namespace

TEST_F(TestersGame, WakesWhatATestHasAdded) {
    Asleep::Add("Moth", [] { ++mothsSeen; });
    // The same name is added twice on purpose: the moth must be woken once, not twice.
    Asleep::Add("Moth", [] { ++mothsSeen; });
    Asleep::Add("A quiet goodbye", "QuitGameDialog");
    EXPECT_EQ(Play("asleep"), "");
    EXPECT_EQ(mothsSeen, 1);
}

TEST_F(TestersGame, AWindowMaySetWhatWasPaid) {
    const auto page = Read<IapValuesCheatControll>(
        R"(<IapValuesCheatControll maxDepositInput="paid"><InputField name="paid"/></IapValuesCheatControll>)");
    std::string paid;
    // The number is stored and its field emptied. The word leaves the stored 20 alone.
    for (const char* typed : {"20", "much"}) {
        page->maxDepositInput->SetText(typed);
        page->SetMaxDeposit();
        paid += engine::Format("{0}, {1}; ", Save()->IAPHistory()->maxDepositValue, page->maxDepositInput->GetText());
    }
    EXPECT_EQ(paid, "20, ; 20, much; ") << "what is no number stays in its field";
}

struct PlayersGame : StartedGame {
    PlayersGame() : StartedGame("settled") {}
};

TEST_F(PlayersGame, HasNothingForTesters) {
    const size_t rows = Asleep::Rows().size();
    Asleep::Add("Late moth", [] {});
    EXPECT_EQ(Asleep::Rows().size(), rows);
    EXPECT_FALSE(world.Find("testers"));
    EXPECT_FALSE(Windows()->HasWindow("CheatsDialog"));
    EXPECT_TRUE(world.FindAll<GameSpeedControl>().empty());

    // No file switches it over, and whoever opens the window all the same finds an empty panel.
    GeneralSettings settings;
    engine::FromJson(R"({"CheatMode": true, "QACheatMode": true})", settings, engine::RecordStyle::JsonByName);
    EXPECT_FALSE(settings.CheatMode || settings.QACheatMode);
    const Ref<BaseDialog> window = Windows()->GetWindow("CheatsDialog");
    window->Open();
    Frame(2);
    // The search has to include what is switched off, because the control is there but not active.
    EXPECT_FALSE(window->GetInChildren<GameSpeedControl>(true)->IsActive());
}
