/*
 * Drives the interface from layout text to the reaction to fingers, keys and wheel. The fixture
 * registers the classes, opens a screen of kind None and starts input, pointers and interface on a
 * world of its own. Tests show a piece of XML on a canvas, feed input, run frames and look at
 * rectangles, values or the story that a Listener collects. Rectangles are in screen pixels from
 * the bottom left, unless a canvas belongs to a camera. Input is fed first and takes effect in the
 * next frame.
 */
#include "engine/animation/tween.h"
#include "engine/ui/interface.h"

#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawing.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/plain_window.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/toggle.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Notes what its controls tell it.
struct Listener : Component {
    static void Describe(ClassInfo<Listener>& c) {
        c.Base<Component>();
        // Attributes such as onClick='OnTap;OnNumber(3)' find these methods by their names, so
        // renaming one breaks the layouts below.
        METHODS(c, OnTap, OnNumber, OnSwitch, OnPlace);
    }
    void OnTap() { story += "tap "; }
    void OnNumber(int n) { story += std::to_string(n) + " "; }
    void OnSwitch(bool on) { story += on ? "on " : "off "; }
    // The wire names no argument, so the control hands over its own rectangle.
    void OnPlace(Ref<RectTransform> rect) { story += rect->Object().Name() + " "; }
    std::string story;
};

// Something in the scene that fingers touch.
struct Bell : Component, IPointerClick {
    static void Describe(ClassInfo<Bell>& c) { c.Base<Component>(); }
    void OnPointerClick(PointerEvent& e) override { ++rung; }
    int rung = 0;
};

// Nobody drew these windows.
struct Window : Component {
    static void Describe(ClassInfo<Window>& c) {
        c.Base<Component>();
        c.Window();
        METHODS(c, Close);
    }
    void Close() { Object().SetActive(false); }
};
struct ShopWindow : Window {
    static void Describe(ClassInfo<ShopWindow>& c) {
        c.Base<Window>();
        FIELDS(c, titleText, priceText);
        // Known to layouts and to the plain window under this name and not that of the member: the
        // button made for it is called "_buyButton".
        c.Field("_buyButton", &ShopWindow::buyButton);
        FIELDS(c, stars);
        METHODS(c, OnBuyClick, ShowAd);
        // The same method under a second name. A plain window makes a button for "ShowAd" but none
        // for this one.
        c.Method("OnAnimationEnd", &ShopWindow::ShowAd);
    }
    void OnBuyClick() { ++bought; }
    void ShowAd() { ++ads; }
    Ref<Text> titleText, priceText;
    Ref<Button> buyButton;
    std::vector<Ref<Image>> stars;
    int bought = 0, ads = 0;
};

struct InterfaceTest : testing::Test {
    InterfaceTest() {
        Clock::SetByHand(0.02);
        Input::Reset();
        // Layouts name classes in their tags, so these have to be known before a test reads one.
        AddInterfaceClasses();
        Classes::Add<Listener>("Listener");
        Classes::Add<ShopWindow>("ShopWindow");
        Classes::Add<Bell>("Bell");
        AddPhysicsClasses();
        AddDrawClasses();
        Screen::Open(Screen::Kind::None, 1280, 720);
        Input::Start(world);
        Pointers::Start(world);
        StartInterface(world);
    }
    ~InterfaceTest() override {
        // Mirroring and the clock belong to the whole program and would reach into the next test.
        Mirroring::Switch(false);
        Clock::Reset();
    }

    void Frame(int count = 1) {
        for (; count > 0; --count) {
            // The clock goes first, so the world's frame already sees the new time. One frame is
            // 0.02 seconds, and 50 of them are a second.
            Clock::NextFrame();
            world.Frame();
        }
    }
    // Elements on a canvas of 1280 x 720.
    void Show(const std::string& xml) {
        auto layout = ReadLayout("<layout><Canvas name='canvas'>" + xml + "</Canvas></layout>", "test");
        ASSERT_TRUE(layout);
        BringIn(std::move(layout));
        // Sizes and places are settled by a frame, so tests may measure right after this.
        Frame();
    }
    // Takes a path as well, such as "ShopWindow/panel/buttons/_buyButton".
    template <class T> T& Find(std::string_view name) { return *world.Find(name)->Get<T>(); }
    Rect Place(std::string_view name) { return Find<RectTransform>(name).WorldRect(); }

    void Touch(Touch::Phase phase, Vector2 at, int finger = 1) {
        // Each phase gets a frame of its own, so a Tap takes two. Tests of several phases within
        // one frame feed Input themselves.
        Input::FeedTouch(finger, phase, at);
        Frame();
    }
    void Tap(Vector2 at) {
        Touch(Touch::Phase::Began, at);
        Touch(Touch::Phase::Ended, at);
    }
    void Tap(std::string_view name) { Tap(Place(name).Center()); }
    void Drag(Vector2 from, Vector2 to, int steps = 10) {
        Touch(Touch::Phase::Began, from);
        // Fewer steps make a faster finger: 60 pixels in 3 steps are 20 a frame, or 1000 a second.
        for (int i = 1; i <= steps; ++i) Touch(Touch::Phase::Moved, Lerp(from, to, float(i) / float(steps)));
        Touch(Touch::Phase::Ended, to);
    }
    World world;
};

} // namespace

namespace engine {
// Has to stand in the namespace of Rect, where the test library looks it up to print a failed
// comparison.
static void PrintTo(const Rect& r, std::ostream* out) {
    *out << r.x << "," << r.y << " " << r.width << "x" << r.height;
}
} // namespace engine

