/*
 * Sets up the rules and the window of the fireflies on entering a room, keeps the count of those
 * caught, and turns it into points on a win. Losing or leaving drops the count. The rules and the
 * window live for one room: ResetFireflies takes both down, and every entry begins with it.
 */
#include "events/roofs/firefly_ho_task_logic.h"

#include "analytics/builders/boards.h"
#include "core/timing/invoke_helper.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void VorudUruzadeHOTaskLogic::OnHOEntered() {
    EventPartHOTaskLogic::OnHOEntered();
    ResetFireflies();
    const Ref<VorudUruzadeEventItem> event = EventItem.As<VorudUruzadeEventItem>();
    const Shared<IHiddenObjectController>& room = HOEnter().HiddenObjectController;
    if (!event || !room) return;
    const HOModeType mode = HOEnter().CurrentMode;
    // These modes get the rules under which any find catches one, whatever word it sits on.
    if (mode == HOModeType::garbage || mode == HOModeType::difference)
        fireflies = MakeShared<VorudUruzadeFireflyOneItemController>(room, event->FireflyData());
    else
        fireflies = MakeShared<VorudUruzadeFireflyController>(room, event->FireflyData());
    fireflies->OnItemCollect.Add(this, &VorudUruzadeHOTaskLogic::OnItemCollect);
    dialog = Windows()->GetWindow<FireflyDialog>(UIConstants::DIALOG_FIREFLY);
    dialog->OpenImmediately();
    dialog->Initialize(*fireflies);
    FireflyController = fireflies.get();
    FireflyView = dialog->View.get();
    // Comes last: the window must already be listening, or it would miss the first spawn.
    fireflies->SpawnFirsFirefly();
}

// The rules stop with the last one; it may still fly off.
void VorudUruzadeHOTaskLogic::OnItemCollect() {
    ++collectedFireflys;
    if (!fireflies->AllFireflyCollected()) return;
    // The rules no longer report the landing after this, so the window plays the last catch by
    // itself.
    fireflies->Reset();
    dialog->FlyOffAndClose();
}

void VorudUruzadeHOTaskLogic::ResetFireflies() {
    collectedFireflys = 0;
    FireflyController = nullptr;
    FireflyView = nullptr;
    // The members are emptied first, so a repeated call does nothing, while the local keeps the
    // rules alive through their Reset.
    if (const auto rules = std::exchange(fireflies, nullptr)) rules->Reset();
    if (const auto window = std::exchange(dialog, nullptr)) window->Dispose();
}

void VorudUruzadeHOTaskLogic::OnWon(const Harvest& won) {
    // Worked out before the reset clears the count: 3 caught with a multiplier of 2 earn 6.
    const int earned = collectedFireflys * POINTS_PER_FIREFLY * won.multiplier;
    ResetFireflies();
    LastEarnedScores = earned;
    VorudUruzadeEventItem& event = *EventItem.As<VorudUruzadeEventItem>();
    event.AddPoints(earned);
    AnalyticsUtils::TrackFireflies(event, earned, "HOFinished");
}

void VorudUruzadeHOTaskLogic::OnGamePause(const FinishData&) {
    if (fireflies) fireflies->PauseTimerListeners();
}

void VorudUruzadeHOTaskLogic::OnGameUnpause() {
    InvokeHelper::Invoke({this,
                          [this] {
                              // Asked at the end of the frame, not now, since by then the room may
                              // be gone or disabled again.
                              if (fireflies && HOEnter().HiddenObjectController &&
                                  HOEnter().HiddenObjectController->Enabled())
                                  fireflies->UnpauseTimerListeners();
                          }},
                         EndOfFrame());
}

int VorudUruzadeHOTaskLogic::PointsToLose() const {
    // For 3 caught and a multiplier of 2 this is 6 while the level runs, and 3 otherwise.
    return collectedFireflys * (HOEnter().IsLevelRunning() ? HOEnter().MultiplierValue : 1);
}
