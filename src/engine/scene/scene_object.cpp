/*
 * Keeps a tree of objects that own their children and components by plain pointers, and carries
 * changes of place, activity and lifetime down through it. World placements are worked out when
 * asked for, wherever PlacementChanged has left its mark. Activity is settled for a whole subtree
 * before the components' hooks run. An object ends in stages: Destroy switches it off and makes it
 * vanish, Bury tears it down and takes it out of the tree, and the destructor frees it. Cloner
 * builds copies outside every scene, which BringIn can then put into one.
 */
#include "engine/scene/scene_object.h"

#include "engine/base/log.h"
#include "engine/scene/copy_as.h"
#include "engine/scene/world.h"
#include "engine/text/pieces.h"

namespace engine {

Ref<SceneObject> SceneObject::Create(std::string name, SceneObject* parent) {
    return BringIn(CreateTemplate(std::move(name)), parent);
}

std::unique_ptr<SceneObject> SceneObject::CreateTemplate(std::string name) {
    std::unique_ptr<SceneObject> object(new SceneObject());
    object->name = std::move(name);
    return object;
}

SceneObject::~SceneObject() {
    if (!tornDown && World::Exists()) World::Get().Forget(*this);
    for (SceneObject* child : children) delete child;
    for (Component* component : components) delete component;
}

std::string SceneObject::Path() const { return parent ? parent->Path() + "/" + name : name; }

// ---- Its place among others

std::vector<SceneObject*>* SceneObject::Siblings() const {
    // Null for the top of a template, which has neither parent nor scene; callers check for that.
    return parent ? &parent->children : scene ? &scene->roots : nullptr;
}

void SceneObject::LeaveSiblings() {
    // Only the list changes: `parent` still points to the old parent, and the caller must set it
    // afterwards.
    if (auto* siblings = Siblings()) std::erase(*siblings, this);
    if (parent) parent->TellChildrenChanged();
}

void SceneObject::TellChildrenChanged() {
    if (!active) return;
    // Counts by index because a hook may add components, which would invalidate iterators.
    for (size_t i = 0; i < components.size(); ++i)
        if (components[i]->created) Guard(components[i], [&] { components[i]->OnChildrenChanged(); });
}

void SceneObject::PutIntoScene(Scene* newScene) {
    if (scene == newScene) return;
    scene = newScene;
    for (SceneObject* child : children) child->PutIntoScene(newScene);
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
    if (!IsPresent()) return; // a destroyed object goes with the parent that it has
    // An object at the top of a scene gets past this check when told to go to the top again, and
    // so moves to the end of the roots. A template's top doesn't.
    if (newParent == parent && (parent || !scene)) return;
    if (newParent == this || (newParent && newParent->IsBelow(this))) {
        Log::Error(Path() + ": can't be put below itself");
        return;
    }
    const Matrix before = WorldPlacement();
    LeaveSiblings();
    Scene* const home = newParent ? newParent->scene : scene;
    parent = newParent;
    PutIntoScene(home);
    if (auto* siblings = Siblings()) siblings->push_back(this);
    if (keep == Keep::World) {
        Matrix local = newParent ? newParent->WorldPlacement().Inverse() * before : before;
        // With right (-1, 0) and up (0, 1) the cross product is -1, so the object is mirrored:
        // right is turned to (1, 0), which gives an angle of 0, and the sign goes into scale.x
        // below.
        const bool isMirrored = Cross(local.right.XY(), local.up.XY()) < 0; // lengths and angles alone don't tell
        if (isMirrored) local.right = -local.right;
        // Marks the old placement as stale so that a placer is first asked under the new parent;
        // SetLocalPosition then tells it the distance from there.
        PlacementChanged();
        SetLocalPosition(local.origin);
        angles = local.Angles();
        scale = local.Scale();
        if (isMirrored) scale.x = -scale.x;
    }
    // Angles and scale were set without their setters, and SetLocalPosition may have cleared the
    // mark by asking the placer, so it is set again.
    PlacementChanged();
    if (newParent) newParent->TellChildrenChanged();
    UpdateActivity();
    for (size_t i = 0; i < components.size(); ++i)
        if (components[i]->created) Guard(components[i], [&] { components[i]->OnParentChanged(); });
}

size_t SceneObject::SiblingIndex() const {
    const auto* siblings = Siblings();
    return siblings ? size_t(std::find(siblings->begin(), siblings->end(), this) - siblings->begin()) : 0;
}

void SceneObject::SetSiblingIndex(size_t index) {
    auto* siblings = Siblings();
    if (!siblings) return;
    // The index counts without the object itself: moving A to 2 in A B C D first leaves B C D,
    // then gives B C A D. Larger values, such as SIZE_MAX, mean the last place.
    const size_t from = SiblingIndex(), to = std::min(index, siblings->size() - 1);
    if (from == to) return;
    siblings->erase(siblings->begin() + ptrdiff_t(from));
    siblings->insert(siblings->begin() + ptrdiff_t(to), this);
    if (parent) parent->TellChildrenChanged();
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
    for (const SceneObject* o = parent; o; o = o->parent)
        if (o == ancestor) return true;
    return false;
}

SceneObject& SceneObject::Root() {
    SceneObject* root = this;
    while (root->parent) root = root->parent;
    return *root;
}

void SceneObject::KeepAcrossScenes() {
    SceneObject& root = Root();
    Scene* kept = World::Get().scenes.front().get();
    if (!root.scene || root.scene == kept) return;
    std::erase(root.scene->roots, &root);
    root.PutIntoScene(kept);
    kept->roots.push_back(&root);
}

// ---- Activity

void SceneObject::SetActive(bool value) {
    if (activeSelf == value) return;
    activeSelf = value;
    UpdateActivity();
    if (parent) parent->TellChildrenChanged();
}

void SceneObject::UpdateActivity() {
    // A top object without a scene can't become active, which keeps a template's hooks from
    // running.
    const bool should = activeSelf && IsPresent() && (parent ? parent->active : scene && !scene->closed);
    if (should == active) return;
    // Hooks may change the tree, so those concerned are listed first; their memory stays until the end of the frame.
    static std::vector<Component*> lastList; // spares animations that show and hide things an allocation each time
    // Taking the list out leaves an empty one behind, so a hook that comes back here fills its own
    // and not the one being walked.
    std::vector<Component*> concerned = std::exchange(lastList, {});
    concerned.clear();
    if (should) {
        Activate(concerned);
        // The Awake calls are finished before the second loop begins. An earlier hook may have
        // switched an object off again, hence the check.
        for (Component* c : concerned)
            if (c->object->active) c->Awake();
        for (Component* c : concerned) c->UpdateActivity();
    } else {
        Deactivate(concerned);
        for (Component* c : concerned) {
            c->UpdateActivity();
            // A hook may have switched the object on again; then its routines go on.
            if (!c->object->active) c->StopRoutines();
        }
    }
    lastList = std::move(concerned);
}

void SceneObject::Activate(std::vector<Component*>& awoken) {
    active = true;
    awoken.insert(awoken.end(), components.begin(), components.end());
    for (SceneObject* child : children)
        if (child->activeSelf && child->IsPresent()) child->Activate(awoken);
}

void SceneObject::Deactivate(std::vector<Component*>& asleep) {
    active = false;
    asleep.insert(asleep.end(), components.begin(), components.end());
    for (SceneObject* child : children)
        if (child->active) child->Deactivate(asleep);
}

// ---- Placement

void SceneObject::PlacementChanged() {
    if (placementStale) return; // then all objects below know it already
    placementStale = true;
    for (SceneObject* child : children) child->PlacementChanged();
}

const Matrix& SceneObject::WorldPlacement() const {
    if (placementStale) {
        // Asking the parent first clears the marks from the top down, so nothing below a stale
        // object is fresh. PlacementChanged counts on this when it stops early.
        const Matrix* above = parent ? &parent->WorldPlacement() : nullptr;
        if (placer) placer->OnPlacing(position);
        const Matrix local = Matrix::Of(position, angles, scale);
        world = above ? *above * local : local;
        placementStale = false;
        ++placementVersion;
    }
    return world;
}

void SceneObject::SetLocalPosition(Vector3 p) {
    // Read through LocalPosition() so that a placer's pending decision is in it. The placer is
    // then told the difference: (3, 0, 0) for a move from x = 1 to x = 4.
    const Vector3 before = LocalPosition();
    if (before == p) return;
    if (placer) placer->OnMoved(p - before);
    position = p;
    PlacementChanged();
}

void SceneObject::SetLocalAngles(Vector3 a) {
    if (angles == a) return;
    angles = a;
    PlacementChanged();
}

void SceneObject::SetLocalScale(Vector3 s) {
    if (scale == s) return;
    scale = s;
    PlacementChanged();
}

void SceneObject::SetPosition(Vector3 p) { SetLocalPosition(parent ? parent->WorldPlacement().Inverse().Point(p) : p); }

void SceneObject::SetAngles(Vector3 a) {
    if (!parent) return SetLocalAngles(a);
    // Only the turns are compared, without scale and place: with the parent turned by 30 degrees
    // about z, a wanted 90 becomes a local 60.
    const Matrix turned = Matrix::Of({}, a, {1, 1, 1});
    const Matrix around = Matrix::Of({}, parent->Angles(), {1, 1, 1});
    SetLocalAngles((around.Inverse() * turned).Angles());
}

// ---- Components

void SceneObject::Adopt(Component& component) {
    component.object = this;
    components.push_back(&component);
    // The component's class must be set before Adopt is called. If several components have the
    // Placing hook, the one adopted last decides.
    if (component.itsClass->hooks & Component::Placing) {
        placer = &component;
        PlacementChanged();
    }
}

void SceneObject::AddNeeded(const Class& itsClass) {
    // The needs of base classes come first. An added component brings its own needs through
    // AddComponent, and a need that a present component already meets adds nothing.
    for (const Class::BaseLink& link : itsClass.Bases()) AddNeeded(*link.base);
    for (const Class::Need& need : itsClass.needs)
        if (std::none_of(components.begin(), components.end(),
                         [&](Component* c) { return c->IsPresent() && c->itsClass->IsA(need.wanted()); }))
            AddComponent(need.added());
}

Component* SceneObject::AddComponent(const Class& itsClass) {
    AddNeeded(itsClass);
    Watched* made = itsClass.CreateWatched();
    Component* component = dynamic_cast<Component*>(made);
    if (!component) {
        delete made;
        Log::Error(Path() + ": no component can be made of the class " + itsClass.Name());
        return nullptr;
    }
    component->itsClass = &itsClass;
    component->age = ++World::lastAge;
    Adopt(*component);
    if (active) {
        component->Awake();
        component->UpdateActivity();
    }
    return component;
}

// ---- Others

bool SceneObject::Visit(bool alsoInactive, const std::function<bool(const SceneObject&)>& visit) const {
    if (!IsPresent() || (!alsoInactive && !active)) return false;
    if (visit(*this)) return true;
    for (const SceneObject* child : children)
        if (child->Visit(alsoInactive, visit)) return true;
    return false;
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const SceneObject* at = this;
    while (at && !path.empty()) {
        const std::string_view step = TakeUntil(path, '/');
        if (step == "..") {
            at = at->parent;
        } else if (step != ".") {
            // Takes the first present child of that name and doesn't come back to try another:
            // with two children `a`, "a/b" looks only in the first.
            const auto next = std::find_if(at->children.begin(), at->children.end(), [&](const SceneObject* child) {
                return child->IsPresent() && child->name == step;
            });
            at = next == at->children.end() ? nullptr : *next;
        }
    }
    return Ref<SceneObject>(const_cast<SceneObject*>(at));
}

Ref<SceneObject> SceneObject::FindBelow(std::string_view itsName) const {
    const SceneObject* found = nullptr;
    for (const SceneObject* child : children)
        if (child->Visit(true, [&](const SceneObject& o) { return o.name == itsName && (found = &o); })) break;
    return Ref<SceneObject>(const_cast<SceneObject*>(found));
}

// ---- The end

void SceneObject::Vanish() {
    for (Component* c : components) c->Vanish();
    for (SceneObject* child : children) child->Vanish();
    Watched::Vanish();
}

void SceneObject::Destroy() {
    if (!IsPresent()) return;
    // Switched off while still present, so the disable hooks can use the object; only then does
    // Vanish make it read as none.
    activeSelf = false;
    UpdateActivity();
    if (!IsPresent()) return; // one of its hooks has destroyed it already
    Vanish();
    World::Get().dying.push_back(this);
}

void SceneObject::DestroyLater(double gameSeconds) {
    World::Get().CallLater(gameSeconds, Action<>(this, [this] { Destroy(); }));
}

void SceneObject::DestroyNow() {
    Destroy();
    // Destroy does nothing for an object destroyed earlier in the frame, yet that one is still
    // buried here, unless it's torn down already.
    if (tornDown) return;
    Bury();
}

void SceneObject::Bury() {
    // The hooks run while parent and scene are still set. LeaveSiblings needs `parent` too, so it
    // is cleared only afterwards.
    TearDown();
    LeaveSiblings();
    parent = nullptr;
    PutIntoScene(nullptr);
    World::Get().graves.emplace_back(this);
}

void SceneObject::TearDown() {
    if (tornDown) return;
    // Set before the hooks run, so that one of them coming back here doesn't repeat them; the
    // destructor reads it too.
    tornDown = true;
    for (size_t i = 0; i < components.size(); ++i) components[i]->TearDown();
    for (size_t i = 0; i < children.size(); ++i) children[i]->TearDown();
}

// ---- Copies

class Cloner {
public:
    std::unique_ptr<SceneObject> Copy(const SceneObject& original, const Class* more = nullptr) {
        std::unique_ptr<SceneObject> copy = CopyTree(original, more);
        // A second pass, because a part may refer to another that is copied later; now `pairs` is
        // complete.
        for (const auto& [from, to] : pairs)
            if (auto* component = dynamic_cast<Component*>(to)) PointInside(*component);
        return copy;
    }
    Watched* CopyOf(const Watched* original) const {
        const auto at = pairs.find(original);
        return at == pairs.end() ? nullptr : at->second;
    }

private:
    std::unique_ptr<SceneObject> CopyTree(const SceneObject& original, const Class* more = nullptr) {
        std::unique_ptr<SceneObject> copy = SceneObject::CreateTemplate(original.name);
        copy->tag = original.tag;
        copy->layer = original.layer;
        copy->activeSelf = original.activeSelf;
        // Not the bare field: a placer may have yet to decide it.
        copy->position = original.LocalPosition();
        copy->angles = original.angles;
        copy->scale = original.scale;
        pairs[&original] = copy.get();
        for (Component* c : original.components) {
            if (!c->IsPresent()) continue;
            // `more` takes the place of a class that it is or derives from, and just on the top
            // object, since it isn't passed on to the children. Fields are copied by the
            // original's class, so those that `more` adds aren't filled from it.
            const Class* itsClass = more && more->IsA(*c->itsClass) ? more : c->itsClass;
            auto* twin = dynamic_cast<Component*>(itsClass->CreateWatched());
            if (!twin) continue;
            twin->itsClass = itsClass;
            twin->age = ++World::lastAge;
            copy->Adopt(*twin);
            pairs[c] = twin;
        }
        for (const SceneObject* child : original.children) {
            if (!child->IsPresent()) continue;
            SceneObject* twin = CopyTree(*child).release();
            twin->parent = copy.get();
            // With the mark cleared, PlacementChanged goes through the subtree instead of
            // returning at once; a placement worked out without the parent no longer holds.
            twin->placementStale = false;
            twin->PlacementChanged();
            copy->children.push_back(twin);
        }
        // After the children, since a field's setter may look at them.
        for (Component* c : original.components)
            if (auto* twin = static_cast<Component*>(CopyOf(c)))
                CopyFields(ConvertToBase(dynamic_cast<void*>(twin), *twin->itsClass, *c->itsClass),
                           dynamic_cast<const void*>(c), *c->itsClass);
        return copy;
    }

