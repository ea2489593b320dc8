#pragma once
#include "match3/board/side.h"
#include "match3/levels/level_data.h"

// Boards as text: a row a line (or up to a '/'), a word a cell.
//     c a b l g r p    cherry, apple, bilberry, lemon, grape, raspberry, photo
//     .  _  ?          a hole, an empty slot, any fruit
//     |  -             a line bomb; it is dealt upright
//     1 2 3 4 5        the round bombs, 5 being the double one
//     ^  *             a bomb rocket, a rainbow
//     #                a further cell of a large chip, which stands in its lower left one
// Other pieces go by the name of their content, with their layers and colour, the chip first and then upwards:
//     Nut   Umbrella2:c   c+LockAbility1+Ice2   _+Stone2   l+Grass1
// For dealing, any attribute of a level's cell may follow too: c+birth, ?+borderR, Boat:a+boatMoveSide=4.
// Cells are named as in chess: a1 is the lower left one.
namespace Match3Engine::BoardText {

// `settings` are further elements of its file, such as goals. Unless they name the fruit, five colours fall.
std::string LevelXml(std::string_view board, std::string_view settings = {});
Shared<FieldData> Level(std::string_view board, std::string_view settings = {});

// The board as it is now.
std::string Now();
// Whether it looks like that, however the words are spaced.
bool Shows(std::string_view board);

Point CellNamed(std::string_view name);
std::string NameOf(Point cell);

} // namespace Match3Engine::BoardText
