/*
 * Measures how hard a painted thing is to find in its room. Sight::Of lays the thing, its shadow
 * and what covers it over the background, samples the result and sums up how much of it shows, how
 * it stands out along its contour and how busy its surroundings are. Effort turns these figures
 * into one number between 0 and 1, and EffortsPart::Nearest picks the run of such numbers whose
 * mean comes closest to a wanted one.
 */
#include "painted_room.h"

#include <cmath>
#include <numbers>
#include <numeric>

namespace pack {
namespace {

// Equal distances in it look equally far apart (OKLab).
struct Seen {
    float light = 0, red = 0, yellow = 0;

    static Seen Of(Color c) {
        // Undoes the sRGB curve, since the weights below apply to linear light.
        const auto linear = [](float v) { return v <= 0.04045f ? v / 12.92f : std::pow((v + 0.055f) / 1.055f, 2.4f); };
        const float r = linear(c.r), g = linear(c.g), b = linear(c.b);
        const float l = std::cbrt(0.4122215f * r + 0.5363325f * g + 0.0514460f * b);
        const float m = std::cbrt(0.2119035f * r + 0.6806995f * g + 0.1073970f * b);
        const float s = std::cbrt(0.0883025f * r + 0.2817188f * g + 0.6299787f * b);
        return {0.2104543f * l + 0.7936178f * m - 0.0040720f * s, 1.9779985f * l - 2.4285922f * m + 0.4505937f * s,
                0.0259040f * l + 0.7827718f * m - 0.8086758f * s};
    }
    // A step of colour is seen as well as twice that step of light.
    float To(const Seen& o) const {
        // Scaled so that black and white are 100 apart. A difference of 0.05 in red alone counts
        // 10, as much as 0.1 in light.
        return 100 * std::hypot(light - o.light, 2 * (red - o.red), 2 * (yellow - o.yellow));
    }
};

// How much the picture changes there.
float DetailAt(const Patch& patch, int x, int y) {
    const Color here = patch.At(x, y), across = patch.At(x + 3, y), down = patch.At(x, y + 3);
    return std::abs(here.r - across.r) + std::abs(here.g - across.g) + std::abs(here.b - across.b) +
           std::abs(here.r - down.r) + std::abs(here.g - down.g) + std::abs(here.b - down.b);
}

// Which ninth of its drawing a pixel shows.
size_t NinthAt(const PaintedPlace& painted, int x, int y) {
    const Place& place = *painted.place;
    // Takes the pixel back to the upright drawing by undoing the flattening of what lies, then the
    // turn, then the flip.
    const float angle = place.turn * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
    const float u = float(x) - painted.middleX;
    const float v = (float(y) - painted.middleY) / (place.pose == Place::Pose::Lies ? LyingHeight : 1);
    const float across = (u * cosine + v * sine) * (place.flip ? -1.f : 1.f), down = v * cosine - u * sine;
    // Maps -0.5 to 0.5 of the width or height to 0, 1 or 2; the clamp catches pixels just past the
    // edge. A pixel 0.2 of the width to the right and 0.4 of the height above the middle gives
    // column 2 and row 0, so ninth 2, the upper right.
    const auto third = [](float part) { return size_t(std::clamp(int((part + 0.5f) * 3), 0, 2)); };
    return third(down / painted.height) * 3 + third(across / painted.width);
}

constexpr int Inside = 5, Outside = 6; // pixels from the contour, clear of the dark line round all things
constexpr int Round = 64;              // pixels round a thing in which the eye compares

// How much there is to see round a thing.
float CrowdRound(const PaintedPlace& painted, const Patch& scene) {
    constexpr int Step = 8;
    constexpr float FullShelf = 0.2f;
    float details = 0, spots = 0;
    // DetailAt looks 3 pixels to the right and down, so the area shrinks by as much to keep both
    // within the scene.
    scene.Where().Grown(-3).Each([&](int x, int y) {
        if (x % Step != 0 || y % Step != 0) return;
        // The thing itself isn't part of its surroundings.
        if (painted.image.At(x, y).a * (1 - painted.overlay.At(x, y).a) > 0.5f) return;
        details += DetailAt(scene, x, y);
        spots += 1;
    });
    // An average detail of 0.1 gives 0.5, and anything from FullShelf up gives 1. Without any spot
    // the result is 0.
    return std::min(details / std::max(spots, 1.f) / FullShelf, 1.f);
}

} // namespace

Sight Sight::Of(const PaintedPlace& painted, const Patch& background) {
    const Area area = painted.image.Where(), wide = area.Grown(Round).Shared(WholeRoom);
    if (area.IsEmpty()) return {};
    Patch scene = background.Cut(wide);
    // In the order in which they cover each other: the overlay comes last, over the thing.
    for (const Patch* patch : {&painted.shadow, &painted.image, &painted.overlay}) scene.Add(*patch);
    const auto seen = [&](int x, int y) { return painted.image.At(x, y).a * (1 - painted.overlay.At(x, y).a); };

    Sight sight;
    float whole = 0, open = 0, details = 0, openDetails = 0, contour = 0, contrast = 0;
    std::array<float, 9> ink{};
    // Starts inside out, so that the first visible pixel sets all four sides.
    int left = area.Right(), right = area.x, top = area.Bottom(), bottom = area.y;
    for (int y = area.y; y < area.Bottom(); y += 2)
        for (int x = area.x; x < area.Right(); x += 2) {
            const Color here = painted.image.At(x, y);
            // Skips the soft rim, and keeps the division below away from zero.
            if (here.a < 0.5f) continue;
            const float share = seen(x, y) / here.a;
            const float detail = DetailAt(painted.image, x, y);
            whole += 1;
            open += share;
            details += detail;
            openDetails += detail * share;
            const size_t ninth = NinthAt(painted, x, y);
            ink[ninth] += 1;
            sight.ninths[ninth] += share;
            // Pixels that are mostly covered still count in the sums above, but not for the
            // visible extent or the contour.
            if (share < 0.5f) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
            for (const auto& [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
                // The contour is where the next sample in a direction no longer shows, be it the
                // thing's own edge or that of something in front of it. Where the room ends there
                // is nothing to compare with.
                if (seen(x + 2 * dx, y + 2 * dy) > 0.5f || !wide.Contains(x + Outside * dx, y + Outside * dy)) continue;
                // A part too thin to reach Inside pixels inwards is compared by the colour of the
                // pixel itself.
                const bool isThick = seen(x - Inside * dx, y - Inside * dy) > 0.5f;
                const Color inside = isThick ? scene.At(x - Inside * dx, y - Inside * dy) : scene.At(x, y);
                contour += 1;
                contrast += Seen::Of(inside).To(Seen::Of(scene.At(x + Outside * dx, y + Outside * dy)));
            }
        }
    // From a sum to a share: 40 samples with 10 of them open give 0.25. A ninth in which nothing
    // is drawn gets 1, so that it doesn't count as hidden.
    for (size_t i = 0; i < ink.size(); ++i) sight.ninths[i] = ink[i] > 0 ? sight.ninths[i] / ink[i] : 1;
    // Almost nothing shows, so just the ninths are filled in. Past this line open is at least 1,
    // and whole can't be 0.
    if (open < 1 || contour < 1) return sight;
    sight.visible = open / whole;
    // Weighs each sample by its detail, so covering a plain surface costs less than covering a
    // face or a handle.
    sight.telling = openDetails / std::max(details, 0.01f);
    sight.contrast = contrast / contour;
    sight.width = (right - left) / RoomScale;
    sight.height = (bottom - top) / RoomScale;
    sight.crowd = CrowdRound(painted, scene);
    return sight;
}

// Fitted to 1,992 looks for things in 96 pictures, by people who had never seen the rooms. How far from the middle a
// thing lies, whether its colours lie round it and what else looks like it made no difference.
float Sight::Effort() const {
    // The side of a square as large as the visible extent; at least 1, as the logarithm of 0 has
    // no finite value. At size 50, contrast 20 and crowd 0.5, a thing in full view gives about
    // 0.01, and one that is half hidden about 0.12.
    const float size = std::sqrt(float(std::max(width * height, 1)));
    return 1 /
           (1 + std::exp(-(1.8f - 3.5f * std::log(size / 50) - 5.6f * visible - 2.3f * contrast / 20 + 2.6f * crowd)));
}

// Tries each run of count neighbours. For 0.1, 0.2, 0.4, 0.6 with a count of 2 and a wanted mean
// of 0.35, the means are 0.15, 0.3 and 0.5, so start is 1. Of equally near runs the first stays.
// If count is 0 or exceeds the efforts, mean stays -1, which no run of real efforts can have.
EffortsPart EffortsPart::Nearest(const std::vector<float>& efforts, size_t count, float mean) {
    EffortsPart best{.count = count, .mean = -1};
    for (size_t start = 0; count > 0 && start + count <= efforts.size(); ++start) {
        const auto first = efforts.begin() + ptrdiff_t(start);
        const float its = std::accumulate(first, first + ptrdiff_t(count), 0.f) / float(count);
        if (best.mean < 0 || std::abs(its - mean) < std::abs(best.mean - mean)) {
            best.start = start;
            best.mean = its;
        }
    }
    return best;
}

} // namespace pack
