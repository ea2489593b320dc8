/*
 * Checks how the server answers calls that are badly signed, misaddressed, malformed, too many or
 * too large, and what it leaves in its database and folders. Most tests go over HTTP through
 * Client or Player, while some build Calls, Budgets or Packed themselves to see results without
 * the network. The fixture's options, clock and folder are shared: a test changes options and then
 * calls Restart, so that the running server takes them up. Time stands still unless a test moves
 * now, which is what makes the counts of refused calls exact.
 */
#include "valley_test.h"

#include "server/calls/calls.h"
#include "server/people/save_bytes.h"

#include <ctime>
#include <filesystem>
#include <fstream>

using namespace std::string_literals;
using server::Refused;

TEST_F(ValleyTest, ASignatureMustFitWhereverItStands) {
    Client client(valley->Url());
    const std::string body = R"({"userId": "5"})";
    // The signatures belong to the same body, to a body that differs in one capital, and to the
    // same body with another second argument. X-Other stands for no signature at all, which passes
    // with an empty body or {} only; a wrong one is refused even there.
    const struct {
        const char* body;
        std::string signature;
        int code;
    } cases[] = {
        {R"({"platform": "android"})", Signature(R"({"platform": "android"})"), 0},
        {R"({"platform": "android"})", Signature(R"({"platform": "Android"})"), Refused::Signature},
        {R"({"platform": "android"})", Signature(R"({"platform": "android"})", "other"), Refused::Signature},
        {R"({"platform": "android"})", "X-Other: 1", Refused::Signature},
        {"{}", "X-Other: 1", 0},
        {"{}", "X-Signature: AAAA", Refused::Signature},
        {"", "X-Other: 1", 0},
    };
    for (const auto& one : cases) {
        const auto answer = client.Send("v2/pnrewards", one.body, {one.signature});
        EXPECT_EQ(answer.status, 200) << "else the game takes it for a lost connection";
        // The status is 200 either way, so the code in the body is what tells a refusal. An answer
        // without a code counts as 0.
        EXPECT_EQ(answer.Data().value("code", 0), one.code) << one.body << one.signature;
    }
}

TEST_F(ValleyTest, EachAddressHasItsOwnWayToRefuse) {
    Client client(valley->Url());
    // Bodies are compared as text, so the order of keys counts too. Doubled slashes must lead to
    // the same method as single ones, and an unknown address gets a bare 404.
    const struct {
        const char* address;
        int status;
        const char* body;
    } cases[] = {
        {"v2/state.check_v2", 200, R"({"code":3,"message":"","status":"error"})"},
        {"v2//state.check_v2", 200, R"({"code":3,"message":"","status":"error"})"},
        {"//v2/state.check_v2", 200, R"({"code":3,"message":"","status":"error"})"},
        {"v2/nothing", 404, ""},
        {"", 404, ""},
        {"v2/", 404, ""},
        {"v2/advertising", 200, R"({"data":{},"status":"ok"})"},
        {"ads/api/v1/Advertise.init", 200, R"({"code":0,"group":"","inuse":true,"msg":""})"},
    };
    for (const auto& one : cases) {
        const auto answer = client.Send(one.address);
        EXPECT_EQ(answer.status, one.status) << one.address;
        EXPECT_EQ(answer.body, one.body) << one.address;
    }
    // The signature fits, so it can't be the reason for the refusal: only the size of just over
    // 70,000 bytes is left.
    const std::string large = R"({"a": ")" + std::string(70'000, 'x') + "\"}";
    EXPECT_NE(client.Send("v2/advertising", large, {Signature(large)}).status, 200);
    EXPECT_EQ(client.Send("v2/advertising").status, 200) << "and the next one gets its answer";
}

