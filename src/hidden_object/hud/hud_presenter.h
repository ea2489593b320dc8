#pragma once
#include "data/events/event_listener.h"
#include "economy/booster_type.h"
#include "hidden_object/data/level_data.h"

class HOBoostersAdLocationSettings;
struct IAdUnit;
struct TimeRestrictionData;

// Stands between one level and the HUD: keeps the tray filled, pays for boosters and lets one work at a time (the clock
// excepted), and stops the level while the pause window or the shop is open.
class GameHudPresenter {
public:
    GameHudPresenter(Shared<IHiddenObjectController> controller, Shared<IHiddenObjectBoosterController> boosters,
                     Shared<FlyPositions> flyPosition, int hoId);
    virtual ~GameHudPresenter() = default;
    virtual void Initialize(Ref<IGameHudView> view);
    void Dispose() { listener.Stop(); }

    static bool CanUseBooster() { return !boosterUsed; }
    void FindAllItems(); // for developers: all but the last without their flights

protected:
    virtual void BoosterUsed(BoosterType type);
    virtual bool IsOver() const; // there is nothing to pause
    Shared<IHiddenObjectController> controller;
    Ref<IGameHudView> gameHudView;
    EventListener listener;

private:
    void ShowItem(const std::string& id);
    void OnItemFound(const std::string& id);
    void OnItemCollectFinish(const std::string& id);
    void SetItemsCount();
    void OnSettingsClick();

    void OnUseBoosterClick(BoosterType type);
    void Refuse(BoosterType type, const char* reasonKey);
    bool IsBoosterAvailable(BoosterType type) const;
    void BoosterNotAvailable(BoosterType type);
    void UpdateBooster(BoosterType type);
    void OnRefresh();
    void OnAdsUpdated();

    static inline bool boosterUsed = false; // an effect is running
    Shared<IHiddenObjectBoosterController> hiddenObjectBoosterController;
    Shared<FlyPositions> flyPosition;
    int hoId;
    bool begun = false; // before that the HUD is only to be looked at
    Ref<HOBoostersAdLocationSettings> boostersAdLocationSettings;
    OrderedMap<BoosterType, Ref<IAdUnit>> availableBoosterAdUnits;
};

class GameHudPresenterWithTime : public GameHudPresenter {
public:
    GameHudPresenterWithTime(Shared<IHiddenObjectController> controller,
                             Shared<IHiddenObjectBoosterController> boosters, Shared<FlyPositions> flyPosition,
                             int hoId, Shared<TimeRestrictionController> clock);
    void Initialize(Ref<IGameHudView> view) override;

protected:
    bool IsOver() const override;

private:
    void OnRestrictionUpdate(const TimeRestrictionData& data);
    Shared<TimeRestrictionController> restrictionController;
    Hold timeUp; // the room stands still until there is time again
};

class GameHudPresenterNoTime : public GameHudPresenter {
public:
    using GameHudPresenter::GameHudPresenter;

protected:
    void BoosterUsed(BoosterType type) override {
        if (type != BoosterType::FreeFlashLight) GameHudPresenter::BoosterUsed(type);
    }
};
