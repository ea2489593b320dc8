#include "match3/pieces/creatures/butterfly.h"

#include "match3/input/control_assistant.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- One

void ButterflyAbility::Describe(ClassInfo<ButterflyAbility>& c) {
    c.Base<Ability>();
    FIELDS(c, animator, flySpeed);
}

bool ButterflyAbility::OnDefaultClick(const Ref<Slot>& selected) {
    animator->SetTrigger("ButterflyTouch");
    return RefuseTap();
}

void ButterflyAbility::DestroyAbility() {
    ReportAsIcon(*this, ChipType::Butterfly);
    Ability::DestroyAbility();
}

Routine ButterflyAbility::Fly() {
    constexpr int LIFT = 60;
    const Hold notJudged = Session()->processing.Take(), matching = Session()->matching.Take(),
               handsOff = Control()->busy.Take();
    const Vector3 way = -Object().LocalPosition();
    ArtRoot()->Raise(LIFT);
    animator->SetBool("Fly", true);
    PlaySound(Sound::Move);
    engine::Tween::RotateLocal(&Object(), {0, 0, Utils::AngleOf(way) + ART_ROTATE_COEF}, 0.15f);
    co_await Glide(&Object(), 0.25f + way.Length() / flySpeed, engine::Ease::InOutSine, 0.1f);
    engine::Tween::RotateLocal(&Object(), {}, 0.2f);
    animator->SetBool("Fly", false);
    ArtRoot()->Raise(-LIFT);
}

// ---- All

bool ButterflyMiniLogic::IsComplete() const {
    const CollectingProgressData* goal = Logic()->GetCollectingProgressData(ChipType::Butterfly);
    return goal ? goal->IsTargetComplete() : Logic()->GetNeedCollectList(false).empty();
}

void ButterflyMiniLogic::ResetAll() {
    LevelMiniLogic::ResetAll();
    spawnStepDelayCounter = moveStepDelayCounter = 0;
}

void ButterflyMiniLogic::Process() {
    if (!IsComplete()) Work(Processing());
}

bool ButterflyMiniLogic::AllowedPredicate(const Slot& slot) {
    const Ref<Chip>& chip = slot.GetChip();
    if (slot.waitChip || slot.GetSubstrate(Constants::PORTAL) || slot.GetSubstrate(Constants::TRANSPORTER))
        return false;
    return chip && chip->CanInteract() && !chip->GetFirstAbility() &&
           !MechanicsAssistant::IsElementBlocked(*chip, MechanicsAssistant::Instance()->butterflyBlockedChips);
}

// Above the board's right half: where exactly mustn't depend on the screen, since the board waits for the flight.
Vector3 ButterflyMiniLogic::GetSpawnPosition() {
    const Vector3 half =
        Vector3(float(Board()->FieldWidth()), float(Board()->FieldHeight())) * (Constants::SLOT_DISTANCE / 2);
    return Board()->slotFolder->Position() + Vector3(Chance::Range(0.f, half.x + 1), half.y + 1);
}

Routine ButterflyMiniLogic::Processing() {
    const Hold handsOff = Control()->busy.Take();
    co_await WaitForStillBoard();
    if (++spawnStepDelayCounter >= settings.spawnStepDelay) {
        spawnStepDelayCounter = 0;
        SpawnButterflies();
    }
    if (++moveStepDelayCounter >= settings.moveStepDelay) {
        moveStepDelayCounter = 0;
        MoveButterflies();
    }
    const std::vector<Ref<ButterflyAbility>> all = Board()->GetItems<ButterflyAbility>();
    for (const Ref<ButterflyAbility>& butterfly : all)
        if (butterfly->Object().LocalPosition() != Vector3()) butterfly->FlyHome();
    co_await Until([&] { return std::ranges::none_of(all, [](const auto& one) { return one && one->IsFlying(); }); });
}

void ButterflyMiniLogic::SpawnButterflies() {
    for (int tries = MinMaxValueInt::Of(settings.spawnCount).GetRandom(); tries > 0; --tries) {
        const int onBoard = Board()->GetCachedItemsCount<ButterflyAbility>();
        if (onBoard >= settings.maxOnFieldCount || StillWanted(ChipType::Butterfly, onBoard) <= 0) return;
        const Ref<Slot> slot = Board()->GetRandomSlot(AllowedPredicate);
        if (!slot) return;
        const Ref<Ability> butterfly = Board()->GetNewAbility(Constants::BUTTERFLY_ABILITY, *slot->GetChip());
        butterfly->SetPosition(GetSpawnPosition());
        butterfly->PlayEffect("ButterflyAppear");
    }
}

void ButterflyMiniLogic::MoveButterflies() {
    Slots free = FieldAssistant::GetSlotlist(Board()->allSlots, AllowedPredicate);
    for (const Ref<ButterflyAbility>& butterfly : Board()->GetItems<ButterflyAbility>()) {
        if (free.empty()) return;
        const Vector3 from = butterfly->Position();
        butterfly->GetRoot()->RemoveAbility(butterfly);
        Chance::Take(free)->GetChip()->AddAbility(butterfly);
        butterfly->SetPosition(from);
    }
}

} // namespace Match3Engine
