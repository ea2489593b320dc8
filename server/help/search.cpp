/*
 * Finds the texts that fit what somebody typed, in many scripts and despite slips of the keyboard.
 * PlainLetters makes spellings alike, Read splits the result into words and one searchable line,
 * and Rank scores the texts by words and phrases they share with the question. Search first looks
 * for the typed characters as they stand and turns to Rank if no text has them; FindBest uses Rank
 * alone. Readings of the texts and the word splitter are kept for each thread, so no locks are
 * needed.
 */
#include "server/help/search.h"

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <unicode/normalizer2.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace server {
namespace {

using Word = std::u16string;

// Whole syllables only. PlainLetters puts them together again at its end, so they arrive here in
// this form.
bool IsKorean(char16_t c) { return c >= 0xac00 && c < 0xd7a4; }
// Chinese and Japanese.
bool HasNoBlanks(char16_t c) {
    return (c >= 0x3040 && c < 0xa000 && !(c >= 0x3130 && c < 0x3190)) || (c >= 0xf900 && c < 0xfb00);
}

// Small letters without accents, and カギ as かぎ.
icu::UnicodeString PlainLetters(std::string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* const apart = icu::Normalizer2::getNFKDInstance(error);
    const icu::Normalizer2* const together = icu::Normalizer2::getNFCInstance(error);
    icu::UnicodeString all = icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())}), plain;
    if (U_FAILURE(error)) return all;
    // Taking characters apart turns é into e and an accent, which the loop can then drop. Wide
    // Latin letters become ordinary ones.
    all = apart->normalize(all, error).foldCase();
    for (int32_t i = 0; i < all.length(); i = all.moveIndex32(i, 1)) {
        UChar32 c = all.char32At(i);
        const bool isVoiced = c == 0x3099 || c == 0x309a; // が is another letter than か
        const bool isUnseen = u_charType(c) == U_NON_SPACING_MARK || u_charType(c) == U_FORMAT_CHAR;
        if ((isUnseen && !isVoiced) || c == 0x640 /* makes Arabic words longer */) continue;
        // The two Japanese scripts lie 0x60 apart: カ is 0x30ab and か is 0x304b.
        if (c >= 0x30a1 && c <= 0x30f6) c -= 0x60;
        if (c == U'ı') c = 'i';
        if (c == U'ى') c = U'ي';
        if (c == U'ة') c = U'ه';
        // A blank parts the words, so "l'eau" is read as "l eau" and is found by "eau".
        if (c == '\'' || c == U'’') c = ' ';
        plain.append(c);
    }
    // Joins か and its kept mark to が, and the parts of Korean characters to syllables, without
    // which IsKorean would fail.
    return together->normalize(plain, error);
}

struct Reading {
    Word line;            // all words in their order, with a blank before each; Chinese ones stand together
    std::set<Word> words; // of Chinese and Japanese, pairs of characters
};

UBreakIterator* Words() {
    const auto open = [] {
        UErrorCode error = U_ZERO_ERROR;
        return ubrk_open(UBRK_WORD, "", nullptr, 0, &error);
    };
    // A break iterator holds its text and position, so threads can't share one. If opening fails
    // this is null, and Read gives an empty reading.
    static thread_local const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> words(open(), ubrk_close);
    return words.get();
}

// 1 for the same word, less for one with another ending, 0 for others. A Korean character is two or three letters.
double Alike(const Word& a, const Word& b) {
    if (a == b) return 1;
    // Pairs of Chinese characters have no endings, so they match fully or not at all. Both words
    // must have at least one character.
    if (HasNoBlanks(a[0]) || a[0] != b[0]) return 0;
    const double letters = IsKorean(a[0]) ? 2.5 : 1;
    const auto same = double(std::ranges::mismatch(a, b).in1 - a.begin()) * letters;
    const double shorter = double(std::min(a.size(), b.size())) * letters,
                 longer = double(std::max(a.size(), b.size())) * letters;
    // At least four letters must agree, with at most two of the shorter word left over and half of
    // the longer one covered. "biscuit" and "biscuits" share 7 of 8, which gives 0.7; the factor
    // keeps that below an exact match.
    return same < 4 || same < shorter - 2 || same < longer / 2 ? 0 : same / longer * 0.8;
}

