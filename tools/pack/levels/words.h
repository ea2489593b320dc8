#pragma once
#include <stdexcept>
#include <string>
#include <vector>

// The words in which match-3 levels are written.
namespace pack::levels {

// A mistake in a level's text.
using Wrong = std::runtime_error;

enum Trait {
    Chip = 1,        // takes the fruit's place
    Over = 2,        // covers a fruit
    Lasting = 4,     // stands in the way of falling fruit for long
    Forever = 8,     // ... until the end
    Water = 16,      // holds no chip
    Hop = 32,        // fruit falls across it
    Beside = 64,     // wants a match beside it
    Coloured = 128,  // has to be given a colour
    Big = 256,       // two by two
    Road = 512,      // of the cat's way
    Fruit = 1024,    // is matched by its colour
    Wanted = 2048,   // is only there to be a goal
    Familiar = 4096, // needs no introduction
    Sided = 8192,    // has to be given a side
    Thirsty = 16384, // fills up with the fruit that no goal takes
    Dropped = 32768, // leaves through a basket
    InTurn = 65536,  // may have several colours, and counts once for each
};

struct Word {
    const char* name;
    const char* attributes; // of its cell; {n} is its number, {c} its colour, the other marks its side
    int number;             // if none is written
    int id;                 // as a goal
    int traits;
    const char* goalElement = nullptr;  // else it takes Goal1 or Goal2
    int (*yield)(int number) = nullptr; // what one piece brings for its goal, if not 1
};
const Word& WordCalled(const std::string& name);
// 0 to 5, and 10 for the photo; -1 for any other word.
int ColourCalled(const std::string& name);
std::string NameOfColour(int colour);
// 1 to 4 for right, left, down and up; 0 for any other word.
int SideCalled(const std::string& name);

// One word of a cell with what follows it: "ring cherry 2".
struct Piece {
    explicit Piece(const std::string& text);
    bool Is(std::string_view name) const { return word->name == name; }
    std::string Attributes() const;
    int Yield() const { return word->yield ? word->yield(number) : word->traits & InTurn ? int(colours.size()) : 1; }

    const Word* word;
    int number, side = 0;
    std::vector<int> colours;
};

} // namespace pack::levels
