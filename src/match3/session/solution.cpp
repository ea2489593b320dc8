/*
 * Finds the matches that lie on the board and the swaps that would make one. MatchAnaliz judges a
 * single slot as the centre of a match; FindSolutions asks it for the whole board, and FindMoves
 * does so for both ends of each possible swap. Swaps are tried on the real slots and undone at
 * once, so nothing may run between the two exchanges that would take them for real.
 */
#include "match3/session/solution.h"

#include "match3/board/field_assistant.h"

namespace Match3Engine {
namespace {

// The chip of a slot, if it has that id and the slot lets it be matched.
const Chip* EqualChipIn(const Slot* slot, int id) {
    const Chip* chip = slot ? slot->GetChip().Get() : nullptr;
    return chip && chip->id == id && slot->MatchUnlocked() ? chip : nullptr;
}

int CountArm(const Slot& centre, Side side, Solution& solution) {
    int count = 0;
    for (const Slot* slot = centre.Near(side); const Chip* chip = EqualChipIn(slot, solution.id);
         slot = slot->Near(side)) {
        if (!chip->IsMatchable()) {
            // A chip of the right id that can't take part yet ends the arm. If it can't interact
            // either, the match may still grow, and the caller is told to wait.
            solution.waiting |= !chip->CanInteract();
            break;
        }
        ++count;
    }
    return count;
}

// Tries a swap without anybody noticing.
std::optional<Solution> AnalizMove(Slot& from, Side side) {
    Slot* const to = from.Near(side);
    const auto isFree = [](const Slot* slot) {
        return slot && slot->GetChip() && !slot->locked && !slot->LockSwap() && !slot->GetChip()->LockSwap();
    };
    // Two chips with the same id would leave the board as it was.
    if (!isFree(&from) || !isFree(to) || from.GetWall(side) || from.GetChip()->id == to->GetChip()->id) return {};
    const auto analizSwap = [&] {
        const Ref<Chip> first = from.GetChip();
        from.SetChipLink(to->GetChip());
        to->SetChipLink(first);
    };
    analizSwap();
    std::optional<Solution> here = ReadySolution(from), there = ReadySolution(*to);
    // Must be reached whatever the analysis finds, or the board would stay swapped.
    analizSwap();
    // Both ends may match. The far one wins only if it is worth more, so a tie goes to `from`.
    return there && (!here || there->potencial > here->potencial) ? std::move(there) : std::move(here);
}

} // namespace

std::optional<Solution> MatchAnaliz(const Slot& slot) {
    const Chip* chip = slot.GetChip().Get();
    if (!chip || !chip->IsMatchable() || !slot.MatchUnlocked()) return {};
    Solution s{.id = chip->id, .x = slot.x, .y = slot.y};
    s.rH = CountArm(slot, Side::Right, s);
    s.lH = CountArm(slot, Side::Left, s);
    s.tV = CountArm(slot, Side::Top, s);
    s.bV = CountArm(slot, Side::Bottom, s);
    // The rest isn't filled in then, so callers have to look at `waiting` before anything else.
    if (s.waiting) return s;
    const int partners = s.rH + s.lH + s.tV + s.bV;
    if (partners < 2) return {};
    s.h = s.rH + s.lH >= 2;
    s.v = s.tV + s.bV >= 2;

    Side corners[4];
    for (const Side side : {Side::BottomLeft, Side::BottomRight, Side::TopLeft, Side::TopRight}) {
        // A corner counts only if both arms beside it have a chip. With one to the right, one on
        // top and the top right corner filled, `squares` is 1.
        const int a = Utils::SideOffsetX(side) > 0 ? s.rH : s.lH, b = Utils::SideOffsetY(side) > 0 ? s.tV : s.bV;
        const Chip* corner = partners <= 3 && a && b ? EqualChipIn(slot.Near(side), s.id) : nullptr;
        if (corner && corner->IsMatchable()) corners[s.squares++] = side;
    }
    if (!s.h && !s.v && !s.squares) return {};

    // Short arms are listed too, but the centre isn't.
    for (const auto& [side, count] :
         {std::pair{Side::Right, s.rH}, {Side::Left, s.lH}, {Side::Top, s.tV}, {Side::Bottom, s.bV}})
        for (int i = 1; i <= count; ++i)
            s.slots.push_back({s.x + i * Utils::SideOffsetX(side), s.y + i * Utils::SideOffsetY(side)});
    for (int i = 0; i < s.squares; ++i) s.slots.push_back(slot.Cell() + Utils::SideOffset(corners[i]));
    // Arms count only if they make a line: three in a row are 2 + 1 = 3, a T or L of five is 2 + 2
    // + 1 = 5, and a bare square is 1 + 1 = 2.
    s.potencial = s.squares + (s.v ? s.tV + s.bV : 0) + (s.h ? s.rH + s.lH : 0) + 1;
    return s;
}

std::optional<Solution> ReadySolution(const Slot& slot) {
    std::optional<Solution> solution = MatchAnaliz(slot);
    if (solution && solution->waiting) solution.reset();
    return solution;
}

std::vector<Solution> FindSolutions() {
    std::vector<Solution> found;
    for (const Ref<Slot>& slot : Board()->allSlots) {
        std::optional<Solution> solution = MatchAnaliz(*slot);
        // One unfinished match holds back all the others, so that they are judged together.
        if (solution && solution->waiting) return {};
        // A row of three turns up three times, once for each of its slots as the centre.
        if (solution) found.push_back(std::move(*solution));
    }
    return found;
}

std::vector<Move> FindMoves() {
    std::vector<Move> moves;
    // Two sides are enough: a swap to the left is the neighbour's swap to the right.
    for (const Side side : {Side::Right, Side::Top})
        for (const Ref<Slot>& from : Board()->allSlots)
            if (std::optional<Solution> solution = AnalizMove(*from, side))
                moves.push_back({from->x, from->y, from->Near(side)->x, from->Near(side)->y, std::move(*solution)});
    return moves;
}

} // namespace Match3Engine
