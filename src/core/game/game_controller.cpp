#include "core/game/game_controller.h"

#include "core/startup/schedule_controller.h"
#include "data/experiments/ab_controller.h"
#include "location/location_controller.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"

GameController::GameController()
    : assetBundlesTaskController(MakeShared<::AssetBundlesTaskController>()),
      scheduleController(MakeShared<::ScheduleController>()), locations(MakeShared<LocationController>()) {}
GameController::~GameController() = default;

const Shared<::AbController>& GameController::AbController() {
    if (!abController) abController = MakeShared<::AbController>();
    return abController;
}
