/*
 * Ties the league's events to the commands that answer them. ListenToAll is the table; for each
 * row Listen puts Run on the bus or takes it off, and Run resolves the command and executes it
 * with the event. The three callbacks at the end bypass the bus and call Run themselves.
 */
#include "hidden_object/classic/league/speed_event_controller.h"

#include "core/composition/dependency_injector.h"
#include "data/older_game/data_hanler.h"
#include "hidden_object/classic/league/league_commands.h"

namespace SpeedEvents {

template <class TCommand> void SpeedEventController::Run(const EventBus::Event& event) {
    // Held here so that the command lives at least until Execute has returned.
    const Shared<TCommand> command = DependencyInjector::Resolve<TCommand>();
    command->Execute(event);
}

template <class TEvent, class TCommand> void SpeedEventController::Listen(bool on) {
    // Made from the same object and method both ways, so that leaving names the handler that
    // joined.
    const EventBus::EventDelegate handler(this, &SpeedEventController::Run<TCommand>);
    if (on)
        EventBus::Subscribe<TEvent>(handler);
    else
        EventBus::Unsubscribe<TEvent>(handler);
}

// One table serves Init and DeInit, so a new row is also unsubscribed without further work.
void SpeedEventController::ListenToAll(bool on) {
    Listen<StartHOEvent, ShowHOTooltipCommandSpeedEvent>(on);
    Listen<SpeedEventTutorialDoneEvent, ProcessTutorialCommandSpeedEvent>(on);
    Listen<NickNameChangedEvent, PutNickNameCommandSpeedEvent>(on);
    Listen<AccountChangedEvent, ResolveChangeAccountCommandSpeedEvent>(on);
    Listen<AccountChangedUpdateLeague, RessolveNewAccountUpdateLeagueCommandSpeedEvent>(on);
    Listen<UnlimitedPinkEnergyUsed, ResolveUnlimitedPinkEnergyBoughtCommand>(on);
    Listen<InitSpeedEventEvent, InitCommandSpeedEvent>(on);
    Listen<ShowSpeedEventEvent, ShowTopScoresCommandSpeedEvent>(on);
    Listen<SubmitEventRewardStateEvent, PutLastEventRewardCommandSpeedEvent>(on);
    Listen<UpdateEventAvailabilityEvent, GetEventAvailabilityCommandSpeedEvent>(on);
    Listen<GetLeaguesEvent, GetLeagueCommandSpeedEvent>(on);
    Listen<UpdateRewardsAvailabilityEvent, GetRewardsAvailabilityCommandSpeedEvent>(on);
}

void SpeedEventController::Init() {
    BaseManager::Init();
    // Has to precede the event raised below, or no command would be there to answer it.
    ListenToAll(true);
    DataHanler::Data().speedEventRepository.Init();
    EventBus::Raise(InitSpeedEventEvent());
}

void SpeedEventController::DeInit() {
    BaseManager::DeInit();
    // Off the bus before the repository is shut down, so that no event from there starts a command
    // afterwards.
    ListenToAll(false);
    DataHanler::Data().speedEventRepository.DeInit();
}

void SpeedEventController::OnLevelCompletedCallback(const EventBus::Event& event) {
    Run<PutItemsCommandSpeedEvent>(event);
}
void SpeedEventController::OnSceneLoadedCallback(const EventBus::Event& event) {
    Run<CheckTutorialCommandSpeedEvent>(event);
}
void SpeedEventController::OnQuestOpened(const EventBus::Event& event) {
    Run<CheckSpeedEventStartCommandSpeedEvent>(event);
}

} // namespace SpeedEvents
