/*
 * Decides whether a repair bound to a range of builds is due for the loaded save, and records that
 * it was dealt with. IsDue changes nothing in the save; Done sets the mark, after which IsDue is
 * false, so it has to be asked first.
 */
#include "persistence/repair/one_time_fix.h"

#include "core/game_constants.h"
#include "core/logs/debug_log.h"
#include "persistence/local_storage.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

bool OneTimeFix::IsDue(bool switchedOn) const {
    const Shared<SavesData>& save = Save()->SavesData();
    const int build = ResourceManager::GetGeneralSettings()->GetBuildNumber();
    const bool applied = save->sb->IsFixApplied(mark);
    // Both ends of the range belong to it: from 10 to 20, builds 10 and 20 are due and 21 isn't.
    const bool due = !applied && build >= firstBuild && build <= lastBuild && save->progress->attempt > 1 && switchedOn;
    DebugLog(std::string(mark) + ": applied = " + std::to_string(applied) + " | currentVersion = " +
             std::to_string(build) + " | attempt = " + std::to_string(save->progress->attempt) +
             " | available = " + std::to_string(switchedOn) + " | result = " + std::to_string(due));
    return due;
}

void OneTimeFix::Done() const {
    const Shared<SavesData>& save = Save()->SavesData();
    // A marked save returns here, so calling this at every start doesn't write the save again.
    if (save->sb->IsFixApplied(mark)) return;
    save->sb->AddFix(mark);
    GlobalStorageController::Storage().SaveUserProgress(save); // works before the game counts as started, too
}

const Shared<LocationBlock>& GardenBlock() {
    return Save()->SavesData()->GetSceneSave(GameConstants::GARDEN_SCENE)->lb;
}
