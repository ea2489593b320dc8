#pragma once
#include "story/quests/quest.h"
#include "story/scenarios/sc_action_base.h"

struct DTOQuest;

// Closes a quest: gives its reward, and reports it complete to the whole game, once.
class QuestCompletedAction : public ScActionBase {
public:
    static void Describe(ClassInfo<QuestCompletedAction>& c);
    Quest::QuestType questType = Quest::QuestType::NONE;

    void Start() override;
    void Finish() override;
    void ForceFinish() override;

private:
    void TrackCompletion() const;
};

// Tells analytics that the player got a quest.
class TrackQuestGetAction : public PassingAction {
public:
    Shared<DTOQuest> data;
    void Apply() override;
};
