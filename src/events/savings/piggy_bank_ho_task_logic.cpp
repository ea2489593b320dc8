/*
 * Feeds the savings from hidden-object levels. Entering a level notes the balance in PrewBalance,
 * a success stores the streak, and a win turns that streak into the multiplier before its coins go
 * to PutAside. Coins from an ad reward go the same way, with whatever multiplier the bank then
 * has. PutAside makes this logic's only change to the balance and reports it to analytics straight
 * after.
 */
#include "events/savings/piggy_bank_ho_task_logic.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/special_events.h"
#include "economy/amounts.h"
#include "events/savings/piggy_bank_parts.h"
#include "hidden_object/entry/ho_complete_data.h"

Ref<PiggyBankCoreEventItem> PiggyBankHOTaskLogic::Bank() const { return EventItem.As<PiggyBankCoreEventItem>(); }
bool PiggyBankHOTaskLogic::IsAvailable() const { return Bank() && Bank()->IsAvailable(); }
bool PiggyBankHOTaskLogic::IsFullByPrewValue() const { return Bank() && Bank()->IsFullByStagePrewValue(); }
std::string PiggyBankHOTaskLogic::ProgressCountDialogId() const {
    return Bank() ? Bank()->progressCountDialogName : std::string();
}

void PiggyBankHOTaskLogic::OnHOEntered() {
    EventPartHOTaskLogic::OnHOEntered();
    if (Bank()) Bank()->PrewBalance = Bank()->Balance();
}

void PiggyBankHOTaskLogic::OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {
    streak = completeData->streak;
    EventPartHOTaskLogic::OnSuccessComplete(finishData, completeData);
}

void PiggyBankHOTaskLogic::OnWon(const Harvest& won) {
    keys = won.keys;
    // The fullness test reads the balance noted before this win, so it has to run before
    // PrewBalance is refreshed below.
    if (won.coins < 1 || !IsAvailable() || IsFullByPrewValue()) return;
    Bank()->SetCoinMultiplier(streak);
    Bank()->PrewBalance = Bank()->Balance();
    PutAside(won.coins);
}

void PiggyBankHOTaskLogic::GotAdsReward(int rewardCount, RewardType rewardType) {
    if (rewardType == RewardType::Coins && Bank()) PutAside(rewardCount);
}

void PiggyBankHOTaskLogic::PutAside(int coins) {
    PiggyBankCoreEventItem& bank = *Bank();
    const int gain = SaturatedProduct(coins, bank.Multiplier);
    bank.SetBalance(SaturatedSum(bank.Balance(), gain));
    DTOPiggyBankProgress record = AnalyticsUtils::GetPiggyBankProgressData(bank);
    record.totalAttempts += 1;
    record.totalKeys += keys;
    // The gain is recorded whole even where SetBalance cuts it: with 90 in a stage that holds 100,
    // a gain of 30 is recorded as 30 and coinsCollected as 100.
    record.coins = gain;
    record.chestId = streak + 1;
    record.coinsCollected = bank.Balance();
    AnalyticsController::Call(&IGeneralAnalyticsHandler::MoneyBoxProgress, record);
}
