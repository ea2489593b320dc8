#pragma once
#include "economy/products/products_pack.h"
#include "persistence/rewards/roulette_block.h"
#include "persistence/storage_controller.h"

// A wheel of presents.
struct Roulette {
    std::string id;
};

// One thing on it, with conditions of its own.
class RouletteItem {
public:
    bool PassConditions() const { return true; }
    void DoPostAction() {}
    Ref<engine::Sprite> rouletteSprite;
};

// So far the player's spins are only kept.
class RouletteController {
public:
    static void AddFreeSpin(const std::string& rouletteId, RewardSourceType source) {
        Save()->SavesData()->roulette->AddFreeSpin(rouletteId, source);
    }
    // Uses a spin and grants what it wins; none when that fails.
    static Ref<Products::ProductsPack> Spin(const Roulette& roulette) { return {}; }
};
