#pragma once
#include "core/scenes/camera_polygon_settings.h"
#include "location/passers/passers_data.h"
#include "location/waypoints/waypoint_system.h"
#include "persistence/bundles/references/asset_kinds.h"

// A location in other clothes for some days.
struct SceneVariant {
    static void Describe(ClassInfo<SceneVariant>& c);
    bool IsActive() const;
    std::string name;
    int64_t startTime = 0, endTime = 0; // local Unix seconds, both included
};

// What the camera and the characters of one location need to know of it.
struct SceneData {
    static void Describe(ClassInfo<SceneData>& c);
    // How much longer a way is than it looks, for walkers.
    float GetProjectionCoef(Vector3 a, Vector3 b) const;
    bool IsSceneVariantActive(std::string_view variant) const;
    // Takes the camera's area as the story has it now.
    void InitializeCameraConstrains();

    std::string sceneName;
    Vector3 cameraPlaneNormal{0, 0, 1};
    bool oldSystem = false;
    Vector3 characterPlaneNormal{0, 0, 1}, characterLookVector{0, 0, 1};
    bool drawGizmos = false; // while drawing a location: the polygon of this name
    std::string drawGizmosName;
    std::vector<Vector2> cameraPolygon, cameraPolygonOffsets;
    AssetBundleMaterial SpriteFlashMat;
    AssetBundleScenelet confettiPrefab;
    float maxOrthographicSizeSD = 5, maxOrthographicSizeHD = 5;
    Ref<ScriptableWaypointSystem> waypointSystem;
    Ref<Passers::PassersDataBase> passersData;
    bool useNewWPSystem = false;
    std::vector<SceneVariant> sceneVariants;
    Ref<CameraPolygonSettings> cameraPolygonSettings;
};

// All locations, and which one the player is in.
class SceneSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<SceneSettings>& c);
    SceneData* GetSceneData(std::string_view sceneName); // null when there is none
    void SetCurrentScene(std::string_view sceneName) { currentSceneData = GetSceneData(sceneName); }
    SceneData& CurrentSceneData(); // the garden's until a location was entered

    std::vector<SceneData> scenesData;

private:
    SceneData* currentSceneData = nullptr;
};

// Shows things of a location only while a variant of the garden is on.
class SceneVariantComponent : public Component {
public:
    static void Describe(ClassInfo<SceneVariantComponent>& c);
    void UpdateSceneVariant();

private:
    std::string sceneVariantName;
    std::vector<Ref<SceneObject>> scenelets;
};
