#include "server/accounts.h"
#include "server/calls.h"
#include "server/save_bytes.h"
#include "server/words.h"

#include <algorithm>

namespace server {
namespace {

constexpr int64_t LeastPlayer = 1000; // villagers have the ids below

int64_t PlayerWith(Sql& sql, const std::string& token) {
    return token.empty() ? 0 : sql("select player from keys where hash = $1", HashOf(token)).Int();
}

bool IsRegistered(Sql& sql, int64_t account) {
    return sql("select registered from accounts where id = $1", account).Int() != 0;
}

void Give(Sql& sql, int64_t player, int64_t account) {
    sql("update players set account = 0 where account = $1", account);
    sql("update players set account = $2 where id = $1", player, account);
}

// Whose garden it is that somebody comes back to. The account decides, and without one the key that the game has kept.
Reply LogIn(Call& call) {
    const std::string token = call.Text("token", 100);
    const int64_t formerId = call.Id("uid");
    const Account account = AccountOf(call.sql, call.Text("quillon", 200));
    const int64_t known = PlayerWith(call.sql, token);
    const auto accountOf = [&](int64_t player) {
        return call.sql("select account from players where id = $1", player).Int();
    };

    int64_t player = account.id ? call.sql("select id from players where account = $1", account.id).Int() : 0;
    std::string reason;
    bool isNew = false;
    if (player) {
        // Another garden than the one on the device, which the game then takes without asking.
        if (known && known != player) reason = "k2id";
    } else if (known && (!account.id || !IsRegistered(call.sql, accountOf(known)) ||
                         (!account.isRegistered && !account.fromSignOut))) {
        player = known; // the last case: a game that lost its account comes back as a new guest
    } else {
        // If only this valley has lost what it knew, the device still has the garden: it must not begin a new one.
        const bool wasHere = !token.empty() && !known;
        const bool isFree =
            formerId >= LeastPlayer && call.sql("select id from players where id = $1", formerId).empty();
        player = wasHere && isFree ? formerId : call.Random(LeastPlayer, INT32_MAX);
        call.sql("insert into players (id, account, name, face, day, found, language, seen) "
                 "values ($1, 0, '', 0, 0, 0, '', $2)",
                 player, call.now);
        isNew = !wasHere;
        if (!wasHere) reason = known ? "k2id" : "new";
    }
    if (account.id && accountOf(player) != account.id) Give(call.sql, player, account.id);

    // The game keeps its token as long as it keeps its id; a new one makes it take both.
    std::string key = token;
    if (known != player && (token.empty() || known || formerId != player)) {
        key = call.NewToken();
        if (reason.empty()) reason = "token";
    }
    if (known != player) call.sql("insert into keys (hash, player) values ($1, $2)", HashOf(key), player);

    Json data{{"id", player},        {"token", key},  {"reason", reason},   {"session", call.SessionOf(player)},
              {"ab", Json::array()}, {"abStr", "{}"}, {"isNewUser", isNew}, {"m3Tournaments", Json::array()}};
    call.player = player;
    call.TellNews(data);
    return data;
}

Reply Load(Call& call) {
    Reply reply(
        Json{{"id", call.player}, {"date", 0}, {"ts", call.now}, {"debug", false}, {"qa", false}, {"uss", false}});
    for (const Row& row : call.sql("select date, bytes from saves where player = $1", call.player)) {
        reply.data["date"] = row[0];
        reply.state = row[1].Text();
    }
    return reply;
}

// What others see of a player.
struct Seen {
    std::string name;
    int64_t face, day, found;
};
Seen SeenOf(const Packed& save) {
    const auto number = [](const Packed& value) { return std::clamp<int64_t>(value.Int(), 0, INT32_MAX); };
    const Packed progress = save["Progress"];
    Seen seen{{}, number(progress["aid"]), number(save["QB"]["dg"]), number(progress["rt"])};
    if (seen.face > 100) seen.face = 0; // the neighbours' own
    const Packed typed = save["IB"]["l"];
    for (size_t i = 0; i < std::min<size_t>(typed.Size(), 100); ++i)
        if (typed.At(i)["i"].Text() == "name") seen.name = ShownName(typed.At(i)["v"].Text());
    return seen;
}

Reply Keep(Call& call) {
    const Packed body(call.Bytes());
    const std::string_view state = body["state"].Whole();
    if (body.Whole().size() != call.Bytes().size() || !Packed(state).IsMap())
        throw Refused(Refused::Unfit, "that isn't a save");
    const Seen seen = SeenOf(Packed(state));
    const std::string language = OneLine(body["lang"].Text(), 10);

    // Only from here on others wait.
    int64_t date = call.now;
    for (const Row& row : call.sql("select date from saves where player = $1", call.player)) {
        if (row[0].Int() != body["previous"].Int()) {
            // Unless it is this very save, whose answer was lost.
            if (call.sql("select date from saves where player = $1 and bytes = $2", call.player, Bytes{state}).empty())
                throw Refused(Refused::OtherSave);
            return Json{{"date", row[0]}};
        }
        date = std::max(date, row[0].Int() + 1);
    }
    call.sql("insert into saves (player, date, bytes) values ($1, $2, $3) "
             "on conflict (player) do update set date = excluded.date, bytes = excluded.bytes",
             call.player, date, Bytes{state});
    call.sql("update players set name = $2, face = $3, day = $4, found = $5, language = $6 where id = $1", call.player,
             seen.name, seen.face, seen.day, seen.found, language);
    return Json{{"date", date}};
}

Reply Check(Call& call) {
    Json data{{"ts", call.now}, {"requests", 0}, {"gifts", 0}, {"m3Tournaments", Json::array()}};
    call.TellNews(data);
    return data;
}

} // namespace

void AddPlayers(Calls& calls) {
    calls.Changes("link.login_v2", LogIn, {.anybody = true});
    calls.Reads("state.load", Load);
    calls.Changes("state.save", Keep, {.largest = 2 << 20});
    calls.Reads("state.check_v2", Check);
}

} // namespace server
