#pragma once
#include "prelude.h"

// What the save keeps of the pink lives; written under its members' names.
struct PinkLivesSaveData {
    int count = 0, limit = 0;
    int64_t nextRecoveryTime = 0;
    int infinityLeftTime = 0;
    int64_t infinityFinishTime = 0;

    static void Describe(ClassInfo<PinkLivesSaveData>& c) {
        c.Field("Count", &PinkLivesSaveData::count);
        c.Field("Limit", &PinkLivesSaveData::limit);
        c.Field("NextRecoveryTime", &PinkLivesSaveData::nextRecoveryTime);
        c.Field("InfinityLeftTime", &PinkLivesSaveData::infinityLeftTime);
        c.Field("InfinityFinishTime", &PinkLivesSaveData::infinityFinishTime);
    }
};