TEST_F(InterfaceTest, LayoutAttributesPlaceRectangles) {
    // Without an anchor an element sits in the middle: 200 x 80 begins at (1280 - 200) / 2 = 540
    // and (720 - 80) / 2 = 320. An anchor also moves the pivot: 'top left' at 20,-20 puts the top
    // at 700 and so the bottom at 620. 'wide' is the gap at both sides, 1280 - 2 * 100 = 1080, and
    // tall='0,50' leaves 0 below and 50 above. Scaling grows from the pivot: 100 doubled in the
    // middle begins at 540,260.
    const struct {
        const char* attributes;
        Rect place;
    } cases[] = {
        {"size='200,80'", {540, 320, 200, 80}},
        {"anchor='top left' at='20,-20' size='200,80'", {20, 620, 200, 80}},
        {"anchor='bottom right' size='50'", {1230, 0, 50, 50}},
        {"anchor='top' size='100,40'", {590, 680, 100, 40}},
        {"stretch='10'", {10, 10, 1260, 700}},
        {"stretch='10,20,30,40'", {10, 20, 1240, 660}},
        {"anchor='bottom' wide='100' height='60'", {100, 0, 1080, 60}},
        {"anchor='right' tall='0,50' width='60'", {1220, 0, 60, 670}},
        {"pivot='0,0' size='10' at='5,5'", {645, 365, 10, 10}},
        {"size='100' scale='2'", {540, 260, 200, 200}},
    };
    for (const auto& c : cases) {
        Show("<Object name='it' " + std::string(c.attributes) + "/>");
        EXPECT_EQ(Place("it"), c.place) << c.attributes;
        // The root that ReadLayout named after its second argument. It goes at once, so the next
        // round finds its own "it" and not this one.
        world.Find("test")->DestroyNow();
    }
}

TEST_F(InterfaceTest, RectanglesFollowTheirParents) {
    Show("<Object name='outer' size='400,200'><Object name='inner' stretch='10' anchor='center'/>"
         "<Object name='corner' anchor='top right' size='20'/></Object>");
    // "anchor" came last, so it holds.
    RectTransform &outer = Find<RectTransform>("outer"), &inner = Find<RectTransform>("inner");
    // A gap of 10 at each side: 400 - 20 = 380 and 200 - 20 = 180. What is kept are the gaps, so
    // the size follows when the parent grows.
    inner.Stretch(10, 10, 10, 10);
    EXPECT_EQ(inner.Size(), (Vector2{380, 180}));
    outer.SetSize({600, 300});
    EXPECT_EQ(inner.Size(), (Vector2{580, 280}));
    // The parent now reaches to 640 + 300 = 940 and 360 + 150 = 510, and the corner lies 20 inside
    // both.
    EXPECT_EQ(Place("corner"), (Rect{920, 490, 20, 20}));

    // Moves the lower left corner alone. The upper right keeps its gap of 10, so the element
    // shrinks instead of shifting.
    inner.SetOffsetMin({50, 60});
    EXPECT_EQ(inner.OffsetMin(), (Vector2{50, 60}));
    EXPECT_EQ(inner.OffsetMax(), (Vector2{-10, -10}));
    inner.SetInsetAndSize(RectTransform::Edge::Right, 5, 40);
    EXPECT_EQ(Place("inner").Right(), Place("outer").Right() - 5);
    EXPECT_EQ(inner.Width(), 40);

    // Moved by its object, as tweens do it.
    SceneObject& corner = *world.Find("corner");
    // The pivot of a 'top right' element is its own top right corner, so that corner lands on 640.
    // When the parent then shrinks from 600 to 400, its right edge and the element move by 100, to
    // 540.
    corner.SetPosition({640, 360, 0});
    EXPECT_EQ(Place("corner").Right(), 640);
    outer.SetSize({400, 200});
    EXPECT_EQ(Place("corner").Right(), 540) << "it still holds on to the corner";

    // Another parent, the same place in the world; then a copy of it all.
    corner.SetParent(world.Find("canvas").Get(), Keep::World);
    EXPECT_EQ(Place("corner").Right(), 540);
    const Ref<SceneObject> copy = Clone(*world.Find("outer"), world.Find("canvas").Get());
    EXPECT_EQ(copy->Get<RectTransform>()->WorldRect(), Place("outer"));
}

