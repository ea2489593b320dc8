/*
 * Handles taps on the lesson buttons that give away a helper or acknowledge a collection. The
 * components hook their buttons in OnEnabled, and a tap does the action and mostly reports it
 * through TutorialManager::Tell; the chronometer, key and radar helpers only call the
 * BoostersPanel. UseFreeBooster holds the level's time from OnStarted until the tap or until it is
 * disabled.
 */
#include "hidden_object/classic/lessons/lesson_buttons.h"

#include "core/audio/sound_controller.h"
#include "data/older_game/game_values.h"
#include "engine/ui/control.h"
#include "hidden_object/classic/held_timer.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/level/ho_manager.h"

// ---- Free helpers

void UseFreeBooster::Describe(ClassInfo<UseFreeBooster>& c) {
    c.Base<Component>();
    FIELDS(c, _freeBoosterButton);
}

void UseFreeBooster::OnEnabled() {
    if (!_freeBoosterButton) _freeBoosterButton = Get<engine::Button>();
    _freeBoosterButton->onClick.Add(this, &UseFreeBooster::OnClick);
}

void UseFreeBooster::OnStarted() { pause = ClassicTime::Stop(); }

void UseFreeBooster::OnClick() {
    SoundController::PlaySound(SoundsUIName::Tap_button);
    // The time must run again and the button be dead before Use, so that the helper works on a
    // running level and a second tap can't give away another.
    pause.Release();
    _freeBoosterButton->SetInteractable(false);
    Use(); // the lesson goes on once the booster is used
}

static BoostersPanel& Helpers() { return *HOManagerMB::Instance()->Components()->boosterPanel; }

void UseFreeChronometerBooster::Use() { Helpers().UseTimeBooster(); }
void UseFreeKeyBooster::Use() { Helpers().UseDestroyBooster(); }
void UseFreeRadarBooster::Use() { Helpers().UseRadarBooster(); }
void UseFreeFastStartBooster::Use() {
    // The bar is filled directly, without the BoostersPanel, and the step is reported here.
    HOManagerMB::Instance()->Components()->speedBonusBar->Fill();
    TutorialManager::Tell(CompleteActionType::UseFastStartBooster);
}
void UseFreeLanternBooster::Use() {
    HOManagerMB::Instance()->Components()->hintButton->Use(true);
    TutorialManager::Tell(CompleteActionType::TapHintButton);
}

// ---- Collections

void ActivateFirstCollectionButton::Describe(ClassInfo<ActivateFirstCollectionButton>& c) {
    c.Base<Component>();
    FIELDS(c, _activateButton);
}

void ActivateFirstCollectionButton::OnEnabled() {
    if (!_activateButton) _activateButton = Get<engine::Button>();
    // Clear drops all earlier listeners, so a tap after the component was enabled again still runs
    // OnClick once.
    _activateButton->onClick.Clear();
    _activateButton->onClick.Add(this, &ActivateFirstCollectionButton::OnClick);
}

void ActivateFirstCollectionButton::OnClick() {
    TutorialManager::Instance()->FirstCollectionActivate.Raise();
    TutorialManager::Tell(CompleteActionType::ActivateCollection);
    GameValues::ChangeValues.Raise();
}

void CollectionFinishedWindow::Describe(ClassInfo<CollectionFinishedWindow>& c) {
    c.Base<Component>();
    FIELDS(c, _closeButton, _goButton);
}

void CollectionFinishedWindow::OnEnabled() {
    // Either button may be missing from the layout; both do the same.
    for (const auto& button : {_closeButton, _goButton})
        if (button) button->onClick.Add(this, &CollectionFinishedWindow::OnClick);
}

void CollectionFinishedWindow::OnClick() {
    TutorialManager::Tell(CompleteActionType::TapOnButton);
    GameValues::ChangeValues.Raise();
}
