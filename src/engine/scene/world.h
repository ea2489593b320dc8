#pragma once
#include "engine/scene/component.h"

#include <deque>
#include <string>

namespace engine {

// Objects that came together and go together.
class Scene {
public:
    const std::string& Name() const { return name; }
    std::span<SceneObject* const> Roots() const { return roots; }

private:
    friend class World;
    friend class SceneObject;
    friend class Cloner;
    explicit Scene(std::string n) : name(std::move(n)) {}
    std::string name;
    std::vector<SceneObject*> roots;
    bool closed = false; // it is going: nothing wakes up in it any more
};

// A scene on its way: at 0.9 everything is ready, and it comes into the world once it may.
class SceneLoad {
public:
    float Progress() const { return progress; }
    bool IsDone() const { return done; }
    bool WasMissing() const { return missing; } // an empty scene stands in its place
    bool mayActivate = true;

private:
    friend class World;
    std::string name;
    bool additive = false, ready = false, done = false, missing = false;
    float progress = 0;
    std::unique_ptr<SceneObject> content;
};

// The steps of a frame, in their order. Between them run the components' own hooks.
enum class Phase : uint8_t {
    Answers,   // what came from outside: web, workers
    Input,     //   then the start hooks of new components
    Physics,   // queries and triggers; then per-frame hooks and routines that are due
    Animation, // tweens, clips, animators; then late hooks
    Layout,
    Draw, //   then waits for the end of the frame, and what was destroyed goes
    Count,
};

// Everything that lives: the scenes with their objects, the routines, and the frame that moves them. There is one at a
// time; whoever makes it owns it.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    static World& Get();
    static bool Exists();

    // One frame, at the time that the clocks show.
    void Frame();
    // Something that the engine does in every frame; those of one phase run in the order in which they were added.
    void Each(Phase phase, Action<> step);
    // The app goes to the background, comes back, or ends; what a pause would save is saved then, too.
    void Pause(bool paused);
    void Focus(bool focused);
    void Quit();

    // ---- Scenes. How a scene's content is made from its name is told once, by whoever reads files.
    std::function<std::unique_ptr<SceneObject>(const std::string& name)> makeScene;
    // What else has to be there before the scene may come, such as its pictures; without it, nothing.
    std::function<void(const std::string& name, const SceneObject& content, Action<> ready)> prepareScene;
    Shared<SceneLoad> LoadScene(std::string name, bool additive = false);
    // At the end of the frame.
    void UnloadScene(std::string_view name);
    Scene& ActiveScene() const { return *activeScene; }
    bool SetActiveScene(std::string_view name);
    bool IsLoaded(std::string_view name) const;
    size_t SceneCount() const { return scenes.size() - 1; } // without the one for kept objects

    // ---- Look-ups over all scenes. Without more being said they see only active objects.
    template <class T> Ref<T> FindFirst(bool alsoInactive = false) const {
        T* found = nullptr;
        Visit(alsoInactive, [&](const SceneObject& o) { return (found = o.Get<T>().Get()) != nullptr; });
        return Ref<T>(found);
    }
    template <class T> std::vector<Ref<T>> FindAll(bool alsoInactive = false) const {
        std::vector<Ref<T>> found;
        const auto fits = [](const Component* c) { return dynamic_cast<const T*>(c) != nullptr; };
        for (Component* c : FindAllThat(fits, alsoInactive)) found.push_back(dynamic_cast<T*>(c));
        return found;
    }
    std::vector<Component*> FindAllThat(bool (*fits)(const Component*), bool alsoInactive = false) const;
    Ref<SceneObject> Find(std::string_view nameOrPath) const;
    Ref<SceneObject> FindTagged(std::string_view tag) const;
    bool Visit(bool alsoInactive, const std::function<bool(const SceneObject&)>& visit) const;

    Routines routines;
    void CallLater(double seconds, Action<> call);

private:
    friend class SceneObject;
    friend class Component;
    friend class Cloner;

    // Components with one hook, by class order, then by age. Changes wait while the list is being walked.
    class HookList {
    public:
        void Add(Component* c);
        void Remove(Component* c);
        template <class F> void Walk(F&& call);

    private:
        struct Entry {
            int order;
            uint32_t age;
            Component* component;
            friend bool operator<(const Entry& a, const Entry& b) {
                return a.order != b.order ? a.order < b.order : a.age < b.age;
            }
        };
        static Entry Of(Component* c) { return {c->itsClass->order, c->age, c}; }
        std::vector<Entry> entries, coming;
        bool walking = false, holes = false;
    };
    struct Later {
        double due;
        Action<> call;
    };

    void Run(Phase phase);
    void StartNew();
    void CallDue();
    void Bury();
    void DestroyScene(Scene& scene);
    // A template goes outside the order of frames.
    void Forget(const SceneObject& gone);
    void MoveLoads();
    void TellAll(const std::function<void(Component&)>& tell);

    std::vector<std::unique_ptr<Scene>> scenes; // the first holds what is kept across scenes
    Scene* activeScene = nullptr;
    std::vector<Shared<SceneLoad>> loads;
    std::vector<std::string> unloads;
    std::deque<Action<>> steps[int(Phase::Count)]; // a new one moves none that runs
    HookList physicsHooks, frameHooks, lateHooks, guiHooks;
    std::vector<Component*> fresh; // their start hook hasn't run
    std::vector<Later> later;
    std::vector<SceneObject*> dying;
    std::vector<Component*> dyingComponents;
    std::vector<std::unique_ptr<SceneObject>> graves;
    std::vector<std::unique_ptr<Component>> componentGraves;
    static inline uint32_t lastAge = 0; // goes on through all worlds, as templates do
};

} // namespace engine
