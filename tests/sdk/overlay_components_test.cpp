/*
 * Builds small layouts from markup with Read, fetches the part to be tried out of the tree, works
 * it by hand and compares what it shows. Where a result hangs on layout or on events, frames have
 * to pass between the act and the check. The function that opens addresses belongs to the whole
 * program, so the test that puts its own there also puts the former one back.
 */
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"
#include "sdk/overlays/framework/overlay_components.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "sdk/overlays/support/text_manager.h"
#include "support/game_test.h"

// Parts for layouts that no window uses.
struct OverlayComponentsTest : GameTest {};

TEST_F(OverlayComponentsTest, OneGroupIsThereOrTheOther) {
    const auto groups =
        Read<QuillonSDK::GroupSwitcher>(R"(<QuillonSDK.GroupSwitcher GroupActive="a;b" GroupDeactive="c">
        <Object name="a"/><Object name="b"/><Object name="c"/></QuillonSDK.GroupSwitcher>)");
    // Both ways are tried, so the second turn has to undo the first: with true b is active and c
    // isn't, with false c is and b isn't.
    for (const bool isFirst : {true, false}) {
        groups->Switch(isFirst);
        EXPECT_EQ(groups->IsGroupActive(), isFirst);
        EXPECT_EQ(groups->GroupActive.back()->IsActiveSelf(), isFirst);
        EXPECT_EQ(groups->GroupDeactive.front()->IsActiveSelf(), !isFirst);
    }
}

TEST_F(OverlayComponentsTest, AListWithinAListMovesTheOuterOneAtItsEnd) {
    const auto canvas = Read<engine::Canvas>(
        R"(<Canvas name="canvas"><ScrollRect name="outer" size="400,300"><ColumnLayout name="rows" anchor="top" wide="0" fitsContent="true">
        <ScrollRectNested name="inner" size="400,200" parentScrollRect="outer"><Object name="long" anchor="top" size="400,600" with="RectTransform"/></ScrollRectNested>
        <Object name="rest" size="400,700" with="RectTransform"/></ColumnLayout></ScrollRect></Canvas>)");
    const auto outer = canvas->GetInChildren<engine::ScrollRect>();
    const auto inner = outer->GetInChildren<ScrollRectNested>();
    Frame(2);
    engine::PointerEvent drag;
    // An event holds both the step and the place, so the place moves along with each step, as
    // under a real finger. The frame afterwards lets the lists take up the drag before the next
    // one.
    const auto move = [&](float y) {
        drag.delta = {0, y};
        drag.position += drag.delta;
        inner->OnDrag(drag);
        Frame();
    };
    inner->OnBeginDrag(drag);
    // The inner list shows 200 of 600, which leaves 400 to scroll. Four steps of 50 use half of
    // that, so the outer list must still stand at its top, which is 1.
    for (int i = 0; i < 4; ++i) move(50);
    EXPECT_LT(inner->NormalizedPosition().y, 0.9f);
    EXPECT_FLOAT_EQ(outer->NormalizedPosition().y, 1);
    // Now 450 have been dragged: the inner list takes 400, and the 50 left over go to the outer
    // one. That shows 300 of 200 + 700, so it has 600 to scroll and stands at 1 - 50 / 600, about
    // 0.917.
    for (int i = 0; i < 5; ++i) move(50);
    EXPECT_NEAR(outer->NormalizedPosition().y, 1 - 50 / 600.f, 0.01f) << "from where the finger is";
    for (int i = 0; i < 7; ++i) move(50);
    EXPECT_LT(outer->NormalizedPosition().y, 0.9f);
    inner->OnEndDrag(drag);
}

TEST_F(OverlayComponentsTest, WhoeverLaysOutByHandHearsOfTheScreensSize) {
    int heard = 0;
    // Kept under a name, because Unsubscribe has to be given the same listener that was
    // subscribed.
    const Action<> listener([&heard] { ++heard; });
    ScreenSizeEventManager::Subscribe(listener);
    Frame(2);
    EXPECT_EQ(heard, 1) << "of the present one, too";
    engine::Screen::Resize(900, 700);
    Frame(2);
    EXPECT_EQ(heard, 2);
    ScreenSizeEventManager::Unsubscribe(listener);
    engine::Screen::Resize(1280, 720);
    Frame(2);
    EXPECT_EQ(heard, 2);
}

TEST_F(OverlayComponentsTest, WordsInBracketsOpenPages) {
    std::string opened;
    // Stands in for the device's browser: it notes the address and reports success if there is
    // one.
    const auto before = std::exchange(engine::Device::openAddress,
                                      [&opened](const std::string& address) { return !(opened = address).empty(); });
    const auto canvas = Read<engine::Canvas>(
        R"(<Canvas name="canvas"><Text name="text" size="400,60" with="QuillonSDK.HyperlinkText" links="https://pages.example/rules"/></Canvas>)");
    const auto links = canvas->GetInChildren<QuillonSDK::HyperlinkText>();
    links->SetText("[The rules of this garden]");
    Frame(2);
    engine::PointerEvent tap;
    tap.position = {float(engine::Screen::Width()) / 2, float(engine::Screen::Height()) / 2};
    LiftFinger();
    links->OnPointerClick(tap);
    engine::Device::openAddress = before;
    EXPECT_EQ(opened, "https://pages.example/rules");
}

TEST_F(OverlayComponentsTest, AnEmojiTakesNothingFromTheNextOne) {
    const std::string smile = "\U0001F60A";
    // The second value is a length in bytes. The smile takes four in UTF-8, and the heart further
    // on must not be counted in.
    EXPECT_EQ(QuillonSDK::EmojiService().Find(smile + " thanks \u2764\uFE0F").second, smile.size());
}

TEST_F(OverlayComponentsTest, WordsBetweenTagsAreUnderlinedAndStruckOut) {
    const auto canvas = Read<engine::Canvas>(R"(<Canvas name="canvas">
        <QuillonSDK.TextManager name="text" with="Text" size="600,60">
            <underlineTags><item openTag="{" closeTag="}"/></underlineTags>
            <lineThroughTags><item openTag="~(" closeTag=")~"/></lineThroughTags>
        </QuillonSDK.TextManager></Canvas>)");
    const auto text = canvas->GetInChildren<QuillonSDK::TextManager>();
    const auto lines = [&](const char* letter) {
        text->SetText({}, letter);
        Frame(2);
        std::vector<float> heights;
        // Only active images count, so a line that is there but switched off is no line. The last
        // check needs this: words without tags must show none, though the text before them had
        // two.
        for (const Ref<engine::Image>& line : text->Object().GetAllInChildren<engine::Image>())
            if (line->IsActive()) heights.push_back(line->Transform().AnchoredPosition().y);
        return heights;
    };
    const auto both = lines("Plant {leeks}, ~(not onions)~.");
    EXPECT_EQ(text->Get<engine::Text>()->GetText(), "Plant leeks, not onions.");
    ASSERT_EQ(both.size(), 2u);
    EXPECT_LT(both[0], both[1]) << "one below its words, one through them";
    EXPECT_EQ(lines("Plant peas.").size(), 0u);
}
