/*
 * Turns numbers into decimal text and back with std::to_chars and std::from_chars, which know no
 * locale. Without a pattern, Append writes the shortest form. With one, Text picks the way: Digits
 * breaks the number into a Decimal, and Plain (D, F, N) or Pattern (places of 0 and #) rounds that
 * and writes it out. Rounding thus works on the shortest decimal digits, not on the binary value.
 * Parse goes the other way and writes its result only on success.
 */
#include "engine/text/number.h"

#include "engine/text/pieces.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

// 12.5 is the digits 125 with the point behind 2 of them.
struct Decimal {
    bool negative = false;
    std::string digits; // without zeros at either end; empty: 0
    // How many digits stand before the point. It may be negative or beyond the digits: 0.05 is "5"
    // with point -1, 1200 is "12" with point 4.
    int point = 0;

    void Round(int decimals) {
        // The number of digits that survive. At 0 the first digit still decides, so 0.5 without
        // decimals becomes 1; below 0 the number is less than a tenth of the last place and turns
        // into 0.
        const int keep = point + decimals;
        if (keep >= int(digits.size())) return;
        const bool up = keep >= 0 && digits[size_t(keep)] >= '5';
        digits.resize(size_t(std::max(keep, 0)));
        // A 9 that is raised turns into a 0, which isn't stored, and the carry moves left. When no
        // digit is left the number grows by one: 9.96 to one decimal goes from "99" to "1" with
        // point 2, which is 10.
        if (up) {
            while (!digits.empty() && digits.back() == '9') digits.pop_back();
            if (digits.empty()) {
                digits = "1";
                ++point;
            } else {
                ++digits.back();
            }
        }
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        if (digits.empty()) point = 0;
    }

    // The digit worth 10^power.
    char At(int power) const {
        // Powers outside the stored digits read as 0, which brings back the zeros that were
        // stripped. In 12.5, power -1 is index 2 - 1 + 1 = 2, the 5.
        const int i = point - 1 - power;
        return i < 0 || i >= int(digits.size()) ? '0' : digits[size_t(i)];
    }
    bool IsZero() const { return digits.empty(); }
};

template <class T> Decimal Digits(T value) {
    Decimal d;
    char text[64];
    if constexpr (std::is_integral_v<T>) {
        char* const end = std::to_chars(text, std::end(text), value).ptr;
        d.negative = value < 0;
        // The sign is skipped in the text instead of negating the value, since the lowest int64_t
        // has no positive counterpart.
        d.digits.assign(text + d.negative, end);
        d.point = int(d.digits.size());
    } else {
        // Scientific form gives digits and exponent apart: 12.5 is "1.25e+01", so the digits are
        // 125 and the point is 1 + 1 = 2. from_chars takes no plus sign, so that is stepped over.
        const char* end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific).ptr;
        const char* e = std::find(text, text + (end - text), 'e');
        d.negative = value < 0;
        for (const char* c = text; c < e; ++c)
            if (*c != '.') d.digits += *c;
        const char* exponent = e + 1 + (e[1] == '+');
        std::from_chars(exponent, end, d.point);
        ++d.point;
    }
    while (!d.digits.empty() && d.digits.back() == '0') d.digits.pop_back();
    if (d.digits.empty()) d.point = 0;
    return d;
}

std::string Plain(Decimal d, int wholeDigits, int decimals, std::string_view group) {
    d.Round(decimals);
    // The sign is settled after rounding, so -0.001 with two decimals is "0.00".
    std::string out = d.negative && !d.IsZero() ? "-" : "";
    for (int power = std::max(d.point, wholeDigits) - 1; power >= 0; --power) {
        out += d.At(power);
        if (power > 0 && power % 3 == 0) out += group;
    }
    if (decimals > 0) out += '.';
    for (int i = 1; i <= decimals; ++i) out += d.At(-i);
    return out;
}

