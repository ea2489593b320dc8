#pragma once
#include "engine/animation/clip.h"
#include "match3/looks/effects.h"

namespace Match3Engine {

struct CollectItemData;

// The effects of one layout, which are used again and again.
struct EffectPool {
    // For what is only looked at: none while nobody looks.
    Ref<EffectBase> Play(Vector3 pos) const;
    // For what somebody waits for. Without a parent it becomes a part of the board.
    Ref<EffectBase> Spawn(SceneObject* parent, Vector3 pos) const;

    std::string_view layout; // "bundle/name"
    int precached = 0;
};

// Keeps the effects of the board between their uses. Those that are out when the board goes, go with it.
class PoolManager : public MonoSingleton<PoolManager> {
public:
    // The board is played without anybody looking, as fast as it can: what is only for the eye is left out.
    static inline bool& unseen = engine::ClipRun::unseen;

    // clang-format off
    static constexpr EffectPool
        CollectChip_Pool{"match3/effects/CollectChip", 10},
        BombCrushEffect_Pool{"match3/effects/Blast", 3},
        LineCrushEffect_Pool{"match3/effects/LineBlast", 6},
        BombAppearEffect_Pool{"match3/effects/BombAppear", 6},
        BombEmergenceEffect_Pool{"match3/effects/BombEmergence"},
        RainbowChipsDefeatEffect_Pool{"match3/effects/RainbowChipsDefeat", 10},
        RainbowLightning_Pool{"match3/effects/RainbowLightning", 15},
        Snowball_Pool{"match3/effects/Snowball"},
        IceDust_Pool{"match3/effects/IceDust"},
        HammerBoosterEffect_Pool{"match3/effects/Broom"},
        HammerBoosterCrushEffect_Pool{"match3/effects/BroomCrush"},
        FlyCoin_Pool{"match3/effects/FlyCoin"},
        FlyEnergy_Pool{"match3/effects/FlyEnergy"},
        FlyParticle_Pool{"match3/effects/FlyParticle"},
        MatchEffect_Pool{"match3/effects/MatchEffect", 1},
        PokeEffect_Pool{"match3/effects/PokeEffect", 1};
    // clang-format on

    // A pool comes about at its first use; Precache makes what the first blasts will need beforehand.
    void InitPools();
    void Precache();
    void ClearPools();

    // What flies to a goal or a bottle in a piece's place: the collect object of its kind, or else its main picture.
    // It has a FlyAnimation, and waits at `bornPos`.
    static Ref<EffectBase> CopyChip(const CollectItemData& data);

private:
    friend struct EffectPool;
    std::unique_ptr<OrbisPool<EffectBase>> pools;
    Ref<SceneObject> container;
};

} // namespace Match3Engine
