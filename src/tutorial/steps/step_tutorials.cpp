/*
 * Chooses a tutorial and plays it. FUESettings finds the item; StartTutor claims the static
 * fueInProgress and starts Play, which runs each step as a routine of its own and cleans up after
 * it. If anything was shown, SaveTutor records the key before End; otherwise End alone runs, and
 * the tutorial stays unseen. Stopping, a scene change and disabling also give back what the
 * current step has changed.
 */
#include "tutorial/steps/step_tutorials.h"

#include "analytics/analytics_utils.h"
#include "core/scenes/scene_loader.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/steps/step.h"
#include "tutorial/steps/step_window.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Without a save everything counts as seen: only playAlways tutorials start then, and SaveTutor
// doesn't touch the missing save.
static bool WasTutorialSeen(const std::string& key) { return !HasSave() || Save()->SavesData()->IsFUEShowed(key); }

// ---- Which there are

void FUEMechanic::Describe(ClassInfo<FUEMechanic>& c) {
    c.Base<Asset>();
    FIELDS(c, playAlways, actions);
}

void FUEItem::Describe(ClassInfo<FUEItem>& c) {
    c.Base<Asset>();
    FIELDS(c, key, compositeKey, mechanic, condition);
}

bool FUEItem::IsConditionMet() const {
    // Holds for an empty list too, so an item without conditions can still be fetched by its key.
    return std::ranges::all_of(condition, [](const auto& node) { return node->Ask(); });
}

void FUESettings::Describe(ClassInfo<FUESettings>& c) {
    c.Base<Asset>();
    FIELDS(c, disableFUE, settings);
}

Ref<FUEItem> FUESettings::GetFUE() const {
    const auto isDue = [](const Shared<FUEBaseAction>& step) { return step->IsDue(); };
    for (const Shared<FUEItem>& item : settings)
        if (item->ComesByItself() && item->GetFirstMechanic() && !WasTutorialSeen(item->key) &&
            item->IsConditionMet() && std::ranges::any_of(item->GetFirstMechanic()->actions, isDue))
            return item.get();
    return {};
}

Ref<FUEItem> FUESettings::GetFUE(const std::string& key) const {
    // An item whose conditions fail is passed over, so a later one with the same key can still be
    // found.
    for (const Shared<FUEItem>& item : settings)
        if (item->key == key && item->IsConditionMet()) return item.get();
    return {};
}

// ---- Playing one

namespace Match3Engine {

bool FUEController::MayTouch(const Slot& slot) { return !RunningStep() || RunningStep()->MayTouch(slot); }

std::optional<Point> FUEController::RainbowCell() {
    return RunningStep() ? RunningStep()->RainbowCell() : std::nullopt;
}

bool FUEController::StartTutor(const std::string& key, const Ref<FUEMechanic>& mechanic) {
    if (IsFueActive() || (!mechanic->playAlways && WasTutorialSeen(key))) {
        // A refused controller destroys itself, so the caller must not go on using it. The one
        // that is already playing stays.
        if (fueInProgress != this) Destroy();
        return false;
    }
    popup = Windows()->GetWindow<Match3FUEDialog>(UIConstants::POPUP_MATCH3_FUE);
    currentFUE = key;
    // Set after popup and before the course starts, because the steps reach their popup through
    // it.
    fueInProgress = this;
    SceneLoader::Instance()->OnStartLoadScene.Add(this, [this](const std::string&) { StopTutor(); });
    course = StartRoutine(Play(mechanic));
    return true;
}

Routine FUEController::Play(Ref<FUEMechanic> mechanic) {
    // A mechanic without steps counts as shown, and so is saved as seen.
    bool wasShown = false, wasAnyShown = mechanic->actions.empty();
    for (size_t index = 0; index < mechanic->actions.size(); ++index) {
        FUEBaseAction& step = *mechanic->actions[index];
        // Skipping leaves wasShown as it was. In a row of alternatives, the first one that is
        // shown therefore rules out all that directly follow it.
        if (step.insteadOfPrevious && wasShown) continue;
        OnSwitchStep.Raise(int(index));
        action = &step;
        // On its own, so that it can be left at any point, and a failure ends no more than the step.
        const RoutineHandle playing = StartRoutine(PlayStep(index == 0));
        while (playing.IsRunning() && step.IsAtHome() && step.Follow()) co_await NextFrame();
        // The loop also ends when the step loses its home or target, with its routine still
        // running. That has to stop before the scene is put back.
        playing.Stop();
        // Read before SetSceneDefault, which resets it.
        wasShown = step.IsShown();
        wasAnyShown |= wasShown;
        if (wasShown) step.SendAnalytics(step.analytics);
        step.SetSceneDefault();
    }
    if (wasAnyShown)
        SaveTutor();
    else
        End();
}

Routine FUEController::PlayStep(bool isFirst) {
    FUEBaseAction& step = *action;
    FUECondition& condition = step.GetActionFinishCondition();
    if (!step.IsAtHome()) co_return;
    // Steps are played again from the same objects, and a flag left from last time would end the
    // wait at once.
    condition.isFinished = false;
    step.SetSceneBeforAction();
    if (!isFirst && condition.tapToContinue) co_await Seconds(DelayBeforeSkipableActions);
    co_await step.PlayAction();
    if (!step.IsShown()) co_return;
    AnalyticsUtils::IsTutorialLevel = true;
    co_await condition.Wait();
    // Reached when the wait ends, by time limit as well, but not when Play stops the step early.
    step.OnFinished();
}

void FUEController::SaveTutor() {
    if (!WasTutorialSeen(currentFUE)) {
        Save()->SavesData()->AddShowedFUE(currentFUE);
        Save()->SaveAll(true);
    }
    // Has to come before End, which clears action.
    if (action) action->OnTutorialSeen(currentFUE);
    End();
    // Raised last, when IsFueActive is already false, so a listener can start the next tutorial.
    OnFUEEnd.Raise();
}

void FUEController::StopTutor() {
    if (fueInProgress != this) return;
    End();
    if (popup && popup->IsOpened()) popup->CloseImmediately();
}

void FUEController::End() {
    StopRoutines();
    fueInProgress = nullptr;
    // Taken out of action first, so that OnDisabled finds no step to put back a second time.
    if (const Ref<FUEBaseAction> last = std::exchange(action, nullptr)) {
        last->SetSceneDefault();
        last->OnTutorialEnd();
    }
    Destroy();
}

// The routine that leads through the steps may have failed.
void FUEController::OnFrame() {
    // After a regular end this does nothing, since fueInProgress no longer points here.
    if (!course.IsRunning()) StopTutor();
}

// The steps outlive the game that they were played in.
void FUEController::OnDisabled() {
    // Another controller may be the one playing, and its claim has to stay.
    if (fueInProgress == this) fueInProgress = nullptr;
    if (const Ref<FUEBaseAction> left = std::exchange(action, nullptr)) left->SetSceneDefault();
}

} // namespace Match3Engine
