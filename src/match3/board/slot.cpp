/*
 * Keeps what a slot holds and passes on what happens to it. SetChip is where a chip changes slots:
 * it updates the board's id grid, the old slot, the chip's parent and the session's counters
 * together, so the order of its steps matters. A match or blast reaches the substrates first and
 * then the chip, and a match may go on to the neighbours. Touches go to the chip if it can take
 * them, else to the slot itself. SlotReservation and SceneSlot are small helpers for code that has
 * to wait for a slot or point at one.
 */
#include "match3/board/slot.h"

#include "match3/board/field_assistant.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// A light that is switched off while nothing of it is seen.
static void FadeSlotLight(const Ref<engine::SpriteRenderer>& light, float alpha, float duration, float delay) {
    if (!light || PoolManager::unseen) return;
    if (alpha > 0) light->Object().SetActive(true);
    const Action<> switchOff(light.Get(), [light] { light->Object().SetActive(light->Color().a > 0); });
    if (duration > 0 || delay > 0) {
        // OnStart switches the light on again, because an earlier fade may have ended and switched
        // it off during the delay. The same switchOff serves both directions, as it goes by the
        // alpha that was reached.
        engine::Tween::Fade(light, alpha, duration).Delay(delay).Then(switchOff).OnStart(light.Get(), [light] {
            light->Object().SetActive(true);
        });
        return;
    }
    engine::Tween::Kill(light);
    light->SetColor(light->Color().WithAlpha(alpha));
    switchOff();
}

void Slot::Describe(ClassInfo<Slot>& c) {
    c.Base<AbilityRoot>();
    FIELDS(c, ground, oddGround, slotIllumination, highLightSp);
}

void Slot::Connect() {
    for (const Side side : Utils::allSides) near[int(side)] = Board()->GetNearSlot(x, y, side).Get();
    // Makes a chequered ground: (0,1) gets the odd sprite, (1,1) keeps its own.
    if (ground && oddGround && (x + y) % 2) ground->SetSprite(oddGround);
}

Vector3 Slot::GetChipCenter() const { return chip && chip->big ? chip->GetChipCenter() : Position(); }

// ---- Its chip

void Slot::SetChip(Ref<Chip> newChip) {
    Grid<int>& ids = Board()->field.chips;
    ids.Set(x, y, newChip ? newChip->id : -1);
    // A chip that is merely linked here has its parent elsewhere and must not be detached from it.
    if (chip && chip->parentSlot == this) chip->ParentChanged(nullptr);
    chip = newChip;
    ++Session()->changes;
    Session()->stirred = true;
    if (!chip) return;
    SceneObject& object = chip->Object();
    // Read before the new parent is set, as that keeps the local position and so moves the chip.
    // The difference then goes in as its offset: a chip from one unit above starts at (0, 1) and
    // falls from there.
    const Vector3 seenAt = object.Position();
    object.SetParent(&Object(), engine::Keep::Local);
    const Vector3 offset = (seenAt - Position()).XY();
    object.SetLocalPosition(offset.Length() < 1e-4f ? Vector3() : offset);
    // The old slot is found through parentSlot, so this has to come before ParentChanged names the
    // new one. It is emptied only if it still holds this very chip.
    if (Slot* from = chip->parentSlot.Get(); from && from->chip == chip) {
        from->chip = nullptr;
        ids.Set(from->x, from->y, -1);
    }
    chip->ParentChanged(this);
}

Ref<Ability> Slot::GetFirstSlotAbility(bool checkChip) const {
    // A chip without abilities gives an empty result; the slot's own are not asked then.
    return checkChip && chip ? chip->GetFirstAbility() : GetFirstAbility();
}

// ---- What lies under it

Ref<Substrate> Slot::GetSubstrate(std::string_view kind) const {
    for (const Ref<Substrate>& substrate : substrates)
        if (substrate && substrate->Is(kind)) return substrate;
    return {};
}

void Slot::AddSubstrate(const Ref<Substrate>& substrate) {
    if (GetSubstrate(substrate->GetMechSettingsName()))
        Log::Error("Can't add substrate because another substrate with same type has already exist in a slot");
    else
        substrates.push_back(substrate);
}

void Slot::RemoveSubstrate(const Substrate& substrate) {
    std::erase_if(substrates, [&](const Ref<Substrate>& s) { return !s || s == &substrate; });
}

void Slot::TryDestroyGrass() {
    if (substrates.empty() || GetFirstSlotAbility() || (chip && chip->ShieldsGrass())) return;
    // Goes over a copy, since a substrate that is used up may remove itself from the list.
    for (const Ref<Substrate>& substrate : std::vector(substrates))
        if (substrate) substrate->OnMatch();
}

// ---- What happens to it

