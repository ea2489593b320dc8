#pragma once
#include "match3/board/slot.h"
#include "match3/powerups/boost_manager.h"

namespace Match3Engine {

// Clears the slots around it in a wave from the inside out, and so sets off other bombs. It goes off when it is
// swapped, tapped twice or hit, but never in the event that made it. The other explosives differ from it in single
// steps.
class Bomb : public Chip {
public:
    static void Describe(ClassInfo<Bomb>& c);

    int Radius = 1;
    int Energy = 2;              // for the level's rainbow
    MinMaxValueInt mixBombRange; // how many more a rainbow makes of it
    ExplosionMixType ExplosionMix = ExplosionMixType::None;

    // `force`: also in the event that made it.
    virtual bool TryCrush(bool force);
    // By a tap: not while the board moves.
    bool ActivatePowerup();
    void ActivatePowerupNow() { TryCrush(false); }
    bool IsExploding() const { return isWorking && matching; }

    // Seconds after which a wave of that radius gets so many cells far.
    static float WaveDelay(float distance, int explosionRadius);

    bool DoMatch() override {
        TryCrush(false);
        return false;
    }
    bool DoExplode() override {
        TryCrush(false);
        return false;
    }
    bool DoClear() override {
        TryCrush(true);
        return true;
    }
    void DoSwap(IHandlerVisitor& visitor, Side swapSide) override;
    void DoHighlight(float duration, float delay) override;
    void DoUnHighlight(float duration, float delay) override;
    bool OnDefaultClick(const Ref<Slot>& selected) override;
    void OnHammerClick(HammerHandlerVisitor& visitor) override;

    void OnCreated() override;

protected:
    // Whether it may go off now; if so, it counts as exploding from here on.
    bool Ignite(bool force);
    // One blast, from its flash until its last slot is hit.
    Routine Blast();
    virtual Routine Crush();
    void EndBlast();

    // Those of a plain blast.
    virtual ExplosionMap GetExplosionMap(int sx, int sy) const {
        return BoostManager::GetExplosionRadial(sx, sy, Radius);
    }
    virtual void ShowCrushEffect();
    virtual void Shock(const ExplosionMap& map);
    // Has the slot hit when the wave gets there, and answers when that is.
    virtual float ProcessSlotDistance(const SlotDistance& s);
    virtual bool IsLastBlast() const { return true; }
    int GetExplosionRadius() const;
    void Announce();
    void PlayRoundExplosion(int radius) const;
    // `count` streaks side by side; 0 degrees is a row.
    void PlayLineExplosion(float angle, int count) const;

    bool isWorking = false;
    SlotReservation reached;

private:
    void PlayMixCrushEffects(ExplosionType wave) const;

    Ref<engine::SpriteRenderer> highLightSp;
    int birth = 0;
};

// Goes off as often as it has charges: again by itself, a little smaller, when the board has come to rest.
class DoubleBomb : public Bomb {
public:
    static void Describe(ClassInfo<DoubleBomb>& c);
    int Charge = 1;

    int Layers() const override { return Charge; }
    bool DoClear() override;

protected:
    Routine Crush() override;
    bool IsLastBlast() const override { return Charge < 1; }

private:
    Ref<engine::Sprite> alternativeLook;
};

// On the bus: hears of every blast.
struct IMatch3BombHandler : virtual IEventHandler {
    virtual void OnBombCollect(Bomb& bomb, ExplosionMixType explosionMixType) = 0;
    // Those that are left are set off after the level is won.
    virtual void OnCollapseAllPowerups() = 0;
};

} // namespace Match3Engine
