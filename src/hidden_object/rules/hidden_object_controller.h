#pragma once
#include "hidden_object/data/level_data.h"
#include "hidden_object/rules/progress_data.h"

class HiddenObjectMB;
class ICameraManager;
class IHiddenObjectRaycaster;

// The rules of a running level: it decides whether a tap finds or misses, sends what was found on its flight, and
// declares the level complete when the last thing has landed. Score, clock, HUD and events all hang on its events.
class IHiddenObjectController : public Watched {
public:
    Event<Vector3> OnMissClicked;           // where on the screen
    Event<std::string> OnItemFound;         // inside the tap
    Event<std::string> OnItemCollectFinish; // it has landed
    Event<bool> OnEnable;
    Event<HiddenObjectResult> OnHiddenObjectCompleted; // once, before the last OnItemCollectFinish

    virtual const Shared<IHiddenObjectProgressData>& Progress() const = 0;
    virtual const Ref<ICameraManager>& CameraManager() const = 0;
    virtual const Shared<IHiddenObjectRaycaster>& HiddenObjectRaycaster() const = 0;
    virtual int FlyingItemsCount() const = 0;

    // Taps and the camera: on once the level has begun, while nobody holds the room still.
    virtual bool Enabled() const = 0;
    virtual void Enable(bool enabled) = 0; // it begins, or is over
    [[nodiscard]] virtual Hold StandStill() = 0;
    // As if it had been tapped; nothing unless it is active.
    virtual void CollectHiddenObject(std::string id) = 0;
    // Once all is found the level is won: when the last thing has landed, or earlier if the game may end before that.
    virtual void TellOfWin() = 0;
    std::string UnlockNextItem() { return Progress()->UnlockNextItem(); }
    // Any thing in the room, wanted or not.
    virtual Ref<HiddenObjectMB> GetHiddenObject(const std::string& id) const = 0;

    void LookAt(const std::string& id) const; // moves the view there, unless it is in sight

    void SetHintItem(Shared<IHiddenObject> item) { HintItem = std::move(item); }
    Shared<IHiddenObject> HintItem; // what a hint pointed at last

    // No tap reaches it any more. What is in the air still lands.
    virtual void Dispose() = 0;
};

class HiddenObjectController : public IHiddenObjectController,
                               public std::enable_shared_from_this<HiddenObjectController> {
public:
    HiddenObjectController(Shared<IHiddenObjectProgressData> progress, Ref<ICameraManager> cameraManager);
    void Initialize(Shared<FlyPositions> flyPositions);
    void Dispose() override;

    const Shared<IHiddenObjectProgressData>& Progress() const override { return progress; }
    const Ref<ICameraManager>& CameraManager() const override { return cameraManager; }
    const Shared<IHiddenObjectRaycaster>& HiddenObjectRaycaster() const override { return raycaster; }
    int FlyingItemsCount() const override { return flyingItemsCount; }
    bool Enabled() const override { return hasBegun && !still.Any(); }
    void Enable(bool value) override;
    [[nodiscard]] Hold StandStill() override { return still.Take(); }
    void CollectHiddenObject(std::string id) override;
    void TellOfWin() override;
    Ref<HiddenObjectMB> GetHiddenObject(const std::string& id) const override;

protected:
    // When it lands, all of `finished` are.
    void Fly(const std::string& id, std::vector<std::string> finished);

private:
    void OnSceneClick(Vector3 position, std::string id);
    void OnLanded(const std::vector<std::string>& finished);

    Shared<IHiddenObjectProgressData> progress;
    Ref<ICameraManager> cameraManager;
    Shared<IHiddenObjectRaycaster> raycaster;
    Shared<FlyPositions> flyPositions;
    void Tell(); // whether it takes taps now
    Holds still;
    bool hasBegun = false;
    int flyingItemsCount = 0;
    Vector2 lastFindPlace; // on the screen
    double lastFindTime = -1;
};

// Holds the room of the current level, if there is one.
[[nodiscard]] Hold StandStill();

// Any one of the three that are named ends the round: all count as found, and only the tapped one leaves the room.
class ThreeItemsHiddenObjectController : public HiddenObjectController {
public:
    using HiddenObjectController::HiddenObjectController;
    void CollectHiddenObject(std::string id) override;
};
