#include "server/database/future.h"

namespace server {
namespace {

constexpr int64_t Earliest = 1'735'689'600'000; // 2025: a clock that says less isn't right now, but was before

// Seats at the fair and parcels wait for their time instead.
const Statement happened[] = {
    "update codes set made = $1 where made > $1",          "update tickets set made = $1 where made > $1",
    "update keys set used = $1 where used > $1",           "update posted set time = $1 where time > $1",
    "update guesses set time = $1 where time > $1",        "update players set seen = $1 where seen > $1",
    "update teams set founded = $1 where founded > $1",    "update members set joined = $1 where joined > $1",
    "update requests set time = $1 where time > $1",
    "delete from notes where time > $1 and writer < 1000", // villagers say it again when its time comes
    "update notes set time = $1 where time > $1",          "update notes set changed = $1 where changed > $1",
    "update letters set waits = $1 where waits > $1",      "update letters set updated = $1 where updated > $1",
    "update letters set seen = $1 where seen > $1",        "update letter_notes set time = $1 where time > $1",
};

} // namespace

void ForgetFuture(Sql& sql, int64_t now) {
    if (now < Earliest) return;
    for (const Statement& statement : happened) sql(statement, now);
}

} // namespace server
