/*
 * Numbers the steps of tutorial sequences, names them for debugging, and reports the nodes that
 * match an event. RecalculateSteps gives each node a range from MinStep to MaxStep, and the
 * GetStep methods count inside it, so the ranges must be recalculated when nodes or their counts
 * change. Reporting doesn't use these numbers: it sends a node's tutorialId.
 */
#include "analytics/tutorials/tutorial_steps_sequence.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "story/quests/quest.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_stage.h"

void QuestTutorialStepsNode::Describe(ClassInfo<QuestTutorialStepsNode>& c) {
    c.Base<TutorialStepsNode>();
    FIELDS(c, questId, stagesCount, autoStartQuest);
}
void Match3LevelTutorialStepsNode::Describe(ClassInfo<Match3LevelTutorialStepsNode>& c) {
    c.Base<TutorialStepsNode>();
    FIELDS(c, levelId);
}
void Match3FUETutorialStepsNode::Describe(ClassInfo<Match3FUETutorialStepsNode>& c) {
    c.Base<Match3LevelTutorialStepsNode>();
    FIELDS(c, match3FueKey, fueSteps);
}
void CustomTutorialStepNode::Describe(ClassInfo<CustomTutorialStepNode>& c) {
    c.Base<TutorialStepsNode>();
    FIELDS(c, key, stepsCount);
}

// ---- Numbers

static int NoStep(const std::string& why) {
    Log::Error(why);
    return -1;
}

int QuestTutorialStepsNode::GetStepForJournal() const {
    // The journal, where it has a step, takes MinStep and pushes the start to MinStep + 1.
    return autoStartQuest ? NoStep("Step Journal is absent for this quest! " + questId) : MinStep;
}

int QuestTutorialStepsNode::GetStepForAction(const ScActionBase& action, int internalStep) const {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(questId);
    const auto scenario = quest ? engine::AssetStore::Get<StageNode>("settings", quest->actionsOnFinish) : nullptr;
    const engine::Class* itsClass = Classes::Of(action);
    const std::string name = questId + " " + (itsClass ? itsClass->Name() : "");
    // With MinStep 5, a journal step and stagesCount 3, MaxStep is 9, the start is 6 and actions
    // count from 7. After an action of 2 steps, the next has 9 for internalStep 0; internalStep 1
    // would make 10, past the range, and gives -1.
    int step = GetStepForStart() + 1;
    if (scenario)
        for (const ActionNode& stage : scenario->stages)
            for (const Shared<ScBase>& each : stage.actions) {
                const Shared<ScActionBase> one = each.As<ScActionBase>();
                // Compares addresses, so the caller must pass the very object that the scenario
                // holds. Entries that aren't an ScActionBase add no steps.
                if (one.get() != &action) {
                    step += one ? one->GetStepsCount() : 0;
                    continue;
                }
                step += internalStep;
                return step <= MaxStep ? step : NoStep("Current Step Value is bigger than Max Step Value! " + name);
            }
    return NoStep("QuestTutorialStepsNode::GetStepForAction(action,int) Action has not been found! " + name);
}

int Match3FUETutorialStepsNode::TryGetFUEStep(int index, bool isDone) const {
    // The pairs lie between level start and level finish, so MaxStep itself is refused. With
    // MinStep 10 and fueSteps 3, MaxStep is 17: index 2 done gives 10 + 1 + 4 + 1 = 16, while
    // index 3 would reach 17 and returns -1.
    const int step = MinStep + 1 + 2 * index + isDone;
    return step < MaxStep ? step : NoStep("NOT VALID STEP FOR MATCH3 TUTOR SEQUENCE!");
}

void TutorialStepsSequence::RecalculateSteps(bool isAuto) {
    int next = 1;
    for (const Shared<TutorialStepsNode>& node : nodes) {
        // Nodes of 5 and 2 steps get 1 to 5 and 6 to 7. A node without steps gets a MaxStep one
        // below its MinStep and uses up no number.
        node->MinStep = next;
        next += node->GetStepsCount(isAuto);
        node->MaxStep = next - 1;
    }
}

// ---- What they are called

std::vector<std::string> QuestTutorialStepsNode::GetDebugStrings() const {
    std::vector<std::string> names{"Start Quest " + questId};
    if (!autoStartQuest) names.insert(names.begin(), "Open Journal " + questId);
    return names;
}

std::vector<std::string> Match3LevelTutorialStepsNode::GetDebugStrings() const {
    return {engine::Format("Level Start {0}", levelId), engine::Format("Level Finish {0}", levelId)};
}

std::vector<std::string> Match3FUETutorialStepsNode::GetDebugStrings() const {
    std::vector<std::string> names = Match3LevelTutorialStepsNode::GetDebugStrings();
    const std::string finish = names.back();
    // The base's finish goes back last, so the names follow the numbers: fueSteps 2 gives 2 * 2 +
    // 2 = 6 names.
    names.pop_back();
    for (int stage = 1; stage <= fueSteps; ++stage)
        for (const char* how : {"Start", "Finish"})
            names.push_back(engine::Format("Level FUE {0} Stage {1} {2}", match3FueKey, stage, how));
    names.push_back(finish);
    return names;
}

std::vector<std::string> CustomTutorialStepNode::GetDebugStrings() const {
    std::vector<std::string> names;
    for (int stage = 1; stage <= stepsCount; ++stage)
        names.push_back(engine::Format("Custom {0} Stage {1}", key, stage));
    return names;
}

// ---- Reporting

// Once for each sequence that has it.
template <class T, class F> static void ReportNodes(F fits) {
    const auto settings = ResourceManager::GetAnalyticsSettings();
    if (!settings) return;
    // GetNode stops at the first match, so if that one has sendAnalytics off, later matches in the
    // same sequence aren't tried. A node matching in two sequences is reported twice.
    for (const auto& sequence :
         {settings->GetQuestsSequence(), settings->GetMatch3Sequence(), settings->GetDevToDevSequence()})
        if (const Shared<T> node = sequence ? sequence->template GetNode<T>(fits) : nullptr;
            node && node->sendAnalytics)
            AnalyticsController::Call(&IGeneralAnalyticsHandler::Tutorial,
                                      AnalyticsUtils::GetDTOTutorial(node->tutorialId));
}

void TutorialSteps::OnQuestStarted(const std::string& questId) const {
    ReportNodes<QuestTutorialStepsNode>([&](const QuestTutorialStepsNode& node) { return node.questId == questId; });
}

// Sends the same report as the quest's start, as the step number isn't used. The action must have
// a parentQuest.
void TutorialSteps::OnQuestActionStep(const ScActionBase& action, int) const { OnQuestStarted(action.parentQuest->id); }

void TutorialSteps::OnCustomEvent(const std::string& key, int) const {
    ReportNodes<CustomTutorialStepNode>([&](const CustomTutorialStepNode& node) { return node.key == key; });
}

void AddTutorialStepsClasses() {
    Classes::Add<TutorialStepsSequence>("TutorialStepsSequence");
    Classes::Add<QuestTutorialStepsNode>("QuestTutorialStepsNode");
    Classes::Add<Match3LevelTutorialStepsNode>("Match3LevelTutorialStepsNode");
    Classes::Add<Match3FUETutorialStepsNode>("Match3FUETutorialStepsNode");
    Classes::Add<CustomTutorialStepNode>("CustomTutorialStepNode");
}
