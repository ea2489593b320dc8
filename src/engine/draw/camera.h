#pragma once
#include "engine/draw/painter.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

namespace engine {

struct Ray {
    Vector3 origin, direction;
    Vector3 At(float distance) const { return origin + direction * distance; }
};

enum class CameraClear : uint8_t {
    Color,   // its part of the screen is filled with the background first
    Nothing, // it draws over what the cameras before it drew
};
inline void Describe(EnumNames<CameraClear>& e) {
    e.Add("Color", CameraClear::Color).Add("Nothing", CameraClear::Nothing);
}

// Looks at the scene from its object's place along its object's forward, without perspective. Screen points are pixels
// from the bottom left, with the distance from the camera as z; viewport points run from 0 to 1 over its own part.
class Camera : public Component {
public:
    static void Describe(ClassInfo<Camera>& c);

    float size = 5;  // units from the middle of the picture to its top
    float depth = 0; // cameras with a higher one draw later
    int layers = -1; // bits of the object layers that it sees
    Rect viewport{0, 0, 1, 1};
    CameraClear clear = CameraClear::Color;
    Color background{0, 0, 0, 1};
    Ref<Texture> target; // none = the screen

    // The active camera whose object is tagged "MainCamera", or else the one that draws first.
    static Ref<Camera> Main();
    // Active ones in the order in which they draw.
    static std::span<Camera* const> All();

    // Its part of the screen (or target) in pixels, without what reaches outside.
    Rect PixelArea() const;
    float Aspect() const;
    Vector2 ViewSize() const { return {2 * size * Aspect(), 2 * size}; } // in units

    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const;
    Vector3 ScreenToViewport(Vector3 point) const;
    Ray ScreenRay(Vector2 point) const;
    // Whether a box that lies flat round `center` can be on its picture.
    bool Sees(Vector3 center, float radius) const;

    View GetView() const;

    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace engine
