#pragma once
#include "match3/powerups/bomb.h"

namespace Match3Engine {

// Clears its row or its column, and turns from one to the other after every move. One that is hit by another going the
// same way fires across it.
class LineBomb : public Bomb {
public:
    static void Describe(ClassInfo<LineBomb>& c);

    bool isHorExplosion = false;
    bool canChangeLineExp = true;

    void ChangeLineExplosion(float delay);
    bool TryCrush(bool force) override;

protected:
    ExplosionMap GetExplosionMap(int sx, int sy) const override;
    float ProcessSlotDistance(const SlotDistance& s) override;
    void ShowCrushEffect() override { PlayLineExplosion(isHorExplosion ? 0 : 90, 1); }
    void Shock(const ExplosionMap& map) override;
};

} // namespace Match3Engine
