/*
 * Tests what passes between players: gifts, questions for gifts, letters, friendships, and the
 * fence over which they meet. In most tests one player takes up another's invitation, which makes
 * both friends, then one sends and the other looks with "gifts_v2.all" or "state.check_v2". A
 * refusal is 102 where the sender may not send that to this receiver now, and 1 where the parcel
 * itself is unfit. Rows written straight into the tables stand in for crowds and long stories, and
 * "now" is moved by hand, as much depends on the day.
 */
#include "valley_test.h"

#include "server/calls/calls.h"

#include <algorithm>

namespace {

constexpr double Day = 86400;

struct PostTest : ValleyTest {
    PostTest() : ValleyTest(5) {}
    // As the link says that a player gives to his friends.
    static Json Invitation(const Player& from) {
        // The word is the first 16 characters of a hash over the hash of the inviter's token, so
        // knowing his number is not enough to become his friend.
        return {{"friendsId", from.id},
                {"word", server::HashOf(server::HashOf(from.token) + " invites").substr(0, 16)}};
    }
    // As a save on that day of the story tells it.
    void Reach(Player& player, int day) { Ask("update players set day = $1 where id = $2", {day, player.id}); }
    // With "asks" the same parcel is a question for the gift instead of the gift. The two are
    // counted apart, so both may go to one friend on one day.
    static Json Parcel(Player& to, bool asks = false) {
        return {{"to", {std::to_string(to.id)}}, {"typeId", 28}, {"amount", 1}, {"requests", asks}};
    }
};

} // namespace

TEST_F(PostTest, AParcelArrivesOnceADayAndIsTakenOnce) {
    Player anna(*this), ben(*this);
    EXPECT_EQ(anna.Refusal("gifts_v2.send", Parcel(ben)), 102) << "only friends send something";
    EXPECT_TRUE(ben("gifts_v2.all").empty());
    ben("ifriends.connect", Invitation(anna));
    anna("gifts_v2.send", Parcel(ben));
    EXPECT_EQ(anna.Refusal("gifts_v2.send", Parcel(ben)), 102) << "or she believes that more is on its way";
    anna("gifts_v2.send", Parcel(ben, true));
    EXPECT_EQ(anna.Refusal("gifts_v2.send", Parcel(anna)), 102);
    EXPECT_EQ(ben("state.check_v2")["gifts"], 1);
    EXPECT_EQ(ben("state.check_v2")["requests"], 1);
    const Json all = ben("gifts_v2.all");
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]["user"], anna.id);
    const Json accept{{"from", {std::to_string(anna.id)}}, {"typeId", 28}, {"message", ""}, {"requests", false}};
    ben("gifts_v2.accept", accept);
    // The second time there is nothing left to take, and that is no error. Her question stays,
    // since "requests" is false here, so one of the two remains.
    ben("gifts_v2.accept", accept);
    EXPECT_EQ(ben("gifts_v2.all").size(), 1u);
    // Too much at once, a kind that cannot be sent, and no amount at all.
    for (const Json& greedy :
         {Json{{"typeId", 28}, {"amount", 1'000'000}}, {{"typeId", 1}, {"amount", 1}}, {{"typeId", 28}}}) {
        Json parcel = greedy;
        parcel["to"] = {std::to_string(ben.id)};
        EXPECT_EQ(anna.Refusal("gifts_v2.send", parcel), 1) << parcel;
    }
    // Sixteen hours are enough, so a new day counts and not a full 24 hours since the last parcel.
    now = now + 16 * 3600; // the next morning
    anna("gifts_v2.send", Parcel(ben));
    anna("gifts_v2.send", Parcel(ben, true));
    // Yesterday's gift was taken, so the new one stands alone. Yesterday's question still lies
    // there, and today's takes its place instead of adding to it.
    EXPECT_EQ(ben("state.check_v2")["gifts"], 1);
    EXPECT_EQ(ben("state.check_v2")["requests"], 1) << "the second question says what the first one did";
    EXPECT_TRUE(anna("gifts_v2.all").empty());
}

