#pragma once
#include "engine/animation/figure.h"
#include "match3/board/field_assistant.h"

namespace Match3Engine {

// A cell of an animal's way.
class AnimalRoad : public Substrate {
public:
    void SetUp(const CellData& cell) override;
    int animId = 0; // whose
    int roadId = 0; // its place, counted from where the animal starts
};

// The cat, or the cushion that he is making for. He walks on whenever his road is free, before anything can fall into
// it.
class Animal : public Chip {
public:
    static void Describe(ClassInfo<Animal>& c);
    void SetUp(const CellData& cell) override;
    void Connect() override;
    void TryMoveByRoad();

    bool IsTarget() const override { return isTarget; }
    Slots RoadAhead() const override { return {road.begin(), road.end() - !road.empty()}; }
    Ref<Slot> GetSlotForBRocket() override { return {}; }

private:
    size_t CountFreeCells() const;
    void WaitForRoad();
    Routine Move();
    Routine Walk(size_t cells);
    Routine CollectTarget();
    void PlayDogAnim(std::string_view name, bool loops = true);

    Ref<SceneObject> dogTarget;
    Ref<engine::Figure> dogAnimController; // idle, right, left, up, down, arrive
    float moveSpeed = 1;                   // cells a second
    int animId = 0;
    bool isTarget = false;
    Slots road; // what is still ahead
    RoutineHandle moving;
};

} // namespace Match3Engine
