/*
 * Finds and stores typed texts by key, replacing the value when the key is already there.
 */
#include "persistence/player/input_block.h"

std::string InputBlock::GetUserInput(std::string_view key) const {
    const InputSaveItem* item = FindItem(list, &InputSaveItem::id, key);
    return item ? item->value : std::string();
}

void InputBlock::SetUserInput(const std::string& key, const std::string& value) {
    // An empty key is dropped before the list is made for it.
    if (key.empty()) return;
    CreateIfMissing(list);
    if (InputSaveItem* item = FindItem(list, &InputSaveItem::id, key))
        item->value = value;
    else
        list->push_back({key, value});
}
