#pragma once
#include "economy/windows/raised_counters.h"
#include "engine/animation/tween.h"
#include "engine/ui/upright.h"
#include "ui/windows/base_dialog.h"

class BaseReward;
class SpecialEventItem;
class TournamentPart;
class UiBoosterRewardPrefabGetter;

// What a reward window is opened with, as a Shared and as its only parameter.
struct RewardDialogData {
    RewardDialogData() = default;
    explicit RewardDialogData(std::vector<Products::Product> products) : products(std::move(products)) {}
    virtual ~RewardDialogData() = default;

    std::vector<Products::Product> products;
    bool useFlightAnimation = true;
    bool useProduct = false; // they are granted only when the window has closed
    Action<> OnLastProductEndFlyght;
    Action<> OnRewardProcessDone; // once, when the window has closed and all has landed
    double givenAt = Clock::RealNow();
};

struct TournamentRewardDialogData : RewardDialogData {
    TournamentRewardDialogData() = default;
    explicit TournamentRewardDialogData(Ref<TournamentPart> part) : tournamentPart(std::move(part)) {}
    Ref<TournamentPart> tournamentPart;
};

struct SpecialEventRewardDialogData : RewardDialogData {
    explicit SpecialEventRewardDialogData(Ref<SpecialEventItem> event) : eventItem(std::move(event)) {}
    Ref<SpecialEventItem> eventItem;
};

// Products drop onto the keeper's desk, and fly to their counters when the player collects them; by themselves only
// once nobody can be looking any more. This is only show, and may be cut short at any moment: economy/gifts.h gives,
// and opens it. Every request gets its turn in the queue. The back key does nothing.
class RewardDialog : public BaseDialog, public engine::IHearsTurns {
public:
    static void Describe(ClassInfo<RewardDialog>& c);
    void OpenInQueue(PopupCallback onClose = {}, Params param = {}) override;
    virtual void ProcessReward(); // collects
    void MakeRoom();              // nothing is seen of it while things fly, so whatever lies below is touched again
    const RewardDialogData& Data() const { return *rewardDialogData; }

    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void OnTurned() override { isTurned = true; }
    void TryCloseWindowByEscapeButton() override {}
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;
    void RemovedFromActiveAction() override;

protected:
    virtual void InitDialog(const Params& param);
    virtual void SpawnProducts();
    // Once they are there; a window that keeps them in a box lets them drop later.
    virtual void Present() { DropProducts(0.3f); }
    virtual void SendElements();
    virtual void ActionSendElements() {} // they have begun to fly
    virtual void OnLeaving() { counters.Lower(); }
    virtual bool RaisesCounters() const { return true; } // those of the HUD; else the gains land elsewhere
    void DropProducts(float delay);
    void SetTime() { timeToCloseDialog = Clock::Now() + autoCloseTime; }

    Shared<RewardDialogData> rewardDialogData = MakeShared<RewardDialogData>();
    std::vector<Ref<UIBaseProduct>> uiProducts;
    RaisedCounters counters;

private:
    void DestroyPrevElements();
    void LastItemSend();
    void FitRows() const;

    Ref<UiBoosterRewardPrefabGetter> uiBoosterRewardMouldGetter; // none: the products' own views
    Ref<SceneObject> layoutContainer, layoutContainer2;          // may be the same
    float autoCloseTime = 300;
    bool closeAfterSend = true; // else it closes as they set off

    engine::Tween show; // the dropping, or the setting off
    Action<> owedDone;
    double timeToCloseDialog = 0;
    bool isSending = false;
    bool isTurned = false; // and its rows haven't heard of it
};

// For boosters that the player has made.
class UICraftedBoostersPopUp : public RewardDialog {
public:
    // Grants them, and shows them when the screen is free.
    void SetData(const std::vector<Shared<BaseReward>>& rewards);
};
