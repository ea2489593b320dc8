/*
 * Drives the engine's web calls against small servers on this machine and checks the status, error
 * and body that come back. A request leaves through Web::Send or Web::Ping, and its answer arrives
 * while the test itself calls Web::Deliver; ServeUntil does so in a loop, and Ask wraps that for a
 * single request. Home, reachability, trouble and the clock belong to the whole process, so a test
 * that sets one of them has to put it back before it ends. The getaddrinfo defined here stands
 * before the system's, so name lookups of the test program come through it.
 */
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/web/web.h"
#include "support/local_server.h"

#include <chrono>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

using namespace engine;

// In the place of the system's: nobody answers for one name.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    // A null name is allowed when just a service is looked up, and a string_view can't be made
    // from null, so that is tested first. The string_view makes this a comparison of characters,
    // not of pointers.
    if (name && name == std::string_view("silent.example")) {
        std::this_thread::sleep_for(std::chrono::seconds(3));
        return EAI_AGAIN;
    }
    // RTLD_NEXT finds the definition that follows this one, which is the system's. A plain call by
    // name would end up in this function again.
    static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return ask(name, service, hints, found);
}

namespace {

// Plays frames until it holds, or fails.
template <class F> void ServeUntil(F&& holds) {
    // The steady clock goes on even when a test sets the engine's clock by hand, so a hanging call
    // still ends after twenty seconds.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds()) {
        // A failed ASSERT leaves just this function. The test that called it goes on, with the
        // failure recorded.
        ASSERT_LT(std::chrono::steady_clock::now(), end) << "no answer came";
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // The callbacks in these tests write plain variables without a lock, which relies on their
        // running in here, on the test's own thread.
        Web::Deliver();
    }
}

WebAnswer Ask(WebRequest request) {
    const WebCall call = Web::Send(std::move(request));
    ServeUntil([&] { return call.Done(); });
    return call.Answer();
}

} // namespace

TEST(Web, SendsExactlyWhatWasAsked) {
    // The server sends the request back as its reply, so answer.body below is the text that went
    // over the wire.
    LocalServer server([](const std::string& request) { return LocalServer::Reply(request); });
    // The length is given because of the zero byte: without it the string would end after "x".
    WebRequest request{.method = "POST", .url = server.Url("/a?b=1"), .body = std::string("x\0y", 3)};
    request.SetHeader("X-One", "1");
    // A line break inside a value would begin a header of its own. The two characters have to
    // vanish, which leaves "2X-Evil: 1" on one line.
    request.SetHeader("X-Two", "2\r\nX-Evil: 1");
    // Header names are the same whatever their case: this replaces the 1 by 3, while the first
    // spelling and its place before X-Two stay.
    request.SetHeader("x-one", "3");
    const WebAnswer answer = Ask(request);
    EXPECT_EQ(answer.status, 200);
    EXPECT_FALSE(answer.Failed());
    EXPECT_TRUE(answer.body.starts_with("POST /a?b=1 HTTP/1.1\r\n")) << answer.body;
    // If X-One were missing, find would give npos, the greatest value there is, and this would
    // fail too.
    EXPECT_LT(answer.body.find("X-One: 3\r\n"), answer.body.find("X-Two: 2X-Evil: 1\r\n"));
    EXPECT_EQ(answer.body.find("Content-Type"), std::string::npos);
    // Seven bytes: four for the line breaks that end the headers and three for the body.
    EXPECT_TRUE(answer.body.ends_with(std::string("\r\n\r\nx\0y", 7)));

    EXPECT_TRUE(Ask({.url = server.Url()}).body.starts_with("GET / "));
    EXPECT_TRUE(Ask({.method = "PUT", .url = server.Url(), .body = "b"}).body.starts_with("PUT / "));
}

TEST(Web, TellsServerErrorsFromNetworkErrors) {
    std::string gone;
    {
        LocalServer server([](const std::string& request) {
            if (request.starts_with("GET /slow")) std::this_thread::sleep_for(std::chrono::milliseconds(400));
            return LocalServer::Reply("why", "404 Not Found");
        });
        // The address outlives its server. After this block nobody listens there, which gives the
        // refused connection below.
        gone = server.Url();
        const WebAnswer missing = Ask({.url = server.Url()});
        EXPECT_EQ(missing.status, 404);
        // An answer with an error status still brings its body. The error is the server's status
        // line, and networkError stays false because somebody did answer.
        EXPECT_EQ(missing.error, "HTTP/1.1 404 Not Found");
        EXPECT_EQ(missing.body, "why");
        EXPECT_FALSE(missing.networkError);

        // The timeout is in seconds: 0.05 is 50 ms, against the 400 ms that the server sleeps on
        // /slow. No status has come by then, so it stays 0.
        const WebAnswer late = Ask({.url = server.Url("/slow"), .timeout = 0.05});
        EXPECT_TRUE(late.networkError && late.Failed());
        EXPECT_EQ(late.status, 0);
    }
    const WebAnswer refused = Ask({.url = gone});
    EXPECT_TRUE(refused.networkError && refused.Failed());
    // Nothing but the web is reachable this way.
    EXPECT_TRUE(Ask({.url = "file:///etc/passwd"}).networkError);
}

