/*
 * Holds what each item draws and notes what changed, so that the views redo only what they must.
 * Any change raises the common counter; changes of content raise the item's version, and those
 * that affect batches also stamp its layers. New or re-sorted items are listed for SortItems,
 * which puts them in their place later.
 */
#include "engine/draw/draw_item.h"

#include <bit>

namespace engine {

std::vector<DrawItem*>& DrawItem::Shown() {
    static auto& shown = *new std::vector<DrawItem*>; // never destroyed, as items in static objects go late
    return shown;
}

DrawItem::DrawItem() {
    static uint32_t created = 0;
    sorting.sequence = ++created;
}

DrawItem::~DrawItem() { SetVisible(false); }

void DrawItem::Rearranged() {
    changes++;
    if (!isShown) return;
    // Each turn clears the lowest bit: layers 5 stamps 0 and then 2.
    for (uint64_t bits = layers; bits; bits &= bits - 1) lastArranged[std::countr_zero(bits)] = changes;
}

// After its vertices or whether it may be seen changed.
void DrawItem::ComeOrGo() {
    const bool should = visible && !vertices.empty();
    if (isShown == should) return;
    if (should) {
        place = uint32_t(Shown().size());
        Shown().push_back(this);
        moved.push_back(place);
        // Rearranged stamps shown items only, so the flag is set before the call here, and cleared
        // after it when the item goes.
        isShown = true;
        Rearranged();
    } else {
        Shown()[place] = nullptr; // SortItems closes the gap
        anyGone = true;
        Rearranged();
        isShown = false;
    }
}

uint64_t DrawItem::ArrangementOf(uint64_t bits) {
    // Starting at 1 keeps 0 free for views that have arranged nothing yet.
    uint64_t last = 1;
    for (; bits; bits &= bits - 1) last = std::max(last, lastArranged[std::countr_zero(bits)]);
    return last;
}

std::span<Vertex> DrawItem::Quads(size_t count) {
    if (!indices.empty()) Rearranged();
    indices.clear();
    vertices.resize(count * 4);
    // Growing within the room that Batches gave needs no new arrangement; beyond it, the vertices
    // would run into the next item's.
    if (vertices.size() > capacity) Rearranged();
    ComeOrGo();
    version++;
    changes++;
    return vertices;
}

std::span<Vertex> DrawItem::Mesh(size_t vertexCount, std::span<const uint16_t> newIndices) {
    // Batches holds its own copy of the indices, so other indices or another count need a new
    // arrangement, while moved corners don't.
    if (vertices.size() != vertexCount || !std::ranges::equal(indices, newIndices)) Rearranged();
    indices.assign(newIndices.begin(), newIndices.end());
    vertices.resize(vertexCount);
    ComeOrGo();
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
    if (!isShown) return;
    moved.push_back(place);
    // No layer is stamped here: SortItems does that, and only if the order really has to change.
    changes++;
}

void DrawItem::SetLayers(uint64_t bits) {
    if (layers == bits) return;
    Rearranged(); // for the views that have seen it so far
    layers = bits;
    Rearranged();
}

void DrawItem::SetVisible(bool value) {
    if (visible == value) return;
    visible = value;
    ComeOrGo();
}

} // namespace engine
