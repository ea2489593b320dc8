#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

namespace engine {
class Animator;
class Image;
class Sprite;
} // namespace engine
class IHiddenObject;
class IHiddenObjectView;

// Carries found things away: the HUD of whatever level runs.
class IHiddenObjectFlights {
public:
    virtual ~IHiddenObjectFlights() = default;
    virtual void SetHOView(const Shared<IHiddenObjectView>& view) = 0; // starts its flight
    static inline Ref<IHiddenObjectFlights> current;
};

// The copy of a found thing on the HUD.
class HiddenObjectViewItem : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectViewItem>& c);
    void ShowItemImage(const Ref<engine::Sprite>& sprite, Vector2 size);
    void ShowImageAdd(const Ref<engine::Sprite>& sprite, Vector2 size); // the glint on it
    void HideItemImage();
    void PlayInteractAnim(std::string_view state);
    void SetAnimTrigger(std::string_view trigger);

    std::string hoId;
    bool dontFlyToPanel = false;    // a tutorial holds it where it is
    Shared<IHiddenObjectView> view; // lives as long as its copies

private:
    Ref<engine::Image> itemImage, itemImageAdd;
    Ref<engine::Animator> animator;
};

// The way of a found thing: it vanishes from the room, hangs over its place for a second of real time, wherever the
// view goes meanwhile, and then flies to the tray. It hurries when the player touches on, and once all is found.
class IHiddenObjectView : public Watched, public std::enable_shared_from_this<IHiddenObjectView> {
public:
    void Init(Ref<SceneObject> flyTarget, Action<> onComplete);
    void SetHO(Shared<IHiddenObject> item) { hiddenObject = std::move(item); }
    const Shared<IHiddenObject>& GetHO() const { return hiddenObject; }
    void Execute(const SceneObject& copyTemplate, SceneObject& parent, Action<> callback);
    void Hurry();

protected:
    // The layer of each picture over which a copy hangs.
    virtual std::vector<int> Pictures() const = 0;
    virtual const char* FoundState() const = 0;
    virtual std::vector<Vector3> Way(Vector2 from, Vector2 to) const = 0;
    virtual float FlightSeconds() const = 0;

private:
    struct Copy {
        Ref<HiddenObjectViewItem> item;
        int layer;
    };
    void Follow();
    void HurryByTouch();
    void Fly();
    void Land(const Ref<HiddenObjectViewItem>& copy);

    Shared<IHiddenObject> hiddenObject;
    Ref<SceneObject> flyPosition;
    Event<> OnComplete;
    std::vector<Copy> copies;
    std::vector<engine::Tween> moves;
    Vector3 place;      // in the room
    double foundAt = 0; // by the real clock
    float speed = 1;
    size_t landed = 0;
};

// One copy, on an arc.
class DefaultInteractView : public IHiddenObjectView {
protected:
    std::vector<int> Pictures() const override { return {0}; }
    const char* FoundState() const override { return "ItemFound"; }
    std::vector<Vector3> Way(Vector2 from, Vector2 to) const override;
    float FlightSeconds() const override { return 1; }
};

// One for each picture, straight; the one where the thing was missing is an empty ring.
class DifferenceInteractView : public IHiddenObjectView {
protected:
    std::vector<int> Pictures() const override;
    const char* FoundState() const override { return "ItemDifference"; }
    std::vector<Vector3> Way(Vector2 from, Vector2 to) const override { return {from, to}; }
    float FlightSeconds() const override { return 0.5f; }
};
