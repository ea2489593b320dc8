/*
 * Carries the state of a location's buildings between the save and the live buildings, matched by
 * save id. Load goes through the built ones, the skins being built, the customizable ones and last
 * the won looks. Save writes the lists anew from the live buildings, and carries over entries
 * whose building the content doesn't know. Both ask the game for its present buildings, so these
 * have to be there first.
 */
#include "persistence/location/location_block.h"

#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "location/location_controller.h"

#include <unordered_map>

LocationSubBlock* LocationBlock::FindSubBlock(Building::State state) const {
    return FindItem(subBlocks, &LocationSubBlock::state, state);
}

bool LocationBlock::IsBuildingSaved(int saveId, Building::State state) const {
    const LocationSubBlock* subBlock = FindSubBlock(state);
    return subBlock && FindItem(subBlock->buildings, &LocationSaveItem2::saveId, saveId);
}

namespace {

void LoadLooks(Building& building, int bought) {
    for (const auto& [name, option] : building.skinOptions)
        if (bought & SkinBit(*option)) building.MakeSkinOptionPurchaised(option);
}

int BoughtLooks(const Building& building) {
    int bought = 0;
    // The reverse of LoadLooks: purchased options with index 0 and 3 give 1 | 8, which is 9.
    for (const auto& [name, option] : building.skinOptions) bought |= option->purchased ? SkinBit(*option) : 0;
    return bought;
}

} // namespace

void LocationBlock::Load() {
    if (!subBlocks) return;
    // LoadCustomizableProgressBuildingData goes through this list without a check, so it has to
    // exist by then.
    CreateIfMissing(buildingsInProcess);
    LoadBuiltBuildingData();
    LoadCustomizableProgressBuildingData();
    LoadCustomizableBuildingData();
    LoadWonLooks();
}

void LocationBlock::LoadBuiltBuildingData() {
    const LocationSubBlock* subBlock = FindSubBlock(Building::State::Built);
    if (!subBlock || !subBlock->buildings) return;
    for (const LocationSaveItem2& item : *subBlock->buildings) {
        const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(item.saveId);
        if (!building) continue;
        LoadLooks(*building, item.boughtSkins);
        building->SetInitialState(Building::State::Built);
        building->SetInitialSkin(item.currentSkin);
        building->OpenForWonLook(); // earlier versions forgot that at the next start
    }
}

void LocationBlock::LoadCustomizableProgressBuildingData() {
    for (const BuildingProcessSaveItem& item : *buildingsInProcess) {
        const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(item.saveId);
        if (!building) continue;
        for (const auto& [name, option] : building->skinOptions) {
            if (!(item.inProcessSkins & SkinBit(*option))) continue;
            option->buildStarted = true;
            // The wait is never longer than a full build from now. With a server time of 1000 and
            // a build time of 600, a saved end of 5000 becomes 1600, while one of 1200 stays.
            option->endTime = std::min(item.endTime, DateTimeUtils::GetServerTime() + option->buildTime);
            building->buildInProgress = true;
            building->AddExecutableBuild(name);
        }
    }
}

void LocationBlock::LoadCustomizableBuildingData() {
    const LocationSubBlock* subBlock = FindSubBlock(Building::State::Customizeable);
    if (!subBlock || !subBlock->buildings) return;
    for (const LocationSaveItem2& item : *subBlock->buildings) {
        const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(item.saveId);
        if (!building) continue;
        LoadLooks(*building, item.boughtSkins);
        building->SetInitialState(Building::State::Customizeable);
        building->SetInitialSkin(item.currentSkin);
    }
}

// Sets neither state nor skin: the building stays as it is and only learns which looks are
// purchased.
void LocationBlock::LoadWonLooks() const {
    if (!wonLooks) return;
    for (const LocationSaveItem2& item : *wonLooks)
        if (const Shared<Building> building = Game()->Locations()->GetBuildingBySaveID(item.saveId))
            LoadLooks(*building, item.boughtSkins);
}

