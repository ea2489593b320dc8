/*
 * Ties small HUD views to the part of an event. Init remembers the part, listens to its event and
 * marks the view as bound; start and end then switch the object on and off. The timer view also
 * counts down to the event's end date and reports to the event when time is out.
 */
#include "events/special_events/hud/special_event_hud_elements.h"

#include "events/special_events/parts/icon_parts.h"
#include "location/construction/timer_element.h"

void UISpecialEventHUDElement::Describe(ClassInfo<UISpecialEventHUDElement>& c) {
    c.Base<Component>();
    FIELDS(c, elementId, textElement);
}

void UISpecialEventHUDElement::Init(const Ref<HUDAdditionalPart>& part) {
    hudPart = part;
    part->EventItem->OnUpdateEvent.Add(this, &UISpecialEventHUDElement::OnUpdateEvent);
    // Together with hudPart this makes IsOf true, by which the HUD knows not to bind the view
    // twice.
    Inited = true;
}

void UISpecialEventHUDElement::OnEventStarted() {
    if (textElement) textElement->SetText("0");
    Object().SetActive(true);
}

void UIEventTimerHUDElement::Describe(ClassInfo<UIEventTimerHUDElement>& c) {
    c.Base<UISpecialEventHUDElement>();
    FIELDS(c, eventTimer);
}

void UIEventTimerHUDElement::Init(const Ref<HUDAdditionalPart>& part) {
    UISpecialEventHUDElement::Init(part);
    // Listening comes before running, so that no end goes unheard.
    eventTimer->OnTimeIsOut.Add(this, &UIEventTimerHUDElement::TellTimerEnd);
    eventTimer->RunTimer(part->EventItem->EndDate());
}

void UIEventTimerHUDElement::TellTimerEnd() {
    if (hudPart) hudPart->EventItem->NotificationTimerEnd();
}

// The next refresh of the HUD binds it anew.
void UIEventTimerHUDElement::OnEventEnded() {
    UISpecialEventHUDElement::OnEventEnded();
    eventTimer->OnTimeIsOut.Remove(this, &UIEventTimerHUDElement::TellTimerEnd);
    if (hudPart) hudPart->EventItem->OnUpdateEvent.Remove(this, &UIEventTimerHUDElement::OnUpdateEvent);
    Inited = false;
}
