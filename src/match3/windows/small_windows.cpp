/*
 * Holds the logic of several small match-3 windows that share no state with one another. The
 * rating dialog collects one tap, lights the stars in a routine and closes itself. The heroine's
 * window swaps a short look for an idle one, also by a routine. Others show a text or a level
 * number, or pass the player's choice to LevelLoadController.
 */
#include "match3/windows/small_windows.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "match3/windows/booster_dialogs.h"
#include "story/dialogues/half_figure.h"
#include "ui/animation/element_animation.h"

// ---- Stars for a level

void LevelFeedbackDialog::Describe(ClassInfo<LevelFeedbackDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, rateStars, submitButton, animDelay);
    METHODS(c, OnStarClick, OnSubmitButtonClick);
}

void LevelFeedbackDialog::OnOpen(const Params&) {
    value = 0;
    submitButton->SetInteractable(false);
    // Scaled to zero, the stars can't be seen until their "show" tween runs.
    for (const Ref<SceneObject>& star : rateStars) star->SetLocalScale({});
}

void LevelFeedbackDialog::OnStarClick(int stars) {
    // A value above 0 means the choice is made. Later taps end here, so one opening starts a
    // single LightAndClose.
    if (value > 0) return;
    value = stars;
    submitButton->SetInteractable(true);
    StartRoutine(LightAndClose());
}

Routine LevelFeedbackDialog::LightAndClose() {
    // The value must not exceed the number of stars, or at() throws. With the default delay of
    // 0.15 seconds, a value of 3 lights stars at about 0, 0.15 and 0.3, and closes at about 0.45.
    for (int i = 0; i < value; ++i) {
        RestartTweens(rateStars.at(size_t(i)), "show");
        co_await Seconds(animDelay);
    }
    OnSubmitButtonClick();
}

void LevelFeedbackDialog::OnSubmitButtonClick() {
    // Both the button and the end of LightAndClose come here. If the player submits while the
    // stars still light up, the later call finds the window closed and does nothing.
    if (value > 0 && IsOpened()) Close();
}

// ---- A few words

void GameInfoDialog::Describe(ClassInfo<GameInfoDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, textElement, match3B);
    METHODS(c, PlaySpecialLevels);
}

void GameInfoDialog::OnOpen(const Params& param) {
    textElement->SetText(Language::Get(param.Or<std::string>(0, ""), "Match3"));
    // Stays hidden when the caller passes no second parameter.
    match3B->SetActive(param.Or(1, false));
}

void GameInfoDialog::PlaySpecialLevels() {
    LevelLoadController::Instance()->SetLevelSequence(Match3Type::Infinity);
    Close();
}

// ---- Keys

void UIReceiveKeysPopup::Describe(ClassInfo<UIReceiveKeysPopup>& c) {
    c.Base<BaseDialog>();
    METHODS(c, OnContinueButtonClick);
}

void UIReceiveKeysPopup::OnContinueButtonClick() {
    // A second tap on a closed window must not open the stall again.
    if (!IsOpened()) return;
    Close();
    LevelLoadController::OpenStall();
}

// ---- The heroine

void UIMatch3OrvinaWindow::Describe(ClassInfo<UIMatch3OrvinaWindow>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, figure, happyAnimName, happyIdleAnimName, sadAnimName, sadIdleAnimName, eventOffset);
}

void UIMatch3OrvinaWindow::ShowOrvina(bool happy, bool eventVisible) {
    // The overload that takes names leaves Happy as it was.
    Happy = happy;
    ShowOrvina(happy ? happyAnimName : sadAnimName, happy ? happyIdleAnimName : sadIdleAnimName, eventVisible);
}

void UIMatch3OrvinaWindow::ShowOrvina(const std::string& animation, const std::string& idleAnimation,
                                      bool eventVisible) {
    EventVisible = eventVisible;
    // Set on each call, so that an offset from an earlier showing doesn't linger.
    Object().Child(0).SetLocalPosition(eventVisible ? eventOffset : Vector2());
    OpenWindow();
    BringToTheForeground();
    PlayAnimation(animation, idleAnimation);
}

void UIMatch3OrvinaWindow::PlayAnimation(const std::string& animName, const std::string& idleAnimName) {
    // An Act still waiting would otherwise put its own idle look over the new animation.
    Stop();
    CurrentAnimationRoutine = StartRoutine(Act(animName, idleAnimName));
    OnStartPlayingOrvina.Raise(animName);
}

// The names are taken by value because the routine outlives the call; references could dangle
// after the wait.
Routine UIMatch3OrvinaWindow::Act(std::string animName, std::string idleAnimName) {
    figure->SetLook(animName);
    figure->Bounce();
    co_await Seconds(1.2);
    figure->SetLook(idleAnimName);
}

// ---- Choosing a level

void UISelectLevelWindow::Describe(ClassInfo<UISelectLevelWindow>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, LevelsCount, LevelButtonTemplate, ChildsContainer);
}

void UISelectLevelWindow::OpenWindow() {
    // Starts at the number of buttons already there, so reopening adds none twice: with a
    // LevelsCount of 10, the first opening makes 0 to 9 and the next starts at 10. The container
    // must therefore hold nothing but these buttons.
    for (int level = int(ChildsContainer->ChildCount()); level < LevelsCount; ++level) {
        const Ref<engine::Button> button = Clone(*LevelButtonTemplate, ChildsContainer.Get());
        button->SetText(std::to_string(level));
        // The level is captured by value, as the loop's variable changes and then ends before a
        // click.
        button->onClick.Add(this, [this, level] { StartLevel(level); });
    }
    UIBaseWindow::OpenWindow();
}

void UISelectLevelWindow::StartLevel(int levelNum) {
    LevelLoadController::Instance()->LoadLevel(levelNum);
    LevelLoadController::Instance()->ShowLevel();
    CloseWindow();
}

void UIMatch3TaskElement::Describe(ClassInfo<UIMatch3TaskElement>& c) {
    c.Base<Component>();
    FIELDS(c, TaskImage, TaskTitle, TaskCounter);
}

void UIMatch3StartWindow::Describe(ClassInfo<UIMatch3StartWindow>& c) {
    c.Base<UIBaseWindow>();
    FIELDS(c, TasksListContainer, TaskElevent, MatchLevelCountText);
    METHODS(c, OnButtonPlayClick);
}

void UIMatch3StartWindow::OpenWindow() {
    UIBaseWindow::OpenWindow();
    MatchLevelCountText->SetText(std::to_string(Game()->CurrentMatch3Getter()->GetMatch3Level()));
}
