#pragma once
#include "story/conditions/story_conditions.h"

// Conditions of special events. An event that has started mostly goes on, whatever let it start.

// Holds for an event that nobody knows.
struct ActiveSpecialEventConditionNode : ConditionNode {
    std::string targetEventId;
    bool matchIfTargetActive = false;
    static void Describe(ClassInfo<ActiveSpecialEventConditionNode>& c);
    bool Answer() override;
};

struct ActiveTournamentEventConditionNode : ActiveSpecialEventConditionNode {};

struct HasQuestsEventConditionNode : HasAvailableQuestConditionNode {
    std::string eventId;
    bool ignoreIfStated = true;
    static void Describe(ClassInfo<HasQuestsEventConditionNode>& c);
    bool Answer() override;
};

struct KeysCountEventConditionNode : KeysCountConditionNode {
    std::string eventId;
    bool ignoreIfStarted = true;
    static void Describe(ClassInfo<KeysCountEventConditionNode>& c);
    bool Answer() override;
};

// The last quest that is open to players is done.
struct LastQuestsConditionNode : ConditionNode {
    std::string eventId;
    bool ignoreIfStarted = false;
    static void Describe(ClassInfo<LastQuestsConditionNode>& c);
    bool Answer() override;
};

// The last day of the story has begun.
struct LastQuestsDayConditionNode : ConditionNode {
    std::string eventId;
    bool ignoreIfStarted = false;
    static void Describe(ClassInfo<LastQuestsDayConditionNode>& c);
    bool Answer() override;
};

// The event runs on for longer than that, or the player has joined it already. Holds for an event that nobody knows,
// and for testers.
struct EventJoinTimeLimitNode : ConditionNode {
    std::string eventId;
    int timeLimit = 0; // seconds
    static void Describe(ClassInfo<EventJoinTimeLimitNode>& c);
    bool Answer() override;
};

// None of these events is still introducing itself.
struct WaitEventJoinFlowConditionNode : ConditionNode {
    std::vector<std::string> eventsToWaitId;
    std::string eventId;
    bool ignoreIfStarted = false;
    static void Describe(ClassInfo<WaitEventJoinFlowConditionNode>& c);
    bool Answer() override;
};
