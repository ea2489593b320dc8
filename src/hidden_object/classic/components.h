#pragma once
#include "core/singletons/mono_singleton.h"
#include "hidden_object/classic/game_data.h"
#include "hidden_object/rules/level_timer.h"

namespace engine {
class Button;
}
class AbstractTaskPanel;
class BoostersPanel;
class ClickReact;
class CollectionItemsPanel;
class HiddenObjectKey;
class HiddenObjectTimer;
class HOTooltipItems;
class HintButton;
class HoCollectionItemMB;
class IHiddenObject;
class ItemsCounterPanel;
class ItemsCounterSpeedEvent;
class MenuButton;
class ScorePanel;
class SpeedBonusBar;
class StartTimeLevelPanel;
class TaskPanel_WordsMode;
class TimerPanel;
class TimerProgressView;
struct HOComponentsConfig;

// What holds the classic loop's HUD together; its panels are in hud/.

// A panel that knows the level over which it lies.
class HiddenObjectKinetor : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectKinetor>& c) { c.Base<Component>(); }
    Shared<ClassicLevel> level; // none until one begins
};

// What a kind of level has for a HUD.
class AbstractHiddenObjectComponents : public Component {
public:
    virtual void ShowComponents() = 0;

protected:
    static void Show(const std::vector<Ref<Component>>& parts);
};

class HiddenObjectComponents : public AbstractHiddenObjectComponents {
public:
    static void Describe(ClassInfo<HiddenObjectComponents>& c);
    void Init(HOModeType mode);     // its task panel becomes the one; the others hide
    void ShowComponents() override; // those that every level has

    Ref<SpeedBonusBar> speedBonusBar;
    Ref<ClickReact> clickReact;
    Ref<TimerPanel> timerPanel;
    Ref<HintButton> hintButton;
    Ref<BoostersPanel> boosterPanel;
    Ref<ScorePanel> scorePanel;
    Ref<MenuButton> menuButton;
    Ref<ItemsCounterPanel> itemsCounterPanel;
    Ref<AbstractTaskPanel> taskPanel;
    Ref<CollectionItemsPanel> collectionItemsPanel;
    Ref<SceneObject> radar;
    Ref<HiddenObjectKey> keyBooster;
    Ref<HiddenObjectTimer> timerBooster;
    Ref<AbstractTaskPanel> _taskPanelWords, _taskPanelSilhouette, _taskPanelGarbage;
};

// What a level of the speed league has for a HUD.
class HiddenObjectComponentsSpeedEvent : public AbstractHiddenObjectComponents {
public:
    static void Describe(ClassInfo<HiddenObjectComponentsSpeedEvent>& c);
    void ShowComponents() override;

    Ref<ClickReact> clickReact;
    Ref<TimerPanel> timerPanel;
    Ref<TimerProgressView> timerProgressView;
    Ref<MenuButton> menuButton;
    Ref<ItemsCounterSpeedEvent> itemsCounterPanel;
    Ref<TaskPanel_WordsMode> taskPanel;
    Ref<HOTooltipItems> _tooltipSpeedEvent;
    Ref<StartTimeLevelPanel> startGamePanel;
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

// Keeps the rules of a classic level.
class IHiddenObjectCollector : public Watched {
public:
    using Items = OrderedMap<std::string, Shared<IHiddenObject>>;

    Event<> CollectItemEvent; // a tap has found something
    virtual void Initialize(const Items& taskItems, const HOComponentsConfig& config,
                            const std::vector<Ref<HoCollectionItemMB>>& collectionItems) = 0;
    virtual void OnClick(Vector3 screenPosition, std::string id) = 0;
    // What was earned so far stays; both lead out of the level.
    virtual void Fail() = 0;
    virtual void Quit() = 0;
    virtual void SaveAppCloseAnalytics() = 0; // the game is about to end
    virtual int CollectedItemsCount() const = 0;
    virtual void SetTotalItems(const std::vector<Shared<IHiddenObject>>& items) = 0; // all that lies in the room
};

// Where windows reach it.
class HiddenObjectActionsHandler : public MonoSingleton<HiddenObjectActionsHandler> {
public:
    void Quit() { Collector->Quit(); }
    void Fail() { Collector->Fail(); }
    Ref<IHiddenObjectCollector> Collector;
    Event<> CollectHOItemEvent, AfterCollectHOItemEvent; // at the tap, and when it has landed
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
