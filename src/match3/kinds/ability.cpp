/*
 * Keeps the stack of covers on a slot or a chip and sends what happens there to the uppermost, or
 * to the root's own Do operations if there is none. The front of `abilities` is the top, and each
 * cover points back to its root while it is stacked. Adding and removing keep the two in step and
 * tell the pieces when they gain or lose the top place.
 */
#include "match3/kinds/ability.h"

#include "engine/animation/tween.h"
#include "match3/board/field_assistant.h"
#include "match3/input/booster_visitors.h"

namespace Match3Engine {

void IAbility::Describe(ClassInfo<IAbility>& c) {
    c.Base<Piece>();
    FIELDS(c, lockSwap, lockGravity, lockMatch, lockReplace, lockMatchNear, friable, priority);
}

// ---- Abilities

void Ability::Describe(ClassInfo<Ability>& c) {
    c.Base<IAbility>();
    FIELDS(c, highLightSp);
}

Ref<Slot> Ability::GetSlot() const { return root ? root->GetSlot() : nullptr; }

bool Ability::OnClear() {
    // Effect and sound come first, while the cover still has its root and GetSlot can find the
    // slot.
    PlayCrushEffect();
    PlaySound(Sound::Crush);
    DestroyAbility();
    return true;
}

void Ability::DestroyAbility() {
    // Leaving the stack first keeps the root from holding a destroyed cover, and gives the focus
    // to what lay below.
    if (root) root->RemoveAbility(this);
    Object().Destroy();
}

void Ability::OnClick(IHandlerVisitor& visitor) { visitor.OnClick(*this); }

void Ability::OnHammerClick(HammerHandlerVisitor& visitor) {
    visitor.ApplyHammer(*this, [this] { return OnInteract(); });
}

void Ability::OnHighlight(bool status) {
    if (!highLightSp) return;
    // A fade still running would pull the alpha down again after it is set to 1.
    engine::Tween::Kill(highLightSp);
    if (status)
        highLightSp->SetColor(highLightSp->Color().WithAlpha(1));
    else
        engine::Tween::Fade(highLightSp, 0, 0.5f).Delay(0.2f);
}

// ---- The stack

IAbility& AbilityRoot::Top() {
    // Without covers this is the root itself. The On operations therefore check for a cover before
    // they call Top(); otherwise they would call themselves without end.
    if (const Ref<Ability> top = GetFirstAbility()) return *top;
    return *this;
}

void AbilityRoot::AddAbility(Ref<Ability> ability, bool setParent) {
    Top().OnUnfocused();
    // Ice put on a stack of [snail] gives [ice, snail]. The old top loses its focus before this,
    // and the new one gains it last, when its root and place are set.
    abilities.insert(abilities.begin(), ability);
    ability->root = this;
    if (setParent) {
        ability->Object().SetParent(&Object(), engine::Keep::Local);
        ability->Object().SetLocalPosition({});
        ability->Object().SetLocalScale({1, 1, 1});
    }
    ability->OnFocused();
}

// Taken by value, so the cover stays valid after it is erased even if the caller passed an element
// of the stack. It may lie anywhere in the stack; what is on top afterwards hears OnFocused even
// if it was there before.
void AbilityRoot::RemoveAbility(Ref<Ability> ability) {
    ability->OnUnfocused();
    std::erase(abilities, ability);
    ability->root = nullptr;
    Board()->Adopt(ability->Object());
    Top().OnFocused();
}

Ref<Ability> AbilityRoot::GetAbility(std::string_view kind) const {
    for (const Ref<Ability>& ability : abilities)
        if (ability && ability->Is(kind)) return ability;
    return {};
}

bool AbilityRoot::OnMatch() { return GetFirstAbility() ? Top().OnMatch() : DoMatch(); }
bool AbilityRoot::OnExplode() { return GetFirstAbility() ? Top().OnExplode() : DoExplode(); }
bool AbilityRoot::OnMatchNear(int nearId) {
    return GetFirstAbility() ? Top().OnMatchNear(nearId) : DoMatchNear(nearId);
}

bool AbilityRoot::OnClear() {
    // Counted beforehand because a cover may stay on after OnClear. With three covers and a top
    // that won't go, that top is cleared three times and the loop still ends.
    for (size_t count = abilities.size(); count > 0 && GetFirstAbility(); --count) Top().OnClear();
    DoClear();
    return true;
}

void AbilityRoot::OnPressDown(IHandlerVisitor& visitor) {
    if (GetFirstAbility())
        Top().OnPressDown(visitor);
    else
        DoPressDown(visitor);
}

void AbilityRoot::OnPressUp(IHandlerVisitor& visitor) {
    if (GetFirstAbility())
        Top().OnPressUp(visitor);
    else
        DoPressUp(visitor);
}

void AbilityRoot::OnClick(IHandlerVisitor& visitor) {
    if (GetFirstAbility())
        Top().OnClick(visitor);
    else
        DoClick(visitor);
}

void AbilityRoot::OnSwap(IHandlerVisitor& visitor, Side swapSide) {
    if (GetFirstAbility())
        Top().OnSwap(visitor, swapSide);
    else
        DoSwap(visitor, swapSide);
}

void AbilityRoot::OnHighlight(bool status) {
    if (GetFirstAbility())
        Top().OnHighlight(status);
    else if (status)
        DoHighlight(0.1f, 0);
    else
        DoUnHighlight(0.2f, 0.1f);
}

} // namespace Match3Engine
