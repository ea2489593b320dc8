#pragma once
#include "engine/animation/tween.h"
#include "match3/input/handlers.h"
#include "match3/kinds/chip.h"
#include "match3/kinds/substrate.h"

namespace Match3Engine {

// A cell of the board: at most one chip, abilities of its own where there is none, and what lies under them. Touches
// come here first and are handed on to whatever is on top.
class Slot final : public AbilityRoot, public IGameInputHandler {
public:
    static void Describe(ClassInfo<Slot>& c);

    int x = 0, y = 0;
    Side gravitySide = Side::Bottom;
    bool locked = false;        // shut: not touched, matched, swapped or shuffled
    bool waitChip = false;      // something is on its way here: not touched, and nothing falls in
    bool hasBirthPoint = false; // new chips come in here
    bool lockDoubleTap = false; // no tap sets its power-up off
    Ref<IGenerator> slotGen;    // from where chips fall straight into it
    Event<> OnChipRemoved;

    Ref<Slot> GetSlot() const override { return const_cast<Slot*>(this); }
    Point Cell() const { return {x, y}; }
    // Null at the edge and before a hole; walls don't count.
    Slot* Near(Side side) const { return near[int(side)]; }
    // Of a large chip in it, else its own.
    Vector3 GetChipCenter() const override;

    bool SwapUnlocked() const { return CanInteract() && !LockSwap(); }
    bool MatchUnlocked() const { return !locked && !LockMatch(); }
    bool CanInteract() const { return !locked && !waitChip; }

    // ---- Its chip
    const Ref<Chip>& GetChip() const { return chip; }
    template <class T> Ref<T> GetChip() const { return chip.As<T>(); }
    bool Holds(std::string_view kind) const { return chip && chip->Is(kind); }
    // At once; the chip leaves the slot that it had, is still seen where it was, and falls here by itself.
    void SetChip(Ref<Chip> newChip);
    // For the further cells of a large chip.
    void SetChipLink(Ref<Chip> linked) { chip = std::move(linked); }
    void SetChipEmpty() { chip = nullptr; }
    // What is on top of its chip, if that is asked for and there is one; else what is on top of the slot.
    Ref<Ability> GetFirstSlotAbility(bool checkChip = true) const;

    // ---- What lies under it: one of each kind, and walls
    const std::vector<Ref<Substrate>>& GetSubstrates() const { return substrates; }
    Ref<Substrate> GetSubstrate(std::string_view kind) const;
    template <class T> Ref<T> GetSubstrate() const {
        for (const Ref<Substrate>& substrate : substrates)
            if (Ref<T> found = substrate.As<T>()) return found;
        return {};
    }
    void AddSubstrate(const Ref<Substrate>& substrate);
    void RemoveSubstrate(const Substrate& substrate);
    void AddWall(const Wall& wall) { walls |= 1 << int(wall.wallSide); }
    bool GetWall(Side side) const { return walls >> int(side) & 1; }
    void TryDestroyGrass();

    // ---- Matches
    // `near`: the neighbours hear of it. Only once a frame, unless that is ignored.
    void ProcessMatch(bool near, bool ignoreFrame = false);
    void ProcessMatchNear(int nearId);

    // ---- Looks
    void ShowSelection(float duration = 0, float delay = 0);
    void HideSelection(float duration = 0, float delay = 0);
    void Gleam(float delay);
    void DoHighlight(float duration, float delay) override;
    void DoUnHighlight(float duration, float delay) override;

    void Connect() override;
    bool DoExplode() override;
    bool DoMatchNear(int nearId) override;
    bool DoClear() override;
    void DoPressDown(IHandlerVisitor& visitor) override { visitor.OnPressDown(*this); }
    void DoPressUp(IHandlerVisitor& visitor) override { visitor.OnPressUp(*this); }
    void DoClick(IHandlerVisitor& visitor) override { visitor.OnClick(*this); }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return false; }

    void HandleDown(IHandlerVisitor& visitor) override;
    void HandleUp(IHandlerVisitor& visitor) override;
    void HandleClick(IHandlerVisitor& visitor) override;
    void HandleSwap(IHandlerVisitor& visitor, Side side) override;

private:
    AbilityRoot& Touched();

    Ref<engine::SpriteRenderer> ground, slotIllumination, highLightSp;
    Ref<engine::Sprite> oddGround;
    Ref<Chip> chip;
    std::vector<Ref<Substrate>> substrates;
    Slot* near[9] = {}; // all slots go together
    int walls = 0;
    int64_t lastMatchFrame = -1;
};

// Slots that wait for something (see `waitChip`) until this ends, however it does.
class SlotReservation {
public:
    SlotReservation() = default;
    SlotReservation(const SlotReservation&) = delete;
    ~SlotReservation() { Release(); }

    void Add(const Ref<Slot>& slot);
    void Release();

private:
    std::vector<Ref<Slot>> slots;
};

// A slot that a tutorial points at. Its places stay as they last were when the slot is gone.
class SceneSlot {
public:
    explicit SceneSlot(Ref<Slot> s = nullptr) : slot(std::move(s)) {}
    Vector3 SlotPosition();
    Vector3 SlotWorldPosition(); // on the screen
    Vector3 SlotPositionUI();    // what the board's camera now shows there

    Ref<Slot> slot;

private:
    Vector3 slotPosition, slotWorldPosition;
};

namespace Utils {
// Null unless they are side by side.
Side GetSwapSideBySlot(const Slot& origin, const Slot& checkSlot);
} // namespace Utils

} // namespace Match3Engine
