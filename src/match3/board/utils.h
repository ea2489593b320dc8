#pragma once
#include "match3/board/side.h"

namespace Match3Engine {

// The chance that decides a game. It is seeded from the game's when a board is built and nobody else draws from it, so
// the same seed and moves give the same game, whatever is shown or heard meanwhile. For looks alone, use Random.
namespace Chance {
void Seed(uint64_t seed);
float Value();                     // 0 to 1, both included
float Range(float min, float max); // both included
int Range(int min, int max);       // `max` is excluded; `min` when nothing lies between
// One of a list that isn't empty; Take also removes it.
template <class T> const T& Pick(const std::vector<T>& list) { return list.at(size_t(Range(0, int(list.size())))); }
template <class T> T Take(std::vector<T>& list) {
    const auto at = list.begin() + Range(0, int(list.size()));
    T taken = std::move(*at);
    list.erase(at);
    return taken;
}
} // namespace Chance

// From `min` up to, but without, `max`.
struct MinMaxValueInt {
    int min = 0, max = 0;
    static void Describe(ClassInfo<MinMaxValueInt>& c);
    // "2" or "1,3".
    static MinMaxValueInt Of(std::string_view text);
    int GetRandom() const { return Chance::Range(min, max); }
};

// A set of the layers 0 to 31.
class Mask {
public:
    static constexpr int ALL_LAYERS = -1;
    explicit Mask(std::span<const int> layers = {}); // skips other numbers

    int GetBitMask() const { return int(mask); }
    bool HasLayer(int layer) const { return mask >> (layer & 31) & 1; }
    Mask& AddLayer(int layer) { return Set(mask | BitOf(layer)); }
    Mask& RemoveLayer(int layer) { return Set(mask & ~BitOf(layer)); }
    Mask& Invert() { return Set(~mask); }

private:
    static uint32_t BitOf(int layer);
    Mask& Set(uint32_t bits) {
        mask = bits;
        return *this;
    }
    uint32_t mask = 0;
};

namespace Utils {

// Against the clock, in degrees.
Vector3 Rotate2DVec(Vector3 vec, float angle);
// How far a picture that points up has to turn to point that way.
float AngleOf(Vector3 direction);

// Every element leaves its place.
template <class T> void ShuffleList(std::vector<T>& list) {
    for (int n = int(list.size()) - 1; n > 0; --n) std::swap(list[size_t(n)], list[size_t(Chance::Range(0, n))]);
}
// Up to `needCount` that meet the condition, tried in a random order.
template <class T, class F> std::vector<T> GetRandomElements(std::vector<T> list, F&& condition, int needCount) {
    std::vector<T> found;
    while (!list.empty() && int(found.size()) < needCount)
        if (T one = Chance::Take(list); condition(one)) found.push_back(std::move(one));
    return found;
}
template <class T, class F> T GetRandomElement(std::vector<T> list, F&& condition) {
    const std::vector<T> found = GetRandomElements(std::move(list), condition, 1);
    return found.empty() ? T() : found.front();
}

// The Bézier curve over these points, with `smoothness` points for each of them.
std::vector<Vector3> MakeSmoothCurve(const std::vector<Vector3>& arrayToCurve, float smoothness);

// Ends when the condition has held for more than `delay` seconds without a break.
Routine WaitFor(std::function<bool()> condition, float delay);
// The same without allocating, for the loops that go on while the board rests.
inline auto Lasted(const std::function<bool()>& condition, float delay) {
    return Until(
        [&condition, delay, time = 0.f]() mutable { return (time = condition() ? time + Clock::Delta() : 0) > delay; });
}

} // namespace Utils
} // namespace Match3Engine
