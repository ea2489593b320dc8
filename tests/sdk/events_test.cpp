/*
 * Checks the way of an analytics event: from typed records to parameters, into the store of the
 * native core, and on to the back office. EventSender gets its events and reports their fate
 * through two callbacks, which lets the tests replace the native core with a map. The Android core
 * is tested through a function that takes the place of Java calls, the local one through files
 * that several instances open in turn. Much here depends on time, so the tests move the clock
 * themselves instead of waiting.
 */
#include "analytics/privacy/analytics_consent.h"
#include "engine/crypto/crypto.h"
#include "sdk/events/event_records.h"
#include "sdk/events/event_sender.h"
#include "sdk_test.h"
#include "services/native_core/local_native_interactor.h"

TEST(SdkEvents, CarryWhatIsSet) {
    const CustomParams unchanged = ToCustomParams(LevelAttemptInfo());
    for (const char* key :
         {"LevelVer", "LevelVerDate", "Crown", "IsDepositorClient", "BeforeLvlBooster1", "EventAvailable5"})
        EXPECT_FALSE(unchanged.ContainsInt(key)) << key;
    LevelAttemptInfo attempt;
    attempt.levelVerDate = 259200;
    // Zero and false are values like others: once set they are sent, while fields left untouched
    // are not.
    attempt.crown = 0;
    attempt.SetIsDepositorClient(false);
    // The names count from 1, so index 2 becomes OnLvlBooster3.
    attempt.onLvlBooster[2] = 4;
    CustomParams parameters = ToCustomParams(attempt);
    EXPECT_FALSE(parameters.ContainsLong("LevelVerDate"));
    EXPECT_TRUE(parameters.ContainsBool("IsDepositorClient") && parameters.ContainsInt("Crown"));
    EXPECT_EQ(parameters.GetInt("OnLvlBooster3"), 4);
    attempt.levelVerDate = 259201;
    EXPECT_EQ(ToCustomParams(attempt).GetInt("LevelVerDate"), 259201);
    EXPECT_FALSE(ProductMovementInfo().toCustomParams().ContainsInt("SecondaryLevelId"));

    const auto error = ErrorEvent::CreateErrorEvent("init", ErrorEventType::NetworkError).ToCustomParams();
    // Parameters are grouped by type: whole numbers under "i", fractions under "d", texts under
    // "s". The kind of error travels as its number.
    EXPECT_EQ(error.ToJson(), R"({"i":{"Error":2},"d":{},"s":{"Action":"init"}})");
}

TEST(SdkEvents, KnowReservedNames) {
    CustomParams parameters;
    EXPECT_EQ(parameters.ToJson(), R"({"i":{},"d":{},"s":{}})");
    parameters.PutInt("n", 2);
    EXPECT_FALSE(parameters.GetBool("n"));
    // There is no group for booleans: true is kept as the whole number 1 and replaces the 2 put
    // under the same name. A 2, on the other hand, doesn't read as true.
    parameters.PutBool("n", true);
    EXPECT_EQ(parameters.GetInt("n"), 1);
    // A reserved name counts as a whole, so "platforms" is allowed although it contains one. The
    // type of the value doesn't matter.
    parameters.PutString("platforms", "a");
    EXPECT_FALSE(parameters.HasForbiddenParameters());
    parameters.PutDouble("Platform", 1);
    EXPECT_TRUE(parameters.HasForbiddenParameters());
    EXPECT_TRUE(EventNames::Contains("appopen"));
}

// The pause starts at 10 seconds and doubles with each Increase; after 160 it would be 320 and is
// held at 300. Running out doesn't shorten the next one. The timer is still closed at exactly the
// delay and open one second later.
TEST(SdkEvents, LeaveTheBackOfficeAloneForLongerAndLonger) {
    Clock::SetByHand(0.1);
    BanTimer timer(10, 300);
    EXPECT_TRUE(timer.IsFinished());
    for (const int delay : {10, 20, 40, 80, 160, 300, 300}) {
        timer.Increase();
        Clock::Advance(delay);
        EXPECT_FALSE(timer.IsFinished()) << delay;
        Clock::Advance(1);
        EXPECT_TRUE(timer.IsFinished()) << delay;
    }
    // The clock is shared, so later tests need it running by itself again.
    Clock::Reset();
}

