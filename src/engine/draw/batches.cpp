/*
 * Turns the shown draw items into a few draw calls and keeps the result between frames. SortItems
 * puts the common list in order and closes its gaps; it has to run before Arrange, which follows
 * every pointer in that list and would meet null ones. Arrange groups the items of one view into
 * batches and deals out room for vertices, Write fills that room, and Show and FirstSeen work with
 * the boxes that Write measured. Entries point to items without owning them, so once an item has
 * gone, Arrange must run before Write.
 */
#include "engine/draw/batches.h"

#include "engine/draw/shaders.h"
#include "engine/draw/shading.h"
#include "engine/draw/surface.h"

namespace engine {
namespace {

// A batch of different sorts of things needs a program that takes longer at every pixel, so only this much of the
// picture is drawn that way; what is larger stays among its like.
constexpr float MixedArea = 0.15f;
enum class Stuff { Color, Pictures, Canvas, Mixed };

// The order of the questions matters: a single byte texture (glyphs) makes the whole set Mixed,
// and a canvas outweighs pictures. Only a set without any texture is Color.
Stuff StuffOf(std::span<Surface* const> textures) {
    if (std::ranges::any_of(textures, [](const Surface* t) { return t && t->IsBytes(); })) return Stuff::Mixed;
    if (std::ranges::any_of(textures, [](const Surface* t) { return t && t->IsCanvas(); })) return Stuff::Canvas;
    return std::ranges::count(textures, nullptr) == std::ssize(textures) ? Stuff::Color : Stuff::Pictures;
}

// What an item draws on, from some of its quads.
float AreaOf(std::span<const Vertex> v) {
    // Looks at about eight quads and scales up: of 100 quads it takes every 12th, which makes 9,
    // and multiplies their sum by 12. Up to 15 quads are all counted.
    const size_t quads = v.size() / 4, step = std::max<size_t>(quads / 8, 1);
    float sum = 0;
    for (size_t q = 0; q < quads; q += step) {
        const Vector3 a = v[q * 4 + 2].position - v[q * 4].position, b = v[q * 4 + 3].position - v[q * 4 + 1].position;
        // Half the cross product of the diagonals is the area of a quad, also of a turned or
        // slanted one.
        sum += std::abs(Cross(a.XY(), b.XY())) / 2;
    }
    return sum * float(step);
}

// From the first quads: a sliced picture is as sharp as its corners.
float DensityOf(std::span<const Vertex> v, const Surface& picture) {
    const Vector2 size{float(picture.Width()), float(picture.Height())};
    float square = 0;
    for (size_t q = 0; q + 3 < std::min<size_t>(v.size(), 9 * 4); q += 4)
        for (const size_t corner : {q + 1, q + 3}) {
            // Compares the two edges that leave the quad's first corner, in picture pixels and in
            // world units: 200 pixels along 2 units give 100. Squares do for finding the largest,
            // so the root is taken once at the end, and the tiny minimum keeps a collapsed edge
            // from dividing by zero.
            const Vector2 onPicture = (v[corner].uv - v[q].uv) * size,
                          inWorld = (v[corner].position - v[q].position).XY();
            square = std::max(square, Dot(onPicture, onPicture) / std::max(Dot(inWorld, inWorld), 1e-12f));
        }
    return std::sqrt(square);
}

// Glyphs have no colours of their own, so a grey text is one with a grey tint.
uint32_t Greyed(uint32_t color, uint8_t amount) {
    const uint32_t r = color & 255, g = color >> 8 & 255, b = color >> 16 & 255;
    // The weights add up to 256, so that white stays 255 after the shift; pure red becomes 255 *
    // 77 >> 8 = 76.
    const uint32_t grey = (r * 77 + g * 151 + b * 28) >> 8;
    auto mix = [&](uint32_t c) { return (c * (255 - amount) + grey * amount + 127) / 255; };
    return mix(r) | mix(g) << 8 | mix(b) << 16 | (color & 0xFF000000);
}

} // namespace

void Batches::SortItems() {
    std::vector<DrawItem*>& all = DrawItem::Shown();
    auto key = [](const DrawItem* i) {
        const Sorting& s = i->sorting;
        return std::tuple(s.layer, s.order, -s.depth, s.group, s.innerLayer, s.innerOrder, s.sequence);
    };
    auto before = [&](const DrawItem* a, const DrawItem* b) { return key(a) < key(b); };
    // Who walks is sorted otherwise in each frame, and mostly stays between the same two.
    auto stays = [&](size_t i) {
        // Compares an item with its two neighbours only. That is enough, because any pair of
        // neighbours that is out of order must contain an item listed in `moved`.
        return std::is_sorted(all.begin() + i - (i > 0), all.begin() + std::min(i + 2, all.size()), before);
    };
    const std::vector<uint32_t> moved = std::exchange(DrawItem::moved, {});
    // When something has gone, `stays` isn't asked at all, as it would follow the null pointers
    // left in the list. The flag is cleared either way.
    if (!std::exchange(DrawItem::anyGone, false) && std::ranges::all_of(moved, stays)) return;

    // All others are in order, so that only a few of them need to be looked at.
    std::vector<DrawItem*> movers, others, sorted;
    // Taking the pointer out leaves null behind, so an item listed twice is moved once and a gap
    // is passed over.
    for (const uint32_t place : moved)
        if (DrawItem* item = std::exchange(all[place], nullptr)) movers.push_back(item);
    std::ranges::sort(movers, before);
    others.reserve(all.size());
    std::remove_copy(all.begin(), all.end(), std::back_inserter(others), nullptr);
    sorted.reserve(all.size());
    auto from = others.begin();
    for (DrawItem* item : movers) {
        // Movers are sorted too, so the search for each begins where the one before went in. With
        // others 10 20 30 40 and movers 15 35, this copies 10, puts 15, copies 20 30, puts 35, and
        // the rest follows after the loop.
        const auto to = std::upper_bound(from, others.end(), item, before);
        sorted.insert(sorted.end(), from, to);
        sorted.push_back(item);
        from = to;
    }
    sorted.insert(sorted.end(), from, others.end());
    // They lie all over the memory, and who keeps his place isn't touched.
    for (size_t i = 0; i < sorted.size(); i++)
        if (sorted[i] != all[i]) sorted[i]->place = uint32_t(i);
    all = std::move(sorted);
    for (DrawItem* item : movers) item->Rearranged();
}

void Batches::SetView(uint64_t itsLayers, float itsArea) {
    // ArrangementOf never answers 0, so this makes the next Arrange build everything anew.
    if (layers != itsLayers) arrangement = 0;
    layers = itsLayers;
    area = std::max(itsArea, 1e-9f);
}

bool Batches::Arrange() {
    const uint64_t wanted = DrawItem::ArrangementOf(layers);
    if (arrangement == wanted) return false;
    arrangement = wanted;
    // The common counter starts at 1 and rises, so 0 keeps the next Write from returning early.
    changes = 0;
    entries.clear();
    batches.clear();
    indices.clear();
    for (DrawItem* item : DrawItem::Shown())
        if (item->layers & layers) Add(*item);
    vertices.resize(entries.empty() ? 0 : entries.back().first + entries.back().capacity);
    return true;
}

void Batches::Add(DrawItem& item) {
    const uint32_t first = entries.empty() ? 0 : entries.back().first + entries.back().capacity;
    // A version that differs from the item's makes Write fill this entry; the step below 0 wraps
    // round and differs as well.
    Entry entry{&item, item.shading.get(), item.version - 1, first};
    // Only a shading with a shader needs a draw call of its own. Without one, its flags, grey and
    // flash are written into the vertices, and the item can share a batch.
    const Shading* own = item.shading && item.shading->shader ? item.shading.get() : nullptr;
    const float itemArea = AreaOf(item.vertices) / area;
    // Only the last batch is tried: joining an earlier one would draw the item beneath things that
    // it should cover.
    const bool joins = !own && !batches.empty() && !batches.back().shading && batches.back().clip == item.clip.get() &&
                       Join(batches.back(), item, entry, itemArea);
    if (!joins) {
        Batch batch{own, item.clip.get(), own ? &item : nullptr};
        batch.firstIndex = uint32_t(indices.size());
        // This can't fail: an empty batch offers all its places, and an item has no more textures
        // than that.
        Join(batch, item, entry, itemArea);
        batches.push_back(batch);
    }

    // Texts and particles get room to grow, so that not every letter more needs a new arrangement.
    const uint32_t size = uint32_t(item.vertices.size());
    // A quarter more plus 8, rounded up to 16, which keeps whole quads: 40 vertices get 50 + 8, so
    // 64, and a text of 10 letters can grow to 16. Single quads and meshes get exactly their size.
    entry.capacity = item.indices.empty() && size > 4 ? (size * 5 / 4 + 8 + 15) / 16 * 16 : size;
    item.capacity = entry.capacity;
    AddIndices(item, first, entry.capacity);
    batches.back().indexCount = uint32_t(indices.size()) - batches.back().firstIndex;
    entry.batch = uint32_t(batches.size() - 1);
    entries.push_back(entry);
}

// False if the batch can't take the item's textures as well.
bool Batches::Join(Batch& batch, const DrawItem& item, Entry& entry, float itemArea) const {
    // Works on a copy of the batch's textures, so that a refusal halfway leaves the batch as it
    // was.
    Surface *textures[DrawItem::MaxTextures], *own[DrawItem::MaxTextures] = {};
    std::ranges::copy(batch.textures, textures);
    int count = batch.textureCount;
    std::fill(std::begin(entry.slots), std::end(entry.slots), Vertex::NoTexture);
    for (int i = 0; i < item.textureCount; i++) {
        Surface* texture = own[i] = item.textures[i].get();
        if (!texture) continue;
        // Glyph pages are placed from the last place downwards, pictures from the first upwards.
        // In a batch that has something already, glyphs may use 7, 6 and 5, and pictures 0 to 4.
        const int step = texture->IsBytes() ? -1 : 1, first = step < 0 ? DrawItem::MaxTextures - 1 : 0;
        const int places = !batch.indexCount ? DrawItem::MaxTextures : step < 0 ? GlyphPlaces : PicturePlaces;
        const int end = first + step * places; // a single item with many of one kind gets them all
        int slot = first;
        while (slot != end && textures[slot] && textures[slot] != texture) slot += step;
        if (slot == end) return false;
        // Counts only places that were free; a texture that the batch had already is shared.
        count += !std::exchange(textures[slot], texture);
        entry.slots[i] = uint8_t(slot);
    }
    const Stuff theirs = batch.anyVertex ? Stuff::Mixed : StuffOf(batch.textures);
    const Stuff its = item.shading && (item.shading->grey || item.shading->flash) ? Stuff::Mixed : StuffOf(own);
    const bool mixes = batch.indexCount && theirs != its;
    // Unlike pictures, a canvas has no smaller levels: the driver would need a program for each place that it takes.
    if (mixes && (theirs == Stuff::Canvas || its == Stuff::Canvas)) return false;
    // Only a side that isn't mixed yet would become slower, so only its area counts. A picture on
    // half the view stays apart from a batch of plain colour, while a text of that size may join a
    // small one.
    if (mixes && ((theirs != Stuff::Mixed && batch.area > MixedArea) || (its != Stuff::Mixed && itemArea > MixedArea)))
        return false;
    batch.anyVertex |= mixes || its == Stuff::Mixed;
    std::ranges::copy(textures, batch.textures);
    batch.textureCount = count;
    batch.area += itemArea;
    return true;
}

void Batches::AddIndices(const DrawItem& item, uint32_t first, uint32_t capacity) {
    size_t at = indices.size();
    if (!item.indices.empty()) {
        indices.resize(at + item.indices.size());
        // The limit keeps a wrong index within the item's own vertices, instead of reaching into
        // those of its neighbour.
        for (const uint16_t i : item.indices) indices[at++] = first + std::min<uint32_t>(i, capacity - 1);
        return;
    }
    // Covers the spare room too, so that a growing text needs new vertices but no new indices.
    indices.resize(at + capacity / 4 * 6);
    for (uint32_t v = first; at < indices.size(); v += 4)
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) indices[at++] = v + corner;
}

