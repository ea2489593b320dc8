/*
 * Asks the calendar which events run at chosen moments and the villagers when they win rooms, and
 * compares both with fixed expectations. At turns a written time into milliseconds, and On turns
 * the runs of one moment into a single line of ids, so the dates can be checked as a table. The
 * listing test goes through a Player instead and has to set the fixture's clock first.
 */
#include "valley_test.h"

#include "server/fair/calendar.h"
#include "server/people/villagers.h"

#include <algorithm>
#include <bit>
#include <set>

namespace {

// "2026-01-05 06:00"
int64_t At(const char* text) {
    int y, m, d, h, min;
    std::sscanf(text, "%d-%d-%d %d:%d", &y, &m, &d, &h, &min);
    const std::chrono::sys_days day(std::chrono::year(y) / m / d);
    // Read as UTC, with no zone applied: 2026-01-05 06:00 is day 20458 and 21600 seconds, so
    // 1767592800000. The ll keeps the product in 64 bits.
    return (day.time_since_epoch().count() * 86400ll + h * 3600 + min * 60) * 1000;
}

// What comes and goes, by id.
std::string On(const char* time) {
    // The set sorts the ids, so the expected lines must be alphabetical. A run whose end is 0 has
    // no end and is left out.
    std::set<std::string> ids;
    for (const server::Run& run : server::RunsAt(At(time)))
        if (run.end) ids.insert(run.id);
    std::string all;
    for (const std::string& id : ids) all += (all.empty() ? "" : " ") + id;
    return all;
}

} // namespace

TEST(Calendar, EachDayHasWhatThePageSays) {
    // The first two rows pin a start to the minute. The dates from 2026-01-31 on lie multiples of
    // 28 days apart, so they meet the same place in a cycle of four weeks and only the board's id
    // differs.
    const struct {
        const char *time, *events;
    } cases[] = {
        {"2026-01-05 05:59", ""},
        {"2026-01-05 06:00", "RevuzuZavidaviv TournamentEvent TournamentTeamEvent"},
        {"2026-01-08 18:01", "TournamentTeamEvent"},
        {"2026-01-10 12:00", "BonusTimeTournamentEvent BuddyEvent TournamentTeamEvent"},
        {"2026-01-11 18:01", ""},
        {"2026-01-13 12:00", "TournamentEventTopScore ToyShop"},
        {"2026-01-17 12:00", "RoyalRushTournamentEvent TournamentEventTopPorter ToyShop"},
        {"2026-01-24 12:00",
         "TournamentEventTopScore TournamentTeamEventChest TournamentTeamEventStars VorudUruzadeEvent"},
        {"2026-01-27 12:00", "BonusTimeTournamentEvent PiggyBankCat ToyShop"}, // the clinic again, for four dates
        {"2026-01-31 12:00",
         "PiggyBankCat RoyalRushTournamentEvent TournamentEventDiceChristmas"}, // the pond is frozen
        {"2026-02-28 12:00", "PiggyBankCat RoyalRushTournamentEvent TournamentEventDiceChristmas"},
        {"2026-03-28 12:00", "PiggyBankCat RoyalRushTournamentEvent TournamentEventDice"},
        {"2026-04-25 12:00", "PiggyBankCat RoyalRushTournamentEvent TournamentEventDiceAlpacas"},
        {"2027-01-02 12:00", "PiggyBankCat RoyalRushTournamentEvent TournamentEventDiceChristmas"},
    };
    for (const auto& one : cases) EXPECT_EQ(On(one.time), one.events) << one.time;
}

