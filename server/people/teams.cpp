/*
 * Answers the games' calls about teams and about lists of players. Teams with ids below
 * LeastPlayer belong to villagers and come from TeamsIn; those that players found are rows of a
 * table. Where a player belongs is his one row in members, which Join writes and Leave deletes,
 * while questions and invitations wait in requests. Villagers have no such row: CompanionsOf draws
 * them anew from the seed each time, and MembersOf puts them behind the players. Calls that could
 * collide take a lock before they look at what they are about to change.
 */
#include "server/people/teams.h"

#include "server/languages.h"
#include "server/people/chatter.h"
#include "server/people/post.h"
#include "server/words.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <unicode/locid.h>
#include <unicode/unistr.h>

// Teams and who is in them. Villagers have forty in each language, and keep the company of whoever founds one.
namespace server {
namespace {

constexpr int64_t Minute = 60'000, Hour = 60 * Minute, Day = 24 * Hour;
// The most teams that Find answers with, and the most players in TopPlayers.
constexpr size_t Found = 50;

std::string Lower(const std::string& text) {
    std::string lower;
    return icu::UnicodeString::fromUTF8(text).toLower(icu::Locale::getRoot()).toUTF8String(lower);
}

// However large its letters are written. A database may know small ones for Latin alone, so the others are asked for as
// people write them: ёлки, Ёлки, ЁЛКИ.
Rows TeamsNamed(Call& call, const std::string& name) {
    const auto latinSmall = [](const icu::UnicodeString& text) {
        std::string all;
        text.toUTF8String(all);
        // Bytes of other letters are above 0x7f and negative where char is signed; without the
        // cast tolower would be undefined for them.
        for (char& c : all) c = char(std::tolower(static_cast<unsigned char>(c)));
        return all;
    };
    const icu::UnicodeString typed = icu::UnicodeString::fromUTF8(name);
    // toLower and toUpper change the string they are called on, hence the copies.
    const icu::UnicodeString small = icu::UnicodeString(typed).toLower(icu::Locale::getRoot());
    const icu::UnicodeString large = icu::UnicodeString(typed).toUpper(icu::Locale::getRoot());
    // The first letter of the large form and the rest of the small one: Ё and лки. Each form is
    // cut at its own first letter, as the two may differ in length, and moveIndex32 doesn't split
    // a letter that takes two units.
    const icu::UnicodeString usual =
        large.tempSubString(0, large.moveIndex32(0, 1)) + small.tempSubString(small.moveIndex32(0, 1));
    return call.sql("select id, name, about, badge, closed, day, language, leader, founded from teams "
                    "where lower(name) in ($1, $2, $3, $4)",
                    latinSmall(typed), latinSmall(small), latinSmall(usual), latinSmall(large));
}

// ---- Teams and who is in them

Team TeamIn(const Row& row) {
    // Goes by position: each select whose rows come here has to name these nine columns in this
    // order.
    return {row[0].Int(), row[1].Text(), row[2].Text(), row[3].Int(), row[4].Int(),
            row[5].Int(), row[6].Text(), row[7].Int(),  row[8].Int()};
}

} // namespace

// Put together at the first call and kept until the program ends, so the reference stays good.
// Find takes a copy before it adds to the list.
const std::vector<Team>& VillagersTeams() {
    static const std::vector<Team> all = [] {
        std::vector<Team> teams;
        // The begin and the end come from two calls, so TeamsIn has to return a reference to the
        // same list both times.
        for (const std::string& language : Languages())
            teams.insert(teams.end(), TeamsIn(language).begin(), TeamsIn(language).end());
        return teams;
    }();
    return all;
}

// Gives a copy, or nothing if there is no such team. Ids of players' teams skip the villagers'
// list.
std::optional<Team> FindTeam(Call& call, int64_t id) {
    if (id < LeastPlayer)
        for (const Team& team : VillagersTeams())
            if (team.id == id) return team;
    for (const Row& row :
         call.sql("select id, name, about, badge, closed, day, language, leader, founded from teams where id = $1", id))
        return TeamIn(row);
    return {};
}

// There are three answers: the id of a team, 0 for no team, and WasRemoved for somebody who was
// sent away and hasn't heard of it yet. Callers that test for > 0 take the last two together, so
// WasRemoved has to stay below 0.
int64_t TeamOf(Call& call, int64_t player) {
    return call.sql("select team from members where player = $1", player).Int();
}

Team TeamNamed(Call& call, int64_t id) {
    const std::optional<Team> team = FindTeam(call, id);
    if (!team) throw Refused(Refused::Unfit, "there is no such team");
    return *team;
}

// For calls that make sense in a team alone: without one they end here. The mark WasRemoved is
// left in place; My deletes it when it tells the player, and Join writes over it.
int64_t OwnTeam(Call& call) {
    const int64_t team = TeamOf(call, call.player);
    if (team == WasRemoved) throw Refused(Removed, "the player was removed");
    if (!team) throw Refused(NotInTeam);
    return team;
}

namespace {

// The first hour of a span belongs to it and the last doesn't: with 8 to 12 he is awake at 11:59
// and not at 12:00. A span across midnight has to be given as two, as no hour is both at least 22
// and below 3.
bool IsAwake(const Villager& villager, int64_t time) {
    const int64_t hour = time / Hour % 24;
    return std::any_of(villager.hours.begin(), villager.hours.end(),
                       [hour](const auto& h) { return h.first <= hour && hour < h.second; });
}

int64_t DaysOf(int64_t now) { return now / Day - 19'730; } // since the valley has had a name

// Grows by three times his rooms a day. With rooms of 1.5 that is 450 after 100 days.
int64_t FoundBy(const Villager& villager, int64_t now) { return int64_t(villager.rooms * 3 * double(DaysOf(now))); }

// Makes a villager look like a player's row. Nothing of it is stored: what he has found and how
// often he has helped follow from his rooms and the date. With rooms of 1.5 he has helped 1.5 *
// 100 / 40 = 3 times after 100 days.
Member AsMember(const Villager& v, int64_t now, int64_t joined, const std::string& language) {
    return {v.id,
            v.face,
            18,
            FoundBy(v, now),
            int64_t(v.rooms * double(DaysOf(now)) / 40),
            joined,
            v.NameIn(language),
            v.TraitIn(language),
            IsAwake(v, now)};
}

} // namespace

// Draws lots for the villagers of a team: each one whom the story has told of by knownDay gets a
// number from the seed, the team and himself, and the lowest numbers win. Since nothing is written
// down, this relies on Fate and Luck giving the same for the same arguments; otherwise the company
// would change from call to call.
std::vector<Companion> CompanionsOf(Call& call, const Team& team, int64_t knownDay) {
    const uint64_t seed = call.Seed();
    std::vector<std::pair<uint64_t, const Villager*>> lots;
    for (const Villager& villager : Villagers())
        if (villager.firstDay <= knownDay) lots.emplace_back(Fate(seed, {team.id, villager.id}), &villager);
    const bool isTheirs = team.id < LeastPlayer;
    // Villagers' own teams have 8 to 17 of them, a player's team 8, and neither more than there
    // are to draw from.
    const size_t count = std::min<size_t>(lots.size(), isTheirs ? 8 + Fate(seed, {team.id}) % 10 : 8);
    // Only the winners need to be in order, and the order counts: it decides who joins a player's
    // team first.
    std::partial_sort(lots.begin(), lots.begin() + ptrdiff_t(count), lots.end());
    lots.resize(count);
    std::vector<Companion> companions;
    // In villagers' teams all have been there since the founding. In a player's team the hours add
    // up: if Luck gives 0.5 twice, the first comes after 2 + 1.5 hours and the second after 7.
    int64_t joined = team.founded;
    for (const auto& [lot, villager] : lots) {
        // One every few hours where a player has founded it.
        if (!isTheirs)
            joined += 2 * Hour + int64_t(Luck(seed, {team.id, int64_t(companions.size())}) * double(3 * Hour));
        // The times only grow, so nobody behind this one can have come yet either.
        if (joined > call.now) break;
        companions.push_back({villager, joined});
    }
    return companions;
}

// Players come first, in the order in which they joined, then villagers while there is room.
// LeaderOf relies on that order. The lowest day among the players decides who takes part in the
// draw, so one newcomer who is early in the story can change the team's whole company.
std::vector<Member> MembersOf(Call& call, const Team& team) {
    std::vector<Member> members;
    int64_t knownDay = INT32_MAX; // nobody meets a villager before the story tells of him
    for (const Row& row :
         call.sql("select players.id, players.face, players.day, players.found, members.helps, members.joined, "
                  "players.name, players.seen, coalesce(fence.id, '') from members "
                  "join players on players.id = members.player left join fence on fence.player = players.id "
                  "and fence.here = 1 where members.team = $1 order by members.joined, players.id",
                  team.id)) {
        // In the order of Member's fields. Whoever was seen in the last five minutes counts as
        // being there.
        members.push_back({row[0].Int(), row[1].Int(), row[2].Int(), row[3].Int(), row[4].Int(), row[5].Int(),
                           row[6].Text(), "", row[7].Int() > call.now - 5 * Minute, row[8].Text()});
        knownDay = std::min(knownDay, members.back().day);
    }
    // Those sent away are taken out after the draw, so nobody moves up for them: of 8 villagers
    // drawn, 2 gone leave 6.
    std::vector<int64_t> gone;
    for (const Row& row : call.sql("select villager from gone where team = $1", team.id)) gone.push_back(row[0].Int());
    for (const auto& [villager, joined] :
         CompanionsOf(call, team, knownDay)) // who leave a chair free for one more player
        if (members.size() + 1 < MostMembers && std::find(gone.begin(), gone.end(), villager->id) == gone.end())
            members.push_back(AsMember(*villager, call.now, joined, team.language));
    return members;
}

namespace {

// A team without a leader of its own shows its first villager as one. It is 0 if no villager is
// left among the members.
int64_t LeaderOf(const Team& team, const std::vector<Member>& members) {
    if (team.leader) return team.leader;
    for (const Member& member : members)
        if (member.id < LeastPlayer) return member.id; // the first villager
    return 0;
}

// Villagers are counted from the draw, not from members. So one who was sent away or found no
// chair still adds to "pw", while "mc" counts those who are really shown.
Json Described(Call& call, const Team& team, const std::vector<Member>& members) {
    int64_t power = 0; // with whoever makes way for players: nobody weakens a team by joining it
    for (const Member& member : members)
        if (member.id >= LeastPlayer) power += member.found;
    for (const Companion& companion : CompanionsOf(call, team)) power += FoundBy(*companion.villager, call.now);
    return {{"tid", team.id},      {"name", team.name}, {"ce", LeaderOf(team, members)},
            {"aid", team.badge},   {"d", team.about},   {"lg", Lower(team.language)},
            {"tt", team.isClosed}, {"ml", team.day},    {"pw", std::min<int64_t>(power, INT32_MAX)},
            {"mc", members.size()}};
}

// Who leads the team has the status "1", others may say something about themselves.
Json Described(const std::vector<Member>& members, int64_t leader) {
    Json list = Json::array();
    for (const Member& m : members)
        list.push_back({{"id", m.id},
                        {"name", m.name},
                        {"fb", m.fence},
                        {"level", 0},
                        {"teamHelps", m.helps},
                        {"teamStatus", m.id == leader ? "1" : m.about},
                        {"on", m.isThere},
                        {"rating", m.found},
                        {"day", m.day},
                        {"aid", m.face}});
    return list;
}

// The team is read before a lock is held. That is why Kick and Add, once they have the lock, ask
// again where the other player is.
Team LedTeam(Call& call) {
    Team team = TeamNamed(call, OwnTeam(call));
    if (team.leader != call.player) throw Refused(Refused::Unfit, "only who leads a team may do that");
    return team;
}

// Counts players alone. Villagers have no rows in members and don't keep anybody out, as MembersOf
// drops them when players need the chairs.
bool IsFull(Call& call, int64_t team) {
    return call.sql("select count(*) from members where team = $1", team).Int() >= int64_t(MostMembers);
}

// A player has one row, so joining overwrites the old place or the mark WasRemoved, and his helps
// begin at 0 again. It doesn't take leave of an old team: whoever is still in one has to go
// through Leave first, or that team could be left with a leader who isn't there.
void Join(Call& call, int64_t player, int64_t team, int64_t time) {
    call.sql("insert into members (player, team, joined, helps) values ($1, $2, $3, 0) "
             "on conflict (player) do update set team = excluded.team, joined = excluded.joined, helps = 0",
             player, team, time);
    // All his questions and invitations go, those of other teams as well, so no later answer can
    // move him.
    call.sql("delete from requests where player = $1", player);
}

// Whoever goes or is sent away takes along what he has won there.
void Leave(Call& call, int64_t player, int64_t team) {
    call.Lock("teams", team); // or the last two, who leave at once, each make the other one lead
    // Both run while his place and his notes still exist; the lines below delete them.
    KeepFullHamper(call, player);
    SendWaitingEnergy(call, team, player);
    call.sql("delete from members where player = $1", player);
    call.sql("delete from notes where team = $1 and writer = $2 and subject = 'request_lives'", team, player);
    // Villagers' teams have no leader to replace and don't end when the last player goes.
    if (team < LeastPlayer) return;
    // Whoever has been there longest leads on; without players a team is over.
    const int64_t next =
        call.sql("select player from members where team = $1 order by joined, player limit 1", team).Int();
    // It is 0 when he was the last one.
    if (next) {
        // Changes nothing unless the one who goes was the leader.
        call.sql("update teams set leader = $2 where id = $1 and leader = $3", team, next, player);
        return;
    }
    // Everything under this id goes along with the team, so that a team which happens to draw the
    // same number later doesn't inherit notes, questions or missing villagers.
    call.sql("delete from teams where id = $1", team);
    call.sql("delete from notes where team = $1", team);
    call.sql("delete from requests where team = $1", team);
    call.sql("delete from gone where team = $1", team);
}

// A player asked a team of villagers whether he may come; they answer within the hour.
void HearAnswers(Call& call) {
    // Nothing runs while they think it over; the answer is worked out when the player next asks
    // for his team.
    for (const Row& row : call.sql("select team, time from requests where player = $1 and state = 0 and team < $2",
                                   call.player, LeastPlayer)) {
        // They take 5 to 54 minutes. If Fate leaves 20, a question from 10:00 is answered at
        // 10:25, and that is when he counts as having joined, even if he looks only in the
        // evening.
        const int64_t team = row[0].Int(),
                      time = row[1].Int() + (5 + int64_t(Fate(call.Seed(), {team, call.player}) % 50)) * Minute;
        // Who has found another team meanwhile stays there. The first team with room gets him, and
        // the loop ends, as Join has deleted the other questions.
        if (time <= call.now && TeamOf(call, call.player) <= 0 && !IsFull(call, team))
            return Join(call, call.player, team, time);
    }
}

// The newest first, and as texts, unlike "tid" in Described, which is a number.
Json TeamsThat(Call& call, int state) {
    Json ids = Json::array();
    for (const Row& row :
         call.sql("select team from requests where player = $1 and state = $2 order by time desc limit 50", call.player,
                  state))
        ids.push_back(std::to_string(row[0].Int()));
    return ids;
}

// ---- Methods

// What a team says of itself, if that is fit to be shown.
Team Wanted(Call& call) {
    // Fills in what a player may choose. The id, the language, the leader and the date of founding
    // are left for Create to set.
    Team team;
    team.name = call.Text("name", 12);
    team.about = call.Text("d", 100);
    team.badge = call.Int("aid", 0, 1523);
    team.isClosed = call.Int("tt", 0, INT32_MAX) != 0;
    team.day = call.Int("ml", 0, 100);
    // Counts letters, not bytes: in UTF-8 each byte after a letter's first one begins with the
    // bits 10 and is passed over. So ёлки has 8 bytes and 4 letters.
    const auto letters = std::ranges::count_if(team.name, [](char c) { return (c & 0xc0) != 0x80; });
    if (letters < 3 || !IsName(team.name)) throw Refused(Refused::Unfit, "a team's name has 3 to 12 letters");
    if (HasBadWord(team.name) || HasBadWord(team.about)) throw Refused(Refused::Unfit, "not a word for visitors");
    return team;
}

// A team may keep its own name, so "by" is the id of the one that asks, or 0 for a team that
// doesn't exist yet. Names of villagers' teams are taken for everybody. Callers hold the lock on
// "teams", 0 until they have written the name.
bool IsTaken(Call& call, const std::string& name, int64_t by) {
    for (const Team& team : VillagersTeams())
        if (Lower(team.name) == Lower(name)) return true;
    return std::ranges::any_of(TeamsNamed(call, name), [by](const Row& row) { return row[0].Int() != by; });
}

Reply Create(Call& call) {
    const Team team = Wanted(call);
    if (const int64_t own = TeamOf(call, call.player); own > 0) {
        const Team now = TeamNamed(call, own);
        if (now.leader == call.player && now.name == team.name) return Json::object(); // its answer was lost
        throw Refused(Refused::Unfit, "the player is in a team");
    }
    // One lock for all names, which Update takes as well. Without it two players could both find a
    // name free and then both use it.
    call.Lock("teams", 0);
    if (IsTaken(call, team.name, 0)) throw Refused(Refused::Unfit, "there is such a team");
    // Ids from LeastPlayer on set these teams apart from villagers' ones; FindTeam, Leave and
    // CompanionsOf go by that.
    const int64_t id = call.Random(LeastPlayer, INT32_MAX);
    call.sql(
        "insert into teams (id, name, about, badge, closed, day, language, leader, founded) values ($1, $2, $3, $4, "
        "$5, $6, $7, $8, $9)",
        id, team.name, team.about, team.badge, team.isClosed, team.day, LanguageOf(call), call.player, call.now);
    // Needs no Leave before it, since anybody who is in a team was turned away above.
    Join(call, call.player, id, call.now);
    call.TellHost(call.sql("select name from players where id = $1", call.player).Text() + " founds " + team.name);
    return Json::object();
}

Reply Update(Call& call) {
    const Team now = LedTeam(call), team = Wanted(call);
    call.Lock("teams", 0);
    // With its own id, a team that changes only its badge or its text isn't refused for the name
    // that it already has.
    if (IsTaken(call, team.name, now.id)) throw Refused(Refused::Unfit, "there is such a team");
    call.sql("update teams set name = $2, about = $3, badge = $4, closed = $5, day = $6 where id = $1", now.id,
             team.name, team.about, team.badge, team.isClosed, team.day);
    return Json::object();
}

Reply My(Call& call) {
    // Comes first, so that a team which has said yes by now is already in this answer.
    HearAnswers(call);
    const int64_t id = TeamOf(call, call.player);
    if (id == WasRemoved) { // once; after that, no team
        call.sql("delete from members where player = $1", call.player);
        // An empty answer with a code of its own, so the game can tell being sent away from having
        // no team.
        Reply removed{Json()};
        removed.code = Removed;
        return removed;
    }
    if (!id) return Json();
    const std::optional<Team> found = FindTeam(call, id);
    if (!found) { // a damaged table has lost it
        call.sql("delete from members where player = $1", call.player);
        return Json();
    }
    const Team& team = *found;
    const std::vector<Member> members = MembersOf(call, team);
    Json data = Described(call, team, members);
    data["members"] = Described(members, LeaderOf(team, members));
    // There for everybody, but filled only for the leader, as he alone can answer these questions.
    data["jr"] = Json::array();
    if (team.leader == call.player)
        for (const Row& row :
             call.sql("select players.id, players.name, players.day, coalesce(fence.id, '') from requests "
                      "join players on players.id = requests.player left join fence on fence.player = players.id "
                      "and fence.here = 1 where team = $1 and state = $2 order by time desc limit 50",
                      id, int(Asked)))
            data["jr"].push_back({{"id", row[0]}, {"name", row[1]}, {"fb", row[3]}, {"level", row[2]}});
    data["teamsInvitedMe"] = TeamsThat(call, Invited);
    data["teamsRejectedMe"] = TeamsThat(call, Denied);
    return data;
}

Reply Exit(Call& call) {
    Leave(call, call.player, OwnTeam(call));
    return Json::object();
}

Reply AskToJoin(Call& call) {
    // The old team may also be 0 or WasRemoved; there is nothing to lock then.
    const int64_t id = call.Id("teamId"), old = TeamOf(call, call.player);
    // Its last one may be leaving. Two who change places would wait for each other, so all lock the lower number first.
    for (const int64_t each : {std::min(id, old), std::max(id, old)})
        if (each > 0) call.Lock("teams", each);
    // Read after the locks: if the last player has left meanwhile, the team is gone and the call
    // is refused, instead of putting him into a team without a row.
    const Team team = TeamNamed(call, id);
    if (old == team.id) return Json(0); // its answer was lost, or another device of his doesn't know it yet
    if (call.sql("select day from players where id = $1", call.player).Int() < team.day) throw Refused(TooEarly);
    if (IsFull(call, team.id)) throw Refused(Refused::Unfit, "it is full");
    const bool isInvited = !call.sql("select time from requests where team = $1 and player = $2 and state = $3",
                                     team.id, call.player, int(Invited))
                                .empty();
    // The answer 1 means that he has to wait, 0 that he is in. A new question replaces an earlier
    // one, even one that was denied. He stays in his old team for now, but Add and HearAnswers
    // take in only players who have none by then.
    if (team.isClosed && !isInvited) {
        call.sql("insert into requests (team, player, time, state) values ($1, $2, $3, $4) "
                 "on conflict (team, player) do update set time = excluded.time, state = excluded.state",
                 team.id, call.player, call.now, int(Asked));
        return Json(1);
    }
    // All that could refuse him has been checked above, so nobody loses his old team for one that
    // won't have him. The old team is told first, as Leave may delete it together with its notes.
    if (old > 0) {
        TellThatHeLeaves(call, old);
        Leave(call, call.player, old);
    }
    Join(call, call.player, team.id, call.now);
    call.TellHost(call.sql("select name from players where id = $1", call.player).Text() + " joins " + team.name);
    return Json(0);
}

Reply Members(Call& call) {
    const Team team = TeamNamed(call, call.Id("teamId"));
    const std::vector<Member> members = MembersOf(call, team);
    return Described(members, LeaderOf(team, members));
}

Reply Kick(Call& call) {
    const Team team = LedTeam(call);
    // A text that isn't a number becomes 0 and is treated like a villager's id.
    const int64_t who = std::atoll(call.Text("userId", 20).c_str());
    if (who == call.player) throw Refused(Refused::Unfit, "nobody removes himself");
    // A villager has no row to delete. He is written down as gone, and MembersOf leaves him out
    // from then on.
    if (who < LeastPlayer) {
        if (!FindVillager(who)) throw Refused(Removed, "there is nobody like that");
        call.sql("insert into gone (team, villager) values ($1, $2) on conflict (team, villager) do nothing", team.id,
                 who);
        call.sql("delete from notes where team = $1 and writer = $2 and subject = 'request_lives'", team.id, who);
    } else {
        call.Lock("teams", team.id); // he may be leaving by himself
        if (TeamOf(call, who) != team.id) throw Refused(Removed, "he isn't in the team");
        Leave(call, who, team.id);
        // Tells him by way of My, which finds the mark the next time he asks. It has to come after
        // Leave, which deletes his row: a player can have only one.
        call.sql("insert into members (player, team, joined, helps) values ($1, $2, $3, 0)", who, WasRemoved, call.now);
    }
    return Json{{"data", true}};
}

// The leader answers somebody who wants to come, or invites him.
Reply Add(Call& call) {
    const Team team = LedTeam(call);
    const int64_t who = std::atoll(call.Text("userId", 20).c_str());
    // AskToJoin locks the same team, so two players can't both be given the last chair between
    // IsFull and Join.
    call.Lock("teams", team.id);
    if (call.Flag("isInvite")) {
        if (call.sql("select id from players where id = $1", who).empty())
            throw Refused(Removed, "there is no such player");
        // An invitation also takes the place of a question or a refusal. AskToJoin looks for it
        // and then lets him into a closed team, too.
        call.sql("insert into requests (team, player, time, state) values ($1, $2, $3, $4) "
                 "on conflict (team, player) do update set state = excluded.state",
                 team.id, who, call.now, int(Invited));
        return Json(true);
    }
    if (TeamOf(call, who) == team.id) return Json(true); // its answer was lost
    // He must have asked, and the question must still be open: a leader can't bring in somebody
    // who never wanted to come.
    if (call.sql("select time from requests where team = $1 and player = $2 and state = $3", team.id, who, int(Asked))
            .empty())
        throw Refused(Removed, "he doesn't want to come any more");
    // The row stays with its new state, and from it My and Inbox tell the player that he was
    // turned down.
    if (!call.Flag("isConfirm")) {
        call.sql("update requests set state = $3 where team = $1 and player = $2", team.id, who, int(Denied));
        return Json(true);
    }
    if (IsFull(call, team.id) || TeamOf(call, who) > 0)
        throw Refused(Refused::Unfit, "it is full, or he is elsewhere by now");
    Join(call, who, team.id, call.now);
    return Json(true);
}

// Villagers' teams and WasRemoved may be among them. FoundedTeams finds no rows for those, but
// Find needs the villagers' ones to mark where a friend is.
std::set<int64_t> TeamsOfFriends(Call& call) {
    std::set<int64_t> teams;
    for (const Row& row : call.sql("select members.team from friends join members on members.player = friends.friend "
                                   "where friends.player = $1 limit 500",
                                   call.player))
        teams.insert(row[0].Int());
    return teams;
}

// Of players, the newest. However many teams somebody makes up, those of friends are among them, those of players who
// have been here for days, and the one with that name. The strongest may be old: they are where the best players are.
std::vector<Team> FoundedTeams(Call& call, const std::string& name, const std::set<int64_t>& ofFriends) {
    std::vector<Team> teams;
    // The lists overlap, and a team is taken from the first one that has it. Their order matters a
    // little: Find's sort keeps it among teams of the same worth.
    std::set<int64_t> known;
    const auto add = [&](const Rows& rows) {
        for (const Row& row : rows)
            if (known.insert(row[0].Int()).second) teams.push_back(TeamIn(row));
    };
    add(call.sql(
        "select teams.id, teams.name, about, badge, closed, teams.day, teams.language, leader, founded from teams "
        "join players on players.id = teams.leader where players.days >= $1 order by founded desc limit 400",
        DaysToBeKnown));
    add(call.sql("select id, name, about, badge, closed, day, language, leader, founded from teams "
                 "order by founded desc limit 100"));
    add(TeamsNamed(call, name));
    if (name == "top:")
        add(call.sql(
            "select teams.id, teams.name, about, badge, closed, teams.day, teams.language, leader, founded from players "
            "join members on members.player = players.id join teams on teams.id = members.team "
            "where players.found > 0 and players.days > 2 order by players.found desc limit 400"));
    for (const int64_t team : ofFriends)
        add(call.sql("select id, name, about, badge, closed, day, language, leader, founded from teams where id = $1",
                     team));
    return teams;
}

// "": those that one may join, the best first; "id:7"; "top:": the strongest; else by name.
Reply Find(Call& call) {
    const std::string typed = call.Text("teamName", 30), wanted = Lower(typed);
    std::vector<Team> teams = VillagersTeams();
    if (wanted.starts_with("id:")) {
        // Answers at once, so neither the language, the story nor a full team hides it. An unknown
        // id gives an empty list.
        const std::optional<Team> team = FindTeam(call, std::atoll(wanted.c_str() + 3));
        return team ? Json::array({Described(call, *team, MembersOf(call, *team))}) : Json::array();
    }
    const std::set<int64_t> friends = TeamsOfFriends(call);
    const std::vector<Team> founded = FoundedTeams(call, typed, friends);
    teams.insert(teams.end(), founded.begin(), founded.end());
    const int64_t day = call.sql("select day from players where id = $1", call.player).Int();
    const std::string language = LanguageOf(call);
    const bool byName = !wanted.empty() && wanted != "top:";
    // A part of the name is enough, in any language. The other lists keep to the player's
    // language, and the one of teams to join also leaves out those that ask for a later day than
    // his.
    std::erase_if(teams, [&](const Team& team) {
        if (byName) return Lower(team.name).find(wanted) == std::string::npos;
        return team.language != language || (wanted.empty() && team.day > day);
    });
    std::vector<std::pair<int64_t, Json>> found;
    for (const Team& team : teams) {
        const std::vector<Member> members = MembersOf(call, team);
        // Villagers leave one chair free, so this many members means that players have taken them
        // all.
        if (wanted.empty() && members.size() >= MostMembers) continue;
        Json data = Described(call, team, members);
        if (wanted.empty() && friends.contains(team.id)) data["fr"] = true;
        // Friends first, then other players, a place at once, company.
        const auto players =
            std::count_if(members.begin(), members.end(), [](const Member& m) { return m.id >= LeastPlayer; });
        // By name the shortest comes first, as it is closest to what was typed. Among teams to
        // join, one of friends with 3 players and 10 members in all is worth 1,000,000 + 3000 + 10
        // = 1,003,010. Being closed costs 500, less than one player is worth: closed with 3
        // players, 2510, still goes before open with 2 and as many members, 2010.
        const int64_t worth = byName             ? -int64_t(team.name.size())
                              : wanted == "top:" ? data["pw"].get<int64_t>()
                                                 : friends.contains(team.id) * 1'000'000 + players * 1000 -
                                                       team.isClosed * 500 + int64_t(members.size());
        found.emplace_back(worth, std::move(data));
    }
    std::stable_sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    Json list = Json::array();
    for (size_t i = 0; i < std::min(found.size(), Found); ++i) list.push_back(std::move(found[i].second));
    return list;
}

Reply Inbox(Call& call) {
    return Json{{"teamsInvitedMe", TeamsThat(call, Invited)}, {"teamsRejectedMe", TeamsThat(call, Denied)}};
}

// ---- Lists of players

Json Listed(Call& call, const Row& row) {
    // Goes by position like TeamIn: id, name, face, day, found, team, fence. Somebody who was sent
    // away has WasRemoved for a team, which becomes 0 here and shows as none.
    const int64_t id = std::max<int64_t>(row[5].Int(), 0);
    const std::optional<Team> team = id ? FindTeam(call, id) : std::nullopt;
    return {{"id", row[0]},     {"name", row[1]}, {"fbid", row[6]},
            {"aid", row[2]},    {"tid", id},      {"tn", team ? team->name : ""},
            {"rating", row[4]}, {"day", row[3]}};
}

Json Listed(const Villager& villager, int64_t now, const std::string& language) {
    const Member m = AsMember(villager, now, 0, language);
    return {{"id", m.id}, {"name", m.name}, {"fbid", ""},        {"aid", m.face},
            {"tid", 0},   {"tn", ""},       {"rating", m.found}, {"day", m.day}};
}

// The player's friends by their ids, and whoever said hello over the fence by those there.
Reply Friends(Call& call) {
    Json list = Json::array();
    for (const int64_t id : call.Ids("ids")) {
        // Ids that aren't friends of the player are left out without a word, so nobody can look up
        // strangers by counting through the numbers.
        if (call.sql("select friend from friends where player = $1 and friend = $2", call.player, id).empty()) continue;
        if (const Villager* villager = FindVillager(id)) list.push_back(Listed(*villager, call.now, LanguageOf(call)));
        for (const Row& row :
             call.sql("select players.id, players.name, players.face, players.day, players.found, "
                      "coalesce(members.team, 0), coalesce(fence.id, '') from players "
                      "left join members on members.player = players.id left join fence on fence.player = players.id "
                      "and fence.here = 1 where players.id = $1",
                      id))
            list.push_back(Listed(call, row));
    }
    for (const std::string& friendId : call.Texts("fb_ids", 60))
        for (const Row& row :
             call.sql("select players.id, players.name, players.face, players.day, players.found, "
                      "coalesce(members.team, 0), fence.id from fence join players on players.id = fence.player "
                      "left join members on members.player = players.id where fence.id = $1 and fence.here = 1",
                      friendId))
            list.push_back(Listed(call, row));
    return list;
}

// Those whom one knows here, one's friends and oneself, in whatever place; villagers where there is room left.
Reply TopPlayers(Call& call) {
    // Sorted by id, so that a friend who is also among the best appears once.
    std::map<int64_t, std::pair<int64_t, Json>> players; // with the things that they have found
    const auto add = [&](const Rows& rows) {
        for (const Row& row : rows)
            if (!players.contains(row[0].Int()))
                players.emplace(row[0].Int(), std::pair(row[4].Int(), Listed(call, row)));
    };
    add(call.sql(
        "select players.id, players.name, players.face, players.day, players.found, coalesce(members.team, 0), "
        "coalesce(fence.id, '') from players left join members on members.player = players.id "
        "left join fence on fence.player = players.id and fence.here = 1 where players.found > 0 and players.days > 2 "
        "order by players.found desc limit $1",
        int64_t(Found)));
    add(call.sql(
        "select players.id, players.name, players.face, players.day, players.found, coalesce(members.team, 0), "
        "coalesce(fence.id, '') from friends join players on players.id = friends.friend "
        "left join members on members.player = players.id left join fence on fence.player = players.id "
        "and fence.here = 1 where friends.player = $1 limit $2",
        call.player, int64_t(Found)));
    // Makes sure that the player himself is in the map, whatever he has found; at() below would
    // throw without him.
    add(call.sql(
        "select players.id, players.name, players.face, players.day, players.found, coalesce(members.team, 0), "
        "coalesce(fence.id, '') from players left join members on members.player = players.id "
        "left join fence on fence.player = players.id and fence.here = 1 where players.id = $1",
        call.player));
    const auto byFound = [](const auto& a, const auto& b) { return a.first > b.first; };
    // Taken out before the others are sorted and cut, so that he can't fall off the end.
    std::pair<int64_t, Json> me = std::move(players.at(call.player));
    players.erase(call.player);
    std::vector<std::pair<int64_t, Json>> all, villagers;
    // Friends who haven't found anything yet are left out here; the player himself isn't.
    for (auto& [id, player] : players)
        if (player.first > 0) all.push_back(std::move(player));
    std::stable_sort(all.begin(), all.end(), byFound);
    // Leaves one of the 50 places for him. Without the min, a shorter list would be filled up with
    // empty entries.
    all.resize(std::min(all.size(), Found - 1));
    all.push_back(std::move(me));
    const std::string language = LanguageOf(call);
    for (const Villager& villager : Villagers()) {
        Json listed = Listed(villager, call.now, language);
        // Read before the next line moves the record away.
        const int64_t found = listed["rating"];
        villagers.emplace_back(found, std::move(listed));
    }
    std::stable_sort(villagers.begin(), villagers.end(), byFound);
    // The villagers who have found the most fill what is left: with 20 others and the player
    // himself, 29 of them get in.
    for (size_t i = 0; i < villagers.size() && all.size() < Found; ++i) all.push_back(std::move(villagers[i]));
    // Once more, since the player and the villagers were put at the end and belong between the
    // others.
    std::stable_sort(all.begin(), all.end(), byFound);
    Json list = Json::array();
    for (auto& one : all) list.push_back(std::move(one.second));
    return list;
}

} // namespace

// My is among the calls that change something, though it sounds like a question: it may let the
// player join a team, and it deletes the mark of somebody who was sent away.
void AddTeams(Calls& calls) {
    calls.Changes("team.create", Create);
    calls.Changes("team.update", Update);
    calls.Changes("team.my", My);
    calls.Changes("team.exit", Exit);
    calls.Changes("team.join", AskToJoin);
    calls.Reads("team.members", Members);
    calls.Changes("team.kick", Kick);
    calls.Changes("team.add-member", Add);
    calls.Reads("team.find", Find, {.worth = 10}); // looks at hundreds
    calls.Reads("team.inbox", Inbox);
    calls.Reads("users.info", Friends);
    calls.Reads("users.top_rating", TopPlayers);
}

} // namespace server