void Slot::ProcessMatch(bool tellsNear, bool ignoreFrame) {
    // The frame is noted in any case, so a slot that lies in two matches of one frame is hit once,
    // unless the caller ignores that.
    if (std::exchange(lastMatchFrame, Clock::Frame()) == Clock::Frame() && !ignoreFrame) return;
    TryDestroyGrass();
    if (!chip) {
        OnMatch();
        return;
    }
    // The id and the lock are read first, because OnMatch may destroy or change the chip.
    // Neighbours hear of the match only if OnMatch returns true.
    const int matchedId = chip->id;
    tellsNear = tellsNear && !chip->LockMatchNear();
    if (chip->OnMatch() && tellsNear) ProcessMatchNear(matchedId);
}

void Slot::ProcessMatchNear(int nearId) {
    for (const Side side : {Side::Top, Side::Bottom, Side::Left, Side::Right})
        if (Slot* neighbour = Near(side)) neighbour->OnMatchNear(nearId);
}

bool Slot::DoExplode() {
    TryDestroyGrass();
    const bool taken = chip && chip->OnExplode();
    if (PoolManager::unseen) return taken;
    // The light is up after 0.1 seconds, starts to fade at 0.6 and is out at 0.8.
    DoHighlight(0.1f, 0);
    DoUnHighlight(0.2f, 0.6f);
    return taken;
}

bool Slot::DoMatchNear(int nearId) {
    const Ref<Ability> cover = GetFirstSlotAbility();
    // A match nearby reaches a chip only if the chip itself or its topmost ability is friable.
    return chip && (chip->friable || (cover && cover->friable)) && chip->OnMatchNear(nearId);
}

bool Slot::DoClear() {
    for (const Ref<Substrate>& substrate : std::vector(substrates))
        if (substrate) substrate->OnClear();
    return false;
}

// ---- Looks

void Slot::ShowSelection(float duration, float delay) { FadeSlotLight(slotIllumination, 1, duration, delay); }
void Slot::HideSelection(float duration, float delay) { FadeSlotLight(slotIllumination, 0, duration, delay); }

void Slot::Gleam(float delay) {
    FadeSlotLight(highLightSp, 0.3f, 0.15f, delay);
    FadeSlotLight(highLightSp, 0, 0.3f, delay + 0.15f);
}

void Slot::DoHighlight(float duration, float delay) { FadeSlotLight(highLightSp, 0.7f, duration, delay); }
void Slot::DoUnHighlight(float duration, float delay) { FadeSlotLight(highLightSp, 0, duration, delay); }

// ---- Touches

AbilityRoot& Slot::Touched() {
    if (chip && chip->CanInteract()) return *chip;
    return *this;
}

void Slot::HandleDown(IHandlerVisitor& visitor) {
    if (!CanInteract()) return;
    Touched().OnPressDown(visitor);
    Session()->StopHintsAnim();
}

void Slot::HandleUp(IHandlerVisitor& visitor) {
    if (CanInteract()) Touched().OnPressUp(visitor);
}

void Slot::HandleClick(IHandlerVisitor& visitor) {
    if (!CanInteract()) return;
    // Substrates get the click only when neither a chip that can be touched nor an ability lies
    // over them.
    if (&Touched() == this && !GetFirstSlotAbility())
        for (const Ref<Substrate>& substrate : std::vector(substrates))
            if (substrate) substrate->OnClick(visitor);
    Touched().OnClick(visitor);
    Session()->StopHintsAnim();
}

void Slot::HandleSwap(IHandlerVisitor& visitor, Side side) {
    if (CanInteract()) Touched().OnSwap(visitor, side);
}

// ---- Others

void SlotReservation::Add(const Ref<Slot>& slot) {
    slot->waitChip = true;
    slots.push_back(slot);
}

void SlotReservation::Release() {
    // waitChip is a flag and no count: the first reservation to end frees a slot, even if another
    // has added it too.
    for (const Ref<Slot>& slot : slots)
        if (slot) slot->waitChip = false;
    slots.clear();
}

// Stores the place at each call while the slot exists, and gives the last one stored after that.
Vector3 SceneSlot::SlotPosition() { return slot ? slotPosition = slot->Position() : slotPosition; }

Vector3 SceneSlot::SlotWorldPosition() {
    return slot ? slotWorldPosition = FieldCamera::WorldToScreenPoint(slot->Position()) : slotWorldPosition;
}

Vector3 SceneSlot::SlotPositionUI() { return FieldCamera::ScreenToWorldPoint(SlotWorldPosition()); }

Side Utils::GetSwapSideBySlot(const Slot& origin, const Slot& checkSlot) {
    const Side side = SideOf(checkSlot.Cell() - origin.Cell());
    // Relies on the order of Side, where the straight sides come before the diagonals: from (2,3),
    // (3,3) gives Right, but (3,4) is TopRight and gives Null.
    return side <= Side::Left ? side : Side::Null;
}

} // namespace Match3Engine
