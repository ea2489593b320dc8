#pragma once
#include "events/boards/windows/board_dialog.h"
#include "events/roofs/roofs_event.h"

// The village at night, with Marmalade on its ridges. Ladders and gutters belong to the picture of each board; between
// two boards clouds close and open again.
class VorudUruzadeDialog : public BoardEventDialog {
public:
    static void Describe(ClassInfo<VorudUruzadeDialog>& c);
    Ref<SceneObject> fueFirefly;
    bool IsFueActive = false; // a lesson goes on here

    void InfoButtonClick(); // what lies at the end of this board
    void OnOfferPurchased() { UpdateView(); }
    void OnInfoClick() override;
    void OnOpen(const Params& param) override;
    void Close() override;
    void StartTimer() override;
    void UpdateTimerText() override;
    int GetSecondsLeft() const override { return std::max(Cat().GetSecondsLimitedLeft(), 0); }
    void TrackSimpleWindowOpen() override;
    void OnFrame() override;

protected:
    VorudUruzadeEventItem& Cat() const { return *m_SpecialEvent.As<VorudUruzadeEventItem>(); }
    Ref<VorudUruzadeEventPart> Roofs() const { return Board().As<VorudUruzadeEventPart>(); }

    int TicketBalance() const override { return Cat().Points(); }
    RewardType TicketType() const override { return RewardType::VorudUruzadeFirefly; }
    bool CanPressRoll() const override { return BoardEventDialog::CanPressRoll() && Cat().IsAvailable(); }
    void Throw(int) override { Cat().Roll(); }
    std::vector<Products::Product> LastGains() const override;
    void UpdateView() override;
    Routine Walk(RollSystem::RollData roll) override;

    bool TryShowOffer() override;
    const char* OfferTrigger() const override { return "VorudUruzade"; }
    std::optional<FUEId> CoinLesson() const override;
    const char* SpendingName() const override { return "CandyRoll"; }

private:
    void ShowBoard(int index);
    void UpdateStages();
    void UpdateDice();
    void StandOnStage();
    Routine ShowWay(int from, int offset);
    Routine CoverBoard();

    std::vector<std::string> boards; // their layouts
    Ref<SceneObject> boardRoot;
    Ref<engine::Text> boardIndexText, timerResultText;
    Ref<engine::ClipPlayer> cover;
    std::string coverBoardTrigger = "cover_roofs";
    float coveredAfter = 0.6f; // seconds until the clip hides everything
    float cellColorDelay = 0.07f, afterColoredPathDelay = 0.15f, climbSeconds = 0.6f;
    int boardIndex = -1; // that is shown
};
