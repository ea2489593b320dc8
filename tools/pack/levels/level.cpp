/*
 * Reads one level, written as letters in a text file, and turns it into the game's XML. The
 * constructor does all the parsing, board before settings, because a goal without a number takes
 * its count from the board. It then derives what isn't written down: belts, the cat's path and
 * where fruit comes in. Faults and Xml only read the finished level. Mistakes met while building
 * throw Wrong at once, while Faults collects those of a level that could be built. A side is 1 to
 * 4, or 0 for none, and indexes Towards; places count from 0 at the top left.
 */
#include "level.h"

#include <algorithm>
#include <cmath>

namespace pack::levels {
namespace {

Place operator+(Place a, Place b) { return {a.first + b.first, a.second + b.second}; }
Place operator-(Place a, Place b) { return {a.first - b.first, a.second - b.second}; }
constexpr Place Up{0, -1}, Down{0, 1}, Left{-1, 0}, Right{1, 0};
// The order is that of SideCalled: right, left, down, up as 1 to 4. Index 0 is no side and gives
// no step.
constexpr Place Towards[] = {{}, Right, Left, Down, Up}; // by a piece's side

// Empty lines divide, and several in a row count as one, because a new paragraph is opened only
// once the last has a line. The views point into the caller's text, which must outlive them.
std::vector<std::vector<std::string_view>> Paragraphs(std::string_view text) {
    std::vector<std::vector<std::string_view>> all(1);
    for (const std::string_view line : Lines(text)) {
        if (!line.empty())
            all.back().push_back(line);
        else if (!all.back().empty())
            all.emplace_back();
    }
    if (all.back().empty()) all.pop_back();
    return all;
}

using Attributes = std::map<std::string, std::string>;

// Attributes come out sorted by key, as the map keeps them. Values go in as they are, so they
// mustn't hold a quote.
std::string Element(const std::string& name, const Attributes& attributes) {
    std::string text = "<" + name;
    for (const auto& [key, value] : attributes) text += " " + key + "=\"" + value + '"';
    return text + "/>\n";
}

} // namespace

// Counted from 1 for people: the top left cell {0, 0} is called 1,1.
std::string NameOf(Place place) { return std::to_string(place.first + 1) + "," + std::to_string(place.second + 1); }

bool Cell::Has(std::string_view word) const {
    return std::ranges::any_of(*this, [&](const Piece& piece) { return piece.Is(word); });
}
// One shared bit is enough: Is(Chip | Over) holds if a piece has either.
bool Cell::Is(int anyTrait) const {
    return std::ranges::any_of(*this, [&](const Piece& piece) { return piece.word->traits & anyTrait; });
}

// A line gives a letter when a space follows its first character, as in "x  crate 1 + lawn". In a
// setting such as "moves 20" begins is 1 and the line is passed over, so both kinds can share a
// paragraph. A letter given again replaces its meaning.
void AddLetters(Legend& legend, const std::vector<std::string_view>& lines) {
    for (std::string_view line : lines) {
        const size_t begins = line.find_first_not_of(' ', 1);
        if (begins == line.npos || begins == 1) continue;
        const std::string_view meaning = line.substr(begins);
        legend[std::string(1, line[0])] = meaning.substr(0, meaning.find("   ")); // a remark may follow
    }
}

// ---- Reading

Level::Level(const fs::path& file, Legend legend) : number(std::atoi(file.stem().c_str())) {
    // Paragraphs and rows are views into this string, so it has to live until the constructor
    // ends.
    const std::string text = ReadFile(file);
    const auto paragraphs = Paragraphs(text);
    if (paragraphs.size() != 3) throw Wrong("a level has three paragraphs: its idea, its settings and its board");
    // legend is this level's own copy: its letters may replace the shared ones without changing
    // them for other levels.
    AddLetters(legend, paragraphs[1]);
    for (const std::string_view row : paragraphs[2]) {
        const std::vector<std::string> letters = Words(row);
        // The first row sets the width, as height is still 0 then.
        if (height > 0 && int(letters.size()) != width) throw Wrong("its rows differ in length");
        width = int(letters.size());
        for (int x = 0; x < width; ++x) {
            const auto meaning = legend.find(letters[size_t(x)]);
            if (meaning == legend.end()) throw Wrong("what is '" + letters[size_t(x)] + "'?");
            // A hole has no entry in cells at all, and that is how the code below tells it, just
            // like a place outside the board.
            if (meaning->second == "nothing") continue;
            for (const std::string& piece : Split(meaning->second, '+')) cells[{x, height}].emplace_back(piece);
        }
        ++height;
    }
    // Only now, since ReadGoals counts pieces in the finished cells. The lines with letters come
    // past again and ReadSetting skips them.
    for (const std::string_view line : paragraphs[1]) ReadSetting(Words(line), line);
    if (goals.empty() || fruit.empty()) throw Wrong("a level needs a goal and fruit");
    // GiveFirstMove looks for a fruit that isn't shy and relies on finding one.
    if (std::ranges::all_of(fruit, [&](int each) { return shy.contains(each); }))
        throw Wrong("not all of its fruit can stay away");
    FindAnchors();
    FindWay();
    FindBelts();
    FindBirths();
    // Last, because it adds fruit to the board, and a goal counts only what was written.
    GiveFirstMove();
}

void Level::ReadSetting(const std::vector<std::string>& words, std::string_view line) {
    if (words.empty() || words[0].size() == 1) return;
    const std::string& key = words[0];
    const auto rest = std::span(words).subspan(1);
    if (key == "goal") {
        ReadGoals(line.substr(key.size()));
    } else if (key == "moves" && rest.size() == 1) {
        moves = std::atoi(rest[0].c_str());
    } else if (key == "fall" && rest.size() == 1 && SideCalled(rest[0])) {
        // SideCalled gives 0 for an unknown side, so such a line fails the condition and ends in
        // the throw below.
        fall = SideCalled(rest[0]);
    } else if (key == "new") {
        introduces.insert(rest.begin(), rest.end());
    } else if (key == "butterfly") {
        for (size_t i = 0; i + 1 < rest.size(); i += 2) flight[rest[i]] = std::atoi(rest[i + 1].c_str());
    } else if (key == "fruit") {
        for (const std::string& name : rest) {
            // "(lemon)" is shy: of its 7 characters, the 5 after the first bracket are the name.
            const bool isShy = name.starts_with('(');
            fruit.push_back(ColourCalled(isShy ? name.substr(1, name.size() - 2) : name));
            if (fruit.back() < 0) throw Wrong(name + " is no fruit");
            if (isShy) shy.insert(fruit.back());
        }
    } else {
        throw Wrong("what is '" + std::string(line) + "'?");
    }
}

// "lawn, jam 6 chance 10 most 2"
void Level::ReadGoals(std::string_view text) {
    for (const std::string& one : Split(std::string(text), ',')) {
        const std::vector<std::string> words = Words(one);
        Goal goal{&WordCalled(words.empty() ? "" : words[0])};
        // Xml names a goal by its id, and pieces such as crate have -1.
        if (goal.word->id < 0) throw Wrong(words[0] + " can't be a goal");
        // What lies on the board is the count unless a number follows. In "jam 6 chance 10 most 2"
        // the 6 comes after "jam" and replaces the count, while 10 and 2 go by the words before
        // them.
        goal.count = Count(words[0]);
        for (size_t i = 1; i < words.size(); ++i) {
            const std::string& before = words[i - 1];
            if (!std::isdigit(words[i][0])) continue;
            (before == "chance" ? goal.chance
             : before == "most" ? goal.most
                                : goal.count) = std::atoi(words[i].c_str());
        }
        goals.push_back(goal);
    }
}

// Level 7 makes 1007, and without the first digit that gives st007.
std::string Level::Id() const { return "st" + std::to_string(1000 + number).substr(1); }

// Level 10 gives 2, levels 15 and 19 give 1, but 5 and 9 give 0, as they come too early.
int Level::Complexity() const { return number % 10 == 0 ? 2 : number > 10 && (number % 10 == 5 || number % 10 == 9); }

int Level::Count(std::string_view word) const {
    int count = 0;
    for (const auto& [place, cell] : cells)
        for (const Piece& piece : cell)
            if (piece.Is(word)) count += piece.Yield();
    // A large piece stands in four cells and has been added four times.
    return WordCalled(std::string(word)).traits & Big ? count / 4 : count;
}

// ---- What follows from the board

std::vector<Place> Level::Near(Place place) const {
    std::vector<Place> near;
    for (const Place& step : {Up, Right, Down, Left})
        if (cells.contains(place + step)) near.push_back(place + step);
    return near;
}

// A large piece is written into all four of its cells; the game wants the bottom left one.
void Level::FindAnchors() {
    // Going from the bottom row up and from left to right, the first cell not taken is the bottom
    // left of a piece. One in columns 2 and 3 of rows 3 and 4 is met at {2, 4}, which then takes
    // {3, 4}, {2, 3} and {3, 3}. A part that isn't large, or is taken already, means another
    // shape.
    std::set<Place> taken;
    for (int y = height - 1; y >= 0; --y)
        for (int x = 0; x < width; ++x) {
            const Place place{x, y};
            if (!Is(place, Big) || taken.contains(place)) continue;
            anchors.insert(place);
            for (const Place& part : {place, place + Right, place + Up, place + Up + Right})
                if (!Is(part, Big) || !taken.insert(part).second)
                    throw Wrong("the piece at " + NameOf(place) + " isn't two by two");
        }
}

// The cat's path, in the order in which it is walked.
void Level::FindWay() {
    std::set<Place> left;
    for (const auto& [place, cell] : cells) {
        if (cell.Has("cat"))
            way.push_back(place);
        else if (cell.Is(Road))
            left.insert(place);
    }
    if (way.empty()) return;
    if (way.size() > 1) throw Wrong("one cat is enough");
    while (!left.empty()) {
        std::vector<Place> steps = Near(way.back());
        // Only road not yet walked counts, and there must be exactly one choice: none is a break,
        // several are a fork. So the path may not run beside itself.
        std::erase_if(steps, [&](Place step) { return !left.contains(step); });
        if (steps.size() != 1) throw Wrong("the path forks or breaks at " + NameOf(way.back()));
        way.push_back(steps[0]);
        left.erase(steps[0]);
    }
    if (!cells.at(way.back()).Has("bed") || way.size() < 4) throw Wrong("the path needs two steps and then a bed");
}

// Each belt from its first cell to its last, or once round.
void Level::FindBelts() {
    std::map<Place, Place> next;
    for (const auto& [place, cell] : cells)
        for (const Piece& piece : cell)
            if (piece.Is("belt")) next[place] = place + Towards[piece.side];
    while (!next.empty()) {
        // A belt starts at a cell to which no other leads. If there is none, only rings are left,
        // and any cell will do as a start.
        const auto first = std::ranges::find_if(next, [&](const auto& cell) {
            return std::ranges::none_of(next, [&](const auto& other) { return other.second == cell.first; });
        });
        std::vector<Place>& belt = belts.emplace_back();
        // extract takes each cell out as it is walked, which ends a ring after one round and
        // leaves the other belts for the next turn.
        for (Place place = (first == next.end() ? next.begin() : first)->first; next.contains(place);) {
            belt.push_back(place);
            place = next.extract(place).mapped();
        }
        if (belt.size() < 2) throw Wrong("the belt at " + NameOf(belt[0]) + " leads nowhere");
    }
}

// The cells that fruit can fall into while the pieces with that trait stay where they are.
std::set<Place> Level::Fed(Trait blocking) const {
    // Swapping the two parts gives the direction across the fall: down {0, 1} makes {1, 0}. Its
    // sign doesn't matter, as both sides are tried.
    const Place down = Towards[fall], aside{down.second, down.first};
    std::set<Place> seen;
    // A search from all births: from each cell that can be entered, fruit goes on straight or
    // slantwise, and seen keeps a cell from being entered twice.
    std::vector<Place> next(births.begin(), births.end());
    while (!next.empty()) {
        const Place place = next.back();
        next.pop_back();
        const bool isFree = cells.contains(place) && (!Is(place, blocking) || Is(place, Hop));
        if (isFree && seen.insert(place).second)
            next.insert(next.end(), {place + down, place + down - aside, place + down + aside});
    }
    // Pads have Hop and are passed through above, but as water they don't count as fed themselves.
    std::erase_if(seen, [&](Place place) { return Is(place, Water); });
    return seen;
}

// Fruit comes in at the top of every column, below every hole, and where something lasting would keep it out.
void Level::FindBirths() {
    for (const auto& [place, cell] : cells)
        if (!cells.contains(place - Towards[fall]) && !cell.Is(Water)) births.insert(place);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const Place place{x, y};
            if (!cells.contains(place) || Is(place, Lasting)) continue;
            // Asked again for each cell, because a birth found a moment ago may feed this one.
            // When fruit falls down, each open cell right below a full row of candles gets its own
            // birth, since Fed doesn't go along a row; open cells in the next row are then reached
            // from these.
            const std::set<Place> fed = Fed(Lasting);
            if (!fed.contains(place) && !fed.contains(place - Towards[fall])) births.insert(place);
        }
}

