#pragma once
#include "data/events/event_listener.h"
#include "engine/draw/camera.h"
#include "engine/physics/physics.h"
#include "hidden_object/classic/second_camera/ar_item.h"

// Puts things before the second camera. They have no places of their own: all begin at the origin, until somebody sets
// them apart.
class HiddenObjectFactoryAR {
public:
    explicit HiddenObjectFactoryAR(const SceneObject& itemPrefab) : itemPrefab(itemPrefab) {}
    Ref<HiddenObjectMBAR> CreateObject(const HOItemConfigNoSprite& config, SceneObject& container);

    // Those that collide go to the first place of their lists. With `save`, or once none collides, all do.
    void CorrectPositions(const std::vector<HOItemConfigNoSprite>& allItems, bool save);
    int CollisionsCount() const { return int(collisionObjects.size()); }
    std::vector<Ref<HiddenObjectMBAR>> collisionObjects;

private:
    static void ApplyPosition(HiddenObjectMBAR& item, const PositionConfigNoSprite& position);
    const SceneObject& itemPrefab;
    std::vector<std::pair<Ref<HiddenObjectMBAR>, PositionConfigNoSprite>> previewPosition;
};

// Chooses what lies there: first the task, then as much else as fits.
class HiddenObjectCreatorAR {
public:
    using Items = OrderedMap<std::string, Shared<IHiddenObject>>; // by their ids
    HiddenObjectCreatorAR(int taskCount, int sceneItemsCount)
        : taskCount(taskCount), sceneItemsCount(sceneItemsCount) {}
    void CreateHiddenObjects(std::vector<HOItemConfigNoSprite> availableItems, SceneObject& container,
                             const SceneObject& itemPrefab, const std::vector<std::string>& startItems = {});
    const Items& GetTaskItems() const { return task; }
    const std::vector<std::string>& LastItems() const { return lastItems; } // the task's names
    std::vector<Ref<HiddenObjectMBAR>> TotalItems;

private:
    static HOItemConfigNoSprite Draw(std::vector<HOItemConfigNoSprite>& from);
    int taskCount, sceneItemsCount;
    Items task;
    std::vector<std::string> lastItems;
};

// Turns taps into clicks on what the second camera sees.
class HiddenObjectRaycasterAR : public Watched {
public:
    static constexpr const char *Nothing = "-1", *Ignored = "-10";
    explicit HiddenObjectRaycasterAR(Ref<engine::Camera> arCamera) : arCamera(std::move(arCamera)) {}
    Event<Vector3, std::string> OnSceneClickEvent; // where on the screen, and a thing's id or Nothing
    void OnClick(Vector2 screen);
    std::string Raycast(Vector2 screen) const;

private:
    Ref<engine::Camera> arCamera;
};

namespace RaycastUtils {
using Fits = std::function<bool(const engine::RayHit&)>;
bool IsRaycast(const engine::Ray& ray, const Fits& fits); // whether the nearest hit does
void Raycast(const engine::Ray& ray, const Fits& visit);  // the nearest one, if there is one
void RaycastAll(const engine::Ray& ray, const Fits& visit);
Vector3 RaycastPoint(const engine::Ray& ray, const Fits& fits); // of the nearest hit if it fits, or zero
} // namespace RaycastUtils
