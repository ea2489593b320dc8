#pragma once
#include "core/singletons/mono_singleton.h"
#include "match3/board/slot.h"

namespace Match3Engine {

// Gives the chip of one slot to an empty one: as far straight on as it can, or else diagonally, where nothing can come
// from above. That is at once; the chip's own GravityFeature then lets it fall there.
class SlotGravity {
public:
    SlotGravity(Slot& s, bool hasPortals) : slot(&s), checkPortals(hasPortals) {}
    void GravityReaction() const;

private:
    bool CanMoveBottom(const Slot* botSl) const;
    bool MoveBottom(Slot* to) const;
    bool CanSlide(const Slot* slideSlot, Side side) const;
    bool CheckPortals(const Slot& slideSlot) const;
    bool CheckWalls(const Slot& slideSlot, Side side) const;
    void Give(Ref<Chip> chip, Slot& to) const;
    static Side GetSlideSide(Side gravitySide, bool right);

    Slot* slot;
    bool checkPortals;
};

// Drops new chips into a birth point.
class SlotGenerator : public Component, public IGenerator {
public:
    // Before it makes a chip, when a listener may fill the slot instead, and afterwards.
    static inline Event<SlotGenerator&> GenerationHandler, OnChipGenerated;

    void Initialize(Slot& sl);
    bool CanGenToSlot(const Slot& sl) override { return AskGravityMap(sl).value_or(true); }
    void TryGenerate();

    Ref<Slot> slot;
    float delay = 0.15f; // between two chips

private:
    double lastTime = -10;
};

// Lets chips fall and new ones come in every frame in which the board isn't busy, and shows now and then which way an
// unusual board falls.
class GravityAssistant : public MonoSingleton<GravityAssistant> {
public:
    static void Describe(ClassInfo<GravityAssistant>& c);

    // For the board that was just built.
    void Initialize();
    void DeInitialize();
    // How many of the four sides chips fall to.
    int GetGravitiesCount() const { return gravitiesCount; }
    // No chip can reach the slot straight from above.
    static bool IsVerticalGravityLocked(const Slot& slideSlot, Side gravitySide);

    bool lockGravity = true;

    void OnFrame() override;

private:
    Routine ShowGravitySideRoutine();

    float showGravitySideStep = 5;
    Ref<SceneObject> board; // to which these belong
    std::vector<SlotGravity> gravities;
    std::vector<Ref<SlotGenerator>> generators;
    int gravitiesCount = 0;
};

} // namespace Match3Engine
