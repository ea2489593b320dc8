/*
 * Checks the building blocks of the interface one by one, without a level: moves, pooled and long
 * lists, grids, progress bars, counters, text formatters and anchors. Most tests make their
 * element from a short piece of layout or with Make, change it, let some frames pass and compare
 * the places and texts that come out. The fixture starts the animation system for its world, so
 * the moves, bars and counters advance with Frame.
 */
#include "engine/animation/animation.h"
#include "engine/draw/screen.h"
#include "engine/ui/interface.h"
#include "support/game_test.h"
#include "ui/animation/element_animation.h"
#include "ui/layout/anchors.h"
#include "ui/lists/long_list.h"
#include "ui/progress/progress_bars.h"
#include "ui/text/text_formatters.h"
#include "ui/widgets/counter_effect.h"

using engine::RectTransform;

namespace {

struct ElementsTest : GameTest {
    ElementsTest() { engine::StartAnimation(world); }
    // Adds the RectTransform before the component itself, so that T finds it when it is added.
    // Without a parent the object stands alone.
    template <class T> Ref<T> Make(const char* name, SceneObject* parent = nullptr) {
        const Ref<SceneObject> object = SceneObject::Create(name, parent);
        object->Add<RectTransform>();
        return object->Add<T>();
    }
};

struct Item : UIObject<std::string> {
    static void Describe(ClassInfo<Item>& c) { c.Base<Component>(); }
};
// Rows are as high as their number says.
struct NumberedRow : UIObject<int> {
    static void Describe(ClassInfo<NumberedRow>& c) { c.Base<Component>(); }
    int Number = 0;
};
// Takes the data of a row as its height, so a test can choose the heights through the numbers it
// shows.
struct NumberedList : LongList<NumberedRow, int> {
    static void Describe(ClassInfo<NumberedList>& c) { c.Base<LongList<NumberedRow, int>>(); }
    float HeightOf(const int& height) const override { return float(height); }
};
template <class Base> struct List : Base {
    static void Describe(ClassInfo<List>& c) { c.template Base<typename List::Parent>(); }
    using Parent = Base;
    // The text is its own key, so adding the same text twice means the same element.
    std::string GetKey(const std::string& origin) const override { return origin; }
    // Sets by hand what a layout would otherwise name. The members belong to a base that depends
    // on the template parameter, so they are only found through this->.
    void Use(const Ref<Item>& item, const Ref<SceneObject>& root) {
        this->elementTemplate = item;
        this->elementsRoot = root;
    }
};

} // namespace

TEST_F(ElementsTest, MovesHideElementsAndBringThemBack) {
    const auto move = Read<UITweenMoveAnimation>(
        R"(<Object name="a" with="RectTransform UITweenMoveAnimation" at="10,20" toPosition="10,200" duration="0.2"/>)");
    const auto place = [&] { return move->TargetElement->AnchoredPosition(); };
    int hidden = 0;
    move->OnHideCompete.Add([&] { ++hidden; });
    // The object has to stay active while it moves out and is switched off only on arrival, after
    // the 0.2 seconds.
    move->HideElement(UIAnimationMode::Default);
    Frame();
    EXPECT_TRUE(move->IsAnimationPlaying());
    EXPECT_TRUE(move->Object().IsActive());
    Frame(3);
    EXPECT_FALSE(move->Object().IsActive());
    EXPECT_EQ(place(), Vector2(10, 200));
    EXPECT_EQ(hidden, 1);
    // It is hidden already, so there is nothing to do and OnHideCompete isn't raised again.
    move->HideElement(UIAnimationMode::Immediate);
    EXPECT_EQ(hidden, 1) << "told once";
    move->ShowElement(UIAnimationMode::Immediate);
    EXPECT_TRUE(move->Object().IsActive());
    EXPECT_EQ(place(), Vector2(10, 20));
    // Force plays the move even though the element is already in place: it jumps back to 10,200
    // and then comes in again.
    move->ShowElement(UIAnimationMode::Force);
    EXPECT_EQ(place(), Vector2(10, 200));
    Frame(4);
    EXPECT_EQ(place(), Vector2(10, 20));
}

