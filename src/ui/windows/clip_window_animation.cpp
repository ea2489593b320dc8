#include "ui/windows/clip_window_animation.h"

void UIClipWindowAnimation::PlayOpenAnimation() {
    player->Play(open);
    PlayOpenAudio();
    if (!idle.empty()) player->Queue(idle);
}

void UIClipWindowAnimation::PlayCloseAnimation() {
    player->Play(close);
    PlayCloseAudio();
}

void UIClipWindowAnimation::ShowImmediately() {
    End(open);
    if (!idle.empty()) player->Play(idle);
}

void UIClipWindowAnimation::End(const std::string& clip) {
    player->Stop();
    player->Show(clip, player->Length(clip));
}
