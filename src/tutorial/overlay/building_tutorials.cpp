#include "core/game/game_controller.h"
#include "engine/ui/control.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/customization/customization_dialogs.h"
#include "location/icons/scene_icons.h"
#include "location/location_controller.h"
#include "match3/levels/level_load_controller.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "tutorial/steps/step_data.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// What tutorials about a building do alike.
class BuildingTutorial : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<BuildingTutorial>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, buildingName, zoom, cameraOffset);
    }

protected:
    static Ref<CustomizeBuildingDialog> Looks() {
        return FueTargets::Window(UIConstants::DIALOG_CUSTOMIZE_BUILDING).As<CustomizeBuildingDialog>();
    }

    // The camera goes there, and hears nobody else until it is released.
    void HoldCameraOn(Vector3 place) {
        camera = Game()->GetMainCamera();
        camera->MinCommandPriority = CommandPriority::FUE;
        camera->IsFreezed = true;
        camera->ZoomCamera(zoom, false, true);
        camera->MoveCameraByTargetPosition(place + cameraOffset, camera->CutsceneLerpValue * 1.5f,
                                           CommandPriority::FUE);
        WhenClosed({this, &BuildingTutorial::ReleaseCamera});
    }
    void ReleaseCamera() {
        if (!camera) return;
        camera->MinCommandPriority = CommandPriority::Default;
        std::exchange(camera, nullptr)->IsFreezed = false;
    }

    void ShowBuilding() {
        const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
        if (building && building->buildingView)
            HoldCameraOn(building->buildingView->Middle());
        else
            fueWindow->Close();
    }
    void FollowBuilding() {
        Follow([this] { return FueTargets::AreaOfBuilding(buildingName); });
    }

    // The hole lies over the row of looks; the stage ends when one is tried on. The tutorial ends with their window.
    void AskForALook() {
        const auto looks = Looks()->Object().GetAllInChildren<UICustomizeElement>();
        Follow([looks]() -> FueTargets::Area {
            if (looks.empty() || !looks.front() || !looks.back()) return {};
            const FueTargets::Area first = FueTargets::AreaOf(&looks.front()->Object()),
                                   last = FueTargets::AreaOf(&looks.back()->Object());
            return first && last ? AreaAround(*first, *last) : FueTargets::Area();
        });
        for (const Ref<UICustomizeElement>& look : looks) {
            look->button->onClick.Add(this, [this, stage = GetCurrentStageIndex()] {
                if (GetCurrentStageIndex() == stage) OnPopupClick();
            });
        }
        SetUpdateAction([this] {
            if (!Looks()) fueWindow->Close();
        });
    }

    std::string buildingName;

private:
    float zoom = 0.8f; // below 1: as usual
    Vector3 cameraOffset;
    Ref<CameraController> camera; // while it is held
};

// A look is chosen, built and brings its star: try one on, say yes, hurry it for nothing, collect, a last word. A
// layout may have only the first stages, or begin with the build that is under way.
class UIFUEObjectCustomization : public BuildingTutorial {
public:
    static void Describe(ClassInfo<UIFUEObjectCustomization>& c) {
        c.Base<BuildingTutorial>();
        FIELDS(c, beginsWithBuild);
    }

private:
    enum Stage { Choose, Accept, Hurry, Collect };
    static constexpr int FUE_DEFAULT_SKIP_PRICE = 0, FUE_DEFAULT_BUILD_TIME_SECONDS = 300;

    int TellingStage() const override { return beginsWithBuild ? Collect - Hurry : BuildingTutorial::TellingStage(); }
    void OnSwitchStage(int index) override {
        if (index == StageCount()) return;
        switch (index + (beginsWithBuild ? Hurry : Choose)) {
        case Choose:
            return AskToChoose();
        case Accept:
            return AskToAccept();
        case Hurry:
            return AskToHurry();
        case Collect:
            return AskToCollect();
        }
    }

    void AskToChoose() {
        const Ref<CustomizeBuildingDialog> window = Looks();
        if (!window) return fueWindow->Close();
        if (StageCount() > Hurry) OverrideSkinOptions();
        window->UpdateContainerBuilding();
        window->SetActiveDeclineButton(false);
        window->AcceptButtonInteractable(false);
        WhenClosed([window] {
            window->SetActiveDeclineButton(true);
            window->AcceptButtonInteractable(true);
        });
        AskForALook();
    }

