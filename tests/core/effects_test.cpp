/*
 * Checks three visual helpers on objects built by hand: the world rectangle of an element, the
 * colouring of a mesh by its corners, and the passing on of animation events to listeners.
 */
#include "core/effects/animator_helper.h"
#include "core/effects/rect_transform_ext.h"
#include "core/effects/simple_gradient.h"
#include "support/game_test.h"

TEST_F(GameTest, AnElementKnowsWhereItIsInTheWorld) {
    const Ref<engine::RectTransform> element = SceneObject::Create("element")->Add<engine::RectTransform>();
    element->SetSize({100, 50});
    // The scale applies to the size alone: 100 x 50 becomes 50 x 100, while the corner stays at
    // half the unscaled size, (-50, -25).
    EXPECT_EQ(RectTransformExt::GetWorldRect(*element, {0.5f, 2}), (Rect{-50, -25, 50, 100}));
}

TEST_F(GameTest, AGradientColoursItsCorners) {
    const Ref<SimpleGradient> gradient = SceneObject::Create("image")->Add<SimpleGradient>();
    gradient->colors[2] = Color::Hex(0xff0000);
    std::vector<engine::Vertex> corners(4);
    gradient->ModifyMesh(corners);
    EXPECT_EQ(corners[1].color, ~0u);
    EXPECT_EQ(corners[2].color, Color::Hex(0xff0000).Packed());
    // The gradient expects four corners. With six vertices, corner 2, red until now, is cleared to
    // 0.
    corners.resize(6);
    gradient->ModifyMesh(corners);
    EXPECT_EQ(corners[2].color, 0u);
}

TEST_F(GameTest, AnimationEventsReachAllWhoListen) {
    std::string told;
    const auto tell = [&](const char* who) {
        return [&told, who](const std::string& text) { told += who + text + " "; };
    };
    AnimatorHelper::AnimationStaticEvent.Add(Action<std::string>(tell("all:")));
    const Ref<AnimatorHelper> helper = SceneObject::Create("figure")->Add<AnimatorHelper>();
    helper->AnimationEvent.Add(Action<std::string>(tell("one:")));
    // The handler is called by its name through the class table, so renaming it breaks callers
    // that the compiler can't see.
    engine::Classes::Of(*helper)->Call(helper.Get(), "AnimationHandler", std::string("step"));
    EXPECT_EQ(told, "all:step one:step ");
    // The static event outlives this test, but its listener refers to the local string told and
    // must not stay behind.
    AnimatorHelper::AnimationStaticEvent.Clear();
}
