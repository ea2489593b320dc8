/*
 * Chooses a turn by giving the possible ones a worth and taking the highest. For each choice a
 * fresh Glance scans the board and notes in its cells what hitting them would bring, given what
 * the level still wants. Choose then rates matches, taps and swaps against these notes through
 * OfMatch, OfBlast and OfColor, while its seeded whim pushes about half of them back. The lore
 * table tells how a kind of piece can be reached and which goal it serves.
 */
#include "devtools/match3/machine_player.h"

#include "match3/board/field_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/vessels/liquid.h"
#include "match3/powerups/line_bomb.h"
#include "match3/session/session_assistant.h"
#include "match3/session/solution.h"

#include <climits>

namespace Match3Engine {
namespace {

// How a player knows a kind of piece to be reached. Blasts reach all of them.
enum Reach { Blasted = 0, Matched = 1, Beside = 2 };
struct Lore {
    const char* kind;
    // Matched and Beside are bits and can be joined. Blasted is 0, so it means that neither of
    // them works.
    int reach;
    int goal = -1;
};
// clang-format off
constexpr Lore lore[] = {
    {Constants::BLOCK, Beside}, {Constants::SOIL, Beside}, {Constants::STONE, Blasted}, {Constants::ICE, Matched},
    {Constants::LOCK_ABILITY, Matched}, {Constants::FRUITBOX, Beside}, {Constants::ICEBERG, Blasted},
    {Constants::CAP,               Beside,           ChipType::Cap},
    {Constants::MOSS,              Beside,           ChipType::Grass},
    {Constants::YOGURT,            Beside,           ChipType::Yogurt},
    {Constants::STATUE,            Blasted,          ChipType::Statue},
    {Constants::SNAIL,             Blasted,          ChipType::Snail},
    {Constants::GARDENBOX,         Blasted,          ChipType::Shovel},
    {Constants::POPCORN_BAG,       Blasted,          ChipType::PopcornBag},
    {Constants::LIFEBUOY,          Beside,           ChipType::Lifebuoy},
    {Constants::BUTTERFLY_ABILITY, Matched,          ChipType::Butterfly},
    {Constants::COLOR_BLOCK,       Beside,           ChipType::ColorBlock},
    {Constants::GROUND,            Beside,           ChipType::Ground},
    {Constants::BOTTLE,            Beside,           ChipType::Ladybug},
    {Constants::SHOVEL,            Beside,           ChipType::Shovel},
    {Constants::NUT,               Beside,           ChipType::Nut},
    {Constants::POPCORN,           Beside,           ChipType::Popcorn},
    {Constants::UMBRELLA,          Matched | Beside, ChipType::Umbrella},
    {Constants::CELLPHONE,         Matched,          ChipType::Cellphone},
    {Constants::LIZARD,            Matched,          ChipType::Lizard},
    {Constants::BERRYWS,           Matched,          ChipType::BerriesWS},
    {Constants::TURTLE,            Beside,           ChipType::Turtle},
    {Constants::ALARM_CLOCK,       Beside,           ChipType::AlarmClock},
    {Constants::CANDLE,            Beside,           ChipType::Candle},
    {Constants::TOASTER,           Beside,           ChipType::ToasterItem},
    {Constants::COFFEE_TRAY,       Beside,           ChipType::CoffeeTray},
    {Constants::DUNMARs_CHEST,     Beside,           ChipType::DunmarsChestItem},
};
// clang-format on

const Lore* LoreOf(const Piece& piece) {
    // The name is cut at its first digit, so that numbered kinds share one entry.
    std::string_view kind = piece.GetMechSettingsName();
    kind = kind.substr(0, kind.find_first_of("0123456789"));
    const auto found = std::ranges::find(lore, kind, &Lore::kind);
    return found == std::end(lore) ? nullptr : found;
}

// What a look at the board tells: how much it would help to hit each cell, in about the worth of a plain fruit.
class Glance {
public:
    // The list of wanted things has to be complete before the first LookAt, which reads it.
    // Ratings have to wait for the last one, as a slot may still add ground to others or set
    // wantsBlasts.
    Glance() : wanted(Logic()->GetNeedCollectList(false)), cells(Board()->field.width, Board()->field.height) {
        for (const Ref<Vessel>& vessel : Board()->GetChips<Vessel>()) wanted.push_back(vessel->WantedColor());
        for (const Ref<Slot>& slot : Board()->allSlots) LookAt(*slot);
    }

