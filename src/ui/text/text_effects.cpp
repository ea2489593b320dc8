/*
 * Two effects that rewrite the vertices of a graphic: one moves and turns the letters along a
 * curve, the other colours by height. Both do their work in ModifyMesh; switching them on or off,
 * UpdateCurveMesh and SwapColors mark the graphic dirty, so that its mesh is built again.
 */
#include "ui/text/text_effects.h"

#include "engine/ui/text.h"

using engine::Vertex;

namespace {

void DrawAnew(const Component& effect) {
    if (const Ref<engine::Graphic> graphic = effect.Get<engine::Graphic>()) graphic->SetDirty();
}

} // namespace

void Describe(EnumNames<ArchedText::TextVAlignment>& names) {
    using enum ArchedText::TextVAlignment;
    names.Add("Base", Base).Add("Top", Top).Add("Bottom", Bottom);
}

void Describe(EnumNames<ArchedText::TextHAlignment>& names) {
    using enum ArchedText::TextHAlignment;
    names.Add("Left", Left).Add("Center", Center).Add("Right", Right);
}

void ArchedText::Describe(ClassInfo<ArchedText>& c) {
    c.Base<Component>();
    FIELDS(c, vAlignment, hAlignment, vertexCurve);
}

void ArchedText::UpdateCurveMesh() { DrawAnew(*this); }

void ArchedText::ModifyMesh(std::span<Vertex> vertices) {
    const Ref<engine::Text> text = Get<engine::Text>();
    if (!text) return;
    const auto& characters = text->GetLayout().Characters();
    // A letter has four vertices; the smaller count stays within both lists if they differ.
    const size_t count = std::min(characters.size(), vertices.size() / 4);
    bool first = true;
    Vector2 origin, placed, direction;
    float firstBaseline = 0, lowest = 0, highest = 0;
    for (size_t i = 0; i < count; ++i) {
        if (!characters[i].visible) continue;
        const std::span<Vertex> quad = vertices.subspan(i * 4, 4);
        const Vector2 lastOrigin = origin, lastDirection = direction;
        origin = {(quad[0].position.x + quad[2].position.x) / 2, characters[i].baseline};
        constexpr float step = 0.0001f;
        // Hidden characters take their share of the curve too: with three characters, t is 0.25,
        // 0.5 and 0.75.
        const float t = float(i + 1) / float(count + 1);
        direction = {step, vertexCurve.At(t + step) - vertexCurve.At(t)};
        direction = direction / direction.Length();
        if (std::exchange(first, false)) {
            placed = origin;
            firstBaseline = lowest = highest = origin.y;
        } else {
            // Goes as far as the flat letters lie apart, along the mean of both slopes. Both
            // directions have a positive x, so the length is never 0.
            const Vector2 way = direction + lastDirection;
            placed += way * ((origin - lastOrigin).Length() / way.Length());
        }
        for (Vertex& v : quad) {
            // x runs along the curve and y at a right angle to it, so the letter turns but keeps
            // its shape.
            const Vector2 corner = v.position.XY() - origin;
            v.position = placed + direction * corner.x + Vector2{-direction.y, direction.x} * corner.y;
        }
        lowest = std::min(lowest, placed.y);
        highest = std::max(highest, placed.y);
    }
    // Left, Center and Right count as 0, 1 and 2, so their order matters: if bending pulled the
    // last letter from 100 to 90, the text shifts by 0, 5 or 10.
    Vector3 offset((origin.x - placed.x) * float(hAlignment) / 2, 0);
    if (vAlignment != TextVAlignment::Base)
        offset.y = firstBaseline - (vAlignment == TextVAlignment::Top ? highest : lowest);
    for (Vertex& v : vertices) v.position += offset;
}

void CustomGradient::Describe(ClassInfo<CustomGradient>& c) {
    c.Base<Component>();
    FIELDS(c, topColor, bottomColor);
}

void CustomGradient::ModifyMesh(std::span<Vertex> vertices) {
    // minmax needs at least one element.
    if (vertices.empty()) return;
    const auto [low, high] = std::ranges::minmax(vertices, {}, [](const Vertex& v) { return v.position.y; });
    const float height = high.position.y - low.position.y;
    for (Vertex& v : vertices) {
        // Without any height, all of it gets topColor.
        const Color color =
            engine::Lerp(bottomColor, topColor, height > 0 ? (v.position.y - low.position.y) / height : 1);
        // Of the old colour only the alpha byte counts, as a factor: an alpha of 0.5 with a byte
        // of 51 gives 0.5 * 51 / 255 = 0.1.
        v.color = color.WithAlpha(color.a * float(v.color >> 24) / 255).Packed();
    }
}

void CustomGradient::SwapColors() {
    std::swap(topColor, bottomColor);
    DrawAnew(*this);
}

void CustomGradient::OnEnabled() { DrawAnew(*this); }
void CustomGradient::OnDisabled() { DrawAnew(*this); }
