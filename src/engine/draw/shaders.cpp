/*
 * Puts together the GLSL ES sources for drawing from fixed strings and a constant table of looks.
 * VertexSource and FragmentSource each join a version line, the declarations that the features
 * call for, and common code; the fragment side then adds the look's snippet. A vertex and a
 * fragment program that are linked must be built with the same features, since these decide the
 * version and what passes between them. At run time a pixel reads its texture, is tinted into `c`,
 * goes through the look's snippet and is cut by the clip last. `c` stays premultiplied throughout,
 * so fading scales all four channels.
 */
#include "engine/draw/shaders.h"

namespace engine {
namespace {

// Each parameter that isn't a texture becomes a vec4, so a single number sits in the first
// component and the snippets read it as `.x`. One is therefore the number 1, not white.
constexpr Color Zero{0, 0, 0, 0}, One{1, 0, 0, 0};
// No snippet reads this: the looks that use it have none, and their strength comes with the
// vertices, in `kind`.
constexpr LookParameter Amount[] = {{"_Amount", One}};
constexpr LookParameter Sepia[] = {{"_SepiaIntensity", Zero}};
// A radius of 0 means no hole, not a dot. With the starting softness of 2 and a radius of 50, a
// pixel 49 away from the centre is gone, one at 50 is half there and one at 51 is whole.
constexpr LookParameter CircleHole[] = {
    {"_CircleCenterX", Zero}, {"_CircleCenterY", Zero}, {"_CircleRadius", Zero}, {"_SmoothRadius", {2, 0, 0, 0}}};
// A width or height of 0 leaves the picture whole. `box` caps the rounding at half the shorter
// side: a hole of 100 by 40 with a rounding of 30 gets 20.
constexpr LookParameter RectHole[] = {{"_RectCenterX", Zero},   {"_RectCenterY", Zero},
                                      {"_RectWidth", Zero},     {"_RectHeight", Zero},
                                      {"_RoundingValue", Zero}, {"_SmoothRadius", {2, 0, 0, 0}}};
// The `true` makes it a sampler2D instead of a vec4. The pivot is the point of the mask that lies
// on its centre position: at size 100 and pivot 0.5, a pixel 25 to the right reads the mask at 25
// / 100 + 0.5 = 0.75.
constexpr LookParameter PictureHole[] = {{"_MainTex", Zero, true},
                                         {"_MaskCenterX", Zero},
                                         {"_MaskCenterY", Zero},
                                         {"_MaskSizeX", {100, 0, 0, 0}},
                                         {"_MaskSizeY", {100, 0, 0, 0}},
                                         {"_MaskPivotX", {0.5f, 0, 0, 0}},
                                         {"_MaskPivotY", {0.5f, 0, 0, 0}},
                                         {"_MaskScaleX", One},
                                         {"_MaskScaleY", One},
                                         {"_MaskRotation", Zero},
                                         {"_MaskOpacity", One},
                                         {"_MaskAdditive", Zero},
                                         {"_MaskSliceX", Zero},
                                         {"_MaskSliceY", Zero}};
// Directions as `filled` reads them: 0 from the left, 1 from the right, 2 from the bottom, 3 from
// the top, 4 clockwise round the middle, starting at the top.
constexpr LookParameter Filled[] = {{"_Filled", One}, {"_Direction", Zero}};
constexpr LookParameter Liquid[] = {{"_Filled", One}, {"_Direction", {2, 0, 0, 0}}};
constexpr LookParameter Gradient[] = {{"_TopColor", {}}, {"_BottomColor", {}}};
// Measured in the scene's units, unlike the holes above, which count pixels. With a radius of 5
// and a smoothness of 2 nothing is drawn up to 3 from the position, and the full tint from 5 on. A
// radius of 0 tints everything.
constexpr LookParameter ScreenTint[] = {
    {"_ScreenColor", {}}, {"_CharacterPosition", Zero}, {"_CircleRadius", Zero}, {"_SmoothRadius", Zero}};
// Its alpha is the share of the tint, so the start of zero changes nothing.
constexpr LookParameter ColorTint[] = {{"_ColorTint", Zero}};
// Laid over the item by `local`, not `uv`, so it fits even if the item's picture is only a part of
// a larger texture.
constexpr LookParameter Masked[] = {{"_MaskTex", Zero, true}};

// `local` is the place within the item's own picture from its bottom left (0 to 1), `screen` in pixels from the
// screen's bottom left, `world` the place in the scene.
constexpr Look AllLooks[] = {
    {"plain", nullptr, {}},
    {"grey", nullptr, Amount},
    {"sepia", nullptr, Sepia},
    {"flash", nullptr, Amount},
    {"additive", nullptr, {}},
    {"circle_hole", R"(
        float d = distance(screen, vec2(_CircleCenterX.x, _CircleCenterY.x)) - _CircleRadius.x;
        c *= _CircleRadius.x <= 0.0 ? 1.0 : smoothstep(-0.5 * soft(_SmoothRadius.x), 0.5 * soft(_SmoothRadius.x), d);)",
     CircleHole},
    {"rect_hole", R"(
        vec2 half_ = 0.5 * vec2(_RectWidth.x, _RectHeight.x);
        float d = box(screen - vec2(_RectCenterX.x, _RectCenterY.x), half_, _RoundingValue.x);
        c *= min(half_.x, half_.y) <= 0.0 ? 1.0 : smoothstep(-0.5 * soft(_SmoothRadius.x), 0.5 * soft(_SmoothRadius.x), d);)",
     RectHole},
    {"picture_hole", R"(
        float angle = radians(_MaskRotation.x);
        vec2 size = vec2(_MaskSizeX.x * _MaskScaleX.x, _MaskSizeY.x * _MaskScaleY.x);
        vec2 off = screen - vec2(_MaskCenterX.x, _MaskCenterY.x);
        off = vec2(cos(angle) * off.x + sin(angle) * off.y, cos(angle) * off.y - sin(angle) * off.x);
        vec2 at = off / max(size, vec2(0.001)) + vec2(_MaskPivotX.x, _MaskPivotY.x);
        vec2 slice = vec2(_MaskSliceX.x, _MaskSliceY.x);
        vec2 inner = clamp((at - slice) / max(1.0 - 2.0 * slice, vec2(0.001)), 0.0, 1.0);
        vec2 shape = mix(at, mix(min(at, slice), max(at, 1.0 - slice), inner), step(0.001, slice));
        bool inside = all(greaterThanEqual(at, vec2(0))) && all(lessThanEqual(at, vec2(1)));
        vec4 m = texture(_MainTex, vec2(shape.x, 1.0 - shape.y));
        float hole = inside ? m.a * _MaskOpacity.x : 0.0;
        c = c * (1.0 - hole) + vec4(inside ? m.rgb * _MaskAdditive.x : vec3(0), 0);)",
     PictureHole},
    {"filled", R"(
        c *= filled(_Filled.x, int(_Direction.x));)",
     Filled},
    {"liquid", R"(
        float level = _Direction.x < 1.5 ? local.x : local.y;
        if (int(_Direction.x) % 2 == 1) level = 1.0 - level;
        c.rgb += c.a * 0.35 * smoothstep(0.05, 0.0, _Filled.x - level);
        c *= filled(_Filled.x, int(_Direction.x));)",
     Liquid},
    {"gradient", R"(
        vec4 g = mix(_BottomColor, _TopColor, local.y);
        c *= vec4(g.rgb * g.a, g.a);)",
     Gradient},
    {"screen_tint", R"(
        float away = distance(world, _CharacterPosition.xy);
        float clear = _CircleRadius.x <= 0.0 ? 0.0
            : 1.0 - smoothstep(max(_CircleRadius.x - _SmoothRadius.x, 0.0), _CircleRadius.x + 0.001, away);
        c *= vec4(_ScreenColor.rgb * _ScreenColor.a, _ScreenColor.a) * (1.0 - clear);)",
     ScreenTint},
    {"color_tint", R"(
        c.rgb = mix(c.rgb, _ColorTint.rgb * c.a, _ColorTint.a);)",
     ColorTint},
    {"masked", R"(
        c *= texture(_MaskTex, vec2(local.x, 1.0 - local.y)).a;)",
     Masked},
};

