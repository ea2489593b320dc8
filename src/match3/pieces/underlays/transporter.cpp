/*
 * Runs the conveyor belts. Connect links the cells of one number into a ring through Next, and the
 * arrow is turned by that link unless the level gives a side. Move waits until the board and the
 * loads are still, lifts the loads off the belts, puts each down on the next slot, and then lets
 * it glide or fade to its new place. The slots change hands at once; the animation only catches up
 * with them.
 */
#include "match3/pieces/underlays/transporter.h"

#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

// ---- One cell

void Transporter::Describe(ClassInfo<Transporter>& c) {
    c.Base<Substrate>();
    FIELDS(c, arrow);
}

void Transporter::SetUp(const CellData& cell) {
    trNum = cell.streamNum;
    trId = cell.streamLenght;
    arrowSide = cell.streamSide;
}

void Transporter::Connect() {
    std::vector<Ref<Transporter>> line = Board()->GetSubstrates<Transporter>();
    std::erase_if(line, [this](const Ref<Transporter>& other) { return other->trNum != trNum; });
    std::ranges::stable_sort(line, {}, [](const Ref<Transporter>& cell) { return cell->trId; });
    // The remainder closes the ring: in a line of three, the cell at index 2 gets (2 + 1) % 3 = 0,
    // the first. A lone cell is its own Next. The trNum and trId of the whole belt must be set by
    // now.
    Next = line[size_t(std::ranges::find(line, Ref<Transporter>(this)) - line.begin() + 1) % line.size()];
    if (arrow && ArrowSide() != Side::Null)
        arrow->SetLocalAngles({0, 0, Utils::AngleOf(Utils::SideVector(ArrowSide()))});
}

Side Transporter::ArrowSide() const {
    using enum Side;
    constexpr Side given[] = {Null, Right, Left, Top, Bottom};
    // A side outside 1 to 4 gives Null, and Connect then leaves the arrow as it is.
    if (arrowSide) return size_t(arrowSide) < std::size(given) ? given[arrowSide] : Null;
    const Point way = Next->slot->Cell() - slot->Cell();
    // Up and down win over left and right, so a step of (-3, 1) points to the top.
    return way.Y > 0 ? Top : way.Y < 0 ? Bottom : way.X > 0 ? Right : way.X < 0 ? Left : Null;
}

Ref<IAbility> Transporter::GetChip() const {
    if (slot->GetChip()) return slot->GetChip();
    return slot->GetFirstAbility();
}

bool Transporter::CanTeleport() const {
    return (Next->Position() - Position()).Length() > TransporterMiniLogic::TELEPORT_MIN_DISTANCE;
}

// ---- All belts

void TransporterMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    allTransporters = Board()->GetSubstrates<Transporter>();
}

bool TransporterMiniLogic::AreLoadsAtRest() const {
    return std::ranges::none_of(allTransporters, [](const Ref<Transporter>& cell) {
        return cell->slot->waitChip || (cell->slot->GetChip() && !cell->slot->GetChip()->CanInteract());
    });
}

Routine TransporterMiniLogic::Move() {
    // Taken before the wait, so that input is held off from the start and until the routine ends,
    // by whichever way out.
    const Hold handsOff = Control()->busy.Take();
    do co_await WaitForStillBoard();
    while (!AreLoadsAtRest());
    // Asked after the wait, as the level may have been completed while the board settled.
    if (Session()->MovesCount() < 1 || Logic()->IsComplete()) co_return;
    const Hold moving = Session()->animate.Take();
    ShotSound(Constants::TRANSPORTER_MOVE_SOUND);

    // A large piece jams the belt that it stands on.
    std::vector<Ref<Transporter>> cells = allTransporters;
    for (const Ref<Transporter>& under : allTransporters)
        if (under->slot->GetChip() && under->slot->GetChip()->big)
            std::erase_if(cells, [&](const Ref<Transporter>& cell) { return cell->trNum == under->trNum; });

    // Everything is taken up before anything is put down.
    SlotReservation reserved;
    // Runs parallel to cells, with an empty entry for a cell without a load, so that loads[i] came
    // from cells[i]. In a ring the next slot still has its own load, which putting down too early
    // would push out.
    std::vector<Ref<IAbility>> loads;
    for (const Ref<Transporter>& cell : cells) {
        reserved.Add(cell->slot);
        loads.push_back(cell->GetChip());
        if (const Ref<Ability> ability = loads.back().As<Ability>())
            cell->slot->RemoveAbility(ability);
        else
            cell->slot->SetChip(nullptr);
    }
    std::vector<Ref<SceneObject>> sliding;
    std::vector<RoutineHandle> fading;
    for (size_t i = 0; i < cells.size(); ++i) {
        if (!loads[i]) continue;
        Slot& to = *cells[i]->Next->slot;
        if (const Ref<Chip> chip = loads[i].As<Chip>()) {
            to.SetChip(chip);
        } else {
            to.AddAbility(loads[i].As<Ability>());
            // Put back at the cell that it came from, so that the glide starts there.
            loads[i]->SetPosition(cells[i]->Position());
        }
        if (cells[i]->CanTeleport())
            fading.push_back(StartRoutine(TeleportTileRoutine(loads[i])));
        else
            sliding.push_back(&loads[i]->Object());
    }
    co_await GlideAll(sliding, MOVE_DURATION, engine::Ease::InOutSine);
    // Fades may outlast the glide; the holds and the reservation must last until both are over.
    co_await Until([&] { return std::ranges::none_of(fading, &RoutineHandle::IsRunning); });
    Session()->GetMovementID();
}

Routine TransporterMiniLogic::TeleportTileRoutine(Ref<IAbility> item) {
    // At least 0.2 seconds, even when there is no clip to play.
    const auto fade = [&](const char* clip) { return std::max(PlayWithCovers(*item, clip), 0.2f); };
    const float going = fade(Constants::CHIP_FADEOUT_ANIM);
    co_await Seconds(going);
    // The item may have been destroyed or lost its slot while it faded out.
    if (!item || !item->GetSlot()) co_return;
    item->Object().SetLocalPosition({});
    const float coming = fade(Constants::CHIP_FADEIN_ANIM);
    item->PlayIdleAnimation(true);
    co_await Seconds(coming);
}

} // namespace Match3Engine
