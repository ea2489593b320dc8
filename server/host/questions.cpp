/*
 * Turns the rows of the reports table into text. AnswerQuestion picks a function by the question's
 * word, and each of these goes through ForEachPlayer, which loads one account at a time, has
 * ReportsIn unfold and sort its events, and hands them on to be counted or written out. What is
 * counted passes through Report, which gives 0 or an empty text for parameters that are missing or
 * of the wrong kind. Sums over all players live in the function that asks, while what belongs to
 * one player begins anew with each call of `hear`.
 */
#include "server/host/questions.h"

#include "server/host/told.h"
#include "server/words.h"

#include <algorithm>
#include <map>
#include <ostream>
#include <tuple>
#include <utility>

namespace server {
namespace {

// A game may tell anything.
const Json* MemberOf(const Json& data, const char* kind, const char* parameter) {
    const auto all = data.find(kind);
    // The kind may be missing or hold something other than an object; both end as a null pointer,
    // which Has and Text test for.
    if (all == data.end() || !all->is_object()) return nullptr;
    const auto found = all->find(parameter);
    return found == all->end() ? nullptr : &*found;
}

// One event as it was told, with its parameters whatever their kind.
struct Report {
    int64_t account = 0, time = 0; // milliseconds
    std::string name;
    Json data;