// A native core with a store, and a back office that answers as told.
struct EventSenderTest : SdkTest {
    EventSenderTest() { Reply("post", "{}"); }
    // An event as the native core hands it over: its token and order stand outside, and what is to
    // be posted is in "event_json". The token is made from the order, so a request shows whose
    // token it carries.
    std::string Stored(int order, const char* name) {
        return R"({"current_token": "t)" + std::to_string(order) + R"(", "ord": )" + std::to_string(order) +
               R"(, "event_json": {"evn": ")" + name + R"(", "tse": 5, "sd": {"a": 1.5}, "ed": {"i": {}}}})";
    }
    // Sorted by order, so pages come out oldest first.
    std::map<int, std::string> store;
    // What the sender reported, in the order of its reports: the event's order and whether it was
    // accepted.
    std::vector<std::pair<int, bool>> deleted;
    // Declared after store and deleted, which its callbacks use, so it is built after them and
    // destroyed before them.
    EventSender sender{server.Url("/post"), BanTimer(10, 300),
                       [this] {
                           std::vector<std::string> page;
                           // A page holds at most two events, so sending three makes the sender
                           // come back for more.
                           for (const auto& [order, event] : store)
                               if (page.size() < 2) page.push_back(event);
                           return std::optional(page);
                       },
                       [this](const EventData& event, bool isAccepted) {
                           deleted.emplace_back(event.order, isAccepted);
                           store.erase(event.order);
                       }};
};

TEST_F(EventSenderTest, SendsOneAfterTheOther) {
    for (int i = 1; i <= 3; ++i) store[i] = Stored(i, "Found");
    // The text breaks off, but token and order can still be read from it, which is enough to have
    // it deleted.
    store[2] = R"({"current_token": "t2", "ord": 2, "event_json": )"; // it must not block the others
    const std::string sentAt = std::to_string(BanTimer::GetCurrentUnixTime());
    sender.SendAllEvents();
    // The second call comes while the first is still at work and must not post anything twice: two
    // posts are expected below, for events 1 and 3.
    sender.SendAllEvents();
    ASSERT_TRUE(FramesUntil([&] { return store.empty(); }));
    // Event 2 is first because it is given up without a request, before the answer for event 1 has
    // arrived.
    EXPECT_EQ(deleted, (std::vector<std::pair<int, bool>>{{2, false}, {1, true}, {3, true}}));
    const std::string request = Asked("post")[0], body = BodyOf(request);
    EXPECT_EQ(Asked("post").size(), 2u);
    // "tsc" is added on sending, while "tse" comes from the stored event. The absent "cd" is
    // written as null.
    EXPECT_EQ(body, R"({"evn":"Found","tsc":)" + sentAt + R"(,"tse":5,"sd":{"a":1.5},"cd":null,"ed":{"i":{}}})");
    EXPECT_NE(request.find("Authorization: Token t1\r\n"), request.npos);
    EXPECT_NE(request.find("Content-MD5: " + engine::ToHex(engine::Md5(body))), request.npos);
}

TEST_F(EventSenderTest, KeepsWhatWasntAnswered) {
    store = {{1, Stored(1, "A")}, {2, Stored(2, "B")}};
    Reply("post", "500 No");
    sender.SendAllEvents();
    ASSERT_TRUE(FramesUntil([&] { return Asked("post").size() == 1; }));
    // Gives the failure time to arrive and start the pause of 10 seconds.
    Frame(20);
    sender.SendAllEvents(); // too soon
    Frame(5);
    EXPECT_TRUE(deleted.empty());
    EXPECT_EQ(Asked("post").size(), 1u);

    // One second more than the first pause, as the timer opens only after its delay has passed.
    Clock::Advance(11);
    Reply("post", "400 No\n{\"code\": 5}"); // refused for good
    ASSERT_TRUE(FramesUntil([&] {
        sender.SendAllEvents(); // the first answer may have come late
        return store.empty();
    }));
    // Both are deleted but not accepted: an answer with status 400 settles an event, while the 500
    // before left it in the store.
    EXPECT_EQ(deleted, (std::vector<std::pair<int, bool>>{{1, false}, {2, false}}));
    EXPECT_NE(BodyOf(Asked("post")[1]), BodyOf(Asked("post")[0])); // with its own time
}

