#include "location/camera/camera_moves.h"

#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "location/camera/camera_controller.h"

bool ICameraMovement::IsMoving(const CameraController& camera) const { return !camera.IsTargetPositionAchieved(); }

Vector2 LerpCameraMovement::Move(Vector2 current, Vector2 target) {
    return engine::Lerp(current, target, std::min(rate * Clock::Delta(), 1.f));
}

float LerpCameraZoom::Zoom(float current, float target) {
    return engine::Lerp(current, target, std::min(rate * Clock::Delta(), 1.f));
}

bool QuestCameraMovement::IsMoving(const CameraController& camera) const {
    return camera.IsZooming() || AnimCurveCameraMovement::IsMoving(camera);
}

std::optional<Vector2> QuestCameraMovement::ShouldUpdateTargetPosition(const CameraController& camera) const {
    return camera.IsZooming() ? std::optional(end) : std::nullopt;
}

// ---- The allowed area

void PolygonCameraConstraints::Init(CameraController& c) {
    camera = &c;
    if (const auto settings = ResourceManager::GetSceneSettings()) {
        SceneData& scene = settings->CurrentSceneData();
        scene.InitializeCameraConstrains();
        polygon = scene.cameraPolygon;
        offsets = scene.cameraPolygonOffsets;
    }
    Update();
}

void PolygonCameraConstraints::Update() {
    const float size = camera->MainCamera()->size;
    aspect = camera->MainCamera()->Aspect();
    allowed.resize(polygon.size());
    for (size_t i = 0; i < polygon.size(); ++i)
        allowed[i] = polygon[i] + (i < offsets.size() ? offsets[i] * Vector2{size * aspect, size} : Vector2());
}

namespace {

bool IsInside(const std::vector<Vector2>& corners, Vector2 p) {
    bool inside = false;
    Vector2 a = corners.back();
    for (const Vector2 b : corners) {
        if ((a.y > p.y) != (b.y > p.y) && p.x - b.x < (a.x - b.x) * (p.y - b.y) / (a.y - b.y)) inside = !inside;
        a = b;
    }
    return inside;
}

Vector2 NearestOnEdge(Vector2 a, Vector2 b, Vector2 p) {
    const Vector2 edge = b - a, way = p - a;
    const float length = edge.x * edge.x + edge.y * edge.y;
    return length > 0 ? a + edge * std::clamp((way.x * edge.x + way.y * edge.y) / length, 0.f, 1.f) : a;
}

} // namespace

Vector2 PolygonCameraConstraints::ClampTargetPosition(Vector2 p) const {
    return Clamp(p, camera->Drag() ? camera->maxToleranceForCameraMovement : 0);
}

Vector2 PolygonCameraConstraints::Clamp(Vector2 p, float beyond) const {
    if (allowed.empty() || IsInside(allowed, p)) return p;
    Vector2 nearest;
    float distance = std::numeric_limits<float>::max();
    for (size_t i = 0; i < allowed.size(); ++i) {
        const Vector2 point = NearestOnEdge(allowed[i], allowed[(i + 1) % allowed.size()], p);
        if (const float way = (p - point).Length(); way < distance) nearest = point, distance = way;
    }
    return distance > 0 ? engine::Lerp(nearest, p, std::min(beyond / distance, 1.f)) : nearest;
}
