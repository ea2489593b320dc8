/*
 * Runs the tools that arrange, rename, recolour or clear the children of a scene object, and
 * compares what is left with a short list of names or a few measures. Most tests let On build a
 * parent with the tool on it and children named a, b, c, then fill the tool's references through
 * Point and call its method directly. Where a result is ready only with the next frame, a Frame
 * stands between the call and the check.
 */
#include "devtools/scene_tools.h"

#include "devtools/authoring/workshop.h"
#include "engine/base/log.h"
#include "engine/physics/collider.h"
#include "location/buildings/building_scenelet.h"
#include "location/changes/building_transitions.h"
#include "location/waypoints/scene_waypoints.h"
#include "support/game_test.h"

namespace {

struct SceneTools : GameTest {
    SceneTools() { AddWorkshop(); }
    // A parent with a tool on it and children as they are written: "a b(c)" would be too much, so all lie in a row.
    template <class T> Ref<T> On(const std::string& attributes, int children) {
        // The short name of the class is also the name of its element, so the type alone decides
        // which tool is read.
        const std::string name = std::string(engine::ClassOf<T>().ShortName());
        std::string xml = "<" + name + " name=\"parent\" " + attributes + ">";
        for (int i = 0; i < children; ++i) xml += "<SpriteRenderer name=\"" + std::string(1, char('a' + i)) + "\"/>";
        return Read<T>(xml + "</" + name + ">");
    }
    // Children that have been destroyed are left out, so a tool's result can be read right away,
    // without a Frame in between.
    static std::string Names(const Component& tool) {
        std::string names = tool.Object().Name() + ":";
        for (const SceneObject* child : tool.Object().Children())
            if (child->IsPresent()) names += " " + child->Name();
        return names;
    }
    // As the bench does when somebody types what a field refers to.
    static void Point(Component& tool, const char* fieldName, const std::vector<engine::Watched*>& targets) {
        // The cast gives the address of the whole object, whatever base the reference was taken
        // from; the field is looked up from there.
        const auto found = tool.GetClass().FindField(dynamic_cast<void*>(&tool), fieldName);
        const engine::Type& type = *found.field->type;
        engine::FieldValue value(*found.field, found.part);
        // In a list each target gets a new item of its own; a single field is pointed at the
        // target itself. Store comes last, once all targets are in.
        for (engine::Watched* target : targets)
            EXPECT_TRUE(type.kind == engine::Kind::List ? type.item->point(type.add(value.Data()), target)
                                                        : type.point(value.Data(), target));
        value.Store();
    }
    static const Ref<engine::SpriteRenderer> Picture(const Component& tool, size_t child) {
        return tool.Object().Child(child).Get<engine::SpriteRenderer>();
    }
};

} // namespace

TEST_F(SceneTools, RenameAndReorder) {
    const auto renamer = On<Renamer>("", 2);
    renamer->Rename();
    EXPECT_EQ(Names(*renamer), "parent: Mud_0 Mud_1");

    const auto thinner = On<DestroyStep>("", 4);
    thinner->Clean();
    // Every second child goes, beginning with the first.
    EXPECT_EQ(Names(*thinner), "parent: b d");

    const auto order = On<ChangeSiblingIndex>("", 3);
    order->ChangeIndex();
    EXPECT_EQ(Names(*order), "parent: c b a");
    // The order is turned round each time, so a second call brings back the first order.
    order->ChangeIndex();
    EXPECT_EQ(Names(*order), "parent: a b c");
}

TEST_F(SceneTools, StepIntoTheDistance) {
    const auto steps = On<ZStep>("xStep=\"1\" onlyZ=\"true\"", 3);
    steps->Step();
    for (size_t i = 0; i < 3; ++i) {
        const Vector3 place = steps->Object().Child(i).LocalPosition();
        // With onlyZ the xStep of 1 has no effect; depth grows by 0.015 for each child, which puts
        // the third at 0.03.
        EXPECT_FLOAT_EQ(place.x, 0);
        EXPECT_FLOAT_EQ(place.z, 0.015f * float(i));
    }
}

