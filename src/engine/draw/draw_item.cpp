#include "engine/draw/draw_item.h"

namespace engine {

std::vector<DrawItem*>& DrawItem::All() {
    static auto& all = *new std::vector<DrawItem*>; // never destroyed, as items in static objects go late
    return all;
}

DrawItem::DrawItem() {
    static uint32_t created = 0;
    sorting.sequence = ++created;
    place = uint32_t(All().size());
    All().push_back(this);
    moved.push_back(place);
}

DrawItem::~DrawItem() {
    All()[place] = nullptr; // SortItems closes the gap
    anyGone = true;
    Rearranged();
}

void DrawItem::Rearranged() {
    changes++;
    arrangements++;
}

std::span<Vertex> DrawItem::Quads(size_t count) {
    if (!indices.empty() || (vertices.empty() != (count == 0))) Rearranged();
    indices.clear();
    vertices.resize(count * 4);
    if (vertices.size() > capacity) Rearranged();
    version++;
    changes++;
    return vertices;
}

std::span<Vertex> DrawItem::Mesh(size_t vertexCount, std::span<const uint16_t> newIndices) {
    if (vertices.size() != vertexCount || !std::ranges::equal(indices, newIndices)) Rearranged();
    indices.assign(newIndices.begin(), newIndices.end());
    vertices.resize(vertexCount);
    version++;
    changes++;
    return vertices;
}

void DrawItem::SetTexture(std::shared_ptr<Surface> texture, int index) {
    if (textures[index] == texture) return;
    textures[index] = std::move(texture);
    textureCount = MaxTextures;
    while (textureCount > 0 && !textures[textureCount - 1]) textureCount--;
    Rearranged();
}

void DrawItem::SetShading(std::shared_ptr<const Shading> value) {
    if (shading == value) return;
    shading = std::move(value);
    Rearranged();
}

void DrawItem::SetClip(std::shared_ptr<const Clip> value) {
    if (clip == value) return;
    clip = std::move(value);
    Rearranged();
}

void DrawItem::SetSorting(const Sorting& value) {
    if (sorting == value) return;
    sorting = value;
    moved.push_back(place);
    changes++;
}

void DrawItem::SetLayers(uint64_t bits) {
    if (layers == bits) return;
    layers = bits;
    Rearranged();
}

void DrawItem::SetVisible(bool value) {
    if (visible == value) return;
    visible = value;
    Rearranged();
}

} // namespace engine