// What all methods stand on.
TEST_F(ValleyTest, ValuesOfABodyAreFitBeforeTheyAreUsed) {
    server::Database database(options.database);
    server::Calls calls(database, options);
    // Hands back what each reader made of the body, so one answer shows all the conversions. Int
    // takes its least and greatest value, Text and Texts the greatest length.
    calls.Reads("web/read", [](server::Call& call) {
        return Json{{"int", call.Int("int", -5, 100)},
                    {"flag", call.Flag("flag")},
                    {"text", call.Text("text", 5)},
                    {"ids", call.Ids("ids")},
                    {"texts", call.Texts("texts", 3)}};
    });
    const auto read = [&](const std::string& body) { return calls.Answer({.address = "web/read", .body = body}); };
    EXPECT_EQ(read("{}").bytes, R"({"flag":false,"ids":[],"int":0,"text":"","texts":[]})");
    // Numbers in quotes and 1 for true are accepted. In the text, the outer blank goes and each
    // run of blanks and control characters becomes one space; "a b c" then fills the five
    // characters, so the d is cut off, as is the fourth letter of "abcd".
    EXPECT_EQ(
        read(
            R"({"int": "7", "flag": 1, "text": " a\n\u0000b  c\u202ed\u200d!", "ids": [1, "2"], "texts": ["abcd", 12]})")
            .bytes,
        R"({"flag":true,"ids":[1,2],"int":7,"text":"a b c","texts":["abc","12"]})");
    // Unfit values are refused, not replaced by the defaults. -6 and 101 lie just outside the
    // range, 2147483648 is one more than 32 signed bits hold, and 18446744073709551615 would
    // become -1, which is in range, if it were wrapped into a signed number.
    for (const char* unfit : {R"({"int": 101})", R"({"int": -6})", R"({"int": 1e300})", R"({"int": 1.5})",
                              R"({"int": "7x"})", R"({"int": 18446744073709551615})", R"({"int": [1]})",
                              R"({"ids": [0]})", R"({"ids": [-1]})", R"({"ids": [2147483648]})", R"({"ids": 5})",
                              R"({"text": {}})", "[]", "5", "{", "\xff", R"({"text": "\ud800"})"})
        EXPECT_EQ(read(unfit).status, 400) << unfit;
    Json many = Json::array();
    for (int i = 1; i <= 501; ++i) many.push_back(i);
    EXPECT_EQ(read(Json{{"ids", many}}.dump()).status, 400);
    // Brackets nested this deep would use up the stack of a parser that calls itself for each
    // level.
    EXPECT_EQ(read(std::string(60'000, '[')).status, 400);
}

TEST_F(ValleyTest, ACallThatFailsChangesNothing) {
    server::Database database(options.database);
    server::Calls calls(database, options);
    std::vector<std::string> log;
    // Set after calls was built, and still the line is expected here, so Calls has to look at
    // these options themselves and not at an earlier copy.
    options.log = [&](const std::string& line) { log.push_back(line); };
    int runs = 0;
    calls.Changes("web/fail", [&](server::Call& call) -> server::Reply {
        // Writes before each of the throws below, so a run that isn't rolled back would leave its
        // row for the last check to find.
        call.sql("insert into settings (name, value) values ('half', 'done')");
        // A Conflict makes Answer run the method again. The first call therefore runs twice and
        // ends in the refusal, and the second call runs once and ends in the 500.
        if (++runs == 1) throw server::Conflict("another one was in the way");
        if (call.Flag("refuse")) throw Refused(102, "taken");
        throw std::runtime_error("out of luck");
    });
    const server::Raw refused = calls.Answer({.address = "web/fail", .body = R"({"refuse": true})"});
    EXPECT_EQ(refused.bytes, R"({"code":102,"msg":"taken"})");
    EXPECT_EQ(runs, 2) << "it ran again";
    EXPECT_EQ(calls.Answer({.address = "web/fail"}).status, 500);
    // Neither the conflict nor the refusal is logged, only the error nobody expected.
    EXPECT_EQ(log, std::vector<std::string>{"web/fail fails: out of luck"});
    EXPECT_TRUE(Ask("select value from settings where name = 'half'").empty());
}

TEST_F(ValleyTest, WhoCallsTooOftenMustWait) {
    options.limited = true;
    Restart();
    Player anna(*this), ben(*this);
    int refused = 0;
    // The clock doesn't move during the loop, so nothing is regained: 100 calls are answered and
    // the other 50 refused.
    for (int i = 0; i < 150; ++i) refused += anna.Refusal("state.check_v2") != 0;
    EXPECT_EQ(refused, 50);
    EXPECT_EQ(ben.Refusal("state.check_v2"), 0) << "but nobody else";
    now += 1;
    EXPECT_EQ(anna.Refusal("state.check_v2"), 0);
    // Going back an hour must not count as time passed, or a negative amount would be added to her
    // budget.
    now -= 3600;
    EXPECT_EQ(anna.Refusal("state.check_v2"), 0) << "a clock that was set right costs her nothing";
}

// Somebody makes up players, as each has a budget of his own.
TEST_F(ValleyTest, AMachineFullOfPlayersIsOneMachine) {
    options.limited = true;
    Restart();
    std::vector<std::unique_ptr<Player>> madeUp;
    // A thousand calls spread over 15 players make at most 67 each, less than the 100 one player
    // may make. What stops them below is therefore the machine's budget and not their own.
    for (int i = 0; i < 15; ++i) madeUp.push_back(std::make_unique<Player>(*this));
    const auto ask = [&](int i, const std::string& machine) {
        Player& player = *madeUp[size_t(i) % madeUp.size()];
        return player.client
                   .Send("v2/team.inbox", "",
                         {"Authorization: Session " + player.session, "X-Forwarded-For: " + machine})
                   .status == 200;
    };
    int answered = 0;
    for (int i = 0; i < 1000; ++i)
        answered += ask(i, "2001:db8:1:2::" + std::to_string(i + 1)); // a home has that many addresses
    EXPECT_EQ(answered, 100);
    // Addresses count as one machine when their first 64 bits agree. This one differs in the
    // fourth group, so it has a budget of its own.
    EXPECT_TRUE(ask(0, "2001:db8:1:3::1")) << "nobody else waits";
    Player anna(*this); // lives in the same house, and has played here for days
    Ask("update players set days = 3 where id = $1", {anna.id});
    EXPECT_EQ(
        anna.client
            .Send("v2/team.inbox", "", {"Authorization: Session " + anna.session, "X-Forwarded-For: 2001:db8:1:2::9"})
            .status,
        200);

    // A search looks at hundreds of teams.
    Player curious(*this);
    int found = 0;
    for (int i = 0; i < 20; ++i)
        found += curious.client.Send("v2/team.find", "", {"Authorization: Session " + curious.session}).status == 200;
    // Ten searches use up what would pay for a hundred plain calls, so each costs as much as ten.
    EXPECT_EQ(found, 10);
    // And a list of a hundred for each of them.
    Player thorough(*this);
    const Json all{{"ids", std::vector<int>(100, 7)}};
    int read = 0;
    for (int i = 0; i < 20; ++i) read += thorough.Refusal("users.info", all) == 0;
    // At 1 for the call and 10 for the hundred ids, nine calls cost 99 of 100, and a tenth would
    // bring it to 110.
    EXPECT_EQ(read, 9); // a call, and its list
}

// Accounts are made up as quickly, and their tokens go through another door as well.
TEST_F(ValleyTest, AMachineFullOfAccountsIsOneMachine) {
    options.limited = true;
    Restart();
    Client client(valley->Url());
    std::vector<std::string> guests;
    for (int i = 0; i < 15; ++i)
        guests.push_back(client.Send("account/v1/init", R"({"app": 71, "f": true})").Data()["tk"]);
    int answered = 0, entered = 0;
    for (size_t i = 0; i < 1000; ++i) {
        const std::string& guest = guests[i % guests.size()];
        // The same guests come by two ways, with the token in a header here and in the body below.
        // Each way has its own address, so that one doesn't use up the other's budget.
        answered +=
            client.Send("config/v2", R"({"c": 0})", {"Authorization: Token " + guest, "X-Forwarded-For: 10.0.0.1"})
                .status == 200;
        entered +=
            client.Send("account/v1/me", Json{{"tk", guest}}.dump(), {"X-Forwarded-For: 10.0.0.2"}).status == 200;
    }
    EXPECT_EQ(answered, 100);
    EXPECT_EQ(entered, 200) << "what strangers have there, and what they all have together";
}

TEST_F(ValleyTest, NobodyFillsTheHostsLog) {
    // Atomic because the server may log from its own threads while the test goes on.
    std::atomic<int> lines = 0;
    options.limited = options.tellsHost = true;
    options.log = [&](const std::string&) { ++lines; };
    Restart();
    Client client(valley->Url());
    for (int i = 0; i < 300; ++i) {
        const std::string machine = "X-Forwarded-For: 10.0.0." + std::to_string(i % 2);
        client.Send("v2/log", R"({"action": "payment", "data": {"productId": "a"}})", {machine});
    }
    // Two machines send 150 each. With 100 lines allowed to each, that leaves 200.
    EXPECT_EQ(lines, 200);
}

TEST_F(ValleyTest, AmongManyCallersEachIsCountedAsQuickly) {
    options.limited = true;
    server::Database database(options.database);
    server::Budgets budgets(database, options);
    std::clock_t took = 0;                     // of this process alone
    const auto count = [&](int from, int to) { // each calls from a house of his own
        const std::clock_t begun = std::clock();
        for (int i = from; i < to; ++i)
            ASSERT_TRUE(
                budgets.MayCall({.from = std::to_string(i), .method = "v2/state.check_v2", .player = 1000 + i}));
        took = std::clock() - begun;
    };
    count(0, 1000);
    // Copied now, because each count overwrites took. The 99,000 callers that follow only fill the
    // memory, and their time is not used.
    const auto few = took;
    count(1000, 100'000);
    count(100'000, 101'000);
    // If each call looked through all the callers before it, the last thousand would look at some
    // 200 times as many as the first. A factor of 50 tells that apart from mere noise.
    EXPECT_LT(took, 50 * few);
}

TEST_F(ValleyTest, OneMachineDoesntFillTheDisk) {
    constexpr size_t Size = 1'900'000, Most = 200 << 20;
    std::vector<std::unique_ptr<Player>> madeUp; // in the course of a day
    // Made before the limits are switched on, so that making so many from one machine isn't held
    // back.
    for (int i = 0; i < 115; ++i) madeUp.push_back(std::make_unique<Player>(*this));
    options.limited = true;
    Restart();
    size_t kept = 0;
    for (const auto& player : madeUp) {
        player->client.url = valley->Url();
        kept += player->Save({{"much", std::string(Size, 'x')}}) > 0;
    }
    // 209,715,200 / 1,900,000 gives 110 whole saves, so the last five of the 115 players are
    // refused. About 715,000 bytes stay free, too few for the log of 1 MiB below.
    EXPECT_EQ(kept, Most / Size);
    Player late(*this);
    late.client.Send("v2/send/log/5_log", std::string(1 << 20, 'x'), {"Authorization: Session " + late.session}, "PUT");
    EXPECT_FALSE(std::filesystem::exists(folder + "/logs"));
    EXPECT_GT(late.Save({{"number", 1}}), 0) << "a new garden is small";
    // Fills the rest by halves: a size that doesn't fit is refused and the next one tried, down to
    // 1 KiB. After that there is no room for a letter of 2000 characters.
    for (size_t size = 1 << 19; size >= 1024; size /= 2) Player(*this).Save({{"much", std::string(size, 'x')}});
    const std::string guest = late.client.Send("account/v1/init", R"({"app": 71, "f": true})").Data()["tk"];
    const auto leaves = [&](const char* method, const Json& body) {
        return late.client.Send(std::string("help/api/v2/") + method, body.dump(), {"Authorization: Token " + guest})
                   .status == 200;
    };
    const Json letter{{"message", std::string(2000, 'x')}}, opinion{{"faq_id", "one that he made up"}};
    for (int i = 0; i < 10; ++i) leaves("faq.like", {{"faq_id", std::to_string(i)}});
    EXPECT_FALSE(leaves("ticket.create", letter));
    EXPECT_FALSE(leaves("faq.like", opinion)) << "whatever it is";
    // Ties an account to a player of three days. The query takes whichever account comes first, so
    // it counts on that being the guest's.
    Ask("update players set days = 3, account = (select id from accounts limit 1) where id = $1", {late.id});
    EXPECT_TRUE(leaves("ticket.create", letter)) << "who plays here is heard all the same";
    EXPECT_TRUE(leaves("faq.like", opinion));
}

TEST_F(ValleyTest, LogsOfPlayersAreKeptTwentyEach) {
    Player anna(*this);
    const auto send = [&](const std::string& name, Client::Headers headers) {
        // Gives each file a later time than the one before, so it is clear which are the oldest.
        now += 1;
        return anna.client.Send("v2/send/log/" + name, "a line", headers, "PUT").Data().value("status", "");
    };
    const std::string id = std::to_string(anna.id), session = "Authorization: Session " + anna.session;
    for (int i = 0; i < 25; ++i) {
        EXPECT_EQ(send(id + "_log" + std::to_string(i) + ".txt", {session}), "ok");
        EXPECT_EQ(send(id + "_others" + std::to_string(i) + ".txt", {}), "ok") << "who can't sign in needs help most";
    }
    for (const std::string& bad : {id + "_../../x", ".."s, ".hidden"s, ""s})
        EXPECT_NE(send(bad, {session}), "ok") << bad;
    const auto filesOf = [&](const std::string& player) {
        std::vector<std::string> files;
        for (const auto& file : std::filesystem::directory_iterator(folder + "/logs/" + player))
            files.push_back(file.path().filename());
        return files;
    };
    const std::vector<std::string> hers = filesOf(id);
    EXPECT_EQ(hers.size(), 20u);
    // Files sent without a session are kept under 0, though their names begin with her id. They
    // have their own twenty and can't push out hers.
    EXPECT_EQ(filesOf("0").size(), 20u);
    for (const std::string& file : hers) {
        EXPECT_NE(file.find("_log"), file.npos) << "nobody else sends hers";
        // Of 0 to 24 the last twenty stay, so 4 is the newest that had to go. The directory is
        // read in no fixed order, hence the look at each name.
        EXPECT_FALSE(file.ends_with("_log4.txt")) << "the first ones went";
    }
}

TEST_F(ValleyTest, TheListAndTheBundlesComeFromWhatIsHandedOut) {
    options.bundles = folder + "/bundles";
    const auto write = [&](const std::string& path, const char* text) {
        std::filesystem::create_directories(std::filesystem::path(options.bundles + "/" + path).parent_path());
        std::ofstream(options.bundles + "/" + path) << text;
    };
    write("archives/gv1/list.json", R"({"data":{"main":{"settings":2}}})");
    write("archives/gv1/v2/settings.bundle", "packed");
    // Lies outside archives but does exist, so a 404 for the paths that climb up to it means they
    // were refused and not merely that nothing was found.
    write("secret.bundle", "secret");
    // What was built since then.
    write("builtin/StreamingAssetsBundleList.json",
          R"({"versions": [], "bundleListText": "{\"data\":{\"main\":{}}}"})");
    Restart();
    Client client(valley->Url());
    const auto get = [&](const char* address) { return client.Send(address, "", {}, "GET"); };
    // The archived list must come back and not the newer one in builtin, whose main is empty.
    EXPECT_EQ(get("v2/bundles_v3//android/1").body, R"({"data":{"main":{"settings":2}}})");
    EXPECT_EQ(get("v2-bundles/android/gv1/v2/settings.bundle").body, "packed");
    // Besides climbing paths, these ask for a version that has no list, a bundle under v1 where
    // only v2 exists, and the list itself, which is there but is no bundle.
    for (const char* none :
         {"v2/bundles_v3//android/2", "v2/bundles_v3//android/..", "v2-bundles/android/gv1/v1/settings.bundle",
          "v2-bundles/android/gv1/list.json", "v2-bundles/android/../secret.bundle",
          "v2-bundles/android/..%2fsecret.bundle", "v2-bundles/android/gv1/..", "v2-bundles/"})
        EXPECT_EQ(get(none).status, 404) << none;
}

TEST(ValleyFiles, ADamagedDatabaseIsSetAside) {
    // An array and not a literal, since mkdtemp writes the final name into it.
    char name[] = "/tmp/valley_XXXXXX";
    const std::string folder = mkdtemp(name);
    std::ofstream(folder + "/valley.db") << std::string(10'000, 'x');
    std::string log;
    {
        server::Valley valley(
            {.data = folder, .requestKey = "key", .log = [&](const std::string& line) { log += line; }});
        ASSERT_TRUE(valley.IsReady());
        EXPECT_GT(Player(valley.Url()).id, 0);
    }
    EXPECT_NE(log.find("can't be read"), log.npos);
    // The full size shows that the old file was moved aside whole, not emptied or written over.
    EXPECT_EQ(std::filesystem::file_size(folder + "/valley.db.unreadable"), 10'000u);
    EXPECT_EQ(std::filesystem::status(folder + "/valley.db").permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    std::filesystem::remove_all(folder);
}

TEST(SaveBytes, FindsValuesAndSurvivesAnything) {
    // The values are picked for their different lengths in MessagePack: 1 takes a single byte,
    // -300 two bytes after its type, 70'000 four, and the long text needs a length of two bytes.
    const Json save{
        {"a", {1, -300, "x"}}, {"b", {{"c", 70'000}, {"d", 1.5}}}, {"n", nullptr}, {"long", std::string(300, 'y')}};
    std::string bytes;
    Json::to_msgpack(save, bytes);
    const server::Packed packed(bytes);
    EXPECT_EQ(packed["a"].At(1).Int(), -300);
    EXPECT_EQ(packed["a"].At(2).Text(), "x");
    EXPECT_EQ(packed["a"].At(1).Next().Text(), "x");
    EXPECT_EQ(packed["b"]["c"].Int(), 70'000);
    EXPECT_EQ(packed["long"].Text().size(), 300u);
    // A key that isn't there gives an empty value that can be asked further, and its number is 0,
    // so callers needn't check each step.
    EXPECT_EQ(packed["b"]["x"]["y"].At(3).Int(), 0);
    EXPECT_EQ(packed.Whole(), bytes);
    for (size_t size = 0; size < bytes.size(); ++size) {
        const std::string part(bytes, 0, size); // in memory of its own, whose end is watched
        EXPECT_TRUE(server::Packed(part).Whole().empty());
        // What it returns doesn't matter, only that it stays inside the part. The text promises
        // 300 bytes, and most cuts fall within them.
        server::Packed(part)["long"].Text();
    }
}
