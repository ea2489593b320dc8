/*
 * Brings a loaded garden in line with the story's progress. The constructor notes the current
 * location, chapter and day, and fetches the database that tells which buildings each quest leaves
 * behind. RepairSave then completes quests left open in earlier days, builds what completed quests
 * should have built, and refreshes the lives. The quest system has to be loaded before the object
 * is made, since the noted position decides what counts as earlier.
 */
#include "persistence/repair/repair_save_manager.h"

#include "core/game/game_controller.h"
#include "economy/lives/lives_controller.h"
#include "location/buildings/building_scenelet.h"
#include "location/location_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "story/quests/quest_system.h"

using Assets::Scripts::Quests::QuestSystem;

RepairSaveManager::RepairSaveManager() {
    if (const Shared<Chapter> chapter = QuestSystem::Instance()->GetCurrentChapter()) {
        locationIndex = chapter->locationIndex;
        chapterNo = chapter->no;
        if (const Shared<Day> day = chapter->GetCurrentDay()) currentDayId = day->id;
    }
    if (AssetBundlesLoader::HasInstance())
        questsDatabase =
            AssetBundlesLoader::Instance()->GetBundleAssetByName<QuestsDatabase>("settings", "QuestsDatabase", true);
}

void RepairSaveManager::RepairSave(const Shared<LocationBlock>& block) {
    locationBlock = block;
    // One failing step doesn't keep the player out of the garden.
    const auto attempt = [this](const char* name, void (RepairSaveManager::*step)()) {
        // What a step changed before it threw stays changed; the rest of it is dropped and the
        // next step still runs.
        try {
            (this->*step)();
        } catch (const std::exception& e) {
            Log::Info(std::string(name) + " " + e.what());
        }
    };
    // Quests come first, because the next step looks only at completed ones and so also covers
    // those completed here.
    attempt("RepairQuests", &RepairSaveManager::RepairQuests);
    attempt("RepairSaveByQuestInfo", &RepairSaveManager::RepairSaveByQuestInfo);
    RepairLivesLimit();
}

void RepairSaveManager::RepairQuests() {
    const Ref<QuestSystem>& quests = QuestSystem::Instance();
    for (const auto& [id, quest] : quests->allQuests) {
        const Shared<Day> day(quest->parentDay.lock());
        if (quest->status != QuestState::Available || !day || !day->parentChapter) continue;
        // Each chapter counts its days from 1, and a location has several chapters.
        const Chapter& chapter = *day->parentChapter;
        // The three are compared in order, location first. With the player at location 0, chapter
        // 2, day 3, a quest of chapter 1, day 9 is earlier and gets completed, while one of
        // chapter 2, day 3 is left to the player.
        if (std::tie(chapter.locationIndex, chapter.no, day->id) >= std::tie(locationIndex, chapterNo, currentDayId))
            continue;
        quest->status = QuestState::Complete;
        // What comes next may long be complete: a new version has put this quest before it.
        for (const Shared<Quest>& next : quests->GetQuestsByNames(quest->questsOnFinish)) next->MakeAvailable(false);
    }
}

void RepairSaveManager::RepairSaveByQuestInfo() {
    for (const QuestsDatabase::QuestInfo& info : questsDatabase->quests)
        if (QuestSystem::Instance()->IsQuestCompleted(info.id)) RepairBuildings(info);
}

void RepairSaveManager::RepairBuildings(const QuestsDatabase::QuestInfo& questInfo) {
    for (const QuestsDatabase::QuestBuilding& wanted : questInfo.buildings) {
        // A save id of 0 means that the database gives only a name.
        const Shared<Building> building = wanted.saveId ? Game()->Locations()->GetBuildingBySaveID(wanted.saveId)
                                                        : Game()->Locations()->GetBuildingByName(wanted.name);
        if (!building) {
            Log::Error("Building in quest " + questInfo.id + ", " + wanted.name + " null");
            continue;
        }
        // Buildings without a view, and those of locations the player hasn't reached, are left
        // alone.
        if (!building->buildingView || building->LocationIndex() > locationIndex) continue;
        const bool customizeable = locationBlock->IsBuildingSaved(building->saveId, Building::State::Customizeable);
        // What the save holds decides here, not the building's present state. A customizeable
        // building counts as built, so a quest that wants "Built" doesn't set it back.
        const bool built = customizeable || locationBlock->IsBuildingSaved(building->saveId, Building::State::Built);
        if (wanted.state == "Built" && !built) {
            building->Build();
            building->ChangeProgressSkin(wanted.progressSkin, BuildingTransitionType::None);
        }
        // An entry wants one state only, so this goes straight to customizeable even if the
        // building was never saved as built.
        if (wanted.state == "Customizeable" && !customizeable) {
            building->MakeCustomizeable();
            // Without a default skin the building keeps the look it has.
            if (const auto skin = building->GetDefaultCustomizeSkin())
                building->ChangeCustomizeSkin(skin->name, BuildingTransitionType::None);
        }
    }
}

void RepairSaveManager::RepairLivesLimit() {
    if (LivesController::HasInstance()) LivesController::Instance()->UpdateLivesRecoveryData();
}
