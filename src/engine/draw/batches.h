#pragma once
#include "engine/draw/draw_item.h"

namespace engine {

// What one view draws: its items in order, their vertices in one row, and the draw calls made of them. It is all kept
// from frame to frame; only items that changed are written again.
class Batches {
public:
    // The last of a batch's places for textures are for glyphs, the others for pictures: with each kind always in the
    // same places, the driver needs one program for all batches. Japanese needs a second page of glyphs by the middle
    // of the story, and Chinese has more characters.
    static constexpr int GlyphPlaces = 3, PicturePlaces = DrawItem::MaxTextures - GlyphPlaces;

    // One draw call.
    struct Batch {
        const Shading* shading; // none if the vertices tell the look
        const Clip* clip;
        const DrawItem* item; // the only one, if the shading needs to know its region
        Surface* textures[DrawItem::MaxTextures];
        int textureCount;
        uint32_t firstIndex, indexCount;
        float area;     // that it draws on, as a part of the picture
        bool anyVertex; // some need more than tinted pictures do
        bool isNear;    // anything of it lies in the view, or close to it
    };

    // Which items the view sees, and how large its picture is in world units.
    void SetView(uint64_t itsLayers, float itsArea);
    // Puts items and batches in order again if any item came, went or asked for it; false if all stayed as it was.
    bool Arrange();
    // Writes what changed; the vertices from `first` up to `last` are then new.
    struct Changed {
        size_t first, last;
    };
    Changed Write();

    // Finds the batches that lie in or near a view, and tells their textures that they are in this frame, and how
    // large. `rows` take the world to -1 ... 1. Answers how many pixels the quickest picture in view has moved.
    float Show(uint64_t frame, const float (&rows)[8], float pixelsPerUnit);
    // The batch to begin with when a picture fills the view: nothing behind that can be seen.
    std::optional<size_t> FirstSeen(const float (&rows)[8]) const;

    const std::vector<Batch>& All() const { return batches; }
    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<uint32_t>& Indices() const { return indices; }
    size_t ItemCount() const { return entries.size(); }

    // Puts all draw items in their order, once for all views.
    static void SortItems();

private:
    struct Entry {
        DrawItem* item;
        const Shading* shading;
        uint32_t version, first, capacity, batch;
        uint8_t slots[DrawItem::MaxTextures]; // where the batch has the item's textures
        uint8_t flags, grey, flash;
        Vector3 middle, reach; // the box round its vertices
        float moved;           // how far, in world units, when it was written last
        float density;         // pixels of its picture on a world unit, where they are closest
        bool hides;            // if its picture is opaque: it is as large as the view

        // Along one direction of the view: how far its middle lies from the view's, and its own half size.
        float From(const float* row) const { return std::abs(Dot(middle, {row[0], row[1], row[2]}) + row[3]); }
        float Reach(const float* row) const {
            return std::abs(row[0]) * reach.x + std::abs(row[1]) * reach.y + std::abs(row[2]) * reach.z;
        }
    };
    void Add(DrawItem& item);
    bool Join(Batch& batch, const DrawItem& item, Entry& entry, float itemArea) const;
    void AddIndices(const DrawItem& item, uint32_t first, uint32_t capacity);
    void Write(Entry& entry);
    bool Hides(const DrawItem& item) const;

    uint64_t layers = 0, arrangement = 0, changes = 0;
    float area = 1;
    std::vector<Entry> entries;
    std::vector<Batch> batches;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
};

} // namespace engine
