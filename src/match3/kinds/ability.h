#pragma once
#include "match3/kinds/piece.h"

namespace Match3Engine {

class Ability;
class AbilityRoot;

// What happens on the board, as told to a slot, a chip or what covers them, and what each forbids. The answers tell
// whether it was taken; after a match that was, the neighbours hear of it.
class IAbility : public Piece {
public:
    static void Describe(ClassInfo<IAbility>& c);

    // Its own flags, from its template.
    bool lockSwap = false, lockGravity = false, lockMatch = false;
    bool lockReplace = false;   // no shuffle moves it, and nothing is put in its place
    bool lockMatchNear = false; // its match doesn't reach the neighbours
    bool friable = false;       // matches beside it reach a chip if the chip says so, or its uppermost cover
    int priority = 0;           // of a cover: from 1 on it keeps the rainbow off

    virtual bool OnMatch() { return false; }
    virtual bool OnExplode() { return false; }
    virtual bool OnMatchNear(int nearId) { return false; }
    virtual bool OnClear() { return false; }
    virtual void OnPressDown(IHandlerVisitor& visitor) {}
    virtual void OnPressUp(IHandlerVisitor& visitor) {}
    virtual void OnClick(IHandlerVisitor& visitor) {}
    virtual void OnSwap(IHandlerVisitor& visitor, Side swapSide) {}
    virtual void OnHighlight(bool status) {}
    // It comes to lie on top, or no longer does.
    virtual void OnFocused() {}
    virtual void OnUnfocused() {}
};

// A cover on a chip, or what fills a slot without one: ice, a crate, water, a snail. While it lies on top it takes all
// that happens to its root; as it comes, it ignores everything but taps, the hammer and being cleared.
class Ability : public IAbility {
public:
    static void Describe(ClassInfo<Ability>& c);

    const Ref<AbilityRoot>& GetRoot() const { return root; }
    Ref<Slot> GetSlot() const override;

    // A hit: as it comes, the last one.
    virtual bool OnInteract() { return Ability::OnClear(); }
    // With its effect and sound.
    bool OnClear() override;
    // Leaves the stack, and is gone.
    virtual void DestroyAbility();

    void OnClick(IHandlerVisitor& visitor) override;
    void OnHammerClick(HammerHandlerVisitor& visitor) override;
    void OnHighlight(bool status) override;

private:
    friend class AbilityRoot;
    Ref<AbilityRoot> root;
    Ref<engine::SpriteRenderer> highLightSp;
};

// A slot or a chip: what abilities are stacked on. Whatever happens goes to the one on top, and only without any to the
// root's own Do operations, which its kind overrides.
class AbilityRoot : public IAbility {
public:
    // Its own flag, or that of any of its abilities.
    bool LockSwap() const { return Locks(&IAbility::lockSwap); }
    bool LockGravity() const { return Locks(&IAbility::lockGravity); }
    bool LockMatch() const { return Locks(&IAbility::lockMatch); }
    bool LockReplace() const { return Locks(&IAbility::lockReplace); }
    bool LockMatchNear() const { return Locks(&IAbility::lockMatchNear); }

    // On top. With `setParent` it also moves here.
    void AddAbility(Ref<Ability> ability, bool setParent = true);
    // It stays where it is seen, as a part of the board.
    void RemoveAbility(Ref<Ability> ability);
    // From the top.
    const std::vector<Ref<Ability>>& GetAbilities() const { return abilities; }
    Ref<Ability> GetFirstAbility() const { return abilities.empty() ? nullptr : abilities.front(); }
    template <class T> Ref<T> GetFirstAbility() const { return GetFirstAbility().template As<T>(); }
    Ref<Ability> GetAbility(std::string_view kind) const;
    template <class T> Ref<T> GetAbility() const {
        for (const Ref<Ability>& ability : abilities)
            if (Ref<T> found = ability.As<T>()) return found;
        return {};
    }

    bool OnMatch() final;
    bool OnExplode() final;
    bool OnMatchNear(int nearId) final;
    // All its abilities, from the top, and then itself.
    bool OnClear() final;
    void OnPressDown(IHandlerVisitor& visitor) final;
    void OnPressUp(IHandlerVisitor& visitor) final;
    void OnClick(IHandlerVisitor& visitor) final;
    void OnSwap(IHandlerVisitor& visitor, Side swapSide) final;
    void OnHighlight(bool status) final;

    virtual bool DoMatch() { return false; }
    virtual bool DoExplode() { return false; }
    virtual bool DoMatchNear(int nearId) { return false; }
    virtual bool DoClear() { return false; }
    virtual void DoPressDown(IHandlerVisitor& visitor) = 0;
    virtual void DoPressUp(IHandlerVisitor& visitor) = 0;
    virtual void DoClick(IHandlerVisitor& visitor) = 0;
    virtual void DoSwap(IHandlerVisitor& visitor, Side swapSide) {}
    virtual void DoHighlight(float duration, float delay) = 0;
    virtual void DoUnHighlight(float duration, float delay) = 0;

private:
    bool Locks(bool IAbility::*flag) const {
        if (this->*flag) return true;
        for (const Ref<Ability>& ability : abilities)
            if (ability && (*ability).*flag) return true;
        return false;
    }
    IAbility& Top();

    std::vector<Ref<Ability>> abilities;
};

} // namespace Match3Engine
