#pragma once
#include "core/singletons/mono_singleton.h"

// How tries at levels went, for as long as it is switched on. Its records are written and read by ToJson and FromJson.
class LevelStat : public MonoSingleton<LevelStat> {
public:
    struct CollectProgress {
        static void Describe(ClassInfo<CollectProgress>& c) { FIELDS(c, id, need, collected); }
        int id = 0, need = 0, collected = 0;
    };
    struct LevelProgress {
        static void Describe(ClassInfo<LevelProgress>& c) { FIELDS(c, moves, movesLimit, collectData); }
        int moves = 0, movesLimit = 0;
        std::vector<CollectProgress> collectData;
    };
    struct LevelData {
        static void Describe(ClassInfo<LevelData>& c) { FIELDS(c, level, progress); }
        int level = 0;
        std::vector<LevelProgress> progress;
    };

    void AddDataForLevel(int levelNum, LevelProgress progress) { currData[levelNum].push_back(std::move(progress)); }
    void RemoveDataForLevel(int levelNum) { currData.erase(levelNum); }
    // Null when there are none.
    const std::vector<LevelProgress>* GetDataForLevel(int levelNum) const {
        return currData.contains(levelNum) ? &currData.at(levelNum) : nullptr;
    }
    void OnDisabled() override { currData.clear(); }

private:
    OrderedMap<int, std::vector<LevelProgress>> currData;
};
