#pragma once
#include "core/composition/commands.h"
#include "core/composition/event_bus.h"

namespace SpeedEvents {

// Runs the command that answers each of the league's events, between Init and DeInit.
class SpeedEventController : public BaseManager {
public:
    void Init() override;
    void DeInit() override;

    // What the game tells it.
    void OnLevelCompletedCallback(const EventBus::Event& event);
    void OnSceneLoadedCallback(const EventBus::Event& event);
    void OnQuestOpened(const EventBus::Event& event);

private:
    template <class TCommand> void Run(const EventBus::Event& event);
    // One row for each event: joins or leaves the bus.
    template <class TEvent, class TCommand> void Listen(bool on);
    void ListenToAll(bool on);
};

} // namespace SpeedEvents
