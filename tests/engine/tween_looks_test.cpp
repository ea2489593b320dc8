/*
 * Checks tweens that change how things look: colour, rectangle and fill. A hand-set clock moves
 * 0.1 seconds a frame, so a linear tween of 0.2 seconds is half done after one call of Frame.
 */
#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct TweenLooksTest : testing::Test {
    TweenLooksTest() {
        Clock::SetByHand(0.1);
        StartAnimation(world);
    }
    ~TweenLooksTest() override {
        Tween::Clear();
        Clock::Reset();
    }
    void Frame() {
        Clock::NextFrame();
        world.Frame();
    }
    World world;
};

} // namespace

TEST_F(TweenLooksTest, FadingLeavesTheColourToOthers) {
    const Ref<Image> image = SceneObject::Create("image")->Add<Image>();
    const Ref<SpriteRenderer> sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
    Tween::Fade(image, 0, 0.2f).Ease(Ease::Linear);
    Tween::Fade(sprite, 0, 0.2f).Ease(Ease::Linear);
    // The colour changes after the tweens are made, and a fade may write only alpha: red stays
    // while alpha goes from 1 to 0.5.
    image->SetColor({1, 0, 0, 1});
    sprite->SetColor({1, 0, 0, 1});
    Frame();
    EXPECT_EQ(image->GetColor(), Color(1, 0, 0, 0.5f));
    EXPECT_EQ(sprite->Color(), Color(1, 0, 0, 0.5f));
}

TEST_F(TweenLooksTest, RectanglesBelongToTheirObject) {
    const Ref<Image> image = SceneObject::Create("image")->Add<Image>();
    const Ref<RectTransform> rect = &image->Transform();
    // Only y moves, so half way the position is (0, 25), not (50, 25).
    Tween::MoveAnchored(rect, {100, 50}, 0.2f).Ease(Ease::Linear).Only(Axis::Y);
    Tween::Resize(rect, {10, 20}, 0.1f);
    Tween::Fill(image, 0, 0.2f).Ease(Ease::Linear);
    Frame();
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(0, 25));
    EXPECT_EQ(rect->Size(), Vector2(10, 20));
    // One is left to kill under the object: the resize ended after its 0.1 seconds, and the fill
    // has the image as its target.
    EXPECT_EQ(Tween::Kill(&image->Object()), 1);
    Frame();
    EXPECT_EQ(rect->AnchoredPosition(), Vector2(0, 25));
    EXPECT_EQ(image->FillAmount(), 0); // that one is the image's
}
