#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// What each quest does to the location, for whoever brings a location up to the story without playing it.
class QuestsDatabase : public engine::Asset {
public:
    struct QuestBuilding {
        std::string name;
        std::string progressSkin;
        int saveId = 0;    // 0: it is found by its name
        std::string state; // the name of a building's state

        static void Describe(ClassInfo<QuestBuilding>& c) { FIELDS(c, name, progressSkin, saveId, state); }
    };
    struct QuestCharacter {
        std::string name;
        Vector3 position;
        int direction = 0;
        bool isActive = true;

        static void Describe(ClassInfo<QuestCharacter>& c) { FIELDS(c, name, position, direction, isActive); }
    };
    struct QuestInfo {
        std::string id;
        std::vector<QuestBuilding> buildings;
        std::vector<QuestCharacter> characters;

        static void Describe(ClassInfo<QuestInfo>& c) { FIELDS(c, id, buildings, characters); }
    };
    std::vector<QuestInfo> quests;

    static void Describe(ClassInfo<QuestsDatabase>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, quests);
    }
};
