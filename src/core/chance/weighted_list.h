#pragma once
#include "core/chance/weighted_collection.h"

// A list of things with weights, or of references to them, from which one is picked by chance. The weights are read at
// the first pick; call RecalculateWeights after changing the items. An empty list gives null.
template <class T> class WeightedList : public std::vector<T> {
public:
    WeightedList() = default;
    explicit WeightedList(std::vector<T> items) : std::vector<T>(std::move(items)) {}

    void Init() { RecalculateWeights(); }
    void RecalculateWeights() {
        weights.clear();
        for (const T& item : *this) {
            if constexpr (std::derived_from<T, IWeightObject>)
                weights.push_back(item.Weight());
            else
                weights.push_back(item->Weight());
        }
    }
    const T* GetRandomWeightedItem(int* index = nullptr) {
        if (weights.empty()) Init();
        return Picked(RandFuncs::Sample(weights), index);
    }
    // All equally likely.
    const T* GetRandomItem(int* index = nullptr) { return Picked(RandFuncs::RndRange(int(this->size())), index); }

private:
    const T* Picked(int at, int* index) const {
        if (index) *index = at;
        return size_t(at) < this->size() ? &(*this)[size_t(at)] : nullptr;
    }
    std::vector<float> weights;
};
