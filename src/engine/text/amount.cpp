#include "engine/text/amount.h"

#include "engine/text/number.h"

namespace engine {

static std::string& ThousandsMark() {
    static std::string mark = ",";
    return mark;
}

std::string AmountText(int64_t count) { return NumberText(count, "N0", ThousandsMark()); }
void SetThousandsMark(std::string mark) { ThousandsMark() = std::move(mark); }

} // namespace engine
