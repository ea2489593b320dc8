/*
 * Runs two kinds of picture story that end alike: the object is destroyed and the callback given
 * to Open is called. BaseComics lives on a timer that taps can cut short. BaseSpineComics is
 * driven by routines: PlayPanels takes the panels in order, with PlayClip for the cover clips and
 * Show for the figures, and reaches End through Close. Open must come first, as it stores the
 * callback, and isClosing makes repeated calls of Close do nothing.
 */
#include "location/comics/comics.h"

#include "engine/animation/clip_player.h"
#include "engine/animation/figure.h"
#include "engine/animation/tweens.h"
#include "engine/ui/rect_transform.h"
#include "ui/windows/window_animation.h"

void BaseComics::Describe(ClassInfo<BaseComics>& c) {
    c.Base<Component>();
    FIELDS(c, lifeTime, closeDelay);
    METHODS(c, Close, OnTap);
}

void BaseComics::Open(Action<> callback) {
    onClosed = std::move(callback);
    if (const auto animation = Get<UIBaseWindowAnimation>()) animation->PlayOpenAnimation();
    // Left alone, with 5 and 0.5 seconds, the story is gone 5.5 seconds after opening.
    CallLater(lifeTime, [this] { Close(); });
}

void BaseComics::OnTap() {
    bool isWhole = true;
    for (const Ref<engine::Tweens>& part : Object().GetAllInChildren<engine::Tweens>()) {
        // Tweens on the story's own object don't count, so only unfinished parts below it keep a
        // tap from closing.
        if (&part->Object() == &Object() || !part->IsPlaying()) continue;
        part->Complete("");
        isWhole = false;
    }
    if (isWhole) Close();
}

void BaseComics::Close() {
    if (std::exchange(isClosing, true)) return;
    if (const auto animation = Get<UIBaseWindowAnimation>()) animation->PlayCloseAnimation();
    CallLater(closeDelay, [this] {
        Object().Destroy();
        onClosed();
    });
}

// ---- Moving panels

void SpineAnimParams::Describe(ClassInfo<SpineAnimParams>& c) {
    FIELDS(c, animName, anchorMin, anchorMax, anchoredPosition, localScale);
}

void ComicsSpineAnim::Describe(ClassInfo<ComicsSpineAnim>& c) {
    c.Base<Component>();
    FIELDS(c, spine, spineRoot, animsSettings);
}

float ComicsSpineAnim::Show(const SpineAnimParams& clip) {
    if (spineRoot) {
        spineRoot->SetAnchors(clip.anchorMin, clip.anchorMax);
        spineRoot->SetAnchoredPosition(clip.anchoredPosition);
        spineRoot->Object().SetLocalScale(clip.localScale);
    }
    spine->SetAnimation(clip.animName, false);
    spine->Update(0);
    return spine->Duration(clip.animName);
}

void BaseSpineComics::Describe(ClassInfo<BaseSpineComics>& c) {
    c.Base<Component>();
    FIELDS(c, anim, openAnimName, closeAnimName, comicsToPlay);
    METHODS(c, Close);
}

void BaseSpineComics::Open(Action<> onClose) {
    onCloseCallback = std::move(onClose);
    for (const Ref<ComicsSpineAnim>& panel : comicsToPlay) panel->Object().SetActive(false);
    StartRoutine(PlayPanels());
}

void BaseSpineComics::Close() {
    if (std::exchange(isClosing, true)) return;
    // Stops PlayPanels wherever it waits, so that it can't switch panels while End runs.
    StopRoutines();
    StartRoutine(End());
}

Routine BaseSpineComics::PlayClip(const std::string& name) {
    // A missing clip takes no time, so a story without cover clips still runs through.
    if (!anim || !anim->Has(name)) co_return;
    anim->Play(name);
    const float length = anim->Length(name);
    co_await Seconds(length);
}

Routine BaseSpineComics::PlayPanels() {
    // One round more than there are panels: with two, rounds 0 and 1 show them, and round 2 only
    // covers the screen and hides the last before Close.
    for (size_t i = 0; i <= comicsToPlay.size(); ++i) {
        co_await PlayClip(openAnimName);
        if (i > 0) comicsToPlay[i - 1]->Object().SetActive(false);
        if (i == comicsToPlay.size()) break;
        // The panel waits in its first pose until it can be seen.
        ComicsSpineAnim& panel = *comicsToPlay[i];
        panel.Object().SetActive(true);
        if (!panel.animsSettings.empty()) panel.Show(panel.animsSettings.front());
        panel.spine->speed = 0;
        co_await PlayClip(closeAnimName);
        panel.spine->speed = 1;
        // The first clip starts over here, after its pose stood still at speed 0 during the
        // uncovering.
        for (const SpineAnimParams& clip : panel.animsSettings) {
            const float length = panel.Show(clip);
            co_await Seconds(length);
        }
    }
    Close();
}

Routine BaseSpineComics::End() {
    co_await PlayClip(closeAnimName);
    Object().Destroy();
    onCloseCallback();
}
