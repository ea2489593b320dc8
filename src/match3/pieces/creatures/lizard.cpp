#include "match3/pieces/creatures/lizard.h"

#include "match3/board/chip_set.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/goods/touched.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/underlays/transporter.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

bool Lizard::TryCrush() {
    if (std::exchange(destroing, true)) return true;
    IMatch3ColorChipHandler::Announce(*this);
    Report(ChipType::Lizard);
    PlayCrushEffect();
    PlaySound(Sound::Move);
    DestroyChip();
    return true;
}

void Lizard::HideChip() {
    if (destroing) return;
    PlayAnimation(Constants::CHIP_DESTROY_ANIM);
    DestroyChipAfter(GetAnimationLength(Constants::CHIP_DESTROY_ANIM));
}

void LizardHole::SetUp(const CellData& cell) {
    plus = cell.lizardExtBirth;
    color = cell.lizardColor;
}

void LizardMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    maxOnField = fd.lizardSettings->maxOnField;
}

Routine LizardMiniLogic::MainRoutine() {
    const Ref<TransporterMiniLogic> belts = Get<TransporterMiniLogic>();
    co_await Seconds(0.2f);
    if (belts) co_await While([&] { return belts->IsWork(); });
    if (belts || !Session()->CanIWait()) co_await WaitForStillBoard();
    if (Session()->MovesCount() < 1 || Logic()->IsComplete()) co_return;
    co_await Climb();
    if (Session()->MovesCount() < 1) co_return;
    co_await WaitForStillBoard();
    const int onBoard = Board()->GetCachedItemsCount<Lizard>();
    AddLizardOnField(std::min(maxOnField - onBoard, StillWanted(ChipType::Lizard, onBoard)));
}

bool LizardMiniLogic::CanClimbTo(const Slot& above) {
    const Ref<Chip>& chip = above.GetChip();
    if (above.LockSwap() || above.waitChip || FieldAssistant::IsSlotLocked(above) || !chip || chip->big) return false;
    const Ref<Ability> cover = chip->GetFirstAbility();
    const bool givesWay =
        chip->Is(Constants::GROUND) || (cover && (cover->Is(Constants::ICE) || cover->Is(Constants::SOIL)));
    return (!chip->LockSwap() || givesWay) && !chip.As<Lizard>();
}

Routine LizardMiniLogic::Climb() {
    const Hold moving = Session()->animate.Take(), noSwaps = Session()->matching.Take();
    SlotReservation reserved;
    std::vector<Ref<SceneObject>> traded;
    for (const Ref<Lizard>& lizard : Board()->GetChips<Lizard>()) {
        const Ref<Slot> own = lizard->parentSlot;
        if (!own || own->waitChip || own->GetWall(Side::Top)) continue;
        Slot* const above = own->Near(Side::Top);
        if (!above) lizard->HideChip();
        if (!above || !CanClimbTo(*above)) continue;
        const Ref<Chip> other = above->GetChip();
        own->SetChip(other);
        above->SetChip(lizard);
        reserved.Add(own);
        reserved.Add(above);
        traded.insert(traded.end(), {&lizard->Object(), &other->Object()});
        lizard->movementID = Session()->GetMovementID();
        lizard->PlayThenIdle("Climb");
    }
    if (traded.empty()) co_return;
    co_await GlideAll(traded, 0.4f, engine::Ease::InOutSine);
    co_await Seconds(0.2f);
}

void LizardMiniLogic::AddLizardOnField(int count) {
    const std::vector<int> needed = Logic()->GetNeedCollectList(true);
    const auto isFree = [&](const Slot& slot) {
        const Ref<Chip>& chip = slot.GetChip();
        if (slot.waitChip || slot.LockReplace()) return false;
        return !chip || (chip->CanInteract() && !chip->LockReplace() && !std::ranges::count(needed, chip->id) &&
                         !chip.As<BerryWithStar>());
    };
    for (const bool extra : {false, true}) {
        const auto serves = [&](const Ref<LizardHole>& hole) { return hole->plus == extra && isFree(*hole->slot); };
        for (const Ref<LizardHole>& hole :
             Utils::GetRandomElements(Board()->GetSubstrates<LizardHole>(), serves, count)) {
            const int color = hole->color < 0 ? ChipSet::GetRandomLizardId() : hole->color;
            Board()->ReplaceChip(*hole->slot, Constants::LIZARD + std::to_string(color));
            hole->PlayCrushEffect();
            --count;
        }
    }
}

} // namespace Match3Engine
