/*
 * Declares the settings that tie milestones to the event names of outside services, and the asset
 * that holds them. The lookups hand out pointers into the asset's own lists, so a result is valid
 * only while the asset lives and its lists stay unchanged.
 */
#pragma once
#include "engine/assets/asset.h"
#include "engine/formats/records.h"
#include "prelude.h"

#include <map>

enum class EventType {
    // The numbers go into the upper part of the lookup key, so no two types may share one.
    BecomeDepositor = 1,
    DayXRetention,
    CompleteTutorial,
    SessionsOnInstallDay,
    ActiveDepositorUpToLevelX,
    ReachLevelX,
    RewardedVideoX,
    MilestoneSecondsOnRD,
    InvitedXFriends,
    BecomeDepositorX,
    DailyEventAchieved,
    AllFriendsInvited,
};
void Describe(EnumNames<EventType>& names);
enum class RangeEventType { DepositFromXToY = 1 };
inline void Describe(EnumNames<RangeEventType>& names) {
    names.Add("DepositFromXToY", RangeEventType::DepositFromXToY);
}

// How each service outside calls one milestone: a level, a day, a count or seconds.
struct EventSettings {
    static void Describe(ClassInfo<EventSettings>& c) {
        FIELDS(c, type, eventValue, fbEventName, fbContentId, afEventName);
        // Registered apart from the other fields because it needs the engine::Secret type
        // attached.
        c.Field("androidToken", &EventSettings::androidToken).As<engine::Secret>();
    }
    EventType type = EventType::BecomeDepositor;
    int eventValue = 0;
    std::string androidToken, fbEventName, fbContentId, afEventName;
};
struct RangeEventSettings {
    static void Describe(ClassInfo<RangeEventSettings>& c) {
        FIELDS(c, type, minValue, maxValue, fbEventName, afEventName);
    }
    RangeEventType type = RangeEventType::DepositFromXToY;
    int minValue = 0, maxValue = 0; // both belong to it
    std::string fbEventName, afEventName;
};

class AdjustAnalyticsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AdjustAnalyticsSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, events, rangeEvents);
    }
    const EventSettings* GetEventSettings(EventType type, int value) const; // or null
    std::vector<const EventSettings*> GetEventSettingsRange(EventType type, int from, int to) const;
    // The band that the value has just entered, or null.
    const RangeEventSettings* CheckForNewRangeEventSettings(RangeEventType type, float prevValue,
                                                            float currentValue) const;

    std::vector<EventSettings> events;
    std::vector<RangeEventSettings> rangeEvents;

private:
    // Keeps the low 16 bits for the value: ReachLevelX is 6, so level 20 gives 6 * 65536 + 20 =
    // 393236. Values have to stay within 0 to 65535, or the key runs into that of a neighbouring
    // type.
    static int KeyOf(EventType type, int value) { return value + (int(type) << 16); }
    const std::map<int, const EventSettings*>& ByKey() const;
    // Mutable so that the const lookups can fill it on first use. No lock guards that, so the
    // first lookup must not run alongside another.
    mutable std::map<int, const EventSettings*> byKey;
};
