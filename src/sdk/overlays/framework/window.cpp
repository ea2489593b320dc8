/*
 * Opens and closes windows, with the clips played by routines and two promises for those who wait.
 * Open switches the object on and starts Appear; Close starts Disappear, which switches it off
 * once the clip has ended. OnDisabled then resolves the promise, and does so too when something
 * else switched the window off. Both Open and Close have the canvas look again for the mood to
 * show.
 */
#include "sdk/overlays/framework/window.h"

#include "engine/ui/upright.h"
#include "sdk/overlays/framework/canvas_window.h"

namespace QuillonSDK {

void Describe(EnumNames<WindowType>& names) {
    names.Add("Default", WindowType::Default).Add("Header", WindowType::Header).Add("Service", WindowType::Service);
}

// ---- How it comes and goes

static constexpr const char *ANIMATION_NAME_OPEN = "OpenWindow", *ANIMATION_NAME_CLOSE = "CloseWindow";

void WindowAnimatorController::Describe(ClassInfo<WindowAnimatorController>& c) {
    c.Base<Component>();
    c.Needs<engine::ClipPlayer>();
}

std::string WindowAnimatorController::NameOf(const char* clip, const engine::ClipPlayer& player) {
    const std::string portrait = std::string(clip) + "Portrait";
    return engine::Upright::IsScreenUpright() && player.Has(portrait) ? portrait : clip;
}

Routine WindowAnimatorController::PlayOpenAnimation() { return Play(ANIMATION_NAME_OPEN, ANIMATION_NAME_CLOSE); }
Routine WindowAnimatorController::PlayCloseAnimation() { return Play(ANIMATION_NAME_CLOSE, ANIMATION_NAME_OPEN); }

Routine WindowAnimatorController::Play(const char* clip, const char* after) {
    const Ref<engine::ClipPlayer> player = Get<engine::ClipPlayer>();
    // Both names are taken once, so turning the screen midway doesn't change which clip is waited
    // for.
    const std::string now = NameOf(clip, *player), before = NameOf(after, *player);
    while (player->IsPlaying(before)) co_await NextFrame();
    player->Play(now);
    while (player->IsPlaying(now)) co_await NextFrame();
}

// ---- The window

void Window::Describe(ClassInfo<Window>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, windowType, mood, onOpen);
}

void Window::Open() {
    if (isOpen) return;
    isOpen = true;
    openAnimationPromise = MakeShared<Promise<>>();
    // Each opening has its own promises; whoever took one earlier still holds that of the earlier
    // opening.
    const Shared<Promise<>> before = std::exchange(disablePromise, MakeShared<Promise<>>());
    if (Object().Parent()) Object().SetLastSibling();
    Object().SetActive(true);
    StartRoutine(Appear());
    TellCanvas();
    onOpen.Call(*this);
    // Comes last, so that whoever it wakes finds the new promises already in place.
    if (before) before->Resolve(); // it was still closing, and somebody may wait for that
}

Routine Window::Appear() {
    // Held by the routine itself, because another opening may replace the member while this one
    // still waits for its clip.
    const Shared<Promise<>> promise = openAnimationPromise;
    if (const auto animator = Get<WindowAnimatorController>()) co_await animator->PlayOpenAnimation();
    promise->Resolve();
}

void Window::Close() {
    if (!isOpen) return;
    // Falls at once, although the object stays active until the clip has ended; Open can therefore
    // step in meanwhile.
    isOpen = false;
    StartRoutine(Disappear());
    TellCanvas();
}

Routine Window::Disappear() {
    if (const auto animator = Get<WindowAnimatorController>()) co_await animator->PlayCloseAnimation();
    // A window that was opened again during its closing clip has to stay on.
    if (!isOpen) Object().SetActive(false);
}

void Window::ForceClose() { Object().SetActive(false); }

void Window::OnDisabled() {
    isOpen = false;
    if (!Object().IsPresent()) return;
    Object().SetActive(false); // hidden together with the canvas, it doesn't come back with it
    if (disablePromise) disablePromise->Resolve();
}

void Window::TellCanvas() const {
    if (const auto canvas = GetInParents<CanvasWindow>()) canvas->ShowMood();
}

} // namespace QuillonSDK
