/*
 * Checks the bus that finds event handlers by their interface or class and calls them in turn.
 * Each Bell adds its letter to the fixture's string, so the order and number of calls can be read
 * as text. The list of handlers is shared by the whole process, so the fixture empties it after
 * each test.
 */
#include "events/bus/handlers.h"
#include "support/game_test.h"

namespace {

struct IBell : virtual IEventHandler {
    virtual void Ring() = 0;
};
struct Bell : Watched, IBell {
    Bell(std::string& heard, char name, std::function<void()> also = {}) : heard(heard), name(name), also(also) {}
    void Ring() override {
        heard += name;
        // Runs after the letter is noted, so a bell that throws or changes the list still shows
        // that it was called.
        if (also) also();
    }
    std::string& heard;
    char name;
    std::function<void()> also;
};
struct LoudBell : Bell {
    using Bell::Bell;
};

struct Bus : GameTest {
    // Handlers left on the bus would keep a reference to heard, which is gone after this test.
    ~Bus() override { EventManager::RemoveHandlers(); }
    std::string Ring() {
        EventManager::Call<IBell>([](IBell& bell) { bell.Ring(); });
        return std::exchange(heard, {});
    }
    std::string heard;
};

TEST_F(Bus, KeepsSharedHandlersAndOnlyWatchesOthers) {
    EventManager::AddHandler(MakeShared<Bell>(heard, 'a'));
    {
        // The bus doesn't own a handler given by pointer. This one leaves the list when the block
        // ends, and adding it twice makes it ring just once.
        Bell passing(heard, 'b');
        EventManager::AddHandler(&passing);
        EventManager::AddHandler(&passing);
        EXPECT_EQ(Ring(), "ab");
    }
    EXPECT_EQ(Ring(), "a");
}

TEST_F(Bus, FindsByInterfaceOrExactClass) {
    LoudBell loud(heard, 'l');
    Bell plain(heard, 'p');
    EXPECT_FALSE(EventManager::GetHandler<IBell>());
    EventManager::AddHandlers(std::vector<Bell*>{&loud, &plain});
    EXPECT_EQ(EventManager::GetHandler<Bell>().Get(), &loud);
    // With true only the exact class counts, so the LoudBell that stands first is passed over.
    EXPECT_EQ(EventManager::GetHandler<Bell>(true).Get(), &plain);
    EventManager::CallFirst<IBell>([](IBell& bell) { bell.Ring(); });
    EventManager::RemoveHandlers<Bell>(true);
    // One l is from CallFirst and the other from this call. The exact removal took the plain bell
    // and left the derived one.
    EXPECT_EQ(Ring(), "ll");
}

TEST_F(Bus, WalksItsLiveList) {
    // Bell a takes itself off while it rings, so b moves into its place and the walk, already
    // going on to the next, misses it. Bell c adds z at the end, where the same walk still reaches
    // it: "acz". The second time b has its turn, and z, added again, stays single.
    Bell b(heard, 'b'), late(heard, 'z'), c(heard, 'c', [&] { EventManager::AddHandler(&late); });
    Shared<Bell> a =
        MakeShared<Bell>(heard, 'a', [] { EventManager::RemoveHandler(EventManager::GetHandler<Bell>()); });
    EventManager::AddHandler(std::exchange(a, {})); // the bus alone holds it when it leaves
    EventManager::AddHandlers(std::vector<Bell*>{&b, &c});
    EXPECT_EQ(Ring(), "acz");
    EXPECT_EQ(Ring(), "bcz");
}

TEST_F(Bus, AHandlerThatFailsCostsOnlyItself) {
    Bell broken(heard, 'a', [] { throw std::runtime_error("cracked"); }), sound(heard, 'b');
    EventManager::AddHandlers(std::vector<Bell*>{&broken, &sound});
    engine::ExpectedErrors errors;
    EXPECT_EQ(Ring(), "ab");
    EXPECT_TRUE(errors.Contains("cracked"));
}

TEST_F(Bus, RunsASequenceOneAfterTheOther) {
    Bell a(heard, 'a'), b(heard, 'b');
    EventManager::AddHandlers(std::vector<Bell*>{&a, &b});
    // The first bell rings as soon as the routine starts, and each NextFrame holds back the one
    // after it.
    SceneObject::Create("host")->Add<Component>()->StartRoutine(
        EventManager::HandleSequence<IBell>([](IBell& bell) -> Routine {
            bell.Ring();
            co_await NextFrame();
        }));
    EXPECT_EQ(heard, "a");
    Frame();
    EXPECT_EQ(heard, "ab");
}

} // namespace
