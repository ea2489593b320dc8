#include "economy/resources/game_resources_controller.h"

#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace {

const Shared<SavesData>& Save() { return StorageController::Instance()->SavesData(); }
void TellWindows() {
    if (UIMainController::HasInstance())
        UIMainController::Instance()->NotifyActiveWindows(UIEventsArgs(UIEventType::BoostersUpdated));
}

} // namespace

void GameResourcesController::AddBooster(BoosterType type, int amount) {
    Save()->AddBooster(type, amount);
    TellWindows();
}

int GameResourcesController::GetBoosterCount(BoosterType type) const { return Save()->GetBoosterCount(type); }

bool GameResourcesController::UseBooster(BoosterType type) {
    if (!Save()->UseBooster(type)) return false;
    StorageController::Instance()->SaveAll(true);
    TellWindows();
    return true;
}

void GameResourcesController::UnlockBooster(BoosterType type) {
    Save()->UnlockBooster(type);
    StorageController::Instance()->SaveAll(false);
    TellWindows();
}

bool GameResourcesController::BoosterLocked(BoosterType type) const { return Save()->BoosterLocked(type); }
bool GameResourcesController::IsAnyBoosterExists() const { return Save()->IsAnyBoosterExists(); }
