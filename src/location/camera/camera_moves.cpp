/*
 * Gives the steps and the limits that the camera controller works with. The controller asks a
 * movement whether it is still under way, whether it wants another target, and then for the next
 * position; a zoom gives the next size. The constraints hold the area where the middle of the view
 * may be. It depends on the view's size and shape, so Update has to run after these change and
 * before the next clamp.
 */
#include "location/camera/camera_moves.h"

#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/base/polygon.h"
#include "location/camera/camera_controller.h"

bool ICameraMovement::IsMoving(const CameraController& camera) const { return !camera.IsTargetPositionAchieved(); }

Vector2 LerpCameraMovement::Move(Vector2 current, Vector2 target) {
    // Capped at 1 so that a long frame can't overshoot: rate 15 gives 0.3 of the way in 0.02
    // seconds, but would give 1.5 in 0.1.
    return engine::Lerp(current, target, std::min(rate * Clock::Delta(), 1.f));
}

float LerpCameraZoom::Zoom(float current, float target) {
    return engine::Lerp(current, target, std::min(rate * Clock::Delta(), 1.f));
}

bool QuestCameraMovement::IsMoving(const CameraController& camera) const {
    // The controller asks for a new target only while the movement is under way, so this one stays
    // so as long as the size changes.
    return camera.IsZooming() || AnimCurveCameraMovement::IsMoving(camera);
}

std::optional<Vector2> QuestCameraMovement::ShouldUpdateTargetPosition(const CameraController& camera) const {
    return camera.IsZooming() ? std::optional(end) : std::nullopt;
}

// ---- The allowed area

void PolygonCameraConstraints::Init(CameraController& c) {
    camera = &c;
    // Without settings the polygon stays as it was; an empty one limits nothing.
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
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vector2 offset = i < offsets.size() ? offsets[i] : Vector2();
        // With size 3 and aspect 2, a corner at (0, 0) with offset (1, 1) gives (6, 3). Only
        // corners with an upward offset sink by below.
        allowed[i] = polygon[i] + offset * Vector2{size * aspect, size} - Vector2{0, offset.y > 0 ? below : 0};
    }
}

void PolygonCameraConstraints::SetBelow(float distance) {
    below = distance;
    Update();
}

float PolygonCameraConstraints::LargestSize() const {
    if (polygon.empty() || offsets.empty()) return std::numeric_limits<float>::max();
    const auto [left, right] = std::ranges::minmax(polygon, {}, &Vector2::x);
    const auto [low, high] = std::ranges::minmax(polygon, {}, &Vector2::y);
    // A polygon 20 wide and 12 high at aspect 2 gives min(10, 12) / 2 = 5, a view of 20 by 10.
    return std::min((right.x - left.x) / camera->MainCamera()->Aspect(), high.y - low.y) / 2;
}

Vector2 PolygonCameraConstraints::ClampTargetPosition(Vector2 p) const {
    return Clamp(p, camera->Drag() ? camera->maxToleranceForCameraMovement : 0);
}

Vector2 PolygonCameraConstraints::Clamp(Vector2 p, float beyond) const {
    if (allowed.empty() || engine::IsInside(allowed, p)) return p;
    Vector2 nearest;
    float distance = std::numeric_limits<float>::max();
    for (size_t i = 0; i < allowed.size(); ++i) {
        const Vector2 a = allowed[i], b = allowed[(i + 1) % allowed.size()];
        const Vector2 point = engine::Lerp(a, b, engine::NearestPart(a, b, p));
        if (const float way = (p - point).Length(); way < distance) {
            nearest = point;
            distance = way;
        }
    }
    // A point 2 past the edge with 0.4 allowed keeps 0.2 of that way and ends 0.4 past it. On the
    // edge itself there is nothing to divide by.
    return distance > 0 ? engine::Lerp(nearest, p, std::min(beyond / distance, 1.f)) : nearest;
}

void RectCameraConstraints::Init(CameraController& c) {
    camera = &c;
    Update();
}

void RectCameraConstraints::Update() {
    const float y = camera->MainCamera()->size, x = y * camera->MainCamera()->Aspect();
    // A rectangle from 0 to 20 across, at size 3 and aspect 2, leaves the middle 6 to 14.
    limits = {visibleRect.x + x, visibleRect.y + y, visibleRect.width - 2 * x, visibleRect.height - 2 * y};
}

Vector2 RectCameraConstraints::ClampTargetPosition(Vector2 p) const {
    const float beyond = camera->Drag() ? camera->maxToleranceForCameraMovement : 0;
    const auto clamp = [beyond](float value, float low, float high) {
        return value < low - beyond ? low - beyond : std::min(value, high + beyond);
    };
    return {clamp(p.x, limits.x, limits.Right()), clamp(p.y, limits.y, limits.Top())};
}
