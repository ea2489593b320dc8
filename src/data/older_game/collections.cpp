/*
 * Keeps the player's collections and chargers and decides when a collection can be activated. The
 * functions in CollectionValues work on the one CollectionsData that DataHanler::Data() holds.
 * After a change they call its Save, which writes nothing itself but raises an event. The model
 * listens to that event and marks itself as changed, so that a later save writes the file; Reset
 * alone writes at once.
 */
#include "data/older_game/collections.h"

#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"
#include "hidden_object/classic/drops/collection_config.h"

void Collection::AddItem(int itemId, int count) {
    if (itemId >= 0 && itemId < int(itemsIdCountArray.size()))
        itemsIdCountArray[size_t(itemId)] += count;
    else
        Log::Error(engine::Format(
            "CANNOT ADD ITEM WITH ID {0}. Id  must be in range 0..4. In HOConfig this values from 1 to 5", itemId));
}

CollectionDataModel::CollectionDataModel() : collectionData(LoadData<CollectionsData>("CollectionsData")) { Follow(); }

void CollectionDataModel::Follow() {
    // A file may hold fewer or more counts than there are things. Missing ones become 0 and
    // surplus ones are cut, so the functions below can use any item id from 0 to 4 as an index.
    for (std::vector<Collection>* list : {&collectionData.collectionsList, &collectionData.eventCollectionList})
        for (Collection& each : *list) each.itemsIdCountArray.resize(Collection::Things);
    collectionData.CollectionsValuesDataChanged.Add(this, [this] { SetDataUpdated(); });
}

void CollectionDataModel::Reset() {
    collectionData = {};
    // The event is part of the data just replaced, so the model has to attach its listener again.
    Follow();
    // Has to come before SaveData, which skips a model that has nothing to write.
    SetDataUpdated();
    SaveData();
}

namespace CollectionValues {

static CollectionsData& Owned() { return DataHanler::Data().collections.collectionData; }
// For questions only: unlike GetCollectionData it adds nothing, so asking about an unknown
// collection leaves the save as it is.
static const Collection* FindCollection(int id) {
    const auto& list = Owned().ListOf(id);
    const auto found = std::ranges::find(list, id, &Collection::id);
    return found == list.end() ? nullptr : &*found;
}
static void NoteNews(AdditionalInfo::InfoNoteType type) {
    DataHanler::Data().gameSettings.AddAdditionalNoteCount(type);
}

// ---- Chargers

void AddCharger(ChargerId chargerId, int count) {
    NoteNews(AdditionalInfo::InfoNoteType::Collection);
    Owned().chargerDataList[int(chargerId)] += count;
    Owned().Save();
    OnChangeChargerCount.Raise();
}
bool RemoveCharger(ChargerId chargerId, int count) {
    // Checked before anything changes: asking for 3 where there are 2 returns false, takes none
    // and raises no event.
    if (!ContainsCharger(chargerId) || GetChargerCount(chargerId) < count) return false;
    Owned().chargerDataList[int(chargerId)] -= count;
    Owned().Save();
    OnChangeChargerCount.Raise();
    return true;
}
int GetChargerCount(ChargerId chargerId) {
    return ContainsCharger(chargerId) ? Owned().chargerDataList[int(chargerId)] : 0;
}
bool ContainsCharger(ChargerId chargerId) { return Owned().chargerDataList.contains(int(chargerId)); }

// ---- Things

void AddItem(int collectionId, int itemId, int count) {
    NoteNews(AdditionalInfo::InfoNoteType::Collection);
    if (collectionId > CollectionsData::FirstEventCollection) NoteNews(AdditionalInfo::InfoNoteType::SpecialCollection);
    GetCollectionData(collectionId).AddItem(itemId, count);
    Owned().Save();
}
// The reference holds only until another collection is added to the same list. A new one starts
// with five counts of 0 and isn't activated. Adding it doesn't raise the change event, so whoever
// changes the result has to call Save.
Collection& GetCollectionData(int collectionId) {
    auto& list = Owned().ListOf(collectionId);
    const auto found = std::ranges::find(list, collectionId, &Collection::id);
    if (found != list.end()) return *found;
    list.emplace_back().id = collectionId;
    return list.back();
}
bool ContainsCollection(int collectionId) { return FindCollection(collectionId); }
int GetItemCount(int collectionId, int itemId) {
    const Collection* collection = FindCollection(collectionId);
    // The range is checked before the index is used; an unknown collection or item counts as 0.
    return collection && itemId >= 0 && itemId < Collection::Things ? collection->itemsIdCountArray[size_t(itemId)] : 0;
}
bool HasItem(int collectionId, int itemId) { return GetItemCount(collectionId, itemId) > 0; }

// ---- A whole one

bool IsEnoughItems(int collectionId) {
    for (int item = 0; item < Collection::Things; ++item)
        if (!HasItem(collectionId, item)) return false;
    return true;
}
// Without a config the list is empty. IsEnoughChargers is then true, and the things alone decide.
static std::vector<ChargerCountPair> ChargersFor(int collectionId) {
    const auto config = CollectionHelper::GetCollectionConfig(collectionId);
    return config ? config->requiredChargersArray : std::vector<ChargerCountPair>();
}
bool IsEnoughChargers(int collectionId) {
    return std::ranges::all_of(ChargersFor(collectionId), [](const ChargerCountPair& wanted) {
        return GetChargerCount(wanted.chargerId) >= wanted.count;
    });
}
void ActivateCollection(int collectionId) {
    // This check carries the rest: every count is at least 1, so taking one can't go below 0, and
    // the collection exists, so GetCollectionData adds nothing.
    if (!CanActivateCollection(collectionId)) return Log::Error("TRY ACTIVATE COLLECTION !!! NOT FULL");
    Collection& collection = GetCollectionData(collectionId);
    // Spare things stay for the next time: 1, 1, 2, 1, 1 becomes 0, 0, 1, 0, 0.
    for (int& count : collection.itemsIdCountArray) --count;
    // Each removal raises its events at once, so listeners see the things already taken but the
    // new state not yet set.
    for (const ChargerCountPair& wanted : ChargersFor(collectionId)) RemoveCharger(wanted.chargerId, wanted.count);
    collection.isActivatedOnce = true;
    collection.state = CollectionState::Activated;
    ++collection.activatingCounter;
    Owned().Save();
}
void DeactivateCollection(int collectionId) {
    // Only the state goes back. isActivatedOnce and activatingCounter stay, so they still tell of
    // earlier activations.
    GetCollectionData(collectionId).state = CollectionState::NonActivated;
    Owned().Save();
}
bool IsActivated(int collectionId) {
    const Collection* collection = FindCollection(collectionId);
    return collection && collection->state == CollectionState::Activated;
}
bool IsActivatedOnce(int collectionId) {
    const Collection* collection = FindCollection(collectionId);
    return collection && collection->isActivatedOnce;
}
int AcivatingCounter(int collectionId) {
    const Collection* collection = FindCollection(collectionId);
    return collection ? collection->activatingCounter : 0;
}

} // namespace CollectionValues