TEST_F(PostTest, WhatTheWayDoublesTravelsAndIsTakenOnce) {
    Player anna(*this), ben(*this);
    ben("ifriends.connect", Invitation(anna));
    // Both requests carry the same X-Request-Id, so the second is known as the first one again and
    // gets the same answer, where a new parcel on that day would be refused. The clock goes back
    // by 2 milliseconds after each of the two and then forward by 4, so it ends where it began.
    const auto twice = [&](Player& player, const char* method, const Json& body) {
        for (int i = 0; i < 2; ++i) {
            const Client::Answer answer =
                player.client.Send(std::string("v2/") + method, body.dump(),
                                   {"Authorization: Session " + player.session, Signature(body.dump()),
                                    std::string("X-Request-Id: ") + method});
            EXPECT_EQ(answer.Data()["data"], true) << answer.body;
            now = now - 0.002; // the second one came first, and waited
        }
        now = now + 0.004;
    };
    const auto waiting = [&] { return Ask("select count(*) from parcels where taken = 0").Int(); };
    twice(anna, "gifts_v2.send", Parcel(ben));
    EXPECT_EQ(waiting(), 1);
    now = now + Day + 1;
    anna("gifts_v2.send", Parcel(ben));
    // Two gifts of the same kind from the same friend wait now. If the doubled accept counted
    // twice, it would take both, but one has to stay.
    EXPECT_EQ(waiting(), 2);
    twice(ben, "gifts_v2.accept",
          {{"from", {std::to_string(anna.id)}}, {"typeId", 28}, {"message", ""}, {"requests", false}});
    EXPECT_EQ(waiting(), 1);
}

TEST_F(PostTest, NeighboursBecomeFriendsWithTheStoryAndSendALittleEnergy) {
    Player anna(*this);
    Ask("insert into friends (player, friend, seen) values ($1, -127, 1)", {anna.id}); // as a damaged disk has it
    EXPECT_TRUE(anna("ifriends.list")["friends"].empty());
    EXPECT_TRUE(anna("gifts_v2.all").empty());
    Reach(anna, 9);
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 3u);
    EXPECT_EQ(anna("ifriends.list")["newIds"].size(), 3u);
    size_t parcels = 0, questions = 0, letters = 0;
    for (int day = 0; day < 20; ++day) {
        now = now + Day;
        const Json news = anna("state.check_v2"), all = anna("gifts_v2.all");
        // The counts in the news and the list have to agree, and a second look at the same moment
        // must bring nothing more, although days pass here without anybody sending.
        EXPECT_EQ(news["gifts"].get<size_t>() + news["requests"].get<size_t>(), all.size());
        EXPECT_EQ(anna("gifts_v2.all"), all);
        // Kind 0 is a letter whatever else it says, so that is asked first; of the rest, "isReq"
        // parts questions from gifts. Each is then accepted with the values that it came with, so
        // the next day begins with an empty list.
        for (const Json& parcel : all) {
            (parcel["typeId"] == 0 ? letters : parcel["isReq"] == true ? questions : parcels) += 1;
            anna("gifts_v2.accept", {{"from", {parcel["user"].dump()}},
                                     {"typeId", parcel["typeId"]},
                                     {"message", parcel["message"]},
                                     {"requests", parcel["isReq"]}});
        }
        EXPECT_TRUE(anna("gifts_v2.all").empty());
    }
    EXPECT_GT(parcels, 9u);
    // Three neighbours over 20 days could send 60 gifts at one a day. Between 10 and 39 are
    // wanted, so they send often but not daily.
    EXPECT_LT(parcels, 40u);
    EXPECT_GT(questions, 0u);
    EXPECT_EQ(letters, 3u); // one from each, when he became a friend
}

TEST_F(PostTest, AskedNeighboursHelpOutWithinTheHourOnceADay) {
    Player anna(*this);
    Reach(anna, 3);
    // Takes the neighbour's first letter out of the way, so that the count below begins after it.
    anna("gifts_v2.accept", {{"from", {"1"}}, {"message", anna("gifts_v2.all")[0]["message"]}});
    const size_t before = anna("gifts_v2.all").size();
    const Json question{{"to", {"1", "2"}}, {"typeId", 28}, {"amount", 5}, {"requests", true}};
    anna("gifts_v2.send", question);
    EXPECT_EQ(anna.Refusal("gifts_v2.send", question), 102);
    // The help is not there at once. After an hour there is one parcel more, and the five letters
    // sent in between, though marked as requests, add nothing to it.
    EXPECT_EQ(anna("gifts_v2.all").size(), before);
    for (int i = 0; i < 5; ++i)
        anna("gifts_v2.send",
             {{"to", {"1"}}, {"typeId", 0}, {"requests", true}, {"message", "Hello " + std::to_string(i)}});
    now = now + 3600;
    EXPECT_EQ(anna("gifts_v2.all").size(), before + 1) << "letters bring none";
}