// The version must come before everything else in a shader. Indexed needs 3.20, as 3.00 accepts
// only constant indices into an array of samplers. Fragment shaders have no default precision for
// floats, so one must be named.
std::string Head(int features) {
    const std::string precisions = "precision highp float;\nprecision highp int;\n";
    return (features & Indexed ? "#version 320 es\n" : "#version 300 es\n") + precisions;
}

// `screen` is taken from `at` before the flip, so it counts from the bottom left whichever way the
// target is turned: at 0 in a viewport 1280 wide from 0, it is 640. `region` must have a size,
// because `local` divides by it. `kind` is flat since integers can't be interpolated.
constexpr const char* VertexCode = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in uvec4 kindIn;
uniform vec4 rows[2];   // world -> -1 to 1
uniform vec4 viewport;  // in pixels
uniform vec4 region;    // the item's own part of its picture: corner, size
out vec2 uv;
out vec4 color;
out vec2 world;
out vec2 screen;
out vec2 local;
flat out uvec4 kind;
void main() {
    vec4 p = vec4(position, 1);
    vec2 at = vec2(dot(rows[0], p), dot(rows[1], p));
    gl_Position = vec4(at.x, at.y * flip, 0, 1);
    uv = uvIn;
    color = vec4(colorIn.rgb * colorIn.a, (kindIn.y & 2u) != 0u ? 0.0 : colorIn.a); // light is added
    kind = kindIn;
    world = position.xy;
    screen = viewport.xy + (at * 0.5 + 0.5) * viewport.zw;
    local = (uvIn - region.xy) / region.zw;
    local.y = 1.0 - local.y;
#ifdef CLIPPED
    inClip = vec2(dot(clipRows[0], p), dot(clipRows[1], p));
#endif
}
)";