// A letter is missing, too many, another one, or has changed places with the next. Short words are too much alike.
bool IsSlipOf(const Word& word, const Word& typed) {
    if (word.size() < 5 || word[0] != typed[0] || HasNoBlanks(word[0])) return false;
    const auto [a, b] = std::ranges::mismatch(word, typed);
    // Whether both words agree after leaving out so many letters at the first difference. For
    // "harvest" and "harvset" they differ at "est" and "set": two letters changed places, and "t"
    // follows in both.
    const auto goesOn = [&, a = a, b = b](int behindThis, int behindThat) {
        return word.end() - a >= behindThis && typed.end() - b >= behindThat &&
               std::equal(a + behindThis, word.end(), b + behindThat, typed.end());
    };
    return goesOn(1, 0) || goesOn(0, 1) || goesOn(1, 1) || (goesOn(2, 2) && a[0] == b[1] && a[1] == b[0]);
}

double BestOf(const std::set<Word>& words, const Word& asked, const std::map<Word, int>& textsWith) {
    double best = 0;
    // A word counts less the more texts have it: an exact match found in four texts gives 0.25.
    // Each word must have been counted in textsWith, or at() throws.
    for (const Word& word : words) best = std::max(best, Alike(word, asked) / textsWith.at(word));
    return best;
}

Reading Read(std::string_view text) {
    Reading reading;
    const icu::UnicodeString plain = PlainLetters(text);
    const Word all(plain.getBuffer(), size_t(plain.length()));
    UErrorCode error = U_ZERO_ERROR;
    UBreakIterator* const breaks = Words();
    // The iterator keeps a pointer to these characters, so all must live until the loop is done.
    if (breaks) ubrk_setText(breaks, all.data(), int32_t(all.size()), &error);
    if (!breaks || U_FAILURE(error)) return reading;
    bool isOpen = false; // a run of Chinese characters may go on
    for (int32_t from = 0, to; (to = ubrk_next(breaks)) != UBRK_DONE; from = to) {
        Word word = all.substr(size_t(from), size_t(to - from));
        if (word.starts_with(u"ال") && word.size() > 4) word.erase(0, 2); // "the" is part of an Arabic word
        // Lower values stand for blanks and punctuation. These also end a run of Chinese
        // characters, so no pair is formed across a comma.
        const bool isWord = ubrk_getRuleStatus(breaks) >= UBRK_WORD_NUMBER, goesOn = isWord && HasNoBlanks(word[0]);
        if (isWord && !(goesOn && isOpen)) reading.line += u' ';
        if (isWord) reading.line += word;
        // Words of one or two letters are left out here, except Korean ones, but they stay in the
        // line, where phrases can still match them.
        if (isWord && !goesOn && word.size() > (IsKorean(word[0]) ? 0 : 2)) reading.words.insert(word);
        isOpen = goesOn;
    }
    // 小麦粉 gives 小麦 and 麦粉, so it doesn't matter where the iterator saw a word's end.
    for (size_t i = 1; i < reading.line.size(); ++i)
        if (HasNoBlanks(reading.line[i - 1]) && HasNoBlanks(reading.line[i]))
            reading.words.insert(reading.line.substr(i - 1, 2));
    return reading;
}

// Answers and their words stay the same, whatever somebody types.
const Reading& ReadOnce(const std::string& text) {
    static thread_local std::map<std::string, Reading, std::less<>> known;
    // Clearing ends the life of readings handed out before, so callers copy what they need before
    // the next call.
    if (known.size() > 3000) known.clear();
    const auto found = known.find(text);
    return found != known.end() ? found->second : known.emplace(text, Read(text)).first->second;
}

struct Found {
    size_t text;
    double shared;
};

