/*
 * Hands out reusable effects by layout name. An EffectPool is just a name and a count; Spawn goes
 * through the single PoolManager, whose InitPools builds the shared OrbisPool when there is none,
 * and takes an object of that name from it. Play does the same but gives null while `unseen` is
 * set, so its callers must expect that.
 */
#include "match3/looks/pool_manager.h"

#include "match3/kinds/mechanics.h"
#include "match3/levels/level_logic.h"
#include "match3/looks/art_root.h"

namespace Match3Engine {

Ref<EffectBase> EffectPool::Play(Vector3 pos) const { return PoolManager::unseen ? nullptr : Spawn(nullptr, pos); }

Ref<EffectBase> EffectPool::Spawn(SceneObject* parent, Vector3 pos) const {
    PoolManager& manager = *PoolManager::Instance();
    manager.InitPools();
    return &manager.pools->GetObject(std::string(layout))->Spawn(parent, pos);
}

void PoolManager::InitPools() {
    if (pools) return;
    container = SceneObject::Create("Pools", &Object());
    const auto make = [parent = container](const std::string& name) {
        const auto* layout = engine::FindAsset<engine::Layout>(name);
        const Ref<SceneObject> object = layout ? layout->Make(parent.Get()) : nullptr;
        // Without a layout, or when it makes nothing, an empty object of that name stands in, so
        // there is still an EffectBase to hand out.
        return (object ? object : SceneObject::Create(name, parent.Get()))->GetOrAdd<EffectBase>();
    };
    pools = std::make_unique<OrbisPool<EffectBase>>(make, container.Get(), false);
}

void PoolManager::Precache() {
    InitPools();
    for (const EffectPool& pool :
         {CollectChip_Pool, BombCrushEffect_Pool, LineCrushEffect_Pool, BombAppearEffect_Pool,
          RainbowChipsDefeatEffect_Pool, RainbowLightning_Pool, MatchEffect_Pool, PokeEffect_Pool})
        pools->Precache(std::string(pool.layout), pool.precached);
}

void PoolManager::ClearPools() {
    // With `pools` null the next InitPools builds everything again; left set, it would return
    // early although the container is gone.
    pools.reset();
    if (container) container->Destroy();
}

Ref<EffectBase> PoolManager::CopyChip(const CollectItemData& data) {
    const Ref<MechanicSet> set = Content()->GetMechanicSet(data.mechSettingsName);
    if (set && set->collectTemplate) return EffectPool{set->collectTemplate->AssetPath()}.Spawn(nullptr, data.bornPos);

    const Ref<EffectBase> copy = CollectChip_Pool.Spawn(nullptr, data.bornPos);
    const Ref<ArtRootVerticalGroup> art = data.item ? data.item->Get<ArtRootVerticalGroup>() : nullptr;
    // The picture is looked for in the art group first, then among the item's children; with
    // neither, the task icon of the id is shown.
    Ref<engine::SpriteRenderer> original = art ? art->FirstRenderer() : nullptr;
    if (!original && data.item) original = data.item->GetInChildren<engine::SpriteRenderer>();
    if (const auto look = copy->GetInChildren<engine::SpriteRenderer>())
        look->SetSprite(original ? original->Sprite() : Content()->GetTaskIconById(data.id).sprite);
    return copy;
}

} // namespace Match3Engine
