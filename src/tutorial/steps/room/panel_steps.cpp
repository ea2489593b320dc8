// The steps that light a part of a room's HUD.
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/tray/task_panels.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/step_classes.h"

namespace {

// The tray, while it shows this kind of task.
template <class Panel> class FueSearchTrayData : public FUESearchItemStepData {
    // The cast to Panel is the test for the kind of task. Outside a level, or with another panel
    // in the tray, there is no element to light.
    Ref<SceneObject> Element() const override {
        const Ref<IGameHudView> hud = RoomTargets::Hud();
        return hud && hud->PanelView().As<Panel>() ? hud->ItemsPanelPoint() : nullptr;
    }
};
using FueSearchTaskPanelData = FueSearchTrayData<WordsPanelView>;
using FueSearchSilhouettePanelData = FueSearchTrayData<SilhouettePanelView>;
using FueSearchGarabgePanelData = FueSearchTrayData<GarbagePanelView>;

// The mode serves just to name the analytics gate. Mirror and reverse both light the words panel,
// so it is what tells their two steps apart.
template <class Data, HOModeType mode> class FueModePanelAction : public FUEStep<FueHiddenObjectAction, Data> {
public:
    FueModePanelAction() { this->delay = 0.5f; }

protected:
    std::string AnalyticsGate() const override { return this->ModeGate(mode); }
};

class FueWordsPanelAction : public FUEStep<FueHiddenObjectAction, FueSearchTaskPanelData> {
    void Begin() override {
        FueHiddenObjectAction::Begin();
        // Comes after the base's Begin, so the camera's limits are worked out anew once the step
        // has taken hold.
        CameraManager::Instance()->UpdateCameraRestrictions();
    }
};

class FueSearchPanelData : public FUESearchItemStepData {
public:
    static void Describe(ClassInfo<FueSearchPanelData>& c) {
        // Goes on with FUEWithAdditionalItemsStepData and leaves out FUESearchItemStepData, the
        // direct parent.
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, _targetObjectName);
    }

private:
    // Looked up by name at each call and not kept, so a HUD that has been rebuilt is no trouble.
    // It is null outside a level.
    Ref<SceneObject> Element() const override { return RoomTargets::OnHud(_targetObjectName); }
    std::string _targetObjectName;
};
// The step's data names the part to light, so lighting another part of the HUD needs no new class.
class PanelAction : public FUEStep<FueHiddenObjectAction, FueSearchPanelData> {};

} // namespace

void AddPanelTutorialSteps() {
    Classes::Add<FueModePanelAction<FueSearchGarabgePanelData, HOModeType::garbage>>("FueGarbagePanelAction");
    Classes::Add<FueModePanelAction<FueSearchSilhouettePanelData, HOModeType::silhouette>>("FueSilhouettePanelAction");
    Classes::Add<FueModePanelAction<FueSearchTaskPanelData, HOModeType::mirror>>("FueMirrorPanelAction");
    Classes::Add<FueModePanelAction<FueSearchTaskPanelData, HOModeType::reverse>>("FueReversePanelAction");
    Classes::Add<FueWordsPanelAction>("FueWordsPanelAction");
    Classes::Add<PanelAction>("PanelAction");
}
