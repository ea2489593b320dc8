/*
 * Keeps the task of one level as a map of what is left and a row of slots that hold ids from it.
 * Init sizes and fills the slots; each find then goes through RemoveCurrentObject, which takes the
 * id out of the map and refills its slot. The queries for names, objects and random picks start
 * from the slots, so they see what is shown and not what still waits. An empty slot holds None and
 * turns into a null item on lookup.
 */
#include "hidden_object/classic/collector_model.h"

#include "data/language/language.h"
#include "hidden_object/classic/drops/ho_collection_item.h"

using Item = HiddenObjectCollectorModel::Item;

// With ten things to find, words shows 6 and leaves 4 waiting; modes not named here show the whole
// task at once.
size_t HiddenObjectCollectorModel::SlotsOf(HOModeType mode, size_t taskItems) const {
    if (mode == HOModeType::words || mode == HOModeType::reverse) return 6;
    return mode == HOModeType::silhouette ? 4 : taskItems;
}

void HiddenObjectCollectorModel::Init(const Items& taskItems, HOModeType mode,
                                      const std::vector<Ref<HoCollectionItemMB>>& collectionItems) {
    slots.assign(SlotsOf(mode, taskItems.size()), None);
    hoToCollect = totalHO = taskItems;
    allItemsCount = int(taskItems.size());
    // Slots are filled one after another, each seeing those before it, so no id appears twice.
    // With fewer things than slots the last ones stay None.
    for (std::string& slot : slots) FillSlot(slot);

    std::vector<std::string> free;
    for (const auto& [id, item] : hoToCollect) free.push_back(id);
    for (const Ref<HoCollectionItemMB>& thing : collectionItems) {
        if (free.empty()) return; // the room has fewer things than there are finds to hide on them
        const auto id = free.begin() + Random::Range(0, int(free.size()));
        collectionItemForHO[*id] = thing;
        // A used id leaves the list, so two things never hang on the same find.
        free.erase(id);
    }
}

// With the first one that no slot shows.
void HiddenObjectCollectorModel::FillSlot(std::string& slot) const {
    // Cleared first, so the slot ends up empty when nothing is waiting.
    slot = None;
    for (const auto& [id, item] : hoToCollect)
        if (!CurrentItemsToCollectContainId(id)) {
            slot = id;
            return;
        }
}

void HiddenObjectCollectorModel::RemoveCurrentObject(const std::string& id) {
    // A second call for the same id stops here and isn't counted twice. The erase must also come
    // before FillSlot, which could otherwise put the found id straight back.
    if (!hoToCollect.erase(id)) return;
    ++collectedItemsCount;
    if (const auto slot = std::ranges::find(slots, id); slot != slots.end()) FillSlot(*slot);
}

Item HiddenObjectCollectorModel::GetHiddenObject(const std::string& id) const {
    const auto found = hoToCollect.find(id);
    return found == hoToCollect.end() ? nullptr : found->second;
}
Ref<SceneObject> HiddenObjectCollectorModel::GetItemObject(const std::string& id) const {
    const Item item = GetHiddenObject(id);
    return item ? item->GetScenelet() : nullptr;
}

// ---- Slots

std::vector<Item> HiddenObjectCollectorModel::GetCurrentHiddenObjects() const {
    std::vector<Item> shown;
    for (const std::string& id : slots) shown.push_back(GetHiddenObject(id));
    return shown;
}
std::vector<std::string> HiddenObjectCollectorModel::GetCurrentItemsNames() const {
    std::vector<std::string> names;
    for (const Item& item : GetCurrentHiddenObjects()) {
        const std::string key = item ? item->HOLocalizeName() : "";
        // A key without a text in the language is shown as it is. Empty slots still add an entry,
        // so names and slots keep the same indices.
        names.push_back(!key.empty() && Language::Has(key, "HiddenObject") ? Language::Get(key, "HiddenObject") : key);
    }
    return names;
}
Item HiddenObjectCollectorModel::GetFirstHO() const {
    for (const Item& item : GetCurrentHiddenObjects())
        if (item) return item;
    return {};
}

std::vector<Item> HiddenObjectCollectorModel::GetRandomActiveObjectsList(int count,
                                                                         const std::vector<Item>& ignoreList) const {
    std::vector<Item> active = GetCurrentHiddenObjects(), picked;
    std::erase(active, nullptr);
    for (int step = 0; step < count && !active.empty(); ++step) {
        const auto one = active.begin() + Random::Range(0, int(active.size()));
        if (std::ranges::find(ignoreList, *one) == ignoreList.end())
            picked.push_back(*one);
        else
            --count;
        active.erase(one);
    }
    return picked;
}
Item HiddenObjectCollectorModel::GetRandomActiveObject() const {
    const std::vector<Item> one = GetRandomActiveObjectsList(1);
    return one.empty() ? nullptr : one.front();
}

// ---- Things of collections

Ref<HoCollectionItemMB> HiddenObjectCollectorModel::ContainsCollectionItem(const std::string& hoId) const {
    const auto found = collectionItemForHO.find(hoId);
    return found == collectionItemForHO.end() ? nullptr : found->second;
}
std::vector<Ref<HoCollectionItemMB>> HiddenObjectCollectorModel::GetCollectedItem() const {
    std::vector<Ref<HoCollectionItemMB>> all;
    // Entries stay after their object is found, so this covers found and unfound alike.
    for (const auto& [id, thing] : collectionItemForHO) all.push_back(thing);
    return all;
}
