#include "devtools/match3/machine_player.h"

#include "match3/board/field_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/powerups/bomb.h"
#include "match3/session/session_assistant.h"
#include "match3/session/solution.h"

namespace Match3Engine {

std::optional<MachinePlayer::Turn> MachinePlayer::Choose() {
    std::optional<Turn> best;
    int bestWorth = INT_MIN;
    const auto consider = [&](Turn turn, int worth) {
        if (whim.Range(0, 2)) worth -= 1000; // overlooked, unless there is nothing else
        if (worth > bestWorth) best = turn, bestWorth = worth;
    };
    const std::vector<int> wanted = Logic()->GetNeedCollectList(false);
    for (const Move& move : FindMoves())
        consider({Board()->GetSlot(move.fromX, move.fromY), move.toX > move.fromX ? Side::Right : Side::Top},
                 move.solution.potencial + 3 * int(std::ranges::count(wanted, move.solution.id)));
    for (const Ref<Slot>& slot : Board()->allSlots) {
        const Ref<Chip>& chip = slot->GetChip();
        if (!chip || chip->powerup == Chip::PowerupType::None || !slot->SwapUnlocked() || !chip->SwapUnlocked())
            continue;
        if (chip.As<Bomb>()) consider({slot}, 8);
        for (const Side side : Utils::straightSides) {
            const Slot* near = slot->Near(side);
            if (!chip.As<Bomb>() && near && !slot->GetWall(side) && near->SwapUnlocked() && near->GetChip() &&
                near->GetChip()->SwapUnlocked() && IsColor(near->GetChip()->id))
                consider({slot, side}, 8 + int(std::ranges::count(wanted, near->GetChip()->id)));
        }
    }
    return best;
}

} // namespace Match3Engine
