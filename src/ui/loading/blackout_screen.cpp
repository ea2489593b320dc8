#include "ui/loading/blackout_screen.h"

#include "data/language/language.h"
#include "ui/animation/element_animation.h"

void UIBlackoutScreen::Describe(ClassInfo<UIBlackoutScreen>& c) {
    c.Base<Component>();
    FIELDS(c, textElement, animDuration, imageComponent, goTweens, goText);
    METHODS(c, HideBack);
}

void UIBlackoutScreen::Show(const std::string& textKey) {
    if (!Object().IsActiveSelf()) imageComponent->SetAlpha(0);
    Object().SetActive(true);
    goText->SetActive(false);
    textElement->SetText(textKey.empty() ? std::string() : Language::Get(textKey, "Dialogues"));
    FadeTo(1, &UIBlackoutScreen::ShowText);
    for (const Ref<SceneObject>& object : goTweens) RestartTweens(object, "open");
}

void UIBlackoutScreen::ShowAtOnce() {
    Show("");
    fade.Kill();
    imageComponent->SetAlpha(1);
}

void UIBlackoutScreen::ShowText() {
    if (textElement->GetText().empty()) return;
    goText->SetActive(true);
    RestartTweens(goText, "open");
}

void UIBlackoutScreen::Hide() {
    if (Object().IsActiveSelf()) goText->IsActive() ? RestartTweens(goText, "close") : HideBack();
}

void UIBlackoutScreen::HideBack() {
    FadeTo(0, &UIBlackoutScreen::Gone);
    for (const Ref<SceneObject>& object : goTweens) RestartTweens(object, "close");
}

void UIBlackoutScreen::FadeTo(float alpha, void (UIBlackoutScreen::*then)()) {
    fade.Kill();
    fade = engine::Tween::Fade(imageComponent, alpha, animDuration);
    fade.Then(this, then);
}
