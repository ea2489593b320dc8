#pragma once
#include "core/startup/schedule.h"
#include "economy/claims/claim.h"
#include "economy/products/products_pack.h"
#include "economy/windows/reward_dialog.h"
#include "ui/ui_constants.h"

class ReturnBonusSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ReturnBonusSettings>& c);
    int absentDays = 10;
    Ref<Products::ProductsPack> rewardPack;
    int letterDays = 3; // away, after which a letter waits in the inbox
};

// What lies ready for somebody who was away for long, or comes back with a newer version. It is his when he takes it,
// so that no minute of endless energy has passed by then; until he does, each start of the game offers it anew.
class ReturnGift : public Claim {
public:
    static void Describe(ClassInfo<ReturnGift>& c) {
        c.Base<Claim>();
        FIELDS(c, window, source);
    }
    static bool IsWaiting() { return bool(Claims::First<ReturnGift>()); }
    void Ask(Action<Answer> answer) override;
    void Pay() override;
    std::string window = UIConstants::DIALOG_RETURN_BONUS_REWARD;
    std::string source = "ComebackReward"; // as the makers hear of it
};

// Welcomes back a player who was away for more days than the settings say. The present is promised as the session
// begins, in the save that also ends the absence, and shown when the location's scheduler gets to it. After a shorter
// absence a letter says that the player was missed.
class ReturnBonusController : public Watched, public ISchedule {
public:
    explicit ReturnBonusController(Ref<ReturnGift> gift = {}); // the one that it shows
    bool HaveReturnBonus() const;
    void ShowReturnBonus() const;

    std::string_view Id() const override { return "ReturnBonusController"; }
    bool IsReady() const override { return true; }
    void Schedule() override;
    void Start() override { ShowReturnBonus(); }

private:
    void WriteLetter() const;
    Ref<ReturnGift> gift;
    Ref<ReturnBonusSettings> returnBonusSettings;
};

class ReturnBonusRewardDialog : public RewardDialog {};
