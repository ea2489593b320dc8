/*
 * Keeps elements in a map by their origin's key, and their rectangles in an optional layout.
 * UIContainer does the bookkeeping, while GetInstance, DestroyInstance and DestroyAllInstances
 * decide where elements come from and go to: plain copies, one pool, or a pool for each template.
 * Adding and removing only change the layout's list, so fill the container first and then call
 * UpdateContainer once to place everything.
 */
#pragma once
#include "ui/layout/controlled_layout.h"
#include "ui/lists/pool.h"

// A list that shows one element for each of some things, its origins. Adding the same origin twice gives the same
// element. A list says how it knows its origins (GetKey), its elements how they look (OnOriginSet):
//     class FriendItem : public UIObject<Shared<Friend>> { void OnOriginSet() override; ... };
//     class FriendList : public UIContainerWithPool<FriendItem, Shared<Friend>> {
//         std::string GetKey(const Shared<Friend>& one) const override { return one->id; }
//     };

template <class T> class UIObject : public Component, public IPoolableObject {
public:
    const T& Origin() const { return origin; }
    void SetOrigin(T value) {
        // Stored before the call, so that OnOriginSet can read the new value through Origin().
        origin = std::move(value);
        OnOriginSet();
    }
    // Lets go of the origin, which may be a shared object, without calling OnOriginSet; the
    // element keeps its look until the next SetOrigin.
    void Reset() override { origin = T(); }

protected:
    virtual void OnOriginSet() {}

private:
    T origin{};
};

template <class T, class TOrigin> class UIContainer : public Component {
public:
    static void Describe(ClassInfo<UIContainer>& c) {
        c.template Base<Component>();
        FIELDS(c, elementTemplate, elementsRoot, layout);
    }

    virtual void UpdateContainer() {
        if (layout) layout->CalculateLayout();
    }
    int Count() const { return int(elements.size()); }
    bool Contains(const TOrigin& origin) const { return elements.contains(GetKey(origin)); }
    Ref<T> GetByOrigin(const TOrigin& origin) const {
        const auto at = elements.find(GetKey(origin));
        return at == elements.end() ? Ref<T>() : at->second;
    }
    const OrderedMap<std::string, Ref<T>>& GetAllItems() const { return elements; }
    // The action must not add or remove elements, because it runs inside the loop over them.
    template <class F> void Foreach(F&& action) const {
        for (const auto& [key, element] : elements) action(element);
    }
    // The key is worked out anew at each lookup, so it must not change while the origin is listed,
    // or its element can't be found. Different origins need different keys, else they share one
    // element.
    virtual std::string GetKey(const TOrigin& origin) const = 0;

    template <class List> void AddAll(const List& origins) {
        for (const TOrigin& origin : origins) Add(origin);
    }
    virtual Ref<T> Add(const TOrigin& origin) {
        // An element that is already there is returned as it is: SetOrigin isn't called again, so
        // its look isn't refreshed.
        if (const Ref<T> there = GetByOrigin(origin)) return there;
        const Ref<T> element = GetInstance(origin);
        // GetInstance can be overridden, so parent and angles are set here wherever the element
        // came from.
        element->Object().SetParent(elementsRoot.Get(), engine::Keep::Local);
        element->Object().SetLocalAngles({});
        if (layout) layout->AddChild(engine::RectTransform::Of(&element->Object()));
        // The element already has its parent but isn't in the map yet: GetByOrigin called from
        // OnOriginSet doesn't find it.
        element->SetOrigin(origin);
        elements[GetKey(origin)] = element;
        return element;
    }
    // An origin that isn't listed is ignored. The element is given up last, because the layout
    // still needs its rectangle to find the entry to remove.
    void Remove(const TOrigin& origin) {
        const Ref<T> element = GetByOrigin(origin);
        if (!element) return;
        elements.erase(GetKey(origin));
        if (layout) layout->RemoveChild(engine::RectTransform::Of(&element->Object()));
        DestroyInstance(element);
    }
    void Clear() {
        if (layout) layout->Clear();
        // Has to come before the map is emptied, since the basic version walks the map to find
        // what to destroy.
        DestroyAllInstances();
        elements.clear();
    }
    // The origin must be listed. Only the order among siblings changes; the layout keeps its own
    // order until its GetChilds reads the hierarchy again.
    void MoveElementToFirstPosition(const TOrigin& origin) { GetByOrigin(origin)->Object().SetFirstSibling(); }

protected:
    virtual Ref<T> GetInstance(const TOrigin&) {
        const Ref<T> copy = Clone(*elementTemplate, elementsRoot.Get());
        copy->Object().SetActive(true);
        return copy;
    }
    virtual void DestroyInstance(const Ref<T>& element) { element->Object().Destroy(); }
    virtual void DestroyAllInstances() {
        for (const auto& [key, element] : elements)
            if (element) element->Object().Destroy();
    }

    Ref<T> elementTemplate;
    Ref<SceneObject> elementsRoot;
    Ref<ControlledLayout::UIControlledLayout> layout;

private:
    OrderedMap<std::string, Ref<T>> elements;
};

// For lists that are filled anew at each opening. Call Init once before the first Add.
template <class T, class TOrigin> class UIContainerWithPool : public UIContainer<T, TOrigin> {
public:
    static void Describe(ClassInfo<UIContainerWithPool>& c) {
        c.template Base<UIContainer<T, TOrigin>>();
        FIELDS(c, initialPoolSize, poolContainer);
    }
    // Takes the template, root and size as they are now, so these fields must be set before;
    // changing them later needs another Init.
    void Init() { pool = UIPool<T>(this->elementTemplate, this->elementsRoot, initialPoolSize, poolContainer); }

protected:
    Ref<T> GetInstance(const TOrigin&) override { return pool.Get(true); }
    void DestroyInstance(const Ref<T>& element) override { pool.Destroy(element); }
    void DestroyAllInstances() override { pool.DestroyAll(); }

private:
    int initialPoolSize = 0;
    Ref<SceneObject> poolContainer;
    UIPool<T> pool;
};

// For elements of several kinds, each with a template.
template <class T, class TOrigin> class UIContainerWithPools : public UIContainer<T, TOrigin> {
public:
    static void Describe(ClassInfo<UIContainerWithPools>& c) {
        c.template Base<UIContainer<T, TOrigin>>();
        FIELDS(c, initialPoolSize, poolContainer, templates);
    }
    // Must run before the first Add, since GetInstance looks for its pool among those made here.
    // Pools are known by the name of the template's object, so these names must differ: a second
    // template of the same name replaces the first one's pool.
    void Init() {
        pools.clear();
        for (const Ref<T>& one : templates)
            pools[one->Object().Name()] = UIPool<T>(one, this->elementsRoot, initialPoolSize, poolContainer);
    }

protected:
    virtual std::string GetTemplateKeyByOrigin(const TOrigin& origin) const = 0; // the template's name
    Ref<T> GetInstance(const TOrigin& origin) override { return pools.at(GetTemplateKeyByOrigin(origin)).Get(true); }
    void DestroyInstance(const Ref<T>& element) override {
        // Only the element is passed in, so its pool is found through its origin. That origin must
        // still be set, and must give the same template name as when it was added.
        pools.at(GetTemplateKeyByOrigin(element->Origin())).Destroy(element);
    }
    void DestroyAllInstances() override {
        for (auto pool = pools.begin(); pool != pools.end(); ++pool) pool.value().DestroyAll();
    }

private:
    int initialPoolSize = 0;
    Ref<SceneObject> poolContainer;
    std::vector<Ref<T>> templates;
    OrderedMap<std::string, UIPool<T>> pools;
};
