#pragma once
#include "server/database.h"

namespace server {

// What a designer asks of what the games told: "stops" (where in the first hour do players stop?), "rooms" (which room
// is lost most, and with how many things left?), "coins" (where do they come from, and where do they go?), "all"
// (every event: whose, when in Unix seconds, its name and parameters). Lines to read; empty for an unknown question.
std::string AnswerQuestion(Database& database, std::string_view question);

} // namespace server
