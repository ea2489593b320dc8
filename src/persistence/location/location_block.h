#pragma once
#include "location/buildings/building.h"
#include "persistence/saved_list.h"

// A skin's place in a set of skins.
inline int SkinBit(const BuildingSkinOption& option) { return int(1u << (option.index & 31)); }

// One building: [save id, skin, bought skins].
struct LocationSaveItem2 {
    int saveId = 0;
    int currentSkin = 0; // the skin option's index
    int boughtSkins = 0; // a SkinBit for each option

    static void Describe(ClassInfo<LocationSaveItem2>& c) {
        c.Form(engine::SaveForm::PackedArray);
        c.Field("SaveId", &LocationSaveItem2::saveId).Packed(0);
        c.Field("CurrentSkin", &LocationSaveItem2::currentSkin).Packed(1);
        c.Field("BoughtSkins", &LocationSaveItem2::boughtSkins).Packed(2);
    }
};

// The buildings in one state.
struct LocationSubBlock {
    Building::State state = Building::State::Default;
    SavedList<LocationSaveItem2> buildings;

    static void Describe(ClassInfo<LocationSubBlock>& c) {
        c.Field("State", &LocationSubBlock::state).Key("s");
        c.Field("Buildings", &LocationSubBlock::buildings).Key("b");
    }
};

// A skin that takes time to build.
struct BuildingProcessSaveItem {
    int saveId = 0;
    int64_t endTime = 0;
    int inProcessSkins = 0; // as boughtSkins

    static void Describe(ClassInfo<BuildingProcessSaveItem>& c) {
        c.Field("SaveId", &BuildingProcessSaveItem::saveId).Key("s");
        c.Field("EndTime", &BuildingProcessSaveItem::endTime).Key("t");
        c.Field("InProcessSkins", &BuildingProcessSaveItem::inProcessSkins).Key("ps");
    }
};

// The buildings of one location.
struct LocationBlock {
    SavedList<LocationSubBlock> subBlocks; // none until the first save
    SavedList<BuildingProcessSaveItem> buildingsInProcess;
    SavedList<LocationSaveItem2> wonLooks; // of buildings that the story hasn't come to yet; without a skin

    // Gives the location's buildings their saved state; a location that was never saved keeps its own.
    void Load();
    // Takes the state of the location's buildings.
    void Save();
    bool IsBuildingSaved(int saveId, Building::State state) const;

    // The group of buildings in a state, or null.
    LocationSubBlock* FindSubBlock(Building::State state) const;

    static void Describe(ClassInfo<LocationBlock>& c) {
        c.Field("SubBlocks", &LocationBlock::subBlocks).Key("s");
        c.Field("BuildingsInProcess", &LocationBlock::buildingsInProcess).Key("bp");
        c.Field("WonLooks", &LocationBlock::wonLooks).Key("w");
    }

private:
    void LoadBuiltBuildingData();
    void LoadCustomizableProgressBuildingData();
    void LoadCustomizableBuildingData();
    void LoadWonLooks() const;
    void SaveBuildingData(LocationSubBlock& subBlock);
    void SaveWonLooks();
};