void LocationBlock::Save() {
    // Without its content the location knows nothing; what was saved before stays.
    if (Game()->Locations()->GetBuildings().empty()) return;
    if (!subBlocks) {
        // Made once with both groups; later saves refill the same groups, and each takes the
        // buildings in its own state.
        subBlocks = MakeShared<std::vector<LocationSubBlock>>(2);
        subBlocks->at(0).state = Building::State::Built;
        subBlocks->at(1).state = Building::State::Customizeable;
    }
    CreateIfMissing(buildingsInProcess);
    // Entries of known buildings go, since SaveBuildingData adds them again from the live options.
    // This has to come before that loop, or it would erase what the loop just added.
    std::erase_if(*buildingsInProcess, [](const BuildingProcessSaveItem& item) {
        return Game()->Locations()->GetBuildingBySaveID(item.saveId);
    });
    for (LocationSubBlock& subBlock : *subBlocks) SaveBuildingData(subBlock);
    SaveWonLooks();
}

void LocationBlock::SaveWonLooks() {
    CreateIfMissing(wonLooks);
    std::erase_if(*wonLooks,
                  [](const LocationSaveItem2& item) { return Game()->Locations()->GetBuildingBySaveID(item.saveId); });
    // A building that is built, or that has no purchased look, gives 0 and gets no entry. The skin
    // is stored as 0, and LoadWonLooks doesn't read it.
    for (const auto& [name, building] : Game()->Locations()->GetBuildings())
        if (const int bought = building->IsBuilt() ? 0 : BoughtLooks(*building))
            wonLooks->push_back({building->saveId, 0, bought});
}

void LocationBlock::SaveBuildingData(LocationSubBlock& subBlock) {
    // What the content doesn't know, because it lost it or because newer content brought it, stays as it was saved.
    const auto saved = std::exchange(subBlock.buildings, MakeShared<std::vector<LocationSaveItem2>>());
    std::unordered_map<int, LocationSaveItem2> unknown;
    if (saved)
        for (const LocationSaveItem2& item : *saved) unknown.emplace(item.saveId, item);

    for (const auto& [name, building] : Game()->Locations()->GetBuildings()) {
        // Taking the entry out leaves in the map only those that no building claims. It comes
        // before the check of the state on purpose: a building saved as Built that is now
        // Customizeable leaves the first group here and is written to the second, instead of
        // staying in both.
        const auto before = unknown.extract(building->saveId);
        // What a quest builds is there when it is done. Until then the building stands as it was saved.
        if (before && building->InBuilding()) subBlock.buildings->push_back(before.mapped());
        if (building->CurrentState() != subBlock.state) continue;
        const Shared<BuildingSkinOption> skin = building->GetCurrentBuildingSkin();
        // Without a skin there is no index to write, so the earlier entry, if there is one, stands
        // in and the bought skins aren't lost.
        if (!skin || building->CurrentSkin().empty()) {
            Log::Error("Building with id " + building->buildingName + " has null skin, ignore save");
            if (before) subBlock.buildings->push_back(before.mapped());
            continue;
        }
        int known = 0, bought = BoughtLooks(*building);
        for (const auto& [skinName, option] : building->skinOptions) {
            known |= SkinBit(*option);
            // Each skin being built gets an entry of its own with a single bit, as each has its
            // own end time.
            if (!option->purchased && option->buildStarted)
                buildingsInProcess->push_back({building->saveId, option->endTime, SkinBit(*option)});
        }
        // Keeps the bits of skins that the content doesn't have. With 13 saved, 7 known and 3
        // bought now, 13 & ~7 is 8 and the result is 11; the saved 4 is dropped, because that
        // option is known and isn't purchased.
        if (before) bought |= before.mapped().boughtSkins & ~known;
        subBlock.buildings->push_back({building->saveId, skin->index, bought});
    }
    // Going through the saved list rather than the map keeps these entries in their saved order,
    // which an unordered map doesn't have.
    if (saved)
        std::ranges::copy_if(*saved, std::back_inserter(*subBlock.buildings),
                             [&](const LocationSaveItem2& item) { return unknown.contains(item.saveId); });
}