TEST(AndroidNativeInteractor, CallsJavaByItsNames) {
    std::string called;
    // Takes the place of the Java side. It notes class, method and number of arguments, and an
    // empty Any is its answer to whatever has no case here.
    AndroidNativeInteractor core([&](const std::string& path, const std::string& method, const Params& arguments) {
        called = path.substr(path.rfind('.') + 1) + "." + method + "(" + std::to_string(arguments.size()) + ")";
        if (method == "getOsPlatform") return Any(257);
        if (method == "getCountry") return Any("DE");
        if (method == "getNextEvents") return Any(std::vector<std::string>{"{}"});
        if (method == "saveEvent") {
            EXPECT_FALSE(arguments[1].HasValue()) << "a missing text is null there";
        }
        return Any();
    });
    core.InitSDK(7, true, "1", "2", "");
    EXPECT_EQ(called, "CoreInteractor.initSDK(5)");
    core.SaveEvent("A", "", true);
    EXPECT_EQ(called, "CoreInteractor.saveEvent(3)");
    core.OpenInstalledApp("a.b", "scheme");
    EXPECT_EQ(called, "CoreInteractor.openInstalledApp(1)");
    // 257 is 256 + 1 and arrives as 1, so only its lowest byte counts.
    EXPECT_EQ(core.GetOsPlatform(), 1);
    EXPECT_EQ(core.GetCountry(), "DE");
    // An empty answer becomes an empty text here, but no list at all for GetNextGlobalEvents
    // below.
    EXPECT_EQ(core.GetLocale(), "");
    EXPECT_EQ(called, "CoreInteractor.getLocale(0)");
    EXPECT_EQ(core.GetNextEvents()->size(), 1u);
    EXPECT_FALSE(core.GetNextGlobalEvents());
}

TEST_F(GameTest, TheLocalNativeCoreKeepsSessionsAndEventsForTheNextStart) {
    // Opens a new core on the same folder, as a new start of the game would. With isPlaying false
    // it adds no session events, so it can be used just to look at the store.
    const auto start = [&](bool isPlaying) {
        auto core = std::make_unique<LocalNativeInteractor>(folder + "/events");
        core->SetCurrentToken("t1");
        core->InitSDK(7, isPlaying, "1", "2", "");
        return core;
    };
    auto core = start(true);
    core->SaveEvent("Found", R"({"i":{"n":1}})", false);
    const std::string session = core->GetSessionId();
    Clock::Advance(100);
    core->FinishSession(false);
    Frame(2);
    // The new core is built before the assignment destroys the old one, so it depends on what was
    // written by then.
    core = start(true); // at once: the session goes on
    EXPECT_EQ(core->GetSessionId(), session);
    Clock::Advance(20);
    core->FinishSession(false);
    // After 31 seconds the session isn't taken up again and a new one begins.
    Clock::Advance(31);
    core->StartSession();
    EXPECT_NE(core->GetSessionId(), session);
    Frame(2);

    std::vector<EventData> events;
    const auto page = start(false)->GetNextEvents();
    for (const std::string& text : *page) engine::FromJson(text, events.emplace_back());
    ASSERT_EQ(events.size(), 4u);
    EXPECT_EQ(events[1].eventJson.eventData.json, R"({"i":{"n":1}})");
    EXPECT_EQ(events[2].eventJson.eventName, EventNames::SESSION_FINISHED);
    // 100 seconds before the restart and 20 after it make one session of 120. The first
    // FinishSession leaves no event of its own, since the session went on.
    EXPECT_EQ(events[2].eventJson.eventData.json, R"({"i":{"Duration":120}})");
    EXPECT_EQ(events[2].currentToken, "t1");
    start(false)->DeleteEvent(events[1].order);
    Frame(2);
    EXPECT_EQ(start(false)->GetNextEvents()->size(), 3u);
}

TEST_F(SdkTest, NothingIsPostedToAServerElsewhereAfterANo) {
    Reply("account/v1/init", R"({"id": 5, "uid": 6, "tk": "t1", "cdate": 100, "on": false, "geo": "DE"})");
    Reply("events/", "{}");
    // 127.1 is a short way to write 127.0.0.1. The port is kept, so requests still reach the test
    // server, but under a host that makes the question necessary.
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl =
        "http://127.1" + server.Url().substr(server.Url().rfind(':')); // found by another name
    ASSERT_TRUE(AnalyticsConsent::IsNeeded());
    const auto core = MakeShared<LocalNativeInteractor>(folder + "/events");
    core->SetCurrentToken("t1");
    core->SaveEvent("Found", "{}", false); // from a time before the question
    CoreSDK::SetNative(core);
    // Answered before the start, so that the event stored earlier is held back as well as the one
    // sent below.
    AnalyticsConsent::Answer(false);
    ASSERT_TRUE(Start());
    const CustomParams none;
    CoreInteractor::SendEvent("Found", &none, false);
    // Long enough for a wrongly sent event to show up; without it the check for none would prove
    // little.
    Frame(100);
    EXPECT_EQ(Asked("events/").size(), 0u);

    AnalyticsConsent::Answer(true);
    CoreInteractor::SendEvent("Found", &none, false);
    EXPECT_TRUE(FramesUntil([&] { return !Asked("events/").empty(); }));
}
