#include "server/people/chatter.h"
#include "server/people/post.h"
#include "server/words.h"

#include <algorithm>

// The felt wall on which a team's notes hang. What villagers write and whom they help (chatter.h) is written down when
// somebody looks. Notes go after three days.
namespace server {
namespace {

constexpr int64_t Minute = 60'000, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int64_t EnergyStays = 30 * Day; // as the games say
constexpr size_t MostNotes = 100;
constexpr int64_t NotesAMinute = 10; // of one writer
constexpr int64_t KnocksHeard = 20;  // at a time, or strangers would fill the wall

int64_t NoteId(int64_t team, const Note& note) { // the same whenever somebody looks
    return 1 + int64_t(Fate(uint64_t(team), {note.time, note.writer, note.number}) % INT32_MAX);
}

void Keep(Call& call, int64_t id, int64_t team, const Note& note) {
    call.sql("insert into notes (id, team, writer, time, changed, subject, text) values ($1, $2, $3, $4, $4, $5, $6) "
             "on conflict (id) do nothing",
             id, team, note.writer, note.time, note.subject, note.text);
}

bool IsFull(const Json& request) { return request.value("th", int64_t(0)) >= HelpsWanted; }

// Whoever isn't among them yet helps; false if he was or there are enough.
bool Help(Json& request, int64_t who) {
    Json& helps = request["helps"];
    const std::string id = std::to_string(who);
    if (!helps.is_array() || IsFull(request) || std::find(helps.begin(), helps.end(), id) != helps.end()) return false;
    helps.push_back(id);
    request["th"] = helps.size();
    return true;
}

// A small team has no five who could help. There it is full with as many as were there when he asked, and stays so,
// whoever joins. False if it was or isn't.
bool Fill(Json& request, int64_t others) {
    if (IsFull(request) || request.value("th", int64_t(0)) < std::max<int64_t>(others, 1)) return false;
    request["th"] = HelpsWanted;
    return true;
}

// Nobody has completed it in time. The energy of a full one waits for its owner.
bool IsOver(Call& call, int64_t time, const Json& request) {
    return time <= call.now - RequestsStay && !IsFull(request);
}

// By post, as much as he would have taken from the wall, also where a small team had fewer than five who could help.
void SendGiven(Call& call, int64_t to, const Json& request) {
    const Json helps = request.value("helps", Json::array());
    for (size_t i = 0; i < size_t(HelpsWanted) && !helps.empty(); ++i)
        SendEnergy(call, to, std::atoll(helps[i % helps.size()].get<std::string>().c_str()), call.now - int64_t(i));
}

// Writes down what the villagers have done until now.
void CatchUp(Call& call, const Team& team) {
    const Chatter chatter(call, team);
    // Who would like to come is heard as long as he waits for an answer.
    call.sql("delete from notes where team = $1 and case when subject = 'joined_wants' then not exists "
             "(select time from requests where requests.team = $1 and requests.player = notes.writer and state = $3) "
             "when subject = 'request_lives' and writer >= $4 then false else time <= $2 end",
             team.id, call.now - NotesStay, int(Asked), LeastPlayer);
    // The knock may have got lost on its way, or the answer after which the leader's game has taken it down. Who is
    // still in another team can't be let in yet.
    for (const Row& row :
         call.sql("select players.id, newest.time, players.name, players.found, coalesce(fence.id, ''), players.face "
                  "from (select player, time from requests where team = $1 and state = $2 and not exists "
                  "(select team from members where members.player = requests.player and members.team > 0) "
                  "order by time desc limit $3) as newest join players on players.id = newest.player "
                  "left join fence on fence.player = players.id and fence.here = 1 where not exists "
                  "(select id from notes where team = $1 and writer = players.id and subject = 'joined_wants')",
                  team.id, int(Asked), KnocksHeard))
        Keep(call, call.Random(1, INT32_MAX), team.id,
             {row[1].Int(), row[0].Int(), 0, "joined_wants",
              Personal(row[2].Text(), row[3].Int(), row[4].Text(), row[5].Int())});
    call.sql("delete from notes where team = $1 and subject = 'request_lives' and writer < $2 and time <= $3", team.id,
             LeastPlayer, call.now - VillagersWait);
    // What they had said when somebody last looked stays as it was, whoever has come or gone since.
    const int64_t looked =
        call.sql("select max(time) from notes where team = $1 and writer < $2", team.id, LeastPlayer).Int();
    for (const Note& note : chatter.All())
        if (note.time > looked) Keep(call, NoteId(team.id, note), team.id, note);
    for (const Row& row :
         call.sql("select id, time, writer, text from notes where team = $1 and subject = 'request_lives'", team.id)) {
        Json request = Json::parse(row[3].Text(), nullptr, false);
        if (!request.is_object()) { // a damaged one would keep the whole team from its wall
            call.sql("delete from notes where id = $1", row[0].Int());
            continue;
        }
        int64_t changed = 0;
        for (const auto& [time, who] : chatter.Helpers(row[0].Int(), row[1].Int(), row[2].Int()))
            if (time <= call.now && Help(request, who)) changed = std::max(changed, time);
        if (row[2].Int() >= LeastPlayer && Fill(request, chatter.MembersAt(row[1].Int()) - 1)) changed = call.now;
        if (changed)
            call.sql("update notes set text = $2, changed = $3 where id = $1", row[0].Int(), request.dump(), changed);
        const bool isOver = IsOver(call, row[1].Int(), request);
        const bool isLate = row[2].Int() == call.player && row[1].Int() <= call.now - EnergyStays;
        if (isLate && !isOver) SendGiven(call, call.player, request);
        if (isLate || isOver) call.sql("delete from notes where id = $1", row[0].Int());
    }
}

// ---- Methods

// Records of the typed notes hold what the valley knows itself.
std::string BodyOf(Call& call, const std::string& subject, int64_t team) {
    if (subject == "message") {
        const std::string text = call.Text("text", 200);
        if (text.empty() || HasBadWord(text)) throw Refused(Refused::Unfit, "not a note for visitors");
        return text;
    }
    if (subject == "joined_reject") return {};
    const Rows me = call.sql("select players.name, players.found, coalesce(fence.id, ''), players.face from players "
                             "left join fence on fence.player = players.id and fence.here = 1 where players.id = $1",
                             call.player);
    const std::string& fence = me.at(0)[2].Text();
    if (subject == "request_lives") {
        if (!call.sql(
                     "select id from notes where team = $1 and writer = $2 and subject = 'request_lives' and time > $3",
                     team, call.player, call.now - AskAgain)
                 .empty())
            throw Refused(Refused::Unfit, "he has asked before");
        call.sql("delete from notes where team = $1 and writer = $2 and subject = 'request_lives'", team, call.player);
        return Json{{"n", me.Text()}, {"fb", fence}, {"th", 0}, {"helps", Json::array()}}.dump();
    }
    if (subject == "left_group" || subject == "joined_wants")
        return Personal(me.Text(), me[0][1].Int(), fence, me[0][3].Int());
    if (subject != "joined_group" && subject != "kicked_group") throw Refused(Refused::Unfit, "there is no such note");
    // Of somebody else, where a leader tells it.
    const bool leads = TeamNamed(call, team).leader == call.player;
    if (subject == "kicked_group" && !leads) throw Refused(Refused::Unfit, "only who leads a team may tell that");
    const Json told = leads ? Json::parse(call.Text("text", 500), nullptr, false) : Json();
    const Json name = told.is_object() ? told.value("n", Json()) : Json();
    for (const Member& member : name.is_string() ? MembersOf(call, TeamNamed(call, team)) : std::vector<Member>())
        if (name == member.name) return Personal(member.name, member.found);
    return Personal(me.Text(), me[0][1].Int(), fence);
}

// On a full wall whoever has most notes there takes his oldest one down, so that nobody hides what the others wrote.
// What he asks for stays longest.
void MakeRoom(Call& call, int64_t team) {
    call.sql(
        "delete from notes where team = $1 and subject = 'joined_wants' and time < (select min(time) from "
        "(select time from notes where team = $1 and subject = 'joined_wants' order by time desc limit $2) as newest)",
        team, KnocksHeard);
    for (int64_t tooMany = call.sql("select count(*) from notes where team = $1", team).Int() - int64_t(MostNotes);
         tooMany > 0; --tooMany)
        call.sql("delete from notes where id = (select id from notes where team = $1 and writer = "
                 "(select writer from notes where team = $1 group by writer order by count(*) desc, writer limit 1) "
                 "order by case when subject = 'request_lives' then 1 else 0 end, time limit 1)",
                 team);
}

// Whether the newest note on the wall says just that, and is his own: then he has only not heard that it hangs there.
bool IsRepeated(Call& call, int64_t team, const std::string& text) {
    const Rows newest =
        call.sql("select writer, text from notes where team = $1 and time > $2 order by time desc limit 1", team,
                 call.now - 10 * Minute);
    return newest.Int() == call.player && newest[0][1].Text() == text;
}

Reply Send(Call& call) {
    const std::string subject = call.Text("subject", 20);
    const int64_t given = call.Id("teamId");
    const bool wants = subject == "joined_wants";
    if (wants && call.sql("select time from requests where team = $1 and player = $2 and state = $3", given,
                          call.player, int(Asked))
                     .empty())
        throw Refused(NotInTeam);
    const int64_t team = wants ? given : OwnTeam(call);
    if (call.HasComeBefore()) return Json::object();
    call.Lock("teams", team);
    if (call.sql("select count(*) from notes where team = $1 and time > $2 and writer = $3", team, call.now - Minute,
                 call.player)
            .Int() >= NotesAMinute)
        throw Refused(Refused::TooOften); // nobody can read notes that fast
    if (subject == "message" && IsRepeated(call, team, call.Text("text", 200))) return Json::object();
    if (wants)
        call.sql("delete from notes where team = $1 and writer = $2 and subject = 'joined_wants'", team, call.player);
    Keep(call, call.Random(1, INT32_MAX), team, {call.now, call.player, 0, subject, BodyOf(call, subject, team)});
    MakeRoom(call, team);
    return Json::object();
}

Reply Edit(Call& call) {
    const int64_t team = OwnTeam(call), id = call.Id("id");
    call.Lock("teams", team);
    const Rows note = call.sql("select writer, subject, text from notes where id = $1 and team = $2", id, team);
    if (note.empty()) throw Refused(Refused::Unfit, "there is no such note");
    const bool isOwn = note.Int() == call.player;
    const auto change = [&](const std::string& text) {
        call.sql("update notes set text = $2, changed = $3 where id = $1", id, text, call.now);
    };
    if (note[0][1].Text() == "request_lives" && call.Text("type", 20) == "giftHelp") {
        // Two may help at once: each only adds himself.
        Json request = Json::parse(note[0][2].Text());
        if (isOwn) throw Refused(Refused::Unfit, "nobody helps himself");
        if (Help(request, call.player)) {
            change(request.dump());
            call.sql("update members set helps = helps + 1 where player = $1", call.player);
        }
    } else if (isOwn && note[0][1].Text() == "message") {
        change(BodyOf(call, "message", team));
    } else {
        throw Refused(Refused::Unfit, "that isn't his to change");
    }
    return Json::object();
}

Reply Delete(Call& call) {
    const int64_t team = OwnTeam(call);
    const Rows note =
        call.sql("select writer, subject, time, text from notes where id = $1 and team = $2", call.Id("id"), team);
    if (note.empty()) return Json::object();
    if (note.Int() == call.player || TeamNamed(call, team).leader == call.player ||
        (note[0][1].Text() == "request_lives" && IsOver(call, note[0][2].Int(), Json::parse(note[0][3].Text()))))
        call.sql("delete from notes where id = $1", call.Id("id"));
    return Json::object();
}

Reply Notes(Call& call) {
    const Team team = TeamNamed(call, OwnTeam(call));
    call.Lock("teams", team.id);
    CatchUp(call, team);
    MakeRoom(call, team.id);
    Json notes = Json::array();
    int64_t last = 0;
    for (const Row& row : call.sql("select id, time, subject, text, writer, changed from notes where team = $1 "
                                   "and (writer = $3 or time > $4 or subject <> 'request_lives') "
                                   "order by time desc limit $2",
                                   team.id, int64_t(MostNotes), call.player, call.now - NotesStay)) {
        notes.push_back({{"id", row[0]}, {"t", row[1]}, {"s", row[2]}, {"m", row[3]}, {"uid", row[4]}});
        last = std::max(last, row[5].Int());
    }
    return Json{{"messages", notes}, {"lastMessageTime", last}};
}

// Each game asks that every few seconds.
Reply HasNews(Call& call) {
    const int64_t id = TeamOf(call, call.player), since = call.Int("lastMessageTime", 0, INT64_MAX);
    if (id <= 0) return Json(id == WasRemoved); // whoever was removed hears of it when he looks
    if (call.sql("select max(changed) from notes where team = $1", id).Int() > since) return Json(true);
    const Team team = TeamNamed(call, id);
    const Chatter chatter(call, team);
    for (const Note& note : chatter.All())
        if (note.time > since) return Json(true);
    for (const Row& row :
         call.sql("select id, time, writer from notes where team = $1 and subject = 'request_lives'", id))
        for (const auto& [time, who] : chatter.Helpers(row[0].Int(), row[1].Int(), row[2].Int()))
            if (time > since && time <= call.now) return Json(true);
    return Json(false);
}

} // namespace

void SendWaitingEnergy(Call& call, int64_t team, int64_t player) {
    CatchUp(call, TeamNamed(call, team));
    for (const Row& row :
         call.sql("select text from notes where team = $1 and writer = $2 and subject = 'request_lives'", team, player))
        if (const Json request = Json::parse(row[0].Text()); IsFull(request)) SendGiven(call, player, request);
}

void TellThatHeLeaves(Call& call, int64_t team) {
    const char* const subject = "left_group";
    Keep(call, call.Random(1, INT32_MAX), team, {call.now, call.player, 0, subject, BodyOf(call, subject, team)});
}

void AddNotes(Calls& calls) {
    calls.Changes("team.chat.send", Send);
    calls.Changes("team.chat.edit", Edit);
    calls.Changes("team.chat.del", Delete);
    calls.Changes("team.chat.messages", Notes);
    calls.Reads("team.chat.have-a-new-message", HasNews);
}

} // namespace server
