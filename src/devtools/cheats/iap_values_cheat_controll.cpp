/*
 * Takes the number typed on the cheat panel and puts it into the purchase history as the highest
 * deposit.
 */
#include "devtools/cheats/iap_values_cheat_controll.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/number.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

void IapValuesCheatControll::Describe(ClassInfo<IapValuesCheatControll>& c) {
    c.Base<Component>();
    FIELDS(c, maxDepositInput);
    METHODS(c, SetMaxDeposit);
}

void IapValuesCheatControll::SetMaxDepositValue(int value) { Save()->IAPHistory()->maxDepositValue = float(value); }

void IapValuesCheatControll::SetMaxDeposit() {
    int value = 0;
    // Without CheatMode the text isn't even parsed. Refused text stays in the field for
    // correction, since the field is emptied only after a success.
    if (!ResourceManager::GetGeneralSettings()->CheatMode || !engine::ParseNumber(maxDepositInput->GetText(), value))
        return;
    SetMaxDepositValue(value);
    maxDepositInput->SetText("");
}
