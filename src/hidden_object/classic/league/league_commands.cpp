/*
 * Keeps the shared SpeedEventModel in step with this device and the service, and sends finds,
 * names and paid rewards out. The commands do not call one another: one sets a wait on a model
 * member, raises an event, and goes on when the command behind that event has set the member. A
 * start therefore runs as a chain, rewards, then event, then league, because each answer is used
 * in judging the next. An answer that touched nothing would leave its waiter hanging, so failures
 * raise the change too.
 */
#include "hidden_object/classic/league/league_commands.h"

#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"

// What the commands know and do. What the player sees of it: league_commands_shows.cpp.
namespace SpeedEvents {

using Step = SpeedEventTutorialStep;

SpeedEventModel& AbstractSpeedEventCommand::Model() { return DataHanler::Data().speedEventModel; }
SpeedEventRepository& AbstractSpeedEventCommand::Repository() { return DataHanler::Data().speedEventRepository; }

void AbstractSpeedEventCommand::SetLeague(const Shared<SpeedEventLeague>& league) {
    // Player goes first, because those who wait for League read Player as soon as it changes.
    Model().Player.SetValue(league ? league->CurrentPlayer() : nullptr);
    Model().League.SetValue(league);
}

// If event 7 still owes its reward while 8 is running, this gives 7 until the reward is no longer
// available.
int64_t AbstractSpeedEventCommand::EventToShow() {
    const SpeedEventEventReward* const owed = Model().OwedReward();
    return Model().IsRewardsAvailable.Value() && owed ? owed->EventId.Value() : Model().EventId.Value();
}

// ---- Initialisation

void InitCommandSpeedEvent::Execute(const EventBus::Event&) {
    SpeedEventRepository& repository = Repository();
    SpeedEventModel& model = Model();
    repository.Init();
    model.EventId.SetValue(repository.GetEventId());
    model.Rewards.SetCollection(repository.GetRewards());
    model.Tutorial.SetValue(repository.GetTutorial());
    model.EventExpirationTime.SetValue(repository.GetExpirationTime(repository.GetEventId()));
    model.RewardCollectTime.SetValue(repository.GetRewardCollectTime());
    model.PlayerName.SetValue(repository.GetPlayerName());

    // No question goes out in this case, but Finish still sets IsEventInitialized, so whoever
    // waits for it goes on with the values kept on the device.
    if (!repository.IsQuestCondition() || !repository.AllowStartRemoteInit()) return Finish();
    // The wait must stand before the event is raised, or an answer that comes at once would go
    // unheard and the chain would stop here.
    WhenChanged(model.IsRewardsAvailable, [this] { AskForEvent(); });
    EventBus::Raise(UpdateRewardsAvailabilityEvent());
}

void InitCommandSpeedEvent::AskForEvent() {
    // The event is asked for after the rewards, since IsBlockedByReward reads the reward states.
    WhenChanged(Model().IsEventAvailable, [this] { AskForLeague(); });
    EventBus::Raise(UpdateEventAvailabilityEvent());
}

void InitCommandSpeedEvent::AskForLeague() {
    const bool isOn = Model().IsEventAvailable.Value() || Model().IsRewardsAvailable.Value();
    // A fresh reward is reason enough to ask for the league, even when no event runs and nothing
    // is owed.
    if (!isOn && !Repository().IsRewardFresh()) return Finish();
    WhenChanged(Model().League, [this] { Finish(); });
    EventBus::Raise(GetLeaguesEvent());
}

void InitCommandSpeedEvent::Finish() {
    // Read before IsEventInitialized wakes its listeners: one of them, OnInitialized, may set the
    // step back to Initial, and the log should tell where the start ended.
    const Step step = Model().Tutorial.Value();
    Model().IsEventInitialized.SetValue(true);
    Log::Warning(engine::Format("=== SpeedEvent EventAvailable: {0} RewardsAvailable: {1} Tutorial: {2}",
                                Model().IsEventAvailable.Value(), Model().IsRewardsAvailable.Value(),
                                engine::PrintValue(engine::TypeOf<Step>(), &step)));
}

// ---- Questions to the service

void GetRewardsAvailabilityCommandSpeedEvent::Execute(const EventBus::Event&) {
    using States = std::vector<SpeedEventEventReward>;
    Repository().GetEventRewards(Action<bool, States>(this, [](bool success, States states) {
        SpeedEventModel& model = Model();
        if (success) model.EventRewardsState.SetCollection(std::move(states));
        // After a failure with no states known from before, the old value is raised again so that
        // the start can go on. With known states a failure falls through and judges by those.
        if (!model.EventRewardsState.IsKnown()) return model.IsRewardsAvailable.RaiseOnChanged();
        const SpeedEventEventReward* const owed = model.OwedReward();
        // A reward can be had only when the introduction is done and the owed event's own end has
        // passed.
        model.IsRewardsAvailable.SetValue(owed && model.Tutorial.Value() == Step::Done &&
                                          !IsBefore(Repository().GetExpirationTime(owed->EventId.Value())));
    }));
}

void GetEventAvailabilityCommandSpeedEvent::Execute(const EventBus::Event&) {
    Repository().GetActiveEvent(Action<bool, int64_t, DateTime>(this, [this](bool success, int64_t event,
                                                                             DateTime end) {
        SpeedEventModel& model = Model();
        if (success) {
            // With 7 in the model, an answer of 8 replaces it. An answer of 0 clears it, unless a
            // reward is fresh: then 7 stays and its league can still be asked for.
            if (event >= 1)
                model.EventId.SetValue(event);
            else if (model.EventId.Value() > 0 && !Repository().IsRewardFresh())
                model.EventId.SetValue(0);
            model.EventExpirationTime.SetValue(end);
            // The end that has just arrived may already be past, and whether a reward is available
            // depends on such an end, so the rewards are judged again.
            if (Repository().GetDateTimeNow() > end) EventBus::Raise(UpdateRewardsAvailabilityEvent());
        }
        // Called apart from the condition below because it also removes old expiration times,
        // which a short circuit would skip when EventId is 0.
        const bool isBlocked = IsBlockedByReward();
        model.IsEventAvailable.SetValue(model.EventId.Value() >= 1 && !isBlocked &&
                                        IsBefore(model.EventExpirationTime.Value()) && Repository().IsQuestCondition());
    }));
}

bool GetEventAvailabilityCommandSpeedEvent::IsBlockedByReward() const {
    // Until the states are known, only the collect time can block, and only while the clock is
    // before it.
    if (!Model().EventRewardsState.IsKnown()) return IsBefore(Model().RewardCollectTime.Value());
    bool isBlocked = false;
    for (const SpeedEventEventReward& state : Model().EventRewardsState.Collection()) {
        if (!state.IsRewardDispatched.Value()) continue;
        // With rewards of 7 and 8 dispatched and 8 the present event, 8 blocks itself and the kept
        // end of 7 is removed.
        if (state.EventId.Value() == Model().EventId.Value())
            isBlocked = true;
        else
            Repository().RemoveEventExpirationTime(state.EventId.Value());
    }
    return isBlocked;
}

void GetLeagueCommandSpeedEvent::Execute(const EventBus::Event&) {
    const std::string& name = Model().PlayerName.Value();
    // A name that is saved already, empty or still the default is not sent; the finds come next at
    // once.
    if (Repository().IsPlayerNameSaved() || name.empty() || name == GameSettingsData::DefaultName) return PutItems();
    Repository().PutPlayerName(name, Action<bool>(this, [this](bool success) {
                                   if (success)
                                       PutItems();
                                   else
                                       Model().League.RaiseOnChanged();
                               }));
}

void GetLeagueCommandSpeedEvent::PutItems() {
    SpeedEventModel& model = Model();
    const bool runs = model.IsEventAvailable.Value(), hasReward = model.IsRewardsAvailable.Value();
    // Nothing runs, is owed or is fresh, so the league is cleared without asking, and waiters hear
    // it within this call.
    if (!runs && !hasReward && !Repository().IsRewardFresh()) return SetLeague({});
    // Finds go out only for a running event with the introduction done, and not while an earlier
    // sending is under way or a reward is owed.
    if (runs && !hasReward && Repository().IsExistUntrackedItems() && model.Tutorial.Value() == Step::Done &&
        IsBefore(model.EventExpirationTime.Value()) && !Repository().IsPutingItems())
        Repository().PutItems(model.EventId.Value(), Action<bool>(this, [this](bool success) { Fetch(success); }));
    Fetch(true); // at once, and again when the items have arrived
}

void GetLeagueCommandSpeedEvent::Fetch(bool isPut) {
    // The finds did not arrive, so a second question would bring nothing new; the league is raised
    // as it stands.
    if (!isPut) return Model().League.RaiseOnChanged();
    using Answer = Action<bool, Shared<SpeedEventLeague>>;
    Repository().GetLeague(EventToShow(), Answer(this, [](bool success, const Shared<SpeedEventLeague>& league) {
                               // A failure clears both league and player, and the change still
                               // reaches those who wait.
                               SetLeague(success ? league : Shared<SpeedEventLeague>());
                           }));
}

// ---- What the player does

void PutItemsCommandSpeedEvent::Execute(const EventBus::Event&) {
    const SpeedEventModel& model = Model();
    // Unlike GetLeagueCommandSpeedEvent this asks for no league afterwards, so nobody waits for
    // the answer.
    if (model.IsEventAvailable.Value() && !model.IsRewardsAvailable.Value() &&
        IsBefore(model.EventExpirationTime.Value()))
        Repository().PutItems(model.EventId.Value(), {});
}

void PutNickNameCommandSpeedEvent::Execute(const EventBus::Event& args) {
    const auto* const chosen = dynamic_cast<const NickNameChangedEvent*>(&args);
    if (!chosen) return Log::Error("[PutNickNameCommand] Cannot cast args to event : NickNameChangedEvent");
    DataHanler::Data().gameSettings.SetPlayerName(chosen->Name);
    Model().PlayerName.SetValue(chosen->Name);
    Repository().PutPlayerName(chosen->Name, {}); // if that fails, the next question for the league tries again
}

void PutLastEventRewardCommandSpeedEvent::Execute(const EventBus::Event&) {
    SpeedEventModel& model = Model();
    // A copy, in which the paid reward is marked before the whole goes back to the model and to
    // the service.
    std::vector<SpeedEventEventReward> states = model.EventRewardsState.Collection();
    if (const SpeedEventEventReward* const owed = model.OwedReward()) {
        const Shared<SpeedEventPlayer>& player = model.Player.Value();
        // IsRewardsAvailable stays true here, so the payment can be tried again once a league has
        // brought the player.
        if (!player) return; // nobody knows the place yet
        Repository().PayReward(owed->EventId.Value(), model.CoinsFor(player->Position.Value()));
        // The owed reward lies inside the model's own collection, so its distance from the start
        // is its index in the copy: the second entry gives 1. This must come before SetCollection,
        // which may leave the pointer dangling.
        states[size_t(owed - model.EventRewardsState.Collection().data())].IsRewardDispatched.SetValue(true);
        model.EventRewardsState.SetCollection(states);
    }
    // The answer's success is not looked at: the coins are paid by now, so the state is closed and
    // saved either way before a new start is raised.
    Repository().PutEventRewards(states, Action<bool>(this, [](bool) {
                                     Model().IsRewardsAvailable.SetValue(false);
                                     Model().RewardCollectTime.SetValue(Repository().GetDateTimeNow());
                                     Model().Tutorial.SetValue(Step::Initial);
                                     DataHanler::InvokeSaveData();
                                     EventBus::Raise(InitSpeedEventEvent());
                                 }));
}

// ---- Other accounts

void ResolveChangeAccountCommandSpeedEvent::Execute(const EventBus::Event& args) {
    const auto* const change = dynamic_cast<const AccountChangedEvent*>(&args);
    if (!change) return Log::Info("[ResolveChangeAccountCommand] cannot cast event type to account changed event");
    // Set before the wait below, which would otherwise take this very change for the end of the
    // new start.
    Model().IsEventInitialized.SetValue(false);
    // The new start may replace the player with that of the other account, so the present one is
    // kept until OnInitialized.
    cachedSpeedEventPlayer = Model().Player.Value();
    isLoggedIn = change->IsLoggedIn;
    Repository().SetAllowNextRemoteInit();
    WhenChanged(Model().IsEventInitialized, [this] { OnInitialized(); });
    EventBus::Raise(InitSpeedEventEvent());
}

void ResolveChangeAccountCommandSpeedEvent::OnInitialized() {
    if (!isLoggedIn) Model().Tutorial.SetValue(Step::Initial);
    // The exchange empties the cache, so the same finds cannot be carried over twice.
    const Shared<SpeedEventPlayer> before = std::exchange(cachedSpeedEventPlayer, {});
    // Finds move only to an account without a player: 12 finds from before are added and sent, but
    // an account that has a player keeps its own.
    if (Model().Player.Value() || !before) return;
    Repository().AccumulateItems(before->Items.Value(), before->RoomProgresses.Value());
    Repository().PutItems(Model().EventId.Value(),
                          Action<bool>(this, [](bool) { EventBus::Raise(GetLeaguesEvent()); }));
}

void RessolveNewAccountUpdateLeagueCommandSpeedEvent::Execute(const EventBus::Event&) {
    Repository().ResetCache();
    // An answer sets EventId before IsEventAvailable, so this wait can ask for the league before
    // the second one takes it away.
    WhenChanged(Model().EventId, [this] {
        using Answer = Action<bool, Shared<SpeedEventLeague>>;
        Repository().GetLeague(EventToShow(), Answer(this, [](bool success, const Shared<SpeedEventLeague>& league) {
                                   // A failure leaves the present league standing, unlike in
                                   // Fetch.
                                   if (!success) return;
                                   SetLeague(league);
                                   const Shared<SpeedEventPlayer>& player = Model().Player.Value();
                                   if (!player) return;
                                   Repository().AccumulateItems(player->Items.Value(), player->RoomProgresses.Value());
                                   // An account with finds has played already, so it need not go
                                   // through the introduction again.
                                   if (player->Items.Value() > 0) Model().Tutorial.SetValue(Step::Done);
                               }));
    });
    // Follows each answer: then no event came.
    WhenChanged(Model().IsEventAvailable, [this] { StopWatching(Model().EventId); });
    EventBus::Raise(UpdateEventAvailabilityEvent());
}

} // namespace SpeedEvents
