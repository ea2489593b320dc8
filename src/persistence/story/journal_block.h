#pragma once
#include "persistence/saved_list.h"

struct HistoricalPhotoSaveItem {
    std::string id;
    int64_t frags = 0; // unlocked fragments: fragment 1 is the lowest bit

    static void Describe(ClassInfo<HistoricalPhotoSaveItem>& c) {
        c.Field("Id", &HistoricalPhotoSaveItem::id).Key("i");
        c.Field("Frags", &HistoricalPhotoSaveItem::frags).Key("f");
    }
};

// What the journal shows: unlocked photos and friends.
struct JournalBlock {
    SavedList<std::string> stories, friends;
    SavedList<HistoricalPhotoSaveItem> historical;

    void Fix();
    // Takes what is unlocked now.
    void UpdateBlock();

    static void Describe(ClassInfo<JournalBlock>& c) {
        c.Field("stories", &JournalBlock::stories).Key("s");
        c.Field("friends", &JournalBlock::friends).Key("f");
        c.Field("historical", &JournalBlock::historical).Key("h");
    }
};
