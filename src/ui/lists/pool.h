#pragma once
#include "prelude.h"

// What a pool hands out hears when it comes back, and once when it was made.
struct IPoolableObject {
    virtual ~IPoolableObject() = default;
    virtual void Reset() = 0;
    virtual void InitPool() {}
};

// Copies of one template for a list that is filled again and again. Free ones are hidden; the one that came back last
// is used first.
template <class T> class UIPool {
public:
    UIPool() = default;
    // Without a container of their own, free copies rest apart from those in use.
    UIPool(const Ref<T>& baseObject, const Ref<SceneObject>& baseParent, int startSize,
           const Ref<SceneObject>& poolContainer)
        : baseObject(baseObject), baseParent(baseParent), container(poolContainer) {
        if (!container) container = SceneObject::Create(baseObject->Object().Name() + "_PoolParent");
        movesThem = container != baseParent;
        for (int i = 0; i < startSize; ++i) free.push_back(Instantiate());
    }

    Ref<T> Get(bool createWhenNoneLeft) { return Get(baseParent, createWhenNoneLeft); }
    Ref<T> Get(const Ref<SceneObject>& parent, bool createWhenNoneLeft) {
        if (!baseObject) {
            Log::Error("Error: pool not created!");
            return {};
        }
        std::erase_if(free, [](const Ref<T>& item) { return !item; });
        if (free.empty() && !createWhenNoneLeft) return {};
        const Ref<T> item = free.empty() ? Instantiate() : free.back();
        if (!free.empty()) free.pop_back();
        used.push_back(item);
        SceneObject& object = item->Object();
        if (movesThem) object.SetParent(parent.Get(), engine::Keep::Local);
        object.SetLocalScale({1, 1, 1});
        object.SetActive(true);
        return item;
    }
    void Destroy(const Ref<T>& item) {
        if (!item) return;
        std::erase(used, item);
        item->Object().SetActive(false);
        if (movesThem) item->Object().SetParent(container.Get(), engine::Keep::Local);
        item->Reset();
        free.push_back(item);
    }
    void DestroyAll() {
        while (!used.empty())
            if (const Ref<T> last = used.back())
                Destroy(last);
            else
                used.pop_back();
    }
    void DestroyAllFrom(const Ref<SceneObject>& parent) {
        for (size_t i = used.size(); i-- > 0;)
            if (const Ref<T> item = used[i]; item && item->Object().Parent() == parent.Get()) Destroy(item);
    }
    const std::vector<Ref<T>>& GetActived() const { return used; }

private:
    Ref<T> Instantiate() {
        const Ref<T> copy = Clone(*baseObject, container.Get());
        copy->Object().SetActive(false);
        copy->InitPool();
        return copy;
    }

    Ref<T> baseObject;
    Ref<SceneObject> baseParent, container;
    std::vector<Ref<T>> free, used;
    bool movesThem = false;
};
