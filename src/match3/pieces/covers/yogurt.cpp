#include "match3/pieces/covers/yogurt.h"

#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Yogurt::Describe(ClassInfo<Yogurt>& c) {
    c.Base<Ability>();
    FIELDS(c, sprites);
}

void Yogurt::Initialize() {
    if (!sprites.empty()) ArtRoot()->SetFirstRenderer(sprites[size_t(Random::Range(0, int(sprites.size())))]);
    ++Session()->changes;
    PlayAnimation(Constants::CHIP_APPEAR_ANIM);
}

bool Yogurt::OnMatchNear(int nearId) {
    PlaySound(Sound::Match);
    return OnInteract();
}

void Yogurt::DestroyAbility() {
    ReportAsIcon(*this, ChipType::Yogurt);
    ++Session()->changes;
    Ability::DestroyAbility();
}

void YogurtMiniLogic::Initialize(const FieldData& fd) {
    complete = true;
    prevYogurtCount = Board()->GetCachedItemsCount<Yogurt>();
}

void YogurtMiniLogic::ResetAll() {
    LevelMiniLogic::ResetAll();
    prevYogurtCount = 0;
}

bool YogurtMiniLogic::CanSpreadTo(const Slot& slot) {
    using namespace Constants;
    const Ref<Chip>& chip = slot.GetChip();
    if (slot.waitChip || slot.GetSubstrate(TRANSPORTER) || slot.GetFirstAbility()) return false;
    return chip && chip->CanInteract() && !chip->isSingle && !chip->GetAbility(YOGURT) && !chip->GetAbility(SNAIL) &&
           !chip->GetAbility(SOIL) && !chip->GetAbility(BLOCK);
}

Routine YogurtMiniLogic::AddYogurt() {
    co_await WaitForStillBoard();
    const std::vector<Ref<Yogurt>> all = Board()->GetItems<Yogurt>();
    if (std::exchange(prevYogurtCount, int(all.size())) != int(all.size())) co_return;
    Slots beside; // what lies beside two is twice as likely
    for (const Ref<Yogurt>& yogurt : all)
        for (const Side side : Utils::straightSides)
            if (Slot* near = yogurt->GetSlot() ? yogurt->GetSlot()->Near(side) : nullptr; near && CanSpreadTo(*near))
                beside.push_back(near);
    if (beside.empty()) co_return;
    Board()->GetNewAbility<Yogurt>(Constants::YOGURT, *Chance::Pick(beside)->GetChip())->Initialize();
    ++prevYogurtCount;
    // A goal that is met isn't raised any more.
    if (StillWanted(ChipType::Yogurt, 0) > 0) RaiseGoal(ChipType::Yogurt, 1);
}

} // namespace Match3Engine
