// What SessionAssistant does for a player who sees no move, or has none.
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/kinds/berry.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/powerups/bomb.h"
#include "match3/powerups/rainbow.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

#include <map>

namespace Match3Engine {

// ---- Hints. They draw from the game's chance, since they change nothing on the board.

template <class T> static const T& AnyHintOf(const std::vector<T>& list) {
    // The list mustn't be empty. ShowHint checks that, and its filter leaves at least one move.
    return list[size_t(Random::Range(0, int(list.size())))];
}

Routine SessionAssistant::ShowingHintRoutine() {
    const std::function<bool()> isIdle = [this] { return showHint && !shuffling && CanIWait(); };
    for (int hintOrder = 0;;) {
        co_await Utils::Lasted(isIdle, 5);
        // One hint for each state of the board: with 0 remembered and 4 events the hint is shown
        // and 4 is kept, and then nothing more comes until the count goes up. Before the first
        // event there is none.
        if (std::exchange(hintOrder, EventCount) < EventCount) ShowHint();
    }
}

void SessionAssistant::ShowHint() {
    hintedChips.clear();
    std::vector<Match3Engine::Move> moves = FindMoves();
    if (moves.empty()) {
        // Without a swap that matches, a power-up can still be set off. Bombs are tried first, and
        // a rainbow is flashed only if no bomb is free to move.
        for (const Chip::PowerupType kind : {Chip::PowerupType::Bomb, Chip::PowerupType::Rainbow}) {
            std::vector<Ref<Chip>> chips = Board()->allChips;
            std::erase_if(chips, [kind](const Ref<Chip>& chip) {
                return !chip || !chip->parentSlot || chip->LockSwap() ||
                       (kind == Chip::PowerupType::Bomb ? !chip.As<Bomb>() : chip->powerup != kind);
            });
            if (!chips.empty()) return Hint(AnyHintOf(chips));
        }
        return;
    }
    // Up to 3 is a line of three or a bare square. With moves worth 3, 3 and 4 only the last stays
    // in the draw; if all are plain, all stay.
    const auto isPlain = [](const Match3Engine::Move& move) { return move.solution.potencial <= 3; };
    if (!std::ranges::all_of(moves, isPlain)) std::erase_if(moves, isPlain);
    const Match3Engine::Move& move = AnyHintOf(moves);
    const Solution& s = move.solution;
    const auto flash = [&](int x, int y) {
        // The centre is where the chip has yet to go, and what lies there now isn't part of the
        // match. For a move from (2,3) to (3,3) that matches at (3,3), both ends are passed in
        // below and only (2,3) flashes.
        if (x != s.x || y != s.y) Hint(Board()->GetSlot(x, y)->GetChip());
    };
    // Partners that are only in a short arm or a corner don't flash, so for a bare square it is
    // the moved chip alone.
    for (const Point cell : s.slots)
        if ((s.h && cell.Y == s.y) || (s.v && cell.X == s.x)) flash(cell.X, cell.Y);
    flash(move.fromX, move.fromY);
    flash(move.toX, move.toY);
}

void SessionAssistant::Hint(const Ref<Chip>& chip) {
    chip->Flashing(EventCount);
    hintedChips.push_back(chip);
}

void SessionAssistant::StopHintsAnim() {
    // The list is emptied first, and chips that have gone since the hint are skipped.
    for (const Ref<Chip>& chip : std::exchange(hintedChips, {}))
        if (chip) chip->StopFlashingAnim();
    ++EventCount;
}

// ---- The shuffle

Routine SessionAssistant::ShuffleRoutine() {
    // A board that was dealt without a move is put right before the player has looked at it.
    const std::function<bool()> isStill = [this] { return CanIFinish() && !waiting.Any(); };
    co_await Until(isStill);
    co_await TryShuffle(false);
    // Pieces that wander after a move may take the last one away, too.
    for (int shuffleOrder = 0, changesSeen = changes;;) {
        co_await Utils::Lasted(isStill, 1);
        // Either counter is enough for a new look, since pieces can change slots without an event.
        // A shuffle raises the event count itself, so one more check follows it, which ends at
        // once if there is a move.
        if ((EventCount == shuffleOrder && changes == changesSeen) || !isPlaying || MovesCount() < 1) continue;
        shuffleOrder = EventCount;
        changesSeen = changes;
        co_await TryShuffle(true);
    }
}

// Power-ups are asked first, as FindMoves has to try the swaps of the whole board.
bool SessionAssistant::CanMakeShuffle() const {
    for (const Ref<Bomb>& bomb : Board()->GetChips<Bomb>())
        if (bomb->parentSlot && FieldAssistant::IsChipFree(*bomb->parentSlot)) return false;
    for (const Ref<Rainbow>& rainbow : Board()->GetChips<Rainbow>())
        if (rainbow->parentSlot && !rainbow->LockSwap() && FieldAssistant::IsRainbowCanSwap(*rainbow->parentSlot))
            return false;
    return FindMoves().empty();
}

bool SessionAssistant::AllowedShuffleChipPredicate(const Berry& berry) {
    return berry.parentSlot && !FieldAssistant::IsSlotLocked(*berry.parentSlot) && !berry.LockReplace() &&
           !berry.LockSwap() && berry.CanInteract();
}

bool SessionAssistant::IsTilesEnoughForShuffle(const std::vector<Ref<Berry>>& tiles) {
    std::map<int, int> counts;
    // Stops at the third tile of one id: ids 1, 2, 1, 1 are enough at the fourth tile. It only
    // shows that a match is possible at all, not that the slots allow one.
    return std::ranges::any_of(tiles, [&](const Ref<Berry>& tile) { return ++counts[tile->id] >= 3; });
}

Routine SessionAssistant::TryShuffle(bool showText) {
    constexpr int MostRounds = 200, RoundsInAFrame = 10;
    if (!mayShuffle || !CanMakeShuffle() || (logic && logic->IsComplete())) co_return;
    // Held until the routine ends, on whichever way out. `shuffling` is a plain flag and has to be
    // cleared by hand.
    const Hold nothingFalls = waiting.Take(), notJudged = processing.Take(), untouched = Control()->busy.Take();
    shuffling = true;
    StopHintsAnim();
    const Ref<HUDController> hud = HUDGetter();
    if (showText) {
        if (hud) hud->ShowShufflePopup();
        co_await Seconds(1);
        ShotSound(Constants::SHUFFLE_SOUND);
    }

    // Collected after the wait for the popup, so that the list is as the board is now.
    std::vector<Ref<Berry>> tiles = Board()->GetChips<Berry>();
    std::erase_if(tiles, [](const Ref<Berry>& tile) { return !AllowedShuffleChipPredicate(*tile); });
    const bool enough = IsTilesEnoughForShuffle(tiles);
    // Looks for a move before each round. Without three alike it gives up in round 1 and mixes
    // nothing; otherwise it mixes up to 200 times and gives up in round 201.
    for (int round = 1; !enough || FindMoves().empty(); ++round) {
        if (!enough || round > MostRounds) { // this board has no move in it: the level begins anew
            if (hud) hud->HideShufflePopup();
            // This stops the session's routines, so nothing is awaited from here to the
            // `co_return`.
            FinishLevel();
            EndSession();
            LevelLoadController::Instance()->LoadCurrLevel();
            FieldCamera::Instance()->ShowField();
            Control()->UnlockInput();
            co_return;
        }
        ++EventCount;
        // Each tile changes places with one from 0 to i, itself included, which makes every order
        // equally likely.
        for (int i = 1; i < int(tiles.size()); ++i)
            Animations()->SwapTwoItemNowForShuffle(tiles[size_t(i)], tiles[size_t(Chance::Range(0, i + 1))]);
        if (round % RoundsInAFrame == 0) co_await NextFrame();
    }
    co_await ShowShuffled();
    if (showText) {
        if (hud) hud->HideShufflePopup();
        co_await Seconds(0.5f);
    }
    // The mixing may have laid a finished match. The search leaves it alone until this flag is
    // down.
    shuffling = false;
}

Routine SessionAssistant::ShowShuffled() {
    std::vector<Ref<Chip>> moved = Board()->allChips;
    // The swaps moved the chips to other slots but not their pictures, so those that aren't at
    // rest are the ones to glide home.
    std::erase_if(moved, [](const Ref<Chip>& chip) { return !chip || !chip->parentSlot || chip->IsAtRest(); });
    for (const Ref<Chip>& chip : moved) {
        engine::Tween::MoveLocal(&chip->Object(), {}, 0.5f).Ease(engine::Ease::InOutQuad);
        chip->PlayAnimation(Constants::CHIP_FADEOUT_ANIM);
    }
    co_await Seconds(0.3f);
    for (const Ref<Chip>& chip : moved)
        if (chip) chip->PlayThenIdle(Constants::CHIP_FADEIN_ANIM);
    co_await Seconds(0.2f);
    // The waits of 0.3 and 0.2 add up to the 0.5 of the glide; this puts any straggler exactly in
    // its slot.
    for (const Ref<Chip>& chip : moved)
        if (chip) engine::Tween::Complete(&chip->Object());
}

} // namespace Match3Engine
