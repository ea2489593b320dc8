#pragma once
#include "hidden_object/ho_mode_type.h"
#include "prelude.h"

// The row of rooms that the buddy event leads through, as the server's list of events has it.
struct BuddyEventCustomData {
    struct Preset {
        static void Describe(ClassInfo<Preset>& c) {
            FIELDS(c, level, hoId, energyCost, taskItems, sceneItems, timer, levelVersion, levelVerDate, mode);
        }
        int level = 0, hoId = 0; // the first is 1; the room's id
        int energyCost = 0;
        int taskItems = 0, sceneItems = 0;
        int timer = 0; // seconds
        int levelVersion = 0;
        std::string levelVerDate; // "yyyy-MM-dd HH:mm:ss"
        HOModeType mode = HOModeType::words;
    };
    static void Describe(ClassInfo<BuddyEventCustomData>& c) { FIELDS(c, presets); }
    std::vector<Preset> presets;

    // Beyond the last one that comes again. There must be one.
    const Preset& GetPreset(int level) const {
        const auto found = std::ranges::find(presets, level, &Preset::level);
        return found == presets.end() ? presets.back() : *found;
    }
};
