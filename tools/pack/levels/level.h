#pragma once
#include "../work.h"
#include "words.h"

#include <map>
#include <set>

namespace pack::levels {

using Place = std::pair<int, int>; // column and row, from the top left
std::string NameOf(Place place);

struct Cell : std::vector<Piece> {
    bool Has(std::string_view word) const;
    bool Is(int anyTrait) const;
};

struct Goal {
    const Word* word;
    int count = 0;
    int chance = 0, most = 0; // of what the trees bring for it
};

// What letters mean: "x  crate 1 + lawn".
using Legend = std::map<std::string, std::string>;
void AddLetters(Legend& legend, const std::vector<std::string_view>& lines);

// One level, as it was written and with all that follows from it. Mistakes throw Wrong.
struct Level {
    Level(const fs::path& file, Legend legend);

    std::string Id() const;
    int Complexity() const;                 // every tenth level is a summit, and two of the others are steeper
    int Count(std::string_view word) const; // what the board has for that goal
    // What would make it impossible, as sentences.
    std::vector<std::string> Faults() const;
    std::string Xml() const;

    int number = 0, moves = 25, width = 0, height = 0;
    std::set<std::string> introduces;
    std::vector<int> fruit;
    std::set<int> shy;                 // stays away after three losses
    std::map<std::string, int> flight; // of butterflies
    std::vector<Goal> goals;
    std::map<Place, Cell> cells;

private:
    void ReadSetting(const std::vector<std::string>& words, std::string_view line);
    void ReadGoals(std::string_view text);
    std::vector<Place> Near(Place place) const;
    bool Is(Place place, int anyTrait) const { return cells.contains(place) && cells.at(place).Is(anyTrait); }
    std::set<Place> Fed(Trait blocking) const;
    void FindAnchors();
    void FindWay();
    void FindBelts();
    void FindBirths();
    void GiveFirstMove();

    std::set<Place> anchors, births;
    std::vector<Place> way;
    std::vector<std::vector<Place>> belts;
    int fall = 3; // the side to which fruit falls
};

} // namespace pack::levels
