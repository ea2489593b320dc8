/*
 * Hides a change of scene in one of two ways. With a caption key, Show fades the dark layer in and
 * then reveals the caption; with an empty key, StandStill lays a copy of the last picture over
 * everything. Hide picks the way back: an active caption plays its closing tweens first, which end
 * in HideBack, and otherwise HideBack runs at once. HideBack fades whichever layer is in use, and
 * Gone switches the object off and frees the picture.
 */
#include "ui/loading/blackout_screen.h"

#include "data/language/language.h"
#include "engine/draw/drawing.h"
#include "engine/draw/screen.h"
#include "ui/animation/element_animation.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void UIBlackoutScreen::Describe(ClassInfo<UIBlackoutScreen>& c) {
    c.Base<Component>();
    FIELDS(c, textElement, animDuration, imageComponent, still, goTweens, goText);
    METHODS(c, HideBack);
}

void UIBlackoutScreen::Show(const std::string& textKey) {
    if (textKey.empty()) return StandStill();
    // Only a hidden screen starts from clear; one that is still up keeps the darkness it has.
    if (!Object().IsActiveSelf()) imageComponent->SetAlpha(0);
    Object().SetActive(true);
    still->Object().SetActive(false);
    goText->SetActive(false);
    Cover(true);
    textElement->SetText(Language::Get(textKey, "Dialogues"));
    FadeTo(imageComponent, 1, &UIBlackoutScreen::ShowText);
    for (const Ref<SceneObject>& object : goTweens) RestartTweens(object, "open");
}

static float ShapeOfScreen() { return float(engine::Screen::Width()) / float(std::max(engine::Screen::Height(), 1)); }

void UIBlackoutScreen::StandStill() {
    if (Object().IsActiveSelf() && !isLeaving) return; // the screen is black already
    const auto picture = engine::CopyOfScreen();
    // Without a copy nothing is touched, so a fade that is under way goes on.
    if (!picture) return;
    // With no fade running, IsCovering holds from here on.
    fade.Kill();
    Cover(true);
    // The image lets go of the old texture before the next line destroys it; Gone keeps the same
    // order.
    still->SetTexture(nullptr);
    lastPicture = std::make_unique<engine::Texture>(picture);
    still->SetTexture(lastPicture.get());
    lastShape = ShapeOfScreen();
    still->SetAlpha(1);
    still->Object().SetActive(true);
    imageComponent->SetAlpha(0);
    goText->SetActive(false);
    Object().SetActive(true);
}

// A question may stand over it for long. If the device is turned meanwhile, the picture's middle fills the screen.
void UIBlackoutScreen::OnLateFrame() {
    // If the picture was taken at shape 2 and the screen is now 0.5, `wider` is 0.25: a quarter of
    // the width, from 0.375 on, is shown at full height.
    const float wider = ShapeOfScreen() / lastShape, width = std::min(wider, 1.f), height = std::min(1 / wider, 1.f);
    still->SetPart({(1 - width) / 2, (1 - height) / 2, width, height});
}

// While it leaves, touches get at what comes to light.
void UIBlackoutScreen::Cover(bool on) {
    isLeaving = !on;
    imageComponent->raycastTarget = still->raycastTarget = on;
}

void UIBlackoutScreen::ShowText() {
    goText->SetActive(true);
    RestartTweens(goText, "open");
}

void UIBlackoutScreen::Hide() {
    // A second call while leaving must not start the closing tweens again.
    if (!Object().IsActiveSelf() || isLeaving) return;
    Cover(false);
    if (goText->IsActive())
        RestartTweens(goText, "close");
    else
        HideBack();
}

void UIBlackoutScreen::PassOver() {
    const Shared<HUDManager> hud = UIMainController::HasInstance() ? Windows()->HUDManager : nullptr;
    const Ref<UIBlackoutScreen> screen = hud && hud->HUDItem() ? hud->BlackoutScreen() : Ref<UIBlackoutScreen>();
    if (!screen) return;
    // Show has switched the caption off for a new picture, so Hide goes straight on to fade it.
    screen->Show("");
    screen->Hide();
}

void UIBlackoutScreen::HideBack() {
    if (still->IsActive()) return FadeTo(still, 0, &UIBlackoutScreen::Gone);
    FadeTo(imageComponent, 0, &UIBlackoutScreen::Gone);
    for (const Ref<SceneObject>& object : goTweens) RestartTweens(object, "close");
}

void UIBlackoutScreen::Gone() {
    Object().SetActive(false);
    still->SetTexture(nullptr);
    lastPicture.reset();
}

void UIBlackoutScreen::FadeTo(const Ref<engine::Graphic>& cover, float alpha, void (UIBlackoutScreen::*then)()) {
    fade.Kill();
    fade = engine::Tween::Fade(cover, alpha, animDuration);
    fade.Then(this, then);
}
