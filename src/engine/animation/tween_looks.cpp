/*
 * Builds tweens on the getters and setters of interface elements, sprites and figures. Most hand
 * both, with an end value and a duration, straight to Property; the fades of graphics, sprites and
 * figures go through Tint and keep just its alpha. Reveal puts a mesh effect on the text instead,
 * animates a number in it and marks the text dirty after each change.
 */
#include "engine/animation/figure.h"
#include "engine/animation/tween.h"
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"

// The tweens of what is seen and touched: short names for properties of other parts of the engine.
namespace engine {

Tween Tween::MoveAnchored(const Ref<RectTransform>& rect, Vector2 to, float seconds) {
    const Tween tween =
        Property(rect, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, to, seconds);
    // Tied to the scene object, not to its RectTransform, so that it belongs with the object's
    // other tweens.
    return tween.Target(&rect->Object());
}
Tween Tween::Resize(const Ref<RectTransform>& rect, Vector2 to, float seconds) {
    return Property(rect, &RectTransform::Size, &RectTransform::SetSize, to, seconds).Target(&rect->Object());
}

Tween Tween::Tint(const Ref<Graphic>& graphic, Color to, float seconds) {
    return Property(graphic, &Graphic::GetColor, &Graphic::SetColor, to, seconds);
}
Tween Tween::Tint(const Ref<SpriteRenderer>& sprite, Color to, float seconds) {
    return Property(sprite, &SpriteRenderer::Color, &SpriteRenderer::SetColor, to, seconds);
}
Tween Tween::Tint(const Ref<Figure>& figure, Color to, float seconds) {
    return Property(figure, &Figure::GetColor, &Figure::SetColor, to, seconds);
}

Tween Tween::Fade(const Ref<Graphic>& graphic, float to, float seconds) {
    // The white is never seen: Only leaves red, green and blue out, so the graphic keeps its own
    // colour.
    return Tint(graphic, {1, 1, 1, to}, seconds).Only(Axis::Alpha);
}
Tween Tween::Fade(const Ref<SpriteRenderer>& sprite, float to, float seconds) {
    return Tint(sprite, {1, 1, 1, to}, seconds).Only(Axis::Alpha);
}
Tween Tween::Fade(const Ref<Figure>& figure, float to, float seconds) {
    return Tint(figure, {1, 1, 1, to}, seconds).Only(Axis::Alpha);
}
Tween Tween::Fade(const Ref<CanvasGroup>& group, float to, float seconds) {
    return Property(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, to, seconds);
}
Tween Tween::Fade(const Ref<FadeGroup>& group, float to, float seconds) {
    return Property(group, &FadeGroup::Alpha, &FadeGroup::SetAlpha, to, seconds);
}

Tween Tween::Fill(const Ref<Image>& image, float to, float seconds) {
    return Property(image, &Image::FillAmount, &Image::SetFillAmount, to, seconds);
}
Tween Tween::Slide(const Ref<Slider>& slider, float to, float seconds) {
    return Property(slider, &Slider::Value, &Slider::SetValue, to, seconds);
}
Tween Tween::Scroll(const Ref<ScrollRect>& list, Vector2 to, float seconds) {
    return Property(list, &ScrollRect::NormalizedPosition, &ScrollRect::SetNormalizedPosition, to, seconds);
}

namespace {

// Hides the letters that aren't written yet; the newest one is still pale.
class Writing : public Component, public IMeshEffect {
public:
    float written = 0; // 0 to 1

    void ModifyMesh(std::span<Vertex> vertices) override {
        // Four vertices make a letter. With 40 vertices and written at 0.25, letters is 2.5: two
        // are whole, the third is half there.
        const float letters = written * float(vertices.size() / 4);
        // Starts at the first letter that isn't whole, vertex 8 in that example. At 1 nothing is
        // left to change.
        for (size_t i = size_t(letters) * 4; i < vertices.size(); ++i) {
            const float ink = std::clamp(letters - float(i / 4), 0.f, 1.f);
            uint32_t& color = vertices[i].color;
            // Alpha is the top byte. It is scaled, not replaced, so a half transparent text stays
            // so: 128 with an ink of 0.5 gives 64.
            color = (color & 0xffffff) | uint32_t(float(color >> 24) * ink) << 24;
        }
    }
};

} // namespace

Tween Tween::Reveal(const Ref<Text>& text, float seconds) {
    const Ref<Writing> writing = text->Object().GetOrAdd<Writing>();
    // Must come before the tween is made, as an effect left from an earlier reveal still holds 1,
    // which is also the end value.
    writing->written = 0;
    text->SetDirty();
    const auto show = [writing, text](float part) {
        writing->written = part;
        text->SetDirty();
    };
    return Make<float>(
               text.Get(), [writing] { return writing->written; }, show, 1, seconds)
        .Ease(engine::Ease::Linear);
}

} // namespace engine
