#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/classic/components.h"

class ClassicHud;
class HiddenObjectCollectorModel;
class HiddenObjectComponentsSpeedEvent;

// Builds one classic level in its scene, and owns what keeps its rules.
class IHiddenObjectManager : public Watched {
public:
    virtual void Initialize() = 0; // it takes taps afterwards
    virtual void SaveAppCloseAnalytics() = 0;
    virtual const HiddenObjectCollectorModel& Task() const = 0;
};

// The older game: people searched against a bar. It has a purse, progress and files of its own (data/older_game/), and
// a scene of its own above the garden, which rests meanwhile and knows nothing of it. This lies in that scene.
//     HOManagerMB::Open(3, HOModeType::words);
class HOManagerMB : public MonoSingleton<HOManagerMB> {
public:
    static constexpr const char* Scene = "OlderGame";
    static void Describe(ClassInfo<HOManagerMB>& c);

    // ---- In and out. Without a mode, the one that is due by the player's progress.
    static void Open(int level, std::optional<HOModeType> mode = {},
                     HiddenObjectEventMode event = HiddenObjectEventMode::Default);
    static void PlayAgain();  // the same once more
    static void Leave();      // back to the garden
    static bool IsOnTheWay(); // in or out; meanwhile nothing else can be opened
    static bool IsPlaying() { return HasInstance() && Instance()->isBuilt; }
    static inline Event<> OnLeft; // the garden is there again

    const Shared<ClassicLevel>& Level() const { return level; }
    const Ref<HiddenObjectComponents>& Components() const { return _components; }
    IHiddenObjectManager& Manager() const { return *manager; }

    void End(); // before its scene goes: saves, and lets go of it
    void OnStarted() override;
    void OnQuit() override;

private:
    Ref<ClassicHud> _hud;
    Ref<HiddenObjectComponents> _components;
    Ref<HiddenObjectComponentsSpeedEvent> _componentsSpeedEvent;
    Shared<ClassicLevel> level;
    Shared<IHiddenObjectManager> manager;
    EventListener listener;
    bool isBuilt = false;
};
