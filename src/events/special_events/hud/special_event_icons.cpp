/*
 * Drives one event's icon on the HUD. Init listens to the event, whose updates start or stop the
 * countdown; when that runs out, the event is told and the icon refreshed. Each refresh asks the
 * part whether the icon is visible, and `flight` decides how it gets there: it drops in the first
 * time, flies off when it may be seen leaving, and otherwise simply switches.
 */
#include "events/special_events/hud/special_event_icons.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/flights/flight_space.h"
#include "engine/animation/clip_player.h"
#include "events/special_events/parts/icon_parts.h"
#include "events/special_events/special_events_controller.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

static constexpr const char *IconDrops = "icon_drops", *IconLeaves = "icon_leaves";

void UISpecialEventIcon::Describe(ClassInfo<UISpecialEventIcon>& c) {
    c.Base<Component>();
    FIELDS(c, idIcon, textElement, timerTextElement, timerUpdater, timer, finished, isNew);
    METHODS(c, OnButtonClick, OnLanded);
}

// ---- Its event

void UISpecialEventIcon::Init(const Ref<IconPart>& part) {
    iconPart = part;
    part->EventItem->OnUpdateEvent.Add(this, &UISpecialEventIcon::OnUpdateEvent);
    part->EventItem->OnEndEvent.Add(this, &UISpecialEventIcon::DisableIcon);
    UpdateIcon();
    isInited = true;
}

void UISpecialEventIcon::ResetIcon(const Ref<IconPart>& part) {
    // The old event has to be let go while iconPart still points to its part; after Init it would
    // go on calling this icon.
    DisableIcon();
    Init(part);
}

// The part itself is kept, so a later refresh can still ask it whether to show the icon.
void UISpecialEventIcon::DisableIcon() {
    isInited = false;
    if (!iconPart) return;
    iconPart->EventItem->OnEndEvent.Remove(this, &UISpecialEventIcon::DisableIcon);
    iconPart->EventItem->OnUpdateEvent.Remove(this, &UISpecialEventIcon::OnUpdateEvent);
}

// Of several that began together, the first. What has no end is soon part of the garden.
Ref<SpecialEventItem> UISpecialEventIcon::Newest() {
    Ref<SpecialEventItem> newest;
    for (const Ref<IconPart>& part : Game()->SpecialEvents()->GetParts<IconPart>()) {
        const Ref<SpecialEventItem>& event = part->EventItem;
        const bool isNew = !event->HasInvited() && event->IsTimedEvent() && part->IsIconVisible();
        // Only a later start replaces the one found: of starts 10, 20 and 20 the second is taken.
        if (isNew && (!newest || event->StartDate() > newest->StartDate())) newest = event;
    }
    return newest;
}

void UISpecialEventIcon::UpdateElement() {
    Show(iconPart && iconPart->IsIconVisible());
    if (!iconPart) return;
    if (textElement) textElement->SetText(iconPart->GetIconLocalizedText());
    if (isNew) isNew->SetActive(Newest() == iconPart->EventItem);
}

void UISpecialEventIcon::OnButtonClick() {
    if (!iconPart) return;
    iconPart->OnIconClick();
    // The click may have changed the text, the visibility or which event is the newest.
    UpdateElement();
}

Vector2 UISpecialEventIcon::GetIconPosition() const { return FlightSpace::PlaceOf(&Object()).XY(); }

// ---- The time that is left

void UISpecialEventIcon::OnUpdateEvent() {
    if (iconPart->EventItem->IsTimedEvent())
        UpdateTimerElemets();
    else
        OffTimer();
}

void UISpecialEventIcon::UpdateTimerElemets() {
    if (HasTimer()) {
        if (iconPart->EventItem->IsEventEnd())
            OffTimer();
        else
            StartTimer();
    }
}

void UISpecialEventIcon::StartTimer() {
    if (!HasTimer()) return;
    ShowTime(true);
    timerUpdater->StartUpdater({this, &UISpecialEventIcon::UpdateTimerText}, 1);
}

void UISpecialEventIcon::UpdateTimerText() {
    const int left = GetSecondsLeft();
    // Zero is still shown as a time; the end comes below it. Without a part GetSecondsLeft gives
    // -1, which ends the countdown too.
    if (left < 0)
        OffTimer();
    else
        timerTextElement->SetText(DateTimeUtils::GetFormattedString(left));
}

