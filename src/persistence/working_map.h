#pragma once
#include "persistence/saved_list.h"

// Some records are used as a map but saved as a list of its values. These two fill one from the other.
template <class K, class T> void FillSavedList(SavedList<Shared<T>>& list, const OrderedMap<K, Shared<T>>& items) {
    CreateIfMissing(list);
    list->clear();
    for (const auto& [key, item] : items) list->push_back(item);
}
// Of two items with one key the first is kept.
template <class K, class T>
void FillWorkingMap(OrderedMap<K, Shared<T>>& items, const SavedList<Shared<T>>& list, K T::*key) {
    if (!list) return;
    for (const Shared<T>& item : *list)
        if (item) items.insert({(*item).*key, item});
}
