#pragma once
#include "events/bus/handlers.h"

class BaseDialog;
class EventUIPointsHOManager;
struct HiddenObjectCompleteData;
struct HiddenObjectFinishData;
struct IHiddenObjectSceneContextReadyData;
struct InitializationData;

// A level doesn't know what its outcome means. That is decided by task logics, which stand on the bus from the start of
// one level until the start of the next: one main logic, those of analytics, and those that events add. Each cares only
// for what it overrides.
struct IHOTaskLogicHandler : virtual ITaskLogicHandler {
    using FinishData = Shared<HiddenObjectFinishData>;
    using CompleteData = Shared<HiddenObjectCompleteData>;

    // The chain stands: a main logic adds its companion for analytics now.
    virtual void SetupAnalyticsTaskLogic() {}
    virtual void OnLogicSet(const IHiddenObjectSceneContextReadyData& readyData, const InitializationData& data) {}
    virtual void OnHOEntered() {} // the loading screen is gone

    virtual void OnSuccessComplete(const FinishData& finishData, const CompleteData& completeData) {}
    virtual void OnTimeOut(const FinishData& finishData) {} // the level may yet go on
    virtual void OnManualLeave(const FinishData& finishData) {}
    virtual void OnLevelFailed(const FinishData& finishData) {} // given up after the time ran out

    // The app goes to the background and comes back.
    virtual void OnGamePause(const FinishData& finishData) {}
    virtual void OnGameUnpause() {}

    // Nobody raises these.
    virtual void TryLeaveHO(const FinishData& finishData) {}
    virtual void OnGameQuit(const FinishData& finishData) {}
};

// The windows of one kind of level. Each is none when there is no such window, or it isn't a T.
class IHOPopupGetter {
public:
    virtual ~IHOPopupGetter() = default;
    template <class T> Ref<T> GetHOExitDialog() const { return Get<T>(Ids().exit); }
    template <class T> Ref<T> GetTimesOutDialog() const { return Get<T>(Ids().timesOut); }
    template <class T> Ref<T> GetEndLevelDialog() const { return Get<T>(Ids().endLevel); }
    template <class T> Ref<T> GetOutOfTimeDialog() const { return Get<T>(Ids().outOfTime); }
    template <class T> Ref<T> GetLooseLevelDialog() const { return Get<T>(Ids().loseLevel); }
    template <class T> Ref<T> GetPauseDialog() const { return Get<T>(Ids().pause); }

protected:
    struct WindowIds {
        const char *exit, *timesOut, *endLevel, *outOfTime, *loseLevel, *pause;
    };
    virtual WindowIds Ids() const = 0;

private:
    template <class T> static Ref<T> Get(const char* id) { return Ref<T>(dynamic_cast<T*>(Find(id))); }
    static Component* Find(const char* id);
};

class StandardHOPopupGetter : public IHOPopupGetter {
protected:
    WindowIds Ids() const override;
};
class RoyalRushHOPopupGetter : public StandardHOPopupGetter {};
class BuddyHOPopupGetter : public IHOPopupGetter {
protected:
    WindowIds Ids() const override;
};

// What the one main logic of a level does besides: EventManager::GetHandler<IMainHOTaskLogic>() finds it.
struct IMainHOTaskLogic : virtual IEventHandler {
    virtual bool SqueezeOutStandardLogic() const = 0;
    virtual EventUIPointsHOManager& EventPointsManager() = 0;
    virtual const IHOPopupGetter& HOPopupGetter() const = 0;
    virtual void ProcessEscapeButton() = 0; // the back key, while only the level's HUD is open
    virtual void ProcessExitToMainScene() = 0;
    virtual void ProcessOpenExitDialog() = 0; // from the pause window
};

// The base of those that belong to no event.
class BaseHOTaskLogic : public Watched, public IHOTaskLogicHandler {
public:
    int Prior() const override { return prior; }
    void SetPrior(int value) override { prior = value; }

private:
    int prior = 0;
};
