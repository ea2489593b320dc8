/*
 * Reads layouts from XML text, makes objects from them and checks the fields, references and
 * errors that result. The small component types here describe their fields to the engine, which is
 * how an attribute or nested element finds its place in them. Layouts that copy others through the
 * like attribute get them from findAsset, a shared hook that a test swaps before reading and puts
 * back afterwards.
 */
#include "engine/scene/layout.h"

#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Prize {
    // Needed because a CoinPrize is held, and may be destroyed, as a Prize.
    virtual ~Prize() = default;
    int count = 0;
    static void Describe(ClassInfo<Prize>& c) { FIELDS(c, count); }
};
struct CoinPrize : Prize {
    bool golden = false;
    static void Describe(ClassInfo<CoinPrize>& c) {
        c.Base<Prize>();
        FIELDS(c, golden);
    }
};
struct Plug {
    Ref<SceneObject> cable;
    std::vector<Ref<SceneObject>> spares;
    static void Describe(ClassInfo<Plug>& c) { FIELDS(c, cable, spares); }
};
struct Lamp : Component {
    std::vector<Plug> plugs;
    std::vector<Plug> Sockets() const { return sockets; }
    void SetSockets(std::vector<Plug> s) { sockets = std::move(s); }
    std::vector<Plug> sockets;
    Ref<SceneObject> bulb;
    std::vector<Ref<Lamp>> others;
    std::vector<Shared<Prize>> prizes;
    OrderedMap<std::string, Vector2> places;
    Wire onSwitch;
    int watts = 0;
    void Switch(int to) { watts = to; }
    static void Describe(ClassInfo<Lamp>& c) {
        c.Base<Component>();
        FIELDS(c, bulb, others, plugs);
        // The getter returns a copy, so changing the list it gives leaves the lamp as it was.
        // References filled in later reach the lamp only when the whole list goes back through
        // SetSockets.
        c.Property("sockets", &Lamp::Sockets, &Lamp::SetSockets);
        FIELDS(c, prizes, places, onSwitch, watts);
        // Lets a Wire such as lamp.Switch(9) find the method by name.
        METHODS(c, Switch);
    }
};
struct Lantern : Lamp {
    static void Describe(ClassInfo<Lantern>& c) {
        c.Base<Lamp>();
        FIELDS(c, candles);
    }
    int candles = 0;
};

// The registered names are the ones the XML uses as element names. A new fixture is built for each
// test, so no objects carry over in its World.
struct LayoutTest : testing::Test {
    LayoutTest() {
        Classes::Add<Lamp>("Lamp");
        Classes::Add<CoinPrize>("CoinPrize");
        Classes::Add<Lantern>("Lantern");
    }
    World world;
};

} // namespace

