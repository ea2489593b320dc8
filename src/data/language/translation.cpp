/*
 * Builds tables that lead from the texts of one language to those of another, and uses them to
 * translate what is already on the screen. The constructor pairs the sheets of both languages by
 * key, and Add files each text as a whole one or as a pattern with placeholders. Of tries whole
 * texts, then patterns, then the parts of joined texts, and last the marks between thousands. It
 * calls itself for the values and parts it cuts out.
 */
#include "data/language/translation.h"

#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/plurals.h"

namespace {

constexpr size_t FewestLetters = 3; // fewer may stand in anything, unless they stand round a number: "5 h", 5分

// Chinese and Japanese ones say more, and count twice.
size_t LettersIn(const std::string& text) {
    size_t letters = 0;
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        // Bytes from 0xc0 start a UTF-8 character and those from 0x80 to 0xbf continue one, so
        // each character counts once. "分" starts with 0xe5 and counts 2, which is still below
        // FewestLetters.
        if (((c | 0x20) >= 'a' && (c | 0x20) <= 'z') || byte >= 0xc0) letters += byte >= 0xe3 && byte < 0xea ? 2 : 1;
    }
    return letters;
}

// Another language may write "6 d" where this one has "6d".
bool IsNumber(const std::string& text) {
    // The pattern "{0}d" cuts "6 d" into the value "6 ", which the space at its end rules out.
    return LettersIn(text) == 0 && !text.starts_with(' ') && !text.ends_with(' ');
}

// Also where one language has forms for numbers and the other has none.
std::string Said(const LanguageAsset& sheet, std::string_view key) {
    // "coins.pf1" is looked up as "coins" first; failing that, its forms are collected from ".pf0"
    // up to the first gap and joined. Empty means that the sheet has neither.
    if (const size_t form = key.rfind(".pf"); form != key.npos) key = key.substr(0, form);
    const auto find = [&](std::string_view name) { return sheet.values.find(std::string(name)); };
    if (const auto text = find(key); text != sheet.values.end()) return text->second;
    std::vector<std::string> forms;
    for (;;) {
        const auto form = find(engine::Format("{0}.pf{1}", key, forms.size()));
        if (form == sheet.values.end()) return forms.empty() ? std::string() : engine::JoinForms(forms);
        forms.push_back(form->second);
    }
}

} // namespace

Translation::Translation(LanguageCode from, LanguageCode to) {
    if (from == to) return;
    for (const std::string& title : Language::Settings()->sheetTitles) {
        const Ref<LanguageAsset> before = ResourceManager::GetLanguageFileAsset(from, title);
        const Ref<LanguageAsset> after = ResourceManager::GetLanguageFileAsset(to, title);
        if (!before || !after) continue;
        if (title == "Common") marks = {Said(*before, "Number.Thousands"), Said(*after, "Number.Thousands")};
        // Lets Of recognise what is already in the new language and leave it alone.
        for (const auto& [key, text] : after->values) ours.insert(text);
        for (const auto& [key, text] : before->values) Add(title, text, Said(*after, key));
    }
    const auto length = [](const Pattern& p) {
        size_t sum = 0;
        for (const std::string& piece : p.pieces) sum += piece.size();
        return sum;
    };
    // "{0} left" would also fit "5 coins left", so "{0} coins left", with 11 bytes of fixed text
    // against 5, has to be tried before it.
    std::ranges::stable_sort(patterns, std::greater(), length);
}

