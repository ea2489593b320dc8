#include "engine/draw/shapes.h"

namespace engine {
namespace {

// Where the inked part of a picture lies when the whole of it fills `area`.
Rect Inked(const SpriteArt& art, Rect area) {
    if (!art.page || art.size.x <= 0 || art.size.y <= 0) return area;
    const float kx = area.width / art.size.x, ky = area.height / art.size.y;
    return {area.x + art.inked.x * kx, area.y + art.inked.y * ky, art.inked.width * kx, art.inked.height * ky};
}

// A part by its edges: neighbours are given the very same numbers, so that no gap can show between them.
struct Part {
    float left, bottom, right, top;
    bool IsEmpty() const { return right <= left || top <= bottom; }
};

// `uv` as on the page, from the top left.
void Put(Vertex* v, const Part& p, const Part& uv, const Matrix& placement, uint32_t color) {
    v[0] = {placement.Point({p.left, p.bottom}), {uv.left, uv.bottom}, color};
    v[1] = {placement.Point({p.left, p.top}), {uv.left, uv.top}, color};
    v[2] = {placement.Point({p.right, p.top}), {uv.right, uv.top}, color};
    v[3] = {placement.Point({p.right, p.bottom}), {uv.right, uv.bottom}, color};
}

// The lines that cut one side of a sliced picture: its places in the area and on the page.
struct Cuts {
    float at[4], uv[4];
};

Cuts Cut(float start, float length, float low, float high, float size, float inkedStart, float inkedLength,
         float uvStart, float uvLength, float shrink) {
    Cuts c;
    const float inkedEnd = inkedStart + inkedLength;
    // What was trimmed off the edge counts as a part of the border.
    c.at[0] = start + std::min(inkedStart, low) * shrink;
    c.at[1] = start + low * shrink;
    c.at[2] = start + length - high * shrink;
    c.at[3] = start + length - std::min(size - inkedEnd, high) * shrink;
    const float places[4] = {std::min(inkedStart, low), low, size - high, size - std::min(size - inkedEnd, high)};
    for (int i = 0; i < 4; i++)
        c.uv[i] =
            uvStart + (inkedLength > 0 ? std::clamp((places[i] - inkedStart) / inkedLength, 0.f, 1.f) : 0) * uvLength;
    return c;
}

struct Slices {
    Cuts x, y;
    Part Area(int column, int row) const { return {x.at[column], y.at[row], x.at[column + 1], y.at[row + 1]}; }
    Part Uv(int column, int row) const { return {x.uv[column], y.uv[row], x.uv[column + 1], y.uv[row + 1]}; }
};

// Squeezed into a narrow strip, a middle would blur, as such small copies of a picture are: less of it is shown
// instead.
void KeepSharp(float& from, float& to, float natural, float shown) {
    const float part = natural > 0 ? std::min(1.f, 2 * shown / natural) : 1, middle = (from + to) / 2;
    from = Lerp(middle, from, part);
    to = Lerp(middle, to, part);
}

Slices Slice(const SpriteArt& art, const Rect& area, float borderScale) {
    const Border& b = art.border;
    // Where there isn't room for the whole border, it gets smaller on all sides, so that round corners stay round.
    const float shrink = std::min(
        {borderScale, area.width / std::max(b.left + b.right, 1e-6f), area.height / std::max(b.bottom + b.top, 1e-6f)});
    // Vertical places count from the bottom, the page from its top.
    return {Cut(area.x, area.width, b.left, b.right, art.size.x, art.inked.x, art.inked.width, art.uv.x, art.uv.width,
                shrink),
            Cut(area.y, area.height, b.bottom, b.top, art.size.y, art.inked.y, art.inked.height,
                art.uv.y + art.uv.height, -art.uv.height, shrink)};
}

} // namespace

void DrawSimple(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color) {
    item.SetTexture(art.page);
    const Rect r = Inked(art, area), &uv = art.uv;
    static constexpr Rect Whole{0, 0, 1, 1};
    // Between patches that are turned, single pixels would be missed.
    const bool patched = art.patches && placement.right.y == 0 && placement.up.x == 0;
    const std::span<const Rect> patches = patched ? std::span(*art.patches) : std::span(&Whole, 1);
    Vertex* v = item.Quads(patches.size()).data();
    for (const Rect& p : patches) {
        Put(v,
            {r.x + p.x * r.width, r.y + (1 - p.Top()) * r.height, r.x + p.Right() * r.width,
             r.y + (1 - p.y) * r.height},
            {uv.x + p.x * uv.width, uv.y + p.Top() * uv.height, uv.x + p.Right() * uv.width, uv.y + p.y * uv.height},
            placement, color.Packed());
        v += 4;
    }
}

void DrawSliced(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color, bool middle,
                float borderScale) {
    if (!art.page || art.border == Border{}) return DrawSimple(item, art, area, placement, color);
    item.SetTexture(art.page);
    const Slices slices = Slice(art, area, borderScale);
    auto shown = [&](int column, int row) {
        return middle ? !slices.Area(column, row).IsEmpty() : column != 1 || row != 1;
    };
    size_t count = 0;
    for (int i = 0; i < 9; i++) count += shown(i / 3, i % 3);
    Vertex* v = item.Quads(count).data();
    for (int i = 0; i < 9; i++) {
        if (!shown(i / 3, i % 3)) continue;
        const Part place = slices.Area(i / 3, i % 3);
        Part uv = slices.Uv(i / 3, i % 3);
        if (i / 3 == 1)
            KeepSharp(uv.left, uv.right, art.size.x - art.border.left - art.border.right, place.right - place.left);
        if (i % 3 == 1)
            KeepSharp(uv.bottom, uv.top, art.size.y - art.border.bottom - art.border.top, place.top - place.bottom);
        Put(v, place, uv, placement, color.Packed());
        v += 4;
    }
}

void DrawTiled(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color) {
    if (!art.page || art.size.x <= 0 || art.size.y <= 0) return DrawSimple(item, art, area, placement, color);
    item.SetTexture(art.page);
    const Slices slices = Slice(art, area, 1);
    const Border& b = art.border;
    static constexpr int MostTiles = 100; // in each direction; larger areas get larger tiles
    auto tilesOf = [](float length, float tile) {
        return tile > 0 && length > 0 ? std::clamp(int(std::ceil(length / tile - 0.001f)), 1, MostTiles) : 1;
    };
    const float width = std::max(art.size.x - b.left - b.right, (slices.x.at[2] - slices.x.at[1]) / MostTiles);
    const float height = std::max(art.size.y - b.bottom - b.top, (slices.y.at[2] - slices.y.at[1]) / MostTiles);
    const int across = tilesOf(slices.x.at[2] - slices.x.at[1], width);
    const int upwards = tilesOf(slices.y.at[2] - slices.y.at[1], height);
    auto visit = [&](auto&& put) {
        for (int column = 0; column < 3; column++)
            for (int row = 0; row < 3; row++) {
                const Part part = slices.Area(column, row), uv = slices.Uv(column, row);
                if (part.IsEmpty()) continue;
                const int nx = column == 1 ? across : 1, ny = row == 1 ? upwards : 1;
                // The last tile of a row is cut off where the part ends.
                auto edge = [](float from, float to, float tile, int i, int count) {
                    return i == count ? to : from + float(i) * tile;
                };
                for (int x = 0; x < nx; x++)
                    for (int y = 0; y < ny; y++) {
                        const Part place{edge(part.left, part.right, width, x, nx),
                                         edge(part.bottom, part.top, height, y, ny),
                                         edge(part.left, part.right, width, x + 1, nx),
                                         edge(part.bottom, part.top, height, y + 1, ny)};
                        const float kx = column == 1 ? (place.right - place.left) / width : 1;
                        const float ky = row == 1 ? (place.top - place.bottom) / height : 1;
                        put(place, Part{uv.left, uv.bottom, Lerp(uv.left, uv.right, kx), Lerp(uv.bottom, uv.top, ky)});
                    }
            }
    };
    size_t count = 0;
    visit([&](const Part&, const Part&) { count++; });
    Vertex* v = item.Quads(count).data();
    visit([&](const Part& place, const Part& uv) {
        Put(v, place, uv, placement, color.Packed());
        v += 4;
    });
}

void DrawFilled(DrawItem& item, const SpriteArt& art, Rect area, const Matrix& placement, Color color, FillWay way,
                int origin, bool clockwise, float amount) {
    amount = std::clamp(amount, 0.f, 1.f);
    if (amount >= 1) return DrawSimple(item, art, area, placement, color);
    item.SetTexture(art.page);
    if (amount <= 0) return item.Clear();

    const Rect whole = Inked(art, area);
    auto vertex = [&](Vector2 part) { // a place in the inked part, 0 to 1 from its bottom left
        return Vertex{placement.Point({whole.x + part.x * whole.width, whole.y + part.y * whole.height}),
                      {art.uv.x + part.x * art.uv.width, art.uv.y + (1 - part.y) * art.uv.height},
                      color.Packed()};
    };
    if (way == FillWay::Horizontal || way == FillWay::Vertical) {
        const bool flat = way == FillWay::Horizontal;
        // The amount counts in the whole picture, its invisible margin included.
        const float start = flat ? area.x : area.y, length = flat ? area.width : area.height;
        const float inkedStart = flat ? whole.x : whole.y, inkedLength = flat ? whole.width : whole.height;
        auto inInk = [&](float part) {
            return std::clamp((start + part * length - inkedStart) / inkedLength, 0.f, 1.f);
        };
        const float low = origin == 0 ? 0 : inInk(1 - amount), high = origin == 0 ? inInk(amount) : 1;
        std::span<Vertex> v = item.Quads(1);
        v[0] = vertex(flat ? Vector2{low, 0} : Vector2{0, low});
        v[1] = vertex(flat ? Vector2{low, 1} : Vector2{0, high});
        v[2] = vertex(flat ? Vector2{high, 1} : Vector2{1, high});
        v[3] = vertex(flat ? Vector2{high, 0} : Vector2{1, low});
        return;
    }

    // A fan round the centre, cut off at the picture's edge. Angles in degrees, clockwise from the top.
    Vector2 center{0.5f, 0.5f};
    float from = 0, sweep = 360;
    if (way == FillWay::Radial90) {
        constexpr Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
        center = corners[origin & 3];
        from = float(origin & 3) * 90;
        sweep = 90;
    } else if (way == FillWay::Radial180) {
        constexpr Vector2 sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
        center = sides[origin & 3];
        from = float(origin & 3) * 90 - 90;
        sweep = 180;
    } else {
        constexpr float starts[] = {180, 90, 0, 270};
        from = starts[origin & 3];
    }
    const float end = from + sweep;
    const float first = clockwise ? from : end - sweep * amount, last = clockwise ? from + sweep * amount : end;

    // Towards an angle, to the edge. Angles are those of a square, as on a clock's face stretched over the picture.
    auto edge = [&](float angle) {
        const float radians = angle * Pi / 180;
        const Vector2 d{std::sin(radians), std::cos(radians)};
        float reach = 10;
        if (d.x > 1e-5f) reach = std::min(reach, (1 - center.x) / d.x);
        if (d.x < -1e-5f) reach = std::min(reach, -center.x / d.x);
        if (d.y > 1e-5f) reach = std::min(reach, (1 - center.y) / d.y);
        if (d.y < -1e-5f) reach = std::min(reach, -center.y / d.y);
        return center + d * reach;
    };
    float angles[16];
    int count = 0;
    angles[count++] = first;
    float corners[16];
    int cornerCount = 0;
    for (const Vector2 corner : {Vector2{1, 1}, Vector2{1, 0}, Vector2{0, 0}, Vector2{0, 1}}) {
        const Vector2 d = corner - center;
        if (d == Vector2{}) continue;
        const float angle = std::atan2(d.x, d.y) * 180 / Pi;
        for (const float turn : {-360.f, 0.f, 360.f}) corners[cornerCount++] = angle + turn;
    }
    std::sort(corners, corners + cornerCount);
    for (int i = 0; i < cornerCount; i++)
        if (corners[i] > first + 0.01f && corners[i] < last - 0.01f && count < 15) angles[count++] = corners[i];
    angles[count++] = last;

    std::span<Vertex> v = item.Quads(size_t(count - 1));
    for (int i = 0; i + 1 < count; i++) {
        v[size_t(i) * 4] = vertex(center);
        v[size_t(i) * 4 + 1] = vertex(edge(angles[i]));
        v[size_t(i) * 4 + 2] = v[size_t(i) * 4 + 3] = vertex(edge(angles[i + 1]));
    }
}

void DrawLine(DrawItem& item, std::span<const Vector3> points, bool closed, float startWidth, float endWidth,
              Color start, Color end, Vector3 facing) {
    const size_t count = points.size(), pieces = count < 2 ? 0 : closed ? count : count - 1;
    std::span<Vertex> v = item.Quads(pieces * 3);
    if (!pieces) return;
    auto side = [&](Vector3 from, Vector3 to) {
        const Vector3 s = Cross(facing, to - from);
        const float length = s.Length();
        return length > 0 ? s / length : Vector3{};
    };
    auto at = [&](size_t i) { return points[(i + count) % count]; };
    // At a joint the edges of both pieces meet; very sharp ones are cut so that they don't shoot out.
    auto offset = [&](size_t i) {
        const bool hasBefore = closed || i > 0, hasAfter = closed || i + 1 < count;
        const Vector3 before = hasBefore ? side(at(i + count - 1), at(i)) : side(at(i), at(i + 1));
        const Vector3 after = hasAfter ? side(at(i), at(i + 1)) : before;
        const Vector3 sum = before + after;
        const float square = Dot(sum, sum);
        return square < 0.3f ? after : sum * (2 / square);
    };
    size_t quad = 0;
    for (size_t i = 0; i < pieces; i++) {
        const float ta = float(i) / float(pieces), tb = float(i + 1) / float(pieces);
        const size_t next = (i + 1) % count;
        const float wa = Lerp(startWidth, endWidth, ta) / 2, wb = Lerp(startWidth, endWidth, tb) / 2;
        const uint32_t ca = Lerp(start, end, ta).Packed(), cb = Lerp(start, end, tb).Packed();
        const uint32_t clear = 0x00FFFFFF;
        const Vector3 oa = offset(i), ob = offset(next);
        // The core, and on both sides an edge that fades out over an eighth of the width.
        const float places[4] = {-1, -0.75f, 0.75f, 1};
        for (int part = 0; part < 3; part++, quad++) {
            Vertex* q = &v[quad * 4];
            const float low = places[part], high = places[part + 1];
            q[0] = {at(i) + oa * (wa * low), {}, part == 0 ? ca & clear : ca, Vertex::NoTexture};
            q[1] = {at(i) + oa * (wa * high), {}, part == 2 ? ca & clear : ca, Vertex::NoTexture};
            q[2] = {at(next) + ob * (wb * high), {}, part == 2 ? cb & clear : cb, Vertex::NoTexture};
            q[3] = {at(next) + ob * (wb * low), {}, part == 0 ? cb & clear : cb, Vertex::NoTexture};
        }
    }
}

} // namespace engine