Batches::Changed Batches::Write() {
    // With `first` at the end and `last` at 0, the range is empty until something is written.
    Changed changed{vertices.size(), 0};
    if (changes == DrawItem::changes) return changed;
    changes = DrawItem::changes;
    for (Entry& entry : entries) {
        const Shading* s = entry.shading;
        if (s && (entry.flags != s->flags || entry.grey != s->grey || entry.flash != s->flash)) {
            entry.flags = s->flags;
            entry.grey = s->grey;
            entry.flash = s->flash;
            // Grey, flash and flags are part of the written vertices, so a change of the shading
            // has to write them again though the item's own version stayed.
            entry.version = entry.item->version - 1;
        }
        if (entry.version == entry.item->version) continue;
        Write(entry);
        changed.first = std::min<size_t>(changed.first, entry.first);
        // Entries lie in the order of their vertices, so the last one written ends the range.
        // Unchanged ones in between are included.
        changed.last = entry.first + entry.capacity;
    }
    return changed;
}

// Only what stands upright fills its box. Nothing within a garden is looked at; it is windows that hide one.
bool Batches::Hides(const DrawItem& item) const {
    const std::vector<Vertex>& v = item.vertices;
    // Tells whether the item could cover all behind it. Where it lies and whether its picture is
    // opaque is left to FirstSeen.
    const bool isUpright = v.size() == 4 && v[0].position.x == v[1].position.x && v[1].position.y == v[2].position.y;
    return layers == DrawItem::OverlayLayer && isUpright && !item.shading && !item.clip && AreaOf(v) >= area &&
           std::ranges::all_of(v, [](const Vertex& corner) { return corner.color >> 24 == 255 && !corner.glyph; });
}