TEST_F(LayoutTest, FillsObjectsFieldsAndReferences) {
    // A component can come from the element's own name, from a with attribute, or from a qualified
    // field such as Lamp.watts on a plain Object. Lists of references are split at semicolons, and
    // a slash leads down to a child. The lowercase prize is no registered class, so it gives the
    // list's own type, Prize.
    const auto layout = Layout::Read(R"xml(<layout>
        <Lamp name="lamp" tag="light" position="3,4" bulb="glow" watts="60" others="side;hall/deep">
            <prizes><CoinPrize count="5" golden="true"/><prize count="1"/></prizes>
            <places><place key="door" x="1" y="2"/></places>
            <Object name="glow" active="false" Lamp.watts="5"/>
            <Object name="side" with="Lamp" watts="7"/>
            <Object name="hall"><Lamp name="deep" onSwitch="lamp.Switch(9)"/></Object>
        </Lamp>
    </layout>)xml",
                                     "test.xml");
    ASSERT_TRUE(layout);
    const Ref<Lamp> lamp = layout->Make()->Get<Lamp>();
    EXPECT_EQ(lamp->watts, 60);
    EXPECT_EQ(lamp->Object().tag, "light");
    EXPECT_EQ(lamp->Object().Position(), (Vector3{3, 4}));
    EXPECT_EQ(lamp->bulb, lamp->Object().Find("glow")); // the copy's own, not the layout's
    EXPECT_FALSE(lamp->bulb->IsActive());
    EXPECT_EQ(lamp->bulb->Get<Lamp>()->watts, 5);
    ASSERT_EQ(lamp->others.size(), 2u);
    EXPECT_EQ(lamp->others[0]->watts, 7);
    ASSERT_EQ(lamp->prizes.size(), 2u);
    EXPECT_TRUE(lamp->prizes[0].As<CoinPrize>()->golden);
    EXPECT_EQ(lamp->prizes[1]->count, 1);
    EXPECT_EQ(lamp->places["door"], (Vector2{1, 2}));

    const Ref<Lamp> deep = lamp->others[1];
    // The wire sits on deep but names its ancestor lamp, so the search isn't limited to what lies
    // below the caller.
    deep->onSwitch.Call(*deep);
    EXPECT_EQ(lamp->watts, 9);
    const Ref<Lamp> elsewhere = SceneObject::Create("elsewhere")->Add<Lamp>();
    Wire("hall/deep.Switch(3)").Call(*elsewhere);
    EXPECT_EQ(deep->watts, 3);
    ExpectedErrors errors;
    Wire("Vanish").Call(*deep);
    EXPECT_TRUE(errors.Contains("Vanish"));
}

TEST_F(LayoutTest, ListsOfRecordsKeepTheirReferences) {
    // The cables name objects that come later in the text, so they can be resolved only after the
    // lists are read, when a growing vector may have moved its plugs. The fourth plug names
    // nothing and must stay null.
    const char* xml = R"xml(<layout><Lamp>
        <plugs><plug cable="a"/><plug cable="b" spares="a;b"/><plug cable="c"/><plug/><plug cable="a"/></plugs>
        <sockets><socket cable="a"/><socket cable="c"/></sockets>
        <Object name="a"/><Object name="b"/><Object name="c"/>
    </Lamp></layout>)xml";
    // The layout is gone at the end of this statement, so the made objects must not depend on it.
    const Ref<Lamp> lamp = Layout::Read(xml, "test.xml")->Make()->Get<Lamp>();
    const SceneObject& o = lamp->Object();
    ASSERT_EQ(lamp->plugs.size(), 5u);
    EXPECT_EQ(lamp->plugs[0].cable, o.Find("a"));
    EXPECT_EQ(lamp->plugs[1].cable, o.Find("b"));
    ASSERT_EQ(lamp->plugs[1].spares.size(), 2u);
    EXPECT_EQ(lamp->plugs[1].spares[1], o.Find("b"));
    EXPECT_EQ(lamp->plugs[2].cable, o.Find("c"));
    EXPECT_FALSE(lamp->plugs[3].cable);
    ASSERT_EQ(lamp->sockets.size(), 2u);
    EXPECT_EQ(lamp->sockets[1].cable, o.Find("c"));
}

TEST_F(LayoutTest, BeginsAsACopyOfAnotherAndChangesItsParts) {
    const auto usual = Layout::Read(R"xml(<layout><Object name="usual">
        <Lamp name="bulb" watts="5"/><Lamp name="side" watts="1" bulb="bulb"/>
    </Object></layout>)xml",
                                    "usual.xml");
    // The lookup is needed only during Read, so the old one is back before Make runs.
    const auto before = std::exchange(
        findAsset, [&](const Class*, std::string_view path) { return path == "parts/usual" ? usual.get() : nullptr; });
    // The inner bulb matches a copied child and changes it, while added is new, which gives three
    // children with side. The side inside bulb has no match there, so it becomes a new object and
    // the copied side keeps its 1 watt.
    const auto layout = Layout::Read(R"xml(<layout><Lamp name="bright" like="parts/usual" others="bulb;added">
        <Lamp name="bulb" watts="60"><Lamp name="side"/></Lamp><Lamp name="added"/>
    </Lamp></layout>)xml",
                                     "test.xml");
    findAsset = before;
    const Ref<Lamp> lamp = layout->Make()->Get<Lamp>();
    const SceneObject& object = lamp->Object();
    EXPECT_EQ(object.Name(), "bright");
    EXPECT_EQ(object.ChildCount(), 3u);
    EXPECT_EQ(object.Find("bulb")->Get<Lamp>()->watts, 60);
    EXPECT_EQ(object.Find("side")->Get<Lamp>()->watts, 1) << "only what lies below the changed part is meant";
    EXPECT_EQ(object.Find("side")->Get<Lamp>()->bulb, object.Find("bulb"));
    EXPECT_EQ(lamp->others.size(), 2u);
    // Changing the copy to 60 watts must leave the source layout at 5.
    EXPECT_EQ(usual->Template()->Find("bulb")->Get<Lamp>()->watts, 5);
}