// Three fruits near the middle that are one swap from a line: the game fills a board without looking for a move.
void Level::GiveFirstMove() {
    const auto isPlain = [&](Place place) { return cells.contains(place) && !Is(place, Chip | Over | Water | Sided); };
    // No fruit may be written here or beside it, so the three don't add to fruit that is already
    // there.
    const auto isAlone = [&](Place place) {
        return !Is(place, Fruit) && std::ranges::none_of(Near(place), [&](Place near) { return Is(near, Fruit); });
    };
    std::vector<Place> best;
    double nearest = INFINITY;
    for (const auto& [middle, cell] : cells)
        for (const auto& [a, b, c] :
             {std::array{Left, Right, Up}, {Left, Right, Down}, {Up, Down, Left}, {Up, Down, Right}}) {
            // With left, right and up filled, swapping the upper fruit into the middle makes a row
            // of three.
            const std::vector<Place> three{middle + a, middle + b, middle + c};
            // On a board 9 wide and 10 high this is the distance from {4, 6}, a little below the
            // middle. Of equally near places the first in the map stays, which is the one furthest
            // left.
            const double distance = std::abs(middle.first - width / 2.0 + 0.5) + std::abs(middle.second - height * 0.6);
            if (distance < nearest && isPlain(middle) && std::ranges::all_of(three, isPlain) &&
                std::ranges::all_of(three, isAlone)) {
                best = three;
                nearest = distance;
            }
        }
    // Of a colour that is wanted, if there is one.
    int colour = *std::ranges::find_if(fruit, [&](int each) { return !shy.contains(each); });
    // The last goal that is a fruit wins; without one it stays the first fruit that isn't shy.
    for (const Goal& goal : goals)
        if (ColourCalled(goal.word->name) >= 0) colour = goal.word->id;
    // If no place fits, best is empty and the board stays as written.
    for (const Place& place : best) cells.at(place).push_back(Piece(NameOfColour(colour)));
}

