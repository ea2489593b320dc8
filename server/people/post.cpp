#include "server/people/post.h"
#include "server/languages.h"
#include "server/people/villagers.h"
#include "server/words.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <set>

// What players send each other, and who is whose friend. Finch keeps a parcel for thirty days; after that it goes.
namespace server {
namespace {

constexpr int64_t Hour = 3'600'000, Day = 24 * Hour, KeptFor = 30 * Day;
constexpr int64_t Energy = 28; // the kind of a product, as the games number them; a letter has none
constexpr int64_t Handful = 5; // of it, at most, in one parcel
constexpr int64_t LeastPlayer = 1000;

// With each chapter of the story the neighbour whom it was about becomes a friend.
struct Neighbour {
    int64_t villager, day; // a friend from that day of the story on
};
constexpr Neighbour neighbours[] = {{1, 3}, {4, 6}, {2, 9}, {5, 12}, {3, 15}, {7, 18}};

// Those who are friends already, and whether that was seen.
std::map<int64_t, bool> NeighboursOf(Call& call) {
    std::map<int64_t, bool> friends;
    for (const Row& row :
         call.sql("select friend, seen from friends where player = $1 and friend < $2", call.player, LeastPlayer))
        if (FindVillager(row[0].Int())) friends[row[0].Int()] = row[1].Int() != 0; // a damaged number is nobody's
    return friends;
}

// Those who will be as soon as somebody looks.
std::vector<int64_t> NewNeighbours(Call& call, const std::map<int64_t, bool>& known) {
    const int64_t day = call.sql("select day from players where id = $1", call.player).Int();
    std::vector<int64_t> fresh;
    for (const Neighbour& one : neighbours)
        if (day >= one.day && !known.contains(one.villager)) fresh.push_back(one.villager);
    return fresh;
}

// ---- Parcels

struct Parcel {
    int64_t sender, date;
    bool asks; // for a little energy; else he sends some
};

// What neighbours have sent in the last days and isn't written down yet: something every two or three days.
std::vector<Parcel> NewFromNeighbours(Call& call, const std::map<int64_t, bool>& friends) {
    const int64_t today = call.now / Day, first = today - 2;
    std::set<std::pair<int64_t, int64_t>> written;
    for (const Row& row :
         call.sql("select sender, date from parcels where receiver = $1 and sender < $2 and date >= $3", call.player,
                  LeastPlayer, first * Day))
        written.emplace(row[0].Int(), row[1].Int());
    std::vector<Parcel> parcels;
    for (const auto& [villager, seen] : friends)
        for (int64_t day = first; day <= today; ++day) {
            const auto luck = [&, villager = villager](int64_t what) {
                return Luck(call.Seed(), {villager, call.player, day, what});
            };
            if (luck(7) > 0.4) continue;
            const int64_t date = day * Day + 7 * Hour + int64_t(12 * Hour * luck(8));
            if (date <= call.now && !written.contains({villager, date}))
                parcels.push_back({villager, date, luck(9) < 0.25});
        }
    return parcels;
}

void Put(Call& call, int64_t receiver, int64_t sender, int64_t kind, int64_t amount, bool asks,
         const std::string& letter, int64_t date) {
    call.sql("insert into parcels (id, receiver, sender, kind, amount, asks, letter, date, taken) "
             "values ($1, $2, $3, $4, $5, $6, $7, $8, 0)",
             call.Random(1, INT32_MAX), receiver, sender, kind, amount, int(asks), letter, date);
}

constexpr int64_t MostOfAKind = 100; // of gifts, questions and letters: none of them hides the others

Json ParcelsOf(Call& call, std::optional<bool> asks = {}) {
    Json parcels = Json::array();
    // What there is to take lies on top, where one sees it fly when all is taken; then letters to read, the newest
    // first.
    for (const Row& row :
         call.sql("select sender, kind, amount, asks, letter, date from (select sender, kind, amount, asks, letter, "
                  "date, row_number() over (partition by kind, asks order by case when kind = 0 then -date else date "
                  "end, id) as place from parcels where receiver = $1 and taken = 0 and date <= $2) as those "
                  "where place <= $3 order by kind desc, asks, place",
                  call.player, call.now, MostOfAKind)) {
        if (asks && *asks != (row[3].Int() != 0)) continue;
        const int64_t sender = row[0].Int();
        const Villager* villager = FindVillager(sender);
        Json parcel{{"user", sender},   {"fbid", ""},       {"message", row[4]},
                    {"typeId", row[1]}, {"amount", row[2]}, {"isReq", row[3].Int() != 0},
                    {"date", row[5]}};
        if (villager) {
            parcel["name"] = villager->NameIn(LanguageOf(call));
            parcel["aid"] = villager->face;
        }
        for (const Row& who :
             call.sql("select players.name, face, coalesce(fence.id, '') from players left join fence on "
                      "fence.player = players.id and fence.here = 1 where players.id = $1",
                      sender)) {
            parcel["name"] = who[0];
            parcel["aid"] = who[1];
            parcel["fbid"] = who[2];
        }
        parcels.push_back(std::move(parcel));
    }
    return parcels;
}

// Whom the player has got to know is a friend from now on, and writes a line. The game has the words.
void MeetNeighbours(Call& call) {
    for (const int64_t villager : NewNeighbours(call, NeighboursOf(call))) {
        call.sql("insert into friends (player, friend, seen) values ($1, $2, 0) on conflict do nothing", call.player,
                 villager);
        const Json letter{
            {"text", "Facebook&Neighbour." + std::to_string(villager)}, {"args", Json::array()}, {"isLetter", false}};
        Put(call, call.player, villager, 0, 0, false, letter.dump(), call.now);
    }
}

Reply All(Call& call) {
    MeetNeighbours(call);
    for (const Parcel& parcel : NewFromNeighbours(call, NeighboursOf(call)))
        Put(call, call.player, parcel.sender, Energy, Handful, parcel.asks, "", parcel.date);
    call.sql("delete from parcels where receiver = $1 and date < $2", call.player, call.now - KeptFor);
    return ParcelsOf(call);
}

Reply List(Call& call) { return ParcelsOf(call, call.Flag("requests")); }

// What is read in a letter: its words may be written as signs, or lie in a record.
std::string WordsIn(const Json& letter) {
    if (letter.is_string()) return letter.get<std::string>();
    std::string words;
    if (letter.is_structured())
        for (const Json& part : letter) words += WordsIn(part) + " ";
    return words;
}
bool IsRude(const std::string& letter) {
    const Json record = Json::parse(letter, nullptr, false);
    return HasBadWord(letter) || (record.is_structured() && HasBadWord(WordsIn(record)));
}

bool AreFriends(Call& call, int64_t one, int64_t other) {
    return !call.sql("select friend from friends where player = $1 and friend = $2", one, other).empty();
}

// Each friend brings a heart, once: who comes back isn't new.
void Befriend(Call& call, int64_t other, bool isInvited, bool isBack = false) {
    if (other == call.player || call.sql("select id from players where id = $1", other).empty()) return;
    for (const auto& [one, two] : {std::pair(call.player, other), std::pair(other, call.player)})
        call.sql("insert into friends (player, friend, seen, invited) values ($1, $2, $3, $4) "
                 "on conflict (player, friend) do update set invited = 1 where excluded.invited = 1",
                 one, two, int(isBack), int(isInvited));
}

bool HasParted(Call& call, int64_t player, int64_t from) {
    return !call.sql("select player from parted where player = $1 and friend = $2", player, from).empty();
}

// Two who are both found at the fence become friends, unless one of them has ended that before.
bool MeetAtFence(Call& call, int64_t other) {
    if (other < LeastPlayer) return false; // nobody's garden
    const int64_t found =
        call.sql("select count(distinct player) from fence where player in ($1, $2) and here = 1 and found = 1",
                 call.player, other)
            .Int();
    const bool meet = found == 2 && !HasParted(call, other, call.player) && !HasParted(call, call.player, other);
    if (meet) Befriend(call, other, false);
    return meet;
}

// On each date one gift, one question and one letter from one friend to another, at whatever hour. A letter takes the
// place of that date's, and a question that of all which weren't answered. Whatever a game says, nothing but a little
// energy travels. It hears when none of that did: he would wait for something.
Reply Send(Call& call) {
    const bool asks = call.Flag("requests");
    const std::string letter = call.Text("message", 500);
    const int64_t kind = letter.empty() ? Energy : 0, amount = call.Int("amount", 0, Handful);
    if (call.Id("typeId") != kind || letter.empty() == !amount || IsRude(letter))
        throw Refused(Refused::Unfit, "no parcel holds that");
    if (call.HasComeBefore()) return Json(true); // only the answer was lost
    const std::map<int64_t, bool> neighbours = NeighboursOf(call);
    const int64_t today = call.now / Day * Day;
    bool travels = !letter.empty();
    for (const std::string& to : call.Texts("to", 20)) {
        const int64_t receiver = std::atoll(to.c_str());
        const bool isNeighbour = neighbours.contains(receiver);
        if (!isNeighbour && !AreFriends(call, receiver, call.player) && !MeetAtFence(call, receiver)) continue;
        if (!letter.empty())
            call.sql("delete from parcels where receiver = $1 and sender = $2 and kind = 0 and date >= $3", receiver,
                     call.player, today);
        const bool hasSent = !call.sql("select id from parcels where receiver = $1 and sender = $2 and asks = $3 and "
                                       // A clock that was ahead may have dated some later.
                                       "kind = $4 and date >= $5 and date <= $6",
                                       receiver, call.player, int(asks), kind, today, call.now)
                                  .empty();
        if (hasSent) continue;
        if (asks && letter.empty())
            call.sql("delete from parcels where receiver = $1 and sender = $2 and kind = $3 and asks = 1 and taken = 0",
                     receiver, call.player, kind);
        if (isNeighbour) // nobody empties a neighbour's counter
            call.sql("delete from parcels where receiver = $1 and sender = $2 and date < $3", receiver, call.player,
                     today);
        Put(call, receiver, call.player, kind, amount, asks, letter, call.now);
        travels = true;
        if (isNeighbour && asks && letter.empty()) // neighbours help out within the hour
            Put(call, call.player, receiver, Energy, Handful, false, "", call.now + call.Random(2, 50) * Hour / 60);
    }
    if (!travels) throw Refused(Refused::TakenBefore);
    return Json(true);
}

// The oldest of that kind from each. Asked again, it is one that was taken a moment ago.
Reply Accept(Call& call) {
    const int64_t kind = call.Id("typeId");
    const std::string letter = call.Text("message", 500);
    if (call.HasComeBefore()) return Json(true); // else a call that is repeated would take the next parcel, too
    for (const std::string& from : call.Texts("from", 20)) {
        const int64_t id =
            call.sql("select id from parcels where receiver = $1 and sender = $2 and kind = $3 and asks = $4 and "
                     "letter = $5 and taken = 0 and date <= $6 order by date, id limit 1",
                     call.player, std::atoll(from.c_str()), kind, int(call.Flag("requests")), letter, call.now)
                .Int();
        call.sql("update parcels set taken = 1 where id = $1", id);
    }
    return Json(true);
}

// ---- Friends

// Players stand before villagers, and who is new before all others.
Reply Friends(Call& call) {
    MeetNeighbours(call);
    Json fresh = Json::array(), friends = Json::array();
    const auto add = [&](int64_t id, const std::string& fence, const std::string& name, int64_t face, bool seen) {
        friends.push_back({{"id", id}, {"fbid", fence}, {"name", name}, {"aid", std::to_string(face)}});
        if (!seen) fresh.push_back(id);
    };
    // Of a crowd those who have played here for days: nobody hides them behind players whom he made up. In a large town
    // one has met most of them at the fence: who came by a link goes before these, and who was here last.
    for (const Row& row :
         call.sql("select id, fence, name, face, seen from (select players.id, coalesce(fence.id, '') as fence, "
                  "players.name, players.face, friends.seen from friends join players on players.id = friends.friend "
                  "left join fence on fence.player = players.id and fence.here = 1 where friends.player = $1 "
                  "order by case when players.days >= $2 then 0 else 1 end, invited desc, friends.seen, "
                  "players.seen desc, players.id limit $3) as those order by seen, id",
                  call.player, DaysToBeKnown, int64_t(Call::MostPlayers - std::size(neighbours))))
        add(row[0].Int(), row[1].Text(), row[2].Text(), row[3].Int(), row[4].Int() != 0);
    const std::string language = LanguageOf(call);
    for (const auto& [id, seen] : NeighboursOf(call))
        add(id, "", FindVillager(id)->NameIn(language), FindVillager(id)->face, seen);
    return Json{{"newIds", fresh}, {"friends", friends}};
}

// Who invites gives a word along that only his game and the valley know how to make. Else whoever has seen somebody's
// id could call himself his friend.
bool HasInvited(Call& call, int64_t host, const std::string& word) {
    const Rows keys = call.sql("select hash from keys where player = $1 and ended = 0", host);
    return std::any_of(keys.begin(), keys.end(),
                       [&](const Row& key) { return HashOf(key[0].Text() + " invites").substr(0, 16) == word; });
}

Reply ConnectTo(Call& call) {
    const int64_t host = call.Id("friendsId");
    if (HasInvited(call, host, call.Text("word", 20)) && !HasParted(call, host, call.player)) {
        const bool isBack =
            call.sql("delete from parted where player = $1 and friend = $2", call.player, host).changed > 0;
        Befriend(call, host, true, isBack);
    }
    return Friends(call);
}

// Neighbours at the fence, by their ids there.
Reply ConnectByLogins(Call& call) {
    for (const std::string& id : call.Texts("friend_ids", 60))
        MeetAtFence(call, call.sql("select player from fence where id = $1", id).Int());
    return Friends(call);
}

// Ends a friendship, and neither link nor fence brings it back against his will. What the other one sent goes, too.
Reply Part(Call& call) {
    for (const int64_t other : call.Ids("ids")) {
        const bool wereFriends =
            other >= LeastPlayer && // villagers stay neighbours
            call.sql("delete from friends where (player = $1 and friend = $2) or (player = $2 and friend = $1)",
                     call.player, other)
                .changed;
        if (!wereFriends) continue;
        call.sql("delete from parcels where receiver = $1 and sender = $2", call.player, other);
        call.sql("insert into parted (player, friend) values ($1, $2) on conflict do nothing", call.player, other);
    }
    return Friends(call);
}

Reply Seen(Call& call) {
    for (const int64_t id : call.Ids("ids"))
        call.sql("update friends set seen = 1 where player = $1 and friend = $2", call.player, id);
    return Friends(call);
}

// Only one's own friendships, whoever else is named.
Reply RemoveAll(Call& call) {
    call.sql("delete from friends where player = $1 or friend = $1", call.player);
    return Json("removed");
}

} // namespace

void SendEnergy(Call& call, int64_t receiver, int64_t sender, int64_t date) {
    Put(call, receiver, sender, Energy, Handful, false, "", date);
}

void AddPost(Calls& calls) {
    calls.Changes("gifts_v2.all", All);
    calls.Reads("gifts_v2.list", List);
    calls.Changes("gifts_v2.send", Send);
    calls.Changes("gifts_v2.accept", Accept);
    calls.Changes("ifriends.list", Friends);
    calls.Changes("ifriends.connect", ConnectTo);
    calls.Changes("ifriends.connect_by_ip", Friends); // here nobody is known by his address
    calls.Changes("ifriends.connect_by_fbids", ConnectByLogins);
    calls.Changes("ifriends.accept", Seen);
    calls.Changes("ifriends.part", Part);
    calls.Changes("ifriends.debug.remove_all_friends", RemoveAll);
    const auto waiting = [](Call& call, bool asks) {
        const std::map<int64_t, bool> friends = NeighboursOf(call);
        int64_t count = 0; // of what its game gets: it asks for all of it whenever that has changed
        for (const Row& kind : call.sql("select count(*) from parcels where receiver = $1 and taken = 0 and asks = $2 "
                                        "and date <= $3 group by kind",
                                        call.player, int(asks), call.now))
            count += std::min(kind[0].Int(), MostOfAKind);
        for (const Parcel& parcel : NewFromNeighbours(call, friends)) count += parcel.asks == asks;
        // Each new neighbour writes a line.
        return Json(asks ? count : count + int64_t(NewNeighbours(call, friends).size()));
    };
    calls.AddNews("requests", [waiting](Call& call) { return waiting(call, true); });
    calls.AddNews("gifts", [waiting](Call& call) { return waiting(call, false); });
}

} // namespace server