void Batches::Write(Entry& entry) {
    Vertex* to = vertices.data() + entry.first;
    bool anyVertex = (entry.flags & SepiaFlag) || entry.grey || entry.flash;
    // There is a first vertex, as items without any aren't in the shown list.
    Vector3 low = entry.item->vertices[0].position, high = low;
    for (const Vertex& v : entry.item->vertices) {
        low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y), std::min(low.z, v.position.z)};
        high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y), std::max(high.z, v.position.z)};
        *to = v;
        // From the item's own texture number to the place in the batch. A number without a texture
        // behind it becomes plain colour.
        to->texture = v.texture < DrawItem::MaxTextures ? entry.slots[v.texture] : v.texture;
        to->glyph = v.glyph | entry.flags;
        anyVertex |= v.glyph || to->texture == Vertex::NoTexture;
        if (!v.glyph) {
            // Pictures have no use for edge and softness, so these carry grey and flash to them.
            // Glyphs need both fields, and get their grey through the tint.
            to->edge = entry.grey;
            to->softness = entry.flash;
        } else if (entry.grey) {
            to->color = Greyed(v.color, entry.grey);
        }
        to++;
    }
    // Equal vertices make triangles without area, so the spare room draws nothing, and letters of
    // a longer text before disappear.
    std::fill(to, vertices.data() + entry.first + entry.capacity, Vertex{});
    entry.version = entry.item->version;
    batches[entry.batch].anyVertex |= anyVertex;
    const Vector3 middle = (low + high) * 0.5f, reach = (high - low) * 0.5f;
    // A new entry has no reach yet; without this, its first appearance would count as a long way
    // moved.
    const bool wasThere = entry.reach != Vector3{};
    // Effects and texts change their shape without going anywhere.
    entry.moved = wasThere && entry.item->vertices.size() == 4
                      ? (middle - entry.middle).Length() + (reach - entry.reach).Length()
                      : 0;
    entry.middle = middle;
    entry.reach = reach;
    const DrawItem& item = *entry.item;
    // A count of 1 means that the first texture is there, because SetTexture leaves no empty place
    // at the end.
    const bool onePicture = item.textureCount == 1 && item.indices.empty() && !item.textures[0]->IsBytes();
    entry.density = onePicture ? DensityOf(item.vertices, *item.textures[0]) : 0;
    entry.hides = onePicture && Hides(item);
}