    void PointInside(Component& copy) const {
        copy.itsClass->ForEachField(dynamic_cast<void*>(&copy), [&](const Field& field, void* part) {
            if (field.type->kind < Kind::Record) return;
            FieldValue value(field, part);
            bool changed = false;
            ForEachRef(*field.type, value.Data(), [&](const Type& type, void* ref) {
                // A reference to something outside the copied tree has no pair and stays as it is.
                if (Watched* twin = CopyOf(type.target(ref))) changed = type.point(ref, twin);
            });
            if (changed) value.Store();
        });
    }

    std::unordered_map<const Watched*, Watched*> pairs;
};

Ref<SceneObject> BringIn(std::unique_ptr<SceneObject> content, SceneObject* parent) {
    SceneObject* object = content.release();
    Scene* scene = parent ? parent->scene : &World::Get().ActiveScene();
    object->parent = parent;
    object->placementStale = false;
    object->PlacementChanged();
    object->PutIntoScene(scene);
    if (auto* siblings = object->Siblings()) siblings->push_back(object);
    if (parent) parent->TellChildrenChanged();
    object->UpdateActivity();
    return object;
}

Ref<SceneObject> Clone(const SceneObject& original, SceneObject* parent, Keep keep) {
    std::unique_ptr<SceneObject> copy = Cloner().Copy(original);
    if (keep == Keep::Local) return BringIn(std::move(copy), parent);
    // An original at x = 5 in the world gets local x = 2 below an unturned, unscaled parent at x =
    // 3. It is set before BringIn, so the hooks already see it.
    const Matrix at =
        parent ? parent->WorldPlacement().Inverse() * original.WorldPlacement() : original.WorldPlacement();
    copy->SetLocalPosition(at.origin);
    copy->SetLocalAngles(at.Angles());
    copy->SetLocalScale(at.Scale());
    const Ref<SceneObject> there = BringIn(std::move(copy), parent);
    if (there && there->Placer()) there->SetLocalPosition(at.origin); // a rectangle's place is told from its new parent
    return there;
}

std::unique_ptr<SceneObject> CopyTemplate(const SceneObject& original) { return Cloner().Copy(original); }
std::unique_ptr<SceneObject> CopyTemplateAs(const SceneObject& original, const Class* more) {
    return Cloner().Copy(original, more);
}

Component* CloneComponent(const Component& original, SceneObject* parent, Keep keep) {
    const auto components = original.Object().Components();
    const size_t index = size_t(std::find(components.begin(), components.end(), &original) - components.begin());
    // Copies leave out destroyed components, so the index shrinks by those before the original: in
    // A, gone, B the component B has index 2 and is found at 2 - 1 = 1 in the copy.
    const size_t before = size_t(std::count_if(components.begin(), components.begin() + ptrdiff_t(index),
                                               [](const Component* c) { return !c->IsPresent(); }));
    const Ref<SceneObject> copy = Clone(original.Object(), parent, keep);
    return copy ? copy->Components()[index - before] : nullptr;
}

template const Class& ClassOf<SceneObject>();

} // namespace engine
