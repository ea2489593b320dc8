/*
 * Keeps all cameras of a room at one size and place, within limits worked out anew from the config
 * and the main camera.
 */
#include "hidden_object/camera/camera_rig.h"

void CameraRig::SetPosition(Vector2 position) {
    const Vector2 allowed = Clamp(position);
    for (const Ref<engine::Camera>& camera : cameras)
        if (const Vector3 old = camera->Object().Position(); old.XY() != allowed)
            camera->Object().SetPosition({allowed, old.z});
}

void CameraRig::SetSize(float size) {
    const auto [smallest, largest] = GetRestrictions();
    for (const Ref<engine::Camera>& camera : cameras) camera->size = std::clamp(size, smallest, largest);
    // A larger view allows less way from the middle, so the old place is clamped again.
    SetPosition(Position());
}

std::pair<float, float> CameraRig::GetRestrictions() const {
    const float aboveBanner = config->maxScale * (1 - Main()->viewport.y);
    // With maxScale 5, viewport.y 0.1, rightBorder 16 and aspect 2, the smaller of 4.5 and 4 wins.
    const float largest = std::min(aboveBanner, config->rightBorder / 2 / Main()->Aspect());
    return {std::min(config->minScale, largest), largest};
}

Vector2 CameraRig::Clamp(Vector2 position) const {
    // A room 30 wide seen 20 at a time allows 5 to each side.
    const float x = std::max(config->rightBorder - Main()->ViewSize().x, 0.f) / 2;
    const float y = std::max(config->maxScale - Size(), 0.f);
    return {std::clamp(position.x, -x, x), std::clamp(position.y, -y, y)};
}

Vector2 CameraRig::UnderPoint(Vector2 screen) const {
    const auto inside =
        std::ranges::find_if(cameras, [&](auto& camera) { return camera->PixelArea().Contains(screen); });
    return (inside == cameras.end() ? Main() : *inside)->ScreenToWorld(screen).XY();
}
