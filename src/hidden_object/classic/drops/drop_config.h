#pragma once
#include "data/older_game/collections.h"
#include "engine/assets/asset.h"

// Which things of collections, and which chargers, turn up in a classic level.

// A thing of a collection, from 1 to 5; or a charger, whose collection is 0.
struct Drop {
    static void Describe(ClassInfo<Drop>& c) { FIELDS(c, collectionId, itemId); }
    int collectionId = 0, itemId = 0;
    bool IsCharger() const { return collectionId == 0; }
    friend bool operator==(const Drop&, const Drop&) = default;
};

struct ItemDropRate : Drop {
    static void Describe(ClassInfo<ItemDropRate>& c) {
        c.Base<Drop>();
        FIELDS(c, ratio);
    }
    int ratio = 0; // how often it turns up in one round
};

struct HOCollectionConfig {
    static void Describe(ClassInfo<HOCollectionConfig>& c) { FIELDS(c, chanceToGetItems, itemsDropRate); }
    bool HasItem(int collectionId, int itemId) const {
        return std::ranges::find(itemsDropRate, Drop{collectionId, itemId}) != itemsDropRate.end();
    }
    bool CanHasCharger() const { return std::ranges::any_of(itemsDropRate, &Drop::IsCharger); }
    ChargerId GetChargerId() const {
        const auto charger = std::ranges::find_if(itemsDropRate, &Drop::IsCharger);
        return charger == itemsDropRate.end() ? ChargerId{} : ChargerId(charger->itemId);
    }
    std::vector<int> chanceToGetItems = std::vector<int>(4); // weights of 0 to 3 drops
    std::vector<ItemDropRate> itemsDropRate;                 // a charger is its last row
};
class HOCollectionConfigSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOCollectionConfigSO>& c) {
        c.Base<Asset>();
        FIELDS(c, config);
    }
    HOCollectionConfig config;
};

// What turns up whatever chance says.
struct PredefinedllectionItemsInHO {
    static void Describe(ClassInfo<PredefinedllectionItemsInHO>& c) { FIELDS(c, levelId, attemptId, itemArray); }
    int levelId = 0, attemptId = 0;
    std::vector<Drop> itemArray;
};
class PredefinedllectionItemsInHOArray : public engine::Asset {
public:
    static void Describe(ClassInfo<PredefinedllectionItemsInHOArray>& c) {
        c.Base<Asset>();
        FIELDS(c, array);
    }
    std::vector<PredefinedllectionItemsInHO> array;
};

struct ChargerChanceAttempt {
    static void Describe(ClassInfo<ChargerChanceAttempt>& c) { FIELDS(c, charger, attempts); }
    ChargerId charger{};
    int attempts = 0; // levels without a charger before one has to come
};
class ChargerChanceSO : public engine::Asset {
public:
    static void Describe(ClassInfo<ChargerChanceSO>& c) {
        c.Base<Asset>();
        FIELDS(c, array);
    }
    std::vector<ChargerChanceAttempt> array;
};
