#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

// A present that trembles until it is opened, swells and bursts. Then its button goes, and what was in it is there.
class GiftBox : public Component {
public:
    static void Describe(ClassInfo<GiftBox>& c);
    // Wrapped again. It opens by itself after a while.
    void Close(Action<> onBurst);
    void Open(); // once
    void OpenAtOnce();
    bool IsOpen() const { return isOpen; }

private:
    void Burst();

    Ref<SceneObject> box, buttonOpenGift;
    std::vector<Ref<SceneObject>> contents, aside; // what is there once it is open, and only before
    float animationLengthSec = 1, autoDelaySec = 300;
    engine::Tween opening;
    Action<> burst;
    bool isOpen = false;
};
