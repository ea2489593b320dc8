/*
 * Holds what the save remembers of the challenges. The game works on the map by id, while the save
 * holds a list; the two hooks in Describe carry the records from one to the other.
 */
#pragma once
#include "persistence/saved_list.h"

enum class DailyChallengeState : int { None = 0, Progress = 1, Completed = 2, Failed = 3 };

struct DailyChallengeHistoryItem {
    std::string id;
    std::string type;
    int m3Index = 0; // levels passed
    DailyChallengeState currentState = DailyChallengeState::None;
    // The end date this record was last brought up to. A normal challenge with a later one sets
    // the state back to None.
    int64_t endTime = 0;
    // Set when the quest named like the first scene is completed; until then the scene is tried at
    // each location load.
    bool lookedChallengeStartScene = false;

    static void Describe(ClassInfo<DailyChallengeHistoryItem>& c) {
        c.Field("Id", &DailyChallengeHistoryItem::id).Key("i");
        c.Field("Type", &DailyChallengeHistoryItem::type).Key("t");
        c.Field("M3Index", &DailyChallengeHistoryItem::m3Index).Key("m3i");
        c.Field("CurrentState", &DailyChallengeHistoryItem::currentState).Key("s");
        c.Field("EndTime", &DailyChallengeHistoryItem::endTime).Key("et");
        c.Field("LookedChallengeStartScene", &DailyChallengeHistoryItem::lookedChallengeStartScene).Key("lchss");
    }
};

struct DailyChallengeHistory {
    int fueStep = 0, fuePlantStep = 0;
    // Refilled from the map by the hook before a write, so changes belong in the map.
    SavedList<Shared<DailyChallengeHistoryItem>> itemsSerializationContainer; // the items as the save holds them
    OrderedMap<std::string, Shared<DailyChallengeHistoryItem>> items;         // the items in use, by id

    void OnSerialize();
    void OnDeserialize();

    static void Describe(ClassInfo<DailyChallengeHistory>& c) {
        c.BeforeWrite(&DailyChallengeHistory::OnSerialize);
        c.AfterRead(&DailyChallengeHistory::OnDeserialize);
        c.Field("FUEStep", &DailyChallengeHistory::fueStep).Key("fue");
        c.Field("FUEPlantStep", &DailyChallengeHistory::fuePlantStep).Key("fuep");
        c.Field("ItemsSerializationContainer", &DailyChallengeHistory::itemsSerializationContainer).Key("dc");
    }
};
