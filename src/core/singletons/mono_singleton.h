#pragma once
#include "engine/scene/world.h"
#include "prelude.h"

// The first active component that fits; a complaint in the log when there are more.
Component* FindOnly(const std::type_info& itsClass, bool (*fits)(const Component*), const char* complaint);

// A scene component of which there is one at a time, reached from everywhere:
//     class SceneLoader : public MonoSingleton<SceneLoader> { ... };
//     SceneLoader::Instance()->Load("Garden");
// Read Instance at each use instead of keeping it. Nothing creates the component but CreateInstance or a scene that it
// was placed in; code that may run earlier asks HasInstance.
template <class T> class MonoSingleton : public Component {
public:
    // The registered component, else the first active one in the loaded scenes, else none.
    static const Ref<T>& Instance() {
        if (!instance) Search("[MonoSingleton] Something");
        return instance;
    }
    // Whether one is registered; doesn't search the scenes.
    static bool HasInstance() { return bool(instance); }
    static const Ref<T>& CreateInstance(bool keepAcrossScenes) {
        if (instance) return instance;
        if (Search("[MonoSingleton]: Something")) {
            Log::Warning("[MonoSingleton]: You trying to create instance of " + engine::ClassOf<T>().Name() +
                         ", but it is already existing!");
            return instance;
        }
        const Ref<SceneObject> object = SceneObject::Create(std::string(engine::ClassOf<T>().ShortName()));
        instance = object->template Add<T>(); // its Init has run when this returns
        if (keepAcrossScenes) object->KeepAcrossScenes();
        return instance;
    }

    // Called once, when the component was registered as the one.
    virtual void Init() {}

    void OnCreated() override {
        if (!instance) instance = Self();
        if (instance == Self())
            Init();
        else
            Object().Destroy(); // a second copy, as when its scene is loaded again
    }
    void OnDestroyed() override {
        if (instance.Remains() == this) instance = nullptr;
    }
    void OnQuit() override { instance = nullptr; }

private:
    T* Self() { return static_cast<T*>(this); }
    static bool Search(const char* complaint) {
        Component* found = FindOnly(
            typeid(T), [](const Component* c) { return dynamic_cast<const T*>(c) != nullptr; }, complaint);
        if (found) instance = static_cast<T*>(found);
        return found;
    }

    static inline Ref<T> instance;
};

// The lighter kind: created at its first use and kept across scenes. One that was placed in a scene isn't found.
template <class T> class SimpleMonoSingleton : public Component {
public:
    static const Ref<T>& Instance() {
        if (!instance) instance = SceneObject::Create(std::string(engine::ClassOf<T>().ShortName()))->template Add<T>();
        return instance;
    }
    void OnCreated() override { Object().KeepAcrossScenes(); }

private:
    static inline Ref<T> instance;
};
