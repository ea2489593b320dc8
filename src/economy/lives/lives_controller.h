#pragma once
#include "core/game/game_unit.h"
#include "core/singletons/mono_singleton.h"

// One kind of energy. So far it is spent by nobody and always full.
class StandardLives : public Watched {
public:
    virtual bool IsInfiniteLivesActive() const { return false; }
    virtual int LivesAmount() const;
    virtual int MaxLivesLimit() const;
    bool IsLivesLimitReached() const { return LivesAmount() >= MaxLivesLimit(); }
};
class PinkLives : public StandardLives {
public:
    int LivesAmount() const override;
    int MaxLivesLimit() const override;
};

// Counts the player's lives.
class LivesController : public MonoSingleton<LivesController>, public IGameUnit {
public:
    // Limits and recovery times of the current day of the story.
    void UpdateLivesRecoveryData() {}
    void UpdateInfiniteLives() {}

    void Initialize() {}
    void UpdateHearts() {}
    // From now on changes of the lives are saved; saves at once.
    void UnlockLivesSaveAll() {}
    template <class T> void UnlockLivesSaveAll() {}
    template <class T> void AddLivesToCollection() {
        if (!GetLivesFromCollection<T>()) collection.push_back(MakeShared<T>());
    }
    template <class T> void SetCurrentLives() {}
    bool IsInfiniteLives() const { return false; }
    template <class T> int GetLivesAmount() const {
        const Ref<T> lives = GetLivesFromCollection<T>();
        return lives ? lives->LivesAmount() : 0;
    }
    // With the time when they will be full.
    template <class T> bool IsWaitingForNextLives(int& scheduledFillingTime) const {
        scheduledFillingTime = 0;
        return false;
    }

    // None when the player has no lives of this kind.
    template <class T> Ref<T> GetLivesFromCollection() const {
        for (const Shared<StandardLives>& lives : collection)
            if (typeid(*lives) == typeid(T)) return Ref<T>(static_cast<T*>(lives.get()));
        return {};
    }
    // Seconds until the next life comes back, and until infinite lives end.
    template <class T> int GetHeartRecoveryTimeLeft() const { return GetLivesFromCollection<T>() ? 0 : -1; }
    template <class T> int GetInfinityLivesTimeLeft() const { return 0; }

    void OnGameStart() override {}
    void OnGameReset() override {}
    void OnGameEvent(const GameEventArgs& args) override {}

private:
    std::vector<Shared<StandardLives>> collection{MakeShared<StandardLives>()};
};