TEST_F(PostTest, NobodyHidesOnesFriendsBehindACrowd) {
    Player anna(*this), ben(*this);
    ben("ifriends.connect", Invitation(anna));
    // Ben has played on three days and was accepted, while the crowd below has no days and is new.
    // That is what has to keep him in a list that cannot hold everybody.
    Ask("update players set days = 3 where id = $1", {ben.id});
    anna("ifriends.accept", {{"ids", {ben.id}}});
    // Makes 510 players, numbered 1000 to 1509, who all become anna's new friends.
    Ask("with recursive crowd (id) as (select 1000 union all select id + 1 from crowd where id < 1509) "
        "insert into players (id, account, name, face, day, found, language, seen) select id, 0, 'One', 1, 1, 0, 'en', "
        "0 "
        "from crowd");
    Ask("insert into friends (player, friend, seen) select $1, id, 0 from players where name = 'One'", {anna.id});
    const Json friends = anna("ifriends.list")["friends"];
    // With ben there are 511 friends, and 494 of them fit: he and 493 of the crowd. Once those 493
    // are accepted, 510 - 493 = 17 new ones are left for the next list.
    EXPECT_EQ(friends.size(), 494u);
    EXPECT_EQ(friends.back()["id"], ben.id);
    // A game greets all who are new at once, and asks how all of them play.
    EXPECT_EQ(anna("users.info", {{"ids", anna("ifriends.list")["newIds"]}}).size(), 493u);
    EXPECT_EQ(anna("ifriends.accept", {{"ids", anna("ifriends.list")["newIds"]}})["newIds"].size(), 17u);
    // Days no longer tell ben from the crowd, and he still has to be in the list.
    Ask("update players set days = 3"); // a town of thousands, all of whom she has met at the fence
    EXPECT_EQ(anna("ifriends.list")["friends"].back()["id"], ben.id);

    // Of the three numbers only 1001 is a friend of hers, so one parting is written down.
    anna("ifriends.part", {{"ids", {4'000, 5'000, 1001}}});
    EXPECT_EQ(Ask("select count(*) from parted").Int(), 1) << "nobody parts from strangers";
}

TEST_F(PostTest, WhoComesByALinkIsAFriendBothWays) {
    Player anna(*this), ben(*this);
    EXPECT_TRUE(ben("ifriends.connect", {{"friendsId", anna.id}, {"word", "please"}})["friends"].empty())
        << "nobody invited him";
    EXPECT_EQ(ben("ifriends.connect", Invitation(anna))["friends"][0]["id"], anna.id);
    // His own invitation adds nobody: anna is still the one new friend that he has.
    EXPECT_TRUE(ben("ifriends.connect", Invitation(ben))["newIds"].size() == 1u);
    // The friendship holds on her side from the start. Accepting takes ben off the new ones, not
    // off the friends.
    EXPECT_EQ(anna("ifriends.list")["newIds"], Json::array({ben.id}));
    EXPECT_TRUE(anna("ifriends.accept", {{"ids", {ben.id}}})["newIds"].empty());
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 1u);
    // A stranger, made for this one call, names anna, and her friends stay as they are.
    Player (*this)("ifriends.debug.remove_all_friends", {{"ids", {std::to_string(anna.id)}}});
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 1u);
}

TEST_F(PostTest, WhoeverEndsAFriendshipHearsNoMoreOfIt) {
    Player anna(*this), ben(*this);
    ben("ifriends.connect", Invitation(anna));
    ben("gifts_v2.send", Parcel(anna));
    // Parting also takes away the gift that ben sent before and that she had not taken yet.
    EXPECT_TRUE(anna("ifriends.part", {{"ids", {ben.id, 1}}})["friends"].empty());
    EXPECT_TRUE(anna("gifts_v2.all").empty());
    EXPECT_EQ(ben.Refusal("gifts_v2.send", Parcel(anna, true)), 102);
    EXPECT_TRUE(ben("ifriends.connect", Invitation(anna))["friends"].empty()) << "not with an old link either";
    EXPECT_TRUE(anna("gifts_v2.all").empty());
    // The one who parted can undo it, by taking up the other's invitation. Ben's try with hers,
    // above, does not.
    const Json again = anna("ifriends.connect", Invitation(ben));
    EXPECT_EQ(again["friends"].size(), 1u) << "until she changes her mind";
    EXPECT_TRUE(again["newIds"].empty()) << "and hearts are only for new ones";
}

