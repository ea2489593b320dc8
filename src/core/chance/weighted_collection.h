#pragma once
#include "core/chance/rand_funcs.h"
#include "prelude.h"

class IWeightObject {
public:
    virtual ~IWeightObject() = default;
    virtual float Weight() const = 0;
};

// Items of settings of which one is picked by chance, each as likely as its weight. The weights are read at the first
// pick; call Init after changing them. An empty collection gives null.
template <std::derived_from<IWeightObject> T> class WeightedCollection {
public:
    static void Describe(ClassInfo<WeightedCollection>& c) { FIELDS(c, collection); }

    std::vector<T>& Collection() { return collection; }
    void Init() {
        weights.clear();
        for (const T& item : collection) weights.push_back(item.Weight());
    }
    const T* GetRandomWeightedItem(int* randIndex = nullptr) {
        if (weights.empty()) Init();
        const int index = RandFuncs::Sample(weights);
        if (randIndex) *randIndex = index;
        return At(index);
    }
    // All equally likely.
    const T* GetRandomItem() { return At(RandFuncs::RndRange(int(collection.size()))); }

private:
    const T* At(int index) const { return size_t(index) < collection.size() ? &collection[size_t(index)] : nullptr; }

    std::vector<T> collection;
    std::vector<float> weights;
};
