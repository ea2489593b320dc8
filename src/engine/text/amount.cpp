/*
 * Writes whole numbers and percentages the way a language wants them, and changes such amounts
 * inside finished texts. The thousands mark and the percent pattern are each kept once for the
 * whole program, so setting one affects all later calls.
 */
#include "engine/text/amount.h"

#include "engine/text/format.h"

namespace engine {

// Made at the first call, so it is ready even while other statics are being set up.
static std::string& ThousandsMark() {
    static std::string mark = ",";
    return mark;
}

std::string AmountText(int64_t count) { return NumberText(count, "N0", ThousandsMark()); }
void SetThousandsMark(std::string mark) { ThousandsMark() = std::move(mark); }

static std::string& PercentFormat() {
    static std::string format = "{0}%";
    return format;
}

std::string PercentText(int percent) { return Format(PercentFormat(), percent); }
void SetPercentFormat(std::string format) { PercentFormat() = std::move(format); }

// Only a bare placeholder with one digit changes: "{0}" becomes "{0:,}", while "{12}" and "{0:N0}"
// stay.
std::string WithAmounts(std::string_view format) {
    std::string out;
    for (size_t i = 0; i < format.size(); ++i) {
        if (format[i] == '}' && i > 1 && format[i - 2] == '{' && format[i - 1] >= '0' && format[i - 1] <= '9')
            out += ":,";
        out += format[i];
    }
    return out;
}

static size_t DigitsAt(std::string_view text, size_t at) {
    return std::min(text.find_first_not_of("0123456789", at), text.size()) - at;
}

std::string ChangeThousands(std::string_view text, std::string_view from, std::string_view to) {
    if (from.empty()) return std::string(text);
    std::string out;
    for (size_t at = 0; at < text.size();) {
        size_t digits = DigitsAt(text, at);
        if (digits == 0) {
            out += text[at++];
            continue;
        }
        std::string with(text.substr(at, digits));
        size_t end = at + digits;
        // An amount starts with one to three digits and has exactly three after each mark, so
        // "1234,567" and "12,34" stay as they are.
        bool isAmount = digits <= 3;
        // A mark with no digit behind it ends the number, as the comma in "5, 6" does.
        while (text.substr(end).starts_with(from) && (digits = DigitsAt(text, end + from.size())) > 0) {
            isAmount = isAmount && digits == 3;
            end += from.size() + digits;
            with.append(to).append(text.substr(end - digits, digits));
        }
        out += isAmount ? with : text.substr(at, end - at); // "30.12.2026" has points, too
        at = end;
    }
    return out;
}

std::string WithPlainAmounts(std::string_view text) { return ChangeThousands(text, ThousandsMark(), {}); }

} // namespace engine
