/*
 * Seats callers on the boards of running tournaments, adds up their points and tells them where
 * they stand. List and Score first go through TakeSeats, which enters the caller in each run that
 * has a booth and ends what runs no longer; then the seats are read from the table again and
 * become replies. Villagers have no rows there: BoardOf works them out from the seed, the seat and
 * the clock, and mixes them with the players. The place on a board decides the next league, which
 * LeagueOf reads off the caller's earlier seats.
 */
#include "server/calendar.h"
#include "server/calls.h"
#include "server/villagers.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>
#include <set>

// The village fair. Whoever asks what is on gets a seat on a board of fifty of his league, and stands on it with his
// first points; villagers fill the places that are left. Only this table grows: a player's seats go sixty days after
// their tournament, but for the last one, which knows his league.
namespace server {
namespace {

// Milliseconds, like `now` and a seat's end: 5'184'000'000, too many for 32 bits.
constexpr int64_t KeptFor = 60ll * 86'400'000;
constexpr int64_t MostPoints = 2'000'000'000; // the games count in 32 bits
constexpr int Seats = 50, LastToRise = 10, LastToStay = 40, HighestLeague = 5;
constexpr double NextLeague = 4. / 3;         // as many rooms
constexpr int64_t Vesper = 7;                 // plays to win, on each board

// A booth. No `id` lies in another one's, as games find its rules by that.
struct Booth {
    const char *event, *id, *name; // requests name a tournament's type, replies have its number
    int type;
    double points; // that a won room brings on average, as tests/whole_game/pace plays it
};
constexpr Booth booths[] = {
    {"TournamentEvent", "finders-", "_day3", 3, 8},
    {"RoyalRushTournamentEvent", "crown-", "_royal", 8, 1},
    {"BonusTimeTournamentEvent", "spare-", "_bonusTime", 9, 36},
    {"TournamentEventTopScore", "marks-", "_topScore", 10, 1400},
    {"TournamentEventTopPorter", "keys-", "_topPorter", 11, 1},
    {"TournamentEventDice", "pond-", "_dice", 14, 52},
    {"TournamentEventDiceChristmas", "ice-", "_diceChristmas", 15, 52},
    {"TournamentEventDiceAlpacas", "alpaca-", "_diceAlpacas", 16, 52},
};

template <class Fits> const Booth* FindBooth(Fits fits) {
    const auto found = std::find_if(std::begin(booths), std::end(booths), fits);
    return found == std::end(booths) ? nullptr : found;
}

// ---- Who stands where

struct Seat {
    const Booth* booth;
    std::string tournament; // "finders-729"
    // Start and end are in milliseconds, and `taken` is 0 until Finish sets it to 1.
    int64_t board, league, start, end, points, taken;

