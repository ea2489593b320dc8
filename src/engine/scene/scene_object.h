#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

#include <memory>
#include <span>

namespace engine {

class Scene;

enum class Keep : uint8_t { World, Local }; // which placement stays as it is when an object gets another parent

// A thing in a scene: a place among others and a list of components. The scene (or its parent) owns it; everybody else
// holds a Ref. Look-ups skip what was destroyed.
class SceneObject final : public Watched {
public:
    // In the active scene, at its top, or below a parent.
    static Ref<SceneObject> Create(std::string name, SceneObject* parent = nullptr);
    // Outside every scene: a template to clone, or a scene that is being read. Its components' hooks don't run until it
    // (or a clone) comes into the world.
    static std::unique_ptr<SceneObject> CreateTemplate(std::string name);
    ~SceneObject() override;

    const std::string& Name() const { return name; }
    void SetName(std::string n) { name = std::move(n); }
    std::string LogName() const override { return Path(); }
    // "Canvas/Window/title".
    std::string Path() const;
    std::string tag;
    int layer = 0;

    // ---- Its place among others; the order of siblings is the order of drawing.
    SceneObject* Parent() const { return parent; }
    void SetParent(SceneObject* newParent, Keep keep = Keep::World);
    size_t ChildCount() const { return children.size(); }
    SceneObject& Child(size_t index) const { return *children.at(index); }
    // Also lists, until the end of the frame, what was just destroyed.
    std::span<SceneObject* const> Children() const { return children; }
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling() { SetSiblingIndex(SIZE_MAX); }
    bool IsBelow(const SceneObject* ancestor) const;
    SceneObject& Root();
    Scene* GetScene() const { return scene; }
    // The whole tree it is in survives the change of scenes.
    void KeepAcrossScenes();

    // ---- Activity.
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return active; } // together with all its parents
    void SetActive(bool value);

    // ---- Placement, in units; y up; angles in degrees.
    Vector3 LocalPosition() const {
        if (placer && placementStale) WorldPlacement();
        return position;
    }
    Vector3 LocalAngles() const { return angles; }
    Vector3 LocalScale() const { return scale; }
    void SetLocalPosition(Vector3 p);
    void SetLocalAngles(Vector3 a);
    void SetLocalScale(Vector3 s);
    Vector3 Position() const { return WorldPlacement().origin; }
    void SetPosition(Vector3 p);
    Vector3 Angles() const { return WorldPlacement().Angles(); }
    void SetAngles(Vector3 a);
    Vector3 WorldScale() const { return WorldPlacement().Scale(); }
    const Matrix& WorldPlacement() const;
    // The component that decides its position, if one does.
    Component* Placer() const { return placer; }
    // For that component: what it decides by has changed.
    void PlacementChanged();
    // Changes whenever the world placement does: compare it with the one you last saw.
    uint32_t PlacementVersion() const {
        WorldPlacement();
        return placementVersion;
    }

