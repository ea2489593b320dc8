/*
 * Tests how a garden is saved, how its player finds it again, and what others may learn of him, by
 * calls to a running valley and looks into its tables. A Player logs in as it is made, so a second
 * one with the same token and uid stands for another device or a later visit. Save names the date
 * of the save that it replaces and gives back the new date, or a refusal as a negative number.
 * Time is the fixture's "now", in seconds, which stands still until a test moves it, while the
 * dates of saves are in milliseconds.
 */
#include "valley_test.h"

#include "server/calls/calls.h"
#include "server/host/marks.h"
#include "server/people/accounts.h"

#include <cstring>
#include <thread>

namespace {

// A save with what others may see of a player.
Json SaveOf(const char* name, int day) {
    // The values come back in the players table: "aid" as the face, "rt" as what was found, "dg"
    // as the day. The cat's name stands before the player's, so a name has to be picked by its "i"
    // and not by its place.
    return {{"Version", 2},
            {"Progress", {{"aid", 7}, {"rt", 120}, {"Currency", {{"0", 500}}}}},
            {"QB", {{"c", "spring"}, {"dg", day}}},
            {"IB", {{"l", {{{"i", "cat"}, {"v", "Tom"}}, {{"i", "name"}, {"v", name}}}}}}};
}

} // namespace

TEST_F(ValleyTest, AGardenComesBackToWhoHasItsToken) {
    Player anna(*this);
    EXPECT_TRUE(anna.login["isNewUser"]);
    EXPECT_GE(anna.id, 1000);
    EXPECT_TRUE(anna.Load().state.is_null()) << "nothing lies there yet";
    const int64_t date = anna.Save(SaveOf("Anna", 3));
    EXPECT_EQ(date, int64_t(now * 1000));

    // Whatever the process kept in memory alone is gone after this, so the answers below have to
    // come from the database or from what the player brings along.
    Restart();
    EXPECT_EQ(anna("state.check_v2")["ts"], date) << "a session outlives the process";
    Player again(*this, {{"token", anna.token}, {"uid", anna.id}});
    EXPECT_EQ(again.id, anna.id);
    EXPECT_EQ(again.token, anna.token);
    EXPECT_FALSE(again.login["isNewUser"]);
    const auto [data, state] = again.Load();
    EXPECT_EQ(data["date"], date);
    EXPECT_EQ(again("state.check_v2")["saved"], date);
    EXPECT_EQ(state, SaveOf("Anna", 3));
    EXPECT_NE(Player(*this).id, anna.id);
}

TEST_F(ValleyTest, ASaveReplacesOnlyTheOneThatItKnows) {
    Player phone(*this);
    Player tablet(*this, {{"token", phone.token}, {"uid", phone.id}});
    const int64_t first = phone.Save(SaveOf("Anna", 1), 12345); // the date of nothing is as good as any
    const int64_t second = phone.Save(SaveOf("Anna", 2), first);
    // The clock has not moved, so the time alone would give the same date twice. A save gets at
    // least the date after the one that it replaces: with the first at T, the second is T + 1.
    EXPECT_GT(second, first) << "within one moment, too";
    EXPECT_EQ(phone.Save(SaveOf("Anna", 2), first), second) << "its answer was lost, and it is sent again";
    // Phone and tablet both name the first date, which is no longer the latest. The phone sends
    // again what already lies there and gets its date; the tablet brings something else, and would
    // wipe out a save that it has not seen.
    EXPECT_EQ(tablet.Save(SaveOf("Anna", 9), first), -server::Refused::OtherSave);
    now -= 86400;
    EXPECT_EQ(tablet.Save(SaveOf("Anna", 9), second), second + 1) << "and when the clock was set back";
    EXPECT_EQ(phone.Load().state, SaveOf("Anna", 9));
    // The date is the right one here, so it is the content that is refused: a number or null is no
    // save.
    EXPECT_EQ(phone.Save(5, second + 1), -server::Refused::Unfit);
    EXPECT_EQ(phone.Save(nullptr, second + 1), -server::Refused::Unfit);
}

