// The steps that teach a move on the board, and those that prepare it for one.
#include "economy/booster_type.h"
#include "match3/input/booster_visitors.h"
#include "match3/input/control_assistant.h"
#include "match3/input/default_handler_visitor.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/rainbow.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/session/solution.h"
#include "tutorial/steps/stall/stall_step.h"
#include "tutorial/steps/step_classes.h"

namespace Match3Engine {

// ---- Finding a move to show

void Describe(EnumNames<FUESlotStepData::Shape>& names) {
    using Shape = FUESlotStepData::Shape;
    names.Add("Three", Shape::Three).Add("Four", Shape::Four).Add("Square", Shape::Square).Add("Any", Shape::Any);
}

void Describe(EnumNames<FUESlotStepData::Reach>& names) {
    using Reach = FUESlotStepData::Reach;
    names.Add("On", Reach::On).Add("Beside", Reach::Beside).Add("Below", Reach::Below);
}

void FUESlotStepData::Describe(ClassInfo<FUESlotStepData>& c) {
    c.Base<FUEWithAdditionalItemsStepData>();
    FIELDS(c, centerSlot, nearSlot, availSlots, shape, kind, reach);
}

bool FUESlotStepData::Aim() {
    center = StallTargets::FindSlot(centerSlot);
    near = StallTargets::FindSlot(nearSlot);
    // Clears what an earlier Aim left, as Search and the lines below add to these lists.
    avail = lit = asGood = {};
    // A negative column means that no cells were named. Search then fills in center, near, lit and
    // asGood from the best move.
    if (centerSlot.x < 0) Search();
    if (!center) return false;
    avail.push_back(center);
    if (near) avail.push_back(near);
    for (const Vector2 cell : availSlots)
        if (const Ref<Slot> slot = StallTargets::FindSlot(cell)) avail.push_back(slot);
    lit.insert(lit.end(), avail.begin(), avail.end());
    // Added after lit has been filled, so these slots may be touched without being lit.
    avail.insert(avail.end(), asGood.begin(), asGood.end());
    return true;
}

std::optional<Rect> FUESlotStepData::Area() const { return StallTargets::Area(lit); }

static bool HasShape(const Solution& match, FUESlotStepData::Shape shape) {
    using Shape = FUESlotStepData::Shape;
    // The arms leave out the cell where they meet, hence the 1: one on the left and one on the
    // right make a row of 3.
    const int row = match.h ? match.lH + match.rH + 1 : 0, column = match.v ? match.bV + match.tV + 1 : 0;
    if (shape == Shape::Square) return match.squares > 0 && match.slots.size() <= 4;
    // Row and column are added up, so a corner of 3 and 3 gives 6 and is neither Three nor Four;
    // Any takes it.
    return shape == Shape::Any || (match.squares == 0 && row + column == (shape == Shape::Three ? 3 : 4));
}

// The slot with such a piece that a match in this one gets at, or none.
static Ref<Slot> Reached(const Slot& matched, std::string_view kind, FUESlotStepData::Reach reach) {
    Slots candidates;
    if (reach == FUESlotStepData::Reach::On) candidates = {matched.GetSlot()};
    // Below is seen from the piece: the match lies under it, so the column above the match is
    // searched until there is no further slot.
    if (reach == FUESlotStepData::Reach::Below)
        for (Slot* above = matched.Near(Side::Top); above; above = above->Near(Side::Top)) candidates.push_back(above);
    // A wall between the two keeps the match from reaching the neighbour.
    if (reach == FUESlotStepData::Reach::Beside)
        for (const Side side : Utils::straightSides)
            if (!matched.GetWall(side)) candidates.push_back(matched.Near(side));
    for (const Ref<Slot>& slot : candidates)
        if (slot && StallTargets::Has(*slot, kind)) return slot;
    return {};
}

// Best is one that serves a goal, and lies high up, clear of the heroine's words.
void FUESlotStepData::Search() {
    const std::vector<int> wanted = Logic()->GetNeedCollectList(false);
    // Less than any worth from row 0 up, so the first move that passes is taken, and center is set
    // before another is compared with it.
    int best = -1;
    for (const Move& move : FindMoves()) {
        const Solution& match = move.solution;
        const Ref<Slot> a = Board()->GetSlot(move.fromX, move.fromY), b = Board()->GetSlot(move.toX, move.toY);
        // The match forms at one end of the swap and its fruit comes from the other. If (3, 4) and
        // (4, 4) are swapped and the match is at (3, 4), that is arrival, and (4, 4) is start.
        const Ref<Slot> arrival = Board()->GetSlot(match.x, match.y), start = arrival == a ? b : a;
        Slots cells;
        for (const Point cell : match.slots) cells.push_back(Board()->GetSlot(cell.X, cell.Y));
        if (reach != Reach::On) cells.push_back(arrival); // what lies on the chip that is there now moves away
        Ref<Slot> piece;
        for (size_t i = 0; i < cells.size() && !piece && !kind.empty(); ++i) piece = Reached(*cells[i], kind, reach);
        // A goal outweighs height as long as there are fewer than 100 rows: a wanted fruit in row
        // 2 is worth 102, an unwanted one in row 7 just 7.
        const int worth = match.y + 100 * int(std::ranges::count(wanted, match.id));
        if (!HasShape(match, shape) || (!kind.empty() && !piece) || !start->GetChip()) continue;
        // Has to stand before the next line, which drops moves of equal worth. The same fruit
        // coming to the same slot from another side does as well, so its slot is remembered.
        if (worth == best && arrival == near && start->GetChip()->id == center->GetChip()->id) asGood.push_back(start);
        if (worth <= best) continue;
        best = worth;
        asGood = {};
        center = start;
        near = arrival;
        lit = cells;
        // A piece on several slots has one chip that they share, so comparing chips finds the rest
        // of it. A piece without a chip adds its own slot alone.
        for (const Ref<Slot>& slot : Board()->allSlots) // all of a large one
            if (slot == piece || (piece && piece->GetChip() && slot->GetChip() == piece->GetChip()))
                lit.push_back(slot);
    }
}

// ---- Swaps

std::optional<Gesture> FUEMatchSlotsAction::Wish() {
    return Gesture{StallTargets::Middle(*data.center), StallTargets::Middle(data.near ? *data.near : *data.center)};
}

void FUEMatchSlotsAction::Begin() {
    DisableButtons();
    // Must come before BlockNearSlots, which spares the slots opened here.
    SetAvailColliders(data.avail);
    // Both slots of a swap have to be open, so an open one can't be swapped with a closed one. The
    // checker calls back into the step and is therefore taken off when the step ends.
    Animations()->SwapChecker = {
        this, [this](Chip& a, Chip& b) { return MayTouch(*a.parentSlot) && MayTouch(*b.parentSlot); }};
    Finally([animations = Animations()] {
        if (animations) animations->SwapChecker = {};
    });
    if (!data.near) return;
    BlockNearSlots(*data.center, *data.near);
    BlockNearSlots(*data.near, *data.center);
    // A Finally is registered just for slots that weren't locked yet, so a lock that was there
    // before outlives the step.
    for (const Ref<Slot>& slot : {data.center, data.near})
        if (!std::exchange(slot->lockDoubleTap, true))
            Finally([slot] {
                if (slot) slot->lockDoubleTap = false;
            });
}

namespace {

// The rainbow, and beside it a fruit of which there is much.
class FUEUseEnergyAction : public FUEMatchSlotsAction {
public:
    bool IsDue() override { return IsAtHome() && GetRainbowPowerup() && Aim(); }

protected:
    Routine Approach() override {
        const std::function<bool()> isThere = [] { return bool(GetRainbowPowerup()); };
        // The player goes on until there is a rainbow, and then the board has to come to rest. The
        // first wait may also end without a rainbow, in which case Aim fails unless cells are
        // named.
        co_await LetPlayUntil(isThere);
        co_await FUEAction::Approach();
    }

