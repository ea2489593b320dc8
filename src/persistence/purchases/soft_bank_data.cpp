/*
 * Counts purchases of the promoted pack by subtracting those made earlier, so 5 now and 3 before
 * give 2.
 */
#include "persistence/purchases/soft_bank_data.h"

#include "data/time/date_time_utils.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

int SoftBankData::PurchaseCount() const {
    return packId.empty() ? 0 : Save()->IAPHistory()->GetPurchaseCount(packId) - savedPurchaseCount;
}

bool SoftBankData::CheckNewCycle() const { return DateTimeUtils::GetServerTime() > nextUpdateTime; }