TEST_F(SceneTools, LayADiamondOfTiles) {
    const auto fill = Read<Fill>(R"(<Fill name="ground" spriteR="tile" line="3" colum="2" overLapX="4">
        <SpriteRenderer name="tile"/></Fill>)");
    const Vector2 size{44, 20};
    engine::SpriteArt art;
    art.size = size;
    engine::Sprite tile("tile", art);
    fill->GetInChildren<engine::SpriteRenderer>()->SetSprite(&tile);
    fill->FillPlane();
    // Three times two gives six tiles, numbered from 0, next to the one they are copied from.
    EXPECT_EQ(Names(*fill), "ground: tile tile_0 tile_1 tile_2 tile_3 tile_4 tile_5");
    const Vector3 second = fill->Object().Find("tile_3")->Position();
    // The overlap is taken off the width before it is divided: (44 - 4) / 200 = 0.2 to the left,
    // and 20 / 200 = 0.1 up.
    EXPECT_FLOAT_EQ(second.x, -(size.x - 4) / 200);
    EXPECT_FLOAT_EQ(second.y, size.y / 200);
    EXPECT_FLOAT_EQ(second.z, 0.03f);
    fill->Clean();
    EXPECT_EQ(Names(*fill), "ground: tile");
}

TEST_F(SceneTools, JoinPolygonsWhereTheyStand) {
    const auto whole = Read<ExampleClass>(R"(<ExampleClass name="whole" position="10,0" scale="2,2">
        <GeneratedMesh vertices="0,0,0;1,0,0;0,1,0" position="1,0"/>
        <GeneratedMesh vertices="0,0,0;1,0,0;1,1,0;0,1,0" scaleCoef="2" position="-3,0"/></ExampleClass>)");
    whole->Combain();
    Frame();
    // The parent's place and scale count for both parts. The square starts at 10 + 2 * -3 = 4 and
    // is 2 * 2 = 4 high; the triangle ends at 10 + 2 * (1 + 1) = 14.
    const Rect area = whole->Get<engine::MeshRenderer>()->Bounds();
    EXPECT_FLOAT_EQ(area.x, 4);
    EXPECT_FLOAT_EQ(area.Right(), 14);
    EXPECT_FLOAT_EQ(area.y, 0);
    EXPECT_FLOAT_EQ(area.Top(), 4);
}

TEST_F(SceneTools, OtherGreensLeaveTheShape) {
    const auto field = Read<VertexColorRandomizer>(
        R"(<VertexColorRandomizer name="field"><GeneratedMesh name="patch" with="MeshRenderer" meshFilter="patch"
            vertices="0,0,0;2,0,0;0,1,0"/></VertexColorRandomizer>)");
    field->Setcolor();
    Frame();
    // New colours must not move the corners, so the area still ends at 2 and 1.
    const Rect area = field->Object().Child(0).Get<engine::MeshRenderer>()->Bounds();
    EXPECT_FLOAT_EQ(area.Right(), 2);
    EXPECT_FLOAT_EQ(area.Top(), 1);
}

TEST_F(SceneTools, NamePartsOfABuildingsChangeThatAreGone) {
    const auto tool = Read<ApplyCash>(R"(<ApplyCash name="house">
        <BuildingTemplateTransitionAnimation name="change"><SpriteRenderer name="wall"/><SpriteRenderer name="roof"/>
        </BuildingTemplateTransitionAnimation></ApplyCash>)");
    const auto change = tool->Object().Child(0).Get<BuildingTemplateTransitionAnimation>();
    ASSERT_EQ(change->GetCachedScenelets().size(), 2u);
    change->Object().Child(0).Destroy();
    // The wall has to be really gone before the tool looks, while the list of two scenelets still
    // has its place, number 0.
    Frame();
    engine::ExpectedErrors errors;
    tool->CashApplay();
    EXPECT_TRUE(errors.Contains("house/change: Animation's link is absent! 0"));
    // FillForward collects the scenelets that are left. Take then empties the list of errors, so
    // that the last check sees just those of the second call.
    change->FillForward();
    errors.Take();
    tool->CashApplay();
    EXPECT_EQ(errors.Take(), "");
}

