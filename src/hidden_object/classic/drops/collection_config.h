#pragma once
#include "data/older_game/collections.h"
#include "engine/assets/asset.h"

namespace engine {
class Sprite;
}

// What the collections of the older game are made of.

struct Charger {
    static void Describe(ClassInfo<Charger>& c) { FIELDS(c, chargerName, localizationKey, chargerImage, cost); }
    ChargerId chargerName{};
    std::string localizationKey;
    Ref<engine::Sprite> chargerImage;
    int cost = 0;
};

struct ChargerCountPair {
    static void Describe(ClassInfo<ChargerCountPair>& c) { FIELDS(c, chargerId, count); }
    ChargerId chargerId{};
    int count = 0;
};

class CollectionConfig : public engine::Asset {
public:
    struct ItemConfig {
        static void Describe(ClassInfo<ItemConfig>& c) { FIELDS(c, itemName, localizeKey, itemImage); }
        std::string itemName, localizeKey;
        Ref<engine::Sprite> itemImage;
    };
    static void Describe(ClassInfo<CollectionConfig>& c);
    void SetNamesFromSprites(); // for whoever makes one

    std::string collectionName, localizationKey;
    Ref<engine::Sprite> keyItemImage;
    std::vector<ItemConfig> itemConfigs; // five
    std::vector<ChargerCountPair> requiredChargersArray;
};

// A collection in the list of all, with the day on which its things begin to turn up.
struct KeyCollectionConfig {
    static void Describe(ClassInfo<KeyCollectionConfig>& c) { FIELDS(c, itemName, id, openingDayId); }
    bool CheckAvailable() const;
    std::string itemName;
    int id = 0, openingDayId = 0;
};

class ChargersConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<ChargersConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, chargersArray);
    }
    std::vector<Charger> chargersArray;
};
class AllCollectionsConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<AllCollectionsConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, collectionsArray);
    }
    std::vector<KeyCollectionConfig> collectionsArray;
};

namespace CollectionHelper {
std::vector<KeyCollectionConfig> GetAllCollections();
std::vector<KeyCollectionConfig> GetAllEventCollections();
Ref<CollectionConfig> GetCollectionConfig(int id);                  // or none
std::optional<KeyCollectionConfig> GetMainCollectionConfig(int id); // its line in the list
bool CheckAvailable(int id);                                        // 0 stands for chargers, which always are
const Charger* GetCharger(ChargerId id);                            // or null
bool LoadingAtStart(); // all of them, so that nothing is read during a level
} // namespace CollectionHelper
