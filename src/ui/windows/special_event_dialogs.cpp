/*
 * Two families of windows that bind an event, show its countdown and pass a tap on "play" to
 * PlayEvent. OnOpen takes the event from parameter 0, binds it and marks it as seen; binding
 * starts a UIUpdater for timed events. The first family can also be bound through Init before it
 * opens, and asks the event for the seconds left, while the second works them out from the end
 * date.
 */
#include "ui/windows/special_event_dialogs.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "hidden_object/results/level_dialog.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void PlayEvent(const Ref<SpecialEventItem>& event) {
    if (!event || event->IsEventEnd()) return; // its time may have ended behind the open window
    // The event's own handler comes first. Otherwise the level entry opens, but only for an event
    // with the task logic part and while no LevelDialog is active.
    if (const auto handler = event->GetPart<IPopupActionHanlder>())
        handler->OnPopupAction();
    else if (event->HasPart<EventPartHOTaskLogic>() && !Windows()->GetWindowFromActive<LevelDialog>())
        Game()->ShowHOEnterWindow(); // whoever came from a level's result goes back there
}

// Its icon is no longer "New!", whoever opened the window.
static void HasSeen(SpecialEventItem& event) {
    // Later openings stop here, so the icons are refreshed only when the event is first seen.
    if (event.HasInvited()) return;
    event.SetInvited();
    if (Windows()->HUDManager) Windows()->HUDManager->UpdateIcons();
}

void SpecialEventDialog::Describe(ClassInfo<SpecialEventDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, timerTextElement, timerUpdater, descriptionText);
    METHODS(c, OnPlayButtonClick, OnIconButtonClick);
}

void SpecialEventDialog::Init(const Ref<SpecialEventItem>& specialEvent) {
    // Must be set before OnInit, as InitElements reads it.
    m_SpecialEvent = specialEvent;
    OnInit(specialEvent);
}

void SpecialEventDialog::OnOpen(const Params& param) {
    // Opened without an event, it keeps the one bound earlier; UpdateElements runs in both cases.
    if (auto* event = param.Object<SpecialEventItem>(0)) {
        Init(event);
        HasSeen(*event);
    }
    UpdateElements();
}

void SpecialEventDialog::InitElements() {
    if (!timerTextElement) return;
    // An event without an end hides the text and starts no updater.
    timerTextElement->Object().SetActive(m_SpecialEvent->IsTimedEvent());
    if (m_SpecialEvent->IsTimedEvent()) StartTimer();
}

void SpecialEventDialog::StartTimer() {
    // A layout that names no updater gets one on the text's own object.
    if (!timerUpdater) timerUpdater = timerTextElement->Object().GetOrAdd<UIUpdater>();
    timerUpdater->StartUpdater({this, &SpecialEventDialog::UpdateTimerText}, 1);
}

void SpecialEventDialog::UpdateTimerText() {
    // The floor keeps an ended event at zero: -3 seconds are shown as 0.
    timerTextElement->SetText(DateTimeUtils::GetFormattedString(std::max(0, GetSecondsLeft())));
}

void SpecialEventDialog::OnPlayButtonClick() {
    // Closes first, so that PlayEvent looks for active windows and opens its own after this one
    // has been told to close.
    Close();
    PlayEvent(m_SpecialEvent);
}

// ---- Older ones

void BaseDialogEventDialog::Describe(ClassInfo<BaseDialogEventDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, timerUpdater, timerText);
    METHODS(c, OnPlayButtonClick);
}

void BaseDialogEventDialog::OnOpen(const Params& param) {
    if (auto* event = param.Object<SpecialEventItem>(0)) {
        OpenWindow(event, param.Get<UISpecialEventParams>(1));
        HasSeen(*event);
    }
}

void BaseDialogEventDialog::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams*) {
    specialEvent = event;
    // The event is bound by now, so a window without a timer can still be played.
    if (!timerUpdater) return;
    timerUpdater->Object().SetActive(event->IsTimedEvent());
    if (event->IsTimedEvent()) timerUpdater->StartUpdater({this, &BaseDialogEventDialog::UpdateTime}, 1);
}

void BaseDialogEventDialog::UpdateTime() {
    // Without an event this gives 0, which also stops the updater below.
    const int left = specialEvent ? DateTimeUtils::GetSecondsLeftServer(specialEvent->EndDate()) : 0;
    timerText->SetText(DateTimeUtils::GetFormattedString(left));
    if (left < 1) timerUpdater->StopUpdater();
}

void BaseDialogEventDialog::Close() {
    BaseDialog::Close();
    // Stops the ticking with the window, even when the event still has time left.
    if (timerUpdater) timerUpdater->StopUpdater();
}

void BaseDialogEventDialog::OnPlayButtonClick() {
    Close();
    PlayEvent(specialEvent);
}