int UISpecialEventIcon::GetSecondsLeft() const { return iconPart ? iconPart->EventItem->GetSecondsLeft() : -1; }

void UISpecialEventIcon::OffTimer() {
    TellTimerEnd();
    if (HasTimer()) {
        timerUpdater->StopUpdater();
        ShowTime(false);
    }
    UpdateElement();
    if (iconPart) iconPart->EventItem->UITimerFinished();
}

void UISpecialEventIcon::TellTimerEnd() {
    // The flag lies in the part, so several icons of one part tell the event once. It is set
    // before the call, so an update that the call sets off can't tell it again.
    if (iconPart && !std::exchange(iconPart->hasToldEnd, true)) iconPart->EventItem->NotificationTimerEnd();
}

// Without a `timer` object the text's own object is switched. `finished` is seen exactly when the
// time isn't.
void UISpecialEventIcon::ShowTime(bool visible) {
    (timer ? *timer : timerTextElement->Object()).SetActive(visible);
    if (finished) finished->SetActive(!visible);
}

// ---- It comes and goes

void UISpecialEventIcon::Show(bool visible) {
    if (!visible) return FlyOff();
    // Wanted again while flying off: it goes back to its place, and the delayed hiding finds
    // `flight` changed and does nothing.
    if (flight == Flight::Leaves) Rest();
    if (flight == Flight::None && !iconPart->IsIconKnown() && Get<engine::ClipPlayer>()) {
        flight = Flight::Comes;
        // An object that is already active won't be enabled by the line below, so the drop is
        // started by hand.
        if (IsActive()) OnEnabled();
    }
    Object().SetActive(true);
}

void UISpecialEventIcon::OnEnabled() {
    // `flight` stays Comes until the wait is over, so a HUD that was switched off meanwhile starts
    // the wait again here.
    if (flight == Flight::Comes)
        StartRoutine(DropIn());
    else
        Rest();
}

// On its place, whatever it was doing.
void UISpecialEventIcon::Rest() {
    flight = Flight::None;
    const Ref<engine::ClipPlayer> clips = Get<engine::ClipPlayer>();
    if (!clips) return;
    clips->Stop();
    // The end of the drop is the resting pose; stopping alone would leave the icon wherever a clip
    // had brought it.
    clips->Show(IconDrops, clips->Length(IconDrops));
}

// Not behind a window, and after those that stand before it. If the HUD goes meanwhile, it begins anew.
Routine UISpecialEventIcon::DropIn() {
    const Ref<engine::ClipPlayer> clips = Get<engine::ClipPlayer>();
    clips->Show(IconDrops, 0);
    // The calm needed grows with the place in the row: 0.3 seconds for the first icon, 0.6 for the
    // third. An open window sets the count back to zero.
    for (double calm = 0; calm < 0.3 + 0.15 * double(Object().SiblingIndex()); calm += Clock::Delta()) {
        if (Windows()->HasOpenedWindows()) calm = 0;
        co_await NextFrame();
    }
    flight = Flight::None;
    // Marked only now, as the drop begins; an icon whose wait was cut short still counts as new.
    iconPart->SetIconKnown();
    clips->Play(IconDrops);
}

void UISpecialEventIcon::OnLanded() { AudioManager::Instance()->PlayUISound("event_comes", 1); }

// Where nobody sees it, it is gone at once.
void UISpecialEventIcon::FlyOff() {
    // A refresh during the flight must not start the clip over.
    if (!Object().IsActiveSelf() || flight == Flight::Leaves) return;
    const Ref<engine::ClipPlayer> clips = Get<engine::ClipPlayer>();
    // One that still waits to drop in hasn't been seen yet, so it has nothing to fly off from.
    if (!clips || flight == Flight::Comes || !IsActive() || Windows()->HasOpenedWindows()) {
        flight = Flight::None;
        return Object().SetActive(false);
    }
    flight = Flight::Leaves;
    clips->Play(IconLeaves);
    CallLater(clips->Length(IconLeaves), [this] {
        if (flight != Flight::Leaves) return;
        flight = Flight::None;
        Object().SetActive(false);
    });
}