TEST_F(SceneTools, KnowPicturesByTheirNames) {
    engine::SpriteArt art;
    art.size = {40, 40};
    // Two different pictures share the name "a". The checks compare addresses, so they tell which
    // of the two was taken.
    engine::Sprite a("a", art), otherA("a", art), oak("oak", art);

    const auto finder = On<FindSpriteFromAtlas>("", 2);
    Point(*finder, "sprites", {&a, &oak});
    finder->FindSprites();
    EXPECT_EQ(Picture(*finder, 0)->Sprite(), &a);
    // No picture is called "b", so the second child stays without one.
    EXPECT_FALSE(Picture(*finder, 1)->Sprite());

    const auto swapper = On<AutomaticAssemblyObjects>("", 2);
    Picture(*swapper, 0)->SetSprite(&a);
    Point(*swapper, "swapSprites", {&otherA});
    engine::ExpectedErrors hasNone;
    swapper->SwapSprite();
    // The picture was replaced by the other one of the same name.
    EXPECT_EQ(Picture(*swapper, 0)->Sprite(), &otherA);

    const auto random = On<RandomAssignSprite>("maxRandomValue=\"1\"", 3);
    SceneObject& parent = random->Object();
    // With a single picture to choose from, chance can't change the result. The first child isn't
    // in the pull and stays as it is.
    Point(*random, "randomPullSprite", {&oak});
    Point(*random, "soursePull", {&parent.Child(1), &parent.Child(2)});
    random->FillRandomSprite();
    EXPECT_FALSE(Picture(*random, 0)->Sprite());
    EXPECT_EQ(Picture(*random, 2)->Sprite(), &oak);
    EXPECT_LE(std::abs(parent.Child(2).LocalPosition().x), 1);
    // Copies of the first child take the places of the other two, which shows in their names.
    Point(*random, "randomPullObj", {&parent.Child(0)});
    random->FillRandomObj();
    EXPECT_EQ(Names(*random), "parent: a a a");

    const auto remover = On<DestroyObjects>("", 3);
    for (const size_t oaks : {0, 2}) Picture(*remover, oaks)->SetSprite(&oak);
    Point(*remover, "sourseSprite", {&oak});
    remover->DestroyObject();
    EXPECT_EQ(Names(*remover), "parent: b");

    const auto closer = On<RemoveColider>("", 2);
    for (const size_t each : {0, 1}) closer->Object().Child(each).Add<engine::BoxCollider2D>();
    Picture(*closer, 0)->SetSprite(&oak);
    // The reference is a renderer here, not a sprite: the child that shows the same picture loses
    // its collider, and the one without a picture keeps it.
    Point(*closer, "referenceSprite", {Picture(*closer, 0).Get()});
    closer->RemoveCol();
    EXPECT_FALSE(closer->Object().Child(0).Get<engine::BoxCollider2D>());
    EXPECT_TRUE(closer->Object().Child(1).Get<engine::BoxCollider2D>());

    const auto checker = On<CheckMatchNames>("spriteName=\"oak\"", 2);
    Picture(*checker, 1)->SetSprite(&oak);
    std::string told;
    const int id = engine::Log::AddListener([&](const engine::LogLine& line) { told += std::string(line.text) + ";"; });
    checker->CheckNullSR();
    checker->FindSprite();
    // The listener writes into a local string, so it has to be removed before that string is gone.
    engine::Log::RemoveListener(id);
    // The first check names the child without a picture, the second the one that shows the oak.
    EXPECT_EQ(told, "a;b;");
}

TEST_F(SceneTools, NameWaysAndBuildingsLikeTheirObjects) {
    // The layout sets no nodeName, so "gate" can only have come from the name of the object. The
    // building below is tested in the same way.
    const auto ways = Read<WayPointsName>("<WayPointsName><WaypointNode name='gate'/></WayPointsName>");
    ways->RemanePoint();
    EXPECT_EQ(ways->GetInChildren<WaypointNode>()->nodeName, "gate");
    const auto houses = Read<AddBuildingTM>("<AddBuildingTM><BuildingScenelet name='well'/></AddBuildingTM>");
    houses->BuildingName();
    EXPECT_EQ(houses->GetInChildren<BuildingScenelet>()->buildingName, "well");
}