// `box` gives the distance to the edge, negative inside: -20 in the middle of 100 by 40. `soft`
// keeps the two ends of a smoothstep apart, which is undefined where they meet. `filled` treats 1
// and 0 apart, or the blended edge would leave a faint rim missing or showing.
constexpr const char* FragmentCode = R"(
in vec2 uv;
in vec4 color;
in vec2 world;
in vec2 screen;
in vec2 local;
flat in uvec4 kind;
out vec4 result;
float soft(float v) { return max(v, 1.0); }
float box(vec2 p, vec2 half_, float rounding) {
    rounding = min(rounding, min(half_.x, half_.y));
    vec2 q = abs(p) - half_ + rounding;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - rounding;
}
float filled(float amount, int direction) {
    float at = direction == 0 ? local.x : direction == 1 ? 1.0 - local.x : direction == 2 ? local.y : 1.0 - local.y;
    if (direction == 4) {
        vec2 p = local - 0.5;
        at = fract(atan(p.x, p.y) / 6.2831853 + 1.0);
    }
    if (amount >= 1.0) return 1.0;
    return direction == 4 ? step(at, amount) : clamp((amount - at) / max(fwidth(at), 0.0001) + 0.5, 0.0, 1.0) * step(0.0001, amount);
}
)";

} // namespace

std::span<const Look> Looks() { return AllLooks; }

// The number is a place in AllLooks, so "plain" has to stay its first row.
int LookIndex(std::string_view name) {
    for (size_t i = 0; i < std::size(AllLooks); i++)
        if (AllLooks[i].name == name) return int(i);
    return 0;
}

std::string VertexSource(int features) {
    std::string s = Head(features);
    s += "uniform float flip;\n";
    // The define must precede VertexCode, which asks for it.
    if (features & Clipped) s += "#define CLIPPED\nuniform vec4 clipRows[2];\nout vec2 inClip;\n";
    return s + VertexCode;
}

