#pragma once
#include "prelude.h"

namespace QuillonSDK {

// Rows of a list that is filled anew again and again. One that is switched off is free, whoever did that.
template <class T> class ObjectPool {
public:
    using Create = std::function<Ref<T>(SceneObject* parent)>;
    explicit ObjectPool(Create createObjectFunction) : createObjectFunction(std::move(createObjectFunction)) {}

    // Active, and the last below its parent.
    Ref<T> GetFreeOrCreateNew(SceneObject* parent) {
        for (const Ref<T>& object : pooledObjects) {
            if (!IsFree(object)) continue;
            object->Object().SetParent(parent, engine::Keep::Local);
            object->Object().SetLastSibling();
            object->Object().SetActive(true);
            return object;
        }
        const Ref<T> made = createObjectFunction(parent);
        made->Object().SetActive(true);
        pooledObjects.push_back(made);
        return made;
    }
    void FreeAll() {
        for (const Ref<T>& object : pooledObjects) FreeObject(object);
    }
    void FreeObject(const Ref<T>& object) { object->Object().SetActive(false); }
    template <class F> Ref<T> FindActiveObject(F fits) const {
        for (const Ref<T>& object : pooledObjects)
            if (!IsFree(object) && fits(*object)) return object;
        return {};
    }
    int GetActiveObjectsCount() const {
        return int(std::ranges::count_if(pooledObjects, [](const Ref<T>& object) { return !IsFree(object); }));
    }
    const std::vector<Ref<T>>& GetAll() const { return pooledObjects; }
    static bool IsFree(const Ref<T>& object) { return !object->Object().IsActiveSelf(); }

private:
    const Create createObjectFunction;
    std::vector<Ref<T>> pooledObjects; // in the order in which they were made
};

} // namespace QuillonSDK
