/*
 * Checks weak references, events, questions and loosely typed parameters. Listeners write their
 * mark and the number they heard into a shared log, so the order and number of calls can be read
 * as one text. Events are raised while handlers add others, throw, or destroy the event itself.
 */
#include "engine/base/any.h"
#include "engine/base/event.h"
#include "engine/base/log.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Listener : Watched {
    explicit Listener(std::string& log, char mark) : log(log), mark(mark) {}
    void Hear(int n) { log += mark + std::to_string(n) + " "; }
    void Fail(int) { throw std::runtime_error("broken"); }
    std::string& log;
    char mark;
};

struct Named {
    virtual ~Named() = default;
    virtual std::string Name() const = 0;
};
struct Cat : Watched, Named {
    std::string Name() const override { return "cat"; }
};

} // namespace

TEST(Ref, KnowsWhenItsObjectIsGone) {
    auto cat = std::make_unique<Cat>();
    Ref<Named> named = cat.get(); // an interface that isn't watched itself
    EXPECT_EQ(named->Name(), "cat");
    EXPECT_TRUE(named.As<Cat>());
    cat.reset();
    EXPECT_FALSE(named);
    EXPECT_EQ(named, nullptr);
    EXPECT_THROW(named->Name(), NoneError);
    EXPECT_THROW(Shared<Cat>()->Name(), NoneError);
}

TEST(Event, CallsASnapshotInOrderAndSurvivesBadHandlers) {
    std::string log;
    Event<int> event;
    Listener a(log, 'a'), b(log, 'b');
    auto c = std::make_unique<Listener>(log, 'c');
    event.Add(&a, &Listener::Fail);
    event.Add(&a, &Listener::Hear);
    // The log has a single "a1", so a repeated subscription counts once.
    event.Add(&a, &Listener::Hear); // the same again
    event.Add(c.get(), &Listener::Hear);
    // Raise works on a snapshot, so b hears nothing of the 1. It hears the 2 once, although this
    // handler adds it again then.
    event.Add(&a, [&](int) { event.Add(&b, &Listener::Hear); });
    event.Remove(&b, &Listener::Hear); // absent
    // Has to exist before Raise, as it collects what is logged from then on.
    ExpectedErrors errors;
    event.Raise(1);
    EXPECT_EQ(log, "a1 c1 ");
    EXPECT_TRUE(errors.Contains("broken"));

    log.clear();
    c.reset();
    event.Remove(&a, &Listener::Fail);
    event.Raise(2);
    EXPECT_EQ(log, "a2 b2 ");
    event.RemoveAll(&a);
    event.Remove(&b, &Listener::Hear);
    EXPECT_TRUE(event.IsEmpty());
}

TEST(Event, IsHeardByWhoTookThePlaceOfAGoneSubscriber) {
    struct Ear : Watched {
        void Hear() { ++heard; }
        int heard = 0;
    };
    Event<> rung;
    std::optional<Ear> ear;
    // The second emplace builds a new Ear at the address of the destroyed one. If subscribers were
    // told apart by address alone, it would pass for a duplicate and hear nothing.
    for (int i = 0; i < 2; ++i) rung.Add(&ear.emplace(), &Ear::Hear);
    rung.Raise();
    EXPECT_EQ(ear->heard, 1);
}

TEST(Event, RaisedOnceItsHandlersMaySubscribeAgain) {
    int calls = 0;
    Event<> event;
    std::function<void()> again = [&] {
        ++calls;
        // Subscribes for the next raise and not for the running one: two raises give 2 calls,
        // neither 1 nor an endless loop.
        event.Add(Action<>(again));
    };
    event.Add(Action<>(again));
    event.RaiseOnce();
    event.RaiseOnce();
    EXPECT_EQ(calls, 2);
}

TEST(Question, TheLastAnswerCounts) {
    Question<bool, int> question;
    EXPECT_TRUE(question.Ask(true, 1));
    question.Add([](int n) { return n > 5; });
    question.Add([](int n) { return n > 0; });
    // 1 > 5 says no, 1 > 0 says yes, and the later one also outweighs the default of false.
    EXPECT_TRUE(question.Ask(false, 1));
}

TEST(Any, ReadsWhatFitsAndNothingElse) {
    const Params params{1, "text", 2.5f, MakeShared<Cat>()};
    EXPECT_EQ(params.Or<int>(0, 9), 1);
    EXPECT_EQ(params.Or<std::string>(1, ""), "text");
    // A float isn't converted to an int, and index 7 of four values gives null too.
    EXPECT_EQ(params.Get<int>(2), nullptr);
    EXPECT_EQ(params.Get<int>(7), nullptr);
    ASSERT_TRUE(params.SharedObject<Named>(3)); // as an interface
    EXPECT_EQ(params.SharedObject<Named>(3)->Name(), "cat");
    EXPECT_EQ(params.Object<Listener>(3), nullptr);
}

TEST(Event, MayGoWhileItIsRaised) {
    std::string log;
    auto event = std::make_unique<Event<int>>();
    Listener a(log, 'a');
    auto gone = std::make_unique<Listener>(log, 'b');
    event->Add(gone.get(), &Listener::Hear);
    // Raise has to go on without its event here, since the handler after this one is still called.
    event->Add(&a, [&](int) { event.reset(); });
    event->Add(&a, &Listener::Hear);
    gone.reset();
    event->Raise(1);
    EXPECT_EQ(log, "a1 ");
}
