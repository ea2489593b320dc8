#include "engine/scene/world.h"

#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace engine {

static World* theWorld = nullptr;

World::World() {
    theWorld = this;
    scenes.emplace_back(new Scene("kept"));
    scenes.emplace_back(new Scene("empty"));
    activeScene = scenes.back().get();
}

World::~World() {
    while (!scenes.empty()) {
        activeScene = scenes.back().get();
        do {
            DestroyScene(*activeScene);
            unloads.clear(); // scenes that were to be unloaded go anyway
            Bury();
        } while (!activeScene->roots.empty());
        scenes.pop_back();
    }
    routines.Clear();
    loads.clear();
    later.clear();
    for (auto& each : steps) each.clear();
    theWorld = nullptr;
}

World& World::Get() { return theWorld ? *theWorld : (ThrowNone("the world"), *theWorld); }
bool World::Exists() { return theWorld != nullptr; }

void World::Each(Phase phase, Action<> step) { steps[int(phase)].push_back(std::move(step)); }

void World::Run(Phase phase) {
    const auto& those = steps[int(phase)];
    for (size_t i = 0; i < those.size(); ++i)
        if (those[i]) Guard(nullptr, [&] { those[i].Call(); });
}

void World::Frame() {
    Background::Deliver();
    Run(Phase::Answers);
    MoveLoads();
    Run(Phase::Input);
    StartNew();
    Run(Phase::Physics);
    physicsHooks.Walk([](Component& c) { c.OnPhysicsStep(); });
    routines.RunPhysicsStep();
    StartNew();
    frameHooks.Walk([](Component& c) { c.OnFrame(); });
    CallDue();
    routines.RunFrame();
    Run(Phase::Animation);
    StartNew();
    lateHooks.Walk([](Component& c) { c.OnLateFrame(); });
    Run(Phase::Layout);
    guiHooks.Walk([](Component& c) { c.OnGui(); });
    Run(Phase::Draw);
    routines.RunEndOfFrame();
    routines.Sweep();
    Bury();
}

void World::StartNew() {
    // A start hook may make others, whose start hooks belong to the same frame.
    for (size_t i = 0; i < fresh.size(); ++i) {
        Component* c = fresh[i];
        if (!c || c->started || !c->active) continue;
        c->started = true;
        Guard(c, [c] { c->OnStarted(); });
    }
    fresh.clear();
}

void World::CallLater(double seconds, Action<> call) { later.push_back({Clock::Now() + seconds, std::move(call)}); }

void World::CallDue() {
    const double now = Clock::Now();
    for (size_t i = 0, count = later.size(); i < count;) {
        if (later[i].due > now) {
            ++i;
            continue;
        }
        const Action<> call = std::move(later[i].call);
        later.erase(later.begin() + ptrdiff_t(i));
        --count;
        Guard(nullptr, [&] { call(); });
    }
}

void World::TellAll(const std::function<void(Component&)>& tell) {
    for (const Ref<Component>& c : FindAll<Component>())
        if (c) Guard(c.Get(), [&] { tell(*c); });
}

void World::Pause(bool paused) {
    TellAll([=](Component& c) { c.OnPause(paused); });
}
void World::Focus(bool focused) {
    TellAll([=](Component& c) { c.OnFocus(focused); });
}
void World::Quit() {
    Pause(true); // while everybody still finds everybody
    TellAll([](Component& c) { c.OnQuit(); });
}

// ---- Scenes

Shared<SceneLoad> World::LoadScene(std::string name, bool additive) {
    auto load = MakeShared<SceneLoad>();
    load->name = std::move(name);
    load->additive = additive;
    loads.push_back(load);
    return load;
}

void World::UnloadScene(std::string_view name) { unloads.emplace_back(name); }

void World::MoveLoads() {
    // In the order in which they were asked for; one that waits to be activated holds back those behind it.
    while (!loads.empty()) {
        const Shared<SceneLoad> load = loads.front();
        if (!load->content) {
            Guard(nullptr, [&] {
                if (makeScene) load->content = makeScene(load->name);
            });
            if (!load->content) {
                Log::Error("there is no scene " + load->name);
                load->content = SceneObject::CreateTemplate(load->name);
                load->missing = true;
            }
            load->progress = 0.5f;
            const Action<> ready([waiting = std::weak_ptr<SceneLoad>(load)] {
                const auto load = waiting.lock();
                if (!load) return;
                load->ready = true;
                load->progress = 0.9f;
            });
            if (!prepareScene || !Guard(nullptr, [&] { prepareScene(load->name, *load->content, ready); })) ready();
            return;
        }
        if (!load->ready || !load->mayActivate) return;
        loads.erase(loads.begin());
        if (!load->additive)
            while (scenes.size() > 1) {
                DestroyScene(*scenes.back());
                if (activeScene == scenes.back().get()) activeScene = scenes[scenes.size() - 2].get();
                scenes.pop_back();
            }
        Scene* scene = scenes.emplace_back(new Scene(load->name)).get();
        if (!load->additive || scenes.size() == 2) activeScene = scene;
        // All of it is there before the first hook runs.
        scene->roots = std::exchange(load->content->children, {});
        const std::vector<SceneObject*> roots = scene->roots;
        for (SceneObject* root : roots) {
            root->parent = nullptr;
            root->PlacementChanged();
            root->PutIntoScene(scene);
        }
        for (SceneObject* root : roots) root->UpdateActivity();
        load->content.reset();
        load->progress = 1;
        load->done = true;
    }
}

