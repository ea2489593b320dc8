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
    // ---- Small values of the parts, by keys
    void SetValue(const std::string& keyCode, std::string value);
    std::string GetValue(std::string_view keyCode) const; // empty when there is none
    bool HasValue(std::string_view keyCode) const { return FindItem(pairs, &SpecialEventSavePair::key, keyCode); }
    void SetBool(const std::string& keyCode, bool value) { SetValue(keyCode, value ? "1" : "0"); }
    bool GetBool(std::string_view keyCode) const { return GetValue(keyCode) == "1"; }
    void SetPartFlags(int flags, bool value) { partsFlags = value ? partsFlags | flags : partsFlags & ~flags; }
    bool CheckPartFlags(int flags) const { return (partsFlags & flags) == flags; } // all of them are set
    // ---- Records of the parts, by their ids; the first of an id stays.
    void AddEventPartSave(const Shared<EventPartSaveData>& data);
    Shared<EventPartSaveData> GetEventPartSave(std::string_view dataID);

    std::string id;
    int64_t endTime = 0;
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
        c.Field("partsFlags", &SpecialEventSaveItem::partsFlags).Key("f").ByItself(); // what was seen
        c.Field("_pairs", &SpecialEventSaveItem::pairs).Key("prefs").ByItself();
        c.Field("_partData", &SpecialEventSaveItem::partData).Key("d");
    }
};

struct SpecialEventsBlock {
    std::vector<Shared<SpecialEventSaveItem>> list;

    Shared<SpecialEventSaveItem> GetById(std::string_view id) const; // or none
    Shared<SpecialEventSaveItem> CreateById(const std::string& id);  // for an id that has none
    void RemoveById(std::string_view id);
    void FixNullElements() { std::erase(list, nullptr); }

    // Events write themselves when they change, so there is nothing to refresh before a save.
    void UpdateBlock() {}

    static void Describe(ClassInfo<SpecialEventsBlock>& c) { c.Field("list", &SpecialEventsBlock::list).Key("l"); }
};
