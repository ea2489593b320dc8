#pragma once
#include "economy/booster_type.h"
#include "economy/currency/currency_types.h"
#include "persistence/saved_list.h"

struct GameResource {
    CrossCurrency id = CrossCurrency::Unknown;
    int amount = 0;

    static void Describe(ClassInfo<GameResource>& c) {
        c.Field("Id", &GameResource::id).Key("i");
        c.Field("Amount", &GameResource::amount).Key("a");
    }
};

// Written by its members' names.
struct BoostsV3SaveItem {
    BoosterType type = BoosterType(0);
    int count = 0;
    bool unlocked = false;

    static void Describe(ClassInfo<BoostsV3SaveItem>& c) {
        c.Field("Type", &BoostsV3SaveItem::type);
        c.Field("Count", &BoostsV3SaveItem::count);
        c.Field("Unlocked", &BoostsV3SaveItem::unlocked);
    }
};

// What the player owns beside the soft currencies: boosters, other currencies, and times of infinite lives in stock.
class GameResourcesBlock {
public:
    // Boosters. One that the player never had counts 0 and is locked.
    void AddBooster(BoosterType type, int amount);
    bool ContainsBooster(BoosterType type) const { return FindBooster(type); }
    int GetBoosterCount(BoosterType type) const;
    bool UseBooster(BoosterType type); // false when there is none left
    void UnlockBooster(BoosterType type, bool unlock) { FindOrAddBooster(type).unlocked = unlock; }
    bool BoosterLocked(BoosterType type) const;
    bool IsAnyBoosterExists() const;
    void ClearBoostersCount();

    // Other currencies.
    void AddResources(CrossCurrency id, int amount);
    int GetResourceAmount(CrossCurrency id) const;
    bool UseResource(CrossCurrency id, int amount); // false, and nothing taken, when there isn't enough

    // Infinite lives, each item with its length.
    void AddInfLives(int seconds);
    void UseInfLives(int seconds); // takes one item of that length
    int GetInfLivesCount() const { return infinityLives ? int(infinityLives->size()) : 0; }
    const SavedList<int>& GetInfinityLives() const { return infinityLives; }

    // Adds boosters that are new in the settings with their start values.
    void Fix();

    static void Describe(ClassInfo<GameResourcesBlock>& c) {
        c.Field("_list", &GameResourcesBlock::list).Key("l");
        c.Field("_boosts", &GameResourcesBlock::boosts).Key("b");
        c.Field("_infinityLives", &GameResourcesBlock::infinityLives).Key("i");
    }

private:
    BoostsV3SaveItem* FindBooster(BoosterType type) const;
    BoostsV3SaveItem& FindOrAddBooster(BoosterType type);

    SavedList<GameResource> list;
    SavedList<BoostsV3SaveItem> boosts;
    SavedList<int> infinityLives;
};
