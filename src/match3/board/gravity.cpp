/*
 * Moves chips into empty slots and makes new ones at birth points, frame by frame.
 * GravityAssistant::OnFrame first lets the SlotGravity of each slot hand its chip on, then lets
 * the generators fill what is empty. A hand-over goes through Slot::SetChip and counts at once, so
 * reactions later in the same pass already see the slot that came free. Initialize has to run for
 * a board before any of this, as it collects the slots and generators and opens lockGravity.
 */
#include "match3/board/gravity.h"

#include "match3/board/field_assistant.h"
#include "match3/kinds/features.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

// ---- One slot

void SlotGravity::GravityReaction() const {
    const Side side = slot->gravitySide;
    Slot* const below = slot->Near(side);
    Slot* const left = slot->Near(GetSlideSide(side, false));
    Slot* const right = slot->Near(GetSlideSide(side, true));
    // A missing neighbour counts as full, since nothing can go there.
    const auto isFull = [](const Slot* s) { return !s || s->GetChip(); };
    if (!slot->GetChip() || (isFull(below) && isFull(left) && isFull(right))) return;

    const Ref<Chip> chip = slot->GetChip();
    if (chip->big || !chip->IsAtRest() || chip->LockGravity() || slot->locked || slot->LockGravity()) return;
    if (checkPortals) {
        const Ref<IPortal> own = slot->GetSubstrate<IPortal>(), next = below ? below->GetSubstrate<IPortal>() : nullptr;
        // With portals a chip also stays, and doesn't slide either, if it is in an entrance, if
        // the slot below awaits another chip, or if that slot is an exit.
        if ((own && own->IsInput()) || (below && below->waitChip) || (next && !next->IsInput())) return;
    }
    if (MoveBottom(below)) return;
    const bool toLeft = CanSlide(left, Side::Left), toRight = CanSlide(right, Side::Right);
    if (toLeft && toRight)
        Give(chip, Chance::Value() > 0.5f ? *right : *left);
    else if (toLeft || toRight)
        Give(chip, toLeft ? *left : *right);
}

Side SlotGravity::GetSlideSide(Side gravitySide, bool right) {
    using enum Side;
    // Rows follow the order of Side up to Left, so gravitySide must not be a diagonal. Chips
    // falling to the Right slide to BottomRight or, with right set, TopRight.
    constexpr Side sides[][2] = {
        {Null, Null}, {TopLeft, TopRight}, {BottomLeft, BottomRight}, {BottomRight, TopRight}, {TopLeft, BottomLeft}};
    return sides[int(gravitySide)][right];
}

bool SlotGravity::CanMoveBottom(const Slot* botSl) const {
    return botSl && !botSl->GetChip() && !botSl->waitChip && !botSl->LockGravity() &&
           !botSl->GetWall(Utils::MirrorSide(slot->gravitySide));
}

bool SlotGravity::MoveBottom(Slot* to) const {
    if (!CanMoveBottom(to)) return false;
    const Side side = slot->gravitySide;
    // A portal's entrance takes what falls into it, and its exit is only filled from there.
    const auto isPortal = [this](const Slot& s, bool input) {
        const Ref<IPortal> portal = checkPortals ? s.GetSubstrate<IPortal>() : nullptr;
        return portal && portal->IsInput() == input;
    };
    // Goes on through empty slots in one step: from y 5 with 4 to 1 empty and 0 full, the chip
    // gets slot 1. It stops early where gravity turns or a portal begins. CanMoveBottom must come
    // before the last test, as it rules out a null neighbour.
    while (to->gravitySide == side && CanMoveBottom(to->Near(side)) && !isPortal(*to, true) &&
           !isPortal(*to->Near(side), false))
        to = to->Near(side);
    Give(slot->GetChip(), *to);
    return true;
}

bool SlotGravity::CanSlide(const Slot* slideSlot, Side side) const {
    return slideSlot && !slideSlot->GetChip() && !slideSlot->waitChip && !slideSlot->LockGravity() &&
           CheckPortals(*slideSlot) && CheckWalls(*slideSlot, side) &&
           GravityAssistant::IsVerticalGravityLocked(*slideSlot, slot->gravitySide);
}

bool SlotGravity::CheckPortals(const Slot& slideSlot) const {
    const Ref<IPortal> portal = checkPortals ? slideSlot.GetSubstrate<IPortal>() : nullptr;
    // An exit can be slid into only if nothing will come through it: it has no connected slot, or
    // that slot holds its chips fast.
    return !portal || portal->IsInput() || !portal->ConnectedSlot() || portal->ConnectedSlot()->LockGravity();
}

bool SlotGravity::CheckWalls(const Slot& slideSlot, Side side) const {
    // One wall alone doesn't stop a slide. To the left, it takes the slot's own Bottom and Left
    // walls, or the target's Right wall together with its Top or the slot's own Left.
    if (slot->GetWall(Side::Bottom) && slot->GetWall(side)) return false;
    return !slideSlot.GetWall(Utils::MirrorSide(side)) || !(slideSlot.GetWall(Side::Top) || slot->GetWall(side));
}