TEST_F(PostTest, NothingHidesAnotherKindOfPostNorBadWords) {
    Player anna(*this);
    // Even numbers are letters of kind 0, odd ones questions of kind 28, 110 of each and all from
    // different senders. Each sort is cut off at 100, so 10 of each are left out, and neither sort
    // can push out the other or the gift: 100 + 100 + 1 = 201.
    for (int i = 0; i < 220; ++i) // letters, and questions for energy
        Ask("insert into parcels (id, receiver, sender, kind, amount, asks, letter, date, taken) values ($1, $2, $3, "
            "$4, 0, $5, 'Hello', $6, 0)",
            {i, anna.id, 5000 + i, i % 2 * 28, i % 2, int64_t(now * 1000) - 5000});
    Player ben(*this);
    ben("ifriends.connect", Invitation(anna));
    ben("gifts_v2.send", Parcel(anna));
    const Json all = anna("gifts_v2.all"), news = anna("state.check_v2");
    EXPECT_EQ(all.size(), 201u) << "a hundred letters and questions, and his gift";
    EXPECT_EQ(news["gifts"].get<size_t>() + news["requests"].get<size_t>(), all.size()) << "else games ask again";

    // Gives 0 for a letter that was sent and 1 for one that was refused for its words.
    const auto write = [&](const std::string& words) {
        return ben.Refusal(
            "gifts_v2.send",
            {{"to", {std::to_string(anna.id)}}, {"typeId", 0}, {"amount", 0}, {"requests", false}, {"message", words}});
    };
    // One word in many dresses: with invisible signs, letters of other alphabets that look alike,
    // wide or repeated letters, or single letters set apart, also inside a JSON text and its
    // "args".
    for (const char* rude :
         {"shit", R"({"text": "\u0073hit"})", "s\u200bhit", "s\u00adh\u0456t", "s h i t", "S.H.I.T.",
          "\uff53\uff48\uff49\uff54", "sh\u00eft", "s--h--i--t", "shiiiit", "\ua731\u029c\u026a\u1d1b", "s\u0570it",
          "Schei\u00df", R"({"text": "a", "args": ["sh\u0069t"]})"})
        EXPECT_EQ(write(rude), 1) << rude;
    // Joining letters must not go too far: in "A grass hit" the bad word appears only across the
    // gap between two longer words, and that is fine.
    for (const char* fine : {"I a m here", "A grass hit", "Spa\u00df am Hitzetag", "Hmmmm, a - b - c", "Sooo good!!!",
                             "Zzzz", "\u0421\u043f\u0430\u0441\u0438\u0431\u043e!", R"({"text": "Hello"})"})
        EXPECT_EQ(write(fine), 0) << fine;
}