// ---- Checking

std::vector<std::string> Level::Faults() const {
    std::vector<std::string> faults;
    const auto falls = [&](int colour) { return std::ranges::count(fruit, colour) > 0; };
    const auto isGoal = [&](const std::string& word) {
        return std::ranges::any_of(goals, [&](const Goal& goal) { return goal.word->name == word; });
    };
    if (moves < 1) faults.push_back("a level needs moves");
    if (height < 6 || height > width || width > 9)
        faults.push_back("a board is 6 to 9 cells high, and at least as wide");
    // A milder test than that of FindBirths: Lasting pieces that aren't Forever, such as candles,
    // count as passable here.
    const std::set<Place> fed = Fed(Forever);
    std::map<int, int> portals; // by their number: 1 for each way in, 100 for each exit
    for (const auto& [place, cell] : cells) {
        const auto say = [&](const std::string& what, const std::string& why) {
            faults.push_back(what + " at " + NameOf(place) + " " + why);
        };
        if (!cell.Is(Forever) && !fed.contains(place)) say("the cell", "never gets fruit");
        for (const Piece& piece : cell) {
            const std::string name = piece.word->name;
            const int traits = piece.word->traits;
            // A piece without any neighbours is reported too, since all_of holds for an empty
            // list.
            if (traits & Beside &&
                std::ranges::all_of(Near(place), [&](Place near) { return Is(near, Forever | Big); }))
                say(name, "has no neighbour that could be matched");
            for (const int colour : piece.colours) {
                if (!falls(colour)) say(name, "has a colour that never falls");
                if (traits & Thirsty && isGoal(NameOfColour(colour)))
                    say(name, "starves: its fruit goes to the goal first");
            }
            if (traits & Wanted && !isGoal(name)) say(name, "lies about and is no goal");
            if (traits & Sided && traits & Chip && !cells.contains(place + Towards[piece.side]))
                say(name, "has nowhere to go");
            if (piece.Is("portal") || piece.Is("exit")) portals[piece.number] += piece.Is("exit") ? 100 : 1;
        }
    }
    // One way in and one exit add up to 101; 1 lacks its exit, 100 its way in, and 2 has two ways
    // in.
    for (const auto& [pair, ends] : portals)
        if (ends != 101) faults.push_back("portal " + std::to_string(pair) + " needs one way in and one exit");
    if (std::ranges::count(goals, nullptr, [](const Goal& goal) { return goal.word->goalElement; }) > 2)
        faults.push_back("only two goals can be without an element of their own");
    for (const Goal& goal : goals) {
        const std::string name = goal.word->name;
        const bool moreCome =
            (goal.most && (goal.chance || name == "lizard")) || (name == "butterfly" && flight.contains("spawn"));
        // A fruit is judged by whether it falls. Other goals need enough on the board, unless
        // moreCome says that the rest arrives in play.
        if (const int colour = ColourCalled(name); colour >= 0) {
            if (!falls(colour) || shy.contains(colour)) faults.push_back(name + " is a goal and may not fall");
        } else if (goal.count < 1 || (goal.count > Count(name) && !moreCome)) {
            faults.push_back(name + ": " + std::to_string(goal.count) + " are wanted, but they aren't there");
        }
        if (!(goal.word->traits & Dropped)) continue;
        // These leave through a basket, so each column that they can be in ends in one.
        for (const auto& [place, cell] : cells) {
            if (cells.contains(place + Towards[fall]) || cell.Has("basket") || cell.Has("portal") || cell.Is(Forever))
                continue;
            // Goes against the fall up to the first hole: wherever such a piece lies, comes in or
            // leaves an exit, it can slide down to this end.
            for (Place above = place; cells.contains(above); above = above - Towards[fall])
                if (((goal.chance || name == "chest") && births.contains(above)) || cells.at(above).Has(name) ||
                    cells.at(above).Has("exit"))
                    faults.push_back(name + " can end up at " + NameOf(place) + ", where no basket is");
        }
    }
    return faults;
}

