#pragma once
#include "data/config/camera_config.h"
#include "engine/draw/camera.h"

// The cameras that show a room, moved and zoomed as one: a single one, or the two of the difference mode, which look at
// the same place. Sizes are half the height that is seen; the middle of the room lies at (0, 0).
class CameraRig {
public:
    CameraRig(std::vector<Ref<engine::Camera>> cameras, Ref<CameraConfig> config)
        : cameras(std::move(cameras)), config(std::move(config)) {}

    const CameraConfig& Config() const { return *config; }
    const Ref<engine::Camera>& Main() const { return cameras.front(); }
    Vector2 Position() const { return Main()->Object().Position().XY(); }
    float Size() const { return Main()->size; }
    // Both keep to the limits.
    void SetPosition(Vector2 position);
    void SetSize(float size);

    // The deepest zoom and the full view, in which the room still fills the screen.
    std::pair<float, float> GetRestrictions() const;
    // The nearest place from which nothing but the room is seen.
    Vector2 Clamp(Vector2 position) const;
    // What lies under a point of the screen, in whichever picture it is.
    Vector2 UnderPoint(Vector2 screen) const;
    float UnitsPerPixel() const { return 2 * Size() / std::max(Main()->PixelArea().height, 1.f); }

private:
    std::vector<Ref<engine::Camera>> cameras;
    Ref<CameraConfig> config;
};