    int64_t Int(const char* parameter) const {
        constexpr int64_t most = 1'000'000'000; // the sum of many is still a number
        // 5'000'000'000 counts as 1'000'000'000, so that a single absurd event can't make a sum
        // overflow.
        return Has(parameter) ? std::clamp(MemberOf(data, "i", parameter)->get<int64_t>(), -most, most) : 0;
    }
    // Tells a parameter that is 0 from one that isn't there, which Int alone can't. 5529 passes,
    // but 5529.0 and "5529" don't.
    bool Has(const char* parameter) const {
        const Json* const value = MemberOf(data, "i", parameter);
        return value && value->is_number_integer();
    }
    // A game may say anything, and this gets to the host's screen.
    std::string Text(const char* parameter) const {
        const Json* const value = MemberOf(data, "s", parameter);
        return value && value->is_string() ? OneLine(value->get<std::string>(), 60) : "";
    }
};

// In the order in which they happened.
std::vector<Report> ReportsIn(const Rows& rows) {
    // The number is needed for sorting only, so it stays out of Report.
    struct Numbered {
        Report report;
        int64_t number;
    };
    std::vector<Numbered> all;
    // Columns are read by their place: every statement given to ForEachPlayer has to select
    // account, time, name, told, core, data in this order.
    for (const Row& row : rows) {
        Json told = Unfold(row[3].Text());
        if (!told.is_object()) // a report in the older form
            told = {{"cd", Json::parse(row[4].Text(), nullptr, false)},
                    {"ed", Json::parse(row[5].Text(), nullptr, false)}};
        Json data = told.value("ed", Json()), core = told.value("cd", Json());
        // An event whose parameters can't be read still counts by its name and time, and MemberOf
        // can rely on an object.
        if (!data.is_object()) data = Json::object();
        const int64_t number =
            core.is_object() && core.contains("n") && core["n"].is_number_integer() ? core["n"].get<int64_t>() : 0;
        all.push_back({{row[0].Int(), row[1].Int(), row[2].Text(), std::move(data)}, number});
    }
    // TakeEvent makes milliseconds out of whole seconds, so events of the same second tie on time
    // and the game's own number decides. Those without one count as 0, and full ties keep the
    // order of the rows.
    std::ranges::stable_sort(
        all, {}, [](const Numbered& each) { return std::tuple(each.report.account, each.report.time, each.number); });
    std::vector<Report> reports;
    for (Numbered& each : all) reports.push_back(std::move(each.report));
    return reports;
}

// One player after the other, as what all have told doesn't fit into the memory. `statement` selects what $1 has told.
void ForEachPlayer(Sql& sql, Statement statement, const std::function<void(const std::vector<Report>&)>& hear) {
    // Begins at the very bottom, not at 0, because players of the web build are kept under
    // negative accounts.
    for (int64_t account = INT64_MIN;;) {
        const Rows next = sql("select account from reports where account > $1 order by account limit 1", account);
        if (next.empty()) return;
        // Each round looks for the next larger account, so the loop moves on even if the statement
        // finds nothing for this one.
        account = next.Int();
        // A statement may select only some names and so find no rows. `hear` isn't called then,
        // and may use front() and back() without a test.
        if (const std::vector<Report> reports = ReportsIn(sql(statement, account)); !reports.empty()) hear(reports);
    }
}

std::string Lines(std::vector<std::pair<int64_t, std::string>> rows) {
    // Only the count is compared, the largest first. Equal counts keep the order they came in,
    // which for rows made from a map is that of the names.
    std::ranges::stable_sort(rows, std::greater(), &std::pair<int64_t, std::string>::first);
    std::string text;
    for (const auto& [count, line] : rows) text += line + "\n";
    return text.empty() ? "Nobody has told anything of that yet.\n" : text;
}

// ---- The questions

// What a step of the first hour is called.
std::string StepOf(const Report& report) {
    if (report.name == "TutorialNew") return "lesson " + std::to_string(report.Int("TutorialId"));
    if (report.name == "QuestGet" || report.name == "QuestComplete")
        return (report.name == "QuestGet" ? "quest " : "the end of quest ") + std::to_string(report.Int("QuestId"));
    if (report.name == "HOStart_New") return "search in " + report.Text("HOName");
    if (report.name == "HOComplete_New") return "end of a search in " + report.Text("HOName");
    // Empty says that the event is no step, and WhereTheyStop passes over it.
    return {};
}

std::string WhereTheyStop(Sql& sql) {
    constexpr int64_t hour = 3'600'000;
    std::map<std::string, int64_t> stops;
    int64_t players = 0, stayed = 0;
    ForEachPlayer(sql, "select account, time, name, told, core, data from reports where account = $1",
                  [&](const std::vector<Report>& reports) {
                      ++players;
                      // The hour runs by the clock from the player's first kept event, pauses
                      // included. An event exactly at its end already counts as having stayed.
                      const int64_t end = reports.front().time + hour;
                      if (reports.back().time >= end) {
                          ++stayed;
                          return;
                      }
                      std::string last;
                      // Later steps replace earlier ones: after "quest 5" and some windows, "quest
                      // 5" remains. If no step was told, the empty name is counted and shown as
                      // "nothing at all".
                      for (const Report& report : reports)
                          if (const std::string step = StepOf(report); !step.empty()) last = step;
                      ++stops[last];
                  });
    std::vector<std::pair<int64_t, std::string>> rows;
    for (const auto& [step, count] : stops)
        rows.push_back({count, std::to_string(count) + " stopped after " + (step.empty() ? "nothing at all" : step)});
    // Without rows, Lines would say that nobody has told anything, which is wrong when all have
    // stayed; so it isn't asked then.
    return std::to_string(stayed) + " of " + std::to_string(players) + " played for more than an hour.\n" +
           (rows.empty() ? "" : Lines(rows));
}

std::string WhichRoomsAreLost(Sql& sql) {
    struct Room {
        int64_t played = 0, lost = 0, missing = 0;
    };
    std::map<std::string, Room> rooms;
    ForEachPlayer(
        sql, "select account, time, name, told, core, data from reports where account = $1 and name = 'HOComplete_New'",
        [&](const std::vector<Report>& reports) {
            for (const Report& report : reports) {
                Room& room = rooms[report.Text("HOName")];
                ++room.played;
                // Whatever isn't "Complete" counts as lost, a missing result too.
                if (report.Text("Result") == "Complete") continue;
                ++room.lost;
                room.missing += report.Int("ItemsNotFound");
            }
        });
    std::vector<std::pair<int64_t, std::string>> rows;
    for (const auto& [name, room] : rooms) {
        // A room gets its entry only when a search in it is counted, so `played` is at least 1
        // here. One lost of three gives 33, as the rest is dropped.
        const int64_t percent = room.lost * 100 / room.played;
        std::string line = name + ": " + std::to_string(percent) + " % of " + std::to_string(room.played) + " lost";
        // Adding half the divisor rounds to the nearest: 7 things left over 2 lost searches give
        // (7 + 1) / 2 = 4. The test for `lost` also keeps this from dividing by 0.
        if (room.lost) line += ", with " + std::to_string((room.missing + room.lost / 2) / room.lost) + " things left";
        rows.push_back({percent, line});
    }
    return Lines(rows);
}

using Sums = std::map<std::string, int64_t>;

// Of one player.
void FollowCoins(const std::vector<Report>& reports, Sums& from, Sums& to) {
    // What the player should have by the events so far. Each balance that the game tells is held
    // against it, and the difference is booked too, so that afterwards both agree.
    int64_t balance = 0; // as far as the events account for it
    bool begins = true;  // and has not yet told what he has
    std::string window;  // in which something was won since the last search
    const auto add = [&balance](int64_t& sum, int64_t coins, int sign) {
        sum += coins;
        balance += sign * coins;
    };
    for (const Report& report : reports) {
        if (report.name == "RewardCollect") add(from[report.Text("Source")], report.Int("Coins"), 1);
        if (report.name == "CoinsSpend") add(to[report.Text("Name")], report.Int("CoinsSpend"), -1);
        if (report.name == "HOComplete_New") add(from["searches"], report.Int("CoinsCollect"), 1);
        // A window with "Complete" in its name is remembered as the likely source of coins that no
        // event names, until the next balance is told.
        const std::string opened = report.name == "WindowOpen" ? report.Text("Name") : "";
        if (opened.find("Complete") != opened.npos) window = opened;
        if (!report.Has("CoinsBalance")) continue;
        // Not all that pays says so: the stall, chapters and the chests of a streak are only seen by the purse.
        const int64_t rest = report.Int("CoinsBalance") - balance;
        if (report.name == "HOComplete_New") window = "searches";
        // The first balance holds all that was earned before the first kept event, so its surplus
        // goes under a name of its own, whatever window was open.
        if (std::exchange(begins, false)) window = "what they began with";
        if (rest > 0) add(from[window.empty() ? "something else" : window], rest, 1);
        if (rest < 0) add(to["something else"], -rest, -1);
        // A window explains one balance only; later surpluses mustn't be put down to it.
        window.clear();
    }
}

std::string WhereCoinsGo(Sql& sql) {
    // These grow over all players, whereas FollowCoins starts a fresh balance for each.
    Sums from, to;
    ForEachPlayer(sql,
                  "select account, time, name, told, core, data from reports where account = $1 and name in "
                  "('HOStart_New', 'HOComplete_New', 'RewardCollect', 'CoinsSpend', 'WindowOpen')",
                  [&](const std::vector<Report>& reports) { FollowCoins(reports, from, to); });
    const auto list = [](const Sums& sums) {
        std::vector<std::pair<int64_t, std::string>> rows;
        // Looking a name up in the sums creates it with 0 even if no coins moved, and such names
        // get no line.
        for (const auto& [name, sum] : sums)
            if (sum) rows.push_back({sum, "  " + std::to_string(sum) + " " + name});
        return Lines(rows);
    };
    return "They come from\n" + list(from) + "and go to\n" + list(to);
}

// All of it, an event a line.
void TellAll(Sql& sql, std::ostream& out) {
    ForEachPlayer(sql, "select account, time, name, told, core, data from reports where account = $1",
                  [&](const std::vector<Report>& reports) {
                      // Written out player by player, so no more than one player's events are held
                      // at a time. Times go out in seconds.
                      for (const Report& report : reports)
                          out << report.account << " " << report.time / 1000 << " " << report.name << " " << report.data
                              << "\n";
                  });
}

} // namespace

bool AnswerQuestion(Database& database, std::string_view question, std::ostream& out) {
    bool isKnown = true;
    database.Read([&](Sql& sql) {
        if (question == "stops")
            out << WhereTheyStop(sql);
        else if (question == "rooms")
            out << WhichRoomsAreLost(sql);
        else if (question == "coins")
            out << WhereCoinsGo(sql);
        else if (question == "all")
            TellAll(sql, out);
        else
            isKnown = false;
    });
    return isKnown;
}

} // namespace server
