#pragma once
#include "persistence/location/characters_block.h"
#include "persistence/location/location_block.h"

// What is saved of one location scene.
struct SceneSaveData {
    std::string sceneName;
    Shared<CharactersBlock> cb;
    Shared<LocationBlock> lb;

    static void Describe(ClassInfo<SceneSaveData>& c) {
        c.Field("SceneName", &SceneSaveData::sceneName).Key("SN");
        c.Field("CB", &SceneSaveData::cb).Key("CB").ByItself(); // people and cats walk about
        c.Field("LB", &SceneSaveData::lb).Key("LB");
    }
};
