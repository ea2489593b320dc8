/*
 * Decides whether an event's icon or extra element may stand on a given HUD, and hands out the
 * template to copy. The icon's checks build on each other: the HUD must be listed, the event must
 * have started and must itself allow an icon, and a reward icon also needs something left to give.
 * A click passes from the icon to the event, by way of its opening cutscene if that is still due.
 */
#include "events/special_events/parts/icon_parts.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "events/special_events/event_record.h"
#include "events/special_events/hud/special_event_hud_elements.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events_block.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"

void Describe(EnumNames<UISpecialEventIconAnchor>& names) {
    using T = UISpecialEventIconAnchor;
    names.Add("Top", T::Top).Add("Bottom", T::Bottom).Add("Left", T::Left).Add("Right", T::Right);
    names.Add("BottomRight", T::BottomRight).Add("LeftTop", T::LeftTop).Add("RightTop", T::RightTop);
    names.Add("RightBottom", T::RightBottom);
}

void IconPart::Describe(ClassInfo<IconPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, anchor, notification, availableHUDIds);
}

Ref<UISpecialEventIcon> IconPart::GetIconPrefab() {
    return IsIconVisible() ? notification.GetSource() : Ref<UISpecialEventIcon>();
}

bool IconPart::IsIconVisible() const { return EventItem->Started() && EventItem->IsIconVisible(); }
bool IconPart::IsIconVisible(const std::string& hudId) const {
    // An empty list matches no HUD. The call without an id is virtual, so a derived part's own
    // condition counts here too.
    return std::ranges::count(availableHUDIds, hudId) && IsIconVisible();
}

void IconPart::OnIconClick() {
    // He has chosen. As after a lost level, nobody else calls him over before he is back from somewhere.
    if (const auto& queue = Game()->GardenSceneGameEventsQueue()) queue->invitations.OnTaken();
    EventItem->SetInvited();
    const Ref<InitialCutscenePart> opening = EventItem->GetPart<InitialCutscenePart>();
    // The opening goes first only while it is unviewed and the event still runs; after the end a
    // click goes straight to the event.
    if (opening && !opening->IsViewed && !EventItem->IsEventEnd())
        opening->Open(true);
    else
        EventItem->OnIconClick();
}

bool IconPart::IsIconNew() const {
    const auto record = Save()->SavesData()->specialEvents->GetById(EventItem->id);
    return record && record->CheckPartFlags(PartsFlags::EverWon);
}

void IconPart::Keep(EventRecord& record) { record.Bool("IconKnown", isKnown); }

bool RewardIconPart::IsIconVisible(const std::string& hudId) const {
    const Ref<RewardPart> rewards = EventItem->GetPart<RewardPart>();
    // Without a RewardPart the icon stays. With rows up to level 10 it goes when lastLevelGift
    // reaches 10; an empty table counts as used up at once, since 0 >= 0.
    return IconPart::IsIconVisible(hudId) && !(rewards && rewards->IsUsedUp());
}

void HUDAdditionalPart::Describe(ClassInfo<HUDAdditionalPart>& c) {
    c.Base<EventPart>();
    FIELDS(c, anchor, hudElement, availableHUDIds);
}

Ref<UISpecialEventHUDElement> HUDAdditionalPart::GetElementPrefab() { return hudElement.GetSource(); }
bool HUDAdditionalPart::IsPartAvailable(const std::string& hudId) const {
    return std::ranges::count(availableHUDIds, hudId) && EventItem->IsAvailable();
}