TEST_F(ValleyTest, ADamagedSaveGivesWayToTheNextOne) {
    Player anna(*this);
    anna.Save(SaveOf("Anna", 1));
    // Changes the bytes alone. The date stays in the row, and the next save has to name it to be
    // taken; without it in the answer the player could not save again.
    Ask("update saves set bytes = $1 where player = $2", {server::Bytes{"\x82\xa7Version\x02"}, anna.id});
    const auto [data, state] = anna.Load();
    EXPECT_TRUE(state.is_null());
    ASSERT_TRUE(data.contains("date")) << "the rest of the answer can be read";
    EXPECT_GT(anna.Save(SaveOf("Anna", 2), data["date"]), 0);
    EXPECT_EQ(anna.Load().state, SaveOf("Anna", 2));

    Ask("update saves set date = -5 where player = $1", {anna.id});
    EXPECT_GT(anna.Save(SaveOf("Anna", 3), int64_t(now * 1000)), 0) << "its game takes such a date for none";
}

// Players type a handful of words. A long list in somebody's save must cost the valley no more than the same bytes do
// elsewhere in it.
TEST_F(ValleyTest, ALongListOfTypedWordsIsReadOnce) {
    // A hundred entries with ten thousand numbers each, where a word should be: a million values
    // to step over. Both blocks below get the same list, but names are looked for in "IB" alone.
    const Json words(100, {{"i", "cat"}, {"v", Json(10'000, 0)}});
    Player anna(*this);
    int64_t date = 0;
    // std::clock counts the processor time of the whole process, in which the valley runs too, and
    // own() that of this thread, which packs and sends the save. With 5 and 4 seconds before and 9
    // and 6 after, the others worked (9 - 6) - (5 - 4) = 2 seconds.
    const auto secondsOfWork = [&](const char* block) { // without the player's own
        const auto own = [] {
            timespec time{};
            ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
            return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
        };
        const double begun = double(std::clock()) / CLOCKS_PER_SEC - own();
        date = anna.Save({{block, {{"l", words}}}}, date);
        EXPECT_GT(date, 0);
        return double(std::clock()) / CLOCKS_PER_SEC - own() - begun;
    };
    const double elsewhere = secondsOfWork("XB");
    EXPECT_LT(secondsOfWork("IB"), 3 * elsewhere);
}

TEST_F(ValleyTest, ItsHostSaysWhoTestsAndWhoseGardenComesBack) {
    Player anna(*this);
    const int64_t date = anna.Save(SaveOf("Anna", 3));
    server::Database database(options.database);
    const std::string number = std::to_string(anna.id);
    // Marks are set through a database object of the test's own, past the running valley, so a
    // mark has to show at the next call without a restart.
    const auto say = [&](const std::string& what) { return server::Mark(database, what); };
    const auto loaded = [&](const char* what) { return anna.Load().data[what].get<bool>(); };
    // The group is told at login, so each look at it takes a new one.
    const auto group = [&] { return Player(*this, {{"token", anna.token}, {"uid", anna.id}}).login["abStr"]; };
    EXPECT_FALSE(loaded("qa") || loaded("debug") || loaded("uss"));
    EXPECT_EQ(group(), "{}");

    EXPECT_EQ(say(number + " tester"), number + ": tester\n");
    EXPECT_TRUE(loaded("qa"));
    say("everybody group 12_A,B");
    // The groups behind the underscore are dealt out by the player's number: an even one such as
    // 1000 gets the first, A, and an odd one such as 1001 the second, B. So a player stays in his
    // group from login to login.
    EXPECT_EQ(group(), anna.id % 2 ? R"({"12":"B"})" : R"({"12":"A"})");
    // A group given to one player goes before the one that everybody has.
    say(number + " group 12_C");
    EXPECT_EQ(group(), R"({"12":"C"})");

    // The answer names the marks that she has by now, in the order of the alphabet, though
    // "tester" was given first.
    EXPECT_EQ(say(number + " restore"), number + ": group 12_C restore tester\n");
    EXPECT_TRUE(loaded("uss"));
    anna.Save(SaveOf("Anna", 4), date);
    EXPECT_FALSE(loaded("uss")) << "she has played on from it";

    // What cannot be understood gets an empty answer. A request that is well formed but names a
    // player who does not exist throws instead, as 7 does below.
    for (const char* nonsense :
         {"", "tester", "everybody tester", "7 painter", "7 group", "7 group 12", "7 group 12_\"", "7 tester now"})
        EXPECT_EQ(say(nonsense), "") << nonsense;
    EXPECT_THROW(say("7 tester"), std::runtime_error) << "nobody has that number";
    EXPECT_EQ(say(number + " nothing"), number + ":\n");
    EXPECT_FALSE(loaded("qa"));
}

TEST_F(ValleyTest, OthersSeeOfASaveOnlyWhatIsMeantForThem) {
    Player anna(*this);
    anna.Save(SaveOf("  Anna\n\u202e<b> of Brookhollow, the First", 12));
    const server::Rows rows = Ask("select name, face, day, found, language from players where id = $1", {anna.id});
    // The spaces in front are gone, the line break and the sign that turns the direction of
    // writing have left one space, and the rest is cut after 20 characters. The "<b>" stays, so
    // whoever shows a name must treat it as plain text.
    EXPECT_EQ(rows[0][0].Text(), "Anna <b> of Brookhol");
    EXPECT_EQ(rows[0][1].Int(), 7);
    EXPECT_EQ(rows[0][2].Int(), 12);
    EXPECT_EQ(rows[0][3].Int(), 120);
    EXPECT_EQ(rows[0][4].Text(), "en");
}

// Accounts: 1 and 2 are registered, 3 is a guest, 4 one who was made by signing out; their tokens are "t1" to "t4".
TEST_F(ValleyTest, TheAccountDecidesWhoseGardenItIs) {
    for (const int64_t account : {1, 2, 3, 4}) {
        Ask("insert into accounts (id, registered, signed_out) values ($1, $2, $3)",
            {account, account < 3, account == 4});
        Ask("insert into tokens (hash, account) values ($1, $2)",
            {server::HashOf("t" + std::to_string(account)), account});
    }
    // With a device, the login brings that device's token and uid beside the account, as a game
    // does that was played there before. Without one there is nothing but the account to go by.
    const auto logIn = [&](const char* account, const Player* device) {
        Json body{{"quillon", account}};
        if (device) body.update({{"token", device->token}, {"uid", device->id}});
        return Player(valley->Url(), body);
    };
    Player first(*this);
    EXPECT_EQ(logIn("ORBIS_EDITOR", &first).id, first.id) << "without an account the token alone decides";

    Player phone = logIn("t1", &first);
    EXPECT_EQ(phone.id, first.id) << "the garden goes to the first account that comes with it";
    EXPECT_EQ(phone.token, first.token);
    Player tablet = logIn("t1", nullptr);
    EXPECT_EQ(tablet.id, phone.id) << "and is found by it on a new device";
    EXPECT_FALSE(tablet.login["isNewUser"]);

    Player other = logIn("t2", &phone);
    EXPECT_NE(other.id, phone.id) << "somebody else signs in on that phone";
    EXPECT_TRUE(other.login["isNewUser"]);
    // The device brings the token of the other garden, but the account has one of its own, and
    // that wins. The game learns of the change by the reason and gets that garden's token.
    Player back = logIn("t1", &other);
    EXPECT_EQ(back.id, phone.id);
    EXPECT_EQ(back.login["reason"], "k2id") << "what the game takes without a question";
    EXPECT_NE(back.token, other.token);

    // An account that is a guest takes what the device brings and does not become its owner, so
    // "t1" still finds the garden from a new device. "t4" was made by signing out, and for it the
    // device's token does not count.
    EXPECT_EQ(logIn("t3", &phone).id, phone.id) << "a game that lost its account is a guest, with the same garden";
    EXPECT_EQ(logIn("t1", nullptr).id, phone.id) << "which stays with the account that it belongs to";
    EXPECT_EQ(logIn("t1", &phone).id, phone.id) << "until it signs in again";
    EXPECT_NE(logIn("t4", &phone).id, phone.id) << "who signs out leaves it behind";
    EXPECT_EQ(logIn("t1", nullptr).id, phone.id);
}

TEST_F(ValleyTest, PlayersComeBackWhenTheValleyHasLostThem) {
    Player anna(*this), ben(*this);
    Ask("delete from players");
    // The keys still tell whose number it is: a token that is not hers gets another number, while
    // her own brings her row back under the old one.
    EXPECT_NE(Player(*this, {{"token", "made up"}, {"uid", anna.id}}).id, anna.id) << "her key is still there";
    EXPECT_EQ(Player(*this, {{"token", anna.token}, {"uid", anna.id}}).id, anna.id);
    // Now nothing is left to check a token against. The number is free, so whoever comes with it
    // gets it, and keeps the token that he brought.
    for (const server::Statement statement :
         {server::Statement("delete from players"), server::Statement("delete from keys")})
        Ask(statement);
    EXPECT_EQ(anna.Save(SaveOf("Anna", 1)), -server::Refused::SignIn);
    Player again(*this, {{"token", anna.token}, {"uid", anna.id}});
    EXPECT_EQ(again.id, anna.id);
    EXPECT_EQ(again.token, anna.token);
    EXPECT_FALSE(again.login["isNewUser"]) << "else the game would begin anew";

    // Ben's key is lost as well, and the number that he names belongs to anna again. He gets a new
    // number and a new token, but is not called new, so his game goes on with what it has.
    Player late(*this, {{"token", ben.token}, {"uid", anna.id}}); // whose id is another's by now
    EXPECT_NE(late.id, anna.id);
    EXPECT_NE(late.token, ben.token);
    EXPECT_EQ(late.login["reason"], "token");
    EXPECT_FALSE(late.login["isNewUser"]);
}

TEST_F(ValleyTest, WhoeverTakesANumberThatIsFreeAgainGetsNothingElse) {
    Player passer(*this);
    Ask("insert into marks (player, mark, value) values ($1, 'tester', '')", {passer.id});
    Ask("insert into friends (player, friend, seen) values ($1, 1, 1)", {passer.id});
    now += 61 * 86400;
    // The order counts: this login clears away the passer, who never saved and stayed away for 61
    // days. What was noted under his number has to go with him, or the taker would be a tester
    // with a friend.
    Player next(*this); // and with his login the number is free
    Player taker(*this, {{"token", "made up"}, {"uid", passer.id}});
    EXPECT_EQ(taker.id, passer.id);
    EXPECT_FALSE(taker.Load().data["qa"]);
    EXPECT_TRUE(taker("ifriends.list")["friends"].empty());
}

TEST_F(ValleyTest, AGardenKeepsTheKeysThatWereUsedLast) {
    Player anna(*this);
    // These were used in the first 150 seconds of the clock, long before her own key. With hers
    // there are 151, and a login leaves 100 of them, hers included.
    for (int i = 0; i < 150; ++i)
        Ask("insert into keys (hash, player, used) values ($1, $2, $3)", {std::to_string(i), anna.id, i});
    Player again(*this, {{"token", anna.token}, {"uid", anna.id}});
    EXPECT_EQ(again.id, anna.id);
    EXPECT_EQ(Ask("select count(*) from keys where player = $1", {anna.id}).Int(), 100);
    EXPECT_EQ(Player(*this, {{"token", anna.token}}).id, anna.id);
}

// Else whoever has taken its private address in another network could ask it for the proof that a game wants of him.
TEST_F(ValleyTest, ItProvesItselfOnlyToWhoeverIsNear) {
    Player anna(*this);
    const Json body{{"uid", anna.id}, {"question", "what nobody asked before"}};
    // Built from the hash of the token, which the game can work out for itself and then compare.
    const std::string proof = server::HashOf(anna.token) + " proves what nobody asked before",
                      here = valley->Url().substr(std::strlen("http://"));
    // The second one is no use to another machine that passes the question on.
    const Json proofs = {server::HashOf(proof), server::HashOf(proof + " at " + here.substr(0, here.size() - 1))};
    const auto ask = [&](const char* from) {
        return anna.client.Send("v2/link.prove", body.dump(), {std::string("X-Forwarded-For: ") + from})
            .Data()
            .value("data", Json());
    };
    for (const char* near : {"192.168.1.20", "10.3.2.1", "172.31.0.1", "127.0.0.1"})
        EXPECT_EQ(ask(near), proofs) << near;
    for (const char* far : {"93.184.216.34", "172.32.0.1", "2001:db8::1", "192.168.1.20, 93.184.216.34", "nobody"})
        EXPECT_TRUE(ask(far).is_null()) << far;
}

// Whoever writes to players would be believed by that name.
TEST_F(ValleyTest, NobodyIsCalledAsTheVillageIs) {
    Player anna(*this), ben(*this);
    int64_t date = 0;
    // Goes the whole way of a name, from a save into the table, and carries the date along so that
    // the next save is taken. A name that is refused is shown as "?", but the save itself goes
    // through.
    const auto shown = [&](const char* name) {
        date = anna.Save(SaveOf(name, 1), date);
        return Ask("select name from players where id = $1", {anna.id}).Text();
    };
    for (const char* taken : {"Alder Finch",
                              "finch",
                              "ALDER FINCH",
                              "AIder Finch",
                              "A1der_F1nch",
                              "\u0410lder Finch",
                              "Alder Fin\u03f2h",
                              "\u00c0lder Finch",
                              "\U0001d400lder Finch",
                              "A l d e r Finch",
                              "Mr Alder Finch 2",
                              "Captain Rook",
                              "K\u00e4pt'n Rook",
                              "Rook",
                              "Олдер Финч",
                              "Oлдep Финч",
                              "Марта Ларкин",
                              "ألدر فينش",
                              "フィンチさん",
                              "앨더 핀치",
                              "奥尔德·芬奇",
                              "奥尔德芬奇",
                              "艾德‧芬奇",
                              "Vesper Crane",
                              "Greta Miller",
                              "Maud Iarkin"})
        EXPECT_EQ(shown(taken), "?") << taken;
    // Whole words are compared: "Finchley" and "Goldfinch" pass although "finch" does not. Some
    // first names are free alone and taken with the surname, as "Greta" and "Greta Miller" are.
    for (const char* free : {"Anna", "Greta", "Theo", "Emre", "Finchley", "Goldfinch", "Sandra Bell", "Анна",
                             "山田・太郎", "Brook", "Juniper", "Fern", "Valentina", "Марта", "수아", "إدريس"})
        EXPECT_EQ(shown(free), free);

    Ask("update players set name = 'Alder Finch' where id = $1", {anna.id}); // since before anybody minded
    // A save that leaves the name as it is keeps it. The check comes with a change of name, so
    // after "Anna" the old one is refused like anybody's.
    EXPECT_EQ(shown("Alder Finch"), "Alder Finch");
    EXPECT_EQ(shown("Anna"), "Anna");
    EXPECT_EQ(shown("Alder Finch"), "?") << "once he has given it back";
    const std::string token(40, 'x');
    const auto hello = ben.client.Send("fence/hello", Json{{"token", token}, {"name", "Alder Finch"}}.dump(),
                                       {"Authorization: Session " + ben.session});
    EXPECT_EQ(hello.Data()["name"], "?");
}

TEST_F(ValleyTest, ASessionIsOnlyGoodForItsOwn) {
    Player anna(*this);
    const std::string good = anna.session;
    // The good session with a sign too many or too few, or cut off at its last dot, then two
    // made-up ones with nothing behind the last dot.
    for (std::string bad : {std::string(), "1" + good, good + "0", good.substr(1), good.substr(0, good.rfind('.')),
                            std::string("1000.9999999999."), std::string("...")}) {
        anna.session = bad;
        EXPECT_EQ(anna.Refusal("state.check_v2"), server::Refused::SignIn) << bad;
    }
    anna.session = good;
    // A session ends between 89 and 91 days after the login, and the call on day 89 does not
    // prolong it.
    now += 89 * 86400;
    EXPECT_EQ(anna.Refusal("state.check_v2"), 0);
    now += 2 * 86400;
    EXPECT_EQ(anna.Refusal("state.check_v2"), server::Refused::SignIn);
}

// On two valleys that share a database, as processes do behind a proxy.
TEST_F(ValleyTest, CallsOfOnePlayerNeverMix) {
    // Port 0 lets the system pick a free one, as the first valley still holds its own.
    options.port = 0;
    server::Valley second(options);
    ASSERT_TRUE(second.IsReady());
    Player anna(*this);
    constexpr int devices = 8, saves = 20;
    std::atomic<int64_t> latest = anna.Save(SaveOf("Anna", 0));
    std::atomic<int> kept = 0;
    std::vector<std::thread> threads;
    for (int device = 0; device < devices; ++device)
        threads.emplace_back([&, device] {
            Player player(device % 2 ? second.Url() : valley->Url(), {{"token", anna.token}, {"uid", anna.id}});
            // The count goes up after a save that was kept, so a device that came too late tries
            // the same one again with the newest date. The day, device * 1000 + i, differs from
            // save to save, so none can pass for a repeat of another's.
            for (int i = 1; i <= saves;) {
                const int64_t date = player.Save(SaveOf("Anna", device * 1000 + i), latest);
                if (date == -server::Refused::OtherSave) continue; // another one was faster
                ASSERT_GT(date, 0);
                // A save is taken if it names the latest date, and the others learn that date
                // here. So nobody can get ahead before it is written, and the dates do not run
                // backwards.
                latest = date;
                ++kept;
                ++i;
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(kept, devices * saves);
    EXPECT_EQ(anna.Load().data["date"], latest.load());
    // Each of them replaced the one before, within one and the same millisecond of the valley's.
    EXPECT_EQ(latest, int64_t(now * 1000) + devices * saves);
}