// Texts that share something with a letter that is worth a reply, the best first.
std::vector<Found> Rank(const std::vector<Findable>& texts, std::string_view letter, std::string_view little) {
    const Reading hardly = Read(little);
    Reading asked = Read(letter);
    std::vector<std::set<Word>> words, phrases;
    std::map<Word, int> textsWith, textsWithPhrase;
    for (const Findable& text : texts) {
        words.push_back(ReadOnce(text.title + " " + text.keywords).words);
        // Words are a set, so this counts texts, not how often a word stands in one.
        for (const Word& word : words.back()) ++textsWith[word];
        phrases.emplace_back();
        for (std::string_view rest = text.keywords; !rest.empty();) {
            const size_t end = std::min(rest.find(','), rest.size());
            const Word phrase = ReadOnce(std::string(rest.substr(0, end))).line;
            // Blanks on both sides make whole words match: " a " isn't in " an ".
            const bool isLittle = (hardly.line + u' ').find(phrase + u' ') != Word::npos;
            if (phrase.size() > 1 && !isLittle) phrases.back().insert(phrase);
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
        for (const Word& phrase : phrases.back()) ++textsWithPhrase[phrase];
    }
    // Goes through a copy, because corrections are added to asked.words on the way.
    for (const Word& typed : std::set(asked.words)) {
        const auto isAlike = [&](const auto& known) { return Alike(known.first, typed) > 0; };
        // A word that says little, or resembles a known one, is taken as meant and not corrected.
        if (hardly.words.contains(typed) || std::ranges::any_of(textsWith, isAlike)) continue;
        std::pair<int, Word> meant; // what most texts have
        for (const auto& [known, count] : textsWith)
            if (IsSlipOf(known, typed)) meant = std::max(meant, {count, known});
        if (meant.first == 0) continue;
        asked.words.insert(meant.second);
        if (const size_t at = asked.line.find(u' ' + typed); at != Word::npos)
            asked.line.replace(at + 1, typed.size(), meant.second);
    }

    std::vector<Found> found;
    for (size_t i = 0; i < texts.size(); ++i) {
        double shared = 0;
        bool isWorthIt = false;
        for (const Word& word : asked.words) {
            const double best = BestOf(words[i], word, textsWith);
            const bool isLittle = hardly.words.contains(word);
            isWorthIt |= best > 0 && !isLittle;
            shared += best * (isLittle ? 0.2 : 1);
        }
        // Search words that stand there as they are say more than single ones, and long ones most.
        for (const Word& phrase : phrases[i]) {
            // A phrase begins with a blank, which ties it to the start of a word; its end is open,
            // so " egg" is also in " eggs". Chinese has no such blanks, so there it is left off.
            const bool hasNoBlanks = HasNoBlanks(phrase[1]);
            if (asked.line.find(hasNoBlanks ? phrase.substr(1) : phrase) == Word::npos) continue;
            isWorthIt = true;
            // Two Chinese characters count as one word. A phrase of three words that two texts
            // have adds 3 / 2 / 2 = 0.75.
            const double length =
                hasNoBlanks ? double(phrase.size() - 1) / 2 : double(std::ranges::count(phrase, u' '));
            shared += length / 2 / textsWithPhrase[phrase];
        }
        if (isWorthIt) found.push_back({i, shared});
    }
    // Stable, so of equal texts the one that came first stays first.
    std::ranges::stable_sort(found, std::greater(), &Found::shared);
    return found;
}

} // namespace

std::string Plain(std::string_view text) {
    std::string plain;
    return PlainLetters(text).toUTF8String(plain);
}

std::vector<size_t> Search(const std::vector<Findable>& texts, std::string_view typed, std::string_view little) {
    const icu::UnicodeString wanted = PlainLetters(typed).trim(); // keyboards on a screen put a blank behind each word
    std::vector<size_t> found, within; // where a word begins with it, and others: "hat" in "that"
    for (size_t i = 0; i < texts.size(); ++i) {
        const icu::UnicodeString text = PlainLetters(texts[i].title + "\n" + texts[i].keywords);
        int32_t at = text.indexOf(wanted);
        // Noted as a lesser match for now. In "that hat" the search for "hat" goes on from 1 to 5,
        // where a word begins, and the text moves to the better list.
        if (at >= 0) within.push_back(i);
        while (at > 0 && u_isalnum(text.char32At(at - 1))) at = text.indexOf(wanted, at + 1);
        if (at >= 0) {
            found.push_back(i);
            within.pop_back();
        }
    }
    found.insert(found.end(), within.begin(), within.end());
    if (!found.empty()) return found;
    const std::vector<Found> ranked = Rank(texts, typed, little);
    // Keeps what has more than a third of the best score: with 1.5 at the top, 0.5 is already too
    // little.
    for (const Found& each : ranked)
        if (each.shared > ranked[0].shared / 3) found.push_back(each.text);
    return found;
}

int FindBest(const std::vector<Findable>& texts, std::string_view letter, std::string_view little) {
    const std::vector<Found> ranked = Rank(texts, letter, little);
    // The index counts in texts as they were handed in; -1 means that none shares more than words
    // that say little.
    return ranked.empty() ? -1 : int(ranked[0].text);
}

} // namespace server
