/*
 * Takes in what players find during the weekly event, ranks them in their groups and remembers
 * whose rewards were taken. Events aren't stored anywhere: their numbers and times follow from the
 * clock, by EventAt, EndOf and Runs. Insert keeps one row for each player and event, which League
 * reads as a ranking and Rewards and SetRewards use once the event is over. Names lie in a table
 * of their own, so that a player can have one before his first finds.
 */
#include "server/calls/calls.h"
#include "server/words.h"

#include <algorithm>
#include <cstdlib>
#include <openssl/evp.h>

// The speed league of the older game: for a week one finds as much as one can in a few rooms. Whoever plays stands in a
// group of twenty; the places that are left are for the game to fill. What is over stays over, whatever a device's
// clock says.
namespace server {
namespace {

constexpr int64_t Hour = 3'600'000, Day = 24 * Hour, Week = 7 * Day;
constexpr int64_t FirstWeek = 1'704'672'000'000;                 // a Monday at midnight
// From Monday at 6:00 to Sunday at 18:00, counted from the week's Monday at midnight.
constexpr int64_t Begins = 6 * Hour, Ends = 6 * Day + 18 * Hour; // in a week
constexpr int64_t GroupSize = 20, KeptFor = 60 * Day;
constexpr size_t MostRooms = 20, MostLetters = 40;
constexpr int64_t MostItems = 1000; // in one play

// Events count from 1: eight days after FirstWeek it is event 2. The number changes at midnight on
// Monday, some hours before the new event begins.
int64_t EventAt(int64_t now) { return (now - FirstWeek) / Week + 1; }
int64_t EndOf(int64_t event) { return FirstWeek + (event - 1) * Week + Ends; }
bool Runs(int64_t event, int64_t now) {
    // EndOf(event) - Ends is the event's Monday at midnight. From Sunday evening to Monday morning
    // nothing runs, though EventAt still gives a number.
    return event == EventAt(now) && now >= EndOf(event) - Ends + Begins && now < EndOf(event);
}

std::string FromBase64(const std::string& text) {
    std::string bytes(text.size(), '\0');
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    if (size < 0) throw Refused(Refused::Unfit, "that is no Base64");
    // Four characters are decoded to three bytes, and padding counts as zero bytes among them.
    // "QQ==" gives 3, of which the two signs at its end are taken off again, and one byte stays.
    // The smaller of 2 and the size keeps this inside a very short text.
    const auto padding =
        size_t(std::count(text.end() - std::min<ptrdiff_t>(2, ptrdiff_t(text.size())), text.end(), '='));
    bytes.resize(size_t(size) - padding);
    return bytes;
}

// ---- Finds, by room

using Finds = std::map<int, int64_t>;

Finds ReadFinds(const Json& rooms) {
    if (!rooms.is_object() || rooms.size() > MostRooms) throw Refused(Refused::Unfit, "these aren't at most 20 rooms");
    Finds finds;
    for (const auto& [room, items] : rooms.items()) {
        // What doesn't begin with a number becomes 0 and is refused below, as is a count that is
        // no whole number, by way of -1.
        const int id = std::atoi(room.c_str());
        const auto count = items.is_number_integer() ? items.get<int64_t>() : -1;
        if (id < 1 || count < 0 || count > MostItems) throw Refused(Refused::Unfit, "nobody finds that in a room");
        finds[id] = count;
    }
    return finds;
}

Json RoomsOf(const Finds& finds) {
    Json rooms = Json::object();
    for (const auto& [room, items] : finds) rooms[std::to_string(room)] = items;
    return rooms;
}

// ---- Methods

Reply Progress(Call& call) {
    Json events = Json::array();
    // "ext" is how many seconds are left. Between two events the list is empty.
    if (const int64_t event = EventAt(call.now); Runs(event, call.now))
        events.push_back({{"id", event}, {"ext", (EndOf(event) - call.now) / 1000}});
    return Json{{"r", events}};
}

// Keeps the best of each room, so it may come twice and in any order.
Reply Insert(Call& call) {
    const int64_t event = call.Int("eid", 1, INT32_MAX);
    if (!Runs(event, call.now)) throw Refused(Refused::Unfit, "that event doesn't run");
    Finds finds = ReadFinds(call.Body().value("rmp", Json::object()));
    const Rows before = call.sql("select rooms from league where player = $1 and event = $2", call.player, event);
    if (before.empty()) {
        // Held while the places are counted and one is taken: otherwise two newcomers could both
        // see 19 in a group and make it 21. Those who have a row already keep their group and
        // needn't wait.
        call.Lock("league", event);
        // Only the newest group is filled. The first newcomer finds none, which counts as 0 and
        // becomes group 1; whoever finds 20 in the newest opens the next.
        int64_t crowd = call.sql("select max(crowd) from league where event = $1", event).Int();
        if (!crowd ||
            call.sql("select count(*) from league where event = $1 and crowd = $2", event, crowd).Int() >= GroupSize)
            ++crowd;
        call.sql("insert into league (player, event, crowd, items, rooms, taken) values ($1, $2, $3, 0, '{}', 0)",
                 call.player, event, crowd);
        // Only at a player's first finds in an event, so old rows go without a task of their own.
        call.sql("delete from league where player = $1 and event < $2", call.player, EventAt(call.now - KeptFor));
    } else {
        // With 40 in room 3 and 10 in room 5 so far, finds of 25 in room 3 and 8 in room 7 make
        // 40, 10 and 8. A room that is new has 0 before the comparison.
        for (const auto& [room, items] : ReadFinds(Json::parse(before.Text())))
            finds[room] = std::max(finds[room], items);
        // Each side alone has at most 20 rooms, but together they may have more.
        if (finds.size() > MostRooms) throw Refused(Refused::Unfit, "an event has at most 20 rooms");
    }
    int64_t sum = 0;
    for (const auto& [room, items] : finds) sum += items;
    // The new row was made with no items, so both ways end here. The sum is stored beside the
    // rooms so that the database can sort by it.
    call.sql("update league set items = $3, rooms = $4 where player = $1 and event = $2", call.player, event, sum,
             RoomsOf(finds).dump());
    return Json();
}

// "get17": the caller's group, or he alone before his first finds.
Reply League(Call& call) {
    const std::string word = "get";
    // Anything that doesn't begin with "get", or has no number after it, becomes 0 and is refused.
    const int64_t event = call.rest.starts_with(word) ? std::atoi(call.rest.c_str() + word.size()) : 0;
    if (event < 1) throw Refused(Refused::Unfit, "there is no such event");
    const Rows mine = call.sql("select crowd from league where player = $1 and event = $2", call.player, event);
    // Groups count from 1, so 0 finds nobody below, and the caller is added alone.
    const int64_t crowd = mine.empty() ? 0 : mine.Int();
    Json players = Json::array();
    const auto add = [&](int64_t who, const std::string& name, int64_t items, const std::string& rooms) {
        // The position is the place in the list, so the query's order makes the ranking. Equal
        // finds still get different positions, the lower player number first.
        players.push_back({{"fid", std::to_string(who)},
                           {"n", ToBase64(name)},
                           {"pos", players.size() + 1},
                           {"tck", items},
                           {"rmp", Json::parse(rooms)},
                           {"pt", 0},
                           {"me", who == call.player}});
    };
    for (const Row& row :
         call.sql("select league.player, coalesce(league_names.name, ''), league.items, league.rooms from league "
                  "left join league_names on league_names.player = league.player "
                  "where league.event = $1 and league.crowd = $2 order by league.items desc, league.player",
                  event, crowd))
        add(row[0].Int(), row[1].Text(), row[2].Int(), row[3].Text());
    if (mine.empty())
        add(call.player, call.sql("select name from league_names where player = $1", call.player).Text(), 0, "{}");
    return Json{{"r", {{"tp", 0}, {"gid", crowd}, {"plr", players}}}};
}

// Of those that are over and in which the caller has found something.
Reply Rewards(Call& call) {
    Json rewards = Json::object();
    for (const Row& row :
         call.sql("select event, taken from league where player = $1 and items > 0 order by event", call.player))
        if (EndOf(row[0].Int()) <= call.now) rewards[std::to_string(row[0].Int())] = row[1].Int() != 0;
    return Json{{"r", rewards}};
}

Reply SetRewards(Call& call) {
    const Json rewards = call.Body().value("sprwd", Json::object());
    if (!rewards.is_object() || rewards.size() > 100) throw Refused(Refused::Unfit, "these aren't at most 100 events");
    // Only a plain true counts, and false takes nothing back. Events that aren't over are passed
    // over without an error, and one in which the player has no row changes nothing.
    for (const auto& [event, isTaken] : rewards.items())
        if (const int64_t id = std::atoi(event.c_str()); isTaken == true && EndOf(id) <= call.now)
            call.sql("update league set taken = 1 where player = $1 and event = $2", call.player, id);
    return Json();
}

Reply SetName(Call& call) {
    const std::string former = call.sql("select name from league_names where player = $1", call.player).Text();
    // 320 characters of Base64 hold 240 bytes, which is six for each of the 40 letters.
    const std::string name = ShownName(FromBase64(call.Text("n", 4 * MostLetters * 2)), former, MostLetters);
    call.sql("insert into league_names (player, name) values ($1, $2) "
             "on conflict (player) do update set name = excluded.name",
             call.player, name);
    return Json();
}

} // namespace

void AddLeague(Calls& calls) {
    calls.Reads("v2/spevent/progress/get", Progress);
    calls.Changes("v2/spevent/progress/insert", Insert);
    // Ends with a slash: what follows it, such as "get17", reaches League as call.rest.
    calls.Reads("v2/spevent/league/", League);
    calls.Reads("v2/spevent/rewards/get", Rewards);
    calls.Changes("v2/spevent/rewards/set", SetRewards);
    calls.Changes("v2/spevent/name/set", SetName);
}

} // namespace server
