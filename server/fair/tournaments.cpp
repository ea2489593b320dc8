#include "server/fair/calendar.h"
#include "server/languages.h"
#include "server/people/teams.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>
#include <set>

// The village fair. Whoever asks what is on gets a seat on a board of fifty of his league, and stands on it with his
// first points; villagers fill the places that are left. Only this table grows: a player's seats go sixty days after
// their tournament, but for the last one, which knows his league. Two booths are for teams: there all teams of a
// language have one board, and whoever changes his team leaves his points behind.
//
// Whoever has played here for a few days, or has a friend who has, sits among such players; newcomers have boards of
// their own, so that nobody fills all others with players whom he made up. Nor do more than ten of one house sit on a
// board of known ones.
namespace server {
namespace {

constexpr int64_t KeptFor = 60ll * 86'400'000;
constexpr int64_t LastRoom = 10 * 60'000;     // one that was begun in time may be won so long after the end
constexpr int64_t MostPoints = 2'000'000'000; // the games count in 32 bits
constexpr int64_t MostOfAHouse = 10;          // on a board
constexpr int Seats = 50, LastToRise = 10, LastToStay = 40, HighestLeague = 5;
constexpr double NextLeague = 4. / 3; // as many rooms
// In the lowest leagues nobody sits who wins more rooms a day, so whoever plays little may come first there.
constexpr double BusiestIn[] = {1, 1, 5};
constexpr int64_t Vesper = 7; // plays to win, on each board further up

// A booth. No `id` lies in another one's, as games find its rules by that.
struct Booth {
    const char *event, *id, *name; // requests name a tournament's type, replies have its number
    int type;
    double points; // that a won room brings on average, as tests/whole_game/pace plays it
    bool isForTeams = false;

    // More than this nobody can have won so long after the beginning: all that he had saved up, and then a room a
    // minute, day and night.
    int64_t MostAfter(int64_t milliseconds) const {
        const double rooms = 500 + double(milliseconds) / 60'000;
        return std::min(MostPoints, int64_t(points * rooms * (isThrown ? 20 : 1)));
    }
    bool isThrown = false; // won by dice, which one can save up and stake
    // There one rises and falls; all have one ladder.
    bool HasLeagues() const { return !isForTeams && !isThrown; }
};
constexpr Booth booths[] = {
    {"TournamentEvent", "finders-", "_day3", 3, 8},
    {"RoyalRushTournamentEvent", "crown-", "_royal", 8, 1},
    {"BonusTimeTournamentEvent", "spare-", "_bonusTime", 9, 52},
    {"TournamentEventTopScore", "marks-", "_topScore", 10, 1400},
    {"TournamentEventTopPorter", "keys-", "_topPorter", 11, 1},
    {"TournamentEventDice", "pond-", "_dice", 14, 52, false, true},
    {"TournamentEventDiceChristmas", "ice-", "_diceChristmas", 15, 52, false, true},
    {"TournamentEventDiceAlpacas", "alpaca-", "_diceAlpacas", 16, 52, false, true},
    {"TournamentTeamEvent", "table-", "_team", 7, 8, true},
    {"TournamentTeamEventStars", "picnic-", "_teamStars", 12, 0.35, true},
    {"TournamentTeamEventChest", "hamper-", "_teamChest", 13, 0.35, true},
};

template <class Fits> const Booth* FindBooth(Fits fits) {
    const auto found = std::find_if(std::begin(booths), std::end(booths), fits);
    return found == std::end(booths) ? nullptr : found;
}

// ---- Who stands where

struct Seat {
    const Booth* booth;
    std::string tournament; // "finders-729"
    int64_t board, league, start, end, points, taken;
    int64_t team = 0, target = 0; // whose the points are, and with how many its hamper is full
    int64_t told = 0;             // points, whichever team he was in

