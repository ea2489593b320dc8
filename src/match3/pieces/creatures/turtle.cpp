#include "match3/pieces/creatures/turtle.h"

#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"
#include "match3/kinds/features.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/pieces/manners.h"
#include "match3/pieces/piece_look.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Turtle::Describe(ClassInfo<Turtle>& c) {
    c.Base<Chip>();
    FIELDS(c, moveSpeed, facing);
}

void Turtle::SetUp(const CellData& cell) {
    colorsID = Match3Level::NumbersOf(cell.turtleColorId);
    random = colorsID.empty() || colorsID.front() < 0;
    if (random) {
        colorsID.clear();
        for (const Match3Level::Fruits& fruit : Board()->fieldData->fruits)
            if (fruit.probability > 0) colorsID.push_back(fruit.num);
    }
    moveSide = cell.moveRight ? Side::Right : Side::Left;
    facing->SetLocalScale({float(Utils::SideOffsetX(moveSide)), 1, 1});
    PieceLook::Show(*this);
}

void Turtle::NextColor() {
    colorIndex = random ? size_t(Chance::Range(0, int(colorsID.size()))) : (colorIndex + 1) % colorsID.size();
    PieceLook::Show(*this);
}

// ---- What happens to it

bool Turtle::DoMatchNear(int nearId) {
    if (nearId != WantedColor()) return false;
    PlaySound(Sound::Match);
    return TryCrush(false);
}

bool Turtle::DoExplode() {
    PlayThenIdle("Hide");
    return true;
}

void Turtle::OnRocketHit() {
    if (GetFirstAbility())
        Chip::OnRocketHit();
    else
        TryCrush(false);
}

bool Turtle::OnDefaultClick(const Ref<Slot>& selected) {
    PlaySound(Sound::Click);
    PlayThenIdle("Tap");
    return false;
}

void Turtle::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return TryCrush(false); });
}

void Turtle::DestroyChip() {
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    ReportAsIcon(*this, id);
    Chip::DestroyChip();
}

// ---- A step

bool Turtle::CanMoveToNext(const Slot& next) const {
    if (parentSlot->GetWall(moveSide) || next.GetAbility(Constants::WATER)) return false;
    const Ref<Chip>& chip = next.GetChip();
    if (!chip) return true;
    if (const Ref<Turtle> other = chip.As<Turtle>()) return other->moveSide != moveSide && !other->underWay;
    if (chip->id == ChipType::AlarmClock) return chip.As<ICollectableItem>()->CanCollect();
    return !chip->big &&
           !MechanicsAssistant::IsElementBlocked(chip->id, MechanicsAssistant::Instance()->turtleBlockedChips);
}

void Turtle::DeleteSlotCotent(Slot& slot) {
    if (slot.GetSubstrate(Constants::TRANSPORTER) || slot.Holds(Constants::EMPTY_CHIP)) return;
    if (slot.GetChip()) slot.GetChip()->OnClear();
    slot.OnClear();
    if (!Logic()->IsFirstMoveMaked()) Logic()->ProcessFirstMove();
}

bool Turtle::TryCrush(bool dontDeleteContent) {
    Slot* const next = parentSlot && !underWay ? parentSlot->Near(moveSide) : nullptr;
    if (!next || !CanMoveToNext(*next)) return false;
    if (!next->Holds(Constants::RAINBOW)) {
        StartRoutine(MoveToNextSlot(next, !dontDeleteContent));
        return true;
    }
    const Ref<Chip> rainbow = next->GetChip();
    rainbow->OnClear();
    if (rainbow && !rainbow->destroing) return false; // a pinwheel that has just been made can't fire yet
    StartRoutine(StepAfter(rainbow));
    return true;
}

Routine Turtle::StepAfter(Ref<Chip> rainbow) {
    const Hold notJudged = Session()->processing.Take();
    underWay = true;
    co_await While([&] { return rainbow && rainbow->parentSlot; });
    underWay = false;
    TryCrush(false);
}

Routine Turtle::MoveToNextSlot(Ref<Slot> next, bool clearsFirst) {
    const Hold notJudged = Session()->processing.Take();
    const Slot* const beyond = next->Near(moveSide);
    const bool arrives = !beyond || next->GetWall(moveSide) || beyond->GetAbility(Constants::WATER);
    const Ref<ImpulsFeature> impulses = GetFeature<ImpulsFeature>();
    underWay = true;
    ParentRemove(); // leaves its slot first, so that another turtle that comes the other way finds room
    if (clearsFirst) DeleteSlotCotent(*next);
    SlotReservation reserved;
    reserved.Add(next);
    Object().SetParent(&next->Object());
    ArtRoot()->Raise(10);
    if (impulses) impulses->ActivateImpuls(false);
    PlayAnimation("Move");
    co_await Glide(&Object(), moveSpeed, engine::Ease::InOutSine);

    // What has come there meanwhile, or takes its time to go. A bomb needs a later event than that of its birth.
    if (next->GetFirstAbility()) next->OnClear();
    if (const Ref<Chip> chip = next->GetChip()) {
        ++Session()->EventCount;
        chip->OnClear();
        co_await While([&] { return chip && chip->parentSlot == next && (chip->destroing || chip->matching); });
    }
    if (const Ref<Chip> chip = next->GetChip()) chip->DestroyChip();
    next->SetChip(this);
    ArtRoot()->Raise(-10);
    if (impulses) impulses->ActivateImpuls(true);
    underWay = false;
    PlaySound(Sound::Move);
    if (arrives) co_return DestroyChip();
    NextColor();
    PlayIdleAnimation(false);
}

} // namespace Match3Engine
