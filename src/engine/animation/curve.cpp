/*
 * Turns keys into a line with a value at a given time, and maps time passed to way done for the
 * named eases. Text or points become keys in order of time; those without slopes get them from
 * JoinSmoothly once their neighbours are known. At finds the two keys around a time and draws a
 * cubic between them. Eased needs no curve: it computes family and way from the ease's number, so
 * the enum, the names and the cases of EasedIn must keep one order.
 */
#include "engine/animation/curve.h"

#include "engine/text/pieces.h"

#include <limits>

namespace engine {
namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();

// The slope through a key's neighbours, and the straight one at the ends.
void JoinSmoothly(std::vector<CurveKey>& keys, size_t i) {
    // At an end the missing neighbour is the key itself, so the slope is one-sided. "0,0; 0.4,1.2;
    // 1,1" gets 1.2 / 0.4 = 3, then 1 / 1 = 1, then -0.2 / 0.6, about -0.33.
    const CurveKey& before = keys[i ? i - 1 : 0];
    const CurveKey& after = keys[std::min(i + 1, keys.size() - 1)];
    const float time = after.time - before.time;
    keys[i].in = keys[i].out = time > 0 ? (after.value - before.value) / time : 0;
}

// Fills a list of its own and hands it over at the end, so a text that fails leaves the curve as
// it was.
bool ParseCurve(Curve& curve, std::string_view text) {
    std::vector<CurveKey> keys;
    std::vector<size_t> smooth;
    while (!text.empty()) {
        std::string asList(TakeUntil(text, ';'));
        std::replace(asList.begin(), asList.end(), ',', ';');
        std::vector<float> numbers;
        if (!ParseValue(TypeOf<std::vector<float>>(), &numbers, asList)) return false;
        if (numbers.size() != 2 && numbers.size() != 4) return false;
        // At searches by time and relies on this order. Equal times pass and make a jump.
        if (!keys.empty() && numbers[0] < keys.back().time) return false;
        if (numbers.size() == 2) {
            smooth.push_back(keys.size());
            numbers.resize(4);
        }
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    // Waits for the whole list, since a slope needs the key that follows.
    for (size_t i : smooth) JoinSmoothly(keys, i);
    curve.keys = std::move(keys);
    return true;
}

// Writes the slopes too, so "0,0; 1,1" comes back with four numbers a key.
std::string PrintCurve(const Curve& curve) {
    std::string text;
    for (const CurveKey& k : curve.keys) {
        if (!text.empty()) text += "; ";
        const char* comma = "";
        for (const float* part : {&k.time, &k.value, &k.in, &k.out}) {
            text += comma + PrintValue(TypeOf<float>(), part);
            comma = ",";
        }
    }
    return text;
}

} // namespace

void CurveKey::Describe(ClassInfo<CurveKey>& c) { FIELDS(c, time, value, in, out); }

void Curve::Describe(ClassInfo<Curve>& c) {
    FIELDS(c, keys);
    c.Text(ParseCurve, PrintCurve);
}

Curve Curve::Line(Vector2 from, Vector2 to) { return Smooth({from, to}); }

Curve Curve::Smooth(std::vector<Vector2> points) {
    Curve curve;
    for (Vector2 p : points) curve.keys.push_back({p.x, p.y});
    for (size_t i = 0; i < points.size(); ++i) JoinSmoothly(curve.keys, i);
    return curve;
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // The first key strictly later than `time`. So `a` is at or before it, the last of several
    // equal keys counts, and `length` below can't be 0.
    const auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
    if (after == keys.begin()) return keys.front().value;
    if (after == keys.end()) return keys.back().value;
    const CurveKey &a = after[-1], &b = *after;
    if (std::abs(a.out) == Infinity || std::abs(b.in) == Infinity) return a.value;
    // Slopes are per unit of time while `t` runs from 0 to 1, hence the factor `length`.
    const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.in;
}

void Describe(EnumNames<Ease>& e) {
    e.Add("Default", Ease::Default).Add("Linear", Ease::Linear).Add("Custom", Ease::Custom);
    static constexpr const char* families[] = {"Sine", "Quad", "Cubic",   "Quart", "Quint",
                                               "Expo", "Circ", "Elastic", "Back",  "Bounce"};
    int value = int(Ease::InSine);
    for (const char* family : families)
        for (const char* way : {"In", "Out", "InOut"}) e.Add(std::string(way) + family, Ease(value++));
}

namespace {

// Each family is told by its way in; the way out is the same backwards.
float EasedIn(int family, float t) {
    constexpr float overshoot = 1.70158f;
    switch (family) {
    case 0:
        return 1 - std::cos(t * Pi / 2);
    case 1:
        return t * t;
    case 2:
        return t * t * t;
    case 3:
        return t * t * t * t;
    case 4:
        return t * t * t * t * t;
    case 5:
        return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case 6:
        return 1 - std::sqrt(std::max(0.f, 1 - t * t));
    case 7:
        if (t <= 0 || t >= 1) return t <= 0 ? 0.f : 1.f;
        return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
    case 8:
        // Below 0 until `t` is about 0.63, so the movement first backs off: at 0.5 it is about
        // -0.088.
        return t * t * ((overshoot + 1) * t - overshoot);
    default: {
        // Four bounces, each a quarter as high as the one after it.
        const float left = 1 - t;
        // Until, middle, height. For t = 0.5, `left` is 0.5 and the second row gives 1 - (0.0156 +
        // 0.75), about 0.234.
        const float bounces[][3] = {{1 / 2.75f, 0, 0},
                                    {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                                    {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
                                    {2, 2.625f / 2.75f, 0.984375f}};
        for (const auto& [until, middle, height] : bounces)
            if (left < until) return 1 - (7.5625f * (left - middle) * (left - middle) + height);
        return 0;
    }
    }
}

} // namespace

float Eased(Ease ease, float t) {
    if (ease == Ease::Default) ease = Ease::OutQuad;
    if (ease < Ease::InSine || ease > Ease::InOutBounce) return t;
    // OutQuad is 6 and InSine 2: 4 / 3 gives family 1, and the remainder 1 the way out.
    const int family = (int(ease) - int(Ease::InSine)) / 3;
    switch ((int(ease) - int(Ease::InSine)) % 3) {
    case 0:
        return EasedIn(family, t);
    case 1:
        return 1 - EasedIn(family, 1 - t);
    default:
        // Each half runs at double speed over half the way: InOutQuad at 0.75 is 1 - 0.25 / 2 =
        // 0.875.
        return t < 0.5f ? EasedIn(family, 2 * t) / 2 : 1 - EasedIn(family, 2 - 2 * t) / 2;
    }
}

} // namespace engine
