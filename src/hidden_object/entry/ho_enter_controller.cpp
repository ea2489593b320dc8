#include "hidden_object/entry/ho_enter_controller.h"

#include "core/game/game_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

// Until the levels are there.
int HOInitializationData::EnergyCost() const { return 0; }
HOEnterController& HOEnter() { return *Game()->HOEnterController(); }
HOEnterController::HOEnterController() : PreLevelBoosterController(MakeShared<::PreLevelBoosterController>()) {}
HOEnterController::~HOEnterController() = default;
void HOEnterController::ProcessApplicationPause() {}
void HOEnterController::ProcessApplicationUnpause() {}
int HOEnterController::ChestIndex() const { return 0; }
bool HOEnterController::CoinsModeAvailable() { return false; }
int HOEnterController::Streak() { return Save()->Progress()->streak; }
const Ref<HOEnterContainerSO>& HOEnterController::HOEnterContainer() { return hoEntersContainer; }
Shared<HOEnterData> HOEnterController::CurrentHOEnterData() const { return HoInitializationData->enterData; }
Shared<HOEnterData> HOEnterController::GetStandardHOEnterData(int id) const {
    return Save()->Progress()->GetHOEnterData(id);
}
int HOEnterController::GlobalSuccessfulEnterenceCount() const { return Save()->Progress()->attempt - 1; }
