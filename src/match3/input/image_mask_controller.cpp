/*
 * Draws a picture of a hole from a list of sides and passes it, with its place, size and look, to
 * the material of an image. Create makes such a cover on the HUD and lets a tween change opacity
 * and scale, calling ApplyParams at each step. Fields changed by hand likewise show only after
 * ApplyParams.
 */
#include "match3/input/image_mask_controller.h"

#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/texture_file.h"
#include "engine/scene/layout.h"
#include "match3/hud/hud_controller.h"

namespace Match3Engine {

// A bar with round, soft ends from the middle cell to each of the others.
static std::unique_ptr<engine::Texture> DrawHole(const std::vector<Side>& arms) {
    constexpr int Cell = 32;
    engine::Pixels pixels{3 * Cell, 3 * Cell};
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            // The middle of the pixel, in cells from the middle of the picture, with y upwards:
            // both run from about -1.48 to 1.48, and row 0 is at the top.
            const Vector2 at = Vector2{float(x) + 0.5f - 1.5f * Cell, 1.5f * Cell - float(y) - 0.5f} / Cell;
            float distance = 1;
            for (const Side arm : arms) {
                const Vector2 half = Utils::SideVector(arm).XY() / 2;
                // How far the point lies outside a box around the arm, zero within it. For an arm
                // of (1, 0) the box has its middle at (0.5, 0) and reaches 0.8 sideways and 0.3 up
                // and down. The 0.2 added below rounds the corners and makes the bar one cell
                // wide.
                const Vector2 outside{std::max(std::abs(at.x - half.x) - std::abs(half.x) - 0.3f, 0.f),
                                      std::max(std::abs(at.y - half.y) - std::abs(half.y) - 0.3f, 0.f)};
                // The nearest arm counts, so the bars merge without seams. Without arms the
                // distance stays 1 and the whole picture is zero.
                distance = std::min(distance, outside.Length());
            }
            // Full up to a distance of 0.16 and zero from 0.2 on; 0.18 gives half, 127. All four
            // channels get the same value.
            pixels.rgba.insert(pixels.rgba.end(), 4, uint8_t(255 * std::clamp((0.2f - distance) / 0.04f, 0.f, 1.f)));
        }
    return std::make_unique<engine::Texture>(engine::Surface::FromPixels(pixels));
}

void UIImageMaskController::Describe(ClassInfo<UIImageMaskController>& c) {
    c.Base<Component>();
    FIELDS(c, mask, arms, position, slice, size, pivot, scale, opacity, additive, rotation, isOn, ApplyOnAwake);
}

Ref<UIImageMaskController> UIImageMaskController::Create(const std::string& name, Vector3 position, float fromOpacity,
                                                         float toOpacity, float fromScale, float toScale,
                                                         float duration) {
    const Ref<HUDController> hud = HUDController::Current();
    const auto layout = engine::AssetStore::GetBuiltIn<engine::Layout>("UI/Match3/SwapMask/SwapMask" + name);
    if (!hud || !hud->ContainerForPopups() || !layout) return {};
    const auto cover = layout->Make(hud->ContainerForPopups().Get())->Get<UIImageMaskController>();
    cover->position = position.XY();
    const auto step = [=, self = cover.Get()](float part) {
        self->opacity = engine::Lerp(fromOpacity, toOpacity, part);
        self->scale = Vector2{1, 1} * engine::Lerp(fromScale, toScale, part);
        self->ApplyParams();
    };
    // Sets the starting look at once, so the cover doesn't show the values of its layout until the
    // tween first runs.
    step(0);
    engine::Tween::Number(0, 1, duration, step).Target(cover.Get());
    return cover;
}

void UIImageMaskController::OnCreated() {
    if (ApplyOnAwake) ApplyParams();
}

void UIImageMaskController::ApplyParams() {
    // Switched off, it leaves the material as it was last set.
    if (!isOn) return;
    // Drawn once, at the first call; `arms` has to be filled by then, and later changes to it
    // don't show.
    if (!texture) texture = DrawHole(arms);
    mask->SetMaterial(&material);
    material.SetTexture("_MainTex", texture.get());
    for (const auto& [name, value] : {std::pair{"_MaskCenter", position},
                                      {"_MaskSize", size},
                                      {"_MaskPivot", pivot},
                                      {"_MaskScale", scale},
                                      {"_MaskSlice", slice}}) {
        material.SetFloat(name + std::string("X"), value.x);
        material.SetFloat(name + std::string("Y"), value.y);
    }
    material.SetFloat("_MaskOpacity", opacity);
    material.SetFloat("_MaskAdditive", additive);
    material.SetFloat("_MaskRotation", -rotation); // the look turns against the clock
}

} // namespace Match3Engine
