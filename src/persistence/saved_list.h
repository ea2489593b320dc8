#pragma once
#include "prelude.h"

#include <algorithm>

// Lists and maps of the save that may be missing. Missing isn't the same as empty: an empty one is written, a missing
// one isn't. Like every Shared, two owners may hold the same one.
template <class T> using SavedList = Shared<std::vector<T>>;
template <class K, class V> using SavedMap = Shared<OrderedMap<K, V>>;

template <class T> void CreateIfMissing(Shared<T>& value) {
    if (!value) value = MakeShared<T>();
}

template <class T, class V> bool Contains(const SavedList<T>& list, const V& value) {
    return list && std::ranges::find(*list, value) != list->end();
}
// The first item whose field has that value, or null.
template <class T, class F, class V> T* FindItem(const SavedList<T>& list, F T::*field, const V& value) {
    if (!list) return nullptr;
    const auto found = std::ranges::find(*list, value, field);
    return found == list->end() ? nullptr : &*found;
}
