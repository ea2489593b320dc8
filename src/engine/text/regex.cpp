/*
 * Wraps PCRE2 for searching and replacing in UTF-8 texts. The constructor compiles the pattern
 * once and keeps either the code or the error; Find does a single search, FindAll repeats it from
 * the end of the last match, and both Replace build on FindAll. Groups are views into the searched
 * text, so a Match must not be used after that text is gone.
 */
#include "engine/text/regex.h"

// Has to stand before the include: it selects the 8-bit functions behind names such as
// pcre2_match.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace engine {
namespace {

// One context serves all searches. A search that exceeds a limit returns a negative number, which
// Find reports as no match.
pcre2_match_context* Limits() {
    static pcre2_match_context* const limits = [] {
        pcre2_match_context* context = pcre2_match_context_create(nullptr);
        pcre2_set_match_limit(context, 200'000);
        pcre2_set_depth_limit(context, 20'000);
        pcre2_set_heap_limit(context, 8 * 1024); // in KB
        return context;
    }();
    return limits;
}

} // namespace

Regex::Regex(std::string_view pattern, Case letters) {
    int number = 0;
    size_t offset = 0;
    const uint32_t options =
        PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF | (letters == Case::Ignored ? PCRE2_CASELESS : 0);
    pcre2_code* compiled =
        pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(), options, &number, &offset, nullptr);
    if (compiled) {
        // Copies of a Regex share the compiled code, and the last of them frees it.
        code = {compiled, [](void* c) { pcre2_code_free(static_cast<pcre2_code*>(c)); }};
        return;
    }
    unsigned char message[256];
    pcre2_get_error_message(number, message, sizeof message);
    error = std::string(reinterpret_cast<const char*>(message)) + " at " + std::to_string(offset);
}

std::optional<Regex::Match> Regex::Find(std::string_view text, size_t from) const {
    if (!code || from > text.size()) return {};
    const auto* compiled = static_cast<const pcre2_code*>(code.get());
    const std::unique_ptr<pcre2_match_data, void (*)(pcre2_match_data*)> data(
        pcre2_match_data_create_from_pattern(compiled, nullptr), pcre2_match_data_free);
    if (text.data() == nullptr) text = "";
    // The text goes in whole, with `from` as an offset, so look-behind and \b still see what
    // stands before it.
    const int found =
        pcre2_match(compiled, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), from, 0, data.get(), Limits());
    if (found < 0) return {};
    const size_t* offsets = pcre2_get_ovector_pointer(data.get());
    // \K can put the start behind the end.
    Match match{offsets[0], std::max(offsets[0], offsets[1]) - offsets[0]};
    // There is an entry for each group of the pattern, but `found` reaches just to the last one
    // that matched; the rest stay empty.
    match.groups.resize(pcre2_get_ovector_count(data.get()));
    for (size_t i = 0; i < size_t(found); ++i)
        if (const size_t start = offsets[2 * i], end = offsets[2 * i + 1]; start != PCRE2_UNSET && start <= end)
            match.groups[i] = text.substr(start, end - start);
    return match;
}

std::vector<Regex::Match> Regex::FindAll(std::string_view text) const {
    std::vector<Match> all;
    size_t from = 0;
    // "a*" in "baac" matches at 0 (empty), 1 ("aa"), 3 and 4 (both empty). Then `from` is 5, past
    // the end, and Find ends the loop.
    while (std::optional<Match> match = Find(text, from)) {
        from = match->start + match->length;
        if (match->length == 0) {
            // An empty match moves on by a character, not into the middle of one.
            do ++from;
            while (from < text.size() && (text[from] & 0xc0) == 0x80);
        }
        all.push_back(std::move(*match));
    }
    return all;
}

std::string Regex::Replace(std::string_view text, const std::function<std::string(const Match&)>& with) const {
    std::string out;
    size_t done = 0;
    for (const Match& match : FindAll(text)) {
        // Were a match to begin before `done`, the subtraction below would wrap and copy the rest
        // of the text.
        if (match.start < done) continue;
        out += text.substr(done, match.start - done);
        out += with(match);
        done = match.start + match.length;
    }
    out += text.substr(done);
    return out;
}

std::string Regex::Replace(std::string_view text, std::string_view with) const {
    return Replace(text, [with](const Match& match) {
        std::string out;
        for (size_t i = 0; i < with.size(); ++i) {
            const char next = i + 1 < with.size() ? with[i + 1] : '\0';
            // A $ with neither a digit nor another $ behind it stands for itself. One digit is
            // read, so $12 is group 1 followed by a 2.
            if (with[i] != '$' || (next != '$' && (next < '0' || next > '9'))) {
                out += with[i];
                continue;
            }
            ++i;
            if (next == '$')
                out += '$';
            else if (const size_t group = size_t(next - '0'); group < match.groups.size())
                out += match.groups[group];
        }
        return out;
    });
}

} // namespace engine
