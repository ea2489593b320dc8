#include "server/calls/calls.h"
#include "server/host/marks.h"
#include "server/people/accounts.h"
#include "server/people/save_bytes.h"
#include "server/words.h"

#include <algorithm>

namespace server {
namespace {

constexpr int64_t LeastPlayer = 1000; // villagers have the ids below
constexpr int64_t Day = 86'400'000;
constexpr size_t LargeForNewcomers = 256 << 10; // a save, once the disk is nearly full
// Things that others believe somebody to have found: before he came here, and on each day since.
constexpr int64_t MostFound = 30'000, MostFoundADay = 2'000;

// A garden has a key on each device. Those of before a sign-out everywhere still tell which garden it was, and open it
// no more.
struct Key {
    int64_t player = 0;
    bool opens = false;
};
Key KeyFor(Sql& sql, const std::string& token) {
    if (token.empty()) return {};
    for (const Row& row : sql("select player, ended from keys where hash = $1", HashOf(token)))
        return {row[0].Int(), row[1].Int() == 0};
    return {};
}

int64_t GardenOf(Sql& sql, int64_t account) {
    return account ? sql("select id from players where account = $1 and account <> 0", account).Int() : 0;
}

bool IsRegistered(Sql& sql, int64_t account) {
    return sql("select registered from accounts where id = $1", account).Int() != 0;
}

void Give(Sql& sql, int64_t player, int64_t account) {
    sql("update players set account = 0 where account = $1 and account <> 0", account);
    sql("update players set account = $2 where id = $1", player, account);
    sql("update accounts set garden = 1 where id = $1", account);
}

// Who only looked in, long ago, and never had a garden here. Should he come back, he is welcome under his old number;
// should somebody else take that, nothing of his lies there.
void ForgetPassers(Call& call) {
    constexpr Statement all[] = {"delete from keys where player = $1",
                                 "delete from marks where player = $1",
                                 "delete from heard where player = $1",
                                 "delete from seats where player = $1",
                                 "delete from league where player = $1",
                                 "delete from league_names where player = $1",
                                 "delete from requests where player = $1",
                                 "delete from parcels where receiver = $1",
                                 "delete from parted where player = $1",
                                 "delete from friends where player = $1 or friend = $1",
                                 "update fence set player = 0 where player = $1",
                                 "delete from players where id = $1"};
    for (const Row& row :
         call.sql("select id from players where days = 0 and seen < $1 and not exists (select player from members "
                  "where player = players.id) limit 3",
                  call.now - 60 * Day))
        for (const Statement& statement : all) call.sql(statement, row[0].Int());
}

// A garden has room for the keys of so many devices; those that were used last stay.
void KeepKey(Call& call, const std::string& key, int64_t player) {
    constexpr int64_t MostKeys = 100;
    call.sql("insert into keys (hash, player, used) values ($1, $2, $3) on conflict (hash) "
             "do update set used = excluded.used",
             HashOf(key), player, call.now);
    call.sql("delete from keys where player = $1 and used < (select min(used) from (select used from keys "
             "where player = $1 order by used desc limit $2) as newest)",
             player, MostKeys);
}

// Whose garden it is that somebody comes back to. The account decides, and without one the key that the game has kept.
Reply LogIn(Call& call) {
    const std::string token = call.Text("token", 100), quillon = call.Text("quillon", 200);
    const int64_t formerId = call.Id("uid");
    const Account account = AccountOf(call.sql, quillon);
    // It has ended, or this valley was put back from an older copy, and his game doesn't know that yet. It asks who
    // plays there now, and comes again.
    constexpr std::string_view Nobody = "ORBIS_EDITOR"; // says a game without an account
    if (!account.id && !quillon.empty() && quillon != Nobody)
        throw Refused(Refused::TokenExpired, "that account was signed out there");
    const Key known = KeyFor(call.sql, token);
    const auto accountOf = [&](int64_t player) {
        return call.sql("select account from players where id = $1", player).Int();
    };
    const int64_t owner = known.player ? accountOf(known.player) : 0;
    const bool isOthers = owner && owner != account.id, isOwned = isOthers && IsRegistered(call.sql, owner);

    int64_t player = GardenOf(call.sql, account.id);
    std::string reason;
    bool isNew = false, movesIn = false;
    if (player) {
        // Another garden than the one on the device, which the game then takes without asking. A valley that was put
        // back from a copy may not know its key yet.
        const bool isAnother = known.player ? known.player != player : !token.empty() && formerId != player;
        if (isAnother) reason = "k2id";
    } else if (known.opens &&
               (!account.id || !isOthers || (!account.beginsAnew && (!isOwned || !account.isRegistered)))) {
        player = known.player; // the last case: a game that lost its account comes back as a new guest
        movesIn = call.sql("select id from players where id = $1", player).empty(); // a damaged table has lost him
    } else {
        // If only this valley has lost what it knew, the device still has the garden: it must not begin a new one.
        const bool wasHere = !token.empty() && !known.player;
        // Anybody may name an id, so one to which somebody has a key isn't free, though the table may have lost him.
        const bool isFree =
            formerId >= LeastPlayer &&
            call.sql("select id from players where id = $1 union select player from keys where player = $1", formerId)
                .empty();
        player = wasHere && isFree ? formerId : call.Random(LeastPlayer, INT32_MAX);
        movesIn = true;
        isNew = !wasHere;
        if (!wasHere) reason = known.player ? "k2id" : "new";
    }
    if (movesIn) {
        ForgetPassers(call);
        // Whose garden lies here has played, and is never forgotten.
        call.sql("insert into players (id, account, name, face, day, found, language, seen, days) "
                 "values ($1, 0, '', 0, 0, 0, '', $2, (select count(*) from saves where player = $1))",
                 player, call.now);
    }
    // Whoever comes as a guest into a garden that has an address plays there, and it keeps its address.
    if (account.id && accountOf(player) != account.id && !(isOwned && player == known.player && !account.isRegistered))
        Give(call.sql, player, account.id);

    // The game keeps its token as long as it keeps its id; a new one makes it take both.
    const bool isKeyOfIt = known.opens && known.player == player;
    std::string key = token;
    if (!isKeyOfIt && (token.empty() || known.player || formerId != player)) {
        key = call.NewToken();
        if (reason.empty()) reason = "token";
    }
    KeepKey(call, key, player);
    // A proxy may name itself.
    const std::string host = OneLine(call.Header("host"), 100);
    if (!host.starts_with("127.") && !host.starts_with("localhost"))
        call.sql("update players set host = $2 where id = $1 and host <> $2", player, host);

    Json data{{"id", player},
              {"token", key},
              {"reason", reason},
              {"session", call.SessionOf(player)},
              {"ab", Json::array()},
              {"abStr", MarksOf(call.sql, player).groups},
              {"isNewUser", isNew},
              {"m3Tournaments", Json::array()},
              {"isOpen", call.options.open},
              {"hasMail", bool(call.options.mail)}};
    call.player = player;
    call.TellNews(data);
    return data;
}

// A game that finds something at a private address wants to know whether that is its valley, before it says who it is:
// only that one has the digest of its key. Nobody who took the address in another network may pass the question on to
// here. In this one somebody could, so there is a second proof that is only good for the address that was asked.
Reply Prove(Call& call) {
    const std::string question = call.Text("question", 60);
    if (!call.IsNear() || question.size() < 16) throw Refused(Refused::Unfit, "whoever asks that is near");
    Json proofs = Json::array();
    for (const Row& key : call.sql("select hash from keys where player = $1", call.Id("uid")))
        for (const std::string& where : {std::string(), " at " + call.Here()})
            proofs.push_back(HashOf(key[0].Text() + " proves " + question + where));
    return proofs;
}

Reply Load(Call& call) {
    const Marks marks = MarksOf(call.sql, call.player);
    Reply reply(Json{{"id", call.player},
                     {"date", 0},
                     {"ts", call.now},
                     {"debug", marks.debug},
                     {"qa", marks.tester},
                     {"uss", marks.restored}});
    for (const Row& row : call.sql("select date, bytes from saves where player = $1", call.player)) {
        reply.data["date"] = row[0];
        // No game could read what a damaged disk has left of one. It would go on asking, and never send its own.
        if (const std::string& save = row[1].Text(); Packed(save).Whole().size() == save.size()) reply.state = save;
    }
    return reply;
}

// What others see of a player.
struct Seen {
    std::string typed = {}, name = {}; // as he typed it, or his game made it up; and as others may see it
    bool isTold = false;
    int64_t face, day, found;
};
Seen SeenOf(const Packed& save) {
    const auto number = [](const Packed& value) { return std::clamp<int64_t>(value.Int(), 0, INT32_MAX); };
    const Packed progress = save["Progress"];
    Seen seen{.isTold = save["IB"]["2"].Whole() == "\xc3",
              .face = progress["aid"].Int(),
              .day = number(save["QB"]["dg"]),
              .found = number(progress["rt"])};
    if (seen.face < -1 || seen.face > 100)
        seen.face = 0; // -1: his picture from the fence. Above 100 are the neighbours' own
    const Packed typed = save["IB"]["l"];
    Packed one = typed.At(0);
    for (size_t left = std::min<size_t>(typed.Size(), 100); left > 0; --left, one = one.Next())
        if (one["i"].Text() == "name") seen.typed = OneLine(one["v"].Text(), 20);
    seen.name = ShownName(seen.typed, {});
    return seen;
}

Reply Keep(Call& call) {
    const Packed body(call.Bytes());
    const std::string_view state = body["state"].Whole();
    if (body.Whole().size() != call.Bytes().size() || !Packed(state).IsMap())
        throw Refused(Refused::Unfit, "that isn't a save");
    Seen seen = SeenOf(Packed(state));
    const std::string language = OneLine(body["lang"].Text(), 10);

    // Only from here on others wait.
    const Row before = call.sql("select name, days from players where id = $1", call.player).at(0);
    if (seen.typed == before[0].Text()) seen.name = seen.typed; // others know that name already
    int64_t date = call.now, days = before[1].Int();
    if (!days && !call.HasRoom()) throw Refused(Refused::TooOften); // the game sends its save again later
    bool isNewDay = true;
    size_t size = 0; // of the last save
    for (const Row& row : call.sql("select date, length(bytes) from saves where player = $1", call.player)) {
        size = size_t(row[1].Int());
        isNewDay = row[0].Int() / Day < call.now / Day;
        // Below 1 it is damaged, and no game would ever name it.
        if (row[0].Int() > 0 && row[0].Int() != body["previous"].Int()) {
            // Unless it is this very save, whose answer was lost.
            if (call.sql("select date from saves where player = $1 and bytes = $2", call.player, Bytes{state}).empty())
                throw Refused(Refused::OtherSave);
            return Json{{"date", row[0]}, {"ts", call.now}};
        }
        date = std::max(date, row[0].Int() + 1);
    }
    const bool isTooLarge = days < DaysToBeKnown && state.size() > LargeForNewcomers && !call.HasRoom();
    if (state.size() > size && (isTooLarge || !call.MayLeave(state.size() - size))) throw Refused(Refused::TooOften);
    call.sql("insert into saves (player, date, bytes) values ($1, $2, $3) "
             "on conflict (player) do update set date = excluded.date, bytes = excluded.bytes",
             call.player, date, Bytes{state});
    days += isNewDay;
    // Whoever said hello over the fence has one name everywhere: the one that he has told last.
    for (const Row& fence : call.sql("select name from fence where player = $1 and here = 1", call.player)) {
        if (!seen.isTold || seen.name.empty())
            seen.name = fence[0].Text();
        else if (seen.name != fence[0].Text())
            call.sql("update fence set name = $2 where player = $1", call.player, seen.name);
    }
    call.sql("update players set name = $2, face = $3, day = $4, found = $5, language = $6, days = $7 where id = $1",
             call.player, seen.name, seen.face, seen.day, std::min(seen.found, MostFound + days * MostFoundADay),
             language, days);
    if (const std::string& former = before[0].Text(); !seen.name.empty() && former != seen.name)
        call.TellHost(former.empty() ? seen.name + " plays here" : former + " is " + seen.name + " now");
    return Json{{"date", date}, {"ts", call.now}};
}

Reply Check(Call& call) {
    const int64_t saved = call.sql("select date from saves where player = $1", call.player).Int();
    Json data{{"ts", call.now}, {"saved", saved}, {"requests", 0}, {"gifts", 0}, {"m3Tournaments", Json::array()}};
    call.TellNews(data);
    return data;
}

} // namespace

void AddPlayers(Calls& calls) {
    calls.Changes("link.login_v2", LogIn, {.anybody = true});
    calls.Reads("link.prove", Prove, {.anybody = true, .isSigned = false});
    calls.Reads("state.load", Load);
    calls.Changes("state.save", Keep, {.largest = 2 << 20});
    calls.Reads("state.check_v2", Check);
}

} // namespace server
