/*
 * Turns a bundle's *.level files into one XML file for each level and a list of them with their
 * balance. CookLevels reads the shared letters, then takes the levels in order of their paths.
 * That order matters: a counter checks each file's number, and known gathers what earlier levels
 * have shown. A level that throws Wrong is complained of and left out, while one with mere faults
 * is still written.
 */
#include "levels.h"

#include "level.h"

namespace pack {
namespace {

using namespace levels;

// A level announces what the player sees for the first time.
void CheckNews(const Level& level, std::set<std::string>& known, const std::string& where) {
    std::set<std::string> shown;
    for (const Goal& goal : level.goals) shown.insert(goal.word->name);
    for (const auto& [place, cell] : level.cells)
        for (const Piece& piece : cell) shown.insert(piece.word->name);
    for (const std::string& word : level.introduces)
        if (!shown.contains(word)) Complain(where, word + " is announced and missing");
    known.insert(level.introduces.begin(), level.introduces.end());
    // insert also marks the word as known, so it is complained of once and not in every later
    // level.
    for (const std::string& word : shown)
        if (!(WordCalled(word).traits & Familiar) && known.insert(word).second)
            Complain(where, word + " was never shown before: say 'new " + word + "'");
}

std::string BalanceOf(const Level& level) {
    constexpr int rewards[] = {0, 25, 50};
    using std::to_string;
    return "<level file=\"" + level.Id() + "\" steps=\"" + to_string(level.moves) +
           R"(" capacity="7" coins="50" level_version="1" analyticCompl=")" + (level.shy.empty() ? "0" : "3") +
           "\" complexity=\"" + to_string(level.Complexity()) + "\" complexityReward=\"" +
           to_string(rewards[level.Complexity()]) + "\"/>\n";
}

} // namespace

std::map<std::string, std::string> CookLevels(const fs::path& bundle) {
    const std::string letters = ReadFile(bundle / "legend.level");
    if (letters.empty()) return {};
    Legend legend;
    // Skips the first paragraph, where a sentence beginning with "A " would pass for a letter.
    // Without an empty line find gives npos, and npos + 1 is 0, so all is read.
    AddLetters(legend, Lines(std::string_view(letters).substr(letters.find("\n\n") + 1)));
    // Sorted, as a directory has no fixed order. "10" comes before "2", so numbers need leading
    // zeros.
    std::set<fs::path> sources;
    for (const auto& entry : fs::directory_iterator(bundle))
        if (entry.path().extension() == ".level" && entry.path().stem() != "legend") sources.insert(entry.path());

    std::map<std::string, std::string> files;
    std::set<std::string> known;
    std::string balance;
    int number = 0;
    for (const fs::path& source : sources) {
        // Counted before anything can throw, so one bad level doesn't shift the rest.
        ++number;
        try {
            const Level level(source, legend);
            if (level.number != number) throw Wrong("here level " + std::to_string(number) + " has its turn");
            for (const std::string& fault : level.Faults()) Complain(source, fault);
            CheckNews(level, known, source);
            files["Levels/Default/" + level.Id() + ".xml"] = level.Xml();
            balance += BalanceOf(level);
        } catch (const Wrong& wrong) {
            Complain(source, wrong.what());
        }
    }
    files["Levels/Match3Levels.xml"] =
        "<root><LevelGroupData><LevelGroup type=\"Default\" promoType=\"\"><LevelData>\n" + balance +
        "</LevelData></LevelGroup></LevelGroupData></root>\n";
    return files;
}

} // namespace pack