    // ---- Components.
    template <class T> Ref<T> Add() { return Ref<T>(static_cast<T*>(AddComponent(ClassOf<T>()))); }
    // None if the class isn't a component's.
    Component* AddComponent(const Class& itsClass);
    std::span<Component* const> Components() const { return components; }
    // T may be an interface. Several of a kind keep their order.
    template <class T> Ref<T> Get() const { return Ref<T>(Find<T>()); }
    template <class T> std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> found;
        for (Component* c : components)
            if (T* t = c->IsPresent() ? As<T>(c) : nullptr) found.push_back(t);
        return found;
    }
    template <class T> Ref<T> GetOrAdd() {
        if (T* t = Find<T>()) return t;
        return Add<T>();
    }
    // This object first, then those below it, parents before children.
    template <class T> Ref<T> GetInChildren(bool alsoInactive = false) const {
        T* found = nullptr;
        Visit(alsoInactive, [&](const SceneObject& o) { return (found = o.Find<T>()) != nullptr; });
        return Ref<T>(found);
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool alsoInactive = false) const {
        std::vector<Ref<T>> found;
        Visit(alsoInactive, [&](const SceneObject& o) {
            for (Component* c : o.components)
                if (T* t = c->IsPresent() ? As<T>(c) : nullptr) found.push_back(t);
            return false;
        });
        return found;
    }
    // This object first, then its parents.
    template <class T> Ref<T> GetInParents() const {
        for (const SceneObject* o = this; o; o = o->parent)
            if (T* t = o->Find<T>()) return t;
        return {};
    }

    // ---- Others, by name: "panel/title" goes down from here, "../title" up first; inactive ones are found too.
    Ref<SceneObject> Find(std::string_view path) const;
    // The first of that name anywhere below.
    Ref<SceneObject> FindBelow(std::string_view itsName) const;

    // ---- The end. From now on it and everything below it reads as none, and its disable hooks have run; at the end of
    // the frame it leaves its parent's list and its memory goes.
    void Destroy();
    void DestroyLater(double gameSeconds);
    // Leaves its parent's list at once, its destroy hooks have run; only the memory waits for the end of the frame.
    void DestroyNow();

    // Visits this object and those below until `visit` answers true.
    bool Visit(bool alsoInactive, const std::function<bool(const SceneObject&)>& visit) const;

private:
    friend class World;
    friend class Component;
    friend class Cloner;
    friend Ref<SceneObject> BringIn(std::unique_ptr<SceneObject>, SceneObject*);

    SceneObject() = default;
    template <class T> static T* As(Component* c) {
        if constexpr (std::same_as<T, Component>)
            return c;
        else
            return dynamic_cast<T*>(c);
    }
    template <class T> T* Find() const {
        for (Component* c : components)
            if (c->IsPresent())
                if (T* t = As<T>(c)) return t;
        return nullptr;
    }
    void AddNeeded(const Class& itsClass);
    void Adopt(Component& component);
    void UpdateActivity();
    void Activate(std::vector<Component*>& awoken);
    void Deactivate(std::vector<Component*>& asleep);
    void PutIntoScene(Scene* newScene);
    void LeaveSiblings();
    void Vanish();
    void TearDown();
    void Bury();
    std::vector<SceneObject*>* Siblings() const;
    void TellChildrenChanged();

    std::string name;
    Scene* scene = nullptr;
    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    Component* placer = nullptr;
    mutable Vector3 position;
    Vector3 angles, scale{1, 1, 1};
    mutable Matrix world;
    mutable uint32_t placementVersion = 1;
    mutable bool placementStale = true;
    bool activeSelf = true, active = false, tornDown = false;
};
extern template const Class& ClassOf<SceneObject>();

template <class T> Ref<T> Component::Get() const { return object->Get<T>(); }
template <class T> Ref<T> Component::GetInChildren(bool alsoInactive) const {
    return object->GetInChildren<T>(alsoInactive);
}
template <class T> Ref<T> Component::GetInParents() const { return object->GetInParents<T>(); }

// A copy with everything below it, references among the copied parts pointing into the copy. The hooks of its
// components have run when this returns. A copy of something inactive is inactive.
Ref<SceneObject> Clone(const SceneObject& original, SceneObject* parent = nullptr, Keep keep = Keep::Local);
// The same, outside every scene.
std::unique_ptr<SceneObject> CopyTemplate(const SceneObject& original);
// The copy's component that stands where `original` does.
Component* CloneComponent(const Component& original, SceneObject* parent, Keep keep);
template <class T>
requires std::derived_from<T, Component> Ref<T> Clone(const T& original, SceneObject* parent = nullptr,
                                                      Keep keep = Keep::Local) {
    return Ref<T>(static_cast<T*>(CloneComponent(original, parent, keep)));
}
// Brings a template itself into the world, below a parent or at the top of the active scene.
Ref<SceneObject> BringIn(std::unique_ptr<SceneObject> content, SceneObject* parent = nullptr);

} // namespace engine
