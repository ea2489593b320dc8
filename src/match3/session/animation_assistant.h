#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/animation/curve.h"
#include "match3/board/side.h"

#include <span>

namespace Match3Engine {

class Chip;
class Slot;
struct SlotDistance;

// The movements that are half rule and half show: swaps, which decide at their end whether the move counts, chips that
// run together into a power-up, the shock of a blast, and flights across the board. All end with the board.
class AnimationAssistant : public MonoSingleton<AnimationAssistant> {
public:
    static void Describe(ClassInfo<AnimationAssistant>& c);

    // ---- Swaps
    // With the neighbour, or into the empty slot there. Exactly one of the two is called: the first when the chips have
    // come to rest, swapped or back again, the second at once when they can't move.
    void SwapChipTo(Chip& swappedChip, Side swapSide, const Action<>& onSuccessAction = {},
                    const Action<>& onFailAction = {});
    // At once, and without moving their pictures.
    void SwapTwoItemNowForShuffle(const Ref<Chip>& a, const Ref<Chip>& b);

    engine::Callback<bool(Chip&, Chip&)> SwapChecker; // a tutorial allows only its own swap
    bool forceSwap = false;                           // it stays without a match, mixes nothing and is free

    // ---- Matches. From `radius` 0 on, the chips become a power-up in that cell.
    void OnMatch(const std::vector<Ref<Chip>>& chips, int radius, int x, int y, bool isRocket);
    // They lie more in a row than in a column.
    static bool GetLineExplosionForBomb_R0(const std::vector<Point>& cells);

    // ---- Shocks; `delay` is how long one takes to get as far as `radius`
    void Explode(Vector3 center, float radius, float force, float delay);
    void ExplodeLine(const Slot& origin, std::span<const SlotDistance> slots, bool isHor, float radius, float force,
                     float delay);
    void ShowGravitySideAnimation();

    // ---- Flights, which answer how long they take
    float CollectElemFlyTo(const Ref<SceneObject>& elem, Vector3 pos, Vector3 punchVec, float rotate, float startScale,
                           float upScale, float endScale, bool fade, float speed);
    float NewRainbowFlyTo(const Ref<SceneObject>& elem, Vector3 pos, float startScale, float endScale, float flySpeed);
    // At an even speed. The callback comes even if the tile is gone by then.
    void MoveTile(const Ref<SceneObject>& tile, const Slot& toSlot, float duration, const Action<>& callback = {});

private:
    bool CanSwap(Chip& chip, Side side) const;
    void FakeSwapHandler(Chip& chip, Side side);
    Routine SwapRoutine(Ref<Chip> a, Side side, Action<> callback);
    Routine Resolve(Ref<Chip> a, Side side);
    Routine Exchange(Slot& from, Slot& to);
    void AddImpulsOnMatch(const std::vector<Ref<Chip>>& chips);
    Routine CollapseChipsToBomb(int radius, Ref<Slot> target, std::vector<Ref<Chip>> chips, bool isRocket);
    static void AddImpulseToChip(Chip& chip, Vector3 center, Vector3 expCenter, float radius, float force, float delay);

    engine::Curve collectChipFlyCurve, rainbowXFlyCurve, rainbowYFlyCurve;
    float swapDuration = 0.15f;
};

inline const Ref<AnimationAssistant>& Animations() { return AnimationAssistant::Instance(); }

} // namespace Match3Engine
