/*
 * Keeps the bomb's direction and its picture in step: a turn flips the flag and swings the sprites
 * to match, until going off or being caught by another line bomb freezes it. The flag then decides
 * which cells the blast covers and which way the shock pushes.
 */
#include "match3/powerups/line_bomb.h"

#include "match3/session/animation_assistant.h"

namespace Match3Engine {

void LineBomb::Describe(ClassInfo<LineBomb>& c) {
    c.Base<Bomb>();
    FIELDS(c, isHorExplosion, canChangeLineExp);
}

void LineBomb::ChangeLineExplosion(float delay) {
    if (!canChangeLineExp || ExplosionMix != ExplosionMixType::None) return;
    // The delayed call runs through the guards again, so a bomb that goes off while waiting no
    // longer turns.
    if (delay > 0) return CallLater(delay, [this] { ChangeLineExplosion(0); });
    isHorExplosion = !isHorExplosion;
    const Vector3 angles(0, 0, isHorExplosion ? 90 : 0);
    for (const Ref<engine::Renderer>& picture : ArtRoot()->GetRenders())
        engine::Tween::RotateLocal(&picture->Object(), angles, 0.3f).Ease(engine::Ease::OutBack);
}

bool LineBomb::TryCrush(bool force) {
    const bool goesOff = Bomb::TryCrush(force);
    if (goesOff) canChangeLineExp = false;
    return goesOff;
}

ExplosionMap LineBomb::GetExplosionMap(int sx, int sy) const {
    return BoostManager::GetExplosionMapForBombR0(sx, sy, isHorExplosion);
}

float LineBomb::ProcessSlotDistance(const SlotDistance& s) {
    if (const Ref<LineBomb> other = s.slot->GetChip<LineBomb>(); other && !other->GetFirstAbility()) {
        // The turn has to come before the lock, since ChangeLineExplosion does nothing once
        // canChangeLineExp is false.
        if (other->isHorExplosion == isHorExplosion) other->ChangeLineExplosion(0);
        other->canChangeLineExp = false;
    }
    return Bomb::ProcessSlotDistance(s);
}

void LineBomb::Shock(const ExplosionMap& map) {
    if (parentSlot) Animations()->ExplodeLine(*parentSlot, map, isHorExplosion, float(Radius + 3) * 0.9f, 15, 0.3f);
}

} // namespace Match3Engine
