#pragma once
#include "prelude.h"

// Lists and maps of the save that may be missing. Missing isn't the same as empty: an empty one is written, a missing
// one isn't. Like every Shared, two owners may hold the same one.
template <class T> using SavedList = Shared<std::vector<T>>;
template <class K, class V> using SavedMap = Shared<OrderedMap<K, V>>;

template <class T> void CreateIfMissing(Shared<T>& value) {
    if (!value) value = MakeShared<T>();
}
