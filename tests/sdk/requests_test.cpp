/*
 * Tries the way of a request from its parts to the whole: promises and their handlers first, then
 * what a ServerResponse says of good, bad and missing answers, and last what of it all gets into
 * the log. Requests go to the server in SdkTest, whose reply is set just before each one. The
 * answer comes in a later frame, so the tests wait for it with FramesUntil.
 */
#include "sdk/requests/server_request.h"
#include "sdk_test.h"

namespace {

struct Letter {
    std::string to, code;
    TextOrNull from;
    int64_t weight = 0;
    static void Describe(ClassInfo<Letter>& c) {
        // What is marked as a Secret still goes to the server in full; only the log writes
        // "(secret)" for it.
        c.Field("to", &Letter::to).As<engine::Secret>();
        c.Field("code", &Letter::code).Key("code").As<engine::Secret>();
        FIELDS(c, from, weight);
    }
};

} // namespace

TEST(SdkPromise, CallsEachHandlerOnceAndThoseForTheResultFirst) {
    std::string order;
    Promise<int> promise;
    promise.Done([&] { order += "plain "; });
    promise.Done([&](const int& n) { order += std::to_string(n) + " "; });
    promise.Rejected([&] { order += "rejected "; });
    // The first result settles it: the 2 and the rejection after it change nothing. The handler
    // that takes the number runs before the plain one, though it was added later, and one added
    // after the end is called at once with the 1.
    promise.Resolve(1);
    promise.Resolve(2);
    promise.Reject();
    promise.Done([&](const int& n) { order += "late " + std::to_string(n); });
    EXPECT_EQ(order, "1 plain late 1");

    Promise<> failed;
    failed.Done([&] { order += "never"; });
    failed.Reject();
    failed.Done([&] { order += "never"; });
    failed.Rejected([&] { order = "no"; });
    EXPECT_EQ(order, "no");
}

TEST(SdkPromise, AFailingHandlerCostsOnlyItself) {
    engine::ExpectedErrors errors;
    bool next = false;
    Promise<> promise;
    // The exception ends in the log and not in Resolve, so the handler after it still has its
    // turn.
    promise.Done([] { throw std::runtime_error("oops"); });
    promise.Done([&] { next = true; });
    promise.Resolve();
    EXPECT_TRUE(next);
    EXPECT_TRUE(errors.Contains("oops"));
}

TEST(SdkPromise, WaitsForAll) {
    const auto a = MakeShared<Promise<>>(), b = MakeShared<Promise<>>();
    // Nothing to wait for is already done.
    EXPECT_EQ(WhenAllPromise({})->State(), PromiseState::Resolved);
    // The same promise may be in the list twice. Its one result then counts for both places, or
    // the last check, with a twice, would stay pending for good.
    const auto both = WhenAllPromise({a, b, a}), failing = WhenAllPromise({a, MakeShared<Promise<>>(), b});
    a->Resolve();
    EXPECT_EQ(both->State(), PromiseState::Pending);
    b->Reject();
    EXPECT_EQ(both->State(), PromiseState::Rejected);
    EXPECT_EQ(WhenAllPromise({a, a})->State(), PromiseState::Resolved);
}