    bool Aim() override {
        if (data.centerSlot.x >= 0) return data.Aim();
        const Ref<Slot> rainbow = GetRainbowPowerup();
        if (!rainbow) return false;
        Ref<Slot> partner;
        ptrdiff_t most = 0;
        for (const Side side : Utils::straightSides) {
            const Ref<Slot> near = rainbow->Near(side);
            if (!near || rainbow->GetWall(side) || !FieldAssistant::IsChipFree(*near, true)) continue;
            const auto isAlike = [&](const Ref<Chip>& chip) { return chip && chip->id == near->GetChip()->id; };
            // Counts the neighbour's kind on the whole board. With 9 of one neighbour's fruit and
            // 12 of another's, the second is taken; ties go to the side looked at first.
            if (const ptrdiff_t count = std::ranges::count_if(Board()->allChips, isAlike); count > most) {
                most = count;
                partner = near;
            }
        }
        data.center = rainbow;
        data.near = partner;
        data.avail = data.lit = {rainbow, partner};
        // Without a partner the lists above hold an empty reference, so they mustn't be used after
        // a false result.
        return bool(partner);
    }

private:
    static Ref<Slot> GetRainbowPowerup() {
        for (const auto& rainbow : Board()->GetChips<Rainbow>())
            if (rainbow->parentSlot && FieldAssistant::IsChipFree(*rainbow->parentSlot)) return rainbow->parentSlot;
        return {};
    }
};

// ---- Bombs

// The one in the centre slot.
class FUETapBombAction : public FUEMatchSlotsAction {
public:
    std::optional<Gesture> Wish() override { return Gesture::Tap(StallTargets::Middle(*data.center)); }

protected:
    bool Aim() override { return data.Aim() && data.center->GetChip<Bomb>(); }
    void Begin() override {
        FUEMatchSlotsAction::Begin();
        // The base locks double taps on the centre when there is a second slot, but on the bomb
        // they have to work. It also lifts a double-tap lock that a FUEBlockBombsAction has left
        // there.
        data.center->lockDoubleTap = false;
    }
};

// The player goes on until there is one with that id, and then sets it off.
class FUEFindBombAction : public FUEStep<FUEAction, FUESearchByChipStepData, FUEWaitUntilMoveCondition> {
public:
    static void Describe(ClassInfo<FUEFindBombAction>& c) {
        c.Base<FUEStep>();
        FIELDS(c, bombRadius);
    }

protected:
    Routine Approach() override {
        return LetPlayUntil([this] { return Session()->isPlaying && Session()->CanIFinish() && Aim(); });
    }

