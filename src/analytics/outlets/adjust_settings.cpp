/*
 * Finds milestone settings by type and value, and the band that a value has just entered. The
 * milestone lookups share an index that ByKey builds from the events list on first use, while the
 * bands are scanned directly in list order.
 */
#include "analytics/outlets/adjust_settings.h"

void Describe(EnumNames<EventType>& names) {
    using enum EventType;
    // A type added to the enum needs an entry here as well to have a name.
    names.Add("BecomeDepositor", BecomeDepositor).Add("DayXRetention", DayXRetention);
    names.Add("CompleteTutorial", CompleteTutorial).Add("SessionsOnInstallDay", SessionsOnInstallDay);
    names.Add("ActiveDepositorUpToLevelX", ActiveDepositorUpToLevelX).Add("ReachLevelX", ReachLevelX);
    names.Add("RewardedVideoX", RewardedVideoX).Add("MilestoneSecondsOnRD", MilestoneSecondsOnRD);
    names.Add("InvitedXFriends", InvitedXFriends).Add("BecomeDepositorX", BecomeDepositorX);
    names.Add("DailyEventAchieved", DailyEventAchieved).Add("AllFriendsInvited", AllFriendsInvited);
}

const std::map<int, const EventSettings*>& AdjustAnalyticsSettings::ByKey() const {
    // The index holds pointers into events, so that list must not change after the first lookup.
    // Of two entries with the same key the first stays, because insert does not replace, and the
    // second is only logged.
    if (byKey.empty())
        for (const EventSettings& event : events)
            if (!byKey.insert({KeyOf(event.type, event.eventValue), &event}).second)
                Log::Error(
                    "A milestone is listed twice: " + engine::PrintValue(engine::TypeOf<EventType>(), &event.type) +
                    " " + std::to_string(event.eventValue));
    return byKey;
}

const EventSettings* AdjustAnalyticsSettings::GetEventSettings(EventType type, int value) const {
    const auto found = ByKey().find(KeyOf(type, value));
    return found == ByKey().end() ? nullptr : found->second;
}

// Both ends belong to the range. Within one type the key grows with the value, so the results come
// in rising order of eventValue.
std::vector<const EventSettings*> AdjustAnalyticsSettings::GetEventSettingsRange(EventType type, int from,
                                                                                 int to) const {
    std::vector<const EventSettings*> found;
    for (const auto& [key, event] : ByKey())
        if (event->type == type && from <= event->eventValue && event->eventValue <= to) found.push_back(event);
    return found;
}

const RangeEventSettings* AdjustAnalyticsSettings::CheckForNewRangeEventSettings(RangeEventType type, float prevValue,
                                                                                 float currentValue) const {
    for (const RangeEventSettings& range : rangeEvents) {
        const auto holds = [&range](float value) {
            return float(range.minValue) <= value && value <= float(range.maxValue);
        };
        // The first band of the type that holds the current value decides, even if a later one
        // overlaps it. With a band of 10 to 20, going from 5 to 12 returns it, while going from 12
        // to 15 returns null.
        if (range.type == type && holds(currentValue)) return holds(prevValue) ? nullptr : &range;
    }
    return nullptr;
}
