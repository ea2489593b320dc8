#pragma once
#include "hidden_object/data/scene_config.h"
#include "hidden_object/room/hidden_object.h"

namespace engine {
class Collider3D;
}
class HiddenObjectMBAR;

// The second camera sees a room of solid things. Nobody has finished that mode: a level of it can't be played (see
// ar_level.h), but its things can be set up and tapped.

class HiddenObjectAR : public IHiddenObject {
public:
    HiddenObjectAR(Ref<SceneObject> scenelet, std::string name, std::string localizedName);

    const Ref<SceneObject>& GetScenelet() const override { return scenelet; }
    Ref<HiddenObjectMB> GetMB() const override;
    Ref<engine::Sprite> GetItemSprite() const override;
    Rect Bounds() const override;
    int GetLayer() const override { return 0; }
    std::string GetItemPanelName() const; // "old_red_lamp" -> "Old red lamp"

    void AddCollider() override; // remembers the one that it has
    void RemoveCollider() override;
    void EnableInteract() override {}
    void DisableInteract() override {}

    // Shines where it lies, and is gone.
    void Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool isLastItem) override;
    void BoosterInteract(Vector3 position, Action<> onComplete) override;
    void ChangeTargetPosition(Vector3 position) override;
    void RadarHint() override;
    void TutorialHint() override {}
    void Hint() override {}

private:
    static constexpr const char *DISAPPEAR_KEY = "ItemDisappear", *FOUND_KEY = "ItemFound";
    void Disappear();
    void Remove();
    void SetPaused(bool paused);

    Ref<SceneObject> scenelet;
    Ref<engine::Animator> animator;
    Ref<engine::Collider3D> collider;
    Action<> OnDisappear;
    engine::Tween flight, wait;
    EventListener timers;
};

class HiddenObjectMBAR : public HiddenObjectMB {
public:
    static void Describe(ClassInfo<HiddenObjectMBAR>& c);
    const Ref<engine::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(const Ref<engine::Sprite>& sprite);

    // What one sees of it, which has a layout of its own in the bundle "oldergame".
    void LoadSubElements();
    void UnLoadSubElements();
    bool IsSubSurfacesLoaded() const { return areSubSurfacesLoaded; }
    Vector3 SubElementPosition;

private:
    Ref<engine::Sprite> _sprite;
    Ref<SceneObject> _root, viewInstance;
    bool areSubSurfacesLoaded = false;
};

// A place with slots for things.
class HiddenObjectMaskMBAR : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectMaskMBAR>& c);
    const std::string& Id() const { return _id; }
    const std::vector<Ref<SceneObject>>& Slots() const { return _slots; }
    std::vector<Vector3> SlotsPositions() const;

private:
    std::string _id;
    std::vector<Ref<SceneObject>> _slots;
};
