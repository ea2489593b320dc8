#pragma once
#include "match3/levels/match3_type.h"
#include "prelude.h"

enum class GameEventType : int {
    QuestCompleted = 1,
    ProgressLoaded = 2,
    LevelCompleted = 3,
    SaveProgress = 4,
    ConnectionStatusChanged = 5,
    SpecialEventsUpdated = 6,
    LocationAssetsLoaded = 7,
    DayCompleted = 8,
};

// Something that the whole session may want to know. The same object may be raised again and again: don't keep it.
struct GameEventArgs {
    GameEventArgs() = default;
    explicit GameEventArgs(GameEventType type) : eventType(type) {}
    virtual ~GameEventArgs() = default;
    GameEventType eventType{};
};

struct ConnectionStatusChangedGameEventArgs : GameEventArgs {
    explicit ConnectionStatusChangedGameEventArgs(bool online)
        : GameEventArgs(GameEventType::ConnectionStatusChanged), isOnline(online) {}
    bool isOnline;
};

struct LevelCompletedEventArgs : GameEventArgs {
    LevelCompletedEventArgs(Match3LevelType type, int id, bool completed)
        : GameEventArgs(GameEventType::LevelCompleted), type(std::move(type)), id(id), isCompleted(completed) {}
    Match3LevelType type;
    int id;
    bool isCompleted; // the level was won
};

template <class T> struct ValueChangedArgs : GameEventArgs { T Old{}, New{}; };

// A feature's controller that is told of the session's life.
class IGameUnit {
public:
    virtual ~IGameUnit() = default;
    virtual void OnGameStart() = 0; // the session is there
    virtual void OnGameReset() = 0; // it is about to be built anew
    virtual void OnGameEvent(const GameEventArgs& args) = 0;
};

// A unit that also wants every frame of the session.
class IUpdateableUnit {
public:
    virtual ~IUpdateableUnit() = default;
    virtual void Update() = 0;
};

// A unit that cares for nothing of it, unless it says so.
class BaseGameUnit : public Watched, public IGameUnit {
public:
    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}
    virtual void OnLevelChanged(const std::string& levelName) {}
};
