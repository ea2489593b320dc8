#pragma once
#include "location/camera/camera_controller.h"
#include "prelude.h"

class CharactersController;
class LocationController;
struct SceneSaveData;

namespace SceneBuilder {

// Stands in every scene that shows a location, and turns the scene and the save into a living place.
class ISceneFacade {
public:
    virtual ~ISceneFacade() = default;
    virtual bool Enter() = 0;                          // false: there is nothing to build now
    virtual void BuildLocation(Action<> callback) = 0; // buildings and pictures; calls back when they are there
    virtual void BuildScene() = 0;                     // everybody who lives among them, and the HUD
    virtual void Dispose() = 0;                        // before the scene is left
};

// Of the ordinary locations. While a hidden-object level is open above it, it stays as it is.
class SceneFacade : public Component, public ISceneFacade {
public:
    static void Describe(ClassInfo<SceneFacade>& c) {
        c.Base<Component>();
        FIELDS(c, cameraController);
    }
    bool Enter() override;
    void BuildLocation(Action<> callback) override;
    void BuildScene() override;
    void Dispose() override;

private:
    void ScheduleHideLoadingScreen();

    Ref<CameraController> cameraController;
    Shared<SceneSaveData> sceneSave;
    Ref<LocationController> builtBy; // whoever follows it has to begin anew
    Shared<CharactersController> characters;
};

// Of the small place that the buddy event has for itself.
class BuddySceneFacade : public Component, public ISceneFacade {
public:
    static void Describe(ClassInfo<BuddySceneFacade>& c);
    bool Enter() override;
    void BuildLocation(Action<> callback) override { callback(); }
    void BuildScene() override;
    void Dispose() override;
    void OnFrame() override;

private:
    void FitCamera();
    void ShowAll(bool immediately);
    void SetupCamera();
    void SpawnBuddyCharacter();

    Ref<CameraController> cameraController;
    std::string buddySpawnCutSceneName, buddyCharacterName;
    Vector2 cameraPosition;
    float cameraZoomValue = 1;
    float seenAcross = 0;                // at that zoom, at least
    float lowestSeen = 0;                // a high screen sees more of the sky instead
    std::vector<Vector3> buddyPositions; // by how often the player won in a row
    Ref<engine::Sprite> land;
    float usualSize = 0, aspect = 0;
    bool isScenePlaying = false;
};

} // namespace SceneBuilder