float Batches::Show(uint64_t frame, const float (&rows)[8], float pixelsPerUnit) {
    constexpr float Unknown = 0;
    constexpr float Near =
        1.5f; // a quarter of the picture more on each side: that may be in view before its pictures are read
    // The view ends at 1: a middle at 2 with a half size of 0.6 leaves 1.4 and is near, with 0.4
    // it leaves 1.6 and is beyond.
    const auto isBeyond = [](const Entry& e, const float* row) { return e.From(row) - e.Reach(row) > Near; };
    for (Batch& batch : batches) batch.isNear = false;
    float moved = 0;
    for (Entry& entry : entries) {
        // Taken even from items out of view, so that one move counts in one frame only.
        const float itMoved = std::exchange(entry.moved, 0.f);
        if (isBeyond(entry, rows) || isBeyond(entry, rows + 4)) continue;
        moved = std::max(moved, itMoved);
        batches[entry.batch].isNear = true;
        // Passes on how many picture pixels fall on one of the screen: 200 on a unit that is shown
        // with 100 make 2.
        for (int i = 0; i < entry.item->textureCount; i++)
            if (Surface* texture = entry.item->textures[i].get()) texture->Show(frame, entry.density / pixelsPerUnit);
    }
    for (const Batch& batch : batches) {
        if (!batch.isNear) continue;
        // Clips and shadings belong to the whole batch, so their textures are told once for each
        // batch and not for each item.
        for (const Clip* clip = batch.clip; clip; clip = clip->outer.get())
            if (clip->shape) clip->shape->Show(frame, Unknown);
        if (batch.shading)
            for (const Shading::Parameter& parameter : batch.shading->parameters)
                if (parameter.texture) parameter.texture->Show(frame, Unknown);
    }
    return moved * pixelsPerUnit;
}

std::optional<size_t> Batches::FirstSeen(const float (&rows)[8]) const {
    constexpr float Rounding = 1e-4f;
    // The box must reach past both edges: with its middle 0.2 off the centre it needs a half size
    // of 1.2.
    const auto fills = [](const Entry& e, const float* row) { return e.From(row) + 1 <= e.Reach(row) + Rounding; };
    // Searches from the top down, as the uppermost covering picture hides the most. What shares
    // its batch is still drawn.
    const auto last = std::find_if(entries.rbegin(), entries.rend(), [&](const Entry& e) {
        return e.hides && fills(e, rows) && fills(e, rows + 4) && e.item->textures[0]->IsOpaque() &&
               !e.item->textures[0]->IsMissing();
    });
    return last == entries.rend() ? std::optional<size_t>() : last->batch;
}

} // namespace engine
