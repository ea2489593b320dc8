#pragma once
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/components.h"

// What the helpers do in a classic level.
class HiddenObjectBoosters : public Watched {
public:
    // Both outlive it. `checkFinish` comes when something that the key has taken is gone.
    HiddenObjectBoosters(HiddenObjectComponents& components, HiddenObjectCollectorModel& model, Action<> checkFinish)
        : components(components), model(model), checkFinish(std::move(checkFinish)) {}
    void Init(float boosterIncreaseTime, int boosterDestroyCount, TimerType type);
    bool CanUseBooster() const { return model.GetRemainItemsCount() > 0 && !keyBoosterIsWorking; }

private:
    void IncreaseTime(float seconds);
    void DestroyObjects(int count);
    void StartRadar();
    void AfterCollect();

    HiddenObjectComponents& components;
    HiddenObjectCollectorModel& model;
    Action<> checkFinish;
    std::vector<Shared<IHiddenObject>> hoToDestroy; // all that the key has taken
    bool keyBoosterIsWorking = false;
};
