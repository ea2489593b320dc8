#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// What each quest does to the location, for whoever brings a location up to the story without playing it.
class QuestsDatabase : public engine::Asset {
public:
    struct QuestBuilding {
        std::string name;
        std::string progressSkin;
        int saveId = 0;
        std::string state; // the name of a building's state

        static void Describe(ClassInfo<QuestBuilding>& c) { FIELDS(c, name, progressSkin, saveId, state); }
    };
    struct QuestInfo {
        std::string id;
        std::vector<QuestBuilding> buildings;

        static void Describe(ClassInfo<QuestInfo>& c) { FIELDS(c, id, buildings); }
    };
    std::vector<QuestInfo> quests;

    static void Describe(ClassInfo<QuestsDatabase>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, quests);
    }
};
