/*
 * Turns settings into steps and plays them in order. StepsOf makes a step for each setting that
 * applies; the processor's routine then starts one step at a time and waits until it is complete,
 * while a composite starts its steps together and is complete when they all are. A step ends when
 * its Complete is called, so one that never gets there holds up the show.
 */
#include "economy/end_level/animations_processor.h"

// True for an empty list, so an empty composite counts as complete and an empty show still ends.
static bool AreAllCompleted(const std::vector<Shared<AnimationProcess>>& steps) {
    return std::ranges::all_of(steps, [](const Shared<AnimationProcess>& step) { return step->Completed(); });
}

static std::vector<Shared<AnimationProcess>> StepsOf(const std::vector<Shared<AnimationSetting>>& settings) {
    std::vector<Shared<AnimationProcess>> steps;
    for (const Shared<AnimationSetting>& setting : settings)
        if (setting->Available()) steps.push_back(setting->GetAnimationProcess());
    return steps;
}

// A step whose Start fails is completed here, as the show would otherwise wait for it. One that a
// skip has already completed isn't started.
static void StartOrPassOver(AnimationProcess& step) {
    if (!step.Completed() && !engine::Guard(&step, [&] { step.Start(); })) step.Complete();
}

void AnimationProcess::Start() {
    OnStarted.Raise();
    started = true;
}

// The flag is set first, so that a listener who asks Completed gets true.
void AnimationProcess::Complete() {
    completed = true;
    OnCompleted.Raise();
}

// Doesn't complete the step: a kind that is to end on a skip must see to that itself.
void AnimationProcess::Skip() {
    OnSkip.Raise();
    isSkip = true;
}

// ---- Together

void AnimationProcessComposite::AddCompositeAnimation(Shared<AnimationProcess> anim) {
    if (std::ranges::find(compositeAnimations, anim) == compositeAnimations.end())
        compositeAnimations.push_back(std::move(anim));
}

void AnimationProcessComposite::Start() {
    for (const Shared<AnimationProcess>& step : compositeAnimations) StartOrPassOver(*step);
}

void AnimationProcessComposite::Skip() {
    for (const Shared<AnimationProcess>& step : compositeAnimations) step->Skip();
}

void AnimationProcessComposite::SetEndLevelDialog(const Ref<EndLevelDialog>& dialog) {
    for (const Shared<AnimationProcess>& step : compositeAnimations) step->SetEndLevelDialog(dialog);
}

bool AnimationProcessComposite::Completed() const { return AreAllCompleted(compositeAnimations); }

// Can't force an end: while one step still plays, this does nothing.
void AnimationProcessComposite::Complete() {
    if (Completed()) OnCompleted.Raise();
}

// ---- Settings

void AnimationSettingComposite::Describe(ClassInfo<AnimationSettingComposite>& c) {
    c.Base<AnimationSetting>();
    FIELDS(c, animationSettings);
}

Shared<AnimationProcess> AnimationSettingComposite::GetAnimationProcess() const {
    const auto together = MakeShared<AnimationProcessComposite>();
    for (const Shared<AnimationProcess>& step : StepsOf(animationSettings)) together->AddCompositeAnimation(step);
    return together;
}

void AnimationQueuedSettings::Describe(ClassInfo<AnimationQueuedSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, animationSettings);
}

std::vector<Shared<AnimationProcess>> AnimationQueuedSettings::GetAvailableProcesses() const {
    return StepsOf(animationSettings);
}

// ---- The show

void AnimationsProcessor::SetEndLevelDialog(const Ref<EndLevelDialog>& dialog) {
    for (const Shared<AnimationProcess>& step : AnimationsToProcess) step->SetEndLevelDialog(dialog);
}

// Takes the list by value, so that a change to AnimationsToProcess during a wait doesn't disturb
// the loop.
Routine AnimationsProcessor::ProcessAnimations(std::vector<Shared<AnimationProcess>> steps) {
    for (const Shared<AnimationProcess>& step : steps) {
        if (step->Completed()) continue;
        StartOrPassOver(*step);
        co_await Until([&] { return step->Completed(); });
    }
    // More may have been added to the show meanwhile.
    co_await Until([this] { return AreAllCompleted(AnimationsToProcess); });
    OnAnimationsCompleted.RaiseOnce();
}

// Goes through a copy, since a step's Skip may run code that changes the list. The routine isn't
// stopped: it runs on until the steps are complete.
void AnimationsProcessor::Skip() {
    for (const Shared<AnimationProcess>& step : std::vector(AnimationsToProcess))
        if (!step->Completed()) engine::Guard(step.get(), [&] { step->Skip(); });
    OnAnimationsSkiped.RaiseOnce();
}
