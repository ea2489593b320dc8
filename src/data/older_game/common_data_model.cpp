/*
 * Keeps three loaded records and writes them back in Write. Change events of the values and the
 * player set the updated flag, which decides whether values and social data are written; the
 * player's record goes out each time. Payer status lives in another model, reached through
 * DataHanler::Data(), so the payer methods must not run while the models are still being built.
 */
#include "data/older_game/common_data_model.h"

#include "data/older_game/data_hanler.h"
#include "data/time/date_helper.h"
#include "engine/files/preferences.h"

CommonDataModel::CommonDataModel()
    : valuesData(LoadData<GameValuesData>("GameValuesData")), playerData(LoadData<PlayerData>("PlayerData")),
      localSocialData(LoadData<LocalSocialData>("LocalSocialData")) {
    valuesData.MigrateBoosters();
    Follow();
    playerData.PlayerDataChanged.Add(this, [this] { SetDataUpdated(); });
}

void CommonDataModel::Follow() {
    valuesData.GameValuesDataChanged.Add(this, [this] { SetDataUpdated(); });
}

void CommonDataModel::Reset() {
    // The assignment replaces the change event as well, so Follow has to subscribe again, or later
    // changes would not mark the data as updated.
    valuesData = {};
    Follow();
    SetDataUpdated();
    DataReloaded.Raise();
}

void CommonDataModel::SetProgressNotChosen(bool value) {
    localSocialData.progressNotChosen = value;
    SetDataUpdated();
}

bool CommonDataModel::Write() {
    bool isSafe = true;
    if (isDataUpdated) {
        // Set directly, because the setter would raise the change event and mark the data as
        // updated in the middle of writing.
        valuesData.lastSaveDate = DateHelper::UnixTimeNow();
        isSafe = SaveRecord("GameValuesData", valuesData) && SaveRecord("LocalSocialData", localSocialData);
    }
    // Unlike &&, this still saves the player when a record above has failed.
    isSafe &= SavePlayerProgress();
    engine::Preferences::SetInt("PlayerEnergy", valuesData.energy);
    return isSafe;
}
bool CommonDataModel::SavePlayerProgress() const { return SaveRecord("PlayerData", playerData); }

// ---- What he bought

static PayerStatusData& Payments() { return DataHanler::Data().payerStatusDataModel.payerStatusData; }

bool CommonDataModel::IsPlayerPayer() const {
    return playerData.paymentCount >= 1 || GetPayerStatus() > PayerStatus::NotPayer;
}
PayerStatus CommonDataModel::GetPayerStatus() const { return Payments().promoPacksPayerStatusData.payerStatus; }
PayerStatus CommonDataModel::GetShowPayerStatus() const { return Payments().promoPacksPayerStatusData.showPayerStatus; }

void CommonDataModel::PlayerMakePurchase() {
    // Has to come before the count goes up: with a count of 1 he is already a payer, and the
    // status would stay NotPayer.
    if (!IsPlayerPayer()) Payments().SetPayerStatus(PayerStatus::Payer);
    if (GetShowPayerStatus() == PayerStatus::NotPayer) Payments().SetShowPayerStatus(PayerStatus::Payer);
    const int64_t now = DateHelper::UnixTimeNow();
    Payments().SetLastPayTime(now);
    Payments().SetPackCheckPointTime(now);
    playerData.SetPaymentCount(playerData.paymentCount + 1);
    SavePlayerProgress();
}
