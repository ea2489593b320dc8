#pragma once
#include "persistence/saved_list.h"

// What the save keeps of the special events: one record an event, into which the event and its parts write.

// Base of what one kind of event keeps for itself. The owner of the kind adds its class to the list of sub-classes.
struct BaseUniversalSaveItem {
    virtual ~BaseUniversalSaveItem() = default;
    static void Describe(ClassInfo<BaseUniversalSaveItem>& c);
};

// Base of what one part of an event keeps for itself.
struct EventPartSaveData {
    virtual ~EventPartSaveData() = default;
    static void Describe(ClassInfo<EventPartSaveData>& c);

    std::string partId; // under which the part finds its record
};

struct SpecialEventSavePair {
    std::string key, value;

    static void Describe(ClassInfo<SpecialEventSavePair>& c) {
        c.Field("Key", &SpecialEventSavePair::key).Key("k");
        c.Field("Value", &SpecialEventSavePair::value).Key("v");
    }
};

struct PartsFlags {
    enum : int { None = 0, Started = 1, ServerSettingsHasBeenLoadedOnce = 2, Fue = 4, EverWon = 8, ShowUp = 16 };
};

struct SpecialEventSaveItem {
    std::string id;
    int endTime = 0;
    bool started = false;
    Shared<BaseUniversalSaveItem> universalSave;
    int progress = 0;
    int partsFlags = PartsFlags::None;
    SavedList<SpecialEventSavePair> pairs;
    SavedList<Shared<EventPartSaveData>> partData;

    static void Describe(ClassInfo<SpecialEventSaveItem>& c) {
        c.Field("Id", &SpecialEventSaveItem::id).Key("i");
        c.Field("EndTime", &SpecialEventSaveItem::endTime).Key("e");
        c.Field("Started", &SpecialEventSaveItem::started).Key("s");
        c.Field("universalSave", &SpecialEventSaveItem::universalSave).Key("u");
        c.Field("progress", &SpecialEventSaveItem::progress).Key("c");
        c.Field("partsFlags", &SpecialEventSaveItem::partsFlags).Key("f");
        c.Field("_pairs", &SpecialEventSaveItem::pairs).Key("prefs");
        c.Field("_partData", &SpecialEventSaveItem::partData).Key("d");
    }
};

struct SpecialEventsBlock {
    std::vector<Shared<SpecialEventSaveItem>> list;

    // Events write themselves when they change, so there is nothing to refresh before a save.
    void UpdateBlock() {}

    static void Describe(ClassInfo<SpecialEventsBlock>& c) { c.Field("list", &SpecialEventsBlock::list).Key("l"); }
};
