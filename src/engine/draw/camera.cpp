/*
 * Keeps the list of enabled cameras and converts points between world, viewport and screen pixels.
 * All conversions between world and screen pass through viewport space, where the camera's part of
 * the picture runs from 0 to 1. The list is put in order only when All is asked, so a depth may
 * change at any time. GetView gathers the same settings for the painter.
 */
#include "engine/draw/camera.h"

#include "engine/draw/screen.h"

namespace engine {
namespace {

std::vector<Camera*>& ActiveCameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

// The camera's directions without its scale.
struct Axes {
    Vector3 right, up, forward;
    // Without the scale, distances along the axes are in world units. A scale of zero gets a plain
    // world axis instead of a division by zero.
    explicit Axes(const Matrix& m) {
        const Vector3 s = m.Scale();
        right = s.x > 0 ? m.right / s.x : Vector3{1, 0, 0};
        up = s.y > 0 ? m.up / s.y : Vector3{0, 1, 0};
        forward = s.z > 0 ? m.forward / s.z : Vector3{0, 0, 1};
    }
};

} // namespace

void Camera::Describe(ClassInfo<Camera>& c) {
    c.Base<Component>();
    FIELDS(c, size, depth, layers, viewport, clear, background, target);
}

void Camera::OnEnabled() { ActiveCameras().push_back(this); }
void Camera::OnDisabled() { std::erase(ActiveCameras(), this); }

// The span looks into the list itself, so enabling or disabling a camera while walking it may
// leave it invalid. Cameras of equal depth keep their order among themselves.
std::span<Camera* const> Camera::All() {
    std::vector<Camera*>& cameras = ActiveCameras();
    auto before = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
    if (!std::is_sorted(cameras.begin(), cameras.end(), before))
        std::stable_sort(cameras.begin(), cameras.end(), before);
    return cameras;
}

// Of several tagged cameras the one with the lowest depth wins; null if none is active.
Ref<Camera> Camera::Main() {
    for (Camera* camera : All())
        if (camera->Object().tag == "MainCamera") return camera;
    return All().empty() ? nullptr : All().front();
}

Rect Camera::PixelArea() const {
    return target ? PixelsOf(viewport, target->Width(), target->Height())
                  : PixelsOf(viewport, Screen::Width(), Screen::Height());
}

float Camera::Aspect() const {
    const Rect area = PixelArea();
    // A picture without height counts as square, which avoids dividing by zero.
    return area.height > 0 ? area.width / area.height : 1;
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Axes axes(Object().WorldPlacement());
    const Vector3 off = point - Object().Position();
    const Vector2 view = ViewSize();
    // With size 5 and aspect 2 the view is 20 by 10 units, so a point 5 units to the right gets x
    // = 5 / 20 + 0.5 = 0.75. The z stays a distance in units.
    return {Dot(off, axes.right) / view.x + 0.5f, Dot(off, axes.up) / view.y + 0.5f, Dot(off, axes.forward)};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const Axes axes(Object().WorldPlacement());
    const Vector2 view = ViewSize();
    return Object().Position() + axes.right * ((point.x - 0.5f) * view.x) + axes.up * ((point.y - 0.5f) * view.y) +
           axes.forward * point.z;
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    const Rect area = PixelArea();
    const Vector3 v = WorldToViewport(point);
    return {area.x + v.x * area.width, area.y + v.y * area.height, v.z};
}

Vector3 Camera::ScreenToViewport(Vector3 point) const {
    const Rect area = PixelArea();
    return {(point.x - area.x) / std::max(area.width, 1.f), (point.y - area.y) / std::max(area.height, 1.f), point.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const { return ViewportToWorld(ScreenToViewport(point)); }

// Without perspective all rays are parallel, and only the origin depends on the point.
Ray Camera::ScreenRay(Vector2 point) const { return {ScreenToWorld(point), Axes(Object().WorldPlacement()).forward}; }

// Compares in units from the middle: in a view 20 wide, a center 12 to the side is seen from a
// radius of 2 on. Depth isn't asked, so what lies behind the camera counts too.
bool Camera::Sees(Vector3 center, float radius) const {
    const Vector3 v = WorldToViewport(center);
    const Vector2 view = ViewSize();
    return std::abs(v.x - 0.5f) * view.x <= view.x / 2 + radius && std::abs(v.y - 0.5f) * view.y <= view.y / 2 + radius;
}

View Camera::GetView() const {
    View view;
    view.camera = Object().WorldPlacement();
    view.halfHeight = size;
    view.viewport = viewport;
    // Through 32 unsigned bits, -1 means the lower 32 layers only and doesn't spread to
    // OverlayLayer, which is bit 32.
    view.layers = uint32_t(layers);
    view.clear = clear == CameraClear::Color;
    view.background = background;
    if (target) view.target = target->GetSurface();
    return view;
}

} // namespace engine
