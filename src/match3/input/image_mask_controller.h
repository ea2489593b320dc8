#pragma once
#include "engine/ui/image.h"
#include "match3/board/side.h"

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
    std::vector<Side> arms; // of its picture: three cells by three, open in the middle and to these sides
    Vector2 position, slice, size{300, 300}, pivot{0.5f, 0.5f}, scale{1, 1};
    float opacity = 1, additive = 0, rotation = 0;
    bool isOn = true, ApplyOnAwake = false;

    void OnCreated() override;

private:
    std::unique_ptr<engine::Texture> texture;
    engine::Material material{"picture_hole"};
};

} // namespace Match3Engine
