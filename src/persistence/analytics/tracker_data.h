#pragma once
#include "persistence/saved_list.h"

// What the trackers outside the game know of the player, and what they were told once and for all.
struct TrackerData {
    struct STracker {
        int64_t firstEntryTime = 0;
        int days = 0; // since the first entry
        int purchases = 0;
        int reachedDay = 0; // of the story

        static void Describe(ClassInfo<STracker>& c) {
            c.Field("firstEntryTime", &STracker::firstEntryTime).Key("fet");
            c.Field("days", &STracker::days).Key("days");
            c.Field("purchases", &STracker::purchases).Key("p");
            c.Field("reachedDay", &STracker::reachedDay).Key("rd");
        }
    };

    Shared<STracker> adjustStats;
    SavedList<std::string> events; // one-time events that were sent

    void Fix();
    // Hands the numbers to every tracker.
    void Apply();
    void AddSession();
    void AddPurchase() { ++adjustStats->purchases; }
    void SetReachDay(int day) { adjustStats->reachedDay = std::max(adjustStats->reachedDay, day); }
    bool IsEventTracked(std::string_view key) const;
    void AddEvent(const std::string& key);
    void RemoveEvent(const std::string& key);

    static void Describe(ClassInfo<TrackerData>& c) {
        c.Field("adjustStats", &TrackerData::adjustStats).Key("as");
        c.Field("events", &TrackerData::events).Key("e");
    }
};
