#pragma once
#include "prelude.h"

// The ground of a location: a lawn seen at a slant, drawn on the flat. What stands farther away is higher up, smaller,
// and behind what is nearer. Every question about places on it goes through here. Places count from the middle of the
// drawing, as its objects do.
namespace Ground {

inline constexpr float Top = 7.5f; // of the drawing

// For a picture with its foot there: the nearer one lies over the farther one.
inline int SortingOrder(Vector3 foot) { return int(std::lround((Top - foot.y) * 100)); }

// How large somebody looks there, beside the same one at the middle.
inline float Size(Vector3 foot) { return 1 - 0.058f * foot.y; }

// How long a way is for somebody who walks it. Into the depth it is longer than it looks.
inline constexpr float Slant = 1.4f;
inline Vector2 Way(Vector3 a, Vector3 b) { return {b.x - a.x, (b.y - a.y) * Slant}; }
inline float Distance(Vector3 a, Vector3 b) { return Way(a, b).Length(); }

} // namespace Ground

// Puts what its object shows on the ground: as large as it looks from there, behind what is nearer. The object's own
// scale is how large it is at the middle.
class OnGround : public Component {
public:
    static void Describe(ClassInfo<OnGround>& c);
    Vector3 Scale() const { return scale; }
    void SetScale(Vector3 value);
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Vector3 scale, place{NAN, 0};
    bool resizes = true;
};
