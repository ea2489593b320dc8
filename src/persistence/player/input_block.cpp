#include "persistence/player/input_block.h"

std::string InputBlock::GetUserInput(std::string_view key) const {
    if (list)
        for (const InputSaveItem& item : *list)
            if (item.id == key) return item.value;
    return {};
}

void InputBlock::SetUserInput(const std::string& key, const std::string& value) {
    if (key.empty()) return;
    CreateIfMissing(list);
    for (InputSaveItem& item : *list)
        if (item.id == key) {
            item.value = value;
            return;
        }
    list->push_back({key, value});
}
