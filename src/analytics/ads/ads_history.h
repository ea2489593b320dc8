#pragma once
#include "persistence/saved_list.h"

// The views counted against one cap.
struct AdsHistoryItem {
    int location = 0; // the cap's id
    int64_t dayStartTime = 0, lastShowTime = 0;
    int dayViews = 0;

    static void Describe(ClassInfo<AdsHistoryItem>& c) {
        c.Field("Location", &AdsHistoryItem::location).Key("l");
        c.Field("DayStartTime", &AdsHistoryItem::dayStartTime).Key("dst");
        c.Field("LastShowTime", &AdsHistoryItem::lastShowTime).Key("lst");
        c.Field("DayViews", &AdsHistoryItem::dayViews).Key("dv");
    }
};

struct AdsHistory {
    int64_t lastCachedTime = 0;
    std::string group;
    SavedList<Shared<AdsHistoryItem>> itemsSerializationContainer; // the items as the save holds them
    bool isValuableUser = true;
    int isAnalyticsSent = -1;
    OrderedMap<int, Shared<AdsHistoryItem>> items; // the items in use, by cap

    void SetValuableUser(bool isValuable, const std::string& itsGroup);

    // ---- Views, by the ids of caps. A window of so many minutes begins with its first view; times are in seconds.
    void AddView(int id);
    int GetDayViews(int id, int reloadTime); // in the current window
    // Until the interval after the last view is over; 0 or less when it is.
    int GetTimeLeft(int id, int interval, int reloadTime);
    int GetWindowLeft(int id, int reloadTime) const;                       // until the next window may begin
    void WriteAdsItem(int location, int64_t daysStartTime, int daysViews); // unless it has one
    void Clear() { items.clear(); }

    void OnSerialize();
    void OnDeserialize();

    static void Describe(ClassInfo<AdsHistory>& c) {
        c.BeforeWrite(&AdsHistory::OnSerialize);
        c.AfterRead(&AdsHistory::OnDeserialize);
        c.Field("LastCachedTime", &AdsHistory::lastCachedTime).Key("lct").ByItself();
        c.Field("Group", &AdsHistory::group).Key("gr");
        c.Field("ItemsSerializationContainer", &AdsHistory::itemsSerializationContainer).Key("i");
        c.Field("isValuableUser", &AdsHistory::isValuableUser).Key("ivu");
        c.Field("isAnalyticsSent", &AdsHistory::isAnalyticsSent).Key("ias");
    }

private:
    AdsHistoryItem* Find(int id) const;
};
