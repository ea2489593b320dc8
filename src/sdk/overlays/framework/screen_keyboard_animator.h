#pragma once
#include "engine/animation/clip_player.h"
#include "engine/device/device.h"
#include "engine/input/input.h"

namespace QuillonSDK {

// Makes room for the keyboard where one writes on the screen: plays "KeyboardUp" and "KeyboardDown" of the player beside
// it. Nothing moves away below a finger.
class ScreenKeyboardAnimator : public Component {
public:
    static void Describe(ClassInfo<ScreenKeyboardAnimator>& c) {
        c.Base<Component>();
        c.Needs<engine::ClipPlayer>();
    }
    void OnFrame() override {
        const bool isVisible = engine::Input::IsKeyboardShown() && engine::Device::HasScreenKeyboard();
        if (isUp == isVisible || !engine::Input::Touches().empty()) return;
        isUp = isVisible;
        Get<engine::ClipPlayer>()->Play(isVisible ? "KeyboardUp" : "KeyboardDown");
    }
    void OnDisabled() override {
        if (std::exchange(isUp, false)) Get<engine::ClipPlayer>()->Show("KeyboardDown", 1);
    }

private:
    bool isUp = false;
};

} // namespace QuillonSDK
