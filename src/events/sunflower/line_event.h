#pragma once
#include "economy/products/products_pack.h"
#include "events/special_events/parts/window_parts.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "ui/windows/base_dialog.h"

// Each won room leads one level further along a line, and some levels bring a present, at once. The highest of them is
// the end. Any such event is content alone.
class LineEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<LineEventItem>& c);
    std::string popupStartName, popupInfoName;                   // windows; the first is for the player's first look
    std::vector<Shared<Products::ProductsPackWithLevel>> reward; // in rising order

    // ---- Where the player is
    int CurrentLevel = 0;  // may pass the end
    int PrewiousLevel = 0; // before the last room
    bool CanShowProgressDialog = false;
    int MaxLevel() const { return reward.empty() ? 0 : reward.back()->level; }
    int ClampedCurrentLevel() const { return std::clamp(CurrentLevel, 0, MaxLevel()); }
    int ClampedPrewiousLevel() const { return std::clamp(PrewiousLevel, 0, MaxLevel()); }
    bool IsMaxLevel() const { return CurrentLevel >= MaxLevel(); }
    bool IsMaxPrewiousLevel() const { return PrewiousLevel == MaxLevel(); }
    void IncreaseProgress(); // a room was won; a hard one counts twice

    // ---- The presents
    Ref<Products::ProductsPackWithLevel> GetRewardsWithLevel(int level) const; // or none
    Ref<Products::ProductsPackWithLevel> GetCurrentLevelRewardPack() const { return GetRewardsWithLevel(CurrentLevel); }
    bool IsRewardLevel() const { return bool(GetCurrentLevelRewardPack()); }
    std::vector<int> GetAllStageValues() const;  // their levels
    int GetCurrentStageIndex() const;            // which comes next; the last, at the end
    std::pair<int, int> GetCurrentStage() const; // from one present to the next

    void ShowNotJoinedPopup(PopupCallback onClose, bool openedFromDialogIcon);
    void ShowInfoPopup();

    void Keep(EventRecord& record) override;
    void UpdatedPrepared() override;
    void EndEvent() override;
    void ResetEvent() override;
    void TryShowPopup() override;

protected:
    // Until its last scene was seen, if it has one.
    bool StillCounts() const override {
        return !parts.empty() && !(Started() && HasPart<EndCutscenePart>() && IsPartsCompleted());
    }
    // Who got to the end in time sees its scene, however late.
    bool OwesPlayer() const override { return !reward.empty() && IsMaxLevel() && !IsPartsCompleted(); }
};

// Lets won rooms count for it.
class LineEventHOTaskLogic : public EventPartHOTaskLogic {
public:
    Ref<LineEventItem> LineEvent;
    void OnInit() override { LineEvent = EventItem.As<LineEventItem>(); }
    void OnLogicSet(const IHiddenObjectSceneContextReadyData&, const InitializationData&) override {
        LineEvent->PrewiousLevel = LineEvent->CurrentLevel;
    }
    void OnWon(const Harvest& won) override {
        for (int i = 0; i < won.parts && !LineEvent->IsMaxLevel(); ++i) LineEvent->IncreaseProgress();
    }
};

// Plays when the end of the line is reached. Who has come part of the way is told goodbye when the time is over.
class LineEventEndCutscenePart : public EndCutscenePart {
public:
    static void Describe(ClassInfo<LineEventEndCutscenePart>& c);
    std::string questIdBeforeEnd; // that goodbye; empty: there is none
    void GameEventInvoke() override;

private:
    void SayGoodbye();
    bool isSayingGoodbye = false;
};

// Tells analytics that the event began.
class RadiduLineEventAnalyticsPart : public EventPart {
public:
    void StartEvent() override;
};
