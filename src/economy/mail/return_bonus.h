#pragma once
#include "core/startup/schedule.h"
#include "economy/products/products_pack.h"
#include "economy/windows/reward_dialog.h"

class ReturnBonusSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ReturnBonusSettings>& c);
    int absentDays = 10;
    Ref<Products::ProductsPack> rewardPack;
    int letterDays = 3; // away, after which a letter waits in the inbox
};

// Welcomes back a player who was away for more days than the settings say. The present is granted as the session
// begins, in the save that also ends the absence, and shown when the location's scheduler gets to it. After a shorter
// absence a letter says that the player was missed.
class ReturnBonusController : public Watched,
                              public ISchedule,
                              public std::enable_shared_from_this<ReturnBonusController> {
public:
    ReturnBonusController();
    bool HaveReturnBonus() const;
    void ShowReturnBonus() const;

    std::string_view Id() const override { return "ReturnBonusController"; }
    bool IsReady() const override { return true; }
    void Schedule() override; // the scheduler keeps it from then on
    void Start() override { ShowReturnBonus(); }

private:
    void WriteLetter() const;
    Ref<ReturnBonusSettings> returnBonusSettings;
};

class ReturnBonusRewardDialog : public RewardDialog {
    void SpawnProducts() override;
};
