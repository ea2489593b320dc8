/*
 * Chooses a random key among those with the lowest counts. Preferences keep a running count for
 * the kind and, for each key, its value when that key was last chosen.
 */
#include "data/collections/choose_fresh.h"

#include "data/collections/enumerable.h"
#include "engine/files/preferences.h"
#include "prelude.h"

#include <numeric>

size_t ChooseFresh(std::string_view kind, const std::vector<std::string>& keys) {
    const std::string all(kind), each = all + ".";
    std::vector<size_t> places(keys.size());
    std::iota(places.begin(), places.end(), size_t(0));
    places = IEnumerableExtentions::Shuffle(std::move(places));
    // Stable after the shuffle, so equal counts stay in random order.
    std::ranges::stable_sort(places, {}, [&](size_t place) { return engine::Preferences::GetInt(each + keys[place]); });
    // A third, rounded up: 7 keys leave 3 candidates.
    const size_t chosen = places.at(size_t(Random::Range(0, int(keys.size() + 2) / 3)));
    const int count = engine::Preferences::GetInt(all) + 1;
    engine::Preferences::SetInt(all, count);
    engine::Preferences::SetInt(each + keys[chosen], count);
    return chosen;
}
