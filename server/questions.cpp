/*
 * Answers a designer's questions from the table of reports, as plain text. AnswerQuestion picks
 * one function by the question's name; that one selects its rows, and ReportsIn turns them into
 * events sorted by account and time. Where players stop and where coins go are worked out in one
 * pass that relies on this order. Except for the list of all events, Lines puts the results in
 * order, the largest number first.
 */
#include "server/questions.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

namespace server {
namespace {

// A game may tell anything.
const Json* MemberOf(const Json& data, const char* kind, const char* parameter) {
    // Null if the kind or the parameter is missing or the kind isn't a map. What is returned
    // points into data and lasts only as long as that does.
    const auto all = data.find(kind);
    if (all == data.end() || !all->is_object()) return nullptr;
    const auto found = all->find(parameter);
    return found == all->end() ? nullptr : &*found;
}

// One event as it was told, with its parameters whatever their kind.
struct Report {
    int64_t account = 0, time = 0; // milliseconds
    std::string name;
    Json data;

    // A parameter that is missing or no whole number counts as 0; where that differs from a real
    // 0, ask Has first. The limit applies to both signs, so billions of such numbers fit into a
    // sum.
    int64_t Int(const char* parameter) const {
        constexpr int64_t most = 1'000'000'000; // the sum of many is still a number
        return Has(parameter) ? std::clamp(MemberOf(data, "i", parameter)->get<int64_t>(), -most, most) : 0;
    }
    bool Has(const char* parameter) const {
        const Json* const value = MemberOf(data, "i", parameter);
        return value && value->is_number_integer();
    }
    std::string Text(const char* parameter) const {
        const Json* const value = MemberOf(data, "s", parameter);
        return value && value->is_string() ? value->get<std::string>() : "";
    }
};

// In the order in which they happened.
std::vector<Report> ReportsIn(const Rows& rows) {
    struct Numbered {
        Report report;
        int64_t number;
    };
    std::vector<Numbered> all;
    for (const Row& row : rows) {
        // Told not to throw, the parser marks broken text as discarded, which is no object either.
        // Such an event stays, only without parameters.
        Json data = Json::parse(row[4].Text(), nullptr, false), core = Json::parse(row[3].Text(), nullptr, false);
        if (!data.is_object()) data = Json::object();
        const int64_t number =
            core.is_object() && core.contains("n") && core["n"].is_number_integer() ? core["n"].get<int64_t>() : 0;
        all.push_back({{row[0].Int(), row[1].Int(), row[2].Text(), std::move(data)}, number});
    }
    // Games tell the time in whole seconds, so many events share one; the number in the core then
    // decides. Where that is equal or missing, too, the order of the rows stays.
    std::ranges::stable_sort(
        all, {}, [](const Numbered& each) { return std::tuple(each.report.account, each.report.time, each.number); });
    std::vector<Report> reports;
    for (Numbered& each : all) reports.push_back(std::move(each.report));
    return reports;
}

// The number only sorts and isn't printed, so a line has to contain it if it is to be read. Rows
// with equal numbers keep the order in which they came.
std::string Lines(std::vector<std::pair<int64_t, std::string>> rows) {
    std::ranges::stable_sort(rows, std::greater(), &std::pair<int64_t, std::string>::first);
    std::string text;
    for (const auto& [count, line] : rows) text += line + "\n";
    return text.empty() ? "Nobody has told anything of that yet.\n" : text;
}

// ---- The questions

// What a step of the first hour is called.
std::string StepOf(const Report& report) {
    // Empty for any other event, which then leaves the last step as it was.
    if (report.name == "TutorialNew") return "lesson " + std::to_string(report.Int("TutorialId"));
    if (report.name == "QuestGet" || report.name == "QuestComplete")
        return (report.name == "QuestGet" ? "quest " : "the end of quest ") + std::to_string(report.Int("QuestId"));
    if (report.name == "HOStart_New") return "search in " + report.Text("HOName");
    if (report.name == "HOComplete_New") return "end of a search in " + report.Text("HOName");
    return {};
}

// A player whose last event comes within an hour of his first has stopped, at the last step he
// told by then. With steps at minutes 5 and 50 and a last event at minute 59 he stopped after the
// one at 50; with one more event at minute 60 he counts as having stayed.
std::string WhereTheyStop(Sql& sql) {
    constexpr int64_t hour = 3'600'000;
    struct Way {
        int64_t begin = 0, last = 0;
        std::string step;
    };
    std::map<int64_t, Way> ways;
    for (const Report& report : ReportsIn(sql("select account, time, name, core, data from reports"))) {
        Way& way = ways[report.account];
        // Events come in order of time, so the first one seen of an account is its beginning.
        if (!way.begin) way.begin = report.time;
        way.last = report.time;
        if (const std::string step = StepOf(report); !step.empty() && report.time < way.begin + hour) way.step = step;
    }
    std::map<std::string, int64_t> stops;
    int64_t stayed = 0;
    for (const auto& [account, way] : ways) way.last < way.begin + hour ? void(++stops[way.step]) : void(++stayed);
    std::vector<std::pair<int64_t, std::string>> rows;
    for (const auto& [step, count] : stops)
        rows.push_back({count, std::to_string(count) + " stopped after " + (step.empty() ? "nothing at all" : step)});
    // If everybody stayed there are no rows, and Lines would wrongly say that nobody has told
    // anything.
    return std::to_string(stayed) + " of " + std::to_string(ways.size()) + " played for more than an hour.\n" +
           (rows.empty() ? "" : Lines(rows));
}

std::string WhichRoomsAreLost(Sql& sql) {
    struct Room {
        int64_t played = 0, lost = 0, missing = 0;
    };
    std::map<std::string, Room> rooms;
    for (const Report& report :
         ReportsIn(sql("select account, time, name, core, data from reports where name = 'HOComplete_New'"))) {
        Room& room = rooms[report.Text("HOName")];
        ++room.played;
        // Any other result, or none, counts as lost.
        if (report.Text("Result") == "Complete") continue;
        ++room.lost;
        room.missing += report.Int("ItemsNotFound");
    }
    std::vector<std::pair<int64_t, std::string>> rows;
    for (const auto& [name, room] : rooms) {
        // Rounded down: 2 lost of 3 are 66 %. A room exists here only through a search that ended,
        // so played is at least 1.
        const int64_t percent = room.lost * 100 / room.played;
        std::string line = name + ": " + std::to_string(percent) + " % of " + std::to_string(room.played) + " lost";
        // The average over lost searches only, rounded to the nearest: 7 things in 2 searches are
        // 3.5 and become 4.
        if (room.lost) line += ", with " + std::to_string((room.missing + room.lost / 2) / room.lost) + " things left";
        rows.push_back({percent, line});
    }
    return Lines(rows);
}

// Keeps a purse for each player from the sums that events name, and compares it with the balance
// that the game tells. What differs came or went unnamed. If the purse should hold 600 and the
// game says 650, 50 go to the window that was open last, or to something else.
std::string WhereCoinsGo(Sql& sql) {
    std::map<std::string, int64_t> from, to;
    int64_t player = 0, balance = 0; // as far as the events account for it
    bool begins = false;             // and has not yet told what he has
    std::string window;              // in which something was won since the last search
    for (const Report& report :
         ReportsIn(sql("select account, time, name, core, data from reports where name = 'HOStart_New' or name = "
                       "'HOComplete_New' or name = 'RewardCollect' or name = 'CoinsSpend' or name = 'WindowOpen'"))) {
        const auto add = [&balance](int64_t& sum, int64_t coins, int sign) {
            sum += coins;
            balance += sign * coins;
        };
        // All events of an account stand together, so a change of account means a new player,
        // whose purse starts from nothing.
        if (std::exchange(player, report.account) != report.account) {
            balance = 0;
            begins = true;
            window.clear();
        }
        // An event's own coins are added before its balance is looked at below; otherwise they
        // would count a second time as unexplained.
        if (report.name == "RewardCollect") add(from[report.Text("Source")], report.Int("Coins"), 1);
        if (report.name == "CoinsSpend") add(to[report.Text("Name")], report.Int("CoinsSpend"), -1);
        if (report.name == "HOComplete_New") add(from["searches"], report.Int("CoinsCollect"), 1);
        const std::string opened = report.name == "WindowOpen" ? report.Text("Name") : "";
        // Other windows don't replace it, so a reward is still put down to the right one if more
        // windows open before the next balance.
        if (opened.find("Complete") != opened.npos) window = opened;
        // Without a balance there is nothing to compare, and the difference waits for the next
        // event that has one.
        if (!report.Has("CoinsBalance")) continue;
        // Not all that pays says so: the stall, chapters and the chests of a streak are only seen by the purse.
        const int64_t rest = report.Int("CoinsBalance") - balance;
        // The later line wins: what is left over at the end of a search belongs to searches, but
        // at a player's first balance it is what he began with, whatever the event.
        if (report.name == "HOComplete_New") window = "searches";
        if (std::exchange(begins, false)) window = "what they began with";
        // Adding the rest also moves the purse, which then equals the told balance, so no
        // difference is counted twice.
        if (rest > 0) add(from[window.empty() ? "something else" : window], rest, 1);
        if (rest < 0) add(to["something else"], -rest, -1);
        // A window explains only the first balance after it.
        window.clear();
    }
    const auto list = [](const std::map<std::string, int64_t>& sums) {
        std::vector<std::pair<int64_t, std::string>> rows;
        for (const auto& [name, sum] : sums)
            if (sum) rows.push_back({sum, "  " + std::to_string(sum) + " " + name});
        return Lines(rows);
    };
    return "They come from\n" + list(from) + "and go to\n" + list(to);
}

// All of it, an event a line.
std::string WhatWasTold(Sql& sql) {
    std::string text;
    for (const Report& report : ReportsIn(sql("select account, time, name, core, data from reports")))
        text += std::to_string(report.account) + " " + std::to_string(report.time / 1000) + " " + report.name + " " +
                report.data.dump() + "\n";
    return text.empty() ? "Nobody has told anything yet.\n" : text;
}

} // namespace

// An unknown question gives an empty text, while a known one always gives at least a sentence,
// even without any reports, so a caller can tell them apart.
std::string AnswerQuestion(Database& database, std::string_view question) {
    std::string answer;
    database.Read([&](Sql& sql) {
        answer = question == "stops"   ? WhereTheyStop(sql)
                 : question == "rooms" ? WhichRoomsAreLost(sql)
                 : question == "coins" ? WhereCoinsGo(sql)
                 : question == "all"   ? WhatWasTold(sql)
                                       : "";
    });
    return answer;
}

} // namespace server
