#pragma once
#include "data/older_game/local_data.h"

// The collections of the older game: five things each, and chargers that bring a whole one to life.

enum class ChargerId { Clock, Battery, CreditCard };
void Describe(EnumNames<ChargerId>& names);
enum class CollectionState { NonActivated, Activated };

struct Collection {
    static constexpr int Things = 5;
    static void Describe(ClassInfo<Collection>& c) {
        FIELDS(c, id);
        SAVED_AS(c, state, "st");
        SAVED_AS(c, isActivatedOnce, "atv");
        SAVED_AS(c, itemsIdCountArray, "its");
        FIELDS(c, activatingCounter);
    }
    int id = 0;
    CollectionState state{};
    bool isActivatedOnce = false;
    std::vector<int> itemsIdCountArray = std::vector<int>(Things);
    int activatingCounter = 0;
    void AddItem(int itemId, int count); // an error for one that it doesn't have
};

class CollectionsData {
public:
    static constexpr int FirstEventCollection = 1000;
    static void Describe(ClassInfo<CollectionsData>& c) {
        SAVED_AS(c, chargerDataList, "chgr");
        SAVED_AS(c, collectionsList, "col");
        SAVED_AS(c, eventCollectionList, "ecol");
    }
    OrderedMap<int, int> chargerDataList; // by ChargerId
    std::vector<Collection> collectionsList, eventCollectionList;
    Event<> CollectionsValuesDataChanged;

    std::vector<Collection>& ListOf(int collectionId) {
        return collectionId < FirstEventCollection ? collectionsList : eventCollectionList;
    }
    void Save() { CollectionsValuesDataChanged.Raise(); }
};

class CollectionDataModel : public AbstarctDataModel {
public:
    CollectionDataModel();
    CollectionsData collectionData;
    void Reset(); // written at once

private:
    bool Write() override { return SaveRecord("CollectionsData", collectionData); }
    void Follow();
};

// What the player has of them. Each change reaches the file with the next save of all.
namespace CollectionValues {
inline Event<> OnChangeChargerCount;

void AddCharger(ChargerId chargerId, int count);
bool RemoveCharger(ChargerId chargerId, int count); // false, and nothing is taken, when there are fewer
int GetChargerCount(ChargerId chargerId);
bool ContainsCharger(ChargerId chargerId);

void AddItem(int collectionId, int itemId, int count);
Collection& GetCollectionData(int collectionId); // added when there is none
bool ContainsCollection(int collectionId);
bool HasItem(int collectionId, int itemId);
int GetItemCount(int collectionId, int itemId);

bool IsEnoughItems(int collectionId);
bool IsEnoughChargers(int collectionId);
inline bool CanActivateCollection(int collectionId) {
    return IsEnoughItems(collectionId) && IsEnoughChargers(collectionId);
}
void ActivateCollection(int collectionId); // for one of each of its things, and its chargers
void DeactivateCollection(int collectionId);
bool IsActivated(int collectionId);
bool IsActivatedOnce(int collectionId);
int AcivatingCounter(int collectionId);
} // namespace CollectionValues
