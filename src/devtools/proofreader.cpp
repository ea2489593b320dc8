/*
 * Reads the texts in the world over and over while a journey runs, and collects what is wrong with
 * them. The step starts an endless routine that puts each text through FaultOf and then the check
 * for leftover English; new findings go to stderr and into a set. The question only looks whether
 * that set is empty, so the step has to come first and needs time for a pass.
 */
#include "devtools/proofreader.h"

#include "data/language/language.h"
#include "data/language/translation.h"
#include "engine/app/journey.h"
#include "engine/fonts/font.h"
#include "engine/fonts/line_ends.h"
#include "engine/scene/world.h"
#include "engine/text/regex.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/upright.h"
#include "prelude.h"

#include <cstdio>
#include <optional>
#include <set>

namespace {

constexpr float SmallestLetters = 17; // on a screen that is 720 high, unless the layout itself asks for less
constexpr float MostShrunk = 0.6f;
constexpr float MostShrunkUpright = 0.75f; // of what can just be read

// Characters beside which a line may end without cutting a word; East Asian text may break between
// any two such letters.
bool IsWordByItself(char32_t c) { return c == ' ' || c == '-' || engine::IsEastAsian(c); }

// Looks at the two characters on either side of each wrapped line's end. "gar" and "den" meet at r
// and d, so the word is broken; "well-" and "known" meet at a hyphen, which is fine. An index
// outside the text reads as a space, so the text's own ends never count.
bool BreaksAWord(const engine::TextLayout& layout) {
    return std::ranges::any_of(layout.Lines(), [&](const engine::TextLine& line) {
        const auto at = [&](int index) {
            const auto& all = layout.Characters();
            return index >= 0 && size_t(index) < all.size() ? all[size_t(index)].character : U' ';
        };
        const int end = int(line.first) + int(line.count);
        return line.wrapped && !IsWordByItself(at(end - 1)) && !IsWordByItself(at(end));
    });
}

// Was left behind when the language changed, or never translated.
bool IsStillEnglish(const std::string& text) {
    // Stays empty until the language first differs from English, and until then the answer is no.
    static std::optional<Translation> english;
    static LanguageCode language = LanguageCode::EN;
    if (const LanguageCode now = Language::CurrentLanguage(); now != language)
        english.emplace(LanguageCode::EN, language = now);
    return english && !english->Of(text).empty();
}

// Whole printed lines, so the same text with the same fault is told once. Nothing empties it: one
// fault fails the question for the rest of the run.
std::set<std::string> faultsRead;

Routine Proofread() {
    for (;;) {
        for (const Ref<engine::Text>& text : engine::World::Get().FindAll<engine::Text>()) {
            if (!text->Style().richText) continue; // a player's own words
            std::string fault = FaultOf(*text);
            if (fault.empty() && IsStillEnglish(text->GetText())) fault = "has stayed English";
            if (fault.empty()) continue;
            const std::string line = text->LogName() + ": \"" + text->GetText() + "\" " + fault;
            if (faultsRead.insert(line).second) std::fprintf(stderr, "%s\n", line.c_str());
        }
        co_await UnscaledSeconds(0.3f);
        co_await EndOfFrame(); // all is laid out
    }
}

} // namespace

std::string FaultOf(const engine::Text& text) {
    // Takes texts without any letter that hold an unbroken run of four to seven digits: "12500" is
    // caught, "12,500" is not, since no run in it is longer than three. A colon on either side
    // exempts the run, as in times.
    static const engine::Regex amount("^[^\\p{L}]*(?<![\\d,.:]|\\d-)\\d{4,7}(?![\\d:])[^\\p{L}]*$");
    const engine::TextLayout& layout = text.GetLayout();
    const bool isTyped = !text.Style().richText || text.Object().GetInParents<engine::InputField>();
    if (!isTyped && amount.Matches(text.GetText())) return "has no mark between its thousands";
    if (text.GetText().find("#!#") != std::string::npos) return "shows a key";
    for (const engine::TextCharacter& each : layout.Characters()) {
        // Sprites stand in the text without a letter to look up, and a line break is never drawn.
        if (each.sprite >= 0 || each.character == '\n') continue;
        if (each.character == '{' || each.character == '<') return "shows a placeholder or a tag";
        if (!text.GetFont().FaceFor(each.character).Holds(each.character)) return "has a character that no font draws";
    }
    const Vector2 box = text.Transform().Size();
    // Nothing to measure; the checks above need no box and have already been made.
    if (layout.Characters().empty() || box.x <= 0 || box.y <= 0) return {};
    // Leaves one unit of slack in width and a third of the letter size in height: letters of 30 in
    // a box 40 high may reach 50.
    if (layout.Truncated() || layout.Extent().x > box.x + 1 || layout.Extent().y > box.y + layout.Size() / 3)
        return "doesn't fit";
    if (BreaksAWord(layout)) return "breaks a word";
    // The stricter of two limits counts. For 40 they are 17 and 24, so 23 is reported; for 16 they
    // are 15 and 9.6, so 15 still passes.
    if (layout.Size() < std::max(std::min(SmallestLetters, text.FontSize() - 1), text.FontSize() * MostShrunk))
        return "has shrunk from " + std::to_string(int(text.FontSize())) + " to " + std::to_string(int(layout.Size()));
    if (layout.Size() < MostShrunkUpright * engine::Upright::SmallestPrint(text.Object()))
        return "has letters that nobody reads on a phone";
    return {};
}

void AddProofreaderSteps() {
    engine::Journey::AddStep("proofread",
                             [](const std::string&) { engine::World::Get().routines.Start(nullptr, Proofread()); });
    engine::Journey::AddQuestion("proofread", [](const std::string&) { return faultsRead.empty(); });
}
