#pragma once
#include "engine/animation/clip_player.h"
#include "ui/windows/window_animation.h"

// Plays the clips of the window's ClipPlayer when it comes and goes. A window that has a ClipPlayer gets one of these
// by itself; so does one whose parts lie on an object "panel", with the usual clips.
class UIClipWindowAnimation : public UIBaseWindowAnimation {
public:
    std::string open, close, idle; // idle goes on while the window is open

    void PlayOpenAnimation() override;
    void PlayCloseAnimation() override;
    bool IsAnimationPlaying() override { return player->IsPlaying(open) || player->IsPlaying(close); }
    void HideImmediately() override { End(close); }
    void ShowImmediately() override;
    void StopAnimation() override { player->Stop(); }

    void OnCreated() override { player = Get<engine::ClipPlayer>(); }

private:
    Routine AwaitPictures();
    void End(const std::string& clip);
    Ref<engine::ClipPlayer> player;
    bool wasSeen = false, arePicturesThere = false;
};
