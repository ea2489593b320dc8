/*
 * Supplies the board with seeded chance, ranges read from text, layer sets and curve arithmetic.
 * The Chance functions share one stream, and the header's shuffling and picking templates draw
 * from it too, so one extra or reordered draw changes the results after it.
 */
#include "match3/board/utils.h"

#include "match3/levels/level_data.h"

namespace Match3Engine {

static Random::Stream boardChance;

void Chance::Seed(uint64_t seed) { boardChance = {seed}; }
float Chance::Value() { return boardChance.Value(); }
float Chance::Range(float min, float max) { return boardChance.Range(min, max); }
int Chance::Range(int min, int max) { return boardChance.Range(min, max); }

void MinMaxValueInt::Describe(ClassInfo<MinMaxValueInt>& c) {
    FIELDS(c, min, max);
    c.Text(
        [](MinMaxValueInt& value, std::string_view text) {
            value = Of(text);
            return !Match3Level::NumbersOf(text).empty();
        },
        [](const MinMaxValueInt& value) { return std::to_string(value.min) + "," + std::to_string(value.max); });
}

MinMaxValueInt MinMaxValueInt::Of(std::string_view text) {
    const std::vector<int> numbers = Match3Level::NumbersOf(text);
    // A single number serves as both ends: "2" gives 2 and 2, while "1,3" gives 1 and 3, which
    // draws 1 or 2.
    return numbers.empty() ? MinMaxValueInt() : MinMaxValueInt{numbers.front(), numbers.back()};
}

Mask::Mask(std::span<const int> layers) {
    for (const int layer : layers.first(std::min<size_t>(layers.size(), 32)))
        if (layer >= 0 && layer < 32) AddLayer(layer);
}

uint32_t Mask::BitOf(int layer) {
    if (layer >= 0 && layer < 32) return 1u << layer;
    // The empty bit returned here leaves the set of AddLayer or RemoveLayer as it was.
    Log::Error("Layer out of range [0-31]");
    return 0;
}

Vector3 Utils::Rotate2DVec(Vector3 vec, float angle) {
    const float cos = std::cos(angle * engine::Pi / 180), sin = std::sin(angle * engine::Pi / 180);
    return {vec.x * cos - vec.y * sin, vec.x * sin + vec.y * cos};
}

// Up (0, 1) gives 0, left (-1, 0) gives 90.
float Utils::AngleOf(Vector3 direction) { return std::atan2(-direction.x, direction.y) * 180 / engine::Pi; }

std::vector<Vector3> Utils::MakeSmoothCurve(const std::vector<Vector3>& arrayToCurve, float smoothness) {
    std::vector<Vector3> curve(arrayToCurve.size() * size_t(std::max(1.f, std::nearbyint(smoothness))));
    for (size_t i = 0; i < curve.size(); ++i) {
        // A curve of one point would divide 0 by 0 here, hence the fixed 0 for the first.
        const float t = i ? float(i) / float(curve.size() - 1) : 0;
        std::vector<Vector3> points = arrayToCurve;
        // Each pass blends neighbours and drops the last, so three points become two, then the one
        // on the curve.
        for (; points.size() > 1; points.pop_back())
            for (size_t j = 0; j + 1 < points.size(); ++j) points[j] = Lerp(points[j], points[j + 1], t);
        curve[i] = points.front();
    }
    return curve;
}

Routine Utils::WaitFor(std::function<bool()> condition, float delay) { co_await Lasted(condition, delay); }

} // namespace Match3Engine
