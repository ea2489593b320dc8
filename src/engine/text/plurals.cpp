/*
 * Packs the forms of a text into one string and later picks one by number. JoinForms sets them
 * between two Edge marks, parted by Between; both ChooseForms go through Choose, which replaces
 * each such block by one form. The digits come from the caller or from the first value shown by
 * the last form that is a number, and ruleOfLanguage, shared by all callers, turns them into the
 * index of a form.
 */
#include "engine/text/plurals.h"

#include "engine/text/amount.h"
#include "engine/text/format.h"

#include <algorithm>

namespace engine {
namespace {

// No text that is written by people has these.
constexpr char Edge = '\x1e', Between = '\x1f';

FormRule ruleOfLanguage = [](std::string_view digits) -> size_t { return digits == "1" ? 0 : 1; };

// "<color=red>12</color>" is twelve, "1,200" twelve hundred, "2:30" isn't a number.
std::string DigitsOf(const FormatValue& value) {
    std::string shown, digits;
    value.AppendTo(shown, {});
    bool isInTag = false;
    for (const char c : shown) {
        if (c == '<') isInTag = true;
        if (!isInTag) digits += c;
        if (c == '>') isInTag = false;
    }
    digits = WithPlainAmounts(digits);
    // An empty result means "not a number": FirstNumberIn then tries the next placeholder.
    return digits.find_first_not_of("0123456789") == digits.npos ? digits : std::string();
}

// The last form has every placeholder; "one" and "two" may have done without.
std::string FirstNumberIn(std::string_view lastForm, std::span<const FormatValue> values) {
    for (size_t at = 0; (at = lastForm.find('{', at)) != lastForm.npos; ++at) {
        if (at + 1 >= lastForm.size()) break;
        // One character is read as the index. One below '0' becomes a huge size_t and fails the
        // range test just like one that is too high.
        const size_t index = size_t(lastForm[at + 1] - '0');
        if (index >= values.size()) continue;
        if (std::string digits = DigitsOf(values[index]); !digits.empty()) return digits;
    }
    return {};
}

// `digitsFor` is told a text's last form.
template <class DigitsFor> std::string Choose(std::string_view text, DigitsFor digitsFor) {
    std::string out;
    while (!text.empty()) {
        const size_t from = std::min(text.find(Edge), text.size()), to = text.find(Edge, from + 1);
        out += text.substr(0, from);
        if (to == text.npos) break;
        std::string_view forms = text.substr(from + 1, to - from - 1);
        text.remove_prefix(to + 1);
        const std::string digits = digitsFor(forms.substr(forms.rfind(Between) + 1));
        // The index of the form is the number of forms to skip, and skipping stops at the last
        // one. With the forms "1 coin" and "{0} coins", 5 skips one and gives the second; without
        // digits the last form is taken.
        for (size_t skip = digits.empty() ? forms.npos : ruleOfLanguage(digits); skip > 0; --skip) {
            const size_t end = forms.find(Between);
            if (end == forms.npos) break;
            forms.remove_prefix(end + 1);
        }
        out += forms.substr(0, forms.find(Between));
    }
    return out;
}

} // namespace

std::string JoinForms(const std::vector<std::string>& forms) {
    std::string text(1, Edge);
    for (const std::string& form : forms) {
        if (text.size() > 1) text += Between;
        text += form;
    }
    return text + Edge;
}

bool HasForms(std::string_view text) { return text.find(Edge) != text.npos; }
// Choose calls the rule without a test, so it must not be null.
void SetFormRule(FormRule rule) { ruleOfLanguage = rule; }

std::string ChooseForms(std::string_view text, std::string_view digits) {
    return Choose(text, [digits](std::string_view) { return std::string(digits); });
}

std::string ChooseForms(std::string_view text, std::span<const FormatValue> values) {
    return Choose(text, [values](std::string_view lastForm) { return FirstNumberIn(lastForm, values); });
}

} // namespace engine
