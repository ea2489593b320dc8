#pragma once
#include <optional>
#include <string>
#include <string_view>

// The post of a valley that lives in the game. It has no way out of the house, so its letters stay here until the game
// ends, in memory only: whoever may read them may open every account.
namespace Letters {

void Send(std::string address, std::string digits);             // from any thread
std::optional<std::string> DigitsFor(std::string_view address); // of the newest one
std::string LastDigits();                                       // of all; for journeys

} // namespace Letters