// Where one reads from the right, each element is seen at the other side, and fingers find it there.
TEST_F(InterfaceTest, IsMirroredWhereOneReadsFromTheRight) {
    Show("<Object name='panel' anchor='left' at='40,0' size='600,400'>"
         "  <RowLayout name='row' anchor='top left' at='10,-10' size='300,50' align='0,0.5'>"
         "    <Image name='first' size='50'/><Image name='second' size='70,50'/></RowLayout>"
         "  <Slider name='volume' at='-100,50' size='200,20' pivot='0.2,0.5' value='0.25'/>"
         "  <Image name='filled' kind='filled' at='20,0' size='100,10' fillAmount='0.3'/>"
         "  <Text name='words' anchor='bottom left' size='300,40' align='left' text='Hello'/>"
         "  <Object name='clock' mirrored='false' anchor='right' at='-20,0' size='100'>"
         "    <Object name='hand' anchor='left' size='30,10'/></Object>"
         "</Object>"
         "<ScrollRect name='list' anchor='bottom' size='300,100' horizontal='true' vertical='false'>"
         "  <RowLayout name='items' anchor='left' fitsContent='true'>"
         "    <Image name='a' size='200,100'/><Image name='b' size='200,100'/></RowLayout></ScrollRect>");
    std::map<std::string, Rect> before;
    for (const char* name : {"panel", "row", "first", "second", "volume", "words", "clock", "list", "a", "b"})
        before[name] = Place(name);
    // Measured against the clock, since a part with mirrored='false' changes sides as a whole but
    // keeps its inside as it is.
    const float handFromLeft = Place("hand").x - Place("clock").x;
    // Where the first line begins within its rectangle: 0 for left-aligned text, and beyond 200 of
    // the 300 once "Hello" stands at the right.
    const auto lineStart = [&] {
        return Find<Text>("words").GetLayout().Lines()[0].x - Find<Text>("words").Transform().LocalRect().x;
    };
    EXPECT_EQ(lineStart(), 0);

    Mirroring::Switch(true);
    Frame(2);
    const auto mirrored = [&](const std::string& name) {
        // The distance to the right edge becomes the distance to the left: the panel from 40 to
        // 640 then begins at 1280 - 640 = 640.
        return Rect{1280 - before[name].Right(), before[name].y, before[name].width, before[name].height};
    };
    for (const auto& [name, place] : before) EXPECT_EQ(Place(name), mirrored(name)) << name;
    EXPECT_EQ(Place("hand").x - Place("clock").x, handFromLeft) << "a clock isn't";
    EXPECT_GT(lineStart(), 200);

    // What the finger does, and what is placed by hand, counts as it is seen.
    const Rect bar = Place("volume");
    Tap({bar.x + 0.25f * bar.width, bar.Center().y});
    // The slider now fills from the right, so a quarter of the way from the left is three quarters
    // of its value.
    EXPECT_NEAR(Find<Slider>("volume").Value(), 0.75f, 0.02f);
    Drag(Place("list").Center(), Place("list").Center() + Vector2{60, 0});
    // Expects 30 of the 60 pixels, because the first part of the way is spent on telling a drag
    // from a tap.
    EXPECT_GT(Place("a").x, mirrored("a").x + 30);
    Find<ScrollRect>("list").SetHorizontalPosition(1);
    // The items are 400 wide in a list of 300. At position 1 the last of them touches the far
    // edge, which is the left one when mirrored.
    EXPECT_EQ(Place("b").x, Place("list").x);
    world.Find("first")->SetPosition({300, 200, 0});
    EXPECT_EQ(Place("first").Center(), (Vector2{300, 200}));

    Mirroring::Switch(false);
    Frame(2);
    // Without "first", "a" and "b", which were moved by hand or scrolled in between.
    for (const char* name : {"panel", "row", "second", "volume", "words", "clock", "list"})
        EXPECT_EQ(Place(name), before[name]) << name;
    EXPECT_EQ(Place("hand").x - Place("clock").x, handFromLeft);
    EXPECT_EQ(lineStart(), 0);
}

TEST_F(InterfaceTest, MissingArtIsNoWhiteBox) {
    Show("<Image name='area' size='10'/><Image name='lost' sprite='shop/lost' size='10'/>");
    // An image that names no sprite is a plain area on purpose. One whose sprite can't be found is
    // marked to stay unseen, and a copy has to keep that mark.
    EXPECT_FALSE(Clone(Find<Image>("area"))->hidesEmpty);
    EXPECT_TRUE(Clone(Find<Image>("lost"))->hidesEmpty);
}

TEST_F(InterfaceTest, AnyScreenShowsTheWholeDesign) {
    Show("");
    // The smaller of the two ratios to 1280 x 720 sets the scale, and the other side gets more
    // room. 1024 x 768 gives 0.8, so the height is 768 / 0.8 = 960. 2400 x 1080 gives 1.5, so the
    // width is 2400 / 1.5 = 1600.
    const struct {
        int width, height;
        Vector2 canvas;
    } cases[] = {
        {1280, 720, {1280, 720}}, {1024, 768, {1280, 960}}, {2400, 1080, {1600, 720}}, {640, 360, {1280, 720}}};
    for (const auto& c : cases) {
        Screen::Resize(c.width, c.height);
        Frame();
        // Size() is in units of the design, while the rectangle below is in pixels of the screen.
        EXPECT_EQ(Find<RectTransform>("canvas").Size(), c.canvas);
        EXPECT_EQ(Place("canvas"), (Rect{0, 0, float(c.width), float(c.height)}));
    }
}

TEST_F(InterfaceTest, NothingLiesUnderANotch) {
    Screen::SetSafeArea({100, 20, 1180, 700});
    Show("<SafeArea name='safe'/><SafeArea name='wide' left='false' bottom='false'/>");
    EXPECT_EQ(Place("safe"), (Rect{100, 20, 1180, 700}));
    // The safe area leaves gaps at the left and the bottom only, as 100 + 1180 is 1280 and 20 +
    // 700 is 720. An element that ignores these two sides fills the screen.
    EXPECT_EQ(Place("wide"), (Rect{0, 0, 1280, 720}));
    // An empty rectangle means that no part of the screen is cut off.
    Screen::SetSafeArea({});
    Frame();
    EXPECT_EQ(Place("safe"), (Rect{0, 0, 1280, 720}));
}

TEST_F(InterfaceTest, ControlsTellWiresAndListeners) {
    Show("<Listener name='window' stretch='0'>"
         "<Button name='one' size='100' at='-200,0' onClick='OnTap;OnNumber(3)'/>"
         "<Button name='two' size='100' onClick='OnPlace'/>"
         "<Toggle name='switch' size='100' at='200,0' onChange='OnSwitch'/></Listener>");
    Listener& listener = Find<Listener>("window");
    // Reads the story and empties it, so each expectation sees what happened since the last one.
    const auto story = [&] { return std::exchange(listener.story, {}); };
    Tap("one");
    EXPECT_EQ(story(), "tap 3 ");
    Tap("two");
    EXPECT_EQ(story(), "two ");
    Tap("switch");
    Tap("switch");
    EXPECT_EQ(story(), "on off ");
    Find<Toggle>("switch").SetOn(true);
    // The switch is on already, so the second call tells nobody and the story has a single "on".
    Find<Toggle>("switch").SetOn(true);
    EXPECT_EQ(story(), "on ");

    Button& one = Find<Button>("one");
    // Wires from the layout run before handlers added in code. A handler added in code stays with
    // the original when the button is cloned.
    one.onClick.Add(&listener, [&] { listener.story += "code "; });
    one.Click();
    EXPECT_EQ(story(), "tap 3 code ");
    Clone(one, &listener.Object())->Click();
    EXPECT_EQ(story(), "tap 3 ") << "a copy keeps the wires only";
    // Assigning an empty event drops the wires too.
    one.onClick = {};
    one.Click();
    EXPECT_EQ(story(), "");

    Find<Button>("two").SetInteractable(false);
    Tap("two");
    EXPECT_EQ(story(), "");
}

