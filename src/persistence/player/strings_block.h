#pragma once
#include "persistence/saved_list.h"

// Names and counters that need no record of their own.
struct StringsBlock {
    SavedList<std::string> mails;
    SavedList<std::string> scheduledFUEs; // tutorials scheduled or shown
    SavedList<std::string> fixes;         // one-time repairs of the save that were applied
    SavedMap<std::string, int> keyValueDataBlock;

    void Fix();

    bool IsFixApplied(std::string_view fix) const;
    void AddFix(const std::string& fix); // once

    void AddKeyValuePair(const std::string& id, int amount);
    void SetKeyValuePair(const std::string& id, int amount);
    int GetValueByKey(const std::string& id) const; // 0 when there is none
    void RemoveItemByKey(const std::string& id);
    // Takes one, if there is any.
    void RemoveEnergyPack(const std::string& id);

    // Counters that change without the player's doing, as marked fields do.
    static constexpr std::string_view ByItself[] = {
        "LastLessonDate", "LettersRead", "NewLook", "TeamWallSeen", "TeamsInvitation",
        "said", // and all below: "said/Finch.3"
    };

    static void Describe(ClassInfo<StringsBlock>& c) {
        c.Field("Mails", &StringsBlock::mails).Key("m").ByItself(); // they come by themselves
        c.Field("ScheduledFUEs", &StringsBlock::scheduledFUEs).Key("sf").ByItself();
        c.Field("Fixes", &StringsBlock::fixes).Key("f");
        c.Field("KeyValueDataBlock", &StringsBlock::keyValueDataBlock).Key("sbp");
    }
};
