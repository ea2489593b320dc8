/*
 * Holds typed texts as pairs of id and value, with a flag beside them, and gives each its short
 * key in the save.
 */
#pragma once
#include "persistence/saved_list.h"

struct InputSaveItem {
    std::string id, value;

    static void Describe(ClassInfo<InputSaveItem>& c) {
        c.Field("id", &InputSaveItem::id).Key("i");
        c.Field("value", &InputSaveItem::value).Key("v");
    }
};

// What the player typed, such as a name.
struct InputBlock {
    bool isUserInputName = false;
    // Can be missing until SetUserInput makes it, which also keeps one entry for each id.
    SavedList<InputSaveItem> list;

    std::string GetUserInput(std::string_view key) const; // empty when there is none
    void SetUserInput(const std::string& key, const std::string& value);

    static void Describe(ClassInfo<InputBlock>& c) {
        c.Field("IsUserInputName", &InputBlock::isUserInputName).Key("2");
        c.Field("list", &InputBlock::list).Key("l");
    }
};
