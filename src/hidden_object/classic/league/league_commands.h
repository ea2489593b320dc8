#pragma once
#include "engine/animation/tween.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/league/speed_event_repository.h"

// What the league does, a class a step. Each has one object, which answers all events of its kind. A step that asks the
// service goes on when the model changes: every answer sets what was asked for, also to the same value or after a
// failure.
namespace SpeedEvents {

class AbstractSpeedEventCommand : public Watched {
public:
    static void Describe(ClassInfo<AbstractSpeedEventCommand>& c) {}
    virtual void Execute(const EventBus::Event& args) = 0;

protected:
    static SpeedEventModel& Model();
    static SpeedEventRepository& Repository();
    static bool IsBefore(DateTime time) { return Repository().GetDateTimeNow() < time; }

    // Hears the next change of a member, once. A second wait for it takes the place of the first.
    template <class T, class F> void WhenChanged(Observable<T>& member, F then) {
        StopWatching(member);
        member.OnChangedEvent.Add(this, [this, &member, then](const T&) {
            StopWatching(member);
            then();
        });
    }
    template <class T> void StopWatching(Observable<T>& member) { member.OnChangedEvent.RemoveAll(this); }
    // A league that was received, or none.
    static void SetLeague(const Shared<SpeedEventLeague>& league);
    // Of the event that owes a reward, or else the present one.
    static int64_t EventToShow();
};

// ---- What is known

// First what this device keeps, then the service: rewards, the event, the league.
class InitCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;

private:
    void AskForEvent();
    void AskForLeague();
    void Finish();
};

class GetRewardsAvailabilityCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
};

class GetEventAvailabilityCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;

private:
    bool IsBlockedByReward() const;
};

// A new name and new finds go to the service first.
class GetLeagueCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;

private:
    void PutItems();
    void Fetch(bool isPut);
};

// ---- What the player does

class PutItemsCommandSpeedEvent : public AbstractSpeedEventCommand { // a league level is over
public:
    void Execute(const EventBus::Event& args) override;
};

class PutNickNameCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
};

// Pays the place that was reached, and begins anew.
class PutLastEventRewardCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
};

// The finds go along to another account that has none.
class ResolveChangeAccountCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;

private:
    void OnInitialized();
    Shared<SpeedEventPlayer> cachedSpeedEventPlayer;
    bool isLoggedIn = false;
};

// What the new account has found comes to this device.
class RessolveNewAccountUpdateLeagueCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
};

class ResolveUnlimitedPinkEnergyBoughtCommand : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override { Repository().PutVip(Model().EventId.Value(), {}); }
};

class CheckSpeedEventStartCommandSpeedEvent : public AbstractSpeedEventCommand { // a quest was opened
public:
    void Execute(const EventBus::Event& args) override {} // the next initialisation sees whether that opens the league
};

// ---- What the player sees

// The introduction moves on.
class ProcessTutorialCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;

private:
    void ChooseName();
};

// Back from a league level: the league's window follows when nothing else is in its way.
class CheckTutorialCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
    void OnCloseLastWindow();
    void OnScenarioActiveChanged(bool active);

private:
    static constexpr float WindowOpenDelay = 0.5f;
    void ShowWindow();
    engine::Tween wait;
};

// In a level says how many finds count so far.
class ShowHOTooltipCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
    void OnWindowOpened(const std::string& windowType) { Hide(); }

private:
    static constexpr float ShowDuration = 5, ShowDelay = 0.5f;
    void Wait(float seconds, void (ShowHOTooltipCommandSpeedEvent::*then)());
    void WaitForTurn();
    void Show();
    void Hide();
    engine::Tween wait;
};

class ShowTopScoresCommandSpeedEvent : public AbstractSpeedEventCommand {
public:
    void Execute(const EventBus::Event& args) override;
    void OnWindowClosed(const std::string& windowType);
    void StartShowResultsWindow();

private:
    void OnLeagueUpdated();
    bool isActive = false; // a league is on its way
};

} // namespace SpeedEvents
