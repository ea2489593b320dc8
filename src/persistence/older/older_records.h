/*
 * Ties the members of records from older saves to the keys under which those saves hold them, so
 * that their content survives being read and written. Each record lists its fields in Describe; a
 * pack reaches its quests, and a location its skins, through lists. One record has no keys and is
 * packed into a single number instead. Apart from tidying the skins after reading, nothing here
 * acts on the values. A member can be renamed freely, but a changed key no longer finds what an
 * older save holds.
 */
#pragma once
#include "location/buildings/building.h"
#include "persistence/saved_list.h"
#include "story/quests/quest_state.h"

// Records of older saves, which nothing holds any more. They are still read and written like ever.

// One number: the save id, and the state in the lowest four bits.
struct QuestSaveItem2 {
    int saveId = 0;
    QuestState status = QuestState::Locked;

    static void Describe(ClassInfo<QuestSaveItem2>& c) {
        // The whole record becomes one integer, so its fields have places in the bits instead of
        // keys.
        c.Form(engine::SaveForm::PackedInt);
        // Shifted up by four bits, with room for 0 to 4095. Save id 5 with a status numbered 3
        // gives 5 * 16 + 3 = 83.
        c.Field("SaveId", &QuestSaveItem2::saveId).Packed(0, 4, 4095);
        // The mask 15 leaves room for status numbers 0 to 15; a larger one would not fit below the
        // save id.
        c.Field("Status", &QuestSaveItem2::status).Packed(0, 0, 15);
    }
};

struct QuestSaveItem {
    std::string id, timedBuilding;
    QuestState status = QuestState::Locked;
    int endTime = 0, durationTotal = 0;

    static void Describe(ClassInfo<QuestSaveItem>& c) {
        c.Field("Id", &QuestSaveItem::id).Key("id");
        c.Field("TimedBuilding", &QuestSaveItem::timedBuilding).Key("timedbuilding");
        c.Field("Status", &QuestSaveItem::status).Key("status");
        c.Field("EndTime", &QuestSaveItem::endTime).Key("endtime");
        c.Field("DurationTotal", &QuestSaveItem::durationTotal).Key("durationtotal");
    }
};

struct QuestPackSaveItem {
    std::string name;
    // Both lists hold the same kind of record and differ only in the key they are saved under.
    SavedList<QuestSaveItem> quests, eventPackQuests;
    bool current = false;
    int currentDay = 0;

    static void Describe(ClassInfo<QuestPackSaveItem>& c) {
        c.Field("Name", &QuestPackSaveItem::name).Key("name");
        // The lists have keys with capitals while the plain fields have lower-case ones; the
        // spelling has to stay, as it is part of the save.
        c.Field("Quests", &QuestPackSaveItem::quests).Key("Quests");
        c.Field("EventPackQuests", &QuestPackSaveItem::eventPackQuests).Key("EventPackQuests");
        c.Field("Current", &QuestPackSaveItem::current).Key("current");
        c.Field("CurrentDay", &QuestPackSaveItem::currentDay).Key("currentday");
    }
};

struct LocationSkinSaveItem {
    std::string skin;

    static void Describe(ClassInfo<LocationSkinSaveItem>& c) {
        // Lets an entry of the list come out as none, which LocationSaveItem::OnRead then removes.
        c.MayBeNone();
        c.Field("skin", &LocationSkinSaveItem::skin).Key("skin");
    }
};

struct LocationSaveItem {
    std::string name, currentSkin;
    SavedList<Shared<LocationSkinSaveItem>> skins;
    Building::State state = Building::State::Default;

    // Skins that were texts once are left out.
    void OnRead() {
        // The list itself may be missing. After this, a loop over the skins meets no null entries
        // from the save.
        if (skins) std::erase(*skins, nullptr);
    }

    static void Describe(ClassInfo<LocationSaveItem>& c) {
        c.AfterRead(&LocationSaveItem::OnRead);
        c.Field("Name", &LocationSaveItem::name).Key("name");
        c.Field("CurrentSkin", &LocationSaveItem::currentSkin).Key("currentskin");
        c.Field("Skins", &LocationSaveItem::skins).Key("Skins");
        c.Field("State", &LocationSaveItem::state).Key("state");
    }
};

struct CharacterSkinSaveItem {
    std::string id;
    bool isAvailable = false, locked = false;

    static void Describe(ClassInfo<CharacterSkinSaveItem>& c) {
        c.Field("Id", &CharacterSkinSaveItem::id).Key("i");
        c.Field("IsAvailable", &CharacterSkinSaveItem::isAvailable).Key("a");
        // The key of the locked flag is "u", here and in MyGardenSaveItem, so it can't be told
        // from the member's name.
        c.Field("Locked", &CharacterSkinSaveItem::locked).Key("u");
    }
};

struct MyGardenSaveItem {
    std::string id;
    bool locked = false, isAvailable = false;
    int currentPourCount = 0, currentSeedLevel = 0, lastPourTime = 0, currentRewardCount = 0;

    static void Describe(ClassInfo<MyGardenSaveItem>& c) {
        c.Field("Id", &MyGardenSaveItem::id).Key("i");
        c.Field("Locked", &MyGardenSaveItem::locked).Key("u");
        c.Field("IsAvailable", &MyGardenSaveItem::isAvailable).Key("a");
        c.Field("CurrentPourCount", &MyGardenSaveItem::currentPourCount).Key("cpc");
        c.Field("CurrentSeedLevel", &MyGardenSaveItem::currentSeedLevel).Key("csl");
        c.Field("LastPourTime", &MyGardenSaveItem::lastPourTime).Key("lpt");
        c.Field("CurrentRewardCount", &MyGardenSaveItem::currentRewardCount).Key("crc");
    }
};

struct SessionsHistory {
    std::string webGLLastSessionId;
    int webGLLastSaveTime = 0;

    static void Describe(ClassInfo<SessionsHistory>& c) {
        c.Field("WebGLLastSessionId", &SessionsHistory::webGLLastSessionId).Key("webLastSid");
        c.Field("WebGLLastSaveTime", &SessionsHistory::webGLLastSaveTime).Key("webLastSave");
    }
};
