#pragma once
#include "server/database/database.h"

#include <iosfwd>

namespace server {

// What a designer asks of what the games told: "stops" (where in the first hour do players stop?), "rooms" (which room
// is lost most, and with how many things left?), "coins" (where do they come from, and where do they go?), "all"
// (every event: whose, when in Unix seconds, its name and parameters). Writes lines to read; false for an unknown
// question.
bool AnswerQuestion(Database& database, std::string_view question, std::ostream& out);

} // namespace server