TEST_F(InterfaceTest, FingersHitTheTopmostThingThatCatchesThem) {
    Show("<Listener name='window' stretch='0'><Button name='below' size='200' onClick='OnNumber(1)'/>"
         "<Image name='cover' stretch='0'/>"
         "<Object name='group' stretch='0' with='CanvasGroup'><Button name='above' at='300,0' size='100' "
         "onClick='OnNumber(2)'/></Object>"
         "<Object name='window2' at='0,250' size='50' with='Mask'><Button name='cut' size='300,50' "
         "onClick='OnNumber(3)'/></Object>"
         "<Button name='small' at='-300,0' size='20' onClick='OnNumber(4)'/>"
         "<Button name='next' at='-230,0' size='20' onClick='OnNumber(5)'/></Listener>");
    Listener& listener = Find<Listener>("window");
    const auto story = [&] { return std::exchange(listener.story, {}); };
    Tap("below");
    // Later elements lie above earlier ones, and an image catches the finger even though nothing
    // happens on a tap.
    EXPECT_EQ(story(), "") << "covered";
    Find<Image>("cover").raycastTarget = false;
    Tap("below");
    Tap("above");
    EXPECT_EQ(story(), "1 2 ");
    // Either setting is enough to keep the tap from the button. Nothing else would answer there,
    // as "below" ends 100 from the middle and this button begins at 250.
    Find<CanvasGroup>("group").SetInteractable(false);
    Tap("above");
    Find<CanvasGroup>("group").SetInteractable(true);
    Find<CanvasGroup>("group").SetBlocksTouches(false);
    Tap("above");
    EXPECT_EQ(story(), "");
    Tap(Place("cut").Center());
    // The button is 300 wide, so 100 from its middle is still on it, but the mask ends at 25.
    Tap(Place("cut").Center() + Vector2{100, 0});
    EXPECT_EQ(story(), "3 ") << "only inside the mask";
    // The button ends 10 from its middle, so this finger is 15 beyond it both ways and still
    // counts.
    Tap(Place("small").Center() + Vector2{25, 25});
    EXPECT_EQ(story(), "4 ") << "small things are easier to hit than they look";
    // The two are 70 apart: this point is 32 from the middle of "small" and 38 from that of
    // "next".
    Tap(Place("small").Center() + Vector2{32, 0});
    EXPECT_EQ(story(), "4 ") << "between two of them the nearer one";
    EXPECT_TRUE(Pointers::IsOverInterface({640, 360}));
    EXPECT_FALSE(Pointers::IsOverInterface({10, 10}));
}

TEST_F(InterfaceTest, TheSceneGetsWhatTheInterfaceLeaves) {
    // A unit is 72 pixels; the flat bell stands before the solid one, whatever their depth.
    BringIn(ReadLayout("<layout><Camera name='eye' tag='MainCamera' size='5' position='0,0,-10'/>"
                       "<Bell name='flat' position='2,0,5'><BoxCollider2D name='shape' size='2,2'/></Bell>"
                       "<Bell name='solid' position='2,0,0'><BoxCollider name='box' size='6,2,2'/></Bell></layout>",
                       "scene"));
    Show("<Image name='cover' size='100' at='144,0'/>");
    const auto rung = [&](const char* name) { return std::exchange(Find<Bell>(name).rung, 0); };
    // Two units at 72 pixels are 144. The flat bell spans x from 1 to 3 and the solid one from -1
    // to 5, so both lie under this point, and so does the image.
    Tap(Vector2{640 + 144, 360});
    EXPECT_EQ(rung("flat") + rung("solid"), 0) << "covered";
    Find<Image>("cover").raycastTarget = false;
    Tap(Vector2{640 + 144, 360});
    EXPECT_EQ(rung("flat"), 1);
    EXPECT_EQ(rung("solid"), 0);
    // Four units to the right, beyond the flat bell but still on the solid one.
    Tap(Vector2{640 + 288, 360});
    EXPECT_EQ(rung("solid"), 1);
}

TEST_F(InterfaceTest, ACanvasFillsItsCamera) {
    BringIn(
        ReadLayout("<layout><Camera name='eye' size='5' position='100,50,-10'/>"
                   "<Canvas name='sheet' camera='eye' distance='3'><Listener name='window' stretch='0'>"
                   "<Button name='corner' anchor='top right' size='100' onClick='OnTap'/></Listener></Canvas></layout>",
                   "scene"));
    Frame(2);
    // The canvas keeps its own 1280 x 720 units and is scaled down to what the camera sees, which
    // is twice its size of 5, so 10 units high.
    EXPECT_EQ(Find<RectTransform>("sheet").Size(), (Vector2{1280, 720}));
    EXPECT_NEAR(Place("sheet").height, 10, 0.001f);
    EXPECT_NEAR(Place("sheet").Center().x, 100, 0.001f);
    Tap(Vector2{1230, 670});
    EXPECT_EQ(Find<Listener>("window").story, "tap ");
    // The button begins at x 1180. This finger is 80 pixels away, so the story doesn't grow.
    Tap(Vector2{1100, 670});
    EXPECT_EQ(Find<Listener>("window").story, "tap ");

    // It isn't a frame behind.
    Tween::Move(&Find<Camera>("eye").Object(), {200, 50, -10}, 1);
    Frame(10);
    // The tween moves the camera within the same frame, so the canvas has to be placed after it,
    // or it would trail by one step.
    EXPECT_NEAR(Place("sheet").Center().x, Find<Camera>("eye").Object().Position().x, 0.001f);
}

