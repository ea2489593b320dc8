#pragma once
#include "prelude.h"

// Hears when it is put into a pool and taken out.
class IPoolable {
public:
    virtual ~IPoolable() = default;
    virtual void OnPoolEnter() = 0;
    virtual void OnPoolExit() = 0;
};

// Things that are used again instead of made anew. The one put back last comes out first; destroyed ones are skipped.
template <class T> class Pool {
public:
    explicit Pool(std::function<Ref<T>()> objectGenerator) : generate(std::move(objectGenerator)) {
        if (!generate) throw std::invalid_argument("objectGenerator");
    }
    bool IsEmpty() const { return objects.empty(); }
    void Precache(int count) {
        for (; count > 0; --count) objects.push_back(generate());
    }
    Ref<T> GetObject() {
        while (!objects.empty()) {
            const Ref<T> object = objects.back();
            objects.pop_back();
            if (object) return object;
        }
        return generate();
    }
    void PutObject(Ref<T> item) { objects.push_back(std::move(item)); }
    const std::vector<Ref<T>>& GetObjectReferences() const { return objects; }
    void Clear() { objects.clear(); }

private:
    std::vector<Ref<T>> objects;
    std::function<Ref<T>()> generate;
};
