#pragma once
#include "engine/animation/clip_player.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/ui/upright.h"
#include "sdk/overlays/framework/window.h"

namespace QuillonSDK {

// Makes room for the keyboard where one writes on the screen: plays "KeyboardUp" and "KeyboardDown" of the player
// beside it. Nothing moves away below a finger.
class ScreenKeyboardAnimator : public Component {
public:
    static void Describe(ClassInfo<ScreenKeyboardAnimator>& c) {
        c.Base<Component>();
        c.Needs<engine::ClipPlayer>();
    }
    void OnFrame() override {
        // A device that was turned has laid out everything since.
        if (std::exchange(isTurned, engine::Upright::IsScreenUpright() != isUpright)) Show();
        isUpright = engine::Upright::IsScreenUpright();
        const bool isVisible = engine::Input::IsKeyboardShown() && engine::Device::HasScreenKeyboard();
        if (isUp == isVisible || !engine::Input::Touches().empty()) return;
        isUp = isVisible;
        Player().Play(Clip());
    }
    void OnEnabled() override { isUpright = engine::Upright::IsScreenUpright(); }
    void OnDisabled() override {
        if (std::exchange(isUp, false)) Show();
    }

private:
    engine::ClipPlayer& Player() const { return *Get<engine::ClipPlayer>(); }
    std::string Clip() const {
        return WindowAnimatorController::NameOf(isUp ? "KeyboardUp" : "KeyboardDown", Player());
    }
    void Show() const { Player().Show(Clip(), 1); }

    bool isUp = false, isUpright = false, isTurned = false;
};

} // namespace QuillonSDK
