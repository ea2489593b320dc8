/*
 * Turns a FreeType outline into a byte per pixel that tells how far the pixel's middle is from the
 * edge, and on which side. FreeType calls MoveTo, LineTo, ConicTo and CubicTo, which flatten the
 * curves into one list of segments. MakeDistanceField goes through that list twice, for the
 * nearest distance and for the winding that gives the sign, and then joins both. The work runs
 * with the bottom row first; rows are turned over only as the bytes are written.
 */
#include "engine/fonts/distance_field.h"

#include "engine/base/math.h"

#include <ft2build.h>
#include FT_OUTLINE_H

namespace engine {
namespace {

struct Segment {
    Vector2 a, b;
};

struct Flattener {
    std::vector<Segment> segments;
    Vector2 at;

    void Line(Vector2 to) {
        // Segments without length are left out, as 1 / Dot(d, d) would divide by zero for them.
        // They do occur: FreeType closes a contour with a line to its start, even when the pen is
        // there already.
        if (!(to == at)) segments.push_back({at, to});
        at = to;
    }
};

Vector2 Of(const FT_Vector* v) { return {float(v->x) / 64, float(v->y) / 64}; }

// Zero tells FreeType to go on; any other answer would stop the outline there.
int MoveTo(const FT_Vector* to, void* out) {
    static_cast<Flattener*>(out)->at = Of(to);
    return 0;
}
int LineTo(const FT_Vector* to, void* out) {
    static_cast<Flattener*>(out)->Line(Of(to));
    return 0;
}
int ConicTo(const FT_Vector* control, const FT_Vector* to, void* out) {
    Flattener& f = *static_cast<Flattener*>(out);
    const Vector2 a = f.at, b = Of(control), c = Of(to);
    // The more the curve bends, the more steps it gets. From (0,0) over (8,8) to (16,0), the
    // length is 16, sqrt(32) is 5.6, and that makes 6 steps. Below the limit of 16 steps the lines
    // stay within 1/8 pixel of the curve.
    const int steps = std::clamp(int(std::sqrt((a - b * 2 + c).Length() * 2)) + 1, 1, 16);
    for (int i = 1; i <= steps; i++) {
        const float t = float(i) / float(steps);
        f.Line(Lerp(Lerp(a, b, t), Lerp(b, c, t), t));
    }
    return 0;
}
int CubicTo(const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* out) {
    Flattener& f = *static_cast<Flattener*>(out);
    const Vector2 a = f.at, b = Of(control1), c = Of(control2), d = Of(to);
    // An S-shaped curve bends at both ends, so the stronger bend decides.
    const float bend = std::max((a - b * 2 + c).Length(), (b - c * 2 + d).Length());
    const int steps = std::clamp(int(std::sqrt(bend * 4)) + 1, 1, 16);
    for (int i = 1; i <= steps; i++) {
        const float t = float(i) / float(steps);
        const Vector2 ab = Lerp(a, b, t), bc = Lerp(b, c, t), cd = Lerp(c, d, t);
        f.Line(Lerp(Lerp(ab, bc, t), Lerp(bc, cd, t), t));
    }
    return 0;
}

} // namespace

DistanceField MakeDistanceField(const FT_Outline& outline, int spread) {
    Flattener flat;
    const FT_Outline_Funcs into{MoveTo, LineTo, ConicTo, CubicTo, 0, 0};
    // A glyph without a shape, such as a space, ends here with a field that has no rows.
    if (FT_Outline_Decompose(const_cast<FT_Outline*>(&outline), &into, &flat) != 0 || flat.segments.empty()) return {};

    Vector2 low = flat.segments[0].a, high = low;
    for (const Segment& s : flat.segments) {
        low = {std::min({low.x, s.a.x, s.b.x}), std::min({low.y, s.a.y, s.b.y})};
        high = {std::max({high.x, s.a.x, s.b.x}), std::max({high.y, s.a.y, s.b.y})};
    }
    DistanceField field;
    // With a spread of 4, an outline from 1.3 to 9.2 gives left = 1 - 4 = -3 and width = 10 + 4 +
    // 3 = 17.
    field.left = int(std::floor(low.x)) - spread;
    field.bottom = int(std::floor(low.y)) - spread;
    field.width = int(std::ceil(high.x)) + spread - field.left;
    field.height = int(std::ceil(high.y)) + spread - field.bottom;

    // Squared distance of each pixel's middle to the nearest segment that comes near it.
    const float far = float(spread * spread);
    // Starting at the squared spread cuts the distance there: pixels that no segment comes near
    // keep it.
    std::vector<float> nearest(size_t(field.width) * field.height, far);
    for (const Segment& s : flat.segments) {
        // Taking off half a pixel puts the middles of pixels on whole numbers.
        const Vector2 a{s.a.x - float(field.left) - 0.5f, s.a.y - float(field.bottom) - 0.5f}, d = s.b - s.a;
        const float perLength = 1 / Dot(d, d);
        // Further away than `spread` the segment couldn't beat the starting value, so only its own
        // box, widened by that much, is visited.
        const int x0 = std::max(0, int(std::min(a.x, a.x + d.x)) - spread);
        const int x1 = std::min(field.width, int(std::max(a.x, a.x + d.x)) + spread + 2);
        const int y0 = std::max(0, int(std::min(a.y, a.y + d.y)) - spread);
        const int y1 = std::min(field.height, int(std::max(a.y, a.y + d.y)) + spread + 2);
        for (int y = y0; y < y1; y++) {
            float* row = nearest.data() + size_t(y) * field.width;
            const float py = float(y) - a.y;
            for (int x = x0; x < x1; x++) {
                const float px = float(x) - a.x;
                // The nearest point on the endless line, held between the segment's two ends.
                const float t = std::min(std::max((px * d.x + py * d.y) * perLength, 0.f), 1.f);
                const float ex = px - t * d.x, ey = py - t * d.y;
                row[x] = std::min(row[x], ex * ex + ey * ey);
            }
        }
    }

    // Inside is where the outline winds round a pixel's middle: each segment counts for all that lies right of it.
    std::vector<int> winding(size_t(field.width) * field.height);
    for (const Segment& s : flat.segments) {
        const float ay = s.a.y - float(field.bottom) - 0.5f, by = s.b.y - float(field.bottom) - 0.5f;
        const int turn = by > ay ? 1 : -1;
        const int from = std::max(0, int(std::ceil(std::min(ay, by))));
        // The lower end counts and the upper doesn't, so a corner shared by segments from 2 to 5
        // and 5 to 9 is counted once in row 5. A level segment covers no row, which also keeps by
        // - ay from being zero in the division.
        for (int y = from; float(y) < std::max(ay, by) && y < field.height; y++) {
            const float x = Lerp(s.a.x, s.b.x, (float(y) - ay) / (by - ay)) - float(field.left) - 0.5f;
            // Marks the first pixel whose middle isn't left of the crossing: 3.2 marks column 4.
            // The running sum below carries the mark to the rest of the row.
            const int column = std::max(0, int(std::ceil(x)));
            if (column < field.width) winding[size_t(y) * field.width + column] += turn;
        }
    }
    field.rows.resize(nearest.size());
    for (int y = 0; y < field.height; y++) {
        int inside = 0;
        for (int x = 0; x < field.width; x++) {
            const size_t at = size_t(y) * field.width + x;
            inside += winding[at];
            // Any winding but zero is inside, so it doesn't matter which way round the font draws
            // its contours.
            const float distance = std::sqrt(nearest[at]) * (inside ? 1.f : -1.f);
            // With a spread of 4, a distance of 4 inside gives 255, the edge 128, and 4 outside 1.
            field.rows[size_t(field.height - 1 - y) * field.width + x] =
                uint8_t(std::clamp(128 + distance * 127.f / float(spread), 0.f, 255.f) + 0.5f);
        }
    }
    return field;
}

} // namespace engine
