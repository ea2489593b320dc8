#pragma once
#include "prelude.h"

// An animal that rests for a while, goes to another place in its area, and rests again. Swimmers keep to their pond by
// the same rule.
class WanderingAnimal : public Component {
public:
    static void Describe(ClassInfo<WanderingAnimal>& c);
    void OnCreated() override;
    void OnFrame() override;
    // Off to another place at once, and faster.
    void Flee();

private:
    void Go(float itsSpeed);

    Vector2 area{1, 0.4f}; // half the width and height of the ellipse round its first place
    float speed = 0.5f;    // units a second
    Vector2 rest{3, 9};    // seconds

    Vector3 home, target;
    float currentSpeed = 0, left = 0; // 0 while it rests, and for how long
};
