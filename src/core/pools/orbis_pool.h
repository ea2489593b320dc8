#pragma once
#include "core/pools/pool.h"
#include "core/singletons/mono_singleton.h"

// A component that goes back to its pool by itself, through DespawnAction.
class IOrbisPoolable : public IPoolable {
public:
    Action<> DespawnAction;
    virtual SceneObject& PooledObject() = 0;
};

// A pool for each kind of scene object. What rests lies below "[Pool]name" and knows its kind by its object's name.
template <class T> class OrbisPool : public Watched {
public:
    // With `activePool` each object is switched off while it rests; else all are hidden by their inactive parent.
    OrbisPool(std::function<Ref<T>(const std::string&)> objGenerator, SceneObject* parent, bool activePool)
        : generate(std::move(objGenerator)), poolParent(parent), active(activePool) {
        if (!generate) throw std::invalid_argument("objGenerator");
        poolParent->SetActive(activePool);
    }
    Ref<T> GetObject(const std::string& name) {
        const Ref<T> item = PoolOf(name).objects.GetObject();
        if (active) item->PooledObject().SetActive(true);
        item->OnPoolExit();
        return item;
    }
    void PutObject(Ref<T> item) {
        Shelf& shelf = PoolOf(item->PooledObject().Name());
        if (active) item->PooledObject().SetActive(false);
        item->PooledObject().SetParent(shelf.container.Get());
        shelf.objects.PutObject(item);
        item->OnPoolEnter();
    }
    void Precache(const std::string& name, int count) { PoolOf(name).objects.Precache(count); }
    // Destroys what rests here; what is in use lives on and may come back.
    void Clear() {
        for (const auto& [name, shelf] : shelves) {
            for (const Ref<T>& item : shelf.objects.GetObjectReferences())
                if (item) item->PooledObject().DestroyNow();
            if (!shelf.container) continue;
            while (shelf.container->ChildCount() > 0) shelf.container->Child(0).SetParent(poolParent.Get());
            shelf.container->Destroy();
        }
        shelves.clear();
    }

private:
    struct Shelf {
        Pool<T> objects;
        Ref<SceneObject> container;
    };
    Shelf& PoolOf(const std::string& name) {
        const auto at = shelves.find(name);
        if (at != shelves.end()) return at->second;
        const Ref<SceneObject> container = SceneObject::Create("[Pool]" + name, poolParent.Get());
        return shelves.emplace(name, Shelf{Pool<T>([this, name] { return Make(name); }), container}).first->second;
    }
    Ref<T> Make(const std::string& name) {
        const Ref<T> item = generate(name);
        SceneObject& object = item->PooledObject();
        object.SetName(name);
        if (active) object.SetActive(false);
        object.SetParent(PoolOf(name).container.Get());
        item->DespawnAction = {this, [this, item] { PutObject(item); }};
        return item;
    }

    std::unordered_map<std::string, Shelf> shelves;
    std::function<Ref<T>(const std::string&)> generate;
    Ref<SceneObject> poolParent;
    bool active;
};

// Makes such pools below its own object.
class PoolManager : public MonoSingleton<PoolManager> {
public:
    static const Ref<PoolManager>& GetInstance() { return CreateInstance(false); }

    template <class T>
    std::unique_ptr<OrbisPool<T>> InitPool(std::string poolName, std::function<Ref<T>(const std::string&)> objGenerator,
                                           bool activePool) {
        const Ref<SceneObject> parent = SceneObject::Create(std::move(poolName), &Object());
        return std::make_unique<OrbisPool<T>>(std::move(objGenerator), parent.Get(), activePool);
    }
};
