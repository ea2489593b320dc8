#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

class EndLevelDialog;

// One step of a show, made for one run. It may be skipped before, while or after it plays; what that does is up to its
// kind.
class AnimationProcess : public Watched {
public:
    virtual void Start();
    virtual void Complete();
    virtual void Skip();
    bool Started() const { return started; }
    virtual bool Completed() const { return completed; }
    bool IsSkip() const { return isSkip; }
    Event<> OnStarted, OnCompleted, OnSkip;

    // The result window that runs it, for steps that care.
    virtual void SetEndLevelDialog(const Ref<EndLevelDialog>& dialog) {}

protected:
    Action<> Done() { return {this, &AnimationProcess::Complete}; }

private:
    bool started = false, completed = false, isSkip = false;
};

// Steps that play at the same time.
class AnimationProcessComposite : public AnimationProcess {
public:
    void AddCompositeAnimation(Shared<AnimationProcess> anim);
    void Start() override;
    void Complete() override;
    void Skip() override;
    bool Completed() const override;
    void SetEndLevelDialog(const Ref<EndLevelDialog>& dialog) override;

private:
    std::vector<Shared<AnimationProcess>> compositeAnimations;
};

// Says whether a step applies to the level that has just ended, and makes it. The kinds: end_level_steps.h.
class AnimationSetting {
public:
    static void Describe(ClassInfo<AnimationSetting>& c) {}
    virtual ~AnimationSetting() = default;
    virtual bool Available() const { return true; }
    virtual Shared<AnimationProcess> GetAnimationProcess() const { return MakeShared<AnimationProcess>(); }
};

class AnimationSettingComposite : public AnimationSetting {
public:
    static void Describe(ClassInfo<AnimationSettingComposite>& c);
    Shared<AnimationProcess> GetAnimationProcess() const override;
    std::vector<Shared<AnimationSetting>> animationSettings;
};

// The steps of one show, in their order.
class AnimationQueuedSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AnimationQueuedSettings>& c);
    std::vector<Shared<AnimationProcess>> GetAvailableProcesses() const;
    std::vector<Shared<AnimationSetting>> animationSettings;
};

// Plays a show step by step, as the result window of a level does when it opens and before it closes: set up, bind,
// start. A step that fails is logged and passed over.
class AnimationsProcessor : public Component {
public:
    void SetupAnimations(const AnimationQueuedSettings& settings) {
        AnimationsToProcess = settings.GetAvailableProcesses();
    }
    void SetEndLevelDialog(const Ref<EndLevelDialog>& dialog); // for all its steps
    void StartAnimations() { StartRoutine(ProcessAnimations(AnimationsToProcess)); }
    void Skip(); // every step that isn't complete

    std::vector<Shared<AnimationProcess>> AnimationsToProcess;
    // Each is raised once and forgotten; the first never inside StartAnimations.
    Event<> OnAnimationsCompleted, OnAnimationsSkiped;

private:
    Routine ProcessAnimations(std::vector<Shared<AnimationProcess>> steps);
};
