#pragma once
#include "prelude.h"

namespace IEnumerableExtentions {

template <class T> bool ContainsIndex(const std::vector<T>& list, int index) {
    return index >= 0 && size_t(index) < list.size();
}
// The same items in random order.
template <class T> std::vector<T> Shuffle(std::vector<T> source) {
    for (int left = int(source.size()); left > 1; --left) std::swap(source[left - 1], source[Random::Range(0, left)]);
    return source;
}
// So many different ones, or all if there are fewer.
template <class T> std::vector<T> PickRandom(std::vector<T> source, int count) {
    source = Shuffle(std::move(source));
    source.resize(std::min(source.size(), size_t(std::max(count, 0))));
    return source;
}
// Throws when there is nothing to pick.
template <class T> T PickRandom(const std::vector<T>& source) {
    return source.at(size_t(Random::Range(0, int(source.size()))));
}

} // namespace IEnumerableExtentions
