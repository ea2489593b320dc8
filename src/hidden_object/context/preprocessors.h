#pragma once
#include "economy/booster_type.h"
#include "hidden_object/data/level_data.h"

#include <deque>

// Something that is shown between the loading screen and the first tap.
class ILevelPreprocessor : public Watched {
public:
    using ReadyData = Shared<IHiddenObjectSceneContextReadyData>;
    Event<> OnCompelete;
    virtual void Initialize(const ReadyData& readyData) = 0; // while the loading screen is still up
    virtual void Start() = 0;
};

// Plays them one after the other.
class ILevelPreprocessorService : public Watched {
public:
    Event<> OnComplete; // inside Start, when there are none
    virtual void Add(Shared<ILevelPreprocessor> preprocessor) = 0;
    virtual void Initialize(const ILevelPreprocessor::ReadyData& readyData) = 0;
    virtual void Start() = 0;
    virtual void Dispose() = 0;
};

class LevelPreprocessorService : public ILevelPreprocessorService {
public:
    void Add(Shared<ILevelPreprocessor> preprocessor) override;
    void Initialize(const ILevelPreprocessor::ReadyData& readyData) override;
    void Start() override;
    void Dispose() override;

private:
    std::deque<Shared<ILevelPreprocessor>> levelPreprocessors;
    Shared<ILevelPreprocessor> running;
};

// The flight of a booster that was taken along; meanwhile the level can't be paused or left.
class BoosterPreviewPreprocessor : public ILevelPreprocessor {
public:
    explicit BoosterPreviewPreprocessor(BoosterType type) : boosterType(type) {}
    void Initialize(const ReadyData& readyData) override;
    void Start() override;

private:
    void OnAnimationComplete();
    BoosterType boosterType;
    Ref<IGameHudView> hud;
};
