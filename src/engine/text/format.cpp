/*
 * Fills numbered placeholders with values of mixed types. FormatWith first has the plural forms
 * chosen, then copies the text from brace to brace, and each placeholder it understands is written
 * by the value's own AppendTo.
 */
#include "engine/text/format.h"

#include "engine/text/amount.h"
#include "engine/text/plurals.h"

#include <charconv>

namespace engine {

void FormatValue::AppendTo(std::string& out, std::string_view pattern) const {
    switch (kind) {
    case Kind::Text:
        out += text;
        break;
    case Kind::Bool:
        out += whole ? "True" : "False";
        break;
    case Kind::Character:
        out += char(whole);
        break;
    case Kind::Whole:
        // The pattern "," is what WithAmounts puts in; it brings in the language's thousands mark.
        out += pattern == "," ? AmountText(whole) : NumberText(whole, pattern);
        break;
    case Kind::Float:
        // Back to the float it was: widened to a double, 0.1f is 0.100000001490116.
        out += NumberText(float(number), pattern);
        break;
    case Kind::Double:
        out += NumberText(number, pattern);
        break;
    }
}

std::string FormatWith(std::string_view format, std::span<const FormatValue> values) {
    // The recursion ends once HasForms finds none in the chosen text.
    if (HasForms(format)) return FormatWith(ChooseForms(format, values), values);
    std::string out;
    out.reserve(format.size() + 16);
    size_t at = 0;
    while (at < format.size()) {
        const size_t brace = std::min(format.find_first_of("{}", at), format.size());
        out += format.substr(at, brace - at);
        at = brace;
        if (at == format.size()) break;
        if (format.substr(at, 2) == "{{" || format.substr(at, 2) == "}}") {
            out += format[at];
            at += 2;
            continue;
        }
        const size_t end = format.find('}', at);
        size_t index = 0;
        if (format[at] == '{' && end != format.npos) {
            const char *from = format.data() + at + 1, *to = format.data() + end;
            const auto [stop, error] = std::from_chars(from, to, index);
            // The number has to reach the closing brace or a colon, so "{0x}" isn't taken for
            // "{0}".
            if (error == std::errc() && index < values.size() && (stop == to || *stop == ':')) {
                values[index].AppendTo(out, stop == to ? std::string_view() : std::string_view(stop + 1, to));
                at = end + 1;
                continue;
            }
        }
        // Only the brace itself is copied, and the search goes on right behind it: in "{a {0}" the
        // second placeholder is still filled.
        out += format[at++];
    }
    return out;
}

} // namespace engine
