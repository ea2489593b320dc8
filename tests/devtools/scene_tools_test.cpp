#include "devtools/scene_tools.h"
#include "support/game_test.h"

namespace {

struct SceneTools : GameTest {
    // A parent with a tool on it and children as they are written: "a b(c)" would be too much, so all lie in a row.
    template <class T> Ref<T> On(const std::string& attributes, int children) {
        const std::string name = std::string(engine::ClassOf<T>().ShortName());
        std::string xml = "<" + name + " name=\"parent\" " + attributes + ">";
        for (int i = 0; i < children; ++i) xml += "<SpriteRenderer name=\"" + std::string(1, char('a' + i)) + "\"/>";
        return Read<T>(xml + "</" + name + ">");
    }
    static std::string Names(const Component& tool) {
        std::string names = tool.Object().Name() + ":";
        for (const SceneObject* child : tool.Object().Children())
            if (child->IsPresent()) names += " " + child->Name();
        return names;
    }
};

} // namespace

TEST_F(SceneTools, RenameAndReorder) {
    const auto renamer = On<Renamer>("", 2);
    renamer->Rename();
    EXPECT_EQ(Names(*renamer), "parent: Mud_0 Mud_1");

    const auto thinner = On<DestroyStep>("", 4);
    thinner->Clean();
    EXPECT_EQ(Names(*thinner), "parent: b d");

    const auto order = On<ChangeSiblingIndex>("", 3);
    order->ChangeIndex();
    EXPECT_EQ(Names(*order), "parent: c b a");
    order->ChangeIndex();
    EXPECT_EQ(Names(*order), "parent: a b c");
}

TEST_F(SceneTools, StepIntoTheDistance) {
    const auto steps = On<ZStep>("xStep=\"1\" onlyZ=\"true\"", 3);
    steps->Step();
    for (size_t i = 0; i < 3; ++i) {
        const Vector3 place = steps->Object().Child(i).LocalPosition();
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
    EXPECT_EQ(Names(*fill), "ground: tile tile_0 tile_1 tile_2 tile_3 tile_4 tile_5");
    const Vector3 second = fill->Object().Find("tile_3")->Position();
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
    const Rect area = whole->Get<engine::MeshRenderer>()->Bounds();
    EXPECT_FLOAT_EQ(area.x, 4);
    EXPECT_FLOAT_EQ(area.Right(), 14);
    EXPECT_FLOAT_EQ(area.y, 0);
    EXPECT_FLOAT_EQ(area.Top(), 4);
}
