#include "devtools/cheats/iap_values_cheat_controll.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/number.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

void IapValuesCheatControll::Describe(ClassInfo<IapValuesCheatControll>& c) {
    c.Base<Component>();
    c.Field("maxDepositInput", &IapValuesCheatControll::maxDepositInput);
    c.Method("SetMaxDeposit", &IapValuesCheatControll::SetMaxDeposit);
}

void IapValuesCheatControll::SetMaxDeposit() {
    int value = 0;
    if (!ResourceManager::GetGeneralSettings()->CheatMode || !engine::ParseNumber(maxDepositInput->GetText(), value))
        return;
    StorageController::Instance()->IAPHistory()->maxDepositValue = float(value);
    maxDepositInput->SetText("");
}
