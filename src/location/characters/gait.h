#pragma once
#include "prelude.h"

namespace engine {
class Figure;
}

// Makes what stands below its object walk as soon as the object moves, whoever moves it. A figure plays its walks
// ("walk_front", "walk_side", "walk_back", and "carry_side" with something in its arms) and then rests in its pose; a
// single picture rocks and hops along, and may have others beside it, each named like the pose that it shows. Both turn
// to where they go.
class Gait : public Component {
public:
    static void Describe(ClassInfo<Gait>& c);
    bool IsWalking() const { return walking; }
    // To the left or the right: in one frame, low and broad, out of which it springs up again.
    void Face(bool left) { side = left ? -1.f : 1.f; }
    void EndTurn();

    // ---- What it does while it stands
    const Ref<engine::Figure>& Figure() const { return figure; }
    void TakeFigure();                            // the one that is seen now
    bool Has(const std::string& animation) const; // or a picture for that pose
    // Whoever begins or ceases to talk ends a gesture first; any other pose comes at once.
    void SetPose(const std::string& name);
    // Plays an animation once and tells how long that takes. A single picture hops.
    float Act(const std::string& name);

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void Walk(Vector3 step, float length);
    void TakeStep(float halfTurns);
    void Rest();
    void ShowPicture();
    void Play(const std::string& animation);
    void Turn(float seconds);

    Ref<SceneObject> body;
    Ref<engine::Figure> figure; // the body's, if it has one
    Ref<SceneObject> posed;     // the picture of its pose that is seen in place of the usual one
    bool looksLeft = false;     // the picture does
    float stride = 0.5f, hop = 0.05f, tilt = 3;
    std::vector<std::string> footsteps; // sounds that take turns

    Vector3 last;
    float side = 1, turned = 1; // which way it looks; 1 is right
    float duck = 0,
          tall = 1;  // 1 when it has just shown another side of itself, then down to 0; what that makes of its height
    float phase = 0; // of its step, in half turns
    size_t steps = 0;
    bool walking = false, acting = false;
    std::string pose = "idle";
};
