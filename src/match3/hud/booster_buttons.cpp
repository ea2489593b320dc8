/*
 * Draws the state of the booster buttons in a level and passes their clicks on. UIBoosterButton
 * shows the count and the glow; BoosterButton lays its locked or unlocked look over that, and
 * BoostersButton sends its clicks to the HUD, which moves the panels.
 */
#include "match3/hud/booster_buttons.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/hud/hud_controller.h"
#include "ui/animation/element_animation.h"

static void PlayBoosterClick() { AudioManager::Instance()->PlayDefaultUISound(AudioClipType::DefaultClick); }

void UIBoosterButton::Describe(ClassInfo<UIBoosterButton>& c) {
    c.Base<Component>();
    FIELDS(c, highlight, plusIcon, counterIcon);
}

void UIBoosterButton::SetState(int count, bool active) {
    if (plusIcon) plusIcon->SetActive(count < 1);
    if (counterIcon) {
        counterIcon->SetActive(count >= 1);
        counterIcon->GetInChildren<engine::Text>(true)->SetText(count < 1 ? "" : engine::AmountText(count));
    }
    // An earlier glow has to end before the colour is reset, or it would go on fading the
    // highlight.
    highlightSq.Kill();
    if (!highlight) return;
    highlight->Object().SetActive(active);
    highlight->SetColor({});
    if (active)
        highlightSq = engine::Tween::Fade(highlight, 0, 0.8f)
                          .Delay(0.1f)
                          .Ease(engine::Ease::Linear)
                          .Loops(-1, engine::Loop::BackAndForth);
}

void BoosterButton::Describe(ClassInfo<BoosterButton>& c) {
    c.Base<Component>();
    FIELDS(c, uiButton, locked, unlocked);
    METHODS(c, OnButtonClickAction);
}

void BoosterButton::OnCreated() {
    // A link that is already set wins. Button and Tween go through uiButton, so it has to be there
    // before they are called.
    if (!uiButton) uiButton = Get<UIBoosterButton>();
}

Ref<engine::Button> BoosterButton::Button() const { return uiButton->Get<engine::Button>(); }
Ref<UITweenMoveAnimation> BoosterButton::Tween() const { return uiButton->GetInParents<UITweenMoveAnimation>(); }

void BoosterButton::EnableObject(bool status, BoosterType boosterType) {
    isLocked = !status;
    uiButton->Get<engine::Image>()->SetColor({1, 1, 1, status ? 1 : 0.5f});
    locked->SetActive(!status);
    unlocked->SetActive(status);
    uiButton->SetState(Game()->GetBoosterCount(boosterType), false);
    // Comes after SetState, which picks the icons by count: here the lock decides instead, so an
    // unlocked booster keeps its counter even at 0.
    uiButton->counterIcon->SetActive(status);
    uiButton->plusIcon->SetActive(!status);
}

void BoosterButton::OnButtonClickAction() {
    if (!isLocked) PlayBoosterClick();
}

void BoostersButton::Describe(ClassInfo<BoostersButton>& c) {
    c.Base<Component>();
    METHODS(c, OnButtonClickAction, OnButtonClickCancel);
}

void BoostersButton::OnButtonClickAction() {
    // True slides the booster panel out and false brings it in, so a press asks for the opposite
    // of what the HUD reports.
    Hud()->OnSettingsPressed(!Hud()->IsBoosterButtonsShown());
    PlayBoosterClick();
}

void BoostersButton::OnButtonClickCancel() {
    Hud()->UpdateSelectedBoosterPanel(true);
    PlayBoosterClick();
}
