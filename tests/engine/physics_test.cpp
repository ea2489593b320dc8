/*
 * Checks point queries, rays and triggers against small scenes whose results can be worked out by
 * hand. Make puts one component on a new object, and the object's name is what shows up in the
 * results: At joins the names found at a point, and a Watcher appends +name or -name to the shared
 * text met. Frame moves the clock, then the world, and hands over what met has gathered, leaving
 * it empty for the next step.
 */
#include "engine/base/clock.h"
#include "engine/draw/renderer.h"
#include "engine/physics/physics.h"
#include "engine/scene/world.h"
#include "support/sources.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string met;

struct Watcher : Component {
    void OnTriggerEnter(Component& other) override { met += "+" + other.Object().Name() + " "; }
    void OnTriggerLeave(Component& other) override { met += "-" + other.Object().Name() + " "; }
};

// Adds 20 components to the object that is just being told, so its list of components grows while
// the hooks run.
struct Grower : Component {
    void OnTriggerEnter(Component&) override {
        for (int i = 0; i < 20; ++i) Object().Add<Watcher>();
    }
};

struct PhysicsTest : testing::Test {
    PhysicsTest() {
        Clock::SetByHand(0.1);
        StartPhysics(world);
        met.clear();
    }
    ~PhysicsTest() override { Clock::Reset(); }
    template <class T> Ref<T> Make(const char* name, Vector3 at, SceneObject* parent = nullptr) {
        const Ref<SceneObject> object = SceneObject::Create(name, parent);
        object->SetLocalPosition(at);
        return object->Add<T>();
    }
    std::string Frame() {
        Clock::NextFrame();
        world.Frame();
        return std::exchange(met, {});
    }
    // A mask of -1 has all bits set and so takes every layer; otherwise bit n stands for layer n.
    static std::string At(Vector2 point, int layers = -1) {
        std::string names;
        for (const Ref<Collider2D>& c : Physics::At(point, layers)) names += c->Object().Name() + " ";
        return names;
    }
    World world;
};

} // namespace

TEST_F(PhysicsTest, APointFindsAllThatLieThereTheLaterFirst) {
    Make<BoxCollider2D>("box", {0, 0})->SetSize({4, 2});
    Make<CircleCollider2D>("circle", {1, 0})->SetRadius(1);
    const Ref<PolygonCollider2D> dent = Make<PolygonCollider2D>("dent", {0, 0});
    // The upper edge falls to (0, 0) and leaves a notch: at x 0.5 the shape ends at y 0.5, so
    // (0.5, 0.6) is outside it but still in the circle and the box.
    dent->SetPoints({{-3, -3}, {-3, 3}, {0, 0}, {3, 3}, {3, -3}});
    dent->Object().layer = 5;
    const struct {
        Vector2 point;
        const char* found;
    } cases[] = {
        {{0.5f, 0.6f}, "circle box "}, {{1.5f, 0}, "dent circle box "}, {{0, 2}, ""},
        {{2.5f, 2}, "dent "},          {{-1.9f, 0.9f}, "dent box "},    {{9, 9}, ""},
    };
    for (const auto& [point, found] : cases) EXPECT_EQ(At(point), found) << point.x << "," << point.y;
    EXPECT_EQ(At({1.5f, 0}, 1 << 5), "dent ");
    dent->SetEnabled(false);
    EXPECT_EQ(At({2.5f, 2}), "");
}

TEST_F(PhysicsTest, ShapesFollowTheirObjectsMirroredOnesToo) {
    const Ref<SceneObject> scene = SceneObject::Create("scene");
    const Ref<BoxCollider2D> box = Make<BoxCollider2D>("box", {3, 0}, scene.Get());
    box->SetOffset({1, 0});
    EXPECT_EQ(At({4, 0}), "box ");
    scene->SetLocalScale({-1, 1, 1});
    EXPECT_EQ(At({4, 0}), "");
    EXPECT_EQ(At({-4, 0}), "box ");
    // The turn takes the offset (1, 0) to (0, 1), the object stands at x 3, and the parent mirrors
    // the sum (3, 1) to (-3, 1).
    box->Object().SetLocalAngles({0, 0, 90});
    EXPECT_EQ(At({-3, 1}), "box ");
    EXPECT_EQ(box->Bounds().width, 1);
}

