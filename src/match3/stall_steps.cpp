/*
 * Lets a scripted journey open, play and question match-3 levels through the real board.
 * AddStallSteps registers the steps by name; the long ones return routines that wait over several
 * frames. ShowMatch3Level brings up a level and waits for BoardTakesTouches, and MakeMoves then
 * has a MachinePlayer choose turns, which TryToMove carries out as screen gestures.
 */
#include "match3/stall_steps.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/collections/enum_extensions.h"
#include "devtools/finger.h"
#include "devtools/match3/bare_board.h"
#include "devtools/match3/machine_player.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/session/session_assistant.h"
#include "persistence/match3/match3_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace Match3Engine {

bool BoardTakesTouches() {
    // Logic() is asked first, so without a level the rest is not evaluated. An empty Unrest means
    // that the board has settled.
    return Logic() && Session()->isPlaying && FieldCamera::Instance()->IsFieldShown && !Control()->IsInputLocked() &&
           BareBoard::Unrest().empty();
}

// A missing level counts as decided, which ends MakeMoves when the level goes away.
static bool IsDecided() { return !Logic() || Logic()->IsCompleteNow() || Logic()->MovesCount() < 1; }

bool BoardIsInPlay() { return !IsDecided() && Session()->isPlaying; }

// The player is held by reference across the waits, so it must outlive the routine.
Routine TryToMove(MachinePlayer& player) {
    const std::optional<MachinePlayer::Turn> turn = player.Choose();
    if (!turn) co_return;
    const auto onScreen = [](const auto& slot) { return FieldCamera::WorldToScreenPoint(slot->Position()).XY(); };
    const bool isTap = turn->side == Side::Null;
    // A tap is a gesture that starts and ends on the same slot; a swap ends on the neighbour at
    // the turn's side.
    const Gesture swap{onScreen(turn->slot), isTap ? onScreen(turn->slot) : onScreen(turn->slot->Near(turn->side))};
    if (isTap) co_await MakeGesture(swap); // a power-up takes two taps
    co_await MakeGesture(swap);
    co_await Seconds(0.3);
}

static Routine MakeMoves(int count) {
    MachinePlayer player(uint64_t(Logic()->MovesCount()));
    // A move counts when the number of moves left has changed or the level is decided, not when a
    // gesture was made. Thirty game seconds without one end the step with an error that carries
    // the board's unrest.
    for (double lastMove = Clock::Now(); count > 0 && !IsDecided(); co_await NextFrame()) {
        if (Clock::Now() - lastMove > 30) throw std::runtime_error("no move could be made: " + BareBoard::Unrest());
        const int before = Logic()->MovesCount();
        if (BoardTakesTouches()) co_await TryToMove(player);
        // IsDecided comes first because the logic may be gone after the last move.
        if (IsDecided() || Logic()->MovesCount() != before) {
            --count;
            lastMove = Clock::Now();
        }
    }
}

Routine ShowMatch3Level(int level) {
    LevelLoadController& levels = *LevelLoadController::Instance();
    if (!levels.IsPlaying()) {
        levels.StartMatch3Game();
        co_await NextFrame();
        Windows()->GetWindow("TaskPanelDialog")->Close();
        co_await Until(BoardTakesTouches);
    }
    // A level that is already loaded is left as it stands, not restarted.
    if (levels.LoadedLevelNum() == level) co_return;
    Session()->EndSession();
    levels.LoadLevel(level);
    levels.ShowLevel();
    co_await Until(BoardTakesTouches);
}

static Routine EnterMatch3(int level) {
    Save()->Progress()->match3Level = level;
    LevelLoadController::DisableEvent();
    co_await ShowMatch3Level(level);
}

} // namespace Match3Engine

void AddStallSteps() {
    using namespace Match3Engine;
    using engine::Journey;
    Journey::AddStep("stall", [](const std::string&) { LevelLoadController::OpenStall(); });
    Journey::AddLongStep("match3", [](const std::string& level) { return EnterMatch3(std::stoi(level)); });
    // "all" plays until the level is decided; no text means one move.
    Journey::AddLongStep("move", [](const std::string& count) {
        return MakeMoves(count == "all" ? INT_MAX : count.empty() ? 1 : std::stoi(count));
    });
    Journey::AddStep("moves", [](const std::string& count) { Logic()->SetMovesCount(std::stoi(count)); });
    Journey::AddStep("booster", [](const std::string& text) {
        // From "Radar BuyBoosterDialog" TakeUntil takes the booster and leaves the window's name
        // in the view.
        std::string_view window = text;
        const auto type = EnumExtensions::ToEnum<BoosterType>(engine::TakeUntil(window, ' '));
        const int price = ResourceManager::GetGameSettings()->GetBoosterPrice(type);
        Windows()->GetWindow(std::string(window))->Open({}, {type, price});
    });
    Journey::AddQuestion("turn", [](const std::string&) { return BoardTakesTouches(); });
    Journey::AddNumber("match3", [] {
        // A win whose coins are still promised already counts as passed: level 14 then reads as
        // 15.
        const bool isWinPromised = Save()->SavesData()->match3Block->promisedCoins > 0;
        return Save()->Progress()->match3Level + isWinPromised;
    });
}
