#pragma once
#include "match3/pieces/vessels/liquid.h"

namespace Match3Engine {

// Wants its colours one after another. Each time that it is full it counts once and is poured out; after the last it
// breaks.
class ColorBottle : public Vessel {
public:
    static void Describe(ClassInfo<ColorBottle>& c);
    void SetUp(const CellData& cell) override;
    int WantedColor() const override {
        return targetColorIndex < colorEnumeration.size() ? colorEnumeration[targetColorIndex] : -1;
    }
    // Any fruit that it wants.
    Ref<Slot> GetSlotForBRocket() override;
    void FillIn(float amount) override;

    bool DoMatch() override { return true; }
    bool DoExplode() override { return true; }
    bool DoClear() override { return true; }
    bool DoMatchNear(int nearId) override { return false; }
    bool OnDefaultClick(const Ref<Slot>& selected) override { return RefuseTap(); }

    std::vector<int> colorEnumeration;

private:
    void SetLiquidSkin();
    void OnProccesing() override;
    void OnFilled() override { StartRoutine(PourOut()); }
    Routine PourOut();

    Ref<engine::SpriteRenderer> luquidRenderer, luquidTopRenderer;
    std::vector<Color> liquidEnumeration; // for the six fruits and the photo
    Vector2 liquidRange{0, 1};            // how much of its picture is shown when it is empty, and when it is full
    size_t targetColorIndex = 0;
};

// A chip goes to the largest bottle that wants it.
class ColorBottleMiniLogic : public FeedingMiniLogic {
    bool ChipCollectHandler(const CollectItemData& data) override;
};

} // namespace Match3Engine
