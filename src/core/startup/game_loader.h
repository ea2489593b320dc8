#pragma once
#include "engine/assets/asset.h"
#include "engine/base/promise.h"
#include "prelude.h"

// Leads from the first scene to the player's location.
class IGameLoader {
public:
    virtual ~IGameLoader() = default;
    virtual void Load(Action<> callback) = 0;   // called once, at the end
    virtual float GetProgressValue() const = 0; // of the first bundles, 0 to 1
};

class GameLoader : public engine::Asset, public IGameLoader {
public:
    void Load(Action<> callback) override;
    float GetProgressValue() const override { return progressValue; }

private:
    // The step after another one; it stays here, since it may begin much later.
    Shared<engine::Promise> Next(const Shared<engine::Promise>& after, const Shared<class GameLoadOperation>& step);
    void OnUnhandledException(engine::Promise* sender, std::string failure);
    std::vector<Shared<engine::Promise>> steps;
    float progressValue = 0;
};
