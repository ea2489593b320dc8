#pragma once
#include <cstdint>
#include <string>

namespace engine {

// What players count, 12,500 coins, with what their language puts between the thousands.
std::string AmountText(int64_t count);
void SetThousandsMark(std::string mark);

} // namespace engine
