#pragma once
#include "prelude.h"
#include "tutorial/fue_id.h"

struct FUEConfig : Watched {
    explicit FUEConfig(FUEId id) : id(id) {}
    FUEId id;
    bool OpenFUEDialogInQueue = true;
    Event<Ref<FUEConfig>> OnFUEStarted, OnFUECompleted;
};

// Decides what a new player is shown. So far nothing.
class FUEController : public Watched {
public:
    // A tutorial stops the clocks of a level (false), and lets them go on.
    static inline Event<bool> OnEnableTimeRestriction;

    // Not seen yet.
    bool CanShowFUE(FUEId id) const;
    void SaveFueAsViewed(FUEId id, bool saveAll);
    Shared<FUEConfig> CreateFUEConfig(FUEId id) const { return MakeShared<FUEConfig>(id); }
    void ShowFue(const Shared<FUEConfig>& config) { config->OnFUECompleted.Raise(config); }
    void ShowOldUserHUDStarsFUE() {}

    bool ShouldShowNeedKeysFUE() const { return false; }
    bool ShouldShowCompleteQuestFUE() const { return false; }
    bool HasKeysForQuest() const { return false; }
    bool IsFUEDialogOpened() const { return false; }
};
