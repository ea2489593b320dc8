/*
 * Turns events from dialogs, ads, the tutorial, the level's start and its finds into switching one
 * clock on and off. The handlers that switch it end in Run, which won't start the clock once the
 * progress is complete. Pauses aren't counted: the latest event decides. The variant for three
 * items subscribes the base handlers first, then adds its own to the same listener and clock.
 */
#include "hidden_object/context/time_subscriber.h"

#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/ho_exit_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"
#include "hidden_object/results/times_out_dialog.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/tasks/task_logic.h"
#include "shop/bank/hidden_object_bank_dialog.h"
#include "tutorial/steps/step_tutorials.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void TimeRestrictionSubscriber::Subscribe(TimeRestrictionController& itsClock) {
    clock = &itsClock;
    const auto pause = [this] { Run(false); };
    const auto resume = [this] { Run(true); };

    // Only the Continue button resumes here; the exit dialog's closing isn't listened to, so
    // leaving the level that way doesn't restart the clock.
    if (const auto exit = windows.GetHOExitDialog<HOExitDialog>()) {
        listener.On(exit->OnWindowOpen, pause);
        listener.On(exit->OnContinueButtonClick, resume);
    }
    if (const auto lose = windows.GetLooseLevelDialog<BaseDialog>())
        listener.On(lose->OnWindowClosedImmediatly, resume);
    if (const auto outOfTime = windows.GetOutOfTimeDialog<OutOfTimeDialog>())
        listener.On(outOfTime->OnBoosterUsed, resume);
    if (const auto timesOut = windows.GetTimesOutDialog<TimesOutDialog>()) listener.On(timesOut->OnBoosterUsed, resume);
    if (const auto paused = windows.GetPauseDialog<BaseDialog>()) {
        listener.On(paused->OnWindowOpen, pause);
        listener.On(paused->OnWindowClosed, resume);
        listener.On(paused->OnWindowClosedImmediatly, resume);
    }
    listener.On(Windows()->OnDialogStateChanged, [this](std::string, DialogState) { OnAnyWindowChanged(); });
    listener.On(HiddenObjectBankDialog::OnStartAds, pause);
    listener.On(HiddenObjectBankDialog::OnEndAds, resume);
    listener.On(Match3Engine::FUEController::OnEnableTimeRestriction, [this](bool run) { Run(run); });
    listener.On(HOEnter().OnHOCompletelyStart, resume);
    listener.On(controller->Progress()->OnAllItemsCollected, pause);
    listener.On(misses->OnMissClicked, [this](const MissClickedData& miss) {
        if (!controller->Progress()->IsComplete()) clock->RemoveTime(miss.Penalty);
    });
    listener.On(clock->OnEndEvent, [this](const TimeRestrictionData&) { Run(false); });
}

// Stopping goes through in every case, starting only while something is left to find, so a window
// that closes after the last find can't restart the clock.
void TimeRestrictionSubscriber::Run(bool run) { clock->Enable(run && !controller->Progress()->IsComplete()); }

// The shops open over each other, and few levels need any: they are watched by their ids, without being made.
void TimeRestrictionSubscriber::OnAnyWindowChanged() {
    bool open = false;
    for (const char* id :
         {UIConstants::DIALOG_HIDDEN_OBJECT_BANK, UIConstants::DIALOG_BANK, UIConstants::DIALOG_HO_REWARD})
        open |= Windows()->IsOpened(id);
    // Acts only when the answer changes. With a second shop opened over the first, `open` stays
    // true and nothing happens; the clock resumes when the last one closes.
    if (std::exchange(behindShop, open) != open) Run(!open);
}

void TimeRestrictionSubscriberThreeItems::Subscribe(TimeRestrictionController& itsClock) {
    TimeRestrictionSubscriber::Subscribe(itsClock);
    listener.On(controller->OnItemFound, [this](std::string) {
        const IHiddenObjectProgressData& rounds = *controller->Progress();
        // With 5 rounds, a collected count of 0 to 3 adds time and 4 or 5 doesn't. The clock stops
        // either way and waits for OnSetItem.
        if (rounds.GetCollectedItemsCount() < rounds.GetItemsCount() - 1) clock->AddTime(1);
        Run(false);
    });
    // Words also come to rest before the level has begun, and behind a window.
    listener.On(IGameHudView::Current()->OnSetItem, [this] { Run(controller->Enabled()); });
}
