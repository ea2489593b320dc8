#pragma once
#include "events/bus/handlers.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "shop/piggy_bank/piggy_bank_event_item.h"

// The cat puts aside once more what a won room pays, and what reading a card adds to it.
class PiggyBankHOTaskLogic : public EventPartHOTaskLogic, public IAdsRewardHandler {
public:
    bool IsAvailable() const { return Bank() && Bank()->IsAvailable(); }
    bool IsFullByPrewValue() const { return Bank() && Bank()->IsFullByStagePrewValue(); }
    std::string ProgressCountDialogId() const { return Bank() ? Bank()->progressCountDialogName : ""; } // empty: the usual one

    void OnHOEntered() override;
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    void OnWon(const Harvest& won) override;
    void GotAdsReward(int rewardCount, RewardType rewardType) override;

private:
    Ref<PiggyBankCoreEventItem> Bank() const { return EventItem.As<PiggyBankCoreEventItem>(); }
    void PutAside(int coins);
    int streak = 0, keys = 0; // of the last won level
};
