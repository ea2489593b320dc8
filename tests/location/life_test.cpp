#include "support/garden_test.h"

#include "engine/draw/renderer.h"
#include "engine/ui/rect_transform.h"
#include "location/buildings/building_scenelet.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/passers/passers_controller.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "persistence/location/location_block.h"

namespace {

struct LifeTest : GardenTest {
    LifeTest() {
        heroine = game->Characters()->mainCharacter;
        Frame();
    }
    Vector2 Place(const Ref<BaseCharacter>& who) const { return who->GetPosition().XY(); }
    Ref<BaseCharacter> heroine;
};

} // namespace

TEST_F(LifeTest, ANewGardenHasItsHeroineAndRemembersHer) {
    ASSERT_TRUE(heroine);
    EXPECT_EQ(heroine->GetPosition(), Vector3(9.1f, 70, 0));
    heroine->Object().SetPosition({12, 71});
    game->Characters()->UpdateCharactersData();

    const Shared<CharactersBlock> save = game->Characters()->save;
    game->Characters()->Dispose();
    Frame();
    EXPECT_FALSE(heroine);
    game->Characters()->Initialize(save);
    game->Characters()->LoadStartCharactersIdles();
    EXPECT_EQ(Place(game->Characters()->mainCharacter), (Vector2{12, 71}));
    EXPECT_EQ(game->Characters()->GetAllCharacters().size(), 1u);
}

TEST_F(LifeTest, WhoIsThereIsMovedInsteadOfMadeAgain) {
    heroine->MovementController()->MoveToTarget({15, 71}, 1);
    const Ref<BaseCharacter> same = game->Characters()->CreateCharacterInScene("Orvina", {10, 71}, {}, false, {});
    EXPECT_EQ(same, heroine);
    Frame(30);
    EXPECT_EQ(Place(heroine), (Vector2{10, 71}));
    EXPECT_FALSE(game->Characters()->CreateCharacterInScene("Nobody", {10, 71}, {}, false, {}));
    EXPECT_FALSE(game->Characters()->GetCharacterByName(""));
}

TEST_F(LifeTest, TheHeroineWalksWhereThePathIsTapped) {
    const Vector3 goal{9.6f, 73.6f}; // before the house, behind the fountain
    Tap(goal);
    EXPECT_TRUE(heroine->MovementController()->IsMoving());
    int behind = 0;
    for (int i = 0; i < 900 && heroine->MovementController()->IsMoving(); ++i) {
        Frame();
        const Vector2 way = Place(heroine) - Vector2{9.72f, 71.2f}; // the fountain's basin
        behind += std::abs(way.x) < 1 && std::abs(way.y) < 0.4f;
    }
    EXPECT_EQ(behind, 0) << "she walked through the water";
    EXPECT_LT((Place(heroine) - goal.XY()).Length(), 0.1f);
    // What stands farther away is drawn before what is nearer.
    const auto fountain = world.Find("fountain/finished")->Get<engine::SpriteRenderer>();
    EXPECT_LT(heroine->Get<engine::SortingGroup>()->SortingOrder(), fountain->SortingOrder());
}

TEST_F(LifeTest, WhatLiesOnTopAnswersToATap) {
    camera->MoveCameraByTargetPositionImmediately({9.5f, 71.5f}, CommandPriority::Default);
    Frame(2);
    Tap({9.1f, 71.2f}); // her face, before the fountain
    EXPECT_TRUE(world.Find("Orvina/bubble")->IsActive());
    EXPECT_FALSE(world.Find("tap_drops"));
    heroine->Object().SetPosition({9.7f, 72}); // behind it
    Frame(2);
    engine::Renderer::UpdateAll(); // as when it is drawn
    Tap({9.7f, 72.2f});
    EXPECT_TRUE(world.Find("tap_drops"));
    EXPECT_FALSE(heroine->MovementController()->IsMoving());
}

TEST_F(LifeTest, WhatTheHeroineSaysIsNeverCutOff) {
    heroine->Object().SetPosition({9.7f, 74});
    for (const Vector2 view : {Vector2{9.5f, 71.5f}, Vector2{3, 74}}) {
        camera->MoveCameraByTargetPositionImmediately(view, CommandPriority::Default);
        Frame(2);
        Tap({9.7f, 74.6f});
        Frame(180);
        const engine::RectTransform& bubble = *engine::RectTransform::Of(world.Find("Orvina/bubble").Get());
        const Rect shown = bubble.WorldRect();
        const Vector3 topRight(shown.x + shown.width, shown.y + shown.height);
        const Vector2 corner = camera->MainCamera()->WorldToScreen(topRight).XY();
        EXPECT_LT(corner.x, 1280);
        EXPECT_LT(corner.y, 720 - 66) << "the counters are there";
    }
}

TEST_F(LifeTest, ADraggedViewIsNoTap) {
    Touch(1, Phase::Began, {640, 100});
    Frame();
    Touch(1, Phase::Moved, {640, 160});
    Frame();
    Touch(1, Phase::Ended, {640, 160});
    Frame(2);
    EXPECT_FALSE(heroine->MovementController()->IsMoving());
}

