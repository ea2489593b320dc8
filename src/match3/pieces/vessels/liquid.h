#pragma once
#include "match3/kinds/chip.h"
#include "match3/kinds/mini_logic.h"

namespace Match3Engine {

// Something that fills up. Units are first promised, then poured in, and the level that is shown follows them.
class ILiquidBottle {
public:
    virtual ~ILiquidBottle() = default;

    float Capacity() const { return capacity; }
    void SetCapacity(float units) { capacity = std::max(units, 0.f); }
    float ReservedCapacity() const { return reserved; }
    float FillingProgress() const { return progress; }
    float FillingProgressLimit() const { return limit; }
    bool Filled() const { return progress >= capacity; }
    bool Emptied() const { return progress <= 0; }
    bool FullReserve() const { return reserved >= capacity; }
    bool EmptyReserve() const { return reserved <= 0; }
    bool Processing() const { return processing; } // the level is on its way

    // Both stay between nothing and its capacity.
    void ReserveCapacity(float amount) { reserved = std::clamp(reserved + amount, 0.f, capacity); }
    virtual void FillIn(float amount);

    float ProccesSpeed = 1; // units a second

protected:
    virtual void OnProccesing() = 0;
    virtual void OnFilled() = 0;
    virtual void OnEmptied() {}

private:
    Routine FillRoutine();

    float capacity = 0, reserved = 0, progress = 0, limit = 0;
    bool processing = false;
};

// One that is no piece, and only tells who listens.
class LiquidBottle : public Component, public ILiquidBottle {
public:
    static void Describe(ClassInfo<LiquidBottle>& c);
    Event<LiquidBottle&> onProccesing, onFilled, onEmptied;

private:
    void OnProccesing() override { onProccesing.Raise(*this); }
    void OnFilled() override { onFilled.Raise(*this); }
    void OnEmptied() override { onEmptied.Raise(*this); }
};

// A chip that is filled with the matched fruit of one colour that no goal takes. The broom does nothing to it.
class Vessel : public Chip, public ILiquidBottle {
public:
    // What it still lacks.
    int Layers() const override { return int(Capacity() - FillingProgressLimit()); }
    bool Wants(int color) const { return color == WantedColor() && !FullReserve(); }
    // A copy of that chip flies in.
    void Feed(const CollectItemData& data);
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

private:
    static Routine CollectChipRoutine(Ref<Vessel> vessel, CollectItemData data);
};

// Hears of the chips that no goal takes.
class FeedingMiniLogic : public LevelMiniLogic {
public:
    void Initialize(const FieldData& fd) override;

protected:
    // True when the chip is gone with that.
    virtual bool ChipCollectHandler(const CollectItemData& data) = 0;
};

} // namespace Match3Engine
