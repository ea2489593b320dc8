#pragma once
#include "engine/classes/class_info.h"

namespace engine {

struct CurveKey {
    float time = 0, value = 0;
    // Slopes just before and just after the key; infinite ones make a step.
    float in = 0, out = 0;
    static void Describe(ClassInfo<CurveKey>& c);
    friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

// A line drawn through keys. Before the first and after the last key it stays level. As a text: "0,0; 0.4,1.2; 1,1",
// a key with slopes being "time,value,in,out"; keys without slopes are joined smoothly, two alone by a straight line.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> k) : keys(std::move(k)) {}
    static void Describe(ClassInfo<Curve>& c);
    static Curve Line(Vector2 from = {0, 0}, Vector2 to = {1, 1});
    static Curve Smooth(std::vector<Vector2> points);

    bool IsEmpty() const { return keys.empty(); }
    // 0 for an empty curve.
    float At(float time) const;
    float Start() const { return keys.empty() ? 0 : keys.front().time; }
    float End() const { return keys.empty() ? 0 : keys.back().time; }

    std::vector<CurveKey> keys; // by time
};

// How a movement spends its time. The number of Custom is known to content.
enum class Ease : uint8_t {
    Default, // OutQuad
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
    Custom = 37, // by the curve beside it
};
void Describe(EnumNames<Ease>& e);

// The way done (0 to 1, some go beyond) when `t` of the time has passed.
float Eased(Ease ease, float t);

} // namespace engine