TEST_F(LayoutTest, ACopyBecomesWhatItsElementIs) {
    const auto usual = Layout::Read(
        R"xml(<layout><Lamp name="usual" watts="5" bulb="glow"><Lamp name="glow" others="usual"/></Lamp></layout>)xml",
        "usual.xml");
    const auto before = std::exchange(findAsset, [&](const Class*, std::string_view) { return usual.get(); });
    const auto layout = Layout::Read(R"xml(<layout><Lantern like="parts/usual" candles="3"/></layout>)xml", "test.xml");
    findAsset = before;
    const Ref<SceneObject> made = layout->Make();
    // The copied Lamp turns into the Lantern instead of standing beside it. It keeps the 5 watts,
    // and glow's reference to the old root has to lead to the new component.
    ASSERT_EQ(made->Components().size(), 1u);
    const Ref<Lantern> lantern = made->Get<Lantern>();
    EXPECT_EQ(lantern->watts, 5);
    EXPECT_EQ(lantern->candles, 3);
    EXPECT_EQ(lantern->bulb, made->Find("glow"));
    EXPECT_EQ(made->Find("glow")->Get<Lamp>()->others.at(0), lantern);
}

TEST_F(LayoutTest, CopiesOfCopiesDontFillTheMemory) {
    std::unique_ptr<Layout> last = Layout::Read("<layout><Lamp/></layout>", "0.xml");
    const auto before = std::exchange(findAsset, [&](const Class*, std::string_view) { return last.get(); });
    std::string tenCopies;
    for (int i = 0; i < 10; ++i) tenCopies += "<Lamp like='parts/last'/>";
    ExpectedErrors errors;
    // Each layout holds ten copies of the one before plus its own Object: 11 objects, then 111,
    // 1111 and 11111 at the fourth, where the error is expected. The new layout is read in full
    // before last is replaced, so the lookup still finds the previous one.
    for (int depth = 1; depth <= 8; ++depth) // a hundred million lamps
        last = Layout::Read("<layout><Object>" + tenCopies + "</Object></layout>", std::to_string(depth) + ".xml");
    findAsset = before;
    EXPECT_TRUE(errors.Contains("4.xml:1: copies of copies make too many objects")) << errors.Take();
}

TEST_F(LayoutTest, TellsFileAndLineOfWhatIsWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {"<layout>\n<Lamp", "test.xml:2: "},
        {"<layout>\n\n<Candlestick/></layout>", "test.xml:3: there is no component Candlestick"},
        {"<layout><Lamp watts='many'/></layout>", "test.xml:1: watts can't be many"},
        {"<layout><Lamp like='nothing'/></layout>", "test.xml:1: there is no layout nothing"},
        {"<layout><Lamp shade='red'/></layout>", "nothing here has a field shade"},
        {"<layout><Lamp bulb='nowhere'/></layout>", "bulb refers to nowhere"},
    };
    for (const auto& [xml, error] : cases) {
        // Collects errors anew for each case, so one case can't pass on another's message.
        ExpectedErrors errors;
        ReadLayout(xml, "test.xml");
        EXPECT_TRUE(errors.Contains(error)) << errors.Take();
    }
}
