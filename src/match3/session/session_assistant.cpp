/*
 * Runs a level from start to end, offers its tutorials and plays the matches that turn up on the
 * board. StartSession sets the routines going, and the search loop then takes one solution at a
 * time through MatchSolution and CheckMatch to AnimationAssistant. A pause stops that loop with a
 * hold on `animate`, while the end of a level stops the routines altogether. The move number, the
 * stamps and the cascade count are shared between player moves and the search, so Act sets them
 * before a move does anything.
 */
#include "match3/session/session_assistant.h"

#include "engine/input/input.h"
#include "match3/board/field_assistant.h"
#include "match3/board/utils.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/looks/field_camera.h"
#include "match3/session/animation_assistant.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

// ---- The level

int SessionAssistant::MovesCount() const { return logic ? logic->MovesCount() : 0; }

void SessionAssistant::SetMovesCount(int value) {
    if (logic) logic->SetMovesCount(value);
}

// If `doIt` refuses, the number and the cascade go back to what they were, so a swap that fails
// doesn't break a running cascade. The move is paid for only after it has succeeded.
bool SessionAssistant::Act(const std::function<bool()>& doIt, bool isFree) {
    ++move;
    const int before = std::exchange(cascade, 0);
    if (!doIt()) {
        --move;
        cascade = before;
        return false;
    }
    if (!isFree) SetMovesCount(MovesCount() - 1);
    return true;
}

// Stamps only grow during a level, so the chip with the highest one is the last that arrived.
// CheckMatch relies on this.
int SessionAssistant::GetMovementID() {
    if (logic) logic->MovementIDChanged();
    return ++lastMovementId;
}

Ref<HUDController> SessionAssistant::HUDGetter() const { return HUDController::Current(); }

// ---- Its course

static bool IsAnyDialogOpen() {
    return std::ranges::any_of(Windows()->GetActiveWindows(),
                               [](const Ref<BaseDialog>& window) { return !window.As<IUIDisableAutoClose>(); });
}

// Tutorials come when what they show is on the board: while that waits for the player, and never with the last moves.
// There is at most one for a move, and a few in a level.
static Routine OfferTutorials() {
    constexpr int MostInALevel = 3, LastMoves = 2;
    const std::function<bool()> waitsForPlayer = [] {
        return Session()->isPlaying && Session()->CanIFinish() && !Session()->waiting.Any() &&
               !Control()->IsInputLocked() && FieldCamera::Instance()->IsFieldShown && !FUEController::IsFueActive() &&
               !IsAnyDialogOpen() && engine::Input::Touches().empty();
    };
    for (int shown = 0; shown < MostInALevel;) {
        co_await Utils::WaitFor(waitsForPlayer, 0.15f);
        const int moves = Session()->MovesCount();
        // With 3 moves left a lesson may still come, with 2 no more. StartFue may find nothing to
        // show, and then `shown` stays as it is; either way the loop waits for the number of moves
        // to change.
        if (moves > LastMoves && !Logic()->IsCompleteNow()) Session()->StartFue();
        shown += FUEController::IsFueActive();
        while (Session()->MovesCount() == moves) co_await NextFrame();
    }
}

void SessionAssistant::StartSession() {
    isPlaying = true;
    // Without this a second start would leave two searches and two shuffles running side by side.
    StopRoutines();
    StartRoutine(FindingSolutionsRoutine());
    StartRoutine(ShowingHintRoutine());
    StartRoutine(ShuffleRoutine());
    if (HUDGetter()) StartRoutine(OfferTutorials());
}

void SessionAssistant::StopPlaying() {
    isPlaying = false;
    Control()->LockInput();
}

void SessionAssistant::PauseSession() {
    StopPlaying();
    // One hold is enough however often this is called, and ContinueSession gives back just one.
    if (!paused) paused = animate.Take();
}

void SessionAssistant::ContinueSession() {
    isPlaying = true;
    // The camera keeps the hold until the board is back, or is sent away again.
    const auto untilShown = std::make_shared<Hold>(std::move(paused));
    FieldCamera::Instance()->ShowField([untilShown] { untilShown->Release(); });
    Control()->UnlockInput();
    if (const Ref<HUDController> hud = HUDGetter()) {
        hud->HideInventory();
        hud->ShowHUD();
    }
}

void SessionAssistant::FinishLevel() {
    StopPlaying();
    if (const Ref<HUDController> hud = HUDGetter()) hud->UpdateSelectedBoosterPanel(true);
    StopRoutines();
    // The shuffle may have been cut off halfway, before it could clear the flag itself, and the
    // search for matches would then stay blocked.
    shuffling = false;
}

void SessionAssistant::EndSession() {
    StopPlaying();
    // The board goes first, while the logic still exists; SoftReset then takes the logic down.
    Board()->RemoveField();
    SoftReset();
}

void SessionAssistant::DeInitialize() {
    StopRoutines();
    shuffling = false;
    if (CollectLevelLogic* ending = logic.Get()) {
        ending->DeInitialize();
        // Put off, so that whoever is still running in this frame can read the logic.
        ending->CallLater(0, [ending] { ending->Destroy(); });
    }
}

void SessionAssistant::SoftReset() {
    EventCount = 0;
    SelectedSlots.clear();
    DeInitialize();
    if (FUEController::fueInProgress) FUEController::fueInProgress->StopTutor();
}