TEST(Web, TakesSecretsNowhereUnsafe) {
    std::atomic<int> asked = 0;
    LocalServer elsewhere([&](const std::string&) {
        ++asked;
        return LocalServer::Reply("{}");
    });
    LocalServer server(
        [&](const std::string&) { return LocalServer::Reply("", "307 Moved\r\nLocation: " + elsewhere.Url()); });
    // An ordinary request follows the 307, so elsewhere is asked once and its 200 is what comes
    // back.
    EXPECT_EQ(Ask({.method = "POST", .url = server.Url(), .body = "token"}).status, 200);
    EXPECT_EQ(asked, 1);
    // A confidential one stops at the redirect: the 307 itself is the answer and counts as failed,
    // and the counter stays at 1 because the body went no further.
    const WebAnswer moved = Ask({.method = "POST", .url = server.Url(), .body = "token", .confidential = true});
    EXPECT_EQ(moved.status, 307);
    EXPECT_TRUE(moved.Failed());
    EXPECT_EQ(asked, 1);
    // Plain http goes to near addresses only; a refusal asks nobody for the way either.
    for (const char* url :
         {"http://203.0.113.9/", "http://server.example/", "account/v1/init", "", "http://172.32.0.1/"})
        EXPECT_EQ(Ask({.url = url, .timeout = 5, .confidential = true}).error, "not a private way") << url;
}

// A server that isn't to be trusted names its visitor's own router.
TEST(Web, OpensNoAddressOfThisHouseThatAServerNames) {
    std::atomic<int> asked = 0;
    const LocalServer router([&](const std::string&) {
        ++asked;
        return LocalServer::Reply("{}");
    });
    const LocalServer server([&](const std::string&) { return LocalServer::Reply("{}"); });
    // Both servers run on this machine. Once one of them is home, the other is refused before it
    // hears anything.
    Web::SetHome(server.Url());
    EXPECT_EQ(Ask({.url = server.Url("/picture")}).status, 200);
    EXPECT_TRUE(Ask({.url = router.Url("/reboot")}).networkError);
    Web::SetHome({});
    // This has to be checked before the last request, which does reach the router and shows that
    // the refusal came from the home that was set.
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(Ask({.url = router.Url()}).status, 200);
}

