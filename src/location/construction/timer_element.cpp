/*
 * Shows the seconds left until an end time as text, rewritten when their number changes.
 */
#include "location/construction/timer_element.h"

#include "data/time/date_time_utils.h"
#include "engine/ui/text.h"

void UITimerElement::RunTimer(int64_t until) {
    endTime = until;
    shown.reset();
}

void UITimerElement::OnFrame() {
    if (!endTime) return;
    const int left = DateTimeUtils::GetSecondsLeftServer(*endTime);
    if (std::exchange(shown, left) == left) return;
    Get<engine::Text>()->SetText(DateTimeUtils::GetFormattedString(left));
    OnUpdate.Raise();
    if (left > 0) return;
    // Stopped before the event is raised: a listener may call RunTimer again, and stopping
    // afterwards would erase its new end.
    StopTimer();
    OnTimeIsOut.Raise();
}
