/*
 * Runs a started game and checks boosters, named scene objects, the level draw of the endless mode
 * and the question about tracking. Results are read from what the game tells its listeners, from
 * the saved progress and from expected errors. Objects made here need a frame before the game
 * knows them.
 */
#include "core/links/idfa_request_manager.h"
#include "events/fair/m3_tournament_settings.h"
#include "location/characters/animation_objects.h"
#include "support/started_game.h"

namespace {

struct Spendings : Component, IIngameSpendingsAnalyticsHandler {
    static void Describe(ClassInfo<Spendings>& c) { c.Base<Component>(); }
    void BoostersSpend(const DTOBoostersSpend& record) override { heard += record.name + "/" + record.hoName + " "; }
    std::string heard;
};

} // namespace

TEST_F(StartedGame, BoostersAreUsedUpAndToldOf) {
    const Ref<Spendings> spendings = SceneObject::Create("spendings")->Add<Spendings>();
    AnalyticsController::Instance()->AddHandler(spendings);
    std::string counts;
    game->OnBoosterCountChange.Add([&](BoosterType, int count) { counts += std::to_string(count) + " "; });
    // Emptying the stock first makes the later numbers exact, whatever a new player is given.
    while (game->UseBooster(BoosterType::Clock)) {
    } // what a new player has
    spendings->heard.clear();
    game->AddBooster(BoosterType::Clock, 2);
    EXPECT_TRUE(game->UseBooster(BoosterType::Clock));
    EXPECT_TRUE(game->UseBooster(BoosterType::Clock));
    EXPECT_FALSE(game->UseBooster(BoosterType::Clock));
    EXPECT_EQ(spendings->heard, "Clock/none Clock/none ");
    // The counter was listening while the stock was emptied too, so a single "2 " shows that using
    // boosters here reports no count.
    EXPECT_EQ(counts, "2 ") << "outside of levels only new ones are told of";
}

TEST_F(StartedGame, ScenariosFindThingsByName) {
    std::vector<Ref<AnimationObject>> gates;
    for (int i = 0; i < 2; ++i) {
        gates.push_back(SceneObject::Create("gate")->Add<AnimationObject>());
        gates.back()->ObjectName = "gate";
    }
    Frame();
    EXPECT_EQ(game->GetAnimationObjectByName("gate"), gates);
    EXPECT_TRUE(game->GetAnimationObjectByName("").empty());
    engine::ExpectedErrors errors;
    // Adding an object twice is reported, yet it isn't listed twice: it moves behind the other
    // gate.
    game->AddAnimationObject(gates[0]);
    EXPECT_TRUE(errors.Contains("already present in dictionary _animationObjects. ObjectName: gate"));
    EXPECT_EQ(game->GetAnimationObjectByName("gate"), (std::vector{gates[1], gates[0]}));
    gates[1]->Object().Destroy();
    EXPECT_EQ(game->GetAnimationObjectByName("gate").size(), 1u);
}

TEST_F(StartedGame, TheEndlessModeDrawsItsNextLevel) {
    M3TournamentSettings settings;
    EXPECT_EQ(game->GetRandomM3Level(settings), 1);
    settings.levels = {4, 7};
    for (int i = 0; i < 10; ++i) {
        // The drawn level is kept in the progress and 0 stands for none, so this makes each round
        // draw again.
        progress->infM3Level = 0;
        const int level = game->GetRandomM3Level(settings);
        EXPECT_TRUE(level == 4 || level == 7);
        EXPECT_EQ(progress->infM3Level, level);
    }
    engine::ExpectedErrors errors;
    // A kept level without field data is reported and replaced by another draw.
    progress->infM3Level = 99;
    EXPECT_NE(game->GetRandomM3Level(settings), 99);
    EXPECT_TRUE(errors.Contains("Match3 Level Field Data Is absent 99"));
}

TEST_F(StartedGame, PlayersAreAskedAboutTrackingOnce) {
    const Ref<BaseDialog> window = SceneObject::Create("window")->Add<BaseDialog>();
    window->nameId = UIConstants::DIALOG_IDFA_REQUEST;
    Windows()->AddWindow(window);
    const Ref<IdfaRequestManager> manager = IdfaRequestManager::CreateInstance(false);
    int answers = 0;
    IdfaConfig config;
    config.type = "Custom";
    manager->ShowIdfaWindow(config, [&] { ++answers; });
    Frame(10);
    EXPECT_EQ(answers, 0);
    window->Close();
    Frame(10);
    EXPECT_EQ(answers, 1);
    // No frame passes before the next check, so the second answer must come within the call
    // itself.
    manager->ShowIdfaWindow(config, [&] { ++answers; });
    EXPECT_EQ(answers, 2);
}
