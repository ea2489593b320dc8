#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// What players count, 12,500 coins, with what their language puts between the thousands. In a Format it is {0:,}.
std::string AmountText(int64_t count);
void SetThousandsMark(std::string mark);

// "30%", which others write "30 %" or "%30".
std::string PercentText(int percent);
void SetPercentFormat(std::string format);

// "{0} coins" becomes "{0:,} coins": for texts that people read, where each whole number is an amount.
std::string WithAmounts(std::string_view format);
// All amounts in a text with another mark, or with none: "+12,500" becomes "+12500".
std::string ChangeThousands(std::string_view text, std::string_view from, std::string_view to);
std::string WithPlainAmounts(std::string_view text);

} // namespace engine
