/*
 * Checks which promise handlers run and in which order: Say makes a handler that appends a word to
 * story, and failures that nobody catches add theirs through the static event unhandled. No frame
 * or thread is waited for; handlers run within Settle or Reject or, on a promise already settled,
 * within Done.
 */
#include "engine/base/promise.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct PromiseTest : testing::Test {
    PromiseTest() {
        Promise::unhandled.Add([this](Promise*, const std::string& text) { story += "unhandled:" + text + " "; });
    }
    // The handler holds this, and the event outlives the fixture.
    ~PromiseTest() override { Promise::unhandled.Clear(); }
    std::function<void()> Say(std::string what) {
        return [this, what] { story += what + " "; };
    }
    std::string story;
};

} // namespace

TEST_F(PromiseTest, HandlersRunInOrderInsideTheCall) {
    const auto promise = Promise::Make();
    promise->Done(Say("a"));
    promise->Then(Say("b"))->Done(Say("c"));
    promise->Settle();
    promise->Settle();
    promise->Reject("too late");
    promise->Done(Say("d"));
    EXPECT_EQ(story, "a b c d ");
}

TEST_F(PromiseTest, FailuresTravelToWhoeverTakesThem) {
    const auto promise = Promise::Make();
    promise->Then(Say("skipped"))->Done(Say("skipped"));
    promise->Catch([this](const std::exception_ptr& e) { story += "caught:" + Promise::TextOf(e) + " "; })
        ->Done(Say("on"));
    promise->Reject("lost");
    // Each chain stands for itself: the first has no Catch, so its failure is told as unhandled,
    // while behind the Catch the second goes on as settled.
    EXPECT_EQ(story, "unhandled:lost caught:lost on ");
    story.clear();
    const auto other = Promise::Make();
    other->Done([] { throw std::runtime_error("thrown"); });
    other->Done(Say("next"));
    other->Settle();
    EXPECT_EQ(story, "unhandled:thrown next ");
}

TEST_F(PromiseTest, AllAndRace) {
    const auto a = Promise::Make(), b = Promise::Make();
    const auto all = Promise::All({a, b}), race = Promise::Race({a, b});
    all->Done(Say("all"));
    race->Done(Say("race"));
    a->ReportProgress(0.5f);
    b->ReportProgress(1);
    // The mean of 0.5 and 1.
    EXPECT_FLOAT_EQ(all->LastProgress(), 0.75f);
    b->Settle();
    EXPECT_EQ(story, "race ");
    a->Settle();
    EXPECT_EQ(story, "race all ");

    const auto inner = Promise::Make(), after = Promise::Make();
    after->Settle();
    // The function runs at once, as its promise has settled, but what follows waits for inner.
    after->ThenAwait([&] { return inner; })->Done(Say("inner"));
    EXPECT_EQ(story, "race all ");
    inner->Settle();
    EXPECT_EQ(story, "race all inner ");
}

TEST(Promise, MaySettleInsideItsOwnProgress) {
    const Shared<Promise> promise = Promise::Make();
    std::string story;
    const std::string captured = "a text that is too long for its place";
    // Twenty more handlers can make the list move while this one runs. The captured text is long
    // enough to need memory of its own, so reading its last letter, e, afterwards shows that the
    // running handler was kept alive. A plain pointer is captured, as a Shared would let the
    // promise own itself.
    promise->OnProgress([promise = promise.get(), &story, captured](float) {
        for (int i = 0; i < 20; ++i) promise->OnProgress([](float) {});
        promise->Settle();
        story += captured.back();
    });
    promise->OnProgress([&story](float) { story += "late"; });
    promise->ReportProgress(0.5f);
    EXPECT_EQ(story, "e");
}
