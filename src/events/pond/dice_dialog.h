#pragma once
#include "events/boards/windows/board_dialog.h"
#include "events/fair/windows/leader_board_scroll_view.h"
#include "events/pond/dice_event.h"

class Building;
class DiceAlpacaToysSubDialog;
class TournamentRewardPart;

// A ring with somebody on it, in the middle what this round brings, beside it the race's slate. Opened with the event;
// or, when the race is over, with the reward event, the last table and the part that is over: then it pays what is
// owed.
class DiceDialog : public BoardEventDialog {
public:
    static void Describe(ClassInfo<DiceDialog>& c);
    // ---- For lessons
    Ref<SceneObject> fueTickets;
    Event<int> OnPostPointsFinish; // points have arrived at the slate
    Holds OnPostRoutineCompleted;  // a throw doesn't finish while there is one
    virtual void ClearOldRank() { leaderBoardScrollView->ClearRank(); }

    void NextBet();
    void GetRewardButtonClick();
    void OnInfoClick() override;
    void OnOpen(const Params& param) override;
    void OnDisabled() override;
    void Close() override;
    void TryCloseWindowByEscapeButton() override;
    void TrackSimpleWindowOpen() override;
    void StartTimer() override;

protected:
    TournamentEventItemDice& Race() const { return *m_SpecialEvent.As<TournamentEventItemDice>(); }
    Ref<DiceEventPart> Ring() const { return Board().As<DiceEventPart>(); }
    bool IsEventEnd() const { return bool(rewardPart); }
    Ref<TournamentPart> Contest() const override;
    Shared<DiceTournamentBlock> Block() const; // of a race that is over

    int TicketBalance() const override;
    RewardType TicketType() const override { return RewardType::DiceTickets; }
    bool CanPressRoll() const override;
    void Throw(int throws) override { Race().Roll(throws); }
    std::vector<Products::Product> LastGains() const override;
    void UpdateView() override;
    Routine Walk(RollSystem::RollData roll) override;
    virtual Routine ShowGains(const DiceThrow& thrown); // of the field where it ended
    DiceTournamentStageView& Stage(int index) const;

    Shared<BoardOfferController> Offers() const override;
    const char* OfferTrigger() const override { return "NoDiceTickets"; }
    std::optional<FUEId> CoinLesson() const override;
    const char* SpendingName() const override { return "DiceRoll"; }

    // ---- What a race that is over still brings
    virtual bool IsAnythingOwed() const;
    virtual Routine PayRows() { co_return; }
    virtual const char* RecalculateDialog() const;
    virtual void ForgetRace();
    Ref<TournamentRewardPart> rewardPart;

private:
    void UpdateStages();
    void UpdateRound();
    void UpdateLeaderboard();
    Routine PostPoints(int points);
    Routine Settle();
    bool HasUnpaidPrize() const;
    void ShowInGarden(const Shared<Building>& building);

    std::string prizeDialog = "DiceBoardRewardDialog", roundDialog = "DiceBoardRoundRewardDialog"; // show what was won
    Ref<SceneObject> ring, lapRewardsPanel, lapRewardsParents, getRewardBlock, bet;
    Ref<engine::Text> lapRewardsText, betText, flyingPoints;
    Ref<LeaderBoardScrollView> leaderBoardScrollView;
    TournamentPart::Leaderboard customLeaderboard;
    EventListener betListener;
    int lap = 0;    // as it is shown
    int posted = 0; // points that the slate shows and doesn't know yet
    bool isSettling = false;
};

// The alpaca's round. What isn't on her way steps back while she walks. Finch's shelf has what she found.
class DiceDialogAlpacas : public DiceDialog {
public:
    static constexpr const char* ToyShopAnchor = "alpacaToyShop";
    static void Describe(ClassInfo<DiceDialogAlpacas>& c);
    Ref<SceneObject> AlpacaToyShopButton;
    void OpenToysDialog();
    void CloseToysDialog();
    Routine ShowRow(std::vector<int> row, std::vector<Products::Product> parcel); // which is the player's already
    void OnOpen(const Params& param) override;
    void OnDisabled() override;
    void TryCloseWindowByEscapeButton() override;

protected:
    TournamentEventItemDiceAlpacas& Alpaca() const { return *m_SpecialEvent.As<TournamentEventItemDiceAlpacas>(); }
    RewardType TicketType() const override { return RewardType::DiceAlpacasTicket; }
    Routine Walk(RollSystem::RollData roll) override;
    Routine ShowGains(const DiceThrow& thrown) override;
    Shared<BoardOfferController> Offers() const override;
    const char* OfferTrigger() const override { return "NoDiceAlpacasTickets"; }
    std::optional<FUEId> CoinLesson() const override;
    const char* SpendingName() const override { return "AlpacaRoll"; }
    bool IsAnythingOwed() const override;
    Routine PayRows() override;
    const char* RecalculateDialog() const override { return "DiceRecalculateTicketsDialogAlpacas"; }
    void ForgetRace() override;

private:
    void UpdateBadge();
    void Brighten();
    Ref<DiceAlpacaToysSubDialog> shelf;
    Ref<SceneObject> newRewardNotificationGO;
    std::vector<int> inactiveCellsIndex; // that stand back
};
