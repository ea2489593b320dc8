/*
 * Answers questions about special events and the end of the story from the live controllers.
 * Events are looked up by id at every Answer, so no node keeps hold of one that may go away.
 * Several nodes carry an event id with a flag that makes them hold as soon as that event has
 * started, whatever else they would check. An id that finds no event counts as not started, but
 * lets the checks on availability, joining and waiting pass.
 */
#include "story/conditions/event_conditions.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "events/special_events/special_events_controller.h"
#include "story/quests/quest_system.h"

static Shared<SpecialEventItem> EventById(const std::string& id) {
    return Game()->SpecialEvents()->GetSpecialItemById(id);
}
static bool HasEventStarted(const std::string& id) { return EventById(id) && EventById(id)->Started(); }

void ActiveSpecialEventConditionNode::Describe(ClassInfo<ActiveSpecialEventConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, targetEventId, matchIfTargetActive);
}
bool ActiveSpecialEventConditionNode::Answer() {
    const Shared<SpecialEventItem> event = EventById(targetEventId);
    // With matchIfTargetActive left at false, a known event has to be unavailable for this to
    // hold.
    return !event || event->IsAvailable() == matchIfTargetActive;
}

void HasQuestsEventConditionNode::Describe(ClassInfo<HasQuestsEventConditionNode>& c) {
    c.Base<HasAvailableQuestConditionNode>();
    FIELDS(c, eventId, ignoreIfStated);
}
bool HasQuestsEventConditionNode::Answer() {
    // The quest check comes first, so the event is looked up only when that one fails and the flag
    // is set.
    return HasAvailableQuestConditionNode::Answer() || (ignoreIfStated && HasEventStarted(eventId));
}

void KeysCountEventConditionNode::Describe(ClassInfo<KeysCountEventConditionNode>& c) {
    c.Base<KeysCountConditionNode>();
    FIELDS(c, eventId, ignoreIfStarted);
}
bool KeysCountEventConditionNode::Answer() {
    return KeysCountConditionNode::Answer() || (ignoreIfStarted && HasEventStarted(eventId));
}

void LastQuestsConditionNode::Describe(ClassInfo<LastQuestsConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, eventId, ignoreIfStarted);
}
bool LastQuestsConditionNode::Answer() {
    return (ignoreIfStarted && HasEventStarted(eventId)) || QuestSystem::Instance()->IsQuestsLockedByGameSettings();
}

void LastQuestsDayConditionNode::Describe(ClassInfo<LastQuestsDayConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, eventId, ignoreIfStarted);
}
bool LastQuestsDayConditionNode::Answer() {
    if (ignoreIfStarted && HasEventStarted(eventId)) return true;
    const QuestSystem& story = *QuestSystem::Instance();
    // Day numbers are compared inclusively: with 30 days in total, day 30 already holds.
    return story.GetCurrentDayNumber() >= story.GetTotalDaysCount();
}

void EventJoinTimeLimitNode::Describe(ClassInfo<EventJoinTimeLimitNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, eventId, timeLimit);
}
bool EventJoinTimeLimitNode::Answer() {
    const Shared<SpecialEventItem> event = EventById(eventId);
    // The null check must stay first, since the later ones use the event. The limit itself is too
    // short: with timeLimit 3600, a player who hasn't joined passes at 3601 seconds left and not
    // at 3600.
    return !event || event->IsJoined() || event->GetSecondsLeft() > timeLimit ||
           ResourceManager::GetGeneralSettings()->QACheatMode;
}

void WaitEventJoinFlowConditionNode::Describe(ClassInfo<WaitEventJoinFlowConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, eventsToWaitId, eventId, ignoreIfStarted);
}
bool WaitEventJoinFlowConditionNode::Answer() {
    if (ignoreIfStarted && HasEventStarted(eventId)) return true;
    // An empty list keeps the answer of the previous Update, false on a new node, where all_of
    // would give true.
    if (eventsToWaitId.empty()) return GetState();
    return std::all_of(eventsToWaitId.begin(), eventsToWaitId.end(), [](const std::string& id) {
        const Shared<SpecialEventItem> event = EventById(id);
        // An available event holds the others back until it has started and its start flow is
        // completed.
        return !event || !event->IsAvailable() || (event->Started() && event->IsStartFlowCompleted());
    });
}
