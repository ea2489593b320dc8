#pragma once
#include "economy/booster_type.h"
#include "hidden_object/data/ho_configuration.h"

class BoosterView;
class ComboView;
class GameHudPresenter;
class IItemsPanelView;
class PreLevelBoosterPreview;
class ProgressRewardsView;
class ScoreView;
class TimerView;
struct SilhouetteSettings;

// What lies over a room: the tray with the task, clock, score and boosters. It only shows and tells; its presenter
// knows the level. Operations on a booster that has no button do nothing.
class IGameHudView {
public:
    virtual ~IGameHudView() = default;
    // The one that was opened last.
    static const Ref<IGameHudView>& Current() { return current; }

    Event<BoosterType> OnUseBoosterClick; // its button was pressed
    Event<BoosterType> OnBoosterUse;      // and it has begun its work
    Event<> OnSettingsClick;
    Event<> OnAppLeft; // the app goes to the background while nothing but the room is on the screen
    Event<> OnRefresh; // something has changed that windows may show
    Event<> OnSetItem; // a new word has come to rest

    // ---- Its parts; none where this HUD hasn't got one.
    virtual Ref<TimerView> TimeRestrictionView() const = 0;
    virtual Ref<::ScoreView> ScoreView() const = 0;
    virtual Ref<::ProgressRewardsView> ProgressRewardsView() const = 0;
    virtual Ref<::ComboView> ComboView() const = 0;
    virtual Ref<IItemsPanelView> PanelView() const = 0;
    virtual Ref<SceneObject> ItemsPanelPoint() const = 0;
    virtual Ref<::PreLevelBoosterPreview> PreLevelBoosterPreview() const = 0;
    virtual Ref<BoosterView> GetBoosterView(BoosterType type) const = 0;

    // ---- For a new level, in this order
    virtual void SetMode(HOModeType mode, GarbageType garbageType) = 0;
    virtual void SetSilhouetteSettings(const SilhouetteSettings& settings) = 0;
    virtual void SetPresenter(Shared<GameHudPresenter> presenter) = 0;

    // ---- The task
    // Answers where that thing will fly.
    virtual Ref<SceneObject> SetItem(const std::string& itemId, int hoId, Action<> finishCallback) = 0;
    virtual void ItemFound(const std::string& itemId, Action<> finishCallback) = 0;
    virtual void SetItemCount(int current, int total) = 0;
    virtual void SetHintTaskPanel(const std::string& itemId) = 0;
    virtual void SetIdleTaskPanel(const std::string& itemId) = 0;

    // ---- Boosters
    virtual void SetBooster(BoosterType type, int count, bool locked) = 0;
    virtual void SetFreeBooster(BoosterType type, bool value) = 0;
    virtual void SetHintBoosterAnimation(BoosterType type) = 0;
    virtual void SetIdleBoosterAnimation(BoosterType type) = 0;
    virtual void OnUseBooster(BoosterType type) = 0;
    void UseBoosterClick(BoosterType type) { OnUseBoosterClick.Raise(type); }

    // ---- As a whole
    virtual void LockInput() = 0; // the pause button and the back key
    virtual void UnlockInput() = 0;
    virtual void ShowHOHUD() = 0; // it only slides in and out, and stays open
    virtual void HideHOHUD() = 0;
    virtual void Close() = 0;
    virtual void CloseImmediately() = 0;
    virtual void Dispose() = 0; // the level is over; what is shown stays

protected:
    static inline Ref<IGameHudView> current;
};
