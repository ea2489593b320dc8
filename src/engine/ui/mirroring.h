#pragma once
#include "engine/ui/rect_transform.h"

namespace engine {

// Where one reads from the right, each canvas is laid out as ever and turned over as a whole: rows begin at the right,
// fingers and places in the world find everything where it is seen, and nobody who sets an anchor, a place or an
// alignment has to think of it. Pictures and letters are turned back, each where it stands.
namespace Mirroring {
bool IsOn();
void Switch(bool on); // the language has changed

// Whether what stands there is turned over.
bool At(const SceneObject& object);
// A picture or a text on that object, and a point of its own space, turned back.
Matrix TurnedBack(const SceneObject& object, const Rect& area, const Matrix& placement);
Vector2 TurnedBack(const RectTransform& element, Vector2 point);
} // namespace Mirroring

// What lies in its object stays as it is drawn: a clock, a board.
//     <Image name="clock" mirrored="false">
class AsDrawn : public Component {
public:
    static void Describe(ClassInfo<AsDrawn>& c);
    static bool Holds(const SceneObject& object);
    void OnEnabled() override { OnLateFrame(); }
    void OnLateFrame() override; // a window that opens has another scale in each frame
    void OnDisabled() override { Turn(false); }

private:
    void Turn(bool over);
    bool isTurned = false;
};

} // namespace engine
