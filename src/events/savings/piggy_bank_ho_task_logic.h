#pragma once
#include "events/bus/handlers.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

class PiggyBankCoreEventItem;

// The cat puts aside once more what a won room pays, and what reading a card adds to it.
class PiggyBankHOTaskLogic : public EventPartHOTaskLogic, public IAdsRewardHandler {
public:
    bool IsAvailable() const;
    bool IsFullByPrewValue() const;
    std::string ProgressCountDialogId() const; // empty: the usual one

    void OnHOEntered() override;
    void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) override;
    void OnWon(const Harvest& won) override;
    void GotAdsReward(int rewardCount, RewardType rewardType) override;

private:
    Ref<PiggyBankCoreEventItem> Bank() const;
    void PutAside(int coins);
    int streak = 0, keys = 0; // of the last won level
};
