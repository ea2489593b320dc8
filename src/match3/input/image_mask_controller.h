#pragma once
#include "engine/ui/image.h"

#include "prelude.h"

namespace Match3Engine {

// Darkens the screen but for a hole in the shape of a picture. Places and sizes are pixels of the screen.
class UIImageMaskController : public Component {
public:
    static void Describe(ClassInfo<UIImageMaskController>& c);

    // One of the free swap's, on the HUD; it closes in on `position`. None without a HUD.
    static Ref<UIImageMaskController> Create(const std::string& name, Vector3 position, float fromOpacity,
                                             float toOpacity, float fromScale, float toScale, float duration);
    void ApplyParams();

    Ref<engine::Image> mask;
    Ref<engine::Sprite> texture; // the only one of its atlas
    Vector2 position, slice, size{300, 300}, pivot{0.5f, 0.5f}, scale{1, 1};
    float opacity = 1, additive = 0, rotation = 0;
    bool isOn = true, ApplyOnAwake = false;

    void OnCreated() override;
};

} // namespace Match3Engine
