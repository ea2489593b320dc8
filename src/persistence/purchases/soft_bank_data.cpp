#include "persistence/purchases/soft_bank_data.h"

#include "network/server/game_server.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

int SoftBankData::PurchaseCount() const {
    return packId.empty() ? 0 : Save()->IAPHistory()->GetPurchaseCount(packId) - savedPurchaseCount;
}

bool SoftBankData::CheckNewCycle() const { return GameServer::Instance().GetServerTime().value > nextUpdateTime; }