void Translation::Add(const std::string& sheet, const std::string& text, std::string said) {
    if (said.empty() || said == text) return;
    if (text.find('{') == text.npos) {
        // emplace keeps the first entry. Where two sheets share a text, the bare key holds the
        // translation from the earlier sheet, and the key with the sheet's name tells them apart.
        whole.emplace(sheet + text, said);
        whole.emplace(text, std::move(said));
        return;
    }
    Pattern pattern{.said = std::move(said), .sheet = sheet};
    size_t letters = 0;
    // "{0} of {1}" gives the pieces "", " of " and "" and the placeholders 0 and 1. There is one
    // piece more than placeholders, which Values relies on.
    for (std::string_view rest = text;;) {
        const bool isLast = rest.find('{') == rest.npos;
        pattern.pieces.emplace_back(engine::TakeUntil(rest, '{'));
        letters += LettersIn(pattern.pieces.back());
        if (isLast) break;
        pattern.placeholders.push_back(size_t(engine::TakeUntil(rest, '}')[0] - '0'));
    }
    pattern.ofNumbers = letters < FewestLetters;
    // A pattern without letters, such as "{0}/{1}", would fit too much and is dropped.
    if (letters > 0) patterns.push_back(std::move(pattern));
}

std::vector<std::string> Translation::Values(std::string_view shown, const Pattern& pattern) {
    const auto& pieces = pattern.pieces;
    if (!shown.starts_with(pieces.front()) || !shown.ends_with(pieces.back())) return {};
    std::vector<std::string> values;
    size_t at = pieces.front().size();
    for (size_t i = 1; i < pieces.size(); ++i) {
        // The last piece is tied to the end of the text, the inner ones to their first occurrence.
        // "5 of 9" against "{0} of {1}" finds " of " at 1 and the end at 6, which gives "5" and
        // "9".
        const size_t end = i + 1 == pieces.size() ? shown.size() - pieces[i].size() : shown.find(pieces[i], at);
        // An empty value counts as no fit, and so do pieces that would overlap.
        if (end == shown.npos || end <= at) return {};
        const size_t index = pattern.placeholders[i - 1];
        // A placeholder that doesn't begin with a digit has a number above 9 here, so its pattern
        // never fits.
        if (index > 9) return {};
        // Values are stored by placeholder number, not by position, because the other language may
        // order them differently.
        values.resize(std::max(values.size(), index + 1));
        values[index] = shown.substr(at, end - at);
        at = end + pieces[i].size();
    }
    return values;
}

std::string Translation::Of(const std::string& shown) const {
    if (shown.empty() || ours.contains(shown)) return {};
    if (const auto text = whole.find(shown); text != whole.end())
        return engine::HasForms(text->second) ? std::string() : text->second;
    for (const Pattern& pattern : patterns) {
        std::vector<std::string> values = Values(shown, pattern);
        if (values.empty() || (pattern.ofNumbers && !std::ranges::all_of(values, IsNumber))) continue;
        for (std::string& value : values) {
            const std::string inSheet = pattern.sheet + value;
            // The pattern's own sheet is asked first, then the others. A value without a
            // translation, such as a player's name, stays as it is.
            if (std::string said = Of(whole.contains(inSheet) ? inSheet : value); !said.empty())
                value = std::move(said);
        }
        const std::vector<engine::FormatValue> all(values.begin(), values.end());
        std::string said = engine::FormatWith(pattern.said, all);
        // The first pattern that fits decides, even when its result is unusable and the answer is
        // empty.
        return said == shown || said.find('{') != said.npos ? std::string() : said;
    }
    // Several texts that code has joined: "Friends + 4".
    for (const std::string_view joint : {"\n", " + "}) {
        // Cut at the first joint only; further ones are found when Of is called for the rest. A
        // part without a translation is kept, like the "4" in "Friends + 4".
        const size_t at = shown.find(joint);
        if (at == shown.npos) continue;
        const std::string first = shown.substr(0, at), rest = shown.substr(at + joint.size());
        const std::string firstSaid = Of(first), restSaid = Of(rest);
        if (firstSaid.empty() && restSaid.empty()) continue;
        return (firstSaid.empty() ? first : firstSaid) + std::string(joint) + (restSaid.empty() ? rest : restSaid);
    }
    std::string amounts = engine::ChangeThousands(shown, marks.first, marks.second);
    return amounts == shown ? std::string() : amounts;
}
