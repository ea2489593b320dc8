#pragma once
#include "engine/base/math.h"

#include <memory>
#include <span>
#include <vector>

namespace engine {

class Shading;
class Surface;

// One corner of what is drawn, in world units.
struct Vertex {
    static constexpr uint8_t NoTexture = 255; // plain colour

    Vector3 position;
    Vector2 uv;           // 0 to 1 from the picture's top left
    uint32_t color = ~0u; // Color::Packed()
    uint8_t texture = 0;  // which of the item's textures
    uint8_t glyph = 0;    // 1 where the texture is a distance field
    uint8_t edge = 128;   // glyphs: the distance at which ink begins, 128 = the outline itself, less = farther out
    uint8_t softness = 0; // glyphs: how far the edge is blurred
};

// Who is drawn over whom: by layer, then order, then depth (the farther first), then group, then what orders the
// members of a group, at last by sequence. Groups (canvases, sorting groups) thus stay together.
struct Sorting {
    int16_t layer = 0, order = 0;
    float depth = 0;
    uint32_t group = 0;
    int16_t innerLayer = 0, innerOrder = 0;
    uint32_t sequence = 0;
    friend bool operator==(const Sorting&, const Sorting&) = default;
};

// Cuts off what lies outside a rectangle, with rounded corners or the shape of a picture if wanted. Shared by all that
// it cuts; moving it needs no change of theirs.
struct Clip {
    Matrix placement; // the clip's own space -> world
    Rect rect;
    float rounding = 0;
    std::shared_ptr<Surface> shape; // its opacity counts; `shapeUv` is the part that fills the rectangle
    Rect shapeUv{0, 0, 1, 1};
    std::shared_ptr<Clip> outer; // cuts too (of nested shapes only the innermost one counts, and all rectangles)
};

// Something that is drawn in every frame as long as it lives and is visible. It keeps its vertices: an item that isn't
// written to costs next to nothing. Hold it by value in the component that it belongs to.
//
//     DrawItem item;
//     item.SetTexture(page);
//     std::span<Vertex> corners = item.Quads(1);   // bottom left, top left, top right, bottom right
//
// After changing a Clip's fields or a Shading, call DrawItem::AnythingChanged (Shading does it by itself).
class DrawItem {
public:
    static constexpr int MaxTextures = 8;
    // The layer bit of what lies over all cameras; its world units are the screen's pixels from the bottom left.
    static constexpr uint64_t OverlayLayer = uint64_t(1) << 32;

    DrawItem();
    ~DrawItem();
    DrawItem(const DrawItem&) = delete;

    // Makes the item `count` quads and returns their vertices, all to be written. The old contents are kept as far as
    // they fit, so moving things may rewrite positions only.
    std::span<Vertex> Quads(size_t count);
    // Any triangles; `indices` are copied.
    std::span<Vertex> Mesh(size_t vertexCount, std::span<const uint16_t> indices);
    void Clear() { Quads(0); }
    std::span<const Vertex> Vertices() const { return vertices; }
    // The same, to be changed where they are.
    std::span<Vertex> Edit() {
        version++;
        changes++;
        return vertices;
    }

    void SetTexture(std::shared_ptr<Surface> texture, int index = 0);
    const std::shared_ptr<Surface>& Texture(int index = 0) const { return textures[index]; }
    void SetShading(std::shared_ptr<const Shading> shading); // none = plain
    void SetClip(std::shared_ptr<const Clip> clip);
    void SetSorting(const Sorting& sorting);
    const Sorting& GetSorting() const { return sorting; }
    // Cameras draw the item when they share a layer bit with it.
    void SetLayers(uint64_t bits);
    void SetVisible(bool visible);

    // Tells the painter that a frame can't simply stay as it is.
    static void AnythingChanged() { changes++; }
    static uint64_t Changes() { return changes; }

private:
    friend class Batches;
    void Rearranged();
    void ComeOrGo();
    // A number that changes with which items are drawn in some layers, with what, or in which order.
    static uint64_t ArrangementOf(uint64_t bits);

    // Those that draw something, in their order. Most have nothing to draw now and lie all over the memory: asking each
    // of them would take longer than drawing the others.
    static std::vector<DrawItem*>& Shown();
    static inline std::vector<uint32_t> moved; // places there of those that are new, or sorted otherwise than before
    static inline bool anyGone = false;
    static inline uint64_t changes = 1;           // anything at all
    static inline uint64_t lastArranged[64] = {}; // which of them last changed what a layer draws, or its order

    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices; // empty for quads
    std::shared_ptr<Surface> textures[MaxTextures];
    int textureCount = 0;
    std::shared_ptr<const Shading> shading;
    std::shared_ptr<const Clip> clip;
    Sorting sorting;
    uint64_t layers = 1;
    uint32_t version = 0;  // of the vertices
    uint32_t capacity = 0; // vertices that there is room for among those of all
    uint32_t place = 0;    // in Shown()
    bool visible = true, isShown = false;
};

// Frees what the painter holds on the card; the screen calls it before it closes.
void ReleaseDrawing();

} // namespace engine
