/*
 * Keeps lists of names and a map of counters, any of which may be missing in a save. Methods that
 * add create what they need first, and those that read or remove cope without it.
 */
#include "persistence/player/strings_block.h"

void StringsBlock::Fix() {
    CreateIfMissing(mails);
    CreateIfMissing(scheduledFUEs);
    CreateIfMissing(fixes);
    CreateIfMissing(keyValueDataBlock);
}

bool StringsBlock::IsFixApplied(std::string_view fix) const { return Contains(fixes, fix); }

void StringsBlock::AddFix(const std::string& fix) {
    CreateIfMissing(fixes);
    if (!IsFixApplied(fix)) fixes->push_back(fix);
}

// A new id starts from 0, so adding 3 and then 2 gives 5.
void StringsBlock::AddKeyValuePair(const std::string& id, int amount) {
    CreateIfMissing(keyValueDataBlock);
    (*keyValueDataBlock)[id] += amount;
}

void StringsBlock::SetKeyValuePair(const std::string& id, int amount) {
    CreateIfMissing(keyValueDataBlock);
    (*keyValueDataBlock)[id] = amount;
}

int StringsBlock::GetValueByKey(const std::string& id) const {
    if (!keyValueDataBlock) return 0;
    const auto found = keyValueDataBlock->find(id);
    return found == keyValueDataBlock->end() ? 0 : found->second;
}

void StringsBlock::RemoveItemByKey(const std::string& id) {
    if (keyValueDataBlock) keyValueDataBlock->erase(id);
}

void StringsBlock::RemoveEnergyPack(const std::string& id) {
    // A positive value proves that the map and the entry exist. A count of 1 becomes 0 and the
    // entry stays; 0 or less is left alone.
    if (GetValueByKey(id) > 0) --(*keyValueDataBlock)[id];
}
