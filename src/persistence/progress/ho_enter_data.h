#pragma once
#include "hidden_object/entry/ho_selector_save_data.h"
#include "persistence/saved_list.h"

// What the player did in one hidden-object scene.
struct HOEnterData {
    Shared<HOSelectorSystem::HOSelectorSaveData> hoSelectorSaveData =
        MakeShared<HOSelectorSystem::HOSelectorSaveData>();
    int id = 0;
    int successfulEnterenceCount = 0;
    int keysEarnedCount = 0;
    SavedList<std::string> lastItemsIds = MakeShared<std::vector<std::string>>();
    SavedList<int> playedModesIds = MakeShared<std::vector<int>>(); // the latest last
    int attempt = 1;                                                // 1 + completions
    int failAttempt = 1;                                            // 1 + failures since the last completion
    int getStarAttempt = 0;                                         // completions since the last star
    int successfulHardEnterenceCount = 0;
    int successfuSuperHardlEnterenceCount = 0;
    int totalAttempt = 0; // levels started
    int starsEarned = 0;
    float starProgress = 0;           // 0 to 1, of the last completed level
    int lastPositionConfigIndex = -1; // which placing of the items was used last

    bool HOIsNew() const { return lastItemsIds && lastItemsIds->empty(); }
    bool IsHOPlayed() const { return attempt > 1 || failAttempt > 1; }

    static void Describe(ClassInfo<HOEnterData>& c);
};

// The record of a scene in a list; made when there is none.
inline Shared<HOEnterData> FindOrAddHOEnterData(SavedList<Shared<HOEnterData>>& list, int id) {
    CreateIfMissing(list);
    for (const Shared<HOEnterData>& data : *list)
        if (data && data->id == id) return data;
    const Shared<HOEnterData> added = MakeShared<HOEnterData>();
    added->id = id;
    list->push_back(added);
    return added;
}