    bool Aim() override {
        // The result can be ignored: the filter below copes with an empty list, and what remains
        // decides the return value.
        data.Aim();
        std::erase_if(data.found, [this](const Ref<Slot>& slot) {
            const auto bomb = slot->GetChip<Bomb>();
            return !bomb || (bombRadius >= 0 && bomb->Radius != bombRadius) || slot->lockDoubleTap ||
                   !FieldAssistant::IsChipFree(*slot);
        });
        // Keeps the first in the board's order, so a single bomb is lit and may be touched.
        if (data.found.size() > 1) data.found.resize(1);
        return !data.found.empty();
    }

    void Begin() override {
        DisableButtons();
        SetAvailColliders(data.found);
    }

private:
    int bombRadius = -1; // any
};

// ---- Boosters

// The booster is in the player's hand; the step is over when it has left it.
class FUEUseBoardBoosterAction : public FUEStep<FUEAction, FUESlotStepData, FUEWaitUntilBoosterWasteCondition> {
protected:
    void Take(IHandlerVisitor& booster) {
        DisableButtons();
        SetAvailColliders(data.avail);
        const Ref<ControlAssistant> control = Control();
        control->SetVisitor(booster);
        // Asked at each movement on the board: when the control is back at its default handler,
        // the booster has left the hand. With |= a step that has finished stays finished.
        listener.On(Board()->OnMovement,
                    [this, control] { condition.isFinished |= control->IsCurrentHandlerDefault(); });
        Finally([control] {
            if (control) control->SetVisitor(DefaultHandlerVisitor::GetInstance());
        });
    }
};

class FUEUseRakeAction : public FUEUseBoardBoosterAction {
public:
    std::optional<Gesture> Wish() override { return Gesture::Tap(StallTargets::Middle(*data.center)); }

protected:
    void Begin() override { Take(HammerHandlerVisitor::GetInstance()); }
};

class FUEUseSwapAction : public FUEUseBoardBoosterAction {
public:
    std::optional<Gesture> Wish() override {
        return Gesture{StallTargets::Middle(*data.center), StallTargets::Middle(*data.near)};
    }

protected:
    // Wish and Begin read near without a check, so a move that lacks it is turned down here.
    bool Aim() override { return data.Aim() && data.near; }
    void Begin() override {
        // Take opens the slots, so it has to come before the blocking.
        Take(SwapBoosterHandlerVisitor::GetInstance());
        BlockNearSlots(*data.center, *data.near);
        BlockNearSlots(*data.near, *data.center);
    }
};

// ---- Steps that aren't seen. What they set lasts until another one sets it anew, or the level ends.

class FUEUnseenAction : public FUEStep<FUEAction, FUESimpleStepData, FUEFinishedCondition> {
public:
    bool IsDue() override { return false; }
    std::optional<Gesture> Wish() override { return {}; }

protected:
    // With no wait and nothing shown, the work of the subclasses lies in Begin.
    Routine Approach() override { return {}; }
    void Show() override {}
};

// Keeps bombs from going off before their turn.
class FUEBlockBombsAction : public FUEUnseenAction {
public:
    static void Describe(ClassInfo<FUEBlockBombsAction>& c) {
        c.Base<FUEUnseenAction>();
        FIELDS(c, lockDoubleTap, bombs);
    }

protected:
    void Begin() override {
        // Both locks get the same value, so a later step with lockDoubleTap = false frees what an
        // earlier one has locked. Cells without a slot are skipped.
        for (const Vector2 cell : bombs)
            if (const Ref<Slot> slot = StallTargets::FindSlot(cell)) slot->lockDoubleTap = slot->locked = lockDoubleTap;
    }

private:
    bool lockDoubleTap = false;
    std::vector<Vector2> bombs;
};

// Keeps rockets off what a later step points at.
class FUEBlockSlotsAction : public FUEUnseenAction {
public:
    static void Describe(ClassInfo<FUEBlockSlotsAction>& c) {
        c.Base<FUEUnseenAction>();
        FIELDS(c, blockedSlots);
    }

protected:
    void Begin() override {
        // Starts from an empty list, so the step replaces what an earlier one blocked, and without
        // cells it just lifts the blocks. A cell named twice is entered once.
        Slots& blocked = BombRocket::fueBlockedSlots = {};
        for (const Vector2 cell : blockedSlots)
            if (const Ref<Slot> slot = StallTargets::FindSlot(cell); slot && !std::ranges::count(blocked, slot))
                blocked.push_back(slot);
    }

private:
    std::vector<Vector2> blockedSlots;
};

} // namespace

} // namespace Match3Engine

// FUEUseBoardBoosterAction and FUEUnseenAction are bases for the others and aren't registered
// here.
void AddBoardTutorialSteps() {
    using namespace Match3Engine;
    Classes::Add<FUEMatchSlotsAction>("FUEMatchSlotsAction");
    Classes::Add<FUEUseEnergyAction>("FUEUseEnergyAction");
    Classes::Add<FUETapBombAction>("FUETapBombAction");
    Classes::Add<FUEFindBombAction>("FUEFindBombAction");
    Classes::Add<FUEUseRakeAction>("FUEUseRakeAction");
    Classes::Add<FUEUseSwapAction>("FUEUseSwapAction");
    Classes::Add<FUEBlockBombsAction>("FUEBlockBombsAction");
    Classes::Add<FUEBlockSlotsAction>("FUEBlockSlotsAction");
}
