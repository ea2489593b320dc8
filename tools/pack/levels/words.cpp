/*
 * Holds the vocabulary in which levels are written and turns each piece from words into the game's
 * attributes. The table gives every word its attributes, with marks such as {n} to fill in, a
 * usual number, an id and traits. A Piece starts from its row and takes number, side and colours
 * from the words after the name; Attributes then puts them in place of the marks. The order of the
 * rows counts: the first seven are the colours, and ColourCalled goes by position.
 */
#include "words.h"

#include "../work.h"

#include <algorithm>

namespace pack::levels {
namespace {

// clang-format off
const Word words[] = {
    {"cherry",    "fruit=0",                                           0, 0,   Fruit | Familiar},
    {"apple",     "fruit=1",                                           0, 1,   Fruit | Familiar},
    {"bilberry",  "fruit=2",                                           0, 2,   Fruit | Familiar},
    {"lemon",     "fruit=3",                                           0, 3,   Fruit | Familiar},
    {"grape",     "fruit=4",                                           0, 4,   Fruit | Familiar},
    {"raspberry", "fruit=5",                                           0, 5,   Fruit | Familiar},
    {"photo",     "fruit=10",                                          0, 10,  Fruit},
    {"any",       "",                                                  0, -1,  Familiar},
    {"line",      "bombPower=1",                                       0, -1,  Chip | Familiar},
    {"bomb",      "bombPower=2",                                       0, -1,  Chip | Familiar},
    {"twice",     "bombPower=7",                                       0, -1,  Chip | Familiar},
    {"rocket",    "bombPower=8",                                       0, -1,  Chip | Familiar},
    {"rainbow",   "bombPower=5",                                       0, -1,  Chip | Familiar},

    {"lawn",      "leaf={n}",                                          1, 301, Wanted},
    {"basket",    "collector=true",                                    0, -1,  Familiar},
    {"water",     "water=true",                                        0, -1,  Water | Lasting | Forever},
    {"pads",      "water=true whole=true",                             0, -1,  Water | Lasting | Forever | Hop},
    {"path",      "animalId=1 subId=305",                              0, -1,  Road | Familiar},
    {"wall",      "border{side}=true",                                 0, -1,  Sided},
    {"portal",    "rabbitHole=-{n}",                                   1, -1,  0},
    {"exit",      "rabbitHole={n}",                                    1, -1,  Familiar},
    {"belt",      "streamCel=true streamSide={arrow}",                 0, -1,  Sided},

    {"yogurt",    "yogurt=1",                                          0, 16,  Over | Wanted},
    {"butterfly", "butterfly=true",                                    0, 302, Over | Wanted},
    {"rope",      "rope={n}",                                          1, -1,  Over},
    {"soil",      "soil={n}",                                          1, -1,  Over},
    {"ice",       "ice={n}",                                           1, -1,  Over},
    {"snail",     "snail=true afterMovingDelay=1 sleepMoves=5 maxIceLevel=2", 0, 50, Over | Wanted, "SnailGoal"},

    {"candle",    "candle=true",                                       0, 64,  Chip | Lasting | Beside | Wanted},
    {"jam",       "fruit=8",                                           0, 8,   Chip | Wanted | Dropped, "Jam"},
    {"crate",     "fruit=32 block={n}",                                1, -1,  Chip | Beside},
    {"ring",      "water=true lifebuoy={c} lifebuoyPower={n}",         1, 210, Water | Lasting | Forever | Beside | Coloured | Wanted},
    {"boat",      "boatId={c} boatEnergy={n} boatMoveSide={s}",        6, 67,  Chip | Lasting | Coloured | Wanted | Sided | Thirsty},
    {"umbrella",  "umb={n} umbC={c}",                                  2, 56,  Chip | Fruit | Coloured | Wanted, "UmbrellaGoal"},
    {"earth",     "mud={n}",                                           1, 12,  Chip | Beside | Wanted},
    {"cat",       "fruit=55 animalId=1 subId=305",                     0, 55,  Chip | Lasting | Road | Wanted},
    {"bed",       "fruit=55 animalId=1 animalTarget=true subId=305",   0, -1,  Chip | Lasting | Road | Familiar},
    {"clock",     "alarmClock={n}",                                    0, 58,  Chip | Lasting | Beside | Wanted | Dropped},
    {"moss",      "moss=true mossSkinId=2",                            0, -1,  Chip | Beside},
    {"popcorn",   "fruit=59",                                          0, 59,  Chip | Beside},
    {"bag",       "fruit=60 popcornSpawnCount={n}",                    1, 60,  Chip | Lasting | Big},
    {"iceberg",   "iceberg=true icebergMaxFreezeLevel=1 icebergSpawnCount={n}", 1, -1, Chip | Lasting | Forever | Big},
    {"toaster",   "toaster=true",                                      0, 66,  Chip | Beside | Wanted},
    {"nut",       "fruit=6",                                           0, 6,   Chip | Beside | Wanted},
    {"tray",      "coffeeTray=true",                                   0, 65,  Chip | Lasting | Big | Wanted, nullptr, [](int) { return 8; }},
    {"star",      "fruit={c} star=true",                               0, 47,  Chip | Fruit | Coloured | Wanted, "StarGoal1"},
    {"fruitbox",  "fruitBox={c}",                                      0, -1,  Chip | Beside | Coloured},
    {"cap",       "addMove={n}",                                       3, -1,  Chip | Beside},
    {"jelly",     "block={n} blockCol={c}",                            1, 17,  Chip | Beside | Coloured | Wanted},
    {"ladybirds", "ladyBug={n}",                                       3, 13,  Chip | Lasting | Beside | Wanted, nullptr, [](int n) { return n; }},
    {"lizard",    "lizardBirth=true lizardCol=-1",                     0, 15,  Chip | Wanted, "LizardSettings"},
    {"turtle",    "turtle=true colors=-1 moveRight={right}",           0, 52,  Chip | Beside | Wanted | Sided, "TurtleGoal"},
    {"stone",     "rock={n}",                                          1, -1,  Chip},
    {"statue",    "statue={n}",                                        2, 211, Chip | Lasting | Wanted},
    {"phone",     "cellphoneLevel={n} cellphoneColor={c}",             1, 57,  Chip | Fruit | Coloured | Wanted, "CellphoneGoal"},
    {"bottle",    "cBId={c} cBCapacity={n}",                           12, 29, Chip | Lasting | Coloured | InTurn | Wanted | Thirsty},
    {"toolbox",   "gardenBox={n}",                                     2, 51,  Chip | Lasting | Wanted, nullptr, [](int n) { return 5 * n - 4; }},
    {"chest",     "fruit=303",                                         0, 304, Chip | Big | Wanted | Dropped, nullptr, [](int) { return 4; }},
};
// clang-format on

constexpr int Colours = 7; // the first rows

// Position plus one is the side's number: right 1, left 2, down 3, up 4. Towards and gravitySide
// in level.cpp and the strings in Attributes are indexed by it, and Level's usual fall is 3, so a
// new order has to be made in all of them.
const char* const sides[] = {"right", "left", "down", "up"};

} // namespace

// The rows live as long as the program, so pieces and goals may keep pointers to them and compare
// these. An empty name throws like any unknown one, which is how a blank piece or goal is caught.
const Word& WordCalled(const std::string& name) {
    const auto found = std::ranges::find(words, name, &Word::name);
    if (found == std::end(words)) throw Wrong("there is no piece '" + name + "'");
    return *found;
}

// An unknown name gives the end of the table, which lies beyond the colours, so it is -1 just like
// "jam" or "any". A new fruit has to go among the first rows, with Colours raised.
int ColourCalled(const std::string& name) {
    const auto found = std::ranges::find(words, name, &Word::name);
    return found < words + Colours ? found->id : -1;
}

// 0 means no side, so the result can be tested like a bool: "down" gives 3, "lemon" 0.
int SideCalled(const std::string& name) {
    const auto found = std::ranges::find(sides, name);
    return found == std::end(sides) ? 0 : int(found - sides) + 1;
}

// The id must be one from the table, as the colours of pieces and goals are. The first row that
// has it is taken; many share -1, and that finds "any".
std::string NameOfColour(int colour) { return std::ranges::find(words, colour, &Word::id)->name; }

// "boat 3 lemon right" gets number 3 in place of the usual 6, colours {3} and side 1. The words
// after the name may come in any order, since each is told by what it is; of two numbers or two
// sides the last holds.
Piece::Piece(const std::string& text) {
    const std::vector<std::string> said = Words(text);
    word = &WordCalled(said.empty() ? "" : said[0]);
    number = word->number;
    // A fruit is its own colour, so "lemon grape" has two and is refused below.
    if (ColourCalled(word->name) >= 0) colours = {word->id};
    // There is at least one word here, or WordCalled would have thrown, so subspan(1) is valid.
    for (const std::string& more : std::span(said).subspan(1)) {
        if (SideCalled(more))
            side = SideCalled(more);
        else if (ColourCalled(more) >= 0)
            colours.push_back(ColourCalled(more));
        else if (more.find_first_not_of("0123456789") == more.npos)
            number = std::atoi(more.c_str());
        else
            throw Wrong("'" + more + "' says nothing about " + word->name);
    }
    if (word->traits & Coloured && colours.empty()) throw Wrong(said[0] + " needs a colour");
    // InTurn pieces may take several: "bottle lemon grape" keeps 3 and 4 in the order written.
    if (!(word->traits & InTurn) && colours.size() > 1) throw Wrong(said[0] + " has only one colour");
    if (word->traits & Sided && !side) throw Wrong(said[0] + " needs a side");
}

// "boat 3 lemon right" gives "boatId=3 boatEnergy=3 boatMoveSide=1". Level::Xml takes this apart
// into words and each word at its "=", so a value mustn't hold a space.
std::string Piece::Attributes() const {
    std::string text = word->attributes, list;
    for (const int colour : colours) list += (list.empty() ? "" : ",") + std::to_string(colour);
    // All values are worked out for every piece, also for one without a side, so both strings need
    // a character for side 0. Down, 3, makes {side} D and {arrow} 4, while up, 4, makes them U and
    // 3.
    const std::pair<std::string, std::string> marks[] = {
        {"{n}", std::to_string(number)}, {"{c}", list},
        {"{s}", std::to_string(side)},   {"{side}", {" RLDU"[side]}},
        {"{arrow}", {"01243"[side]}},    {"{right}", side == 1 ? "true" : "false"}};
    // Only the first occurrence of a mark is filled, so a row may use each mark once; marks it
    // lacks are passed over.
    for (const auto& [mark, value] : marks)
        if (const size_t at = text.find(mark); at != text.npos) text.replace(at, mark.size(), value);
    return text;
}

} // namespace pack::levels
