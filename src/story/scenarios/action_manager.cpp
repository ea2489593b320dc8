/*
 * Keeps a queue of stages and plays the one at its front. Scenarios read from assets and stages
 * made in code are appended, and Start then sets the front one going. Update drives it each frame,
 * removes it once it is finished and starts the next; when nothing is left, Stop clears up, saves
 * and tells the listeners. Actions may change the queue while they run, so the code holds its own
 * pointer to the current stage and removes it by identity, not by position.
 */
#include "story/scenarios/action_manager.h"

#include "core/audio/audio_manager.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "persistence/player/strings_block.h"
#include "persistence/repair/progress_fixator.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "story/actions/quest_actions.h"
#include "story/actions/text_actions.h"
#include "story/quests/quest_system.h"
#include "story/quests/story_analytics.h"

namespace Assets::Scripts::Cutscene {

// ---- Queueing

Ref<StageNode> ActionManager::GetStageNode(std::string_view name) {
    return name.empty() ? nullptr : engine::AssetStore::Get<StageNode>("settings", name);
}

// True means that the asset exists, not that something was queued: nodes that are switched off add
// no stage.
bool ActionManager::ReadXMLListSc(const std::string& path, const Shared<Quest>& parent) {
    const Ref<StageNode> scenario = GetStageNode(path);
    if (!scenario) {
        if (const auto settings = ResourceManager::GetGeneralSettings(); settings && settings->DebugMode)
            Log::Info("noAssetLoaded");
        return false;
    }
    for (const ActionNode& node : scenario->stages) {
        const auto stage = MakeShared<ActionStage>();
        stage->xmlName = node.stageName;
        stage->baseWeight = node.weight;
        stage->priority = node.priority;
        stage->pauseCharacters = true;
        const auto weight = parent ? ActionPriorityWeight::Quest : ActionPriorityWeight::Default;
        if (stage->ReadActions(node, parent, node.stageName, weight)) stageQueue.push_back(stage);
    }
    return true;
}

// Queues a stage with a single action, named after the quest: "q1" with "_final_finish_action"
// gives "q1_final_finish_action". Such a stage doesn't pause the characters.
void ActionManager::AddOwnStage(const Shared<Quest>& quest, const char* suffix, const Shared<ScActionBase>& action) {
    ActionStage& stage = *stageQueue.emplace_back(MakeShared<ActionStage>());
    stage.name = stage.xmlName = quest->id + suffix;
    stage.parentQuest = quest;
    action->Create(quest);
    stage.actionQueue = {action};
}

void ActionManager::AddQuestFinishFinalActions(const Shared<Quest>& quest) {
    const auto action = MakeShared<QuestCompletedAction>();
    action->questType = quest->questType;
    AddOwnStage(quest, "_final_finish_action", action);
}

void ActionManager::AddTrackQuestGetActions(const Shared<Quest>& quest, const DTOQuest& data) {
    const auto action = MakeShared<TrackQuestGetAction>();
    // The record is copied now, so what is sent later still shows the balances from the time of
    // queueing.
    action->data = MakeShared<DTOQuest>(data);
    AddOwnStage(quest, "_track_start_action", action);
}

// ---- Playing

bool ActionManager::EndsDay() const {
    const Shared<Quest> quest = stageQueue.empty() ? nullptr : stageQueue.front()->parentQuest;
    return quest && quest->isLastQuestDay;
}

bool ActionManager::Start() {
    // A stage without actions can't start and would block the queue, so it is dropped. One that is
    // running and has just run out of actions stays, since its own Update has yet to end it.
    const auto isHollow = [](const ActionStage& stage) { return !stage.isRunning && stage.actionQueue.empty(); };
    while (!stageQueue.empty() && isHollow(*stageQueue.front())) stageQueue.erase(stageQueue.begin());
    if (stageQueue.empty()) return false;
    isRunning = true;
    const Shared<ActionStage> head = stageQueue.front();
    // Remembered until Stop, because a stage that is skipped or dropped doesn't release the
    // characters itself.
    mayHoldCharacters |= head->pauseCharacters;
    // If the front stage is already running this keeps its progress, so Start may be called after
    // appending to a queue that plays.
    head->Start();
    return true;
}

void ActionManager::StartCutscene(const Shared<ActionStage>& stage, bool clearQueue) {
    if (clearQueue) DropStages();
    stageQueue.push_back(stage);
    Start();
}

// NAME, NAME_2, NAME_3 and so on take turns, one each time that NAME is played. The save learns of it when that is over.
static std::string InTurn(const std::string& name) {
    const auto telling = [&name](int number) { return number == 1 ? name : name + "_" + std::to_string(number); };
    // Counting ends at the first gap: with NAME_2 and NAME_4 but no NAME_3, the count is 2.
    int count = 1;
    while (ActionManager::GetStageNode(telling(count + 1))) ++count;
    if (count == 1) return name;
    StringsBlock& remembered = *Save()->SavesData()->sb;
    const int told = remembered.GetValueByKey(name);
    remembered.SetKeyValuePair(name, told + 1);
    // With three tellings, a count of 0 gives NAME, 1 gives NAME_2, 2 gives NAME_3, and 3 % 3 + 1
    // = 1 gives NAME again.
    return telling(told % count + 1);
}

void ActionManager::TryPlayCutscene(const std::string& questID, Action<Shared<Quest>> onComplete) {
    if (questID.empty()) return;
    // This quest carries little but the id and the callback. The final stage goes behind the
    // scenario's own stages, so completion is reported after them.
    const auto quest = MakeShared<Quest>();
    quest->id = questID;
    if (!ReadXMLListSc(InTurn(questID), quest)) {
        Log::Error("TryPlayCutscene not found quest " + questID);
        return onComplete(quest);
    }
    quest->OnCompleted.Add(std::move(onComplete));
    AddQuestFinishFinalActions(quest);
    Start();
}

void ActionManager::Update() {
    if (!isRunning || isPaused) return;
    // A front stage that is neither running nor finished is new and is started here. A finished
    // one is let through, to be removed below.
    if (stageQueue.empty() || (!stageQueue.front()->isRunning && !stageQueue.front()->isFinished && !Start())) {
        Stop(false);
        return;
    }
    const Shared<ActionStage> head = stageQueue.front();
    head->Update();
    // The stage's actions may have removed it or cleared the queue. Then nothing is erased and
    // nothing is started here. After the last stage Start finds nothing, and the next Update
    // stops.
    if (head->isFinished && std::erase(stageQueue, head)) Start();
}

// Their actions stop listening.
void ActionManager::DropStages() {
    // The queue is emptied before the actions are reset, and none of them is finished.
    for (const Shared<ActionStage>& stage : std::exchange(stageQueue, {})) stage->Reset();
}

bool ActionManager::Stop(bool withoutSave) {
    // Lowered before saving, since nothing is saved while a scenario plays. The event comes last,
    // so that a listener can queue a new scenario without having it dropped here.
    isRunning = false;
    DropStages();
    if (std::exchange(mayHoldCharacters, false)) {
        SetSpeedupEnabled(false);
        ActionStage::PauseAllCharacters(false);
    }
    if (!withoutSave) QuestSystem::SaveProgress();
    OnQuestFinish.Raise();
    return true;
}

void ActionManager::SetSpeedupEnabled(bool isEnabled) {
    Clock::SetScale(isEnabled ? 2 : 1);
    if (AudioManager::HasInstance()) AudioManager::Instance()->SetPitch(Clock::Scale());
}

// ---- Skipping

// What it sets off may change the queue.
static void PassFirst(std::vector<Shared<ActionStage>>& queue) {
    const Shared<ActionStage> head = queue.front();
    head->ForceFinish();
    std::erase(queue, head);
}

void ActionManager::NextStage() {
    if (!stageQueue.empty()) PassFirst(stageQueue);
    if (!Start()) Stop(false);
}

// Stages added by what is skipped are passed too. This neither stops nor saves; while playing and
// not paused, the next Update finds the queue empty and does both.
void ActionManager::PassAllStagesImmediately() {
    while (!stageQueue.empty()) PassFirst(stageQueue);
}

void ActionManager::FinishActionYetNotFoundType(const std::type_info& kind) {
    if (stageQueue.empty()) return;
    // This pointer keeps the stage alive should one of its actions drop it from the queue.
    const Shared<ActionStage> head = stageQueue.front();
    head->ForceFinishUpTo(kind);
}

void ActionManager::SkipDialogActions() { FinishActionYetNotFoundType(typeid(HideTextAction)); }

void ActionManager::ApplyFixes() {
    // Restores the earlier flag on leaving, also by an exception, so a scenario that was already
    // playing still counts as playing. The members are set in order: the exchange yields the old
    // value and raises the flag.
    const struct Running {
        bool &flag, before;
        ~Running() { flag = before; }
    } running{isRunning, std::exchange(isRunning, true)};
    ProgressFixator().ApplyFixes();
}

} // namespace Assets::Scripts::Cutscene
