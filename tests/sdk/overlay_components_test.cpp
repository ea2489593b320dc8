#include "engine/ui/canvas.h"
#include "sdk/overlays/framework/overlay_components.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "support/game_test.h"

// Parts for layouts that no window uses yet.
struct OverlayComponentsTest : GameTest {};

TEST_F(OverlayComponentsTest, OneGroupIsThereOrTheOther) {
    const auto groups = Read<QuillonSDK::GroupSwitcher>(R"(<QuillonSDK.GroupSwitcher GroupActive="a;b" GroupDeactive="c">
        <Object name="a"/><Object name="b"/><Object name="c"/></QuillonSDK.GroupSwitcher>)");
    for (const bool isFirst : {true, false}) {
        groups->Switch(isFirst);
        EXPECT_EQ(groups->IsGroupActive(), isFirst);
        EXPECT_EQ(groups->GroupActive.back()->IsActiveSelf(), isFirst);
        EXPECT_EQ(groups->GroupDeactive.front()->IsActiveSelf(), !isFirst);
    }
}

TEST_F(OverlayComponentsTest, AListWithinAListMovesTheOuterOneAtItsEnd) {
    const auto canvas = Read<engine::Canvas>(R"(<Canvas name="canvas"><ScrollRect name="outer" size="400,300"><ColumnLayout name="rows" anchor="top" wide="0" fitsContent="true">
        <ScrollRectNested name="inner" size="400,200" parentScrollRect="outer"><Object name="long" anchor="top" size="400,600" with="RectTransform"/></ScrollRectNested>
        <Object name="rest" size="400,700" with="RectTransform"/></ColumnLayout></ScrollRect></Canvas>)");
    const auto outer = canvas->GetInChildren<engine::ScrollRect>();
    const auto inner = outer->GetInChildren<ScrollRectNested>();
    Frame(2);
    engine::PointerEvent drag;
    const auto move = [&](float y) {
        drag.delta = {0, y};
        drag.position += drag.delta;
        inner->OnDrag(drag);
        Frame();
    };
    inner->OnBeginDrag(drag);
    for (int i = 0; i < 4; ++i) move(50);
    EXPECT_LT(inner->NormalizedPosition().y, 0.9f);
    EXPECT_FLOAT_EQ(outer->NormalizedPosition().y, 1);
    for (int i = 0; i < 12; ++i) move(50);
    EXPECT_LT(outer->NormalizedPosition().y, 0.9f);
    inner->OnEndDrag(drag);
}