    int Order() const { return std::atoi(tournament.c_str() + std::string_view(booth->id).size()); }
    // At another team's table nobody has brought anything yet, so that is another tournament to his game.
    std::string Id() const {
        return tournament + "_" + std::to_string(board) + (team ? "_" + std::to_string(team) : "");
    }
};

// The earliest first. One that a clock took which was ahead waits for its time.
std::vector<Seat> SeatsOf(Call& call, int64_t player) {
    std::vector<Seat> seats;
    for (const Row& row :
         call.sql("select tournament, board, league, starts, ends, points, taken, team, target, told from seats "
                  "where player = $1 and starts <= $2 order by ends, tournament",
                  player, call.now)) {
        const std::string& tournament = row[0].Text();
        // Until the end villagers win rooms, more of them in each league: by a damaged number they would for ever.
        const int64_t league = std::clamp<int64_t>(row[2].Int(), 0, HighestLeague);
        const int64_t end = std::min(row[4].Int(), row[3].Int() + KeptFor);
        if (const Booth* booth = FindBooth([&](const Booth& b) { return tournament.starts_with(b.id); }))
            seats.push_back({booth, tournament, row[1].Int(), league, row[3].Int(), end, row[5].Int(), row[6].Int(),
                             row[7].Int(), row[8].Int(), row[9].Int()});
    }
    return seats;
}
std::vector<Seat> SeatsOf(Call& call) { return SeatsOf(call, call.player); }

struct Place {
    int64_t who, points, face;
    std::string name, fence; // who a player is there, for his picture
};

// When each villager wins a room in a tournament, and the points that he has from then on. Worked out once for each
// league.
using Wins = std::vector<std::vector<std::pair<int64_t, int64_t>>>;
std::shared_ptr<const Wins> WinsIn(const Seat& seat, uint64_t seed) {
    using Key = std::tuple<uint64_t, std::string, int64_t, int64_t, int64_t>;
    static std::mutex mutex;
    static std::map<Key, std::shared_ptr<const Wins>> known;
    const int64_t league = seat.booth->isForTeams ? 0 : seat.league;
    const Key key{seed, seat.tournament, seat.start, seat.end, league};
    const std::lock_guard lock(mutex);
    if (const auto found = known.find(key); found != known.end()) return found->second;
    if (known.size() >= 64) known.clear(); // of tournaments that are long over
    const auto wins = std::make_shared<Wins>();
    for (const Villager& villager : Villagers()) {
        auto& his = wins->emplace_back();
        int64_t sum = 0;
        for (const int64_t time : villager.WonRooms(seed, seat.start, seat.end, std::pow(NextLeague, league))) {
            const double luck = Luck(seed, {villager.id, time}), points = seat.booth->points;
            if (points >= 1)
                his.emplace_back(time, sum += std::max<int64_t>(1, std::llround(points * (0.65 + 0.5 * luck))));
            else if (luck < points) // not each room has one
                his.emplace_back(time, ++sum);
        }
    }
    return known[key] = wins;
}

int64_t PointsBefore(int64_t time, const Wins& wins, const Villager& villager) {
    const auto& his = wins[size_t(&villager - Villagers().data())];
    const auto next = std::ranges::lower_bound(his, time, {}, &Wins::value_type::value_type::first);
    return next == his.begin() ? 0 : std::prev(next)->second;
}

std::vector<Place> GuestsOf(Call& call, const Seat& seat, size_t count, int64_t knownDay) {
    struct Guest {
        const Villager* villager;
        uint64_t lot;
        int64_t now, inTheEnd;
    };
    const uint64_t seed = call.Seed();
    std::vector<Guest> guests;
    const double busiest = size_t(seat.league) < std::size(BusiestIn) ? BusiestIn[seat.league] : INFINITY;
    for (const Villager& villager : Villagers())
        if (villager.firstDay <= knownDay && villager.rooms <= busiest)
            guests.push_back(
                {&villager, villager.id == Vesper ? 0 : Fate(seed, {seat.Order(), seat.board, villager.id}), 0, 0});
    std::sort(guests.begin(), guests.end(), [](const Guest& a, const Guest& b) { return a.lot < b.lot; });
    guests.resize(std::min<size_t>(guests.size(), Seats));

    const std::shared_ptr<const Wins> wins = WinsIn(seat, seed);
    for (Guest& guest : guests) {
        guest.now = PointsBefore(call.now, *wins, *guest.villager);
        guest.inTheEnd = PointsBefore(INT64_MAX, *wins, *guest.villager);
    }
    // Whoever would come last makes way first.
    std::stable_sort(guests.begin(), guests.end(),
                     [](const Guest& a, const Guest& b) { return a.inTheEnd > b.inTheEnd; });
    guests.resize(std::min(guests.size(), count));
    const std::string language = LanguageOf(call);
    std::vector<Place> places;
    for (const Guest& guest : guests)
        places.push_back({guest.villager->id, guest.now, guest.villager->face, guest.villager->NameIn(language), {}});
    return places;
}

void Sort(std::vector<Place>& places) {
    std::sort(places.begin(), places.end(),
              [](const Place& a, const Place& b) { return std::pair(a.points, a.who) > std::pair(b.points, b.who); });
}

// All fifty, the first one first.
std::vector<Place> BoardOf(Call& call, const Seat& seat) {
    std::vector<Place> places;
    int64_t knownDay = INT32_MAX; // nobody meets a villager before the story tells of him
    for (const Row& row : call.sql("select players.id, seats.points, players.face, players.name, players.day, "
                                   "coalesce(fence.id, '') from seats join players on players.id = seats.player "
                                   "left join fence on fence.player = players.id and fence.here = 1 "
                                   "where seats.tournament = $1 and seats.board = $2 and seats.points > 0",
                                   seat.tournament, seat.board)) {
        places.push_back({row[0].Int(), row[1].Int(), row[2].Int(), row[3].Text(), row[5].Text()});
        knownDay = std::min(knownDay, row[4].Int());
    }
    const size_t left = Seats - std::min<size_t>(places.size(), Seats);
    for (Place& villager : GuestsOf(call, seat, left, knownDay)) places.push_back(std::move(villager));
    Sort(places);
    return places;
}

int64_t PointsOf(Call& call, const Wins& wins, const Companion& companion) {
    const auto& [villager, joined] = companion;
    return PointsBefore(call.now, wins, *villager) - PointsBefore(std::min(joined, call.now), wins, *villager);
}

// All teams of the language, the first one first. A team's points never fall: who leaves or is sent away has played for
// it.
std::vector<Place> TeamsOn(Call& call, const Seat& seat, const std::optional<Team>& own) {
    if (!own) return {}; // it is over
    std::vector<Team> teams{*own};
    std::map<int64_t, int64_t> brought; // by players
    for (const Row& row :
         call.sql("select team, points, name, badge, founded from team_points left join teams on teams.id = team "
                  "where tournament = $1 and team_points.language = $2 order by points desc limit 100",
                  seat.tournament, own->language)) {
        brought[row[0].Int()] = row[1].Int();
        if (row[4].Int() && row[0].Int() != own->id)
            teams.push_back(
                {.id = row[0].Int(), .name = row[2].Text(), .badge = row[3].Int(), .founded = row[4].Int()});
    }
    brought[own->id] =
        call.sql("select points from team_points where tournament = $1 and team = $2", seat.tournament, own->id).Int();
    for (const Team& team : VillagersTeams())
        if (team.language == own->language && team.id != own->id) teams.push_back(team);

    const std::shared_ptr<const Wins> wins = WinsIn(seat, call.Seed());
    std::vector<Place> places;
    for (const Team& team : teams) {
        int64_t points = brought[team.id];
        for (const Companion& companion : CompanionsOf(call, team)) points += PointsOf(call, *wins, companion);
        places.push_back({team.id, points, team.badge, team.name, {}});
    }
    Sort(places);
    return places;
}

// What each member of the caller's team has brought.
std::vector<Place> MembersOn(Call& call, const Seat& seat) {
    const std::optional<Team> team = FindTeam(call, seat.team);
    if (!team) return {};
    std::map<int64_t, int64_t> brought;
    for (const Row& row :
         call.sql("select player, points from seats where tournament = $1 and team = $2", seat.tournament, seat.team))
        brought[row[0].Int()] = row[1].Int();
    const std::shared_ptr<const Wins> wins = WinsIn(seat, call.Seed());
    std::vector<Place> places;
    for (const Member& member : MembersOf(call, *team)) {
        const int64_t points = member.id < LeastPlayer ? PointsOf(call, *wins, {FindVillager(member.id), member.joined})
                                                       : brought[member.id];
        places.push_back({member.id, points, member.face, member.name, member.fence});
    }
    Sort(places);
    return places;
}

struct Standing {
    int place = 0; // 0: he hasn't played
    int64_t points = 0;
};

// The caller's team as it played there. The last of its players may have left it after the end: then its name is gone,
// but not its place.
std::optional<Team> TeamAt(Call& call, const Seat& seat) {
    std::optional<Team> team = FindTeam(call, seat.team);
    if (!team && seat.end <= call.now)
        for (const Row& row : call.sql("select language from team_points where tournament = $1 and team = $2",
                                       seat.tournament, seat.team))
            team = Team{.id = seat.team, .language = row[0].Text()};
    return team;
}

// The caller's, or his team's.
Standing StandingOf(Call& call, const Seat& seat) {
    if (!seat.booth->isForTeams && !seat.points) return {};
    const std::vector<Place> board =
        seat.booth->isForTeams ? TeamsOn(call, seat, TeamAt(call, seat)) : BoardOf(call, seat);
    const int64_t own = seat.booth->isForTeams ? seat.team : call.player;
    const auto mine = std::find_if(board.begin(), board.end(), [&](const Place& p) { return p.who == own; });
    if (mine == board.end()) return {};
    return {seat.points ? int(mine - board.begin()) + 1 : 0, mine->points};
}

// A full hamper doesn't wait for the end, and one that isn't is nobody's. To whom nothing in it belongs, it stays
// closed.
bool IsOver(Call& call, const Seat& seat, const Standing& standing) {
    return seat.target ? seat.points && standing.points >= seat.target : seat.end <= call.now;
}

int64_t LeagueAfter(int64_t league, int place) {
    if (place == 0) return league; // who stays at home keeps it
    return std::clamp<int64_t>(league + (place <= LastToRise) - (place > LastToStay), 0, HighestLeague);
}

// ---- Seats

bool HasKnownFriend(Call& call) {
    return !call.sql("select players.id from friends join players on players.id = friends.friend "
                     "where friends.player = $1 and players.days >= $2 limit 1",
                     call.player, DaysToBeKnown)
                .empty();
}

// With whom somebody plays.
struct Circle {
    int64_t league;
    bool isNewcomer;
};
Circle CircleOf(Call& call, const std::vector<Seat>& seats) {
    const Seat* last = nullptr; // in which he has played, if there is one
    for (const Seat& seat : seats)
        if (seat.booth->HasLeagues() && seat.end <= call.now && (seat.points || !last || !last->points)) last = &seat;
    return {last ? LeagueAfter(last->league, StandingOf(call, *last).place) : 0,
            !call.IsKnown() && !HasKnownFriend(call)};
}

// One that still has room. Each circle has numbers of its own, so that it doesn't wait for the others.
int64_t BoardFor(Call& call, const std::string& tournament, Circle& circle) {
    const int64_t number = 2 * circle.league + circle.isNewcomer, circles = 2 * (HighestLeague + 1);
    call.Lock("fair", number);
    // Seats don't get free again: only the last board has some left.
    const Rows last = call.sql("select board, count(*), count(case when place = $4 then 1 end) from seats "
                               "where tournament = $1 and league = $2 and newcomers = $3 group by board "
                               "order by board desc limit 1",
                               tournament, circle.league, circle.isNewcomer, call.Place());
    if (call.options.limited && !circle.isNewcomer && !last.empty() && last[0][2].Int() >= MostOfAHouse) {
        circle.isNewcomer = true;
        return BoardFor(call, tournament, circle);
    }
    if (!last.empty() && last[0][1].Int() < Seats) return last.Int();
    const int64_t highest = call.sql("select max(board) from seats where tournament = $1", tournament).Int();
    return (highest / circles + 1) * circles + number;
}

// `team` is 0 where he plays on his own; teams have no boards.
void TakeSeat(Call& call, const Run& run, const std::string& tournament, int64_t team, Circle circle) {
    const int64_t board = team ? 0 : BoardFor(call, tournament, circle);
    const int64_t target = run.customData.is_object() ? run.customData.value("maxPointsLimit", int64_t()) : 0;
    call.sql("insert into seats (player, tournament, board, league, starts, ends, points, taken, team, target, "
             "newcomers, place) values ($1, $2, $3, $4, $5, $6, 0, 0, $7, $8, $9, $10)",
             call.player, tournament, board, circle.league, run.start, run.end, team, target, circle.isNewcomer,
             call.Place());
}

// All but the last seat that tells his league.
void ClearUp(Call& call, const std::vector<Seat>& seats) {
    call.sql("delete from team_points where time < $1", call.now - KeptFor);
    const auto last =
        std::find_if(seats.rbegin(), seats.rend(), [](const Seat& seat) { return seat.booth->HasLeagues(); });
    if (last != seats.rend())
        call.sql("delete from seats where player = $1 and ends < $2 and tournament <> $3", call.player,
                 call.now - KeptFor, last->tournament);
}

void TakeSeats(Call& call) {
    const std::vector<Seat> seats = SeatsOf(call);
    const int64_t team = std::max<int64_t>(0, TeamOf(call, call.player));
    std::set<std::string> running;
    std::vector<std::pair<Run, std::string>> alone;
    std::optional<Circle> circle; // worked out where he takes a seat
    for (const Run& run : RunsAt(call.now))
        if (const Booth* booth = FindBooth([&](const Booth& b) { return run.id == b.event; })) {
            const std::string tournament = booth->id + std::to_string(run.order);
            running.insert(tournament);
            const auto seat =
                std::find_if(seats.begin(), seats.end(), [&](const Seat& s) { return s.tournament == tournament; });
            if (seat == seats.end() && (team || !booth->isForTeams) && !circle) circle = CircleOf(call, seats);
            if (seat == seats.end() && !booth->isForTeams)
                alone.emplace_back(run, tournament);
            else if (seat == seats.end() && team)
                TakeSeat(call, run, tournament, team, *circle);
            else if (seat != seats.end() && booth->isForTeams && seat->team != team && seat->end > call.now &&
                     !seat->taken)
                call.sql("update seats set team = $3, points = 0 where player = $1 and tournament = $2", call.player,
                         tournament, team);
        }
    if (circle) ClearUp(call, seats);
    // What ended earlier than it was to is over for everybody. Where processes are renewed one after the other, an
    // older one doesn't know of all that runs, so each contest keeps its end.
    for (const Seat& seat : seats)
        if (!call.options.shared && seat.end > call.now && !running.contains(seat.tournament))
            call.sql("update seats set ends = $2 where tournament = $1", seat.tournament, call.now);
    // Last, as all others wait meanwhile who look for room, too.
    for (const auto& [run, tournament] : alone) TakeSeat(call, run, tournament, 0, *circle);
}

// ---- Replies

enum Status { Active, End, Taken };

Json Record(Call& call, const Seat& seat, const Standing& standing) {
    const bool isForTeams = seat.booth->isForTeams;
    const auto [place, points] = standing;
    return {{"id", seat.Id()},
            {"type", seat.booth->type},
            {"st", seat.taken                     ? Taken
                   : IsOver(call, seat, standing) ? End
                                                  : Active},
            {"n", place},
            {"s", isForTeams ? points : seat.points},
            {"l", seat.league},
            {"nl", isForTeams ? seat.league : LeagueAfter(seat.league, place)},
            {"k", seat.Id()},
            {"et", seat.end / 1000},
            {"or", seat.Order()},
            {"su", isForTeams ? seat.points : 0},
            {"fn", false}};
}

// What runs, and then what waits to be collected, the oldest first.
Reply Listed(Call& call) {
    Json running = Json::array(), ended = Json::array();
    for (const Seat& seat : SeatsOf(call)) {
        if (seat.booth->isForTeams && !seat.team) continue; // he has left it
        const bool isRunning = seat.end > call.now;
        if (!isRunning && (!seat.points || seat.taken || seat.end <= call.now - KeptFor)) continue;
        const Standing standing = StandingOf(call, seat);
        if (isRunning || IsOver(call, seat, standing))
            (isRunning ? running : ended).push_back(Record(call, seat, standing));
    }
    running.insert(running.end(), ended.begin(), ended.end());
    return running;
}

Json Table(Call& call, const Seat& seat) {
    const bool isOfTeams = seat.booth->isForTeams && call.Text("teamTableType", 20) != "players";
    const std::vector<Place> board = isOfTeams                ? TeamsOn(call, seat, FindTeam(call, seat.team))
                                     : seat.booth->isForTeams ? MembersOn(call, seat)
                                                              : BoardOf(call, seat);
    const auto most = size_t(call.Int("maxCount", 0, INT32_MAX));
    // A villager with the caller's own face shows him the next one.
    constexpr int64_t Faces = 24;
    const auto own = std::ranges::find(board, isOfTeams ? -1 : call.player, &Place::who);
    const auto faceOf = [&](const Place& place) {
        const bool isTaken = own != board.end() && place.who < LeastPlayer && place.face == own->face;
        return isTaken ? (place.face + 1) % Faces : place.face;
    };
    Json list = Json::array();
    int rank = 0;
    for (const Place& place : board) {
        ++rank;
        const bool mine = place.who == (isOfTeams ? seat.team : call.player);
        if (most && list.size() >= most && !mine) continue;
        list.push_back({{"rank", rank},
                        {"id", std::to_string(place.who)},
                        {"aid", faceOf(place)},
                        {"fb", place.fence},
                        {"score", place.points},
                        {"name", place.name},
                        {"mine", mine},
                        {"isTeam", isOfTeams}});
    }
    return {{"id", seat.Id()},
            {"type", seat.booth->type},
            {"totalCount", board.size()},
            {"pointTarget", seat.target},
            {"list", list}};
}

// ---- Methods

// A game tells again of points that it misses in the list. So those of an earlier request, which it has given up, no
// longer count once it has asked for that list. Each run of a game numbers its requests: "RUN.NUMBER".
bool IsGivenUp(Call& call) {
    const std::string request = call.Header("x-request-id"), run = request.substr(0, request.find('.') + 1);
    if (run.empty()) return false;
    const std::string last = call.sql("select fair_request from players where id = $1", call.player).Text();
    const auto numberOf = [&](const std::string& one) { return std::atoll(one.c_str() + run.size()); };
    if (last.starts_with(run) && numberOf(request) < numberOf(last)) return true;
    call.sql("update players set fair_request = $2 where id = $1", call.player, request.substr(0, 40));
    return false;
}

Reply List(Call& call) {
    TakeSeats(call);
    IsGivenUp(call);
    return Json();
}

Reply Score(Call& call) {
    TakeSeats(call);
    if (IsGivenUp(call) || call.HasComeBefore()) return Json();
    std::vector<Seat> seats = SeatsOf(call);
    for (const Json& score : call.List("scores")) {
        if (!score.is_object() || !score.value("value", Json()).is_number_integer()) continue;
        const auto points = score["value"].get<int64_t>();
        for (Seat& seat : seats) {
            if (points <= 0 || points > MostPoints || seat.end + LastRoom <= call.now || seat.taken ||
                score.value("type", Json()) != seat.booth->name)
                continue;
            const auto isNext = [&](const Seat& later) { return later.booth == seat.booth; };
            if (std::any_of(&seat + 1, seats.data() + seats.size(), isNext)) continue; // then it counts there
            if (seat.booth->isForTeams && !seat.team) continue;
            const int64_t most = call.options.limited ? seat.booth->MostAfter(call.now - seat.start) : MostPoints;
            const int64_t added = std::min(points, most - seat.told);
            if (added <= 0) continue;
            if (added < points)
                call.TellHost(std::to_string(call.player) + " told of more points than anybody can win");
            seat.told += added;
            call.sql("update seats set points = points + $3, told = told + $3 where player = $1 and tournament = $2",
                     call.player, seat.tournament, added);
            if (const std::optional<Team> team = seat.team ? FindTeam(call, seat.team) : std::nullopt)
                call.sql("insert into team_points (tournament, team, points, time, language) "
                         "values ($1, $2, $3, $4, $5) on conflict (tournament, team) do update "
                         "set points = team_points.points + excluded.points, time = excluded.time, "
                         "language = excluded.language",
                         seat.tournament, seat.team, added, call.now, team->language);
        }
    }
    return Json();
}

// The last one of a kind that the caller has a seat in.
Reply Tables(Call& call) {
    const std::string type = call.Text("type", 20);
    Json tables = Json::array();
    for (const Seat& seat : SeatsOf(call))
        if (type == seat.booth->name) tables = Json::array({Table(call, seat)});
    return tables;
}

Seat SeatIn(Call& call, const std::string& id) {
    for (const Seat& seat : SeatsOf(call))
        if (seat.Id() == id) return seat;
    throw Refused(Refused::Unfit, "the caller has no part in that tournament");
}

Reply TableByKey(Call& call) { return Table(call, SeatIn(call, call.Text("key", 40))); }

Reply Finish(Call& call) {
    Seat seat = SeatIn(call, call.Text("id", 40));
    if (seat.taken) throw Refused(Refused::TakenBefore);
    const Standing standing = StandingOf(call, seat);
    if (!IsOver(call, seat, standing)) throw Refused(Refused::Unfit, "it still runs");
    if (seat.booth->isForTeams && !seat.points) throw Refused(Refused::Unfit, "he has brought nothing");
    call.sql("update seats set taken = 1 where player = $1 and tournament = $2", call.player, seat.tournament);
    seat.taken = 1;
    return Record(call, seat, standing);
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

void KeepFullHamper(Call& call, int64_t player) {
    for (const Seat& seat : SeatsOf(call, player))
        if (seat.target && seat.end > call.now && IsOver(call, seat, StandingOf(call, seat)))
            call.sql("update seats set ends = $3 where player = $1 and tournament = $2", player, seat.tournament,
                     call.now);
}

void AddTournaments(Calls& calls) {
    // A contest begins and ends for all at the same second, and boards take a moment.
    calls.Changes("tournament.list_v2", List, {.answer = Listed});
    calls.Changes("tournament.score_v2", Score, {.answer = Listed});
    calls.Reads("tournament.lb", Tables);
    calls.Reads("tournament.lb-by-key", TableByKey);
    calls.Reads("tournament.settings", Rules);
    calls.Changes("tournament.finish", Finish);
}

} // namespace server
