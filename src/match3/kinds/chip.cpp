/*
 * Carries a chip from its creation through falls, taps and hints until it leaves the board. Its
 * link to the slot goes through ParentRemove and ParentChanged, and both ways of destroying it
 * pass through LeaveBoard. A fall is a hold on the session's gravity, taken at the start and
 * released at the end; while it lasts the chip can't be swapped or matched. The rest answers what
 * rockets, the hammer and touches ask of it.
 */
#include "match3/kinds/chip.h"

#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"
#include "match3/kinds/features.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void Describe(EnumNames<Chip::PowerupType>& e) {
    using enum Chip::PowerupType;
    e.Add("None", None).Add("Bomb", Bomb).Add("Rainbow", Rainbow).Add("BombRocket", BombRocket);
}

void Chip::Describe(ClassInfo<Chip>& c) {
    c.Base<AbilityRoot>();
    FIELDS(c, collectId, powerup, isSingle);
}

void Chip::OnCreated() {
    AbilityRoot::OnCreated();
    for (Component* component : Object().Components())
        if (auto* feature = dynamic_cast<FeatureBeh*>(component)) feature->Initialize(*this);
    if (collectId < 1) collectId = id;
}

// A chip that is switched off in mid-fall would otherwise keep its hold on the session's gravity.
void Chip::OnDisabled() { falling.Release(); }

Vector3 Chip::GetChipCenter() const {
    constexpr float half = Constants::SLOT_DISTANCE / 2;
    // Position() belongs to the lower left of four slots, so their common middle is half a slot to
    // the right and up.
    return big ? Position() + Vector3(half, half) : Position();
}

// ---- Coming and going

void Chip::Swap(Side side) {
    if (parentSlot) Animations()->SwapChipTo(*this, side);
}

void Chip::ParentRemove() {
    const Ref<Slot> slot = parentSlot;
    if (!slot) return;
    // The slot may hold another chip by now, and that one must stay.
    if (slot->GetChip() == this) slot->SetChip(nullptr);
    // Comes before the event, so listeners already find the chip without a slot.
    ParentChanged(nullptr);
    slot->OnChipRemoved.Raise();
    if (!big) return;
    for (const Side side : {Side::Right, Side::Top, Side::TopRight})
        if (Slot* part = slot->Near(side); part && part->GetChip() == this) {
            part->SetChipEmpty();
            part->OnChipRemoved.Raise();
        }
}

void Chip::ParentChanged(const Ref<Slot>& toSlot) {
    parentSlot = toSlot;
    if (const Ref<GravityFeature> gravity = GetFeature<GravityFeature>(); gravity && toSlot) gravity->Aim();
}

void Chip::LeaveBoard() {
    // Set before ParentRemove raises its events, so listeners no longer see the chip as matchable.
    // ParentRemove does nothing if the chip has left its slot already, as a crushed berry has.
    destroing = true;
    Board()->RemoveCachedItem(*this);
    ParentRemove();
}

void Chip::DestroyChip() {
    LeaveBoard();
    // Ends a fall that was under way and marks the session as stirred; as `destroing` is set, no
    // landing clip starts.
    OnFinishGravity();
    Object().Destroy();
}

void Chip::DestroyChipAfter(float delay) {
    LeaveBoard();
    Object().DestroyLater(delay);
}

void Chip::HideChip() {
    // A chip that is already going is left alone, so its last clip can play to the end.
    if (!std::exchange(destroing, true)) DestroyChip();
}

void Chip::SwapAnimalWithChip() {
    Slot* const own = parentSlot.Get();
    Slot* const below = own ? own->Near(Side::Bottom) : nullptr;
    if (!below || !below->Holds(Constants::ANIMAL)) return;
    const Ref<Chip> animal = below->GetChip();
    // Clears `parentSlot`, which is why `own` was kept above. The animal is held as well, before
    // its slot is given to this chip.
    ParentRemove();
    below->SetChip(this);
    own->SetChip(animal);
}

// ---- Movement

void Chip::AddImpulse(Vector3 impulse, float delay, float damping) {
    if (GetFirstAbility()) return;
    if (const Ref<ImpulsFeature> feature = GetFeature<ImpulsFeature>()) feature->AddImpulse(impulse, delay, damping);
}

void Chip::OnStartGravity() {
    // However often this is called during one fall, a single hold is taken.
    if (!falling) falling = Session()->gravity.Take();
}

void Chip::OnFinishGravity() {
    if (!falling) return;
    falling.Release();
    Session()->stirred = true;
    movementID = Session()->GetMovementID();
    // Landing may cut short the idle, appearing and landing clips; others, such as a tap or a
    // hint, play on.
    const bool isFree = !IsAnimationPlaying() || IsAnimationPlaying(Constants::CHIP_IDLE_ANIM) ||
                        IsAnimationPlaying(Constants::CHIP_APPEAR_ANIM) ||
                        IsAnimationPlaying(Constants::CHIP_BUMPDOWN_ANIM);
    if (isFree && !destroing) PlayThenIdle(Constants::CHIP_BUMPDOWN_ANIM);
}