void World::DestroyScene(Scene& scene) {
    const std::vector<SceneObject*> roots = scene.roots;
    for (SceneObject* root : roots) root->DestroyNow();
    // What their hooks made meanwhile goes too.
    scene.closed = true;
    while (!scene.roots.empty()) scene.roots.front()->DestroyNow();
}

void World::Forget(const SceneObject& gone) {
    std::erase(dying, &gone);
    std::erase_if(dyingComponents, [&gone](const Component* c) { return c->object == &gone; });
}

bool World::SetActiveScene(std::string_view name) {
    for (size_t i = 1; i < scenes.size(); ++i)
        if (scenes[i]->name == name) {
            activeScene = scenes[i].get();
            return true;
        }
    return false;
}

bool World::IsLoaded(std::string_view name) const {
    return std::any_of(scenes.begin() + 1, scenes.end(), [&](const auto& s) { return s->name == name; });
}

// ---- Look-ups

bool World::Visit(bool alsoInactive, const std::function<bool(const SceneObject&)>& visit) const {
    for (const auto& scene : scenes)
        for (const SceneObject* root : scene->roots)
            if (root->Visit(alsoInactive, visit)) return true;
    return false;
}

// With `gaps`, objects between those that the path names may be left out.
static bool PathLeadsTo(const SceneObject* object, std::string_view path, bool gaps) {
    for (bool isFirst = true; object; object = object->Parent(), isFirst = false) {
        const size_t slash = path.rfind('/');
        if (object->Name() == path.substr(slash + 1)) {
            if (slash == std::string_view::npos) return true;
            path = path.substr(0, slash);
        } else if (isFirst || !gaps) {
            return false;
        }
    }
    return false;
}

// The tail of a path is enough, "panel/title", and failing that any part of it, "Window/title".
std::vector<Component*> World::FindAllThat(bool (*fits)(const Component*), bool alsoInactive) const {
    std::vector<Component*> found;
    Visit(alsoInactive, [&](const SceneObject& object) {
        for (Component* c : object.Components())
            if (c->IsPresent() && fits(c)) found.push_back(c);
        return false;
    });
    return found;
}

Ref<SceneObject> World::Find(std::string_view nameOrPath) const {
    const SceneObject* found = nullptr;
    for (const bool gaps : {false, true}) {
        Visit(false, [&](const SceneObject& o) {
            if (PathLeadsTo(&o, nameOrPath, gaps)) found = &o;
            return found != nullptr;
        });
        if (found) break;
    }
    return Ref<SceneObject>(const_cast<SceneObject*>(found));
}

Ref<SceneObject> World::FindTagged(std::string_view tag) const {
    const SceneObject* found = nullptr;
    Visit(false, [&](const SceneObject& o) { return o.tag == tag && (found = &o); });
    return Ref<SceneObject>(const_cast<SceneObject*>(found));
}

// ---- What was destroyed

void World::Bury() {
    for (const std::string& name : std::exchange(unloads, {}))
        for (size_t i = 1; i < scenes.size(); ++i)
            if (scenes[i]->name == name) {
                DestroyScene(*scenes[i]);
                if (activeScene == scenes[i].get()) activeScene = scenes[i == 1 && scenes.size() > 2 ? 2 : i - 1].get();
                scenes.erase(scenes.begin() + ptrdiff_t(i));
                break;
            }
    // Destroy hooks may destroy more.
    while (!dying.empty() || !dyingComponents.empty()) {
        for (size_t i = 0; i < dyingComponents.size(); ++i) {
            Component* c = dyingComponents[i];
            c->TearDown();
            std::erase(c->object->components, c);
            componentGraves.emplace_back(c);
        }
        dyingComponents.clear();
        for (SceneObject* o : std::exchange(dying, {}))
            if (!o->tornDown) o->Bury(); // the others went with their parents, or at once
    }
    if (graves.empty() && componentGraves.empty()) return;
    routines.Sweep(); // objects that a routine holds may belong to its host
    std::erase_if(fresh, [](Component* c) { return !c->IsPresent(); });
    auto freed = std::exchange(graves, {});
    auto freedComponents = std::exchange(componentGraves, {});
}

// ---- Hook lists

void World::HookList::Add(Component* c) {
    const Entry entry = Of(c);
    if (walking) {
        coming.push_back(entry);
        return;
    }
    if (entries.empty() || entries.back() < entry)
        entries.push_back(entry);
    else {
        const auto at = std::lower_bound(entries.begin(), entries.end(), entry);
        // It may come back to the place that it left in this frame.
        if (at != entries.end() && !(entry < *at))
            at->component = c;
        else
            entries.insert(at, entry);
    }
}

void World::HookList::Remove(Component* c) {
    std::erase_if(coming, [c](const Entry& e) { return e.component == c; });
    const Entry entry = Of(c);
    const auto at = std::lower_bound(entries.begin(), entries.end(), entry);
    if (at == entries.end() || at->component != c) return;
    at->component = nullptr;
    holes = true;
}

template <class F> void World::HookList::Walk(F&& call) {
    if (holes) {
        std::erase_if(entries, [](const Entry& e) { return !e.component; });
        holes = false;
    }
    walking = true;
    for (size_t i = 0, count = entries.size(); i < count;) {
        try {
            for (; i < count; ++i)
                if (Component* c = entries[i].component) call(*c);
        } catch (...) {
            LogCaught(entries[i].component ? entries[i].component->LogName()
                                           : "a component that ended in its own hook");
            ++i;
        }
    }
    walking = false;
    for (const Entry& entry : std::exchange(coming, {})) Add(entry.component);
}

} // namespace engine