TEST_F(ElementsTest, MovesEndAtThePlaceThatATurnedScreenHasForThem) {
    engine::StartInterface(world);
    engine::Screen::Resize(1280, 720);
    // The fields with Upright in front hold while the screen is higher than wide, so 5,20 is the
    // place at 720 by 1280 and 10,20 the one at 1280 by 720.
    const auto move = Read<UITweenMoveAnimation>(
        R"(<Object name="a" with="RectTransform UITweenMoveAnimation" at="10,20" toPosition="10,200" duration="0.2"
            Upright.at="5,20" Upright.fromPosition="5,20" Upright.toPosition="5,90"/>)");
    const auto turn = [&](int width, int height) {
        engine::Screen::Resize(width, height);
        Frame(4);
        return move->TargetElement->AnchoredPosition();
    };
    // Starts the move and turns the screen after one frame. The move must end at the place of the
    // new screen and not at the one it set out for.
    move->ShowElement(UIAnimationMode::Force);
    Frame();
    EXPECT_EQ(turn(720, 1280), Vector2(5, 20)) << "on its way";
    EXPECT_EQ(turn(1280, 720), Vector2(10, 20));
    move->HideElement(UIAnimationMode::Immediate);
    // Nothing is compared here, as a hidden element only has to be right once it is shown.
    turn(720, 1280);
    move->ShowElement(UIAnimationMode::Immediate);
    EXPECT_EQ(turn(1280, 720), Vector2(10, 20)) << "it was hidden when the screen was turned the other way";
}

TEST_F(ElementsTest, ListsUseTheirElementsAgain) {
    const auto root = SceneObject::Create("root");
    const auto list = Make<List<UIContainerWithPool<Item, std::string>>>("list");
    list->Use(Make<Item>("item"), root);
    list->Init();
    const Ref<Item> a = list->Add("a"), b = list->Add("b");
    // The key is known, so the element that is there comes back and the count stays at two.
    EXPECT_EQ(list->Add("a"), a);
    EXPECT_EQ(list->Count(), 2);
    list->Remove("b");
    EXPECT_FALSE(b->Object().IsActive());
    EXPECT_EQ(b->Origin(), "");
    // The new text gets the element that "b" gave up, which was switched off and had lost its
    // origin.
    EXPECT_EQ(list->Add("c"), b);
    list->Clear();
    list->AddAll(std::vector<std::string>{"x", "y", "z"});
    // Clear gave back two elements. Those serve two of the three texts and only one more is made.
    EXPECT_EQ(root->ChildCount(), 3u);
    EXPECT_EQ(list->GetByOrigin("y")->Origin(), "y");
}

TEST_F(ElementsTest, LongListsHaveRowsOnlyForWhatIsInSight) {
    Classes::Add<NumberedRow>("NumberedRow");
    Classes::Add<NumberedList>("NumberedList");
    const auto scroll = Read<engine::ScrollRect>(R"(<ScrollRect size="400,300">
        <NumberedList name="list" anchor="top" wide="0" space="10" elementTemplate="row"><NumberedRow name="row" with="RectTransform"/></NumberedList>
        </ScrollRect>)");
    const auto list = scroll->GetInChildren<NumberedList>();
    // Joins the numbers of the existing rows in order, each after a space. The numbers start at 1,
    // so the row with index 0 says " 1".
    const auto seen = [&] {
        std::string numbers;
        list->Foreach([&](const Ref<NumberedRow>& row) { numbers += " " + std::to_string(row->Number); });
        return numbers;
    };
    // The upper edge of a row as seen from the list. As y goes up, rows further down have lower
    // values.
    const auto top = [&](int index) {
        return RectTransform::Of(&list->RowOf(index)->Object())->LocalRect().Top() +
               list->RowOf(index)->Object().LocalPosition().y;
    };
    // With a space of 10 before each row the rows begin at 10, 110, 160, 260 and 360. The window
    // is 300 high, so the fourth still shows its upper part and the fifth has no row yet.
    std::vector<int> heights(500, 90);
    heights[1] = 40;
    list->Show(heights);
    EXPECT_EQ(seen(), " 1 2 3 4");
    EXPECT_EQ(list->RowOf(1)->Origin(), 40);
    EXPECT_EQ(top(2), -160) << "10, 90, 10, 40, 10";
    EXPECT_FALSE(list->RowOf(4));

    // Row 250 of 500 is the middle of the list, hence the position near 0.5. Only the few rows
    // around it exist, made from those that went out of sight.
    list->ScrollTo(250);
    EXPECT_NEAR(scroll->NormalizedPosition().y, 0.5, 0.01);
    EXPECT_EQ(list->RowOf(250)->Number, 251);
    EXPECT_LE(list->Object().ChildCount(), 7u) << "rows are used again";
    // Showing the same data again must not jump back to the top, so a row near the middle still
    // exists.
    list->Show(heights);
    EXPECT_TRUE(list->RowOf(251)) << "it stays where it was";
    list->ScrollTo(499);
    EXPECT_TRUE(list->RowOf(499));
    list->Show({90, 90});
    scroll->SetVerticalPosition(1);
    Frame();
    // Both rows fit in the window, and " 1 2" has four characters.
    EXPECT_EQ(seen().size(), 4u);
    list->Show({});
    EXPECT_EQ(seen(), "");
}

