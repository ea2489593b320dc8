#pragma once
#include "data/events/event_listener.h"
#include "engine/animation/tween.h"

namespace engine {
class Animator;
class BoxCollider2D;
class Sprite;
class SpriteRenderer;
} // namespace engine
class HiddenObjectMB;

struct HiddenObjectData {
    std::string id; // also the name of its scene object
    std::string name;
    std::string localizedName; // the key of its word
};

// One thing in the room. It can only be tapped while it has a collider, which it gets when the HUD names it.
class IHiddenObject : public Watched {
public:
    const std::string& ID() const { return data.id; }
    const std::string& HOName() const { return data.name; }
    std::string HOLocalizeName() const;
    const HiddenObjectData& GetData() const { return data; }

    virtual const Ref<SceneObject>& GetScenelet() const = 0;
    virtual Ref<HiddenObjectMB> GetMB() const = 0;
    virtual Ref<engine::Sprite> GetItemSprite() const = 0;
    virtual Rect Bounds() const = 0; // of its picture, in the world
    virtual int GetLayer() const = 0;

    virtual void AddCollider() = 0;
    virtual void RemoveCollider() = 0;
    virtual void EnableInteract() = 0;
    virtual void DisableInteract() = 0;

    // It was found: it leaves the room, and a copy flies to the target on the HUD. `onComplete` comes once, on landing.
    virtual void Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool isLastItem) = 0;
    // It flies to that place of the world itself, and is destroyed there.
    virtual void BoosterInteract(Vector3 position, Action<> onComplete) = 0;
    virtual void ChangeTargetPosition(Vector3 position) = 0;

    virtual void RadarHint() = 0;    // it comes to the front and shines for a moment
    virtual void TutorialHint() = 0; // it shines until it is found
    virtual void Hint() = 0;         // rings spread from it

protected:
    HiddenObjectData data;
};

// Its scene object is a copy of Prefabs/ItemAnim.
class HiddenObject : public IHiddenObject, public std::enable_shared_from_this<HiddenObject> {
public:
    static constexpr int SORTING_ORDER_MAX = 502;
    static constexpr Vector2 MinColliderSize{1.25f, 1.25f};

    HiddenObject(Ref<SceneObject> scenelet, std::string name, std::string localizedName);

    const Ref<SceneObject>& GetScenelet() const override { return scenelet; }
    Ref<HiddenObjectMB> GetMB() const override;
    Ref<engine::Sprite> GetItemSprite() const override;
    Rect Bounds() const override;
    int GetLayer() const override;

    void AddCollider() override;
    void RemoveCollider() override;
    void EnableInteract() override;
    void DisableInteract() override;

    void Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool isLastItem) override;
    void BoosterInteract(Vector3 position, Action<> onComplete) override;
    void ChangeTargetPosition(Vector3 position) override;

    void RadarHint() override;
    void TutorialHint() override;
    void Hint() override;

protected:
    virtual float AnimationDelay() const { return 1; }

private:
    void SetSortOrder(bool raised);
    void SetPaused(bool paused);

    Ref<SceneObject> scenelet;
    Ref<engine::SpriteRenderer> icon, iconAdd;
    Ref<engine::Animator> animator;
    Ref<engine::BoxCollider2D> imageCollider;
    int order; // where it lies in the room
    engine::Tween lowering, flight;
    EventListener timers;
};

// It lies in only one of the two pictures; its find shows in both.
class DifferenceHiddenObject : public HiddenObject {
public:
    using HiddenObject::HiddenObject;
    void Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool isLastItem) override;

protected:
    float AnimationDelay() const override { return 1.1f; }
};

// Ties a thing to its scene object.
class HiddenObjectMB : public Component {
public:
    static constexpr const char* TAG = "HO"; // of its picture

    template <class T> void Init(std::string name, std::string localizedName) {
        hiddenObject = MakeShared<T>(&Object(), std::move(name), std::move(localizedName));
    }
    const Shared<IHiddenObject>& GetHiddenObject() const { return hiddenObject; }
    const std::string& Id() const { return hiddenObject->ID(); }

private:
    Shared<IHiddenObject> hiddenObject;
};

// Counts the things that boosters have destroyed.
namespace HiddenObjectCounter {
inline Action<> DestroyHOAction;
inline int DestroyedHOCount = 0;
void DestroyHO();
void Reset();
inline bool IsLastItem(int itemCount) { return itemCount == DestroyedHOCount + 1; }
} // namespace HiddenObjectCounter
