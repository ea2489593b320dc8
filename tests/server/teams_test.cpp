/*
 * Plays through life in teams by sending the server the calls that games make: finding, joining,
 * leading and leaving a team, writing notes on its wall, helping with energy. Time is the
 * fixture's clock, `now`, in seconds, which the tests push forward by hand; what villagers say or
 * give by then shows at the next look. Dates in notes are in milliseconds, hence the many factors
 * of 1000. Refusal gives the code of a refused call and 0 for an accepted one. Where a state would
 * take too long to play, Ask writes it straight into the database.
 */
#include "valley_test.h"

#include "server/words.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <thread>

namespace {

constexpr int Hour = 3600, Kettlefolk = 1, Breadwinners = 4, Rosekeepers = 5; // the last ones want to be asked

// A Wednesday, at ten.
struct TeamsTest : ValleyTest {
    // The first number is a Monday at 06:00 UTC; two days and four hours later it is Wednesday,
    // 10:00. Tests that count on the time of day start from here.
    TeamsTest() : ValleyTest(7) { now = 1'767'592'800 + 2 * 86400 + 4 * Hour; }

    // As whoever has played for a while is known here.
    struct Known : Player {
        // Saves a game under the given name before any test code runs, so the server has a name
        // and some progress to show to the others.
        Known(TeamsTest& test, const char* name) : Player(test) {
            Save({{"IB", {{"l", {{{"i", "name"}, {"v", name}}}}}}, {"Progress", {{"rt", 500}}}, {"QB", {{"dg", 12}}}});
        }
    };
    static Json Note(const std::string& subject, const std::string& text = {}, int team = 0) {
        return {{"subject", subject}, {"text", text}, {"teamId", team}};
    }
    static Json Notes(Player& player) { return player("team.chat.messages")["messages"]; }
    // Keeps the order of the wall, so index 0 is the first match there. The result is an empty
    // array, not null, if nothing matches, and size() and empty() work either way.
    static Json Of(const Json& notes, int64_t writer, const std::string& subject) {
        Json found = Json::array();
        for (const Json& note : notes)
            if (note["uid"] == writer && note["s"] == subject) found.push_back(note);
        return found;
    }
    // With type 0 anybody can walk in. With type 1 team.join answers 1, and the player has to wait
    // until the leader lets him in.
    static std::string Create(const char* name, int type = 0) {
        return Json{{"name", name}, {"d", "Soup"}, {"aid", 305}, {"tt", type}}.dump();
    }
};

} // namespace

TEST_F(TeamsTest, OnePlayerAloneHasCompanyAndASecondOneJoinsIn) {
    Known anna(*this, "Anna"), ben(*this, "Ben");
    EXPECT_TRUE(anna("team.my").is_null());
    // 104 meets whoever calls for a team without belonging to it, as here, where she has none yet.
    EXPECT_EQ(anna.Refusal("team.chat.messages"), 104);
    const Json teams = anna("team.find", {{"teamName", ""}});
    EXPECT_EQ(teams.size(), 40u);
    for (const Json& team : teams) EXPECT_EQ(team["lg"], "en") << team;
    EXPECT_EQ(anna("team.find", {{"teamName", "id:1"}})[0]["name"], "Kettlefolk");
    EXPECT_EQ(anna("team.find", {{"teamName", "kettle"}}).size(), 1u);
    EXPECT_TRUE(anna("team.find", {{"teamName", "id:999"}}).empty());

    EXPECT_EQ(anna("team.join", {{"teamId", Kettlefolk}}), 0);
    EXPECT_EQ(anna("team.join", {{"teamId", Kettlefolk}}), 0) << "its answer may have been lost";
    const Json team = anna("team.my");
    EXPECT_EQ(team["tid"], Kettlefolk);
    EXPECT_GE(team["mc"], 9);
    EXPECT_EQ(team["members"][0]["name"], "Anna");
    // Villagers have ids below 1000 and players from 1000 up; other tests tell them apart by the
    // same border.
    EXPECT_LT(team["ce"], 1000) << "a villager leads it";

    // The villagers have talked, and greet her.
    const Json before = Notes(anna);
    EXPECT_GT(before.size(), 10u);
    now = now + 15 * 60;
    const int64_t last = anna("team.chat.messages")["lastMessageTime"];
    EXPECT_GT(Notes(anna).size(), before.size());
    EXPECT_EQ(Notes(anna), Notes(anna)) << "the same however often one looks";

    ben("team.join", {{"teamId", Kettlefolk}});
    // Ben's joining alone doesn't count as news for her.
    EXPECT_EQ(anna("team.chat.have-a-new-message", {{"teamId", 1}, {"lastMessageTime", last}}), false);
    // One second makes sure that Ben's note is dated later than `last`, with which the next call
    // compares.
    now = now + 1;
    ben("team.chat.send", Note("message", "Hello\n<b>you\u202e</b>"));
    EXPECT_EQ(anna("team.chat.have-a-new-message", {{"teamId", 1}, {"lastMessageTime", last}}), true);
    const Json his = Of(Notes(anna), ben.id, "message");
    ASSERT_EQ(his.size(), 1u);
    // The line break has become a space and the mark that turns the writing direction is gone,
    // while the tags stay as plain text.
    EXPECT_EQ(his[0]["m"], "Hello <b>you</b>");
    anna("team.chat.del", {{"id", his[0]["id"]}}); // isn't hers
    EXPECT_EQ(Of(Notes(anna), ben.id, "message").size(), 1u);
    ben("team.chat.del", {{"id", his[0]["id"]}});
    EXPECT_TRUE(Of(Notes(anna), ben.id, "message").empty());
    for (const char* unfit : {" \n ", "Oh $hit!", "So ein Schei\u00df"})
        EXPECT_EQ(ben.Refusal("team.chat.send", Note("message", unfit)), 1) << unfit;
    // These contain rude words inside longer, harmless ones, so a filter that looks for mere
    // sequences of letters would fail here.
    for (const char* fine : {"Grass, glass and a classic bass", "Spa\u00df, Dickicht und Brotzeit um 9"})
        ben("team.chat.send", Note("message", fine));
    EXPECT_EQ(ben.Refusal("team.chat.send", Note("news", "x")), 1);

    // Who goes to another team takes leave, and stays where there is no other one.
    EXPECT_EQ(ben.Refusal("team.join", {{"teamId", 999}}), 1);
    // The refused join must leave him where he was: the old team may be given up only once the new
    // one is certain.
    EXPECT_EQ(ben("team.my")["tid"], Kettlefolk);
    ben("team.join", {{"teamId", Breadwinners}});
    EXPECT_EQ(Of(Notes(anna), ben.id, "left_group").size(), 1u);
}

TEST_F(TeamsTest, VillagersTalkEachInHisTurnAndAnswerWithinTheHour) {
    Known anna(*this, "Anna");
    // 1 means that she has to wait. The note that follows is her knock, and it goes to a team she
    // isn't in, which is allowed because she asked there first.
    EXPECT_EQ(anna("team.join", {{"teamId", Rosekeepers}}), 1);
    anna("team.chat.send", Note("joined_wants", "{}", Rosekeepers));
    EXPECT_EQ(anna.Refusal("team.chat.send", Note("joined_wants", "{}", Breadwinners)), 104) << "she didn't ask there";
    EXPECT_TRUE(anna("team.my").is_null());
    now = now + Hour;
    // Nobody called team.add-member: in a team led by villagers the hour alone brings the answer.
    EXPECT_EQ(anna("team.my")["tid"], Rosekeepers);

    std::set<std::string> seen;
    int notes = 0;
    for (int day = 0; day < 3; ++day) {
        now = now + 86400;
        const Json all = Notes(anna);
        for (const Json& note : all) {
            EXPECT_LE(note["t"], int64_t(now * 1000));
            // No note is older than three days, so whatever a test wants to find later on the wall
            // must be looked up before that.
            EXPECT_GT(note["t"], int64_t((now - 3 * 86400) * 1000));
            EXPECT_TRUE(note["m"].get<std::string>().size() > 5 || note["s"] != "message") << note;
        }
        // Counts a note again on each day it still hangs, whereas `seen` keeps every text once.
        // That is why 40 is asked of the one and 20 of the other.
        notes += int(all.size());
        for (const Json& note : all) seen.insert(note["m"]);
    }
    EXPECT_GT(notes, 40);
    EXPECT_GT(seen.size(), 20u);
    now = now + 60 * 86400;
    EXPECT_LT(Notes(anna).size(), 60u) << "a month away is three days of notes";
}

TEST_F(TeamsTest, WhoeverComesLaterChangesNothingOfWhatWasSaid) {
    Known anna(*this, "Anna");
    anna("team.create", Json::parse(Create("Soupers")));
    std::set<int64_t> known;
    int talk = 0;
    // The time of the look before, in milliseconds. It starts at 0, so that the first look accepts
    // whatever hangs there already.
    int64_t looked = 0;
    for (int look = 0; look < 16; ++look, now = now + 3 * Hour) {
        for (const Json& note : Notes(anna)) {
            if (!known.insert(note["id"].get<int64_t>()).second) continue;
            // A note that is new to her must be dated after her last look. Otherwise somebody who
            // came later would have been written into a past she has already read.
            EXPECT_GT(note["t"], looked) << note;
            talk += note["s"] == "message";
        }
        looked = int64_t(now * 1000);
    }
    // Without enough talk the loop above would pass while checking next to nothing.
    EXPECT_GT(talk, 7);
}

TEST_F(TeamsTest, HelpAddsUpAndComesEvenToOneAlone) {
    Known anna(*this, "Anna"), ben(*this, "Ben"), carl(*this, "Carl");
    for (Player* player : {static_cast<Player*>(&anna), static_cast<Player*>(&ben), static_cast<Player*>(&carl)})
        (*player)("team.join", {{"teamId", Kettlefolk}});
    // She claims another name and five helpers. The server keeps none of that, as help() shows
    // below: her own name, nobody in helps, and th at 0.
    anna("team.chat.send", Note("request_lives", R"({"n":"Queen","th":5,"helps":["1","2","3","4","5"]})"));
    EXPECT_EQ(anna.Refusal("team.chat.send", Note("request_lives", "{}")), 1) << "once in four hours";
    const auto asked = [&] { return Of(Notes(ben), anna.id, "request_lives").at(0); };
    const auto help = [&] { return Json::parse(asked()["m"].get<std::string>()); };
    EXPECT_EQ(help(), Json::parse(R"({"n":"Anna","fb":"","th":0,"helps":[]})")) << "she can't help herself";
    // Both helpers send this same text, in which the list of helpers is empty. The server has to
    // add whoever calls, for if it stored the text, Carl would wipe out Ben.
    const Json edit{{"id", asked()["id"]}, {"text", R"({"th":5,"helps":[]})"}, {"type", "giftHelp"}};
    ben("team.chat.edit", edit);
    carl("team.chat.edit", edit); // he hasn't seen that
    ben("team.chat.edit", edit);
    // Ben's second edit adds nothing, so two ids stand here, as strings and in the order in which
    // they came.
    EXPECT_EQ(help()["helps"], Json({std::to_string(ben.id), std::to_string(carl.id)}));
    EXPECT_EQ(anna.Refusal("team.chat.edit", edit), 1);
    const Json team = ben("team.my");
    for (const Json& member : team["members"])
        if (member["id"] >= 1000) {
            // The comparison gives 1 for Ben and Carl and 0 for Anna, who only asked.
            EXPECT_EQ(member["teamHelps"], int(member["id"] != anna.id)) << member;
        }

    // Two players have helped, so the first villager makes it 3 and the hour after fills it to 5,
    // where it stays.
    now = now + 10 * 60;
    EXPECT_EQ(help()["th"], 3) << "the first villager comes within minutes";
    now = now + Hour;
    EXPECT_EQ(help()["th"], 5);
    now = now + 60 * Hour;
    ben("team.chat.del", {{"id", asked()["id"]}});
    // The note is now 61 hours and 10 minutes old, and Ben's attempt to delete it did nothing, as
    // it isn't his. Twelve hours more take it past the three days.
    EXPECT_EQ(help()["th"], 5) << "what all five gave waits for her as long as notes stay";
    now = now + 12 * Hour;
    EXPECT_TRUE(Of(Notes(ben), anna.id, "request_lives").empty());
    anna("team.chat.send", Note("request_lives", "{}"));
    // A single brace is no valid JSON. The note must be left out by itself, without the whole list
    // failing.
    Ask("update notes set text = '{' where subject = 'request_lives'");
    EXPECT_TRUE(Of(Notes(ben), anna.id, "request_lives").empty()) << "a damaged one keeps nobody from the wall";
}

TEST_F(TeamsTest, WhoeverLooksInOnceADayCanHelpVillagers) {
    Known anna(*this, "Anna");
    anna("team.join", {{"teamId", Kettlefolk}});
    // Rounds down to midnight UTC and adds twenty hours, so she looks in at eight every evening. A
    // request that is full or gone by then would be lost to her.
    now = double(int64_t(now) / 86400 * 86400 + 20 * Hour);
    int helped = 0;
    for (int day = 0; day < 14; ++day, now = now + 86400)
        for (const Json& note : Notes(anna)) {
            if (note["s"] != "request_lives") continue;
            anna("team.chat.edit", {{"id", note["id"]}, {"type", "giftHelp"}});
            ++helped;
        }
    EXPECT_GE(helped, 3);
    const Json team = anna("team.my");
    for (const Json& member : team["members"])
        if (member["id"] == anna.id) {
            // Equal counts mean that none of her edits came too late, after five others had
            // helped.
            EXPECT_EQ(member["teamHelps"], helped) << "there was a place for her each time";
        }
}

TEST_F(TeamsTest, WhoeverWantsToComeIsHeardUntilSomebodyAnswers) {
    Known anna(*this, "Anna"), ben(*this, "Ben"), carl(*this, "Carl");
    anna("team.create", Json::parse(Create("Soupers", 1)));
    const int64_t id = anna("team.my")["tid"];
    const auto knocks = [&] { return Of(Notes(anna), ben.id, "joined_wants").size(); };
    // After the loop his second knock is eight days old, far beyond the three days of other notes,
    // and still there must be exactly one.
    for (int times = 0; times < 2; ++times, now = now + 8 * 86400) { // his game asks again after a week
        EXPECT_EQ(ben("team.join", {{"teamId", id}}), 1);
        ben("team.chat.send", Note("joined_wants", "{}", int(id)));
    }
    // Deleting the note doesn't settle the request: as long as he could be let in, the knock comes
    // back until add-member answers him.
    anna("team.chat.del", {{"id", Of(Notes(anna), ben.id, "joined_wants")[0]["id"]}});
    EXPECT_EQ(knocks(), 1u) << "her answer got lost";
    ben("team.join", {{"teamId", Kettlefolk}});
    EXPECT_EQ(knocks(), 0u) << "he is elsewhere by now";

    // He asks once more, and before he has left that one she can't let him in.
    ben("team.join", {{"teamId", id}});
    ben("team.chat.send", Note("joined_wants", "{}", int(id)));
    const Json yes{{"userId", std::to_string(ben.id)}, {"isConfirm", true}};
    EXPECT_EQ(anna.Refusal("team.add-member", yes), 1);
    // While he belongs to another team she can't admit him, so here deleting does hide the knock.
    // His request lives on, and the knock returns once he has left.
    anna("team.chat.del", {{"id", Of(Notes(anna), ben.id, "joined_wants")[0]["id"]}});
    EXPECT_EQ(knocks(), 0u) << "it would come back whenever she tries";
    ben("team.exit");
    EXPECT_EQ(knocks(), 1u);
    EXPECT_EQ(anna("team.add-member", yes), true);
    ben("team.join", {{"teamId", Kettlefolk}});

    // Invited, he leaves that one for hers, without knocking.
    anna("team.add-member", {{"userId", std::to_string(ben.id)}, {"isInvite", true}});
    EXPECT_EQ(ben("team.my")["teamsInvitedMe"], Json({std::to_string(id)}));
    // The second round stands for a game that missed the first answer: joining where one already
    // is gives 0 again.
    for (int times = 0; times < 2; ++times) EXPECT_EQ(ben("team.join", {{"teamId", id}}), 0);
    EXPECT_EQ(ben("team.my")["tid"], id);
    EXPECT_EQ(knocks(), 0u) << "he is in it";
}

TEST_F(TeamsTest, VillagersMakeWayForPlayersAndTakeBackNothing) {
    Known anna(*this, "Anna");
    anna("team.create", Json::parse(Create("Soupers")));
    now = now + 2 * 86400;
    const int64_t id = anna("team.my")["tid"];
    const Json before = Notes(anna);
    // Eight villagers stay up to 16 players, which makes 24. From then on one leaves for each who
    // comes: with 17 players there are 7, with 24 none, and the 25th takes the last chair.
    for (int64_t players = 2, power = 0; players <= 25; ++players) {
        const int64_t one = 2'000'000 + players;
        Ask("insert into players (id, account, name, face, day, found, language, seen) values ($1, 0, 'One', 1, 12, 5, "
            "'en', 0)",
            {one});
        // Written directly, the joining leaves no note of its own, and the clock stands still, so
        // the wall can be compared as a whole at the end.
        Ask("insert into members (player, team, joined, helps) values ($1, $2, $3, 0)", {one, id, int64_t(now * 1000)});
        const Json team = anna("team.my");
        EXPECT_EQ(team["mc"], std::min<int64_t>(players + 8, players < 25 ? 24 : 25)) << "a chair is free";
        // std::exchange stores the new power and returns the one before, so each round is compared
        // with the last.
        EXPECT_GT(team["pw"], std::exchange(power, team["pw"].get<int64_t>())) << "nobody weakens it by joining";
    }
    EXPECT_EQ(Notes(anna), before) << "whoever has gone";
}

TEST_F(TeamsTest, ANewcomerWipesNoWall) {
    Known anna(*this, "Anna"), ben(*this, "Ben"), carl(*this, "Carl");
    for (Player* player : {static_cast<Player*>(&anna), static_cast<Player*>(&ben), static_cast<Player*>(&carl)})
        (*player)("team.join", {{"teamId", Kettlefolk}});
    for (int i = 0; i < 5; ++i, now = now + 1)
        anna("team.chat.send", Note("message", "A recipe, page " + std::to_string(i + 1)));
    int refused = 0;
    // One note a second, by turns, for five minutes: more than half must be refused.
    for (int i = 0; i < 300; ++i, now = now + 1)
        refused += (i % 2 ? ben : carl).Refusal("team.chat.send", Note("message", "Me, me, me!")) != 0;
    EXPECT_GT(refused, 150);
    // Slower now, fourteen seconds apart for each of the two. Even these 150 must not push out the
    // five recipes.
    for (int i = 0; i < 150; ++i, now = now + 7)
        (i % 2 ? ben : carl)("team.chat.send", Note("message", "And me again"));
    EXPECT_EQ(Of(Notes(anna), anna.id, "message").size(), 5u);
    EXPECT_EQ(ben.Refusal("team.chat.send", Note("kicked_group", R"({"n":"Anna","rt":1})")), 1)
        << "who doesn't lead it sends nobody away";
    // As with requests for energy, the name comes from the player who sends it and not from his
    // text.
    ben("team.chat.send", Note("joined_group", R"({"n":"The mayor","rt":1})"));
    EXPECT_EQ(Json::parse(Of(Notes(anna), ben.id, "joined_group")[0]["m"].get<std::string>())["n"], "Ben");
}

TEST_F(TeamsTest, StrangersWhoKnockWipeNoWallEither) {
    Known anna(*this, "Anna");
    anna("team.create", Json::parse(Create("Soupers", 1)));
    const int64_t id = anna("team.my")["tid"];
    for (int i = 0; i < 9; ++i, now = now + 1)
        anna("team.chat.send", Note("message", "A recipe, page " + std::to_string(i + 1)));
    anna("team.chat.send", Note("request_lives"));
    // Each round makes a new player, so a limit per sender can't help here. Of the 120 knocks the
    // wall shows 20, and the notes of members keep their places.
    for (int i = 0; i < 120; ++i, now = now + 1) {
        Known stranger(*this, "Ben");
        stranger("team.join", {{"teamId", id}});
        stranger("team.chat.send", Note("joined_wants", "{}", int(id)));
    }
    const Json notes = Notes(anna);
    EXPECT_EQ(Of(notes, anna.id, "message").size(), 9u);
    EXPECT_EQ(Of(notes, anna.id, "request_lives").size(), 1u);
    EXPECT_EQ(std::count_if(notes.begin(), notes.end(), [](const Json& note) { return note["s"] == "joined_wants"; }),
              20);
}

TEST_F(TeamsTest, TeamsThatSomebodyMakesUpHideNoOthers) {
    Known anna(*this, "Anna"), ben(*this, "Ben"), carl(*this, "Carl");
    anna("team.create", Json::parse(Create("Soupers")));
    carl("team.create", Json::parse(Create("Bakers")));
    // Anna's days and Carl's friendship with Ben are what set their two teams apart; the rows of
    // the crowd below get neither.
    Ask("update players set days = 3 where id = $1", {anna.id});
    Ask("insert into friends (player, friend, seen) values ($1, $2, 1)", {ben.id, carl.id});
    // The recursion runs from 900000 to 900599, which makes 600 players. Each then leads a team
    // founded a second later than now, so by date alone they would come before both others.
    Ask("with recursive crowd (id) as (select 900000 union all select id + 1 from crowd where id < 900599) "
        "insert into players (id, account, name, face, day, found, language, seen) select id, 0, 'One', 1, 12, 0, "
        "'en', 0 from crowd");
    Ask("insert into teams (id, name, about, badge, closed, day, leader, founded, language) select id, 'Crowd' || id, "
        "'', 0, 0, 0, id, $1, 'EN' from players where name = 'One'",
        {int64_t(now * 1000) + 1000});
    Ask("insert into members (player, team, joined, helps) select id, id, 0, 0 from players where name = 'One'");
    const auto finds = [&](const char* typed, const char* name) {
        const Json found = ben("team.find", {{"teamName", typed}});
        return std::any_of(found.begin(), found.end(), [name](const Json& team) { return team["name"] == name; });
    };
    for (const char* name : {"Soupers", "Bakers"}) {
        EXPECT_TRUE(finds("", name)) << name;
        EXPECT_TRUE(finds(name, name)) << name;
    }
    // Now everybody has the same days, and what was found decides: 90000 for Anna against 1 for
    // all the rest.
    Ask("update players set days = 3, found = case when id = $1 then 90000 else 1 end", {anna.id});
    EXPECT_TRUE(finds("top:", "Soupers")) << "the strongest, in a town with hundreds of younger ones";
}

TEST_F(TeamsTest, WhoLeadsATeamDecidesWhoIsInIt) {
    Known anna(*this, "Anna"), ben(*this, "Ben"), carl(*this, "Carl");
    // All of these give the same code, whatever the reason; "kettlefolk", for one, is taken
    // already, as capitals make no difference.
    for (const char* name : {"Ab", "茶壶", "Soup🐸", "<b>soup", "kettlefolk", "夜ふかし", "Arschgeigen", ""})
        EXPECT_EQ(anna.Refusal("team.create", Json::parse(Create(name))), 1) << name;
    anna("team.create", Json::parse(Create("Soupers", 1)));
    EXPECT_EQ(ben.Refusal("team.create", Json::parse(Create("SOUPERS"))), 1);
    carl("team.create", Json::parse(Create("Ёлки-палки")));
    EXPECT_EQ(ben.Refusal("team.create", Json::parse(Create("ёлки-ПАЛКИ"))), 1);
    EXPECT_EQ(ben("team.find", {{"teamName", "Палки"}}).size(), 1u);
    carl("team.exit");
    const int64_t id = anna("team.my")["tid"];
    EXPECT_EQ(anna("team.my")["ce"], anna.id);
    EXPECT_EQ(anna("team.my")["mc"], 1);
    now = now + 2 * 86400;
    // She and eight villagers.
    EXPECT_EQ(anna("team.my")["mc"], 9) << "villagers have found it";
    EXPECT_GT(Notes(anna).size(), 8u);

    EXPECT_EQ(ben("team.join", {{"teamId", id}}), 1);
    EXPECT_EQ(carl("team.join", {{"teamId", id}}), 1);
    EXPECT_EQ(anna("team.my")["jr"].size(), 2u);
    EXPECT_EQ(ben.Refusal("team.add-member", {{"userId", std::to_string(ben.id)}, {"isConfirm", true}}), 104);
    EXPECT_EQ(anna("team.add-member", {{"userId", std::to_string(ben.id)}, {"isConfirm", true}}), true);
    // A refusal is an answer as well: the call succeeds, and Carl finds the team in his inbox
    // among those that rejected him.
    EXPECT_EQ(anna("team.add-member", {{"userId", std::to_string(carl.id)}, {"isConfirm", false}}), true);
    EXPECT_EQ(ben("team.my")["tid"], id);
    EXPECT_EQ(carl("team.inbox")["teamsRejectedMe"], Json({std::to_string(id)}));
    anna("team.add-member", {{"userId", std::to_string(carl.id)}, {"isInvite", true}});
    EXPECT_EQ(ben.Refusal("team.kick", {{"userId", std::to_string(anna.id)}}), 1);
    EXPECT_EQ(anna.Refusal("team.kick", {{"userId", "-5"}}), 107) << "who never was";

    EXPECT_EQ(anna("team.kick", {{"userId", std::to_string(ben.id)}})["data"], true);
    // This makes his game ask for the wall, where 107 tells him that he was removed. That doesn't
    // use up the news: team.my says it too, once, and from then on he simply has no team.
    EXPECT_EQ(ben("team.chat.have-a-new-message"), true);
    EXPECT_EQ(ben.Refusal("team.chat.messages"), 107);
    EXPECT_EQ(ben.Refusal("team.my"), 107);
    EXPECT_TRUE(ben("team.my").is_null()) << "he is told once";

    // Whoever has been there longest leads on.
    ben("team.join", {{"teamId", id}});
    anna("team.add-member", {{"userId", std::to_string(ben.id)}, {"isConfirm", true}});
    anna("team.exit");
    // The villagers were there before Ben came back, yet he leads: they are passed over as long as
    // a player remains.
    EXPECT_EQ(ben("team.my")["ce"], ben.id);
    ben("team.exit");
    // With its last player the team ends, villagers or not, and its notes must go from the
    // database with it.
    EXPECT_TRUE(ben("team.find", {{"teamName", "id:" + std::to_string(id)}}).empty());
    EXPECT_EQ(Ask("select count(*) from notes where team = $1", {id}).Int(), 0);
}

TEST_F(TeamsTest, ANameThatIsNotForVisitorsStaysAtHome) {
    Known rude(*this, "Arschgeige"), anna(*this, "Anna Dickinson");
    rude("team.join", {{"teamId", Kettlefolk}});
    // The members are listed by when they joined, so a second between the two settles the order
    // that is checked below.
    now = now + 1;
    anna("team.join", {{"teamId", Kettlefolk}});
    const Json members = anna("team.my")["members"];
    EXPECT_EQ(members[0]["name"], "?");
    EXPECT_EQ(members[1]["name"], "Anna Dickinson");
}

TEST_F(TeamsTest, ANoteWhoseAnswerWasLostHangsOnce) {
    Known anna(*this, "Anna"), ben(*this, "Ben");
    for (Player* player : {static_cast<Player*>(&anna), static_cast<Player*>(&ben)})
        (*player)("team.join", {{"teamId", Kettlefolk}});
    const auto say = [&](Player& player, const char* text) {
        player("team.chat.send", Note("message", text));
        now = now + 1;
    };
    const auto hang = [&] { return Of(Notes(anna), anna.id, "message").size(); };
    say(anna, "Thank you!");
    say(anna, "Thank you!");
    EXPECT_EQ(hang(), 1u);
    say(ben, "Here you are");
    say(anna, "Thank you!");
    // A repeat counts as lost and sent again only if it directly follows her same words. Ben's
    // note in between makes it a new one, and so does an hour, as the end shows.
    EXPECT_EQ(hang(), 2u) << "that is for him";
    now = now + Hour;
    say(anna, "Thank you!");
    EXPECT_EQ(hang(), 3u);
}

TEST_F(TeamsTest, NobodyJoinsATeamThatIsJustGone) {
    if (!std::getenv("VALLEY_DATABASE")) GTEST_SKIP() << "SQLite has one process, which does one thing after the other";
    Known anna(*this, "Anna"), ben(*this, "Ben");
    // Port 0 lets the system choose a free one. Two servers now share one database, and Ben talks
    // to the second, so that the calls really meet there.
    options.port = 0;
    server::Valley other(options);
    ben.client.url = other.Url();
    for (int i = 0; i < 30; ++i) {
        anna("team.create", Json::parse(Create(("Soup " + std::to_string(i)).c_str())));
        const Json team = anna("team.my")["tid"];
        std::thread last([&] { anna("team.exit"); });
        // Either may win, so any code will do here. What counts is team.my afterwards: it must
        // succeed, whether Ben got in or not.
        ben.Refusal("team.join", {{"teamId", team}});
        // Has to come before the assertion, which leaves the function when it fails: destroying a
        // thread that hasn't been joined ends the program.
        last.join();
        ASSERT_EQ(ben.Refusal("team.my"), 0);
        ben.Refusal("team.exit");
    }
}

TEST_F(TeamsTest, TwoWhoChangePlacesDontWaitForEachOther) {
    if (!std::getenv("VALLEY_DATABASE")) GTEST_SKIP() << "SQLite has one process, which does one thing after the other";
    Known anna(*this, "Anna"), ben(*this, "Ben");
    options.port = 0;
    server::Valley other(options);
    ben.client.url = other.Url();
    int slow = 0;
    for (int i = 0; i < 40; ++i) {
        // Real time, unlike `now`, because the wait in the database is what is measured.
        const auto begun = std::chrono::steady_clock::now();
        // From the second round on they cross: she goes where he is and he where she was. If each
        // held one team and waited for the other, the round would last about a second, and 900
        // milliseconds catch that.
        std::thread hers([&] { anna("team.join", {{"teamId", i % 2 ? Kettlefolk : Breadwinners}}); });
        ben("team.join", {{"teamId", i % 2 ? Breadwinners : Kettlefolk}});
        hers.join();
        slow += std::chrono::steady_clock::now() - begun > std::chrono::milliseconds(900);
    }
    EXPECT_LT(slow, 3) << "only after a second the database parts them";
}

TEST_F(TeamsTest, TheBestPlayersAreKnown) {
    Known anna(*this, "Anna");
    Player stranger(*this);
    anna("team.join", {{"teamId", Kettlefolk}});
    // Somebody made up a hundred who have found everything.
    for (int i = 0; i < 100; ++i)
        Ask("insert into players (id, account, name, face, day, found, language, seen) values ($1, 0, 'Best', 1, 1, "
            "2000000000, 'en', 0)",
            {2000 + i});
    const Json best = anna("users.top_rating");
    EXPECT_EQ(best.size(), 50u);
    // The list holds 50, so a hundred made-up players with two billion each would fill it if the
    // number alone decided.
    for (const Json& one : best) EXPECT_NE(one["name"], "Best");
    EXPECT_TRUE(std::any_of(best.begin(), best.end(), [&](const Json& one) { return one["id"] == anna.id; }))
        << "one finds oneself there";
    Ask("insert into fence (id, name, found, here, player, seen) values ('annas', 'Anna', 1, 1, $1, 1)", {anna.id});
    for (const Json& one : anna("users.top_rating"))
        EXPECT_EQ(one["fbid"], one["id"] == anna.id ? "annas" : "") << "her picture, too";
    // Compares with >, so the highest comes first, and equal ratings may stand side by side.
    EXPECT_TRUE(std::is_sorted(best.begin(), best.end(),
                               [](const Json& a, const Json& b) { return a["rating"] > b["rating"]; }));
    EXPECT_TRUE(anna("users.info", {{"ids", Json::array()}, {"fb_ids", {"nobody"}}}).empty());
}

TEST_F(TeamsTest, NobodySaysAThingTwiceInFourWeeksAndAQuestionGetsAnAnswer) {
    Known anna(*this, "Anna");
    anna("team.join", {{"teamId", Kettlefolk}});
    std::map<std::string, std::pair<int64_t, int64_t>> said; // when and by whom
    int talk = 0;
    for (int day = 0; day < 60; ++day, now = now + 86400)
        for (const Json& note : Notes(anna)) {
            if (note["s"] != "message" || note["uid"] == anna.id) continue;
            // For a text said before, nothing is inserted and `before` points to the older entry,
            // whose time is still the earlier one.
            const auto [before, isNew] =
                said.try_emplace(note["m"], note["t"].get<int64_t>(), note["uid"].get<int64_t>());
            const int64_t time = note["t"];
            // A note hangs for up to three days and is met on several looks. The same time means
            // the same note, not a repetition.
            if (isNew || before->second.first == time) {
                talk += isNew;
                continue;
            }
            // 27 days instead of 28 leave a day of tolerance.
            EXPECT_GT(time, before->second.first + 27 * 86'400'000ll) << note;
            before->second.first = time;
        }
    EXPECT_GT(talk, 80);

    const auto talkSince = [&](double since) {
        const Json notes = Notes(anna);
        return std::count_if(notes.begin(), notes.end(), [&](const Json& note) {
            return note["uid"] != anna.id && note["s"] == "message" && note["t"] > int64_t(since * 1000);
        });
    };
    for (const char* question : {"Where is the blue tin?", "青い缶はどこ？", "أين العلبة الزرقاء؟"}) {
        // Goes to the next day at 01:30 UTC, whatever the time is now, so each question gets a
        // night of its own.
        now = std::floor(now / 86400 + 1) * 86400 + 1.5 * Hour; // at night nobody else talks
        const double asked = now;
        anna("team.chat.send", Note("message", question));
        anna("team.chat.send", Note("message", "Anybody?"));
        EXPECT_EQ(talkSince(asked), 0);
        now = now + 15 * 60;
        // Two notes were sent, but one answer is right. The three questions end in different
        // question marks, and all must be recognized.
        EXPECT_EQ(talkSince(asked), 1) << question;
    }
}

TEST_F(TeamsTest, EnergyWaitsForAMonthAndThenComesByPost) {
    Known anna(*this, "Anna");
    anna("team.join", {{"teamId", Kettlefolk}});
    const auto waiting = [&] { return Of(Notes(anna), anna.id, "request_lives"); };
    const auto parcels = [&] { // as games tell them apart: by sender and date
        std::set<std::pair<int64_t, int64_t>> fresh;
        // Counts what was sent within the last second, so parcels from earlier steps don't mix in.
        for (const Json& one : anna("gifts_v2.all"))
            if (one["amount"] > 0 && one["date"] > int64_t(now * 1000) - 1000) fresh.emplace(one["user"], one["date"]);
        return int(fresh.size());
    };
    anna("team.chat.send", Note("request_lives", "{}"));
    now = now + 29 * 86400;
    for (int look = 0; look < 2; ++look, now = now + 2 * Hour) {
        ASSERT_EQ(waiting().size(), 1u);
        EXPECT_EQ(Json::parse(waiting()[0]["m"].get<std::string>())["th"], 5);
        EXPECT_EQ(parcels(), 0);
    }
    anna("team.chat.del", {{"id", waiting()[0]["id"]}}); // she has fetched it

    anna("team.chat.send", Note("request_lives", "{}"));
    now = now + 40 * 86400;
    EXPECT_TRUE(waiting().empty());
    // The month ended long before this look, but the parcels carry the present date: they are sent
    // when somebody looks.
    EXPECT_EQ(parcels(), 5);
    waiting();
    EXPECT_EQ(parcels(), 5) << "once";

    // In a young team one who helps is enough, also if somebody joins before she fetches it.
    Known ben(*this, "Ben");
    anna("team.exit");
    anna("team.create", Json::parse(Create("Soupers")));
    anna("team.chat.send", Note("request_lives", "{}"));
    now = now + 5 * Hour;
    EXPECT_EQ(waiting().size(), 1u);
    ben("team.join", {{"teamId", anna("team.my")["tid"]}});
    // Twelve hours after she asked. A team this new has few villagers, and Ben's joining must not
    // raise what is needed for the full five.
    now = now + 7 * Hour;
    ASSERT_EQ(waiting().size(), 1u);
    EXPECT_EQ(Json::parse(waiting()[0]["m"].get<std::string>())["th"], 5);

    // Whichever way she leaves a team before that, it comes at once, and as much as she would have taken from the wall.
    ben("team.exit");
    ben("team.create", Json::parse(Create("Bakers")));
    EXPECT_EQ(anna("team.join", {{"teamId", ben("team.my")["tid"]}}), 0);
    EXPECT_EQ(parcels(), 5) << "to another one";
    anna("team.chat.send", Note("request_lives", "{}"));
    now = now + 24 * Hour;
    ben("team.kick", {{"userId", std::to_string(anna.id)}});
    EXPECT_EQ(parcels(), 5) << "removed";
    anna("team.join", {{"teamId", Kettlefolk}});
    anna("team.chat.send", Note("request_lives", "{}"));
    now = now + 24 * Hour;
    anna("team.exit");
    // The second exit is refused, and it must not send the parcels again.
    EXPECT_EQ(anna.Refusal("team.exit"), 104) << "its answer was lost";
    EXPECT_EQ(parcels(), 5) << "by herself";
}

TEST(Words, NoMarksStandLikeATowerOverWhatOthersWrite) {
    for (const char* unseen : {"", "\u200b", "\u200d", "\u00ad", "\U000e0061"}) {
        std::string tower = "o";
        // Twenty marks on one letter, with something invisible before each that could make a
        // counter start afresh. At most this takes 121 bytes, so the limit of 200 isn't what
        // shortens it.
        for (int i = 0; i < 20; ++i) tower.append(unseen).append("\u0302");
        const std::string line = server::OneLine(tower, 200);
        int marks = 0;
        // Moving on by one byte is enough, because the second byte of this mark can't begin
        // another.
        for (size_t at = 0; (at = line.find("\u0302", at)) != line.npos; ++at) ++marks;
        EXPECT_EQ(marks, 4) << line;
    }
    // Real words stack marks too, and the emoji need the joiner and tag characters, so neither may
    // simply be stripped to stop the towers above.
    for (const char* whole : {"Vie\u0323\u0302t", "ที่นี่น้ำผึ้ง", "שָּׁלוֹם", "مُحَمَّدٌ", "र्त्स्न्यांँ", "လျှို့ဝှက်", "བསྒྲུབས", "ஸ்ரீ", "ស្ត្រី",
                              "❤️ 1️⃣ 👩🏽‍🚀 🏴󠁧󠁢󠁳󠁣󠁴󠁿"})
        EXPECT_EQ(server::OneLine(whole, 200), whole);
}
