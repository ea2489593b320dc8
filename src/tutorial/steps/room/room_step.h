#pragma once
#include "hidden_object/ho_mode_type.h"
#include "tutorial/steps/step.h"

class IGameHudView;
class IHiddenObject;
class IHiddenObjectController;

// The base of the steps in a room. While it is shown the room takes no taps and its clocks stand still, unless the kind
// says otherwise; the level can't be paused or left.
class FueHiddenObjectAction : public FUEBaseAction {
public:
    static void Describe(ClassInfo<FueHiddenObjectAction>& c);
    bool IsAtHome() const override;
    void SetSceneBeforAction() override;
    void SendAnalytics(const DTOAnalyticsTutorial& record) override;
    void OnTutorialEnd() override;

    bool enableHOOnPlay = false, enableHOOnExit = true;

protected:
    Routine Approach() override;
    void Begin() override { Hold(enableHOOnPlay, enableHOOnPlay); }
    // Until the step ends.
    void Hold(bool takesTaps, bool clockRuns);

    // Some steps are only reported when they are further than the last one of their kind (see ReplaceId).
    virtual std::string AnalyticsGate() const { return {}; }
    static std::string ModeGate(HOModeType mode);
    static void SendRewardCollectAnalytics(BoosterType type, int amount);

    static IHiddenObjectController& Room();
    float delay = 0; // before it shows itself
};

// A thing that is looked for.
class FueCollectItemData : public FUEWithAdditionalItemsStepData {
public:
    static void Describe(ClassInfo<FueCollectItemData>& c);
    bool Aim() override;
    std::optional<Rect> Area() const override;
    const Ref<IHiddenObject>& GetHiddenObject() const { return item; }

    std::string _itemId; // empty: of those that are named, the one nearest to the middle

protected:
    Ref<IHiddenObject> item;
};

namespace RoomTargets {
// None outside a level.
Ref<IGameHudView> Hud();
Ref<SceneObject> OnHud(std::string_view name);
// Of a part of the room, in the picture that shows this layer.
Rect OnScreen(Rect bounds, int layer);
} // namespace RoomTargets
