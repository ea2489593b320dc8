/*
 * Splits a language's plural rules into regular expressions and turns a number into the index of
 * the first one that fits, which ends the text's key.
 */
#include "data/language/pluralisation_forms.h"

#include "engine/base/log.h"
#include "engine/text/format.h"

#include <algorithm>

PluralisationForms::PluralisationForms(std::string_view rules) {
    for (size_t end = 0; end != std::string_view::npos;
         rules.remove_prefix(end == std::string_view::npos ? 0 : end + 1)) {
        end = rules.find(';');
        const std::string_view rule = rules.substr(0, end);
        const engine::Regex& regex = regexs.emplace_back(rule);
        // A broken rule keeps its place in the list, so the forms after it keep their indices.
        if (!regex.Valid()) engine::Log::Error("broken plural form \"" + std::string(rule) + "\": " + regex.Error());
    }
}

size_t PluralisationForms::FormOf(std::string_view number) const {
    const auto fits = [number](const engine::Regex& regex) { return regex.Matches(number); };
    // When no rule fits, the index equals the number of rules, one past the last.
    return size_t(std::find_if(regexs.begin(), regexs.end(), fits) - regexs.begin());
}

std::string PluralisationForms::GetPluralizedKey(std::string_view key, std::string_view number) const {
    return engine::Format("{0}.pf{1}", key, FormOf(number));
}
