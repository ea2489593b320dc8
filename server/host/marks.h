#pragma once
#include "server/database/database.h"

namespace server {

// What whoever runs a valley has said of a player. docs/valley.md tells how.
struct Marks {
    std::string groups = "{}"; // the A/B test that he takes part in, and as what: {"12":"B"}
    bool tester = false;       // his game shows the testers' panel, and records its log
    bool debug = false;        // his game tells more in it
    bool restored = false;     // the garden that lies here goes on, whatever his device has
};
Marks MarksOf(Sql& sql, int64_t player);

// "1234567 tester", "1234567 group 12_B", "everybody group 12_A,B", "1234567 nothing". Answers all that holds of him
// then; empty where it can't be understood.
std::string Mark(Database& database, std::string_view text);

} // namespace server