    // Whichever look it is, there is a build to be shown.
    void OverrideSkinOptions() {
        for (const auto& [name, look] : Game()->Locations()->GetBuildingByName(buildingName)->skinOptions) {
            const int price = std::exchange(look->skipPrice, FUE_DEFAULT_SKIP_PRICE);
            const int time = std::exchange(look->buildTime, FUE_DEFAULT_BUILD_TIME_SECONDS);
            WhenClosed([option = look, price, time] {
                option->skipPrice = price;
                option->buildTime = time;
            });
        }
    }

    void AskToAccept() {
        Looks()->AcceptButtonInteractable(true);
        Follow(Looks()->AcceptButtonTransform());
        SetUpdateAction([this] {
            if (!Looks()) OnPopupClick();
        });
    }

    void AskToHurry() {
        const auto timer = UIBuildingElementsController::Current()->GetActiveBuildingSkipTimeElement();
        if (!timer) return fueWindow->Close();
        buildingId = timer->BuildingId();
        if (beginsWithBuild) fueWindow->PutOff(); // the lesson comes again until something was hurried
        timer->ShowAlways();
        WhenClosed([timer] {
            if (timer) timer->LockHide = false;
        });
        HoldCameraOn(timer->TargetPosition());
        // The hand is on its button, and the hole takes in the whole bubble.
        Follow(FueTargets::Part(timer->Object(), "bubble"));
        PointAt(FueTargets::Part(timer->Object(), "hurryFree"));
        SetUpdateAction([this, timer] {
            if (!timer) OnPopupClick();
        });
    }

    void AskToCollect() {
        const auto stars = UIBuildingElementsController::Current()->GetUIElement<UIBuildingRewardElement>(buildingId);
        if (!stars) return fueWindow->Close();
        Follow(FueTargets::Part(stars->Object(), "collect"));
        stars->OnSuccessButtonClick.Add(this, [this](const std::string&) { OnPopupClick(); });
    }

    bool beginsWithBuild = false;
    int buildingId = 0;
};

// The camera goes to a building, a long press opens its looks, and one is tried on.
class UIFUEObjectRecustomization : public BuildingTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) {
            ShowBuilding();
        } else if (index == 1) {
            SendBOAnalytics(650);
            FollowBuilding();
            // A finger on a room's marker doesn't press the building behind it.
            if (const auto& markers = HOEntersViewController::Instance()) {
                markers->HideEnters();
                WhenClosed([markers] {
                    if (markers) markers->ShowEnters();
                });
            }
            // The window of looks has its own plans for the camera.
            Windows()->OnShowCustomizationPopup.Add(this, [this] { ReleaseCamera(); });
            SetUpdateAction([this] {
                if (Looks()) OnPopupClick();
            });
        } else if (index == 2) {
            SendBOAnalytics(660);
            AskForALook();
        } else if (index == StageCount()) {
            SendBOAnalytics(670);
        }
    }
};

// The camera goes to Maud's stall, and a tap on it leads to her first level.
class UIFUEStall : public BuildingTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) return ShowBuilding();
        if (index < StageCount())
            FollowBuilding();
        else
            LevelLoadController::OpenStall();
    }
};

// Words only. The back office hears of it if it is further than the last such one.
class UIFUEObjectRenovation : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<UIFUEObjectRenovation>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, analytics);
    }

private:
    void OnSwitchStage(int index) override {
        if (index == 0 && AnalyticsTutorialController::SendTutorialRenovationData(analytics.boId))
            AnalyticsTutorialController::SendTutorialBOAnalytics(analytics.boId, true);
    }
    DTOAnalyticsTutorial analytics;
};

// The icon that opens a building; then, with a quest, its card in the journal.
class UIFUEObjectInteriorIcon : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<UIFUEObjectInteriorIcon>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, buildingId, questId);
    }

private:
    void OnSwitchStage(int index) override {
        if (index == 0) {
            const auto icon = Windows()->HUDManager->GetBuildingInteriorIcon(buildingId);
            if (icon)
                Follow(&icon->Object());
            else
                fueWindow->Close();
        } else if (index == 1 && !questId.empty()) {
            Windows()->HUDManager->ForceOpenJournal();
            Follow([this] { return FueTargets::AreaOf(FueTargets::Part("JournalDialog/" + questId)); });
        }
    }
    std::string buildingId, questId;
};

} // namespace

void AddBuildingTutorials() {
    Classes::Add<UIFUEObjectCustomization>("UIFUEObjectCustomization");
    Classes::Add<UIFUEObjectRecustomization>("UIFUEObjectRecustomization");
    Classes::Add<UIFUEStall>("UIFUEStall");
    Classes::Add<UIFUEObjectRenovation>("UIFUEObjectRenovation");
    Classes::Add<UIFUEObjectInteriorIcon>("UIFUEObjectInteriorIcon");
}