TEST_F(InterfaceTest, ADragIsNoTap) {
    Show("<Listener name='window' stretch='0'><ScrollRect name='list' size='300,200'>"
         "<ColumnLayout name='rows' anchor='top' wide='0' fitsContent='true'>"
         "<Button name='first' size='300,100' onClick='OnTap'/><Button name='second' size='300,100' onClick='OnTap'/>"
         "<Button name='third' size='300,100'/><Button name='fourth' size='300,100'/>"
         "</ColumnLayout></ScrollRect></Listener>");
    ScrollRect& list = Find<ScrollRect>("list");
    EXPECT_EQ(Place("rows").height, 400);
    // 1 is the top and 0 the bottom. Four rows of 100 in a list of 200 leave 200 to scroll.
    EXPECT_EQ(list.NormalizedPosition().y, 1);
    list.inertia = false;
    // Kept as a point on the screen: the later drags begin here, whatever row has moved under it.
    const Vector2 first = Place("first").Center();
    Drag(first, first + Vector2{0, 100});
    EXPECT_EQ(Find<Listener>("window").story, "");
    // 100 of 200 would give 0.5, but the start of the way isn't followed, so the list stops a
    // little above that.
    EXPECT_NEAR(list.NormalizedPosition().y, 0.55f, 0.06f) << "less the way that made it a drag";
    // Pulls the list down although it is near its top, so it goes past its end and needs the
    // frames below to spring back to 1.
    Drag(first, first - Vector2{0, 500});
    EXPECT_GT(list.NormalizedPosition().y, 1) << "soft at its end";
    Frame(100);
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 0.001f);
    Tap("first");
    EXPECT_EQ(Find<Listener>("window").story, "tap ");

    list.inertia = true;
    Drag(first, first + Vector2{0, 60}, 3);
    const float then = list.NormalizedPosition().y;
    Frame(20);
    EXPECT_LT(list.NormalizedPosition().y, then) << "it glides on";
    list.SetNormalizedPosition({0, 0});
    EXPECT_EQ(Place("fourth").y, Place("list").y);

    list.SetNormalizedPosition({0, 1});
    // Leaves the list gliding. The first tap after it stops the list without reaching a button,
    // and the second one clicks.
    Drag(first, first + Vector2{0, 60}, 3);
    Tap("second");
    EXPECT_EQ(Find<Listener>("window").story, "tap ") << "that only stopped it";
    Tap("second");
    EXPECT_EQ(Find<Listener>("window").story, "tap tap ");
}

TEST_F(InterfaceTest, AQuickSwipeInASlowFrameIsNoTap) {
    Show("<Listener name='window' stretch='0'><ScrollRect name='list' size='300,200'>"
         "<Button name='tall' anchor='top' size='300,400' onClick='OnTap'/></ScrollRect></Listener>");
    const Vector2 from = Place("list").Center(), to = from + Vector2{0, 90};
    // All three phases come before a single frame, as on a slow device. The 90 pixels still have
    // to count as a drag, although no frame ever saw the finger between its start and its end.
    Input::FeedTouch(1, Touch::Phase::Began, from);
    Input::FeedTouch(1, Touch::Phase::Moved, to);
    Input::FeedTouch(1, Touch::Phase::Ended, to);
    Frame(3);
    EXPECT_EQ(Find<Listener>("window").story, "");
    // 90 of the 200 hidden pixels would lead to 0.55, and the start of the way is taken off that.
    EXPECT_LT(Find<ScrollRect>("list").NormalizedPosition().y, 0.7f);
}

TEST_F(InterfaceTest, AnInnerListHandsOnWhatItCantFollow) {
    Show("<ScrollRect name='outer' size='300,200'><Object name='tall' anchor='top' size='300,600'>"
         "<ScrollRect name='inner' anchor='top' size='300,100' horizontal='true' vertical='false'>"
         "<Object name='long' anchor='left' size='900,100'/></ScrollRect></Object></ScrollRect>");
    const Vector2 at = Place("inner").Center();
    // Mostly sideways, so the inner list keeps the drag and the outer one stays at its top.
    Drag(at, at + Vector2{-100, 5});
    EXPECT_LT(Place("long").x, Place("inner").x);
    EXPECT_EQ(Place("tall").Top(), Place("outer").Top());
    // The inner list scrolls sideways only, so an upright wheel goes on to the outer one. The
    // second turn brings that back to its top for the checks below.
    for (const float wheel : {-1.f, 1.f}) { // down and back
        Input::FeedMove(at);
        Input::FeedWheel({0, wheel});
        Frame();
        EXPECT_EQ(Place("tall").Top() > Place("outer").Top(), wheel < 0);
    }
    const float before = Place("long").x;
    Input::FeedWheel({1, 0});
    Frame();
    EXPECT_LT(Place("long").x, before);
    EXPECT_EQ(Place("tall").Top(), Place("outer").Top());
    Drag(at, at + Vector2{0, 100});
    EXPECT_GT(Place("tall").Top(), Place("outer").Top());
}

TEST_F(InterfaceTest, AFingerHoldsAScrollbarsHandleWhereItIsSeen) {
    Show("<Scrollbar name='bar' size='40,400' handleSize='0.01' value='0.5'/>");
    // A handle of 0.01 would be 4 pixels long, yet 12 pixels from its middle the finger is still
    // on it, so the tap doesn't move it.
    const Vector2 edge = Place("bar").Center() + Vector2{0, 12}; // of a handle that is longer than what it stands for
    Tap(edge);
    EXPECT_NEAR(Find<Scrollbar>("bar").Value(), 0.5f, 0.001f);
    Drag(edge, edge + Vector2{0, 92});
    // The handle is seen 32 long, which leaves 400 - 32 = 368 to travel: 92 of them are a quarter,
    // from 0.5 to 0.75.
    EXPECT_NEAR(Find<Scrollbar>("bar").Value(), 0.75f, 0.001f);
}

