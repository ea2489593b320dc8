#pragma once
#include "engine/assets/asset.h"
#include "engine/base/promise.h"
#include "prelude.h"

// Leads from the first scene to the player's location.
class IGameLoader {
public:
    virtual ~IGameLoader() = default;
    virtual void Load(Action<> callback) = 0; // called once, at the end
    virtual float GetProgressValue() const = 0; // of the first bundles, 0 to 1
};

class GameLoader : public engine::Asset, public IGameLoader {
public:
    static void Describe(ClassInfo<GameLoader>& c) { c.Base<Asset>(); }
    void Load(Action<> callback) override;
    float GetProgressValue() const override { return progressValue; }

private:
    void OnUnhandledException(engine::Promise* sender, std::string failure);
    float progressValue = 0;
};
