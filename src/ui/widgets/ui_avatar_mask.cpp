#include "ui/widgets/ui_avatar_mask.h"

#include <numbers>

void UIAvatarMask::ReplaceMesh(engine::DrawItem& item) {
    const std::span<const engine::Vertex> picture = item.Vertices();
    if (picture.size() < 4 || size <= 0) return;
    const engine::Vertex corner = picture[0];
    const Vector2 uvSize = picture[2].uv - corner.uv;
    const float half = size / 2;
    const auto vertexAt = [&](Vector2 at) {
        engine::Vertex vertex = corner;
        vertex.position = {at.x, at.y, 0};
        vertex.uv = corner.uv + Vector2{uvSize.x * (at.x + half) / size, uvSize.y * (at.y + half) / size};
        return vertex;
    };
    // Along one axis, for a direction from -1 to 1; which side of 0 it lies on counts too.
    const auto edgeAt = [&](float d) { return half * (d * radius + std::copysign(1 - radius, d)); };

    // A fan round the middle, from corner to corner: each begins and ends where a straight edge does.
    constexpr Vector2 straight[] = {{1, 0.f}, {-0.f, 1}, {-1, -0.f}, {0.f, -1}}; // right, up, left, down
    std::vector<engine::Vertex> vertices = {vertexAt({0, 0})};
    const int perCorner = std::clamp(points, 0, 100) + 1;
    for (int i = 0; i < 4 * perCorner; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(4 * perCorner);
        const int side = i % perCorner == 0 ? i / perCorner : -1;
        const Vector2 to = side < 0 ? Vector2{std::cos(angle), std::sin(angle)} : straight[side];
        const Vector2 at{edgeAt(to.x), edgeAt(to.y)};
        if (side >= 0) vertices.push_back(vertexAt(side % 2 ? Vector2{-at.x, at.y} : Vector2{at.x, -at.y}));
        vertices.push_back(vertexAt(at));
    }
    std::vector<uint16_t> triangles;
    const auto rim = uint16_t(vertices.size() - 1);
    for (uint16_t k = 1; k <= rim; ++k) triangles.insert(triangles.end(), {0, k, uint16_t(k == rim ? 1 : k + 1)});
    std::ranges::copy(vertices, item.Mesh(vertices.size(), triangles).begin());
}
