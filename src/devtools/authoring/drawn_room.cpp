/*
 * Makes the two text lists of a newly drawn room out of its model's lists. The model's spots are
 * read section by section into things to keep and debris, then as many things are struck out as
 * the drawings need places, and the new list is written with the drawings first. The model's other
 * list is read last: it gives the clutter for the end of the new spots and the few lines that the
 * new things begin with.
 */
#include "devtools/authoring/drawn_room.h"

#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "hidden_object/hud/hud_outline.h"

#include <algorithm>
#include <set>

// What follows a # is cut off, and several blanks in a row count as one. A line that is empty or
// only a remark gives no words, so callers must look before they use words[0].
static std::vector<std::string> WordsOfLine(std::string_view line) {
    std::vector<std::string> words;
    for (std::string_view rest = line.substr(0, line.find('#')); !rest.empty();)
        if (const std::string_view word = engine::TakeUntil(rest, ' '); !word.empty()) words.emplace_back(word);
    return words;
}

DrawnRoom DrawnRoom::Like(const std::string& spots, const std::string& things,
                          const std::vector<std::string>& drawings) {
    const auto isDrawn = [&](const std::string& name) { return std::ranges::count(drawings, name) > 0; };
    struct Line {
        std::string text;
        bool isThing = false, isHard = false;
    };
    std::vector<Line> wanted;
    std::string part, debris;
    size_t places = drawings.size(); // how many places the drawings take
    for (std::string_view rest = spots; !rest.empty();) {
        const std::string line(engine::TakeUntil(rest, '\n'));
        const std::vector<std::string> words = WordsOfLine(line);
        if (!words.empty() && words[0][0] == '[') {
            part = words[0];
        } else if (part == "[debris]") {
            // Debris is taken over line by line, with its remarks and empty lines.
            debris += line + "\n";
        } else if (part == "[things]" && words.size() > 2 && isDrawn(words[0])) {
            // The model has a thing of the same name, so the drawing takes that place. With 5
            // drawings, 2 of them known to the model, 3 more things have to go below.
            --places;
        } else if (part == "[things]" && (words.empty() || words[0] != "first")) {
            float size = 0;
            const bool isThing = words.size() > 2,
                       isTall = isThing && engine::ParseNumber(words[1], size) && size >= 100;
            // A thing is hard when its size is 100 or more, or when it does not stand: "lamp 120
            // stands" is hard, "cup 40 stands" is not.
            wanted.push_back({line, isThing, isTall || line.find(" stands") == line.npos});
        }
    }
    // Hard things go first, then the others, and only until each drawing has its place. Going from
    // the end backwards keeps the indexes that are still to come valid after an erase.
    for (const bool areHard : {true, false})
        for (size_t i = wanted.size(); i-- > 0 && places > 0;)
            if (wanted[i].isThing && wanted[i].isHard == areHard) {
                wanted.erase(wanted.begin() + std::ptrdiff_t(i));
                --places;
            }

    DrawnRoom room;
    room.spots = engine::Format("# Where things may be, and what is looked for (the form: content/README.md)\n[spots]\n"
                                "20-1900,125-{0} 60 clings\n\n[things]\n",
                                HudOutline::LowestFree);
    if (!drawings.empty()) room.spots += "# Drawn for this room\n";
    for (const std::string& name : drawings) room.spots += engine::Format("{0} 60 stands\n", name);
    std::string heading; // of a little story, written before the first of its things that is left
    for (const Line& line : wanted)
        if (line.isThing) {
            room.spots += heading + line.text + "\n";
            // A heading is written once. If its things are all struck out, the next heading or
            // empty line replaces it unwritten.
            heading.clear();
        } else
            heading = line.text.empty() ? "" : "\n" + line.text + "\n";
    // The clutter section has to be the last one, since the loop below appends its lines to it.
    room.spots += "\n[debris]\n" + debris + "\n[clutter]\n";

    std::string head;
    std::set<std::string> kinds;
    part.clear();
    for (std::string_view rest = things; !rest.empty();) {
        const std::string line(engine::TakeUntil(rest, '\n'));
        const std::vector<std::string> words = WordsOfLine(line);
        if (words.empty()) continue;
        if (words[0][0] == '[') part = words[0];
        if (words[0] == "light" || words[0] == "missed") head += line + "\n";
        // Of several lines with one name only the first counts. The third word becomes the size:
        // "pot 2 40 stands 7" gives "pot 40 stands".
        if (part == "[clutter]" && words.size() > 4 && words[3] == "stands" && !isDrawn(words[0]) &&
            kinds.insert(words[0]).second)
            room.spots += engine::Format("{0} {1} stands\n", words[0], words[2]);
    }
    room.things = head + "[things]\n\n[debris]\n\n[clutter]\n\n[moves]\n";
    return room;
}
