// The speed league's own bus, injector and commands.
#include "core/composition/commands.h"
#include "core/composition/dependency_injector.h"
#include "core/composition/event_bus.h"
#include "core/singletons/singleton.h"
#include "support/game_test.h"

namespace {

struct Knock : EventBus::Event {
    int times = 1;
};
// Differs from Knock in type alone, to show that an event reaches subscribers of its exact class
// and not those of its base.
struct LoudKnock : Knock {};

struct Door : Watched {
    // With opens set, the door unsubscribes from inside the call, so the bus must bear its list
    // changing while it raises an event.
    void OnKnock(const EventBus::Event& event) {
        heard += EventBus::CastEvent<Knock>(event)->times;
        if (opens) EventBus::Unsubscribe<Knock>({this, &Door::OnKnock});
    }
    int heard = 0;
    bool opens = false;
};

struct ILamp {
    static void Describe(ClassInfo<ILamp>& c) {}
    virtual ~ILamp() = default;
    virtual int Light() const = 0;
};
struct Candle : ILamp {
    static void Describe(ClassInfo<Candle>& c) { c.Base<ILamp>(); }
    int Light() const override { return 1; }
};
struct Lantern : Candle {
    int Light() const override { return 5; }
};
struct Room {
    static void Describe(ClassInfo<Room>& c) { FIELDS(c, lamp); }
    Injected<ILamp> lamp;
};
struct Hen;
// Egg and Hen each resolve the other in their constructors, which makes a cycle the injector has
// to detect instead of recursing without end.
struct Egg {
    static void Describe(ClassInfo<Egg>& c) {}
    Egg();
};
struct Hen {
    static void Describe(ClassInfo<Hen>& c) {}
    Hen() { DependencyInjector::Resolve<Egg>(); }
};
// Defined down here because making a Hen needs its complete type.
Egg::Egg() { DependencyInjector::Resolve<Hen>(); }

struct Greet : AbstractCommand {
    explicit Greet(const Params& injections) : AbstractCommand(injections) { ++made; }
    void Execute(const Any& args) override {
        // The "!" appears only if the bus has set itself on the command before Execute.
        said = Injections[0].Or(std::string()) + args.Or(std::string()) + (CommandBus ? "!" : "");
    }
    // Static, since the bus owns the command and the test has no instance to ask.
    static inline int made = 0;
    static inline std::string said;
};

struct Composition : GameTest {
    Composition() {
        Classes::Add<Candle>("Porch.Candle");
        Classes::Add<Lantern>("Porch.Lantern");
    }
    // The injector's cache is static, so instances made in one test would otherwise be handed out
    // in the next.
    ~Composition() override { DependencyInjector::ClearCache(); }
};

} // namespace

TEST_F(Composition, EventsReachThoseWhoNamedTheirClass) {
    Door door, other;
    EventBus::Raise(Knock());
    EventBus::Subscribe<Knock>({&door, &Door::OnKnock});
    // A second identical subscription counts separately. The door unsubscribes during its first
    // call, yet the Knock below is still delivered twice, giving 2 * 1 = 2, and afterwards it is
    // no longer subscribed.
    EventBus::Subscribe<Knock>({&door, &Door::OnKnock});
    EventBus::Subscribe<Knock>({&other, &Door::OnKnock});
    EventBus::Raise(LoudKnock());
    EXPECT_EQ(door.heard, 0);
    door.opens = true; // leaves while it is being called
    EventBus::Raise(Knock());
    EXPECT_EQ(door.heard, 2);
    EXPECT_EQ(other.heard, 1);
    EXPECT_FALSE(EventBus::IsSubscribed<Knock>({&door, &Door::OnKnock}));
    EventBus::Unsubscribe<Knock>({&other, &Door::OnKnock});
    EventBus::Raise(Knock());
    EXPECT_EQ(other.heard, 1);
}

TEST_F(Composition, ComponentsAreSharedAndReplacedWhereTheyAreUsed) {
    const auto lamp = DependencyInjector::Resolve<ILamp>();
    ASSERT_TRUE(lamp);
    EXPECT_EQ(lamp->Light(), 1) << "the first in the class table";
    // A resolved component is kept, so each later request for ILamp shares this one instance.
    EXPECT_EQ(DependencyInjector::Resolve<ILamp>(), lamp);

    const auto room = DependencyInjector::Resolve<Room>();
    EXPECT_FALSE(room->lamp) << "making one doesn't fill it";
    DependencyInjector::InjectObject(*room);
    EXPECT_EQ(room->lamp, lamp);
    // Replacing also reaches objects that were injected earlier: the room's lamp now gives 5
    // without another InjectObject.
    DependencyInjector::ReplaceComponent<ILamp>(MakeShared<Lantern>());
    EXPECT_EQ(room->lamp->Light(), 5);

    // The second round checks that a failed attempt leaves no half-made entry behind; it has to
    // throw the same way again.
    for (int i = 0; i < 2; ++i) EXPECT_THROW(DependencyInjector::Resolve<Hen>(), std::logic_error);
}

TEST_F(Composition, MakesOneOfEachClassThatFits) {
    const auto lamps = ReflectionExtensions::CreateAbstractClassImplementations<ILamp>();
    ASSERT_EQ(lamps.size(), 2u);
    EXPECT_EQ(lamps.at(&engine::ClassOf<Lantern>())->Light(), 5);
    // Asked about Candle, which is itself a concrete class, the abstract form makes one object,
    // while the interface form makes one for each of the two classes.
    EXPECT_EQ(ReflectionExtensions::CreateAbstractClassImplementations<Candle>().size(), 1u);
    EXPECT_EQ(ReflectionExtensions::CreateInterfaceImplementations<Candle>().size(), 2u);
}

TEST_F(Composition, CopiesFieldsByTheirNames) {
    struct Small {
        static void Describe(ClassInfo<Small>& c) { FIELDS(c, name, count); }
        std::string name;
        int count = 0;
    };
    struct Large {
        static void Describe(ClassInfo<Large>& c) { FIELDS(c, count, extra, name); }
        int count = 0, extra = 7;
        std::string name;
    };
    // Fields are matched by name, whatever their order. The target's extra has no source and keeps
    // its 7, hence "pear" + "3" + "7".
    const Large large = PropertyCopy<Large>::CopyFrom(Small{"pear", 3});
    EXPECT_EQ(large.name + std::to_string(large.count) + std::to_string(large.extra), "pear37");
    // The other way round fails, because Small has no place for extra: each source field needs a
    // namesake in the target.
    EXPECT_THROW(PropertyCopy<Small>::CopyFrom(large), std::invalid_argument);
}

TEST_F(Composition, CommandsAreMadeOnceWithWhatTheirBusHandsOn) {
    CommandBus bus({std::string("Hello ")});
    // Both calls share one Greet, made on the first. The injected "Hello " comes with the bus, the
    // name with each call.
    for (const char* name : {"Finch", "Maud"}) bus.Execute<Greet>(std::string(name));
    EXPECT_EQ(Greet::said, "Hello Maud!");
    EXPECT_EQ(Greet::made, 1);

    // Asking whether it exists must not create it; the first Instance() does, and the second
    // returns the same Door with its count.
    EXPECT_FALSE(Singleton<Door>::IsExist());
    ++Singleton<Door>::Instance().heard;
    EXPECT_EQ(Singleton<Door>::Instance().heard, 1);
}
