#pragma once
#include "match3/board/field_assistant.h"

namespace Match3Engine {

class Bomb;

// The strongest power-up, which no match and no blast sets off. Swapped with fruit it strikes all of that colour, with
// a bomb it scatters copies of it, and with another rainbow it clears the board.
class Rainbow : public Chip {
public:
    static void Describe(ClassInfo<Rainbow>& c);

    // Whether it does anything when it is swapped with that chip.
    static bool Takes(const Chip& chip);

    // None of these in the event that made it, nor twice. The first two wait until the board is still.
    void ActivateForChipsById(int chipId);
    void ActivateForBomb(Bomb& bomb);
    void ActivateWithRainbow(Rainbow& other);
    // After the level is won.
    void DestroyLikeBomb();

    Event<> OnRainbowDestroy;

    // It fires at the colour of which there is most.
    bool DoClear() override;
    bool DoMatchNear(int nearId) override { return false; }
    void OnRocketHit() override;
    void DestroyChip() override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void OnHammerClick(HammerHandlerVisitor& visitor) override;
    bool OnSwapBoosterSwap(Side swapSide) override;

    void OnCreated() override;

private:
    bool Activate();
    Routine StrikeColor(int chipId);
    Routine SpreadBomb(Ref<Bomb> bomb);
    Routine RainbowMixExposionRoutine(Ref<Rainbow> other);
    Routine WindUp();
    void SortByAngle(Slots& slots) const;
    void StrikeLightning(Vector3 target) const;
    void Defeat(Slot& slot);
    Routine Burst();
    void Announce();
    void ReportSimply() const;

    float LightningBornDelay = 0.1f, LightningLifeTime = 1;
    int birth = 0;
    SlotReservation own;
    Hold notJudged, animating, resolving;
    std::vector<Ref<EffectBase>> defeatEffects;
};

// On the bus: hears of every rainbow that has fired or burst.
struct IMatch3RainbowHandler : virtual IEventHandler {
    virtual void OnRainbowCollect(Rainbow& rainbow) = 0;
};

} // namespace Match3Engine