TEST_F(PhysicsTest, ABoxTakesTheSizeOfItsSpriteWithClearEdges) {
    SpriteArt art;
    art.size = {300, 50};
    art.inked = {100, 0, 100, 50};
    art.pivot = {0, 0};
    Sprite sprite("plank", art);
    const Ref<SpriteRenderer> picture = Make<SpriteRenderer>("plank", {0, 0});
    picture->SetSprite(&sprite);
    const Ref<BoxCollider2D> box = picture->Object().Add<BoxCollider2D>();
    // The whole 300 x 50 pixels count, at 100 to the unit, and not just the inked part.
    EXPECT_EQ(box->Size(), Vector2(3, 0.5f));
    EXPECT_EQ(At({2.9f, 0.1f}), "plank ");
    picture->Object().SetLocalAngles({0, 0, 90});
    EXPECT_FLOAT_EQ(picture->Bounds().height, 3);
    EXPECT_FLOAT_EQ(picture->Bounds().x, -0.5f);
}

TEST_F(PhysicsTest, APolygonFollowsThePicture) {
    // A broad foot and a thin pole in its middle, on a page of 64 x 64 pixels.
    const auto draw = []() -> std::optional<Pixels> {
        Pixels pixels{64, 64, std::vector<uint8_t>(64 * 64 * 4)};
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x)
                if (y >= 48 || (x >= 28 && x < 36)) pixels.rgba[size_t(y * 64 + x) * 4 + 3] = 255;
        return pixels;
    };
    SpriteArt art;
    art.page = Surface::FromSource(64, 64, SourceOf(draw));
    art.size = {400, 400};
    art.inked = {0, 0, 400, 400};
    art.pivot = {0.5f, 0};
    Sprite sprite("lamp", art);
    const Ref<SpriteRenderer> picture = Make<SpriteRenderer>("lamp", {0, 0});
    picture->SetSprite(&sprite);
    picture->Object().Add<PolygonCollider2D>();
    // The 400 pixels span 4 units, x from -2 to 2 and y from 0 to 4. The foot has 16 of 64 rows
    // and is 1 high; the pole has 8 of 64 columns and ends 0.25 from the middle.
    EXPECT_EQ(At({1.8f, 0.5f}) + At({0, 3.8f}), "lamp lamp ");
    EXPECT_EQ(At({1.8f, 2}) + At({-1, 3.8f}), "");
}

TEST_F(PhysicsTest, RaysMeetSolidShapesInTheirOrder) {
    const Ref<BoxCollider> ground = Make<BoxCollider>("ground", {0, 0, 10});
    ground->size = {100, 100, 0};
    ground->Object().layer = 3;
    Make<SphereCollider>("ball", {0, 0, 5})->radius = 1;
    const Ref<CapsuleCollider> walker = Make<CapsuleCollider>("walker", {0, 0.5f, 7});
    walker->radius = 0.5f;
    walker->Object().SetLocalScale({2, 1, 1});
    const auto names = [](const std::vector<RayHit>& hits) {
        std::string all;
        for (const RayHit& hit : hits)
            all += hit.collider->Object().Name() + std::to_string(std::lround(hit.distance * 10)) + " ";
        return all;
    };
    // Distances are shown in tenths, and the direction's length of 2 doesn't change them. The x
    // scale of 2 makes the walker's radius 1, and the ray passes 0.5 below its centre: 7 - sqrt(1
    // - 0.25) is 6.13, hence 61.
    EXPECT_EQ(names(Physics::RayAll({0, 0, 0}, {0, 0, 2})), "ball40 walker61 ground100 ");
    EXPECT_EQ(names(Physics::RayAll({0, 0, 0}, {0, 0, 1}, 7)), "ball40 walker61 ");
    EXPECT_EQ(names(Physics::RayAll({0, 0, 5}, {0, 0, 1}, 9, 1 << 3)), "ground50 ");
    EXPECT_EQ(names(Physics::RayAll({0, 5, 0}, {0, 0, -1})), "");
    EXPECT_FALSE(Physics::Ray({0, 0, 0}, {0, 0, 1}, 3));
    // Aslant, as a camera looks at the ground.
    const RayHit hit = Physics::Ray({20, 20, 0}, {1, 0, 1});
    EXPECT_EQ(hit.collider, ground.Get());
    EXPECT_NEAR(hit.point.x, 30, 1e-3);
}

