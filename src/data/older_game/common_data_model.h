#pragma once
#include "data/older_game/game_values_data.h"
#include "data/older_game/player_data.h"

enum class PayerStatus;

// What the player of the older game owns, and who he is.
class CommonDataModel : public AbstarctDataModel {
public:
    CommonDataModel();
    GameValuesData valuesData; // GameValues changes it
    PlayerData playerData;
    LocalSocialData localSocialData;
    Event<> DataReloaded; // the values are new ones

    void Reset(); // the values
    void SetProgressNotChosen(bool value);

    // ---- What he bought
    bool IsPlayerPayer() const;
    PayerStatus GetPayerStatus() const;
    PayerStatus GetShowPayerStatus() const;
    int GetPlayerPurchaseCount() const { return playerData.paymentCount; }
    void PlayerMakePurchase();

private:
    bool HasToWrite() const override { return true; } // the player is written each time
    bool Write() override;
    bool SavePlayerProgress() const;
    void Follow();
};
