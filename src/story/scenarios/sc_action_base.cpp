#include "story/scenarios/sc_action_base.h"

void ScActionBase::Describe(ClassInfo<ScActionBase>& c) {
    c.Base<ScBase>();
    FIELDS(c, doNotWaitForFinish);
}

Shared<ScActionBase> ScActionBase::GetAction(const Shared<Quest>& parent) {
    parentQuest = parent;
    return shared_from_this();
}

void ScActionBase::Create(const Shared<Quest>& parent) {
    doNotWaitForFinish = false;
    parentQuest = parent;
}

void ScActionBase::Start() {
    state = doNotWaitForFinish ? State::RunningDetached : State::Running;
    startTime = Clock::Now();
    run = MakeShared<Watched>();
}

void ScActionBase::End(State next) {
    state = next;
    run = nullptr;
}

// Both count as complete before they act: what they set off may skip the very stage that they stand in.
void InstantAction::Start() {
    ScActionBase::Start();
    Finish();
    Apply();
}

void InstantAction::ForceFinish() {
    ScActionBase::ForceFinish();
    Apply();
}