TEST_F(ElementsTest, GridsFillInAnyDirection) {
    struct Case {
        const char* fields;
        int last;            // which child is asked
        float left, top;     // where it lies
        float width, height; // of the grid afterwards
    };
    // The cells are 100 by 100. In the first case child 4 is in the third row: left 5, top 5 + 2 *
    // 110 = 225, and the height becomes 5 + 3 * 100 + 2 * 10 + 5 = 330. In the last case four
    // cells fill the width of 400, child 4 begins the second row, and the two rows are centred:
    // (300 - 200) / 2 + 100 = 150.
    const Case cases[] = {
        {R"(constraint="FixedColumnCount" constraintCount="2" spacing="10,10" padding="5")", 4, 5, 225, 400, 330},
        {R"(constraint="FixedColumnCount" constraintCount="2" startCorner="LowerRight")", 0, 100, 200, 400, 300},
        {R"(constraint="FixedRowCount" constraintCount="2" startAxis="Vertical")", 3, 100, 100, 300, 300},
        {R"(align="0.5,0.5")", 4, 0, 150, 400, 300},
    };
    for (const Case& c : cases) {
        const auto grid = Read<ControlledLayout::UIControlledGrid>(
            R"(<ControlledLayout.UIControlledGrid name="grid" with="RectTransform" size="400,300" )" +
            std::string(c.fields) +
            "><Object/><Object/><Object/><Object/><Object/></ControlledLayout.UIControlledGrid>");
        // The children have to be gathered before the layout is calculated, as that places the
        // ones gathered.
        grid->GetChilds();
        grid->CalculateLayout();
        const RectTransform& own = *RectTransform::Of(&grid->Object());
        EXPECT_EQ(own.Size(), Vector2(c.width, c.height)) << c.fields;
        const RectTransform& child = *RectTransform::Of(&grid->Object().Child(size_t(c.last)));
        EXPECT_EQ(child.OffsetMin().x, c.left) << c.fields;
        // The offset is measured upwards from the upper edge, so its sign is turned to get the
        // distance down.
        EXPECT_EQ(-child.OffsetMax().y, c.top) << c.fields;
    }
}

TEST_F(ElementsTest, BarsTellWhichPartsAreReached) {
    const auto bar = Read<UIProgressBarWithParts>(R"(
        <UIProgressBarWithParts name="bar" with="RectTransform" progressBarView="view">
            <Image name="view" kind="filled"/><Object name="root"/><UIProgressBarPart name="part"/>
            <parts root="root" template="part"/>
        </UIProgressBarWithParts>)");
    std::string told;
    bar->OnPartReached.Add([&](int index) { told += std::to_string(index); });
    bar->Init(0, 40);
    // The parts stand at 10, 20 and 30 of 40.
    for (int i = 0; i < 3; ++i) bar->CreatePart(size_t(i), float(10 + 10 * i));
    // The second call replaces the first while it is on its way, so the bar stops at 25. It passes
    // the parts at 10 and 20 but not the one at 30, which the first call would have reached.
    bar->SetDataAnimated(40, 40, 0, 0.5f, 0);
    bar->SetDataAnimated(40, 25, 0, 0.5f, 0); // wins
    Frame(2);
    EXPECT_EQ(told, "0");
    Frame(8);
    EXPECT_EQ(told, "01");
    EXPECT_EQ(bar->CurrentValue(), 25.f / 40);
    // With a maximum of 0 there is no fraction to work out, and the bar counts as full.
    bar->SetData(0, 0, 0, false);
    EXPECT_EQ(bar->CurrentValue(), 1) << "nothing is left to reach";
}