// ---- The game's file

std::string Level::Xml() const {
    using std::to_string;
    std::string xml = "<root>\n<Level complexity=\"" + to_string(Complexity()) + "\">\n";
    for (int y = 0; y < height; ++y) {
        xml += "<Row>\n";
        // Holes get an element too, without attributes, so that each row keeps its width.
        for (int x = 0; x < width; ++x) {
            const Place place{x, y};
            Attributes cell;
            if (cells.contains(place)) cell["cell"] = "true";
            if (births.contains(place) && !cells.at(place).Has("exit")) cell["birth"] = "true";
            // Left out for the usual fall. The string is indexed by side: right 3, left 4, down 2,
            // up 1, with a space for side 0.
            if (cells.contains(place) && Towards[fall] != Down) cell["gravitySide"] = " 3421"[fall];
            // Belts count from 1 and their cells from 0: the third cell of the second belt has
            // streamNum 2 and streamLen 2.
            for (size_t belt = 0; belt < belts.size(); ++belt)
                if (const auto step = std::ranges::find(belts[belt], place); step != belts[belt].end())
                    cell.insert(
                        {{"streamNum", to_string(belt + 1)}, {"streamLen", to_string(step - belts[belt].begin())}});
            if (const auto step = std::ranges::find(way, place); step != way.end())
                cell["animalRoadId"] = to_string(step - way.begin() + 1);
            // A later piece overwrites a key that an earlier one in the cell has set. A large
            // piece is written only at its anchor.
            for (const Piece& piece : cells.contains(place) ? cells.at(place) : Cell())
                if (!(piece.word->traits & Big) || anchors.contains(place))
                    for (const std::string& pair : Words(piece.Attributes()))
                        cell[pair.substr(0, pair.find('='))] = pair.substr(pair.find('=') + 1);
            xml += Element("Clmn", cell);
        }
        xml += "</Row>\n";
    }
    xml += "<Fruits>\n";
    for (const int colour : fruit)
        xml += Element("fruit", {{"color", to_string(colour)}, {"chance", shy.contains(colour) ? "100,0" : "100"}});
    xml += "</Fruits>\n";
    // The first goal gets the highest priority: three goals have 3, 2 and 1. shared numbers those
    // without an element of their own.
    int priority = int(goals.size()), shared = 0;
    for (const Goal& goal : goals) {
        const char* own = goal.word->goalElement;
        const Attributes says{{"fruit", to_string(goal.word->id)},    {"sum", to_string(goal.count)},
                              {"goal", to_string(goal.count)},        {"chance", to_string(goal.chance)},
                              {"max_on_field", to_string(goal.most)}, {"gPriority", to_string(priority--)}};
        xml += Element(own ? own : "Goal" + to_string(++shared), says);
        if (goal.word == &WordCalled("nut")) xml += Element("Nuts", says); // which only brings them
    }
    // usual fills in what the level doesn't set; if it sets nothing about butterflies, the element
    // is left out.
    const auto flies = [&](const char* key, int usual) {
        return to_string(flight.contains(key) ? flight.at(key) : usual);
    };
    if (!flight.empty())
        xml += Element("ButterflySettings", {{"spawnCount", flies("spawn", 0)},
                                             {"maxOnFieldCount", flies("most", 0)},
                                             {"spawnStepDelay", flies("every", 999)},
                                             {"moveStepDelay", flies("fly", 999)}});
    return xml + "</Level>\n</root>\n";
}

} // namespace pack::levels