void SlotGravity::Give(Ref<Chip> chip, Slot& to) const {
    to.SetChip(chip);
    slot->OnChipRemoved.Raise();
}

// ---- New chips

void SlotGenerator::Initialize(Slot& sl) {
    slot = &sl;
    BuildGravityMap(sl);
}

void SlotGenerator::TryGenerate() {
    if (slot->GetChip() || slot->waitChip || slot->LockGravity()) return;
    // Set even while the delay still runs, so that the board counts as stirred as long as a chip
    // is due here.
    Session()->stirred = true;
    if (Clock::Now() - lastTime < delay) return;
    // Noted before the listeners are asked, so a chip that one of them puts here uses up the delay
    // too.
    lastTime = Clock::Now();
    GenerationHandler.Raise(*this);
    if (slot->GetChip() || slot->waitChip) return;
    const Ref<Chip> chip = Board()->GetNewRandomChip(*slot);
    ShotSound(Constants::TILE_APPEAR_SOUND);
    OnChipGenerated.Raise(*this);
    // On at once, so that it isn't matched where it only passes.
    SlotGravity(*slot, true).GravityReaction();
    if (const Ref<GravityFeature> fall = chip ? chip->GetFeature<GravityFeature>() : nullptr)
        fall->ComeFrom(Utils::MirrorSide(slot->gravitySide));
}

// ---- The whole board

void GravityAssistant::Describe(ClassInfo<GravityAssistant>& c) {
    c.Base<Component>();
    c.Order(1);
    FIELDS(c, showGravitySideStep);
}

void GravityAssistant::Initialize() {
    DeInitialize();
    board = Board()->slotFolder;
    const bool hasPortals = !Board()->GetSubstrates<IPortal>().empty();
    int fallingDown = 0;
    for (const Side side : {Side::Bottom, Side::Top, Side::Right, Side::Left}) {
        const size_t before = gravities.size();
        // allSlots runs up each column, so where chips fall down the lowest goes first and the
        // ones above can follow in the same frame.
        for (const Ref<Slot>& slot : Board()->allSlots)
            if (slot->gravitySide == side) gravities.emplace_back(*slot, hasPortals);
        gravitiesCount += gravities.size() > before;
        if (side == Side::Bottom) fallingDown = int(gravities.size());
    }
    for (const Ref<Slot>& slot : Board()->allSlots)
        if (slot->hasBirthPoint) generators.push_back(slot->Get<SlotGenerator>());
    lockGravity = false;
    if (gravitiesCount - fallingDown >= 1) StartRoutine(ShowGravitySideRoutine());
}

void GravityAssistant::DeInitialize() {
    StopRoutines();
    gravities.clear();
    generators.clear();
    gravitiesCount = 0;
    lockGravity = true;
}

void GravityAssistant::OnFrame() {
    SessionAssistant& session = *Session();
    if (session.animate.Any() || session.matching.Any()) return;
    session.stirred = false;
    // The gravities keep plain pointers to the slots of this board, so they are used only while it
    // is there.
    if (lockGravity || !board || !session.CanISolveGravity()) return;
    for (const SlotGravity& gravity : gravities) gravity.GravityReaction();
    if (!session.CanISolveGravity()) return; // whoever waited for a slot to come free is at work now
    for (const Ref<SlotGenerator>& generator : generators) generator->TryGenerate();
}

bool GravityAssistant::IsVerticalGravityLocked(const Slot& slideSlot, Side gravitySide) {
    if (slideSlot.slotGen) return !slideSlot.slotGen->CanGenToSlot(slideSlot);
    const Slot* up = slideSlot.Near(Utils::MirrorSide(gravitySide));
    if (!up) return true;
    for (const Side upwards = Utils::MirrorSide(up->gravitySide); up; up = up->Near(upwards)) {
        // The first chip upwards decides. If it is free to fall, the answer is false and nobody
        // slides in, because that chip will come; if a wall or a lock holds it, the slot has to be
        // filled from the side.
        if (up->GetChip()) return up->GetWall(gravitySide) || up->GetChip()->LockGravity();
        if (up->GetFirstAbility()) return up->LockGravity();
    }
    return true;
}

Routine GravityAssistant::ShowGravitySideRoutine() {
    const std::function<bool()> isStill = [] { return Session()->CanIWait(); };
    for (int shownAt = 0;;) {
        co_await Utils::Lasted(isStill, showGravitySideStep);
        // Shows the animation at most once for each value of EventCount, and not before the first
        // event.
        if (Session()->EventCount <= shownAt || Session()->shuffling) continue;
        shownAt = Session()->EventCount;
        Animations()->ShowGravitySideAnimation();
    }
}

} // namespace Match3Engine
