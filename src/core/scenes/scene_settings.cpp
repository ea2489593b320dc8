/*
 * Answers what the camera, the walkers and the decorations need to know about a location, from
 * lists kept in a settings asset. SceneSettings finds a SceneData by name and remembers one as
 * current; SceneData in turn searches its own variants and takes over a camera polygon. Names are
 * compared one by one and the first match wins; an unknown one gives null or false.
 */
#include "core/scenes/scene_settings.h"

#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "data/time/date_time_utils.h"

void SceneVariant::Describe(ClassInfo<SceneVariant>& c) { FIELDS(c, name, startTime, endTime); }

bool SceneVariant::IsActive() const {
    const int64_t now = DateTimeUtils::GetCurrentTimeLocal();
    return startTime <= now && now <= endTime;
}

void SceneData::Describe(ClassInfo<SceneData>& c) {
    FIELDS(c, sceneName, cameraPlaneNormal, oldSystem, characterPlaneNormal, characterLookVector, drawGizmos,
           drawGizmosName, cameraPolygon, cameraPolygonOffsets, SpriteFlashMat, confettiPrefab, maxOrthographicSizeSD,
           maxOrthographicSizeHD, waypointSystem, passersData, useNewWPSystem, sceneVariants, cameraPolygonSettings);
}

// Takes away the part of the way that runs along the camera's normal and compares the full length
// with the rest. With normal (0, 0, 1), a way of (3, 0, 4) is 5 long but looks 3 long, which gives
// about 1.67. Dividing by the squared normal lets it have any length but zero. A way straight
// along the normal, or none at all, gives 1.
float SceneData::GetProjectionCoef(Vector3 a, Vector3 b) const {
    if (oldSystem) return 1;
    const Vector3 way = b - a, n = cameraPlaneNormal;
    const float depth = (way.x * n.x + way.y * n.y + way.z * n.z) / (n.x * n.x + n.y * n.y + n.z * n.z);
    const float seen = (way - n * depth).Length();
    return seen > 0 ? way.Length() / seen : 1;
}

bool SceneData::IsSceneVariantActive(std::string_view variant) const {
    for (const SceneVariant& one : sceneVariants)
        if (one.name == variant) return one.IsActive();
    return false;
}

// Without settings or a fitting polygon, the area set before stays as it is.
void SceneData::InitializeCameraConstrains() {
    if (!cameraPolygonSettings) return;
    const CameraPolygon* polygon =
        drawGizmos ? cameraPolygonSettings->GetByName(drawGizmosName) : cameraPolygonSettings->GetAvailable();
    if (!polygon) return;
    if (!drawGizmos) DebugLog("Initialize camera constrains for: " + polygon->locationName);
    cameraPolygon = polygon->cameraPolygon;
    cameraPolygonOffsets = polygon->cameraPolygonOffsets;
}

void SceneSettings::Describe(ClassInfo<SceneSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, scenesData);
}

SceneData* SceneSettings::GetSceneData(std::string_view sceneName) {
    for (SceneData& data : scenesData)
        if (data.sceneName == sceneName) return &data;
    return nullptr;
}

SceneData& SceneSettings::CurrentSceneData() {
    // Also reached after SetCurrentScene with an unknown name, which leaves null. The pointer
    // leads into scenesData, so that list must not grow or shrink while it is held.
    if (!currentSceneData) SetCurrentScene(GameConstants::GARDEN_SCENE);
    if (!currentSceneData) engine::ThrowNone("the settings of GardenScene");
    return *currentSceneData;
}

void SceneVariantComponent::Describe(ClassInfo<SceneVariantComponent>& c) {
    c.Base<Component>();
    FIELDS(c, sceneVariantName, scenelets);
    METHODS(c, UpdateSceneVariant);
}

void SceneVariantComponent::UpdateSceneVariant() {
    const auto settings = ResourceManager::GetSceneSettings();
    const SceneData* garden = settings ? settings->GetSceneData(GameConstants::GARDEN_SCENE) : nullptr;
    // Asks the garden's variants, whatever scene the player is in; without settings, all scenelets
    // are hidden.
    for (const Ref<SceneObject>& scenelet : scenelets)
        if (scenelet) scenelet->SetActive(garden && garden->IsSceneVariantActive(sceneVariantName));
}