TEST_F(ElementsTest, CountersRunAndEndOnce) {
    std::vector<int> shown;
    int ended = 0;
    const auto start = [&](float delay) {
        shown.clear();
        const auto counter = MakeShared<CounterEffect>(100, 200, 0.5f, delay);
        counter->OnUpdate.Add([&](int value) { shown.push_back(value); });
        counter->OnEnd.Add([&] { ++ended; });
        counter->StartCounting();
        // The shared pointer ends with this function, so a running counter has to be kept alive by
        // the counting itself. The caller gets a reference that doesn't own it.
        return Ref<CounterEffect>(counter); // nobody else holds it
    };
    start(0);
    Frame(10);
    ASSERT_GT(shown.size(), 4u);
    EXPECT_TRUE(std::is_sorted(shown.begin(), shown.end()));
    EXPECT_EQ(shown.back(), 200);
    EXPECT_EQ(ended, 1);
    // Ended during its delay of 5 it goes straight to 200, told once. The 60 frames after that
    // show that the delayed start doesn't come any more: there is no second value and no second
    // end.
    start(5)->EndCounting(); // before it began
    Frame(60);
    EXPECT_EQ(shown, std::vector{200});
    EXPECT_EQ(ended, 2);
}

TEST_F(ElementsTest, TimesReadAsClocksOrWords) {
    TimeTextFormatter clock;
    clock.timeFormat = "{0}:{1}:{2}";
    // 90061 seconds are 25 hours, 1 minute and 1 second. The hours don't turn into days, and no
    // zeros are put in front.
    EXPECT_EQ(clock.Format({90061}), "25:1:1");
    DevideTextFormatter thousands;
    thousands.text = "{0}K";
    // Below 1000 the number stays as it is. From there it is divided and cut off, so 1500 gives
    // 1K.
    EXPECT_EQ(thousands.Format({999}) + " " + thousands.Format({1500}), "999 1K");

    // Keys without a text show themselves, which tells the word that was chosen.
    LocalizedTimeTextFormatter words;
    words.minutesFormat = words.hoursFormat = "{0}{1}";
    words.hoursAndMinutesFormat = "{0} {1}";
    words.sheetTitle = "Common";
    words.minuteTextKey = "m1";
    words.minutesTextKey = "m2";
    words.minutes2TextKey = "m5";
    words.hourTextKey = "h1";
    words.hoursTextKey = "h2";
    words.hours2TextKey = "h5";
    const auto read = [&](int seconds) {
        // Takes out the marks that surround a key without a text, so that only the number and the
        // key remain.
        std::string text = words.Format({seconds});
        std::erase(text, '#');
        std::erase(text, '!');
        return text;
    };
    // The first form is for exactly 1, the second for 2 and numbers such as 22 or 23, the third
    // for the rest, such as 0, 12, 21 and 25. Seconds that don't fill a minute are dropped, so 59
    // gives 0 minutes, and full hours show no minutes.
    const std::pair<int, const char*> cases[] = {{59, "0m5"},       {60, "1m1"},     {3600, "1h1"},
                                                 {3660, "1h1 1m1"}, {90000, "25h5"}, {82800, "23h2"},
                                                 {720, "12m5"},     {1320, "22m2"},  {1260, "21m5"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(read(seconds), text) << seconds;
    words.minutesOnly = true;
    // 150 seconds are 2.5 minutes and become 2, while 210 are 3.5 and become 4.
    EXPECT_EQ(read(150) + read(210), "2m24m2") << "halves go to the even neighbour";
}

TEST_F(ElementsTest, TheFirstAnchorOfAnIdStaysUntilItIsGone) {
    struct Anchor : Component, IAnchor {
        static void Describe(ClassInfo<Anchor>& c) { c.Base<Component>(); }
        const std::string& Id() const override {
            static const std::string id = "coins";
            return id;
        }
        SceneObject& Transform() const override { return Object(); }
    };
    AnchorsController anchors;
    const auto first = Make<Anchor>("first"), second = Make<Anchor>("second");
    // Moved away from the origin, because an unknown id gives the zero vector and the two answers
    // have to differ.
    first->Object().SetPosition({3, 4, 0});
    anchors.AddAnchor(first);
    anchors.AddAnchor(second);
    EXPECT_EQ(anchors.GetPosition("coins"), Vector3(3, 4, 0));
    first->Object().Destroy();
    // The second was added before, while the first still held the id. Now that the first is
    // destroyed, adding it again gives it the id.
    anchors.AddAnchor(second);
    EXPECT_EQ(anchors.GetAnchor("coins"), Ref<IAnchor>(second));
    EXPECT_EQ(anchors.GetPosition("nowhere"), Vector3());
}