void Chip::Flashing(int eventCount) {
    // While one hint runs, further calls are ignored, even with another count.
    if (!flashingRoutine.IsRunning()) flashingRoutine = StartRoutine(FlashingUntil(eventCount));
}

Routine Chip::FlashingUntil(int eventCount) {
    PlayAnimation(Constants::CHIP_HINT_ANIM);
    // Started with 7, it flashes until the session's count is no longer 7. If the count has moved
    // on already, it stops right away.
    co_await While([&] { return Session()->EventCount == eventCount; });
    StopFlashingAnim();
}

void Chip::StopFlashingAnim() {
    flashingRoutine.Stop();
    // Another clip may have replaced the hint meanwhile, and that one isn't cut off.
    if (!IsAnimationPlaying(Constants::CHIP_HINT_ANIM)) return;
    StopAnimAndReset();
    PlayIdleAnimation(false);
}

// ---- What the board asks of some kinds

void Chip::OnRocketHit() {
    // The chip must be in a slot. An uncovered collectable right above an animal moves down one
    // slot by the trade and takes no blast; in the other cases the slot explodes.
    const auto* collectable = dynamic_cast<ICollectableItem*>(this);
    const Slot* below = parentSlot->Near(Side::Bottom);
    // The cat makes room; the cushion that he walks to stays where it is.
    if (collectable && collectable->CanCollect() && !GetFirstAbility() && below && below->Holds(Constants::ANIMAL) &&
        !below->GetChip()->IsTarget())
        SwapAnimalWithChip();
    else
        parentSlot->OnExplode();
}

// `slot` goes in as the one asked about and comes out as the one to strike. It can be null even
// when the answer is true, as GetSlotForBRocket may name none, so callers have to check both.
bool Chip::CheckBottomSlot(Ref<Slot>& slot) {
    if (slot->GetAbility(Constants::WATER)) {
        slot = nullptr;
        return false;
    }
    const Ref<Chip> chip = slot->GetChip();
    // An empty slot is worth a rocket only if something covers it. This returns before the flag
    // below is set, so the flag can't be left on.
    if (!chip || chip->Is(Constants::EMPTY_CHIP)) return bool(slot->GetFirstAbility());
    // Two of a kind may lie in each other's way, and would ask each other without end.
    if (std::exchange(asksForSlot, true)) return false;
    if (chip->powerup == PowerupType::BombRocket) {
        const Slot* next = slot->Near(slot->gravitySide);
        // Strikes two slots further along the gravity: with gravity downwards, a power-up in row 5
        // gives row 3. If the board ends sooner, the slot stays as it was.
        if (next && next->Near(slot->gravitySide)) slot = next->Near(slot->gravitySide);
    } else if (chip->Is(Constants::ANIMAL) && !chip->IsTarget()) {
        slot = slot->Near(Side::Top);
    } else if (chip->Is(Constants::ANIMAL) || chip->Is(Constants::COLOR_BOTTLE) || chip->id == id) {
        slot = chip->GetSlotForBRocket();
    }
    asksForSlot = false;
    return true;
}

// ---- Touches

void Chip::DoPressDown(IHandlerVisitor& visitor) { visitor.OnPressDown(*this); }
void Chip::DoPressUp(IHandlerVisitor& visitor) { visitor.OnPressUp(*this); }
void Chip::DoClick(IHandlerVisitor& visitor) { visitor.OnClick(*this); }
void Chip::DoSwap(IHandlerVisitor& visitor, Side swapSide) { visitor.OnSwap(*this, swapSide); }

void Chip::DoHighlight(float duration, float delay) {
    if (parentSlot) parentSlot->DoHighlight(duration, delay);
}

void Chip::DoUnHighlight(float duration, float delay) {
    if (parentSlot) parentSlot->DoUnHighlight(duration, delay);
}

bool Chip::OnDefaultClick(const Ref<Slot>& selected) {
    // Stops the running clip, so a quick second tap starts the tap clip afresh. The true at the
    // end lets the tap go on to select or swap.
    StopAnimation();
    PoolManager::PokeEffect_Pool.Play(GetChipCenter());
    PlaySound(Sound::Click);
    PlayThenIdle(Constants::CHIP_TAP_ANIM);
    return true;
}

void Chip::OnHammerClick(HammerHandlerVisitor& visitor) {
    // The blast goes to the slot and not straight to the chip. The callback keeps just the slot,
    // so it doesn't depend on the chip still being there when the hammer strikes.
    if (Slot* slot = parentSlot.Get()) visitor.ApplyHammer(*slot, [slot] { return slot->OnExplode(); });
}

void IMatch3ColorChipHandler::Announce(Chip& chip) {
    EventManager::Call<IMatch3ColorChipHandler>([&](auto& handler) { handler.OnColorChipCollect(chip); });
}

} // namespace Match3Engine