TEST_F(InterfaceTest, LayoutsPlaceWhatIsActive) {
    Show("<ColumnLayout name='column' size='400,300' padding='10' spacing='5' align='0,1'>"
         "<Object name='a' size='100,50'/><Object name='hidden' size='100,50' active='false'/>"
         "<Object name='b' size='200,50'/><Object name='free' size='10' LayoutElement.ignore='true'/></ColumnLayout>"
         "<GridLayout name='grid' at='300,0' size='220,300' cell='100' spacing='10' align='0,1'>"
         "<Object name='g0'/><Object name='g1'/><Object name='g2'/></GridLayout>");
    const Rect column = Place("column"), grid = Place("grid");
    // Below the top come 10 of padding and 50 of height, so "a" lies at -60. After 5 of spacing
    // "b" lies at -115, as the hidden element takes neither height nor spacing. The one that is
    // ignored stays in the middle of the column.
    EXPECT_EQ(Place("a"), (Rect{column.x + 10, column.Top() - 60, 100, 50}));
    EXPECT_EQ(Place("b"), (Rect{column.x + 10, column.Top() - 115, 200, 50}));
    EXPECT_EQ(Place("free").Center(), column.Center());
    // Two cells and a gap fill the 220, so the third begins a new row: 100 + 10 + 100 = 210 below
    // the top.
    EXPECT_EQ(Place("g2"), (Rect{grid.x, grid.Top() - 210, 100, 100}));

    world.Find("column")->FindBelow("hidden")->SetActive(true);
    // Places the elements without waiting for a frame. The one shown now takes 50 and a spacing of
    // 5, which moves "b" from -115 to -170.
    Find<LayoutGroup>("column").Rebuild();
    EXPECT_EQ(Place("b").y, column.Top() - 170) << "at once when asked";
    Frame();
    EXPECT_EQ(Place("b").y, column.Top() - 170);
}

TEST_F(InterfaceTest, ALineMayGoOnInTheNext) {
    Show("<Object stretch='0' Upright.design='720,1280'>"
         "<RowLayout name='row' size='220,300' spacing='10,20' align='0,1' Upright.most='2'>"
         "<Object name='a' size='100,50'/><Object name='b' size='100,80'/><Object name='c' size='100,50'/></RowLayout>"
         "<ColumnLayout name='column' size='400,300' spacing='10' align='0.5,1' Upright.most='1'>"
         "<Object name='d' size='100,50'/><Object name='e' size='60,50'/></ColumnLayout></Object>");
    // In one line: 3 * 100 + 2 * 10 = 320 wide, and as high as the tallest, 80.
    EXPECT_EQ(Find<LayoutGroup>("row").PreferredSize(0), (Vector2{320, 80}));
    Screen::Resize(720, 1280);
    Frame(2);
    const Rect row = Place("row"), column = Place("column");
    EXPECT_EQ(Place("b"), (Rect{row.x + 110, row.Top() - 80, 100, 80}));
    // The first line is as high as "b", so the second begins at 80 + 20 = 100 below the top and
    // its element ends at 150.
    EXPECT_EQ(Place("c"), (Rect{row.x, row.Top() - 150, 100, 50}));
    EXPECT_EQ(Find<LayoutGroup>("row").PreferredSize(0), (Vector2{210, 150}));
    // With one element to a line, a column goes on to the side. Both need 100 + 10 + 60 = 170 of
    // 400, so they begin at (400 - 170) / 2 = 115, and the second at 115 + 110 = 225.
    EXPECT_EQ(Place("d"), (Rect{column.x + 115, column.Top() - 50, 100, 50})) << "both together stand in the middle";
    EXPECT_EQ(Place("e"), (Rect{column.x + 225, column.Top() - 50, 60, 50}));
    Screen::Resize(1280, 720);
}

TEST_F(InterfaceTest, AFrameMayFitWhatLiesInIt) {
    Show("<RowLayout name='frame' size='500,70' spacing='10' with='SizeFitter' SizeFitter.height='false'>"
         "<Object size='100,50'/><Object name='second' size='60,50'/></RowLayout>");
    Frame(2);
    // 100 + 10 + 60 = 170. The height is switched off in the fitter and keeps its 70. Without the
    // second element its spacing goes as well, which leaves 100.
    EXPECT_EQ(Find<RectTransform>("frame").Size(), (Vector2{170, 70}));
    world.Find("second")->SetActive(false);
    Frame(2);
    EXPECT_EQ(Find<RectTransform>("frame").Size(), (Vector2{100, 70}));
}

TEST_F(InterfaceTest, AnUprightScreenHasAttributesOfItsOwn) {
    Show("<Object name='window' stretch='0' Upright.design='640,1000'>"
         "<Image name='star' at='100,0' size='200,80' color='#ffffff' Upright.at='0,200' Upright.size='400,160' "
         "Upright.color='#ff0000'/>"
         "<Object name='corner' anchor='bottom right' size='40'/>"
         "<RowLayout name='row' size='10' Upright.widest='300' Upright.scale='2'><Object "
         "size='200,10'/></RowLayout>"
         "<ColumnLayout name='strip' fitsContent='true'><Text name='words' text='Anna has joined' fontSize='20' "
         "Upright.fontSize='24' autoSize='false' wrap='false'/></ColumnLayout></Object>");
    const Rect star = Place("star"), corner = Place("corner");
    EXPECT_EQ(star, (Rect{640, 320, 200, 80}));
    // Upright by 640 x 1000, the scale stays 1 and the extra height goes to the canvas. The star's
    // middle is then at 320 and 640 + 200 = 840, so it begins at 120,760.
    Screen::Resize(640, 1280);
    Frame(2);
    EXPECT_EQ(Find<RectTransform>("window").Size(), (Vector2{640, 1280}));
    EXPECT_EQ(Place("star"), (Rect{120, 760, 400, 160}));
    EXPECT_EQ(Place("corner"), (Rect{600, 0, 40, 40}));
    EXPECT_EQ(Find<Image>("star").GetColor().g, 0);
    // Scaled by 2, the row's 200 would take 400, but it may be 300 at the widest, so the scale
    // stops at 1.5.
    EXPECT_EQ(world.Find("row")->LocalScale().x, 1.5f);
    EXPECT_EQ(Find<Text>("words").FontSize(), 24);
    // The strip has to be measured after the text got its new font size, or it would keep the
    // width of the old one.
    EXPECT_EQ(Find<RectTransform>("strip").Width(), Find<Text>("words").PreferredSize().x);
    Screen::Resize(1280, 720);
    Frame(2);
    // The values from before come back when the screen lies down again, so they must be kept and
    // not overwritten for good.
    EXPECT_EQ(Place("star"), star);
    EXPECT_EQ(Place("corner"), corner);
    EXPECT_EQ(Find<Image>("star").GetColor().g, 1);
    EXPECT_EQ(world.Find("row")->LocalScale().x, 1);
}