TEST_F(PhysicsTest, TriggersTellWhoComesAndGoes) {
    const Ref<Watcher> radar = Make<Watcher>("radar", {0, 0});
    const Ref<BoxCollider2D> area = Make<BoxCollider2D>("area", {0, 0}, &radar->Object());
    area->isTrigger = true;
    // The events go to the parent, where the Watcher is, and not to the collider's own object.
    area->receiver = &radar->Object();
    area->onlyTag = "HO";
    std::vector<Ref<CircleCollider2D>> items;
    for (const char* name : {"a", "b", "c"}) {
        items.push_back(Make<CircleCollider2D>(name, {5, 0}));
        items.back()->Object().tag = "HO";
    }
    items[2]->Object().tag = "other";
    EXPECT_EQ(Frame(), "");
    for (const auto& item : items) item->Object().SetLocalPosition({0.8f, 0});
    EXPECT_EQ(Frame(), "+a +b ");
    EXPECT_EQ(Frame(), "");
    area->SetEnabled(false);
    area->SetEnabled(true);
    // Switching off tells the leaving at once, so met is read without a frame. The coming is told
    // by the next frame, not by switching on.
    EXPECT_EQ(met, "-a -b ");
    met.clear();
    EXPECT_EQ(Frame(), "+a +b ");
    items[0]->Object().SetLocalPosition({1.6f, 0});
    EXPECT_EQ(Frame(), "-a ");
    items[1]->Object().Destroy();
    EXPECT_EQ(Frame(), "-b ");
}

TEST_F(PhysicsTest, ATriggersHookMayAddComponents) {
    const Ref<BoxCollider2D> area = Make<BoxCollider2D>("area", {0, 0});
    area->isTrigger = true;
    area->Object().Add<Grower>();
    area->Object().Add<Watcher>();
    Make<BoxCollider2D>("ball", {0, 0});
    // The Watcher added after the Grower must still be told. The text is searched, not compared
    // whole, as the new watchers may add to it.
    EXPECT_NE(Frame().find("+ball"), std::string::npos);
}

TEST_F(PhysicsTest, SolidTriggersFeelEveryShape) {
    const Ref<Watcher> gate = Make<Watcher>("gate", {0, 0});
    const Ref<BoxCollider> area = gate->Object().Add<BoxCollider>();
    area->size = {2, 2, 2};
    area->isTrigger = true;
    area->onlyLayers = 1 << 2;
    gate->Object().SetLocalAngles({0, 45, 0});
    const Ref<CapsuleCollider> walker = Make<CapsuleCollider>("walker", {1.8f, 0});
    walker->Object().layer = 2;
    // This one and the next lie in the middle of the gate and stay untold: flat is a 2D shape, and
    // the ball isn't on layer 2.
    Make<BoxCollider2D>("flat", {0, 0})->Object().layer = 2;
    Make<SphereCollider>("layer", {0, 0});
    EXPECT_EQ(Frame(), "+walker "); // its corner reaches 1.41, the walker 0.5 further
    walker->Object().SetLocalPosition({2, 0});
    EXPECT_EQ(Frame(), "-walker ");
    // The cart is 2 high around y 1.9, so it begins at 0.9, just under the gate's top at 1.
    const Ref<BoxCollider> cart = Make<BoxCollider>("cart", {0, 1.9f, 0});
    cart->size = {0.5f, 2, 0.5f};
    cart->Object().layer = 2;
    EXPECT_EQ(Frame(), "+cart ");
}
