#pragma once
#include "match3/board/field_assistant.h"
#include "tutorial/steps/step.h"

namespace Match3Engine {

// The base of the steps at the stall. It waits for a board at rest; while it plays there are no hints, and fingers get
// at no slots but those that it opens.
class FUEAction : public FUEBaseAction {
public:
    bool IsAtHome() const override;
    void SetSceneBeforAction() override;
    void SendAnalytics(const DTOAnalyticsTutorial& record) override;
    void OnTutorialSeen(const std::string& key) override;
    bool MayTouch(const Slot& slot) const override;

protected:
    Routine Approach() override;
    void Begin() override { DisableButtons(); }

    // The player goes on until that holds, or the level is about to end.
    Routine LetPlayUntil(std::function<bool()> isDue);
    void SetAvailColliders(Slots slots) { openSlots = std::move(slots); }
    // Its other neighbours can't be swapped until the step ends, but for open ones.
    void BlockNearSlots(const Slot& slot, const Slot& checkSlot);
    void DisableButtons();

private:
    Slots openSlots;
    bool areAllOpen = false;
};

class FUEWaitUntilMoveCondition : public FUECondition {
public:
    static void Describe(ClassInfo<FUEWaitUntilMoveCondition>& c);
    int movesCount = 1; // it also ends when moves are added

protected:
    void Begin() override;
    bool IsMet(float waited) const override;

private:
    int startMoves = 0;
};

// Points at all slots that have something.
class FUESearchStepData : public FUEWithAdditionalItemsStepData {
public:
    bool Aim() override;
    std::optional<Rect> Area() const override;
    std::vector<Vector2> GetPositions() const;
    Slots found; // in the board's order

protected:
    virtual bool Matches(const Slot& slot) const = 0;
};

class FUESearchByChipStepData : public FUESearchStepData {
public:
    static void Describe(ClassInfo<FUESearchByChipStepData>& c);
    int idChip = 0;

protected:
    bool Matches(const Slot& slot) const override;
};

// Two slots side by side, and those that may be touched. Boards are dealt by chance, so unless cells are named it looks
// for a move of its own.
class FUESlotStepData : public FUEWithAdditionalItemsStepData {
public:
    enum class Shape { Three, Four, Square, Any };
    enum class Reach { On, Beside, Below };
    static void Describe(ClassInfo<FUESlotStepData>& c);

    bool Aim() override;
    std::optional<Rect> Area() const override;

    Vector2 centerSlot{-1, -1}, nearSlot{-1, -1}; // column and row: what is moved, and where to
    std::vector<Vector2> availSlots;              // besides those two
    Shape shape = Shape::Three;
    std::string kind; // of a piece that the match has to reach
    Reach reach = Reach::On;

    // As they were found.
    Ref<Slot> center, near;
    Slots avail, lit;

private:
    void Search();
    Slots asGood; // whose fruit would do as well in the same place
};
void Describe(EnumNames<FUESlotStepData::Shape>& names);
void Describe(EnumNames<FUESlotStepData::Reach>& names);

// The player makes one particular swap.
class FUEMatchSlotsAction : public FUEStep<FUEAction, FUESlotStepData, FUEWaitUntilMoveCondition> {
public:
    std::optional<Gesture> Wish() override;

protected:
    void Begin() override;
};

namespace StallTargets {
// By the name of its content, in any layer of the slot; "Lizard" stands for all of "Lizard0", "Lizard1", ...
bool Has(const Slot& slot, std::string_view kind);
Vector2 Middle(const Slot& slot);
std::optional<Rect> Area(const Slots& slots); // none without any, or when one is gone
Ref<Slot> FindSlot(Vector2 cell);
} // namespace StallTargets

} // namespace Match3Engine
