#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/level_timer.h"

// Asks for the tutorials of one hidden-object level, each at the moment in which it matters. Whether one comes is not
// its business: one that was seen, or is asked for while another runs, doesn't.
class BaseHiddenObjectFueController : public Watched {
public:
    virtual void Dispose() { listener.Stop(); }

protected:
    // Asks for that of the level's mode.
    BaseHiddenObjectFueController(Shared<IHiddenObjectController> controller, Shared<InitializationData> data);
    void Request(const std::string& key) const;
    // After those that are asked for by their keys: the first that is due by itself.
    void RequestAny();

    bool beganWithLesson = false;
    Shared<IHiddenObjectController> controller;
    Shared<InitializationData> initializationData;
    EventListener listener;

private:
    void CheckHiddenObjectMode(HOModeType modeType) const;
    void UnlockBoosters() const;
};

// In the buddy event.
class HiddenObjectFueController : public BaseHiddenObjectFueController {
public:
    HiddenObjectFueController(Shared<IHiddenObjectController> controller, Shared<InitializationData> data);
};

// Also the combo, the view, the lantern for somebody who is stuck, and the candy board's firefly. The lantern beckons
// to him later as well.
class HiddenObjectFueControllerNoTime : public BaseHiddenObjectFueController {
public:
    static constexpr float StuckSeconds = 15;
    static constexpr int maxAspectRatioToShowFUE = 2; // wider screens show the whole room

    HiddenObjectFueControllerNoTime(Shared<IHiddenObjectController> controller, Shared<InitializationData> data,
                                    bool requestsAny = true);
    void Dispose() override;

private:
    bool IsBackInFirstRoom() const;
    // That the room can be pushed, when something wanted lies beyond a narrow screen. False if it has been said.
    bool TellToPush() const;
    void OnItemFound();
    void OnItemCollectFinish();
    void AskForFirefly();
    void ShowVorudUruzadeFUE();
    void WaitForNextFind();

    int collectedCountCombo = 0, collectedCountMoveCamera = 0;
    EventListener firefly;
    LevelTimer stuck;
};

// Also the clock, what misses cost, and more time when it runs short.
class HiddenObjectFueControllerTime : public HiddenObjectFueControllerNoTime {
public:
    static constexpr float ShortOfTime = 15;

    HiddenObjectFueControllerTime(Shared<IHiddenObjectController> controller, Shared<InitializationData> data,
                                  TimeRestrictionController& clock, IMissClickController& misses);

private:
    bool wasShortOfTime = false;
};
