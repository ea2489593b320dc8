/*
 * Runs real boards without playing up to them. Unseen starts the engine with a clock that is moved
 * by hand, Deal() puts a level on the board, Swap() and Tap() send it the events of a finger, and
 * Settle() steps frames until nothing moves any more. Settle() and the journeys' question share
 * Unrest(), which tells in words what is still going on and is empty at rest.
 */
#include "devtools/match3/bare_board.h"

#include "devtools/match3/board_text.h"
#include "engine/app/app.h"
#include "engine/app/journey.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "engine/text/pieces.h"
#include "game_classes.h"
#include "match3/input/booster_visitors.h"
#include "match3/input/control_assistant.h"
#include "match3/kinds/mini_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"
#include "match3/session/solution.h"

namespace Match3Engine::BareBoard {

Unseen::Unseen() {
    engine::AddEngineClasses();
    AddGameClasses();
    engine::StartEngine(world);
    // A 64th has an exact binary value, so adding up frames brings no rounding error.
    Clock::SetByHand(1 / 64.0);
    PoolManager::unseen = true;
}

void Deal(Shared<FieldData> level, int moves, int capacity) {
    if (!LevelLoadController::HasInstance())
        engine::AssetStore::GetBuiltIn<engine::Layout>("Match3/LevelLoadController")->Make();
    engine::AssetStore::Open("base_ui");
    LevelLoadController& controller = *LevelLoadController::Instance();
    controller.match3Scenelet->SetActive(true);
    // A new balance is made, so nothing of the last level's is carried over.
    controller.currLevelBalance.emplace().steps = moves;
    controller.currLevelBalance->capacity = capacity;
    controller.PlayLevel(0, level);
    FieldCamera::Instance()->ShowField();
    Control()->InitInput();
    Control()->UnlockInput();
}

// The cell must be one that has a slot, as the result is followed without a check.
Slot& SlotAt(std::string_view cell) {
    const Point at = BoardText::CellNamed(cell);
    return *Board()->GetSlot(at.X, at.Y);
}

void Swap(Slot& from, Side side) {
    from.HandleDown(Control()->CurrentVisitor());
    from.HandleSwap(Control()->CurrentVisitor(), side);
}

void Tap(Slot& slot) {
    slot.HandleDown(Control()->CurrentVisitor());
    slot.HandleUp(Control()->CurrentVisitor());
    slot.HandleClick(Control()->CurrentVisitor());
}

// Gives the first reason found, or nullptr for a slot at rest. A slot without a chip is at rest
// only if the field says -1 for it too.
static const char* UnrestIn(const Slot& slot) {
    if (slot.waitChip) return "waits for a chip";
    if (slot.locked) return "is locked";
    const Chip* chip = slot.GetChip().Get();
    if (!chip)
        return Board()->field.GetChip(slot.x, slot.y) == -1 ? nullptr : "is empty, but not in the field's numbers";
    if (!chip->big && chip->parentSlot != &slot) return "has the chip of another slot";
    if (!chip->IsAtRest()) return "has a chip that isn't there";
    return chip->CanInteract() ? nullptr : "has a chip that is still busy";
}

// Also without the words, since it is asked in every frame.
static bool IsBusy() {
    const SessionAssistant& session = *Session();
    return !session.CanIFinish() || session.waiting.Any() || session.shuffling || Control()->busy.Any() ||
           MiniLogicAssistant::Instance()->IsAnyWorking();
}

std::string Unrest() {
    const SessionAssistant& s = *Session();
    std::string text;
    for (const auto& [name, holds] : {std::pair{"animate", &s.animate},
                                      {"matching", &s.matching},
                                      {"gravity", &s.gravity},
                                      {"processing", &s.processing},
                                      {"waiting", &s.waiting},
                                      {"the input", &Control()->busy}})
        if (holds->Any()) text += name + std::string(" is held; ");
    if (s.shuffling) text += "it is shuffled; ";
    if (s.stirred) text += "gravity has yet to look; ";
    for (const Ref<LevelMiniLogic>& logic : MiniLogicAssistant::Instance()->GetMiniLogics())
        if (logic->IsWork()) text += logic->GetClass().Name() + " works; ";
    for (const Ref<Slot>& slot : Board()->allSlots)
        if (const char* unrest = UnrestIn(*slot)) text += BoardText::NameOf(slot->Cell()) + " " + unrest + "; ";
    for (const Ref<Chip>& chip : Board()->allChips)
        if (chip && !chip->parentSlot) text += chip->GetMechSettingsName() + " is in no slot; ";
    return text;
}

// Returns an empty text once all has been still for longer than calm seconds, otherwise what was
// wrong after 120. With frames of 1/64 second and a calm of 0.05 it takes four still frames in a
// row (0.0625), as three make only 0.047.
std::string Settle(float calm) {
    float still = 0;
    for (float time = 0; time < 120; time += Clock::Delta()) {
        // Taken before the frame is played, so that a change that begins and ends within it still
        // counts as movement.
        const int changes = Session()->changes;
        Clock::NextFrame();
        engine::World::Get().Frame();
        still = IsBusy() || Session()->changes != changes ? 0 : still + Clock::Delta();
        // The long text is built only after the cheap check has held for a while; if it isn't
        // empty, more frames are played.
        if (still > calm && Unrest().empty()) return {};
    }
    return Unrest().empty() ? "chips change their slots without end" : Unrest();
}

std::string SettleForMove() {
    std::string unrest = Settle(0.05f);
    if (unrest.empty() && Session()->isPlaying && Session()->CanMakeShuffle()) unrest = Settle(2.2f);
    return unrest.empty() && !FindSolutions().empty() ? "a match was left" : unrest;
}

void AddJourneySteps() {
    using engine::Journey;
    Journey::AddStep("board", [](const std::string& text) {
        // What stands before the first angle bracket is settings and the rest is the board;
        // without one, all of it is settings.
        const size_t settings = std::min(text.find('<'), text.size());
        Deal(BoardText::Level(text.substr(0, settings), text.substr(settings)), 25);
    });
    Journey::AddStep("swap", [](const std::string& cells) {
        std::string_view second = cells;
        // TakeUntil() cuts the first name off second, so it must run before SlotAt(second).
        Slot& from = SlotAt(engine::TakeUntil(second, ' '));
        Swap(from, Utils::GetSwapSideBySlot(from, SlotAt(second)));
    });
    Journey::AddStep("poke", [](const std::string& cell) { Tap(SlotAt(cell)); });
    Journey::AddStep("broom", [](const std::string& cell) {
        // Tap() asks for the current visitor, so it has to be set first.
        Control()->SetVisitor(HammerHandlerVisitor::GetInstance());
        Tap(SlotAt(cell));
    });
    Journey::AddQuestion("rest", [](const std::string&) { return Unrest().empty(); });
    Journey::AddQuestion("board", [](const std::string& board) { return BoardText::Shows(board); });
}

} // namespace Match3Engine::BareBoard
