#include "server/calls/budgets.h"

#include "server/calls/secrets.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cmath>
#include <filesystem>

namespace server {
namespace {

// Who has how much: calls a second, and as many as he has saved up at once.
constexpr double OfCaller = 20;   // a player or an account
constexpr double OfHome = 200;    // all of them at one address, enough for some hundred games
constexpr double OfKnown = 200;   // those there who have played here for days: newcomers don't touch it
constexpr double OfStrangers = 5; // all at one address who don't show who they are, for each method
constexpr double OfLog = 0.1;     // lines that the host hears from an address: nobody fills his evening
constexpr double AtOnce = 100;

// And bytes a day: all at an address, those there who are known, and its strangers, for each method.
constexpr size_t LeftADay = 200 << 20;

constexpr double Remembered = AtOnce / OfLog; // seconds
constexpr size_t MostBudgets = 500'000;

constexpr int64_t Untold = 10; // calls that other processes needn't know of

} // namespace

// Nobody who makes a noise at an address keeps the others there out, and who makes up players and accounts gets no more
// than one home has. Other programs on this machine are its host's affair.
bool Budgets::MayCall(const Caller& caller, double worth) {
    if (!options.limited) return true;
    const auto& [from, method, player, account] = caller;
    if (!player && !account) return Take(from + " " + method, OfStrangers, worth);
    return Take(player ? "player " + std::to_string(player) : "account " + std::to_string(account), OfCaller, worth) &&
           (from.starts_with("127.") || Take(from, OfHome, worth) ||
            (IsKnown(caller) && Take(from + " known", OfKnown, worth)));
}

bool Budgets::MayTell(const std::string& from) { return !options.limited || Take(from + " tells", OfLog, 1); }

bool Budgets::IsKnown(const Caller& caller) {
    bool is = false;
    database.Read([&](Sql& sql) { is = server::IsKnown(sql, caller.player, caller.account); });
    return is;
}

bool Budgets::Take(const std::string& who, double perSecond, double worth) {
    const double now = options.clock();
    std::unordered_map<std::string, Budget> forgotten; // destroyed after the lock, so that nobody waits for it
    std::unique_lock lock(mutex);
    // Who hasn't called since has long had all of it back. Looking through them all would keep everybody waiting.
    if (std::abs(now - turned) > Remembered || budgets.size() > MostBudgets) {
        turned = now;
        forgotten = std::exchange(older, std::exchange(budgets, {}));
    }
    if (auto known = older.extract(who)) budgets.insert(std::move(known));
    Budget& budget = budgets.try_emplace(who, Budget{AtOnce, now}).first->second;
    const double passed = std::max(0.0, now - std::exchange(budget.since, now)); // the clock may be set back
    budget.calls = std::min(AtOnce, budget.calls + passed * perSecond);
    if (budget.calls < 1) return false;
    budget.calls -= worth;
    if (!options.shared || (budget.untold += int64_t(worth)) < Untold) return true;

    // Few callers ever get there.
    const int64_t told = std::exchange(budget.untold, 0);
    if (budget.calls > AtOnce - double(Untold)) return true;
    lock.unlock();
    TellOthers(who, told);
    return true;
}

// Tells the other processes of a busy caller's calls, and hears how many there were in all within this minute.
void Budgets::TellOthers(const std::string& who, int64_t calls) {
    const auto minute = int64_t(options.clock() / 60);
    int64_t all = 0;
    try {
        database.Change([&](Sql& sql) {
            sql("delete from busy where minute < $1", minute - 1);
            sql("insert into busy (minute, who, calls) values ($1, $2, $3) on conflict (minute, who) do update "
                "set calls = busy.calls + excluded.calls",
                minute, who, calls);
            all = sql("select calls from busy where minute = $1 and who = $2", minute, who).Int();
        });
    } catch (const std::exception&) {
        return; // the database is away: the call hears of it, and a line in the log needs none
    }
    const std::lock_guard lock(mutex);
    const auto found = budgets.find(who);
    if (found == budgets.end()) return;
    Budget& budget = found->second;
    if (std::exchange(budget.minute, minute) != minute) budget.others = 0;
    budget.calls -= double(std::max<int64_t>(0, all - calls - budget.others));
    budget.others = all;
}

bool Budgets::MayLeave(const Caller& caller, size_t bytes) {
    if (!options.limited) return true;
    const std::string home = NetworkOf(caller.from);
    if (!caller.player && !caller.account) return Leave(home + " " + caller.method, bytes);
    return Leave(home, bytes) || (IsKnown(caller) && Leave(home + " known", bytes));
}

bool Budgets::Leave(const std::string& who, size_t bytes) {
    const auto day = int64_t(options.clock() / 86'400);
    std::unordered_map<std::string, size_t> forgotten;
    const std::lock_guard lock(mutex);
    if (std::exchange(today, day) != day) forgotten = std::exchange(left, {});
    size_t& his = left[who];
    return his + bytes <= LeftADay && (his += bytes, true);
}

bool Budgets::HasRoom() {
    if (!options.spareRoom) return true;
    const auto second = int64_t(options.clock()); // the disk is asked once a second
    if (lookedAt.exchange(second) == second) return hasRoom;
    std::error_code unknown;
    const auto room = std::filesystem::space(options.data, unknown);
    const bool has = unknown || room.available > options.spareRoom;
    if (hasRoom.exchange(has) && !has)
        options.log("The disk is nearly full: what is left is kept for the gardens of those who play here");
    return has;
}

std::string NetworkOf(const std::string& address) {
    in6_addr parts{};
    if (inet_pton(AF_INET6, address.c_str(), &parts) != 1 || IN6_IS_ADDR_V4MAPPED(&parts)) return address;
    return Hex(parts.s6_addr, 6);
}

bool IsKnown(Sql& sql, int64_t player, int64_t account) {
    const Rows days = player ? sql("select days from players where id = $1", player)
                             : sql("select days from players where account = $1 and account <> 0", account);
    return days.Int() >= DaysToBeKnown;
}

} // namespace server
