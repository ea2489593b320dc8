/*
 * Parcels and friendships live in two tables, and AddPost ties the handlers that read and write
 * them to the names of calls. Neighbours from the story have no rows as friends: they follow from
 * the player's day each time, and so do their gifts, which come from Luck. Such a gift must become
 * a row, which All sees to, before it can be listed or accepted. A parcel that was taken stays as
 * a row until its time is up, and several checks count on that. The handlers that add friends or
 * mark them as seen end in Friends, so their answer is the new list.
 */
#include "server/calls.h"
#include "server/villagers.h"

#include <algorithm>
#include <cstdlib>

// What players send each other, and who is whose friend. Finch keeps a parcel for thirty days; after that it goes.
namespace server {
namespace {

// In Unix milliseconds, so that a moment divided by Day is the number of its day in UTC.
constexpr int64_t Hour = 3'600'000, Day = 24 * Hour, KeptFor = 30 * Day;
constexpr int64_t Energy = 28; // the kind of a product, as the games number them

// With each chapter of the story the neighbour whom it was about becomes a friend.
struct Neighbour {
    int64_t villager, day; // from which day on
};
// On day 10 these are the villagers 1, 4 and 2. Friends uses what FindVillager returns for each of
// them without a check, so every id here must be a villager's.
constexpr Neighbour neighbours[] = {{1, 3}, {4, 6}, {2, 9}, {5, 12}, {3, 15}, {7, 18}};

std::vector<int64_t> NeighboursOf(Call& call, int64_t player) {
    const int64_t day = call.sql("select day from players where id = $1", player).Int();
    std::vector<int64_t> friends;
    for (const Neighbour& one : neighbours)
        if (day >= one.day) friends.push_back(one.villager);
    return friends;
}

// ---- Parcels

struct Parcel {
    int64_t sender, date;
};

// What neighbours have sent in the last days and isn't written down yet: a little energy, every two or three days.
std::vector<Parcel> NewFromNeighbours(Call& call) {
    // Looks at today and the two days before, so somebody who was away for a week finds at most
    // three gifts from each neighbour. That span must stay shorter than KeptFor: once its row is
    // deleted, a gift within the span would come a second time.
    std::vector<Parcel> parcels;
    for (const int64_t villager : NeighboursOf(call, call.player))
        for (int64_t day = call.now / Day - 2; day <= call.now / Day; ++day) {
            // Goes on with about two days in five. The last reason, 7 here and 8 below, keeps the
            // two draws of a day apart.
            if (Luck(call.Seed(), {villager, call.player, day, 7}) > 0.4) continue;
            // Between 7:00 and 19:00 UTC: a luck of 0.5 gives 13:00. It comes out the same at
            // every call, so the query below can know a gift by its exact date.
            const int64_t date = day * Day + 7 * Hour + int64_t(12 * Hour * Luck(call.Seed(), {villager, call.player, day, 8}));
            if (date <= call.now &&
                call.sql("select date from parcels where receiver = $1 and sender = $2 and date = $3", call.player, villager, date).empty())
                parcels.push_back({villager, date});
        }
    return parcels;
}

// The date is the caller's, since a gift from a neighbour must keep the moment that
// NewFromNeighbours worked out and will look for again.
void Put(Call& call, int64_t receiver, int64_t sender, int64_t kind, int64_t amount, bool asks, const std::string& letter,
         int64_t date) {
    call.sql("insert into parcels (id, receiver, sender, kind, amount, asks, letter, date, taken) "
             "values ($1, $2, $3, $4, $5, $6, $7, $8, 0)",
             call.Random(1, INT32_MAX), receiver, sender, kind, amount, int(asks), letter, date);
}

// Without asks both kinds are listed, with true only the questions and with false only the gifts.
Json ParcelsOf(Call& call, std::optional<bool> asks = {}) {
    Json parcels = Json::array();
    for (const Row& row : call.sql("select sender, kind, amount, asks, letter, date from parcels "
                                   "where receiver = $1 and taken = 0 order by date, id limit 100",
                                   call.player)) {
        if (asks && *asks != (row[3].Int() != 0)) continue;
        const int64_t sender = row[0].Int();
        const Villager* villager = FindVillager(sender);
        Json parcel{{"user", sender},     {"fbid", ""},        {"message", row[4]}, {"typeId", row[1]},
                    {"amount", row[2]}, {"isReq", row[3].Int() != 0}, {"date", row[5]}};
        // A villager's name and face come from the code, a player's from his row as it is now, not
        // as it was when he sent the parcel.
        if (villager) parcel["name"] = villager->name, parcel["aid"] = villager->face;
        for (const Row& who : call.sql("select name, face from players where id = $1", sender))
            parcel["name"] = who[0], parcel["aid"] = who[1];
        parcels.push_back(std::move(parcel));
    }
    return parcels;
}

Reply All(Call& call) {
    // Written down first, so that the list below has them. Accept, too, finds only what has a row.
    for (const Parcel& parcel : NewFromNeighbours(call)) Put(call, call.player, parcel.sender, Energy, 1, false, "", parcel.date);
    // Taken or not, a parcel goes only by its age. Until then the taken ones keep a neighbour's
    // gift from coming again and count for the daily limit in Send.
    call.sql("delete from parcels where receiver = $1 and date < $2", call.player, call.now - KeptFor);
    return ParcelsOf(call);
}

// Writes nothing, so a neighbour's new gift shows up here only after All has run.
Reply List(Call& call) { return ParcelsOf(call, call.Flag("requests")); }

// One gift and one question a day from one player to another, each of one thing.
Reply Send(Call& call) {
    const bool asks = call.Flag("requests");
    const std::string letter = call.Text("message", 500);
    const int64_t kind = call.Id("typeId"), amount = call.Int("amount", 0, 10);
    if (letter.empty() && !amount) throw Refused(Refused::Unfit, "there is nothing in that parcel");
    for (const std::string& to : call.Texts("to", 20)) {
        // A text that is no number becomes 0, which is no player's id, and is passed over like any
        // unknown receiver. The answer is true all the same.
        const int64_t receiver = std::atoll(to.c_str());
        if (receiver == call.player || call.sql("select id from players where id = $1", receiver).empty()) continue;
        // A day is the last 24 hours, not a date. Gifts and questions count apart, so one of each
        // may go to the same player.
        const bool hasSent = !call.sql("select id from parcels where receiver = $1 and sender = $2 and asks = $3 and date > $4",
                                       receiver, call.player, int(asks), call.now - Day)
                                  .empty();
        if (!hasSent) Put(call, receiver, call.player, kind, amount, asks, letter, call.now);
    }
    return Json(true);
}

// The oldest of that kind from each. Asked again, it is one that was taken a moment ago.
Reply Accept(Call& call) {
    const int64_t kind = call.Id("typeId");
    const std::string letter = call.Text("message", 500);
    for (const std::string& from : call.Texts("from", 20)) {
        // The letter must match exactly, too. The order is that of the list, so of several alike
        // the first one shown is taken.
        const int64_t id = call.sql("select id from parcels where receiver = $1 and sender = $2 and kind = $3 and asks = $4 and "
                                    "letter = $5 and taken = 0 order by date, id limit 1",
                                    call.player, std::atoll(from.c_str()), kind, int(call.Flag("requests")), letter)
                               .Int();
        // Marked instead of deleted, for the checks that count taken parcels. Put gives out ids
        // from 1 up, so an id of 0 changes no row.
        call.sql("update parcels set taken = 1 where id = $1", id);
    }
    return Json(true);
}

// ---- Friends

Reply Friends(Call& call) {
    Json fresh = Json::array(), friends = Json::array();
    const auto add = [&](int64_t id, const std::string& name, int64_t face) {
        friends.push_back({{"id", id}, {"fbid", ""}, {"name", name}, {"aid", std::to_string(face)}});
    };
    // Neighbours are listed first and never among newIds, for they have no row that could say
    // whether they were seen.
    for (const int64_t id : NeighboursOf(call, call.player)) add(id, FindVillager(id)->name, FindVillager(id)->face);
    for (const Row& row : call.sql("select players.id, players.name, players.face, friends.seen from friends "
                                   "join players on players.id = friends.friend where friends.player = $1 "
                                   "order by players.id limit 500",
                                   call.player)) {
        add(row[0].Int(), row[1].Text(), row[2].Int());
        if (!row[3].Int()) fresh.push_back(row[0]);
    }
    return Json{{"newIds", fresh}, {"friends", friends}};
}

// A friendship is two rows, one for each side, so that everybody's list is found under his own id.
// Both begin unseen, and nobody has to agree. Befriending again leaves the rows as they are, so an
// old friend doesn't become new again.
void Befriend(Call& call, int64_t other) {
    if (other == call.player || call.sql("select id from players where id = $1", other).empty()) return;
    for (const auto& [one, two] : {std::pair(call.player, other), std::pair(other, call.player)})
        call.sql("insert into friends (player, friend, seen) values ($1, $2, 0) on conflict do nothing", one, two);
}

Reply ConnectTo(Call& call) {
    Befriend(call, call.Id("friendsId"));
    return Friends(call);
}

// A login leads through its linked account to that account's player. One that leads to nobody is
// passed over by Befriend, and the rest still count.
Reply ConnectByLogins(Call& call) {
    for (const std::string& login : call.Texts("friend_ids", 60))
        Befriend(call, call.sql("select players.id from links join players on players.account = links.account "
                                "where links.iid = $1 order by players.id limit 1",
                                login)
                           .Int());
    return Friends(call);
}

// Marks only the caller's own row: for the other side the friendship stays new until he has seen
// it himself.
Reply Seen(Call& call) {
    for (const int64_t id : call.Ids("ids"))
        call.sql("update friends set seen = 1 where player = $1 and friend = $2", call.player, id);
    return Friends(call);
}

// Only one's own friendships, whoever else is named.
Reply RemoveAll(Call& call) {
    // Both rows of each friendship go, so the caller vanishes from the others' lists, too.
    // Neighbours stay, as they come from the day of the story.
    call.sql("delete from friends where player = $1 or friend = $1", call.player);
    return Json("removed");
}

} // namespace

void AddPost(Calls& calls) {
    calls.Changes("gifts_v2.all", All);
    calls.Reads("gifts_v2.list", List);
    calls.Changes("gifts_v2.send", Send);
    calls.Changes("gifts_v2.accept", Accept);
    calls.Reads("ifriends.list", Friends);
    calls.Changes("ifriends.connect", ConnectTo);
    calls.Reads("ifriends.connect_by_ip", Friends); // nobody is known by his address here
    calls.Changes("ifriends.connect_by_fbids", ConnectByLogins);
    calls.Changes("ifriends.accept", Seen);
    calls.Changes("ifriends.debug.remove_all_friends", RemoveAll);
    const auto waiting = [](Call& call, bool asks) {
        return call.sql("select count(*) from parcels where receiver = $1 and taken = 0 and asks = $2", call.player, int(asks)).Int();
    };
    calls.AddNews("requests", [waiting](Call& call) { return Json(waiting(call, true)); });
    // Counts what All would write down as well, so that the game hears of a neighbour's gift
    // before it has a row. NewFromNeighbours leaves out those that have one, so none counts twice.
    calls.AddNews("gifts", [waiting](Call& call) {
        return Json(waiting(call, false) + int64_t(NewFromNeighbours(call).size()));
    });
}

} // namespace server
