#pragma once
#include "story/scenarios/sc_base.h"

struct Quest;

// Which kind of stage an action belongs to; of two bubbles, that of the higher one is shown.
enum class ActionPriorityWeight { Default, SpecialIdle, Quest };

// One thing that happens in a scenario. It begins in Start, ends itself by Finish, and never waits for something that
// can't come. ForceFinish brings about at once whatever it would have left behind, started or not.
//
// The object belongs to its scenario's asset and may run many times: a run never writes into what content has set.
class ScActionBase : public ScBase, public std::enable_shared_from_this<ScActionBase> {
public:
    enum class State { Waiting, Running, RunningDetached, Completed };
    static void Describe(ClassInfo<ScActionBase>& c);

    bool doNotWaitForFinish = false; // the next action starts with it
    Shared<Quest> parentQuest;       // none in what characters do of their own will
    ActionPriorityWeight actionWeight = ActionPriorityWeight::Default;

    // What stands in the stage for it: itself, or another one made for this run.
    virtual Shared<ScActionBase> GetAction(const Shared<Quest>& parent);
    // For actions that code makes.
    void Create(const Shared<Quest>& parent);

    virtual void Start();
    virtual void Update() {}
    virtual void Finish() { End(State::Completed); }
    virtual void ForceFinish() { End(State::Completed); }
    void Reset() { End(State::Waiting); }

    State CurrentState() const { return state; }
    bool IsWaiting() const { return state == State::Waiting; }
    bool IsRunning() const { return state == State::Running; }
    bool IsRunningDetach() const { return state == State::RunningDetached; }
    bool IsRunningOrDetached() const { return IsRunning() || IsRunningDetach(); }
    bool IsCompleted() const { return state == State::Completed; }
    int GetPriorityWeight() const { return int(actionWeight); }
    // How many steps of a tutorial's analytics it stands for.
    virtual int GetStepsCount() const { return 0; }
    // A walk takes another point as its goal, and another direction to look in there. False for all else.
    virtual bool Redirect(const std::string& pointId, int direction) { return false; }

protected:
    // A callback that is heard until this run ends, however it does.
    template <class... Args, class F> Action<Args...> WhileRunning(F handler) {
        return {run.get(), std::move(handler)};
    }
    template <class... Args> Action<Args...> ThenFinish() {
        return WhileRunning<Args...>([this](Args...) { Finish(); });
    }
    // Seconds of game time since Start.
    double Elapsed() const { return Clock::Now() - startTime; }

private:
    void End(State next);

    State state = State::Waiting;
    double startTime = 0;
    Shared<Watched> run;
};

// An action that takes no time, and is done even when it is skipped.
class InstantAction : public ScActionBase {
public:
    void Start() override;
    void ForceFinish() override;

protected:
    virtual void Apply() = 0;
};

// One that takes no time and leaves nothing behind: skipped, it doesn't happen.
class PassingAction : public InstantAction {
public:
    void ForceFinish() override { ScActionBase::ForceFinish(); }
};
