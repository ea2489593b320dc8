#pragma once
#include "engine/text/number.h"

#include <span>

namespace engine {

// One value for a placeholder. Texts are only looked at, so they have to outlive the call.
class FormatValue {
public:
    FormatValue(bool v) : kind(Kind::Bool), whole(v) {}
    FormatValue(char v) : kind(Kind::Character), whole(v) {}
    FormatValue(float v) : kind(Kind::Float), number(v) {}
    FormatValue(double v) : kind(Kind::Double), number(v) {}
    template <class T>
    requires std::is_integral_v<T> FormatValue(T v) : kind(Kind::Whole), whole(int64_t(v)) {}
    FormatValue(std::string_view v) : text(v) {}
    FormatValue(const std::string& v) : text(v) {}
    FormatValue(const char* v) : text(v ? v : "") {}

    void AppendTo(std::string& out, std::string_view pattern) const;

private:
    enum class Kind : uint8_t { Text, Bool, Character, Whole, Float, Double } kind = Kind::Text;
    int64_t whole = 0;
    double number = 0;
    std::string_view text;
};

// Fills a text that may come from content or a translation: "{0} of {1:N0}", patterns as in NumberText, {{ and }} for
// braces. Truth values read True and False. A placeholder that makes no sense, or has no value, stays as it is written.
std::string FormatWith(std::string_view format, std::span<const FormatValue> values);

template <class... T> std::string Format(std::string_view format, const T&... values) {
    const FormatValue all[sizeof...(T) + 1] = {FormatValue(values)..., FormatValue("")};
    return FormatWith(format, std::span(all, sizeof...(T)));
}

} // namespace engine
