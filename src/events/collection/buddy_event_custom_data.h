#pragma once
#include "hidden_object/ho_mode_type.h"

// The row of levels that the buddy event leads through.
struct BuddyEventCustomData {
    struct Preset {
        int level = 0, hoId = 0;
        int energyCost = 0;
        int taskItems = 0, sceneItems = 0;
        int timer = 0; // seconds
        int levelVersion = 0;
        std::string levelVerDate;
        HOModeType mode = HOModeType::words;
    };
};