TEST_F(SdkTest, TellsHowARequestEnded) {
    const ServerRequestFactory factory{{{"User-Agent", "game"}, {"content-type", "text/x"}}, "TEST"};
    const auto ask = [&](const std::string& reply) {
        // The reply has to be in place before Send, as the server looks it up when the request
        // arrives.
        Reply("post", reply);
        std::optional<ServerResponse<Letter>> result;
        factory.CreatePostRequest<Letter>(server.Url("/post"), Letter{"ann@home", "", {}, 3})
            ->Send()
            ->Done([&](const ServerResponse<Letter>& response) { result = response; });
        EXPECT_FALSE(result); // never inside the call
        EXPECT_TRUE(FramesUntil([&] { return result.has_value(); }));
        return *result;
    };
    using enum ServerResponseErrorType;

    // The weight is more than 32 bits hold, and "other" is a field that Letter doesn't know and
    // that must do no harm.
    const auto good = ask(R"({"to": "Ben", "other": [1], "weight": 5000000000})");
    EXPECT_FALSE(good.isError);
    EXPECT_EQ(good.data.to, "Ben");
    EXPECT_EQ(good.data.weight, 5000000000);
    const std::string request = Asked("post")[0];
    // An empty code is left out of the body, while a missing from is written as null.
    EXPECT_EQ(BodyOf(request), R"({"to":"ann@home","from":null,"weight":3})");
    EXPECT_NE(request.find("User-Agent: game\r\n"), request.npos);
    EXPECT_NE(request.find("Content-Type: text/x\r\n"), request.npos) << "a later header replaces an earlier one";

    // An error is the server's own word only if its body has a code other than 0; otherwise the
    // status line alone counts, as a NetworkError. A 200 whose body isn't an object is a
    // ParseError and gives no status, and silence has no status either.
    const struct {
        const char* reply;
        ServerResponseErrorType type;
        int code, status;
    } cases[] = {
        {"401 No\n{\"code\": 7, \"msg\": \"old\"}", InternalServerError, 7, 401},
        {"500 No", NetworkError, 0, 500},
        {"500 No\n<html>", NetworkError, 0, 500},
        {"500 No\n{\"code\": 0}", NetworkError, 0, 500},
        {"200 OK\n<html>", ParseError, 0, 0},
        {"200 OK\nnull", ParseError, 0, 0},
        {"200 OK\n[]", ParseError, 0, 0},
        {"", NetworkError, 0, 0},
    };
    for (const auto& [reply, type, code, status] : cases) {
        const auto response = ask(reply);
        EXPECT_TRUE(response.isError) << reply;
        EXPECT_EQ(response.errorType, type) << reply;
        EXPECT_EQ(response.httpStatusCode, status) << reply;
        EXPECT_EQ(response.internalClientError ? response.internalClientError->code : 0, code) << reply;
        // Code 7 is the one that says the token has run out.
        EXPECT_EQ(response.IsTokenExpiredError(), code == 7) << reply;
    }
}

TEST_F(SdkTest, TheLogHidesWhatIsSecret) {
    QuillonDefaultLogger::SetEnabled(true);
    engine::ExpectedErrors errors;
    std::string log;
    const int listener = engine::Log::AddListener([&](const engine::LogLine& line) { log += line.text; });
    const ServerRequestFactory factory{{{"Authorization", "Token t0ken"}}, "TEST"};
    // Each reply brings the secrets in another way: in a proper answer, in one that can't be read,
    // in a field of the wrong type, in a server's message and in the plain text of an error.
    for (const char* reply :
         {R"({"to": "ann@home", "code": "123456"})", "200 OK\n{ann@home}", "200 OK\n{\"weight\": \"ann@home\"}",
          "400 No\n{\"code\": 3, \"msg\": \"not for ann@home\"}", "500 No\nann@home"}) {
        Reply("post", reply);
        bool done = false;
        factory.CreatePostRequest<Letter>(server.Url("/post"), Letter{"ann@home", "123456"})->Send()->Done([&] {
            done = true;
        });
        EXPECT_TRUE(FramesUntil([&] { return done; }));
    }
    engine::Log::RemoveListener(listener);
    log += errors.Take();
    for (const char* secret : {"ann@home", "123456", "t0ken"}) EXPECT_EQ(log.find(secret), log.npos) << log;
    // An empty log would hide everything as well, so these lines must be there.
    EXPECT_NE(log.find("[QUILLON_TEST] url: "), log.npos) << log;
    EXPECT_NE(log.find("(secret)"), log.npos) << log;
    EXPECT_NE(log.find("PARSE ERROR"), log.npos) << log;
}

TEST_F(SdkTest, LongLinesComeInPieces) {
    QuillonDefaultLogger::SetEnabled(true);
    std::vector<size_t> lengths;
    const int listener =
        engine::Log::AddListener([&](const engine::LogLine& line) { lengths.push_back(line.text.size()); });
    const size_t frame = std::string("[QUILLON_X] ").size();
    for (const size_t length : {900, 901, 2000}) QuillonDebug::LogDebug("X", std::string(length, 'a'));
    engine::Log::RemoveListener(listener);
    // A piece holds 900 letters, and each cut adds four signs on both of its sides. So 901 letters
    // make 900 + 4 and 4 + 1, and 2000 make 900 + 4, 4 + 900 + 4 and 4 + 200, each behind the
    // frame.
    EXPECT_EQ(lengths,
              (std::vector<size_t>{frame + 900, frame + 904, frame + 5, frame + 904, frame + 908, frame + 204}));

    QuillonDefaultLogger::SetEnabled(false);
    // With the logger off the text isn't even put together: the function would throw if it were
    // called.
    QuillonDebug::LogDebug("X", [&]() -> std::string { throw std::runtime_error("nobody wants this line"); });
    EXPECT_THROW(QuillonDebug::SetCustomLogger({}), std::invalid_argument);
}