TEST_F(InterfaceTest, SmallPrintGrowsOnAPhoneThatIsHeldUpright) {
    Show("<Object stretch='0' Upright.design='720,1280'>"
         "<Text name='roomy' text='Until Sunday' fontSize='16' size='400,30'/>"
         "<Text name='low' text='Until Sunday' fontSize='16' size='400,25'/>"
         "<Text name='narrow' text='Sunday' fontSize='16' size='60,30'/>"
         "<Text name='large' text='Sunday' fontSize='40' size='400,80'/>"
         "<Object Upright.scale='0.8'><Text name='shrunk' text='Sunday' fontSize='16' "
         "size='400,60'/></Object></Object>");
    // The size the letters are really set in, which may differ from the fontSize of the layout.
    const auto size = [&](const char* name) { return Find<Text>(name).GetLayout().Size(); };
    EXPECT_EQ(size("roomy"), 16);
    Screen::Resize(540, 1170);
    Frame(2);
    EXPECT_NEAR(size("roomy"), 24, 0.01f);
    EXPECT_NEAR(size("low"), 24, 0.5f) << "above and below its letters a line is empty";
    // Letters grow as far as their box lets them: 60 units are too narrow for the word at 24.
    EXPECT_LT(size("narrow"), 20);
    EXPECT_EQ(size("large"), 40);
    // Inside a part scaled by 0.8, 30 is needed to look like 24.
    EXPECT_NEAR(size("shrunk"), 30, 0.01f);
    Screen::Resize(1280, 720);
    Frame(2);
    EXPECT_EQ(size("roomy"), 16);
}

TEST_F(InterfaceTest, WritingInAField) {
    Show("<InputField name='name' size='300,60' characterLimit='6'/><Button name='other' at='0,200' size='50'/>");
    InputField& field = Find<InputField>("name");
    std::string ended;
    field.onEndEdit.Add(&field, [&](std::string text) { ended = text; });
    // Returning 0 drops the character.
    field.validate = [](const std::string&, int, char32_t c) { return c == 'x' ? char32_t(0) : c; };
    // No field has the focus yet, so this text goes nowhere and must not turn up later.
    Input::FeedText("lost");
    Frame();
    Tap("name");
    Input::FeedText("Röxwan!!!");
    Frame();
    // The x is dropped and the limit of 6 cuts off two of the three exclamation marks. The ö
    // counts as one character, though it takes two bytes.
    EXPECT_EQ(field.GetText(), "Röwan!");
    Input::FeedKey(Key::Backspace, true);
    Frame();
    EXPECT_EQ(field.GetText(), "Röwan");
    std::string submitted;
    field.onSubmit.Add(&field, [&](std::string text) { submitted = text; });
    // Leaving by a tap ends the editing but submits nothing; Enter does submit and leaves the
    // field too.
    Tap("other");
    EXPECT_EQ(ended, "Röwan");
    EXPECT_EQ(submitted, "");
    EXPECT_FALSE(field.IsFocused());
    field.Focus();
    Input::FeedKey(Key::Enter, true);
    Frame();
    EXPECT_EQ(submitted, "Röwan");
    EXPECT_FALSE(field.IsFocused());
    // Let go of here, so that the Enter further down is a new press.
    Input::FeedKey(Key::Enter, false);
    Frame();

    // All of it is marked, and makes room for what may stand there.
    field.Focus();
    for (const Key key : {Key::Control, Key('a')}) Input::FeedKey(key, true);
    Frame();
    for (const Key key : {Key::Control, Key('a')}) Input::FeedKey(key, false);
    // Both characters are refused, and text that brings nothing in must not delete what is marked.
    Input::FeedText("xx");
    Frame();
    EXPECT_EQ(field.GetText(), "Röwan");
    // Takes the place of the marked text. The "e" is added behind it, since nothing is marked any
    // more.
    Input::FeedText("Bell");
    Frame();
    Input::FeedText("e");
    Frame();
    EXPECT_EQ(field.GetText(), "Belle");
    field.SetText("Röwan");
    field.Leave();

    std::string told;
    field.onChange.Add(&field, [&](std::string text) { told = text; });
    field.multiLine = true;
    field.Focus();
    Input::FeedKey(Key::Enter, true);
    Frame();
    // In a field of several lines Enter writes a line break and the focus stays. With it the text
    // has 6 characters, just within the limit.
    EXPECT_EQ(told, "Röwan\n");
    EXPECT_TRUE(field.IsFocused());
    field.Leave();
}

