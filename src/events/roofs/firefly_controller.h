#pragma once
#include "data/events/event_listener.h"
#include "events/roofs/roofs_event.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/level_timer.h"

// What a lesson asks of the room's fireflies.
struct IVorudUruzadeFireflyController : Watched {
    virtual void PauseTimerListeners() = 0; // until the room takes taps again
};

// The rules of fireflies in a room: one at a time sits on a word of the tray. Whoever finds that thing has caught it;
// after a while another one comes. One that nobody catches flies on to another word, and blinks before.
class VorudUruzadeFireflyController : public IVorudUruzadeFireflyController {
public:
    VorudUruzadeFireflyController(Shared<IHiddenObjectController> room, const VorudUruzadeFireflyData& data);
    int FireflyCollectedCount() const { return collected; }
    bool AllFireflyCollected() const { return collected >= data.fireflyHOLimit; }
    const std::string& CurrentTargetItemId() const { return target; } // empty: on none
    Event<> OnItemCollect;                                            // one was caught

    // ---- For whoever shows it
    Event<std::string> OnSpawnNewFirefly, OnMoveFireflyToNextItem; // on which word
    Event<> OnItemCollectFinish;                                   // what it sat on has landed
    Event<> OnFireflyStartBlink;

    void SpawnFirsFirefly() { SpawnNewFirefly(); }
    void PauseTimerListeners() override { RunTimers(false); }
    void UnpauseTimerListeners() { RunTimers(true); }
    void Reset(); // there is none any more

protected:
    virtual void MoveFireflyToNextItem();
    virtual bool IsTargetItem(const std::string& id) const { return !id.empty() && id == target; }

private:
    void SpawnNewFirefly();
    void SelectTargetItem();
    void StartStay();
    void ItemFound(const std::string& id);
    void ItemCollectFinish(const std::string& id);
    void RunTimers(bool run);

    const Shared<IHiddenObjectController> room;
    const VorudUruzadeFireflyData data;
    std::string target;
    int collected = 0;
    bool canStartBlink = false;
    LevelTimer stay, next;
    EventListener listener;
};

// In rooms that name nothing: it sits where they count, and each of the first finds catches one.
class VorudUruzadeFireflyOneItemController : public VorudUruzadeFireflyController {
public:
    using VorudUruzadeFireflyController::VorudUruzadeFireflyController;

protected:
    void MoveFireflyToNextItem() override {}
    bool IsTargetItem(const std::string& id) const override { return !id.empty(); }
};