std::string FragmentSource(const Look& look, int textures, int features) {
    std::string s = Head(features);
    // Turns a step in `uv` into a step in stored distance: 2048 / 20 is 102 in whole numbers, and
    // the ".0" makes it a float for GLSL.
    s += "#define GLYPH_SCALE " + std::to_string(GlyphPage / (2 * GlyphSpread)) + ".0\n";
    // Written as a fraction of whole numbers, -30.0 / 100.0; more than two decimals of LevelBias
    // would be lost.
    s += "#define BIAS " + std::to_string(int(LevelBias * 100)) + ".0 / 100.0\n";
    // GLSL has no arrays of size 0, so without textures there is none and `read` returns white.
    if (textures) s += "uniform sampler2D textures[" + std::to_string(textures) + "];\n";
    for (const LookParameter& p : look.parameters)
        s += std::string("uniform ") + (p.texture ? "sampler2D " : "vec4 ") + p.name + ";\n";
    if (features & Clipped)
        s += "in vec2 inClip;\nuniform vec4 clipRect, clipShapeUv;\nuniform float clipRounding, clipShaped;\n"
             "uniform sampler2D clipShape;\n";
    s += FragmentCode;
    s += "vec4 read() {\n";
    const std::string last = std::to_string(textures - 1);
    // For three textures this writes tests for 0 and 1, and the line after the loop returns
    // texture 2 untested. So every path returns something, also for a `kind.x` of 255, whose
    // result `main` replaces with white.
    for (int i = 0; i + 1 < textures && !(features & Indexed); i++)
        s += "    if (kind.x == " + std::to_string(i) + "u) return texture(textures[" + std::to_string(i) +
             "], uv, BIAS);\n";
    // The `min` keeps that 255 within the array.
    if (textures)
        s += "    return texture(textures[" + (features & Indexed ? "min(kind.x, " + last + "u)" : last) +
             "], uv, BIAS);\n}\n";
    else
        s += "    return vec4(1);\n}\n";
    // The last two bytes of `kind` have two meanings. For a glyph, z is the distance value where
    // the ink begins and w its softness; for a picture, z is the share of the grey or sepia tone
    // and w that of the flat vertex colour.
    s += "void main() {\n    vec4 t = read();\n";
    // A glyph's texture holds the distance to its outline; the ramp is one screen pixel wide, or as soft as wanted.
    if (features & AnyVertex)
        s += R"(
    vec4 c;
    if ((kind.y & 1u) != 0u) {
        float pixel = max(length(vec2(dFdx(uv.x), dFdy(uv.x))), length(vec2(dFdx(uv.y), dFdy(uv.y)))) * GLYPH_SCALE;
        float ramp = max(0.5 * pixel, float(kind.w) / 255.0);
        float edge = float(kind.z) / 255.0;
        float ink = clamp((t.r - edge) / (2.0 * ramp) + 0.5, 0.0, 1.0);
        c = color * (kind.w > 0u ? ink * ink * (3.0 - 2.0 * ink) : ink);
    } else {
        if (kind.x == 255u) t = vec4(1);
        c = t * color;
        vec3 tone = vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11)));
        if ((kind.y & 4u) != 0u) tone = min(tone * vec3(1.2, 1.0, 0.78), vec3(c.a));
        c.rgb = mix(c.rgb, tone, float(kind.z) / 255.0);
        c.rgb = mix(c.rgb, color.rgb * t.a, float(kind.w) / 255.0);
    }
)";
    else
        s += "    vec4 c = t * color;\n";
    // The braces keep the snippet's names to itself: circle_hole and the clip below both declare a
    // `d`.
    if (look.code) s += std::string("    {") + look.code + "\n    }\n";
    // After the look, so that light which picture_hole adds is cut as well. Dividing by the change
    // per pixel makes the edge about a pixel wide at any zoom, with half the colour left where `d`
    // is 0.
    if (features & Clipped)
        s += R"(
    float d = box(inClip - clipRect.xy - 0.5 * clipRect.zw, 0.5 * clipRect.zw, clipRounding);
    c *= clamp(0.5 - d / max(fwidth(inClip.x) * 0.7 + fwidth(inClip.y) * 0.7, 0.0001), 0.0, 1.0);
    if (clipShaped > 0.0) {
        vec2 at = (inClip - clipRect.xy) / clipRect.zw;
        c *= texture(clipShape, clipShapeUv.xy + vec2(at.x, 1.0 - at.y) * clipShapeUv.zw).a;
    }
)";
    return s + "    result = c;\n}\n";
}

} // namespace engine