    int OfMatch(const Move& move) const {
        const Solution& shape = move.solution;
        const Point middle{shape.x, shape.y}, from{move.fromX, move.fromY}, to{move.toX, move.toY};
        std::vector<Point> matched = shape.slots;
        matched.push_back(middle);
        // A larger shape earns a bonus: with potencial 5 it is 6 + 5 = 11, or 16 + 5 = 21 where
        // blasts are wanted.
        int worth = shape.potencial > 3 ? (wantsBlasts ? 16 : 6) + shape.potencial : 0;
        for (const Point p : matched) {
            // The fruit that completes the match in the middle still lies at the other end of the
            // move, so its matched worth is read there. Ground stays with the cell that gets
            // emptied.
            worth += 1 + At(p).ground + At(p != middle ? p : p == from ? to : from).matched;
            // A neighbour that touches two matched cells counts twice. One that asks for a colour
            // counts only if the match has it.
            for (const Side side : Utils::straightSides)
                if (const Cell near = At(p + Utils::SideOffset(side)); near.color < 0 || near.color == shape.id)
                    worth += near.beside;
        }
        return worth;
    }

    int OfBlast(const Bomb& bomb, Point middle) const {
        if (bomb.powerup == Chip::PowerupType::BombRocket) return 18;
        const auto* line = dynamic_cast<const LineBomb*>(&bomb);
        int worth = 0;
        for (const Ref<Slot>& slot : Board()->allSlots) {
            const auto [x, y] = slot->Cell() - middle;
            // A line takes its whole row or column. Other bombs take a diamond: Radius 1 reaches a
            // distance of 2, which is 13 cells if none are missing.
            if (line ? (line->isHorExplosion ? y : x) == 0 : std::abs(x) + std::abs(y) <= bomb.Radius + 1)
                worth += 1 + At(slot->Cell()).ground + At(slot->Cell()).blasted;
        }
        return worth - (wantsBlasts ? 10 : 3); // a power-up that isn't used now can be used later
    }

    // Rates a swap that takes every fruit of one colour, wherever it lies. Covers and other pieces
    // beside the fruit aren't counted.
    int OfColor(int color) const {
        int worth = 0;
        for (const Ref<Slot>& slot : Board()->allSlots)
            if (slot->GetChip() && slot->GetChip()->id == color)
                worth += 1 + At(slot->Cell()).ground + At(slot->Cell()).matched;
        return worth;
    }

private:
    struct Cell {
        // Worth of what lies in it, when it is matched, hit from beside or blasted.
        int matched = 0, beside = 0, blasted = 0;
        // Below 0, any colour will do.
        int color = -1; // of the match beside it that would help
        int ground = 0; // worth of emptying it, whatever lies in it
    };
    // Outside the board this is an empty Cell, so callers needn't check for edges. It is a copy:
    // changes have to be written back with Set.
    Cell At(Point p) const { return cells.IsOutOfBounds(p.X, p.Y) ? Cell() : cells.Get(p.X, p.Y); }
    bool Wants(int id) const { return std::ranges::count(wanted, id) > 0; }
    void AddGround(const Slot& slot, int worth) {
        Cell cell = At(slot.Cell());
        cell.ground += worth;
        cells.Set(slot.x, slot.y, cell);
    }

