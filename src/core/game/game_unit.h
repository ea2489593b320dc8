#pragma once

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
    virtual ~GameEventArgs() = default;
    GameEventType eventType{};
};

// A feature's controller that is told of the session's life.
class IGameUnit {
public:
    virtual ~IGameUnit() = default;
    virtual void OnGameStart() = 0;
    virtual void OnGameReset() = 0;
    virtual void OnGameEvent(const GameEventArgs& args) = 0;
};