// Who says hello over the fence meets who did so before, and each becomes the other's friend in the game.
TEST_F(PostTest, WhoSaysHelloOverTheFenceIsFoundThere) {
    // Gives the status as a number if it is not 200, so one helper serves for answers and for
    // refusals such as 401. The token is made from the player's number, so each has his own and
    // keeps it from call to call.
    const auto fence = [&](Player& player, const char* address, const Json& body = nullptr) {
        const std::string token = "a token that nobody guesses: " + std::to_string(player.id);
        const auto answer = player.client.Send(std::string("fence/") + address, body.is_null() ? "" : body.dump(),
                                               {"X-Fence-Token: " + token, "Authorization: Session " + player.session});
        return answer.status == 200 ? answer.Data() : Json(answer.status);
    };
    const auto hello = [&](Player& player, const char* name, bool found = true) {
        return fence(
            player, "hello",
            {{"token", "a token that nobody guesses: " + std::to_string(player.id)}, {"name", name}, {"found", found}});
    };
    Player anna(*this), ben(*this), carl(*this);
    EXPECT_EQ(fence(anna, "me"), 401);
    const std::string annasId = hello(anna, "Anna")["id"];
    hello(ben, "Ben");
    // He does not want to be found, so ben sees anna alone. It works both ways: carl sees nobody
    // either.
    hello(carl, "Carl", false);
    EXPECT_EQ(fence(anna, "me")["name"], "Anna");
    const Json seen = fence(ben, "me/friends")["data"];
    ASSERT_EQ(seen.size(), 1u);
    EXPECT_EQ(seen[0]["id"], annasId);
    EXPECT_EQ(fence(carl, "me/friends")["data"].size(), 0u);
    Ask("update players set days = 3 where id = $1", {anna.id});
    // The crowd was seen later than anna, so by that alone she would fall out of the hundred that
    // are shown. Her three days of play put her first.
    for (int i = 0; i < 150; ++i) { // somebody makes up a crowd
        Ask("insert into players (id, account, name, face, day, found, language, seen) values ($1, 0, 'One', 1, 1, 0, "
            "'en', 0)",
            {900'000 + i});
        Ask("insert into fence (id, name, found, here, player, seen) values ($1, 'One', 1, 1, $2, $3)",
            {"one" + std::to_string(i), 900'000 + i, int64_t(now * 1000) + i});
    }
    const Json crowd = fence(ben, "me/friends")["data"];
    EXPECT_EQ(crowd.size(), 100u);
    EXPECT_EQ(crowd[0]["id"], annasId) << "who has played here for days stands before newcomers";
    Ask("delete from fence where name = 'One'");
    const Json picture = seen[0]["picture"]["data"]["url"];
    EXPECT_TRUE(ben.client.Send(picture, "").body.starts_with("\x89PNG"));

    // Nobody has used an invitation here. The two hellos have made them friends, which carl, who
    // is not to be found, did not become.
    ben("gifts_v2.send", Parcel(anna));
    EXPECT_EQ(anna("gifts_v2.all").size(), 1u) << "they are friends before either looks who is there";
    EXPECT_EQ(carl.Refusal("gifts_v2.send", Parcel(anna)), 102);
    EXPECT_EQ(anna.Refusal("gifts_v2.send", Parcel(anna)), 102);
    // Her row belongs to no player, which is written as 0, and 0 must not be taken for a receiver.
    Ask("insert into fence (id, name, found, here, player, seen) values ('dora', 'Dora', 1, 1, 0, 0)", {});
    Json parcel = Parcel(anna);
    parcel["to"] = {"0"};
    EXPECT_EQ(ben.Refusal("gifts_v2.send", parcel), 102) << "Dora plays nowhere";
    EXPECT_EQ(carl("ifriends.connect_by_fbids", {{"friend_ids", {annasId}}})["friends"].size(), 0u);
    // An id that nobody has is passed over, and the rest of the list still counts.
    EXPECT_EQ(ben("ifriends.connect_by_fbids", {{"friend_ids", {annasId, "made up"}}})["friends"][0]["fbid"], annasId);
    EXPECT_EQ(anna("ifriends.list")["friends"][0]["id"], ben.id);
    // The "2" in the save says whether the player himself gave the name. The answer joins the name
    // that ben sees among his friends with the one at the fence, so one comparison shows that both
    // changed, or neither.
    const auto save = [&](const char* name, bool isTold) {
        anna.Save({{"IB", {{"2", isTold}, {"l", {{{"i", "name"}, {"v", name}}}}}}}, anna.Load().data["date"]);
        return ben("ifriends.list")["friends"][0]["name"].get<std::string>() +
               fence(anna, "me")["name"].get<std::string>();
    };
    EXPECT_EQ(save("Green Thumb77", false), "AnnaAnna") << "each has one name, and none that his game made up";
    EXPECT_EQ(save("Ann", true), "AnnAnn");
    // Whoever says bye is gone from the fence at once: the token is good for nothing there, and
    // ben no longer finds her.
    fence(anna, "bye", Json::object());
    EXPECT_EQ(fence(anna, "me"), 401);
    EXPECT_EQ(fence(ben, "me/friends")["data"].size(), 0u);
}

// Whoever chose his picture from the fence has it wherever others see him.
TEST_F(PostTest, APictureFromTheFenceIsSeenEverywhere) {
    Player anna(*this), ben(*this);
    const std::string token = "a token that nobody guesses, as it is long";
    const std::string fence = anna.client
                                  .Send("fence/hello", Json{{"token", token}, {"name", "Anna"}, {"found", true}}.dump(),
                                        {"Authorization: Session " + anna.session})
                                  .Data()["id"];
    // The "aid" of -1 stands for the picture from the fence, so each list below has to carry the
    // fence id along for others to show it.
    anna.Save({{"IB", {{"2", true}, {"l", {{{"i", "name"}, {"v", "Anna"}}}}}},
               {"Progress", {{"aid", -1}, {"rt", 500}}},
               {"QB", {{"dg", 12}}}});
    ben("ifriends.connect", Invitation(anna));
    anna("gifts_v2.send", Parcel(ben));
    ben("team.create", {{"name", "Soupers"}, {"d", "Soup"}, {"aid", 305}, {"tt", 1}});
    const int64_t team = ben("team.my")["tid"];
    anna("team.join", {{"teamId", team}});
    anna("team.chat.send", {{"subject", "joined_wants"}, {"text", "{}"}, {"teamId", team}});
    // Some calls give "aid" as a number and others as a string, so both are compared as text. The
    // key of the fence id differs as well, "fbid" or "fb", and is passed in.
    const auto expect = [&](const Json& seen, const char* id, const char* where) {
        EXPECT_EQ(seen.value("aid", Json()).is_string() ? seen["aid"] : Json(std::to_string(seen.value("aid", 0))),
                  "-1")
            << where << seen;
        EXPECT_EQ(seen.value(id, ""), fence) << where;
    };
    // Finds her entry whether the call writes her number as a number or as a string. If she is
    // missing, the empty object makes the check that follows fail.
    const auto of = [&](const Json& list, const char* key) {
        for (const Json& one : list)
            if (one[key] == anna.id || one[key] == std::to_string(anna.id)) return one;
        return Json::object();
    };
    expect(of(ben("gifts_v2.all"), "user"), "fbid", "post");
    expect(of(ben("ifriends.list")["friends"], "id"), "fbid", "friends");
    expect(of(ben("users.top_rating"), "id"), "fbid", "best players");
    // The message carries a JSON text of its own in "m", which has to be parsed once more.
    expect(Json::parse(of(ben("team.chat.messages")["messages"], "uid")["m"].get<std::string>()), "fb", "who knocks");
    ben("team.add-member", {{"userId", std::to_string(anna.id)}, {"isConfirm", true}});
    expect(of(ben("team.members", {{"teamId", team}}), "id"), "fb", "members");
    server::Valley::AddRun("TournamentEvent", int64_t(now) - 60, int64_t(now) + 7200, 5000);
    anna("tournament.score_v2", {{"scores", {{{"type", "_day3"}, {"value", 7}}}}});
    expect(of(anna("tournament.lb", {{"type", "_day3"}, {"maxCount", 0}})[0]["list"], "id"), "fb", "fair");
    // AddRun is called on the class and not on this valley, so the zeros keep this run from
    // reaching into later tests.
    server::Valley::AddRun("TournamentEvent", 0, 0, 0);
}

// The newest letter lies on top of the others, and is the only one of its date.
TEST_F(PostTest, TheLastLetterOfADayCounts) {
    Player anna(*this), ben(*this), carl(*this);
    ben("ifriends.connect", Invitation(anna));
    carl("ifriends.connect", Invitation(anna));
    // The minute after each letter gives it a date of its own, so their order is certain.
    const auto write = [&](Player& from, const char* words) {
        from(
            "gifts_v2.send",
            {{"to", {std::to_string(anna.id)}}, {"typeId", 0}, {"amount", 0}, {"requests", false}, {"message", words}});
        now = now + 60;
    };
    write(carl, "Good morning");
    write(ben, "Hello");
    write(carl, "Our team keeps a cup for you");
    now = now + 16 * 3600; // the next morning
    // Carl's second letter took the place of his first, as both are of one day. Ben's two are of
    // different days, so both stay, and the newest comes first: ben's, then carl's, then ben's
    // "Hello" of yesterday.
    write(ben, "Good morning");
    std::string letters;
    for (const Json& letter : anna("gifts_v2.all")) letters += letter["message"].get<std::string>() + ". ";
    EXPECT_EQ(letters, "Good morning. Our team keeps a cup for you. Hello. ");
}
