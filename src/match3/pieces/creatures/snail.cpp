#include "match3/pieces/creatures/snail.h"

#include "match3/kinds/mechanics.h"
#include "match3/pieces/covers/layers.h"
#include "match3/pieces/manners.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Snail::Describe(ClassInfo<Snail>& c) {
    c.Base<Ability>();
    FIELDS(c, movingSpeed);
}

void Snail::SetUp(const CellData& cell) {
    moveFrequency = cell.afterMovingDelay;
    sleepMoves = cell.sleepMoves;
    maxIceLevel = cell.maxIceLevel;
    ChangeState(State::Idle, "SnailIdle");
}

void Snail::ChangeState(State next, const char* clip) {
    state = next;
    movesLeft = next == State::Idle ? moveFrequency : sleepMoves;
    PlayThenIdle(clip);
}

void Snail::PlayIdleAnimation(bool queued) {
    if (state == State::Idle) PlayAnimation("SnailIdle", queued);
}

// ---- What happens to it

bool Snail::OnInteract() {
    if (state == State::Sleeping) return OnClear();
    crawl.Stop();
    Object().SetLocalPosition({});
    PlaySound(Sound::Match);
    ChangeState(State::Sleeping, "SnailHide");
    return true;
}

bool Snail::OnClear() {
    ReportAsIcon(*this, ChipType::Snail);
    return Ability::OnClear();
}

bool Snail::OnDefaultClick(const Ref<Slot>& selected) {
    if (state != State::Idle) return false;
    PlaySound(Sound::Click);
    PlayThenIdle("SnailTap");
    return false;
}

// ---- Crawling

bool Snail::TargetSlot(const Slot& slot, Side side) const {
    const Slot* const near = slot.Near(side);
    if (!near || slot.GetWall(side) || near->waitChip || near->GetSubstrate(Constants::TRANSPORTER)) return false;
    const Ref<Chip>& chip = near->GetChip();
    if (!chip || !chip->CanInteract()) return false;
    const MechanicsAssistant& rules = *MechanicsAssistant::Instance();
    if (chip->powerup == Chip::PowerupType::None && !rules.IsElementPassable(*chip, rules.snailAllowedChips))
        return false;
    if (const Ref<Ice> ice = chip->GetAbility<Ice>(); ice && ice->Power() >= maxIceLevel) return false;
    return !chip->GetFirstAbility() || !rules.IsElementBlocked(*chip->GetFirstAbility(), rules.snailBlockedAbilities);
}

Slots Snail::Targets() const {
    Slots targets;
    for (const Side side : {Side::Left, Side::Top, Side::Right, Side::Bottom})
        if (GetSlot() && TargetSlot(*GetSlot(), side)) targets.push_back(GetSlot()->Near(side));
    return targets;
}

void Snail::TryMove() {
    if (state == State::Moving || movesLeft-- > 0) return;
    const bool canMove = !Targets().empty();
    if (state == State::Sleeping) {
        if (canMove) ChangeState(State::Idle, "SnailUnhide");
    } else if (canMove) {
        crawl = StartRoutine(Crawl());
    } else {
        ChangeState(State::Sleeping, "SnailHide");
    }
}

void Snail::SetLocker(Chip& chip) const {
    if (const Ref<Ice> ice = chip.GetAbility<Ice>())
        ice->SetPower(std::max(ice->Power(), std::min(ice->Power() + 1, maxIceLevel)));
    else
        Board()->SetIce(chip)->PlayAnimation(Constants::CHIP_APPEAR_ANIM);
}

Routine Snail::Crawl() {
    const Hold moving = Session()->animate.Take(), matching = Session()->matching.Take();
    const Ref<Chip> chip = Chance::Pick(Targets())->GetChip();
    const Vector3 from = Position();
    const bool wasFrozen = bool(chip->GetAbility<Ice>());
    ChangeState(State::Moving, "SnailMove");
    PlaySound(Sound::Move);
    GetRoot()->RemoveAbility(this);
    if (!wasFrozen) SetLocker(*chip); // before the snail itself, so that it lies below
    chip->AddAbility(this);
    SetPosition(from);
    if (from.x > chip->Position().x + 0.1f) Object().SetLocalScale({-1, 1, 1});
    co_await Glide(&Object(), Constants::SLOT_DISTANCE / movingSpeed);
    if (wasFrozen) SetLocker(*chip);
    ChangeState(State::Idle, "SnailIdle");
}

Routine SnailMiniLogic::Move() {
    co_await WaitForStillBoard();
    for (const Ref<Snail>& snail : Board()->GetItems<Snail>()) snail->TryMove();
}

} // namespace Match3Engine
