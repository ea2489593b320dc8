#include "core/game/game_controller.h"

#include "analytics/ads/ads_controller.h"
#include "core/startup/schedule_controller.h"
#include "data/experiments/ab_controller.h"
#include "journal/journal_controller.h"
#include "location/characters/characters_controller.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "persistence/storage_controller.h"
#include "social/teams/teams_controller.h"

GameController::GameController()
    : assetBundlesTaskController(MakeShared<::AssetBundlesTaskController>()),
      scheduleController(MakeShared<::ScheduleController>()), locations(MakeShared<LocationController>()),
      characters(MakeShared<CharactersController>()), journal(MakeShared<JournalController>()),
      levelLoadController(MakeShared<::LevelLoadController>()), teamsController(MakeShared<Teams::TeamsController>()) {}
GameController::~GameController() = default;

void GameController::RaiseEvent(const GameEventArgs& args) {
    for (size_t i = 0; i < units.size(); ++i) // a unit may add another
        if (const Ref<IGameUnit> unit = units[i]) engine::Guard(this, [&] { unit->OnGameEvent(args); });
}

const Shared<::AbController>& GameController::AbController() {
    if (!abController) abController = MakeShared<::AbController>();
    return abController;
}

std::string GameController::GetUserInput(std::string_view key) const {
    return StorageController::HasInstance() ? StorageController::Instance()->SavesData()->GetUserInput(key)
                                            : std::string();
}
