#pragma once
#include "match3/pieces/vessels/liquid.h"

namespace Match3Engine {

// With enough fruit aboard it sails straight ahead, clears all that it crosses, and bursts where the way ends.
class Boat : public Vessel {
public:
    static void Describe(ClassInfo<Boat>& c);
    void SetUp(const CellData& cell) override;
    int WantedColor() const override { return colorId; }
    void FillIn(float amount) override;
    // Up to the edge, a hole or a wall.
    Slots GetWay() const;

private:
    void OnProccesing() override;
    void OnFilled() override { StartRoutine(Sail()); }
    Routine Sail();

    float moveSpeed = 1, fillSpeed = 1; // cells and units a second
    engine::Ease moveEase = engine::Ease::InSine;
    Ref<SceneObject> hull, splashEffect; // the hull is drawn pointing right
    Ref<engine::SpriteRenderer> progressBarSp;
    Vector2 barRange{0, 1}; // how much of its picture is shown when it is empty, and when it is full
    Side moveSide = Side::Right;
    int colorId = 0;
};

// A chip feeds every boat that wants it, and bursts as usual.
class BoatsMiniLogic : public FeedingMiniLogic {
    bool ChipCollectHandler(const CollectItemData& data) override;
};

} // namespace Match3Engine
