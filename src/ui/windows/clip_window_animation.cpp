/*
 * Runs a window's opening, closing and idle clips on its ClipPlayer. The first opening is held at
 * speed 0 until the pictures are ready or the time limit runs out; later openings start at once.
 */
#include "ui/windows/clip_window_animation.h"

#include "engine/assets/pictures.h"

void UIClipWindowAnimation::PlayOpenAnimation() {
    player->Play(open);
    PlayOpenAudio();
    if (!idle.empty()) player->Queue(idle);
    if (!std::exchange(wasSeen, true)) StartRoutine(AwaitPictures());
}

// Or its texts would stand there before their paper.
Routine UIClipWindowAnimation::AwaitPictures() {
    constexpr double Longest = 0.4;
    player->SetClipSpeed(0);
    co_await NextFrame(); // the window is filled in the frame in which it opens
    engine::Pictures shown;
    shown.AddShownBy(Object());
    shown.Prepare(Action<>(this, [this] { arePicturesThere = true; }));
    for (const double start = Clock::Now(); !arePicturesThere && Clock::Now() - start < Longest;) co_await NextFrame();
    player->SetClipSpeed(1);
}

void UIClipWindowAnimation::PlayCloseAnimation() {
    player->Play(close);
    PlayCloseAudio();
}

void UIClipWindowAnimation::ShowImmediately() {
    End(open);
    if (!idle.empty()) player->Play(idle);
}

// Stops what plays and shows the clip at its full length, so the window takes the final pose
// without moving.
void UIClipWindowAnimation::End(const std::string& clip) {
    player->Stop();
    player->Show(clip, player->Length(clip));
}
