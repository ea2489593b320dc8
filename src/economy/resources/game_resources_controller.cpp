#include "economy/resources/game_resources_controller.h"

#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace {

void TellWindows() {
    if (UIMainController::HasInstance()) Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::BoostersUpdated));
}

} // namespace

void GameResourcesController::AddBooster(BoosterType type, int amount) {
    Save()->SavesData()->AddBooster(type, amount);
    TellWindows();
}

int GameResourcesController::GetBoosterCount(BoosterType type) const {
    return Save()->SavesData()->GetBoosterCount(type);
}

bool GameResourcesController::UseBooster(BoosterType type) {
    if (!Save()->SavesData()->UseBooster(type)) return false;
    Save()->SaveAll(true);
    TellWindows();
    return true;
}

void GameResourcesController::UnlockBooster(BoosterType type) {
    Save()->SavesData()->UnlockBooster(type);
    Save()->SaveAll(false);
    TellWindows();
}

bool GameResourcesController::BoosterLocked(BoosterType type) const { return Save()->SavesData()->BoosterLocked(type); }
bool GameResourcesController::IsAnyBoosterExists() const { return Save()->SavesData()->IsAnyBoosterExists(); }
