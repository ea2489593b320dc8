/*
 * Checks how an interface area draws in its sides to avoid the part of the screen lost to a notch.
 * Each case sets size, safe area and the way the device is held, lets frames run and compares the
 * horizontal anchors as shares of the width. The screen's state is global, so the fixture restores
 * it after each test.
 */
#include "core/screen/screen_size.h"
#include "engine/ui/canvas.h"
#include "support/game_test.h"
#include "ui/windows/ui_main_controller.h"

using engine::RectTransform;
using engine::Screen::Orientation;

namespace {

struct ScreenSizeTest : GameTest {
    ~ScreenSizeTest() override {
        engine::Screen::SetSafeArea({});
        engine::Screen::SetHeld(Orientation::None);
        engine::Screen::Resize(1280, 720);
    }
    static void Hold(Orientation how, Vector2 size, Rect safe) {
        engine::Screen::Resize(int(size.x), int(size.y));
        engine::Screen::SetSafeArea(safe);
        engine::Screen::SetHeld(how);
    }
    // Returns the left and right anchor as x and y of one vector, and checks on the way that the
    // area keeps its full height.
    static Vector2 Anchors(const Component& c) {
        const RectTransform& rect = *RectTransform::Of(&c.Object());
        EXPECT_EQ(rect.AnchorMin().y, 0);
        EXPECT_EQ(rect.AnchorMax().y, 1);
        return {rect.AnchorMin().x, rect.AnchorMax().x};
    }
    Ref<SceneObject> MakeInterface() {
        const Ref<SceneObject> root = SceneObject::Create("UIRoot");
        root->Add<engine::Canvas>();
        root->Add<UIMainController>();
        return root;
    }
    Ref<ScreenSize> Make(const Ref<SceneObject>& parent) {
        const Ref<SceneObject> object = SceneObject::Create("area", parent.Get());
        object->Add<RectTransform>();
        return object->Add<ScreenSize>();
    }
};

} // namespace

// The safe area runs from 100 to 2300 of 2400. LandscapeLeft gives way only on the left, 100 /
// 2400, LandscapeRight only on the right, 2300 / 2400, and None on both sides. In portrait the
// missing 100 at the top change nothing. Both areas must follow each change, even when only the
// way of holding differs.
TEST_F(ScreenSizeTest, GivesWayWhereTheNotchIs) {
    const Ref<SceneObject> root = MakeInterface();
    const Ref<ScreenSize> first = Make(root), second = Make(root);
    const struct {
        Orientation held;
        Vector2 size;
        Rect safe;
        Vector2 anchors;
    } cases[] = {
        {Orientation::Portrait, {1080, 2400}, {0, 0, 1080, 2300}, {0, 1}},
        {Orientation::LandscapeLeft, {2400, 1080}, {100, 0, 2200, 1080}, {100.f / 2400, 1}},
        {Orientation::LandscapeRight, {2400, 1080}, {100, 0, 2200, 1080}, {0, 2300.f / 2400}}, // only turned
        {Orientation::None, {2400, 1080}, {100, 0, 2200, 1080}, {100.f / 2400, 2300.f / 2400}},
    };
    for (const auto& c : cases) {
        Hold(c.held, c.size, c.safe);
        Frame(2);
        for (const auto& area : {first, second}) {
            EXPECT_FLOAT_EQ(Anchors(*area).x, c.anchors.x) << int(c.held);
            EXPECT_FLOAT_EQ(Anchors(*area).y, c.anchors.y) << int(c.held);
        }
    }
}

// The area is made before there is a UIMainController. It may not have its value after the first
// frame, but must get 200 / 2000 = 0.1 once the interface exists.
TEST_F(ScreenSizeTest, WaitsForTheInterface) {
    Hold(Orientation::None, {2000, 1000}, {200, 0, 1800, 1000});
    const Ref<ScreenSize> early = Make(SceneObject::Create("early"));
    Frame();
    const float before = RectTransform::Of(&early->Object())->AnchorMin().x;
    MakeInterface();
    Frame(2);
    EXPECT_NE(before, 0.1f);
    EXPECT_FLOAT_EQ(RectTransform::Of(&early->Object())->AnchorMin().x, 0.1f);
    EXPECT_TRUE(ScreenSize::isLandscape);
}
