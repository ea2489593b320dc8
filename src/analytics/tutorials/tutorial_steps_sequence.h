#pragma once
#include "story/conditions/condition_node.h"

class ScActionBase;

// A part of the way that new players take, so long. Its steps are numbered over the whole sequence.
class TutorialStepsNode : public Node {
public:
    static void Describe(ClassInfo<TutorialStepsNode>& c) {
        c.Base<Node>();
        FIELDS(c, MinStep, MaxStep, sendAnalytics, tutorialId);
    }
    virtual int GetStepsCount(bool isAuto) const = 0;
    virtual std::vector<std::string> GetDebugStrings() const = 0; // what its steps are called

    int MinStep = 0, MaxStep = 0; // the numbers of its first and last step
    bool sendAnalytics = false;
    int tutorialId = 0;
};

// The journal opens (unless the quest starts by itself), the quest starts, and then its scenes.
class QuestTutorialStepsNode : public TutorialStepsNode {
public:
    static void Describe(ClassInfo<QuestTutorialStepsNode>& c);
    int GetStepsCount(bool) const override { return !autoStartQuest + 1 + stagesCount; }
    std::vector<std::string> GetDebugStrings() const override;
    // -1 where there is none.
    int GetStepForJournal() const;
    int GetStepForStart() const { return MinStep + !autoStartQuest; }
    int GetStepForAction(const ScActionBase& action, int internalStep) const;

    std::string questId;
    int stagesCount = 0;
    bool autoStartQuest = false;
};

class Match3LevelTutorialStepsNode : public TutorialStepsNode {
public:
    static void Describe(ClassInfo<Match3LevelTutorialStepsNode>& c);
    int GetStepsCount(bool) const override { return 2; }
    std::vector<std::string> GetDebugStrings() const override;
    int GetStepForLevelStart() const { return MinStep; }
    int GetStepForLevelComplete() const { return MaxStep; }
    int levelId = 0;
};

// A level with lessons in it.
class Match3FUETutorialStepsNode : public Match3LevelTutorialStepsNode {
public:
    static void Describe(ClassInfo<Match3FUETutorialStepsNode>& c);
    int GetStepsCount(bool) const override { return 2 * fueSteps + 2; }
    std::vector<std::string> GetDebugStrings() const override;
    int TryGetFUEStep(int index, bool isDone) const; // -1 where there is none
    std::string match3FueKey;
    int fueSteps = 0;
};

class CustomTutorialStepNode : public TutorialStepsNode {
public:
    static void Describe(ClassInfo<CustomTutorialStepNode>& c);
    int GetStepsCount(bool) const override { return stepsCount; }
    std::vector<std::string> GetDebugStrings() const override;
    std::string key;
    int stepsCount = 0;
};

class TutorialStepsSequence : public engine::Asset {
public:
    static void Describe(ClassInfo<TutorialStepsSequence>& c) {
        c.Base<Asset>();
        FIELDS(c, sequenceId, nodes);
    }
    void RecalculateSteps(bool isAuto); // numbers them, from 1
    void RecalculateStepsManual() { RecalculateSteps(false); }
    void RecalculateStepsAuto() { RecalculateSteps(true); }
    // The first T that fits, or none.
    template <class T, class F> Shared<T> GetNode(F fits) const {
        for (const Shared<TutorialStepsNode>& node : nodes)
            if (const Shared<T> found = node.template As<T>(); found && fits(*found)) return found;
        return {};
    }
    std::string sequenceId;
    std::vector<Shared<TutorialStepsNode>> nodes;
};

// Reports steps of the sequences that the analytics settings hold: those nodes that want it. None are
// set, so nobody tells it anything.
class TutorialSteps {
public:
    void OnQuestStarted(const std::string& questId) const;
    void OnQuestActionStep(const ScActionBase& action, int internalStep) const;
    void OnCustomEvent(const std::string& key, int internalStep) const;
    // These are looked up, but no step of them is reported.
    void OnJournalOpened(const std::string& availableQuestId) const {}
    void OnLevelStart(int levelId) const {}
    void OnLevelCompleted(int levelId) const {}
    void OnMatch3FUEStep(const std::string& fueKey, int index, bool isDone) const {}
};

void AddTutorialStepsClasses();
