/*
 * Turns picture files into textures, and a JSON index with its page files into an atlas of
 * sprites. Atlas::Read first parses the whole index into plain entries, then makes one surface for
 * each page with a callback that can fetch its pixels, and last the sprites, which share those
 * surfaces. The index counts in pixels of a page; sprites count in units, and ArtOf converts
 * between them. A broken index gives no atlas at all, while a page that can't be read is logged
 * when its callback runs.
 */
#include "engine/draw/sprite.h"

#include "engine/base/log.h"
#include "engine/draw/jpeg.h"
#include "engine/draw/png.h"
#include "engine/draw/pointing_sprite.h"
#include "engine/draw/shining_sprite.h"
#include "engine/formats/json.h"

namespace engine {
namespace {

std::span<const uint8_t> Bytes(std::string_view text) {
    // The span looks into the same memory, so the text must outlive it.
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// The first bytes decide, not the file's name. Whatever is neither of the first two kinds goes to
// the PNG reader.
std::optional<Pixels> ReadPicture(std::string_view file) {
    if (file.starts_with("BTEX")) return ReadTexture(Bytes(file));
    return file.starts_with("\xff\xd8") ? ReadJpeg(Bytes(file)) : ReadPng(Bytes(file));
}

// Only the BTEX kind is read in strips; other pictures are decoded whole and handed over as a
// single strip at 0. Their size must be the one the index gave, because the sprites' places on the
// page were divided by it.
bool ReadStrips(std::string_view file, int width, int height, const TakeStrip& take) {
    if (file.starts_with("BTEX")) return ReadTextureStrips(Bytes(file), width, height, take);
    std::optional<Pixels> whole = ReadPicture(file);
    if (!whole || whole->width != width || whole->height != height) return false;
    take(0, *whole);
    return true;
}

// What the index says of one sprite, in pixels of its page.
struct Entry {
    std::string name;
    size_t page = 0;
    // The rect is x, y, width and height on the page. The size is that of the whole picture before
    // trimming, and the offset tells where the rect lies in it. Scale is pixels per unit.
    float rect[4] = {}, size[2] = {}, offset[2] = {}, pivot[2] = {0.5f, 0.5f}, border[4] = {}, scale = 1;
    bool mirrored = false, shines = false;
    std::vector<Rect> patches;
};

// Numbers beyond the room in `into` are read and dropped; missing ones leave the old values. A
// pivot of [0.2] thus becomes 0.2, 0.5.
void ReadNumbers(TokenReader& r, std::span<float> into) {
    if (r.Current() != Token::List) r.Fail("a list of numbers should stand here");
    size_t i = 0;
    while (r.Next() != Token::ListEnd) {
        if (r.Current() != Token::Int && r.Current() != Token::Float) r.Fail("this should be a number");
        if (i < into.size()) into[i++] = float(r.Float());
    }
}

std::vector<Rect> ReadPatches(TokenReader& r) {
    if (r.Current() != Token::List) r.Fail("a list of patches should stand here");
    std::vector<Rect> patches;
    while (r.Next() != Token::ListEnd) {
        float cells[4] = {};
        ReadNumbers(r, cells);
        // From cells to fractions of the inked rect, counted from its top left, as DrawSimple
        // takes them.
        patches.push_back({cells[0] / PatchCells, cells[1] / PatchCells, cells[2] / PatchCells, cells[3] / PatchCells});
    }
    return patches;
}

// Each branch must leave the reader on the last token of its value, so that the loop's Next finds
// the following key or the end. "mirrored" and "shines" count by being there; their values aren't
// looked at.
Entry ReadEntry(TokenReader& r) {
    Entry e;
    if (r.Current() != Token::Map) r.Fail("a sprite should stand here");
    while (r.Next() != Token::MapEnd) {
        const std::string key(r.Text());
        r.Next();
        if (key == "page")
            e.page = size_t(r.Int());
        else if (key == "rect")
            ReadNumbers(r, e.rect);
        else if (key == "size")
            ReadNumbers(r, e.size);
        else if (key == "offset")
            ReadNumbers(r, e.offset);
        else if (key == "pivot")
            ReadNumbers(r, e.pivot);
        else if (key == "border")
            ReadNumbers(r, e.border);
        else if (key == "patches")
            e.patches = ReadPatches(r);
        else if (key == "scale")
            e.scale = float(r.Float());
        else if (key == "mirrored")
            e.mirrored = true;
        else if (key == "shines")
            e.shines = true;
        else
            r.Skip();
    }
    return e;
}

struct AtlasIndex {
    std::vector<std::string> files; // a page each
    // Runs parallel to `files`; an entry's page number counts in both.
    std::vector<std::array<float, 2>> sizes;
    std::vector<Entry> entries;
    int halvings = 0;
    float zoom = 1;
};

AtlasIndex ReadAtlasIndex(std::string_view text) {
    AtlasIndex index;
    JsonReader r(text);
    if (r.Next() != Token::Map) r.Fail("an atlas should stand here");
    while (r.Next() != Token::MapEnd) {
        const std::string key(r.Text());
        r.Next();
        if (key == "pages" && r.Current() == Token::List) {
            while (r.Next() != Token::ListEnd) index.files.emplace_back(r.Text());
        } else if (key == "sizes" && r.Current() == Token::List) {
            while (r.Next() != Token::ListEnd) ReadNumbers(r, index.sizes.emplace_back());
        } else if (key == "halvings" && r.Current() == Token::Int) {
            index.halvings = int(std::clamp<int64_t>(r.Int(), 0, 2));
        } else if (key == "zoom" && r.Current() == Token::Float) {
            index.zoom = std::max(float(r.Float()), 0.01f);
        } else if (key == "sprites" && r.Current() == Token::Map) {
            while (r.Next() != Token::MapEnd) {
                std::string sprite(r.Text());
                r.Next();
                index.entries.push_back(ReadEntry(r));
                index.entries.back().name = std::move(sprite);
            }
        } else {
            r.Skip();
        }
    }
    // Atlas::Read takes a size for each file by the same number, so the lists must be equally
    // long.
    if (index.sizes.size() != index.files.size()) r.Fail("each page needs its size");
    // ArtOf divides by these sizes. A size with a number missing is caught here too: [1024] leaves
    // the height at 0.
    for (const auto& [width, height] : index.sizes)
        if (!(std::min(width, height) >= 1 && std::max(width, height) <= LargestTextureSide))
            r.Fail("no page can have such a size");
    return index;
}

// From pixels of its page to units, all but the page itself.
SpriteArt ArtOf(Entry& e, const std::array<float, 2>& pageSize) {
    const auto [width, height] = pageSize;
    // Units per pixel: at a scale of 100, a picture 200 pixels wide becomes 2 units wide. The uv
    // is a fraction of the page instead, so a rect at 256 on a page 1024 wide starts at 0.25. The
    // pivot isn't scaled. The caller must have made sure that the scale is above 0.
    const float k = 1 / e.scale;
    SpriteArt art;
    art.uv = {e.rect[0] / width, e.rect[1] / height, e.rect[2] / width, e.rect[3] / height};
    art.size = {e.size[0] * k, e.size[1] * k};
    art.inked = {e.offset[0] * k, e.offset[1] * k, e.rect[2] * k, e.rect[3] * k};
    art.pivot = {e.pivot[0], e.pivot[1]};
    art.border = {e.border[0] * k, e.border[1] * k, e.border[2] * k, e.border[3] * k};
    // Moved out of the entry, which has none afterwards. Without patches the pointer stays null,
    // and DrawSimple draws one quad for the whole.
    if (!e.patches.empty()) art.patches = std::make_shared<std::vector<Rect>>(std::move(e.patches));
    return art;
}

// An entry that is both mirrored and shining becomes a PointingSprite, since that is asked first.
std::unique_ptr<Sprite> MakeSprite(Entry&& e, SpriteArt&& art) {
    if (e.mirrored) return std::make_unique<PointingSprite>(std::move(e.name), std::move(art));
    if (e.shines) return std::make_unique<ShiningSprite>(std::move(e.name), std::move(art));
    return std::make_unique<Sprite>(std::move(e.name), std::move(art));
}

} // namespace

std::unique_ptr<Texture> Texture::Read(std::string_view file) {
    // The picture comes from outside, where a megabyte may fill a gigabyte.
    const std::optional<Pixels> pixels =
        file.starts_with("\x89PNG") ? ReadPng(Bytes(file), LargestTextureSide) : ReadPicture(file);
    return pixels ? std::make_unique<Texture>(Surface::FromPixels(*pixels)) : nullptr;
}

std::unique_ptr<Texture> Texture::Canvas(int width, int height) {
    return std::make_unique<Texture>(Surface::Canvas(width, height));
}

std::unique_ptr<Sprite> Sprite::Of(const Texture& texture, Vector2 pivot) {
    SpriteArt art;
    art.page = texture.GetSurface();
    // One unit per pixel here, unlike sprites from an atlas, which have a scale.
    art.size = {float(texture.Width()), float(texture.Height())};
    art.inked = {0, 0, art.size.x, art.size.y};
    art.pivot = pivot;
    return std::make_unique<Sprite>(std::string(), std::move(art));
}

float Sprite::OpacityAt(Vector2 place) const {
    if (!art.inked.Contains(place) || !art.page) return 0;
    // Places count from the bottom, the page from its top, hence the flip. With ink from 0, 0 and
    // 2 units on each side, the place 0.5, 1.5 becomes the part 0.25, 0.25.
    const Vector2 part{(place.x - art.inked.x) / art.inked.width, 1 - (place.y - art.inked.y) / art.inked.height};
    return art.page->AlphaAt({art.uv.x + part.x * art.uv.width, art.uv.y + part.y * art.uv.height});
}

std::unique_ptr<Atlas> Atlas::Read(std::string_view text, const std::string& name, PageReader readPage) {
    AtlasIndex index;
    try {
        index = ReadAtlasIndex(text);
    } catch (const FormatError& e) {
        Log::Error("The atlas " + name + " is broken: " + e.what());
        return nullptr;
    }

    std::vector<std::shared_ptr<Surface>> pages;
    const auto sourceOf = [&](const std::string& file) {
        // File and reader are captured by copy, so the callback doesn't depend on the index, which
        // is gone when Read returns.
        return [file, readPage](int width, int height, const TakeStrip& take) {
            const std::optional<std::string> bytes = readPage(file);
            if (bytes && ReadStrips(*bytes, width, height, take)) return true;
            Log::Error("The atlas page " + file + " can't be read");
            return false;
        };
    };
    for (size_t i = 0; i < index.files.size(); i++) {
        const std::string& file = index.files[i];
        std::vector<Surface::Source> smaller;
        for (int level = 1; level <= index.halvings; level++)
            smaller.push_back(sourceOf(HalvedTextureName(file, level)));
        // Most of the page decides; the few sprites that want more ask for it when they are shown.
        float area = 0, scales = 0;
        for (const Entry& e : index.entries)
            if (e.page == i) {
                // A mean of the scales, weighted by area: 30000 pixels at 100 and 10000 at 200
                // make 5000000 / 40000 = 125, which a zoom of 1.25 turns into 100. A page without
                // sprites gets 1.
                area += e.rect[2] * e.rect[3];
                scales += e.rect[2] * e.rect[3] * e.scale;
            }
        pages.push_back(Surface::FromSource(int(index.sizes[i][0]), int(index.sizes[i][1]), sourceOf(file),
                                            std::move(smaller), area > 0 ? scales / area / index.zoom : 1));
    }
    auto atlas = std::make_unique<Atlas>();
    for (Entry& e : index.entries) {
        // Such an entry is left out silently and the others still load. A page number of -1 has
        // become a huge one by now and is caught as well; a scale of 0 would divide by zero in
        // ArtOf.
        if (e.page >= pages.size() || !(e.scale > 0)) continue;
        SpriteArt art = ArtOf(e, index.sizes[e.page]);
        art.page = pages[e.page];
        // ArtOf has already taken the patches and this takes the name, so the entry is spent and
        // the name is asked of the sprite. The map points at the sprite itself, which the atlas
        // owns. If a name comes twice, the first sprite keeps it.
        Sprite& sprite = *atlas->sprites.emplace_back(MakeSprite(std::move(e), std::move(art)));
        atlas->byName.emplace(sprite.Name(), &sprite);
    }
    return atlas;
}

// An unknown name gives an empty reference, without a word in the log.
Ref<Sprite> Atlas::Get(std::string_view name) const {
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

template const Class& ClassOf<Sprite>();

} // namespace engine
