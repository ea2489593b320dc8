#pragma once
#include "core/game/game_controller.h"

// A thing in the location that scenarios animate by its name.
class AnimationObject : public Component {
public:
    static void Describe(ClassInfo<AnimationObject>& c) {
        c.Base<Component>();
        c.Field("objectName", &AnimationObject::ObjectName);
    }
    std::string ObjectName;
    void OnStarted() override {
        if (GameController::HasInstance()) Game()->AddAnimationObject(this);
    }
};
