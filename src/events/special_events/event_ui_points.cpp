/*
 * Links events to kinds of points by id, then works by kind alone. The settings give an event's
 * pictures, the manager drops a kind that it already holds, and the gains are gathered in a list
 * of their own, which goes as a whole to one popup.
 */
#include "events/special_events/event_ui_points.h"

#include "engine/draw/sprite.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void Describe(EnumNames<EventUIPointsType>& names) {
    using T = EventUIPointsType;
    names.Add("NONE", T::NONE).Add("MAGNIFIER", T::MAGNIFIER).Add("HOURGLASS", T::HOURGLASS).Add("SCORES", T::SCORES);
    names.Add("KEYS", T::KEYS).Add("STARS", T::STARS).Add("DICE_TICKET", T::DICE_TICKET);
    names.Add("CANDY_TICKET", T::CANDY_TICKET).Add("DICE_ALPACA_HAY", T::DICE_ALPACA_HAY);
}

void EventUIPoints::Describe(ClassInfo<EventUIPoints>& c) {
    c.Base<Asset>();
    FIELDS(c, pointsType, earnedItemSprite, earnedItemSpriteBig);
}

void EventUIPointsData::Describe(ClassInfo<EventUIPointsData>& c) {
    c.Base<EventUIPoints>();
    FIELDS(c, relatedEventIds);
}

void SpecialEventPointsUISettings::Describe(ClassInfo<SpecialEventPointsUISettings>& c) {
    c.Base<Asset>();
    FIELDS(c, eventUIPoints);
}

// If several entries name the event, the first in the asset's order wins.
Ref<EventUIPoints> SpecialEventPointsUISettings::GetUIPointsData(const std::string& eventId) const {
    for (const Shared<EventUIPointsData>& points : eventUIPoints)
        if (std::ranges::count(points->relatedEventIds, eventId)) return points;
    return {};
}

void EventUIPointsHOManager::AddPointsToShow(const Ref<EventUIPoints>& points) {
    // Kinds are compared, not assets, so the pictures of whichever came first stay.
    const auto isSame = [&](const Ref<EventUIPoints>& shown) { return shown->pointsType == points->pointsType; };
    if (std::ranges::none_of(PointsToShow, isSame)) PointsToShow.push_back(points);
}

// Asking also claims the kind: for KEYS the first call gives true and the next false, so ask only
// when about to show it.
bool EventUIPointsHOManager::CanShowCollectPoints(EventUIPointsType pointsType) {
    if (std::ranges::count(collectPointsToShow, pointsType)) return false;
    collectPointsToShow.push_back(pointsType);
    return true;
}

void EventUIPointsHOManager::ShowPointsProcessPopup() const {
    if (!completeEarnPointsData.empty())
        Windows()->GetWindow(UIConstants::DIALOG_TOURNAMENT_EARNED_POINTS)->OpenInQueue({}, {completeEarnPointsData});
}
