#pragma once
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
class LivesController : public MonoSingleton<LivesController> {
public:
    static void Describe(ClassInfo<LivesController>& c) { c.Base<Component>(); }
    // Limits and recovery times of the current day of the story.
    void UpdateLivesRecoveryData() {}
    void UpdateInfiniteLives() {}

    // None when the player has no lives of this kind.
    template <class T> Ref<T> GetLivesFromCollection() const {
        for (const Shared<StandardLives>& lives : collection)
            if (typeid(*lives) == typeid(T)) return Ref<T>(static_cast<T*>(lives.get()));
        return {};
    }
    // Seconds until the next life comes back, and until infinite lives end.
    template <class T> int GetHeartRecoveryTimeLeft() const { return GetLivesFromCollection<T>() ? 0 : -1; }
    template <class T> int GetInfinityLivesTimeLeft() const { return 0; }

private:
    std::vector<Shared<StandardLives>> collection{MakeShared<StandardLives>()};
};
