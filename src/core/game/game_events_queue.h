#pragma once
#include "core/game/game_unit.h"
#include "core/game/invitations.h"
#include "engine/base/hold.h"
#include "ui/windows/ui_main_controller.h"

enum class GameEventsPriority { Lowest = -2, Lower, Normal, High, Highest };

// Something that wants the screen for itself. Two of one name never wait together.
class BaseGameEvent : public Watched {
public:
    explicit BaseGameEvent(GameEventsPriority priority) : Priority(priority), Index(counter++) {}
    virtual std::string GetName() const = 0;
    virtual void Start() = 0;
    virtual bool IsCompleted() = 0; // asked in each frame while it runs

    const GameEventsPriority Priority;
    const int64_t Index; // the order in which events were made

private:
    static inline int64_t counter = 0;
};

// Lets those who want the player's whole attention on the location have it one after the other: the most urgent first,
// then the oldest, and when nobody waits any more, one that calls the player over. None starts while a scenario plays,
// nor while the queue isn't active, as during a level.
class GameEventsQueue : public BaseGameUnit {
public:
    void Enqueue(Shared<BaseGameEvent> event);
    bool IsExists(std::string_view name) const; // waits or runs
    bool IsActive() const { return activated && current; }
    void SetActive(bool value) {
        if (value == activated) return;
        activated = value;
        if (activated)
            invitations.OnReturn();
        else
            invitations.OnLeave();
    }
    Invitations invitations;
    // Something that isn't a window of the game lies over all of it: nothing begins until it has gone.
    static inline engine::Holds covered;
    void Update();
    // Ends the running event if it is over, and starts the next.
    void TryDequeueCurrentWindow();

    void OnGameEvent(const GameEventArgs& args) override;
    void OnLevelChanged(const std::string& levelName) override {
        if (levelName == "Match3Scene") SetActive(false);
    }

private:
    Shared<BaseGameEvent> TakeNext();
    std::vector<Shared<BaseGameEvent>> waiting;
    Shared<BaseGameEvent> current;
    bool activated = false;
};

// ---- The events that there are

// The start of quests that need no quest before them.
class RunZeroQuestsGameEvent : public BaseGameEvent {
public:
    RunZeroQuestsGameEvent() : BaseGameEvent(GameEventsPriority::Highest) {}
    std::string GetName() const override { return "runzeroquests"; }
    void Start() override;
    bool IsCompleted() override;
};

// The scenario of a quest.
class RunQuestGameEvent : public BaseGameEvent {
public:
    RunQuestGameEvent(std::string questName, Action<> startAction)
        : BaseGameEvent(GameEventsPriority::Highest), questName(std::move(questName)),
          startAction(std::move(startAction)) {}
    std::string GetName() const override { return questName; }
    void Start() override;
    bool IsCompleted() override;

private:
    std::string questName;
    Action<> startAction;
};

// A window, which the action opens at once or in the queue of windows. The event ends when it is closed.
template <class T> class ShowPopupGameEvent : public BaseGameEvent {
public:
    ShowPopupGameEvent(std::string popupName, Action<Ref<T>> onStartAction, GameEventsPriority priority,
                       std::string namePostfix)
        : BaseGameEvent(priority), popupName(std::move(popupName)), onStartAction(std::move(onStartAction)),
          namePostfix(std::move(namePostfix)) {}
    std::string GetName() const override { return "window." + popupName + "." + namePostfix; }
    void Start() override {
        window = Windows()->GetWindow<T>(popupName);
        if (window) onStartAction(window);
    }
    bool IsCompleted() override { return !window || (window->IsClosed() && !Windows()->IsInQueue(window)); }

private:
    std::string popupName;
    Action<Ref<T>> onStartAction;
    std::string namePostfix;
    Ref<T> window;
};

// Anything else; with a condition it waits for that, but holds up nobody meanwhile.
class MakeActionGameEvent : public BaseGameEvent {
public:
    MakeActionGameEvent(Action<> action, std::function<bool()> condition, GameEventsPriority priority)
        : BaseGameEvent(priority), action(std::move(action)), condition(std::move(condition)) {}
    std::string GetName() const override { return "MakeActionGameEvent"; }
    void Start() override;
    bool IsCompleted() override { return true; }

private:
    Action<> action;
    std::function<bool()> condition;
};
