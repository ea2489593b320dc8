#pragma once
#include "core/singletons/mono_singleton.h"
#include "story/quests/quest.h"
#include "story/scenarios/action_stage.h"

struct DTOQuest;

namespace Assets::Scripts::Cutscene {

// Plays scenarios, one stage after the other. Nothing is saved meanwhile; when the last stage is over it saves all at
// once, so a game that ends in the middle of a scene starts again before it.
class ActionManager : public MonoSingleton<ActionManager> {
public:
    bool isRunning = false; // a scenario plays
    bool isCutSceneOpen = false;
    static bool IsPlaying() { return HasInstance() && Instance()->isRunning; }
    std::vector<Shared<ActionStage>> stageQueue; // the first one plays
    bool EndsDay() const;                        // it belongs to a day's last quest
    Event<> OnQuestFinish;                       // each time it stops

    // ---- Queueing
    static Ref<StageNode> GetStageNode(std::string_view name);
    // Appends the scenario's stages; false when there is none of that name.
    bool ReadXMLListSc(const std::string& path, const Shared<Quest>& parent);
    // The stage that gives the quest's reward and reports it complete.
    void AddQuestFinishFinalActions(const Shared<Quest>& quest);
    void AddTrackQuestGetActions(const Shared<Quest>& quest, const DTOQuest& data);

    // ---- Playing
    bool Start(); // false with nothing to play
    void StartCutscene(const Shared<ActionStage>& stage, bool clearQueue);
    // Plays the scenario of that name and calls back at its end; at once, with an error line, when there is none.
    void TryPlayCutscene(const std::string& questID, Action<Shared<Quest>> onComplete = {});
    void Update();
    void Pause(bool value) { isPaused = value; }
    // What is still queued never happens.
    bool Stop(bool withoutSave);
    static void SetSpeedupEnabled(bool isEnabled);

    // ---- Skipping; what is skipped has happened
    void NextStage();
    void PassAllStagesImmediately();
    void FinishActionYetNotFoundType(const std::type_info& kind);
    void SkipDialogActions(); // up to where the text is hidden

    // ---- Looking ahead; none when there is none
    template <class T> static Shared<T> GetActionNode(std::string_view scenario) {
        if (const Ref<StageNode> asset = GetStageNode(scenario))
            for (const ActionNode& stage : asset->stages)
                for (const Shared<ScBase>& item : stage.actions)
                    if (const Shared<T> found = item.As<T>()) return found;
        return nullptr;
    }
    template <class T> Shared<T> GetAction() const {
        for (const Shared<ActionStage>& stage : stageQueue)
            for (const Shared<ScActionBase>& action : stage->actionQueue)
                if (const ScActionBase& one = *action; typeid(one) == typeid(T)) return action.As<T>();
        return nullptr;
    }

    // Brings the progress of older saves up to today's content; counts as a scenario meanwhile.
    void ApplyFixes();

    void Init() override { Object().KeepAcrossScenes(); }
    void OnFrame() override { Update(); }

private:
    void AddOwnStage(const Shared<Quest>& quest, const char* suffix, const Shared<ScActionBase>& action);
    void DropStages();

    bool isPaused = false;
    bool mayHoldCharacters = false; // a stage that paused them may have been dropped
};

} // namespace Assets::Scripts::Cutscene

using Assets::Scripts::Cutscene::ActionManager;
