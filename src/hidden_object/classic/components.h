#pragma once
#include "core/singletons/mono_singleton.h"
#include "hidden_object/rules/level_timer.h"

namespace engine {
class Button;
}
class IHiddenObject;

// The small parts that the classic loop's HUD is made of.

class AbstractHiddenObjectComponents : public Component {
public:
    virtual void ShowComponents() = 0;
};

class HiddenObjectComponents : public AbstractHiddenObjectComponents {
public:
    static void Describe(ClassInfo<HiddenObjectComponents>& c);
    void ShowComponents() override; // those that every level has

    Ref<SceneObject> speedBonusBar, clickReact, timerPanel, hintButton, boosterPanel, scorePanel, menuButton;
    Ref<SceneObject> itemsCounterPanel, taskPanel, collectionItemsPanel;
    Ref<SceneObject> radar, keyBooster, timerBooster, _taskPanelWords, _taskPanelSilhouette, _taskPanelGarbage;
};

// While the booster works its effect is seen, and its button can't be pressed.
class HiddenObjectKey : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectKey>& c);
    virtual void StartWork() { SetWorking(true); }
    void EndWork() { SetWorking(false); }
    bool IsWorking() const { return working; }

private:
    void SetWorking(bool value);
    Ref<engine::Button> _boosterUseButton;
    Ref<SceneObject> _boosterWorkEffect;
    bool working = false;
};

// One that ends by itself.
class HiddenObjectTimer : public HiddenObjectKey {
public:
    static void Describe(ClassInfo<HiddenObjectTimer>& c);
    void StartWork() override;

private:
    float _boosterEffectLifetime = 0;
};

// Runs a classic level.
struct IHiddenObjectCollector {
    virtual ~IHiddenObjectCollector() = default;
    virtual void Quit() = 0;
    virtual void Fail() = 0;
};

// Where windows reach it.
class HiddenObjectActionsHandler : public MonoSingleton<HiddenObjectActionsHandler> {
public:
    void Quit() { Collector->Quit(); }
    void Fail() { Collector->Fail(); }
    Ref<IHiddenObjectCollector> Collector;
    Event<> CollectHOItemEvent, AfterCollectHOItemEvent;
};

// Chooses a thing to point at when the player has found nothing for a while, and tells of it again and again. No level
// switches it on.
class HOAutohint {
public:
    HOAutohint(std::function<bool()> checkHintActive, std::function<Shared<IHiddenObject>()> getRandomHiddenObject)
        : checkHintActive(std::move(checkHintActive)), getRandomHiddenObject(std::move(getRandomHiddenObject)) {}
    void Start();
    void Stop() { timer.Cancel(); }
    Event<Ref<SceneObject>> OnShowHint;

private:
    static constexpr float startDelay = 5, delay = 4, hintShowTime = 1;
    void Wait(float seconds);
    void EndDelay();

    std::function<bool()> checkHintActive;
    std::function<Shared<IHiddenObject>()> getRandomHiddenObject;
    Ref<SceneObject> hintObject;
    LevelTimer timer;
};