TEST_F(InterfaceTest, TabGoesToTheNextFieldThatOneCouldTap) {
    Show("<InputField name='name' size='300,60'/><InputField name='hidden' at='0,100' size='300,60'/>"
         "<InputField name='place' at='0,-100' size='300,60'/><Button name='lid' at='0,100' size='320,80'/>");
    // Pressed and let go in frames of their own, so each call counts as a new press.
    const auto tab = [&] {
        Input::FeedKey(Key::Tab, true);
        Frame();
        Input::FeedKey(Key::Tab, false);
        Frame();
    };
    Tap("name");
    Input::FeedText("Ann");
    // The field at 0,100 lies under the button called "lid", where no finger could reach it, so
    // Tab passes over it. Two fields remain, and from the last one Tab returns to the first.
    tab();
    EXPECT_TRUE(Find<InputField>("place").IsFocused());
    EXPECT_FALSE(Find<InputField>("name").IsFocused());
    // The Tab itself is not written into the field that gets the focus.
    EXPECT_EQ(Find<InputField>("place").GetText(), "");
    Input::FeedText("Hill");
    tab();
    EXPECT_EQ(Find<InputField>("name").GetText() + Find<InputField>("place").GetText(), "AnnHill");
    EXPECT_TRUE(Find<InputField>("name").IsFocused());
    Input::FeedKey(Key::Shift, true);
    tab();
    Input::FeedKey(Key::Shift, false);
    EXPECT_TRUE(Find<InputField>("place").IsFocused());
    Find<InputField>("place").Leave();
}

TEST_F(InterfaceTest, TheBackKeyLeavesWhatIsOnTop) {
    Show("<InputField name='name' size='300,60'/>");
    // Tells who gets the key: nobody if a focused field used it up, then an open sheet, and the
    // window only when neither is there.
    const auto left = [&] {
        Input::FeedKey(Key::Back, true);
        Frame();
        const std::string what = Input::LeavesWindow() ? "window" : Input::LeavesSheet() ? "sheet" : "";
        Input::FeedKey(Key::Back, false);
        Frame();
        return what;
    };
    Hold sheet = Input::sheets.Take();
    Find<InputField>("name").Focus();
    EXPECT_EQ(left(), "");
    EXPECT_FALSE(Find<InputField>("name").IsFocused());
    EXPECT_EQ(left(), "sheet");
    // Assigning an empty Hold gives the sheet back, as closing it would.
    sheet = {};
    EXPECT_EQ(left(), "window");
    EXPECT_FALSE(Input::LeavesWindow());
}

TEST_F(InterfaceTest, ArrowKeysGoWhereTheyPointInBothDirections) {
    Show("<InputField name='name' size='300,60'/>");
    InputField& field = Find<InputField>("name");
    const auto press = [&](Key key) {
        for (const bool isDown : {true, false}) {
            Input::FeedKey(key, isDown);
            Frame();
        }
    };
    // From the end, one step back goes left in "abc" but right in the Arabic word, which runs from
    // right to left. In both cases the X lands before the last letter.
    for (const auto& [word, back, after] :
         {std::tuple("abc", Key::Left, "abXc"), std::tuple("\u0633\u0644\u0627", Key::Right, "\u0633\u0644X\u0627")}) {
        field.SetText(word);
        field.Focus();
        press(Key::End);
        press(back);
        Input::FeedText("X");
        Frame();
        EXPECT_EQ(field.GetText(), after);
        field.Leave();
    }
}

TEST_F(InterfaceTest, AQuickTapLastsTwoFrames) {
    // Both phases come before the first frame. They are handed out over two, or code that looks
    // once a frame would miss the beginning.
    Input::FeedTouch(1, Touch::Phase::Began, {5, 5});
    Input::FeedTouch(1, Touch::Phase::Ended, {5, 5});
    Frame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Began);
    EXPECT_TRUE(Input::Pressed());
    Frame();
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Ended);
    Frame();
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InterfaceTest, AWindowWithoutALayoutWorks) {
    Show("");
    // Built from what the class describes of itself: texts, buttons and images for its fields, and
    // buttons for its methods.
    BringIn(MakePlainWindow(ClassOf<ShopWindow>()), world.Find("canvas").Get());
    Frame(2);
    ShopWindow& shop = Find<ShopWindow>("ShopWindow");
    ASSERT_TRUE(shop.titleText && shop.priceText && shop.buyButton);
    // A list has no length in the description, so a plain window gives it three elements.
    EXPECT_EQ(shop.stars.size(), 3u);
    // Taken from the name of the class without its ending "Window".
    EXPECT_EQ(shop.titleText->GetText(), "Shop");
    EXPECT_FALSE(Find<Image>("shade").hidesEmpty) << "it darkens what lies below";
    Tap("ShopWindow/panel/buttons/_buyButton");
    Tap("ShowAd");
    EXPECT_EQ(shop.bought, 1);
    EXPECT_EQ(shop.ads, 1);
    EXPECT_FALSE(world.Find("OnAnimationEnd")) << "no finger calls that";
    Tap("closeButton");
    EXPECT_FALSE(shop.Object().IsActive());
}

TEST_F(InterfaceTest, ALayoutSaysOnlyWhatItWants) {
    Show("<ShopWindow name='window' stretch='0' priceText='mine'><Text name='mine'/></ShopWindow>");
    ShopWindow& shop = Find<ShopWindow>("window");
    // The attribute names an element of the layout, and that one is kept instead of a made one.
    EXPECT_EQ(shop.priceText->Object().Name(), "mine");
    ASSERT_TRUE(shop.buyButton);
    // What the layout doesn't mention is still made, and collected under an object of this name.
    EXPECT_EQ(shop.buyButton->Object().Parent()->Name(), "rest");
}

TEST(PlainWindow, NamesBecomeWords) {
    // A leading "On" or underscore and endings such as "Button", "Click" and "Dialog" fall away,
    // also two in a row. The rest is split at its capitals and written small after the first
    // letter. Capitals in a row stay one word, so "HO" becomes "ho".
    const std::pair<const char*, const char*> cases[] = {
        {"OnCollectButtonClick", "Collect"}, {"OutOfTimeDialog", "Out of time"}, {"_adsButton", "Ads"},
        {"BuyTimeButtonClick", "Buy time"},  {"OpenHODialog", "Open ho"},        {"", ""},
    };
    for (const auto& [name, words] : cases) EXPECT_EQ(WordsOf(name), words);
}
