/*
 * Swaps windows for an event's own versions through a dictionary that all events share, and offers
 * the event's window to the shop's triggers. Claims are made again on game events while the event
 * is available, and are given back at its end, when its timer runs out or when it is taken off.
 */
#include "events/special_events/parts/presentation_parts.h"

#include "core/game/game_controller.h"
#include "events/special_events/special_events_controller.h"
#include "shop/offers/show_offer_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

void ReskinEventPart::Describe(ClassInfo<ReskinEventPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, reSkinWindowsList, isWorn);
}

void ReskinEventPart::OnInit() {
    EventItem->OnUITimerFinish.Add(this, [this] {
        if (EventItem->IsTimedEvent()) ClearReSkinWindows();
    });
}

void ReskinEventPart::OnGameEvent(const GameEventArgs& args) {
    if (!EventItem->IsAvailable()) return;
    SetReSkinWindows();
    Windows()->HUDManager->UpdateSkin();
}

void ReskinEventPart::Wear(bool value) {
    // The exchange stores the new value first, so SetReSkinWindows below already sees it; an
    // unchanged value touches nothing.
    if (std::exchange(isWorn, value) == value) return;
    if (!value) return ClearReSkinWindows();
    SetReSkinWindows();
    Windows()->HUDManager->UpdateSkin();
}

void ReskinEventPart::SetReSkinWindows() const {
    if (!isWorn) return;
    // Insert leaves an existing entry alone. If one event has mapped "a" to "b", another's "a" to
    // "c" is ignored until the first clears its own.
    for (const ReskinData& data : reSkinWindowsList)
        Windows()->reskinWindowsDict.insert({data.originName, data.reSkinName});
}

// Its own go, and another event that wanted the same window gets it now.
void ReskinEventPart::ClearReSkinWindows() {
    auto& skins = Windows()->reskinWindowsDict;
    // An entry is erased only if it still names this event's skin, so a window that another event
    // holds stays with it.
    for (const ReskinData& data : reSkinWindowsList)
        if (const auto skin = skins.find(data.originName); skin != skins.end() && skin->second == data.reSkinName)
            skins.erase(skin);
    // This part is left out because its event may still be available here, for instance when Wear
    // or the timer got us here.
    for (const Ref<ReskinEventPart>& other : Game()->SpecialEvents()->GetParts<ReskinEventPart>())
        if (other != this && other->EventItem->Started() && other->EventItem->IsAvailable()) other->SetReSkinWindows();
    Windows()->HUDManager->UpdateSkin();
}

void OfferControllerPart::Describe(ClassInfo<OfferControllerPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, triggers);
}

void OfferControllerPart::UpdateEvent() {
    // The offer controller may not exist yet, so each update tries again until it does; `added`
    // prevents a second registration.
    if (!added && Game()->ShowOfferController()) {
        Game()->ShowOfferController()->AddController(this);
        added = true;
    }
}

bool OfferControllerPart::CanShow(const std::string& trigger) {
    return EventItem->IsAvailable() && std::ranges::count(triggers, trigger);
}