    void LookAt(const Slot& slot) {
        const Ref<Chip>& chip = slot.GetChip();
        const Ref<Ability> cover = slot.GetFirstSlotAbility();
        const bool hasGrass = slot.GetSubstrate(Constants::GRASS) && Wants(ChipType::Grass);
        if (hasGrass) AddGround(slot, 6);
        const auto* goods = dynamic_cast<const ICollectableItem*>(chip.Get());
        if (goods && goods->CanCollect()) {
            // Such goods gain by falling, so each cell on their way is worth emptying. The way
            // follows the gravity of each slot, which may turn.
            for (const Slot* below = slot.Near(slot.gravitySide); below; below = below->Near(below->gravitySide))
                AddGround(*below, 6);
            return;
        }
        if (const Slots road = chip ? chip->RoadAhead() : Slots(); !road.empty()) {
            // The next step comes to 16 + 2 = 18, as the loop counts it again; the later ones get
            // 2.
            AddGround(*road.front(), 16);
            for (const Ref<Slot>& step : road) AddGround(*step, 2);
        }

        // Read only now, because the grass and road above may have added ground to this very cell.
        // With an older copy, the Set at the end would wipe that out.
        Cell cell = At(slot.Cell());
        if (chip && IsColor(chip->id) && Wants(chip->id)) cell.matched = cell.blasted = 3;
        // The cover is what gets hit first, so its lore is used instead of the chip's.
        const Piece* top = cover ? static_cast<const Piece*>(cover.Get()) : chip.Get();
        const Lore* known = top ? LoreOf(*top) : nullptr;
        if (known && !(top->Is(Constants::CANDLE) && top->Layers() > 0)) {
            const int worth = Wants(known->goal) || known->goal == ChipType::Cap ? 10 : hasGrass ? 5 : 2;
            // The last layer of a stone counts as reachable from beside, unlike those before it.
            const int reach = top->Is(Constants::STONE) && top->Layers() == 1 ? Beside : known->reach;
            // This adds to the 3 of a wanted fruit: under a cover of worth 2 that matches remove,
            // matched and blasted both become 5.
            if (reach & Matched) cell.matched += worth;
            if (reach & Beside) cell.beside = worth;
            // What only blasts can reach counts double: a wanted statue gives 2 * 10 = 20.
            if (!top->Is(Constants::TURTLE)) cell.blasted += reach == Blasted ? 2 * worth : worth;
            cell.color = reach & Matched && chip ? chip->id : top->WantedColor();
            wantsBlasts |= reach == Blasted && worth > 2;
        }
        cells.Set(slot.x, slot.y, cell);
    }

    std::vector<int> wanted;
    Grid<Cell> cells;
    bool wantsBlasts = false;
};

bool CanBeMoved(const Slot& slot) { return slot.SwapUnlocked() && slot.GetChip() && slot.GetChip()->SwapUnlocked(); }

} // namespace

std::optional<MachinePlayer::Turn> MachinePlayer::Choose() {
    std::optional<Turn> best;
    int bestWorth = INT_MIN;
    const auto consider = [&](Turn turn, int worth) {
        // The factor lets the 0 to 3 that are added settle nothing but ties: a worth of 7 gives 28
        // to 31, one of 8 gives 32 to 35.
        worth = 4 * worth + whim.Range(0, 4);
        if (whim.Range(0, 2)) worth -= 100'000; // half of the turns are overlooked, unless there is nothing else
        if (worth > bestWorth) {
            best = turn;
            bestWorth = worth;
        }
    };
    const Glance glance;
    // A move that doesn't go right is taken to go up, so this relies on FindMoves naming moves in
    // those two directions only.
    for (const Move& move : FindMoves())
        consider({Board()->GetSlot(move.fromX, move.fromY), move.toX > move.fromX ? Side::Right : Side::Top},
                 glance.OfMatch(move));
    for (const Ref<Slot>& slot : Board()->allSlots) {
        if (!CanBeMoved(*slot) || slot->GetChip()->powerup == Chip::PowerupType::None) continue;
        // Null for a power-up that is no Bomb; that one is considered for swaps but not for taps.
        const Ref<Bomb> bomb = slot->GetChip<Bomb>();
        if (bomb) consider({slot}, glance.OfBlast(*bomb, slot->Cell()));
        for (const Side side : Utils::straightSides) {
            const Slot* near = slot->Near(side);
            if (!near || slot->GetWall(side) || !CanBeMoved(*near)) continue;
            const Chip& other = *near->GetChip();
            // Two power-ups together get a flat 60. A bomb swapped with a fruit is rated from the
            // cell it moves into, another power-up by the colour of that fruit.
            if (other.powerup != Chip::PowerupType::None)
                consider({slot, side}, 60);
            else if (IsColor(other.id))
                consider({slot, side}, bomb ? glance.OfBlast(*bomb, near->Cell()) : glance.OfColor(other.id));
        }
    }
    return best;
}

} // namespace Match3Engine
