#pragma once
#include "data/events/event_listener.h"
#include "engine/assets/asset.h"
#include "hidden_object/rules/level_timer.h"

class IHiddenObjectController;

// "ComboConfiguration", and "ComboConfigurationX10" for the booster.
class ComboConfiguration : public engine::Asset {
public:
    struct Configuration {
        static void Describe(ClassInfo<Configuration>& c) { FIELDS(c, level, points, timer); }
        int level = 0;
        int points = 0;  // for a find
        float timer = 0; // seconds for the next one; 0: there is no hurry
    };
    static void Describe(ClassInfo<ComboConfiguration>& c);
    const Configuration* GetConfiguration(int level) const; // or null
    Configuration GetLast() const { return configurations.empty() ? Configuration() : configurations.back(); }
    Configuration GetConfigurationSafe(int level) const; // or the last

    std::vector<Configuration> configurations;
};

struct ComboData {
    int Combo = 0, Points = 0;
    float MaxTime = 0;
};

class IComboController {
public:
    virtual ~IComboController() = default;
    Event<const ComboData&> OnComboChange;
    Event<float> OnTimeComboChange; // seconds that are left for the next find
    virtual float MaxTime() const = 0;
    virtual int Combo() const = 0;
    virtual void Dispose() = 0;
};

// Finds that follow each other quickly are worth more and more. Only waiting too long ends such a chain; misses don't.
class ComboController : public IComboController {
public:
    ComboController(IHiddenObjectController& controller, Ref<ComboConfiguration> configuration);
    float MaxTime() const override { return maxTime; }
    int Combo() const override { return combo; }
    void Dispose() override;

protected:
    virtual void OnItemFoundHanler();

private:
    void SetCombo(int level);
    void EndChain();

    Ref<ComboConfiguration> comboConfiguration;
    EventListener listener;
    LevelTimer timer;
    int comboItemsFound = 0, combo = 0;
    float maxTime = 0;
    bool hoEnabled = false;
};

// The three finds of a round are one.
class ComboControllerTheeItems : public ComboController {
public:
    using ComboController::ComboController;

protected:
    void OnItemFoundHanler() override {
        if (++counter % 3 == 0) ComboController::OnItemFoundHanler();
    }

private:
    int counter = 0;
};
