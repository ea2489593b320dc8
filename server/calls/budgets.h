#pragma once
#include "server/database/database.h"

#include <atomic>
#include <unordered_map>

namespace server {

// Who calls, as far as he has shown it.
struct Caller {
    std::string from; // his machine
    std::string method;
    int64_t player = 0, account = 0; // both 0: a stranger
};

// How much one may ask of this valley, and leave in it. All of it goes by the valley's clock.
class Budgets {
public:
    Budgets(Database& database, const Options& options) : database(database), options(options) {}

    // Whether he may call by now. Then it counts, as so many usual calls.
    bool MayCall(const Caller& caller, double worth = 1);
    // Whether so many bytes more may stay here for good.
    bool MayLeave(const Caller& caller, size_t bytes);
    // Whether the host may hear another line from there.
    bool MayTell(const std::string& from);
    // Whether the disk has room for more than gardens.
    bool HasRoom();

private:
    struct Budget {
        double calls, since;
        int64_t minute = 0, untold = 0, others = 0; // what other processes don't know yet, and what they have told
    };
    bool Take(const std::string& who, double perSecond, double worth);
    bool Leave(const std::string& who, size_t bytes);
    bool IsKnown(const Caller& caller);
    void TellOthers(const std::string& who, int64_t calls);

    Database& database;
    const Options& options;
    std::mutex mutex;
    std::unordered_map<std::string, Budget> budgets, older;
    double turned = 0; // when the budgets became the older ones
    int64_t today = 0;
    std::unordered_map<std::string, size_t> left; // today
    std::atomic<int64_t> lookedAt = 0;
    std::atomic<bool> hasRoom = true;
};

// Of the newer addresses anybody gets a whole network, with room for 65,536 homes.
std::string NetworkOf(const std::string& address);

// Whether somebody has played here on a few days, and so is more than a name that somebody made up. By his garden's
// number, or by his account's where that is 0.
constexpr int64_t DaysToBeKnown = 3;
bool IsKnown(Sql& sql, int64_t player, int64_t account = 0);

} // namespace server
