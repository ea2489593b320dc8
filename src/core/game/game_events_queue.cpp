/*
 * Gives the screen to one event at a time. Enqueue drops an event whose name already waits or
 * runs. Update moves the queue on only while it is active, uncovered and without a running
 * scenario; a completed event is then cleared and the next one started, from the invitations only
 * if nothing is waiting.
 */
#include "core/game/game_events_queue.h"

#include "core/game/game_controller.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"

using Assets::Scripts::Cutscene::ActionManager;
using Assets::Scripts::Quests::QuestSystem;

static bool ScenarioRuns() { return ActionManager::HasInstance() && ActionManager::Instance()->isRunning; }

void GameEventsQueue::Enqueue(Shared<BaseGameEvent> event) {
    if (!IsExists(event->GetName())) waiting.push_back(std::move(event));
}

bool GameEventsQueue::IsExists(std::string_view name) const {
    return (current && current->GetName() == name) ||
           std::any_of(waiting.begin(), waiting.end(), [&](const auto& event) { return event->GetName() == name; });
}

void GameEventsQueue::Update() {
    if (activated && !covered.Any() && !ScenarioRuns()) TryDequeueCurrentWindow();
}

void GameEventsQueue::TryDequeueCurrentWindow() {
    const auto tell = [](UIEventType type) {
        if (UIMainController::HasInstance()) Windows()->NotifyActiveWindows(UIEventsArgs(type));
    };
    if (current && current->IsCompleted()) {
        // Cleared before the windows are told, so that IsActive already answers false to them.
        current = nullptr;
        tell(UIEventType::GameEventCompleted);
    }
    if (current) return;
    current = waiting.empty() ? invitations.Next() : TakeNext();
    if (!current) return;
    // This second reference keeps the event alive if its Start leads back into the queue and
    // current changes.
    const Shared<BaseGameEvent> started = current;
    started->Start();
    tell(UIEventType::GameEventStarted);
}

Shared<BaseGameEvent> GameEventsQueue::TakeNext() {
    // The list must not be empty, which the caller checks. Of High with index 7, Highest with 9
    // and Highest with 8, the last is taken.
    const auto next = std::min_element(waiting.begin(), waiting.end(), [](const auto& a, const auto& b) {
        return a->Priority != b->Priority ? a->Priority > b->Priority : a->Index < b->Index;
    });
    const Shared<BaseGameEvent> event = *next;
    waiting.erase(next);
    return event;
}

void GameEventsQueue::OnGameEvent(const GameEventArgs& args) {
    if (const auto* level = dynamic_cast<const LevelCompletedEventArgs*>(&args))
        invitations.OnLevelEnd(level->isCompleted);
}

void RunZeroQuestsGameEvent::Start() { QuestSystem::Instance()->RunZeroQuests(); }
bool RunZeroQuestsGameEvent::IsCompleted() { return !ScenarioRuns(); }

void RunQuestGameEvent::Start() {
    ActionManager::Instance()->TryPlayCutscene(
        questName, Action<Shared<Quest>>([then = startAction](const Shared<Quest>&) { then(); }));
}
bool RunQuestGameEvent::IsCompleted() { return !ScenarioRuns(); }

static Routine CallWhen(std::function<bool()> condition, Action<> action) {
    while (!condition()) co_await NextFrame();
    action();
}

void MakeActionGameEvent::Start() {
    if (!action) return;
    // The action is moved out before it runs, so a second Start does nothing. The routine gets its
    // own copies, because the event counts as completed at once and may be gone while the
    // condition is still awaited.
    const Action<> once = std::exchange(action, {});
    if (condition)
        Game()->StartRoutine(CallWhen(std::exchange(condition, {}), once));
    else
        once();
}
