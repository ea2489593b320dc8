#pragma once
#include "economy/rewards/rewards_list.h"
#include "engine/assets/asset.h"
#include "story/conditions/condition_node.h"

// A pet, a look or a part of a building that a roulette may give.
class RouletteItem : public engine::Asset {
public:
    static void Describe(ClassInfo<RouletteItem>& c);
    bool CheckConditions() const;
    Shared<BaseReward> CreateChildReward() const { return BaseReward::CreateRewardByType(type, 1, objectId, skinId); }
    void DoPostAction() const; // starts its quest

    RewardType type = RewardType::Animal;
    std::string objectId, skinId; // of the animal or building, and of what it wears
    Ref<engine::Sprite> rouletteSprite;
    std::string textKey, questIdToStart;
    std::vector<Shared<ConditionNode>> conditions;
};

class RouletteItemsCollection : public engine::Asset {
public:
    static void Describe(ClassInfo<RouletteItemsCollection>& c);
    Ref<RouletteItem> GetItemById(std::string_view id) const; // by its asset's name
    Ref<RouletteItem> GetItemByIndex(size_t index) const { return index < items.size() ? items[index] : nullptr; }
    std::vector<Ref<RouletteItem>> items;
};

struct RouletteSectorData {
    static void Describe(ClassInfo<RouletteSectorData>& c) { FIELDS(c, rewardsData, items, weight, index); }
    RewardsList Rewards() const;
    int GetActualWeight() const; // 0 while something in it can't be won
    std::vector<RewardData> rewardsData;
    std::vector<Ref<RouletteItem>> items;
    int weight = 0, index = 0;
};

class RouletteSectorsSet : public engine::Asset {
public:
    static void Describe(ClassInfo<RouletteSectorsSet>& c);
    std::vector<RouletteSectorData> sectors;
};

// A wheel of presents. Each spin has sectors of its own; those after the last set use that one.
struct Roulette {
    static void Describe(ClassInfo<Roulette>& c) { FIELDS(c, id, asset, info, giftSpins, sectorsSets); }
    std::string id, asset, info; // `asset`: how it moves; `info`: what explains it
    int giftSpins = 0;           // that the player has for nothing, one at a time
    std::vector<Shared<RouletteSectorsSet>> sectorsSets;
};

class RouletteSettingsAsset : public engine::Asset {
public:
    static void Describe(ClassInfo<RouletteSettingsAsset>& c);
    int minMatch3Level = 0;
    std::vector<Roulette> list;
};
