#pragma once
#include "match3/board/side.h"
#include "prelude.h"
#include "story/conditions/condition_node.h"

// The tutorials that are played step by step inside a level, be it a room or the stall. They all stand in
// content/fue_settings/FUESettings.json, and are started through the match-3 session, which is always there.
class FUEBaseAction;
class Match3FUEDialog;

// The steps of one tutorial.
class FUEMechanic : public engine::Asset {
public:
    static void Describe(ClassInfo<FUEMechanic>& c);
    bool playAlways = false; // also when it was seen
    std::vector<Shared<FUEBaseAction>> actions;
};

class FUEItem : public Node {
public:
    static void Describe(ClassInfo<FUEItem>& c);
    Ref<FUEMechanic> GetFirstMechanic() const { return mechanic.empty() ? nullptr : mechanic.front().get(); }
    bool IsConditionMet() const;
    // Without a condition it only comes when somebody asks for its key.
    virtual bool ComesByItself() const { return !condition.empty(); }

    std::string key;          // under which the save knows it
    std::string compositeKey; // that of the one to follow
    std::vector<Shared<FUEMechanic>> mechanic;
    std::vector<Shared<ConditionNode>> condition; // all of them have to hold
};

class FUESettings : public engine::Asset {
public:
    static void Describe(ClassInfo<FUESettings>& c);
    // The first that comes by itself, wasn't seen, and has something to show right now.
    Ref<FUEItem> GetFUE() const;
    // Seen or not.
    Ref<FUEItem> GetFUE(const std::string& key) const;

    bool disableFUE = false;
    std::vector<Shared<FUEItem>> settings;
};

namespace Match3Engine {

class Slot;

// Plays one tutorial, and is gone afterwards. Whatever a step has locked comes back when the step ends, loses its
// target or fails, and when the level or the scene is left. A tutorial that had nothing to show doesn't count as seen.
class FUEController : public Component {
public:
    static constexpr float DelayBeforeSkipableActions = 0.25f;

    static inline Ref<FUEController> fueInProgress;
    static inline Event<bool> OnEnableTimeRestriction; // it stops the clocks of a room (false), and lets them go on
    static inline Event<int> OnSwitchStep;
    static inline Event<> OnFUEEnd; // not when it was stopped

    static bool IsFueActive() { return bool(fueInProgress); }
    static Ref<FUEBaseAction> RunningStep() { return fueInProgress ? fueInProgress->action : nullptr; }
    static void EnableTimeRestriction(bool run) { OnEnableTimeRestriction.Raise(run); }
    // What the running step asks of the board: whether a finger gets at a slot, and where the next rainbow lands.
    static bool MayTouch(const Slot& slot);
    static std::optional<Point> RainbowCell();

    // False when it was seen, or another one runs.
    virtual bool StartTutor(const std::string& key, const Ref<FUEMechanic>& mechanic);
    // It isn't seen then, and may come again.
    void StopTutor();

    std::string currentFUE;
    Ref<Match3FUEDialog> popup;
    Ref<FUEBaseAction> action;

    void OnFrame() override;
    void OnDisabled() override;

private:
    Routine Play(Ref<FUEMechanic> mechanic);
    Routine PlayStep(bool isFirst);
    void SaveTutor();
    void End();

    RoutineHandle course;
};

} // namespace Match3Engine
