/*
 * Translates boards between their text form and the game. On the way in, RowsOf splits the text
 * into words, CellXml turns each word into the attributes of one cell, and LevelXml wraps the rows
 * in a level that the game's own loader reads. On the way out, Now asks WordOf for each slot of
 * the current board. Both directions share ColorLetters and the table of words, so a change there
 * can affect dealing and reading alike. Shows compares boards word by word, not character by
 * character.
 */
#include "devtools/match3/board_text.h"

#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "match3/board/field_assistant.h"
#include "match3/levels/level_loader_xml.h"
#include "match3/powerups/line_bomb.h"

#include <map>
#include <sstream>

namespace Match3Engine::BoardText {
namespace {

// The index is the colour's id: c is 0, r is 5, p is 10. The dots fill the ids 6 to 9, which have
// no letter here, so a '.' is found in it too.
constexpr std::string_view ColorLetters = "cablgr....p";

// AttributesOf looks an entry up by its word, WordOf by its kind. Where the kind is left empty,
// WordOf writes the piece's own kind, which has to equal the word if the text is to be dealt
// again.
struct Word {
    std::string_view word, kind; // the kind, where it differs
    std::string_view attributes; // {0} is its number, {1} its colour
};
// clang-format off
constexpr Word words[] = {
    {"?", "", ""}, {"#", "", ""}, {"_", "", "fruit=32"},
    {"|", "Bomb_R0", "bombPower=1"}, {"1", "Bomb_R1", "bombPower=2"}, {"2", "Bomb_R2", "bombPower=3"},
    {"3", "Bomb_R3", "bombPower=4"}, {"4", "Bomb_R4", "bombPower=6"}, {"5", "Bomb_R5", "bombPower=7"},
    {"^", "Bomb_Rocket", "bombPower=8"}, {"*", "Rainbow", "bombPower=5"},

    {"AlarmClock", "", "alarmClock={0}"},       {"Animal", "", "fruit=55"},           {"BerryWS", "", "fruit={0} star"},
    {"Boat", "", "boatId={1} boatEnergy={0}"},  {"Bottle", "", "ladyBug={0}"},        {"Candle", "", "candle"},
    {"Cap", "", "addMove={0}"},                 {"CoffeeTray", "", "coffeeTray"},     {"DunmarsChest", "", "fruit=303"},
    {"Cellphone", "", "cellphoneLevel={0} cellphoneColor={1}"},                       {"FruitBox", "", "fruitBox={1}"},
    {"ColorBlock", "", "block={0} blockCol={1}"}, {"ColorBottle", "", "cBCapacity={0} cBId={1}"},
    {"GardenBox", "", "gardenBox={0}"},         {"Ground", "", "mud={0}"},            {"Iceberg", "", "iceberg"},
    {"Juice", "", "fruit=8"},                   {"Moss", "", "moss"},                 {"Nut", "", "fruit=6"},
    {"Lizard", "", "lizardBirth lizardCol={0}"}, {"Popcorn", "", "fruit=59"},         {"PopcornBox", "", "fruit=60"},
    {"Toaster", "", "toaster"},                 {"Turtle", "", "turtle colors={1}"},  {"Umbrella", "", "umb={0} umbC={1}"},

    {"Block", "", "block={0}"},     {"Butterfly", "", "butterfly"}, {"Ice", "", "ice={0}"},     {"LockAbility", "", "rope={0}"},
    {"Snail", "", "snail"},         {"Soil", "", "soil={0}"},       {"Statue", "", "statue={0}"}, {"Stone", "", "rock={0}"},
    {"Water", "", "water"},         {"Yogurt", "", "yogurt=1"},     {"Lifebuoy", "", "water lifebuoyPower={0} lifebuoy={1}"},

    {"Grass", "", "leaf={0}"},      {"Collector", "", "collector"}, {"AnimalRoad", "", "subId=305"},
    {"Portal", "", ""},             {"LizardHole", "", ""},         {"Transporter", "", "streamCel"},
};
// clang-format on

using Rows = std::vector<std::vector<std::string>>;

// Blank lines give no row, so the line end after Now's last row does no harm.
Rows RowsOf(std::string_view board) {
    std::string text(board);
    std::ranges::replace(text, '/', '\n');
    Rows rows;
    for (std::string_view rest = text; !rest.empty();) {
        std::istringstream line{std::string(engine::TakeUntil(rest, '\n'))};
        std::vector<std::string> row{std::istream_iterator<std::string>(line), {}};
        if (!row.empty()) rows.push_back(std::move(row));
    }
    return rows;
}

// "Umbrella2:c" as "umb=2 umbC=0".
std::string AttributesOf(std::string_view part) {
    // Has to come before the test for lower case, or "c" would pass as an attribute of that name.
    if (part.size() == 1 && ColorLetters.find(part) != part.npos)
        return "fruit=" + std::to_string(ColorLetters.find(part));
    // An attribute such as birth or boatMoveSide=4 goes through as it stands.
    if (std::islower(part.front())) return std::string(part);
    std::string_view color = part;
    const std::string_view numbered = engine::TakeUntil(color, ':');
    // The search starts at 1, so that the digit of a round bomb such as "3" is its name and not
    // its number.
    const size_t digits = std::min(numbered.find_first_of("0123456789", 1), numbered.size());
    const Word* word = std::ranges::find(words, numbered.substr(0, digits), &Word::word);
    if (word == std::end(words)) throw std::invalid_argument("no piece is written " + std::string(part));
    // Without digits the number is 1, and without a letter the colour is 0: "Ice" gives ice=1,
    // "Boat2" gives boatId=0 boatEnergy=2.
    return engine::Format(word->attributes, digits < numbered.size() ? std::string(numbered.substr(digits)) : "1",
                          color.empty() ? 0 : int(ColorLetters.find(color)));
}

// Joins the parts of a word into one element: "c+Ice2" gives cell, fruit=0 and ice=2. An attribute
// named twice keeps its last value, so "Turtle+colors=-1" replaces the colour that Turtle itself
// sets.
std::string CellXml(std::string_view word) {
    if (word == ".") return "<Clmn/>";
    std::map<std::string, std::string> values{{"cell", "true"}};
    while (!word.empty()) {
        const std::string attributes = AttributesOf(engine::TakeUntil(word, '+'));
        for (std::string_view rest = attributes; !rest.empty();) {
            std::string_view value = engine::TakeUntil(rest, ' ');
            const std::string name(engine::TakeUntil(value, '='));
            values[name] = value.empty() ? "true" : value;
        }
    }
    std::string xml = "<Clmn";
    for (const auto& [name, value] : values) xml += " " + name + "=\"" + value + "\"";
    return xml + "/>";
}

std::string WordOf(const Piece& piece) {
    const std::string& kind = piece.GetMechSettingsName();
    if (kind == Constants::BERRY + std::to_string(piece.id)) return {ColorLetters[size_t(piece.id)]};
    // The table knows a line bomb only as "|", so the horizontal one is told apart first.
    if (const auto* line = dynamic_cast<const LineBomb*>(&piece); line && line->isHorExplosion) return "-";
    const Word* known = std::ranges::find(words, kind, &Word::kind);
    std::string word = known == std::end(words) ? kind : std::string(known->word);
    // A round bomb is complete with its digit; a count of layers behind it would read as another
    // number.
    if (std::isdigit(word.back())) return word;
    if (piece.Layers() > 0) word += std::to_string(piece.Layers());
    const int color = IsColor(piece.id) ? piece.id : piece.WantedColor();
    return IsColor(color) ? word + ':' + ColorLetters[size_t(color)] : word;
}

std::string WordOf(const Ref<Slot>& slot) {
    if (!slot) return ".";
    const Ref<Chip>& chip = slot->GetChip();
    // False for the further cells of a large chip, so that the chip and its covers are spelled out
    // only in the cell that holds it.
    const bool own = chip && chip->parentSlot == slot;
    std::string word = own ? WordOf(*chip) : chip ? "#" : "_";
    // The chip's abilities come before the slot's, and each list is read from its last entry to
    // its first.
    for (const AbilityRoot* root :
         {own ? static_cast<AbilityRoot*>(chip.Get()) : nullptr, static_cast<AbilityRoot*>(slot.Get())})
        if (root)
            for (size_t i = root->GetAbilities().size(); i-- > 0;) word += "+" + WordOf(*root->GetAbilities()[i]);
    for (const Ref<Substrate>& substrate : slot->GetSubstrates())
        if (substrate) word += "+" + WordOf(*substrate);
    return word;
}

} // namespace

std::string LevelXml(std::string_view board, std::string_view settings) {
    std::string xml = "<root><Level>\n";
    for (const std::vector<std::string>& row : RowsOf(board)) {
        xml += "<Row>";
        for (const std::string& word : row) xml += CellXml(word);
        xml += "</Row>\n";
    }
    // Only this exact tag counts. Without it the ids 0 to 4 (c, a, b, l, g) fall with equal
    // chances.
    if (settings.find("<Fruits>") == settings.npos) {
        xml += "<Fruits>";
        for (int color = 0; color < 5; ++color)
            xml += "<fruit color=\"" + std::to_string(color) + "\" chance=\"100\"/>";
        xml += "</Fruits>";
    }
    return xml + std::string(settings) + "</Level></root>";
}

Shared<FieldData> Level(std::string_view board, std::string_view settings) {
    return LevelLoaderXML::LoadLevel(LevelXml(board, settings));
}

std::string Now() {
    std::string text;
    // The highest y is written first, since text runs downwards; the last line is the row that
    // NameOf numbers 1.
    for (int y = Board()->FieldHeight(); y-- > 0; text += '\n')
        for (int x = 0; x < Board()->FieldWidth(); ++x) text += (x ? " " : "") + WordOf(Board()->GetSlot(x, y));
    return text;
}

bool Shows(std::string_view board) {
    const auto isLike = [](const std::string& seen, const std::string& wanted) {
        // A '?' stands for a colour letter only, and the rest has to be equal: "?+Ice2" fits
        // "c+Ice2" but not "c". The test for a letter keeps holes out, as ColorLetters contains
        // dots.
        const bool isFruit = std::isalpha(seen[0]) && ColorLetters.find(seen[0]) != ColorLetters.npos;
        return seen == wanted || (wanted[0] == '?' && isFruit && seen.substr(1) == wanted.substr(1));
    };
    return std::ranges::equal(RowsOf(Now()), RowsOf(board), [&](const auto& seen, const auto& wanted) {
        return std::ranges::equal(seen, wanted, isLike);
    });
}

// "b3" gives {1, 2}. An empty name, or one without a number, throws.
Point CellNamed(std::string_view name) { return {name.at(0) - 'a', std::stoi(std::string(name.substr(1))) - 1}; }

std::string NameOf(Point cell) { return char('a' + cell.X) + std::to_string(cell.Y + 1); }

} // namespace Match3Engine::BoardText
