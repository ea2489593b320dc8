/*
 * Looks up collections, chargers and their availability in built-in assets. The id decides the
 * source: below FirstEventCollection it is an ordinary collection, from there on an event one,
 * each kind with its own list and folder. The list holds a short line with the opening day, while
 * the pictures and items sit in a separate asset per collection. Absent assets lead to empty
 * lists, nullopt or null, so callers have to check.
 */
#include "hidden_object/classic/drops/collection_config.h"

#include "data/older_game/data_hanler.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"

void Describe(EnumNames<ChargerId>& names) {
    names.Add("Clock", ChargerId::Clock).Add("Battery", ChargerId::Battery).Add("CreditCard", ChargerId::CreditCard);
}

void CollectionConfig::Describe(ClassInfo<CollectionConfig>& c) {
    c.Base<Asset>();
    FIELDS(c, collectionName, localizationKey, keyItemImage, itemConfigs, requiredChargersArray);
}

// "old_lamp-2" is an old lamp.
static std::string NameFromSprite(const Ref<engine::Sprite>& sprite) {
    // Without a sprite the name stays empty.
    std::string name = sprite ? sprite->Name() : "";
    std::erase_if(name, [](char c) { return c == '-' || (c >= '0' && c <= '9'); });
    std::ranges::replace(name, '_', ' ');
    return name;
}
// Overwrites the names that are there; itemConfigs must already hold its sprites.
void CollectionConfig::SetNamesFromSprites() {
    collectionName = NameFromSprite(keyItemImage);
    for (ItemConfig& item : itemConfigs) item.itemName = NameFromSprite(item.itemImage);
}

// Event collections skip the day check; the others open once the current quest day reaches
// openingDayId, that day included.
bool KeyCollectionConfig::CheckAvailable() const {
    return id >= CollectionsData::FirstEventCollection ||
           DataHanler::Data().renovation.quests.CurrentQuestDayId() >= openingDayId;
}

namespace CollectionHelper {

template <class T> static Ref<T> OfCollections(const std::string& name) {
    return engine::AssetStore::GetBuiltIn<T>("CollectionsConfigPrefabs/" + name);
}
static std::vector<KeyCollectionConfig> ListIn(const char* name) {
    const auto list = OfCollections<AllCollectionsConfig>(name);
    return list ? list->collectionsArray : std::vector<KeyCollectionConfig>();
}
std::vector<KeyCollectionConfig> GetAllCollections() { return ListIn("_AllCollectionConfig"); }
std::vector<KeyCollectionConfig> GetAllEventCollections() { return ListIn("_AllEventCollectionConfig"); }

// The asset name is built from the id: an ordinary collection 7 is
// "Collections/7_CollectionConfig".
Ref<CollectionConfig> GetCollectionConfig(int id) {
    const char* folder = id < CollectionsData::FirstEventCollection ? "Collections/" : "EventCollections/";
    return OfCollections<CollectionConfig>(folder + std::to_string(id) + "_CollectionConfig");
}

// Hands out a copy, because the list it searches is gone when the function returns.
std::optional<KeyCollectionConfig> GetMainCollectionConfig(int id) {
    const auto list = id < CollectionsData::FirstEventCollection ? GetAllCollections() : GetAllEventCollections();
    const auto found = std::ranges::find(list, id, &KeyCollectionConfig::id);
    return found == list.end() ? std::nullopt : std::optional(*found);
}

bool CheckAvailable(int id) {
    if (id == 0) return true;
    // An id that its list doesn't hold counts as closed.
    const auto collection = GetMainCollectionConfig(id);
    return collection && collection->CheckAvailable();
}

// The id's number is the index, so chargersArray must keep the order of the enum; chargerName
// isn't consulted. A negative id turns into a huge size_t and gives null too.
const Charger* GetCharger(ChargerId id) {
    const auto chargers = OfCollections<ChargersConfig>("_ChargersConfig");
    return chargers && size_t(id) < chargers->chargersArray.size() ? &chargers->chargersArray[size_t(id)] : nullptr;
}

// Only the ordinary collections are fetched here, not the event ones. The result is true even if
// one of them has no asset.
bool LoadingAtStart() {
    for (const KeyCollectionConfig& collection : GetAllCollections()) GetCollectionConfig(collection.id);
    return true;
}

} // namespace CollectionHelper
