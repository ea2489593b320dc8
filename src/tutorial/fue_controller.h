#pragma once
#include "core/game/game_unit.h"
#include "economy/booster_type.h"
#include "prelude.h"
#include "tutorial/fue_id.h"

#include <set>

class BaseDialog;
class FueSettings;
class SpecialEventItem;

// The wish to show one tutorial, and what its asker hears of it.
struct FUEConfig : Watched {
    explicit FUEConfig(FUEId id) : id(id) {}
    virtual bool CanShow() const { return true; } // when its turn comes

    FUEId id;
    bool QueueFUE = false;             // it waits for another tutorial, and for all windows
    bool OpenFUEDialogInQueue = false; // only for the windows
    Event<Ref<FUEConfig>> OnFUEStarted, OnFUESeen, OnFUECompleted;
    Event<> OnFUEWindowClosed;
};

// It lapses with its event.
struct EventFUEConfig : FUEConfig {
    using FUEConfig::FUEConfig;
    bool CanShow() const override;
    Ref<SpecialEventItem> eventItem;
};

// The way to the tutorials of the garden and its windows. Features ask for theirs by id; those of the schedule come by
// themselves, in a calm moment. There is one at a time, and it counts as seen once it has shown what it is about. One
// that ended earlier, whatever the reason, comes again, but not before the next start.
class FUEController : public BaseGameUnit, public IUpdateableUnit {
public:
    FUEController();

    // ---- What the player has seen
    bool CanShowFUE(FUEId id) const; // not when it has begun since the start either
    bool IsFUEShowed(FUEId id) const { return !CanShowFUE(id); }
    void SaveFueAsViewed(FUEId id, bool saveAll);
    void PutOff(FUEId id); // until after the next start
    void PutOff(const std::string& fueName);
    bool IsFUEShowed(const std::string& fueName) const;
    void AddShowedFUE(const std::string& fueName);
    void ClearShowedFUE(const std::string& fueName);
    // Whoever takes a booster along or lights one unasked needs no lesson about it.
    void OnBoosterTakenAlong(BoosterType type);
    void OnBoosterUsed(BoosterType type);
    // The lesson on builds that take time promises to hurry one for nothing, however late the player says yes.
    bool IsHurryFree() const { return begunByName.contains("TimedBuild"); }
    void OnHurried();

    // ---- Showing, seen or not. Unless it is queued, a tutorial is dropped while another one runs.
    Shared<FUEConfig> CreateFUEConfig(FUEId id) const { return MakeShared<FUEConfig>(id); }
    Shared<EventFUEConfig> CreateEventFUEConfig(FUEId id, const Ref<SpecialEventItem>& eventItem) const;
    void ShowFue(FUEId id) { ShowFue(CreateFUEConfig(id)); }
    void ShowFue(const Shared<FUEConfig>& config);
    void ShowOldUserHUDStarsFUE();
    bool IsFUEDialogOpened() const;
    bool IsFUEDialogBusy() const; // or a tutorial inside a level runs
    Ref<FueSettings> Settings() const;

    // So many taps elsewhere end one. The first days' story can't do without what its tutorials ask for.
    int Patience() const;

    // ---- Where the pointers of the first day show
    bool IsFirstGameDay() const;
    int GetMinKeysAmountForCurrentDayQuests() const;
    bool HasKeysForQuest() const;
    bool ShouldShowNeedKeysFUE() const { return IsFirstGameDay() && !HasKeysForQuest(); }
    bool ShouldShowCompleteQuestFUE() const { return IsFirstGameDay() && HasKeysForQuest(); }

    // ---- From the tutorials' window
    void FueStarted(const FUEConfig& config);
    void FueSeen(const Shared<FUEConfig>& config);
    void FueSeen(const std::string& fueName);
    void FueCompleted();

    void Update() override;
    void OnGameReset() override;

private:
    void ResolveOldSave();
    void NoteKnown();
    void ShowScheduled(const std::string& windowId);

    std::vector<Shared<FUEConfig>> QueuedFUEConfigs;
    std::set<FUEId> begun; // but not seen yet
    std::set<std::string> begunByName;
    Ref<BaseDialog> calmOver; // the topmost window, while nothing has happened there
    double calmSince = 0;     // or since it was last looked at
    double restsSince = 0;
    Ref<BaseDialog> taughtIn; // has had a tutorial since it opened
};