TEST(Web, ServesManyAtOnceAndDropsTheCancelled) {
    std::atomic<int> inside = 0, most = 0;
    LocalServer server([&](const std::string&) {
        const int now = ++inside;
        int before = most;
        // Raises most to now unless another handler was quicker. With now 3 and before 2, if
        // another one stores 4 meanwhile, the exchange fails and loads 4 into before; 3 > 4 is
        // false and the loop ends.
        while (now > before && !most.compare_exchange_weak(before, now)) {
        }
        // Keeps each handler inside long enough for the others to come in. Without it, most could
        // stay at 1 even if the requests went out together.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        --inside;
        return LocalServer::Reply(std::string(100'000, 'x'));
    });
    int answers = 0, wrong = 0;
    std::vector<WebCall> calls;
    for (int i = 0; i < 8; ++i)
        calls.push_back(Web::Send({.url = server.Url()}, [&](const WebAnswer& a) {
            ++answers;
            wrong += a.body.size() != 100'000;
        }));
    // Cancelled before the first Deliver, so its callback must not run; if it did, wrong would be
    // 1. Such a call doesn't become Done either, so waiting for it would use up the twenty
    // seconds.
    WebCall cancelled = Web::Send({.url = server.Url()}, [&](const WebAnswer&) { ++wrong; });
    cancelled.Cancel();
    EXPECT_EQ(answers, 0); // never inside the call
    ServeUntil([&] { return answers == 8; });
    EXPECT_EQ(wrong, 0);
    EXPECT_GT(most, 3);
    EXPECT_EQ(calls[0].Progress(), 1);
    EXPECT_FALSE(cancelled.Done());
}

TEST(Web, AFailingCallbackCostsOnlyItself) {
    LocalServer server([](const std::string&) { return LocalServer::Reply(""); });
    ExpectedErrors errors;
    bool second = false;
    Web::Send({.url = server.Url()}, [](const WebAnswer&) { throw std::runtime_error("oops"); });
    // The logged text is the one sign that the throwing callback has run. The second request then
    // shows that Deliver still works after it.
    ServeUntil([&] { return errors.Contains("oops"); });
    Web::Send({.url = server.Url()}, [&](const WebAnswer&) { second = true; });
    ServeUntil([&] { return second; });
}

TEST(Web, NobodyWaitsForASilentNameServer) {
    LocalServer server([](const std::string&) { return LocalServer::Reply(""); });
    const auto begun = std::chrono::steady_clock::now();
    Web::SetReachable(true);
    EXPECT_TRUE(Ask({.url = "http://silent.example/", .timeout = 0.05}).networkError);
    Web::SetReachable({});
    EXPECT_EQ(Ask({.url = server.Url()}).status, 200);
    // Two seconds are less than the three that the lookup sleeps, so this fails if either request
    // waits for it, the silent one or the one after it.
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(2));
}

TEST(Web, PingsWithoutAsking) {
    std::string address;
    {
        LocalServer server([](const std::string&) { return LocalServer::Reply(""); });
        address = server.Address();
        const WebCall call = Web::Ping(address, 2);
        ServeUntil([&] { return call.Done(); });
        EXPECT_FALSE(call.Answer().Failed());
    }
    // The same address, now without a server. A failed ping becomes Done as well, so the wait
    // ends.
    const WebCall call = Web::Ping(address, 2);
    ServeUntil([&] { return call.Done(); });
    EXPECT_TRUE(call.Answer().Failed());
}

TEST(Web, ThisMachineIsAlwaysNear) {
    LocalServer server([](const std::string&) { return LocalServer::Reply("here"); });
    // A request that took this proxy would fail, so the reply "here" shows that it went straight
    // to the server.
    setenv("http_proxy", "http://127.0.0.1:1", 1); // nobody is there
    EXPECT_EQ(Ask({.url = server.Url()}).body, "here");
    unsetenv("http_proxy");
    EXPECT_TRUE(Web::Reachable(server.Url()));
    // This host merely begins like the address of this machine. A comparison of beginnings would
    // take it for near.
    EXPECT_FALSE(Web::IsThisMachine("http://127.0.0.1.example/"));
}

TEST(Web, OnSetClocksAFrameWaitsForTheServerAtHome) {
    std::string order;
    LocalServer server([&](const std::string& request) {
        std::this_thread::sleep_for(std::chrono::milliseconds(request.starts_with("GET /a") ? 30 : 1));
        // Index 5 is the letter after "GET /", so "GET /a" gives "a".
        order += request[5];
        return LocalServer::Reply(request.substr(5, 1));
    });
    // Each frame is a quarter of a second from here on, and the frame counts below follow from
    // that.
    Clock::SetByHand(0.25);
    Web::SetHome(server.Url());
    std::string answers;
    const auto ask = [&](const char* path, double timeout = 0) {
        Web::Send({.url = server.Url(path), .timeout = timeout},
                  [&](const WebAnswer& answer) { answers += answer.Failed() ? "-" : answer.body; });
    };
    // Plays so many frames and returns what they brought, leaving answers empty for the next
    // count.
    const auto frames = [&](int count) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            Web::Deliver();
        }
        return std::exchange(answers, {});
    };
    ask("/a");
    ask("/b");
    ask("/c");
    // One frame brings all three, though /a alone takes the server 30 ms: Deliver waits for them.
    // The slow /a also keeps its place before the quick ones.
    EXPECT_EQ(frames(1), "abc");
    EXPECT_EQ(std::exchange(order, {}), "abc");

    Web::trouble = {.slow = 5};
    ask("/d");
    // Five seconds are 20 frames of 0.25, so the answer comes with the 21st.
    EXPECT_EQ(frames(20), "");
    EXPECT_EQ(frames(1), "d");
    Web::trouble = {.off = true};
    ask("/e");
    EXPECT_EQ(frames(1), "-");
    // With the web off the request fails without reaching the server, so no "e" is added.
    EXPECT_EQ(order, "d");
    Web::trouble = {.lossy = 1}; // all of them: late, cut off, sent twice, lost
    for (const char* path : {"/f", "/g", "/h", "/i"}) ask(path, 20);
    // In the first frame g fails, cut off, and h is answered once though it was sent twice. The
    // late f comes within the next 32 frames. The lost i fails at its timeout: 20 seconds are 80
    // frames, and 1 + 32 + 48 is 81.
    EXPECT_EQ(frames(1), "-h");
    EXPECT_EQ(frames(32), "f");
    EXPECT_EQ(frames(48), "-");
    // The server got all four, h twice, even where the player saw a failure.
    EXPECT_EQ(order, "dfghhi");
    Web::trouble = {};
    Web::SetHome({});
    Clock::Reset();
}
