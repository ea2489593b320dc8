#pragma once
#include "engine/base/math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Surface;

// How a picture's colours reach the screen, chosen by the name of a look, with parameters by name. The looks and what
// they read (0 unless told otherwise):
//
//   plain
//   grey          _Amount 1: without colour
//   sepia         _SepiaIntensity: towards an old photograph
//   flash         _Amount 1: towards the vertex colour, keeping the shape
//   additive      light added to what is behind
//   circle_hole   _CircleCenterX, _CircleCenterY, _CircleRadius, _SmoothRadius 2: a cover with a clear circle; pixels
//   rect_hole     _RectCenterX, _RectCenterY, _RectWidth, _RectHeight, _RoundingValue, _SmoothRadius 2; pixels
//   picture_hole  _MainTex, _MaskCenterX/Y, _MaskSizeX/Y 100, _MaskPivotX/Y 0.5, _MaskScaleX/Y 1, _MaskRotation,
//                 _MaskOpacity 1, _MaskAdditive, _MaskSliceX/Y: a cover with a hole in the shape of a picture
//   filled        _Filled 1, _Direction: 0 from the left, 1 right, 2 bottom, 3 top, 4 clockwise from the top
//   liquid        the same, from the bottom, with a bright waterline
//   gradient      _TopColor white, _BottomColor white
//   screen_tint   _ScreenColor white, _CharacterPosition (x, y), _CircleRadius, _SmoothRadius: a clear circle; units
//   color_tint    _ColorTint: its alpha mixes the picture towards it
//   masked        _MaskTex: opacity times that of another picture, which is stretched over this one
//
// The first five cost no draw call of their own. Unknown looks are plain; unknown parameters are kept without effect.
class Shading {
public:
    explicit Shading(std::string_view look = "plain");
    const std::string& Look() const { return look; }
    void SetFloat(std::string_view name, float value) { SetVector(name, value, 0, 0, 0); }
    void SetColor(std::string_view name, Color value) { SetVector(name, value.r, value.g, value.b, value.a); }
    void SetVector(std::string_view name, float x, float y, float z, float w);
    void SetTexture(std::string_view name, std::shared_ptr<Surface> texture);
    float GetFloat(std::string_view name) const { return Find(name).r; }
    Color GetColor(std::string_view name) const { return Find(name); } // vectors too
    std::shared_ptr<Surface> GetTexture(std::string_view name) const;
    template <class F> void Visit(F&& visit) const {
        for (const Parameter& p : parameters) visit(p.name, p.value);
    }
    // All parameters of another one, whatever its look.
    void CopyFrom(const Shading& other);

private:
    friend class Batches;
    friend class Painter;
    struct Parameter {
        std::string name;
        Color value;
        std::shared_ptr<Surface> texture;
    };
    Color Find(std::string_view name) const;
    Parameter& Make(std::string_view name);
    void Refresh();

    std::string look;
    int shader = 0; // 0: told by the vertices alone
    std::vector<Parameter> parameters;
    uint8_t flags = 0, grey = 0, flash = 0; // what the vertices tell
};

} // namespace engine