TEST(Calendar, NoTwoBoardsOrIndividualFairsAtOnceAndNumbersRise) {
    std::map<std::string, server::Run> last;
    for (int64_t time = At("2025-06-01 00:00"); time < At("2028-01-01 00:00"); time += 6 * 3'600'000) {
        int fairs = 0, boards = 0;
        for (const server::Run& run : server::RunsAt(time)) {
            fairs += run.priority == 30 && run.id != "RoyalRushTournamentEvent"; // which takes the key ring's place
            boards += run.id.find("Dice") != run.id.npos || run.id == "VorudUruzadeEvent";
            // An id that turns up for the first time is compared with itself and passes. After
            // that its order must rise exactly when its start does, so a run met again six hours
            // later keeps its number.
            server::Run& before = last.try_emplace(run.id, run).first->second;
            EXPECT_EQ(run.order > before.order, run.start > before.start) << run.id;
            before = run;
        }
        EXPECT_LE(fairs, 1);
        EXPECT_LE(boards, 1);
    }
}

TEST_F(ValleyTest, EventsAreListedAsTheGameReadsThem) {
    now = At("2026-01-12 12:00") / 1000.;
    Player anna(*this);
    const Json list = anna("events.list.authorize", {{"ts", true}});
    const auto find = [](const Json& events, const char* id) {
        const auto found = std::find_if(events.begin(), events.end(), [&](const Json& e) { return e["id"] == id; });
        return found == events.end() ? Json() : *found;
    };
    const Json toys = find(list, "ToyShop");
    EXPECT_EQ(toys["start"], At("2026-01-12 06:00"));
    EXPECT_EQ(toys["end"], At("2026-01-18 18:00"));
    EXPECT_EQ(toys["or"], 736);
    EXPECT_TRUE(Json::parse(toys["customData"].get<std::string>()).is_object());
    EXPECT_EQ(find(list, "DailyTask")["end"], 0) << "which has none";
    EXPECT_TRUE(find(list, "BuddyEvent").is_null());

    const Json all = anna("events.all.authorize", {{"ts", true}});
    // The run of 10 January is over by the 12th, so this list names the next start, while the list
    // above leaves the event out.
    EXPECT_EQ(find(all, "BuddyEvent")["start"], At("2026-02-06 06:00"));
    EXPECT_EQ(find(all, "TournamentEventDice")["start"], At("2026-03-27 06:00"));
    std::set<std::string> ids;
    for (const Json& event : all) EXPECT_TRUE(ids.insert(event["id"]).second) << event["id"];
}

TEST(Villagers, LiveByTheirHabits) {
    ASSERT_GT(server::Villagers().size(), 100u);
    const int64_t start = At("2026-01-05 00:00"), end = At("2026-03-02 00:00"); // 56 days
    std::set<int64_t> ids;
    for (const server::Villager& villager : server::Villagers()) {
        EXPECT_TRUE(ids.insert(villager.id).second && villager.id > 0 && villager.id < 1000) << villager.name;
        const std::vector<int64_t> rooms = villager.WonRooms(7, start, end);
        // Eight whole weeks hold each weekday eight times, and days has one bit for each weekday
        // played: 0x60 has two bits, which makes 16 days.
        const double days = 8 * std::popcount(villager.days);
        // For a villager with 4 rooms a day the mean may lie between 3.15 and 4.85.
        EXPECT_NEAR(double(rooms.size()) / days, villager.rooms, 0.25 + villager.rooms * 0.15) << villager.name;
        for (const int64_t time : rooms) {
            const int64_t hour = time / 3'600'000 % 24;
            EXPECT_TRUE(std::any_of(villager.hours.begin(), villager.hours.end(),
                                    [&](const auto& h) { return hour >= h.first && hour < h.second; }))
                << villager.name << hour;
        }
        // However often one looks, and at whatever part of it.
        std::vector<int64_t> parts = villager.WonRooms(7, start, start + 1'000'000'000);
        // The cut falls 13:46:40 into a day, so a day's wins must not depend on where the question
        // begins, and none may be lost or doubled.
        for (const int64_t time : villager.WonRooms(7, start + 1'000'000'000, end)) parts.push_back(time);
        EXPECT_EQ(parts, rooms);
    }
    const server::Villager* judge = server::FindVillager(34);
    ASSERT_TRUE(judge);
    EXPECT_EQ(judge->days, 0x60u) << "he plays on Saturdays and Sundays";
    EXPECT_FALSE(server::FindVillager(999));
}