    // Skips the booth's id and reads the number behind it: "finders-" has 8 letters, so
    // "finders-729" gives 729.
    int Order() const { return std::atoi(tournament.c_str() + std::string_view(booth->id).size()); }
    std::string Id() const { return tournament + "_" + std::to_string(board); }
};

// The caller's, the earliest first.
std::vector<Seat> SeatsOf(Call& call) {
    std::vector<Seat> seats;
    // LeagueOf, Tables and TakeSeat rely on this order, for in each of them the later seat has a
    // meaning of its own. The name settles equal ends.
    for (const Row& row : call.sql("select tournament, board, league, starts, ends, points, taken from seats "
                                   "where player = $1 order by ends, tournament",
                                   call.player)) {
        const std::string& tournament = row[0].Text();
        if (const Booth* booth = FindBooth([&](const Booth& b) { return tournament.starts_with(b.id); }))
            seats.push_back({booth, tournament, row[1].Int(), row[2].Int(), row[3].Int(), row[4].Int(), row[5].Int(),
                             row[6].Int()});
    }
    return seats;
}

struct Place {
    int64_t who, points, face;
    std::string name;
};

// When each villager wins a room in a tournament, and the points that it brings him. Worked out once for each league.
using Wins = std::vector<std::vector<std::pair<int64_t, int64_t>>>;
// Holds one list for each villager, in the order of Villagers(). The board isn't in the key,
// because all boards of a league share these wins; the end is, as TakeSeats may bring it forward.
// A shared_ptr keeps a list alive for its reader when the map is cleared.
std::shared_ptr<const Wins> WinsIn(const Seat& seat, uint64_t seed) {
    using Key = std::tuple<uint64_t, std::string, int64_t, int64_t, int64_t>;
    static std::mutex mutex;
    static std::map<Key, std::shared_ptr<const Wins>> known;
    const Key key{seed, seat.tournament, seat.start, seat.end, seat.league};
    const std::lock_guard lock(mutex);
    if (const auto found = known.find(key); found != known.end()) return found->second;
    if (known.size() >= 64) known.clear(); // of tournaments that are long over
    const auto wins = std::make_shared<Wins>();
    for (const Villager& villager : Villagers()) {
        auto& his = wins->emplace_back();
        for (const int64_t time :
             villager.WonRooms(seed, seat.start, seat.end, std::pow(NextLeague, seat.league))) {
            // Eight points and a Luck of 0.5 make 8 * 0.9 = 7.2, so 7. A room always brings at
            // least one point.
            const double luck = 0.65 + 0.5 * Luck(seed, {villager.id, time});
            his.emplace_back(time, std::max<int64_t>(1, std::llround(seat.booth->points * luck)));
        }
    }
    return known[key] = wins;
}

// Draws its fifty without a look at `count`, and cuts them down to it only at the end. So when a
// player joins, one villager leaves and the others stay the same, as long as knownDay does.
std::vector<Place> GuestsOf(Call& call, const Seat& seat, size_t count, int64_t knownDay) {
    struct Guest {
        const Villager* villager;
        uint64_t lot;
        int64_t now, inTheEnd;
    };
    const uint64_t seed = call.Seed();
    std::vector<Guest> guests;
    for (const Villager& villager : Villagers())
        if (villager.firstDay <= knownDay)
            guests.push_back(
                {&villager, villager.id == Vesper ? 0 : Fate(seed, {seat.Order(), seat.board, villager.id}), 0, 0});
    std::sort(guests.begin(), guests.end(), [](const Guest& a, const Guest& b) { return a.lot < b.lot; });
    guests.resize(std::min<size_t>(guests.size(), Seats));

    // A villager's position in Villagers() finds his wins, so that list must stay the same, in the
    // same storage, between calls.
    const std::shared_ptr<const Wins> wins = WinsIn(seat, seed);
    for (Guest& guest : guests)
        for (const auto& [time, points] : (*wins)[size_t(guest.villager - Villagers().data())]) {
            // The final sum decides who makes way, and only rooms won before now are shown.
            // Otherwise villagers would come and go as the hours pass.
            guest.inTheEnd += points;
            if (time < call.now) guest.now += points;
        }
    // Whoever would come last makes way first.
    std::stable_sort(guests.begin(), guests.end(), [](const Guest& a, const Guest& b) { return a.inTheEnd > b.inTheEnd; });
    guests.resize(std::min(guests.size(), count));
    std::vector<Place> places;
    for (const Guest& guest : guests)
        places.push_back({guest.villager->id, guest.now, guest.villager->face, guest.villager->name});
    return places;
}

// All fifty, the first one first.
std::vector<Place> BoardOf(Call& call, const Seat& seat) {
    std::vector<Place> places;
    // Becomes the earliest day among the players shown, so one newcomer keeps later villagers off
    // the whole board.
    int64_t knownDay = INT32_MAX; // nobody meets a villager before the story tells of him
    for (const Row& row : call.sql("select players.id, seats.points, players.face, players.name, players.day "
                                   "from seats join players on players.id = seats.player "
                                   "where seats.tournament = $1 and seats.board = $2 and seats.points > 0",
                                   seat.tournament, seat.board)) {
        places.push_back({row[0].Int(), row[1].Int(), row[2].Int(), row[3].Text()});
        knownDay = std::min(knownDay, row[4].Int());
    }
    // With 3 players 47 places are left. The inner min keeps the unsigned subtraction from going
    // below zero.
    const size_t left = Seats - std::min<size_t>(places.size(), Seats);
    for (Place& villager : GuestsOf(call, seat, left, knownDay)) places.push_back(std::move(villager));
    // Equal points go to the larger id: at 120 each, 9 stands before 4. Without this second key,
    // PlaceOf and Table could disagree about a rank.
    std::sort(places.begin(), places.end(),
              [](const Place& a, const Place& b) { return std::pair(a.points, a.who) > std::pair(b.points, b.who); });
    return places;
}

// The caller's place, or 0.
int PlaceOf(Call& call, const Seat& seat) {
    // BoardOf leaves out seats without points, so the search below would run past the end and call
    // him the 51st.
    if (!seat.points) return 0;
    const std::vector<Place> board = BoardOf(call, seat);
    const auto mine = std::find_if(board.begin(), board.end(), [&](const Place& p) { return p.who == call.player; });
    return int(mine - board.begin()) + 1;
}

// The comparisons count as 0 or 1. From league 2, place 10 leads to 3, places 11 to 40 stay, and
// place 41 leads to 1. The clamp keeps the last of league 0 and the first of league 5 where they
// are.
int64_t LeagueAfter(int64_t league, int place) {
    if (place == 0) return league; // who stays at home keeps it
    return std::clamp<int64_t>(league + (place <= LastToRise) - (place > LastToStay), 0, HighestLeague);
}

// ---- Seats

int64_t LeagueOf(Call& call, const std::vector<Seat>& seats) {
    const Seat* last = nullptr; // in which he has played, if there is one
    // A later seat replaces an earlier one, unless only the earlier has points: of three ended
    // ones with 0, 30 and 0 points, the second counts. If none has any, the latest passes its
    // league on unchanged. Without an ended seat he begins in league 0.
    for (const Seat& seat : seats)
        if (seat.end <= call.now && (seat.points || !last || !last->points)) last = &seat;
    return last ? LeagueAfter(last->league, PlaceOf(call, *last)) : 0;
}

void TakeSeat(Call& call, const Run& run, const std::string& tournament, const std::vector<Seat>& seats) {
    const int64_t league = LeagueOf(call, seats);
    // Has to come before the count. Otherwise two callers could both find 49 seats taken on a
    // board and make it 51.
    call.Lock("fair", 0);
    int64_t board = call.sql("select board from seats where tournament = $1 and league = $2 group by board "
                             "having count(*) < 50 order by board desc limit 1",
                             tournament, league)
                        .Int();
    // No board of his league has room, so a new one is opened. Its number follows the highest of
    // all leagues; thus tournament and board together name one league, and BoardOf needn't ask for
    // it.
    if (!board) board = call.sql("select max(board) from seats where tournament = $1", tournament).Int() + 1;
    call.sql("insert into seats (player, tournament, board, league, starts, ends, points, taken) "
             "values ($1, $2, $3, $4, $5, $6, 0, 0)",
             call.player, tournament, board, league, run.start, run.end);
    // An empty list has no back(). The spared seat is the one that ends last in the list from
    // before this call.
    if (!seats.empty())
        call.sql("delete from seats where player = $1 and ends < $2 and tournament <> $3", call.player,
                 call.now - KeptFor, seats.back().tournament);
}

void TakeSeats(Call& call) {
    const std::vector<Seat> seats = SeatsOf(call);
    std::set<std::string> running;
    for (const Run& run : RunsAt(call.now))
        if (const Booth* booth = FindBooth([&](const Booth& b) { return run.id == b.event; })) {
            const std::string tournament = booth->id + std::to_string(run.order);
            running.insert(tournament);
            if (std::none_of(seats.begin(), seats.end(), [&](const Seat& s) { return s.tournament == tournament; }))
                TakeSeat(call, run, tournament, seats);
        }
    // What ended earlier than it was to is over for everybody.
    for (const Seat& seat : seats)
        if (seat.start <= call.now && seat.end > call.now && !running.contains(seat.tournament))
            call.sql("update seats set ends = $2 where tournament = $1", seat.tournament, call.now);
}

// ---- Replies

enum Status { Active, End, Taken };

// Finding the place takes a whole BoardOf if the seat has points. "k" repeats the id, and
// TableByKey compares its `key` with that.
Json Record(Call& call, const Seat& seat) {
    const int place = PlaceOf(call, seat);
    return {{"id", seat.Id()},
            {"type", seat.booth->type},
            {"st", seat.taken ? Taken : seat.end > call.now ? Active : End},
            {"n", place},
            {"s", seat.points},
            {"l", seat.league},
            {"nl", LeagueAfter(seat.league, place)},
            {"k", seat.Id()},
            {"et", seat.end / 1000},
            {"or", seat.Order()},
            {"su", 0},
            {"fn", false}};
}

// What runs, and then what waits to be collected, the oldest first.
Reply Listed(Call& call) {
    // Seats come sorted by their end, so the ended ones would stand first; two arrays turn that
    // round. The test for KeptFor is needed because the spared last seat may be older.
    Json running = Json::array(), ended = Json::array();
    for (const Seat& seat : SeatsOf(call))
        if (seat.end > call.now)
            running.push_back(Record(call, seat));
        else if (seat.points && !seat.taken && seat.end > call.now - KeptFor)
            ended.push_back(Record(call, seat));
    running.insert(running.end(), ended.begin(), ended.end());
    return running;
}

Json Table(Call& call, const Seat& seat) {
    const std::vector<Place> board = BoardOf(call, seat);
    const auto most = size_t(call.Int("maxCount", 0, INT32_MAX));
    Json list = Json::array();
    int rank = 0;
    for (const Place& place : board) {
        ++rank;
        const bool mine = place.who == call.player;
        // The caller's line comes even beyond the limit, with his true rank: if he is 37th and
        // maxCount is 10, there are 11 lines. 0 sets no limit.
        if (most && list.size() >= most && !mine) continue;
        list.push_back({{"rank", rank},
                        {"id", std::to_string(place.who)},
                        {"aid", place.face},
                        {"score", place.points},
                        {"name", place.name},
                        {"mine", mine}});
    }
    return {{"id", seat.Id()}, {"type", seat.booth->type}, {"totalCount", board.size()}, {"pointTarget", 0}, {"list", list}};
}

// ---- Methods

Reply List(Call& call) {
    TakeSeats(call);
    return Listed(call);
}

Reply Score(Call& call) {
    TakeSeats(call);
    if (call.HasComeBefore()) return Listed(call);
    // Read only after TakeSeats, so that points also find a seat taken in this very call.
    const std::vector<Seat> seats = SeatsOf(call);
    const auto scores = call.Body().find("scores");
    for (const Json& score : scores != call.Body().end() && scores->is_array() ? *scores : Json::array()) {
        if (!score.is_object() || !score.value("value", Json()).is_number_integer()) continue;
        // One value must lie between 1 and MostPoints, and the sum is capped, too: 1'999'999'990
        // and 50 make 2'000'000'000. In 64 bits it can't overflow before that.
        const auto points = score["value"].get<int64_t>();
        for (const Seat& seat : seats)
            if (points > 0 && points <= MostPoints && seat.end > call.now && score.value("type", Json()) == seat.booth->name)
                call.sql("update seats set points = $3 where player = $1 and tournament = $2", call.player,
                         seat.tournament, std::min(seat.points + points, MostPoints));
    }
    return Listed(call);
}

// The last one of a kind that the caller has a seat in.
Reply Tables(Call& call) {
    const std::string type = call.Text("type", 20);
    // Each match replaces the one before, so at most one table is left, that of the seat that ends
    // last. Without a seat the list stays empty.
    Json tables = Json::array();
    for (const Seat& seat : SeatsOf(call))
        if (type == seat.booth->name) tables = Json::array({Table(call, seat)});
    return tables;
}

// The whole id must fit: the right tournament with another board's number is refused, too.
Seat SeatIn(Call& call, const std::string& id) {
    for (const Seat& seat : SeatsOf(call))
        if (seat.Id() == id) return seat;
    throw Refused(Refused::Unfit, "the caller has no part in that tournament");
}

Reply TableByKey(Call& call) { return Table(call, SeatIn(call, call.Text("key", 40))); }

Reply Finish(Call& call) {
    Seat seat = SeatIn(call, call.Text("id", 40));
    if (seat.end > call.now) throw Refused(Refused::Unfit, "it still runs");
    if (seat.taken) throw Refused(Refused::TakenBefore);
    call.sql("update seats set taken = 1 where player = $1 and tournament = $2", call.player, seat.tournament);
    // Record reads this copy and not the table, and would otherwise still say End.
    seat.taken = 1;
    return Record(call, seat);
}

Reply Rules(Call&) {
    Json rules = Json::array();
    for (const Booth& booth : booths)
        rules.push_back({{"id", booth.id},
                         {"conditionLevelUp", LastToRise},
                         {"conditionLevelDown", LastToStay},
                         {"maxCount", Seats}});
    return rules;
}

} // namespace

// List is among the Changes although it sounds like a question, because TakeSeats writes to the
// table.
void AddTournaments(Calls& calls) {
    calls.Changes("tournament.list_v2", List);
    calls.Changes("tournament.score_v2", Score);
    calls.Reads("tournament.lb", Tables);
    calls.Reads("tournament.lb-by-key", TableByKey);
    calls.Reads("tournament.settings", Rules);
    calls.Changes("tournament.finish", Finish);
}

} // namespace server
