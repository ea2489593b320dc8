/*
 * Keeps boosters, currencies and stocked infinite lives in three lists that may each be missing.
 * Readers take a missing list or entry as nothing owned, while the methods that add create what
 * they need first. A booster keeps its entry at count 0, but a currency that is used up loses its
 * own. Fix builds on this: a booster's entry, whatever its count, stops it from giving the start
 * value again.
 */
#include "persistence/resources/game_resources_block.h"

#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/amounts.h"

BoostsV3SaveItem* GameResourcesBlock::FindBooster(BoosterType type) const {
    return FindItem(boosts, &BoostsV3SaveItem::type, type);
}

// The reference points into the vector, so use it before another booster is added, which may move
// the items. A new entry starts locked.
BoostsV3SaveItem& GameResourcesBlock::FindOrAddBooster(BoosterType type) {
    if (BoostsV3SaveItem* item = FindBooster(type)) return *item;
    CreateIfMissing(boosts);
    return boosts->emplace_back(BoostsV3SaveItem{type, 0, false});
}

// A negative amount takes boosters away.
void GameResourcesBlock::AddBooster(BoosterType type, int amount) {
    int& count = FindOrAddBooster(type).count;
    count = SaturatedSum(count, amount);
}

int GameResourcesBlock::GetBoosterCount(BoosterType type) const {
    const BoostsV3SaveItem* item = FindBooster(type);
    return item ? item->count : 0;
}

bool GameResourcesBlock::UseBooster(BoosterType type) {
    BoostsV3SaveItem* item = FindBooster(type);
    if (!item || item->count < 1) return false;
    --item->count;
    return true;
}

bool GameResourcesBlock::BoosterLocked(BoosterType type) const {
    const BoostsV3SaveItem* item = FindBooster(type);
    return !item || !item->unlocked;
}

bool GameResourcesBlock::IsAnyBoosterExists() const {
    return boosts && std::any_of(boosts->begin(), boosts->end(), [](const BoostsV3SaveItem& b) { return b.count > 0; });
}

// Entries and their unlocked flags stay, so Fix doesn't hand out start values again.
void GameResourcesBlock::ClearBoostersCount() {
    if (boosts)
        for (BoostsV3SaveItem& item : *boosts) item.count = 0;
}

void GameResourcesBlock::AddResources(CrossCurrency id, int amount) {
    CreateIfMissing(list);
    if (GameResource* resource = FindItem(list, &GameResource::id, id))
        resource->amount = SaturatedSum(resource->amount, amount);
    else
        list->push_back({id, amount});
}

int GameResourcesBlock::GetResourceAmount(CrossCurrency id) const {
    const GameResource* resource = FindItem(list, &GameResource::id, id);
    return resource ? resource->amount : 0;
}

bool GameResourcesBlock::UseResource(CrossCurrency id, int amount) {
    GameResource* resource = FindItem(list, &GameResource::id, id);
    // Taking 6 of 5 fails here; taking 5 of 5 goes on and removes the entry below.
    if (!resource || resource->amount - amount < 0) return false;
    resource->amount -= amount;
    // The index is the item's distance from the start of the vector. The pointer can't be used
    // after the erase.
    if (resource->amount == 0) list->erase(list->begin() + (resource - list->data()));
    return true;
}

void GameResourcesBlock::AddInfLives(int seconds) {
    if (seconds <= 0) return;
    CreateIfMissing(infinityLives);
    // Lengths aren't summed: 600 added twice makes two items, and UseInfLives takes one of them.
    infinityLives->push_back(seconds);
}

void GameResourcesBlock::UseInfLives(int seconds) {
    if (seconds <= 0 || !infinityLives) return;
    const auto found = std::find(infinityLives->begin(), infinityLives->end(), seconds);
    if (found != infinityLives->end()) infinityLives->erase(found);
}

void GameResourcesBlock::Fix() {
    CreateIfMissing(list);
    CreateIfMissing(boosts);
    CreateIfMissing(infinityLives);
    if (const auto settings = ResourceManager::GetBoosterSettings())
        for (const auto& item : settings->boosterSettingsItems)
            if (!ContainsBooster(item.boosterType)) AddBooster(item.boosterType, item.startValue);
}