void SessionAssistant::FullReset() {
    SoftReset();
    for (Holds* counter : {&animate, &matching, &gravity, &processing, &waiting}) counter->Reset();
    lastMovementId = changes = move = cascade = 0;
    isPlaying = false;
    showHint = canMatchBombs = true;
    Animations()->forceSwap = false;
}

// ---- Tutorials

void SessionAssistant::StartTutorial(const std::string* key) {
    if (!AssetBundlesLoader::HasInstance() || FUEController::IsFueActive()) return;
    compositeFuesQueue.clear(); // what is left of a lesson that was stopped
    const auto settings =
        AssetBundlesLoader::Instance()->GetBundleAssetByName<FUESettings>("fue_settings", "FUESettings");
    if (!settings || settings->disableFUE) return;
    const Ref<FUEItem> item = key ? settings->GetFUE(*key) : settings->GetFUE();
    if (!item || !item->GetFirstMechanic() || item->key.empty()) return;
    if (!item->compositeKey.empty()) {
        AddCompositeFUE(item->compositeKey);
        // The follow-up waits in the queue until the lesson ends. The listener takes itself off
        // again when it is called.
        FUEController::OnFUEEnd.Add(this, &SessionAssistant::TryPlayCompositeFUE);
    }
    // If the lesson doesn't start, its follow-up mustn't play after some other one.
    if (!Object().Add<FUEController>()->StartTutor(item->key, item->GetFirstMechanic())) compositeFuesQueue.clear();
}

void SessionAssistant::AddCompositeFUE(const std::string& fueId) {
    if (!std::ranges::count(compositeFuesQueue, fueId)) compositeFuesQueue.push_back(fueId);
}

void SessionAssistant::TryPlayCompositeFUE() {
    FUEController::OnFUEEnd.Remove(this, &SessionAssistant::TryPlayCompositeFUE);
    if (compositeFuesQueue.empty()) return;
    // Copied and taken out before the start, because StartTutorial clears the queue.
    const std::string key = compositeFuesQueue.front();
    compositeFuesQueue.erase(compositeFuesQueue.begin());
    StartCustom(key);
}

// ---- Matches

Routine SessionAssistant::FindingSolutionsRoutine() {
    for (;;) {
        co_await EndOfFrame();
        if (!CanISearchSolutions()) continue;
        std::vector<Solution> solutions = FindSolutions();
        if (solutions.empty()) continue;
        // Only one is played in a pass. Others that still stand are found again after a later
        // frame.
        Solution* best = &solutions.front();
        for (Solution& other : solutions)
            if (other.potencial > best->potencial || other.slots.size() > best->slots.size()) best = &other;
        // Say the last stamp is 7: 8 is remembered. If the match itself takes stamp 8 and nothing
        // else arrives, the next match finds 8 equal to 8 and belongs to the same step. If chips
        // have landed meanwhile and the stamp is 11, the cascade goes up.
        if (std::exchange(lastCascadeMovement, lastMovementId + 1) != lastMovementId) ++cascade;
        Guard(this, [&] { MatchSolution(std::move(*best)); });
    }
}

float SessionAssistant::CascadePitch() const {
    constexpr float scale[] = {0, 2, 5, 7, 9, 12};
    // A cascade of 3 gives 7 semitones; from 5 on it stays at 12.
    return scale[std::min(size_t(cascade), std::size(scale) - 1)];
}

void SessionAssistant::MatchSolution(Solution solution) {
    ++EventCount;
    // The solution lists only the partners, so the centre is added here. From now on the number of
    // chips is the size of the match.
    solution.slots.push_back({solution.x, solution.y});
    std::vector<Ref<Chip>> chips;
    for (const Point cell : solution.slots) chips.push_back(Board()->GetSlot(cell.X, cell.Y)->GetChip());
    CheckMatch(solution, std::move(chips));
}

// A lone chip across a line doesn't belong to it.
static void CheckForLTiles(const Solution& solution, std::vector<Ref<Chip>>& chips) {
    // With lines both ways, or none, there is no single line to be across.
    if (solution.h == solution.v) return;
    const auto isAcross = [&](const Ref<Chip>& chip) {
        return solution.h ? chip->Y() != solution.y : chip->X() != solution.x;
    };
    // Searches from the back and takes out one chip at most; `std::next(stray).base()` is the
    // forward iterator to that same chip.
    if (const auto stray = std::find_if(chips.rbegin(), chips.rend(), isAcross); stray != chips.rend())
        chips.erase(std::next(stray).base());
}

void SessionAssistant::CheckMatch(const Solution& solution, std::vector<Ref<Chip>> chips) {
    if (canMatchBombs && chips.size() >= 4) {
        // The power-up appears where the latest chip came to rest, which after a swap is where the
        // player is looking.
        const Point birth =
            std::ranges::max(chips, {}, [](const Ref<Chip>& chip) { return chip->movementID; })->parentSlot->Cell();
        // Four or five chips with a filled corner, that is, a two by two square with at most one
        // more.
        const bool isRocket = chips.size() <= 5 && solution.squares > 0;
        // Three in a row with one chip above the end are four chips, but the one above is dropped
        // and three remain. They go on below as a plain match.
        if (!isRocket) CheckForLTiles(solution, chips);
        // Four chips give radius 0, five give 1.
        if (chips.size() >= 4) return Animations()->OnMatch(chips, int(chips.size()) - 4, birth.X, birth.Y, isRocket);
    }
    // Radius -1 means no power-up. A square without a line isn't matched here.
    if (solution.h || solution.v) Animations()->OnMatch(chips, -1, 0, 0, false);
    GetMovementID();
}

} // namespace Match3Engine
