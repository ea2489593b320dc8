#include "atlas.h"

#include "engine/draw/levels.h"
#include "engine/draw/sprite_art.h"
#include "picture.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>
#include <cstring>

namespace pack {
namespace {

constexpr int PageSide = 2016;
constexpr int Halvings = 2; // each page is also written at a half and a quarter of its size
// Pictures that are longer, or have more pixels, get their own page: few of those are shown at once, and one shouldn't
// keep the others in memory. The longest fill it to the edge, so that a place hides what lies behind it.
constexpr int OwnLength = 1080, OwnPixels = 240'000, OwnPixelsOnDemand = 80'000;
constexpr int Margin = 2; // each picture's edge is repeated this far, so that scaling never picks up a neighbour

struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

// The part that isn't empty, with one clear pixel around it where there is one. Sliced pictures stay whole.
Box Trim(const Sprite& sprite) {
    const engine::Pixels& p = sprite.pixels;
    if (sprite.border != std::array<float, 4>{}) return {0, 0, p.width, p.height};
    int left = p.width, right = -1, top = p.height, bottom = -1;
    for (int y = 0; y < p.height; ++y) {
        for (int x = 0; x < p.width; ++x) {
            if (p.rgba[(size_t(y) * p.width + x) * 4 + 3] == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        }
    }
    if (right < 0) return {0, 0, 1, 1};
    left = std::max(left - 1, 0);
    top = std::max(top - 1, 0);
    right = std::min(right + 1, p.width - 1);
    bottom = std::min(bottom + 1, p.height - 1);
    return {left, top, right - left + 1, bottom - top + 1};
}

bool IsEmpty(const engine::Pixels& p, int left, int top, int right, int bottom) {
    for (int y = std::max(top, 0); y < std::min(bottom, p.height); ++y)
        for (int x = std::max(left, 0); x < std::min(right, p.width); ++x)
            if (p.rgba[(size_t(y) * p.width + x) * 4 + 3] != 0) return false;
    return true;
}

// Where a large picture has anything, in cells of its trimmed part, as a field of the index. Nothing if that would
// spare the screen little: empty pixels take as long to draw as others.
std::string Patches(const Sprite& sprite, Box part) {
    constexpr int Cells = engine::PatchCells;
    constexpr int Around = 4;       // pixels that smoothing may reach
    constexpr float Large = 50'000; // square layout units
    if (sprite.border != std::array<float, 4>{} ||
        float(part.width * part.height) < Large * sprite.scale * sprite.scale)
        return "";
    const auto isEmpty = [&](int x, int y) {
        return IsEmpty(sprite.pixels, part.x + part.width * x / Cells - Around,
                       part.y + part.height * y / Cells - Around, part.x + part.width * (x + 1) / Cells + Around,
                       part.y + part.height * (y + 1) / Cells + Around);
    };
    std::vector<Box> patches;
    int filled = 0;
    for (int y = 0; y < Cells; ++y)
        for (int x = 0; x < Cells; ++x) {
            const int from = x;
            while (x < Cells && !isEmpty(x, y)) ++x;
            filled += x - from;
            const auto above = std::ranges::find_if(
                patches, [&](const Box& b) { return b.x == from && b.width == x - from && b.y + b.height == y; });
            if (above != patches.end())
                ++above->height;
            else if (x > from)
                patches.push_back({from, y, x - from, 1});
        }
    if (patches.empty() || filled > Cells * Cells * 0.85) return "";
    std::string list;
    for (const Box& b : patches)
        list += (list.empty() ? "[" : ",[") + std::to_string(b.x) + "," + std::to_string(b.y) + "," +
                std::to_string(b.width) + "," + std::to_string(b.height) + "]";
    return ",\"patches\":[" + list + "]";
}

void Copy(const engine::Pixels& from, Box part, engine::Pixels& page, int atX, int atY, int margin) {
    for (int y = -margin; y < part.height + margin; ++y) {
        const int fromY = part.y + std::clamp(y, 0, part.height - 1);
        for (int x = -margin; x < part.width + margin; ++x) {
            const int fromX = part.x + std::clamp(x, 0, part.width - 1);
            std::memcpy(&page.rgba[(size_t(atY + y) * page.width + atX + x) * 4],
                        &from.rgba[(size_t(fromY) * from.width + fromX) * 4], 4);
        }
    }
}

struct Atlas {
    std::string index; // JSON
    std::vector<engine::Pixels> pages;
};

struct Place {
    Box trimmed, at;
    int page = 0;
};

// Sides that can be halved four times are quicker to make smaller when the game loads them. None is a power of two:
// where the processor draws, each mix of such pages and others would need a program of its own.
int RoundedSide(int side) {
    side = (side + 15) / 16 * 16;
    return std::has_single_bit(unsigned(side)) ? side + 16 + (side == 16) * 16 : side;
}

// On new pages, in rows from the top, the tallest first; a picture goes into the first row that has room for it.
void LayTogether(std::vector<Place*> places, std::vector<Box>& pages) {
    std::ranges::stable_sort(places, std::greater(), [](const Place* p) { return p->trimmed.height; });
    double area = 0;
    int widest = 0;
    for (const Place* p : places) {
        area += double(p->trimmed.width + 2 * Margin) * (p->trimmed.height + 2 * Margin);
        widest = std::max(widest, p->trimmed.width + 2 * Margin);
    }
    const int square = places.size() > 1 ? int(std::sqrt(area * 1.1)) + 1 : 0;
    const int width = RoundedSide(std::clamp(square, widest, PageSide));
    struct Row {
        int page, y, height, used;
    };
    std::vector<Row> rows;
    for (Place* place : places) {
        const int w = place->trimmed.width + 2 * Margin, h = place->trimmed.height + 2 * Margin;
        auto row = std::ranges::find_if(rows, [&](const Row& r) { return r.height >= h && r.used + w <= width; });
        if (row == rows.end()) {
            int y = rows.empty() ? PageSide : rows.back().y + rows.back().height;
            if (y + h > PageSide) {
                y = 0;
                pages.push_back({0, 0, width, 0});
            }
            rows.push_back({int(pages.size()) - 1, y, h, 0});
            pages.back().height = RoundedSide(y + h);
            row = rows.end() - 1;
        }
        place->page = row->page;
        place->at = {row->used + Margin, row->y + Margin, place->trimmed.width, place->trimmed.height};
        row->used += w;
    }
}

Atlas BuildAtlas(const std::string& name, std::vector<Sprite> sprites, float zoom, bool onDemand) {
    std::vector<Place> places(sprites.size());
    std::vector<Place*> shared;
    std::vector<Box> sizes; // of the pages
    for (size_t i = 0; i < sprites.size(); ++i) {
        Place& place = places[i];
        place.trimmed = Trim(sprites[i]);
        if (std::max(place.trimmed.width, place.trimmed.height) > OwnLength) {
            place.at = {0, 0, place.trimmed.width, place.trimmed.height};
            place.page = int(sizes.size());
            sizes.push_back(place.at);
        } else if (place.trimmed.width * place.trimmed.height > (onDemand ? OwnPixelsOnDemand : OwnPixels)) {
            LayTogether({&place}, sizes);
        } else {
            shared.push_back(&place);
        }
    }
    LayTogether(std::move(shared), sizes);
    const int pages = int(sizes.size());

    Atlas atlas;
    for (const Box& size : sizes)
        atlas.pages.push_back({size.width, size.height, std::vector<uint8_t>(size_t(size.width) * size.height * 4)});
    atlas.index = "{\"pages\":[";
    for (int i = 0; i < pages; ++i) atlas.index += (i ? ",\"" : "\"") + name + "." + std::to_string(i) + ".tex\"";
    atlas.index += "],\"sizes\":[";
    for (int i = 0; i < pages; ++i)
        atlas.index += (i ? ",[" : "[") + std::to_string(sizes[i].width) + "," + std::to_string(sizes[i].height) + "]";
    atlas.index +=
        "],\"halvings\":" + std::to_string(Halvings) + ",\"zoom\":" + std::to_string(zoom) + ",\"sprites\":{";
    for (size_t i = 0; i < sprites.size(); ++i) {
        const Sprite& s = sprites[i];
        const Place& p = places[i];
        const bool own = p.at.width == sizes[p.page].width && p.at.height == sizes[p.page].height;
        Copy(s.pixels, p.trimmed, atlas.pages[p.page], p.at.x, p.at.y, own ? 0 : Margin);
        char line[512];
        std::snprintf(line, sizeof line,
                      "%s\n\"%s\":{\"page\":%d,\"rect\":[%d,%d,%d,%d],\"size\":[%d,%d],\"offset\":[%d,%d],"
                      "\"pivot\":[%g,%g],\"border\":[%g,%g,%g,%g],\"scale\":%g",
                      i ? "," : "", s.name.c_str(), p.page, p.at.x, p.at.y, p.at.width, p.at.height, s.pixels.width,
                      s.pixels.height, p.trimmed.x, s.pixels.height - p.trimmed.y - p.trimmed.height, s.pivot[0],
                      s.pivot[1], s.border[0] * s.scale, s.border[1] * s.scale, s.border[2] * s.scale,
                      s.border[3] * s.scale, s.scale);
        atlas.index += line + Patches(s, p.trimmed);
        if (s.mirrored) atlas.index += ",\"mirrored\":true";
        if (s.shines) atlas.index += ",\"shines\":true";
        atlas.index += '}';
    }
    atlas.index += "}}\n";
    return atlas;
}

// Premultiplied colours stay within their opacity, which isn't changed.
engine::Pixels InSteps(engine::Pixels pixels, int step) {
    if (step == 1) return pixels;
    for (size_t i = 0; i < pixels.rgba.size(); i += 4)
        for (size_t channel = i; channel < i + 3; ++channel)
            pixels.rgba[channel] =
                uint8_t(std::min((pixels.rgba[channel] + step / 2) / step * step, int(pixels.rgba[i + 3])));
    return pixels;
}

} // namespace

std::vector<std::string> WriteAtlas(const fs::path& out, const std::string& path, std::vector<Sprite> sprites,
                                    float zoom, int colorStep) {
    const std::string name = fs::path(path).stem();
    const Atlas atlas = BuildAtlas(name, std::move(sprites), zoom, path.find("/on_demand/") != path.npos);
    std::vector<std::string> written{path};
    WriteFile(out / path, atlas.index);
    for (size_t i = 0; i < atlas.pages.size(); ++i)
        for (int times = 0; times <= Halvings; ++times)
            written.push_back(engine::HalvedTextureName(
                (fs::path(path).parent_path() / (name + "." + std::to_string(i) + ".tex")).string(), times));
    Parallel(written.size() - 1, [&](size_t i) {
        const engine::Pixels& page = atlas.pages[i / (Halvings + 1)];
        std::vector<engine::Pixels> smaller = engine::SmallerLevels(page, int(i % (Halvings + 1)));
        WritePicture(out / written[i + 1], InSteps(smaller.empty() ? page : std::move(smaller.back()), colorStep));
    });
    return written;
}

} // namespace pack
