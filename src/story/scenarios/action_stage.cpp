/*
 * Runs the actions of one stage. ReadActions sorts a content node into actions and conditions,
 * Start readies the actions, and Update moves them on each frame, taking out those that have
 * completed until the empty queue ends the stage. The action objects can be shared with the
 * content and with other stages, so they are reset around a run. Steps go through Perform, so that
 * a failing action can't hold up the stage.
 */
#include "story/scenarios/action_stage.h"

#include "core/game/game_controller.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "story/scenarios/action_manager.h"

void StageNode::Describe(ClassInfo<StageNode>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, stages);
}

// The copy keeps the action while it runs, whatever it does to its queue.
static void Perform(Shared<ScActionBase> action, void (ScActionBase::*step)()) {
    // The base class's Finish is named outright, so an override that has just failed isn't called
    // again.
    if (!engine::Guard(nullptr, [&] { (*action.*step)(); })) action->ScActionBase::Finish();
}

bool ActionStage::ReadActions(const ActionNode& stage, const Shared<Quest>& parent, const std::string& stageName,
                              ActionPriorityWeight actionWeight) {
    name = stageName;
    parentQuest = parent;
    // Name and quest are set by now, but the queue stays as it was.
    if (!stage.isActive) return false;
    for (const Shared<ScBase>& item : stage.actions) {
        if (const auto written = item.As<ScActionBase>()) {
            const Shared<ScActionBase> action = actionQueue.emplace_back(written->GetAction(parent));
            // The same scenario may be playing, and queued again behind itself.
            if (!action->IsRunningOrDetached()) action->Reset();
            action->actionWeight = actionWeight;
        } else if (const auto condition = item.As<ScConditionBase>()) {
            conditions.push_back(condition);
        }
    }
    return true;
}

bool ActionStage::Start() {
    if (actionQueue.empty()) return false;
    // Clears states left by an earlier run of the same actions. A stage that is already running
    // keeps its progress.
    if (!isRunning) Reset();
    isRunning = true;
    isFinished = false;
    if (HoldsCharacters()) PauseAllCharacters(true);
    return true;
}

void ActionStage::Update() {
    if (!isRunning) return;
    if (actionQueue.empty()) {
        Stop();
        return;
    }
    // Set by any action that is waited for; detached ones run on without holding back the rest.
    bool waits = false;
    for (size_t i = 0; i < actionQueue.size(); ++i) {
        const Shared<ScActionBase> action = actionQueue[i];
        if (action->IsRunningOrDetached()) Perform(action, &ScActionBase::Update);
        waits |= action->IsRunning();
    }
    // Take A detached, then B and C waited for. The first frame starts A and B. In the frame where
    // B completes it is taken out, and C starts in the next one, even if A still runs.
    for (size_t i = 0; i < actionQueue.size(); ++i) {
        const Shared<ScActionBase> action = actionQueue[i];
        if (action->IsCompleted()) {
            // Back to waiting, so that the shared object can be played again.
            action->Reset();
            actionQueue.erase(actionQueue.begin() + i);
            return;
        }
        if (!action->IsWaiting() || waits) continue;
        // Set again right before the start, because another stage may have put its own quest into
        // the shared action.
        if (parentQuest) action->parentQuest = parentQuest;
        Perform(action, &ScActionBase::Start);
        if (!action->doNotWaitForFinish) return;
    }
}

bool ActionStage::Stop() {
    isRunning = false;
    isFinished = true;
    // Flags and queue are changed first, so an action that stops or skips this stage from its
    // Finish finds nothing left to do.
    for (const Shared<ScActionBase>& action : std::exchange(actionQueue, {}))
        if (action->IsRunningOrDetached()) Perform(action, &ScActionBase::Finish);
    if (HoldsCharacters()) {
        ActionManager::SetSpeedupEnabled(false);
        PauseAllCharacters(false);
    }
    return true;
}

void ActionStage::ForceFinish() {
    if (owner == StageType::Quest) ActionManager::SetSpeedupEnabled(false);
    // Before a first start, a completed state can only come from another run and would make the
    // action be passed over.
    if (!isRunning) Reset();
    for (const Shared<ScActionBase>& action : std::exchange(actionQueue, {})) {
        if (parentQuest) action->parentQuest = parentQuest;
        // Checked when its turn comes, since an earlier action may have completed this one.
        if (!action->IsCompleted())
            Perform(action, action->IsRunning() ? &ScActionBase::Finish : &ScActionBase::ForceFinish);
    }
}

// If no action has that class, all of them are brought about. They stay in the queue as completed,
// and later updates take them out one at a time.
void ActionStage::ForceFinishUpTo(const std::type_info& kind) {
    for (size_t i = 0; i < actionQueue.size(); ++i) {
        const ScActionBase& action = *actionQueue[i];
        if (typeid(action) == kind) return;
        if (!action.IsCompleted()) Perform(actionQueue[i], &ScActionBase::ForceFinish);
    }
}

void ActionStage::Reset() {
    for (const Shared<ScActionBase>& action : actionQueue) action->Reset();
}

// Both stages share the action objects, so this also resets the actions of the original.
// Conditions, weights and pauseCharacters aren't carried over.
Shared<ActionStage> ActionStage::Duplicate() {
    Reset();
    const auto copy = MakeShared<ActionStage>();
    copy->actionQueue = actionQueue;
    copy->parentQuest = parentQuest;
    copy->isRunning = isRunning;
    copy->isFinished = isFinished;
    copy->name = name;
    copy->owner = owner;
    return copy;
}

void ActionStage::PauseAllCharacters(bool pause) {
    if (!GameController::HasInstance() || !Game()->Characters()) return;
    const auto characters = Game()->Characters()->GetAllCharacters();
    for (const auto& [id, character] : characters)
        if (character && character->CharacterAI()) character->CharacterAI()->Pause(pause);
}

bool ActionStage::UpdateConditions() {
    if (baseWeight <= 0) return false;
    // A base weight of 15 becomes 10 for good. A failing condition zeroes only the weight, so the
    // next call can restore it from the base. Conditions after the first failing one aren't
    // updated in that call.
    weight = baseWeight = std::min(baseWeight, 10);
    for (const Shared<ScConditionBase>& condition : conditions) {
        condition->Update();
        if (condition->GetState()) continue;
        weight = 0;
        return false;
    }
    return true;
}