TEST_F(LifeTest, PassersComeCrossTheGardenAndComeAgain) {
    const Ref<PassersController>& passers = PassersController::Instance();
    passers->Initialize();
    std::map<std::string, int> visits;
    std::set<std::string> there;
    for (int i = 0; i < 60 * 400; ++i) {
        Frame();
        std::set<std::string> now;
        for (const auto& [name, character] : game->Characters()->GetAllCharacters())
            if (character && character != heroine) now.insert(name);
        for (const std::string& name : now) visits[name] += !there.contains(name);
        there = now;
    }
    EXPECT_EQ(visits.size(), 4u);
    for (const auto& [name, count] : visits) EXPECT_GE(count, 2) << name;
    game->Characters()->UpdateCharactersData();
    EXPECT_EQ(game->Characters()->save->charactersData->size(), 1u) << "only the heroine is saved";

    // While they are held, everybody leaves and nobody comes.
    passers->PauseSystem(true);
    Frame(60 * 60);
    EXPECT_EQ(game->Characters()->GetAllCharacters().size(), 1u);
}

TEST_F(LifeTest, BuildingsShowTheirStep) {
    game->Locations()->Initialize();
    game->Locations()->LoadLocation(nullptr, Action<>([] {}));
    const Shared<Building> fountain = game->Locations()->GetBuildingByName("fountain");
    const Ref<BuildingScenelet> view = fountain->buildingView;
    const auto shown = [&] {
        std::string names;
        for (const SceneObject* skin : view->Object().Children())
            if (skin->IsActive()) names += skin->Name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "finished ");
    const Vector3 size = view->Object().LocalScale();
    game->Locations()->ProgressBuilding("fountain", "ruined");
    EXPECT_EQ(shown(), "ruined ");
    Frame(5);
    EXPECT_NE(view->Object().LocalScale(), size) << "it bounces";
    EXPECT_TRUE(world.Find("sparkle"));
    game->Locations()->ProgressBuilding("fountain", "plain"); // in the middle of it
    Frame(90);
    EXPECT_EQ(shown(), "plain ");
    EXPECT_LT((view->Object().LocalScale() - size).Length(), 0.001f);
    game->Locations()->ProgressBuilding("fountain", "no such step");
    EXPECT_EQ(shown(), "plain ");

    // And from the save.
    const auto save = MakeShared<LocationBlock>();
    game->Locations()->saveData = save;
    game->Locations()->Save();
    game->Locations()->Initialize();
    game->Locations()->LoadLocation(save, Action<>([] {}));
    EXPECT_EQ(shown(), "plain ");
}

TEST_F(GardenTest, IsSwitchedOffAsAWhole) {
    EXPECT_FALSE(world.FindAll<engine::SpriteRenderer>().empty());
    LocationAssetsHolder::Instance()->Object().SetActive(false);
    EXPECT_TRUE(world.FindAll<engine::SpriteRenderer>().empty());
}

// ---- Ways

TEST(WaysTest, LeadAlongThePointsAndEndBesideThem) {
    // 0 - 1 - 2, and 3 - 4 apart from them.
    WaypointMap map;
    map.reach = 0.5f;
    map.points = {{"a", {0, 0}, {1}}, {"b", {2, 0}, {2}}, {"c", {2, 2}, {}}, {"d", {9, 0}, {4}}, {"e", {10, 0}, {}}};
    const struct {
        Vector3 from, to;
        std::vector<Vector3> path;
    } cases[] = {
        {{0.5f, 0}, {1.5f, 0.2f}, {{1.5f, 0.2f}}},                // on the same way: straight there
        {{0, 0}, {2, 1}, {{0, 0}, {2, 0}, {2, 1}}},               // round a corner
        {{2, 2}, {0, 0.1f}, {{2, 2}, {2, 0}, {0, 0}, {0, 0.1f}}}, // also against the way
        {{1, 0}, {4, 1}, {{1, 0}, {2, 0}, {2, 1}, {2.5f, 1}}},    // too far aside
        {{0, 0}, {9.5f, 0}, {}},                                  // nothing leads there
    };
    for (const auto& c : cases) {
        const std::vector<Vector3> path = map.FindPath(c.from, c.to);
        ASSERT_EQ(path.size(), c.path.size()) << "to " << c.to.x;
        for (size_t i = 0; i < path.size(); ++i) EXPECT_LT((path[i] - c.path[i]).Length(), 0.001f) << i;
    }
    EXPECT_EQ(map.Find("d"), &map.points[3]);
    EXPECT_EQ(map.Find(""), nullptr);
    EXPECT_TRUE(WaypointMap().FindPath({}, {1, 1}).empty());
}

TEST_F(GardenTest, EveryPointOfTheGardenCanBeReached) {
    const auto ways = ResourceManager::GetSceneSettings()->CurrentSceneData().waypointSystem;
    for (const WaypointMap& map : ways->maps)
        for (const WaypointData& point : map.points)
            EXPECT_FALSE(map.FindPath(map.points[0].position, point.position).empty()) << point.nodeName;
}
