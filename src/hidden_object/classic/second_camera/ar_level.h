#pragma once
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/components.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/progress_handler.h"

namespace engine {
class Camera;
}

// A level before the second camera, as far as it was ever built. Its manager and its collector refuse all that is asked
// of them, so nobody can play one.

class HiddenObjectCollectorModelAR : public HiddenObjectCollectorModel {
protected:
    size_t SlotsOf(HOModeType mode, size_t taskItems) const override;
};

class HiddenObjectCollectorAR : public IHiddenObjectCollector {
public:
    void Initialize(const Items&, const HOComponentsConfig&, const std::vector<Ref<HoCollectionItemMB>>&) override;
    void OnClick(Vector3, std::string) override;
    void Fail() override;
    void Quit() override;
    void SaveAppCloseAnalytics() override;
    int CollectedItemsCount() const override;
    void SetTotalItems(const std::vector<Shared<IHiddenObject>>&) override;
};

class HiddenObjectManagerAR : public IHiddenObjectManager {
public:
    void Initialize() override;
    void SaveAppCloseAnalytics() override;
    const HiddenObjectCollectorModel& Task() const override;
};

// Each such level pays the same, whatever was found.
class HiddenObjectProgressHandlerAR : public IHiddenObjectProgressHandler {
public:
    static constexpr int Coins = 20;
    void AddFunctionsForAnalytics(std::function<int()>, std::function<int()>, std::function<int()>) override {}
    Shared<QZ::HO::HOProgress> GetProgressObject() const override { return {}; }
    int GetEnegyCost() const override { return 0; }
    ProgressType GetProgressType() const override { return ProgressType::coin; }
    HOModeType GetCurrentMode() const override { return HOModeType::words; }
    float GetCurrentStarProgressInPercent() const override { return 0; }
    Shared<FinishData> CalculateProgress(const HiddenObjectCollectorModel& model, int coinsForCollectionItems) override;
    void ForceSave() override {}
};

class HiddenObjectComponentsAR : public AbstractHiddenObjectComponents {
public:
    static void Describe(ClassInfo<HiddenObjectComponentsAR>& c);
    void Init(HOModeType mode); // the usual camera draws over what the second one sees
    void ShowComponents() override;

private:
    Ref<engine::Camera> _mainCamera, arCamera;
    Ref<SceneObject> _arCameraObject, _arLightObject, _tooltip, hoObjectsRoot;
    Ref<SpeedBonusBar> speedBonusBar;
    Ref<ClickReact> clickReact;
    Ref<TimerPanel> timerPanel;
    Ref<MenuButton> menuButton;
    Ref<ItemsCounterSpeedEvent> itemsCounterPanel;
    Ref<AbstractTaskPanel> taskPanel;
};
