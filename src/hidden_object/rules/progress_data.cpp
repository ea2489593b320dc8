/*
 * Moves wanted items from the queue to the active list and on to collected. The queue is the part
 * of the ordered map from the unlocked index on, so nothing is removed from the map.
 */
#include "hidden_object/rules/progress_data.h"

#include "data/collections/enumerable.h"
#include "hidden_object/room/hidden_object.h"

void HiddenObjectProgressData::InitializeItems(TaskItems taskItems, int activeAtATime) {
    items = std::move(taskItems);
    availableCount = activeAtATime;
    activeItems.clear();
    unlocked = 0;
    collectedItemsCount = 0;
    // Each call fills one place, until the places or the items run out.
    while (!UnlockNextItem().empty()) {
    }
}

bool HiddenObjectProgressData::Collectable(const std::string& id) const {
    return std::ranges::count(activeItems, id) > 0;
}

// Frees a place but doesn't fill it; that takes a call of UnlockNextItem.
void HiddenObjectProgressData::Collect(const std::string& id) {
    if (!Collectable(id)) return;
    activeItems.erase(std::ranges::find(activeItems, id));
    // Compares single items, so in rounds of three the event still waits for the last item.
    if (++collectedItemsCount == int(items.size())) OnAllItemsCollected.Raise();
}

std::string HiddenObjectProgressData::UnlockNextItem() {
    if (int(activeItems.size()) >= availableCount || unlocked == items.size()) return {};
    const auto [id, item] = *items.nth(unlocked++);
    activeItems.push_back(id);
    item->AddCollider();
    OnActiveItemAdd.Raise(id, int(activeItems.size()) == availableCount);
    return id;
}

std::vector<std::string> HiddenObjectProgressData::GetAllItems() const {
    std::vector<std::string> ids;
    for (const auto& [id, item] : items) ids.push_back(id);
    return ids;
}

std::vector<std::string> HiddenObjectProgressData::GetRandomAvailableItems(int count) const {
    return IEnumerableExtentions::PickRandom(activeItems, count);
}

Shared<IHiddenObject> HiddenObjectProgressData::GetHiddenObject(const std::string& id) const {
    const auto item = items.find(id);
    return item == items.end() ? Shared<IHiddenObject>() : item->second;
}

// Eight items lose the last two and leave six, or two rounds.
void ThreeItemsHiddenObjectProgressData::InitializeItems(TaskItems taskItems, int activeAtATime) {
    while (taskItems.size() % 3 != 0) taskItems.pop_back();
    HiddenObjectProgressData::InitializeItems(std::move(taskItems), activeAtATime);
}