std::string Pattern(Decimal d, std::string_view pattern) {
    // Which powers the places stand for, from the number of places on both sides of the point.
    const size_t dot = std::min(pattern.find('.'), pattern.size());
    const auto places = [](std::string_view part) {
        return int(std::count_if(part.begin(), part.end(), [](char c) { return c == '0' || c == '#'; }));
    };
    const int whole = places(pattern.substr(0, dot)), decimals = places(pattern.substr(dot));
    d.Round(decimals);

    // From the outermost 0 inwards every place is filled.
    int highest = d.point - 1, lowest = d.point - int(d.digits.size());
    int power = whole;
    for (const char c : pattern) {
        if (c != '0' && c != '#') continue;
        --power;
        if (c == '0') {
            highest = std::max(highest, power);
            lowest = std::min(lowest, power);
        }
    }

    std::string out = d.negative && !d.IsZero() ? "-" : "";
    power = whole;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (c == '0' || c == '#') {
            // The first place also takes the digits that have none of their own.
            if (power == whole)
                for (int extra = highest; extra >= whole; --extra) out += d.At(extra);
            --power;
            if (power >= 0 ? power <= highest : power >= lowest) out += d.At(power);
        } else if (i == dot) {
            if (whole == 0)
                for (int extra = highest; extra >= 0; --extra) out += d.At(extra);
            if (lowest < 0) out += '.';
        } else {
            out += c;
        }
    }
    return out;
}

template <class T> std::string Text(T value, std::string_view pattern, std::string_view group) {
    // NaN and infinity have no digits to take apart, so they leave before any pattern is looked
    // at.
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(value)) return NumberText(value);
    if (pattern.empty()) {
        if constexpr (std::is_integral_v<T>)
            return std::to_string(value);
        else
            return NumberText(value);
    }
    const char kind = char(pattern[0] & ~32);
    int count = -1;
    if (kind >= 'A' && kind <= 'Z') {
        const char *from = pattern.data() + 1, *to = pattern.data() + pattern.size();
        const bool plain = from == to || (std::from_chars(from, to, count).ptr == to && count >= 0 && count <= 99);
        if (plain && kind == 'D') return Plain(Digits(value), std::max(count, 1), 0, {});
        if (plain && kind == 'F') return Plain(Digits(value), 1, count < 0 ? 2 : count, {});
        if (plain && kind == 'N') return Plain(Digits(value), 1, count < 0 ? 2 : count, group);
    }
    if (pattern.find_first_of("0#") == pattern.npos) return Text(value, {}, group);
    return Pattern(Digits(value), pattern);
}

template <class T> void Append(std::string& text, T value) {
    if (std::isnan(value)) {
        text += "NaN";
        return;
    }
    if (std::isinf(value)) {
        text += value < 0 ? "-Infinity" : "Infinity";
        return;
    }
    char digits[64];
    const T size = std::abs(value);
    const bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    const auto form = plain ? std::chars_format::fixed : std::chars_format::scientific;
    // A negative zero is replaced by a plain one, so no "-0" is written.
    char* end = std::to_chars(digits, std::end(digits), value == 0 ? T(0) : value, form).ptr;
    std::replace(digits, end, 'e', 'E');
    text.append(digits, end);
}

template <class T> bool Parse(std::string_view text, T& value) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    // from_chars refuses a plus sign, so one is dropped, but not from "+-5", which stays invalid.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T read;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    // The number has to reach the end: "12px" fails, and so does "1.5" for an int. One that is out
    // of range for T fails too.
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return false;
    value = read;
    return true;
}

} // namespace

void AppendNumber(std::string& text, double value) { Append(text, value); }
void AppendNumber(std::string& text, float value) { Append(text, value); }

std::string NumberText(double value) {
    std::string text;
    Append(text, value);
    return text;
}

std::string NumberText(float value) {
    std::string text;
    Append(text, value);
    return text;
}

std::string NumberText(double value, std::string_view pattern, std::string_view group) {
    return Text(value, pattern, group);
}
std::string NumberText(float value, std::string_view pattern, std::string_view group) {
    return Text(value, pattern, group);
}
std::string NumberText(int64_t value, std::string_view pattern, std::string_view group) {
    return Text(value, pattern, group);
}

bool ParseNumber(std::string_view text, int& value) { return Parse(text, value); }
bool ParseNumber(std::string_view text, int64_t& value) { return Parse(text, value); }
bool ParseNumber(std::string_view text, float& value) { return Parse(text, value); }
bool ParseNumber(std::string_view text, double& value) { return Parse(text, value); }

size_t ParseNumbers(std::string_view text, std::span<float> values) {
    size_t count = 0;
    while (!text.empty()) {
        // Room is checked before the write. Numbers before a bad one are already in `values` when
        // 0 comes back. A comma at the very end adds nothing: "1,2," gives 2.
        if (count == values.size() || !ParseNumber(TakeUntil(text, ','), values[count++])) return 0;
    }
    return count;
}

} // namespace engine
